#include "hall/main/arrival.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/events.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/tables/fish_data.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/settings.h"
#include "engine/widgets.h"
#include "hall/main/game_main.h"
#include "hall/main/refresh_data.h"
#include "hall/main/room_cards.h"

namespace {

constexpr int kFromHall = 2;  // the scene type of a refresh in between
constexpr int kHidden = 2;    // the activities don't open on arrival

bool comesFromLogin() {
  return SceneMgr::getInstance().getlastSceneType() == kLoginScene;
}

std::string activityKey(std::uint32_t id) {
  return "show_activity_" + std::to_string(id);
}

std::span<const std::uint32_t> idsOf(const mtPtclHallRefresh_resp& reply) {
  return {reply.puiActDisplayId, std::min<size_t>(reply.uiNumActDisplay, std::size(reply.puiActDisplayId))};
}

}  // namespace

void Arrival::sendHallRefresh(int sceneType) {
  mtPtclHallRefresh_body request{};
  request.usHallCfgVer = UserData::getInstance().roomConfigVersion;
  request.ucSceneType = static_cast<std::uint8_t>(sceneType);
  request.uiTipsVer = UserData::getInstance().getSaveMaxTipsId();
  if (comesFromLogin()) SceneMgr::getInstance().showWait(true);
  SceneMgr::getInstance().send(request);
}

void Arrival::startHallRefresh() {
  sendHallRefresh(kFromHall);
}

void Arrival::dealPtclHallRefresh(const Message& message) {
  auto reply = message.as<mtPtclHallRefresh_resp>();
  if (reply.sResult != 1) return hall_.showFailure(reply.sResult);
  ++hallRefreshCount_;
  if (UserData::getInstance().iosReview) changeForReview(reply, CppCallJava::getVtid());
  HallRefresh_dataReset(reply);
  HallRefresh_setRoomdata(reply);
  if (GameMain::current() != &hall_) return;  // he has left in this very frame: greet him when he is back
  hall_.dealHallButtons();
  updateHallUi();
  HallRefresh_Pop_Activity(reply);
  engine::send(events::kUserInfo);
  arrangeButtons();
  hall_.HallRefresh_HallTips(reply);
  if (hallRefreshCount_ == 1) SceneMgr::getInstance().checkChargeNote();  // each report uses up a repeat
  createGuildButton();
  hall_.startScheduleDisconnect();
  hall_.startCheckTimedReward();
}

void Arrival::dealHallRefreshInfo() {
  hall_.dealHallButtons();
  updateHallUi();
  arrangeButtons();
  if (!UserData::getInstance().iosReview) {
    if (!hall_.isShowingTip()) hall_.showNextBtnTips();
    if (UserData::getInstance().officialNotice) hall_.startOfficalNotice();
  }
  engine::send(events::kUserInfo);
  afterHallInitWillShow();
}

void Arrival::arrangeButtons() {
  hall_.setBottomBtnPos();
  hall_.setLeftBtnPos();
  hall_.setRightBtnPos();
}

// Rooms and games say what the player has come back for.
void Arrival::afterHallInitWillShow() {
  enum { kToPrix = 3, kToSideGames = 4, kToChallenges = 6 };
  if (std::exchange(afterInitShown_, true)) return;
  switch (UserData::getInstance().returnTarget) {
    case kToPrix:
      hall_.openUnderLoad(windows::kPopPrix);
      break;
    case kToSideGames:
      if (hall_.isOpenMiniGame() && hall_.openUnderLoad(windows::kPopMiniGame))
        hall_.setMainCcsNodeVisible(false);
      break;
    case kToChallenges:
      hall_.showCompScene(true);
      hall_.openUnderLoad(windows::kPopTzsInfo);
      break;
  }
}

void Arrival::updateHallUi() {
  constexpr int kTicket = 13;       // goods id
  constexpr int kBeforeMelt = 999;  // cannon multiple; higher ones are smelted
  if (room_cards::gunMultiple(UserData::getInstance().gunLevel) > kBeforeMelt)
    hall_.setFsMeltBtnVisible(true);
  hall_.brushRoomItems();
  engine::Node* layout = hall_.mainLayout();
  if (auto* ticket = layout ? layout->find<engine::Image>("Node_top/Image_jiangquan") : nullptr)
    ticket->setPicture(FishData::getInstance().getPropPngName(kTicket));
}

