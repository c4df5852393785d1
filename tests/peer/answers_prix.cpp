// The grand prix: the player's standing, rankings, and the rewards that wait for him.
#include <algorithm>
#include <chrono>
#include <memory>
#include <ranges>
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
// The first three of a week win an amount each, which is no goods.
constexpr int kChampions[] = {500, 300, 100};

struct Racer {
  std::string name;
  std::uint8_t vip;
  int score;
};

class PrixBook {
 public:
  explicit PrixBook(World& world) : world_(world) {}

  // Nothing greets a player who has just logged in.
  mtPtclGetPrixInfo_resp info() {
    const bool isArriving = std::exchange(toldAfter_, world_.logins) != world_.logins;
    const int best = world_.prix.bestOf(today());
    const std::vector<Racer> racers = racersOf(0, kPrixPlaces, best);
    mtPtclGetPrixInfo_resp info{.sResult = OK,
                                .usRank = static_cast<std::uint16_t>(prixPlaceOf(best)),
                                .iScore = best,
                                .usBullet = static_cast<std::uint16_t>(world_.prix.bullets),
                                .ucRoomId = 11,
                                .ucJoinFree = static_cast<std::uint8_t>(world_.freeRaces),
                                .ucNumItem = std::size(kTiers),
                                .ucGunLevelLimit = 5,
                                .ucGunLevelLimitSwitch = 1,
                                .ucHasRewards = !isArriving && rewards().ucNum > 0,
                                .kPrixGoodsA = {kGold, 1000},
                                .kPrixGoodsB = {0, std::size(kChampions)},
                                .iScoreWeekly = championOf(0).score,
                                .iPrixValueA = kChampions[0],
                                .uiGoldMin = 2000,
                                .ucPrixFlagB = 1,
                                .ucIsOpen = 1};
    putDate(info, today());
    putText(info.pcNickNameWeekly, championOf(0).name);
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
    mtPtclPrixRankWeekCur_resp reply{.sResult = OK, .sNumItem = 18};
    const int daysOfWeek = (today() - lastSunday()).count();
    const std::vector<Racer> racers = racersOf(3, 18, pointsAfter(lastSunday()), daysOfWeek);
    for (int i = 0; i < reply.sNumItem; ++i) {
      mtPrixWeeklyRankCurItem& item = reply.kItem[i];
      const bool isChampion = i < std::ssize(kChampions);
      item = {.iScore = racers[static_cast<size_t>(i)].score,
              .iRewardNum = isChampion ? 3 - i : 0,
              .iChampionNum = isChampion ? kChampions[i] : 0};
      putText(item.pcNickName, racers[static_cast<size_t>(i)].name);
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
      const bool isChampion = isWeek && i < std::ssize(kChampions);
      mtPrixRankItem& row = reply.kRankItem[i];
      row = {.usRank = static_cast<std::uint16_t>(i + 1),
             .ucVipLevel = racer.vip,
             .iScore = racer.score,
             .kReward = isChampion ? mtGoodsVal{0, static_cast<std::uint32_t>(3 - i)}
                        : isWeek   ? mtGoodsVal{}
                                   : prizeOf(i + 1),
             .iRankArgA = isChampion ? kChampions[i] : 0};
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

  mtPtclGetRewardsList_resp rewards() const {
    mtPtclGetRewardsList_resp reply{.sResult = OK};
    for (const auto& [date, day] : std::views::reverse(world_.prix.days)) {
      if (!world_.prix.isPrizeWaiting(date)) continue;
      const int place = prixPlaceOf(day.best);
      mtPrixRewardsItem& reward = reply.kItem[reply.ucNum++];
      reward = {
          .iId = numberOf(date), .usRank = static_cast<std::uint16_t>(place), .kReward = prizeOf(place)};
      putDate(reward, date);
    }
    return reply;
  }

  mtPtclGetRewards_resp claim(int id) {
    const Date date = dateOf(id);
    if (!world_.prix.isPrizeWaiting(date)) return {.sResult = FAIL_REGAWARD_NULL, .iId = id};
    const mtGoodsVal goods = prizeOf(prixPlaceOf(world_.prix.bestOf(date)));
    world_.prix.days[date].isPaid = true;
    world_.earn(goods);
    return {.sResult = OK, .iId = id, .kReward = goods};
  }

 private:
  static Date lastSunday() {  // before today
    return today() - days(std::chrono::weekday(today()).iso_encoding());
  }
  // The best results of all days after that one.
  int pointsAfter(Date date) const {
    int points = 0;
    for (const auto& [each, day] : world_.prix.days) points += each > date ? day.best : 0;
    return points;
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
