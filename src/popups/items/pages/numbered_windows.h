// What web pages and activities lead to. They name it by these numbers:
//
//   1 mail · 3 bag · 5 exchange mall · 8 smelting · 10 challenges · 11 shop · 13 VIP pages ·
//   15, 16 and 17 the fishing rooms 1 to 3
#pragma once

namespace numbered_windows {

// Over the current view. Nothing happens for any other number, nor for a room that the player may not enter.
void open(int number);

}  // namespace numbered_windows
