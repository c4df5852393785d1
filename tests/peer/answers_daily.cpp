// What the player gets for coming back: the monthly sign-in and the awards of his first days.
#include <algorithm>
#include <iterator>
#include <span>

#include "core/goods.h"
#include "net/protocol/gifts.h"
#include "tests/peer/answers.h"

namespace peer {
namespace {

// VIPs of his level get the reward of each sixth day twice. After the last one the first comes again.
mtPtclMonthSignCfg_resp month(const Presents& signIns) {
  constexpr int kDays = 30;
  constexpr mtGoodsVal kRewards[] = {{kGold, 2000}, {3, 2}, {4, 5}, {kDiamond, 10}, {8, 5}, {6, 1}};
  const bool isSigned = !signIns.isNextReady();
  // `taken` counts today as soon as it is signed, so then one is taken off: 31 taken and signed
  // gives (31 - 1) % 30 = 0, the first day again.
  mtPtclMonthSignCfg_resp month{.ucNumDay = kDays,
                                .ucTodayIdx = static_cast<std::uint8_t>((signIns.taken - isSigned) % kDays),
                                .ucSignedToday = isSigned,
                                .ucNumValue = 10};
  for (std::size_t day = 0; day < month.ucNumDay; ++day) {
    // The last of the six rewards, at the indices 5, 11, 17, 23 and 29.
    const bool isBest = day % std::size(kRewards) == std::size(kRewards) - 1;
    month.kDay[day] = {kRewards[day % std::size(kRewards)], isBest ? World::kVipLevel : std::uint8_t{0},
                       isBest};
  }
  // Level 0 stays at 0 from the initialisation; level 3 gives 500 * 3 * 3 = 4500.
  for (std::uint32_t level = 1; level < month.ucNumValue; ++level)
    month.puiValue[level] = 500 * level * level;
  return month;
}

// The table has every day as taken, and the loop below sets back those from `taken` on. With 3
// taken and the next one ready, the indices 0 to 2 stay taken, 3 is ready and the later ones are
// not due.
mtPtclRegAwardNewCfg_resp firstDays(const Presents& awards) {
  enum State : std::uint8_t { kNotDue, kReady, kTaken };
  const bool isReady = awards.isNextReady();
  mtPtclRegAwardNewCfg_resp days{
      .sResult = OK,
      .ucNumDay = kFirstDays,
      .ucCurDay = static_cast<std::uint8_t>(std::min(awards.taken - !isReady, kFirstDays - 1)),
      .kDay = {{kTaken, 2, {{kGold, 2000}, {3, 2}}},
               {kTaken, 3, {{kGold, 3000}, {4, 3}, {kTicket, 20}}},
               {kTaken, 4, {{kGold, 5000}, {kDiamond, 20}, {20, 1}, {kTicket, 30}}},
               {kTaken, 2, {{kGold, 8000}, {16, 2}}},
               {kTaken, 3, {{kGold, 10000}, {21, 2}, {22, 2}}},
               {kTaken, 3, {{kDiamond, 50}, {5, 1}, {kTicket, 50}}},
               {kTaken, 5, {{kGold, 50000}, {kDiamond, 100}, {6, 2}, {7, 1}, {3, 10}}}}};
  for (int day = awards.taken; day < kFirstDays; ++day)
    days.kDay[day].ucState = isReady && day == awards.taken ? kReady : kNotDue;
  return days;
}

mtPtclMonthSign_resp sign(World& world) {
  if (!world.signIns.isNextReady()) return {.sResult = FAIL_ALREADY_SIGN_IN};
  // The reward comes from the same calendar that the player is shown, so the two agree.
  const mtPtclMonthSignCfg_resp calendar = month(world.signIns);
  const auto& [reward, vipLevel, isBest] = calendar.kDay[calendar.ucTodayIdx];
  const std::uint32_t extra = calendar.puiValue[World::kVipLevel];
  const bool isDouble = vipLevel != 0 && vipLevel <= World::kVipLevel;
  world.signIns.take();
  // In 64 bits, so that doubling cannot overflow. The reply has the single amount and says with
  // ucDouble that it came twice.
  world.earn(reward.usType, std::int64_t{reward.uiNum} * (isDouble ? 2 : 1));
  world.earn(kGold, extra);
  return {
      .sResult = OK, .ucDouble = isDouble, .kReward = reward, .iGoldAdd = static_cast<std::int32_t>(extra)};
}

// The next one is the only one that can be ready.
mtPtclGetRegAwardNew_resp award(World& world, std::uint8_t number) {
  mtPtclGetRegAwardNew_resp reply{.sResult = FAIL_REGAWARD_NULL, .ucDay = number};
  // `number` counts from 1 and `taken` from 0: with 2 taken only 3 passes. This also keeps the
  // index below from going under 0.
  if (number != world.firstDays.taken + 1 || number > kFirstDays || !world.firstDays.isNextReady())
    return reply;
  // A copy, as the list it comes from is gone at the end of this statement.
  const mtRegAwardNewItem day = firstDays(world.firstDays).kDay[number - 1];
  world.firstDays.take();
  reply.sResult = OK;
  reply.ucNumGoods = day.ucNumGoods;
  std::copy_n(day.kGoods, day.ucNumGoods, reply.kGoods);
  for (const mtGoodsVal& item : std::span(day.kGoods, day.ucNumGoods)) world.earn(item);
  return reply;
}

}  // namespace

// The handlers keep a reference to the world, so it has to live as long as the server may call
// them.
void answerDaily(GameServer& server, World& world) {
  server.on(Request::monthSignCfg,
            [&world](Client& client, const Message&) { client.send(month(world.signIns)); });
  server.on<mtPtclMonthSign_invoke>([&world](Client& client, const auto&) { client.send(sign(world)); });
  server.on(Request::regAwardNewCfg,
            [&world](Client& client, const Message&) { client.send(firstDays(world.firstDays)); });
  server.on<mtPtclGetRegAwardNew_body>(
      [&world](Client& client, const auto& request) { client.send(award(world, request.ucDay)); });
}

}  // namespace peer
