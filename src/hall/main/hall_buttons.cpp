/*
 * Binds the hall's widgets to what a press does and decides which buttons and red dots are seen.
 * The constructor registers presses and pushes; `initButtons` needs the layout, hides the buttons
 * and starts to listen for dots, and `dealHallButtons` then sets them from the player state.
 * `dealOffers` and `dealDots` are parts of that which also run alone, after a purchase or a
 * changed dot. Widgets are found by name, a dot by its button's name with `kDot` behind it.
 */
#include "hall/main/hall_buttons.h"

#include <algorithm>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/text.h"
#include "hall/main/room_cards.h"
#include "net/protocol/social.h"
#include "net/protocol/tasks.h"
#include "ui/kit/red_dots.h"

namespace act = engine::act;

namespace {

constexpr const char* kDot = "/Image_tips";

void buy() {
  SceneMgr::getInstance().popBaseViewBuy();
}

void buyFirstOffer() {
  // The timed gift needs its flag set before the request goes out, so that it is in place when the
  // answer comes.
  if (!UserData::getInstance().firstChargeIsTimedGift) return buy();
  SceneMgr::getInstance().setFirstToTimedGift(true);
  SceneMgr::getInstance().sendGetTimedGift();
}

// Grows and shrinks, each time less, then wobbles.
engine::Action beckon() {
  struct Step {
    double seconds;
    float value;
  };
  // Both tables end at rest, with scale 1 and angle 0, so the endless repeat starts without a
  // jump. One round is 1.8 seconds of scaling, 1.25 of waiting, 0.88 of turning and 0.25 of
  // waiting: 4.18 seconds.
  constexpr Step kScales[] = {{0.4, 1.2f}, {0.4, 1}, {0.3, 1.1f}, {0.3, 1}, {0.2, 1.05f}, {0.2, 1}};
  constexpr Step kAngles[] = {{0.08, -4}, {0.08, 4},  {0.09, -3}, {0.09, 3}, {0.1, -2},
                              {0.1, 2},   {0.11, -1}, {0.11, 1},  {0.12, 0}};
  std::vector<engine::Action> steps;
  for (const Step& step : kScales) steps.push_back(act::scaleTo(step.seconds, step.value));
  steps.push_back(act::wait(1.25));
  for (const Step& step : kAngles) steps.push_back(act::rotateTo(step.seconds, step.value));
  steps.push_back(act::wait(0.25));
  return act::forever(act::sequence(std::move(steps)));
}

}  // namespace

HallButtons::HallButtons(SceneView& view, ButtonPlaces& places) : view_(view), places_(places) {
  // The inner function holds the window's name by value, because `open` and its argument are gone
  // by the time a button is pressed.
  const auto open = [](windows::Name<> window) { return [window] { windows::open(window); }; };
  view.buttons({
      {"Image_vip", BaseView::kPressSound, open(windows::kVipPop)},
      {"Panel_noblegift", BaseView::kPressSound, open(windows::kPopMonthCard)},
      {"Image_bag", BaseView::kPressSound, open(windows::kPopBag)},
      {"Image_top_icon", BaseView::kPressSound, open(windows::kPopBag)},
      {"Image_btn_mail", BaseView::kPressSound, open(windows::kMailShow)},
      {"Image_fsmelt", BaseView::kPressSound, open(windows::kPopMelt)},
      {"Image_more", BaseView::kPressSound, open(windows::kSetPop)},
      {"Image_set", BaseView::kPressSound, open(windows::kSetPop)},
      {"Image_rank", BaseView::kPressSound, open(windows::kPopHallRank)},
      {"Image_invite", BaseView::kPressSound, open(windows::kInviteMain)},
      {"Image_Vipdisk", BaseView::kPressSound, open(windows::kPopLotteryDisk)},
      {"Image_RegAward", BaseView::kPressSound, open(windows::kPopNew7Joy)},
      {"Image_MonthSign", BaseView::kPressSound, open(windows::kPopMonthSign)},
      {"Image_Famous", BaseView::kPressSound, open(windows::kPopRankFamous)},
      {"Image_gold_charge", BaseView::kPressSound, buy},
      {"Image_diamond_charge", BaseView::kPressSound, buy},
      {"Image_BtnBShop", BaseView::kPressSound, buy},
      {"Image_firstcharge", BaseView::kPressSound, buyFirstOffer},
      {"Image_TencentV", BaseView::kPressSound, [] { CppCallJava::openYsdkVip(); }},
  });
  view.onPush<mtPtclAutoMail_bc>([this] { mailArrived(); });
  view.onPush<mtPtclHallTaskFinished_bc>([this](const auto& task) {
    constexpr int kHallTask = 2;
    if (task.iType == kHallTask) setTaskBtnTipsVisible(true);
  });
}

