// The rankings of the main hall, and what famous players say there.
#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/field_text.h"
#include "core/goods.h"
#include "net/protocol/ranks.h"
#include "tests/peer/answers.h"
#include "tests/peer/others.h"

namespace peer {
namespace {

// Type 0 ranks by gold, 1 to 6 by the catches of a period, 7 and 8 by torpedoes. kTypes is the
// first number that is no type.
constexpr int kSilverTorpedoes = 7, kGoldTorpedoes = 8, kTypes = 9;

// Puts the player into the same form as the others, so that one list can hold both. His gold isn't
// filled in: his own value reaches rankedWith as a separate number.
Other playerOf(const World& world) {
  return {.userId = world.userId, .name = world.accounts.nameOf(world.userId), .vipLevel = World::kVipLevel};
}

// The others and, behind those who have as much, the player.
std::vector<Ranked> rankedWith(const Other& player, std::int64_t own,
                               const std::function<double(const Other&)>& valueOf) {
  std::vector<Ranked> list = ranked(player.name, valueOf);
  // Looks for the first who has strictly less. With 50 of his own among 80, 50 and 20 he comes
  // third; if nobody has less, he goes to the end.
  const auto below = std::ranges::find_if(list, [own](const Ranked& other) { return other.value < own; });
  // The list keeps the address, not a copy, so player must live as long as the list does.
  list.insert(below, {&player, own});
  return list;
}

class Ranks {
 public:
  explicit Ranks(World& world) : world_(world) {}

  mtPtclOtherRankList_resp list(int type) const {
    mtPtclOtherRankList_resp reply{.ucRankType = static_cast<std::uint8_t>(type)};
    // Also guards periodOf, which uses the type as an index.
    if (type < 0 || type >= kTypes) return reply;
    // A variable of its own, because the list points to it and the loop knows the player's row by
    // this address.
    const Other self = playerOf(world_);
    reply.llMyValue = ownValue(type);
    for (const auto& [player, value] :
         rankedWith(self, reply.llMyValue, [&](const Other& each) { return valueOf(each, type); })) {
      // If he stands behind the 30 rows, the loop ends before it meets him and iMyRank stays 0;
      // llMyValue is sent anyway.
      if (reply.ucNum == kShown) break;
      mtPtclOtherRankItem& item = reply.kRankItem[reply.ucNum++];
      putText(item.pcNickName, player->name);
      item.ucVipLevel = player->vipLevel;
      item.iUserId = player->userId;
      item.llValue = value;
      // ucNum has already been raised for this row, so the first place is 1.
      if (player == &self) reply.iMyRank = reply.ucNum;
    }
    return reply;
  }

  // Command 1 sets a message, and the others just read one. Both end in the same lookup, so a
  // writer gets back what was stored. For somebody without a message the reply is OK with an empty
  // text.
  mtPtclGoodsRankMessage_resp word(const mtPtclGoodsRankMessage_invoke& request) {
    mtPtclGoodsRankMessage_resp reply{.sResult = OK, .ucCmd = request.ucCmd, .iUserId = request.iUserId};
    if (request.ucCmd == 1) {
      // A player may set no words but his own.
      if (request.iUserId != world_.userId) return {.sResult = FAIL_GU_NO_RIGHT, .ucCmd = request.ucCmd};
      words_[request.iUserId] = request.pcMessage;
    }
    if (const auto found = words_.find(request.iUserId); found != words_.end())
      putText(reply.pcMessage, found->second);
    return reply;
  }

 private:
  static constexpr std::uint8_t kShown = 30;

