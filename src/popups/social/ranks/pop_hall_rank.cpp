// The rankings of the main hall, with the player's own place below them, and the rules of the contests.
#include <array>
#include <string>

#include "core/texts.h"
#include "engine/picture.h"
#include "engine/timers.h"
#include "popups/social/rank_row.h"
#include "popups/social/ranks/rank_boards.h"
#include "popups/social/reading.h"
#include "popups/social/rules_page.h"
#include "ui/kit/window.h"

namespace {

using rank_boards::Board;

// In the order of Board: the index is cast to a Board in init and compared with board_ in
// updateBtnsDisplay, so the two must be kept in step.
constexpr const char* kButtons[rank_boards::kBoards] = {
    "Image_BtnGoldRank", "Image_BtnDailyRank", "Image_BtnWeakRank", "Image_BtnMonthRank", "Image_BtnDesc"};

// Of the picture with this title; `time` is "cur" or "last".
std::string getTopTitleName(Board board, const std::string& time, bool selected) {
  // Indexed by the board without a check, and with no entry for the rules; updateTopDisplay
  // returns before it could ask for them. Index 1 with "cur" and selected gives
  // "bydss_title_curdayscore_word_s.png".
  constexpr const char* kNames[] = {"", "day", "weak", "month"};
  return "bydss_title_" + time + kNames[board] + "score_word" + (selected ? "_s" : "") + ".png";
}

// All rankings are asked for at once and kept in ranks_ by type. Board and period together pick
// the one on screen, so switching only redraws from memory and sends nothing. The rules are a
// board too, but have no ranking behind them.
class PopHallRank : public Window {
 public:
  PopHallRank() : Window({.pressPause = 0}) {}
  bool init() override;

 private:
  void askForData() override;
  void dealOtherRankList(const mtPtclOtherRankList_resp& ranks);
  // Returns a reference into ranks_, not a copy; dealOtherRankList relies on that when it compares
  // addresses.
  const mtPtclOtherRankList_resp& shown() const {
    return ranks_[static_cast<size_t>(rank_boards::typeOf(board_, isCurrent_))];
  }

  void choose(Board board);
  void choosePeriod(bool isCurrent);
  void updateBtnsDisplay();
  void updateTopDisplay();
  void loadRankItemsInfo();
  void updateBottomDisplay();
  void loadCompetitionRules();

