// What the player gets in the main hall: his bag, gifts, relief gold, rewards for codes;
// and what he is told there.
#include <algorithm>
#include <iterator>

#include "core/field_text.h"
#include "core/goods.h"
#include "net/protocol/account.h"
#include "net/protocol/charge.h"
#include "net/protocol/contest.h"
#include "net/protocol/gifts.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/social.h"
#include "tests/peer/answers.h"
#include "tests/peer/codes.h"

namespace peer {
namespace {

constexpr std::uint32_t kReliefGold = 2000;
constexpr std::int32_t kGoldOfTheHour = 2000;
constexpr mtGoodsVal kReviewReward{1, 1000};

// By their codes: a small gift and gold for the side games, once a day each; and all that is needed for stronger
// cannons.
constexpr mtGoodsVal kStakes[] = {{kGold, 200'000}};
constexpr mtGoodsVal kTreasure[] = {{kDiamond, 5000}, {8, 60},  {9, 60}, {10, 60},
                                    {11, 60},         {12, 30}, {41, 1}, {42, 1}};
constexpr int kSmeltingBegins = 36;  // cannon level

// Into a list of the reply; the answer is their number.
template <size_t N, size_t M>
std::uint8_t give(World& world, const mtGoodsVal (&goods)[N], mtGoodsVal (&list)[M]) {
  // A reply with too short a list does not compile, so the copy cannot run over its end.
  static_assert(N <= M);
  for (const mtGoodsVal& item : goods) world.earn(item);
  std::copy_n(goods, N, list);
  return N;
}

// Goods that have been used up are named, too: his bag sells some of them.
mtPtclGetPackage_resp bagPage(World& world, const mtPtclGetPackage_body& request) {
  mtPtclGetPackage_resp page{.sResult = OK, .usIdxBeg = request.usIdxBeg};
  // The client may ask for more than the reply has room for.
  const size_t most = std::min<size_t>(request.usGetNum, std::size(page.kGoods));
  for (std::uint16_t id = 1; id < world.goods.size(); ++id) {
    // Put down as known while he has some, so that it stays in the list when the last one is gone.
    if (world.goods[id] > 0) world.known.insert(id);
    // The order of the tests counts: usTotal goes up for known goods only, and goes on when the
    // page is full. With 35 known, usIdxBeg 20 and usGetNum 10, the 21st to the 30th are sent and
    // usTotal is 35.
    if (!world.known.contains(id) || page.usTotal++ < request.usIdxBeg || page.usNumGoods >= most) continue;
    page.kGoods[page.usNumGoods++] = {id, world.worn == id, world.owned(id)};
  }
  return page;
}

mtPtclGiveGold_resp relief(World& world, const mtPtclGiveGold_body& request) {
  mtPtclGiveGold_resp reply{.sResult = OK, .ucType = request.ucType};
  // The second test overwrites the first: somebody who has gold and no claims left is told about
  // the claims.
  if (world.goods[kGold] > 0) reply.sResult = FAIL_GOLD_TOO_MUCH;
  if (world.reliefClaimsLeft == 0) reply.sResult = FAIL_GIVE_GOLD_NO_TIMES;
  // Other types just ask: they get the result and the claims left, but no gold.
  if (reply.sResult == OK && request.ucType == 1) {
    --world.reliefClaimsLeft;
    reply.uiGold = kReliefGold;
    world.earn(kGold, kReliefGold);
  }
  // Read after the claim, so it is what he has left now.
  reply.ucTimesLast = world.reliefClaimsLeft;
  return reply;
}

mtPtclExchangeCode_resp exchange(World& world, const mtPtclExchangeCode_body& request) {
  // Stays so for an unknown code. The branches below fill in goods, and their number alone decides
  // about OK at the end.
  mtPtclExchangeCode_resp reply{.sResult = FAIL_CODE};
  std::copy(std::begin(request.pucCode), std::end(request.pucCode), reply.pucCode);
  // The refusal is written first and stays if the next present is not ready. Otherwise give()
  // brings ucNumGoods above 0, which turns it into OK at the end.
  const auto giveOnceADay = [&](Presents& presents, const auto& goods) {
    reply.sResult = FAIL_CODE_NO_TIMES;
    if (!presents.isNextReady()) return;
    presents.take();
    reply.ucNumGoods = give(world, goods, reply.pkGoods);
  };
  if (isCode(request.pucCode, "FISH")) {
    giveOnceADay(world.fishCode, World::kGift);
  } else if (isCode(request.pucCode, "CARDS")) {
    giveOnceADay(world.cardsCode, kStakes);
  } else if (isCode(request.pucCode, "PEARL")) {
    // No Presents here, so this code works as often as it is typed in.
    reply.ucNumGoods = give(world, kTreasure, reply.pkGoods);
    // max() leaves a stronger cannon as it is.
    world.gunLevel = std::max(world.gunLevel, kSmeltingBegins);  // the next refresh of the hall says so
  }
  if (reply.ucNumGoods > 0) reply.sResult = OK;
  return reply;
}

// openGoldHour() gives 0 while none is open. Otherwise its number is compared with that of the one
// he took last, in world.goldHour.
mtPtclTimedAwardsCfg_resp goldHour(const World& world) {
  enum : std::uint8_t { kNotYet = 0, kReady = 1, kTaken = 2 };
  const int open = world.openGoldHour();
  return {kGoldOfTheHour, open == 0 ? kNotYet : open == world.goldHour ? kTaken : kReady};
}

mtPtclTimedAwards_resp goldOfTheHour(World& world) {
  const int open = world.openGoldHour();
  if (open == 0) return {.sResult = FAIL_ACTIVITY_IDX_TOO_OLD};  // it has ended
  if (open == world.goldHour) return {.sResult = FAIL_TIMED_GIFT_ALREADY_OPEN};
  // Remembered, so that the same hour is refused the next time and goldHour() shows it as taken.
  world.goldHour = open;
  world.earn(kGold, kGoldOfTheHour);
  return {OK, kGoldOfTheHour};
}

mtPtclOfficalNotice_resp notices() {
  mtPtclOfficalNotice_resp reply{.sResult = OK, .sNoticeNum = 2};
  putText(reply.kNotice[0].pcText, "Welcome! May your nets be full today.");
  putText(reply.kNotice[1].pcText,
          "Gift codes for you: FISH and CARDS each day, and PEARL for a cannon of 1000. Type them in under "
          "Gift code in the settings.");
  return reply;
}

mtPtclGetTips_resp tips(const mtPtclGetTips_invoke& request) {
  constexpr int kRanks = 8;  // button
  mtPtclGetTips_resp reply{.sResult = OK};
  // The one tip has id 1, so a client that names any id above 0 has it already and gets an empty
  // list.
  if (request.uiMaxTipsId > 0) return reply;
  reply.sTipsNum = 1;
  reply.kTips[0] = {.uiId = 1, .sBtnTag = kRanks};
  putText(reply.kTips[0].pcTips, "See who caught the most");
  return reply;
}

// All that he has, also those of which he has not heard.
mtPtclOpenGoods_resp openGifts(World& world, std::uint16_t type) {
  if (type != World::kLevelGift || world.unopened == 0)
    return {.sResult = FAIL_GOODS_NOT_ENOUGH, .usTypeGoods = type};
  mtPtclOpenGoods_resp reply{.sResult = OK, .usTypeGoods = type};
  // The amounts depend on the number of unopened gifts, so they are worked out before openGifts()
  // is called.
  for (const auto& [goods, count] : World::kGift)
    reply.kRewards[reply.ucNumRewards++] = {goods, count * world.unopened};
  world.openGifts();
  return reply;
}

}  // namespace

void answerGoods(GameServer& server, World& world) {
  server.on(4, [&world](Client& client, const Message& request) {
    client.send(bagPage(world, request.as<mtPtclGetPackage_body>()));
  });
  server.on(16, [&world](Client& client, const Message& request) {
    client.send(relief(world, request.as<mtPtclGiveGold_body>()));
  });
  server.on(18, [&world](Client& client, const Message& request) {
    client.send(openGifts(world, request.as<mtPtclOpenGoods_body>().usTypeGoods));
  });
  server.on(29, [&world](Client& client, const Message& request) {
    client.send(exchange(world, request.as<mtPtclExchangeCode_body>()));
  });
  server.answer(31, mtPtclGetPrixInfo_resp{.sResult = OK});
  server.on(65, [](Client& client, const Message& request) {
    client.send(tips(request.as<mtPtclGetTips_invoke>()));
  });
  // The notices are put together once, while the handlers are being set up.
  server.answer(71, notices());
  server.on(108, [&world](Client& client, const Message&) {
    // Earned with each request; the reply names the same constant, so the two agree.
    world.earn(kReviewReward);
    client.send(mtPtclAppStoreToTalk_resp{OK, kReviewReward});
  });
  server.on(Request::timedAwardsCfg,
            [&world](Client& client, const Message&) { client.send(goldHour(world)); });
  server.on(Request::timedAwards,
            [&world](Client& client, const Message&) { client.send(goldOfTheHour(world)); });
}

}  // namespace peer
