// The three others at the desk: each aims at a fish for a while, then at another one.
#pragma once

#include <array>
#include <cstdint>

#include "fishing/world/fish_object.h"

class Bullet;
class SeaRoom;

class Rivals {
 public:
  explicit Rivals(SeaRoom& room) : room_(room) {}

  void sit();
  void setShooting(bool on) { areShooting_ = on; }
  bool areShooting() const { return areShooting_; }

 private:
  struct Player {
    FishPtr target;
    double pause = 0;  // seconds until the next shot
    int shots = 0;     // left at this fish
    std::uint8_t bulletId = 0;
  };

  void play(double seconds);
  void play(int seat, Player& player, double seconds);
  void shootAt(int seat, Player& player);
  void reportHits();

  SeaRoom& room_;
  std::array<Player, 4> players_;  // by server seat
  bool areShooting_ = true;
};
