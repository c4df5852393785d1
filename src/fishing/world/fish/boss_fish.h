// A large fish before its halo.
#pragma once

#include "fishing/world/fish/fish.h"

// The body is a child and not the fish's own picture, so that the halo, a child too, can lie
// behind it. body() hands this child to the code in Fish that shows the swimming.
class BossFish : public Fish {
 public:
  BossFish() : Fish(kBoss) {}
  bool initWithTracks(const Born& born) override;
  void displayFish() override { showSwimming(); }

 protected:
  engine::Sprite& body() override { return *body_; }

 private:
  // Made together with the fish, so body() is valid before initWithTracks.
  std::shared_ptr<engine::Sprite> body_ = std::make_shared<engine::Sprite>();
};
