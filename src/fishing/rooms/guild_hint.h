// The bubble that points at the floating guild button, until the player has used it.
#pragma once

#include "fishing/rooms/room_part.h"

class GuildHint : public RoomPart {
 public:
  explicit GuildHint(RoomFrame& frame) : RoomPart(frame) {}

  void updateGuildBtnTipsPos(engine::Vec2 button);
  void removeGuildBtnTips();

  void build(engine::Node& layout) override;
};
