// The buttons around the room strip: which are shown, which have a red dot, and the windows that they open.
//
// A new one is a widget of the layout `GameMain.csb`, with "touch": "onTouch", and a line in the table `buttons` of
// hall_buttons.cpp, which says by the widget's name what a press does. In a row that closes up it also needs a place in
// button_places.cpp. One that not every player has is hidden by `initButtons` and shown by `dealHallButtons`. A red dot
// is the widget's child `Image_tips`.
#pragma once

#include "hall/main/button_places.h"
#include "ui/kit/scene_view.h"

class HallButtons {
 public:
  HallButtons(SceneView& view, ButtonPlaces& places);

  void initButtons();      // their first state, before anything is known
  void dealHallButtons();  // all of them, from the player state
  void dealOffers();       // those that go when the player has bought something

  void setActivityBtnVisible(bool visible) { show("Image_activity", visible); }
  void setActivityBtnTipsVisible(bool visible) { showDot("Image_activity", visible); }
  void setBagBtnVisible(bool visible) { show("Image_bag", visible); }
  void setMailBtnVisible(bool visible) { show("Image_btn_mail", visible); }
  void setMailBtnTipsVisible(bool visible) { showDot("Image_btn_mail", visible); }
  void setRankListVisible(bool visible) { show("Image_rank", visible); }
  void setFsMeltBtnVisible(bool visible) { show("Image_fsmelt", visible); }
  void setFsMeltBtnTipsVisible(bool visible) { showDot("Image_fsmelt", visible); }
  static bool judgeFsMeltBtnTipsVisible();  // the player has what the next cannon level asks for
  void setAppStorePJBtnVisible(bool visible) { show("Image_appstorepj", visible); }
  void setRegAwardBtnVisible(bool visible) { show("Image_RegAward", visible); }
  void setRegAwardBtnTipsVisible(bool visible) { showDot("Image_RegAward", visible); }
  void setBroadVisible(bool visible) { show("Image_broad", visible); }
  void setFirstChargeBtnVisible(bool visible) { show("Image_firstcharge", visible); }
  void setMonthCardBtnVisible(bool visible) { show("Panel_noblegift", visible); }
  void setMonthCardBtnTipsVisible(bool visible) { showDot("Panel_noblegift", visible); }
  void setVipDiskVisible(bool visible) { show("Image_Vipdisk", visible); }
  void setFamousRankBtnVisible(bool visible) { show("Image_Famous", visible); }
  void setTencentVipBtnVisible(bool visible) { show("Image_TencentV", visible); }

  // In the drawer: seen only while that is open. Their dots show on the drawer's own button too.
  void setMonthSignVisible(bool visible) { show("Image_MonthSign", visible && places_.isDrawerOpen()); }
  void setMonthSignBtnTipsVisible(bool visible);
  void setTimedRwBtnTipsVisible(bool visible);
  void setInviteBtnVisible(bool visible) { show("Image_invite", visible && places_.isDrawerOpen()); }
  void setFreeGoldBtnTipsVisible(bool visible) { showDot("Image_FreeGold", visible); }

  // Layouts may still have these buttons; the hall shows none of them, whatever is asked.
  void setExcFeeBtnVisible(bool) { show("Image_exc_fee", false); }
  void setExcFeeBtnTipsVisible(bool visible) { showDot("Image_exc_fee", visible); }
  void setIdentifyVisible(bool) { show("NodeIdentify", false); }
  void setTaskVisible(bool) { show("Image_task", false); }
  void setTaskBtnTipsVisible(bool visible) { showDot("Image_task", visible); }
  void setJLfdVisible(bool) { show("Panel_JLfd", false); }
  void setUpdateBtnVisiable(bool) { show("Image_update", false); }

 private:
  void mailArrived();
  void dealDots();
  void startEffects();
  void show(const std::string& button, bool visible);
  void showDot(const std::string& button, bool visible);
  bool hasDot(const std::string& button) const;

  SceneView& view_;
  ButtonPlaces& places_;
};
