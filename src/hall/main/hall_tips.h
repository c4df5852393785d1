// The speech bubble that points at a button of the hall, with a text of the server,
// until the player presses it.
#pragma once

#include "net/protocol/hall.h"
#include "net/protocol/social.h"
#include "ui/kit/button_guide.h"
#include "ui/kit/scene_view.h"

class HallTips {
 public:
  explicit HallTips(SceneView& view);

  void initTips();  // the layouts are there
  bool isShowingTip() const { return guide_.isShowing(); }
  void HallRefresh_HallTips(const mtPtclHallRefresh_resp& reply);
  void showNextBtnTips() { guide_.showNext(); }
  void showBtnTips(const stTipsInfo& tip) { guide_.show(tip); }
  void setTipsBtnPos() { guide_.follow(); }  // buttons have been moved
  void tipPressed(const engine::Node& button) { guide_.pressed(button); }
  void sendGetTipsList();

 private:
  void dealPtclGetTipsList(const mtPtclGetTips_resp& reply);
  ButtonGuide::Button tippedButton(int index) const;

  SceneView& view_;
  ButtonGuide guide_{false, [this](int index) { return tippedButton(index); }};
};
