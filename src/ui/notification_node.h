// The floating guild button: dragged anywhere, it moves to the nearest edge and stays there for this user.
#pragma once

#include <memory>
#include <string>

#include "engine/sprite.h"
#include "engine/touch.h"

class NotificationNode : public engine::Sprite {
 public:
  static std::shared_ptr<NotificationNode> create(const std::string& picture);
  bool init(const std::string& picture);

  // Where a button of this size comes to rest when it is let go at `point`.
  static engine::Vec2 calculatePosisition(engine::Vec2 point, engine::Size button);
  // The nearest place where the whole button is on the screen.
  static engine::Vec2 trimPosisition(engine::Vec2 point, engine::Size button);

 private:
  bool onTouchBegan(const engine::Touch& touch);
  void onTouchMoved(const engine::Touch& touch);
  void onTouchEnded(const engine::Touch& touch);
  void onTouchCancelled(const engine::Touch& touch);
  void onBtnCall();
  void snap(engine::Vec2 point);
};
