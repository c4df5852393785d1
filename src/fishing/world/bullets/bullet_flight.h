// How a bullet flies: straight on, off the edges of the screen, towards a locked fish, to a fixed point.
#pragma once

#include "engine/geometry.h"

struct BulletFlight {
  static constexpr engine::Vec2 kNowhere{-100, -100};  // no fixed point

  engine::Vec2 position;
  engine::Vec2 direction;   // of length 1; (0, 0): the bullet stays where it is
  float speed = 12;         // points in 1/60 s
  float rotation = 0;       // clockwise degrees from straight up
  bool hasArrived = false;  // at the locked fish
  bool hasBounced = false;
  bool hasStopped = false;  // at the fixed point
  engine::Vec2 fixedPoint;

  void setRunAngle(float degrees);
  // `target`: the place of the locked fish, null without a live one. Answers false when the lock is lost
  // because the fish has left the screen; a torpedo keeps it.
  bool runTime(float seconds, const engine::Vec2* target, bool isTorpedo);
  // Whether the fixed point is reached; the bullet then stays there.
  bool reachFixedPoint();

  static bool isOnScreen(engine::Vec2 point);

 private:
  void bounce();
};
