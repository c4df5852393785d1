// Whatever the player does and the network loses, the room shows what the server's book says.
#include <functional>

#include "core/goods.h"
#include "core/scene/fishing_room.h"
#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/fish_mgr.h"
#include "net/transport/net_state.h"
#include "tests/hall/storm.h"

namespace {

class RoomStorm : public Storm {
 protected:
  int roomId = 1;

  static bool isPlaying() {
    const auto room = SceneMgr::getInstance().fishingRoom();
    return room && room->hasEntered() && !FishMgr::getInstance().room()->view().isHeldUp();
  }
  void rage(int rounds) {
    for (; rounds > 0; --rounds) {
      if (SceneMgr::getInstance().getCurSceneType() != kFishingRoom) {
        net::patience = kPatience;
        enter();
        net::patience = std::chrono::milliseconds(500);
      }
      round();
    }
  }
  bool until(const std::function<bool()>& condition) {
    for (int frame = 0; frame < 5000 && !condition(); ++frame) {
      if (engine::stage::hasEnded()) launch();  // he has confirmed that he leaves the game
      stage.frames();
      awaitOtherThreads();
    }
    return condition();
  }
  static bool isInHall() { return engine::testing::findTarget("Image_quick_start").problem.empty(); }
  void tapIfShown(const char* button) {
    if (const auto target = engine::testing::findTarget(button); target.problem.empty())
      stage.tap(target.place);
  }
  void enter() {
    if (SceneMgr::getInstance().getCurSceneType() != kMainHall) {
      game.world.iosReview = 0;
      launch();
      EXPECT_TRUE(until([this] {
        for (const char* button : {"tips_confirm", "quick_login"}) tapIfShown(button);
        return isInHall();
      }));
    }
    game.server->whileWaiting([this] { game.world.challengeEntries.clear(); });  // as on another day
    SceneMgr::getInstance().enterRoom(roomId);
  }
  // At his desk, in the same visit if he is still there: he shoots once more, and then nothing is on its way.
  void calmDown() {
    for (const int finger : {0, 1}) stage.release(finger);
    // A new server does not know him: the room must give up waiting for it before the connection does.
    net::patience = kPatience;
    ASSERT_TRUE(until([this] {
      for (const char* button : {"tips_confirm", "getgoods_confirm"}) tapIfShown(button);
      if (SceneMgr::getInstance().getCurSceneType() != kFishingRoom) enter();
      return isPlaying();
    }));
    SceneMgr::getInstance().fishingRoom()->onCancelledShootForAuto();
    stage.press(engine::Vec2{568, 400});
    pass(5);
    stage.release();
    pass(20);
  }
  void pass(int seconds) {
    for (int frame = 0; frame < seconds * 60; ++frame) {
      stage.frames();
      awaitOtherThreads();
    }
  }
  void expectBook() {
    peer::World::Goods book{};
    until([&] {  // what the server has just given may still be on its way
      book = game.server->whileWaiting([this] { return game.world.goods; });
      return UserData::getInstance().getPropNum(kGold) == book[kGold];
    });
    for (int id = 1; id <= kLastGoods; ++id)
      EXPECT_EQ(UserData::getInstance().getPropNum(id), book[static_cast<std::size_t>(id)]) << "goods " << id;
    expectCannon();
  }
  void expectCannon() {
    if (!game.fishing->hasDesk()) {  // the server began anew, of which who reads his result hears nothing
      if (Room* const left = FishMgr::getInstance().room()) left->confirmLeaveRoom();
      calmDown();
    }
    ASSERT_TRUE(game.fishing->hasDesk());
    Room& room = *FishMgr::getInstance().room();
    const peer::DeskPlayer there =
        game.fishing->with([](const peer::Desk& desk) { return desk.player(desk.own()); });
    PaoTai* const cannon = room.getPaoByUserSeat(room.seats().onScreen(room.seats().own()));
    ASSERT_TRUE(cannon);
    cannon->levels.onPaoLevelUpBack();  // he may be looking at a locked one
    stage.frames(60);
    EXPECT_EQ(cannon->look.getCurLevel(), there.gunLevel);
    EXPECT_EQ(cannon->look.getCannnonEquipId(), there.gunId);
    EXPECT_EQ(cannon->levels.getimaxLevel(), there.highestLevel);
    if (room.getTotalCompBulletNum() > 0) {
      EXPECT_EQ(room.getCurrCompBulletNum(), there.bullets);
    }
  }
};

class RoomStormElsewhere : public RoomStorm, public testing::WithParamInterface<int> {};

}  // namespace

TEST_F(RoomStorm, LeavesWhatTheBookSays) {
  talksNonsense = false;
  rage(setting("STORM_ROUNDS", 500));
  calmDown();
  expectBook();
}

// Nothing is lost on the way, so nothing is put right by asking for all of it again.
TEST_F(RoomStorm, PlayAloneKeepsToTheBook) {
  calmDown();
  for (int rounds = setting("STORM_ROUNDS", 500); rounds > 0; --rounds) {
    if (SceneMgr::getInstance().getCurSceneType() != kFishingRoom) calmDown();
    tap();
    stage.frames(below(60));
  }
  calmDown();
  expectBook();
}

TEST_F(RoomStorm, NonsenseLeavesARoomThatCanBePlayed) {
  rage(setting("STORM_ROUNDS", 500));
  calmDown();
}

constexpr int kPrix = 11, kQuickMatch = 12, kDragonNest = 25, kSeaCave = 29, kDuel = 30, kPoker = 33,
              kChallenge = 48;
INSTANTIATE_TEST_SUITE_P(Rooms, RoomStormElsewhere,
                         testing::Values(kPrix, kQuickMatch, kDragonNest, kSeaCave, kDuel, kPoker,
                                         kChallenge));

TEST_P(RoomStormElsewhere, LeavesWhatTheBookSays) {
  constexpr int kMapPiece = 28;
  game.world.goods[kMapPiece] = 8000;  // enough to come back to the sea map's second room again and again
  talksNonsense = false;
  roomId = GetParam();
  rage(setting("STORM_ROUNDS", 300));
  calmDown();
  expectBook();
}
