#include "hall/dragon/dragon_nest_hall.h"

#include <array>
#include <utility>

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/texts.h"
#include "engine/layout.h"
#include "engine/picture.h"
#include "engine/settings.h"
#include "engine/timers.h"
#include "hall/dragon/nest_rules.h"
#include "ui/base_scene.h"
#include "ui/kit/player_page.h"
#include "ui/kit/room_entry.h"
#include "ui/kit/widget_values.h"
#include "ui/loading_layer.h"

namespace {

enum : int { kLoadingLayout = 279, kLayout = 412 };                        // resource ids
enum : int { kHallInfo = 80, kDeskList = 81, kSkills = 82, kBoxes = 84 };  // requests
constexpr int kReply = 0x8000;                                             // added to a request's id
constexpr int kResources = 7;                                              // their group in the updater
constexpr char kRefreshDesks[] = "checkUpdateDeskInfo";

// The buttons that the server's tips speak of, by their number from 17 on.
constexpr int kFirstGuided = 17;
constexpr std::array kGuided{"Image_BtnLevelUp", "Image_BtnBox", "Image_BtnRank", "Image_BtnHelp",
                             "Image_BtnActivity"};

void showNumber(engine::Node* layout, const std::string& label, int number) {
  widgets::setNumber(layout, label, number);
  engine::setVisible(layout, label, number != 0);
}

}  // namespace

const DragonNestHall::HallButton DragonNestHall::kButtons[] = {
    {"Image_DnHallClose", "btn2.ogg", &DragonNestHall::leave},
    {"Image_SkillShiled", "btn1.ogg", &DragonNestHall::openLevelUp},
    {"Image_SkillClean", "btn1.ogg", &DragonNestHall::openLevelUp},
    {"Image_SkillHeal", "btn1.ogg", &DragonNestHall::openLevelUp},
    {"Image_BtnLevelUp", "btn1.ogg", &DragonNestHall::openLevelUp},
    {"Image_BtnBox", "btn1.ogg", &DragonNestHall::openBoxes},
    {"Image_BtnRank", "btn1.ogg", &DragonNestHall::openRanks},
    {"Image_BtnHelp", "btn1.ogg", &DragonNestHall::openHelp},
    {"Image_BtnActivity", "btn1.ogg", &DragonNestHall::openActivity},
    {"Image_SelectRoom", "btn1.ogg", &DragonNestHall::selectRoom},
    {"Image_SelectDesk_1", "btn1.ogg", &DragonNestHall::enterDesk},
    {"Image_SelectDesk_2", "btn1.ogg", &DragonNestHall::enterDesk},
    {"Image_Quick", "btn1.ogg", &DragonNestHall::enterQuickly},
};

std::shared_ptr<RunningScene> DragonNestHall::createScene() {
  return BaseScene::create(engine::make<DragonNestHall>());
}

DragonNestHall::DragonNestHall() : guide_(true, [this](int button) { return guidedButton(button); }) {}

void DragonNestHall::onEnter() {
  BaseView::onEnter();
  if (std::exchange(firstEnter_, false))
    showLoading(this, ResourceMgr::getInstance().getResCsbName(kLoadingLayout), kResources);
}

// Whoever comes from the fishing room has everything up to date.
void DragonNestHall::excuTask(LoadingLayer& layer) {
  engine::pictures::dropUnusedFrames();
  engine::pictures::dropUnusedPictures();
  layer.setLoadDesc(texts::get("LOAD_EXTEND_LOAD"));
  if (SceneMgr::getInstance().getlastSceneType() == kFishingRoom) return reInit();
  updating_ = true;
  updater_ = std::make_unique<UpdateDownLoad>(kResources, layer);
  updater_->endCallback = [this] {
    updating_ = false;
    reInit();
  };
  updater_->checkUpdate();
}

int DragonNestHall::onProgress(LoadingLayer& layer) {
  if (updating_) return updater_->getPrecent();
  layer.setLoadDesc(texts::get("LOAD_LOADING"));
  return 100;
}

void DragonNestHall::reInit() {
  MusicMgr::getInstance().playBackMusic("den_ui_bgm.ogg");
  layout_ = engine::layouts::load(ResourceMgr::getInstance().getResCsbName(kLayout));
  if (!layout_) return;
  add(layout_);
  engine::settings::setInt("GANE_STATE_CODE", 31);
  updateUserInfo();
  initLeftSide();
  rooms_.take(layout_.get());
  desks_.take(layout_.get());
  engine::setVisible(layout_.get(), "Image_BtnBox/Image_tips", false);
  if (UserData::getInstance().iosReview) hideForReview();
  guide_.setBubble(layout_->find("Image_ActivityTips"));
  guide_.showNext();
  sendGetDragonHallInfo();
  sendGetDragonUserInfo();
  sendGetDragonBox();
}

