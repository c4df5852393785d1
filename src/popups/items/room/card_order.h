// What lies on the six cards after a draw.
#pragma once

#include <array>

#include "core/random.h"

// The goods on each card: those that were won on the card that the player has picked,
// each of the others once.
using CardOrder = std::array<int, 6>;
CardOrder orderAfterDraw(Random& chance, int won, int picked);
