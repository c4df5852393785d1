/*
 * Picks one timed gift from the server's list, counts its time down here and opens its window;
 * beside that it keeps one gift of the daily list. A list reply replaces the current gift, while
 * the reply to an open request only sets the time of the gift whose id it names. left_ joins the
 * two: above 0 the gift still waits, at 0 it may be opened, and after bought() it is -1, so that
 * popTimeGift() no longer opens the window by itself.
 */
#include "core/scene/gift_offers.h"

#include <algorithm>
#include <iterator>
#include <utility>
#include <vector>

#include "core/player/user_data.h"
#include "core/scene/events.h"
#include "core/scene/fishing_room.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "core/scene/windows.h"
#include "engine/timers.h"

namespace {

constexpr char kTimer[] = "SceneMgrStartUpdateTimeGiftTimer";
constexpr auto kWindow = windows::kPopTimeGift;
constexpr int kFirstGift = 100;  // shown first after the login
constexpr int kRoom28Gift = 201;

bool hasNoGold() {
  return UserData::getInstance().getPropNum(kGold) == 0;
}

}  // namespace

void Gifts::sendGetTimedGift() {
  requests_.send(Request::timedGift);
}

void Gifts::sendTimedGiftOpen(int giftId) {
  requests_.send(mtPtclTimedGiftOpen_invoke{static_cast<std::int16_t>(giftId)});
}

void Gifts::setTimeGiftInfo(const mtPtclTimedGift& gift) {
  timeGift_ = gift;
  left_ = static_cast<float>(gift.iLeftTime);
}

void Gifts::dealGetTimedGift(const mtPtclGetTimedGift_resp& reply) {
  // The count comes from the server, so it is capped at the length of the array.
  const auto end = std::begin(reply.kGift) + std::min<size_t>(reply.ucNumGift, std::size(reply.kGift));
  // Emptied first: a list without an offer must not leave the previous gift and its time standing.
  setTimeGiftInfo({});
  const auto first = std::find_if(std::begin(reply.kGift), end,
                                  [](const mtPtclTimedGift& gift) { return gift.sPayPoint == kFirstGift; });
  if (firstToTimedGift_ && first != end) {
    setTimeGiftInfo(*first);
    return popTimeGift();
  }
  std::vector<mtPtclTimedGift> offered;
  std::copy_if(std::begin(reply.kGift), end, std::back_inserter(offered),
               [](const mtPtclTimedGift& gift) { return gift.iLeftTime >= 0; });
  if (offered.empty()) return tellNoOffer();
  // The cheapest one counts: of prices 30, 6 and 12 the gift for 6 is taken. Among equal prices
  // the first in the list wins.
  setTimeGiftInfo(*std::min_element(offered.begin(), offered.end(),
                                    [](const auto& a, const auto& b) { return a.iRMB < b.iRMB; }));
  if (left_ > 0) startUpdateTimeGiftTimer();
  if (firstToTimedGift_) return popTimeGift();
  // Without gold he sees a running gift at once. One at 0 seconds is opened at the server first,
  // and dealTimedGiftOpen() then starts its countdown and shows it.
  if (hasNoGold()) left_ > 0 ? popTimeGift() : sendTimedGiftOpen(timeGift_.sPayPoint);
}

// To a player who has pressed the button for it.
void Gifts::tellNoOffer() {
  if (std::exchange(firstToTimedGift_, false)) screen_.showFailure(FAIL_ROOM_NO_OPEN);
}

void Gifts::dealTimedGiftOpen(const mtPtclTimedGiftOpen_resp& reply) {
  if (reply.sResult != OK) return screen_.showFailure(reply.sResult);
  // The gift may have been replaced since the request went out; the time of another must not
  // become its own.
  if (reply.sGiftId != timeGift_.sPayPoint) return;
  left_ = static_cast<float>(reply.iLeftTime);
  startUpdateTimeGiftTimer();
  popTimeGift();
}

void Gifts::startUpdateTimeGiftTimer() {
  elapsed_.restart();
  // A second start only restarts the clock; it adds no second timer.
  if (!engine::isScheduled(*this, kTimer)) engine::every(*this, kTimer, 0.5, [this](double) { tick(); });
}

void Gifts::stopUpdateTimeGiftTimer() {
  engine::cancel(*this, kTimer);
}

void Gifts::tick() {
  const auto passed = static_cast<float>(elapsed_.seconds());
  if (left_ > 0) {
    // Stops at 0, because a value below 0 means that the gift is bought.
    left_ = std::max(0.0f, left_ - passed);
    if (left_ == 0) stopUpdateTimeGiftTimer();
  }
  if (const auto room = screen_.fishingRoom())
    room->setTimeGiftTimer(chargeSent_ ? 0 : static_cast<int>(left_));
}

void Gifts::popTimeGift() {
  if (!windows::isOpen(kWindow) && (left_ > 0 || firstToTimedGift_)) windows::open(kWindow);
}

void Gifts::bought(int payPoint) {
  if (payPoint != timeGift_.sPayPoint) return;
  left_ = -1;
  stopUpdateTimeGiftTimer();
  if (const auto room = screen_.fishingRoom()) room->setTimeGiftTimer(-1);
}

void Gifts::sendDailyGiftList() {
  if (!dailyGiftUsedUp_) requests_.send(Request::dailyGiftList);
}

void Gifts::dealDailyGiftList(const mtPtclDailyGiftList_resp& reply) {
  const auto end = std::begin(reply.kGift) + std::min<size_t>(reply.ucNum, std::size(reply.kGift));
  const auto gift = std::find_if(std::begin(reply.kGift), end,
                                 [](const mtDailyGiftInfo& info) { return info.sPayPoint == kRoom28Gift; });
  // A list without this gift leaves the stored one as it was, and nobody is notified.
  if (gift == end) return;
  dailyGiftRoom28_ = *gift;
  engine::send(events::kUserInfo);
}
