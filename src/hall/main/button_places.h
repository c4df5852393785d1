// Where the hall's buttons stand: those that are shown close up,
// and up to three lie in a drawer at the right.
#pragma once

#include "hall/main/hall_tips.h"
#include "ui/kit/scene_view.h"

class ButtonPlaces {
 public:
  ButtonPlaces(SceneView& view, HallTips& tips);

  void arrange();  // all of them
  void setLeftBtnPos();
  void setBottomBtnPos();
  void setRightBtnPos();  // what the drawer holds
  bool isDrawerOpen() const { return drawerOpen_; }

 private:
  void handleRightBottomBtn();
  void showDrawer(int buttons);

  SceneView& view_;
  HallTips& tips_;
  bool drawerOpen_ = false;
};
