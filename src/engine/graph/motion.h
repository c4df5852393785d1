// An action that follows the part of its time passed, 0 to 1.
// Eased ones may overshoot on the way, but end on 1.
#pragma once

#include <memory>
#include <type_traits>
#include <utility>

#include "engine/action.h"

namespace engine {

class Motion : public ActionRun {
 public:
  explicit Motion(double seconds) : seconds_(seconds) {}
  double step(Node& node, double seconds) override;
  double seconds() const { return seconds_; }

  virtual void update(Node& node, float part) = 0;
  virtual void finished(Node&) {}
  // Whether `update` can stand in for `step`.
  virtual bool followsUpdates() const { return true; }

 private:
  double seconds_, passed_ = 0;
};

// A length of time as actions take it: nothing below 0, no not-a-number.
inline double usableSeconds(double seconds) {
  return seconds > 0 ? seconds : 0;
}

inline float mix(float from, float to, float part) {
  return part == 1 ? to : from + (to - from) * part;
}

inline Vec2 mix(Vec2 from, Vec2 to, float part) {
  return {mix(from.x, to.x, part), mix(from.y, to.y, part)};
}

// `begin(node)` reads the start values and gives the function that is told (node, part).
template <class Begin>
Action motion(double seconds, Begin begin) {
  using Update = std::invoke_result_t<const Begin&, Node&>;
  class Run final : public Motion {
   public:
    Run(double seconds, Update update) : Motion(seconds), update_(std::move(update)) {}
    void update(Node& node, float part) override { update_(node, part); }

   private:
    Update update_;
  };
  const double length = usableSeconds(seconds);
  return Action(length, [length, begin = std::move(begin)](Node& node) -> std::unique_ptr<ActionRun> {
    return std::make_unique<Run>(length, begin(node));
  });
}

}  // namespace engine
