// The grand prix: the player's standing, rankings, and the rewards that wait for him.
#include <algorithm>
#include <chrono>
#include <memory>
#include <ranges>
#include <span>
#include <utility>
#include <vector>

#include "core/field_text.h"
#include "core/goods.h"
#include "net/protocol/contest.h"
#include "tests/peer/answers.h"
#include "tests/peer/dates.h"
#include "tests/peer/racers.h"

namespace peer {
namespace {

using std::chrono::days;

// What the places of a day win.
struct Tier {
  // Places count from 1, and both ends belong to the tier.
  std::uint16_t first, last;
  mtGoodsVal prize;
};
// The tiers follow one another without gaps, from the best place down. info sends them all in this
// order and reads the racer at each last place, so a longer table needs as many racers and as much
// room in kPrixItem.
constexpr Tier kTiers[] = {{1, 1, {kTorpedo, 2}},   {2, 2, {6, 4}},          {3, 3, {kTicket, 150}},
                           {4, 4, {17, 6}},         {5, 5, {18, 11}},        {6, 10, {kGold, 10000}},
                           {11, 20, {kGold, 4000}}, {21, 50, {kGold, 2000}}, {51, 100, {kGold, 1000}}};

// Place 8 falls into the tier from 6 to 10 and wins 10000 gold. Place 0 and those behind 100 match
// no tier and win empty goods.
mtGoodsVal prizeOf(int place) {
  for (const Tier& tier : kTiers)
    if (tier.first <= place && place <= tier.last) return tier.prize;
  return {};
}

class PrixBook {
 public:
  // Holds no results of its own: the answers are worked out from the world at each request. What
  // it does remember is the login that info has last seen, so the handlers must share one book.
  explicit PrixBook(World& world) : world_(world) {}

  // The hall asks, too, when he has logged in: prizes that wait open their window then.
  mtPtclGetPrixInfo_resp info() {
    // True once after each login. With logins at 1 and toldAfter_ still 0 the first request finds
    // them different and stores 1; the second finds them equal.
    const bool isArriving = std::exchange(toldAfter_, world_.logins) != world_.logins;
    // A player who isn't greeted, or is sent on, doesn't stay in the hall. His first request after
    // a login then reports no rewards, so that no window opens on his way; the next one tells of
    // them.
    const bool stays = world_.greets && !world_.isSentOn;
    const int best = world_.prix.bestOf(today());
    const std::vector<Racer> racers = racersOf(today(), today() + days(1));
    const Racer leader = racersOfWeek().front();
    mtPtclGetPrixInfo_resp info{.sResult = OK,
                                .usRank = static_cast<std::uint16_t>(prixPlaceOf(best, List::prix, today())),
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
      // The last place of a tier shows what score it takes to get in: for places 6 to 10 that is
      // racers[9].
      const Racer& last = racers[tier.last - 1u];
      info.kPrixItem[i] = {
          .usRankLower = tier.first, .usRankUpper = tier.last, .iScore = last.score, .kReward = tier.prize};
      putText(info.kPrixItem[i].pcNickName, last.name);
    }
    return info;
  }

  mtPtclPrixRankWeekCur_resp week() const {
    mtPtclPrixRankWeekCur_resp reply{.sResult = OK};
    constexpr int kShown = 18;
    for (const Racer& racer : racersOfWeek() | std::views::take(kShown)) {
      // sNumItem is both the next free row and the count that the client reads.
      mtPrixWeeklyRankCurItem& item = reply.kItem[reply.sNumItem++];
      item.iScore = racer.score;
      putText(item.pcNickName, racer.name);
    }
    return reply;
  }

  mtPtclGetPrixRank_resp ranks(const mtPtclGetPrixRank_invoke& request) const {
    const bool isWeek = request.ucRankType != 0;
    // Type 0 means yesterday, type 1 the day before. A ranking by week ignores this and takes the
    // last whole week, though the reply bears the date of the day.
    const Date day = today() - days(1 + request.ucType), week = weekOf(today());
    const std::vector<Racer> racers = isWeek ? racersOf(week - days(7), week) : racersOf(day, day + days(1));
    mtPtclGetPrixRank_resp reply{
        .sResult = OK, .ucType = request.ucType, .ucRankType = request.ucRankType, .ucNumItem = 20};
    putDate(reply, day);
    for (int i = 0; i < reply.ucNumItem; ++i) {
      const Racer& racer = racers[static_cast<size_t>(i)];
      mtPrixRankItem& row = reply.kRankItem[i];
      // Rows of the week carry empty goods: the prizes of the tiers are for single days.
      row = {.usRank = static_cast<std::uint16_t>(i + 1),
             .ucVipLevel = racer.vip,
             .iScore = racer.score,
             .kReward = isWeek ? mtGoodsVal{} : prizeOf(i + 1)};
      putText(row.pcNickName, racer.name);
    }
    // The list has to hold the player himself, even without a score, since his entry is read below
    // in either case.
    const auto own = std::ranges::find(racers, world_.userId, &Racer::userId);
    const auto place = static_cast<int>(own - racers.begin()) + 1;
    reply.iMyScore = own->score;
    // His score is sent all the same; rank and reward stay zero.
    if (place > kPrixPlaces) return reply;  // behind all of them
    reply.usMyRank = static_cast<std::uint16_t>(place);
    if (!isWeek) reply.kMyReward = prizeOf(place);
    return reply;
  }

