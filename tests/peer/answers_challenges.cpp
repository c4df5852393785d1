// The challenge rooms with their opening windows and rankings.
#include <algorithm>
#include <chrono>
#include <ctime>
#include <memory>
#include <span>

#include "core/field_text.h"
#include "core/goods.h"
#include "net/protocol/challenge.h"
#include "tests/peer/answers.h"
#include "tests/peer/others.h"
#include "tests/peer/racers.h"

namespace peer {
namespace {

// Spaces 14 to 17 have five rooms each, numbered on from 48: space 15 has the rooms 53 to 57.
constexpr int kFirstSpace = 14, kFirstRoom = 48, kRoomsInSpace = 5;
// Opening hours are one number, the start times 10000 plus the end, both as HHMM. Midnight as the
// start leaves just the 2400.
constexpr std::uint32_t kAllDay = 2400;  // from 00:00 to 24:00

// The second room of all opens a minute after the first look, and closes after five.
class Challenges {
 public:
  explicit Challenges(World& world) : world_(world) {}

  mtPtclGetChallengeList_resp field(int space) {
    const std::time_t now = secondsNow();
    if (opens_ == 0) opens_ = now + 60;
    // A window over midnight would end at a smaller HHMM than it starts, and no time would fall
    // into it. One from 23:58 to 00:03 moves on to 00:03 until 00:08; after that both ends share a
    // day and it stays put.
    if (at(opens_).tm_mday != at(opens_ + kOpen).tm_mday) opens_ += kOpen;  // all close at midnight
    const std::tm clock = at(now);
    // The time is sent as HHMMSS: 14:05:09 becomes 140509.
    mtPtclGetChallengeList_resp reply{
        .ucSpaceId = static_cast<std::uint8_t>(space),
        .iServerTime = clock.tm_hour * 10000 + clock.tm_min * 100 + clock.tm_sec};
    // Any other space gets a reply without rooms.
    if (space < kFirstSpace || space > kFirstSpace + 3) return reply;
    for (; reply.ucNumRoom < kRoomsInSpace; ++reply.ucNumRoom)
      reply.kRoom[reply.ucNumRoom] = room((space - kFirstSpace) * kRoomsInSpace + reply.ucNumRoom);
    return reply;
  }

  // Until it closes; 0: it is closed.
  int secondsLeft(int roomId) {
    const std::tm clock = at(secondsNow());
    const int now = clock.tm_hour * 3600 + clock.tm_min * 60 + clock.tm_sec;
    const auto secondsOf = [](std::uint32_t time) {  // HHMM
      return static_cast<int>(time / 100 * 3600 + time % 100 * 60);
    };
    const mtChallengeRoom hours = room(roomId - kFirstRoom);
    // The start belongs to the window, the end doesn't. 14301435 splits into 1430 and 1435, so at
    // 14:32:00 there are 180 seconds left. The end 2400 becomes 86400, which lets an all-day room
    // count down to midnight.
    for (const std::uint32_t hour : std::span(hours.puiOpenTime, hours.ucNumTime))
      if (secondsOf(hour / 10000) <= now && now < secondsOf(hour % 10000))
        return secondsOf(hour % 10000) - now;
    return 0;
  }

  mtPtclGetChallengeRankList_resp ranking(const mtPtclGetChallengeRankList_invoke& request) const {
    constexpr int kRanks[] = {1, 2, 3, 4, 5, 10, 20, 50, 100}, kNobodyKnown = -1;  // 0 would be a free place
    // Page 0 is today, any other page yesterday. The player's own place is worked out for today
    // only and is 0 on the other page.
    const Date day = today() - std::chrono::days(request.ucPageKind ? 1 : 0);
    const std::vector<Racer> racers = racersOf(world_, List::challenges, day, day + std::chrono::days(1));
    mtPtclGetChallengeRankList_resp reply{
        .ucRankBoard = request.ucRankBoard,
        .ucPageKind = request.ucPageKind,
        .iMyRank =
            request.ucPageKind ? 0 : prixPlaceOf(world_.challenges.bestOf(day), List::challenges, day)};
    for (const int rank : kRanks) {
      // Rank 1 is at index 0. The last rank asked for is 100, so racersOf() has to return at least
      // 100 racers.
      const Racer& racer = racers[static_cast<std::size_t>(rank) - 1];
      mtChallengeRankItem& item = reply.kRankItem[reply.ucNumRank++];
      item.iRank = rank;
      item.iScore = racer.score;
      item.iUserId = racer.userId == 0 ? kNobodyKnown : racer.userId;
      item.kRewards[item.ucNumReward++] = torpedoFor(rank);
    }
    return reply;
  }

