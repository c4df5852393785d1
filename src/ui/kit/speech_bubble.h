// Bubbles: an image with a text in it. The one that explains a button has an arrow "Image_Anchor", too.
#pragma once

#include <string>
#include <string_view>

#include "engine/node.h"

namespace speech_bubble {

// As large as the text, which gets more lines where it would grow wider than this.
void setText(engine::Node& bubble, const std::string& text, std::string_view content = "Text_Content",
             float widest = 480);
// Beside the point of the screen that it speaks of, above or below, and never over the screen's edge.
void pointAt(engine::Node& bubble, engine::Vec2 point);

}  // namespace speech_bubble