void DragonNestHall::initLeftSide() {
  engine::setVisible(layout_.get(), "Image_ArrivePro", false);
  engine::setText(layout_.get(), "Node_Left/Text_Nick", "");
  updateDragonNestUserBlood(0);
  for (int line = 1; line <= 4; ++line) updateDragonNestLevelUpInfo(line, 0);
}

void DragonNestHall::hideForReview() {
  engine::setVisible(layout_.get(), "Image_BtnRank", false);
  if (auto* help = layout_->find("Image_BtnHelp")) help->setPosition(286, 52);
  if (auto* activity = layout_->find("Image_BtnActivity")) activity->setPosition(396, 52);
}

ButtonGuide::Button DragonNestHall::guidedButton(int button) const {
  constexpr engine::Vec2 kAbove{0, 40};
  const int index = button - kFirstGuided;
  if (!layout_ || index < 0 || index >= std::ssize(kGuided)) return {};
  engine::Node* node = layout_->find(kGuided[index]);
  if (!node) return {};
  return {node, node->parent()->toDesign(node->position()) + kAbove};
}

void DragonNestHall::updateUserInfo() {
  const UserData& user = UserData::getInstance();
  widgets::setNumber(layout_.get(), "Node_Top/AtlasLabel_CoinNum", user.getPropNum(kGold));
  widgets::setNumber(layout_.get(), "Node_Top/AtlasLabel_DiamondNum", user.getPropNum(kDiamond));
}

void DragonNestHall::updateDragonNestLevelUpInfo(int line, int level) {
  showNumber(layout_.get(), formatText("Node_Left/AtlasLabel_LevelUp_%d", line), level);
  if (line == 1) showNumber(layout_.get(), "Node_Left/AtlasLabel_UserLevel", level);
}

void DragonNestHall::updateDragonNestUserBlood(int blood) {
  showNumber(layout_.get(), "Node_Left/AtlasLabel_Blood", blood);
}

void DragonNestHall::sendGetDragonHallInfo() {
  SceneMgr::getInstance().send(kHallInfo, mtPtclDragonHall_invoke{});
}

void DragonNestHall::sendGetDragonHallDeskList(int roomId, bool wait) {
  engine::cancel(*this, kRefreshDesks);
  if (wait) SceneMgr::getInstance().showWait(true);
  SceneMgr::getInstance().send(kDeskList,
                               mtPtclSelectionDeskList_invoke{static_cast<std::uint8_t>(roomId), 0});
}

void DragonNestHall::sendGetDragonUserInfo() {
  SceneMgr::getInstance().send(kSkills, mtPtclDragonUserInfo_invoke{});
}

void DragonNestHall::sendGetDragonBox() {
  SceneMgr::getInstance().send(kBoxes, mtPtclDragonBox_invoke{});
}

void DragonNestHall::onHandle(const FishMsg& message) {
  if (message.kind == MsgKind::network && layout_) dealPtcl(message.network.message());
}

void DragonNestHall::dealPtcl(const Message& message) {
  const auto answers = [&](int request) {
    if (message.id() != kReply + request) return false;
    SceneMgr::getInstance().showWait(false);
    return true;
  };
  if (answers(kHallInfo)) dealDragonHall(message.as<mtPtclDragonHall_resp>());
  if (answers(kDeskList)) dealDeskList(message.as<mtPtclSelectionDeskList_resp>());
  if (answers(kSkills)) dealDragonUserInfo(message.as<mtPtclDragonUserInfo_resp>());
  if (answers(kBoxes)) dealDragonBox(message.as<mtPtclDragonBox_resp>());
}

