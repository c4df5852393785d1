// A day in the calendar of the monthly sign-in.
#pragma once

#include "engine/node.h"
#include "net/protocol/gifts.h"

namespace month_sign_item {

struct Day {
  int number, today;  // from 1
  bool isTodaySigned;
};
void update(engine::Node& cell, const mtPtclMonthSignItem& item, const Day& day);

}  // namespace month_sign_item
