/*
 * Credits goods that the server pushes at once and puts off only the telling. Two timers on the
 * view look every 0.1 seconds whether a window is still open; a waiting VIP reward holds back the
 * ordinary notices. Each timer cancels itself when it finds its own store empty.
 */
#include "hall/main/goods_notices.h"

#include <utility>

#include "core/player/user_data.h"
#include "engine/timers.h"
#include "ui/kit/received_goods.h"

namespace {

constexpr const char* kGoodsTimer = "updateTimerGoodsBC";
constexpr const char* kVipTimer = "updateTimerVipBC";
constexpr double kInterval = 0.1;

std::vector<mtGoodsVal> credit(const mtPtclNoticeWithGoods_bc& notice) {
  const auto goods = received_goods::of(notice.kGoods, notice.ucNumItems);
  received_goods::credit(goods);
  return {goods.begin(), goods.end()};
}

}  // namespace

GoodsNotices::GoodsNotices(SceneView& view) : view_(view) {
  view.onPush<mtPtclNoticeWithGoods_bc>(mtPtclNoticeWithGoods_bc::kNotice,
                                        [this](const auto& notice) { dealPtclNoticeWithGoods(notice); });
  view.onPush<mtPtclNoticeWithGoods_bc>(mtPtclNoticeWithGoods_bc::kVipRewards,
                                        [this](const auto& notice) { dealPtclNoticeVipRewards(notice); });
}

void GoodsNotices::dealPtclNoticeWithGoods(const mtPtclNoticeWithGoods_bc& notice) {
  if (!view_.layout()) return;
  notices_.push_back({credit(notice), notice.pcNotice});
  if (!engine::isScheduled(view_, kGoodsTimer))
    engine::every(view_, kGoodsTimer, kInterval, [this](double) { updateTimerGoodsBC(); });
}

void GoodsNotices::updateTimerGoodsBC() {
  if (!vipReward_.empty()) return;
  if (notices_.empty()) return engine::cancel(view_, kGoodsTimer);
  if (view_.getNowHasPops()) return;
  // One notice leaves the queue per tick, so the check for open windows is made anew before the
  // next.
  const Notice notice = std::move(notices_.front());
  notices_.pop_front();
  if (notice.goods.empty())
    view_.showNotice(notice.text);
  else
    view_.showGetGoods(GetGoods::kReceived, notice.goods);
}

void GoodsNotices::dealPtclNoticeVipRewards(const mtPtclNoticeWithGoods_bc& notice) {
  if (!view_.layout()) return;
  vipReward_ = credit(notice);
  // Tried at once: the timer is needed only if an open window or the pending sign-in holds the
  // reward back.
  updateTimerVipBC();
  if (!vipReward_.empty() && !engine::isScheduled(view_, kVipTimer))
    engine::every(view_, kVipTimer, kInterval, [this](double) { updateTimerVipBC(); });
}

void GoodsNotices::updateTimerVipBC() {
  if (vipReward_.empty()) return engine::cancel(view_, kVipTimer);
  if (view_.getNowHasPops() || UserData::getInstance().signInPending) return;
  // The exchange empties the store before the window is asked for, and that lets the ordinary
  // notices go on.
  view_.showGetGoods(GetGoods::kReceived, std::exchange(vipReward_, {}));
}
