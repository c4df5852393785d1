/*
 * Runs a timed contest from the server's pushes. Rank lists set the clock and fill five rows at
 * the side; the result stops play and opens a dialog of up to eight rows. A result that comes
 * during the start countdown waits in early_ until started() shows it. Rank lists count only after
 * load(), and reset() puts all flags back for another match.
 */
#include "fishing/rooms/match/match_quick.h"

#include <span>
#include <utility>

#include "core/countdown.h"
#include "core/format.h"
#include "core/music_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "fishing/rooms/match/match_end.h"
#include "fishing/rooms/match/match_rules.h"
#include "fishing/world/room.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

constexpr std::size_t kResultRows = 8;

void fillRank(engine::Node& row, const RankLine<mtCompRankItem>& line) {
  const char* const back = line.isOwn ? "score_rank_item_mybg.png" : "score_rank_item_bg.png";
  widgets::setPicture(&row, "Sprite_bg", back);
  engine::setNumber(&row, "AtlasLabel_rank_num", line.place);
  engine::setNumber(&row, "AtlasLabel_score_num", line.item->iScore);
}

void fillResult(engine::Node& row, const RankLine<mtCompResultItem>& line) {
  const mtCompResultItem& player = *line.item;
  const bool isPaid = player.kReward.uiNum > 0;
  engine::setVisible(&row, "selfbg", line.isOwn);
  engine::setNumber(&row, "Text_place", line.place);
  engine::setNumber(&row, "AtlasLabel_vip_num", player.ucVipLevel);
  widgets::setLine(&row, "Text_nick_name", player.pcNickName);
  engine::setNumber(&row, "Text_score", player.iScore);
  engine::setVisible(&row, "Sprite_reward_icon", isPaid);
  engine::setVisible(&row, "Text_gold_num", isPaid);
  engine::setNumber(&row, "Text_gold_num", player.kReward.uiNum);
  if (isPaid)
    widgets::setPicture(&row, "Sprite_reward_icon",
                        FishData::getInstance().getPropPngName(player.kReward.usType));
}

// The board is as high as eight rows need, and stays in the middle with fewer.
void fitBoard(engine::Node& dialog, std::size_t rows) {
  constexpr float kRowHeight = 44;
  engine::Node* const board = dialog.find("Node_board/Image_board");
  // With eight rows or more nothing is spare, and the unsigned subtraction below would wrap.
  if (!board || rows >= kResultRows) return;
  // Five rows leave 3 * 44 = 132 spare: the board loses that height, and its parent moves down by
  // 66, half of it.
  const float spare = static_cast<float>(kResultRows - rows) * kRowHeight;
  board->setSize({board->size().width, board->size().height - spare});
  board->parent()->setPosition(0, -spare / 2);
}

// One after the other.
void popUp(engine::Node& row, int index) {
  // Row 0 starts at once, row 7 after 1.4 seconds, so the last one is done at 1.9, before the
  // dialog can be closed. The fade needs the row to be transparent beforehand.
  constexpr double kSeconds = 0.5, kPause = 0.2;
  row.setScale(0.1f);
  row.run(act::sequence(
      {act::wait(kPause * index),
       act::together({act::fadeTo(kSeconds, 255), act::elasticOut(act::scaleTo(kSeconds, 1))})}));
}

}  // namespace

MatchQuick::MatchQuick(RoomFrame& frame, Seats& seats, SidePanels& sidePanels, SeatScores& scores,
                       const StartCountdown& start)
    : RoomPart(frame),
      sidePanels_(sidePanels),
      start_(start),
      emptyStock_(frame, seats, scores,
                  {.layout = "CompeteEnd.csb", .sound = "arena_result.ogg", .popIn = true}) {
  view().onPush<mtPtclCompRank_broadcast>([this](const auto& ranks) { procRankItems(ranks); });
  view().onPush<mtPtclCompResult_broadcast>([this](const auto& result) { dealPtclCompResultBc(result); });
  // Panel_bg has no sound of its own here, because leaveResult() plays it only for a tap that
  // counts.
  view().buttons({
      {"Image_comp_leave", BaseView::kPressSound, [this] { room().confirmLeaveRoom(); }, BaseView::kShrinks},
      {"Image_comp_continue", BaseView::kPressSound, [this] { emptyStock_.close(); }, BaseView::kShrinks},
      {"Panel_bg", "", [this] { leaveResult(); }},
  });
}

void MatchQuick::reset() {
  result_.close();
  early_.reset();
  isLoaded_ = rankShown_ = quickResultClosable_ = false;
}

