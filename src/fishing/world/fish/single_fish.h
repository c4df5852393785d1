// A plain fish, drawn from one sheet.
#pragma once

#include "fishing/world/fish/fish.h"

class SingleFish : public Fish {
 public:
  SingleFish() : Fish(kSingle) {}
  bool initWithTracks(const Born& born) override;
  void displayFish() override { showSwimming(); }

 protected:
  bool showsItsGold() const override;
};
