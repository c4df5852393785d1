// The way from one scene to the next.
#pragma once

#include <memory>

#include "core/scene/scenes.h"
#include "core/signal.h"

class Screen;

class Switching {
 public:
  explicit Switching(Screen& screen) : screen_(screen) {}

  void UISwitchTo(int tag, std::shared_ptr<RunningScene> scene = nullptr);
  void toLogin();  // unless the player is there

  Signal<int> switched;  // with the tag that was asked for; its scene may have failed to come

 private:
  Screen& screen_;
};
