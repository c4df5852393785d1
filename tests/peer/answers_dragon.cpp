// The hall of the dragon nest: its rooms and desks, the player's dragon and his boxes.
#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "core/field_text.h"
#include "core/goods.h"
#include "core/random.h"
#include "engine/clock.h"
#include "net/protocol/dragon_nest.h"
#include "net/protocol/ranks.h"
#include "tests/peer/answers.h"
#include "tests/peer/listed_desks.h"
#include "tests/peer/of_each.h"
#include "tests/peer/others.h"

namespace peer {
namespace {

mtPtclDragonHall_resp hall(const World& world) {
  mtPtclDragonHall_resp reply{};
  reply.sResult = OK;
  reply.iGoldNum = world.owned(kGold);
  reply.iDiamondNum = world.owned(kDiamond);
  reply.usProgressName = static_cast<std::uint16_t>(world.greatestDragon);
  constexpr std::uint8_t kQuiet = 1;
  // ucValidRoomNum is the index into both arrays and goes up with the second, so the order of
  // these two lines counts.
  reply.pucRoomId[reply.ucValidRoomNum] = kNestRoom;
  reply.pucRoomState[reply.ucValidRoomNum++] = kQuiet;
  return reply;
}

// Desks are numbered from a hundred times the room's number on, in the order of playersAt(). ucNum
// is index and count at once and goes up when both arrays have been filled.
mtPtclSelectionDeskList_resp desks(int roomId) {
  if (roomId != kNestRoom) return {.sResult = FAIL_ROOM_NO_OPEN};
  mtPtclSelectionDeskList_resp reply{.sResult = OK, .ucRoomId = kNestRoom};
  for (const std::uint8_t players : playersAt(kNestRoom)) {
    reply.puiDeskId[reply.ucNum] = kNestRoom * 100u + reply.ucNum;
    reply.pucUserCnt[reply.ucNum++] = players;
  }
  return reply;
}

// Chests are the goods 51 to 55; the kind is the distance from the first, plus one.
constexpr std::uint16_t kFirstChest = 51, kKinds = 5;
constexpr std::uint32_t kSecondsToOpen = 90;  // a chest of the first kind

// Nobody who sets the clock sets this one, except between two runs.
std::int64_t chestClock() {
  return engine::wallClock() / 1'000'000;
}

// Made when it is first needed, with a chest of the first kind in slot 0 whose 90 seconds begin
// now. So even a request that just looks can change the world; ranking() has a const World and
// does without.
OwnNest& nestOf(World& world) {
  if (!world.nest) {
    OwnNest& nest = world.nest.emplace();
    nest.chests[0] = kFirstChest;
    nest.openFrom[0] = chestClock() + kSecondsToOpen;
  }
  return *world.nest;
}

// The books are not in the nest but among the goods, one kind for each line from kFirstBook on.
levelUpInfo lineOf(World& world, std::size_t i) {
  levelUpInfo line = nestOf(world).line(i);
  line.uiCurPropNum = world.owned(OwnNest::kFirstBook + static_cast<int>(i));
  return line;
}

mtPtclDragonUserInfo_resp linesOf(World& world) {
  mtPtclDragonUserInfo_resp reply{.sResult = OK};
  for (std::size_t i = 0; i < std::size(reply.pkSkillInfo); ++i) reply.pkSkillInfo[i] = lineOf(world, i);
  return reply;
}

// Each step costs books, and after some of them comes a new level.
mtPtclDragonUserLevelup_resp raise(World& world, int number) {
  constexpr std::uint16_t kGain = 4;  // the number of its picture; each stands for ten
  OwnNest& nest = nestOf(world);
  // Tested before anything is worked out from it: 0 would become a huge index.
  if (number < 1 || number > std::ssize(nest.levels)) return {.sResult = FAIL_SYSTEM};
  const auto i = static_cast<std::size_t>(number - 1);
  const int book = OwnNest::kFirstBook + number - 1;
  if (nest.levels[i] >= OwnNest::kHighest || world.owned(book) < OwnNest::kBooks)
    return {.sResult = FAIL_GOODS_NOT_ENOUGH};
  world.earn(book, -OwnNest::kBooks);
  nest.points[i] += kGain * 10;
  // What is over the limit stays for the next level. One subtraction is enough as long as kPoints
  // is no less than the 40 of a step.
  if (nest.points[i] >= OwnNest::kPoints) {
    nest.points[i] -= OwnNest::kPoints;
    ++nest.levels[i];
  }
  return {.sResult = OK,
          .usLevelUpType = static_cast<std::uint16_t>(number),
          .usLevelUpArg = kGain,
          .kSkillInfo = lineOf(world, i)};
}

// The boxes are goods; those in a socket open when their time is over, or for diamonds.
class Boxes {
 public:
  explicit Boxes(World& world) : world_(world) {}
  void beginDay() { quickOpensLeft_ = kQuickOpens; }