  mtPtclGetPrixRankWeek_resp champions() const {
    mtPtclGetPrixRankWeek_resp reply{.sResult = OK, .ucNumItem = 15};
    // Starts where the running week begins, so that it is left out. The first row covers the seven
    // days before this date, the second the seven before those, and so on for 15 weeks.
    Date end = weekOf(today());
    for (mtPrixRankWeekItem& row : std::span(reply.kRankItem, reply.ucNumItem)) {
      const Racer champion = racersOf(end - days(7), end).front();
      row.iScore = champion.score;
      // end belongs to the following week, so the last day of the champion's own week is the one
      // before.
      putDate(row, end - days(1));
      putText(row.pcNickName, champion.name);
      end -= days(7);
    }
    return reply;
  }

  // The torpedoes of his challenges wait among them, under ids of their own.
  mtPtclGetRewardsList_resp rewards() const {
    mtPtclGetRewardsList_resp reply{.sResult = OK};
    // Both ends count, from today back to the oldest day for which a prize still waits. Each day
    // can add two rewards, one from either book.
    for (Date date = today(); date >= today() - OwnPrix::kPrizesWait; date -= days(1))
      for (const int id : {numberOf(date), kChallenges + numberOf(date)})
        if (bookOf(id).isPrizeWaiting(date)) reply.kItem[reply.ucNum++] = rewardOf(id);
    return reply;
  }

  mtPtclGetRewards_resp claim(int id) {
    // The remainder is the number of the day for both kinds of id: 19723 asks for the prix of that
    // day, 1019723 for its challenges.
    const Date date = dateOf(id % kChallenges);
    // The id comes from the client, so it is tested here again and not taken from the list that
    // was sent.
    if (!bookOf(id).isPrizeWaiting(date)) return {.sResult = FAIL_REGAWARD_NULL, .iId = id};
    // From the same rewardOf as the list, so he gets what he was shown.
    const mtGoodsVal goods = rewardOf(id).kReward;
    bookOf(id).days[date].isPaid = true;
    world_.earn(goods);
    return {.sResult = OK, .iId = id, .kReward = goods};
  }

 private:
  static constexpr int kChallenges = 1'000'000;  // added to the number of the day

  OwnPrix& bookOf(int id) const { return id < kChallenges ? world_.prix : world_.challenges; }
  // Works out the place anew from his best result of that day; the book tells which list he is
  // ranked in and which prizes count.
  mtPrixRewardsItem rewardOf(int id) const {
    const Date date = dateOf(id % kChallenges);
    const int place =
        prixPlaceOf(bookOf(id).bestOf(date), id < kChallenges ? List::prix : List::challenges, date);
    mtPrixRewardsItem reward{.iId = id,
                             .usRank = static_cast<std::uint16_t>(place),
                             .kReward = id < kChallenges ? prizeOf(place) : torpedoFor(place)};
    putDate(reward, date);
    return reward;
  }

  std::vector<Racer> racersOf(Date first, Date end) const {
    // The member hides the free function of the same name, hence the full name.
    return peer::racersOf(world_, List::prix, first, end);
  }
  // The end is excluded, so it has to be tomorrow for today's results to count.
  std::vector<Racer> racersOfWeek() const { return racersOf(weekOf(today()), today() + days(1)); }  // so far

  World& world_;
  int toldAfter_ = 0;  // logins
};

}  // namespace

void answerPrix(GameServer& server, World& world) {
  // The handlers own the book together and keep it alive after this function returns.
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
  server.on<mtPtclGetRewards_invoke>(
      [book](Client& client, const auto& request) { client.send(book->claim(request.iId)); });
}

}  // namespace peer
