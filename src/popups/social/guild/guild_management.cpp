/*
 * Runs the leader's panel with its three tabs. Buttons send requests through the shared view, and
 * the handlers set up in listen bring the shared guild and the rows up to date when the answers
 * come. Each row carries the id of its user, and this is how a pressed button finds out whom it
 * concerns. Changes are remembered in hasChanged_, and closing the panel then asks for the guild's
 * information and members anew.
 */
#include "popups/social/guild/guild_management.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/layout.h"
#include "popups/social/reading.h"
#include "ui/kit/question.h"
#include "ui/kit/widget_values.h"

namespace {

// In the order of Tab, whose values serve as the index. The layout's file name is also the name
// its node gets, by which page finds it again.
constexpr struct {
  const char *tab, *layout;
} kPages[] = {{"Panel_MgrMem", "GuildMgrMem.csb"},
              {"Panel_MgrCheck", "GuildMgrCheck.csb"},
              {"Panel_MgrUpGrade", "GuildMgrUpGrade.csb"}};

// The pointer form of any_cast gives null for an empty or differently typed value, so 0 means that
// the node belongs to no user.
int userOf(const engine::Node& row) {
  const auto* const id = std::any_cast<int>(&row.user);
  return id ? *id : 0;
}

// What a shot costs, as players know it. The server tells the level; one that the tables lack stays a number.
int multipleOf(int gunLevel) {
  const int multiple = FishData::getInstance().getCannonMuliInfo(gunLevel).GOLD_VALE;
  return multiple > 0 ? multiple : gunLevel;
}

// Of the row in which the button lies.
int userOfRow(const engine::Node& button) {
  // Climbs from the button itself through its parents and stops at the first node that carries an
  // id other than 0.
  for (const engine::Node* node = &button; node; node = node->parent())
    if (const int id = userOf(*node)) return id;
  return 0;
}

// Ends with the first match, so the index isn't used again after the rows have shifted.
void removeRow(const ListFiller& rows, int userId) {
  engine::List* const list = rows.list();
  for (int i = 0; list && i < list->count(); ++i)
    if (userOf(*list->item(i)) == userId) return list->removeItem(i);
}

// Shows them as they are when all rows before have come. Who is new gets a row behind the others, which stay where
// they are: the player may be pressing one.
template <class Item, class F>
void renew(ListFiller& rows, const std::vector<Item>& items, F show) {
  // Both references must outlive the wait. The items are read only when this runs, so a list that
  // was replaced meanwhile is shown in its newer state.
  rows.whenFull([&rows, &items, show] {
    engine::List* const list = rows.list();
    std::vector<Item> added = items;
    // Backwards, so that a removal doesn't shift the rows still to be visited. With rows 5, 7, 9
    // and items 9, 7, 4, the rows of 9 and 7 are shown anew, that of 5 goes, and 4 is appended: 7,
    // 9, 4.
    for (int i = list ? list->count() - 1 : -1; i >= 0; --i) {
      const auto item = std::ranges::find(added, userOf(*list->item(i)), &Item::iUserId);
      if (item == added.end()) {
        list->removeItem(i);
      } else {
        show(*list->item(i), *item);
        // What has a row is struck out, so only the new ones are left at the end.
        added.erase(item);
      }
    }
    // The function holds its own copy of the new items, so it doesn't depend on the local vector
    // once this block has ended.
    rows.append(static_cast<int>(added.size()), [added, show](engine::Node& row, int index) {
      show(row, added[static_cast<size_t>(index)]);
    });
  });
}

}  // namespace

// The handlers capture this object, so it has to live as long as the view may call them.
GuildManagement::GuildManagement(GuildParts& parts)
    : parts_(parts), panel_(parts.view), upgrade_(parts.view) {
  addButtons();
  listen();
}

void GuildManagement::addButtons() {
  const char *const press = BaseView::kPressSound, *const close = BaseView::kCloseSound;
  BaseView& view = parts_.view;
  view.buttons({
      {"Image_BtnMgrGuild", press, [this] { onGuHallMgr(); }},
      {"Image_MgrClose", close, [this] { closeGuMgr(); }},
      {"Image_BtnRemove", press,
       [this](engine::Widget& button) {
         askAbout(button, "GUILD_CONFIRM_REMOVE_MEM", "",
                  [this](int id) { parts_.view.request(mtPtclGUMgrRemove_invoke{id}); });
       }},
      {"Image_BtnPro", press,
       [this](engine::Widget& button) {
         // The question is asked first; the request goes out only from the confirmed callback,
         // with the id that askAbout has found.
         askAbout(button, "GUILD_CONFIRM_UP_PRESIDENT", "btn_red_bg.png",
                  [this](int id) { parts_.view.request(mtPtclGUMgrTransfer_invoke{id}); });
       }},
      {"Image_BtnAgree", press, [this](engine::Widget& button) { answer(button, true); }},
      {"Image_BtnRefuse", press, [this](engine::Widget& button) { answer(button, false); }},
      {"Image_MgrUpGrade", press, [this] { onGuUpGrade(); }},
      {"Image_GuildMgrDis", press,
       [this] {
         parts_.view.showQuestion(texts::get("GUILD_MGR_DISMISS_GU"),
                                  [this] { parts_.view.request(mtPtclGUMgrDismiss_invoke{}); });
       }},
  });
  // The tab is captured by value, as each button needs its own number and not the loop's variable.
  for (int tab = 0; tab < kTabs; ++tab)
    view.buttons({{kPages[tab].tab, press, [this, tab] { choose(static_cast<Tab>(tab)); }}});
}

