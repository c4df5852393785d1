// The competitions: the rooms of each space, joining, and other players who come one after the other until it
// begins. The knockout is closed.
#include <algorithm>
#include <functional>
#include <utility>

#include "core/field_text.h"
#include "core/goods.h"
#include "net/protocol/charge.h"
#include "net/protocol/contest.h"
#include "tests/peer/answers.h"
#include "tests/peer/fishing/duels.h"
#include "tests/peer/of_each.h"
#include "tests/peer/others.h"

namespace peer {
namespace {

constexpr std::uint32_t kTorpedoPrice = 10000;
// Rooms 30 to 47 make six spaces of three, 8 to 13; those from 11 on are the custom ones. The
// arithmetic below needs these ranges to be without gaps.
constexpr int kFirstRoom = 30, kLastRoom = 47, kFirstSpace = 8, kFirstCustomSpace = 11;
constexpr int kPlayers[] = {2, 4, 8};         // by mode
constexpr double kLength = 180;               // seconds
constexpr std::uint32_t kFriendsRoom = 1234;  // somebody waits there for the player

// Room 35 lies in space 8 + 5 / 3 = 9.
int spaceOf(int roomId) {
  return kFirstSpace + (roomId - kFirstRoom) / 3;
}
// The modes repeat after three spaces: 8 and 11 are for two players, 9 and 12 for four, 10 and 13
// for eight. Needs a real room: the 0 of somebody who has joined nothing would give a negative
// index.
int playersOf(int roomId) {
  return kPlayers[(spaceOf(roomId) - kFirstSpace) % 3];
}
mtGoodsVal priceOf(int roomId) {
  return {kChips, entryOf(roomId)};
}

// What the player has joined.
struct Joined {
  int roomId = 0;
  std::uint32_t number = 0;
  double end = 0;  // once it has begun: by the server's time
};

// The rooms of a space lie side by side: space 9 has 33, 34 and 35. The caller has to check
// `space` before, as playersOf() picks from an array by it.
mtPtclGetCompInfo_resp infoOf(int space, const Joined& joined, std::uint32_t secondsLeft) {
  mtPtclGetCompInfo_resp info{.sResult = OK, .ucSpaceId = static_cast<std::uint8_t>(space), .ucNumRoom = 3};
  for (int tier = 0; tier < 3; ++tier) {
    mtCompInfo& room = info.kCompInfo[tier];
    const int roomId = kFirstRoom + 3 * (space - kFirstSpace) + tier, players = playersOf(roomId);
    room.uiMatchId = static_cast<std::uint32_t>(roomId);
    room.kJoinCost = priceOf(roomId);
    room.ucRoomId = static_cast<std::uint8_t>(roomId);
    room.ucUserLimit = static_cast<std::uint8_t>(players);
    room.ucIsOpen = players < 8;
    room.ucNumRewards = 1;
    room.kRewards[0] = {1, 1, {kChips, prizeOf(roomId, players)}};
  }
  if (secondsLeft > 0 && spaceOf(joined.roomId) == space) {
    info.ucRoomId = static_cast<std::uint8_t>(joined.roomId);
    info.uiMatchId = joined.number;
    info.ulTime = secondsLeft;
  }
  return info;
}

// The player and the others who are there so far.
mtPtclCompUserNum_broadcast usersOf(const World& world, const Joined& joined, int count) {
  // The player himself comes first, then world.opponents in their order, so user i is opponent i -
  // 1. `count` may be no more than the opponents and one.
  mtPtclCompUserNum_broadcast push{.uiMatchId = joined.number,
                                   .ucRoomId = static_cast<std::uint8_t>(joined.roomId),
                                   .usUserNum = static_cast<std::uint16_t>(count)};
  for (int i = 0; i < count; ++i) {
    mtPtclCompUserLite& user = push.kUser[i];
    const Other* const other = i == 0 ? nullptr : otherOf(world.opponents[static_cast<std::size_t>(i) - 1]);
    user.iUserId = other ? other->userId : world.userId;
    user.sHeadIconId = other ? other->headIcon : static_cast<std::int16_t>(world.headIcon);
    putText(user.pcUserNick, other ? other->name : world.accounts.nameOf(world.userId));
  }
  return push;
}

// The way of a player through a competition. join() checks and answers, arrive() lets the others
// in, one pause after the other, and start() takes the fee and sets the end. Whatever still waits
// for its pause lapses when leave() counts up leaves_.
class Matches {
 public:
  Matches(GameServer& server, World& world, std::chrono::milliseconds pause)
      : server_(server), world_(world), pause_(pause) {}

