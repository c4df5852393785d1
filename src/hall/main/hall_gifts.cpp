#include "hall/main/hall_gifts.h"

#include <utility>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/window_names.h"
#include "core/scene/windows.h"
#include "engine/timeline.h"
#include "engine/timers.h"
#include "hall/main/game_main.h"
#include "net/protocol/charge.h"
#include "net/protocol/contest.h"
#include "net/protocol/hall_goods.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/window.h"

namespace {

// Gold rains first; then the player may press the button that brings him into a room.
class StartGift final : public Window {
 public:
  StartGift() : Window({.openingSound = "", .pressScale = 0.9f}) {}
  bool init() override {
    constexpr int kLayout = 514;
    constexpr double kShow = 3.5;  // seconds
    if (!Window::init() || !setLayout(kLayout)) return false;
    layout()->setPosition(568, 340);
    if (auto* timeline = engine::Timeline::of(layout())) timeline->play(false);
    widgets::setTouchable(layout(), kStart, false);
    engine::once(*this, "start", kShow, [this] { widgets::setTouchable(layout(), kStart, true); });
    buttons(
        {{kStart, kPressSound, [this] { start(); }}, {"first_start_game", kPressSound, [this] { start(); }}});
    return true;
  }

 private:
  void start() {
    close();
    if (GameMain* hall = GameMain::current()) hall->quickStart();
  }

  static constexpr const char* kStart = "panel_first_start_game";
};

bool hasMonthGift() {
  const UserData& user = UserData::getInstance();
  return user.monthCardOwned && user.monthCardDays > 0 && user.monthGiftState == 0;
}

}  // namespace

void HallGifts::sendPtclOpenGoods(int goodsId) {
  SceneMgr::getInstance().send(mtPtclOpenGoods_body{static_cast<std::uint16_t>(goodsId)});
}

void HallGifts::dealPtclOpenGoods(const Message& message) {
  enum { kNewPlayerGift = 101, kOtherNewPlayerGift = 131, kCertificationRequired = 3 };
  const auto reply = message.as<mtPtclOpenGoods_resp>();
  if (reply.sResult != 1) return hall_.showFailure(reply.sResult);
  const auto goods = received_goods::of(reply.kRewards, reply.ucNumRewards);
  const bool isForNewPlayers =
      reply.usTypeGoods == kNewPlayerGift || reply.usTypeGoods == kOtherNewPlayerGift;
  const bool mustCertify = (UserData::getInstance().certification & 0xF) == kCertificationRequired;
  if (!isForNewPlayers || mustCertify) return received_goods::show(hall_, goods, [this] { goOn(); });
  received_goods::credit(goods);
  showStartGift();
}

void HallGifts::goOn() {
  hasMonthGift() ? sendGetMonthCardGift() : hall_.startHallRefresh();
}

void HallGifts::showStartGift() {
  hall_.showPop(engine::make<StartGift>());
}

void HallGifts::sendGetMonthCardGift() {
  if (std::exchange(monthGiftAsked_, true)) return;
  SceneMgr::getInstance().sendAndWait(Request::getGiftCard);
}

// What the card gives each day; the refresh brings the real numbers.
void HallGifts::dealPtclGetGiftCard(const Message& message) {
  constexpr mtGoodsVal kGift[] = {{1, 30000}, {2, 20}, {3, 2}, {4, 3}};
  if (!std::exchange(monthGiftAsked_, false)) return;
  const int result = message.as<mtPctlGetGiftCard_Resp>().sResult;
  if (result != 1) return hall_.showFailure(result);
  hall_.showGetGoods(GetGoods::kReceived, kGift);
  hall_.startHallRefresh();
}

void HallGifts::sendPrixRefresh() {
  if (!prixHandled_) SceneMgr::getInstance().sendAndWait(Request::prixInfo);
}

void HallGifts::dealPopReward(const Message& message) {
  if (windows::isOpen(windows::kPopPrix) || std::exchange(prixHandled_, true)) return;
  const auto reply = message.as<mtPtclGetPrixInfo_resp>();
  if (reply.sResult != 1) return hall_.showFailure(reply.sResult);
  if (reply.ucHasRewards)
    windows::open(windows::kPopReward, CurDate{reply.usYear, reply.ucMonth, reply.ucDay});
  else
    UserData::getInstance().prixRewardsPending = false;
}
