// The rankings of the main hall, and what famous players say there.
#include <algorithm>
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

constexpr int kTypes = 9;

class Ranks {
 public:
  explicit Ranks(World& world) : world_(world) {}

  // Of gold, of the scores of this day, month and week and of the last ones, and of two torpedoes' masters.
  mtPtclOtherRankList_resp list(int type) const {
    constexpr std::int64_t kFirst[kTypes] = {240'000'000, 88'000,  91'500, 1'930'000, 0,
                                             410'000,     436'000, 320,    95};
    mtPtclOtherRankList_resp reply{.ucRankType = static_cast<std::uint8_t>(type)};
    if (type < 0 || type >= kTypes) return reply;
    const std::int64_t own = type == 0   ? world_.owned(kGold)
                             : type <= 6 ? scoreOf(type)
                                         : (type == 7 && world_.isKnown ? 140 : 0);
    std::int64_t value = kFirst[type];
    for (std::size_t i = 0; value > 0 && reply.ucNum < kShown; ++i, value = value * 4 / 5) {
      if (reply.iMyRank == 0 && own > value) {
        add(reply, world_.accounts.nameOf(world_.userId), World::kVipLevel, world_.userId, own);
        reply.iMyRank = reply.ucNum;
      }
      const Other& player = other(i * 3 + static_cast<std::size_t>(type));
      if (reply.ucNum < kShown) add(reply, player.name, player.vipLevel, player.userId, value);
    }
    reply.llMyValue = own;
    return reply;
  }

  mtPtclGoodsRankMessage_resp word(const mtPtclGoodsRankMessage_invoke& request) {
    mtPtclGoodsRankMessage_resp reply{.sResult = OK, .ucCmd = request.ucCmd, .iUserId = request.iUserId};
    if (request.ucCmd == 1) {
      if (request.iUserId != world_.userId) return {.sResult = FAIL_GU_NO_RIGHT, .ucCmd = request.ucCmd};
      words_[request.iUserId] = request.pcMessage;
    }
    if (const auto found = words_.find(request.iUserId); found != words_.end())
      putText(reply.pcMessage, found->second);
    return reply;
  }

 private:
  static constexpr std::uint8_t kShown = 30;

  // The player has no other score than what he has caught in this run.
  int scoreOf(int type) const {
    using std::chrono::days, std::chrono::months;
    const Date day = today(), tomorrow = day + days(1),
               week = day - days(std::chrono::weekday(day).iso_encoding() - 1);
    const std::chrono::year_month_day date(day);
    const Date month = date.year() / date.month() / 1,
               lastMonth = (date.year() / date.month() - months(1)) / 1;
    const std::pair<Date, Date> periods[] = {{day, tomorrow},   {day - days(1), day},
                                             {month, tomorrow}, {lastMonth, month},
                                             {week, tomorrow},  {week - days(7), week}};
    int score = 0;
    const auto& [first, end] = periods[type - 1];
    for (const auto& [caught, worth] : world_.catches) score += first <= caught && caught < end ? worth : 0;
    return score;
  }

  static void add(mtPtclOtherRankList_resp& reply, const std::string& name, std::uint8_t vip, int id,
                  std::int64_t value) {
    mtPtclOtherRankItem& item = reply.kRankItem[reply.ucNum++];
    putText(item.pcNickName, name);
    item.ucVipLevel = vip;
    item.iUserId = id;
    item.llValue = value;
  }

  World& world_;
  std::map<int, std::string> words_{
      {other(7).userId, "The sea gives to those who wait."},
      {other(10).userId,
       written("Patience catches the big ones.", "[255|0|0]Mine is red. %s%n\nAnd goes on below.")}};
};

mtPtclClownRankList_bc clownHunters() {
  mtPtclClownRankList_bc reply{.ucType = 1, .ucNum = 12};
  std::int64_t score = 9'600;
  for (std::uint8_t i = 0; i < reply.ucNum; ++i, score -= score / 4) {
    mtPtclClownRankItem& item = reply.kRankItem[i];
    item.llScore = score;
    item.ucVipLevel = other(i).vipLevel;
    item.iUserId = other(i).userId;
    putText(item.pcNickName, other(i).name);
    const mtGoodsVal rewards[] = {{kGold, 9'000u / (i + 1u)}, {kDiamond, 50}, {3, 5}, {21, 1}};
    item.ucNum = static_cast<std::uint8_t>(std::max(4 - i, 1));
    std::copy_n(rewards, item.ucNum, item.kRewards);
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
  server.answer(mtPtclCLownRankList_invoke::kId, clownHunters());
}

}  // namespace peer
