// What the player gets for coming back: the monthly sign-in and the awards of his first days.
#include <algorithm>
#include <iterator>
#include <span>

#include "core/goods.h"
#include "net/protocol/gifts.h"
#include "tests/peer/answers.h"
#include "tests/peer/of_each.h"

namespace peer {
namespace {

// VIPs of his level get the reward of each sixth day twice.
mtPtclMonthSignCfg_resp month(int signIns) {
  constexpr mtGoodsVal kRewards[] = {{kGold, 2000}, {3, 2}, {4, 5}, {kDiamond, 10}, {8, 5}, {6, 1}};
  mtPtclMonthSignCfg_resp month{
      .ucNumDay = 30, .ucTodayIdx = static_cast<std::uint8_t>(signIns), .ucNumValue = 10};
  for (std::size_t day = 0; day < month.ucNumDay; ++day) {
    const bool isBest = day % std::size(kRewards) == std::size(kRewards) - 1;
    month.kDay[day] = {kRewards[day % std::size(kRewards)], isBest ? World::kVipLevel : std::uint8_t{0},
                       isBest};
  }
  for (std::uint32_t level = 1; level < month.ucNumValue; ++level)
    month.puiValue[level] = 500 * level * level;
  return month;
}

enum State : std::uint8_t { kNotDue, kReady, kTaken };

// Yesterday's award has been left lying.
mtPtclRegAwardNewCfg_resp firstDays(int before) {
  mtPtclRegAwardNewCfg_resp days{
      .sResult = OK,
      .ucNumDay = 7,
      .ucCurDay = static_cast<std::uint8_t>(before),
      .kDay = {{kTaken, 2, {{kGold, 2000}, {3, 2}}},
               {kTaken, 3, {{kGold, 3000}, {4, 3}, {kTicket, 20}}},
               {kTaken, 4, {{kGold, 5000}, {kDiamond, 20}, {20, 1}, {kTicket, 30}}},
               {kTaken, 2, {{kGold, 8000}, {16, 2}}},
               {kTaken, 3, {{kGold, 10000}, {21, 2}, {22, 2}}},
               {kTaken, 3, {{kDiamond, 50}, {5, 1}, {kTicket, 50}}},
               {kTaken, 5, {{kGold, 50000}, {kDiamond, 100}, {6, 2}, {7, 1}, {3, 10}}}}};
  for (int day = std::max(before - 1, 0); day < days.ucNumDay; ++day)
    days.kDay[day].ucState = day <= before ? kReady : kNotDue;
  return days;
}

mtPtclMonthSign_resp sign(World& world, mtPtclMonthSignCfg_resp& month) {
  mtPtclMonthSign_resp reply{.sResult = FAIL_ALREADY_SIGN_IN};
  if (month.ucSignedToday) return reply;
  month.ucSignedToday = 1;
  world.signInWaits = false;
  const mtPtclMonthSignItem& day = month.kDay[month.ucTodayIdx];
  reply = {.sResult = OK,
           .ucDouble = day.ucVipDouble != 0 && day.ucVipDouble <= World::kVipLevel,
           .kReward = day.kReward,
           .iGoldAdd = static_cast<std::int32_t>(month.puiValue[World::kVipLevel])};
  world.goods[day.kReward.usType] += day.kReward.uiNum * (reply.ucDouble ? 2 : 1);
  world.goods[kGold] += month.puiValue[World::kVipLevel];
  return reply;
}

mtPtclGetRegAwardNew_resp award(World& world, mtPtclRegAwardNewCfg_resp& days, std::uint8_t number) {
  mtPtclGetRegAwardNew_resp reply{.sResult = FAIL_REGAWARD_NULL, .ucDay = number};
  if (number < 1 || number > days.ucNumDay || days.kDay[number - 1].ucState != kReady) return reply;
  mtRegAwardNewItem& day = days.kDay[number - 1];
  day.ucState = kTaken;
  world.awardWaits = std::ranges::any_of(days.kDay, [](const auto& each) { return each.ucState == kReady; });
  reply.sResult = OK;
  reply.ucNumGoods = day.ucNumGoods;
  std::copy_n(day.kGoods, day.ucNumGoods, reply.kGoods);
  for (const mtGoodsVal& item : std::span(day.kGoods, day.ucNumGoods)) world.goods[item.usType] += item.uiNum;
  return reply;
}

}  // namespace

void answerDaily(GameServer& server, World& world) {
  const OfEach calendar(world, month(world.past.signIns));
  server.on(Request::monthSignCfg, [calendar](Client& client, const Message&) { client.send(*calendar); });
  server.on<mtPtclMonthSign_invoke>([&world, calendar](Client& client, const mtPtclMonthSign_invoke&) {
    client.send(sign(world, *calendar));
  });
  const OfEach days(world, firstDays(world.past.days));
  server.on(Request::regAwardNewCfg, [days](Client& client, const Message&) { client.send(*days); });
  server.on<mtPtclGetRegAwardNew_body>(
      [&world, days](Client& client, const mtPtclGetRegAwardNew_body& request) {
        client.send(award(world, *days, request.ucDay));
        if (world.hasGiven) world.hasGiven();
      });
}

}  // namespace peer
