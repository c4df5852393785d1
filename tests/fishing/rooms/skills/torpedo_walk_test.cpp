// A torpedo that waits for its fish, and a player who leaves it there.
#include <functional>
#include <string>

#include "core/host/java_bridge.h"
#include "fishing/world/skill_ids.h"
#include "net/protocol/account.h"
#include "tests/fishing/rooms/room_walk.h"

namespace {

// A torpedo is counted twice, in book() and in the player's own data. The walks check that both
// agree again, however he leaves.
class TorpedoWalk : public RoomWalk {
 protected:
  static constexpr int kItem = 18;  // the bronze one

  void enter(int roomId) {
    play("expect Image_quick_start\nwait 1\nroom " + std::to_string(roomId) + "\nexpect UserInfo_0\nwait 2");
  }
  // Opens the bar, then takes the torpedo at place 5. It is paid for as soon as it is armed and
  // not when it flies, so tests read their count before calling this.
  void arm() {
    const std::uint32_t before = book(kItem);
    play("tap Image_skill_pos_0\nwait 0.5\ntap Image_skill_pos_5\nwait 1.5");
    EXPECT_EQ(armed(), skills::kFirstTorpedo);
    EXPECT_EQ(book(kItem), before - 1);
  }
  int armed() {
    // Without a desk there is no seat that could hold one, so this is 0.
    return desk->hasDesk() ? desk->with([](peer::Desk& desk) { return desk.player(desk.own()).torpedo; }) : 0;
  }
  void aim() {
    constexpr int kTarget = 310;
    const std::uint32_t uid = desk->with([](peer::Desk& desk) {
      desk.forceCatch();
      return desk.sendFish(kTarget);
    });
    // Looked up by its id each time, because the fish may not have appeared yet or may be gone.
    const auto target = [&] { return sea.fishLayer()->getFishObject(uid); };
    // Waits until the fish is well inside the screen. A failure here leaves aim() but not the test
    // that called it.
    ASSERT_TRUE(
        until([&] { return target() && target()->position().x > 300 && target()->position().x < 800; }));
    stage.tap(target()->position());
  }
  void expectTorpedoes(std::uint32_t count) {
    EXPECT_EQ(armed(), 0);
    EXPECT_EQ(book(kItem), count);
    // The book must be right at once; the player's own count gets 4 seconds to follow.
    seconds(4);
    EXPECT_EQ(user.getPropNum(kItem), count);
  }
};

}  // namespace

TEST_F(TorpedoWalk, ComesBackWhicheverWayHeLeavesTheRoom) {
  const struct {
    const char* name;
    std::function<void()> leave;
    const char* arrives;
  } kWays[] = {
      {"the prompt",
       [this] {
         sea.room()->showLeaveRoom();
         play("wait 1\ntap Image_awardexit_leave");
       },
       "Image_quick_start"},
      {"the hall of contests", [] { SceneMgr::getInstance().UISwitchTo(kGoldDiamondHall); },
       "Image_BackHall"},
      {"another room", [] { SceneMgr::getInstance().enterRoom(2); }, "UserInfo_0"},
      {"a race", [this] { play("tap Image_comp\nwait 1\ntap Button_freeChallenge"); }, "UserInfo_0"},
      {"he is sent out",
       [this] {
         desk->with([](peer::Desk& desk) { desk.kickOut(-1); });
         play("tap tips_confirm");
       },
       "Image_quick_start"},
      {"all are sent out",
       [this] {
         game.server->push(mtPtclServerMaintenace_bc{});
         play("tap tips_confirm");
       },
       "quick_login"},
      {"another account", [] { JavaCallCpp::onSwitchToLogin(); }, "quick_login"},
  };
  constexpr int kAll = 7;
  game.world.firstDays.taken = kAll;  // where their presents are offered the contests are not
  const std::uint32_t count = book(kItem);
  for (const auto& way : kWays) {
    SCOPED_TRACE(way.name);
    enter(1);
    arm();
    way.leave();
    play(std::string("wait 0.5\nexpect ") + way.arrives);
    // Checked before he goes back to the hall, so the torpedo must have returned by the leaving
    // itself and not by what comes next.
    EXPECT_EQ(book(kItem), count);
    // Read once, before any way back is taken, so that one of them can't set off another.
    const int scene = SceneMgr::getInstance().getCurSceneType();
    if (scene == kFishingRoom) sea.room()->confirmLeaveRoom();
    if (scene == kGoldDiamondHall) play("wait 1\ntap Image_BackHall");
    if (scene == kLoginScene) play("tap quick_login");
    play("expect Image_quick_start");
    expectTorpedoes(count);
  }
}

