// What every text field does while the player types: the caret comes, moves and goes, and the text is cut to
// its longest. Windows do this by themselves; other views call it from their onEvent.
#pragma once

#include <string>
#include <string_view>

#include "engine/widget.h"

namespace text_input {

// Nothing for any other widget. The tag of the field, set in its layout, is the most columns it holds: a
// character takes one, a Chinese one two; below 1: no limit.
void typed(engine::Widget& sender, const engine::WidgetEvent& event);

// What the player has typed into the field; empty when the layout lacks it, or is closed.
std::string textIn(const engine::Node* layout, std::string_view field);

}  // namespace text_input
