/*
 * Looks widgets up by path and changes them only if they are found, so callers need not check for
 * parts that a layout lacks. A line of text passes through oneLine before it is measured and, if
 * too wide, cut.
 */
#include "ui/kit/widget_values.h"

#include <algorithm>
#include <cctype>

#include "core/resource_mgr.h"
#include "core/util.h"
#include "engine/named_nodes.h"

namespace widgets {

std::shared_ptr<engine::Node> takePattern(engine::Node* root, std::string_view path) {
  engine::Node* const found = engine::find(root, path);
  if (!found) return nullptr;
  // Owned here before it leaves its parent, which may hold the last reference.
  auto pattern = found->shared_from_this();
  pattern->removeSelf();
  return pattern;
}

void setPicture(engine::Node* widget, const std::string& picture) {
  if (!widget) return;
  const std::string usable = ResourceMgr::getInstance().getTexSprName(picture);
  if (auto* image = dynamic_cast<engine::Image*>(widget)) image->setPicture(usable);
  if (auto* sprite = dynamic_cast<engine::Sprite*>(widget)) sprite->setPicture(usable);
  if (auto* button = dynamic_cast<engine::Button*>(widget))
    button->setPicture(engine::Button::kPlain, usable);
}

void setPicture(engine::Node* root, std::string_view path, const std::string& picture) {
  setPicture(engine::find(root, path), picture);
}

std::string oneLine(std::string_view words) {
  std::string line(words);
  // Taken as unsigned char because iscntrl is undefined for negative values, which bytes of UTF-8
  // letters can be.
  std::ranges::replace_if(line, [](unsigned char c) { return std::iscntrl(c) != 0; }, ' ');
  return line;
}

void setLine(engine::Node* root, std::string_view path, std::string_view words) {
  if (auto* const text = engine::find<engine::Text>(root, path)) setLine(*text, words);
}

void setLine(engine::Text& text, std::string_view words) {
  std::string line = oneLine(words);
  const float room = text.box().width;
  const auto fits = [&](const std::string& part) {
    return room <= 0 || engine::measureText(part, text.font(), text.fontSize()).width <= room;
  };
  if (!fits(line)) {
    // The longest beginning that leaves room for the sign.
    size_t least = 0, most = line.size();
    const auto cut = [&](size_t bytes) { return std::string(Util::wholeCharacters(line, bytes)) + "…"; };
    while (least < most) {
      // Rounded up so that the search ends: with least 3 and most 4 it tries 4, while rounding
      // down would try 3 for ever.
      const size_t middle = (least + most + 1) / 2;
      fits(cut(middle)) ? least = middle : most = middle - 1;
    }
    // At 0 nothing but the sign is left, even if that is too wide itself.
    line = cut(least);
  }
  text.setText(line);
}

}  // namespace widgets
