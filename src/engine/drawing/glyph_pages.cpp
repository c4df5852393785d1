/*
 * Turns characters into small pictures and packs them into shared pages. drawGlyph() renders one
 * character and trims it to its visible pixels. GlyphPages keeps each result under its key and
 * sets new ones from left to right, row after row, on the last page. When the pages are used up,
 * all are dropped and the edition changes, which tells holders of older glyphs to ask again.
 */
#include "engine/drawing/glyph_pages.h"

#include <algorithm>
#include <cstring>

#include "engine/drawing/textures.h"

namespace engine {
namespace {

constexpr int kSide = 1024;
constexpr size_t kMostPages = 8;  // then all begin anew with what is still shown

// The smallest box that holds everything visible of a surface.
SDL_Rect visibleBox(const SDL_Surface& surface) {
  // The edges start out reversed, so the first visible pixel sets all four; if there is none,
  // right stays -1.
  int left = surface.w, right = -1, top = surface.h, bottom = -1;
  for (int y = 0; y < surface.h; ++y) {
    // Rows lie a pitch apart, which may be more than the width times 4.
    const auto* row = static_cast<const uint8_t*>(surface.pixels) + static_cast<ptrdiff_t>(y) * surface.pitch;
    for (int x = 0; x < surface.w; ++x) {
      if (row[x * 4 + 3] == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x);
      top = std::min(top, y);
      bottom = std::max(bottom, y);
    }
  }
  return right < 0 ? SDL_Rect{0, 0, 0, 0} : SDL_Rect{left, top, right - left + 1, bottom - top + 1};
}

}  // namespace

// The surface begins at the pen, or where the glyph reaches further to the left.
DrawnGlyph drawGlyph(TTF_Font* font, char32_t character, int outline) {
  DrawnGlyph glyph;
  int left = 0;
  TTF_GlyphMetrics32(font, character, &left, nullptr, nullptr, nullptr, nullptr);
  SDL_Surface* drawn = TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255});
  // This format has its bytes in the order red, green, blue, alpha on every machine, which
  // visibleBox() relies on.
  SDL_Surface* surface = drawn ? SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
  SDL_FreeSurface(drawn);
  if (!surface) return glyph;

  const SDL_Rect box = visibleBox(*surface);
  glyph.pixels = {box.w, box.h, {}};
  for (int y = 0; y < box.h; ++y)
    glyph.pixels.rgba.append(static_cast<const char*>(surface->pixels) +
                                 static_cast<ptrdiff_t>(box.y + y) * surface->pitch + box.x * 4,
                             static_cast<size_t>(box.w) * 4);
  multiplyByAlpha(glyph.pixels.rgba);
  // With nothing trimmed and no outline, a glyph that reaches 3 pixels left of the pen gets -3.
  glyph.left = box.x - outline - std::max(0, -left);
  // Rows count down from the surface's top: without an outline, an ascent of 18 and 4 empty rows
  // leave the top at 14.
  glyph.top = TTF_FontAscent(font) - outline - box.y;
  SDL_FreeSurface(surface);
  return glyph;
}

Glyph GlyphPages::glyph(const Key& key, const std::function<DrawnGlyph()>& draw) {
  const auto known = glyphs_.find(key);
  if (known != glyphs_.end()) return known->second;
  // The right side runs first, so a clear() within add() is over before the entry is made.
  return glyphs_[key] = add(draw());
}

Glyph GlyphPages::add(const DrawnGlyph& drawn) {
  constexpr int kGap = 1;
  const int width = drawn.pixels.width, height = drawn.pixels.height;
  // A blank, or a glyph larger than a page, gets no page. This result is remembered like any
  // other.
  if (width == 0 || width > kSide || height > kSide) return {};
  if (x_ + width > kSide) {
    x_ = 0;
    y_ += rowHeight_;
    rowHeight_ = 0;
  }
  if (pages_.empty() || y_ + height > kSide) beginPage();
  Textures::change(*pages_.back(), x_, y_, drawn.pixels);
  const auto part = [](int pixel) { return static_cast<float>(pixel) / kSide; };
  // The box begins at its lower left corner: a top of 14 and a height of 18 put it at -4, below
  // the base line.
  const Glyph glyph{pages_.back(),
                    {static_cast<float>(drawn.left), static_cast<float>(drawn.top - height),
                     static_cast<float>(width), static_cast<float>(height)},
                    part(x_),
                    part(y_),
                    part(x_ + width),
                    part(y_ + height)};
  // The empty pixel between neighbours keeps a glyph's edge from picking up the next one.
  x_ += width + kGap;
  rowHeight_ = std::max(rowHeight_, height + kGap);
  return glyph;
}

void GlyphPages::beginPage() {
  // Glyphs handed out earlier keep their old page alive through their own pointer.
  if (pages_.size() >= kMostPages) clear();
  Pixels empty{kSide, kSide, std::string(static_cast<size_t>(kSide) * kSide * 4, '\0')};
  pages_.push_back(Textures::make("characters", std::move(empty), false));
  x_ = y_ = rowHeight_ = 0;
}

void GlyphPages::clear() {
  glyphs_.clear();
  pages_.clear();
  x_ = y_ = rowHeight_ = 0;
  ++edition_;
}

}  // namespace engine
