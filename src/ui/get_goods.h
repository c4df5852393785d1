// Celebrates goods that the player has just received. Usually shown by BaseView::showGetGoods.
#pragma once

#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/skeleton.h"
#include "net/protocol/common.h"

class GetGoods : public engine::Layer {
 public:
  enum showGoodsType : int { kReceived = 0, kOpenedInRoom = 1 };
  static constexpr size_t kMostGoods = 10;  // more are not shown

  // `callback` runs when the player closes it, by the button or by a tap after the show.
  static std::shared_ptr<GetGoods> create(showGoodsType type, std::span<const mtGoodsVal> goods,
                                          std::function<void()> callback = {});
  void close();

 private:
  bool init() override;
  void showBackground();
  void showConfirm();
  void showItem(size_t index);
  void animationEvent(engine::Skeleton& armature, engine::Skeleton::Moment moment);

  std::function<void()> callback_;
  bool closable_ = false;
  std::vector<mtGoodsVal> goods_;
  showGoodsType type_ = kReceived;
  std::shared_ptr<engine::Node> layout_;
};
