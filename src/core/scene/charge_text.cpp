/*
 * Builds the text that tells what a payment has brought. A month card has a text of its own; the
 * other pay points from 1 to 300 get a list of cannons, goods and added room time between an
 * opening and a closing text. Pay points outside that range give an empty string.
 */
#include "core/scene/charge_text.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "core/format.h"
#include "core/player/goods_counts.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"

namespace {

constexpr int kMonthCard = 3;  // pay point
constexpr int kLastNamedPayPoint = 300;

std::string monthCardText(const mtPctlCharge_resp& reply) {
  constexpr int kGoldADay = 30000, kDiamondsADay = 20;
  // An entry for diamonds with a count of 0 doesn't count as having them.
  const bool hasDiamonds =
      std::any_of(reply.kGoods, reply.kGoods + reply.ucNumGoods,
                  [](const mtGoodsVal& goods) { return goods.usType == kDiamond && goods.uiNum > 0; });
  return texts::get(hasDiamonds ? "MONTH_CARD_TIPS_1" : "MONTH_CARD_TIPS_2", kGoldADay, kDiamondsADay);
}

}  // namespace

std::string chargeText(const mtPctlCharge_resp& reply) {
  // Must come before the range check, because 3 lies within 1 to 300 and would get the list.
  if (reply.usFeeType == kMonthCard) return monthCardText(reply);
  if (reply.usFeeType < 1 || reply.usFeeType > kLastNamedPayPoint) return {};

  const FishData& data = FishData::getInstance();
  std::vector<std::string> bought;
  for (int i = 0; i < reply.ucNumGun; ++i)
    bought.push_back(
        texts::get("NEW_CHARGE_TIPS_2", data.getCannonEquipInfo(reply.kGun[i].ucGunId).cannon_name));
  for (int i = 0; i < reply.ucNumGoods; ++i)
    bought.push_back(formatText(" %d %s", reply.kGoods[i].uiNum, data.getPropName(reply.kGoods[i].usType)));
  // Whole division: 150 is shown as 2.
  if (reply.iRoom28TimeAdd > 0) bought.push_back(texts::get("NEW_CHARGE_TIPS_10", reply.iRoom28TimeAdd / 60));

  if (bought.empty()) return texts::get("CHARGE_DONE");  // gold alone may be told as what he has now
  std::string text = texts::get("NEW_CHARGE_TIPS_1");
  // The separator goes before each entry but the first, so two entries give opening, first,
  // separator, second, closing.
  for (size_t i = 0; i < bought.size(); ++i)
    text += (i > 0 ? texts::get("NEW_CHARGE_TIPS_3") : "") + bought[i];
  return text + texts::get("NEW_CHARGE_TIPS_4");
}
