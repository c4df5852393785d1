// How the grand prix has ended on each of the last three days, and in the week.
#include <algorithm>
#include <array>
#include <span>

#include "core/field_text.h"
#include "core/format.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "engine/scrolling.h"
#include "engine/timers.h"
#include "net/protocol/contest.h"
#include "popups/social/contest/champion_prize.h"
#include "popups/social/contest/prix_windows.h"
#include "ui/kit/window.h"

namespace {

constexpr const char* kDays[] = {"Panel_yesterday", "Panel_twodaysago", "Panel_threedaysago"};
constexpr const char* kFirstRequest = "first request";

// Places that don't count are empty.
std::string countedOrEmpty(int number) {
  return number == 0 ? "" : std::to_string(number);
}

// Fills the rows of the list as well as the player's own one. Every part is set or hidden anew, so
// nothing of the pattern or of an earlier reply stays visible.
void updateRankListViewItem(engine::Node& row, const mtPrixRankItem& player) {
  constexpr int kMedals = 3;
  const auto& [goods, count] = player.kReward;
  // With goods 0 and a positive iRankArgA, the count is no amount: it goes to champion_prize as
  // the kind of prize, and iRankArgA goes with it. That is why the plain "x" number is hidden for
  // champions.
  const bool isChampions = goods == 0 && player.iRankArgA > 0;
  // Places 1 to 3 have a medal, so place 2 takes compete_ranktag_02.png. Place 0 means unranked:
  // it gets neither a medal nor a number.
  const bool hasMedal = 1 <= player.usRank && player.usRank <= kMedals;
  engine::setVisible(&row, "Image_rankbg", hasMedal);
  if (hasMedal)
    widgets::setPicture(&row, "Image_rankbg", formatText("compete_ranktag_0%d.png", player.usRank));
  engine::setText(&row, "AtlasLabel_ranknum", countedOrEmpty(player.usRank));
  engine::setNumber(&row, "AtlasLabel_viplevel", player.ucVipLevel);
  engine::setVisible(&row, "AtlasLabel_viplevel", player.ucVipLevel != 0);
  widgets::setLine(&row, "Text_nickname", player.pcNickName);
  engine::setText(&row, "Text_score", countedOrEmpty(player.iScore));
  // Goods 0 has no picture to look up, so the icon is left alone and then hidden.
  if (goods != 0)
    widgets::setPicture(&row, "Image_reward_type", FishData::getInstance().getPropPngName(goods));
  engine::setVisible(&row, "Image_reward_type", goods != 0);
  engine::setNumber(&row, "Text_reward_num", count, "x");
  engine::setVisible(&row, "Text_reward_num", count != 0 && !isChampions);
  champion_prize::show(row.find("Image_champion_type"), isChampions ? static_cast<int>(count) : 0,
                       player.iRankArgA);
}

class PrixRanks : public Window {
 public:
  PrixRanks() : Window({.openingSound = "", .pressScale = 0.9f}) {}
  bool init() override;

 private:
  bool takeRows();
  void askForData() override;
  void sendRankRefresh();
  void showNobody();
  void chooseDay(std::uint8_t daysBack);
  void chooseWeek(bool week);
  void updateRankFlagIsDayOrWeak();
  void dealRankRefresh(const mtPtclGetPrixRank_resp& ranks);
  void showOwn(const mtPtclGetPrixRank_resp& ranks);

