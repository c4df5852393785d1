/*
 * Draws a text from a picture strip that holds its characters in cells of one size, counted row by
 * row from a first character. A new text or picture is stored and then measured, so that the node
 * is as wide as its characters together. Drawing works out the cell of a character from its code.
 */
#include <algorithm>

#include "engine/characters.h"
#include "engine/drawing/canvas.h"
#include "engine/drawing/frame_painter.h"
#include "engine/text.h"

namespace engine {

NumberLabel::NumberLabel() {
  setAnchor(0.5f, 0.5f);
}

bool NumberLabel::init(const std::string& text, const std::string& picture, Size cell, char first) {
  text_ = text;
  return setPicture(picture, cell, first);
}

void NumberLabel::setText(const std::string& text) {
  if (text == text_) return;
  text_ = text;
  measure();
}

bool NumberLabel::setPicture(const std::string& picture, Size cell, char first) {
  // A picture that is not found leaves the old strip, cell and first character in place.
  FramePtr strip = pictures::frame(picture);
  if (!strip) return false;
  strip_ = std::move(strip);
  cell_ = cell;
  first_ = first;
  measure();
  return true;
}

void NumberLabel::measure() {
  setSize({cell_.width * static_cast<float>(characters(text_).size()), cell_.height});
}

void NumberLabel::draw(Canvas& canvas, const Look& look) {
  // Written as negations so that a NaN is refused too; the divisions below need a size above zero.
  if (!strip_ || !(cell_.width > 0) || !(cell_.height > 0)) return;
  const int columns = std::max(static_cast<int>(strip_->size.width / cell_.width), 1);
  const int rows = std::max(static_cast<int>(strip_->size.height / cell_.height), 1);
  const FramePainter painter(strip_, look.place, packColor(look.color, look.opacity), size());
  float left = 0;
  for (const char32_t character : characters(text_)) {
    // With '0' as the first character and 5 columns, '7' is cell 7: column 2 of row 1.
    const int cell = static_cast<int>(character) - static_cast<unsigned char>(first_);
    const Rect source{static_cast<float>(cell % columns) * cell_.width,
                      static_cast<float>(cell / columns) * cell_.height, cell_.width, cell_.height};
    // A character outside the strip leaves a gap, as the place moves on all the same.
    if (cell >= 0 && cell / columns < rows)
      painter.draw(canvas, source, {left, 0, cell_.width, cell_.height}, {});
    left += cell_.width;
  }
}

std::shared_ptr<Node> NumberLabel::blank() const {
  return std::make_shared<NumberLabel>();
}

void NumberLabel::copyFrom(const Node& source) {
  Widget::copyFrom(source);
  const auto* label = dynamic_cast<const NumberLabel*>(&source);
  if (!label) return;
  text_ = label->text_;
  strip_ = label->strip_;
  cell_ = label->cell_;
  first_ = label->first_;
}

}  // namespace engine
