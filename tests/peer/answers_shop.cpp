// Where the player spends: the lottery's wheels, smelting, the exchange mall, the month card, the gift pack
// of the first offer.
#include <algorithm>
#include <array>
#include <iterator>
#include <memory>
#include <optional>
#include <string_view>

#include "core/field_text.h"
#include "core/goods.h"
#include "core/random.h"
#include "core/tables/fish_data.h"
#include "net/protocol/charge.h"
#include "net/protocol/gifts.h"
#include "net/protocol/hall_goods.h"
#include "tests/peer/answers.h"
#include "tests/peer/of_each.h"

namespace peer {
namespace {

constexpr int kEssence = 12;

// One wheel is paid with gold, the other with tickets.
class Lottery {
 public:
  explicit Lottery(World& world) : world_(world) {}
  // Gives back the draws of both wheels. Segments and prices stay the same from day to day.
  void beginDay() {
    for (Wheel& wheel : wheels_) wheel.drawsLeft = kDraws;
  }

  mtPtclLottery_resp answer(const mtPtclLottery_invoke& request) {
    constexpr int kDraw = 1, kWheels = 2;
    if (request.ucType < 1 || request.ucType > kWheels)
      return {.sResult = FAIL_LOTTERY_TYPE, .ucType = request.ucType, .ucCMDID = request.ucCMDID};
    // Types 1 and 2 are positions 0 and 1; the test above keeps others from reaching the array.
    Wheel& wheel = wheels_[request.ucType - 1u];
    mtPtclLottery_resp reply{
        .sResult = OK, .ucType = request.ucType, .ucCMDID = request.ucCMDID, .ucLotteryFlag = 2};
    // Places 0 to 7 of kRewards show the wheel, 8 is what a draw has just cost, and 9 is the price
    // of a draw. Place 8 stays empty unless one was paid.
    std::ranges::copy(wheel.segments, reply.kRewards);
    if (request.ucCMDID == kDraw) draw(wheel, reply);
    // Read after the draw, so that the client sees what is left now.
    reply.ucLastTimes = wheel.drawsLeft;
    reply.kRewards[9] = wheel.price;
    return reply;
  }

 private:
  static constexpr std::uint8_t kDraws = 5;
  struct Wheel {
    std::array<mtGoodsVal, 8> segments;
    mtGoodsVal price;
    std::uint8_t drawsLeft = kDraws;
  };

  void draw(Wheel& wheel, mtPtclLottery_resp& reply) {
    const auto& [goods, count] = wheel.price;
    // A used-up wheel is told before a lack of means, and in both cases nothing is taken.
    reply.sResult = wheel.drawsLeft == 0          ? FAIL_LOTTERY_NO_TIMES
                    : world_.owned(goods) < count ? FAIL_GOODS_NOT_ENOUGH
                                                  : OK;
    if (reply.sResult != OK) return;
    if (world_.hasSpun) world_.hasSpun();
    // Widened before the minus: the count is unsigned, and 10000 negated in 32 bits would be
    // 4294957296.
    world_.earn(goods, -std::int64_t{count});
    reply.kRewards[8] = wheel.price;
    // The subtraction uses the old value: with 5 left it asks for draw 0, and 4 remain.
    reply.ucRewardIdx = segmentOf(kDraws - wheel.drawsLeft--);
    const mtGoodsVal& won = wheel.segments[reply.ucRewardIdx];
    // The reply's flag multiplies the prize. With the flag at 2, the segment of 10 diamonds brings
    // 20.
    world_.earn(won.usType, std::int64_t{won.uiNum} * reply.ucLotteryFlag);
  }

  // The first two draws bring no gold.
  static std::uint8_t segmentOf(int draw) {
    constexpr std::uint8_t kFirst[] = {2, 7};
    // The first draw of a day stops at segment 2 and the second at 7: 10 diamonds and 5 tickets on
    // the gold wheel, before doubling. From the third on, chance picks among all eight.
    return draw < std::ssize(kFirst) ? kFirst[draw] : static_cast<std::uint8_t>(Random().below(8));
  }

  World& world_;
  std::array<Wheel, 2> wheels_{
      Wheel{{{{kGold, 8000}, {3, 2}, {kDiamond, 10}, {5, 1}, {kGold, 20000}, {21, 3}, {18, 1}, {kTicket, 5}}},
            {kGold, 10000}},
      Wheel{{{{kGold, 30000}, {8, 2}, {9, 2}, {kDiamond, 30}, {10, 2}, {11, 2}, {17, 1}, {kEssence, 10}}},
            {kTicket, 20}}};
};

// To the next cannon level. Of the smelts without essence every other one fails.
class Smelting {
 public:
  explicit Smelting(World& world) : world_(world) {}

