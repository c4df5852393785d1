// The games that a fishing room grants: what lies on the cards, where the light stops,
// and that each win is booked once.
#include <algorithm>
#include <string>

#include "engine/named_nodes.h"
#include "engine/scrolling.h"
#include "engine/sound.h"
#include "fishing/rooms/match/fish_alternate_match.h"
#include "net/protocol/challenge.h"
#include "net/protocol/contest.h"
#include "popups/items/item_windows.h"
#include "popups/items/room/card_order.h"
#include "popups/items/room/pool_rules.h"
#include "popups/social/social_windows.h"
#include "tests/fishing/rooms/room_test.h"
#include "tests/fishing/rooms/room_walk.h"

using pool_rules::Advice;

namespace {

// Builds the server's answer about the pool. The draw needs ten caught fish, and each level holds
// the goods 3 to 8 in amounts of 1 to 6.
mtDeskCRLotteryCfg poolOf(std::uint32_t gold, std::uint8_t caught) {
  mtDeskCRLotteryCfg pool{.sResult = OK, .ucNumNeedKilled = 10, .ucNumKilled = caught, .uiBonusCur = gold};
  // The thresholds must rise, and there must be at least kLevels of them, as the loop below reads
  // one for each level.
  constexpr std::uint32_t kThresholds[] = {500, 3000, 10'000, 30'000, 80'000, 200'000};
  for (int level = 0; level < pool_rules::kLevels; ++level) {
    pool.kItem[level].uiBonus = kThresholds[level];
    for (std::uint16_t i = 0; i < 6; ++i)
      pool.kItem[level].kGoods[i] = {static_cast<std::uint16_t>(i + 3), i + 1u};
  }
  return pool;
}

}  // namespace

