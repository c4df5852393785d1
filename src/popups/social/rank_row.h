// What the rows of all rankings show of a player.
#pragma once

#include <string_view>

#include "engine/node.h"

struct RankedPlayer {
  int place = 0;  // from 1; the first three have a medal
  int vipLevel = 0;
  std::string_view name;  // as he has typed it
};

// In "AtlasLabel_Rank", "Image_IconRank", "AtlasLabel_Vip", and the name where the layout has it.
void showRanked(engine::Node& row, const RankedPlayer& player, std::string_view nameWidget = "Text_Nick");
