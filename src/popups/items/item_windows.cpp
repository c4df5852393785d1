/*
 * Ties the names of windows to the functions that make them. addWindows() hands each function to
 * windows::add without calling it, so no window is built at this point. The makers are declared
 * here by hand rather than through headers, which keeps the window classes private to their
 * sources. Some makers take an argument, such as an offer or a type, and their signatures are
 * passed on with them.
 */
#include "popups/items/item_windows.h"

#include "core/scene/windows.h"

// Each is made in the source of its name, where its class is.
std::shared_ptr<engine::Node> makePopActivityUI(const ActivityOffer& offer);
// The parameters have to agree with those of the definition. A difference declares another
// overload, which shows up only when the program is linked.
std::shared_ptr<engine::Node> makePopAwardExit(int type);
std::shared_ptr<engine::Node> makePopAwardPool();
std::shared_ptr<engine::Node> makePopBag();
std::shared_ptr<engine::Node> makePopCardLayer();
std::shared_ptr<engine::Node> makePopChat();
std::shared_ptr<engine::Node> makePopDayLiveness();
std::shared_ptr<engine::Node> makePopExchange();
std::shared_ptr<engine::Node> makePopFishdict();
std::shared_ptr<engine::Node> makePopLoginNotice();
std::shared_ptr<engine::Node> makePopLotteryDisk();
std::shared_ptr<engine::Node> makePopMelt();
std::shared_ptr<engine::Node> makePopMonthCard();
std::shared_ptr<engine::Node> makePopMonthSign();
std::shared_ptr<engine::Node> makePopNew7Joy();
std::shared_ptr<engine::Node> makePopNewGuide(int type);
std::shared_ptr<engine::Node> makePopOpenCard(const BonusOffer<mtDeskSIOpenCardInfo>& offer);
std::shared_ptr<engine::Node> makePopTimeGift();
// The definition has to lie outside the anonymous namespace that holds its class, or this
// declaration would not reach it.
std::shared_ptr<engine::Node> makePopTimedReward();
std::shared_ptr<engine::Node> makePopTurntable(const BonusOffer<mtDeskSITurntableInfo>& offer);
std::shared_ptr<engine::Node> makeSetPop();
std::shared_ptr<engine::Node> makeVipPop();
std::shared_ptr<engine::Node> makeWebViewPop(const WebPage& page);

namespace items {

// A new window needs its declaration above and a line here. Where no options are given, the
// defaults of windows::add apply.
void addWindows() {
  windows::add(windows::kPopActivityUI, makePopActivityUI);
  windows::add(windows::kPopAwardExit, makePopAwardExit);
  windows::add(windows::kPopAwardPool, makePopAwardPool);
  windows::add(windows::kPopBag, makePopBag);
  windows::add(windows::kPopCardLayer, makePopCardLayer);
  windows::add(windows::kPopChat, makePopChat);
  windows::add(windows::kPopDayLiveness, makePopDayLiveness);
  windows::add(windows::kPopExchange, makePopExchange);
  windows::add(windows::kPopFishdict, makePopFishdict);
  // Only the options that are named differ from the defaults: this one changes both popIn and dim,
  // while the web view below leaves dim as it is.
  windows::add(windows::kPopLoginNotice, makePopLoginNotice, {.popIn = false, .dim = false});
  windows::add(windows::kPopLotteryDisk, makePopLotteryDisk);
  windows::add(windows::kPopMelt, makePopMelt);
  windows::add(windows::kPopMonthCard, makePopMonthCard);
  windows::add(windows::kPopMonthSign, makePopMonthSign);
  windows::add(windows::kPopNew7Joy, makePopNew7Joy);
  windows::add(windows::kPopNewGuide, makePopNewGuide, {.popIn = false, .dim = false});
  windows::add(windows::kPopOpenCard, makePopOpenCard);
  windows::add(windows::kPopTimeGift, makePopTimeGift);
  windows::add(windows::kPopTimedReward, makePopTimedReward);
  windows::add(windows::kPopTurntable, makePopTurntable, {.popIn = false});  // its grant says whether
  windows::add(windows::kSetPop, makeSetPop);
  windows::add(windows::kVipPop, makeVipPop);
  windows::add(windows::kWebViewPop, makeWebViewPop, {.popIn = false, .level = windows::Level::webPage});
}

}  // namespace items
