#include <algorithm>
#include <cmath>

#include "engine/drawing/canvas.h"
#include "engine/graph/motion.h"
#include "engine/sprite.h"

namespace engine {
namespace {

uint8_t mixBytes(int from, int to, float part) {
  return static_cast<uint8_t>(std::lround(mix(static_cast<float>(from), static_cast<float>(to), part)));
}

Color mixColors(Color from, Color to, float part) {
  return {mixBytes(from.r, to.r, part), mixBytes(from.g, to.g, part), mixBytes(from.b, to.b, part)};
}

}  // namespace

bool ColorLayer::init(Color color, int opacity, Size size) {
  setColor(color);
  setOpacity(opacity);
  setSize(size);
  return true;
}

void ColorLayer::setGradient(Color to, int toOpacity, Vec2 direction) {
  to_ = to;
  toOpacity_ = static_cast<uint8_t>(std::clamp(toOpacity, 0, 255));
  direction_ = direction;
  gradient_ = direction != Vec2{};
  if (gradient_ && opacity() == 0) setOpacity(1);  // a node of opacity 0 is not drawn, nor is its other end
}

void ColorLayer::draw(Canvas& canvas, const Look& look) {
  const Vec2 end{size().width, size().height};
  // How far a corner lies along the gradient: 0 at the first one it meets, 1 at the last.
  const float length = std::abs(direction_.x * end.x) + std::abs(direction_.y * end.y);
  const auto corner = [&](float x, float y) {
    uint32_t color = packColor(look.color, look.opacity);
    if (gradient_ && length > 0) {
      const float part =
          ((x - 0.5f) * end.x * direction_.x + (y - 0.5f) * end.y * direction_.y) / length + 0.5f;
      const int last = toOpacity_ * look.opacity / std::max<int>(opacity(), 1);
      color = packColor(mixColors(look.color, to_, part), mixBytes(look.opacity, std::min(last, 255), part));
    }
    return Corner{look.place({x * end.x, y * end.y}), 0, 0, color};
  };
  canvas.quad(nullptr, {corner(0, 0), corner(1, 0), corner(0, 1), corner(1, 1)}, {});
}

std::shared_ptr<Node> ColorLayer::blank() const {
  return std::make_shared<ColorLayer>();
}

void ColorLayer::copyFrom(const Node& source) {
  Layer::copyFrom(source);
  const auto* layer = dynamic_cast<const ColorLayer*>(&source);
  if (!layer) return;
  to_ = layer->to_;
  toOpacity_ = layer->toOpacity_;
  direction_ = layer->direction_;
  gradient_ = layer->gradient_;
}

}  // namespace engine
