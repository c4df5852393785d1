// A new player is shown around, one thing after another.
#pragma once

#include <array>

#include "fishing/rooms/room_part.h"

class RoomGuides : public RoomPart {
 public:
  explicit RoomGuides(RoomFrame& frame) : RoomPart(frame) {}

  void setNewGuideEnable(int guide, int on);  // there is something to show for it, or no longer
  void checkShowNewGuide();                   // from now on

  void reset() override { guides_ = {}; }

 private:
  struct Guide {
    bool isEnabled = false, isShown = false;
  };
  void showNext();

  std::array<Guide, 4> guides_;
};
