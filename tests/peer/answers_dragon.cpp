// The hall of the dragon nest: its rooms and desks, the player's dragon and his boxes.
#include <array>

#include "core/goods.h"
#include "net/protocol/dragon_nest.h"
#include "net/protocol/ranks.h"
#include "tests/peer/answers.h"

namespace peer {
namespace {

struct NestRoom {
  std::uint8_t id, state;             // 1 quiet, 2 busy, 3 full
  std::vector<std::uint8_t> players;  // by desk
};
const std::array kRooms{
    NestRoom{25, 1, {3, 1, 0, 4, 3, 0, 1, 2, 0}},
};

mtPtclDragonHall_resp hall(const World& world) {
  mtPtclDragonHall_resp reply{};
  reply.sResult = 1;
  reply.iGoldNum = static_cast<std::int32_t>(world.goods[kGold]);
  reply.iDiamondNum = static_cast<std::int32_t>(world.goods[kDiamond]);
  reply.usProgressName = 2;
  for (const NestRoom& room : kRooms) {
    reply.pucRoomId[reply.ucValidRoomNum] = room.id;
    reply.pucRoomState[reply.ucValidRoomNum++] = room.state;
  }
  return reply;
}

mtPtclSelectionDeskList_resp desks(int roomId) {
  constexpr int kNoSuchRoom = -122;
  mtPtclSelectionDeskList_resp reply{};
  reply.sResult = kNoSuchRoom;
  for (const NestRoom& room : kRooms) {
    if (room.id != roomId) continue;
    reply.sResult = 1;
    reply.ucRoomId = room.id;
    for (const std::uint8_t players : room.players) {
      reply.puiDeskId[reply.ucNum] = room.id * 100u + reply.ucNum;
      reply.pucUserCnt[reply.ucNum++] = players;
    }
  }
  return reply;
}

mtPtclDragonUserInfo_resp skills() {
  mtPtclDragonUserInfo_resp reply{};
  reply.sResult = 1;
  std::uint8_t level = 5;
  for (levelUpInfo& skill : reply.pkSkillInfo) {
    skill = {.usCurExp = 30,
             .usMaxExp = 100,
             .uiCurPropNum = 12,
             .uiCostPropNum = 5,
             .usResultValue = 120,
             .usCDTime = 300,
             .ucCurLevel = level};
    --level;
  }
  return reply;
}

mtPtclDragonBox_resp boxes(const World& world) {
  constexpr std::uint16_t kWoodenBox = 51, kIronBox = 52;
  mtPtclDragonBox_resp reply{};
  reply.sResult = 1;
  reply.ucBoxArg = 3;
  reply.iDiamondNum = static_cast<std::int32_t>(world.goods[kDiamond]);
  reply.ucNumBoxGoods = 2;
  reply.kBoxGoods[0] = {kWoodenBox, 2};
  reply.kBoxGoods[1] = {kIronBox, 1};
  reply.ucSockNum = 4;
  reply.pkSockInfo[0] = {.ucState = 2,
                         .ucBoxNum = 1,
                         .usBoxType = kWoodenBox,
                         .usQuickOpenCost = 20,
                         .uiLeftTimeToOpen = 90,
                         .uiSockArg = 600};
  reply.pkSockInfo[1] = {.ucState = 1};
  reply.pkSockInfo[2] = {.usUnlockCost = 50};
  reply.pkSockInfo[3] = {.usUnlockCost = 100};
  return reply;
}

}  // namespace

void answerDragonNest(GameServer& server, World& world) {
  server.on(80, [&world](Client& client, const Message&) { client.send(hall(world)); });
  server.on(81, [](Client& client, const Message& request) {
    client.send(0x8051, desks(request.as<mtPtclSelectionDeskList_invoke>().ucRoomId));
  });
  server.answer(82, skills());
  server.on(84, [&world](Client& client, const Message&) { client.send(boxes(world)); });
}

}  // namespace peer
