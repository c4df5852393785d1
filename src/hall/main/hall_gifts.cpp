/*
 * Opens goods on the server and leads the player on from the answer. The reply takes one of two
 * ways: the ordinary display, after which goOn asks for the month card's gift or refreshes the
 * hall, or the start gift, whose button closes it and hands over to quickStart. Contest rewards
 * run apart from this, with prixHandled_ keeping the hall from asking again once a reply has been
 * dealt with.
 */
#include "hall/main/hall_gifts.h"

#include <algorithm>
#include <span>
#include <utility>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/tables/fish_data.h"
#include "engine/timeline.h"
#include "engine/timers.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/widget_values.h"

namespace {

// Names the start button in the layout and is also handed to the timer that makes it touchable.
constexpr const char* kStart = "panel_first_start_game";

bool hasMonthGift() {
  const UserData& user = UserData::getInstance();
  return user.monthCardOwned && user.monthCardDays > 0 && user.monthGiftState == 0;
}

// Side by side; closer together when they are many.
void showGoods(engine::Node* gift, std::span<const mtGoodsVal> goods) {
  // Up to five goods stand 110 apart, as 570 / 5 is 114; from six on they share the row. Three
  // goods get x = -110, 0 and 110. Eight stand 71.25 apart and shrink to about 0.89, since each
  // picture is 80 wide.
  constexpr float kDistance = 110, kWidth = 80, kRow = 570;
  const auto pattern = widgets::takePattern(gift, "Image_goods");
  engine::Node* const row = engine::find(gift, "gift");
  if (!pattern || !row) return;
  const float count = static_cast<float>(goods.size()), distance = std::min(kDistance, kRow / count);
  float x = distance * (1 - count) / 2;
  for (const mtGoodsVal& item : goods) {
    const auto picture = pattern->clone();
    widgets::setPicture(picture.get(), FishData::getInstance().getPropPngName(item.usType));
    widgets::setNumber(picture.get(), "num", item.uiNum);
    picture->setPosition(x, 0);
    picture->setScale(std::min(distance / kWidth, 1.0f));
    row->add(picture);
    x += distance;
  }
}

}  // namespace

HallGifts::HallGifts(BaseView& view, HallRefresh& refresh, RoomStrip& rooms)
    : view_(view), refresh_(refresh), rooms_(rooms), startGift_(view), opening_(view) {
  view.buttons({{kStart, BaseView::kPressSound, [this] { start(); }},
                {"first_start_game", BaseView::kPressSound, [this] { start(); }}});
  opening_.onSuccess<mtPtclOpenGoods_resp>([this](const auto& reply, int) { dealPtclOpenGoods(reply); });
  // Without the reply nobody knows here whether the goods were opened, so the known stock counts
  // as outdated.
  opening_.whenLost([] { SceneMgr::getInstance().goodsOutdated(); });
  view.onReply<mtPctlGetGiftCard_Resp>([this](const auto& reply) {
    if (reply.sResult == OK) refresh_.startHallRefresh();
  });
  view.onReply<mtPtclGetPrixInfo_resp>([this](const auto& reply) { dealPopReward(reply); });
}

void HallGifts::sendPtclOpenGoods(int goodsId) {
  if (opening_.begin(0, mtPtclOpenGoods_body::kId))
    SceneMgr::getInstance().send(mtPtclOpenGoods_body{static_cast<std::uint16_t>(goodsId)});
}

void HallGifts::dealPtclOpenGoods(const mtPtclOpenGoods_resp& reply) {
  enum { kNewPlayerGift = 101, kOtherNewPlayerGift = 131, kCertificationRequired = 3 };
  const auto goods = received_goods::of(reply.kRewards, reply.ucNumRewards);
  const bool isForNewPlayers =
      reply.usTypeGoods == kNewPlayerGift || reply.usTypeGoods == kOtherNewPlayerGift;
  // Only the low four bits tell the state: 0x13 gives 3 and sends even a new player's gift down
  // the ordinary way.
  const bool mustCertify = (UserData::getInstance().certification & 0xF) == kCertificationRequired;
  if (!isForNewPlayers || mustCertify) return received_goods::show(view_, goods, [this] { goOn(); });
  // Credited before the dialog opens, so a layout that fails to load costs the player nothing.
  received_goods::credit(goods);
  showStartGift(goods);
}

// A waiting month gift takes the place of the refresh here; the handler of the gift card reply
// refreshes the hall once that has succeeded.
void HallGifts::goOn() {
  hasMonthGift() ? SceneMgr::getInstance().getMonthCardGift() : refresh_.startHallRefresh();
}

// Gold rains first; then the player may press the button that brings him into a room.
void HallGifts::showStartGift(std::span<const mtGoodsVal> goods) {
  constexpr double kShow = 3.5;  // seconds
  engine::Node* gift = startGift_.open("PopStartGuideIos.csb");
  if (!gift) return;
  gift->setPosition(568, 340);
  showGoods(gift, goods);
  if (auto* timeline = engine::Timeline::of(gift)) timeline->play(false);
  widgets::setTouchable(gift, kStart, false);
  // Asks the dialog for its node when the time is up instead of holding on to the pointer from
  // now.
  engine::once(view_, kStart, kShow, [this] { widgets::setTouchable(startGift_.node(), kStart, true); });
}

void HallGifts::start() {
  startGift_.close();
  rooms_.quickStart();
}

void HallGifts::sendPrixRefresh() {
  if (!prixHandled_) view_.request(Request::prixInfo);
}

void HallGifts::dealPopReward(const mtPtclGetPrixInfo_resp& reply) {
  // The order matters: while the contest window is open the flag stays untouched, so a later reply
  // can still be taken. Otherwise the flag is set before the result is checked, and a failure too
  // ends the asking.
  if (windows::isOpen(windows::kPopPrix) || std::exchange(prixHandled_, true)) return;
  if (reply.sResult != OK) return view_.showFailure(reply.sResult);
  if (reply.ucHasRewards)
    windows::open(windows::kPopReward, CurDate{reply.usYear, reply.ucMonth, reply.ucDay});
  else
    UserData::getInstance().prixRewardsPending = false;
}
