// Words of any length that have to be read whole, as they say what is to be done.
#pragma once

#include <string>

#include "engine/text.h"

struct FontSizes {
  float usual, smallest;
};

// In as many lines as they need; smaller where all together would be higher than that (0: whatever it is).
void setWhole(engine::Text& text, const std::string& words, FontSizes sizes, float highest);
// In the box that the layout gives it.
void setWhole(engine::Text& text, const std::string& words);
