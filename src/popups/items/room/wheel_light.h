// How the light runs around the lucky wheel: ever faster, a step in each frame, then slower until it stands
// on its segment.
#pragma once

class WheelLight {
 public:
  static constexpr int kSegments = 14;
  struct Frame {
    bool moved = false, stands = false;
    const char* sound = nullptr;  // that begins now
  };

  void aimAt(int segment) { target_ = segment; }
  Frame next();  // once in every frame until it stands
  int segment() const { return segment_; }

 private:
  bool step();
  Frame quicken(int frame);
  Frame run(int frame);
  Frame slowDown(int frame);

  int target_ = 0, segment_ = 0;
  int frame_ = 0, steps_ = 0;  // since the start, then since it slows down
  bool isSlowing_ = false;
};