TEST(PoolRules, TellWhatThePlayerShouldDo) {
  struct Case {
    std::uint32_t gold;
    std::uint8_t caught;
    int reached, shown;
    Advice advice;
  };
  // A threshold counts as reached at its exact value: 2999 gold is level 0, 3000 is level 1. Below
  // the first threshold the level is 0 too, not -1. Missing fish come before everything else: with
  // 9000 gold and 9 of 10 fish the advice is catchFish. With enough fish it depends on the level
  // shown: below the reached one it is chooseHigher, otherwise fillPool, even at the top.
  for (const Case& c : {Case{0, 10, 0, 0, Advice::fillPool},
                        {9000, 9, 1, 0, Advice::catchFish},
                        {2999, 10, 0, 0, Advice::fillPool},
                        {3000, 10, 1, 0, Advice::chooseHigher},
                        {3000, 10, 1, 1, Advice::fillPool},
                        {3000, 10, 1, 4, Advice::fillPool},
                        {900'000, 10, 5, 4, Advice::chooseHigher},
                        {900'000, 10, 5, 5, Advice::fillPool}}) {
    const auto pool = poolOf(c.gold, c.caught);
    EXPECT_EQ(pool_rules::reachedLevel(pool), c.reached) << c.gold;
    EXPECT_EQ(pool_rules::adviceFor(pool, c.shown), c.advice) << c.gold << ", level " << c.shown;
  }
  // 300 of 200 would be 150 percent; the bar stops at 100.
  EXPECT_EQ((pool_rules::Progress{300, 200}).percent(), 100);
}

// Goes through all 36 pairs of win and picked card. Sorting the order afterwards shows that no
// prize is missing or there twice.
TEST(CardOrder, HasTheWinOnThePickedCardAndEverythingOnce) {
  Random chance(7);
  for (int won = 0; won < 6; ++won)
    for (int picked = 0; picked < 6; ++picked) {
      CardOrder order = orderAfterDraw(chance, won, picked);
      EXPECT_EQ(order[static_cast<size_t>(picked)], won);
      std::ranges::sort(order);
      EXPECT_EQ(order, (CardOrder{0, 1, 2, 3, 4, 5}));
    }
}

// Plays the games from the server's side: the helpers push offers and answers into the room, and
// the tests watch the windows, the sent commands and the gold. A player starts with 5000 gold,
// from which the sums in the tests are reckoned.
class BonusGameTest : public RoomTest {
 protected:
  BonusGameTest() {
    items::addWindows();
    login();
  }

  template <class Argument>
  bool isOpen(windows::Name<Argument> name) {
    return windows::isOpen(name);
  }
  // Leaves the loading screen up. A test that wants to play on has to call removeLoading() first.
  void restore() {
    room().restoreBehindLoading();
    stage.frames();
  }
  // Waits until the cards can be tapped. The board may still be absent afterwards, if another game
  // is before it.
  void offerCards(const mtDeskSIOpenCardInfo& board) {
    push(board);
    stage.seconds(3.6);
  }
  // One of two spins is used, so the next one is the last. The wheel has 30 seconds left.
  void offerWheel() {
    push(mtDeskSITurntableInfo{.ucSpinTotal = 2, .ucSpinUsed = 1, .iBetNum = 100, .iLeftTime = 30});
    stage.seconds(0.6);
  }
  // Reading the commands takes them away, so each call counts only what was sent since the last
  // one. Tests call commands() alone to drop what came before.
  int countOf(mteCmdDeskId command) {
    return static_cast<int>(std::ranges::count(commands(), command, &mtPtclFLDesk_All::ucCMDId));
  }
  // iBetNum carries the whole win here, not the stake: spun(150) raises 5000 to 5150.
  void spun(int gold) {  // for the last time
    reply(mtDeskCRTurntable{.ucWonKind = 3, .sResult = OK, .iBetNum = gold, .iLeftTime = 30, .ucIsEnd = 1});
  }
  void paid(int gold) { reply(mtDeskCRTurntableAward{.sResult = OK, .iAwardGold = gold}); }
  // Unlike the two answers above it names the player's new total besides the win. The total
  // replaces the gold he has and is not added to it.
  void award(int gold, int total) {
    push(E_CMD_FL_DESK_TURNTABLE_AWARD, mtDeskSITurntable{.iAwardGold = gold, .iParam = total});
  }
};

TEST_F(BonusGameTest, ABoardGoesOnWhereItWasAndTakesOnePickAtATime) {
  // aucCardType lists the places that are already open. Place 2 is named twice and still hides
  // just one card, so seven of nine are left.
  offerCards({.ucParam = 1, .ucCardNum = 3, .aucCardType = {2, 5, 2}, .auiCardValue = {300, 0, 7}});
  for (int i = 0; i < 9; ++i)
    EXPECT_EQ(layout().find("OpenCard_BtnIdx" + std::to_string(i))->isVisible(), i != 2 && i != 5) << i;
  commands();
  // The second tap comes before the first is answered and must send nothing.
  stage.tap("OpenCard_BtnIdx0");
  stage.tap("OpenCard_BtnIdx1");
  EXPECT_EQ(countOf(E_CMD_FL_DESK_OPEN_CARD), 1);
  // A refusal gives the pick back: after the notice another card can be tapped.
  reply(mtDeskCROpenCard{.ucCardIdx = 0, .sResult = FAIL_SELECT_POKER_NOT_FOUND});
  EXPECT_NE(dialog(), "");
  stage.seconds(0.6);
  stage.tap("tips_confirm");
  stage.seconds(0.6);

  stage.tap("OpenCard_BtnIdx1");
  // There is no card 40, but the gold is booked all the same. What counts is iTotalGold: 5000 +
  // 900, not the 600 of the last card.
  reply(mtDeskCROpenCard{.ucCardIdx = 40, .sResult = OK, .ucIsEnd = 1, .iCardValue = 600, .iTotalGold = 900});
  EXPECT_EQ(ownedGold(), 5900);
  // The end comes a second time, now with a real card. It closes the board and adds no gold.
  reply(mtDeskCROpenCard{.ucCardIdx = 1, .sResult = OK, .ucIsEnd = 1, .iCardValue = 600, .iTotalGold = 900});
  stage.seconds(2);
  EXPECT_FALSE(isOpen(windows::kPopOpenCard));
  EXPECT_EQ(ownedGold(), 5900);
}

TEST_F(BonusGameTest, OpensWithItsOwnSoundsAlone) {
  // Only the number of sounds is compared, so opening any of the three windows must not add one.
  const size_t before = engine::sound::played().size();
  offerCards({.ucParam = 1});
  offerWheel();
  EXPECT_TRUE(isOpen(windows::kPopOpenCard) && isOpen(windows::kPopTurntable));
  EXPECT_TRUE(windows::open(windows::kPopLotteryDisk));
  stage.seconds(0.6);
  EXPECT_EQ(engine::sound::played().size(), before);
}

TEST_F(BonusGameTest, NobodyIsLockedInABoardWithoutCards) {
  // All nine places are already open. Nothing can be tapped and no answer will come, so the board
  // has to close by itself.
  offerCards({.ucParam = 1, .ucCardNum = 9, .aucCardType = {0, 1, 2, 3, 4, 5, 6, 7, 8}});
  stage.seconds(2);
  EXPECT_FALSE(isOpen(windows::kPopOpenCard));
}

// A win can be named by the answer to the button, by the pushed award, or by both in either order.
// The gold must be the same in each case.
TEST_F(BonusGameTest, AWheelsWinIsBookedAndToldOnceWhoeverNamesIt) {
  struct Case {
    const char* button;
    std::function<void()> answers;
    int gold;
  };
  constexpr const char *kSpin = "Turntable_BtnZd", *kClaim = "Turntable_BtnLQ";
  int number = 0;
  // In the second case the total of 5160 wins over the 5150 that was reckoned from the spin. In
  // the last one the award comes first, and the late answer must not add another 100.
  for (const Case& c : {Case{kSpin, [this] { spun(150); }, 5150},
                        {kSpin, [this] { spun(150), award(150, 5160); }, 5160},
                        {kClaim, [this] { paid(100); }, 5100},
                        {kClaim, [this] { paid(100), award(100, 5100); }, 5100},
                        {kClaim, [this] { award(100, 5100), paid(100); }, 5100}}) {
    SCOPED_TRACE(++number);
    // Sets the player back to his first gold, as each case reckons from 5000.
    push(player(0));
    offerWheel();
    stage.tap(c.button);
    c.answers();
    // The gold is booked with the answer, while the wheel is still seen. The check after 14
    // seconds shows that closing the window does not book it again.
    EXPECT_EQ(ownedGold(), c.gold);
    stage.seconds(14);
    EXPECT_FALSE(isOpen(windows::kPopTurntable));
    EXPECT_EQ(ownedGold(), c.gold);
    EXPECT_EQ(text("UserInfo_0/user_gold_num"), std::to_string(c.gold));
  }
}

TEST_F(BonusGameTest, ARepeatedAnswerUsesUpNoSpin) {
  push(mtDeskSITurntableInfo{.ucSpinTotal = 2, .iBetNum = 100, .iLeftTime = 30});
  stage.seconds(0.6);
  // Without ucIsEnd the game goes on after this spin.
  const mtDeskCRTurntable nothing{.ucWonKind = 2, .sResult = OK, .iBetNum = 100, .iLeftTime = 30};
  stage.tap("Turntable_BtnZd");
  reply(nothing);
  stage.seconds(6);
  // The same answer again, though no spin is waiting for one. The label shows the spins left of
  // all: 2 - 1 = 1, not 0.
  reply(nothing);
  EXPECT_EQ(text("NumZd"), "1/2");
  EXPECT_EQ(layout().find("Turntable_BtnZd")->scaleY(), 1) << "pressed, it was flat";
}

TEST_F(BonusGameTest, ADrawIsMadeOnceAndBooked) {
  reply(poolOf(10'000, 10));
  windows::open(windows::kPopCardLayer);
  stage.seconds(3);
  // Drops what opening the window has sent, so that only the draws are counted.
  commands();
  stage.tap({173, 325});  // they are being shuffled
  stage.seconds(5);
  EXPECT_EQ(countOf(E_CMD_FL_DESK_LOTTERY), 0);
  // The card centres are 158 apart, at 173, 331, 489 and so on; 252 lies midway between the first
  // two and hits neither.
  stage.tap({252, 325});  // between two cards
  stage.tap({489, 325});
  // A card is already picked, so this tap changes nothing and sends no second draw.
  stage.tap({331, 325});
  EXPECT_EQ(countOf(E_CMD_FL_DESK_LOTTERY), 1);
  // The server is not ready yet. The player sees no notice, gets his pick back, and the time for
  // choosing starts anew.
  reply(mtDeskCRLottery{.sResult = FAIL_LOTTERY_PREPARE});
  EXPECT_EQ(dialog(), "");
  stage.seconds(10.5);  // too long: the first card is taken
  EXPECT_EQ(countOf(E_CMD_FL_DESK_LOTTERY), 1);
  reply(mtDeskCRLottery{.sResult = FAIL_LOTTERY_PREPARE});
  stage.seconds(8);  // in the last seconds
  stage.tap({331, 325});
  EXPECT_EQ(countOf(E_CMD_FL_DESK_LOTTERY), 1);
  reply(mtDeskCRLottery{.sResult = FAIL_LOTTERY_PREPARE});

  const auto before = user().getPropNum(5);
  mtDeskCRLottery draw{.ucIdxReward = 2, .sResult = OK};
  draw.kGoods[2] = {5, 3};
  // The draw is answered twice, but the three pieces of goods 5 at index 2 are booked once.
  reply(draw);
  reply(draw);
  EXPECT_EQ(user().getPropNum(5), before + 3);
  stage.seconds(5);
  EXPECT_EQ(countOf(E_CMD_FL_DESK_LOTTERY), 0);
  EXPECT_FALSE(isOpen(windows::kPopCardLayer));
}

TEST_F(BonusGameTest, ARestoreTakesAwayWhatGetsNoAnswerAnyMore) {
  reply(poolOf(10'000, 10));
  windows::open(windows::kPopCardLayer);
  stage.seconds(8);
  commands();
  restore();
  // The open window survives the restore, but the server has to prepare the draw again, hence one
  // more request.
  EXPECT_TRUE(isOpen(windows::kPopCardLayer));  // he has not picked yet
  EXPECT_EQ(countOf(E_CMD_FL_DESK_LOTTERY_PRE), 1);
  room().removeLoading();
  // The time for choosing is up between 9.5 and 10.5 seconds after the loading screen has gone.
  stage.seconds(9.5);
  EXPECT_EQ(countOf(E_CMD_FL_DESK_LOTTERY), 0);
  stage.seconds(1);
  EXPECT_EQ(countOf(E_CMD_FL_DESK_LOTTERY), 1) << "a card is picked for him";
  // Now a pick is on its way whose answer is lost with the restore. Staying open would mean
  // waiting for nothing.
  restore();
  EXPECT_FALSE(isOpen(windows::kPopCardLayer));

  room().removeLoading();
  offerCards({.ucParam = 1});
  // The board follows the same rule as the cards above: untouched it stays, with a pick under way
  // it goes.
  restore();
  EXPECT_TRUE(isOpen(windows::kPopOpenCard));
  room().removeLoading();
  stage.tap("OpenCard_BtnIdx3");
  restore();
  EXPECT_FALSE(isOpen(windows::kPopOpenCard));

  room().removeLoading();
  offerWheel();
  // The wheel closes even though nobody has touched it.
  restore();
  EXPECT_FALSE(isOpen(windows::kPopTurntable));
}

TEST_F(BonusGameTest, CardsWaitForAWheelWhoseTimeRuns) {
  offerWheel();
  offerCards({.ucParam = 1});
  // The board is not even built while the wheel is there. The award ends the wheel, and the board
  // follows within 1.2 seconds.
  EXPECT_FALSE(layout().find("OpenCard_BtnIdx0"));
  award(100, 5100);
  stage.seconds(1.2);
  EXPECT_TRUE(layout().find("OpenCard_BtnIdx0"));
}

TEST_F(BonusGameTest, TheNextGameFollowsOneThatIsStillSeen) {
  offerWheel();
  // An offer during a running game changes nothing in it: after the last spin the label still
  // shows two spins in all, not five.
  push(mtDeskSITurntableInfo{
      .ucSpinTotal = 5, .iBetNum = 700, .iLeftTime = 30});  // it goes on: there is no other
  stage.tap("Turntable_BtnZd");
  spun(150);
  // The first game is over but still on the screen, so this offer is kept for later. The label
  // stays at 0/2 until the new wheel shows 5/5 and the stake of 300.
  push(mtDeskSITurntableInfo{.ucSpinTotal = 5, .iBetNum = 300, .iLeftTime = 30});
  EXPECT_EQ(text("NumZd"), "0/2");
  stage.seconds(14);
  EXPECT_EQ(text("NumZd"), "5/5");
  EXPECT_EQ(text("NumBet"), "300");
  // 5000 + 150 from the first wheel + 300 from this one.
  award(300, 5450);
  stage.seconds(1);
  EXPECT_FALSE(isOpen(windows::kPopTurntable));

  offerCards({.ucParam = 1});
  stage.tap("OpenCard_BtnIdx0");
  // The finished board is still open when the next one is offered. The new one must take its place
  // and not be dropped.
  reply(mtDeskCROpenCard{.ucCardIdx = 0, .sResult = OK, .ucIsEnd = 1});
  offerCards({.ucParam = 1});
  EXPECT_TRUE(layout().find("OpenCard_BtnIdx0"));
  EXPECT_TRUE(isOpen(windows::kPopOpenCard));
}

TEST_F(BonusGameTest, WhoDrawsSeesHisCardsWhateverComesMeanwhile) {
  reply(poolOf(10'000, 10));
  windows::open(windows::kPopCardLayer);
  offerCards({.ucParam = 1});
  offerWheel();
  // Together with the offers above this is far longer than the time for choosing. Had it run on, a
  // card would have been picked, its command dropped below, and the later tap would send nothing.
  stage.seconds(30);
  commands();
  award(100, 5100);
  stage.seconds(5);
  stage.tap({489, 325});
  EXPECT_EQ(countOf(E_CMD_FL_DESK_LOTTERY), 1) << "he picks himself";
  // The board waits until the draw is answered and its cards have been seen.
  EXPECT_FALSE(layout().find("OpenCard_BtnIdx0"));
  reply(mtDeskCRLottery{.ucIdxReward = 2, .sResult = OK});
  stage.seconds(5);
  EXPECT_TRUE(layout().find("OpenCard_BtnIdx0"));
}

TEST_F(BonusGameTest, NobodyIsLockedInAGameThatTheServerHasForgotten) {
  // Taps, is refused and closes the notice, three times over. After the third refusal the window
  // has to be gone, whatever the type of the answer.
  const auto tryThrice = [this](const char* button, const auto& refused) {
    for (int i = 0; i < 3; ++i) {
      stage.tap(button);
      reply(refused);
      stage.seconds(0.6);
      stage.tap("tips_confirm");
      stage.seconds(0.6);
    }
  };
  offerCards({.ucParam = 1});
  tryThrice("OpenCard_BtnIdx3", mtDeskCROpenCard{.sResult = FAIL_SELECT_POKER_NOT_FOUND});
  EXPECT_FALSE(isOpen(windows::kPopOpenCard));

  room().removeLoading();
  offerWheel();
  EXPECT_TRUE(isOpen(windows::kPopTurntable));
  tryThrice("Turntable_BtnLQ", mtDeskCRTurntableAward{.sResult = FAIL_LOTTERY_NO_TIMES});
  EXPECT_FALSE(isOpen(windows::kPopTurntable));
}

TEST_F(BonusGameTest, ADrawThatIsNeverPreparedEnds) {
  reply(poolOf(10'000, 10));
  windows::open(windows::kPopCardLayer);
  stage.seconds(8);
  for (int i = 0; i < 7; ++i) {
    stage.tap({489, 325});
    reply(mtDeskCRLottery{.sResult = FAIL_LOTTERY_PREPARE});
    // Nine seconds are just short of the automatic pick, so each draw comes from a tap. After
    // seven refusals in about a minute the window must give up.
    stage.seconds(9);
  }
  EXPECT_FALSE(isOpen(windows::kPopCardLayer));
}

TEST_F(BonusGameTest, AWheelWhoseTimeHasPassedMeanwhileStaysAway) {
  offerWheel();
  stage.tap("Turntable_BtnZd");
  spun(150);
  push(mtDeskSITurntableInfo{.ucSpinTotal = 5, .iBetNum = 300, .iLeftTime = 3});
  // The second wheel has 3 seconds and waits behind the first for 4, so it must not be shown once
  // the first has gone.
  stage.seconds(4);
  award(300, 5450);
  stage.seconds(14);
  EXPECT_FALSE(isOpen(windows::kPopTurntable));
}

// The app was left for a moment. On a fast line the server's grant is there within the same frame.
TEST_F(BonusGameTest, GamesComeBackAfterARestore) {
  offerWheel();
  // Called directly, because restore() would run a frame before the new offer arrives. The old
  // wheel has to make way without taking the new one with it.
  room().restoreBehindLoading();
  offerWheel();
  EXPECT_TRUE(isOpen(windows::kPopTurntable));
  restore();

  room().removeLoading();
  offerCards({.ucParam = 1});
  stage.tap("OpenCard_BtnIdx3");
  // The pick under way would close the old board, but the board offered right afterwards must
  // open.
  room().restoreBehindLoading();
  offerCards({.ucParam = 1});
  EXPECT_TRUE(isOpen(windows::kPopOpenCard));
}

TEST_F(BonusGameTest, NobodyWaitsForEverForAnAnswer) {
  // Must be longer than the windows wait for an answer, or the test looks too early.
  constexpr double kPatience = 63;
  offerCards({.ucParam = 1});
  stage.tap("OpenCard_BtnIdx3");
  stage.seconds(kPatience);
  EXPECT_FALSE(isOpen(windows::kPopOpenCard));
  offerWheel();
  stage.tap("Turntable_BtnZd");
  stage.seconds(kPatience);
  EXPECT_FALSE(isOpen(windows::kPopTurntable));
}

TEST_F(BonusGameTest, WhoLeavesIsToldWhatHeCouldDraw) {
  struct Case {
    std::uint32_t gold;
    std::uint8_t caught;
    const char *text, *progress;
  };
  // The missing fish are told first: 10 - 7 = 3. With enough of them the next threshold counts:
  // 10000 - 4000 = 6000. Past the last threshold nothing is missing, and the label shows the true
  // 300000, not cut to 200000.
  for (const Case& c :
       {Case{0, 7, "3 more prize fish, and you draw one of these Bronze prizes.", "7/10"},
        {4000, 10, "Draw before you go! With 6000 more gold you could draw from the Gold prizes.",
         "4000/10000"},
        {300'000, 12, "Your pool has reached the best prizes of all. Draw before you go!",
         "300000/200000"}}) {
    reply(poolOf(c.gold, c.caught));
    room().showLeaveRoom();
    stage.seconds(0.6);
    EXPECT_EQ(text("Text_desc"), c.text);
    EXPECT_EQ(text("AtlasLabel_pool_num"), c.progress);
    stage.tap("Image_awardexit_continue");
    stage.seconds(0.6);
  }

  // The earlier pool must be forgotten first, since a failed answer brings no new one.
  user().setLotteryCfg({});
  reply(mtDeskCRLotteryCfg{.sResult = FAIL_SYSTEM});
  room().removeAllSecondPop(false);
  room().showLeaveRoom();
  EXPECT_TRUE(dialog().starts_with("Do you want to leave the room?")) << "the server has no pool for him";
  room().removeAllSecondPop(false);

  // With a present and a pool both waiting, one question tells of both, and the pool's own window
  // does not come.
  reply(poolOf(300'000, 12));
  user().newJoyDot = true;  // a newcomer's present waits, too
  engine::setVisible(&layout(), "Image_RegAward", true);
  room().showLeaveRoom();
  EXPECT_EQ(dialog(), "Leave without your present?\nDraw from your pool before you go!");
}

// Into the next room, or into a contest.
TEST_F(BonusGameTest, WhoIsLedElsewhereIsToldWhatHeCouldDrawAndCanStay) {
  constexpr int kMultipleOf100 = 23;  // a cannon's level
  // Waits first, as the dialog needs its time to appear. Only the end of the text is compared,
  // because the question before it depends on where he is going.
  const auto isAdvised = [this] {
    stage.seconds(0.6);
    return dialog().ends_with("\nDraw from your pool before you go!");
  };
  const auto answer = [this](const char* button) {
    stage.tap(button);
    stage.seconds(0.6);
  };
  social::addWindows();
  room().getPaoByUserSeat(kBottomLeft)->look.changeGunLevel(kMultipleOf100);
  // Ten fish and 4000 gold: he could draw at once, which is what the advice depends on.
  reply(poolOf(4000, 10));

  room().onSwitchToRoom();
  EXPECT_TRUE(isAdvised());
  // Confirming opens the pool instead of leading him away.
  answer("tips_confirm");
  EXPECT_TRUE(isOpen(windows::kPopAwardPool));
  answer("Image_award_close");

  room().onTouch(*layout().find<engine::Widget>("Image_SwitchToRoom2"), engine::kEnded);
  EXPECT_TRUE(isAdvised());
  answer("tips_cancle");

  EXPECT_TRUE(windows::open(windows::kPopPrix));
  receive(mtPtclGetPrixInfo_resp{.sResult = OK, .ucRoomId = 11, .ucJoinFree = 1, .ucIsOpen = 1});
  answer("Button_freeChallenge");
  EXPECT_TRUE(isAdvised());
  answer("tips_cancle");
  answer("compete_btn_close");

  EXPECT_TRUE(windows::open(windows::kPopTzsInfo));
  for (const std::uint8_t state : {0, 1}) {  // to be joined, and to go on with
    mtChallengeRoom open{.ucRoomId = 49, .ucNumTime = 1, .ucTzsState = state, .puiOpenTime = {2400}};
    open.ucTimesMax = 3;
    // The same room is listed for all four spaces, 14 to 17. Its state decides whether the button
    // to join or the one to continue is tapped.
    for (std::uint8_t space = 14; space <= 17; ++space)
      receive(mtPtclGetChallengeList_resp{.ucSpaceId = space, .ucNumRoom = 1, .kRoom = {open}});
    stage.seconds(0.6);
    answer(state == 0 ? "Image_BtnJoin" : "Image_BtnCotinue");
    EXPECT_TRUE(isAdvised());
    answer("tips_cancle");
  }
  // None of the four ways out has moved him from his room.
  EXPECT_EQ(user().roomId, 1);

  use<FishAlternateMatch>(RoomType::prix);
  go(11);
  login();
  EXPECT_TRUE(AwardPool::awardFishIsClicked()) << "the numbers of the room before";
  // The pool of 4000 belonged to room 1, so the contest room must show no text for it.
  EXPECT_EQ(room().poolText(), "");
}

TEST_F(BonusGameTest, ALevelWithFewPrizesHasNothingInTheOtherPlaces) {
  mtDeskCRLotteryCfg pool = poolOf(0, 10);
  // Only the first two places of the lowest level keep their goods. Both windows have to leave out
  // the empty entries: the pool hides four places, the leaving window lists two.
  for (int i = 2; i < 6; ++i) pool.kItem[0].kGoods[i] = {};
  reply(pool);
  room().showPopAwardPool();
  stage.seconds(0.6);
  const engine::Node& window = *room().find("Image_awardfish_1")->parent();
  for (int i = 1; i <= 6; ++i) EXPECT_EQ(window.child("Node_" + std::to_string(i))->isVisible(), i <= 2) << i;
  stage.tap("Image_award_close");
  stage.seconds(0.6);
  room().showLeaveRoom();
  stage.seconds(0.6);
  EXPECT_EQ(room().find<engine::List>("ListView_goods")->count(), 2);
}

// While the store reviews the game nothing is asked on the way into a room, and the last one's pool is not its own.
TEST_F(BonusGameTest, APoolThatNobodyHasAskedForIsToldBeforeItsWindowOpens) {
  reply(poolOf(4000, 10));
  user().iosReview = 1;
  go(2);
  login();
  // The tap asks the server for the pool. Until the answer is there, the window must stay shut, as
  // it would show nothing true.
  stage.tap("Panel_BtnLottery");
  stage.seconds(0.6);
  EXPECT_EQ(countOf(E_CMD_FL_DESK_LOTTERY_CFG), 1);
  stage.tap("Image_TipsLottery");
  EXPECT_FALSE(isOpen(windows::kPopAwardPool)) << "empty, with a button to draw";
  reply(poolOf(700, 3));
  stage.seconds(0.3);
  EXPECT_EQ(text("NumFish"), "3/10");
  stage.tap("Image_TipsLottery");
  EXPECT_TRUE(isOpen(windows::kPopAwardPool));
}

// At each step the counters show what the server has booked.
TEST_F(RoomWalk, APlayerPlaysAllTheGamesOfTheRoomAndLeaves) {
  // The word said in the chat makes the server grant the game of that name.
  const auto wish = [this](const std::string& what) {
    sea.room()->showPopChat();
    play("wait 1\ntap TextField_chat_input\ntype " + what + "\ntap Image_chat_send\nwait 1");
  };
  const auto expectAgreement = [this](const std::string& when) {
    // Leaves time for answers and counting to end. The goods 1 to 29 are compared in the player's
    // data, but the gold by the label at his own place, so a wrong display is noticed too.
    seconds(12);
    const std::string own =
        "UserInfo_" + std::to_string(sea.room()->seats().onScreen(sea.room()->seats().own()));
    for (int goods = 1; goods < 30; ++goods)
      EXPECT_EQ(UserData::getInstance().getPropNum(goods), book(goods)) << "goods " << goods << " " << when;
    EXPECT_EQ(drive::shownText(own + "/user_gold_num"), std::to_string(book(kGold))) << when;
  };
  play("expect Image_quick_start\nwait 1\nroom 1\nexpect UserInfo_0\nwait 3");

  wish("wheel");
  play("tap Turntable_BtnZd\nwait 9\ntap Turntable_BtnLQ");
  expectAgreement("after the wheel");
  wish("cards");
  seconds(3);
  // The board may end before all nine cards are open; the loop then stops, as there would be no
  // button to tap.
  for (int i = 0; i < 9 && windows::isOpen(windows::kPopOpenCard); ++i) {
    play("tap OpenCard_BtnIdx" + std::to_string(i) + "\nwait 3");
  }
  expectAgreement("after the cards");
  wish("pool");
  sea.room()->showPopAwardPool();
  // The eight seconds let the shuffling pass, during which a tap counts for nothing. 647 is the
  // fourth card: 173 + 3 * 158.
  play("wait 1\ntap Image_btn_award\ntap tips_confirm\nwait 8\ntap 647 325");
  expectAgreement("after the draw");

  sea.room()->showLeaveRoom();
  play("wait 1\ntap Image_awardexit_leave\nexpect Image_quick_start");
}

TEST_F(RoomWalk, AWheelThatIsGrantedAsHeLeavesDoesNotFollowHimIntoTheHall) {
  play("expect Image_quick_start\nwait 1\nroom 1\nexpect UserInfo_0\nwait 3");
  // The wheel is granted just before he leaves. Three seconds later it must not be open, neither
  // over the room nor over the hall.
  desk->with([](peer::Desk& desk) { desk.offerWheel(); });
  game.awaitOthers();
  sea.room()->confirmLeaveRoom();
  seconds(3);
  EXPECT_FALSE(windows::isOpen(windows::kPopTurntable));
  play("expect Image_quick_start");
}