void HallButtons::initButtons() {
  // Setters instead of widget names, since some have rules of their own, such as those for the
  // drawer. A button that not every player has belongs here, or it shows until the player state is
  // dealt with.
  constexpr void (HallButtons::* kHidden[])(bool) = {
      &HallButtons::setActivityBtnVisible,   &HallButtons::setExcFeeBtnVisible,
      &HallButtons::setBagBtnVisible,        &HallButtons::setUpdateBtnVisiable,
      &HallButtons::setInviteBtnVisible,     &HallButtons::setMailBtnVisible,
      &HallButtons::setRankListVisible,      &HallButtons::setFsMeltBtnVisible,
      &HallButtons::setMonthCardBtnVisible,  &HallButtons::setFirstChargeBtnVisible,
      &HallButtons::setVipDiskVisible,       &HallButtons::setBroadVisible,
      &HallButtons::setAppStorePJBtnVisible, &HallButtons::setRegAwardBtnVisible,
      &HallButtons::setTaskVisible,          &HallButtons::setMonthSignVisible,
      &HallButtons::setIdentifyVisible,      &HallButtons::setFamousRankBtnVisible,
      &HallButtons::setJLfdVisible,
  };
  for (const auto set : kHidden) (this->*set)(false);
  for (const char* unused : {"Image_serv", "Image_exc_code"}) show(unused, false);
  setTencentVipBtnVisible(UserData::getInstance().ysdkVipOpen == 1);
  startEffects();
  // Whichever dot has changed, all are set again from the player state, so the arguments are not
  // needed.
  red_dots::listen(view_, [this](red_dots::Dot, bool) { dealDots(); });
}

void HallButtons::startEffects() {
  if (engine::Node* offer = view_.layout()->find("Image_firstcharge")) offer->run(beckon());
  if (engine::Node* rays = view_.layout()->find("Image_RegAward/effect")) {
    rays->setZ(-1);
    // 45 degrees in half a second make a full turn every 4 seconds.
    rays->run(act::forever(act::rotateBy(0.5, 45)));
  }
}

void HallButtons::dealHallButtons() {
  constexpr int kBeforeMelt = 999;  // cannon multiple; higher ones are smelted
  const UserData& user = UserData::getInstance();
  // A multiple of 999 still hides the button, 1000 shows it.
  setFsMeltBtnVisible(room_cards::gunMultiple(user.gunLevel) > kBeforeMelt);
  setBagBtnVisible(true);
  // This flag and `monthSignHidden` say what is hidden, the others what is shown; hence the
  // negation.
  setActivityBtnVisible(!user.activityHidden);
  setMailBtnVisible(user.mailButton);
  setRankListVisible(user.rankButton);
  setAppStorePJBtnVisible(user.ratingButton);
  setRegAwardBtnVisible(user.newJoyButton);
  setFamousRankBtnVisible(user.famousButton);
  setMonthSignVisible(!user.monthSignHidden);
  setInviteBtnVisible(user.inviteButton);
  setTencentVipBtnVisible(user.ysdkVipOpen == 1);
  dealOffers();
  dealDots();
}

