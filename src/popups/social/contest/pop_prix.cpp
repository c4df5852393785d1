// The grand prix, a race for scores each day: how the player stands, what there is to win, and the way in.
#include <algorithm>
#include <string>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "engine/picture.h"
#include "engine/text.h"
#include "popups/social/contest/champion_prize.h"
#include "popups/social/contest/prix_board.h"
#include "popups/social/contest/prix_challenge.h"
#include "popups/social/contest/prix_windows.h"
#include "ui/kit/room_entry.h"

namespace {

// Two replies drive the window. The one for info_ fills the board and shows the day; for a race
// with a week, showDayRank() then asks for week_, whose arrival switches to the week. Both records
// are kept, so later the two buttons can change the view without waiting.
class PopPrix : public Window {
 public:
  PopPrix() : Window({.pressScale = 0.9f}) {}
  bool init() override;
  void onEvent(engine::Widget& sender, const engine::WidgetEvent& event) override;

 private:
  void askForData() override { request(Request::prixInfo); }
  void dealPrixRefresh(const mtPtclGetPrixInfo_resp& info);
  void dealPrixCurRank(const mtPtclPrixRankWeekCur_resp& week);
  void showDayRank(bool animate);
  void showWeekRank(bool animate);
  void updatePrixMainUIHead();
  void showHours();
  void updatePrixMainUIChampion(mtGoodsVal prize, int amount, const char* name, int score);
  void updateRewardBtnState(int rewards);
  void leave();

