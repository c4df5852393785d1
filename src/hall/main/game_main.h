// The main hall: the scene that a player reaches after the login and to which every room and side game
// returns. This class loads and builds it and watches its connection; the rest is done by the parts that it
// is made of, which reach each other through it.
#pragma once

#include <memory>
#include <string>

#include "core/scene/scenes.h"
#include "core/scene/window_names.h"
#include "hall/main/arrival.h"
#include "hall/main/hall_buttons.h"
#include "hall/main/hall_doors.h"
#include "hall/main/hall_messages.h"
#include "hall/main/hall_tips.h"
#include "hall/main/room_strip.h"
#include "ui/base_view.h"
#include "ui/kit/loading_chain.h"
#include "ui/loading_delegate.h"

class GameMain final : public BaseView,
                       public LoadingDelegate,
                       public Arrival,
                       public RoomStrip,
                       public HallDoors,
                       public HallButtons,
                       public HallTips,
                       public HallMessages {
 public:
  static std::shared_ptr<RunningScene> createScene();
  static GameMain* current();  // null while another scene is running
  GameMain();
  bool init() override;

  // Null until the pictures are loaded; whoever hears a message before that has nothing to show it on.
  engine::Node* mainLayout() const { return mainLayout_.get(); }      // buttons and top bar
  engine::Node* middleLayout() const { return middleLayout_.get(); }  // room strip
  // Full-screen windows hide both as long as they cover the hall.
  void setMainCcsNodeVisible(bool visible);
  // Opens a window of the table below the loading layer, where it waits until that closes. False when there
  // is no such window.
  bool openUnderLoad(windows::Name<> window);

  void startScheduleDisconnect();  // a player who does nothing for five minutes gives his connection up
  void showMainBackLogin();

  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;
  void onHandle(const FishMsg& message) override;
  void updateUserInfo() override;
  void onNetStateChange(int state) override;
  void showPop(const Pop& pop, bool popIn = true, bool dim = true, int opacity = 0) override;
  void showGuildBtnTips(int kind) override { HallTips::showGuildBtnTips(kind); }
  void updateGuildBtnTipsPos(engine::Vec2 button) override { HallTips::updateGuildBtnTipsPos(button); }
  void removeGuildBtnTips() override { HallTips::removeGuildBtnTips(); }
  void setGuildBtnTipsVisible(bool visible) override { HallTips::setGuildBtnTipsVisible(visible); }

  void excuTask(LoadingLayer& layer) override;
  int onProgress(LoadingLayer& layer) override;

 protected:
  void onEnter() override;

 private:
  void showLoadingLayer();
  void loadArmatureEnd();
  void reInit();
  void addSea();
  std::shared_ptr<engine::Node> addLayout(int resourceId);
  void onKeyPressed(engine::Key key);
  void checkIdle();
  void giveUpConnection();
  void backToLogin();

  LoadingChain loading_;
  std::shared_ptr<engine::Node> mainLayout_, middleLayout_;
  bool firstEnter_ = true, underLoad_ = false;
  int64_t idleSince_ = 0;  // microseconds
};
