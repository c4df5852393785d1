// The speech bubble that points at one button at a time, with a text of the server, until the player presses
// it; and the one that explains the floating guild button.
#pragma once

#include "engine/geometry.h"
#include "net/protocol/hall.h"
#include "net/protocol/message.h"

class GameMain;
struct stTipsInfo;  // core/button_tips.h

class HallTips {
 public:
  bool isShowingTip() const { return currentTip_ != kNoTip; }
  void HallRefresh_HallTips(const mtPtclHallRefresh_resp& reply);
  void showNextBtnTips();
  void showBtnTips(const stTipsInfo& tip);
  void sendGetTipsList();
  void dealPtclGetTipsList(const Message& message);

  void showGuildBtnTips(int kind);
  void updateGuildBtnTipsPos(engine::Vec2 button);
  void removeGuildBtnTips();
  void setGuildBtnTipsVisible(bool visible);

 protected:
  explicit HallTips(GameMain& hall) : hall_(hall) {}

 private:
  static constexpr int kNoTip = 23;

  GameMain& hall_;
  int currentTip_ = kNoTip;  // index of its button
};