// The system may end the game in the background.
TEST_F(TorpedoWalk, ComesBackAsHeLeavesTheGame) {
  const std::uint32_t count = book(kItem);
  for (const bool losesSeat : {false, true}) {
    SCOPED_TRACE(losesSeat);
    enter(1);
    arm();
    engine::stage::enterBackground();
    game.awaitOthers();
    // Given back as soon as the game goes into the background, because it may not run again.
    EXPECT_EQ(book(kItem), count);
    if (losesSeat) game.server->closeAll();
    // 61 seconds without a connection cost him his seat; 3 seconds with one do not.
    advance(losesSeat ? 61 : 3);
    engine::stage::enterForeground();
    seconds(3);
    EXPECT_EQ(desk->hasDesk(), !losesSeat);
    if (losesSeat)
      play("tap tips_confirm");
    else
      sea.room()->confirmLeaveRoom();
    expectTorpedoes(count);
  }
  enter(1);
  arm();
  JavaCallCpp::exitGame();
  frame();
  game.awaitOthers();
  EXPECT_TRUE(engine::stage::hasEnded());
  EXPECT_EQ(book(kItem), count);
}

TEST_F(TorpedoWalk, DoesNotGoAlongIntoAFight) {
  const std::uint32_t count = book(kItem);
  for (const bool isFlying : {false, true}) {
    SCOPED_TRACE(isFlying);
    enter(25);
    arm();
    if (isFlying) {
      aim();
      // Nothing armed any more means that the torpedo has left its launcher and is in flight.
      ASSERT_TRUE(until([this] { return armed() == 0; }));
    }
    // The fight must return the torpedo in both cases, waiting or flying, while he is still in the
    // room.
    desk->with([](peer::Desk& desk) { desk.nest().startFight(false); });
    seconds(1);
    EXPECT_EQ(book(kItem), count);
    EXPECT_TRUE(sea.room()->view().child("SET_TOUCH_ENABLE_LAYER")) << "the dragons are still to come";
    seconds(12);
    sea.room()->confirmLeaveRoom();
    play("expect Image_quick_start");
    expectTorpedoes(count);
  }
}

// His farewell is late, or he was cut off: he leaves his old seat when he is given another one. He may have given it back
// himself, and nobody has heard that either.
TEST_F(TorpedoWalk, ComesBackFromASeatThatHeLeavesLater) {
  constexpr int kCalmBay = 22;
  game.useLine({.roundTrip = 0.3});
  const std::uint32_t count = book(kItem);
  play("expect Image_quick_start\nwait 1");
  for (const int place : {1, 2, 3, 4}) {
    SCOPED_TRACE(place);
    // Another table and seat in each round: place 1 gives table 2201 and seat 2.
    SceneMgr::getInstance().enterRoom(kCalmBay, kCalmBay * 100 + place, place + 1);
    play("expect UserInfo_0\nwait 3");
    EXPECT_EQ(desk->with([](peer::Desk& there) { return there.place(); }), place);
    // This checks the round before: its torpedo was still armed at the old seat, and must have
    // come back now that he has a new one.
    expectTorpedoes(count);
    arm();
    if (place < 3) {
      // Keeps what he says on the old connection from arriving, so his farewell is not heard. At
      // place 2 he gives the torpedo back as well, with as little effect.
      game.line->holdOldConnections();
      if (place == 2) play("tap Image_skill_pos_0\nwait 1");
      sea.room()->confirmLeaveRoom();
    } else {
      // At places 3 and 4 he is cut off and declines to connect again, so there is no farewell at
      // all.
      game.server->closeAll();
      play("wait 1\ntap tips_cancle");
    }
    play("expect Image_quick_start\nwait 1");
    EXPECT_EQ(armed(), skills::kFirstTorpedo);
  }
}

// Commands to the desk are dropped until he is in a race.
TEST_F(TorpedoWalk, ComesBackToWhoEntersARaceBeforeHisFarewellIsHeard) {
  game.useLine({.roundTrip = 0.3});
  const std::uint32_t count = book(kItem);
  enter(1);
  arm();
  // His farewell is held back, so he enters the race while his old seat still has the torpedo.
  game.line->holdOldConnections();
  sea.room()->confirmLeaveRoom();
  play(
      "expect Image_quick_start\nwait 1\ntap Panel_Btn_Comp\nwait 1\ntap Image_comp_prix_start\nwait 1\n"
      "tap Button_freeChallenge\nexpect UserInfo_0\nwait 2");
  EXPECT_EQ(sea.getRoomType(), RoomType::prix);
  expectTorpedoes(count);
}

