// Makes each fish as the kind that it is.
#include "core/tables/fish_data.h"
#include "fishing/world/fish/boss_fish.h"
#include "fishing/world/fish/group_fish.h"
#include "fishing/world/fish/single_fish.h"

// Being listed with children decides first, whatever the halo says; after that the text "-1",
// which means no halo, tells a single fish from a boss.
Fish::FishType fishTypeOf(int fishId, const stFishSingleInfo& row) {
  if (FishData::getInstance().getIsFishChildren(fishId)) return Fish::kGroup;
  return row.HALO_RES == "-1" ? Fish::kSingle : Fish::kBoss;
}

// Callers must expect null: for an id without a row, and when initWithTracks refuses.
std::shared_ptr<Fish> makeFish(const Fish::Born& born) {
  const auto species = fishSpecies(born.fishId);
  if (!species) return nullptr;
  std::shared_ptr<Fish> fish;
  switch (fishTypeOf(born.fishId, species->row())) {
    case Fish::kGroup:
      fish = std::make_shared<GroupFish>();
      break;
    case Fish::kBoss:
      fish = std::make_shared<BossFish>();
      break;
    case Fish::kSingle:
      fish = std::make_shared<SingleFish>();
      break;
  }
  return fish->initWithTracks(born) ? fish : nullptr;
}
