// The uneven paces of actions and timelines: how far along something is when a part of its time has passed.
#pragma once

#include <string_view>

namespace engine {

struct Easing {
  // The "in" form; the others mirror it.
  using Curve = float (*)(float part, float parameter);
  enum class Side { in, out, both };

  Curve curve = nullptr;  // none: an even pace
  float parameter = 0;
  Side side = Side::in;

  float operator()(float part) const;

  static Easing power(Side side, float exponent);
  static Easing sine(Side side);
  static Easing back(Side side);
  static Easing elastic(Side side, float period);
  static Easing step();  // stays until the end
  // "sineIn", "sineOut", "sineInOut", "backIn"… and "step"; any other name is an even pace.
  static Easing named(std::string_view name);
};

}  // namespace engine
