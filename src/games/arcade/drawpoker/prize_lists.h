// The two lists of what hands pay. The row of the hand blinks; before the first round lights run down both.
#pragma once

#include <array>
#include <memory>

#include "engine/sprite.h"

class PrizeLists {
 public:
  void build(engine::Node& table);
  void show(int handType);   // some types have no row
  void blink(int handType);  // and goes on showing it
  void hide() { row_->setVisible(false); }
  void stopLamps();

 private:
  struct Lamp {
    std::shared_ptr<engine::Clip> area;
    std::shared_ptr<engine::Sprite> bar;
  };
  Lamp addLamp(engine::Node& table, engine::Rect list, float row);

  std::shared_ptr<engine::Sprite> row_;
  std::array<Lamp, 2> lamps_;
};
