// What the hall refresh tells goes into the player state here; nothing of it is shown.
#pragma once

#include <string>

#include "net/protocol/hall.h"

// While the store reviews the game, some things are left out and up to three side games are open; `vtid`
// chooses them.
void changeForReview(mtPtclHallRefresh_resp& reply, const std::string& vtid);
void openLitterGameInIOS(mtPtclHallRefresh_resp& reply, int game);

void HallRefresh_dataReset(const mtPtclHallRefresh_resp& reply);
void HallRefresh_setRoomdata(const mtPtclHallRefresh_resp& reply);