void GuildManagement::listen() {
  BaseView& view = parts_.view;
  // Works from the id in the reply and not from the pressed button, so it also holds when the row
  // or the panel has gone in the meantime.
  view.onSuccess<mtPtclGUMgrRemove_resp>([this](const auto& reply) {
    parts_.guild.removeMember(reply.iUserId);
    removeRow(members_, reply.iUserId);
    changed();
  });
  // The mark comes before the closing, because closeGuMgr asks for the new state only when it is
  // set. After a transfer the panel has no more use for this player.
  view.onSuccess<mtPtclGUMgrTransfer_resp>([this](const auto&) {
    hasChanged_ = true;
    closeGuMgr();
  });
  view.onSuccess<mtPtclGUApplyMgrList_resp>([this](const auto& reply) {
    // False until the last page has come, so a half-received list is never drawn.
    if (parts_.guild.addApplicants(reply)) loadGuCheckMemList();
  });
  view.onReply<mtPtclGUMgrAgree_resp>([this](const auto& reply) {
    // This one failure is handled like an answer: the applicant can't be taken any more and has to
    // leave the list. Therefore onReply is used here, which also delivers failures.
    const bool isElsewhere = reply.sResult == FAIL_GU_ALREADY_JOIN;  // in another guild by now
    if (reply.sResult != OK && !isElsewhere) return parts_.view.showFailure(reply.sResult);
    applicantGone(reply.iUserId);
    // Only an accepted applicant changes the list of members; a refusal needs no new one.
    if (reply.sResult == OK && reply.ucAgree) parts_.refreshMembers();
    if (isElsewhere) parts_.view.showNotice(texts::get("GUILD_MGR_AGREE_ALREADY_JOIN"));
  });
  // The diamonds are the sum given to sendFor with the request, not the cost in the record at this
  // moment. They are spent before the event goes out, so whoever hears it reads the new amount.
  // The guild counts as outdated until the answer to refreshInfo brings the next costs.
  upgrade_.onSuccess<mtPtclGUGroupUpgrade_resp>([this](const auto&, int diamonds) {
    UserData::getInstance().spendProp(kDiamond, diamonds);
    parts_.guild.risen();
    engine::send(events::kUserInfo);
    parts_.view.showNotice(texts::get("GUILD_UPGRADE_SUCC"));
    parts_.refreshInfo();
  });
  upgrade_.whenLost([this] { parts_.goodsOutdated(); });
  view.onSuccess<mtPtclGUMgrDismiss_resp>([this](const auto&) {
    endMembership();
    parts_.closeHall();
  });
}

void GuildManagement::onGuHallMgr() {
  if (!parts_.guild.isLedByPlayer()) return parts_.view.showNotice(texts::get("GUILD_MGR_TIPS"));
  // A second press while the panel is open does nothing, and a panel that couldn't be opened isn't
  // filled.
  if (panel_.isOpen() || !panel_.open("GuildMgr.csb")) return;
  choose(kMembers);
  update();
}

// Null both when the panel is closed and when this tab hasn't been built, so callers need only
// this one test.
engine::Node* GuildManagement::page(Tab tab) const {
  return panel_.isOpen() ? panel_.node()->child(kPages[tab].layout) : nullptr;
}

// Each page is built when it is first wanted.
void GuildManagement::choose(Tab tab) {
  engine::Node* const panel = panel_.node();
  if (!panel) return;
  // Has to be read before the page is made, since page finds it from then on. The steps below use
  // it to tell the first visit from later ones.
  const bool isNew = !page(tab);
  if (isNew)
    if (const auto made = centredLayout(kPages[tab].layout)) {
      made->setName(kPages[tab].layout);
      panel->add(made);
    }
  for (int i = 0; i < kTabs; ++i) {
    if (engine::Node* const other = page(static_cast<Tab>(i))) other->setVisible(i == tab);
    engine::setVisible(panel, std::string(kPages[i].tab) + "/Sprite_Slight", i == tab);
  }
  // The list widget is taken on the first visit only, but the members are loaded on each one.
  // Applicants are requested on the first visit; later arrivals are noticed by update. The level
  // is worked out anew each time.
  if (tab == kMembers && (!isNew || members_.take(page(tab), "ListView_Mem"))) loadGuMgrMemList();
  if (tab == kApplications && isNew && applicants_.take(page(tab), "ListView_Mem")) refreshApplicants();
  if (tab == kLevel) updateGuUpGrade();
}