// Each word takes its time: the server lets it fly, or takes it back, but not both.
TEST_F(TorpedoWalk, OneThatIsBeingFiredIsUsedOrComesBack) {
  game.useLine({.roundTrip = 0.4});
  for (const double moment : {0.0, 0.1, 0.3, 0.5, 0.7, 0.9}) {
    SCOPED_TRACE(moment);
    // Read anew in each round, because a torpedo that was used in an earlier one is gone for good.
    const std::uint32_t count = book(kItem), gold = book(kGold);
    enter(1);
    arm();
    aim();
    seconds(moment);
    sea.room()->confirmLeaveRoom();
    play("expect Image_quick_start\nwait 2");
    const bool isUsed = book(kItem) == count - 1;
    // The shot leaves after the lock was answered, one round trip of 0.4 seconds after the tap.
    // Leaving at 0.3 he gets the torpedo back; at 0.5 the shot has gone ahead of his farewell.
    EXPECT_EQ(isUsed, moment > 0.4);
    EXPECT_EQ(book(kGold) > gold, isUsed) << "its fish is caught";
    expectTorpedoes(isUsed ? count - 1 : count);
  }
}

// Nothing is hit until the next fish swim.
TEST_F(TorpedoWalk, OneThatArrivesWhileTheSeaChangesComesBack) {
  const std::uint32_t count = book(kItem);
  for (const double untilHeLeaves : {1.0, 2.0, 8.0}) {
    SCOPED_TRACE(untilHeLeaves);
    enter(1);
    arm();
    aim();
    ASSERT_TRUE(until([this] { return armed() == 0; }));
    // The sea changes while the torpedo is in flight, so it can't hit. Whether he leaves soon or
    // after 8 seconds, it must be returned once.
    desk->with([](peer::Desk& desk) { desk.sendTide(1); });
    seconds(untilHeLeaves);
    sea.room()->confirmLeaveRoom();
    play("expect Image_quick_start");
    expectTorpedoes(count);
  }
}

TEST_F(TorpedoWalk, TheNextOneStaysArmedWhenThatHappens) {
  constexpr int kSilver = 17;
  // Done while the server waits, so that it does not read the goods during the change. He gets one
  // silver torpedo.
  game.server->whileWaiting([this] { game.world.goods[kSilver] = 1; });
  enter(1);
  arm();
  aim();
  ASSERT_TRUE(until([this] { return armed() == 0; }));
  desk->with([](peer::Desk& desk) { desk.sendTimeline(); });
  // The second torpedo is taken about a second after the change, close to the return of the first.
  // That return must not disarm the new one.
  play("wait 0.9\ntap Image_skill_pos_0\nwait 0.1\ntap Image_skill_pos_6\nwait 6");
  EXPECT_EQ(armed(), skills::kFirstTorpedo + 1);
  aim();
  EXPECT_TRUE(until([this] { return armed() == 0; }));
}

// The server still has it in flight.
TEST_F(TorpedoWalk, OneThatHasLostItsFishInAGapComesBack) {
  const std::uint32_t count = book(kItem);
  enter(1);
  arm();
  aim();
  ASSERT_TRUE(until([this] { return armed() == 0; }));
  // The cut comes early in the flight, before the torpedo has reached its fish.
  seconds(0.2);
  game.server->closeAll();
  play("wait 1\ntap tips_confirm\nwait 3");
  EXPECT_TRUE(isPlaying());
  expectTorpedoes(count);
  arm();
}

TEST_F(TorpedoWalk, OneThatWasNotGrantedInTimeComesBack) {
  constexpr int kDeskCommand = 25;
  const std::uint32_t count = book(kItem);
  enter(1);
  // The grant is held back, so the server has him armed while the game hears nothing and gives up
  // waiting within the 16 seconds.
  game.server->keepBack(kDeskCommand);
  play("tap Image_skill_pos_0\nwait 0.5\ntap Image_skill_pos_5\nwait 16");
  EXPECT_EQ(armed(), skills::kFirstTorpedo);
  sea.room()->confirmLeaveRoom();
  play("expect Image_quick_start");
  expectTorpedoes(count);
}

// It can't be given back there.
TEST_F(TorpedoWalk, InADuelItWaitsForItsTargetAgain) {
  desk->plan({.seed = 5, .seat = 2, .rivals = 1, .events = false, .bullets = 200, .seconds = 100});
  play("expect Image_quick_start\nwait 1\nroom 30\nexpect Node_menu\nwait 5\ntap Image_skill_pk_2\nwait 2");
  // Read after the torpedo was taken. It stays the same to the end, as a shot in a duel costs none
  // of his own.
  const std::uint32_t count = book(kItem);
  // Neither a lost connection nor a short time in the background may take it from him; the check
  // at the start of the second round and the shot at the end prove it.
  for (const bool isCutOff : {true, false}) {
    EXPECT_EQ(armed(), skills::kDuelTorpedo);
    if (isCutOff) {
      game.server->closeAll();
      play("wait 1\ntap tips_confirm\nwait 3");
    } else {
      engine::stage::enterBackground();
      advance(3);
      engine::stage::enterForeground();
      seconds(3);
    }
  }
  aim();
  EXPECT_TRUE(until([this] { return armed() == 0; }));
  seconds(2);
  EXPECT_EQ(user.getPropNum(kItem), count);
  EXPECT_EQ(book(kItem), count);
}
