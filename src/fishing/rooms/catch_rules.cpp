/*
 * Turns the server's sums into numbers for the screen and gathers what one caught fish shows as it
 * dies.
 */
#include "fishing/rooms/catch_rules.h"

#include <algorithm>
#include <limits>
#include <span>

#include "core/tables/fish_data.h"

int asShown(std::int64_t amount) {
  // Negative sums become 0, and 3000000000 becomes 2147483647.
  return static_cast<int>(std::clamp<std::int64_t>(amount, 0, std::numeric_limits<int>::max()));
}

int getPaoMulti(unsigned cannonLevel) {
  const auto row = FishData::getInstance().getCannonMuliInfo(static_cast<int>(std::max(cannonLevel, 1u)));
  // At least 1, so getGoldMulti can divide by it; 2500 gold at a value of 1000 pays 2 whole shots.
  return std::max(row.GOLD_VALE, 1);
}

int getGoldMulti(unsigned gold, unsigned cannonLevel) {
  return asShown(gold / static_cast<unsigned>(getPaoMulti(cannonLevel)));
}

stFishDeadInfo rewardOf(const mtDeskSIFishing& caught, int fish, int score) {
  stFishDeadInfo info;
  info.seat = caught.ucSeatId;
  const auto add = [&info](const stFishDeadInfo::Entry& entry) {
    info.entries[static_cast<std::size_t>(info.count++)] = entry;
  };
  // Keeps one entry free for the gold, and another for a score, before the goods are added.
  const int roomForGoods = static_cast<int>(info.entries.size()) - (score > 0 ? 2 : 1);
  for (const auto& reward : std::span(caught.kRewards).first(caught.ucRewardsNum))
    if (reward.ucIdx == fish && info.count < roomForGoods)
      add({static_cast<std::int16_t>(reward.usType), reward.usNum});
  const std::uint8_t critical = caught.ucHasMulti == 1 ? caught.aucMulti[fish] : 0;
  add({stFishDeadInfo::kGold, asShown(caught.puiGold[0][fish]), critical});
  if (score > 0) add({stFishDeadInfo::kScore, score});
  return info;
}
