#include "hall/main/goods_notices.h"

#include <utility>

#include "core/player/user_data.h"
#include "engine/timers.h"
#include "hall/main/game_main.h"
#include "net/protocol/social.h"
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

void GoodsNotices::dealPtclNoticeWithGoods(const Message& message) {
  if (!hall_.mainLayout()) return;
  const auto notice = message.as<mtPtclNoticeWithGoods_bc>();
  notices_.push_back({credit(notice), notice.pcNotice});
  if (!engine::isScheduled(hall_, kGoodsTimer))
    engine::every(hall_, kGoodsTimer, kInterval, [this](double) { updateTimerGoodsBC(); });
}

void GoodsNotices::updateTimerGoodsBC() {
  if (!vipReward_.empty()) return;
  if (notices_.empty()) return engine::cancel(hall_, kGoodsTimer);
  if (hall_.getNowHasPops()) return;
  const Notice notice = std::move(notices_.front());
  notices_.pop_front();
  if (notice.goods.empty())
    hall_.showNotice(notice.text);
  else
    hall_.showGetGoods(GetGoods::kReceived, notice.goods);
}

void GoodsNotices::dealPtclNoticeVipRewards(const Message& message) {
  if (!hall_.mainLayout()) return;
  vipReward_ = credit(message.as<mtPtclNoticeWithGoods_bc>());
  updateTimerVipBC();
  if (!vipReward_.empty() && !engine::isScheduled(hall_, kVipTimer))
    engine::every(hall_, kVipTimer, kInterval, [this](double) { updateTimerVipBC(); });
}

void GoodsNotices::updateTimerVipBC() {
  if (vipReward_.empty()) return engine::cancel(hall_, kVipTimer);
  if (hall_.getNowHasPops() || UserData::getInstance().signInPending) return;
  hall_.showGetGoods(GetGoods::kReceived, std::exchange(vipReward_, {}));
}
