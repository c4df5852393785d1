// The rankings of the hall: gold, and the scores of the day,
// the week and the month with those of the time before.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

#include "net/protocol/ranks.h"

namespace rank_boards {

enum Board { kGoldRank, kDay, kWeek, kMonth, kRules, kBoards };
enum Type : int { kFirst = 0, kLast = 6 };  // as the server numbers them

int typeOf(Board board, bool isCurrent);

// The player's own row; null when he isn't among them.
const mtPtclOtherRankItem* ownRow(const mtPtclOtherRankList_resp& ranks);
// What he has reached; nothing for a time that is over and in which he has nothing.
std::optional<std::int64_t> ownValue(const mtPtclOtherRankList_resp& ranks);

}  // namespace rank_boards
