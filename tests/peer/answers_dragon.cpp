// The hall of the dragon nest: its rooms and desks, the player's dragon and his boxes.
#include <algorithm>
#include <array>
#include <chrono>
#include <memory>
#include <utility>

#include "core/field_text.h"
#include "core/goods.h"
#include "net/protocol/dragon_nest.h"
#include "net/protocol/ranks.h"
#include "tests/peer/answers.h"
#include "tests/peer/others.h"

namespace peer {
namespace {

mtPtclDragonHall_resp hall(const World& world) {
  mtPtclDragonHall_resp reply{};
  reply.sResult = OK;
  reply.iGoldNum = static_cast<std::int32_t>(world.goods[kGold]);
  reply.iDiamondNum = static_cast<std::int32_t>(world.goods[kDiamond]);
  reply.usProgressName = 2;
  constexpr std::uint8_t kQuiet = 1;
  reply.pucRoomId[reply.ucValidRoomNum] = kNestRoom;
  reply.pucRoomState[reply.ucValidRoomNum++] = kQuiet;
  return reply;
}

mtPtclSelectionDeskList_resp desks(int roomId) {
  if (roomId != kNestRoom) return {.sResult = FAIL_ROOM_NO_OPEN};
  mtPtclSelectionDeskList_resp reply{.sResult = OK, .ucRoomId = kNestRoom};
  for (const std::uint8_t players : kNestPlayers) {
    reply.puiDeskId[reply.ucNum] = kNestRoom * 100u + reply.ucNum;
    reply.pucUserCnt[reply.ucNum++] = players;
  }
  return reply;
}

mtPtclDragonUserInfo_resp linesOf(const Dragon& dragon) {
  mtPtclDragonUserInfo_resp reply{.sResult = OK, .pkSkillInfo = {dragon.life}};
  std::ranges::copy(dragon.skills, reply.pkSkillInfo + 1);
  return reply;
}

// Each step costs books, and after some of them comes a new level.
mtPtclDragonUserLevelup_resp raise(Dragon& dragon, int number) {
  constexpr std::uint16_t kGain = 4;  // the number of its picture; each stands for ten
  constexpr std::uint8_t kHighest = 10;
  constexpr std::uint16_t kMore[] = {10, 10, 0, 5}, kShorter = 5;
  if (number < 1 || number > std::ssize(kMore)) return {.sResult = FAIL_SYSTEM};
  const auto place = static_cast<std::size_t>(number - 1);
  levelUpInfo& line = place == 0 ? dragon.life : dragon.skills[place - 1];
  if (line.ucLvlMax || line.uiCurPropNum < line.uiCostPropNum) return {.sResult = FAIL_GOODS_NOT_ENOUGH};
  line.uiCurPropNum -= line.uiCostPropNum;
  line.usCurExp += kGain * 10;
  if (line.usCurExp >= line.usMaxExp) {
    line.usCurExp -= line.usMaxExp;
    line.usResultValue += kMore[place];
    if (line.usCDTime) line.usCDTime -= kShorter;
    line.ucLvlMax = ++line.ucCurLevel == kHighest;
  }
  return {.sResult = OK,
          .usLevelUpType = static_cast<std::uint16_t>(number),
          .usLevelUpArg = kGain,
          .kSkillInfo = line};
}

// The boxes are goods; those in a socket open when their time is over, or for diamonds.
class Boxes {
 public:
  explicit Boxes(World& world) : world_(world) {
    world_.goods[kFirstBox] = 2;
    world_.goods[kFirstBox + 1] = 1;
    sockets_[0] = {
        .isOpen = true, .box = kFirstBox, .end = Clock::now() + std::chrono::seconds(kSecondsToOpen)};
    sockets_[1] = {.isOpen = true};
    sockets_[2].price = 50;
    sockets_[3].price = 100;
  }

  mtPtclDragonBox_resp all() const {
    mtPtclDragonBox_resp reply{.sResult = OK, .ucBoxArg = quickOpensLeft_, .iDiamondNum = diamonds()};
    for (std::uint16_t box = kFirstBox; box < kFirstBox + kKinds; ++box)
      reply.kBoxGoods[reply.ucNumBoxGoods++] = {box, world_.goods[box]};
    for (const Socket& socket : sockets_) {
      const auto kind = static_cast<std::uint32_t>(socket.box - kFirstBox + 1);
      reply.pkSockInfo[reply.ucSockNum++] = {.ucState = socket.isOpen,
                                             .ucBoxNum = socket.box != 0,
                                             .usBoxType = socket.box,
                                             .usUnlockCost = socket.price,
                                             .usQuickOpenCost = kQuickPrice,
                                             .uiLeftTimeToOpen = socket.secondsLeft(),
                                             .uiSockArg = socket.box ? kind * kSecondsToOpen : 0};
    }
    return reply;
  }

  mtPtclDragonBoxOpen_resp open(const mtPtclDragonBoxOpen_invoke& request) {
    Socket* const socket = at(request.ucSockId);
    if (!socket || !socket->box) return {.sResult = FAIL_SOCKID_EMPTY};
    if (!request.ucQuickOpen && socket->secondsLeft() > 0) return {.sResult = FAIL_SOCK_OPEN_NEED_TIME};
    if (request.ucQuickOpen) {
      if (quickOpensLeft_ == 0) return {.sResult = FAIL_QUICK_OPEN_NO_TIMES};
      if (world_.goods[kDiamond] < kQuickPrice) return {.sResult = FAIL_DIAMOND_NOT_ENOUGH};
      world_.goods[kDiamond] -= kQuickPrice;
      --quickOpensLeft_;
    }
    const auto kind = static_cast<std::uint32_t>(socket->box - kFirstBox + 1);
    mtPtclDragonBoxOpen_resp reply{.sResult = OK,
                                   .ucOpenArgB = quickOpensLeft_,
                                   .ucSockId = request.ucSockId,
                                   .ucBoxNum = 1,
                                   .usBoxType = std::exchange(socket->box, std::uint16_t{0})};
    for (const mtGoodsVal& goods : {mtGoodsVal{kGold, 2000 * kind}, {3, kind}, {8, 2 * kind}}) {
      world_.goods[goods.usType] += goods.uiNum;
      reply.pkGoodsList[reply.sGoodsNum++] = {static_cast<std::int16_t>(goods.usType),
                                              static_cast<std::int32_t>(goods.uiNum)};
    }
    reply.iDiamondNum = diamonds();
    return reply;
  }

