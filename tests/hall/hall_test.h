// The fixture for tests of the main hall: the real screen, built from the pack, and a game server that notes
// what it is asked. Windows are stand-ins.
#pragma once

#include <string>
#include <vector>

#include "core/scene/windows.h"
#include "engine/scrolling.h"
#include "engine/text.h"
#include "hall/main/game_main.h"
#include "net/protocol/hall.h"
#include "tests/core/scene/scene_test.h"

class HallTest : public SceneTest {
 protected:
  using Names = std::vector<std::string>;

  HallTest() {
    engine::files::setSearchPaths({"", "config", "Hall", "Fish", "Image"});
    FishData::getInstance().loadFishConfig();
    scenes::add(kMainHall, GameMain::createScene);
    for (const char* const name : kWindows)
      windows::addAny(name,
                      [this, name](const std::any&) {
                        opened.push_back(name);
                        return std::make_shared<engine::Node>();
                      },
                      {});
  }
  ~HallTest() override {
    for (const char* const name : kWindows)
      windows::addAny(name, [](const std::any&) { return nullptr; }, {});
  }

  void startHall(int from = kLoginScene) {
    enter(kMainHall, from);
    stage.seconds(0.6);
    while (!hall().layout()) stage.settle();
    stage.frames(2);
  }
  // The server's answer, and the end of the waits for what the hall asks next.
  void arrive(const mtPtclHallRefresh_resp& reply = refresh()) {
    receive(reply);
    manager.showWait(false);
  }
  GameMain& hall() const { return *GameMain::current(); }

  // What a plain refresh says: nothing waits for the player, and he may enter the lower rooms.
  static mtPtclHallRefresh_resp refresh() {
    mtPtclHallRefresh_resp reply{};
    reply.sResult = OK;
    reply.usHallCfgVerCur = 1;
    reply.kUserInfo.iUserId = 1001;
    reply.kUserInfo.iUserGold = 5000;
    reply.kUserInfo.ucGunLevel = 10;
    reply.ucNumRoom = 4;
    reply.kRoomInfo[0] = room(1, 0, 0);
    reply.kRoomInfo[1] = room(2, 10, 2000);
    reply.kRoomInfo[2] = room(3, 20, 20000);
    reply.kRoomInfo[3] = room(28, 30, 50000);
    return reply;
  }
  static mtRoomInfo room(std::uint8_t id, std::uint8_t gunLevel, std::uint32_t gold) {
    mtRoomInfo info{};
    info.ucRoomId = id;
    info.ucGunLevelMin = gunLevel;
    info.uiGoldMin = gold;
    info.ucIsOpen = 1;
    return info;
  }

  // The text of the notice or question over the hall; empty when there is none.
  std::string dialog() const {
    auto* scroll = hall().find<engine::ScrollView>("Text_ScrollView");
    return scroll ? dynamic_cast<engine::Text&>(*scroll->inner().children().front()).text() : "";
  }

  Names opened;  // windows, in order

 private:
  static constexpr const char* kWindows[] = {
      windows::kPopNew7Joy.text,    windows::kPopMonthSign.text, windows::kPopPrix.text,
      windows::kPopMiniGame.text,   windows::kPopTzsInfo.text,   windows::kPopSeaMap.text,
      windows::kPopSelectRoom.text, windows::kPopBag.text,       windows::kWebViewPop.text};
};
