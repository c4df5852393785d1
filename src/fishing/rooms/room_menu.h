// The menu at the right edge and the buttons that lead to shops, competitions and rewards.
#pragma once

#include <functional>

#include "fishing/rooms/room_part.h"

class RoomMenu : public RoomPart {
 public:
  explicit RoomMenu(RoomFrame& frame);

  void popMenuTips();  // out or back in; by itself it goes back after some seconds
  void setTimeGiftTimer(int seconds);
  void setRegAwardBtnTipsVisible(bool visible);

  void reset() override { isOpen_ = false; }
  void build(engine::Node& layout) override;
  void brush() override;

 protected:
  virtual void updateMenuBtnVisible();  // which of the buttons this kind of room has

 private:
  void fold();
  void leaveTo(const std::function<void()>& competition);

  bool isOpen_ = false;
};
