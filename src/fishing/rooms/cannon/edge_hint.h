// A button at the left edge, and the panel that comes out beside it to say what it is good for. Both shine as
// long as there is something to gain.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/action.h"
#include "ui/kit/sliding_panel.h"

class EdgeHint {
 public:
  // Both wait beyond the edge. The layout may lack them.
  void take(engine::Node* button, engine::Node* panel);
  // This part of the button moves while it shines:
  // `round` makes one round from the scale that the layout has.
  void addMovingPart(const char* name, const std::function<engine::Action(float scale)>& round);
  void hide();  // for good

  engine::Node* panel() const { return panel_.node(); }
  bool isOut() const { return panel_.isIn(); }

  void enter(std::function<void()> arrived);  // the button, a moment after the room
  void comeOut();                             // to stay
  void comeOutFor(double seconds, std::function<void()> gone);
  void goBack(std::function<void()> gone);
  void shine(bool on);

 private:
  struct MovingPart {
    std::weak_ptr<engine::Node> node;
    float scale;
    engine::Action round;
  };
  void showLights(bool on) const;

  SlidingPanel button_, panel_;
  std::vector<MovingPart> movingParts_;
  bool isShining_ = false;
};
