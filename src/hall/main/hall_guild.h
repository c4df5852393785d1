// The guild as the hall shows it: the floating button that follows the player from here into every scene, the
// speech bubble that explains the button, and the news that he has joined or left.
#pragma once

#include <memory>

#include "net/protocol/guild.h"
#include "ui/kit/scene_view.h"

class HallGuild {
 public:
  explicit HallGuild(SceneView& view);

  void createGuildButton();  // for a player who is in a guild or strong enough for one, unless he has it

  void showGuildBtnTips(int kind);
  void updateGuildBtnTipsPos(engine::Vec2 button);
  void removeGuildBtnTips();
  void setGuildBtnTipsVisible(bool visible);

 private:
  void dealGUNoticeBc(const mtPtclGUNotice_bc& notice);

  SceneView& view_;
  std::weak_ptr<engine::Node> bubble_;
};
