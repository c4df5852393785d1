/*
 * Translates a board and a choice of period into the server's ranking type, and reads the player's
 * own row and value out of a ranking reply.
 */
#include "popups/social/ranks/rank_boards.h"

namespace rank_boards {

int typeOf(Board board, bool isCurrent) {
  constexpr int kCurrent[kBoards] = {0, 1, 5, 3, 0};
  const int type = kCurrent[board];
  // The finished period follows the running one: kWeek gives 5 for this week and 6 for the last.
  // Type 0 has no earlier period and stays 0.
  return type == 0 || isCurrent ? type : type + 1;
}

const mtPtclOtherRankItem* ownRow(const mtPtclOtherRankList_resp& ranks) {
  return ranks.iMyRank >= 1 && ranks.iMyRank <= ranks.ucNum ? &ranks.kRankItem[ranks.iMyRank - 1] : nullptr;
}

std::optional<std::int64_t> ownValue(const mtPtclOtherRankList_resp& ranks) {
  // Even types above 0 are finished periods. There the value comes from the player's row, and if
  // that and llMyValue are both 0 the result is empty.
  const bool isOver = ranks.ucRankType != 0 && ranks.ucRankType % 2 == 0;
  if (!isOver) return ranks.llMyValue;
  const mtPtclOtherRankItem* const own = ownRow(ranks);
  const std::int64_t value = own ? own->llValue : 0;
  if (value == 0 && ranks.llMyValue == 0) return std::nullopt;
  return value;
}

}  // namespace rank_boards
