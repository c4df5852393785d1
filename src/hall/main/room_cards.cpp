/*
 * Turns card indices into kinds of room and kinds into server room numbers, and checks the
 * player's data against each room's limits. Nothing is stored here: each call reads UserData
 * afresh, so an answer holds only until the player's data change.
 */
#include "hall/main/room_cards.h"

#include <algorithm>

#include "core/tables/fish_data.h"
#include "core/texts.h"

namespace room_cards {
namespace {

constexpr int kRooms[kKinds] = {1, 2, 3, 28, 11};
constexpr int kStrongCannon = 100;  // multiple
constexpr int kClosed = 122;        // result of the server for a room that is not open

mtRoomInfo listed(int kind) {
  return UserData::getInstance().getRoomInfoByRoomId(roomOf(kind));
}

bool isOpen(int kind) {
  return listed(kind).ucIsOpen != 0;
}

room_entry::Refusal checkLimits(const mtRoomInfo& room) {
  return room_entry::check({room.uiGoldMin, room.ucGunLevelMin});
}

bool hasTimeFor(int kind) {
  return kind != kSeaCave || UserData::getInstance().room28Seconds > 0;
}

// A maximum of 0 means no upper limit; a level equal to the maximum is already too strong.
bool isTooStrong(int kind, const mtRoomInfo& room) {
  return kind == kBeginners && room.ucGunLevelMax != 0 &&
         UserData::getInstance().gunLevel >= room.ucGunLevelMax;
}

}  // namespace

int roomOf(int kind) {
  return kRooms[kind];
}

int gunMultiple(int gunLevel) {
  return FishData::getInstance().getCannonMuliInfo(gunLevel).GOLD_VALE;
}

int count() {
  return gunMultiple(UserData::getInstance().gunLevel) >= kStrongCannon ? kKinds - 1 : kKinds;
}

// The inner sum brings a negative index into range, and the shift skips the beginners' card when
// there are four. With count 4, index -1 becomes 3 and then 3 - 4 + 5 = 4, kPrix; index 0 gives 1,
// kSecond.
int kindAt(int index, int count) {
  return (index % count + count) % count - count + kKinds;
}

// The clamp catches a stored index that is too high after the strip has shrunk to four cards, and
// the -1 of kNoKind.
int firstIndex(int count) {
  const int last = UserData::getInstance().lastRoomCard;
  return std::clamp(last >= 0 ? last : bestKind() - kKinds + count, 0, count - 1);
}

int bestKind() {
  for (int kind = kSeaCave; kind >= kBeginners; --kind)
    if (isOpen(kind) && hasTimeFor(kind) && !checkLimits(listed(kind))) return kind;
  return kNoKind;
}

room_entry::Refusal refusal(int kind) {
  const mtRoomInfo room = listed(kind);
  if (isTooStrong(kind, room)) return {texts::get("LROOM_ERR_3")};
  if (!room.ucIsOpen) return {texts::failure(kClosed)};
  if (const auto lacking = checkLimits(room)) return lacking;
  return hasTimeFor(kind) ? room_entry::Refusal{} : room_entry::Refusal{texts::get("LOGIN_ROOM_TIPS_TIME")};
}

// The search stops at kSeaCave even if that is closed too; then refusal() gives the reason. For an
// open room the missing limits come first, before any other reason.
room_entry::Refusal lowestRefusal() {
  int kind = kBeginners;
  while (kind < kSeaCave && !isOpen(kind)) ++kind;
  const auto lacking = isOpen(kind) ? checkLimits(listed(kind)) : room_entry::Refusal{};
  return lacking ? lacking : refusal(kind);
}

}  // namespace room_cards
