// What the dragon-nest hall decides by itself.
#pragma once

#include <cstdint>
#include <span>

#include "net/protocol/dragon_nest.h"

namespace nest_rules {

inline constexpr int kSeats = 4;  // at a desk

// The first of the emptiest desks, given the players at each; −1 when all are full.
int quickestDesk(std::span<const std::uint8_t> players);

// The box window has something to do: a box is ready to be opened, or one could go into a free socket.
bool boxesWait(const mtPtclDragonBox_resp& boxes);

}  // namespace nest_rules
