// The bubble that explains a button: an image with a text "Text_Content" and an arrow "Image_Anchor" in it.
#pragma once

#include <string>

#include "engine/node.h"

namespace speech_bubble {

// As wide as the text.
void setText(engine::Node& bubble, const std::string& text);
// Beside the point of the screen that it speaks of, above or below, and never over the screen's edge.
void pointAt(engine::Node& bubble, engine::Vec2 point);

}  // namespace speech_bubble
