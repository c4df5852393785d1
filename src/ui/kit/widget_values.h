// Pictures and lines of widgets that a layout may lack, by their path below a node. All else:
// engine/named_nodes.h.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/named_nodes.h"
#include "engine/widgets.h"

namespace widgets {

using engine::setEnabled;
using engine::setNumber;
using engine::setTouchable;

// The one that a layout has for nodes of which the game makes as many as it needs: it leaves the layout, and
// they are its clones. Null when it is missing. For the rows of a list: list_filler.h.
std::shared_ptr<engine::Node> takePattern(engine::Node* root, std::string_view path);

// On an image, a sprite or the plain state of a button; a missing picture is replaced by the default one.
void setPicture(engine::Node* root, std::string_view path, const std::string& picture);
void setPicture(engine::Node* widget, const std::string& picture);

// What other players have written, without line breaks: they become blanks.
std::string oneLine(std::string_view words);
// The same on a text; what is wider than its box in the layout ends in "…".
void setLine(engine::Node* root, std::string_view path, std::string_view words);
void setLine(engine::Text& text, std::string_view words);

}  // namespace widgets
