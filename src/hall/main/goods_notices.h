// Goods that the server gives without being asked. They belong to the player at once; he is told when no
// window is in the way.
#pragma once

#include <deque>
#include <string>
#include <vector>

#include "net/protocol/social.h"
#include "ui/kit/scene_view.h"

class GoodsNotices {
 public:
  explicit GoodsNotices(SceneView& view);

 private:
  struct Notice {
    std::vector<mtGoodsVal> goods;
    std::string text;  // shown when there are no goods
  };
  void dealPtclNoticeWithGoods(const mtPtclNoticeWithGoods_bc& notice);
  void dealPtclNoticeVipRewards(const mtPtclNoticeWithGoods_bc& notice);
  void updateTimerGoodsBC();
  void updateTimerVipBC();

  SceneView& view_;
  std::deque<Notice> notices_;
  std::vector<mtGoodsVal> vipReward_;  // the latest one; comes before the notices, and after the sign-in
};