void GuildManagement::update() {
  const Guild& guild = parts_.guild;
  // The leadership may have passed to somebody else while the panel was open.
  if (!guild.isLedByPlayer()) return closeGuMgr();
  engine::setVisible(panel_.node(), "Panel_MgrCheck/Sprite_TipsDot", guild.info().ucApplyNum > 0);
  engine::setVisible(panel_.node(), "Panel_MgrUpGrade/Sprite_TipsDot", guild.canUpgrade());
  if (page(kLevel)) updateGuUpGrade();
  // Somebody has applied while he looks at the list.
  if (page(kApplications) && guild.info().ucApplyNum != guild.applicants().size())
    SceneMgr::getInstance().ask(mtPtclGUApplyMgrList_invoke{});
}

// The flag is cleared as it is read, so a further call, such as one from update when the player no
// longer leads, doesn't ask again.
void GuildManagement::closeGuMgr() {
  panel_.close();
  if (!std::exchange(hasChanged_, false)) return;
  parts_.refreshInfo();
  parts_.refreshMembers();
}

// An answer may come when the panel has closed already.
void GuildManagement::changed() {
  // With the panel closed, no later closing would pass the change on, so closeGuMgr is called here
  // for its requests alone.
  hasChanged_ = true;
  if (!panel_.isOpen()) closeGuMgr();
}

// Members.

void GuildManagement::loadGuMgrMemList() {
  members_.clear();
  updateMembers();
}

void GuildManagement::updateMembers() {
  renew(members_, parts_.guild.members(), [this](engine::Node& row, const mtGUMemItem& member) {
    // Stored as exactly int, because userOf asks for that type and would read any other as 0.
    row.user = int{member.iUserId};
    widgets::setLine(&row, "Text_MemName", member.pcNickName);
    widgets::setNumber(&row, "AtlasLabel_Vip", member.ucVipLevel);
    // The score of this week is shown, while the guild sorts by the total, so the numbers needn't
    // descend.
    engine::setText(&row, "Text_MemGx", convertValueToUnit(member.iScoreThisWeek));
    engine::setVisible(&row, "Text_MemOnLine", member.ucState == 1);
    engine::setVisible(&row, "Text_MemOffLine", member.ucState == 0);
    // For a last time of 0 the difference would be the whole span of the clock, so that case is
    // passed on as a flag of its own.
    engine::setText(&row, "Text_MemOffLine",
                    convertTimeValToStrTip(parts_.guild.secondsOffline(member), member.tLastOnLine == 0));
    // The player's own row shows neither button, so he can't pick himself for removal or as
    // successor. The buttons get a fixed x and keep their height.
    const bool isOther = member.iUserId != UserData::getInstance().userId;
    for (const auto& [name, x] : {std::pair("Image_BtnRemove", 715.0f), std::pair("Image_BtnPro", 835.0f)})
      if (engine::Node* const button = row.find(name)) {
        button->setPosition(x, button->position().y);
        button->setVisible(isOther);
      }
  });
}

void GuildManagement::askAbout(engine::Node& button, const char* question, const char* confirmButton,
                               std::function<void(int)> confirmed) {
  // Looked up when the button is pressed. A member who has left the list meanwhile comes back as
  // zeros, and the id below 1 leads to the notice.
  const mtGUMemItem member = parts_.guild.memberOf(userOfRow(button));
  const int id = member.iUserId;
  if (id < 1) return parts_.view.showNotice(texts::get("GUILD_MGR_REMOVE_MEM"));
  // The id and the callback are held by value, since the question is answered after this function
  // has returned and the row may be gone by then.
  ask(parts_.view, {.text = texts::get(question, widgets::oneLine(member.pcNickName)),
                    .confirmed = [id, confirmed = std::move(confirmed)] { confirmed(id); },
                    .confirmButton = confirmButton});
}

// Applications.

void GuildManagement::refreshApplicants() {
  // Before the tab has been built there is nothing to renew; choose makes the first request
  // itself.
  if (page(kApplications)) parts_.view.request(mtPtclGUApplyMgrList_invoke{});
}