  engine::List* list_ = nullptr;                       // of the layout
  // Patterns that are cloned for each row. The window holds them itself, because they are taken
  // out of the list.
  std::array<std::shared_ptr<engine::Node>, 2> rows_;  // for the first three, for all others
  // 0 to 2, which is also the index into kDays. It is kept while the week is shown, so going back
  // to the days brings the same one.
  std::uint8_t daysBack_ = 0;                          // from yesterday
  bool isWeek_ = false;
};

bool PrixRanks::init() {
  if (!Window::init() || !setLayout("CompeteLastRank.csb") || !takeRows()) return false;
  buttons({
      {"Image_lastrank_close", kPressSound, [this] { close(); }},
      {"Image_prix_btn_dayrank", kPressSound, [this] { chooseWeek(false); }},
      {"Image_prix_btn_weakrank", kPressSound, [this] { chooseWeek(true); }},
  });
  for (std::uint8_t day = 0; day < std::size(kDays); ++day)
    buttons({{kDays[day], kPressSound, [this, day] { chooseDay(day); }}});
  // Takes failed replies too, since dealRankRefresh has to end the waiting and clear the list
  // before it reports the failure.
  onReply<mtPtclGetPrixRank_resp>([this](const auto& ranks) { dealRankRefresh(ranks); });
  // The tabs, the flag and the empty list are put in order here because the first request goes out
  // later; until then the window must not show what the layout happens to contain.
  updatePanelBtnState(layout(), kDays, daysBack_);
  updateRankFlagIsDayOrWeak();
  showNobody();
  return true;
}

// The first two items of the layout's list become the patterns, so a list with fewer makes init
// fail. They must be held by shared pointers before removeAll, or nothing would keep them alive.
bool PrixRanks::takeRows() {
  list_ = layout()->find<engine::List>("ListView_body");
  if (!list_ || list_->count() < static_cast<int>(rows_.size())) return false;
  for (size_t i = 0; i < rows_.size(); ++i) rows_[i] = list_->item(static_cast<int>(i))->shared_from_this();
  list_->removeAll();
  list_->setScrollBar(false);
  return true;
}

// Once it has popped in. Whoever chooses a day before that asks for that one alone.
void PrixRanks::askForData() {
  constexpr double kPopIn = 0.4;
  engine::once(*this, kFirstRequest, kPopIn, [this] { sendRankRefresh(); });
}

void PrixRanks::sendRankRefresh() {
  engine::cancel(*this, kFirstRequest);
  // From here until dealRankRefresh calls dataArrived, the data counts as outdated.
  dataOutdated();
  showNobody();  // those of another day
  // The week has no day of its own, so it is asked for with day 0 whatever daysBack_ holds.
  request(mtPtclGetPrixRank_invoke{isWeek_ ? std::uint8_t{0} : daysBack_, isWeek_});
}

void PrixRanks::showNobody() {
  list_->removeAll();
  engine::setVisible(layout(), "Image_item_my", false);
  engine::setVisible(layout(), "Text_norank", false);
}

void PrixRanks::chooseDay(std::uint8_t daysBack) {
  if (daysBack == daysBack_) return;
  daysBack_ = daysBack;
  updatePanelBtnState(layout(), kDays, daysBack);
  sendRankRefresh();
}

void PrixRanks::chooseWeek(bool week) {
  if (week == isWeek_) return;
  isWeek_ = week;
  updateRankFlagIsDayOrWeak();
  sendRankRefresh();
}

void PrixRanks::updateRankFlagIsDayOrWeak() {
  engine::setVisible(layout(), "Panel_tag", !isWeek_);
  engine::setVisible(layout(), "Text_weak_title", isWeek_);
  widgets::setPicture(layout(), "Image_prix_btn_dayrank",
                      isWeek_ ? "prix_btn_dayrank.png" : "prix_btn_dayrank_s.png");
  widgets::setPicture(layout(), "Image_prix_btn_weakrank",
                      isWeek_ ? "prix_btn_weakrank_s.png" : "prix_btn_weakrank.png");
}

// The old rows go before the result is checked, so a failure leaves an empty list rather than the
// ranks of another choice. The player's own row is shown only together with a ranking that has
// entries.
void PrixRanks::dealRankRefresh(const mtPtclGetPrixRank_resp& ranks) {
  const bool isEmpty = ranks.ucNumItem == 0;
  dataArrived();
  showNobody();
  if (ranks.sResult != OK) return showFailure(ranks.sResult);
  engine::setVisible(layout(), isEmpty ? "Text_norank" : "Image_item_my", true);
  if (!isEmpty) showOwn(ranks);
  for (size_t i = 0; i < ranks.ucNumItem; ++i) {
    // The pattern follows from the position in the reply, not from the rank: entries 0 to 2 get
    // the first, all later ones the second.
    const auto row = rows_[i < 3 ? 0 : 1]->clone();
    updateRankListViewItem(*row, ranks.kRankItem[i]);
    list_->push(row);
  }
  list_->jumpToStart();
}

// Builds an item for the player out of the reply and the user data, so that the own row is drawn
// by the same code as the others.
void PrixRanks::showOwn(const mtPtclGetPrixRank_resp& ranks) {
  const UserData& user = UserData::getInstance();
  mtPrixRankItem own{.usRank = ranks.usMyRank,
                     .ucVipLevel = static_cast<std::uint8_t>(user.vipLevel()),
                     .iScore = ranks.iMyScore,
                     .kReward = ranks.kMyReward};
  // Of what a champion wins only the row of his place tells how much it is.
  const auto ranked = std::span(ranks.kRankItem, ranks.ucNumItem);
  const auto place = std::ranges::find(ranked, ranks.usMyRank, &mtPrixRankItem::usRank);
  // If nobody in the list has the player's rank, iRankArgA stays 0 and updateRankListViewItem
  // shows no champion's prize.
  if (own.kReward.usType == 0 && place != ranked.end()) own.iRankArgA = place->iRankArgA;
  putText(own.pcNickName, user.nickname);
  if (engine::Node* const row = layout()->find("Image_item_my")) updateRankListViewItem(*row, own);
}

}  // namespace

std::shared_ptr<engine::Node> makePrixRanks() {
  return engine::make<PrixRanks>();
}
