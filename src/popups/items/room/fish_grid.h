// The places of the fish in a block of the dictionary, around its middle.
#pragma once

#include <cstddef>

#include "engine/geometry.h"

class FishGrid {
 public:
  FishGrid(std::size_t count, int columns, engine::Size cell, float width);

  float height() const;  // with the title
  engine::Vec2 placeOf(std::size_t index) const;

 private:
  int columns_, rows_;
  engine::Size step_;  // from one cell to the next
};
