// Pictures of widgets that a layout may lack, by their path below a node. All else: engine/named_nodes.h.
#pragma once

#include <string>
#include <string_view>

#include "engine/named_nodes.h"
#include "engine/widgets.h"

namespace widgets {

using engine::setEnabled;
using engine::setNumber;
using engine::setTouchable;

// On an image, a sprite or the plain state of a button; a missing picture is replaced by the default one.
void setPicture(engine::Node* root, std::string_view path, const std::string& picture);
void setPicture(engine::Node* widget, const std::string& picture);

}  // namespace widgets
