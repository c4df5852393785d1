// A sea as full as it gets, whichever room it lies in.
#pragma once

#include <cstdint>

#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"

namespace full_sea {

inline constexpr int kFish = 200, kCoins = 500;

// On tracks that never end, each fish at another place of its own.
inline void addFish() {
  constexpr int kSpecies = 18, kTracks = 30;
  static int count = 0;
  FishMgr& sea = FishMgr::getInstance();
  for (int missing = kFish - sea.fishLayer()->getFishNum(); missing > 0; --missing, ++count) {
    const mtTrackItem track{FishTrack::kLoop, static_cast<std::uint16_t>(1 + count % kTracks), 0, 0};
    sea.produceFishWithTracks(1 + count % kSpecies, {&track, 1}, count % kFish * 5, {}, false);
  }
}

inline void addCoins() {
  constexpr int kShower = 50;
  EffectLayer& effects = *FishMgr::getInstance().effectLayer();
  if (effects.coinBatch().children().size() + kShower > kCoins + kShower / 2) return;
  effects.gold.addGoldArray({1, {"gold_100", 0, 3}, kShower, kShower, 100, {200, 200}});
}

}  // namespace full_sea