  // const for the boxes, not for the world: nestOf() may make the nest here, and secondsLeft() may
  // bring a time forward.
  mtPtclDragonBox_resp all() const {
    const OwnNest& nest = nestOf(world_);
    mtPtclDragonBox_resp reply{.sResult = OK, .ucBoxArg = quickOpensLeft_, .iDiamondNum = diamonds()};
    for (std::uint16_t chest = kFirstChest; chest < kFirstChest + kKinds; ++chest)
      reply.kBoxGoods[reply.ucNumBoxGoods++] = {chest, world_.owned(chest)};
    for (std::size_t slot = 0; slot < nest.chests.size(); ++slot) {
      const int chest = nest.chests[slot];
      reply.pkSockInfo[reply.ucSockNum++] = {.ucState = isOpen(slot),
                                             .ucBoxNum = chest != 0,
                                             .usBoxType = static_cast<std::uint16_t>(chest),
                                             .usUnlockCost = kPrices[slot],
                                             .usQuickOpenCost = kQuickPrice,
                                             .uiLeftTimeToOpen = secondsLeft(slot),
                                             .uiSockArg = chest ? secondsFor(chest) : 0};
    }
    return reply;
  }

  mtPtclDragonBoxOpen_resp open(const mtPtclDragonBoxOpen_invoke& request) {
    // Id 0 wraps round to a huge slot, which isOpen() refuses before the array is read.
    const std::size_t slot = request.ucSockId - 1u;
    if (!isOpen(slot) || nestOf(world_).chests[slot] == 0) return {.sResult = FAIL_SOCKID_EMPTY};
    if (!request.ucQuickOpen && secondsLeft(slot) > 0) return {.sResult = FAIL_SOCK_OPEN_NEED_TIME};
    if (request.ucQuickOpen) {
      // What can fail comes before the first change, so a refusal costs neither diamonds nor a
      // quick opening.
      if (quickOpensLeft_ == 0) return {.sResult = FAIL_QUICK_OPEN_NO_TIMES};
      if (world_.goods[kDiamond] < kQuickPrice) return {.sResult = FAIL_DIAMOND_NOT_ENOUGH};
      world_.goods[kDiamond] -= kQuickPrice;
      --quickOpensLeft_;
    }
    // Takes the chest out and leaves the slot empty for put().
    const int chest = std::exchange(nestOf(world_).chests[slot], 0);
    // From 1 to 5; the rewards grow with it. Chest 53 is of kind 3: 6000 gold, 3 of goods 3, 6 of
    // goods 8 and three times kBooks of one book.
    const auto kind = static_cast<std::uint32_t>(chest - kFirstChest + 1);
    mtPtclDragonBoxOpen_resp reply{.sResult = OK,
                                   .ucOpenArgB = quickOpensLeft_,
                                   .ucSockId = request.ucSockId,
                                   .ucBoxNum = 1,
                                   .usBoxType = static_cast<std::uint16_t>(chest)};
    // One of four books, so it serves one of the four lines that raise() can lift.
    const auto book = static_cast<std::uint16_t>(OwnNest::kFirstBook + random_.below(4));
    for (const mtGoodsVal& goods :
         {mtGoodsVal{kGold, 2000 * kind}, {3, kind}, {8, 2 * kind}, {book, OwnNest::kBooks * kind}}) {
      world_.earn(goods);
      reply.pkGoodsList[reply.sGoodsNum++] = {static_cast<std::int16_t>(goods.usType),
                                              static_cast<std::int32_t>(goods.uiNum)};
    }
    reply.iDiamondNum = diamonds();
    return reply;
  }

