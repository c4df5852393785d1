// Pictures that a widget draws itself: no children, so that they are neither found, counted nor touched.
#pragma once

#include <memory>
#include <string>

#include "engine/drawing/canvas.h"
#include "engine/sprite.h"

namespace engine::inner_picture {

// Draws the picture over a part of the widget's local space.
inline void draw(Sprite& picture, Canvas& canvas, Look look, const Rect& area) {
  if (!picture.frame() || area.width <= 0 || area.height <= 0) return;
  if (picture.size() != Size{area.width, area.height}) picture.setSize({area.width, area.height});
  look.place = look.place * Transform{1, 0, 0, 1, area.x, area.y};
  picture.draw(canvas, look);
}

inline std::shared_ptr<Sprite> copy(const std::shared_ptr<Sprite>& picture) {
  return picture ? std::static_pointer_cast<Sprite>(picture->clone()) : nullptr;
}

inline void slice(Sprite& picture, bool on, const Rect& middle) {
  if (on && middle.width > 0 && middle.height > 0) return picture.setNineSlice(middle);
  picture.setNineSlice(on);
}

// An empty name takes the picture away; false when there is no such one.
inline bool set(Sprite& picture, const std::string& name) {
  if (!name.empty()) return picture.setPicture(name);
  picture.setFrame(nullptr);
  return true;
}

inline Size size(const Sprite& picture) {
  return picture.frame() ? picture.frame()->size : Size{};
}

}  // namespace engine::inner_picture
