/*
 * Fills the node's whole rectangle with one colour: its four corners go through the transform of
 * the look and reach the canvas as a quad without a picture.
 */
#include "engine/drawing/canvas.h"
#include "engine/sprite.h"

namespace engine {

bool ColorLayer::init(Color color, int opacity, Size size) {
  setColor(color);
  setOpacity(opacity);
  setSize(size);
  return true;
}

void ColorLayer::draw(Canvas& canvas, const Look& look) {
  const uint32_t color = packColor(look.color, look.opacity);
  const auto corner = [&](float x, float y) { return Corner{look.place({x, y}), 0, 0, color}; };
  const float right = size().width, top = size().height;
  // The corners go row by row, not around the edge: lower left, lower right, upper left, upper
  // right.
  canvas.quad(nullptr, {corner(0, 0), corner(right, 0), corner(0, top), corner(right, top)}, {});
}

std::shared_ptr<Node> ColorLayer::blank() const {
  return std::make_shared<ColorLayer>();
}

}  // namespace engine
