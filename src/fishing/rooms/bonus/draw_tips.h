// Beside the cannon of another player: he is drawing a card or turning a wheel, and it takes a while.
#pragma once

#include <array>
#include <string>

#include "fishing/rooms/seats.h"

class DrawTips {
 public:
  // "WHAT_SEAT%d" names tip and timer, "WHAT_%d" are the texts.
  DrawTips(BaseView& view, Seats& seats, std::string tip, std::string what, float distance)
      : view_(view), seats_(seats), tip_(std::move(tip)), what_(std::move(what)), distance_(distance) {}

  void show(int seat);
  void remove(int seat);

 private:
  std::string name(int seat) const { return tip_ + std::to_string(seat); }
  std::string text(int seat) const;

  BaseView& view_;
  Seats& seats_;
  std::string tip_, what_;
  float distance_;
  std::array<int, kSeats> steps_{};
};

// Towards the middle of the sea.
engine::Vec2 besideCannon(const Seats& seats, int seat, float distance);