  mtPtclDragonBoxAddtoSock_resp put(const mtPtclDragonBoxAddtoSock_invoke& request) {
    const std::size_t slot = request.ucSockId - 1u;
    const std::uint16_t chest = request.usBoxType;
    OwnNest& nest = nestOf(world_);
    if (!isOpen(slot) || nest.chests[slot]) return {.sResult = FAIL_SOCKID_NOT_EMPTY};
    // The range is tested first, as goods is indexed by the number that the client has sent.
    if (chest < kFirstChest || chest >= kFirstChest + kKinds || world_.goods[chest] == 0)
      return {.sResult = FAIL_BOX_TYPE};
    --world_.goods[chest];
    nest.chests[slot] = chest;
    nest.openFrom[slot] = chestClock() + secondsFor(chest);
    return {.sResult = OK,
            .usBoxType = chest,
            .ucSockId = request.ucSockId,
            .ucBoxNum = 1,
            .usSockArg = kQuickPrice,
            .iLeftTime = secondsFor(chest)};
  }

  // One after the other.
  mtPtclDragonBoxBuy_resp unlock(int id) {
    OwnNest& nest = nestOf(world_);
    // Just the next slot can be bought: with two open that is id 3, for kPrices[2] = 50 diamonds,
    // then id 4 for 100. After that the second test refuses.
    if (id != nest.openSlots + 1 || id > std::ssize(kPrices)) return {.sResult = FAIL_SYSTEM};
    const std::uint32_t price = kPrices[static_cast<std::size_t>(nest.openSlots)];
    if (world_.goods[kDiamond] < price) return {.sResult = FAIL_DIAMOND_NOT_ENOUGH};
    world_.goods[kDiamond] -= price;
    ++nest.openSlots;
    return {.sResult = OK, .ucSockId = static_cast<std::uint8_t>(id), .iDiamondNum = diamonds()};
  }

 private:
  static constexpr std::array<std::uint16_t, 4> kPrices{0, 0, 50, 100};  // of the slots, in diamonds
  static constexpr std::uint16_t kQuickPrice = 20;
  static constexpr std::uint8_t kQuickOpens = 3;  // a day

  // Each kind takes 90 seconds more than the one before: chest 51 needs 90, chest 55 needs 450.
  static std::uint32_t secondsFor(int chest) {
    return static_cast<std::uint32_t>(chest - kFirstChest + 1) * kSecondsToOpen;
  }
  // Slots are opened from the front, so their count is enough to tell.
  bool isOpen(std::size_t slot) const { return slot < static_cast<std::size_t>(nestOf(world_).openSlots); }
  // A chest that was put in by a clock ahead of time begins anew.
  std::uint32_t secondsLeft(std::size_t slot) const {
    OwnNest& nest = nestOf(world_);
    if (nest.chests[slot] == 0) return 0;
    const std::int64_t now = chestClock();
    nest.openFrom[slot] = std::min(nest.openFrom[slot], now + secondsFor(nest.chests[slot]));
    // A time that has passed gives a negative difference, which has to be held at 0 before it
    // becomes unsigned.
    return static_cast<std::uint32_t>(std::max<std::int64_t>(nest.openFrom[slot] - now, 0));
  }
  std::int32_t diamonds() const { return world_.owned(kDiamond); }