void DragonNestHall::dealDragonHall(const mtPtclDragonHall_resp& reply) {
  if (reply.sResult != 1)
    return showFailure(reply.sResult, [] { SceneMgr::getInstance().UISwitchTo(kMainHall); });
  UserData& user = UserData::getInstance();
  user.setPropNum(kGold, reply.iGoldNum);
  user.setPropNum(kDiamond, reply.iDiamondNum);
  updateUserInfo();
  progress_ = reply.usProgressName;
  widgets::setPicture(layout_.get(), "Image_ArrivePro", formatText("dn_hall_boss_name_%d.png", progress_));
  engine::setVisible(layout_.get(), "Image_ArrivePro", true);
  engine::setText(layout_.get(), "Node_Left/Text_Nick", user.nickname);
  if (reply.ucValidRoomNum == 0) return;
  if (reply.pucRoomId[0] != rooms_.selected()) desks_.clear();
  rooms_.show(reply);
  sendGetDragonHallDeskList(rooms_.selected(), false);
}

// The desks are asked for again and again as long as the answers are good.
void DragonNestHall::dealDeskList(const mtPtclSelectionDeskList_resp& reply) {
  constexpr double kPause = 10;  // seconds
  if (reply.sResult != 1) {
    engine::cancel(*this, kRefreshDesks);  // an earlier request may have been answered meanwhile
    return showFailure(reply.sResult);
  }
  if (reply.ucRoomId == rooms_.selected()) desks_.show(reply);
  engine::once(*this, kRefreshDesks, kPause, [this] { sendGetDragonHallDeskList(rooms_.selected(), false); });
}

void DragonNestHall::dealDragonUserInfo(const mtPtclDragonUserInfo_resp& reply) {
  if (reply.sResult != 1) return showFailure(reply.sResult);
  int line = 0;
  for (const levelUpInfo& info : reply.pkSkillInfo) updateDragonNestLevelUpInfo(++line, info.ucCurLevel);
  updateDragonNestUserBlood(reply.pkSkillInfo[0].usResultValue);
}

void DragonNestHall::dealDragonBox(const mtPtclDragonBox_resp& reply) {
  if (reply.sResult != 1) return showFailure(reply.sResult);
  engine::setVisible(layout_.get(), "Image_BtnBox/Image_tips", nest_rules::boxesWait(reply));
}

void DragonNestHall::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  BaseView::onTouch(sender, event);
  if (event == engine::kBegan) sender.setScale(0.95f);
  if (event == engine::kEnded || event == engine::kCancelled) sender.setScale(1);
  if (event == engine::kEnded) press(sender);
}

void DragonNestHall::press(engine::Widget& sender) {
  if (!acceptsPress()) return;
  guide_.pressed(sender);
  for (const HallButton& button : kButtons) {
    if (sender.name() != button.name) continue;
    MusicMgr::getInstance().playSoundEffet(button.sound);
    return (this->*button.action)(sender);
  }
}

void DragonNestHall::leave(engine::Widget&) {
  UserData::getInstance().returnTarget = 0;
  SceneMgr::getInstance().UISwitchTo(kMainHall);
}

void DragonNestHall::openLevelUp(engine::Widget&) {
  windows::open(windows::kPopDragonLvUp, progress_);
}
void DragonNestHall::openBoxes(engine::Widget&) {
  windows::open(windows::kPopDragonBox);
}
void DragonNestHall::openRanks(engine::Widget&) {
  windows::open(windows::kPopDragonRank);
}
void DragonNestHall::openHelp(engine::Widget&) {
  windows::open(windows::kPopDragonHelp);
}
void DragonNestHall::openActivity(engine::Widget&) {
  player_page::open("URL_DNACT", "ANY_DNACT", "word_webview_dragon_act.png");
}

void DragonNestHall::selectRoom(engine::Widget& sender) {
  const int roomId = sender.tag();
  if (roomId == rooms_.selected() && !desks_.isEmpty()) return;
  rooms_.select(roomId);
  desks_.clear();
  sendGetDragonHallDeskList(roomId, true);
}

void DragonNestHall::enterDesk(engine::Widget& sender) {
  enter(dynamic_cast<DNDeskItem*>(&sender));
}

void DragonNestHall::enterQuickly(engine::Widget&) {
  enter(desks_.quickDesk().get());
}

void DragonNestHall::enter(const DNDeskItem* desk) {
  if (!desk || !mayEnter()) return;
  engine::cancel(*this, kRefreshDesks);
  desk->sendCheckLoginRoom();
}

bool DragonNestHall::mayEnter() {
  constexpr int kClosed = -122;
  const mtRoomInfo room = UserData::getInstance().getRoomInfoByRoomId(rooms_.selected());
  if (room.ucIsOpen)
    return !room_entry::refuse(*this, room_entry::check({room.uiGoldMin, room.ucGunLevelMin}));
  showFailure(kClosed);
  return false;
}
