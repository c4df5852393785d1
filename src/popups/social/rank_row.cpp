/*
 * Fills what all ranking rows share: place, VIP level and name, plus a medal picture for places 1
 * to 3, which stays hidden for any other place, 0 included.
 */
#include "popups/social/rank_row.h"

#include "core/format.h"
#include "ui/kit/widget_values.h"

void showRanked(engine::Node& row, const RankedPlayer& player, std::string_view nameWidget) {
  constexpr int kMedals = 3;
  const bool hasMedal = player.place >= 1 && player.place <= kMedals;
  widgets::setNumber(&row, "AtlasLabel_Rank", player.place);
  engine::setVisible(&row, "Image_IconRank", hasMedal);
  if (hasMedal) widgets::setPicture(&row, "Image_IconRank", formatText("bydss_rank_%d.png", player.place));
  widgets::setNumber(&row, "AtlasLabel_Vip", player.vipLevel);
  widgets::setLine(&row, nameWidget, player.name);
}