  World& world_;
  Random random_;
  // Kept here and not in the nest; beginDay() fills it up again.
  std::uint8_t quickOpensLeft_ = kQuickOpens;
};

// The level of the first line goes to ucRankArg, by which ranking() finds the player's place.
mtDragonRankItem heroOf(const std::string& name, std::uint8_t vipLevel, const std::array<int, 4>& levels,
                        int greatestDragon) {
  const auto levelOf = [&](std::size_t line) { return static_cast<std::uint8_t>(levels[line]); };
  mtDragonRankItem hero{.ucRankArg = levelOf(0),
                        .ucShileLevel = levelOf(1),
                        .ucCleanLevel = levelOf(2),
                        .ucHealLevel = levelOf(3),
                        .ucVipLevel = vipLevel,
                        .usProgressName = static_cast<std::int16_t>(greatestDragon)};
  putText(hero.pcNickName, name);
  return hero;
}

// Nobody's dragon has risen higher than the player's can. `part`: of what the first of them has reached.
mtDragonRankItem heroOf(const Other& player, double part) {
  constexpr double kDragons = 2;
  std::array<int, 4> levels = OwnNest::kFirstLevels;
  for (int line = 0; line < std::ssize(levels); ++line) {
    int& level = levels[static_cast<std::size_t>(line)];
    // The first line follows `part` alone, so that the heroes keep the order of the ranking; the
    // other lines are varied by luck().
    const double own = line == 0 ? part : part * luck(List::nest, dateOf(line), player.userId);
    // Goes from the first level towards the highest: a share of 1 gives kHighest, a share of 0
    // leaves the level as it is.
    level = static_cast<int>(std::lround(level + (OwnNest::kHighest - level) * own));
  }
  // Rounded up: a part of one half gives 1, anything above it 2.
  return heroOf(player.name, player.vipLevel, levels, static_cast<int>(std::ceil(kDragons * part)));
}

// The player comes before those whose dragon is no higher.
mtPtclGetDragonRank_resp ranking(const World& world) {
  constexpr std::size_t kPlaces = 20;
  const std::string name = world.accounts.nameOf(world.userId);
  // The root draws the values together: a quarter of what the first has reached still makes a part
  // of about one half.
  const std::vector<Ranked> others =
      ranked(name, [](const Other& player) { return std::sqrt(reached(player, List::nest)); });
  std::vector<mtDragonRankItem> heroes;
  // others.front() is the measure for the rest, so it has to be the greatest. With nobody in the
  // list it is not read.
  for (const auto& [player, value] : others)
    heroes.push_back(heroOf(*player, static_cast<double>(value) / static_cast<double>(others.front().value)));
  // value_or() stands in for a nest that has not been made yet, so looking at the list does not
  // make one.
  const mtDragonRankItem own =
      heroOf(name, World::kVipLevel, world.nest.value_or(OwnNest()).levels, world.greatestDragon);
  // Needs a list that falls by ucRankArg. If everybody is higher, he goes to the end.
  heroes.insert(std::ranges::find_if(
                    heroes, [&](const mtDragonRankItem& hero) { return hero.ucRankArg <= own.ucRankArg; }),
                own);
  mtPtclGetDragonRank_resp reply{.sResult = OK};
  // There have to be at least 20 heroes, the player among them, as first() requires that many. Who
  // comes after place 20 is not sent, even if it is the player.
  for (mtDragonRankItem& hero : std::span(heroes).first(kPlaces)) {
    // Ranks count from 1, the array from 0.
    hero.ucRank = ++reply.ucNumItem;
    reply.kRankItem[hero.ucRank - 1] = hero;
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
      [&world](Client& client, const auto&) { client.send(linesOf(world)); });
  server.on<mtPtclDragonUserLevelup_invoke>(
      [&world](Client& client, const auto& request) { client.send(raise(world, request.usLevelUpType)); });
  const OfEach boxes(world, Boxes(world));
  server.on<mtPtclDragonBox_invoke>([boxes](Client& client, const auto&) { client.send(boxes->all()); });
  server.on<mtPtclDragonBoxOpen_invoke>(
      [boxes](Client& client, const auto& request) { client.send(boxes->open(request)); });
  server.on<mtPtclDragonBoxAddtoSock_invoke>(
      [boxes](Client& client, const auto& request) { client.send(boxes->put(request)); });
  server.on<mtPtclDragonBoxBuy_invoke>(
      [boxes](Client& client, const auto& request) { client.send(boxes->unlock(request.ucSockId)); });
  server.on(Request::dragonRank, [&world](Client& client, const Message&) { client.send(ranking(world)); });
}

}  // namespace peer
