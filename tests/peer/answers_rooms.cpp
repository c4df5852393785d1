// The selection rooms and their desks, at which others come and go.
#include <array>

#include "net/protocol/ranks.h"
#include "tests/peer/answers.h"

namespace peer {
namespace {

constexpr int kFirstRoom = 22, kDesks = 11;

struct SelectionRoom {
  std::uint8_t gunLevel;
  std::uint32_t gold;
  std::uint8_t vip, load;
  std::array<std::uint8_t, kDesks> players;
};
constexpr SelectionRoom kRooms[] = {{1, 0, 0, 0, {1, 0, 4, 2, 3, 0, 1, 2, 0, 0, 3}},
                                    {14, 2000, 0, 1, {3, 4, 2, 4, 3, 1, 0, 4, 2, 3, 1}},
                                    {23, 50000, 2, 3, {4, 4, 4, 4, 4, 4, 4, 4, 4, 4, 4}}};

mtPtclSelectionInfo_resp rooms() {
  mtPtclSelectionInfo_resp reply{};
  for (const SelectionRoom& room : kRooms) {
    reply.kItem[reply.iNum] = {.ucRoomId = static_cast<std::uint8_t>(kFirstRoom + reply.iNum),
                               .ucGunLevelMin = room.gunLevel,
                               .uiGoldMin = room.gold,
                               .ucVipMin = room.vip,
                               .ucSelFlagA = room.load};
    ++reply.iNum;
  }
  return reply;
}

mtPtclSelectionDeskList_resp desks(int roomId) {
  const int index = roomId - kFirstRoom;
  if (index < 0 || index >= std::ssize(kRooms)) return {.sResult = FAIL_ROOM_NO_OPEN};
  mtPtclSelectionDeskList_resp reply{.sResult = OK, .ucRoomId = static_cast<std::uint8_t>(roomId)};
  for (const std::uint8_t players : kRooms[index].players) {
    reply.puiDeskId[reply.ucNum] = static_cast<std::uint32_t>(roomId * 100 + reply.ucNum);
    reply.pucUserCnt[reply.ucNum] = players;
    reply.piPoolGold[reply.ucNum] = 12'000 + 7'300 * reply.ucNum % 50'000;
    ++reply.ucNum;
  }
  return reply;
}

}  // namespace

void answerRooms(GameServer& server, World&) {
  server.answer(mtPtclSelectionInfo_invoke::kId, rooms());
  server.on(76, [](Client& client, const Message& request) {
    client.send(0x804C, desks(request.as<mtPtclSelectionDeskList_invoke>().ucRoomId));
  });
}

}  // namespace peer
