/*
 * Puts two rows of people behind a picture and lets them hop in turn without end.
 */
#include "games/arcade/dograce/crowd.h"

#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

void crowd::add(engine::Sprite& track) {
  constexpr double kHop = 0.22;
  constexpr Vec2 kBack{640, 672}, kFront{640, 652}, kUp{0, 5}, kDown{0, -5};
  const auto hop =
      act::sequence({act::easeOut(act::moveBy(kHop, kUp)), act::easeIn(act::moveBy(kHop, kDown))});
  const auto rest = act::wait(2 * kHop);  // while the others hop
  const auto back = effects::addPicture(track, kBack, "crowd_back.png");
  const auto front = effects::addPicture(track, kFront, "crowd_front.png");
  back->run(act::forever(act::sequence({hop, rest})));
  // It begins with the rest where the other row begins with the hop. Both cycles last 0.88
  // seconds, so they stay opposed.
  front->run(act::forever(act::sequence({rest, hop})));
  for (const auto& row : {back, front}) row->setZ(-1);
}
