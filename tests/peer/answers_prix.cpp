// The grand prix: the player's standing, rankings, and the rewards that wait for him.
#include <algorithm>
#include <chrono>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/field_text.h"
#include "core/goods.h"
#include "net/protocol/contest.h"
#include "tests/peer/answers.h"
#include "tests/peer/dates.h"
#include "tests/peer/others.h"

namespace peer {
namespace {

using std::chrono::days;

// What the places of a day win.
struct Tier {
  std::uint16_t first, last;
  mtGoodsVal prize;
};
constexpr Tier kTiers[] = {{1, 1, {kTorpedo, 2}},   {2, 2, {6, 4}},          {3, 3, {kTicket, 150}},
                           {4, 4, {17, 6}},         {5, 5, {18, 11}},        {6, 10, {kGold, 10000}},
                           {11, 20, {kGold, 4000}}, {21, 50, {kGold, 2000}}, {51, 100, {kGold, 1000}}};

mtGoodsVal prizeOf(int place) {
  for (const Tier& tier : kTiers)
    if (tier.first <= place && place <= tier.last) return tier.prize;
  return {};
}

struct Racer {
  std::string name;
  std::uint8_t vip;
  int score;
};

class PrixBook {
 public:
  explicit PrixBook(World& world) : world_(world) {}

  // The hall asks, too, when he has logged in: prizes that wait open their window then.
  mtPtclGetPrixInfo_resp info() {
    const bool isArriving = std::exchange(toldAfter_, world_.logins) != world_.logins;
    const bool stays = world_.greets && !world_.isSentOn;
    const int best = world_.prix.bestOf(today());
    const std::vector<Racer> racers = racersOf(0, kPrixPlaces, best);
    const Racer leader = racersOfWeek().front();
    mtPtclGetPrixInfo_resp info{.sResult = OK,
                                .usRank = static_cast<std::uint16_t>(prixPlaceOf(best)),
                                .iScore = best,
                                .usBullet = static_cast<std::uint16_t>(world_.prix.bullets),
                                .ucRoomId = 11,
                                .ucJoinFree = static_cast<std::uint8_t>(world_.freeRaces),
                                .ucNumItem = std::size(kTiers),
                                .ucGunLevelLimit = 5,
                                .ucGunLevelLimitSwitch = 1,
                                .ucHasRewards = (stays || !isArriving) && rewards().ucNum > 0,
                                .kPrixGoodsA = {kGold, 1000},
                                .iScoreWeekly = leader.score,
                                .uiGoldMin = 2000,
                                .ucPrixFlagB = 1,
                                .ucIsOpen = 1};
    putDate(info, today());
    putText(info.pcNickNameWeekly, leader.name);
    for (size_t i = 0; i < std::size(kTiers); ++i) {
      const Tier& tier = kTiers[i];
      const Racer& last = racers[tier.last - 1u];
      info.kPrixItem[i] = {
          .usRankLower = tier.first, .usRankUpper = tier.last, .iScore = last.score, .kReward = tier.prize};
      putText(info.kPrixItem[i].pcNickName, last.name);
    }
    return info;
  }

  mtPtclPrixRankWeekCur_resp week() const {
    mtPtclPrixRankWeekCur_resp reply{.sResult = OK};
    for (const Racer& racer : racersOfWeek()) {
      mtPrixWeeklyRankCurItem& item = reply.kItem[reply.sNumItem++];
      item.iScore = racer.score;
      putText(item.pcNickName, racer.name);
    }
    return reply;
  }

  mtPtclGetPrixRank_resp ranks(const mtPtclGetPrixRank_invoke& request) const {
    const bool isWeek = request.ucRankType != 0;
    const Date day = today() - days(1 + request.ucType);
    const int own = isWeek ? pointsAfter(lastSunday() - days(7)) - pointsAfter(lastSunday())
                           : world_.prix.bestOf(day),
              place = prixPlaceOf(own / (isWeek ? 7 : 1));
    mtPtclGetPrixRank_resp reply{.sResult = OK,
                                 .ucType = request.ucType,
                                 .ucRankType = request.ucRankType,
                                 .ucNumItem = 20,
                                 .usMyRank = static_cast<std::uint16_t>(place),
                                 .iMyScore = own,
                                 .kMyReward = isWeek ? mtGoodsVal{} : prizeOf(place)};
    putDate(reply, day);
    const std::vector<Racer> racers = racersOf(isWeek ? 0 : request.ucType * 7u + 4, 20, own, isWeek ? 7 : 1);
    for (int i = 0; i < reply.ucNumItem; ++i) {
      const Racer& racer = racers[static_cast<size_t>(i)];
      mtPrixRankItem& row = reply.kRankItem[i];
      row = {.usRank = static_cast<std::uint16_t>(i + 1),
             .ucVipLevel = racer.vip,
             .iScore = racer.score,
             .kReward = isWeek ? mtGoodsVal{} : prizeOf(i + 1)};
      putText(row.pcNickName, racer.name);
    }
    return reply;
  }

