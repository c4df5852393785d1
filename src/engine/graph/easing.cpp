/*
 * Turns the share of time that has passed into the share of the way covered. The curves are
 * written in their "in" form only; a maker stores one with its parameter and side, and the call
 * operator mirrors it as the side asks.
 */
#include "engine/graph/easing.h"

#include <cmath>
#include <numbers>

namespace engine {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kBackOvershoot = 1.70158f;
constexpr float kElasticPeriod = 0.3f;

float powerIn(float part, float exponent) {
  return std::pow(part, exponent);
}
float sineIn(float part, float) {
  return 1 - std::cos(part * kPi / 2);
}
float backIn(float part, float overshoot) {
  return part * part * ((overshoot + 1) * part - overshoot);
}
float stay(float, float) {
  return 0;
}

float elasticIn(float part, float period) {
  // The formula is not quite 0 at the start and would divide by a period of 0.
  if (part <= 0 || period <= 0) return part;
  return -std::pow(2.0f, 10 * (part - 1)) * std::sin((part - 1 - period / 4) * 2 * kPi / period);
}

}  // namespace

float Easing::operator()(float part) const {
  // Ends every curve at exactly 1, which is also what lets `stay` jump at the end.
  if (!curve || part >= 1) return part >= 1 ? 1 : part;
  switch (side) {
    case Side::in:
      return curve(part, parameter);
    case Side::out:
      return 1 - curve(1 - part, parameter);
    case Side::both:
      break;
  }
  // Two half-size copies, the second turned round. Squared, 0.25 gives 0.5² / 2 = 0.125, and 0.75
  // gives 1 - 0.125 = 0.875.
  return part < 0.5f ? curve(2 * part, parameter) / 2 : 1 - curve(2 - 2 * part, parameter) / 2;
}

Easing Easing::power(Side side, float exponent) {
  return {powerIn, exponent, side};
}
Easing Easing::sine(Side side) {
  return {sineIn, 0, side};
}
Easing Easing::back(Side side) {
  return {backIn, side == Side::both ? kBackOvershoot * 1.525f : kBackOvershoot, side};
}
Easing Easing::elastic(Side side, float period) {
  return {elasticIn, period, side};
}
Easing Easing::step() {
  return {stay, 0, Side::in};
}

Easing Easing::named(std::string_view name) {
  if (name == "step") return step();
  const auto is = [name](std::string_view curve, std::string_view side) {
    // The size matters: "sineInOut" also starts with "sine" and ends with "Out", but its 9 letters
    // are not 4 + 3.
    return name.size() == curve.size() + side.size() && name.starts_with(curve) && name.ends_with(side);
  };
  for (const auto& [side, text] : {std::pair{Side::in, "In"}, {Side::out, "Out"}, {Side::both, "InOut"}}) {
    if (is("sine", text)) return sine(side);
    if (is("back", text)) return back(side);
    if (is("elastic", text)) return elastic(side, kElasticPeriod);
    if (is("ease", text)) return power(side, 2);
  }
  return {};
}

}  // namespace engine
