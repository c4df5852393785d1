// The slot machine by taps: whatever interrupts a spin, the player has what the server's book says.
#include <atomic>
#include <set>

#include "core/field_text.h"
#include "core/host/java_bridge.h"
#include "core/md5.h"
#include "engine/scrolling.h"
#include "games/arcade/slot/shui_hu_main_scene.h"
#include "net/protocol/hall_goods.h"
#include "tests/games/arcade/interruptions.h"

namespace {

using GameState = SlotRound::GameState;

// Enters the slot machine before each test and offers helpers that compare three things: the state
// of the round, the gold on the label and the gold in the server's world.
class SlotWalk : public InterruptedWalk {
 protected:
  SlotWalk() { enter(kDoor, 4); }

  // The cast gives null in the hall or in another scene. Whoever calls round() must know that the
  // machine is the current view, so ask this or isAtRest() first.
  static bool isThere() { return dynamic_cast<ShuiHuMainScene*>(SceneMgr::getInstance().getCurView()); }
  static const SlotRound& round() { return scene<ShuiHuMainScene>().round(); }
  // Waits until the button can be pressed. On the way isBack() confirms messages and goes in by
  // the door again, so a player thrown out to the hall still comes to rest.
  bool isAtRest() {
    return isBack(kDoor, [] { return isThere() && offers("BTN_COMMON"); });
  }
  void expectBookedGold() {
    EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
    if (round().state == GameState::score) return;  // is being counted
    // A prize that isn't counted yet is missing from the label and is held by the round, so only
    // both together make the server's gold. While coins are counted the label is on its way, hence
    // the return above.
    EXPECT_EQ(std::stoll(drive::shownText("GOLD_NUM_ATALS")) + round().held(), gold());
  }

  // From now on each spin brings this. In the middle row three wild ones help the chest.
  void letWin(int games, std::uint8_t stop = 0) {
    const std::uint32_t before = gold();
    // 5000 won less 900 lost makes the 4100. The middle row of the data is 0 0 0 4 5, which is
    // four of icon 4 from the left.
    mtPtclSHZ_resp reply{.sResult = OK,
                         .ucMoneyNow = before + 4100,
                         .ucMoneyLose = 900,
                         .ucMoneyEarn = 5000,
                         .pcData = {1, 2, 8, 6, 7, 0, 0, 0, 4, 5, 8, 7, 6, 1, 2}};
    reply.usBonusCnt = static_cast<std::uint16_t>(games);
    // Each bonus game gets one spin that stops at the given place of the ring and pays 0, so the
    // prize stays 5000. The number of games must fit into kBonus.
    for (int i = 0; i < games; ++i) reply.kBonus[i] = {1, {{stop, 1, 2, 3, 4}}, {0}};
    game.server->answer(reply);
  }
  // Taps once and waits. What the tap does depends on the state: the same button starts a spin,
  // begins the count of a win and cuts the count short.
  void spinUntil(GameState state) {
    stage.tap("BTN_COMMON");
    EXPECT_TRUE(until([&] { return round().state == state; }, 20)) << getStateName(round().state);
  }
  static std::string shownGold() { return drive::shownText("GOLD_NUM_ATALS"); }

  static constexpr const char* kDoor = "EXTEND_SHZ";
};

}  // namespace

TEST_F(SlotWalk, TheBookIsRightWhateverInterruptsAnyStep) {
  Random random{1};
  std::set<GameState> interrupted;
  for (int press = 0; press < 120; ++press) {
    ASSERT_TRUE(isAtRest()) << press;
    expectBookedGold();
    // Six interruptions take turns, so 120 presses bring each of them 20 times.
    const auto what = static_cast<Interruption>(press % kInterruptions);
    SCOPED_TRACE("press " + std::to_string(press) + " in state " + getStateName(round().state) +
                 ", interruption " + std::to_string(what));
    stage.tap("BTN_COMMON");
    // Mostly the interruption comes within the first 20 frames, while the question may still be
    // under way. Each third press can wait for hundreds of frames and so reach later states; by
    // the order of the enum these are purchases and stays in the background.
    for (int i = random.below(press % 3 ? 20 : 700); i > 0; --i) frame();
    if (isThere()) interrupted.insert(round().state);
    // This press is used only after a lost connection. The player may be in the hall by then,
    // where the door takes the place of the button.
    interruptAll(what, random, [&] {
      if (const char* const next = isThere() ? "BTN_COMMON" : kDoor; offers(next)) stage.tap(next);
    });
    // A step after a failed one would only report the same trouble again.
    if (HasFailure()) return;
  }
  // Guards the test itself: the random waits must have hit at least four different states.
  EXPECT_GE(interrupted.size(), 4U);
}