  mtPtclGetPrixRankWeek_resp champions() const {
    mtPtclGetPrixRankWeek_resp reply{.sResult = OK, .ucNumItem = 15};
    for (int i = 0; i < reply.ucNumItem; ++i) {
      reply.kRankItem[i].iScore = championOf(i).score;
      putDate(reply.kRankItem[i], lastSunday() - std::chrono::weeks(i));
      putText(reply.kRankItem[i].pcNickName, championOf(i).name);
    }
    return reply;
  }

  // The torpedoes of his challenges wait among them, under ids of their own.
  mtPtclGetRewardsList_resp rewards() const {
    mtPtclGetRewardsList_resp reply{.sResult = OK};
    for (Date date = today(); date >= today() - OwnPrix::kPrizesWait; date -= days(1))
      for (const int id : {numberOf(date), kChallenges + numberOf(date)})
        if (bookOf(id).isPrizeWaiting(date)) reply.kItem[reply.ucNum++] = rewardOf(id);
    return reply;
  }

  mtPtclGetRewards_resp claim(int id) {
    const Date date = dateOf(id % kChallenges);
    if (!bookOf(id).isPrizeWaiting(date)) return {.sResult = FAIL_REGAWARD_NULL, .iId = id};
    const mtGoodsVal goods = rewardOf(id).kReward;
    bookOf(id).days[date].isPaid = true;
    world_.earn(goods);
    return {.sResult = OK, .iId = id, .kReward = goods};
  }

 private:
  static constexpr int kChallenges = 1'000'000;  // added to the number of the day

  OwnPrix& bookOf(int id) const { return id < kChallenges ? world_.prix : world_.challenges; }
  mtPrixRewardsItem rewardOf(int id) const {
    const Date date = dateOf(id % kChallenges);
    const int place = prixPlaceOf(bookOf(id).bestOf(date));
    mtPrixRewardsItem reward{.iId = id,
                             .usRank = static_cast<std::uint16_t>(place),
                             .kReward = id < kChallenges ? prizeOf(place) : torpedoFor(place)};
    putDate(reward, date);
    return reward;
  }

  static Date lastSunday() {  // before today
    return today() - days(std::chrono::weekday(today()).iso_encoding());
  }
  // The best results of all days after that one.
  int pointsAfter(Date date) const {
    int points = 0;
    for (const auto& [each, day] : world_.prix.days) points += each > date ? day.best : 0;
    return points;
  }

  std::vector<Racer> racersOfWeek() const {  // so far
    const int daysOfWeek = (today() - lastSunday()).count();
    return racersOf(0, 18, pointsAfter(lastSunday()), daysOfWeek);
  }

  static Racer championOf(int weeksAgo) {
    const Other& player = other(static_cast<size_t>(weeksAgo));
    return {player.name, player.vipLevel, 7 * prixPointsOf(1) - weeksAgo * 1234 % 9000};
  }

  // Some of the others after so many days, the best first, and among them the player if he has points.
  std::vector<Racer> racersOf(size_t first, size_t count, int ownPoints, int after = 1) const {
    std::vector<Racer> racers{{world_.accounts.nameOf(world_.userId), World::kVipLevel, ownPoints}};
    for (size_t i = 0; i < count; ++i) {
      const Other& player = other(first + i);
      racers.push_back({player.name, player.vipLevel, prixPointsOf(static_cast<int>(i) + 1) * after});
    }
    std::ranges::stable_sort(racers, std::greater(), &Racer::score);
    racers.resize(count);
    return racers;
  }

  World& world_;
  int toldAfter_ = 0;  // logins
};

}  // namespace

void answerPrix(GameServer& server, World& world) {
  const auto book = std::make_shared<PrixBook>(world);
  server.on(Request::prixInfo, [book](Client& client, const Message&) { client.send(book->info()); });
  server.on(Request::prixWeeklyRankCur,
            [book](Client& client, const Message&) { client.send(book->week()); });
  server.on<mtPtclGetPrixRank_invoke>(
      [book](Client& client, const auto& request) { client.send(book->ranks(request)); });
  server.on(Request::prixRankWeek,
            [book](Client& client, const Message&) { client.send(book->champions()); });
  server.on(Request::prixRewardsList,
            [book](Client& client, const Message&) { client.send(book->rewards()); });
  server.on<mtPtclGetRewards_invoke>([book, &world](Client& client, const auto& request) {
    client.send(book->claim(request.iId));
    if (world.hasGiven) world.hasGiven();
  });
}

}  // namespace peer
