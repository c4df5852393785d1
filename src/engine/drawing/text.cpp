/*
 * Shows a text in a box, with an optional shadow and outline. What changes the line breaks goes
 * through measure(), which makes a new layout and sets the node's size; colours, alignment and
 * shadow are read at each drawing. draw() first decides at which scale the glyphs are needed, has
 * the layout find them, and then paints shadow, outline and letters in this order, so that each
 * covers the one before.
 */
#include "engine/text.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/drawing/canvas.h"
#include "engine/drawing/text_layout.h"

namespace engine {
namespace {

// The share of the free room that lies before the content.
float share(Align align) {
  return align == Align::start ? 0 : align == Align::middle ? 0.5f : 1;
}

// No size at all for a text that is turned or mirrored: its glyphs are sharp nowhere.
Vec2 scaleOf(const Transform& place) {
  const bool isUpright = place.b == 0 && place.c == 0 && place.a > 0 && place.d > 0;
  return isUpright ? Vec2{place.a, place.d} : Vec2{};
}

// Of the glyphs of a text that grows, shrinks or turns. Those of its own size would be sharp in the few frames in which
// they meet whole pixels, and flicker; larger ones look alike in all frames.
Vec2 movingScale(const Transform& place) {
  const auto larger = [](float x, float y) {
    constexpr float kLeast = 0.125f, kMost = 2;
    // The lower bound keeps the logarithm finite for a text shrunk to nothing.
    const float shown = std::max(std::hypot(x, y), kLeast);
    // A power of two, about 1.4 to 2.8 times the shown size until the cap: 1 gives 2, and 0.3
    // gives 0.5. As only 0.25, 0.5, 1 and 2 can result, a growing text needs new glyphs just a few
    // times.
    return std::min(std::exp2(std::ceil(std::log2(shown) + 0.5f)), kMost);
  };
  // The lengths of the two axes, which turning does not change.
  return {larger(place.a, place.b), larger(place.c, place.d)};
}

// Moves the origin alone; the scale stays, so that glyphs made for it still fit.
Transform onPixels(Transform place) {
  const Vec2 origin = fonts::onPixel({place.tx, place.ty});
  place.tx = origin.x;
  place.ty = origin.y;
  return place;
}

void drawGlyphs(Canvas& canvas, const std::vector<Glyph>& glyphs, const Transform& place, Vec2 start,
                uint32_t color) {
  for (const Glyph& glyph : glyphs) {
    // The glyph's box counts from the line's start, with y growing upwards; the transform is
    // applied to each corner, so turned texts work too.
    const float left = start.x + glyph.box.x, right = left + glyph.box.width;
    const float bottom = start.y + glyph.box.y, top = bottom + glyph.box.height;
    canvas.quad(glyph.page,
                {{place({left, bottom}), glyph.left, glyph.bottom, color},
                 {place({right, bottom}), glyph.right, glyph.bottom, color},
                 {place({left, top}), glyph.left, glyph.top, color},
                 {place({right, top}), glyph.right, glyph.top, color}},
                {});
  }
}

}  // namespace

Size measureText(const std::string& text, const std::string& font, float fontSize, float width) {
  return arrange(text, Font::get(font, fontSize), width).size;
}

Text::Text() {
  setAnchor(0.5f, 0.5f);
  // Even an empty text gets a layout with one line, on which end() and draw() rely.
  measure();
}

bool Text::init(const std::string& text, float fontSize, const std::string& font) {
  text_ = text;
  fontSize_ = fontSize;
  font_ = font;
  measure();
  return true;
}

void Text::setText(const std::string& text) {
  // An unchanged text keeps its layout, and with it the glyphs already found.
  if (text == text_) return;
  text_ = text;
  measure();
}

void Text::setFont(const std::string& file) {
  if (file == font_) return;
  font_ = file;
  measure();
}

void Text::setFontSize(float size) {
  if (size == fontSize_) return;
  fontSize_ = size;
  measure();
}

void Text::setBox(Size box) {
  if (box == box_) return;
  box_ = box;
  measure();
}

// Needs no measuring: the lines are placed anew in each drawing.
void Text::setAlign(Align across, Align down) {
  across_ = across;
  down_ = down;
}

void Text::setOutline(Color color, int width) {
  outline_ = color;
  // Clamped before the cast, which would otherwise wrap 256 to 0. The layout notices another width
  // at the next drawing and makes its glyphs again.
  outlineWidth_ = static_cast<uint8_t>(std::clamp(width, 0, 255));
}

// A font that was chosen before is kept; then the outline alone makes the text bolder.
void Text::setBold(Color edge) {
  setOutline(edge, 1);
  if (font_.empty()) setFont("Baloo2-ExtraBold.ttf");
}

void Text::setShadow(Color color, Vec2 offset, int opacity) {
  shadow_ = color;
  shadowOffset_ = offset;
  shadowOpacity_ = static_cast<uint8_t>(std::clamp(opacity, 0, 255));
}

void Text::setShowsEnd(bool on) {
  if (std::exchange(showsEnd_, on) != on) measure();
}

void Text::measure() {
  Font& font = Font::get(font_, fontSize_);
  // With room for one line, the text is not broken at the box's width, so that keepEnd() can cut
  // characters from its beginning instead of dropping whole lines.
  const bool isSingle = showsEnd_ && box_.height > 0 && linesIn(box_.height, font) == 1;
  // A new layout instead of a change to the old one, which copies of this text may share.
  lines_ = std::make_shared<TextLayout>(arrange(text_, font, isSingle ? 0 : box_.width));
  if (showsEnd_) lines_->keepEnd(font, box_);
  // Each side of the box that is 0 follows the text.
  setSize({box_.width > 0 ? box_.width : lines_->size.width,
           box_.height > 0 ? box_.height : lines_->size.height});
}

void Text::draw(Canvas& canvas, const Look& look) {
  if (text_.empty()) return;
  Font& font = Font::get(font_, fontSize_);
  const Vec2 scale = scaleOf(look.place);
  // At rest means drawn twice in a row at the same upright scale; a mere change of place does not
  // count as motion. The exchange comes first so that each drawing records its scale.
  const bool isResting = std::exchange(lastScale_, scale) == scale && scale != Vec2{};
  if (isResting) lines_->hasRested = true;
  // One that pops up makes do with the glyphs that its rest will need, so that no frame makes both.
  const Vec2 moving = lines_->hasRested ? movingScale(look.place) : lines_->scale;
  lines_->findGlyphs(font, outlineWidth_, isResting ? scale : moving);
  // The scale the glyphs were made for, so that their places are rounded on the same grid.
  const Vec2 drawn = lines_->scale;
  const Transform place = isResting ? onPixels(look.place) : look.place;
  const auto drawLines = [&](auto glyphs, Vec2 offset, uint32_t color) {
    forEachLine(font, [&](const TextLine& line, Vec2 start) {
      // Start and offset are rounded apart, which gives the shadow the same distance from every
      // line.
      drawGlyphs(canvas, line.*glyphs, place, fonts::onPixel(start, drawn) + fonts::onPixel(offset, drawn),
                 color);
    });
  };
  const auto& body = outlineWidth_ > 0 ? &TextLine::borders : &TextLine::glyphs;
  // Both opacities multiply: a shadow of 128 in a look of 128 is drawn with about 64.
  if (shadowOpacity_ > 0)
    drawLines(body, shadowOffset_, packColor(shadow_, shadowOpacity_ * look.opacity / 255));
  if (outlineWidth_ > 0) drawLines(body, {}, packColor(outline_, look.opacity));
  drawLines(&TextLine::glyphs, {}, packColor(look.color, look.opacity));
}

float Text::startOf(float lineWidth) const {
  // A line wider than the box gets a negative start unless it is aligned to the start, and so
  // sticks out in front.
  return std::round((size().width - lineWidth) * share(across_));
}

Text::End Text::end() const {
  const float width = lines_->lines.back().width;
  return {std::min(startOf(width) + width, size().width), static_cast<int>(lines_->lines.size())};
}

// f(line, where it starts on its base line). Lines that a fixed box has no room for are left out.
template <class F>
void Text::forEachLine(const Font& font, F f) const {
  const float height = font.lineHeight(), free = size().height - lines_->size.height;
  for (size_t i = 0; i < lines_->lines.size(); ++i) {
    // A text higher than its box starts at the top, whatever its alignment.
    const float top = std::max(free, 0.0f) * share(down_) + height * static_cast<float>(i);
    // A line is left out once its middle lies below the box; the first is kept in any case. With
    // lines of 20, the third has its middle at 50: a box of 50 shows it, one of 45 does not.
    if (i > 0 && top + height / 2 > size().height) return;
    const TextLine& line = lines_->lines[i];
    f(line, Vec2{startOf(line.width), std::round(size().height - top - font.baseline())});
  }
}

std::shared_ptr<Node> Text::blank() const {
  return std::make_shared<Text>();
}

void Text::copyFrom(const Node& source) {
  Widget::copyFrom(source);
  const auto* text = dynamic_cast<const Text*>(&source);
  if (!text) return;
  text_ = text->text_;
  font_ = text->font_;
  fontSize_ = text->fontSize_;
  box_ = text->box_;
  across_ = text->across_;
  down_ = text->down_;
  outline_ = text->outline_;
  outlineWidth_ = text->outlineWidth_;
  shadow_ = text->shadow_;
  shadowOffset_ = text->shadowOffset_;
  shadowOpacity_ = text->shadowOpacity_;
  showsEnd_ = text->showsEnd_;
  // Shared, not laid out again; a later measure() of either text replaces just its own pointer.
  lines_ = text->lines_;
}

}  // namespace engine
