#include "fishing/rooms/skills/torpedo_curve.h"

#include <cmath>

// It swings out to the side away from the target, the farther that is.
TorpedoCurve::TorpedoCurve(engine::Vec2 cannon, engine::Vec2 target, bool isTop) {
  constexpr float kSwing = 0.3f, kLow = 170, kHigh = 470, kOutside = 300;
  const bool isRight = target.x > cannon.x;
  const float swing = std::abs(cannon.x - target.x) * kSwing * (isRight ? -1.0f : 1.0f);
  control1 = {cannon.x + swing, isTop ? kHigh : kLow};
  control2 = {cannon.x + swing, isTop ? kLow : kHigh};
  end = {cannon.x + swing / 2, isTop ? -kOutside : engine::kDesign.height + kOutside};
  isMirrored = isRight != isTop;
}
