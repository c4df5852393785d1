#include "hall/gold/gold_diamd_hall.h"

#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "engine/picture.h"
#include "engine/skeleton.h"
#include "engine/sprite.h"
#include "hall/gold/competition_rooms.h"
#include "hall/gold/gdh_exc_goods.h"
#include "hall/gold/gdh_pk_ui.h"
#include "hall/gold/help_page.h"
#include "ui/base_scene.h"

namespace rooms = competition_rooms;

std::shared_ptr<RunningScene> GoldDiamdHall::createScene() {
  return BaseScene::create(engine::make<GoldDiamdHall>());
}

GoldDiamdHall::GoldDiamdHall()
    : SceneView({.layout = "GoldDiamdHall.csb", .stateCode = 32, .music = "bgm_gdh.ogg"}) {}

void GoldDiamdHall::reInit() {
  buttons({
      {"Image_BackHall", kCloseSound, [this] { leave(); }},
      {"Image_ExcGoods", kPressSound, [this] { showPop(GDHExcGoods::create()); }},
      {"Image_GDHDesc", kPressSound, [this] { help_page::open(description_, "PopGDHDesc.csb"); }},
      {"GDH_DescX", kCloseSound, [this] { description_.close(); }},
      {"Panel_PK", kPressSound, [this] { openCompetition(rooms::kDuelSpace); }},
      {"Panel_SR", kPressSound, [this] { openCompetition(rooms::kPokerSpace); }},
      {"Panel_TT", kPressSound, [this] { openCompetition(rooms::kKnockoutSpace); }},
      {"Panel_DZ", kPressSound, [this] { openCompetition(rooms::kFirstCustomSpace); }},
  });
  overhear<mtPtclGetPackage_resp>([this](const auto& page) { dealGoods(page); });
  addBackground();
  SceneMgr::getInstance().sendAndWait(kAllGoods);
  updateUserInfo();
}

void GoldDiamdHall::addBackground() {
  constexpr engine::Vec2 kMiddle{568, 320};
  constexpr int kBehind = -1;                      // the layout
  engine::pictures::addSheet("hall_items.plist");  // what grows and swims there
  const std::string picture = ResourceMgr::getInstance().getTexSprName("MainUIBg.jpg");
  if (const auto background = engine::make<engine::Sprite>(picture)) {
    background->setPosition(kMiddle);
    add(background, kBehind);
  }
  const auto sea = engine::make<engine::Skeleton>("beijin");
  sea->setPosition(kMiddle);
  sea->play("Animation1", engine::Skeleton::Loop::forever);
  add(sea, kBehind);
}

void GoldDiamdHall::updateUserInfo() {
  widgets::setNumber(layout(), "HallGdNum", UserData::getInstance().getPropNum(kChips));
}

// The wait goes on until all is known: the goods, then the competitions.
void GoldDiamdHall::dealGoods(const mtPtclGetPackage_resp& page) {
  if (page.sResult != OK) {
    SceneMgr::getInstance().showWait(false);
    return showFailure(page.sResult);
  }
  if (isLast(page)) competitions_.askForAll();
}

void GoldDiamdHall::leave() {
  UserData::getInstance().returnTarget = 0;
  SceneMgr::getInstance().UISwitchTo(kMainHall);
}

void GoldDiamdHall::openCompetition(int space) {
  showPop(GDHPkUI::create(competitions_, space));
}