  mtPtclCRGunLevelup answer(const mtPtclCIGunLevelup& request) {
    constexpr int kFirstSmelted = 1000;
    const stCannonMuliInfo row = rowOf(request.ucDestGunLevel);
    // Nothing but the very next level can be had, and it must cost more than 1000 in the table;
    // exactly 1000 is refused too.
    if (request.ucDestGunLevel != world_.gunLevel + 1 || row.GOLD_VALE <= kFirstSmelted)
      return {.sResult = FAIL_SYSTEM};
    // If the request asks for both diamonds and essence, diamonds win and the essence is left
    // alone.
    return request.ucUseDiamond ? forDiamonds(row) : fromMaterials(row, request.ucUseProp);
  }

 private:
  stCannonMuliInfo rowOf(int level) {
    // Loaded at the first smelt and kept for the later ones.
    if (!tables_) tables_.emplace().loadCannonMuliInfo();
    return tables_->getCannonMuliInfo(level);
  }

  bool pay(const std::vector<UnlockItem>& price) {
    const auto isThere = [&](UnlockItem item) {
      return std::cmp_greater_equal(world_.owned(item.id), item.count);
    };
    // All or nothing: the whole price is checked before the first item is taken. Items are
    // compared one by one, so a price must not name the same item twice.
    if (!std::ranges::all_of(price, isThere)) return false;
    for (const UnlockItem item : price) world_.earn(item.id, -item.count);
    return true;
  }

  // Paid with diamonds, it succeeds without regard to luck and leaves the turn of luck as it was.
  mtPtclCRGunLevelup forDiamonds(const stCannonMuliInfo& row) {
    constexpr int kThanks = 5000;  // gold
    if (!pay({{kDiamond, row.SHOT_BUILD_DIAMOND}})) return {.sResult = FAIL_DIAMOND_NOT_ENOUGH};
    world_.earn(kGold, kThanks);
    mtPtclCRGunLevelup reply = succeed();
    reply.iGiveGold = kThanks;
    return reply;
  }

  mtPtclCRGunLevelup fromMaterials(const stCannonMuliInfo& row, bool isAided) {
    constexpr int kBack = 5;
    std::vector<UnlockItem> price(row.SHOT_UNLOCK_ITEM.begin(), row.SHOT_UNLOCK_ITEM.end());
    price.push_back({kDiamond, row.SHOT_UNLOCK_DIAMOND});
    if (isAided) price.push_back({kEssence, row.pearl_need});
    if (!pay(price)) return {.sResult = FAIL_GOODS_NOT_ENOUGH};
    // An aided smelt doesn't reach the exchange, so it uses up no turn. Without aid the first one
    // succeeds, the second fails, the third succeeds. A smelt that couldn't be paid doesn't count
    // either.
    if (isAided || std::exchange(isLucky_, !isLucky_)) return succeed();
    // After a failure the materials and diamonds stay spent; five essence are all that comes back.
    world_.earn(kEssence, kBack);
    return {.sResult = FAIL_GUN_LEVELUP, .iPropReturn = kBack};
  }

  mtPtclCRGunLevelup succeed() {
    return {.sResult = OK, .ucDestGunLevel = static_cast<std::uint8_t>(++world_.gunLevel)};
  }

  World& world_;
  std::optional<FishData> tables_;  // the game's own belong to its thread
  bool isLucky_ = true;
};

mtExchangeItem offer(std::string_view title, mtGoodsVal goods, std::uint32_t tickets, int vip = 0) {
  mtExchangeItem item{
      .kGoods = goods, .kCost = {kTicket, tickets}, .ucVipLevel = static_cast<std::uint8_t>(vip)};
  putText(item.pcTitle, title);
  return item;
}

class Mall {
 public:
  // offers_ is already filled when the body runs, so beginDay can set the limits at once.
  explicit Mall(World& world) : world_(world) { beginDay(); }
  void beginDay() {
    // Goes by position in offers_, so the numbers below must follow any change of order there. A
    // zero for stock or times means no limit.
    const auto limit = [&](std::size_t i, int stock, int sold, std::uint16_t times) {
      offers_[i].iStock = stock;
      offers_[i].iSold = sold;
      offers_[i].usTimesMax = times;
      offers_[i].usTimesUsed = 0;
    };
    limit(1, 0, 0, 1);
    // One set of lamps is left each day: after the first exchange 100 of 100 are sold, and the
    // next is refused. The platinum torpedo below works the same way with 20.
    limit(4, 100, 99, 0);
    limit(5, 20, 19, 0);
  }

  mtPtclOpenExchange_resp list() const {
    constexpr std::uint32_t kDay = 86400;
    mtPtclOpenExchange_resp reply{.sResult = OK, .ucNum = static_cast<std::uint8_t>(offers_.size())};
    reply.uiTicket = world_.owned(kTicket);
    reply.uiTimeReset = kDay;
    std::ranges::copy(offers_, reply.kItem);
    return reply;
  }

