/*
 * Shows a thin bar as a child of the text field and finds it again by its name, so the caller
 * keeps no pointer to it.
 */
#include "ui/text_caret.h"

#include "engine/sprite.h"

namespace {

constexpr const char* kName = "pointerdot";
constexpr float kWidth = 3, kLineGap = 3;
constexpr int kOpacity = 180;
constexpr double kBlink = 0.5;

}  // namespace

engine::Vec2 calculatePointerPos(const engine::TextField& field) {
  const auto [x, line] = field.caret();
  return {x, field.size().height - (field.fontSize() + kLineGap) * static_cast<float>(line)};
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