TEST_F(SlotWalk, ASpinThatArrivesAfterAnotherPlayerHasLoggedInCostsHimNothing) {
  game.useLine({.roundTrip = 0.3});
  ASSERT_TRUE(isAtRest());
  game.world.accounts.add("captain", CMD5("gold8642").digest());
  // The answer to the old player's spin is kept back on his connection until letGo(), when the
  // other player is already logged in.
  game.line->holdOldConnections();
  stage.tap("BTN_COMMON");
  JavaCallCpp::onSwitchToLogin();
  play(loggingIn("captain", "gold8642") + "\nexpect Text_top_name = captain");
  // Read only after the new login, so this is the captain's gold and not that of the player before
  // him.
  const auto before = gold();
  game.line->letGo();
  seconds(1);
  EXPECT_EQ(gold(), before);
}

// It would take the spin along, and he could not stay. The hall answers as ever.
TEST_F(SlotWalk, AServerThatHangsUpOnTheQuestionForHisGoodsLetsHimSpin) {
  ASSERT_TRUE(isAtRest());
  game.useLine({.roundTrip = 0.3});
  std::atomic<int> hungUp = 0;
  game.server->on<mtPtclGetPackage_body>([&](peer::Client& client, const auto&) {
    // In the hall the question gets a proper answer; only at the slot machine does the server hang
    // up on it.
    if (net::currentScene != kSlotMachine)
      return client.send(mtPtclGetPackage_resp{
          .sResult = OK, .usTotal = 1, .usNumGoods = 1, .kGoods = {{kGold, 0, game.world.goods[kGold]}}});
    ++hungUp;
    client.close();
  });
  for (int visit = 0; visit < 6; ++visit) {
    const int before = hungUp;
    play("tap BTN_HALL\ntap BTN_SURE\nwait 1\ntap " + std::string(kDoor) + "\nexpect BTN_COMMON");
    for (int i = 0; i < 600; ++i) {
      frame();
      // The tap comes as soon as a visit has brought a new hang-up, or after 90 frames if it
      // brings none, so he spins in either case.
      const bool isWorstMoment = hungUp > before || i > 90;  // he hasn't heard of it yet
      if (isThere() && offers("BTN_COMMON") && isWorstMoment) stage.tap("BTN_COMMON");
      ASSERT_FALSE(offers("tips_confirm")) << "in frame " << i << " of visit " << visit;
    }
    ASSERT_TRUE(isAtRest());
  }
  EXPECT_GT(hungUp, 0);
  // Six visits may bring three hang-ups at most, so the client must stop asking at the machine
  // after a few failures.
  EXPECT_LT(hungUp, 4);
}

TEST_F(SlotWalk, ACountCanBeSkippedAtAnyMoment) {
  ASSERT_TRUE(isAtRest());
  letWin(0);
  for (const int frames : {16, 60, 140, 180, 220}) {  // the last ones after the last coin
    SCOPED_TRACE("after " + std::to_string(frames) + " frames");
    spinUntil(GameState::win);
    stage.tap("BTN_COMMON");
    EXPECT_EQ(round().state, GameState::score);
    for (int i = 0; i < frames; ++i) frame();
    // The state stays at the count even when the last coin has gone, so the next tap must still be
    // understood as the end of the count and not as a new spin.
    ASSERT_EQ(round().state, GameState::score);
    stage.tap("BTN_COMMON");
    EXPECT_EQ(round().state, GameState::end);
    seconds(2);
    // What is left of a skipped count must not move the round on again or change the gold later.
    EXPECT_EQ(round().state, GameState::end);
    EXPECT_EQ(shownGold(), std::to_string(ownGold()));
  }
}

// By rules that only the server knows.
TEST_F(SlotWalk, AWinWithoutALineIsCountedAsAnyOther) {
  ASSERT_TRUE(isAtRest());
  const std::uint32_t before = gold();
  // The prize of 5000 and the bonus of 1000 make the 6000. No loss is named, and there is no icon
  // 0 among the cells.
  mtPtclSHZ_resp reply{.sResult = OK,
                       .ucMoneyNow = before + 6000,
                       .ucMoneyEarn = 5000,
                       .pcData = {1, 2, 3, 4, 5, 2, 3, 4, 5, 6, 5, 6, 7, 8, 1},
                       .usBonusCnt = 1};
  reply.kBonus[0] = {1, {{3, 1, 2, 3, 4}}, {1000}};  // a bonus game that no wild icon has opened
  game.server->answer(reply);
  spinUntil(GameState::win);
  // Before the count the label must leave out both prizes, though the player's own gold has them
  // already.
  EXPECT_EQ(shownGold(), std::to_string(ownGold() - 6000));
  EXPECT_EQ(drive::shownText("REWORD_ATALS"), "6000");
  spinUntil(GameState::end);
  EXPECT_EQ(shownGold(), std::to_string(ownGold()));
}

