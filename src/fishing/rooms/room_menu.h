// The menu at the right edge and the buttons that lead to shops, competitions and rewards.
#pragma once

#include "fishing/rooms/room_part.h"
#include "ui/kit/sub_dialog.h"

class RoomMenu : public RoomPart {
 public:
  explicit RoomMenu(RoomFrame& frame);

  bool isOpen() const { return isOpen_; }
  void popMenuTips();  // out or back in; by itself it goes back after some seconds
  void setTimeGiftTimer(int seconds);
  void setRegAwardBtnTipsVisible(bool visible);

  void showPrix();
  void showQuick();
  // Which competition, and when it is open; a tap beside the board closes it.
  void showCompScene();
  void closeCompScene() { picker_.close(); }

  void reset() override { isOpen_ = false; }
  void build(engine::Node& layout) override;
  void brush() override;

 protected:
  virtual void updateMenuBtnVisible();  // which of the buttons this kind of room has

 private:
  void fold();

  bool isOpen_ = false;
  SubDialog picker_{view()};
};
