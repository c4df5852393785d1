/*
 * Lowers the font size one point at a time until the wrapped words fit the allowed height.
 */
#include "ui/kit/whole_text.h"

void setWhole(engine::Text& text, const std::string& words, FontSizes sizes, float highest) {
  float size = sizes.usual;
  const auto height = [&] { return engine::measureText(words, text.font(), size, text.box().width).height; };
  while (highest > 0 && size > sizes.smallest && height() > highest) --size;
  text.setFontSize(size);
  text.setText(words);
}

void setWhole(engine::Text& text, const std::string& words) {
  constexpr float kSmallest = 12;
  // A box with no height sets no limit, so the size stays.
  setWhole(text, words, {text.fontSize(), kSmallest}, text.box().height);
}
