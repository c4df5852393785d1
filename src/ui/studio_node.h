// The root of every layout: brings what happens to its widgets to the nearest view above them. Views compare
// the sender's name.
#pragma once

#include <memory>
#include <string>

#include "engine/layout.h"

class StudioNode : public engine::LayoutRoot {
 public:
  // For the names "onTouch", "onClick" and "onEvent", each for its own kind; empty for any other.
  engine::WidgetHandler handler(Callback kind, const std::string& callbackName) const override;
};

namespace StudioNodeReader {
// From now on layouts that name "StudioNodeReader" get such a root.
void install();
}  // namespace StudioNodeReader
