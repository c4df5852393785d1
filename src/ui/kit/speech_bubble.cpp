#include "ui/kit/speech_bubble.h"

#include "engine/text.h"

namespace speech_bubble {

void setText(engine::Node& bubble, const std::string& text) {
  constexpr float kMargins = 20, kHeight = 40;
  auto* content = bubble.find<engine::Text>("Text_Content");
  if (!content) return;
  content->setText(text);
  bubble.setSize({content->size().width + kMargins, kHeight});
  content->setPosition(bubble.size().width / 2, kHeight / 2);
}

void pointAt(engine::Node& bubble, engine::Vec2 point) {
  constexpr float kLowest = 185;  // a button below has no room for a bubble under it
  const bool below = point.y > kLowest, left = point.x <= engine::kDesign.width / 2;
  bubble.setAnchor(left ? 0 : 1, 0.5f);
  bubble.setPosition(point.x, below ? point.y - 60 : point.y + 50);
  engine::Node* arrow = bubble.find("Image_Anchor");
  if (!arrow) return;
  arrow->setPositionPart({left ? 0.02f : 0.98f, below ? 1.67f : -0.67f});
  arrow->setScale(left ? -1 : 1, below ? 1 : -1);  // drawn for a bubble below, at the right
}

}  // namespace speech_bubble