void GuildManagement::loadGuCheckMemList() {
  renew(applicants_, parts_.guild.applicants(), [](engine::Node& row, const mtGUApplyItem& applicant) {
    row.user = int{applicant.iUserId};
    widgets::setLine(&row, "Text_MemName", applicant.pcNickName);
    widgets::setNumber(&row, "AtlasLabel_Vip", applicant.ucVIP);
    engine::setText(&row, "Text_MemPaoLv", texts::get("GUILD_UNIT_PAOMUL", multipleOf(applicant.iGunLevel)));
  });
  // Depends on the guild's list and not on the rows, so it may be set while renew still waits.
  engine::setVisible(page(kApplications), "Text_none", parts_.guild.applicants().empty());
}

void GuildManagement::answer(engine::Node& button, bool agrees) {
  // An id of 0 means that the button lies in no user's row, and nothing is sent.
  if (const int id = userOfRow(button); id > 0)
    parts_.view.request(mtPtclGUMgrAgree_invoke{id, static_cast<std::uint8_t>(agrees)});
}

void GuildManagement::applicantGone(int userId) {
  // The guild comes first, because the emptiness read below decides about the text and the dot.
  // The dot follows the list here, as the number in info still dates from the server's last
  // message.
  parts_.guild.removeApplicant(userId);
  removeRow(applicants_, userId);
  const bool isEmpty = parts_.guild.applicants().empty();
  engine::setVisible(page(kApplications), "Text_none", isEmpty);
  engine::setVisible(panel_.node(), "Panel_MgrCheck/Sprite_TipsDot", !isEmpty);
  changed();
}

// The guild's level.

void GuildManagement::updateGuUpGrade() {
  const mtGUInforItem& guild = parts_.guild.record();
  const bool isMax = parts_.guild.isAtHighestLevel();
  engine::Node* const shown = page(kLevel);
  // With 300 of 1200 points the bar stands at 25. At the highest level, or when the needed points
  // are below 1, it is full, which also avoids dividing by zero. The multiplication is done in
  // float, so large scores don't overflow an int.
  if (auto* const bar = engine::find<engine::LoadingBar>(shown, "LoadingBar_GuContribution"))
    bar->setPercentage(!isMax && guild.iSoreForUpgrade >= 1 ? static_cast<float>(guild.iSoreTotal) * 100 /
                                                                  static_cast<float>(guild.iSoreForUpgrade)
                                                            : 100);
  for (const char* const part :
       {"LoadingBar_GuContribution", "Sprite_BarBg", "Text_1", "Text_GuContributionBar", "Text_GuNextLv",
        "Text_3", "Text_GuNextCnt", "Text_3_0", "Image_MgrUpGrade"})
    engine::setVisible(shown, part, !isMax);
  engine::setVisible(shown, "Text_GuMax", isMax);
  engine::setText(shown, "Text_GuContributionBar",
                  formatText("%d/%d", guild.iSoreTotal, guild.iSoreForUpgrade));
  engine::setText(shown, "Text_GuCurLv", formatText("Lv %d", guild.ucLevel));
  // The texts for the next level are written in every case; at the highest level they have just
  // been hidden. With 30 places and 5 more to come, the next count reads 35.
  engine::setText(shown, "Text_GuNextLv", formatText("Lv %d", guild.ucLevel + 1));
  engine::setText(shown, "Text_GuCurCnt", std::to_string(guild.ucMemTotal));
  engine::setText(shown, "Text_GuNextCnt", std::to_string(guild.ucMemTotal + guild.ucAddNumUpgrade));
  widgets::setNumber(shown, "Image_MgrUpGrade/AtlasLabel_CostDiamondNum", guild.iDiamondForUpgrade);
  if (!isMax) return;
  // What is left moves together.
  for (const auto& [part, x] : {std::pair("Text_2", 700),
                                {"Text_GuCurLv", 785},
                                {"Text_2_0", 700},
                                {"Text_GuCurCnt", 785},
                                {"Image_GuildMgrDis", 630},
                                {"Image_GuildMgrApplySet", 830}})
    if (engine::Node* const node = engine::find(shown, part))
      node->setPosition(static_cast<float>(x), node->position().y);
}

// An outdated record holds the price of the level already reached, so a press is ignored until the
// new one has come. Diamonds are checked before points, so a player who lacks both hears of the
// diamonds.
void GuildManagement::onGuUpGrade() {
  const mtGUInforItem& guild = parts_.guild.record();
  if (parts_.guild.isOutdated()) return;
  if (std::int64_t{UserData::getInstance().getPropNum(kDiamond)} < guild.iDiamondForUpgrade)
    return parts_.view.showFailure(FAIL_DIAMOND_NOT_ENOUGH);
  if (guild.iSoreTotal < guild.iSoreForUpgrade) return parts_.view.showFailure(FAIL_GU_SCORE_NOT_ENOUGHT);
  // The cost goes along with the request, so the success handler takes off what was asked for even
  // if the record changes in between.
  upgrade_.sendFor(guild.iDiamondForUpgrade, mtPtclGUGroupUpgrade_invoke{});
}