  windows::OpenMark open_{windows::kPopPrix};
  mtPtclGetPrixInfo_resp info_{};      // the first that has succeeded; before that the last
  mtPtclPrixRankWeekCur_resp week_{};  // likewise
  PrixBoard board_;
  // Declared after info_, which it takes, because members are built in the order of their
  // declaration.
  PrixChallenge challenge_{*this, info_};
  int rewards_ = 0;  // wait to be claimed
};

bool PopPrix::init() {
  engine::pictures::addSheet("compete.plist");
  if (!Window::init() || !setLayout("CompeteGrandPrix.csb")) return false;
  // The handlers read the window when pressed, so Button_reward passes the date that info_ holds
  // by then.
  buttons({
      {"compete_btn_close", kPressSound, [this] { leave(); }},
      {"Button_rank", kPressSound, [this] { showPop(makePrixRanks()); }},
      {"Button_famous", kPressSound, [this] { showPop(makePrixFamous()); }},
      {"Button_rule", kPressSound, [this] { showPop(makePrixHelp()); }},
      {"Button_reward", kPressSound,
       [this] { showPop(makePopReward({info_.usYear, info_.ucMonth, info_.ucDay})); }},
      {"day_rank_btn", kPressSound, [this] { showDayRank(true); }},
      {"week_rank_btn", kPressSound, [this] { showWeekRank(true); }},
  });
  itemPictures({"goods_007_40"});
  onReply<mtPtclGetPrixInfo_resp>([this](const auto& info) { dealPrixRefresh(info); });
  onReply<mtPtclPrixRankWeekCur_resp>([this](const auto& week) { dealPrixCurRank(week); });
  // The window of the rewards asks for them.
  onReply<mtPtclGetRewardsList_resp>([this](const auto& rewards) {
    if (rewards.sResult == OK) updateRewardBtnState(static_cast<int>(prix_rules::claimable(rewards).size()));
  });
  // Each successful claim takes one from the count, so the mark on the button goes with the last
  // one.
  onReply<mtPtclGetRewards_resp>([this](const auto& reply) {
    if (reply.sResult == OK) updateRewardBtnState(rewards_ - 1);
  });
  board_.take(layout());
  challenge_.take(layout());
  for (const char* const part : {"champion_reward", "AtlasLabel_score"})  // of nobody yet
    engine::setVisible(layout(), std::string("Panel_champion/") + part, false);
  return true;
}

void PopPrix::onEvent(engine::Widget& sender, const engine::WidgetEvent& event) {
  Window::onEvent(sender, event);
  if (dynamic_cast<engine::PageView*>(&sender)) board_.updatePageViewDotState();
}

void PopPrix::dealPrixRefresh(const mtPtclGetPrixInfo_resp& info) {
  // After a success later replies are ignored. A failed one is stored and reported, and the next
  // reply may still replace it.
  if (info_.sResult == OK) return;
  // Stored before anything else, since showDayRank() reads info_ and asks again if it holds no
  // success.
  info_ = info;
  if (info.sResult != OK) return showFailure(info.sResult);
  dataArrived();
  board_.fill(info_);
  updateRewardBtnState(info_.ucHasRewards);
  showDayRank(false);
}

void PopPrix::dealPrixCurRank(const mtPtclPrixRankWeekCur_resp& week) {
  // Same rule as for info_. It also keeps the view steady: showDayRank() asks for an existing week
  // each time, and once week_ has succeeded the answer is dropped, so a player who has gone back
  // to the day is not moved to the week again.
  if (week_.sResult == OK) return;
  week_ = week;
  if (week.sResult != OK) return showFailure(week.sResult);
  board_.fill(week_);
  showWeekRank(false);
}

// The race of the week is asked for, and replaces this view as soon as it is there.
void PopPrix::showDayRank(bool animate) {
  // A press before the data has arrived sends the request again and leaves the view as it is.
  if (info_.sResult != OK) return askForData();
  const bool hasWeek = info_.ucPrixFlagB != 0;
  engine::setVisible(layout(), "day_rank_btn", false);
  engine::setVisible(layout(), "week_rank_btn", hasWeek);
  if (hasWeek) request(Request::prixWeeklyRankCur);
  updatePrixMainUIHead();
  updatePrixMainUIChampion(info_.kPrixGoodsB, info_.iPrixValueA, info_.pcNickNameWeekly, info_.iScoreWeekly);
  challenge_.update();
  board_.show(false, animate);
}

void PopPrix::showWeekRank(bool animate) {
  // A good reply leads back here through dealPrixCurRank(), then without animation.
  if (week_.sResult != OK) return request(Request::prixWeeklyRankCur);
  engine::setVisible(layout(), "day_rank_btn", true);
  engine::setVisible(layout(), "week_rank_btn", false);
  // With an empty list the champion shown before stays.
  if (week_.sNumItem >= 1) {
    const mtPrixWeeklyRankCurItem& leader = week_.kItem[0];
    updatePrixMainUIChampion({leader.usRewardType, static_cast<std::uint32_t>(leader.iRewardNum)},
                             leader.iChampionNum, leader.pcNickName, leader.iScore);
  }
  board_.show(true, animate);
}

void PopPrix::updatePrixMainUIHead() {
  UserData::getInstance().prixBestScore = info_.iScore;  // a better result is celebrated
  engine::setNumber(layout(), "Text_userscore", info_.iScore);
  engine::setNumber(layout(), "Text_userrank", info_.usRank);
  showHours();
  engine::setText(layout(), "Text_day",
                  formatText("%s %d", prix_rules::monthName(info_.ucMonth), info_.ucDay));
}

// It may be open at noon and again in the evening: then the lines share the height of one.
void PopPrix::showHours() {
  constexpr int kPrixSpace = 1;
  constexpr float kHeight = 38;
  const std::string hours = room_entry::stringToString(kPrixSpace);
  // Two lines get at most 38 / 2 = 19 as font size; a smaller size in the layout is kept.
  const auto lines = static_cast<float>(std::ranges::count(hours, '\n') + 1);
  auto* const text = engine::find<engine::Text>(layout(), "Text_competetime");
  if (!text) return;
  if (lines > 1) text->setFontSize(std::min(text->fontSize(), kHeight / lines));
  text->setText(hours);
}

void PopPrix::updatePrixMainUIChampion(mtGoodsVal prize, int amount, const char* name, int score) {
  engine::Node* const panel = engine::find(layout(), "Panel_champion");
  // Type 0 means no goods: uiNum is then the kind for champion_prize. {0, 2} shows picture 2 with
  // the amount, {0, 0} only the trophy, and a type other than 0 the goods, with kind 0 to hide the
  // picture.
  const int kind = prize.usType == 0 ? static_cast<int>(prize.uiNum) : 0;
  engine::Node* const goods = engine::find(panel, "champion_reward");
  if (goods && prize.usType != 0) {
    widgets::setPicture(goods, FishData::getInstance().getPropPngName(prize.usType));
    engine::setNumber(goods, "REWORD_NUM", prize.uiNum, "/");
    if (engine::Node* const number = goods->find("REWORD_NUM"))
      number->setPosition(goods->size().width / 2, 0);
  }
  engine::setVisible(panel, "champion_reward", prize.usType != 0);
  engine::setVisible(panel, "trophy", prize.usType == 0 && kind < 1);  // in place of a prize
  champion_prize::show(engine::find(panel, "Image_champion_type"), kind, amount);
  // name must not be null, as it is dereferenced; an empty one shows as "--".
  widgets::setLine(panel, "Text_championname", *name ? name : "--");
  engine::setNumber(panel, "AtlasLabel_score", score);
  // init() has hidden the score for as long as there was no champion.
  engine::setVisible(panel, "AtlasLabel_score", true);
}

// The count comes from ucHasRewards first; when the list of rewards arrives, the number that can
// be claimed replaces it.
void PopPrix::updateRewardBtnState(int rewards) {
  rewards_ = rewards;
  engine::setVisible(layout(), "Button_reward/Image_subitem", rewards > 0);
}

// The hall has nothing more to come back to.
void PopPrix::leave() {
  // 0 is neither kReturnToPrix nor kReturnToChallenges. Outside the main hall the target is left
  // as it is.
  if (SceneMgr::getInstance().getCurSceneType() == kMainHall) UserData::getInstance().returnTarget = 0;
  close();
}

}  // namespace

std::shared_ptr<engine::Node> makePopPrix() {
  return engine::make<PopPrix>();
}
