#include "ui/text_caret.h"

#include <algorithm>
#include <cmath>

#include "engine/characters.h"
#include "engine/sprite.h"

namespace {

constexpr const char* kName = "pointerdot";
constexpr float kWidth = 3, kLineGap = 3;
constexpr int kOpacity = 180;
constexpr double kBlink = 0.5;

}  // namespace

engine::Vec2 calculatePointerPos(const engine::TextField& field) {
  const float font = field.fontSize(), width = field.size().width;
  float x = 0, lines = 1;
  if (field.isPassword()) {
    const auto count = static_cast<int>(engine::characters(field.typed()).size());
    x = static_cast<float>(count * static_cast<int>(font) / 2 - count);
  } else if (width > 0) {
    const float text = engine::measureText(field.typed(), field.font(), font).width;
    lines = std::max(std::ceil(text / width), 1.0f);
    x = text - width * (lines - 1);
  }
  return {x, field.size().height - (font + kLineGap) * lines};
}

void addPointer(engine::TextField& field) {
  using namespace engine;
  if (field.child(kName)) return;
  auto caret = make<ColorLayer>(Color{}, kOpacity, Size{kWidth, field.fontSize()});
  caret->setName(kName);
  caret->setPosition(calculatePointerPos(field));
  field.add(caret);
  caret->run(act::forever(act::sequence({act::fadeIn(kBlink), act::fadeOut(kBlink)})));
}

void updatePointer(engine::TextField& field) {
  if (engine::Node* caret = field.child(kName)) caret->setPosition(calculatePointerPos(field));
}

void removePointer(engine::TextField& field) {
  if (engine::Node* caret = field.child(kName)) caret->removeSelf();
}
