// The rules of the grand prix that need no window: what its button offers, and how its days are counted.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/scene/window_names.h"
#include "net/protocol/contest.h"

// What the button of the challenge offers.
enum class CBState : int { none = -1, free = 0, paid = 1, goOn = 2 };

namespace prix_rules {

CBState challengeState(const mtPtclGetPrixInfo_resp& info);

std::string monthName(int month);  // empty when there is none
// A week ends with the day given. There is no first day when there is no such month.
std::optional<CurDate> firstDayOfWeek(CurDate last);
// Rewards without goods cannot be claimed here.
std::vector<mtPrixRewardsItem> claimable(const mtPtclGetRewardsList_resp& rewards);
int getTimeDiff(CurDate from, CurDate to);      // days
int daysToClaim(CurDate won, CurDate current);  // a reward of the same day shows 0

}  // namespace prix_rules
