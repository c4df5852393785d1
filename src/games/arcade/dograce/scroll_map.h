// The track that runs under the dogs: two tiles that take turns, metres that count down, and the finish.
#pragma once

#include <array>
#include <functional>
#include <memory>

#include "engine/sprite.h"
#include "engine/text.h"

class ScrollMap : public engine::Node {
 public:
  bool init() override;

  void startAction();
  std::function<void()> stopped;  // the finish has reached the second dog
  void setSecondPlaceFinalPosition(float x) { secondEnds_ = x; }

 private:
  struct Tile {
    std::shared_ptr<engine::Sprite> picture;
    std::shared_ptr<engine::Text> metres;
  };
  void updateMapPosition();
  void turn(Tile& tile);

  std::array<Tile, 2> tiles_;
  std::shared_ptr<engine::Sprite> startLine_, finish_;
  int distance_ = 80;
  float secondEnds_ = 0;
  double steps_ = 0;  // that are due
};
