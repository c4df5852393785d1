// What a caught fish has brought, as the server's broadcast tells it, and how much that is for a cannon.
#pragma once

#include <cstdint>

#include "fishing/world/fish/fish_dead_info.h"
#include "net/protocol/desk_pushes.h"

int asShown(std::int64_t amount);  // what a sum of the server is for the numbers on the screen

// Of a cannon level; below 1 stands for the first one. A multiple is never below 1.
int getPaoMulti(unsigned cannonLevel);
int getGoldMulti(unsigned gold, unsigned cannonLevel);  // how many shots that gold pays

// What the fish shows as it dies: its goods, its gold, and its score where points count. When there is no
// room for all, goods are left out.
stFishDeadInfo rewardOf(const mtDeskSIFishing& caught, int fish, int score);
