// Where the players sit. The server numbers the seats of a desk 0 to 3; the screen turns them so that the
// local player is always at the bottom edge.
// For a player at server seat 2 or 3 the whole sea is seen turned with them.
#pragma once

#include <array>

#include "engine/geometry.h"

// On the screen. Cannons at the top edge are turned by 180 degrees.
enum UserSeat : int { kBottomLeft = 0, kBottomRight = 1, kTopRight = 2, kTopLeft = 3, kNoSeat = -1 };

inline constexpr int kSeats = 4;

constexpr bool isTop(UserSeat seat) {
  return seat == kTopRight || seat == kTopLeft;
}

// Where a point lies in a sea that is seen turned.
constexpr engine::Vec2 throughMiddle(engine::Vec2 point) {
  return {engine::kDesign.width - point.x, engine::kDesign.height - point.y};
}

class SeatMap {
 public:
  SeatMap() = default;  // before the login nobody sits anywhere
  explicit SeatMap(int ownServerSeat);

  int own() const { return own_; }  // the local player's server seat, −1 before the login
  bool isOwn(int serverSeat) const { return own_ >= 0 && serverSeat == own_; }
  bool isTurned() const { return own_ > 1; }
  UserSeat onScreen(int serverSeat) const;  // kNoSeat for a seat that there is not
  int onServer(UserSeat seat) const;        // 0 when no server seat shows there
  // A point of another player's screen on this one: they are turned when he sits at the other edge.
  engine::Vec2 seenFrom(int serverSeat, engine::Vec2 point) const;

 private:
  int own_ = -1;
};

// Of a cannon, which stands on its bottom centre.
engine::Vec2 seatAnchor(UserSeat seat);
