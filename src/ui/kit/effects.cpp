/*
 * Adds short-lived effects to a parent and takes them away when they are over. The play functions
 * wait for the end of the movement, the show functions for a fixed time, and both finish in leave,
 * which removes the node before it calls `ended`. What cannot play goes through leaveNextFrame, so
 * the caller has the returned node in hand before `ended` runs. addLayout and addPicture only add,
 * and leave the removal to the caller.
 */
#include "ui/kit/effects.h"

#include <utility>

#include "core/resource_mgr.h"
#include "engine/layout.h"

namespace act = engine::act;

namespace effects {
namespace {

// The order matters to callers: when `ended` runs, the effect no longer hangs on its parent, so a
// follow-up can take its place.
void leave(engine::Node& effect, const Ended& ended) {
  effect.removeSelf();
  if (ended) ended();
}

// The wait runs as an action on the effect itself, so it ends with the effect and `ended` stays
// silent if someone removes it earlier.
void leaveAfter(engine::Node& effect, double seconds, Ended ended) {
  effect.run(act::sequence({act::wait(seconds), act::callWith([ended = std::move(ended)](engine::Node& node) {
                              leave(node, ended);
                            })}));
}

// For what has nothing to play: it ends too, but not inside the call that started it.
void leaveNextFrame(engine::Node& effect, Ended ended) {
  leaveAfter(effect, 0, std::move(ended));
}

std::shared_ptr<engine::Skeleton> addSkeleton(engine::Node& parent, engine::Vec2 place,
                                              const std::string& skeleton) {
  auto figure = engine::make<engine::Skeleton>(skeleton);
  // An empty figure stands in for a skeleton that cannot be made, so callers can use the result
  // without a check for null.
  if (!figure) figure = std::make_shared<engine::Skeleton>();
  figure->setPosition(place);
  parent.add(figure);
  return figure;
}

}  // namespace

std::shared_ptr<engine::Node> addLayout(engine::Node& parent, engine::Vec2 place, const std::string& file) {
  auto layout = engine::layouts::load(ResourceMgr::getInstance().getCsbName(file));
  // Nothing has been added to the parent at this point.
  if (!layout) return nullptr;
  layout->setAnchor(0.5f, 0.5f);
  layout->setPosition(place);
  parent.add(layout);
  return layout;
}

std::shared_ptr<engine::Sprite> playFrames(engine::Node& parent, engine::Vec2 place,
                                           std::shared_ptr<const engine::Animation> frames, Ended ended) {
  auto sprite = std::make_shared<engine::Sprite>();
  sprite->setPosition(place);
  parent.add(sprite);
  // The empty sprite is still returned, so callers can scale or name it as usual; it leaves in the
  // next frame.
  if (!frames || frames->steps.empty()) {
    leaveNextFrame(*sprite, std::move(ended));
    return sprite;
  }
  // Set at once, so that the sprite has a picture before its action takes the first step.
  sprite->setFrame(frames->steps.front().frame);
  sprite->run(
      act::sequence({act::animate(std::move(frames)),
                     act::callWith([ended = std::move(ended)](engine::Node& node) { leave(node, ended); })}));
  return sprite;
}

std::shared_ptr<engine::Skeleton> playSkeleton(engine::Node& parent, engine::Vec2 place,
                                               const std::string& skeleton, const std::string& movement,
                                               Ended ended) {
  auto figure = addSkeleton(parent, place, skeleton);
  // Also the way out for the empty figure of addSkeleton, which has no movement to play.
  if (!figure->play(movement, engine::Skeleton::Loop::once)) {
    leaveNextFrame(*figure, std::move(ended));
    return figure;
  }
  figure->onMovement([ended = std::move(ended)](engine::Skeleton& played, engine::Skeleton::Moment moment,
                                                const std::string&) {
    // Other moments of the movement are passed over; only its end removes the figure.
    if (moment == engine::Skeleton::Moment::ended) leave(played, ended);
  });
  return figure;
}

std::shared_ptr<engine::Node> playLayout(engine::Node& parent, engine::Vec2 place, const std::string& file,
                                         Ended ended) {
  auto layout = addLayout(parent, place, file);
  // Here `ended` does not run, so a caller that waits for it has to check for null.
  if (!layout) return nullptr;
  auto* timeline = engine::Timeline::of(layout.get());
  if (!timeline) {
    leaveNextFrame(*layout, std::move(ended));
    return layout;
  }
  // Set before play, so that the end cannot be missed. The weak pointer keeps this callback from
  // holding the layout alive after its removal.
  timeline->onEnd([played = std::weak_ptr(layout), ended = std::move(ended)] {
    if (const auto node = played.lock()) leave(*node, ended);
  });
  timeline->play(false);
  return layout;
}

std::shared_ptr<engine::Skeleton> showSkeleton(engine::Node& parent, engine::Vec2 place,
                                               const std::string& skeleton, const std::string& movement,
                                               double seconds, Ended ended) {
  auto figure = addSkeleton(parent, place, skeleton);
  // The result of play does not matter here: even a figure that doesn't move stays for its
  // seconds, and then `ended` runs.
  figure->play(movement, engine::Skeleton::Loop::once);
  leaveAfter(*figure, seconds, std::move(ended));
  return figure;
}

std::shared_ptr<engine::Node> showLayout(engine::Node& parent, engine::Vec2 place, const std::string& file,
                                         double seconds, Ended ended) {
  auto layout = addLayout(parent, place, file);
  // As in playLayout, null means that `ended` will not run.
  if (!layout) return nullptr;
  // A layout without a timeline simply stands still until the time is over.
  if (auto* const timeline = engine::Timeline::of(layout.get())) timeline->play(false);
  leaveAfter(*layout, seconds, std::move(ended));
  return layout;
}

std::shared_ptr<engine::Sprite> addPicture(engine::Node& parent, engine::Vec2 place,
                                           const std::string& picture) {
  auto sprite = std::make_shared<engine::Sprite>();
  sprite->setPicture(ResourceMgr::getInstance().getTexSprName(picture));
  sprite->setPosition(place);
  parent.add(sprite);
  return sprite;
}

std::shared_ptr<engine::Particles> playParticles(engine::Node& parent, engine::Vec2 place,
                                                 const std::string& plist) {
  auto particles = engine::make<engine::Particles>(plist);
  // A missing particle file adds nothing and gives null, unlike addPicture, which always gives a
  // sprite.
  if (!particles) return nullptr;
  particles->setPosition(place);
  particles->setRemovesItself(true);
  parent.add(particles);
  return particles;
}

}  // namespace effects
