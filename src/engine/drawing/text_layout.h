// A text broken into lines, with the place of each character.
#pragma once

#include <string>
#include <vector>

#include "engine/drawing/canvas.h"
#include "engine/drawing/fonts.h"

namespace engine {

struct TextLine {
  std::u32string characters;
  float width = 0;
  std::vector<Glyph> glyphs, borders;  // their boxes count from the line's start on the base line
};

struct TextLayout {
  std::vector<TextLine> lines;  // at least one
  Size size;
  unsigned edition = 0;  // of the glyphs; 0: not made yet
  int border = 0;
  Vec2 scale{1, 1};
  bool hasRested = false;  // drawn in two frames alike

  // Leaves out what a fixed box has no room for: first lines, or the beginning of a single one.
  void keepEnd(Font& font, Size box);
  // Finds the pictures of all characters, unless that is done.
  void findGlyphs(Font& font, int borderWidth, Vec2 shownScale);
};

// Lines are broken at line breaks and, unless `width` is 0, where they would grow wider: after a space,
// beside a Chinese character, else within the word.
TextLayout arrange(const std::string& text, Font& font, float width);
// How many whole lines a box of this height holds; at least one.
size_t linesIn(float height, const Font& font);

}  // namespace engine
