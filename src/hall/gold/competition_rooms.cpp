/*
 * Derives room ids, spaces, tiers and modes from one another by arithmetic alone: the ids 30 to 47
 * run through the spaces in order, three tiers to each.
 */
#include "hall/gold/competition_rooms.h"

namespace competition_rooms {
namespace {

constexpr int kFirstRoom = 30, kLastRoom = 47, kTiers = 3, kModes = 3;

bool isCompetition(int roomId) {
  return roomId >= kFirstRoom && roomId <= kLastRoom;
}

}  // namespace

int getRoomId(int space, int tier) {
  const bool exists = space >= kDuelSpace && space <= kLastSpace && tier >= 0 && tier < kTiers;
  return exists ? kFirstRoom + kTiers * (space - kDuelSpace) + tier : 0;
}

int getSpaceId(int roomId) {
  return isCompetition(roomId) ? kDuelSpace + (roomId - kFirstRoom) / kTiers : 0;
}

int getDzSpaceId(int mode) {
  return mode >= 0 && mode < kModes ? kFirstCustomSpace + mode : 0;
}

PkRankLevel getRankLevel(int roomId) {
  return isCompetition(roomId) ? static_cast<PkRankLevel>((roomId - kFirstRoom) % kTiers) : kLowStakes;
}

PkDzModeType getModeType(int roomId) {
  // Room 43 is 13 past the first: 13 / 3 = 4 makes it space 12, and 4 % 3 = 1 is kPoker.
  return isCompetition(roomId) ? static_cast<PkDzModeType>((roomId - kFirstRoom) / kTiers % kModes) : kDuel;
}

}  // namespace competition_rooms
