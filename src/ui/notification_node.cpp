/*
 * A button that the player can tap or drag about the screen. A touch shrinks it and may bring up a
 * hint, moving it carries the hint along, and the end of the touch decides by the distance from
 * its start whether it was a tap. Either way the button then slides to a screen edge. SceneMgr
 * remembers that place and the flags that say which hints are done with.
 */
#include "ui/notification_node.h"

#include <algorithm>

#include "core/scene/fishing_room.h"
#include "core/scene/scene_mgr.h"
#include "ui/base_view.h"

namespace {

constexpr engine::Vec2 kMiddle{568, 320};
constexpr float kTap = 10, kDrag = 30;  // how far the finger goes, in points

// What the player has done with the button, kept for each user.
enum TipFlag { kTouched = 1, kDragged = 2, kDraggedInRoom = 3 };

bool isSet(TipFlag flag) {
  return SceneMgr::getInstance().isGuildIconTips(flag);
}

void set(TipFlag flag) {
  SceneMgr::getInstance().setGuildIconTips(1, flag);
}

// The tap would take the player away from what he has to answer.
bool isHeldUp() {
  // A current view that is no BaseView counts as free.
  const auto* view = dynamic_cast<const BaseView*>(SceneMgr::getInstance().getCurView());
  return view && view->isHeldUp();
}

}  // namespace

std::shared_ptr<NotificationNode> NotificationNode::create(const std::string& picture) {
  return engine::make<NotificationNode>(picture);
}

bool NotificationNode::init(const std::string& picture) {
  if (!Sprite::init(picture)) return false;
  engine::listenInside(*this, {[this](const engine::Touch& touch) { return onTouchBegan(touch); },
                               [this](const engine::Touch& touch) { onTouchMoved(touch); },
                               [this](const engine::Touch& touch) { onTouchEnded(touch); },
                               [this](const engine::Touch& touch) { onTouchCancelled(touch); }});
  return true;
}

bool NotificationNode::onTouchBegan(const engine::Touch&) {
  setScale(0.9f);
  // Still true, so that the button can be dragged while a tap would do nothing.
  if (isHeldUp()) return true;
  auto* view = SceneMgr::getInstance().getCurView();
  // Asked before the flag below is set, so the hint comes with the first touch only.
  if (view && !isSet(kTouched) && !isSet(kDragged)) view->showGuildBtnTips(2);
  if (!isSet(kTouched)) set(kTouched);
  return true;
}

void NotificationNode::onTouchMoved(const engine::Touch& touch) {
  if (touch.start.distance(touch.position) < kTap || !isVisible()) return;
  stopActions();  // it may still be on its way to an edge
  setPosition(touch.position);
  auto& manager = SceneMgr::getInstance();
  if (auto* view = manager.getCurView()) view->updateGuildBtnTipsPos(touch.position);
  if (const auto room = manager.fishingRoom()) room->updateGuildBtnTipsPos(touch.position);
}

void NotificationNode::onTouchEnded(const engine::Touch& touch) {
  if (engine::isBlocked(*this)) return onTouchCancelled(touch);  // a window has come over it since
  const float way = touch.start.distance(touch.position);
  // Under 10 points is a tap, over 30 a drag that puts the hint away; one of 20 merely moves the
  // button.
  if (way < kTap) {
    setScale(1);
    onBtnCall();
  }
  if (way > kDrag) {
    if (isSet(kTouched) && !isSet(kDragged)) set(kDragged);
    auto& manager = SceneMgr::getInstance();
    if (auto* view = manager.getCurView()) view->removeGuildBtnTips();
    if (const auto room = manager.fishingRoom()) {
      set(kDraggedInRoom);
      room->removeGuildBtnTips();
    }
  }
  snap(touch.position);
}

void NotificationNode::onTouchCancelled(const engine::Touch& touch) {
  setScale(1);
  snap(touch.position);
}

void NotificationNode::onBtnCall() {
  if (!isHeldUp()) SceneMgr::getInstance().showGuildPop();
}

void NotificationNode::snap(engine::Vec2 point) {
  const engine::Vec2 target = calculatePosisition(point, size());
  // The target is stored before the move begins, so the remembered place is never one halfway.
  SceneMgr::getInstance().setGuildIconPosition(target);
  const bool lowerRight = point.x > kMiddle.x && point.y < kMiddle.y;
  run(engine::act::moveTo(lowerRight ? 0.25 : 0.5, target));
}

// To the nearer of the two edges of the quarter; top and bottom win when both are as near.
engine::Vec2 NotificationNode::calculatePosisition(engine::Vec2 point, engine::Size button) {
  const engine::Size screen = engine::kDesign;
  const bool left = point.x <= kMiddle.x, top = point.y >= kMiddle.y;
  const float toSide = left ? point.x : screen.width - point.x;
  // y grows upwards. On a screen of 1136 by 640, (200, 500) is 200 from the left and 140 from the
  // top, so y becomes 640; a button 80 high is then trimmed to (200, 600).
  const float toTopOrBottom = top ? screen.height - point.y : point.y;
  if (toSide < toTopOrBottom)
    point.x = left ? 0 : screen.width;
  else
    point.y = top ? screen.height : 0;
  return trimPosisition(point, button);
}

engine::Vec2 NotificationNode::trimPosisition(engine::Vec2 point, engine::Size button) {
  // Half the size is the least distance of the middle from an edge. The button must not be larger
  // than the screen, as std::clamp needs a lower bound that is not above the upper one.
  const float halfWidth = button.width / 2, halfHeight = button.height / 2;
  return {std::clamp(point.x, halfWidth, engine::kDesign.width - halfWidth),
          std::clamp(point.y, halfHeight, engine::kDesign.height - halfHeight)};
}