// The first one; from then on it follows the player into every scene.
void Arrival::createGuildButton() {
  const UserData& user = UserData::getInstance();
  SceneMgr& mgr = SceneMgr::getInstance();
  const bool mayJoin = user.gunLevel >= user.guildButtonGunLevel;
  if (mgr.getNotificationNode() || (!user.inGuild && !mayJoin)) return;
  const auto button = mgr.getCurScene()->createNotificationNode("guild_hall_icon.png");
  if (!button) return;
  button->setPosition(mgr.getGuildIconPosition());
  mgr.setNotificationNode(button);
}

std::vector<std::uint32_t> Arrival::checkActivity(std::span<const std::uint32_t> ids) {
  const engine::JsonDocument config(engine::files::read("activity_config.json"));
  std::vector<std::uint32_t> shown;
  std::ranges::copy_if(ids, std::back_inserter(shown), [&](std::uint32_t id) {
    const std::string picture = config.root()["activity_" + std::to_string(id)]["activity_res"].text();
    return !picture.empty() && engine::files::exists(picture) &&
           engine::settings::getBool(activityKey(id), true);
  });
  return shown;
}

void Arrival::clearActivityFlag(std::span<const std::uint32_t> ids) {
  for (const std::uint32_t id : ids) engine::settings::setBool(activityKey(id), true);
}

std::vector<std::uint32_t> Arrival::activities() const {
  return activityCtrl_ == 0 ? std::vector<std::uint32_t>{} : checkActivity(activityIds_);
}

// The activities come first; the rest of the arrival waits until the player has closed them.
void Arrival::HallRefresh_Pop_Activity(const mtPtclHallRefresh_resp& reply) {
  const auto ids = idsOf(reply);
  if (reply.ucHallFlagD) clearActivityFlag(ids);
  activityCtrl_ = reply.ucActivityCtrl;
  activityIds_.assign(ids.begin(), ids.end());
  const auto shown = checkActivity(ids);
  const auto goOn = engine::bound(hall_, std::function([this, reply] { dealShowPop(reply); }));
  const bool opens = !shown.empty() && activityCtrl_ != kHidden;
  if (!opens || !windows::open(windows::kPopActivityUI, ActivityOffer{shown, goOn})) dealShowPop(reply);
}

void Arrival::dealShowPop(const mtPtclHallRefresh_resp& reply) {
  constexpr int kNewPlayerGift = 101;
  if (reply.usNeedOpenType >= kNewPlayerGift) hall_.sendPtclOpenGoods(reply.usNeedOpenType);
  if (reply.usNeedOpenType == kNewPlayerGift) return;
  if (reply.usNeedOpenType < kNewPlayerGift) greet(reply);
  askForGifts(reply);
}

void Arrival::greet(const mtPtclHallRefresh_resp& reply) {
  const UserData& user = UserData::getInstance();
  if (reply.ucAppStorePJ == 1) hall_.showAppStorePJ();
  if (reply.ucMonthCard == 1 && reply.usMonthRemind > 0 && reply.ucMonthGiftState == 0)
    hall_.sendGetMonthCardGift();
  if (reply.ucSceneFeeTypeCtrl >= 1 && reply.ucSceneFeeTypeCtrl <= 6)
    SceneMgr::getInstance().popBaseViewBuy();
  if (user.prixRewardsPending) hall_.sendPrixRefresh();
  if (!comesFromLogin() || hallRefreshCount_ != 1) return;
  if (user.newJoyDot && !windows::isOpen(windows::kPopNew7Joy)) windows::open(windows::kPopNew7Joy);
  if (reply.ucMonthSignState == 1 && !user.monthSignHidden && !windows::isOpen(windows::kPopMonthSign))
    windows::open(windows::kPopMonthSign);
}

void Arrival::askForGifts(const mtPtclHallRefresh_resp& reply) {
  constexpr int kDailyGiftGunLevel = 36;
  const UserData& user = UserData::getInstance();
  if (reply.ucTimesGiveGoldLast != 0 && user.getPropNum(kGold) == 0)
    hall_.sendDayGivenGold(0);
  else if (!hall_.isReliefClaimable())
    hall_.resetGivenGoldUI();
  if (user.gunLevel >= kDailyGiftGunLevel) SceneMgr::getInstance().sendDailyGiftList();
}
