// The selection rooms and their desks, at which others come and go.
#include "net/protocol/ranks.h"
#include "tests/peer/answers.h"
#include "tests/peer/listed_desks.h"

namespace peer {
namespace {

struct SelectionRoom {
  // What a player needs at least to enter: cannon level, gold and VIP level.
  std::uint8_t gunLevel;
  std::uint32_t gold;
  std::uint8_t vip, load;
};
// A room's id is kFirstBay plus its position here. rooms and desks both rely on that, so a change
// of order changes the ids.
constexpr SelectionRoom kRooms[] = {{1, 0, 0, 0}, {14, 2000, 0, 1}, {23, 50000, 2, 3}};

mtPtclSelectionInfo_resp rooms() {
  mtPtclSelectionInfo_resp reply{};
  for (const SelectionRoom& room : kRooms) {
    reply.kItem[reply.iNum] = {.ucRoomId = static_cast<std::uint8_t>(kFirstBay + reply.iNum),
                               .ucGunLevelMin = room.gunLevel,
                               .uiGoldMin = room.gold,
                               .ucVipMin = room.vip,
                               .ucSelFlagA = room.load};
    // Raised after the row is filled, since both its position and its id come from the old count.
    ++reply.iNum;
  }
  return reply;
}

mtPtclSelectionDeskList_resp desks(int roomId) {
  const int index = roomId - kFirstBay;
  // Ids on either side of the table are refused before playersAt is asked.
  if (index < 0 || index >= std::ssize(kRooms)) return {.sResult = FAIL_ROOM_NO_OPEN};
  mtPtclSelectionDeskList_resp reply{.sResult = OK, .ucRoomId = static_cast<std::uint8_t>(roomId)};
  for (const std::uint8_t players : playersAt(roomId)) {
    // The third desk of a room 12 would be 1202. Ids stay distinct between rooms as long as no
    // room has more than 100 desks.
    reply.puiDeskId[reply.ucNum] = static_cast<std::uint32_t>(roomId * 100 + reply.ucNum);
    reply.pucUserCnt[reply.ucNum] = players;
    reply.piPoolGold[reply.ucNum] = jackpotAt(reply.ucNum);
    ++reply.ucNum;
  }
  return reply;
}

}  // namespace

void answerRooms(GameServer& server, World&) {
  // Made once, as the rooms don't change; the desks are made anew for each request.
  server.answer(mtPtclSelectionInfo_invoke::kId, rooms());
  server.on(76, [](Client& client, const Message& request) {
    client.send(0x804C, desks(request.as<mtPtclSelectionDeskList_invoke>().ucRoomId));
  });
}

}  // namespace peer
