// A light that runs round a ring: it starts slowly, races, and comes to rest where it must.
// One step of it is one frame.
#pragma once

class RunningLight {
 public:
  enum class Sound { none, starts, races, slows };
  struct Pace {
    int places;      // of the ring
    int race;        // moves before it looks for its target
    int brakes;      // moves before the target when it begins to slow down
    int soundEvery;  // frames
  };
  struct Frame {
    bool moves = false, arrives = false;
    Sound sound = Sound::none;
  };

  explicit RunningLight(Pace pace) : pace_(pace) {}
  void start(int target);
  Frame frame();

  int place = 0;

 private:
  Pace pace_;
  int target_ = 0, moves_ = 0, time_ = 0;
  bool isSlowing_ = false;
};
