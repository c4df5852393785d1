// What a node does over time. An action is a description: it can be kept and run again, on several nodes.
#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <vector>

#include "engine/geometry.h"

namespace engine {

class Node;

// One running part of an action.
class ActionRun {
 public:
  virtual ~ActionRun() = default;
  // Goes on by `seconds`. Below 0: not finished; else finished with this much time left for the next part.
  virtual double step(Node& node, double seconds) = 0;
  virtual void stopped(Node&) {}  // ended before its time
};

class Action {
 public:
  using Start = std::function<std::unique_ptr<ActionRun>(Node&)>;  // called when the part begins

  Action() = default;  // does nothing and takes no time
  Action(double seconds, Start start)
      : seconds_(seconds), start_(std::make_shared<Start>(std::move(start))) {}

  double seconds() const { return seconds_; }  // infinite for a repetition for ever
  std::unique_ptr<ActionRun> begin(Node& node) const { return start_ ? (*start_)(node) : nullptr; }

 private:
  double seconds_ = 0;
  std::shared_ptr<const Start> start_;
};

struct Animation;  // animation.h

namespace act {

Action moveTo(double seconds, Vec2 position);
Action moveBy(double seconds, Vec2 way);
Action curveTo(double seconds, Vec2 control1, Vec2 control2, Vec2 end);  // a cubic curve
Action curveBy(double seconds, Vec2 control1, Vec2 control2, Vec2 end);
Action jumpTo(double seconds, Vec2 position, float height, int jumps);
Action scaleTo(double seconds, float factor);
Action scaleTo(double seconds, float x, float y);
Action rotateTo(double seconds, float degrees);  // the short way round
Action rotateBy(double seconds, float degrees);
Action turn(double seconds, float from, float by);  // about the vertical axis: the width by the cosine
Action fadeTo(double seconds, int opacity);
Action fadeIn(double seconds);
Action fadeOut(double seconds);
Action tintTo(double seconds, Color color);
Action blink(double seconds, int times);
Action sweep(double seconds, float from, float to);  // percent of a Sweep (sprite.h)
Action animate(std::shared_ptr<const Animation> frames);

Action place(Vec2 position);
Action show();
Action hide();
Action removeSelf();
Action wait(double seconds);
Action call(std::function<void()> f);
Action callWith(std::function<void(Node&)> f);

Action sequence(std::vector<Action> parts);
Action together(std::vector<Action> parts);
Action repeat(Action action, int times);
Action forever(Action action);

Action easeIn(Action action, float power = 2);
Action easeOut(Action action, float power = 2);
Action easeInOut(Action action, float power = 2);
Action sineIn(Action action);
Action sineOut(Action action);
Action backIn(Action action);
Action backOut(Action action);
Action elasticOut(Action action, float period = 0.3f);
Action elasticInOut(Action action, float period = 0.3f);

// An action of the game's own: `update` hears the part of the time passed, 0 to 1; `stop` runs at its end and
// when it is stopped early. `begin` runs when the action starts and gives the two.
struct Custom {
  std::function<void(Node&, float part)> update;
  std::function<void(Node&)> stop;
};
Action custom(double seconds, std::function<Custom(Node&)> begin);

}  // namespace act
}  // namespace engine
