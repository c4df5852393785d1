// Guilds for a player who is in none: some that the server offers, one that he looks for, or a new one.
#include <algorithm>
#include <string>
#include <utility>

#include "core/field_text.h"
#include "core/format.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "core/util.h"
#include "engine/picture.h"
#include "hall/login/account_rules.h"
#include "net/protocol/guild.h"
#include "ui/kit/single_request.h"
#include "ui/kit/text_input.h"
#include "ui/kit/window.h"

namespace {

// Offers are numbered from 1, so this has to stay above their count: the id alone decides whether
// a row stands for an offer or for found_.
constexpr int kFound = 100;  // the id of the guild that was looked for

// Turns a record of the protocol into an entry of the list. Whether the player has applied is not
// set here; dealGUSearch() adds it from its answer.
stGUInforItem offerOf(const mtGUInforItem& guild, int id) {
  stGUInforItem offer{.id = id,
                      .memberTotal = guild.ucMemTotal,
                      .memberCount = guild.ucMemCnt,
                      .gunLevelMin = guild.ucGuFlagA,
                      .vipLevelMin = guild.ucGuFlagB};
  putText(offer.name, guild.pcGUName);
  putText(offer.leader, guild.pcNickName);
  putText(offer.summary, guild.pcSummary);
  return offer;
}

// What a shot of that level costs. None is stronger than the last one of the table.
int multipleOf(int gunLevel) {
  // Goes down to the nearest level that has a value: if 54 and 53 have none, level 54 is shown
  // with the value of 52.
  const FishData& tables = FishData::getInstance();
  while (gunLevel > 1 && tables.getCannonMuliInfo(gunLevel).GOLD_VALE == 0) --gunLevel;
  // A record with level 0 skips the loop and is read as level 1.
  return tables.getCannonMuliInfo(std::max(gunLevel, 1)).GOLD_VALE;
}

void updateGuildItem(engine::Node& row, const stGUInforItem& guild) {
  engine::setVisible(&row, "Image_Join", !guild.applied);
  engine::setVisible(&row, "Image_HasJoin", guild.applied);
}

// The list shows either the offers, which are kept in UserData, or the single guild of a search,
// kept in found_. Pressing a row copies its guild to shown_, and the application is made from that
// copy. Each way that ends in membership here goes through joined(), which marks the player as a
// member and closes the window.
class PopGuildJoin : public Window {
 public:
  bool init() override;

 private:
  void listen();
  void askForData() override;
  void dealGUOpen(const mtPtclGUOpen_resp& reply);
  void loadGuildItems();
  void showEmpty(bool isEmpty);
  void addRow(const stGUInforItem& guild);
  engine::Node* rowOfGuild(int id) const;

  void confirmSearchGuild();
  void dealGUSearch(const mtPtclGUSearch_resp& reply);
  void showApplyGuildInfo(int id);
  void confirmSecondApplyGuild();
  void dealGUApply(int result, const stGUInforItem& guild);
  void markApplied(stGUInforItem guild);
  void drop(const stGUInforItem& guild);

  void showcreateGuild();
  void confirmCreateGuild();
  void dealGUCreate(const mtPtclGUCreate_resp& reply, std::uint32_t price);
  void joined(const std::string& text);

