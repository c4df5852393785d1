#include "ui/kit/widget_values.h"

#include "core/resource_mgr.h"
#include "engine/named_nodes.h"

namespace widgets {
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

}  // namespace widgets