  // One more than kLast, so that a type is its own index. A type that hasn't been answered yet has
  // ucNum 0 and looks like an empty ranking.
  std::array<mtPtclOtherRankList_resp, rank_boards::kLast + 1> ranks_{};  // by type
  Board board_ = rank_boards::kGoldRank;
  bool isCurrent_ = true;  // the time that still runs
  ListFiller rows_, rules_{ListFiller::kAtOnce};
};

bool PopHallRank::init() {
  engine::pictures::addSheet("ranks.plist");
  if (!Window::init() || !setLayout("PopHallRank.csb") || !rows_.take(layout(), "ListView_Ranks"))
    return false;
  rules_.take(layout(), "ListView_RuleInfo");
  buttons({
      {"Image_HallRankClose", kCloseSound, [this] { close(); }},
      {"Image_Left", kPressSound, [this] { choosePeriod(true); }},
      {"Image_Right", kPressSound, [this] { choosePeriod(false); }},
  });
  // The board is captured by value, as each button needs its own number and the loop variable is
  // gone when it is pressed.
  for (int board = 0; board < rank_boards::kBoards; ++board)
    buttons({{kButtons[board], kPressSound, [this, board] { choose(static_cast<Board>(board)); }}});
  onReply<mtPtclOtherRankList_resp>([this](const auto& ranks) { dealOtherRankList(ranks); });
  engine::setVisible(layout(), "Sprite_TopBg/Sprite_RewardT", false);
  // The player's own place stays hidden until a ranking with players is drawn.
  engine::setVisible(layout(), "Sprite_BottomBg", false);
  engine::setVisible(layout(), "ListView_RuleInfo", false);
  // Called directly, since choose would return at once for the board that is already set.
  updateBtnsDisplay();
  updateTopDisplay();
  return true;
}

void PopHallRank::askForData() {
  // kLast is asked for last, and dealOtherRankList takes its reply as the end of the wait.
  for (int type = rank_boards::kFirst; type <= rank_boards::kLast; ++type)
    request(mtPtclOtherRankList_invoke{static_cast<std::uint8_t>(type)});
}

// The wait goes on until the last one.
void PopHallRank::dealOtherRankList(const mtPtclOtherRankList_resp& ranks) {
  // Any earlier type renews the wait, but only while the window has no data yet; a late reply
  // mustn't start another one.
  if (ranks.ucRankType == rank_boards::kLast)
    dataArrived();
  else if (!hasData())
    goOnWaiting<mtPtclOtherRankList_resp>();
  // The type comes from the message and is used as an index below, so one beyond the array is
  // dropped first.
  if (ranks.ucRankType > rank_boards::kLast) return;
  ranks_[ranks.ucRankType] = ranks;
  // The same address means that this very ranking is on screen. Replies for other boards or the
  // other period are only stored. The rules are ruled out first, so that shown() isn't asked for a
  // board without a ranking.
  if (board_ != rank_boards::kRules && &shown() == &ranks_[ranks.ucRankType]) loadRankItemsInfo();
}

void PopHallRank::choose(Board board) {
  if (board == board_) return;
  board_ = board;
  // Every newly chosen board starts with the running period, even if the last one was looked at on
  // the earlier one. It has to be set before updateTopDisplay and loadRankItemsInfo, which both
  // read it.
  isCurrent_ = true;
  const bool isRules = board == rank_boards::kRules;
  engine::setVisible(layout(), "Sprite_TopBg", !isRules);
  engine::setVisible(layout(), "ListView_RuleInfo", isRules);
  updateBtnsDisplay();
  updateTopDisplay();
  if (isRules)
    loadCompetitionRules();
  else
    loadRankItemsInfo();
}

void PopHallRank::choosePeriod(bool isCurrent) {
  // The period that is already on needs no redraw.
  if (isCurrent == isCurrent_) return;
  isCurrent_ = isCurrent;
  updateTopDisplay();
  loadRankItemsInfo();
}

void PopHallRank::updateBtnsDisplay() {
  for (int board = 0; board < rank_boards::kBoards; ++board)
    engine::setVisible(layout(), std::string(kButtons[board]) + "/Sprite_Select", board == board_);
}

// The gold ranking has a title and no choice of period; the others have the two period buttons
// instead. The selection marks follow isCurrent_, left for the running period and right for the
// last one.
void PopHallRank::updateTopDisplay() {
  engine::Node* const top = layout()->find("Sprite_TopBg");
  const bool isGold = board_ == rank_boards::kGoldRank;
  for (const char* const part : {"Sprite_GoldT", "Image_BgGold", "Sprite_TitleGold"})
    engine::setVisible(top, part, isGold);
  for (const char* const part : {"Sprite_ScoreT", "Image_Left", "Image_Right"})
    engine::setVisible(top, part, !isGold);
  engine::setVisible(top, "Image_Left/Sprite_Select", isCurrent_);
  engine::setVisible(top, "Image_Right/Sprite_Select", !isCurrent_);
  // Gold and the rules have no period titles, and the rules would also go past the names in
  // getTopTitleName.
  if (isGold || board_ == rank_boards::kRules) return;
  for (const auto& [tab, time] : {std::pair("Image_Left", "cur"), std::pair("Image_Right", "last")}) {
    engine::Node* const button = engine::find(top, tab);
    widgets::setPicture(button, "Sprite_Title", getTopTitleName(board_, time, false));
    // Both pictures are set at once, plain and selected, so a change of period only has to switch
    // the visibility of Sprite_Select.
    widgets::setPicture(button, "Sprite_Select/Sprite_Title", getTopTitleName(board_, time, true));
  }
}

void PopHallRank::loadRankItemsInfo() {
  const mtPtclOtherRankList_resp& ranks = shown();
  const bool isEmpty = ranks.ucNum == 0, isGold = board_ == rank_boards::kGoldRank;
  engine::setVisible(layout(), "ListView_Ranks", !isEmpty);
  engine::setVisible(layout(), "Sprite_BottomBg", !isEmpty);
  engine::setVisible(layout(), "Text_none", isEmpty);
  // The list keeps its former rows, but it has just been hidden, so they aren't seen; the next
  // ranking with players fills it anew.
  if (isEmpty) return;
  // Captured by value below, so the rows don't depend on ranks_, which a later reply may
  // overwrite.
  const std::vector<mtPtclOtherRankItem> players(ranks.kRankItem, ranks.kRankItem + ranks.ucNum);
  rows_.fill(ranks.ucNum, [players, isGold](engine::Node& row, int index) {
    const mtPtclOtherRankItem& player = players[static_cast<size_t>(index)];
    showRanked(row, {index + 1, player.ucVipLevel, player.pcNickName});
    engine::setVisible(&row, "Image_IconGold", isGold);
    engine::setVisible(&row, "Image_IconScore", !isGold);
    engine::setText(&row, "Text_Value", convertValueToEnglish(player.llValue));
    engine::setVisible(&row, "Text_Reward", false);
  });
  updateBottomDisplay();
}

void PopHallRank::updateBottomDisplay() {
  const mtPtclOtherRankList_resp& ranks = shown();
  engine::Node* const bottom = layout()->find("Sprite_BottomBg");
  // The place is given as a number only if ownRow finds the player; otherwise a text says that he
  // has none.
  engine::setText(bottom, "Text_MyRank",
                  rank_boards::ownRow(ranks) ? texts::get("BYDSS_MY_RANK", ranks.iMyRank)
                                             : texts::get("BYDSS_MY_RANK_NONE"));
  const auto value = rank_boards::ownValue(ranks);
  // Whether there is a value is decided apart from the place. Without one the text is still set,
  // with 0, but stays hidden.
  engine::setVisible(bottom, "Text_MyRankVal", value.has_value());
  engine::setText(bottom, "Text_MyRankVal",
                  texts::get(board_ == rank_boards::kGoldRank ? "BYDSS_GOLD" : "BYDSS_SCORE") +
                      convertValueToEnglish(value.value_or(0)));
  engine::setVisible(bottom, "Text_MyReward", false);
}

void PopHallRank::loadCompetitionRules() {
  constexpr int kColumns = 56;
  // Hides what belongs to a ranking, "Text_none" included, which an empty one may have left on.
  // loadRankItemsInfo sets all three again when the player goes back.
  for (const char* const part : {"ListView_Ranks", "Sprite_BottomBg", "Text_none"})
    engine::setVisible(layout(), part, false);
  showRules(rules_, numberedRules("BYDSS_COMPETITIONSRULES", kColumns));
}

}  // namespace

std::shared_ptr<engine::Node> makePopHallRank() {
  return engine::make<PopHallRank>();
}
