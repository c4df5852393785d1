// The pictures of characters, packed into large pages so that texts of any size and font share draw calls.
#pragma once

#include <SDL2/SDL_ttf.h>

#include <functional>
#include <map>
#include <tuple>
#include <vector>

#include "engine/drawing/fonts.h"
#include "engine/drawing/pixels.h"

namespace engine {

struct DrawnGlyph {
  Pixels pixels;          // of no size for a blank
  int left = 0, top = 0;  // from the pen on the base line to the upper left corner, y up
};
DrawnGlyph drawGlyph(TTF_Font* font, char32_t character, int outline);

class GlyphPages {
 public:
  using Key =
      std::tuple<int, int, int, int, char32_t>;  // face, width and height of its size, outline, character

  // The box of the glyph is in pixels.
  Glyph glyph(const Key& key, const std::function<DrawnGlyph()>& draw);
  void clear();
  unsigned edition() const { return edition_; }  // another number when the pages were cleared

 private:
  Glyph add(const DrawnGlyph& drawn);
  void beginPage();

  std::map<Key, Glyph> glyphs_;
  std::vector<std::shared_ptr<const Picture>> pages_;
  int x_ = 0, y_ = 0, rowHeight_ = 0;  // where the next glyph goes on the last page
  unsigned edition_ = 1;
};

}  // namespace engine
