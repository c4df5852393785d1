/*
 * Displays the fish before it takes size() as the hit area, and excepts three ids from showing
 * their gold.
 */
#include "fishing/world/fish/single_fish.h"

#include "fishing/world/fish/fish_ids.h"

bool SingleFish::initWithTracks(const Born& born) {
  if (!Fish::initWithTracks(born)) return false;
  displayFish();
  setHitSize(size());
  return true;
}

bool SingleFish::showsItsGold() const {
  const int id = getFishId();
  return id != kTreasureCrab && id != kPagodaTurtle && id != kGoldenArowana;
}
