// The strip of room cards in the middle of the hall:
// the player turns it and enters the room of the card in its centre.
#pragma once

#include <array>
#include <memory>

#include "ui/kit/scene_view.h"

class RoomStrip {
 public:
  explicit RoomStrip(BaseView& view);

  void initRoomItems();  // its layout, behind the hall's own
  void setVisible(bool visible);
  void brushRoomItems();        // the rooms have come; from the first time on the player may turn the strip
  void updateLimits();          // the cannon that each room asks for, and its lock
  void updateRoom28LastTime();  // the time that is left for the timed room
  void quickStart();            // enters the best room that the player may enter
  int currentCard() const { return current_; }

 private:
  void showCards();
  void updateItemInfo(int node, int listIndex);
  void updateItemAni();
  void onTouchLayout(engine::Widget& sender, int event);
  void swipe(const engine::Widget& sender);
  void released(const engine::Widget& sender);
  void onTouchMove(bool toRight);
  void onMovingItem(int wrapped);
  void onUpdateItem(int wrapped);
  void onTouchLayoutItem();
  void enter(int kind);

  BaseView& view_;
  std::shared_ptr<engine::Node> layout_;
  int count_ = 0, current_ = 0;  // cards in all, and the index of the one in the centre
  std::array<std::weak_ptr<engine::Node>, 3> nodes_;
  std::array<int, 3> places_{};  // of each node: 0 left, 1 centre, 2 right
  bool ready_ = false, moving_ = false, touchMoved_ = false;
};
