// A number from a strip of digits that pops up, tells an amount, and goes.
#pragma once

#include <memory>
#include <string>

#include "engine/action.h"
#include "ui/sprite_atlas.h"

struct DigitStrip {
  const char* picture;  // a frame of equally large cells
  int width, height;    // of a cell
  char first;           // the character of the first one
};

// Runs `show` on the number, then removes it. Without the strip nothing is seen, but `show` runs all the
// same. The number is anchored at its centre and may be turned or scaled.
std::shared_ptr<SpriteAtlas> floatNumber(engine::Node& parent, engine::Vec2 place, const DigitStrip& strip,
                                         const std::string& text, engine::Action show, int z = 0);

// The words of a critical hit, with its multiple behind them; opacity passes on to it.
std::shared_ptr<engine::Sprite> criticalLabel(int multiple);
