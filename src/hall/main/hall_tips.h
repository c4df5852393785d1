// The speech bubbles of the hall: one points at a button, with a text of the server, until the player presses
// it; the other explains the floating guild button.
#pragma once

#include <memory>

#include "net/protocol/hall.h"
#include "net/protocol/message.h"
#include "ui/kit/button_guide.h"

class GameMain;

class HallTips {
 public:
  void initTips();  // the layouts are there
  bool isShowingTip() const { return guide_.isShowing(); }
  void HallRefresh_HallTips(const mtPtclHallRefresh_resp& reply);
  void showNextBtnTips() { guide_.showNext(); }
  void showBtnTips(const stTipsInfo& tip) { guide_.show(tip); }
  void setTipsBtnPos() { guide_.follow(); }  // buttons have been moved
  void tipPressed(const engine::Node& button) { guide_.pressed(button); }
  void sendGetTipsList();
  void dealPtclGetTipsList(const Message& message);

  void showGuildBtnTips(int kind);
  void updateGuildBtnTipsPos(engine::Vec2 button);
  void removeGuildBtnTips();
  void setGuildBtnTipsVisible(bool visible);

 protected:
  explicit HallTips(GameMain& hall) : hall_(hall) {}

 private:
  ButtonGuide::Button tippedButton(int index) const;

  GameMain& hall_;
  ButtonGuide guide_{false, [this](int index) { return tippedButton(index); }};
  std::weak_ptr<engine::Node> guildBubble_;
};
