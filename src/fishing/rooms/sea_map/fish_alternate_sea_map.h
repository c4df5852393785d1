// The two rooms of the sea map, in which the player's time is limited.
#pragma once

#include "fishing/rooms/fish_alternate_normal.h"
#include "fishing/rooms/sea_map/sea_map_visit.h"

class FishAlternateSeaMap : public FishAlternateNormal {
 public:
  FishAlternateSeaMap() : FishAlternateNormal({.layout = "FishAlternateSeaMap.csb"}) {}

  bool isSeaNorRoom() const override { return SeaMapVisit::isSeaNorRoom(); }

 protected:
  std::unique_ptr<SkillBar> makeSkillBar() override;
  std::unique_ptr<Shots> makeShots() override;
  std::unique_ptr<Catches> makeCatches() override;

 private:
  SeaMapVisit visit_{frame_, seats_};
};
