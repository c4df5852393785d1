// What the player does in his bag: with his goods, which cost and bring what the tables say,
// and with his account.
#include <algorithm>
#include <iterator>
#include <limits>
#include <memory>

#include "core/goods.h"
#include "core/tables/fish_data.h"
#include "net/protocol/hall.h"
#include "net/protocol/hall_goods.h"
#include "tests/peer/answers.h"

namespace peer {
namespace {

constexpr int kEssence = 12;

// Turns each request about goods or the account into its reply and changes the World on the way.
// What the player gives up goes through take(), which checks and removes in one step, before
// anything is credited; the paid rename alone does its own sum.
class Bag {
 public:
  explicit Bag(World& world) : world_(world) {}

  mtPtclSellGoods_resp sell(const mtPtclSellGoods_body& request) {
    const std::int64_t value = info(request.usGoodsType).sell_value;
    mtPtclSellGoods_resp reply{OK, request.usGoodsType, request.uiNum, 0};
    // The value is tested first, so goods that can't be sold never reach take() and stay in the
    // bag.
    if (value < 1)
      reply.sResult = FAIL_CAN_NOT_BUY;
    else if (!take(request.usGoodsType, request.uiNum))
      reply.sResult = FAIL_GOODS_NOT_ENOUGH;
    if (reply.sResult != OK) return reply;
    constexpr std::int64_t kMost = std::numeric_limits<std::uint32_t>::max();
    // The product is made in 64 bits and then capped: 1,000,000 pieces at 5000 would bring
    // 5,000,000,000, and he gets 4294967295.
    reply.uiGoldGet = static_cast<std::uint32_t>(std::min(value * request.uiNum, kMost));
    world_.earn(kGold, reply.uiGoldGet);
    return reply;
  }

  mtPtclBuyGoods_resp buy(const mtPtclBuyGoods_body& request) {
    // In 64 bits the cost can't wrap round to a small one: 100,000,000 pieces at 50 cost
    // 5,000,000,000 diamonds, more than a 32-bit count can hold, so take() refuses. When it
    // agrees, the cost also fits the field of the reply.
    const std::int64_t price = info(request.usGoodsType).unit_price, cost = price * request.uiNum;
    mtPtclBuyGoods_resp reply{.sResult = OK, .usGoodsType = request.usGoodsType, .uiNumAdd = request.uiNum};
    reply.uiDiamondCost = static_cast<std::uint32_t>(cost);
    if (price < 1)
      reply.sResult = FAIL_CAN_NOT_BUY;
    else if (!take(kDiamond, cost))
      reply.sResult = FAIL_DIAMOND_NOT_ENOUGH;
    if (reply.sResult == OK) world_.earn(request.usGoodsType, request.uiNum);
    return reply;
  }

  mtPtclWieldGoods_resp wear(const mtPtclWieldGoods_body& request) {
    mtPtclWieldGoods_resp reply{OK, request.usGoodsType, request.ucIsWield, 0};
    // A count of 0 makes take() a mere test that he has at least one; nothing is removed. It
    // applies to taking off as well as to putting on.
    if (!info(request.usGoodsType).allow_equip || !take(request.usGoodsType, 0))
      reply.sResult = FAIL_CAN_NOT_WIELD;
    if (reply.sResult != OK) return reply;
    // Read before the next line overwrites it: the reply names what he wore until now.
    if (request.ucIsWield) reply.usGoodsTypeUnwield = world_.worn;
    world_.worn = request.ucIsWield ? request.usGoodsType : 0;
    return reply;
  }

  mtPtclBreakUp_resp breakUp(const mtPtclBreakUp_body& request) {
    const mtGoodsVal& goods = request.kGoodsBreakUp;
    mtPtclBreakUp_resp reply{.sResult = OK, .kGoodsBreakUp = goods};
    if (!info(goods.usType).decomposable)
      reply.sResult = FAIL_BREAK_UP_TYPE;
    else if (!take(goods.usType, goods.uiNum))
      reply.sResult = FAIL_GOODS_NOT_ENOUGH;
    if (reply.sResult != OK) return reply;
    // One essence for each piece: breaking up 7 brings 7. The reward is listed in the reply and
    // credited separately, so both have to name the same number.
    reply.kRewards[reply.ucNumRewards++] = {kEssence, goods.uiNum};
    world_.earn(kEssence, goods.uiNum);
    return reply;
  }

  mtPtclGiveGoods2One_resp give(const mtPtclGiveGoods2One_body& request) {
    mtPtclGiveGoods2One_resp reply{
        .sResult = OK, .usGoodsType = request.usGoodsType, .uiNumGive = request.uiNum};
    const int receiver = world_.accounts.find(request.pcNickName);
    // The checks that change no goods come first and take() comes last, so a refusal costs
    // nothing. Only when pass() fails have the goods already gone, and then they are earned back.
    if (const Result result = world_.keep(); result != OK)  // he may have just logged in to another game
      reply.sResult = result;
    else if (!world_.givePassword)
      reply.sResult = FAIL_NEED_UPDATE_PWD_GIVE;
    else if (*world_.givePassword != std::to_array(request.pcPwd))
      reply.sResult = FAIL_PWD;
    else if (receiver == 0)
      reply.sResult = FAIL_NAME_NOT_FOUND;
    else if (!take(request.usGoodsType, request.uiNum))
      reply.sResult = FAIL_GOODS_NOT_ENOUGH;
    else if ((reply.sResult = pass(receiver, {request.usGoodsType, request.uiNum})) != OK)
      world_.earn(request.usGoodsType, request.uiNum);  // one of their records can't be written now
    return reply;
  }

