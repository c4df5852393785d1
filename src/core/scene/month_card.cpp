/*
 * Asks for the month card's gift, books it in UserData and shows it. goOut() and comeBack()
 * enclose the request: while one is out no second is sent, and an answer that is no longer awaited
 * changes nothing. offersVip_ carries the caller's wish from the request to giftSeen(), and is
 * dropped when the request fails or is given up.
 */
#include "core/scene/month_card.h"

#include <utility>

#include "core/player/user_data.h"
#include "core/scene/events.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "core/scene/windows.h"

namespace {

enum GiftState : int { kWaits = 0, kTaken = 1 };

constexpr int kDays = 30;
constexpr mtGoodsVal kGift[] = {{kGold, 30000}, {kDiamond, 20}, {3, 2}, {4, 3}};

bool hasGift() {
  const UserData& user = UserData::getInstance();
  return user.monthCardDays > 0 && user.monthGiftState == kWaits;
}

}  // namespace

MonthCard::MonthCard(Screen& screen, Requests& requests) : screen_(screen), requests_(requests) {
  // The server may have given the gift though its answer is lost, so the goods have to be asked
  // for anew.
  whenLost([] { engine::send(events::kAnswerMissed); });
}

void MonthCard::bought() {
  UserData& user = UserData::getInstance();
  user.monthGiftState = kWaits;
  user.monthCardDays = kDays;
  user.monthCardActive = true;
}

void MonthCard::getGift(bool offersVip) {
  if (!hasGift()) return;
  // Noted even if the request is already out: one caller that offers the VIP pages is enough, and
  // a later one without them takes nothing back.
  offersVip_ = offersVip_ || offersVip;
  if (goOut(static_cast<int>(Request::getGiftCard))) requests_.sendAndWait(Request::getGiftCard);
}

void MonthCard::dealGetGiftCard(const mtPctlGetGiftCard_Resp& reply) {
  if (!comeBack()) return;
  if (reply.sResult == OK) return receiveGift();
  // The server knows better: from now on hasGift() is false and nobody asks again.
  if (reply.sResult == FAIL_ALREADY_GIFT_MONTH) UserData::getInstance().monthGiftState = kTaken;
  offersVip_ = false;
  screen_.showFailure(reply.sResult);
}

void MonthCard::stopWaiting() {
  comeBack();
  offersVip_ = false;
}

// A fishing room hears of the player's gold and diamonds from its desk, at the latest when it asks.
void MonthCard::receiveGift() {
  UserData& user = UserData::getInstance();
  const bool isInRoom = screen_.fishingRoom() != nullptr;
  for (const mtGoodsVal& goods : kGift)
    if (goods.usType > kDiamond || !isInRoom) user.earnProp(goods.usType, goods.uiNum);
  if (isInRoom) engine::send(events::kAnswerMissed);
  user.monthGiftState = kTaken;
  --user.monthCardDays;
  engine::send(events::kUserInfo);
  if (RunningView* const view = screen_.view())
    view->showReceived(kGift, engine::bound(*this, std::function<void()>([this] { giftSeen(); })));
}

void MonthCard::giftSeen() {
  // The exchange stands first, so that the wish is used up even if the VIP window is not due.
  const bool showsVip = std::exchange(offersVip_, false) && UserData::getInstance().vipPopAfterCharge;
  if (showsVip) windows::open(windows::kVipPop);
  windows::hand(windows::kPopMonthCard, MonthGiftSeen{});
}
