// A light that runs round a ring of 24 places: it starts slowly, races, and comes to rest where it must. One
// step of it is one frame.
#pragma once

class RunningLight {
 public:
  static constexpr int kPlaces = 24;
  enum class Sound { none, starts, races, slows };
  struct Pace {
    int race;        // moves before it looks for its target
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