  const Joined& joined() const { return joined_; }
  // The difference is held at 0 before the cast, since a negative double has no defined value as
  // an unsigned number. Fractions are cut off: with 0.9 seconds left the match counts as over.
  std::uint32_t secondsLeft() const {
    return static_cast<std::uint32_t>(std::max(joined_.end - server_.now(), 0.0));
  }

  // A friend's room is found by its number, whatever the window shows.
  void join(Client& client, const mtPtclCompJoin_invoke& request) {
    const bool creates = request.ucCustom && request.uiMatchId == 0, finds = request.ucCustom && !creates;
    // A room that is found is the first of the custom ones: 30 + 3 * (11 - 8) = 39, for two
    // players.
    const int roomId = finds ? kFirstRoom + 3 * (kFirstCustomSpace - kFirstSpace) : request.ucRoomId;
    const Result result = check(request, roomId);
    if (result == OK) {
      // Sets `end` back to 0, too, which forgets a match that has run out. findOpponents() reads
      // the room from here, so it has to come after.
      joined_ = {roomId, creates ? nextNumber_++ : request.uiMatchId};
      findOpponents();
    }
    // After a failed check joined_ is as before, and the reply names what he is still in. The same
    // struct answers request 38, so the message number is given with it: 0x8000 and the number of
    // the request, 36 being 0x24.
    client.send(0x8024, mtPtclCompJoin_resp{result, static_cast<std::uint8_t>(joined_.roomId),
                                            request.ucCustom, joined_.number});
    // The others come after the reply. A room he has made himself does not start when it is full
    // but waits for request 139.
    if (result == OK) arrive(1, !creates);
  }

  void start() {
    later([this] {
      // A second start may be waiting if request 139 came twice. It ends here, so the fee is taken
      // once.
      if (secondsLeft() > 0) return;
      const mtGoodsVal price = priceOf(joined_.roomId);
      // He may have spent chips since check() looked, so no more is taken than is there.
      world_.goods[price.usType] -= std::min(world_.goods[price.usType], price.uiNum);
      joined_.end = server_.now() + kLength;
      server_.push(0x9029, usersOf(world_, joined_, 1));
    });
  }

  void leave() {
    joined_ = {};
    ++leaves_;
  }

 private:
  void findOpponents() {
    Random chance;
    std::vector<std::string> names{world_.accounts.nameOf(world_.userId)};
    world_.opponents.clear();
    for (int i = 1; i < playersOf(joined_.roomId); ++i) {
      const Other& found = otherThan(names, chance);
      names.push_back(found.name);
      world_.opponents.push_back(found.userId);
    }
  }

  // After the pause, if the player is still there.
  void later(std::function<void()> f) {
    // The player and the count are copied now and compared when the time comes: by then the world
    // may have another player, or this one may have left and joined anew.
    server_.after(pause_, [this, player = world_.userId, leaves = leaves_, f = std::move(f)] {
      if (player == world_.userId && leaves == leaves_) f();
    });
  }
  // Calls itself through later(): a room for four pushes 1, 2, 3 and 4 players, a pause apart, and
  // start() then waits one pause more.
  void arrive(int count, bool startsWhenFull) {
    later([=, this] {
      server_.push(0x9025, usersOf(world_, joined_, count));
      if (count < playersOf(joined_.roomId))
        arrive(count + 1, startsWhenFull);
      else if (startsWhenFull)
        start();
    });
  }