  // Whole ones: a list doesn't change before the next begins.
  static std::pair<Date, Date> periodOf(int type) {
    using std::chrono::days, std::chrono::months;
    const Date day = today(), week = weekOf(day);
    const std::chrono::year_month_day date(day);
    const auto month = date.year() / date.month();
    // In the order of types 1 to 6, each from its first day up to an end that is excluded. On 15
    // January 2024 type 3 runs from 1 January to 1 February, and type 4 from 1 December 2023 to 1
    // January: the arithmetic of months carries over the year.
    const std::pair<Date, Date> periods[] = {{day, day + days(1)},
                                             {day - days(1), day},
                                             {month / 1, (month + months(1)) / 1},
                                             {(month - months(1)) / 1, month / 1},
                                             {week, week + days(7)},
                                             {week - days(7), week}};
    // Good for types 1 to 6 alone; callers must have dealt with 0, 7 and 8.
    return periods[type - 1];
  }

  // The three kinds of stock come from what he owns now; the remaining types count his catches.
  std::int64_t ownValue(int type) const {
    constexpr int kSilverTorpedo = 17, kGoldTorpedo = 6;
    if (type == 0) return world_.owned(kGold);
    if (type == kSilverTorpedoes) return world_.owned(kSilverTorpedo);
    return type == kGoldTorpedoes ? world_.owned(kGoldTorpedo) : scoreOf(type);
  }

  // The player has no other score than what he has caught in this run.
  int scoreOf(int type) const {
    int score = 0;
    const auto& [first, end] = periodOf(type);
    for (const auto& [caught, worth] : world_.catches) score += first <= caught && caught < end ? worth : 0;
    return score;
  }

  // Of gold, of the catches of this day, month and week and of the last ones, and of torpedoes.
  static double valueOf(const Other& player, int type) {
    if (type == 0) return player.gold - reached(player, List::gold, today()) / 50;
    // The root draws the others closer together: 10,000 reached makes 2 and 250,000 makes 10, so
    // 25 times as much counts for five times.
    if (type == kSilverTorpedoes) return std::sqrt(reached(player, List::silverTorpedoes)) / 50;
    if (type == kGoldTorpedoes) return std::sqrt(reached(player, List::goldTorpedoes)) / 80;
    double score = 0;
    const auto& [first, end] = periodOf(type);
    // Adding up single days keeps the lists in step: a player's value for today is part of his
    // value for this week and this month.
    for (Date day = first; day < end; day += std::chrono::days(1))
      score += reached(player, List::catches, day) / 2700;
    return score;
  }

  World& world_;
  // By user id. What the player writes lasts as long as this object; the two given here need at
  // least 21 others.
  std::map<int, std::string> words_{
      {others()[7].userId, "The sea gives to those who wait."},
      {others()[20].userId,
       written("Patience catches the big ones.", "[255|0|0]Mine is red. %s%n\nAnd goes on below.")}};
};

mtPtclClownRankList_bc clownHunters(const World& world) {
  mtPtclClownRankList_bc reply{.ucType = 1};
  const Other self = playerOf(world);
  // A million reached counts as 40. The player's own clownGold enters the list undivided.
  const auto goldOf = [](const Other& player) { return reached(player, List::clown, today()) / 25'000; };
  for (const auto& [player, score] : rankedWith(self, world.clownGold, goldOf)) {
    // The reply's array sets the limit here, not a number of rows.
    if (reply.ucNum == std::size(reply.kRankItem)) break;
    mtPtclClownRankItem& item = reply.kRankItem[reply.ucNum++];
    item.llScore = score;
    item.ucVipLevel = player->vipLevel;
    item.iUserId = player->userId;
    putText(item.pcNickName, player->name);
  }
  return reply;
}

}  // namespace

void answerRanks(GameServer& server, World& world) {
  const auto ranks = std::make_shared<Ranks>(world);
  server.on<mtPtclOtherRankList_invoke>(
      [ranks](Client& client, const auto& request) { client.send(ranks->list(request.ucRankType)); });
  server.on<mtPtclGoodsRankMessage_invoke>(
      [ranks](Client& client, const auto& request) { client.send(ranks->word(request)); });
  server.on<mtPtclCLownRankList_invoke>([&world](Client& client, const auto&) {
    client.send(mtPtclClownRankList_bc::kReply, clownHunters(world));
  });
}

}  // namespace peer
