// What is heard and seen of a play: a voice, and for the great ones a show across the table. A new show ends
// the one before.
#pragma once

#include <array>

#include "core/random.h"
#include "engine/sprite.h"

enum class eCardEffect : int {
  noCall = 0,
  call = 1,
  noGrab = 2,
  grab = 3,
  pass = 4,
  single = 5,
  pair = 6,
  rocket = 7,
  bomb = 8,
  beaten = 19,  // 19 to 21: a play has been beaten
  oneLeft = 22,
  twoLeft = 23,
  showCards = 26,
  spring = 27,
};

class CardPlayEffect : public engine::Layer {
 public:
  // 7 to 18 are the plays from the rocket on, in the order of their types. `value`: of the key card, for the
  // voice of singles and pairs.
  void play(eCardEffect effect, int value = 0);

 private:
  void playSound(int effect, int value);
  void playEffect(int effect);

  void execRocketEffect();
  void bombEffect();
  void execPlaneWingsEffect();
  void execSpringEffect();
  void execCommonEffect(int banner);
  void addStars(int banner);
  std::shared_ptr<engine::Sprite> addPicture(engine::Vec2 at, const char* file);
  engine::Action clearLayer();

  std::array<int, 28> heard_{};
  Random random_;
};