void MatchQuick::load() {
  widgets::setPicture(layout(), "Sprite_comp_title", "comp_quick_title.png");
  sidePanels_.prepare(SidePanel::contestTitle);
  match_end::showAfter(engine::find(layout(), "Node_comp_score"), 1);
  isLoaded_ = true;
  // A result that came before loading has left this flag false; if it waits in early_, the flag is
  // made good here.
  frame_.isMatchOver = early_.has_value();
}

void MatchQuick::brush() {
  sidePanels_.offer(SidePanel::contestTitle, 0.7f);
}

// Who leads, and for how long.

void MatchQuick::procQuickTimer(int seconds) const {
  // The time is written during the countdown, too, but stays hidden until that is over.
  engine::setText(layout(), "Node_comp_score/AtlasLabel_timer", time2Str(seconds));
  engine::setVisible(layout(), "Node_comp_score/AtlasLabel_timer", start_.isOver());
}

// During the countdown only the first one counts.
void MatchQuick::procRankItems(const mtPtclCompRank_broadcast& ranks) {
  constexpr std::size_t kRows = 5;
  // The order matters: a list that comes before loading must not use up the one that is let
  // through during the countdown.
  if (!isLoaded_ || (std::exchange(rankShown_, true) && !start_.isOver())) return;
  clock_.start(ranks.usRankArg);
  const auto lines = rankLines(std::span(ranks.kRankItem).first(ranks.ucNumItems), kRows);
  // rankLines() gives nothing for fewer than two entries; the rows then stay as they were, though
  // the clock has been set.
  if (lines.empty()) return;
  for (std::size_t i = 0; i < kRows; ++i) {
    engine::Node* const row = engine::find(layout(), formatText("Node_comp_score/Node_item_%d", i + 1));
    if (row) row->setVisible(i < lines.size());
    if (row && i < lines.size()) fillRank(*row, lines[i]);
  }
}

// The end. Without the sea there is no countdown after which the result could be shown.

void MatchQuick::dealPtclCompResultBc(const mtPtclCompResult_broadcast& result) {
  frame_.isMatchOver = isLoaded_;
  match_end::stopPlay(room());
  clock_.stop();
  emptyStock_.stop();
  // During the countdown a later result replaces the stored one; afterwards a second one is
  // ignored while the dialog is open.
  if (!start_.isOver())
    early_ = result;
  else if (!result_.isOpen())
    showQuickResultRank(result);
}

void MatchQuick::started() {
  if (early_) showQuickResultRank(*early_);
}

void MatchQuick::showQuickResultRank(mtPtclCompResult_broadcast result) {
  constexpr double kLook = 3;
  // rankLines() takes the last entry for the player himself and needs one before it. Doubled, a
  // single entry gives one line, place 1, his own. The result is passed by value so that it can be
  // changed here.
  if (result.ucNumItems == 1) result.kResultItem[result.ucNumItems++] = result.kResultItem[0];  // he is alone
  frame_.tell(&RoomPart::resultOpens);
  engine::Node* const dialog = result_.open("CompeteSettlement.csb");
  if (!dialog) return;
  engine::once(*dialog, "closable", kLook, [this, dialog] {
    quickResultClosable_ = true;
    engine::setVisible(dialog, "Text_leave", true);
  });
  // All rows become transparent first; popUp() brings back those that are filled, and the rest
  // stay unseen.
  for (std::size_t i = 1; i <= kResultRows; ++i)
    if (engine::Node* const row = dialog->find(formatText("Panel_bg/Image_%d", i))) row->setOpacity(0);
  // The lines point into the local copy of the result, so they must not outlive this call.
  const auto lines =
      rankLines(std::span<const mtCompResultItem>(result.kResultItem, result.ucNumItems), kResultRows);
  fitBoard(*dialog, lines.size());
  int index = 0;
  // Row and place can differ: the twelfth of twelve players stands in row 8 with place 12.
  for (const auto& line : lines) {
    if (line.isOwn) engine::setNumber(dialog, "Panel_bg/AtlasLabel_rank_mynum", line.place);
    engine::Node* const row = dialog->find(formatText("Panel_bg/Image_%d", ++index));
    if (!row) continue;
    fillResult(*row, line);
    popUp(*row, index - 1);
  }
}

void MatchQuick::leaveResult() {
  // The flag is taken back at once, so one tap leaves and further ones do nothing.
  if (!std::exchange(quickResultClosable_, false)) return;
  MusicMgr::getInstance().playSoundEffet(BaseView::kPressSound);
  result_.close();
  room().confirmLeaveRoom();
}
