// What a champion wins besides goods: an amount, written on a picture of its own.
#pragma once

#include <string>

#include "engine/node.h"

namespace champion_prize {

constexpr int kKinds = 3;  // from 1; a higher one counts as the last

std::string picture(int kind);
// The picture with the number in it, which gets its place; hidden when there is no such kind.
void show(engine::Node* prize, int kind, int amount);

}  // namespace champion_prize
