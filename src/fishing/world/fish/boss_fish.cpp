/*
 * Builds the fish from back to front: the halo is added before the body so that it lies behind,
 * and the first picture is set before the body's size is taken for hits.
 */
#include "fishing/world/fish/boss_fish.h"

bool BossFish::initWithTracks(const Born& born) {
  if (!Fish::initWithTracks(born)) return false;
  displayHalo();
  add(body_);
  displayFish();
  setHitSize(body_->size());
  return true;
}
