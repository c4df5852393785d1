// The hall of the dragon nest: on the left how far the player and his dragon skills have come, on the right
// the rooms and the desks of one of them, at the bottom the windows of the dragon. A desk leads to the
// fishing room.
#pragma once

#include <memory>
#include <string>

#include "core/scene/scenes.h"
#include "hall/dragon/nest_desks.h"
#include "hall/dragon/nest_rooms.h"
#include "net/protocol/message.h"
#include "ui/base_view.h"
#include "ui/kit/button_guide.h"
#include "ui/loading_delegate.h"
#include "ui/update/update_down_load.h"

class DragonNestHall final : public BaseView, public LoadingDelegate {
 public:
  static std::shared_ptr<RunningScene> createScene();
  DragonNestHall();

  // From the window that raises them. Line 1 is the player's own level, 2 to 4 are the skills shield, clean
  // and heal.
  void updateDragonNestLevelUpInfo(int line, int level);
  void updateDragonNestUserBlood(int blood);

  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;
  void onHandle(const FishMsg& message) override;
  void updateUserInfo() override;

  void excuTask(LoadingLayer& layer) override;
  int onProgress(LoadingLayer& layer) override;

 protected:
  void onEnter() override;

 private:
  struct HallButton {
    const char *name, *sound;
    void (DragonNestHall::*action)(engine::Widget& sender);
  };
  static const HallButton kButtons[];

  void reInit();
  void initLeftSide();
  void hideForReview();
  ButtonGuide::Button guidedButton(int button) const;

  void sendGetDragonHallInfo();
  void sendGetDragonHallDeskList(int roomId, bool wait);  // behind the wait layer, or without
  void sendGetDragonUserInfo();
  void sendGetDragonBox();

  void dealPtcl(const Message& message);
  void dealDragonHall(const mtPtclDragonHall_resp& reply);
  void dealDeskList(const mtPtclSelectionDeskList_resp& reply);
  void dealDragonUserInfo(const mtPtclDragonUserInfo_resp& reply);
  void dealDragonBox(const mtPtclDragonBox_resp& reply);

  void press(engine::Widget& sender);
  void leave(engine::Widget&);
  void openLevelUp(engine::Widget&);
  void openBoxes(engine::Widget&);
  void openRanks(engine::Widget&);
  void openHelp(engine::Widget&);
  void openActivity(engine::Widget&);
  void selectRoom(engine::Widget& sender);
  void enterDesk(engine::Widget& sender);
  void enterQuickly(engine::Widget&);
  void enter(const DNDeskItem* desk);
  bool mayEnter();

  std::shared_ptr<engine::Node> layout_;  // null until everything is loaded
  std::unique_ptr<UpdateDownLoad> updater_;
  bool firstEnter_ = true, updating_ = false;
  NestRooms rooms_;
  NestDesks desks_;
  ButtonGuide guide_;
  int progress_ = 0;  // the boss reached, as a picture number
};