  // Also while he is cut off.
  bool isIn() const { return joined_.roomId != 0 && (joined_.end == 0 || secondsLeft() > 0); }
  Result check(const mtPtclCompJoin_invoke& request, int roomId) const {
    if (roomId < kFirstRoom || roomId > kLastRoom) return FAIL_COMP_NOT_JOINED;
    if (isIn()) return FAIL_COMP_JOIN_REPEAT;
    if (world_.isInNest && world_.isInNest()) return FAIL_IN_GAME_FishingDragon;
    if (request.ucCustom && request.uiMatchId != 0 && request.uiMatchId != kFriendsRoom)
      return FAIL_COMP_NOT_JOINED;
    const mtGoodsVal price = priceOf(roomId);
    return world_.goods[price.usType] < price.uiNum ? FAIL_GOODS_NOT_ENOUGH : OK;
  }

  GameServer& server_;
  World& world_;
  std::chrono::milliseconds pause_;
  Joined joined_;
  int leaves_ = 0;
  std::uint32_t nextNumber_ = 4711;
};

// Type 0 and the others trade the same pair in opposite directions, at the same rate. Cost and
// goods are read back from the reply, so what is booked is what the player is told.
mtPtclExchangePlatinum_resp exchange(World& world, std::uint8_t type) {
  constexpr mtGoodsVal kTorpedoes{kTorpedo, 1}, kMuch{kChips, kTorpedoPrice};
  mtPtclExchangePlatinum_resp reply{OK, type, type == 0 ? kTorpedoes : kMuch, type == 0 ? kMuch : kTorpedoes};
  if (world.goods[reply.kCost.usType] < reply.kCost.uiNum) return {.sResult = FAIL_GOODS_NOT_ENOUGH};
  world.goods[reply.kCost.usType] -= reply.kCost.uiNum;
  world.earn(reply.kGoods);
  return reply;
}

}  // namespace

void answerCompetitions(GameServer& server, World& world, std::chrono::milliseconds pause) {
  const OfEach matches(world, Matches(server, world, pause));
  world.contestOver = [matches] { matches->leave(); };
  world.matchSeconds = [matches] { return static_cast<int>(matches->secondsLeft()); };
  world.matchFee = [matches] {
    return matches->secondsLeft() > 0 ? priceOf(matches->joined().roomId) : mtGoodsVal{};
  };
  server.on(35, [matches](Client& client, const Message& request) {
    const int space = request.as<mtPtclGetCompInfo_invoke>().ucSpaceId;
    const bool isKnown = space >= kFirstSpace && space <= spaceOf(kLastRoom);
    client.send(isKnown ? infoOf(space, matches->joined(), matches->secondsLeft())
                        : mtPtclGetCompInfo_resp{.sResult = FAIL_ROOM_CFG});
  });
  server.on(36, [matches](Client& client, const Message& request) {
    matches->join(client, request.as<mtPtclCompJoin_invoke>());
  });
  // Who leaves while it begins has paid, and can go on there.
  server.on(38, [matches](Client& client, const Message&) {
    // Read before leave(), which clears the end it is worked out from. Leaving before the start is
    // free, as the fee has not been taken yet.
    const bool hasBegun = matches->secondsLeft() > 0;
    if (!hasBegun) matches->leave();
    client.send(0x8026, mtPtclCompJoin_resp{.sResult = hasBegun ? FAIL_LEAVE_COMP : OK});
  });
  server.on(139, [matches](Client& client, const Message&) {
    client.send(mtPtclCompRequestToVerify_resp{OK});
    if (matches->joined().roomId != 0) matches->start();
  });
  server.on(138, [&world](Client& client, const Message& request) {
    client.send(exchange(world, request.as<mtPtclExchangePlatinum_body>().ucExcType));
  });
}

}  // namespace peer
