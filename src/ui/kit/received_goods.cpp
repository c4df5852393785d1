#include "ui/kit/received_goods.h"

#include <utility>
#include <vector>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "ui/base_view.h"

namespace received_goods {

void credit(std::span<const mtGoodsVal> goods) {
  for (const mtGoodsVal& item : goods) UserData::getInstance().earnProp(item.usType, item.uiNum);
  engine::send(events::kUserInfo);
}

// The desk may tell of them only with the next shot, and he may need the gold for that.
void creditBesideDesk(std::span<const mtGoodsVal> goods) {
  if (SceneMgr::getInstance().getCurSceneType() != kFishingRoom) return credit(goods);
  std::vector<mtGoodsVal> booked(goods.begin(), goods.end());
  const auto told = std::erase_if(booked, [](const mtGoodsVal& item) { return item.usType <= kDiamond; });
  credit(booked);
  if (told > 0) SceneMgr::getInstance().goodsOutdated();
}

void show(BaseView& view, std::span<const mtGoodsVal> goods, std::function<void()> closed) {
  credit(goods);
  view.showGetGoods(GetGoods::kReceived, goods, std::move(closed));
}

}  // namespace received_goods
