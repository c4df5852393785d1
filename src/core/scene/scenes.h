// The scenes of the game by their tag. The program fills the table;
// a scene that is not there cannot be switched to.
#pragma once

#include <functional>
#include <memory>

#include "core/scene/view.h"

enum scenetag : int {
  kNoScene = 0,  // before the first one
  kLoginScene = 1,
  kMainHall = 2,
  kFishingRoom = 3,
  kSlotMachine = 4,
  kBullPoker = 5,
  kFruitMachine = 6,
  kHoldem = 7,
  kLandlord = 8,
  kDragonNestHall = 9,
  kDogRace = 10,
  kDrawPoker = 11,
  kGoldDiamondHall = 12,
};
inline constexpr int kLastScene = kGoldDiamondHall;  // nothing above it can be switched to

namespace scenes {

constexpr bool isHall(int tag) {
  return tag == kMainHall || tag == kDragonNestHall || tag == kGoldDiamondHall;
}
// The fishing room counts as one.
constexpr bool isGame(int tag) {
  return tag > kLoginScene && tag <= kLastScene && !isHall(tag);
}

using Maker = std::function<std::shared_ptr<RunningScene>()>;
void add(int tag, Maker make);
std::shared_ptr<RunningScene> create(int tag);  // null when there is none or its creation failed

}  // namespace scenes
