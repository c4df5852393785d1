#include "hall/gold/gold_diamd_hall.h"

#include <utility>

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/layout.h"
#include "engine/settings.h"
#include "engine/skeleton.h"
#include "engine/sprite.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "hall/gold/competition_rooms.h"
#include "hall/gold/gdh_exc_goods.h"
#include "hall/gold/gdh_pk_ui.h"
#include "hall/gold/help_page.h"
#include "ui/base_scene.h"
#include "ui/kit/bag_page.h"
#include "ui/kit/widget_values.h"
#include "ui/loading_layer.h"

namespace {

enum : int { kLoadingLayout = 3, kBackground = 142, kHallLayout = 497, kDescription = 503 };  // resource ids
enum : int { kGetCompInfo = 35, kGoodsReply = 0x8004, kCompInfoReply = 0x8023 };

constexpr char kCountdownTimer[] = "GoldDiamdHall_judgeIsCompContinue";

}  // namespace

const GoldDiamdHall::Button GoldDiamdHall::kButtons[] = {
    {"Image_BackHall", "btn2.ogg",
     [](GoldDiamdHall&) {
       UserData::getInstance().returnTarget = 0;
       SceneMgr::getInstance().UISwitchTo(kMainHall);
     }},
    {"Image_ExcGoods", "btn1.ogg", [](GoldDiamdHall& hall) { hall.showPop(GDHExcGoods::create()); }},
    {"Image_GDHDesc", "btn1.ogg",
     [](GoldDiamdHall& hall) { help_page::open(hall.description_, kDescription); }},
    {"GDH_DescX", "btn2.ogg", [](GoldDiamdHall& hall) { hall.description_.close(); }},
    {"Panel_PK", "btn1.ogg", [](GoldDiamdHall& hall) { hall.openCompetition(8); }},
    {"Panel_SR", "btn1.ogg", [](GoldDiamdHall& hall) { hall.openCompetition(9); }},
    {"Panel_TT", "btn1.ogg", [](GoldDiamdHall& hall) { hall.openCompetition(10); }},
    {"Panel_DZ", "btn1.ogg", [](GoldDiamdHall& hall) { hall.openCompetition(11); }},
};

std::shared_ptr<RunningScene> GoldDiamdHall::createScene() {
  return BaseScene::create(engine::make<GoldDiamdHall>());
}

void GoldDiamdHall::onEnter() {
  BaseView::onEnter();
  if (std::exchange(firstEnter_, false))
    showLoading(this, ResourceMgr::getInstance().getResCsbName(kLoadingLayout));
}

// Nothing has to be loaded beforehand.
void GoldDiamdHall::excuTask(LoadingLayer&) {
  engine::pictures::dropUnusedFrames();
  engine::pictures::dropUnusedPictures();
  reInit();
}

int GoldDiamdHall::onProgress(LoadingLayer& layer) {
  layer.setLoadDesc(texts::get("LOAD_LOADING"));
  return 100;
}

void GoldDiamdHall::reInit() {
  MusicMgr::getInstance().playBackMusic("bgm_gdh.ogg");
  addBackground();
  layout_ = engine::layouts::load(ResourceMgr::getInstance().getResCsbName(kHallLayout));
  add(layout_);
  engine::settings::setInt("GANE_STATE_CODE", 32);
  sendGetGoods(0, 200);
  updateUserInfo();
}

void GoldDiamdHall::addBackground() {
  constexpr engine::Vec2 kMiddle{568, 320};
  engine::pictures::addSheet("hall_items.plist");  // what grows and swims there
  if (const auto picture =
          engine::make<engine::Sprite>(ResourceMgr::getInstance().getResPicName(kBackground))) {
    picture->setPosition(kMiddle);
    add(picture);
  }
  const auto sea = engine::make<engine::Skeleton>("beijin");
  sea->setPosition(kMiddle);
  sea->play("Animation1", engine::Skeleton::Loop::forever);
  add(sea);
}

void GoldDiamdHall::updateUserInfo() {
  widgets::setNumber(layout_.get(), "HallGdNum", UserData::getInstance().getPropNum(GDHExcGoods::kChips));
}

void GoldDiamdHall::sendGetGoods(int start, int count) {
  SceneMgr::getInstance().showWait(true);
  bag_page::ask(start, count);
}

void GoldDiamdHall::sendPtclGetCompInfo(int space) {
  SceneMgr::getInstance().sendAndWait(kGetCompInfo,
                                      mtPtclGetCompInfo_invoke{static_cast<std::uint8_t>(space)});
}

void GoldDiamdHall::onHandle(const FishMsg& message) {
  if (message.kind != MsgKind::network) return;
  const Message received = message.network.message();
  if (received.id() == kGoodsReply) dealGoods(received.as<mtPtclGetPackage_resp>());
  if (received.id() == kCompInfoReply) dealCompInfo(received.as<mtPtclGetCompInfo_resp>());
}

void GoldDiamdHall::dealGoods(const mtPtclGetPackage_resp& page) {
  if (page.sResult != 1) return failed(page.sResult);
  if (!bag_page::takeOver(page))
    for (int space = competition_rooms::kDuelSpace; space <= competition_rooms::kLastSpace; ++space)
      sendPtclGetCompInfo(space);
  engine::send(events::kUserInfo);
}

void GoldDiamdHall::dealCompInfo(const mtPtclGetCompInfo_resp& record) {
  if (record.sResult != 1) return failed(record.sResult);
  store(record);
  if (record.ucSpaceId != competition_rooms::kLastSpace) return;  // the one asked for last
  SceneMgr::getInstance().showWait(false);
  judgeIsCompContinue();
}

// The answer that would end the wait may never come, and nobody could close the notice behind it.
void GoldDiamdHall::failed(int result) {
  SceneMgr::getInstance().showWait(false);
  showFailure(result);
}

void GoldDiamdHall::judgeIsCompContinue() {
  elapsed_.restart();
  if (engine::isScheduled(*this, kCountdownTimer)) return;
  engine::every(*this, kCountdownTimer, 0.5, [this](double) {
    if (!countDown(elapsed_.wholeSeconds())) engine::cancel(*this, kCountdownTimer);
  });
}

void GoldDiamdHall::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  BaseView::onTouch(sender, event);
  if (event == engine::kMoved) return;
  sender.setScale(event == engine::kBegan ? 0.95f : 1);
  if (event != engine::kEnded || !acceptsPress()) return;
  for (const Button& button : kButtons) {
    if (sender.name() != button.name) continue;
    MusicMgr::getInstance().playSoundEffet(button.sound);
    button.press(*this);
  }
}

void GoldDiamdHall::openCompetition(int space) {
  mtPtclGetCompInfo_resp record = getCompInfo(space);
  record.ucSpaceId = static_cast<std::uint8_t>(space);  // also when the server has told nothing about it
  showPop(GDHPkUI::create(*this, record));
}