  mtPtclDragonBoxAddtoSock_resp put(const mtPtclDragonBoxAddtoSock_invoke& request) {
    Socket* const socket = at(request.ucSockId);
    if (!socket || !socket->isOpen || socket->box) return {.sResult = FAIL_SOCKID_NOT_EMPTY};
    if (request.usBoxType < kFirstBox || request.usBoxType >= kFirstBox + kKinds ||
        world_.goods[request.usBoxType] == 0)
      return {.sResult = FAIL_BOX_TYPE};
    --world_.goods[request.usBoxType];
    const auto seconds = (request.usBoxType - kFirstBox + 1u) * kSecondsToOpen;
    socket->box = request.usBoxType;
    socket->end = Clock::now() + std::chrono::seconds(seconds);
    return {.sResult = OK,
            .usBoxType = request.usBoxType,
            .ucSockId = request.ucSockId,
            .ucBoxNum = 1,
            .usSockArg = kQuickPrice,
            .iLeftTime = seconds};
  }

  mtPtclDragonBoxBuy_resp unlock(int id) {
    Socket* const socket = at(id);
    if (!socket || socket->isOpen) return {.sResult = FAIL_SYSTEM};
    if (world_.goods[kDiamond] < socket->price) return {.sResult = FAIL_DIAMOND_NOT_ENOUGH};
    world_.goods[kDiamond] -= socket->price;
    socket->isOpen = true;
    return {.sResult = OK, .ucSockId = static_cast<std::uint8_t>(id), .iDiamondNum = diamonds()};
  }

 private:
  using Clock = std::chrono::steady_clock;
  static constexpr std::uint16_t kFirstBox = 51, kKinds = 5, kQuickPrice = 20;
  static constexpr std::uint32_t kSecondsToOpen = 90;

  struct Socket {
    bool isOpen = false;
    std::uint16_t price = 0, box = 0;
    Clock::time_point end;

    std::uint32_t secondsLeft() const {
      const auto left = std::chrono::ceil<std::chrono::seconds>(end - Clock::now()).count();
      return box && left > 0 ? static_cast<std::uint32_t>(left) : 0;
    }
  };

  Socket* at(int id) {
    return id >= 1 && id <= std::ssize(sockets_) ? &sockets_[static_cast<std::size_t>(id - 1)] : nullptr;
  }
  std::int32_t diamonds() const { return static_cast<std::int32_t>(world_.goods[kDiamond]); }

  World& world_;
  std::array<Socket, 4> sockets_;
  std::uint8_t quickOpensLeft_ = 3;
};

mtPtclGetDragonRank_resp ranking() {
  constexpr std::uint8_t kPlaces = 20;
  mtPtclGetDragonRank_resp reply{.sResult = OK, .ucNumItem = kPlaces};
  for (std::uint8_t i = 0; i < kPlaces; ++i) {
    const std::uint8_t level = 30 - i;
    reply.kRankItem[i] = {.ucRank = static_cast<std::uint8_t>(i + 1),
                          .ucRankArg = level,
                          .ucShileLevel = static_cast<std::uint8_t>(level / 2),
                          .ucCleanLevel = static_cast<std::uint8_t>(level / 3),
                          .ucHealLevel = static_cast<std::uint8_t>(level / 4),
                          .ucVipLevel = other(i).vipLevel,
                          .usProgressName = static_cast<std::int16_t>(5 - i / 4)};
    putText(reply.kRankItem[i].pcNickName, other(i).name);
  }
  return reply;
}

}  // namespace

void answerDragonNest(GameServer& server, World& world) {
  server.on(80, [&world](Client& client, const Message&) { client.send(hall(world)); });
  server.on(81, [](Client& client, const Message& request) {
    client.send(0x8051, desks(request.as<mtPtclSelectionDeskList_invoke>().ucRoomId));
  });
  server.on<mtPtclDragonUserInfo_invoke>(
      [&world](Client& client, const auto&) { client.send(linesOf(world.dragon)); });
  server.on<mtPtclDragonUserLevelup_invoke>([&world](Client& client, const auto& request) {
    client.send(raise(world.dragon, request.usLevelUpType));
  });
  const auto boxes = std::make_shared<Boxes>(world);
  server.on<mtPtclDragonBox_invoke>([boxes](Client& client, const auto&) { client.send(boxes->all()); });
  server.on<mtPtclDragonBoxOpen_invoke>(
      [boxes](Client& client, const auto& request) { client.send(boxes->open(request)); });
  server.on<mtPtclDragonBoxAddtoSock_invoke>(
      [boxes](Client& client, const auto& request) { client.send(boxes->put(request)); });
  server.on<mtPtclDragonBoxBuy_invoke>(
      [boxes](Client& client, const auto& request) { client.send(boxes->unlock(request.ucSockId)); });
  server.on(Request::dragonRank, [](Client& client, const Message&) { client.send(ranking()); });
}

}  // namespace peer
