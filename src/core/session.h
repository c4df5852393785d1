// Marks that several screens share, from one login to the next. They belong to no scene.
#pragma once

#include <cstdint>
#include <set>

#include "engine/lasting.h"

// How far the player has come on his way into a fishing room: its server's address was asked for, the address
// is there, connect and connect-game are queued, connected; the room's own login follows.
enum EnterRoomProgress { kNotEntering, kAskedForAddress, kAddressKnown, kConnecting, kConnected };

struct Session {
  int g_enterRoomProgress = kNotEntering;
  // 1: the player enters the fishing scene for a contest. Commands to the desk are dropped until he is in.
  int g_norFishingToComp = 0;
  int chosenDeskId = 0;  // in the room entered last; 0: any
  // The table chosen when the player last got a seat, and the number on its sign; 0: not known.
  int seatedDeskId = 0, seatedNumber = 0;
  // Ids of activities that open by themselves no more.
  std::set<std::uint32_t> seenActivities;
  int leftRoomId = 0;           // that the player has left by himself, until he is in the next one
  int leftTorpedo = 0;          // a skill: it may still be armed at the seat that he had there
  std::int64_t leftGame = 0;    // when he has left a game that goes on without him; as Util::getTime
  int g_iNeedShowNewGuide = 0;  // 1: a new player, who is shown around
  int g_loginBreakPoint = 0;    // the last mark that the previous run of the game reached
  bool missedUpdate = false;    // at the start nobody could tell of one, or it could not be installed
};

inline Session& session() {
  return engine::lasting<Session>();
}
