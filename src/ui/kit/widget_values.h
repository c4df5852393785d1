// Fills in widgets that a layout may lack, by their path below a node. Texts: engine::setText.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/widgets.h"

namespace widgets {

// `sign` stands before it: "/" in many digit strips is the multiplication sign.
void setNumber(engine::Node* root, std::string_view path, std::int64_t number, std::string_view sign = "");
// On an image, a sprite or the plain state of a button; a missing picture is replaced by the default one.
void setPicture(engine::Node* root, std::string_view path, const std::string& picture);
void setPicture(engine::Node* widget, const std::string& picture);
void setEnabled(engine::Node* root, std::string_view path, bool on);    // off: looks so, and takes no touch
void setTouchable(engine::Node* root, std::string_view path, bool on);  // off: touches go through

}  // namespace widgets
