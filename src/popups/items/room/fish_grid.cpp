/*
 * Computes where the cells of a grid lie, as offsets from its middle with the first row at the
 * top. The constructor fixes the number of rows and the step, and both methods work from these.
 */
#include "popups/items/room/fish_grid.h"

namespace {

// From the middle of a row of places to the first one.
float half(int count, float step) {
  // Four places with a step of 100 give 150, so they lie at -150, -50, 50 and 150.
  return static_cast<float>(count - 1) * step / 2;
}

}  // namespace

// Rows are rounded up: 7 fish in 3 columns give (7 + 2) / 3 = 3. There must be at least two
// columns, since the gap is divided by columns - 1.
FishGrid::FishGrid(std::size_t count, int columns, engine::Size cell, float width)
    : columns_(columns), rows_((static_cast<int>(count) + columns - 1) / columns) {
  constexpr float kBorders = 16;
  const float gap =
      (width - kBorders - static_cast<float>(columns) * cell.width) / static_cast<float>(columns - 1);
  step_ = {cell.width + gap, cell.height + gap};
}

float FishGrid::height() const {
  constexpr float kTitle = 20;
  return static_cast<float>(rows_) * step_.height + kTitle;
}

engine::Vec2 FishGrid::placeOf(std::size_t index) const {
  const int column = static_cast<int>(index) % columns_, row = static_cast<int>(index) / columns_;
  return {static_cast<float>(column) * step_.width - half(columns_, step_.width),
          half(rows_, step_.height) - static_cast<float>(row) * step_.height};
}
