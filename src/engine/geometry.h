// Places, sizes and colours. Design space is 1136 × 640, origin bottom left, y up; degrees turn clockwise.
#pragma once

#include <cstdint>

namespace engine {

struct Vec2 {
  float x = 0, y = 0;
  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, float factor) { return {a.x * factor, a.y * factor}; }
  friend bool operator==(Vec2, Vec2) = default;
  float length() const;
  float distance(Vec2 to) const { return (to - *this).length(); }
};

struct Size {
  float width = 0, height = 0;
  friend bool operator==(Size, Size) = default;
};

inline constexpr Size kDesign{1136, 640};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;  // x, y: lower left corner
  bool contains(Vec2 p) const { return p.x >= x && p.x <= x + width && p.y >= y && p.y <= y + height; }
  Rect cut(const Rect& other) const;  // what both share; of no size when they are apart
  friend bool operator==(const Rect&, const Rect&) = default;
};

struct Color {
  uint8_t r = 255, g = 255, b = 255;
  friend bool operator==(Color, Color) = default;
};

// Maps (x, y) to (a·x + c·y + tx, b·x + d·y + ty).
struct Transform {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  Vec2 operator()(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  friend Transform operator*(const Transform& outer, const Transform& inner);  // inner first
  Transform inverse() const;         // of a flat one: maps everything to the origin
  Rect bounds(const Rect& r) const;  // the upright box around the mapped rectangle
  friend bool operator==(const Transform&, const Transform&) = default;
};

}  // namespace engine
