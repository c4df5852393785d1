/*
 * Shows how many chips and torpedoes the player has and exchanges one for the other: a press
 * checks the goods held, sends the direction, and the reply moves the counts by what it says was
 * paid and given.
 */
#include "hall/gold/gdh_exc_goods.h"

#include "core/player/user_data.h"
#include "core/texts.h"
#include "ui/kit/received_goods.h"

namespace {

enum : std::uint8_t { kToChips = 0, kToTorpedo = 1 };
constexpr std::uint32_t kTorpedoPrice = 10000;  // chips

}  // namespace

bool GDHExcGoods::init() {
  if (!Window::init() || !setLayout("PopGDHExc.csb")) return false;
  // The goods named in each call are those given up: at least 1 torpedo, or at least 10000 chips.
  buttons({
      {"GDH_ExcX", kPressSound, [this] { close(); }},
      {"GDH_ExcDiamd", kPressSound, [this] { exchange(kTorpedo, 1, "GDH_EXC_TIPS_1", kToChips); }},
      {"GDH_ExcToperdo", kPressSound,
       [this] { exchange(kChips, kTorpedoPrice, "GDH_EXC_TIPS_2", kToTorpedo); }},
  });
  exchange_.onSuccess<mtPtclExchangePlatinum_resp>(
      [this](const auto& reply, const auto&) { exchanged(reply); });
  // Without a reply nobody knows whether the exchange took place, so the counts held here may be
  // wrong.
  exchange_.whenLost([this] { goodsOutdated(); });
  updateUserInfo();
  return true;
}

void GDHExcGoods::updateUserInfo() {
  const UserData& user = UserData::getInstance();
  widgets::setNumber(layout(), "ExcGoods1/goodsnum", user.getPropNum(kChips));
  widgets::setNumber(layout(), "ExcGoods2/goodsnum", user.getPropNum(kTorpedo));
}

void GDHExcGoods::exchange(int goods, std::uint32_t least, const char* tooFew, std::uint8_t type) {
  if (UserData::getInstance().getPropNum(goods) < least) return showNotice(texts::get(tooFew));
  exchange_.send({type});
}

void GDHExcGoods::exchanged(const mtPtclExchangePlatinum_resp& reply) {
  UserData::getInstance().spendProp(reply.kCost.usType, reply.kCost.uiNum);
  // The span covers the one field inside the reply, without a copy.
  received_goods::credit({&reply.kGoods, 1});
}
