/*
 * Leads from a number to a window, the shop or a fishing room. open() tries the table first, then
 * the shop, then the range of rooms; the numbers of the three do not overlap, so at most one of
 * them acts.
 */
#include "popups/items/pages/numbered_windows.h"

#include <algorithm>
#include <iterator>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "ui/kit/room_entry.h"

namespace numbered_windows {
namespace {

struct Numbered {
  int number;
  windows::Name<> window;
};
constexpr Numbered kWindows[] = {
    {1, windows::kMailShow}, {3, windows::kPopBag},      {5, windows::kPopExchange},
    {8, windows::kPopMelt},  {10, windows::kPopTzsInfo}, {13, windows::kVipPop},
};
// Rooms are counted from 14: number 15 is room 1, 17 is room 3, and 18 does nothing.
constexpr int kShop = 11, kBeforeRooms = 14, kLastRoom = 3;

void enterRoom(int roomId) {
  const mtRoomInfo room = UserData::getInstance().getRoomInfoByRoomId(roomId);
  // An entry that does not carry the requested id is not taken for the room.
  const bool isThere = room.ucRoomId == roomId;
  // A result of check() that counts as true means that the player may not enter.
  if (isThere && !room_entry::check({.gold = room.uiGoldMin, .gunLevel = room.ucGunLevelMin}))
    SceneMgr::getInstance().enterRoom(roomId);
}

}  // namespace

void open(int number) {
  const auto* const found = std::ranges::find(kWindows, number, &Numbered::number);
  if (found != std::end(kWindows)) windows::open(found->window);
  if (number == kShop) SceneMgr::getInstance().popBaseViewBuy();
  if (number > kBeforeRooms && number <= kBeforeRooms + kLastRoom) enterRoom(number - kBeforeRooms);
}

}  // namespace numbered_windows
