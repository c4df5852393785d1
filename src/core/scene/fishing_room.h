// What the core needs of the fishing room around the player. Whoever builds the room registers it with
// SceneMgr::setFishingRoom.
#pragma once

#include "core/scene/view.h"

class FishingRoom {
 public:
  virtual ~FishingRoom() = default;
  virtual RunningView& roomView() = 0;  // the room itself; its loading layer lies there

  // Entering.
  virtual bool isReadyToLogin() const = 0;  // everything is loaded
  virtual bool hasEntered() const = 0;      // the room's login was answered
  virtual void showLoadingLayer() = 0;      // loads, then logs in
  virtual void sendLoginRoom() = 0;

  // After a gap in what the server sent.
  virtual bool ifNeedRestore() = 0;
  virtual void restoreBehindLoading() = 0;  // `restore`, and the loading layer over the room until it is done

  // The player leaves it, be it only for another app: the last that it can say to its server.
  virtual void beLeft() = 0;
  // The player reads why he can't stay: from now on the room asks for nothing and restores nothing.
  virtual void beSentAway() = 0;

  // When the connection is lost.
  virtual void onCancelledShootForAuto() = 0;
  virtual void onCancleLocking() = 0;
  virtual void stopFrameCheck() = 0;  // the timer "UPDATE_CHECK_FRAME"
  virtual void clearUserInfoArray() = 0;

  // What the player owns has changed.
  virtual void setPropNumInRm(int propId, unsigned count) = 0;
  virtual void chargeNotice() = 0;                 // something was bought
  virtual void popPaoTips() = 0;                   // perhaps the cannon can be raised now
  virtual void setTimeGiftTimer(int seconds) = 0;  // below 1: hides the icon

  // The bubble beside the floating guild button.
  virtual void updateGuildBtnTipsPos(engine::Vec2 button) = 0;
  virtual void removeGuildBtnTips() = 0;
};
