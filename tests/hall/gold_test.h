// The fixture for tests of the competitions' hall: the real screen, built from the pack, and a game server
// that notes what it is asked. Fishing rooms are stand-ins.
#pragma once

#include <string>

#include "engine/scrolling.h"
#include "engine/text.h"
#include "hall/gold/gold_diamd_hall.h"
#include "tests/core/scene/scene_test.h"

class GoldTest : public SceneTest {
 protected:
  GoldTest() {
    engine::files::setSearchPaths({"", "config", "Hall", "Fish", "Image"});
    FishData::getInstance().loadFishConfig();
    scenes::add(kGoldDiamondHall, GoldDiamdHall::createScene);
    scenes::add(kFishingRoom, [this] {
      ++roomsEntered;
      return engine::make<StandInScene>();
    });
    connectTo(server);
    enter(kGoldDiamondHall, kMainHall);
    stage.seconds(0.6);
    user.userId = 1001;
  }

  GoldDiamdHall& hall() const { return dynamic_cast<GoldDiamdHall&>(*manager.getCurView()); }

  // Every room of the space is open and costs 1000 chips. In `joined` the player takes part.
  static mtPtclGetCompInfo_resp space(int id, int joined = 0, std::uint32_t seconds = 0) {
    mtPtclGetCompInfo_resp info{.sResult = OK,
                                .ucSpaceId = static_cast<std::uint8_t>(id),
                                .ucRoomId = static_cast<std::uint8_t>(joined),
                                .uiMatchId = joined ? 1234u : 0,
                                .ulTime = seconds,
                                .ucNumRoom = 3};
    for (int tier = 0; tier < 3; ++tier) {
      mtCompInfo& room = info.kCompInfo[tier];
      room.ucRoomId = static_cast<std::uint8_t>(30 + 3 * (id - 8) + tier);
      room.uiMatchId = 500u + room.ucRoomId;
      room.kJoinCost = {kChips, 1000};
      room.ucIsOpen = 1;
    }
    return info;
  }

  // The hall has heard all that it has asked for.
  void loadHall() {
    mtPtclGetPackage_resp bag{.sResult = OK, .usTotal = 1, .usNumGoods = 1};
    bag.kGoods[0] = {kChips, 0, 30000};
    receive(bag);
    EXPECT_TRUE(server.waitFor(35, 6));
    for (int id = 8; id <= 13; ++id) receive(space(id));
  }

  // After the pause that follows each accepted press.
  void press(const std::string& widget) {
    stage.seconds(0.6);
    EXPECT_TRUE(stage.tap(widget));
  }
  bool isShown(const std::string& widget) const {
    const auto* node = hall().find(widget);
    return node && node->isShown();
  }
  std::string text(const std::string& widget) const {
    auto* node = hall().find<engine::Text>(widget);
    return node ? node->text() : "";
  }
  // The text of the notice on top; empty when there is none.
  std::string notice() const {
    auto* scroll = hall().find<engine::ScrollView>("Text_ScrollView");
    return scroll ? dynamic_cast<engine::Text&>(*scroll->inner().children().front()).text() : "";
  }

  peer::GameServer server;
  UserData& user = UserData::getInstance();
  int roomsEntered = 0;
};
