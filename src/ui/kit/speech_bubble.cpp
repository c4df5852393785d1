#include "ui/kit/speech_bubble.h"

#include <algorithm>

#include "engine/text.h"

namespace speech_bubble {

constexpr float kHeight = 40;  // with one line

void setText(engine::Node& bubble, const std::string& text, std::string_view content, float widest) {
  constexpr float kMargins = 20;
  auto* const words = bubble.find<engine::Text>(content);
  if (!words) return;
  words->setBox({});
  words->setText(text);
  const float line = words->size().height;
  if (words->size().width > widest) words->setBox({widest, 0});
  bubble.setSize({words->size().width + kMargins, kHeight + words->size().height - line});
  words->setPosition(bubble.size().width / 2, bubble.size().height / 2);
}

void pointAt(engine::Node& bubble, engine::Vec2 point) {
  constexpr float kLowest = 185;  // a button below has no room for a bubble under it
  const bool below = point.y > kLowest, left = point.x <= engine::kDesign.width / 2;
  const float height = std::max(bubble.size().height, kHeight), more = (height - kHeight) / 2;
  bubble.setAnchor(left ? 0 : 1, 0.5f);
  bubble.setPosition(point.x, below ? point.y - 60 - more : point.y + 50 + more);
  engine::Node* arrow = bubble.find("Image_Anchor");
  if (!arrow) return;
  const float beyond = 0.67f * kHeight / height;
  arrow->setPositionPart({left ? 0.02f : 0.98f, below ? 1 + beyond : -beyond});
  arrow->setScale(left ? -1 : 1, below ? 1 : -1);  // drawn for a bubble below, at the right
}

}  // namespace speech_bubble
