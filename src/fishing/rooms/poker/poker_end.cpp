/*
 * Runs the two pop-ups that end a poker contest: a notice that fades in while others still play,
 * and the table of final hands. Either one ignores a call to show it while it is open. The table
 * works out the rank of a hand from its cards with calcPokersType and draws them with
 * showPokerRow.
 */
#include "fishing/rooms/poker/poker_end.h"

#include <cstring>
#include <span>

#include "core/format.h"
#include "core/resource_mgr.h"
#include "engine/named_nodes.h"
#include "fishing/rooms/poker/poker_hands.h"
#include "fishing/rooms/poker/poker_rules.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

std::string rowName(std::size_t row) {
  return formatText("Item_%d", static_cast<int>(row));
}

// Everybody by his place. Behind them the player may stand once more, as in the lists of other contests.
std::span<const mtCompResultItem> playersOf(const mtPtclCompResult_broadcast& result) {
  const std::span<const mtCompResultItem> items(result.kResultItem, result.ucNumItems);
  // ucRank counts from 1. A repeat needs an item behind the player's own, so other ranks return
  // the list whole. An empty list also leaves here, before items.back() is used.
  if (result.ucRank < 1 || result.ucRank >= items.size()) return items;
  const mtCompResultItem &own = items[result.ucRank - 1u], &last = items.back();
  const bool isRepeated = own.usIndex == last.usIndex &&
                          std::strncmp(own.pcNickName, last.pcNickName, sizeof own.pcNickName) == 0;
  // The bool counts as 0 or 1: of 6 items with rank 2, 5 remain if the last one equals items[1].
  return items.first(items.size() - isRepeated);
}

}  // namespace

void PokerEnd::reset() {
  wait_.close();
  table_.close();
}

// Comes up slowly: first the player sees what his hand is worth.
void PokerEnd::showPokerEndToWait(bool outOfBullets, int secondsLeft) {
  constexpr double kSoon = 0.1, kAfterTheHand = 3, kFade = 1.5;
  if (wait_.isOpen()) return;
  engine::Node* const notice = wait_.open("PopGDHPokerWait.csb", {.popIn = false, .dim = false});
  if (!notice) return;
  engine::setVisible(notice, "bullettips", outOfBullets);
  engine::setVisible(notice, "pokerstips", !outOfBullets);
  // Written at once, so the notice need not wait for the next tick of the clock.
  showTime(secondsLeft);
  notice->setPassesOpacity(true);
  notice->setOpacity(0);
  // The 3 seconds match the time that the own rank picture stays in the middle in showPokersType.
  notice->run(act::sequence({act::wait(outOfBullets ? kSoon : kAfterTheHand), act::fadeTo(kFade, 255)}));
}

void PokerEnd::showTime(int seconds) const {
  engine::setText(wait_.node(), "timer", time2Str(seconds));
}

void PokerEnd::showPokerEndToResult(const mtPtclCompResult_broadcast& result) {
  if (table_.isOpen()) return;
  frame_.tell(&RoomPart::resultOpens);
  engine::Node* const table = table_.open("PopGDHPokerResult.csb");
  std::size_t place = 0;
  for (const mtCompResultItem& item : playersOf(result)) {
    // Rows are named from Item_0. After the increment, place counts from 1 and can be compared
    // with ucRank below.
    engine::Node* const row = engine::find(table, rowName(place++));
    // The first row that is missing ends the list, so the layout sets how many players are shown.
    if (!row) return;
    const PokerHands::Cards cards(item.kPoker, item.ucNumPoker);
    const int rank = poker::calcPokersType(cards);
    row->setVisible(true);
    engine::setVisible(row, "selfbg", place == result.ucRank);
    widgets::setLine(row, "nick", item.pcNickName);
    // A hand of fewer than five cards has no rank and so no picture for it, but its cards are
    // still drawn.
    engine::setVisible(row, "pokertype", rank != poker::kNoRank);
    if (rank != poker::kNoRank)
      widgets::setPicture(
          row, "pokertype",
          ResourceMgr::getInstance().getTexSprName(formatText("poker_result_type_%d.png", rank)));
    showPokerRow(row, cards);
    engine::setNumber(row, "rewardnum", item.kReward.uiNum, "/");
    for (const char* const part : {"rewardnum", "rewardbg"})
      engine::setVisible(row, part, item.kReward.uiNum != 0);
  }
}
