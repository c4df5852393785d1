// The end of a contest, and the way into the next one.
#pragma once

#include "fishing/rooms/room_part.h"
#include "net/protocol/common.h"

namespace match_end {

// The cannon falls silent, and all that the player has won is shown.
void stopPlay(Room& room);
// The same, and the sea is empty: the server has closed the desk, and the room hears nothing more.
void closeDesk(RoomFrame& frame);

// Whether the player can pay the next contest, and may still enter one today; else he is told what he lacks.
bool isHasNextCost(BaseView& view, const mtGoodsVal& cost);
bool isHasRoomEnetrCnt(BaseView& view);
void enterNext(Room& room, int roomId);
// On the button that pays it; whole tens of thousands as such.
void showCost(engine::Node* button, const mtGoodsVal& cost);

// Results don't show everything at once.
void showAfter(engine::Node* node, double seconds);

}  // namespace match_end
