// The hall of the dragon nest: on the left how far the player and his dragon skills have come, on the right
// the rooms and the desks of one of them, at the bottom the windows of the dragon. A desk leads to the
// fishing room.
#pragma once

#include <memory>

#include "hall/dragon/nest_desks.h"
#include "hall/dragon/nest_player.h"
#include "hall/dragon/nest_rooms.h"
#include "ui/kit/button_guide.h"
#include "ui/kit/scene_view.h"

class DragonNestHall final : public SceneView {
 public:
  static std::shared_ptr<RunningScene> createScene();
  DragonNestHall();

  NestPlayer& player() { return player_; }  // for the window that raises his skills

  void onPress(engine::Widget& sender) override;
  void onHandle(const FishMsg& message) override;
  void updateUserInfo() override;

 private:
  bool needsUpdate() const override;
  void reInit() override;
  void addButtons();
  void hideForReview();
  ButtonGuide::Button guidedButton(int button) const;

  void sendGetDragonHallInfo();
  void dealDragonHall(const mtPtclDragonHall_resp& reply);
  void playNow();
  void sendGetDragonBox();
  void dealDragonBox(const mtPtclDragonBox_resp& reply);
  void leave();

  NestPlayer player_{*this};
  NestDesks desks_;
  NestRooms rooms_{*this, desks_};
  ButtonGuide guide_;
  bool isClosed_ = false;  // the server has no room
};
