// The scenes of the game by number.
#pragma once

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
