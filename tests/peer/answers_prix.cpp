// The grand prix: the player's standing, rankings, and the rewards that wait for him.
#include <algorithm>
#include <chrono>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "core/field_text.h"
#include "core/goods.h"
#include "net/protocol/contest.h"
#include "tests/peer/answers.h"
#include "tests/peer/dates.h"
#include "tests/peer/of_each.h"
#include "tests/peer/others.h"

namespace peer {
namespace {

using std::chrono::days;

// What the places of a day win.
struct Tier {
  std::uint16_t first, last;
  mtGoodsVal prize;
};
constexpr Tier kTiers[] = {{1, 1, {kTorpedo, 2}},    {2, 2, {6, 2}},           {3, 3, {kTicket, 30}},
                           {4, 4, {17, 2}},          {5, 5, {18, 2}},          {6, 10, {kGold, 50000}},
                           {11, 20, {kGold, 20000}}, {21, 50, {kGold, 10000}}, {51, 100, {kGold, 5000}}};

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
  PrixBook(World& world, Date today) : world_(world), today_(today) {
    const auto add = [this](int daysAgo, int place) {
      mtPrixRewardsItem reward{.iId = static_cast<int>(rewards_.size()) + 1,
                               .usRank = static_cast<std::uint16_t>(place),
                               .kReward = prizeOf(place)};
      putDate(reward, today_ - days(daysAgo));
      rewards_.push_back(reward);
    };
    for (int day = 0; day < std::ssize(places()); ++day)
      if (places()[static_cast<size_t>(day)] > 0) add(day + 1, places()[static_cast<size_t>(day)]);
    if (!rewards_.empty()) add(13, 1);
  }

  // Nothing greets a player who has just logged in.
  mtPtclGetPrixInfo_resp info() {
    const bool isArriving = std::exchange(toldAfter_, world_.logins) != world_.logins;
    const std::vector<Racer> racers = racersOf(0, std::size(kPrixScores), world_.prix.best);
    mtPtclGetPrixInfo_resp info{.sResult = OK,
                                .usRank = static_cast<std::uint16_t>(world_.prix.place()),
                                .iScore = world_.prix.best,
                                .usBullet = static_cast<std::uint16_t>(world_.prix.bullets),
                                .ucRoomId = 11,
                                .ucJoinFree = static_cast<std::uint8_t>(world_.prix.freeEntries),
                                .ucNumItem = std::size(kTiers),
                                .ucGunLevelLimit = 5,
                                .ucGunLevelLimitSwitch = 1,
                                .ucHasRewards = !isArriving && !rewards_.empty(),
                                .kPrixGoodsA = {kGold, 1000},
                                .kPrixGoodsB = {0, std::size(kChampions)},
                                .iScoreWeekly = championOf(0).score,
                                .iPrixValueA = kChampions[0],
                                .uiGoldMin = 2000,
                                .ucPrixFlagB = 1,
                                .ucIsOpen = 1};
    putDate(info, today_);
    putText(info.pcNickNameWeekly, championOf(0).name);
    for (size_t i = 0; i < std::size(kTiers); ++i) {
      const Tier& tier = kTiers[i];
      const Racer& last = racers[std::min<size_t>(tier.last, racers.size()) - 1];
      info.kPrixItem[i] = {.usRankLower = tier.first,
                           .usRankUpper = tier.last,
                           .iScore = tier.last <= racers.size() ? last.score : last.score * 10 / tier.last,
                           .kReward = tier.prize};
      putText(info.kPrixItem[i].pcNickName, last.name);
    }
    return info;
  }

  mtPtclPrixRankWeekCur_resp week() const {
    mtPtclPrixRankWeekCur_resp reply{.sResult = OK, .sNumItem = 18};
    const std::vector<Racer> racers = racersOf(3, 18, world_.prix.best, 5);
    for (int i = 0; i < reply.sNumItem; ++i) {
      constexpr int kLastWithPrize = 14;
      mtPrixWeeklyRankCurItem& item = reply.kItem[i];
      const bool isChampion = i < std::ssize(kChampions);
      const mtGoodsVal prize = isChampion || i >= kLastWithPrize ? mtGoodsVal{} : prizeOf(i + 1);
      item = {.iScore = racers[static_cast<size_t>(i)].score,
              .usRewardType = prize.usType,
              .iRewardNum = isChampion ? 3 - i : static_cast<int>(prize.uiNum),
              .iChampionNum = isChampion ? kChampions[i] : 0};
      putText(item.pcNickName, racers[static_cast<size_t>(i)].name);
    }
    return reply;
  }

