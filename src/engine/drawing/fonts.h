// Fonts: how far characters reach, and their pictures, which lie in pages that all texts share.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/picture.h"

namespace engine {

struct Glyph {
  std::shared_ptr<const Picture> page;             // null: nothing to see
  Rect box;                                        // in points from the pen on the base line
  float left = 0, top = 0, right = 0, bottom = 0;  // in the page, 0 to 1
};

// A typeface at one size. Without a window, or without any font on the machine, characters are measured by
// rule and have no pictures.
class Font {
 public:
  // A font file on the search paths, a family, or "" for the standard one, which also stands in for a missing
  // one and for characters that a font lacks. Good until the window opens or closes.
  static Font& get(const std::string& name, float size);

  Font(int face, float size);
  float advance(char32_t character);
  float lineHeight() const { return size_ * 1.2f; }
  float baseline() const { return baseline_; }  // below the top of its line
  // Found or made now, for a text that is shown at this scale. `outline` is the width of a border in points;
  // its glyph is the border alone.
  Glyph glyph(char32_t character, int outline, Vec2 scale);

 private:
  float measure(char32_t character) const;
  int faceFor(char32_t character) const;

  int face_;  // below 0: by rule
  float size_, baseline_;
  std::array<float, 128> advances_;  // of the commonest characters; below 0: not known yet
  std::unordered_map<char32_t, float> otherAdvances_;
};

namespace fonts {
// Another number when glyphs placed before are void.
unsigned edition();
// Pixels of the window for each design point.
void setSharpness(float x, float y);
// The nearest place in a text of this scale on which a glyph is sharp: its pixels meet those of the window.
Vec2 onPixel(Vec2 place, Vec2 scale = {1, 1});
void forgetAll();
}  // namespace fonts

}  // namespace engine
