/*
 * Puts pictures on a cannon and keeps states that last for some seconds. The free functions make a
 * sprite and add it to the cannon, which holds it from then on; TimedBuff keeps only a weak
 * pointer to its picture and a timer under its key. When the time is up just the given callback
 * runs, so that callback has to call `end` if flag and picture shall go.
 */
#include "fishing/world/cannon/cannon_effects.h"

#include <utility>

#include "core/resource_mgr.h"
#include "engine/timers.h"
#include "fishing/world/cannon/pao_tai.h"
#include "ui/kit/slam.h"
#include "ui/shake.h"

namespace act = engine::act;

namespace cannon_effects {
namespace {

std::string resolved(const std::string& picture) {
  return ResourceMgr::getInstance().getTexSprName(picture);
}

}  // namespace

float upright(const PaoTai& cannon) {
  return isTop(cannon.getUserSeat()) ? 180 : 0;
}

std::shared_ptr<engine::Sprite> stamp(PaoTai& cannon, const std::string& picture) {
  constexpr int kAboveAll = 11;
  // The scene shakes even when the picture is missing and null comes back.
  Shake::runToSceneShake(0.5, 7);
  auto mark = engine::make<engine::Sprite>(resolved(picture));
  if (!mark) return nullptr;
  mark->setPosition(cannon.size().width / 2, cannon.size().height / 2);
  mark->setRotation(upright(cannon));
  slam(*mark);
  cannon.add(mark, kAboveAll);
  return mark;
}

void banner(PaoTai& cannon, const std::string& picture) {
  constexpr int kAboveAll = 15;
  const auto words = engine::make<engine::Sprite>(resolved(picture));
  if (!words) return;
  words->setPosition(90, 20);
  words->setRotation(upright(cannon));
  // The words rise by 40 in 1.2 seconds, stand still until 1.5, have faded at 1.7 and are then
  // removed.
  words->run(act::sequence(
      {act::together({act::moveBy(1.2, {0, 40}), act::sequence({act::wait(1.5), act::fadeOut(0.2)})}),
       act::removeSelf()}));
  cannon.add(words, kAboveAll);
}

std::shared_ptr<engine::Sprite> repeat(PaoTai& cannon, const Loop& loop) {
  const auto frames = engine::makeAnimation(loop.frames, 0, loop.last, 0.05);
  if (frames->steps.empty()) return nullptr;
  auto sprite = engine::make<engine::Sprite>(frames->steps.front().frame);
  sprite->setPosition(loop.place);
  sprite->setScale(loop.scale);
  sprite->run(act::forever(act::animate(frames)));
  cannon.add(sprite, loop.z);
  return sprite;
}

}  // namespace cannon_effects

bool TimedBuff::start(const cannon_effects::Loop& picture, double seconds, std::function<void()> ended) {
  // A picture that is still on the cannon is used again, so a second start adds no second sprite.
  if (picture_.expired()) picture_ = cannon_effects::repeat(cannon_, picture);
  if (picture_.expired()) return false;
  start(seconds, std::move(ended));
  return true;
}

void TimedBuff::start(double seconds, std::function<void()> ended) {
  isOn_ = true;
  engine::once(cannon_, key_, seconds, std::move(ended));
}

// May be called when nothing runs. After `forget` it still takes the picture away but returns
// false, since the flag was already down.
bool TimedBuff::end() {
  engine::cancel(cannon_, key_);
  if (const auto picture = picture_.lock()) picture->removeSelf();
  picture_.reset();
  return std::exchange(isOn_, false);
}
