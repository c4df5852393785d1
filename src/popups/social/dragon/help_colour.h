// A colour in the help's configuration: "[red,green,blue,opacity]".
#pragma once

#include <string_view>

struct HelpColour {
  int red = 255, green = 255, blue = 255, opacity = 255;
  friend bool operator==(const HelpColour&, const HelpColour&) = default;
};

// Of several brackets the last one counts.
HelpColour getRGBA(std::string_view text);
