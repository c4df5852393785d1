// The player's own line at the top of the hall: head, name, gold, diamonds and tickets.
#pragma once

#include "ui/kit/scene_view.h"

class TopBar {
 public:
  explicit TopBar(SceneView& view) : view_(view) {}

  void updateTopBar();  // what the player owns has changed
  void updateHeadIcon();

 private:
  SceneView& view_;
};
