// The ring of the fruit machine and what it pays. The server plays by the same rules.
#pragma once

#include <array>
#include <vector>

inline constexpr int kFruits = 8, kMostUnits = 99, kLuckPlace = 99;
inline constexpr std::array<int, 3> kFruitUnits{100, 500, 1000};  // coins, by the multiple

// 0 apple, orange, mango, bell, watermelon, double star, seventy-seven, 7 bar; kLuckPlace: luck.
constexpr int getFruitType(int place) {
  constexpr int kRing[] = {kLuckPlace, 0, 3, 1, 3, 7, 7, 0, 0, 2, 4, 4,
                           kLuckPlace, 0, 1, 1, 3, 6, 6, 0, 2, 2, 5, 5};
  return 0 <= place && place < 24 ? kRing[place] : 0;
}
constexpr bool isLuck(int place) {
  return getFruitType(place) == kLuckPlace;
}

// For one coin on the fruit there; 0 for luck. Each fruit has one small place.
constexpr int getFruitPay(int place) {
  constexpr int kLarge[] = {5, 10, 15, 20, 20, 30, 40, 100};
  constexpr int kBar = 7, kSmall = 3, kSmallBar = 50;
  const int fruit = getFruitType(place);
  if (fruit == kLuckPlace) return 0;
  return place % 3 != 2 ? kLarge[fruit] : fruit == kBar ? kSmallBar : kSmall;
}

struct FruitLuck {
  enum Type : int {
    none = 0,
    places = 1,
    train = 2,
    bigFour = 3,
    smallThree = 4,
    bigThree = 5,
    grandSlam = 6
  };
  int type = none;
  std::vector<int> at;
};
