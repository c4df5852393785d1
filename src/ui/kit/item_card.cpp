/*
 * Keeps at most one description card on a view. The view owns the card and this class holds it
 * weakly, so remove does no harm when the card has already gone.
 */
#include "ui/kit/item_card.h"

#include "core/goods.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "ui/base_view.h"

void ItemCard::show(BaseView& view, const engine::Node& picture, int goodsId) {
  remove();
  // After remove, so a picture without an item still takes the old card away.
  if (goodsId < kGold || goodsId > kLastGoods) return;
  const stPropInfo item = FishData::getInstance().getPropInfo(goodsId);
  const engine::Vec2 middle{picture.size().width / 2, picture.size().height / 2};
  // The picture's middle goes through design space into the view's own coordinates, since the two
  // may lie under different parents.
  const auto card =
      BaseView::showPopTips(item.icon_res + ".png", item.name, UserData::getInstance().getPropNum(goodsId),
                            item.item_text, view.toLocal(picture.toDesign(middle)));
  view.add(card, 20);
  card_ = card;
}

void ItemCard::remove() {
  if (const auto card = card_.lock()) card->removeSelf();
  card_.reset();
}
