// The floating guild button. A view has one of its own in its scene; this part brings it along from scene to
// scene and remembers where the player has put it.
#pragma once

#include <memory>
#include <string>

#include "engine/node.h"

class Screen;

class GuildButton {
 public:
  explicit GuildButton(Screen& screen) : screen_(screen) {}

  void setNotificationNode(std::shared_ptr<engine::Node> node);
  engine::Node* getNotificationNode() const { return node_.lock().get(); }
  void setNotificationNodeVisible(bool visible);
  void resumeNotificationGuildIcon();
  void checkGuildIconVisible();  // every frame

  void setGuildIconPosition(engine::Vec2 position);
  engine::Vec2 getGuildIconPosition() const;
  void setGuildIconTips(int value, int kind);
  int isGuildIconTips(int kind) const;

  void showGuildPop();

 private:
  Screen& screen_;
  std::weak_ptr<engine::Node> node_;
  bool installed_ = false;  // also while a scene changes and the node is gone with the old one
};
