// Marks that several screens share, from one login to the next. They belong to no scene.
#pragma once

#include "engine/lasting.h"

struct Session {
  // On the way into a fishing room: 0 none, 1 its server's address was asked for, 2 the address is there,
  // 3 connect and connect-game are queued, 4 connected; the room's own login follows.
  int g_enterRoomProgress = 0;
  // 1: the player enters the fishing scene for a contest. Commands to the desk are dropped until he is in.
  int g_norFishingToComp = 0;
  int g_iNeedShowNewGuide = 0;  // 1: a new player, who is shown around
  int g_loginBreakPoint = 0;    // the last mark that the previous run of the game reached
};

inline Session& session() {
  return engine::lasting<Session>();
}
