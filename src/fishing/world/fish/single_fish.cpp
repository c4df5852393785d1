#include "fishing/world/fish/single_fish.h"

bool SingleFish::initWithTracks(const Born& born) {
  if (!Fish::initWithTracks(born)) return false;
  displayFish();
  setHitSize(size());
  return true;
}

bool SingleFish::showsItsGold() const {
  const int id = getFishId();
  return id != 314 && id != 323 && id != 324;
}
