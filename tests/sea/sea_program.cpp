/*
 * Starts the sea on its own and moves between it and a shore. The constructor writes the web
 * service's configuration, loads the tables, makes the player and registers the scenes, so it has
 * to run before enter() or leave(). Both of these set the state that the next scene is to find and
 * only then switch; the shore's buttons call enter() with their seat.
 */
#include "tests/sea/sea_program.h"

#include <stdexcept>

#include "app/start_up.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "engine/files.h"
#include "engine/widgets.h"
#include "fishing/world/fish_scene.h"
#include "net/transport/net_state.h"
#include "tests/sea/sea_room.h"
#include "ui/base_scene.h"
#include "ui/studio_node.h"

namespace {

std::shared_ptr<RunningScene> createShore() {
  auto view = engine::make<BaseView>();
  for (int seat = 0; seat < kSeats; ++seat) {
    const auto button = engine::make<engine::Text>("Dive in at seat " + std::to_string(seat), 30.0f);
    button->setName("seat" + std::to_string(seat));
    button->setPosition(568, 450 - static_cast<float>(seat) * 70);
    button->setTouchable(true);
    button->onClick([seat](engine::Widget&, const auto&) { SeaProgram::enter(seat); });
    view->add(button);
  }
  return BaseScene::create(std::move(view));
}

// With a cannon that can still be raised.
void makePlayer() {
  UserData& user = UserData::getInstance();
  user.userId = 1;
  user.gunLevel = 30;
  user.roomGunLevel = 24;
  user.monthCardActive = true;
  // SeaRoom reads item 1 as the player's gold; he pays for his shots from it.
  user.setPropNum(1, 1'000'000);
}

}  // namespace

SeaProgram::SeaProgram() {
  session().g_norFishingToComp = 1;  // no desk hears commands
  const std::string addresses = engine::files::writablePath() + "downresoure/reset_data.conf";
  // If this file cannot be written, nothing after it is set up.
  if (!engine::files::write(addresses, web_.configuration())) throw std::runtime_error("no " + addresses);
  start_up::setSearchPaths();
  FishData::getInstance().loadGameConfig();
  FishData::getInstance().loadFishConfig();
  makePlayer();
  StudioNodeReader::install();
  // One shore stands for both scenes, so either of them offers the seat buttons.
  scenes::add(kMainHall, createShore);
  scenes::add(kLoginScene, createShore);
  scenes::add(kFishingRoom, FishScene::createScene);
}

void SeaProgram::enter(int ownSeat) {
  constexpr int kShallowBay = 1, kIsConnecting = 2;
  LoginStatus = kIsConnecting;  // what is asked of the hall waits for ever
  UserData::getInstance().roomId = kShallowBay;
  // Registered at each entry, because the factory carries the seat that was chosen.
  rooms::add(RoomType::normal, [ownSeat] { return std::make_shared<SeaRoom>(ownSeat); });
  SceneMgr::getInstance().UISwitchTo(kFishingRoom);
}

void SeaProgram::leave() {
  constexpr int kIsAlone = 1;
  LoginStatus = kIsAlone;  // there is nobody to take leave of
  SceneMgr::getInstance().UISwitchTo(kMainHall);
}

std::vector<std::string> SeaProgram::missing() const {
  return web_.parameters(peer::kReportPath, "ResName");
}
