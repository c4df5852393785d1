/*
 * Turns a hall refresh into the requests, windows and offers that meet the player. dealShowPop
 * picks the steps by the kind of goods to open, and the windows of the day come only with the
 * first refresh after a login.
 */
#include "hall/main/arrival.h"

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"

namespace {

void openOnce(windows::Name<> window) {
  if (!windows::isOpen(window)) windows::open(window);
}

void openWindowsOfTheDay(const mtPtclHallRefresh_resp& reply) {
  const UserData& user = UserData::getInstance();
  if (user.newJoyDot) openOnce(windows::kPopNew7Joy);
  if (reply.ucMonthSignState == 1 && !user.monthSignHidden) openOnce(windows::kPopMonthSign);
}

}  // namespace

void Arrival::dealShowPop(const mtPtclHallRefresh_resp& reply, bool isFirstAfterLogin) {
  constexpr int kNewPlayerGift = 101;
  // A type of 100 greets the player and asks for gifts, 101 only requests the goods, and 102
  // requests the goods and asks for gifts without a greeting.
  if (reply.usNeedOpenType >= kNewPlayerGift) gifts_.sendPtclOpenGoods(reply.usNeedOpenType);
  if (reply.usNeedOpenType == kNewPlayerGift) return;
  if (reply.usNeedOpenType < kNewPlayerGift) {
    greet(reply);
    if (isFirstAfterLogin) openWindowsOfTheDay(reply);
  }
  askForGifts(reply);
}

void Arrival::greet(const mtPtclHallRefresh_resp& reply) {
  if (reply.ucAppStorePJ == 1) review_.showAppStorePJ();
  if (reply.ucMonthCard == 1 && reply.usMonthRemind > 0 && reply.ucMonthGiftState == 0)
    SceneMgr::getInstance().getMonthCardGift();
  if (reply.ucSceneFeeTypeCtrl >= 1 && reply.ucSceneFeeTypeCtrl <= 6) SceneMgr::getInstance().offerShop();
  if (UserData::getInstance().prixRewardsPending) gifts_.sendPrixRefresh();
}

void Arrival::askForGifts(const mtPtclHallRefresh_resp& reply) {
  constexpr int kDailyGiftGunLevel = 36;
  offerReliefGold(reply);
  if (UserData::getInstance().gunLevel >= kDailyGiftGunLevel) SceneMgr::getInstance().sendDailyGiftList();
}

void Arrival::offerReliefGold(const mtPtclHallRefresh_resp& reply) {
  // Relief is requested only when the reply still grants a time and the player has no gold. In the
  // other cases the display is reset, unless relief is waiting to be claimed.
  if (reply.ucTimesGiveGoldLast != 0 && UserData::getInstance().getPropNum(kGold) == 0)
    relief_.sendDayGivenGold(0);
  else if (!relief_.isReliefClaimable())
    relief_.resetGivenGoldUI();
}
