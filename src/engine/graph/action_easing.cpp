// Actions that run another one at an uneven pace.
#include <algorithm>
#include <cmath>

#include "engine/graph/easing.h"
#include "engine/graph/loop.h"
#include "engine/graph/motion.h"

namespace engine::act {
namespace {

// Passes the eased share straight to the inner motion's update and gives it no time of its own.
// Some curves leave the range 0 to 1 on the way, so the inner motion must cope with such shares.
class EasedMotion final : public Motion {
 public:
  // The base class is initialised before the members, so the length is read from `inner` before it
  // is moved away.
  EasedMotion(std::unique_ptr<Motion> inner, Easing easing)
      : Motion(inner->seconds()), inner_(std::move(inner)), easing_(easing) {}
  void update(Node& node, float part) override { inner_->update(node, easing_(part)); }
  void finished(Node& node) override { inner_->finished(node); }
  void stopped(Node& node) override { inner_->stopped(node); }

 private:
  std::unique_ptr<Motion> inner_;
  Easing easing_;
};

// A sequence can only go forwards: it is given its time at the eased pace, without overshooting.
class EasedFlow final : public ActionRun {
 public:
  EasedFlow(std::unique_ptr<ActionRun> inner, Easing easing, double seconds)
      : inner_(std::move(inner)), easing_(easing), seconds_(seconds) {}

  double step(Node& node, double seconds) override {
    passed_ += seconds;
    const double left = passed_ - seconds_;
    const double pace = left < -loop::kInstant ? easing_(static_cast<float>(passed_ / seconds_)) : 1;
    // The inner run gets the difference between what the pace calls for and what it was given so
    // far. With 2 seconds squared, half the time gives a pace of 0.25, so 0.5 seconds are due in
    // total. Where a curve dips, nothing is due, as time cannot be taken back.
    const double due = std::max(0.0, pace * seconds_ - given_);
    given_ += due;
    // Once the time is up, the inner run also gets what is left over, but no more than this step
    // brought. If it still goes on after that, later steps reach it at their real length.
    const double unused = inner_->step(node, left < 0 ? due : due + std::min(left, seconds));
    return unused < 0 ? -1 : std::max(0.0, left);
  }
  void stopped(Node& node) override { inner_->stopped(node); }

 private:
  std::unique_ptr<ActionRun> inner_;
  Easing easing_;
  double seconds_, passed_ = 0, given_ = 0;
};

Action eased(Action action, Easing easing) {
  const double seconds = action.seconds();
  // An endless action has no share of its time to ease, so it keeps its even pace.
  if (!std::isfinite(seconds)) return action;
  return Action(seconds, [=](Node& node) -> std::unique_ptr<ActionRun> {
    auto run = action.begin(node);
    // Which wrapper fits shows only now, because the kind of run is known only once it has begun.
    auto* motion = dynamic_cast<Motion*>(run.get());
    if (motion && motion->followsUpdates()) {
      static_cast<void>(run.release());  // it is the motion, which has a new owner
      return std::make_unique<EasedMotion>(std::unique_ptr<Motion>(motion), easing);
    }
    if (!run || seconds == 0) return run;
    return std::make_unique<EasedFlow>(std::move(run), easing, seconds);
  });
}

}  // namespace

Action easeIn(Action action, float exponent) {
  return eased(std::move(action), Easing::power(Easing::Side::in, exponent));
}
Action easeOut(Action action, float exponent) {
  return eased(std::move(action), Easing::power(Easing::Side::out, exponent));
}
Action easeInOut(Action action, float exponent) {
  return eased(std::move(action), Easing::power(Easing::Side::both, exponent));
}
Action sineIn(Action action) {
  return eased(std::move(action), Easing::sine(Easing::Side::in));
}
Action sineOut(Action action) {
  return eased(std::move(action), Easing::sine(Easing::Side::out));
}
Action backIn(Action action) {
  return eased(std::move(action), Easing::back(Easing::Side::in));
}
Action backOut(Action action) {
  return eased(std::move(action), Easing::back(Easing::Side::out));
}
Action elasticOut(Action action, float period) {
  return eased(std::move(action), Easing::elastic(Easing::Side::out, period));
}
Action elasticInOut(Action action, float period) {
  return eased(std::move(action), Easing::elastic(Easing::Side::both, period));
}

}  // namespace engine::act
