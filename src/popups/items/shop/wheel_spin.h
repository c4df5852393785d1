// How a lottery wheel turns: ever faster, once round at full speed, then slower until it stands exactly on
// its segment, however long the frames are. Degrees, clockwise.
#pragma once

class WheelSpin {
 public:
  static constexpr int kSegments = 8;
  static constexpr float kFullSpeed = 720;  // a second

  explicit WheelSpin(float rotation = 0) : rotation_(rotation) {}
  float rotation() const { return rotation_; }

  bool quicken(float seconds);   // false: it has its full speed
  void aimAt(int segment);       // after the round at full speed
  bool slowDown(float seconds);  // false: it stands

 private:
  float rotation_, speed_ = 0, slowing_ = 0, target_ = 0;
};
