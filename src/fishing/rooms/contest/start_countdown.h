// 3, 2, 1 before a contest begins. Until then nobody can touch the room.
#pragma once

#include <functional>
#include <string>
#include <utility>

#include "fishing/rooms/room_part.h"
#include "ui/kit/sub_dialog.h"

class StartCountdown : public RoomPart {
 public:
  // `sound` is heard at the end.
  explicit StartCountdown(RoomFrame& frame, std::string sound = "", std::function<void()> started = {})
      : RoomPart(frame), sound_(std::move(sound)), started_(std::move(started)) {}

  bool isOver() const { return isOver_; }

  void reset() override;
  void load() override;

 private:
  void tick();

  std::string sound_;
  std::function<void()> started_;
  SubDialog dialog_{view()};
  int left_ = 0;
  bool isOver_ = false;
};
