#include "ui/kit/widget_values.h"

#include "core/resource_mgr.h"

namespace widgets {
namespace {

engine::Node* find(engine::Node* root, std::string_view path) {
  return root ? root->find(path) : nullptr;
}

}  // namespace

void setNumber(engine::Node* root, std::string_view path, std::int64_t number, std::string_view sign) {
  engine::setText(root, path, std::string(sign) + std::to_string(number));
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
  setPicture(find(root, path), picture);
}

void setEnabled(engine::Node* root, std::string_view path, bool on) {
  if (auto* widget = dynamic_cast<engine::Widget*>(find(root, path))) widget->setEnabled(on);
}

void setTouchable(engine::Node* root, std::string_view path, bool on) {
  if (auto* widget = dynamic_cast<engine::Widget*>(find(root, path))) widget->setTouchable(on);
}

}  // namespace widgets
