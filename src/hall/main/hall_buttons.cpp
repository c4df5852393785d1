#include "hall/main/hall_buttons.h"

#include <algorithm>

#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "engine/text.h"
#include "hall/main/game_main.h"
#include "ui/kit/red_dots.h"

namespace act = engine::act;

namespace {

constexpr const char* kDot = "/Image_tips";

// Grows and shrinks, each time less, then wobbles.
engine::Action beckon() {
  struct Step {
    double seconds;
    float value;
  };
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

void HallButtons::initButtons() {
  constexpr void (HallButtons::*kHidden[])(bool) = {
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
  hall_.resetGivenGoldUI();
  hall_.initTips();
  startEffects();
  red_dots::listen(hall_, [this](red_dots::Dot, bool) { dealDots(); });
}

void HallButtons::startEffects() {
  if (engine::Node* offer = hall_.mainLayout()->find("Image_firstcharge")) offer->run(beckon());
  if (engine::Node* rays = hall_.mainLayout()->find("Image_RegAward/effect")) {
    rays->setZ(-1);
    rays->run(act::forever(act::rotateBy(0.5, 45)));
  }
}

void HallButtons::dealHallButtons() {
  const UserData& user = UserData::getInstance();
  setBagBtnVisible(true);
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
  int vipLevel = 0, needed = 0;
  user.getVipLevel(vipLevel, needed);
  setFirstChargeBtnVisible(!user.firstChargeDone);
  setVipDiskVisible(vipLevel > 0 && !user.iosReview);
  setMonthCardBtnVisible(user.monthCardOwned);
  setMonthCardBtnTipsVisible(user.monthGiftState == 0 && user.monthCardDays > 0);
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
  constexpr int kTopMultiple = 10000, kFirstMaterial = 8, kLastMaterial = 11;
  const UserData& user = UserData::getInstance();
  const FishData& data = FishData::getInstance();
  if (data.getCannonMuliInfo(user.gunLevel).GOLD_VALE == kTopMultiple) return false;
  return std::ranges::all_of(
      data.getCannonMuliInfo(user.gunLevel + 1).SHOT_UNLOCK_ITEM, [&](UnlockItem item) {
        const bool isMaterial = item.id >= kFirstMaterial && item.id <= kLastMaterial;
        return !isMaterial || std::cmp_greater_equal(user.getPropNum(item.id), item.count);
      });
}

void HallButtons::setMonthSignBtnTipsVisible(bool visible) {
  showDot("Image_MonthSign", visible);
  setFreeGoldBtnTipsVisible(visible || hasDot("Image_BtnTimedRw"));
}

void HallButtons::setTimedRwBtnTipsVisible(bool visible) {
  showDot("Image_BtnTimedRw", visible);
  setFreeGoldBtnTipsVisible(visible || hasDot("Image_MonthSign"));
}

void HallButtons::show(const std::string& button, bool visible) {
  engine::setVisible(hall_.mainLayout(), button, visible);
}

void HallButtons::showDot(const std::string& button, bool visible) {
  engine::setVisible(hall_.mainLayout(), button + kDot, visible);
}

bool HallButtons::hasDot(const std::string& button) const {
  const engine::Node* layout = hall_.mainLayout();
  const engine::Node* dot = layout ? layout->find(button + kDot) : nullptr;
  return dot && dot->isVisible();
}
