#include "hall/main/hall_doors.h"

#include <algorithm>

#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/layout.h"
#include "engine/picture.h"
#include "engine/text.h"
#include "hall/main/game_main.h"

namespace {

constexpr int kPrixSpace = 1, kGoldDiamondSpace = 8;

void enterHall(int scene) {
  UserData::getInstance().returnTarget = 0;
  SceneMgr::getInstance().UISwitchTo(scene);
}

std::string challengeName() {
  const std::string name = FishData::getInstance().getRoomName(UserData::getInstance().openChallengeRoom);
  return name.empty() ? "--" : name;
}

}  // namespace

void HallDoors::openCompetitions() {
  if (UserData::getInstance().iosReview) {
    windows::open(windows::kPopTzsInfo);
    return;
  }
  UserData::getInstance().lastRoomCard = hall_.currentCard();
  showCompScene(false);
}

void HallDoors::openSideGames() {
  if (!isOpenMiniGame()) return hall_.showNotice(texts::get("GUILD_NOTOPEN_TIPS"));
  if (windows::open(windows::kPopMiniGame)) hall_.setMainCcsNodeVisible(false);
}

void HallDoors::enterGoldDiamondHall() {
  enterHall(kGoldDiamondHall);
}

void HallDoors::enterDragonNestHall() {
  enterHall(kDragonNestHall);
}

void HallDoors::showCompScene(bool underLoad) {
  constexpr int kLayout = 137;
  if (const auto before = compScene_.lock()) before->removeSelf();
  engine::pictures::addSheet("compete.plist");
  const auto panel = engine::layouts::load(ResourceMgr::getInstance().getResCsbName(kLayout));
  if (!panel) return;
  compScene_ = panel;
  panel->setAnchor(0.5f, 0.5f);
  panel->setPosition(568, 320);
  engine::blockTouches(*panel);
  engine::setText(panel.get(), "Panel_hall_compete/Node_quick/Text_time", challengeName());
  engine::setText(panel.get(), "Panel_hall_compete/Node_prix/Text_time", stringToString(kPrixSpace));
  engine::setText(panel.get(), "Panel_hall_compete/Node_gdh/Text_time", stringToString(kGoldDiamondSpace));
  hall_.setMainCcsNodeVisible(false);
  underLoad ? hall_.showUnderLoadPop(panel, false, false, 150) : hall_.showPop(panel);
}

void HallDoors::closeCompScene() {
  if (const auto panel = compScene_.lock()) BaseView::runPopOutAction(*panel);
  hall_.setMainCcsNodeVisible(true);
}

std::string HallDoors::stringToString(int spaceId) {
  const mtRoomInfoComp room = UserData::getInstance().getRoomInfoCompBySpaceId(spaceId);
  std::string hours;
  for (size_t i = 0; i + 1 < std::min<size_t>(room.ucNumTime, std::size(room.pusTime)); i += 2) {
    const int from = room.pusTime[i], to = room.pusTime[i + 1];
    if (i > 0) hours += "\n";
    hours += formatText("%02d:%02d-%02d:%02d", from / 100, from % 100, to / 100, to % 100);
  }
  return hours;
}

bool HallDoors::isOpenMiniGame() {
  return std::ranges::any_of(UserData::getInstance().sideGameOpen, [](int open) { return open != 0; });
}