  mtPtclExchange_resp exchange(int goods) {
    // The client names the goods, not the row, so no two offers may bring the same type.
    const auto found = std::ranges::find(offers_, goods, [](const auto& item) { return item.kGoods.usType; });
    if (found == offers_.end()) return {.sResult = FAIL_SYSTEM};
    // All tests come before the first change, so a refusal leaves tickets, counts and history
    // untouched.
    if (const Result result = check(*found); result != OK) return {.sResult = result};
    world_.earn(found->kCost.usType, -std::int64_t{found->kCost.uiNum});
    world_.earn(found->kGoods);
    ++found->iSold;
    ++found->usTimesUsed;
    // The newest goes to the front, and the page of exchanges shows them in this order. Cutting at
    // the end drops the oldest.
    world_.exchanges.insert(world_.exchanges.begin(), {today(), found->pcTitle, found->kCost.uiNum});
    world_.exchanges.resize(std::min(world_.exchanges.size(), World::kExchanges));
    return {
        .sResult = OK, .usType = found->kGoods.usType, .uiNum = found->kGoods.uiNum, .kCost = found->kCost};
  }

 private:
  Result check(const mtExchangeItem& item) {
    // The order decides which reason he hears when several apply: sold out, then his own limit,
    // his VIP level, and last his tickets.
    if (item.iStock > 0 && item.iSold >= item.iStock) return FAIL_EXCHNG_ALL_OVER;
    if (item.usTimesMax > 0 && item.usTimesUsed >= item.usTimesMax) return FAIL_EXCHNG_OWN_OVER;
    if (item.ucVipLevel > World::kVipLevel) return FAIL_EXCHNG_VIP_LIMIT;
    return world_.owned(item.kCost.usType) < item.kCost.uiNum ? FAIL_GOODS_NOT_ENOUGH : OK;
  }

  World& world_;
  std::vector<mtExchangeItem> offers_{
      offer("3 Freezes", {3, 3}, 10),          offer("1 Silver Torpedo", {17, 1}, 60),
      offer("5,000 Gold", {kGold, 5000}, 50),  offer("2 Bombs", {5, 2}, 40, 2),
      offer("5 Lamps", {20, 5}, 15),           offer("1 Platinum Torpedo", {7, 1}, 300),
      offer("1 Gold Torpedo", {6, 1}, 150, 5),
  };
};

mtPctlGetGiftCard_Resp giveMonthGift(World& world) {
  constexpr mtGoodsVal kGift[] = {{kGold, 30000}, {kDiamond, 20}, {3, 2}, {4, 3}};
  // The reply comes before take, so asking too early neither uses up a gift nor brings any goods.
  if (!world.monthGifts.isNextReady()) return {FAIL_ALREADY_GIFT_MONTH};
  world.monthGifts.take();
  for (const mtGoodsVal& goods : kGift) world.earn(goods);
  return {OK};
}

// Offered to those who ask for the first offer, and to nobody else.
mtPtclGetTimedGift_resp giftPacks() {
  constexpr std::int16_t kFirstOffer = 100;
  constexpr std::int64_t kWeek = 7 * 86400;
  mtPtclGetTimedGift_resp reply{.ucNumGift = 1};
  // The two counts must match the goods and guns that are filled in below.
  reply.kGift[0] = {.iRMB = 600, .iLeftTime = -1, .sPayPoint = kFirstOffer, .ucNumGoods = 2, .ucNumGun = 1};
  reply.kGift[0].kGoods[0] = {kGold, 100000};
  reply.kGift[0].kGoods[1] = {kDiamond, 60};
  reply.kGift[0].kGun[0] = {3, kWeek};
  return reply;
}

}  // namespace

void answerShop(GameServer& server, World& world) {
  const OfEach lottery(world, Lottery(world));
  // One object for the whole server: the turn of luck isn't bound to a day, and smelting has no
  // beginDay as the lottery and the mall have.
  const auto smelting = std::make_shared<Smelting>(world);
  const OfEach mall(world, Mall(world));
  server.on<mtPtclLottery_invoke>(
      [lottery](Client& client, const auto& request) { client.send(lottery->answer(request)); });
  server.on<mtPtclCIGunLevelup>(
      [smelting](Client& client, const auto& request) { client.send(smelting->answer(request)); });
  server.on(Request::openExchange, [mall](Client& client, const Message&) { client.send(mall->list()); });
  server.on<mtPtclExchange_body>([mall, &world](Client& client, const auto& request) {
    client.send(mall->exchange(request.ucType));
    world.keep();  // the page of his exchanges reads his account
  });
  server.on(Request::getGiftCard,
            [&world](Client& client, const Message&) { client.send(giveMonthGift(world)); });
  server.answer(giftPacks());
  server.answer(mtPtclDailyGiftList_resp{});  // those are for sale, and there is no shop
  server.on<mtPctlCheckCharge_invoke>([](Client& client, const auto& request) {
    // Repeats price and pay point with OK; nothing is credited here.
    client.send(mtPctlCheckCharge_resp{request.uiRMB, static_cast<std::int16_t>(request.usPayPoint), OK});
  });
}

}  // namespace peer
