/*
 * Writes a page of the player's goods into UserData, where the page that starts at index 0 first
 * wipes the old counts.
 */
#include "ui/kit/bag_page.h"

#include <algorithm>
#include <iterator>
#include <span>

#include "core/player/user_data.h"

void bag_page::takeOver(const mtPtclGetPackage_resp& page) {
  UserData& user = UserData::getInstance();
  if (page.usIdxBeg == 0) user.clearProp();
  // The count comes from the message, so it is capped at the size of the array.
  const size_t count = std::min<size_t>(page.usNumGoods, std::size(page.kGoods));
  for (const mtGoodsItem& item : std::span(page.kGoods, count)) user.setPropNum(item.usType, item.uiNum);
}