void HallButtons::dealOffers() {
  const UserData& user = UserData::getInstance();
  setFirstChargeBtnVisible(!user.firstChargeDone);
  setVipDiskVisible(user.vipLevel() > 0 && !user.iosReview);
  setMonthCardBtnVisible(user.monthCardOwned);
  // The dot needs both a gift state of 0 and at least one day left: with state 0 and 0 days it
  // stays dark.
  setMonthCardBtnTipsVisible(user.monthGiftState == 0 && user.monthCardDays > 0);
}

void HallButtons::mailArrived() {
  if (!view_.layout()) return;
  UserData& user = UserData::getInstance();
  // Kept in the player state too, because `dealHallButtons` and `dealDots` read it there and would
  // otherwise hide both again.
  user.mailButton = user.mailDot = true;
  setMailBtnVisible(true);
  setMailBtnTipsVisible(true);
  // Comes last, so that the row is arranged with the mail button already visible.
  places_.setBottomBtnPos();
}

void HallButtons::dealDots() {
  const UserData& user = UserData::getInstance();
  setActivityBtnTipsVisible(user.activityDot);
  setMailBtnTipsVisible(user.mailDot);
  setRegAwardBtnTipsVisible(user.newJoyDot);
  setMonthSignBtnTipsVisible(user.monthSignDot);
  setTaskBtnTipsVisible(user.taskDot);
  setFsMeltBtnTipsVisible(judgeFsMeltBtnTipsVisible());
}

bool HallButtons::judgeFsMeltBtnTipsVisible() {
  constexpr int kFirstMaterial = 8, kLastMaterial = 11;
  const UserData& user = UserData::getInstance();
  const FishData& data = FishData::getInstance();
  // At the highest level there is no next one to look up, and so no dot.
  if (!data.hasNextCannonLevel(user.gunLevel)) return false;
  // Only ids 8 to 11 are checked; other items count as met. If the next level asks for 5 of item 9
  // and 3 of item 20, then 5 of item 9 are enough, and 4 are not. A list without materials gives
  // true.
  return std::ranges::all_of(
      data.getCannonMuliInfo(user.gunLevel + 1).SHOT_UNLOCK_ITEM, [&](UnlockItem item) {
        const bool isMaterial = item.id >= kFirstMaterial && item.id <= kLastMaterial;
        // `std::cmp_greater_equal` compares the true values even if one side is signed and the
        // other is not.
        return !isMaterial || std::cmp_greater_equal(user.getPropNum(item.id), item.count);
      });
}

// The drawer's dot is lit if either button inside has one. Each of the two setters takes its own
// new value and reads the other's from the layout: when the sign-in dot goes out while that of the
// timed reward is lit, the drawer keeps its dot. A third button with a dot would have to join both
// conditions.
void HallButtons::setMonthSignBtnTipsVisible(bool visible) {
  showDot("Image_MonthSign", visible);
  setFreeGoldBtnTipsVisible(visible || hasDot("Image_BtnTimedRw"));
}

void HallButtons::setTimedRwBtnTipsVisible(bool visible) {
  showDot("Image_BtnTimedRw", visible);
  setFreeGoldBtnTipsVisible(visible || hasDot("Image_MonthSign"));
}

void HallButtons::show(const std::string& button, bool visible) {
  engine::setVisible(view_.layout(), button, visible);
}

void HallButtons::showDot(const std::string& button, bool visible) {
  engine::setVisible(view_.layout(), button + kDot, visible);
}

bool HallButtons::hasDot(const std::string& button) const {
  const engine::Node* layout = view_.layout();
  const engine::Node* dot = engine::find(layout, button + kDot);
  // A dot that is not found counts as dark, so the other button alone decides about the drawer.
  return dot && dot->isVisible();
}