TEST_F(SlotWalk, TheBonusStageClosesOnce) {
  ASSERT_TRUE(isAtRest());
  // The stage is closed once by touch and once by itself, as each way has to lead back to the
  // machine.
  for (const bool isTouched : {true, false}) {
    constexpr std::uint8_t kCorner = 6, kNowhere = 24;
    letWin(1, isTouched ? kCorner : kNowhere);
    spinUntil(GameState::bonus);
    const auto machine = engine::stage::scene();
    ASSERT_TRUE(until([&] { return engine::stage::scene() != machine; }, 20));
    const auto bonus = engine::stage::scene();
    // The total appears as a node named "number"; a touch is tried only after that.
    const auto total = [&] { return bonus->find("number") != nullptr; };
    ASSERT_TRUE(until(total, 60));
    // More than one tap, so that a second one finds the stage already closing.
    for (int i = 0; i < 3 && isTouched; ++i) stage.tap(engine::Vec2{600, 300});
    ASSERT_TRUE(until([&] { return engine::stage::scene() == machine; }, 20));
    // Time for a late second close to show itself: it would take away the machine's scene as well.
    seconds(3);
    EXPECT_EQ(engine::stage::scene(), machine);
    EXPECT_EQ(round().state, GameState::end);
    EXPECT_EQ(shownGold(), std::to_string(ownGold()));
  }
}

TEST_F(SlotWalk, AReelThatWasStoppedStandsOnItsTarget) {
  constexpr int kTarget = 4, kIcons = 9;
  ASSERT_TRUE(isAtRest());
  const auto reel = engine::make<ScrollBox>(0, kIcons, engine::Size{152, 137});
  scene<ShuiHuMainScene>().add(reel);
  for (int frames = 0; frames < 10; ++frames) {
    // The second call comes while the first scroll is running and names target 0. The reel must
    // still stand on 4, so a start during a scroll changes nothing.
    reel->startScroll(5, kTarget);
    reel->startScroll(5, 0);
    for (int i = 0; i < frames; ++i) frame();
    reel->stopScroll();
    seconds(0.2);
    // The place is looked at over ten frames, so that a movement still running after the stop
    // would be seen.
    for (int i = 0; i < 10; ++i) {
      frame();
      EXPECT_EQ(reel->children()[kTarget]->position().y, 0) << "stopped after " << frames;
    }
  }
}

TEST_F(SlotWalk, ARefusedSpinLeavesTheGoldThatTheServerNames) {
  ASSERT_TRUE(isAtRest());
  game.server->whileWaiting([this] { game.world.goods[kGold] = 7'000; });
  // A refusal may name the gold or name 0. In both cases the label has to show the 7000 that the
  // server's world holds.
  for (const std::uint32_t named : {7'000U, 0U}) {
    game.server->answer(mtPtclSHZ_resp{.sResult = FAIL_SYSTEM, .ucMoneyNow = named});
    play("tap BTN_COMMON\ntap tips_confirm\nexpect tips_confirm gone");
    EXPECT_EQ(shownGold(), "7000");
    EXPECT_TRUE(offers("BTN_COMMON"));
    seconds(0.5);
  }
}

TEST_F(SlotWalk, WhoReadsOldNewsGoesOnReadingWhenMoreCome) {
  constexpr int kNews = 20;
  ASSERT_TRUE(isAtRest());
  const auto tell = [this] {
    mtPctlNoticeBroadCast news{.ucType = 3};
    putText(news.pcContext, "Somebody has won!");
    for (int i = 0; i < kNews; ++i) game.server->push(news);
    seconds(0.5);
  };
  tell();
  play("tap BTN_SHOW_CHAT");
  auto* const list = dynamic_cast<engine::List*>(engine::testing::findTarget("CHAT_RECORD_LIST").node);
  ASSERT_TRUE(list);
  EXPECT_GT(list->percentage(), 99);
  // The reader goes back to the oldest entry; the next 20 news must then leave the list there,
  // whereas before it followed to the end.
  list->jumpToStart();
  tell();
  EXPECT_EQ(list->percentage(), 0);
  EXPECT_EQ(list->count(), 2 * kNews);
}

TEST_F(SlotWalk, PlaysByItself) {
  ASSERT_TRUE(isAtRest());
  play("tap BTN_AUTO");
  seconds(300);
  EXPECT_GT(game.server->received(mtPtclSHZ_invoke::kId), 15);
  // The second tap switches the automatic play off again; otherwise a new spin could begin while
  // the gold is compared.
  play("tap BTN_AUTO");
  ASSERT_TRUE(isAtRest());
  expectBookedGold();
}
