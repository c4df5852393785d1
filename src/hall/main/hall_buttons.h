// The buttons around the room strip: what a press does, which are shown and where, their red dots, the drawer,
// and the player's own line at the top.
#pragma once

#include <cstdint>

#include "engine/widget.h"

class GameMain;

class HallButtons {
 public:
  void initButtons();  // their first state, before anything is known
  void pressed(engine::Widget& sender, engine::TouchEvent event);  // whatever the hall's widgets report
  void dealHallButtons();                                          // all of them, from the player state
  void updateTopBar();                                             // what the player owns has changed
  void updateHeadIcon();

  void setLeftBtnPos();
  void setBottomBtnPos();
  void setRightBtnPos();
  void handleRightBottomBtn();

  void setActivityBtnVisible(bool visible);
  void setActivityBtnTipsVisible(bool visible);
  void setExcFeeBtnVisible(bool visible);
  void setExcFeeBtnTipsVisible(bool visible);
  void setBagBtnVisible(bool visible);
  void setMailBtnVisible(bool visible);
  void setMailBtnTipsVisible(bool visible);
  void setRankListVisible(bool visible);
  void setFsMeltBtnVisible(bool visible);
  void setFsMeltBtnTipsVisible(bool visible);
  bool judgeFsMeltBtnTipsVisible();
  void setAppStorePJBtnVisible(bool visible);
  void setIdentifyVisible(bool visible);
  void setInviteBtnVisible(bool visible);
  void setTaskVisible(bool visible);
  void setTaskBtnTipsVisible(bool visible);
  void setMonthSignVisible(bool visible);
  void setMonthSignBtnTipsVisible(bool visible);
  void setTimedRwBtnTipsVisible(bool visible);
  void setFreeGoldBtnTipsVisible(bool visible);
  void setJLfdVisible(bool visible);
  void setTencentVipBtnVisible(bool visible);
  void setRegAwardBtnVisible(bool visible);
  void setRegAwardBtnTipsVisible(bool visible);
  void setBroadVisible(bool visible);
  void setFirstChargeBtnVisible(bool visible);
  void setMonthCardBtnVisible(bool visible);
  void setMonthCardBtnTipsVisible(bool visible);
  void setVipDiskVisible(bool visible);
  void setFamousRankBtnVisible(bool visible);
  void setUpdateBtnVisiable(bool visible);

  void showVipDisk();
  void showWebNormalActivity();

 protected:
  explicit HallButtons(GameMain& hall) : hall_(hall) {}

 private:
  GameMain& hall_;
};
