// What several things do to a cannon: a mark slams onto it, words rise over it, a picture lasts for a while.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/animation.h"
#include "engine/sprite.h"

class PaoTai;

namespace cannon_effects {

// The rotation of what shall be upright on the screen: cannons at the top are turned.
float upright(const PaoTai& cannon);

// Shrinks from five times its size onto the middle of the cannon, and the scene shakes.
std::shared_ptr<engine::Sprite> stamp(PaoTai& cannon, const std::string& picture);
// Rises over the cannon and fades.
void banner(PaoTai& cannon, const std::string& picture);

// A sprite that repeats its frames until it is removed; null without the first one.
struct Loop {
  const char* frames;  // "player_silent_%d.png", from 0 on
  int last;
  engine::Vec2 place;
  int z = 10;
  float scale = 1;
};
std::shared_ptr<engine::Sprite> repeat(PaoTai& cannon, const Loop& loop);

}  // namespace cannon_effects

// Something that lasts for some seconds, with a picture on the cannon. Started again it begins anew.
class TimedBuff {
 public:
  TimedBuff(PaoTai& cannon, std::string key) : cannon_(cannon), key_(std::move(key)) {}

  // False when there is no picture: then nothing has happened.
  bool start(const cannon_effects::Loop& picture, double seconds, std::function<void()> ended);
  void start(double seconds, std::function<void()> ended);  // without a picture
  bool end();                                               // whether it was on
  void forget() { isOn_ = false; }                          // the picture stays until `end`
  bool isOn() const { return isOn_; }

 private:
  PaoTai& cannon_;
  std::string key_;  // of its timer
  std::weak_ptr<engine::Sprite> picture_;
  bool isOn_ = false;
};