 private:
  static std::tm at(std::time_t time) {
    std::tm clock{};
    // Fills a struct of our own, where localtime() would use a shared one. All hours here are
    // therefore in the local time zone.
    localtime_r(&time, &clock);
    return clock;
  }
  static std::uint32_t minuteOf(std::time_t time) {
    const std::tm clock = at(time);
    return static_cast<std::uint32_t>(clock.tm_hour * 100 + clock.tm_min);
  }

  std::uint8_t entries(int room) const {
    const auto found = world_.challengeEntries.find(room);
    return found == world_.challengeEntries.end() ? 0 : static_cast<std::uint8_t>(found->second);
  }

  mtChallengeRoom room(int number) const {
    constexpr mtGoodsVal kPrice{kDiamond, 20};  // that of its desk
    // number counts the rooms of all spaces from 0. Number 7 is room 55, the third of the second
    // space, and asks for VIP level 1, as 7 / 5 is 1.
    mtChallengeRoom room{.ucRoomId = static_cast<std::uint8_t>(kFirstRoom + number),
                         .ucVipMin = static_cast<std::uint8_t>(number / kRoomsInSpace),
                         .ucTzsState = static_cast<std::uint8_t>(world_.goesOnIn(kFirstRoom + number)),
                         .kLoginCost = kPrice,
                         .ucTimesMax = World::kChallengeEntries,
                         .ucTimesUsed = entries(kFirstRoom + number),
                         .ucTzsLen = 1,
                         .pucTzsBytes = {static_cast<std::uint8_t>(number)}};
    room.kRewards[room.ucNumReward++] = torpedoFor(1);
    // The first room of each space is open all day and number 1 follows opens_. The others open
    // every six hours for 45 minutes: number 7 starts at hour 2, then 8, 14 and 20, and its first
    // entry is 2000245, from 02:00 to 02:45.
    if (number % kRoomsInSpace == 0)
      room.puiOpenTime[room.ucNumTime++] = kAllDay;
    else if (number == 1)
      room.puiOpenTime[room.ucNumTime++] = minuteOf(opens_) * 10000 + minuteOf(opens_ + kOpen);
    else
      for (std::uint32_t hour = static_cast<std::uint32_t>(number % kRoomsInSpace); hour < 23; hour += 6)
        room.puiOpenTime[room.ucNumTime++] = hour * 1'000'000 + hour * 100 + 45;
    return room;
  }

  static constexpr std::time_t kOpen = 300;  // seconds

  World& world_;
  std::time_t opens_ = 0;
};

mtPtclGetUserLiteInfo_resp names(const World& world, const mtPtclGetUserLiteInfo_invoke& request) {
  mtPtclGetUserLiteInfo_resp reply{};
  for (const std::uint32_t id : std::span(request.puiUserId, request.ucNum)) {
    const Other* const player = otherOf(static_cast<int>(id));
    // Ids that belong neither to another player nor to this one are left out, so the reply can be
    // shorter than the request.
    if (!player && id != static_cast<std::uint32_t>(world.userId)) continue;
    mtPtclUserInfoLite& info = reply.kUser[reply.ucNumUser++];
    info.iUserId = static_cast<int>(id);
    info.sLiteValue = player ? player->headIcon : static_cast<std::int16_t>(world.headIcon);
    putText(info.pcNickName, player ? player->name : world.accounts.nameOf(world.userId));
  }
  return reply;
}

}  // namespace

void answerChallenges(GameServer& server, World& world) {
  const auto challenges = std::make_shared<Challenges>(world);
  // Lets other code that has the World ask how long a room stays open. It shares the object with
  // the handlers below, so its answer follows the same opens_ as the list that the player sees.
  world.challengeSeconds = [challenges](int roomId) { return challenges->secondsLeft(roomId); };
  server.on<mtPtclGetChallengeList_invoke>([challenges](Client& client, const auto& request) {
    client.send(challenges->field(request.ucSpaceId));
  });
  server.on<mtPtclGetChallengeRankList_invoke>(
      [challenges](Client& client, const auto& request) { client.send(challenges->ranking(request)); });
  server.on<mtPtclGetUserLiteInfo_invoke>(
      [&world](Client& client, const auto& request) { client.send(names(world, request)); });
}

}  // namespace peer