  mtPtclGetPrixRank_resp ranks(const mtPtclGetPrixRank_invoke& request) const {
    const bool isWeek = request.ucRankType != 0;
    const size_t day = std::min<size_t>(request.ucType, places().size() - 1);
    const int own = isWeek ? 0 : places()[day];
    mtPtclGetPrixRank_resp reply{.sResult = OK,
                                 .ucType = request.ucType,
                                 .ucRankType = request.ucRankType,
                                 .ucNumItem = 20,
                                 .usMyRank = static_cast<std::uint16_t>(own),
                                 .kMyReward = prizeOf(own)};
    putDate(reply, today_ - days(day + 1));
    std::vector<Racer> racers = racersOf(isWeek ? 0 : day * 7 + 4, 20, 0, isWeek ? kLastWeek : 1);
    if (own > 0) {
      Racer& player = racers[static_cast<size_t>(own) - 1];
      player.name = world_.accounts.nameOf(world_.userId);
      player.vip = World::kVipLevel;
      reply.iMyScore = player.score;
    }
    for (int i = 0; i < reply.ucNumItem; ++i) {
      const Racer& racer = racers[static_cast<size_t>(i)];
      const bool isChampion = isWeek && i < std::ssize(kChampions);
      mtPrixRankItem& row = reply.kRankItem[i];
      row = {.usRank = static_cast<std::uint16_t>(i + 1),
             .ucVipLevel = racer.vip,
             .iScore = racer.score,
             .kReward = isChampion ? mtGoodsVal{0, static_cast<std::uint32_t>(3 - i)} : prizeOf(i + 1),
             .iRankArgA = isChampion ? kChampions[i] : 0};
      putText(row.pcNickName, racer.name);
    }
    return reply;
  }

  mtPtclGetPrixRankWeek_resp champions() const {
    mtPtclGetPrixRankWeek_resp reply{.sResult = OK, .ucNumItem = 15};
    const Date sunday = today_ - (std::chrono::weekday(today_) - std::chrono::Sunday);
    for (int i = 0; i < reply.ucNumItem; ++i) {
      reply.kRankItem[i].iScore = championOf(i).score;
      putDate(reply.kRankItem[i], sunday - std::chrono::weeks(i));
      putText(reply.kRankItem[i].pcNickName, championOf(i).name);
    }
    return reply;
  }

  mtPtclGetRewardsList_resp rewards() const {
    mtPtclGetRewardsList_resp reply{.sResult = OK, .ucNum = static_cast<std::uint8_t>(rewards_.size())};
    std::ranges::copy(rewards_, reply.kItem);
    return reply;
  }

  mtPtclGetRewards_resp claim(int id) {
    const auto found = std::ranges::find(rewards_, id, &mtPrixRewardsItem::iId);
    if (found == rewards_.end()) return {.sResult = FAIL_REGAWARD_NULL, .iId = id};
    const mtGoodsVal goods = found->kReward;
    rewards_.erase(found);
    world_.earn(goods);
    return {.sResult = OK, .iId = id, .kReward = goods};
  }

 private:
  const std::array<int, 3>& places() const { return world_.past.prixPlaces; }

  static constexpr int kLastWeek = 6;  // days of racing

  static Racer championOf(int weeksAgo) {
    const Other& player = other(static_cast<size_t>(weeksAgo));
    return {player.name, player.vipLevel, kLastWeek * kPrixScores[0] - weeksAgo * 1234 % 9000};
  }

  // Some of the others after so many days, the best first, and among them the player if he has points.
  std::vector<Racer> racersOf(size_t first, size_t count, int ownScore, int after = 1) const {
    std::vector<Racer> racers;
    for (size_t i = 0; i < count; ++i) {
      const int score = i < std::size(kPrixScores) ? kPrixScores[i] : 400 - static_cast<int>(i) * 12;
      racers.push_back({other(first + i).name, other(first + i).vipLevel, score * after});
    }
    if (ownScore > 0) racers.push_back({world_.accounts.nameOf(world_.userId), World::kVipLevel, ownScore});
    std::ranges::stable_sort(racers, std::greater(), &Racer::score);
    racers.resize(count);
    return racers;
  }

  World& world_;
  Date today_;
  std::vector<mtPrixRewardsItem> rewards_;
  int toldAfter_ = 0;  // logins
};

}  // namespace

void answerPrix(GameServer& server, World& world) {
  const OfEach book(world, PrixBook(world, today()));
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