  windows::OpenMark open_{windows::kPopGuildNHall};  // one for both guild windows
  ListFiller rows_{ListFiller::kAtOnce};
  SubDialog create_{*this}, details_{*this};
  stGUInforItem found_{}, shown_{};  // the one that was looked for; the one whose details are shown
  SingleRequest<stGUInforItem> apply_{*this};
  SingleRequest<std::uint32_t> founding_{*this};  // diamonds
  bool mayBeFounded_ = false;                     // the answer was lost
};

bool PopGuildJoin::init() {
  engine::pictures::addSheet("guild.plist");
  if (!Window::init() || !setLayout("PopGuildJoin.csb") || !rows_.take(layout(), "ListView_GuildJoin"))
    return false;
  // The join button is shared by all rows; its tag, set in addRow(), tells which guild is meant.
  // Refresh always asks the server, while askForData() is content with offers that are already
  // there.
  buttons({
      {"Image_GuildJoinX", kCloseSound, [this] { close(); }},
      {"Image_Join", kPressSound, [this](engine::Widget& button) { showApplyGuildInfo(button.tag()); }},
      {"Image_GuildInfoX", kCloseSound, [this] { details_.close(); }},
      {"Image_JoinGuild", kPressSound, [this] { confirmSecondApplyGuild(); }},
      {"Image_CreateGuild", kPressSound, [this] { showcreateGuild(); }},
      {"Image_GuildCreateX", kCloseSound, [this] { create_.close(); }},
      {"Image_ConfirmCreateGuild", kPressSound, [this] { confirmCreateGuild(); }},
      {"Image_SearchGuild", kPressSound, [this] { confirmSearchGuild(); }},
      {"Image_RefreshJoin", kPressSound, [this] { request(mtPtclGUOpen_invoke{}); }},
  });
  listen();
  // The offers have not arrived yet, so the note that there are none must not show.
  showEmpty(false);
  return true;
}

void PopGuildJoin::listen() {
  onSuccess<mtPtclGUOpen_resp>([this](const auto& reply) { dealGUOpen(reply); },
                               [this](int result) { giveUp(result); });
  onSuccess<mtPtclGUSearch_resp>([this](const auto& reply) { dealGUSearch(reply); });
  // Takes failures too, since some of them change the list or end the search for a guild.
  apply_.onReply<mtPtclGUApply_resp>(
      [this](const auto& reply, const auto& guild) { dealGUApply(reply.sResult, guild); });
  founding_.onReply<mtPtclGUCreate_resp>(
      [this](const auto& reply, std::uint32_t price) { dealGUCreate(reply, price); });
  // Without an answer the guild may have been founded and paid for. The goods are marked as
  // outdated, and the guild's info is asked for: if it comes back OK, the player is in a guild
  // after all.
  founding_.whenLost([this] {
    goodsOutdated();
    mayBeFounded_ = true;
    SceneMgr::getInstance().ask(mtPtclGUInfoRefresh_invoke{});
  });
  overhear<mtPtclGUInfoRefresh_resp>([this](const auto& reply) {
    // The flag is cleared by the first answer, good or bad, so the doubt is settled once. Info
    // that arrives without such a doubt is ignored.
    if (std::exchange(mayBeFounded_, false) && reply.sResult == OK)
      joined(texts::get("GUILD_CREATE_SUCC", reply.kGuild.pcGUName));
  });
}

// What was offered outlives the window.
void PopGuildJoin::askForData() {
  if (!UserData::getInstance().isHasGUApplyList()) return request(mtPtclGUOpen_invoke{});
  // Nothing is requested when offers are at hand, so the arrival of data is reported here, as
  // dealGUOpen() does for an answer.
  dataArrived();
  loadGuildItems();
}

void PopGuildJoin::dealGUOpen(const mtPtclGUOpen_resp& reply) {
  dataArrived();
  UserData& user = UserData::getInstance();
  user.newGuildPrice = reply.uiDiamondNum;
  // An answer without guilds leaves the former offers in place, and they are shown again.
  if (reply.ucCnt != 0) user.clearGUApplyList();
  // Ids start at 1 because showApplyGuildInfo() takes 0 for no guild.
  for (int i = 0; i < reply.ucCnt; ++i) user.addGUApplyInfo(offerOf(reply.kGuild[i], i + 1));
  loadGuildItems();
}

// Rebuilds the list from the offers in UserData, which also replaces the result of a search.
void PopGuildJoin::loadGuildItems() {
  rows_.clear();
  const auto guilds = UserData::getInstance().getGUApplyList();
  showEmpty(guilds.empty());
  for (const stGUInforItem& guild : guilds) addRow(guild);
}

void PopGuildJoin::showEmpty(bool isEmpty) {
  engine::setVisible(layout(), "ListView_GuildJoin", !isEmpty);
  engine::setVisible(layout(), "Sprite_NoneJoin", isEmpty);
}

void PopGuildJoin::addRow(const stGUInforItem& guild) {
  // The callback refers to the caller's guild, so it has to run before append() returns; rows_ is
  // created with kAtOnce for this.
  rows_.append(1, [&](engine::Node& row, int) {
    // The tag of the row is what rowOfGuild() looks for; the button gets the same id for its
    // press.
    row.setTag(guild.id);
    widgets::setLine(&row, "Text_GuildName", guild.name);
    widgets::setLine(&row, "Text_GuildUser", guild.leader);
    engine::setText(&row, "Text_JoinNum", formatText("%d/%d", guild.memberCount, guild.memberTotal));
    if (engine::Node* const button = row.find("Image_Join")) button->setTag(guild.id);
    updateGuildItem(row, guild);
  });
}

// Null if the guild is not in the list at present, for instance when a search has replaced the
// offers before an answer came.
engine::Node* PopGuildJoin::rowOfGuild(int id) const {
  for (int i = 0; i < rows_.list()->count(); ++i)
    if (rows_.list()->item(i)->tag() == id) return rows_.list()->item(i);
  return nullptr;
}

// Looking for one.

void PopGuildJoin::confirmSearchGuild() {
  const std::string name = text_input::textIn(layout(), "TextField_InputSercchGuild");
  if (name.empty()) return showNotice(texts::get("GUILD_INPUT_ERR"));
  mtPtclGUSearch_invoke search{};  // may fill its field, without a zero at the end
  // The name is cut to the size of the field without splitting a character, as the copy itself
  // checks no bounds. A shorter name is followed by the zeros of the initialised message.
  std::ranges::copy(Util::wholeCharacters(name, sizeof search.pcGUName), search.pcGUName);
  request(search);
}

void PopGuildJoin::dealGUSearch(const mtPtclGUSearch_resp& reply) {
  found_ = offerOf(reply.kGuild, kFound);
  // Has to follow offerOf(), which does not carry this over, or a guild already applied to would
  // show the join button.
  found_.applied = reply.ucApplied != 0;
  rows_.clear();
  showEmpty(false);
  addRow(found_);
  // The same guild may be among the offers under another id, so it is matched by name.
  UserData::getInstance().updateGUApplyInfoByName(found_);
}

// Applying.

void PopGuildJoin::showApplyGuildInfo(int id) {
  const stGUInforItem guild = id == kFound ? found_ : UserData::getInstance().getGUApplyInfo(id);
  // An emptied found_ has id 0, as drop() leaves it, and there is nothing to show for it.
  if (guild.id == 0) return;
  shown_ = guild;
  engine::Node* const dialog = details_.open("PopGuildInfo.csb");
  widgets::setLine(dialog, "Text_GuildName", guild.name);
  widgets::setLine(dialog, "Text_GuildUser", guild.leader);
  engine::setText(dialog, "Text_GuildMem", formatText("%d/%d", guild.memberCount, guild.memberTotal));
  engine::setText(dialog, "Text_GuildLimit",
                  texts::get("GUILD_APPLY_SET", guild.vipLevelMin, multipleOf(guild.gunLevelMin)));
  // Without a summary the text of the layout stays.
  if (guild.summary[0]) engine::setText(dialog, "Text_GuildDeclaration", guild.summary);
}

void PopGuildJoin::confirmSecondApplyGuild() {
  details_.close();
  mtPtclGUApply_invoke application{};
  // The application names the guild, since the ids exist in this window alone.
  putText(application.pcGUName, shown_.name);
  // The guild goes along with the request and comes back to dealGUApply(), so the answer is not
  // credited to another one whose details were opened meanwhile.
  apply_.sendFor(shown_, application);
}

void PopGuildJoin::dealGUApply(int result, const stGUInforItem& guild) {
  if (result == FAIL_GU_NAME_NOEXIST) return drop(guild);
  if (result == FAIL_GU_ALREADY_JOIN) return joined(texts::failure(result));
  // Having applied before counts as applied: the row is marked as after a success, though the text
  // still tells the failure.
  if (result == OK || result == FAIL_GU_ALREADY_APPLY) markApplied(guild);
  showNotice(result == OK ? texts::get("GUILD_APPLY_SUCC") : texts::failure(result));
}

// Taken by value because the flag is set on it before it is stored. The offers and the row have to
// change together, or a rebuilt list would offer the join button again.
void PopGuildJoin::markApplied(stGUInforItem guild) {
  guild.applied = true;
  if (guild.id == kFound) found_ = guild;
  UserData::getInstance().updateGUApplyInfoByName(guild);
  if (engine::Node* const row = rowOfGuild(guild.id)) updateGuildItem(*row, guild);
}

// There is no such guild any more.
void PopGuildJoin::drop(const stGUInforItem& guild) {
  UserData::getInstance().deleteGUApplyInfoByName(guild.name);
  if (guild.id == kFound) found_ = {};
  // The row may be gone already, if the list was filled anew since the application.
  if (const engine::Node* const row = rowOfGuild(guild.id))
    rows_.list()->removeItem(rows_.list()->indexOf(*row));
  if (rows_.list()->count() == 0) showEmpty(true);
}

// Founding one.

void PopGuildJoin::showcreateGuild() {
  // The price is the one that came with the last offers.
  widgets::setNumber(create_.open("PopGuildCreate.csb"), "AtlasLabel_CostDiamond",
                     UserData::getInstance().newGuildPrice);
}

void PopGuildJoin::confirmCreateGuild() {
  const std::string name = text_input::textIn(create_.node(), "TextField_InputCreateGuild");
  // Read once and sent along with the request, so that the price checked here is also the one
  // deducted in dealGUCreate(), even if new offers bring another meanwhile.
  const std::uint32_t price = UserData::getInstance().newGuildPrice;
  if (name.empty()) return showNotice(texts::get("GUILD_INPUT_ERR"));
  if (account_rules::checkName(name) != account_rules::NameFault::none)
    return showFailure(FAIL_GU_NAME_INVALID);
  // Having exactly the price is enough: 500 diamonds pay for a price of 500.
  if (UserData::getInstance().getPropNum(kDiamond) < price) return showFailure(FAIL_DIAMOND_NOT_ENOUGH);
  mtPtclGUCreate_invoke guild{};
  putText(guild.pcGUName, name);
  founding_.sendFor(price, guild);
}

void PopGuildJoin::dealGUCreate(const mtPtclGUCreate_resp& reply, std::uint32_t price) {
  // The player has become a member in some other way; nothing is deducted, but the window has no
  // more use.
  if (reply.sResult == FAIL_GU_ALREADY_JOIN) return joined(texts::failure(reply.sResult));
  if (reply.sResult != OK) return showFailure(reply.sResult);
  UserData::getInstance().spendProp(kDiamond, price);
  joined(texts::get("GUILD_CREATE_SUCC", reply.pcGUName));
  // Sent last, when the diamonds are deducted and inGuild is set, so that listeners find both.
  engine::send(events::kUserInfo);
}

// The next press on the guild button opens the guild's own window.
void PopGuildJoin::joined(const std::string& text) {
  UserData::getInstance().inGuild = true;
  // The window closes through the notice's callback, while inGuild holds from now on.
  showNotice(text, [this] { close(); });
}

}  // namespace

std::shared_ptr<engine::Node> makePopGuildJoin() {
  return engine::make<PopGuildJoin>();
}
