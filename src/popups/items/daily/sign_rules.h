// The sums of the monthly sign-in.
#pragma once

#include <vector>

#include "net/protocol/gifts.h"

namespace sign_rules {

constexpr int kDaysInRow = 6;

// What the player has received: the reward of the day, and the gold that his VIP level adds.
std::vector<mtGoodsVal> received(const mtPtclMonthSign_resp& reply);

// How far the calendar is scrolled, in percent, so that today is seen; 0 while the first two rows show it.
float scrolledTo(int todayIndex);

}  // namespace sign_rules
