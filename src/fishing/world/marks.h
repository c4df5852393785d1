// Counters that the sea and the room around it share. They belong to no scene; entering a room clears them.
#pragma once

struct WorldMarks {
  int g_CountSelfFishingGoldCnt = 0;  // own catches whose coins have not started yet
  int g_CountSelfGoldAnimation = 0;   // own showers of coins that are alive
  int g_CountSelfClownGoldCnt = 0;    // own wins that a show still holds back: a clown boss's, a wheel's
  int g_PaoIsLevelUpGivenGold =
      0;                      // 1: the coins for a new cannon level are landing; the server's gold waits
  int g_EnterRoomInitUI = 0;  // full states of the sea since the room's login
};
WorldMarks& worldMarks();
