// The rooms of the competitions: six spaces with three tiers of stakes each. The spaces 8 to 10 match players
// who don't know each other, one space for each mode; 11 to 13 hold the rooms that players open themselves.
#pragma once

enum PkRankLevel : int { kLowStakes = 0, kMiddleStakes = 1, kHighStakes = 2 };

enum PkDzModeType : int { kDuel = 0, kPoker = 1, kKnockout = 2 };  // for two, four and eight players

namespace competition_rooms {

enum : int { kDuelSpace = 8, kPokerSpace, kKnockoutSpace, kFirstCustomSpace, kLastSpace = 13 };

// 0 for what is no competition.
int getRoomId(int space, int tier);
int getSpaceId(int roomId);
int getDzSpaceId(int mode);  // where players open rooms of this mode

// The first one for what is no competition.
PkRankLevel getRankLevel(int roomId);
PkDzModeType getModeType(int roomId);

}  // namespace competition_rooms
