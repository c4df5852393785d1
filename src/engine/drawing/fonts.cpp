/*
 * Measures characters and makes their glyphs with SDL_ttf. Font::get() turns a name into the
 * number of an opened face and keeps one Font for each face and size. The Fonts share these faces
 * and resize them on demand, so a face is taken through sized() right before each use. Advances
 * are measured at the font's own size, while glyphs are drawn at the sharpness of the window and
 * kept in common pages. forgetAll() drops it all, after which no Font reference may be used.
 */
#include "engine/drawing/fonts.h"

#include <SDL2/SDL_ttf.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <vector>

#include "engine/characters.h"
#include "engine/drawing/font_files.h"
#include "engine/drawing/glyph_pages.h"
#include "engine/drawing/textures.h"
#include "engine/lasting.h"
#include "engine/services/report.h"

namespace engine {
namespace {

constexpr int kLargestSize = 200;  // in pixels; larger texts are drawn from these
// Numbers from 0 up are places in Fonts::faces; this one says that there is no face and sizes come
// from a formula.
constexpr int kByRule = -1;
// Holds because faceOf() opens the standard font before any other.
constexpr int kStandard = 0;

// A font size in pixels. Across and down they differ where the design area is stretched unevenly.
struct PixelSize {
  int across, down;
  friend bool operator==(PixelSize, PixelSize) = default;
};

// Size and outline tell how the font was last set, so that sized() changes it only when needed.
struct Face {
  TTF_Font* font;
  PixelSize size;
  int outline;
};

struct Fonts {
  std::vector<Face> faces;                      // the standard one first
  std::map<std::string, int> byName;            // number of the face
  std::map<char32_t, int> standIns;             // the same, of characters that the standard one lacks
  // Nodes of a map stay where they are, so references from Font::get() survive later insertions.
  std::map<std::pair<int, float>, Font> fonts;  // by face and size
  GlyphPages pages;
  Vec2 sharpness{1, 1};
};

Fonts& all() {
  return lasting<Fonts>();
}

int openFace(const FontFile& file) {
  if (file.path.empty() || (!TTF_WasInit() && TTF_Init() != 0)) return kByRule;
  constexpr int kAnySize = 20;
  TTF_Font* font = TTF_OpenFontIndex(file.path.c_str(), kAnySize, file.index);
  if (!font) return kByRule;
  all().faces.push_back({font, {kAnySize, kAnySize}, 0});
  return static_cast<int>(all().faces.size()) - 1;
}

int faceOf(const std::string& name) {
  // Nothing is remembered without a context, so the same name is looked up properly once there is
  // one.
  if (!gl::context()) return kByRule;
  auto& known = all().byName;
  if (known.empty()) {
    known[""] = openFace(findStandardFont());
    if (known[""] == kByRule) report("no font on this machine");
  }
  if (known[""] == kByRule) return kByRule;
  const auto found = known.find(name);
  if (found != known.end()) return found->second;
  const int face = openFace(findFont(name));
  if (face == kByRule) report("no font " + name);
  // A missing font is remembered as the standard one, so it is searched for and reported only
  // once.
  return known[name] = face == kByRule ? kStandard : face;
}

bool has(int face, char32_t character) {
  return TTF_GlyphIsProvided32(all().faces[static_cast<size_t>(face)].font, character) != 0;
}

// Players' names have emoji in them, and letters of many countries.
int findStandIn(char32_t character) {
  // Faces that are already open are tried first, the standard one before the others; only then is
  // the machine searched.
  for (int face = 0; face < static_cast<int>(all().faces.size()); ++face)
    if (has(face, character)) return face;
  const int face = openFace(findFontWith(character));
  return face == kByRule ? kStandard : face;
}

int standInFor(char32_t character) {
  const auto known = all().standIns.find(character);
  // The outcome is kept even when no font has the character, since the search is slow.
  return known != all().standIns.end() ? known->second : all().standIns[character] = findStandIn(character);
}

// The font is shared: it keeps this size and outline only until the next call for the same face.
TTF_Font* sized(int number, PixelSize size, int outline = 0) {
  constexpr int kPoint = 1, kPointsInInch = 72;  // so a dot is a pixel
  Face& face = all().faces[static_cast<size_t>(number)];
  if (face.size != size) {
    face.size = size;
    // At one point, 72 dots an inch make one pixel, so 20 pixels are asked for as 1440 dots an
    // inch.
    TTF_SetFontSizeDPI(face.font, kPoint, static_cast<unsigned>(size.across * kPointsInInch),
                       static_cast<unsigned>(size.down * kPointsInInch));
  }
  if (face.outline != outline) TTF_SetFontOutline(face.font, face.outline = outline);
  return face.font;
}

// Pixels of the window for each point of a text.
Vec2 sharpness(Vec2 scale) {
  return {all().sharpness.x * scale.x, all().sharpness.y * scale.y};
}

int pixels(float size) {
  return std::clamp(static_cast<int>(std::lround(size)), 1, kLargestSize);
}

}  // namespace

Font& Font::get(const std::string& name, float size) {
  const int face = faceOf(name);
  // Zero, negative and NaN sizes become 1; a NaN in the key would upset the order of the map.
  const float usable = size > 0 ? std::min(size, 2000.0f) : 1;
  return all().fonts.try_emplace({face, usable}, face, usable).first->second;
}

Font::Font(int face, float size) : face_(face), size_(size), baseline_(size) {
  advances_.fill(-1);
  if (face < 0) return;
  const int measured = pixels(size);
  TTF_Font* font = sized(face, {measured, measured});
  // Points for each measured pixel. A size of 300 is measured at 200, which gives 1.5.
  const float unit = size / static_cast<float>(measured);
  const float above = static_cast<float>(TTF_FontAscent(font)) * unit;
  const float below = static_cast<float>(-TTF_FontDescent(font)) * unit;
  // Centres the letters in the line. At size 20 the line is 24 high; with 18 above and 4 below,
  // the base line lies at (24 - 22) / 2 + 18 = 19.
  baseline_ = std::round((lineHeight() - above - below) / 2 + above);
}

float Font::advance(char32_t character) {
  // The array serves characters below 128 and the map the rest. In both, a negative value means
  // not measured yet.
  float& known = character < advances_.size() ? advances_[character]
                                              : otherAdvances_.try_emplace(character, -1.0f).first->second;
  if (known < 0) known = measure(character);
  return known;
}

float Font::measure(char32_t character) const {
  if (character < ' ' || isUnseen(character)) return 0;
  // Half the size for a common character and the full size for a wide one: 10 and 20 at size 20.
  if (face_ < 0) return size_ / 2 * (isWide(character) ? 2 : 1);
  const int measured = pixels(size_);
  int advance = 0;
  TTF_GlyphMetrics32(sized(faceFor(character), {measured, measured}), character, nullptr, nullptr, nullptr,
                     nullptr, &advance);
  return static_cast<float>(advance) * size_ / static_cast<float>(measured);
}

int Font::faceFor(char32_t character) const {
  return has(face_, character) ? face_ : standInFor(character);
}

Glyph Font::glyph(char32_t character, int outline, Vec2 scale) {
  if (face_ < 0 || character <= ' ' || isUnseen(character)) return {};
  // Its own pixels are those of the window, but for the largest ones, which are enlarged.
  const Vec2 sharp = sharpness(scale);
  // Points for each pixel of the glyph. Size 20 at sharpness 2 gives 0.5 and is drawn at 40
  // pixels; size 300 at sharpness 1 gives 1.5 and is drawn at 200.
  const Vec2 pixel{std::max(1 / sharp.x, size_ / kLargestSize), std::max(1 / sharp.y, size_ / kLargestSize)};
  const PixelSize drawn{pixels(size_ / pixel.x), pixels(size_ / pixel.y)};
  const int border = outline > 0 ? pixels(static_cast<float>(outline) / std::min(pixel.x, pixel.y)) : 0;
  const int face = faceFor(character);
  // The key holds all that changes the pixels. The face is set to its size inside the callback,
  // which runs only for a glyph that is not in the pages yet.
  Glyph glyph = all().pages.glyph({face, drawn.across, drawn.down, border, character},
                                  [&] { return drawGlyph(sized(face, drawn, border), character, border); });
  const Rect box = glyph.box;
  // The pages keep boxes in pixels, because one drawn glyph may serve several sizes and scales;
  // here the box becomes points.
  glyph.box = {box.x * pixel.x, box.y * pixel.y, box.width * pixel.x, box.height * pixel.y};
  return glyph;
}

namespace fonts {

unsigned edition() {
  return all().pages.edition();
}

void setSharpness(float x, float y) {
  if (all().sharpness == Vec2{x, y}) return;
  all().sharpness = {x, y};
  // Glyphs drawn for the old sharpness no longer meet the window's pixels. Advances do not depend
  // on it and stay.
  all().pages.clear();
}

Vec2 onPixel(Vec2 place, Vec2 scale) {
  const Vec2 sharp = sharpness(scale);
  // At sharpness 2, a place of 3.3 is pixel 6.6, which rounds to 7 and gives 3.5.
  return {std::round(place.x * sharp.x) / sharp.x, std::round(place.y * sharp.y) / sharp.y};
}

void forgetAll() {
  // A Face does not close its font by itself, so this comes before the list is emptied. The Fonts
  // go too, since they hold numbers of these faces.
  for (const Face& face : all().faces) TTF_CloseFont(face.font);
  all().faces.clear();
  all().byName.clear();
  all().standIns.clear();
  all().fonts.clear();
  all().pages.clear();
}

}  // namespace fonts
}  // namespace engine
