/*
 * Hands each server message to the member function that deals with it, and deals itself with the
 * bag, mail, guild news and finished tasks. dealPtcl looks the message id up in kHandlers, ends
 * the wait display where the entry says so, and calls the handler on the hall. The handlers come
 * from the base classes as well as from this class, so a new message needs an entry in the table
 * besides its function.
 */
#include "hall/main/hall_messages.h"

#include <algorithm>
#include <iterator>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "hall/main/game_main.h"
#include "net/protocol/guild.h"
#include "net/protocol/tasks.h"
#include "ui/kit/bag_page.h"

namespace {

// Wraps a member function in a plain one, so that handlers from different base classes share one
// pointer type and fit into a constant table.
template <auto kDeal>
void call(GameMain& hall, const Message& message) {
  (hall.*kDeal)(message);
}

// endsWait marks the replies that take the wait display away; entries that leave it out, such as
// the broadcasts from 0x9011 on, do not disturb a wait for something else.
struct Handler {
  int id;
  void (*deal)(GameMain&, const Message&);
  bool endsWait = false;
};
constexpr Handler kHandlers[] = {
    {0x8003, call<&GameMain::dealPtclHallRefresh>, true},
    {0x8004, call<&GameMain::dealGetGoodsPtcl>},
    {0x8010, call<&GameMain::dealPtclPtclGiveGold>, true},
    {0x8012, call<&GameMain::dealPtclOpenGoods>},
    {0x801B, call<&GameMain::dealPtclGetGiftCard>, true},
    {0x801D, call<&GameMain::dealPtclExchangeCode>, true},
    {0x801F, call<&GameMain::dealPopReward>, true},
    {0x8041, call<&GameMain::dealPtclGetTipsList>, true},
    {0x8047, call<&GameMain::dealOfficalNotice>, true},
    {0x806C, call<&GameMain::dealPtclAppStoreTalk>, true},
    {0x8099, call<&GameMain::dealTimedAwardsCfg>, true},
    {0x9011, call<&GameMain::dealPtclNoticeBroadcast>},
    {0x9032, call<&GameMain::dealPtclAutoMail_bc>},
    {0x903A, call<&GameMain::dealPtclNoticeWithGoods>},
    {0x903B, call<&GameMain::dealPtclNoticeVipRewards>},
    {0x906B, call<&GameMain::dealGUNoticeBc>},
    {0x9077, call<&GameMain::dealHallTaskFinished_bc>},
};

}  // namespace

// Every part gets the same hall. hall_ is set only after the base classes are built, so their
// constructors must not count on it.
HallMessages::HallMessages(GameMain& hall)
    : ReliefGold(hall),
      HallGifts(hall),
      ExchangeCode(hall),
      StoreReview(hall),
      HallNotices(hall),
      GoodsNotices(hall),
      TimedReward(hall),
      hall_(hall) {}

bool HallMessages::dealPtcl(const Message& message) {
  const auto handler = std::ranges::find(kHandlers, message.id(), &Handler::id);
  // An unknown id changes nothing, not even the wait display, and the caller may offer the message
  // elsewhere.
  if (handler == std::end(kHandlers)) return false;
  // Ended before the handler runs, so that a wait which the handler itself begins stays on the
  // screen.
  if (handler->endsWait) SceneMgr::getInstance().showWait(false);
  handler->deal(hall_, message);
  return true;
}

void HallMessages::connectionLost() {
  forgetMonthCardGift();
  forgetExchangeCode();
  forgetReliefClaim();
}

void HallMessages::sendGetGoods(int first, int count) {
  bag_page::ask(first, count);
}

void HallMessages::dealGetGoodsPtcl(const Message& message) {
  const auto page = message.as<mtPtclGetPackage_resp>();
  if (page.sResult != 1) return hall_.showFailure(page.sResult);
  bag_page::takeOver(page);
  // Judged only after the page has been taken over, since the bag may have changed.
  hall_.setFsMeltBtnTipsVisible(hall_.judgeFsMeltBtnTipsVisible());
}

void HallMessages::dealPtclAutoMail_bc(const Message&) {
  // Without the main layout the message is dropped whole: the two mail flags stay as they are too.
  if (!hall_.mainLayout()) return;
  UserData& user = UserData::getInstance();
  user.mailButton = user.mailDot = true;
  hall_.setMailBtnVisible(true);
  hall_.setMailBtnTipsVisible(true);
  // Comes last, as the mail button has just been made visible and the row has to make room for it.
  hall_.setBottomBtnPos();
}

void HallMessages::dealGUNoticeBc(const Message& message) {
  enum { kJoined = 1, kLeft = 2, kExpelled = 3 };
  const auto notice = message.as<mtPtclGUNotice_bc>();
  const bool isGuildShown = windows::isOpen(windows::kPopGuildNHall);
  const bool hasJoined = notice.ucType == kJoined;
  const bool hasLeft = (notice.ucType == kLeft || notice.ucType == kExpelled) && !isGuildShown;
  if (!hasJoined && !hasLeft) return;
  // Only joining closes the windows; the news of leaving does not get this far while the guild
  // window is open.
  if (hasJoined && isGuildShown) hall_.removeAllFirstPop(false);
  UserData::getInstance().inGuild = hasJoined;
  UserData::getInstance().clearGUApplyList();
  hall_.showNotice(notice.pcMsg);
}

void HallMessages::dealHallTaskFinished_bc(const Message& message) {
  constexpr int kHallTask = 2;
  if (message.as<mtPtclHallTaskFinished_bc>().iType == kHallTask) hall_.setTaskBtnTipsVisible(true);
}