  mtPtclUpdateUserInfo_ALL change(const mtPtclUpdateUserInfo_ALL& request) {
    mtPtclUpdateUserInfo_ALL reply;
    // Every branch fills only kReply, so the rest of the record has to be zero before it is sent.
    // Any type that isn't named in the switch counts as a rename paid with diamonds.
    zeroRecord(reply);
    reply.ucUpdateType = request.ucUpdateType;
    switch (request.ucUpdateType) {
      case UPDATE_NICK_NAME:
        reply.kReply.sResult = bind(request.kNickName);
        break;
      case UPDATE_GIVE_PWD:
        world_.givePassword = std::to_array(request.kPwd.pcPwdNew);
        reply.kReply.sResult = OK;
        break;
      case UPDATE_PWD:
        reply.kReply.sResult = world_.accounts.changePassword(
            world_.userId, std::to_array(request.kPwd.pcPwdOld), std::to_array(request.kPwd.pcPwdNew));
        break;
      default:
        reply.kReply = rename(request.kNickNameByDiamond.pcNickNameNew);
    }
    return reply;
  }

 private:
  stPropInfo info(int goods) {
    // The tables are loaded at the first question and kept for the later ones.
    if (!isLoaded_) tables_.loadPropInfo(false);
    isLoaded_ = true;
    return tables_.getPropInfo(goods);
  }
  // Only when he has that many, and at least one.
  bool take(int goods, std::int64_t count) {
    // isGoods() has to come first, since it guards the index. A count of 0 still asks for one
    // piece: with none in the bag it fails, with one it succeeds and takes nothing.
    if (!isGoods(goods) || world_.goods[static_cast<std::size_t>(goods)] < std::max<std::int64_t>(count, 1))
      return false;
    world_.earn(goods, -count);
    return true;
  }

  // The giver's record comes first: if the server ends between the two, nothing is there twice. If he has just logged
  // in to another game, he takes along there what he gets back here.
  Result pass(int receiver, const mtGoodsVal& goods) {
    // take() has already lowered the goods in the World, so this writes them as gone before the
    // receiver gets them.
    const Result result = world_.write();
    return result == OK ? world_.accounts.give(receiver, goods) : result;
  }
  Result bind(const mtCIUpdateNickName& account) {
    // The name goes first because it can be refused as taken; the password then stays as it was.
    const Result result = world_.accounts.rename(world_.userId, account.pcNickNameNew);
    if (result != OK) return result;
    world_.hasOwnName = true;
    return world_.accounts.setPassword(world_.userId, std::to_array(account.pcPwdNew));
  }
  mtCRUpdateNickName rename(const char* name) {
    const mtGoodsVal& price = World::kNamePrice;
    // The price is checked before the rename and paid after it, so a refused name costs nothing
    // and the subtraction can't fall below 0. A refusal reports an empty price.
    if (world_.goods[price.usType] < price.uiNum) return {FAIL_DIAMOND_NOT_ENOUGH, {}};
    const Result result = world_.accounts.rename(world_.userId, name);
    if (result != OK) return {result, {}};
    world_.goods[price.usType] -= price.uiNum;
    return {OK, price};
  }

  World& world_;
  FishData tables_;
  bool isLoaded_ = false;
};

}  // namespace

void answerBag(GameServer& server, World& world) {
  // The handlers share this one Bag and keep it alive; it refers to the World, which must outlive
  // them.
  const auto bag = std::make_shared<Bag>(world);
  server.on<mtPtclSellGoods_body>([bag](Client& client, const auto& sale) { client.send(bag->sell(sale)); });
  server.on<mtPtclBuyGoods_body>([bag](Client& client, const auto& wish) { client.send(bag->buy(wish)); });
  server.on<mtPtclWieldGoods_body>(
      [bag](Client& client, const auto& goods) { client.send(bag->wear(goods)); });
  server.on<mtPtclBreakUp_body>(
      [bag](Client& client, const auto& goods) { client.send(bag->breakUp(goods)); });
  server.on<mtPtclGiveGoods2One_body>(
      [bag](Client& client, const auto& gift) { client.send(bag->give(gift)); });
  // Request and reply are the same struct, so its type can't tell them apart and both numbers are
  // given: 0x800E is 14 with the highest bit set.
  server.on(14, [bag](Client& client, const Message& request) {
    client.send(0x800E, bag->change(request.as<mtPtclUpdateUserInfo_ALL>()));
  });
  server.on<mtPtclSetIconId_body>([&world](Client& client, const mtPtclSetIconId_body& choice) {
    world.headIcon = static_cast<std::uint16_t>(choice.sIconId);
    client.send(mtPtclSetIconId_resp{OK, choice.sIconId});
  });
}

}  // namespace peer
