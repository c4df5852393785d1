// The rules of the room strip: its cards, the rooms behind them, and whether the player may enter.
#pragma once

#include "core/player/user_data.h"
#include "ui/kit/room_entry.h"

namespace room_cards {

enum Kind : int { kBeginners, kSecond, kDeskChoice, kSeaCave, kPrix, kKinds };
inline constexpr int kNoKind = -1;
int roomOf(int kind);

// The player's cannon multiple; the lowest one without a level is 1.
int gunMultiple(int gunLevel);

// With a strong cannon the card of the beginners' room is left out: four in place of five.
int count();
// An index counts the cards that are there and may run past both ends.
int kindAt(int index, int count);
// The card to show first: the one chosen last, else that of the best room.
int firstIndex(int count);

// The highest open room whose limits the player meets.
int bestKind();
// Why the player may not enter the room of a card; empty when he may.
room_entry::Refusal refusal(int kind);
// What keeps him from the lowest open room, when there is no best one.
room_entry::Refusal lowestRefusal();

}  // namespace room_cards
