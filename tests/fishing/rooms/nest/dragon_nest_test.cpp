// A fight in the dragon nest, as the server tells it.
#include "engine/sound.h"
#include "fishing/rooms/nest/fish_alternate_dragon_nest.h"
#include "tests/fishing/rooms/room_test.h"

using engine::Vec2;

namespace {

// The first member of group 1, as group() numbers it: 1 << 16 | 1.
constexpr std::uint32_t kFirst = 0x10001;

// Starts each test in peace, in room 25, with four unhurt fighters at seats 0 to 3; the player
// himself sits at seat 0. The tests then play the server: push() brings its news and reply() its
// answers, and the order of these calls is the order in which the client hears them.
class DragonNestTest : public RoomTest {
 protected:
  static constexpr int kNest = 25, kBlood = 100;
  enum SeaState { kPeace = 1, kStart = 7, kFight = 8, kNextWave = 9, kEnd = 12 };
  // The kinds of harm in the result of an attack; kBleeds also serves as the type of a
  // mtDeskSIDragonDot.
  enum Harm : std::uint8_t { kBleeds = 1, kIsImmune = 2, kGetsBuff = 3 };

  DragonNestTest() {
    use<FishAlternateDragonNest>(RoomType::dragonNest);
    go(kNest);
    login();
    for (const int seat : {0, 1, 2, 3}) push(fighter(seat));
  }

  // The blood travels as the first skill slot, with usValue as the full amount and usCurrent as
  // what is left. The slots after it hold types 2 to 4, which rest 200 tenths, or 20 seconds, and
  // have a strength of 30.
  static mtDeskSIUserInfo fighter(int seat, std::uint16_t blood = kBlood) {
    mtDeskSIUserInfo user = player(seat);
    user.ucSkillUserNum = 4;
    user.kSkillUser[0] = {.ucSkillType = 1, .usValue = kBlood, .usCurrent = blood};
    for (std::uint8_t type = 2; type <= 4; ++type)
      user.kSkillUser[type - 1] = {.ucSkillType = type, .usCdTotal = 200, .usValue = 30};
    return user;
  }
  static mtDeskSIFishCur seaIn(SeaState state) {
    mtDeskSIFishCur sea{};
    sea.ucState = static_cast<std::uint8_t>(state);
    sea.usRefreshNorId = 999;
    return sea;
  }
  // The members get ids from the number of their group in the upper 16 bits and their place,
  // counted from 1, in the lower ones: group(2, 2) holds 0x20001 and 0x20002. Groups with
  // different numbers therefore never share an id.
  static mtDragonFish group(std::uint16_t id, int members) {
    mtDragonFish group{.usDragonId = id, .ucNumTrack = 1, .ucNumSingle = static_cast<std::uint8_t>(members)};
    group.stTrack[0].usTrackId = kStill;
    for (int i = 0; i < members; ++i)
      group.stSingle[i] = {.uiId = std::uint32_t{id} << 16 | static_cast<std::uint32_t>(i + 1),
                           .usFishId = kPlain};
    return group;
  }

  void startFight() { push(mtDeskSIDragonStart{.usFightFrame = 20}); }
  void fight() {  // in the middle of one
    push(seaIn(kFight));
    push(mtDeskSIDragonFishAdd{.kFish = group(1, 2), .sParam = 2});
    stage.frames(5);
  }
  // Comes back after a lost connection: the room begins its restore, the server agrees, and then
  // sea and player are told in either order. The player returns with 40 blood instead of 100, so a
  // test can tell the restored value from the old one.
  void restore(SeaState state, bool peopleFirst) {
    room().restoreBehindLoading();
    reply(mtDeskCRRestore{.sResult = OK});
    if (peopleFirst) push(fighter(0, 40));
    push(seaIn(state));
    if (!peopleFirst) push(fighter(0, 40));
    stage.frames();
  }
  // Answers a shot that need not have been fired in the test, which allows refusals to arrive at
  // awkward moments.
  void refuseShot(std::int16_t result) {
    reply(E_CMD_FL_DESK_BULLET_ADD, mtDeskCRBulletAdd{.sResult = result, .iGold = 5000});
  }

  PaoTai& cannon(int seat = 0) { return *room().getPaoByUserSeat(room().seats().onScreen(seat)); }
  // What the player sees of it: 0 peace, 1 fight, −1 something in between.
  int look() {
    // A set of pictures counts as present when it lies exactly at the origin. If both or neither
    // do, the room is between two looks, and the result is -1.
    const bool peace = room().find("Peace_bottom")->position() == Vec2{},
               fight = room().find("Fight_left")->position() == Vec2{};
    return peace == fight ? -1 : fight;
  }
  bool canShoot() {
    // Takes away what was sent earlier, so that the answer depends on this press alone.
    commands();
    stage.press(Vec2{568, 400});
    stage.seconds(0.6);
    stage.release();
    return !commands<mtDeskCIBulletAdd>().empty();
  }
  // Uses the third skill, healing, as a finger would and returns the commands this has sent. The
  // list is empty when the skill rests or nobody is near the point.
  std::vector<mtDeskCIUserUseSkill> dragHealing(Vec2 to) {
    stage.press("Image_dnskill_2");
    stage.drag(to);
    stage.release();
    return commands<mtDeskCIUserUseSkill>();
  }
  // An attack comes as two messages, the announcement with its target and then the outcome, and
  // they are matched by the attack id. The attacker is always kFirst. Tests with several attacks
  // give each a new id.
  void attack(std::uint32_t target, std::vector<std::pair<Harm, int>> outcome, std::uint16_t id = 1) {
    push(mtDeskSIFishAttack{.uiObjectId = target, .usAttackId = id, .sSkillId = 1, .uiFishId = kFirst});
    mtDeskSIFishAttackResult result{.usAttackId = id};
    for (const auto& [kind, value] : outcome) {
      // Kind and value lie in two parallel arrays, so ucNum may grow only after both have been
      // written.
      result.aucResult[result.ucNum] = kind;
      result.asValue[result.ucNum++] = static_cast<std::int16_t>(value);
    }
    push(result);
  }
};

TEST_F(DragonNestTest, OneFightFromLookToLookAndBack) {
  EXPECT_EQ(look(), 0);
  startFight();
  EXPECT_FALSE(canShoot()) << "until the first dragons come";
  // Long enough for the opening to run through; before that, look() may give -1.
  stage.seconds(12);
  EXPECT_EQ(look(), 1);
  EXPECT_TRUE(cannon().isDragonNest());
  EXPECT_EQ(cannon().health.current(), kBlood);
  push(mtDeskSIDragonFishAdd{.kFish = group(1, 2)});
  EXPECT_TRUE(canShoot());

  push(mtDeskSIDragonOver{.usOverTime = 20});
  // Asks to leave just before the result arrives, which has to close the question again. The
  // second request comes after the result but before its panel, and must not open one either.
  room().showLeaveRoom();
  push(mtDeskSIDragonResult{.ucResultType = 1, .sGoodsNum = 1, .kGoods = {{kGold, 5}}});
  stage.seconds(0.5);
  EXPECT_EQ(dialog(), "") << "nobody leaves with the result unread";
  room().showLeaveRoom();
  stage.seconds(2.5);
  EXPECT_EQ(dialog(), "");
  EXPECT_TRUE(room().find("Panel_DragonRslt"));
  push(mtDeskSIDragonEnd{.usRefreshNorId = 999});
  stage.seconds(6);
  EXPECT_FALSE(room().find("Panel_DragonRslt"));
  EXPECT_EQ(look(), 0);
  EXPECT_FALSE(cannon().isDragonNest());
  EXPECT_TRUE(canShoot());
}

TEST_F(DragonNestTest, WithoutThePicturesOfTheDragonTheRoomIsCalmAtOnce) {
  fight();
  EXPECT_EQ(look(), 1);
  // The change back to peace normally runs through pictures of this sheet. Without them it has
  // nothing to wait for, and must still be finished.
  engine::pictures::removeSheet("nest.plist");
  push(mtDeskSIDragonEnd{.usRefreshNorId = 999});
  stage.seconds(2);
  EXPECT_EQ(look(), 0);
  EXPECT_TRUE(canShoot());
}

// Whatever was under way when the connection broke: the room has the look of the sea, and can be played.
TEST_F(DragonNestTest, AfterARestoreEverythingIsAsTheSeaSays) {
  // Each entry leaves the room at another stage of a fight: untouched, just announced, during the
  // opening, fighting, between two waves, with the end announced, and on the way back to peace.
  const std::vector<std::function<void()>> interrupted{
      [] {},
      [this] { startFight(); },
      [this] { startFight(), stage.seconds(2); },
      [this] { fight(); },
      [this] { fight(), push(mtDeskSIDragonNext{.usFightFrame = 200}), stage.seconds(4); },
      [this] { fight(), push(mtDeskSIDragonOver{.usOverTime = 100}); },
      [this] { fight(), push(mtDeskSIDragonEnd{.usRefreshNorId = 999}), stage.seconds(0.3); },
  };
  for (std::size_t step = 0; step < interrupted.size(); ++step)
    for (const SeaState state : {kFight, kPeace}) {
      SCOPED_TRACE(testing::Message() << "step " << step << ", state " << state);
      // The room is not built anew between the rounds, so each begins with what the last restore
      // has left. The order of people and sea changes with the step.
      interrupted[step]();
      restore(state, step % 2 == 0);
      // Only a moment has passed since the restore, so the look must be set at once and not
      // reached by a slow change.
      EXPECT_EQ(look(), state == kFight);
      EXPECT_EQ(cannon().isDragonNest(), state == kFight);
      EXPECT_EQ(cannon().health.current(), 40);
      EXPECT_EQ(engine::sound::musicFile() == "den_fight_bgm.ogg", state == kFight);
      // Gives timers and movements from before the break the time to do harm, if any of them has
      // survived.
      stage.seconds(1);
      EXPECT_TRUE(canShoot());
      EXPECT_EQ(look(), state == kFight) << "nothing that was interrupted goes on";
    }
}

// Whether the players are told of before the sea or after it.
TEST_F(DragonNestTest, ShieldAndRestingSkillsOutlastARestore) {
  for (const bool peopleFirst : {true, false}) {
    SCOPED_TRACE(peopleFirst);
    // Brings the second pass back to peace, without the shield and the fight of the first.
    restore(kPeace, false);
    mtDeskSIUserInfo me = fighter(0);
    // Slot 1 holds the shield, and a current value above zero has to come back as protection.
    me.kSkillUser[1].usCurrent = 25;
    // Slot 3 holds healing, with 100 tenths or 10 seconds still to rest. It is refused after 1
    // second and ready after 11, although its full rest would be 20.
    me.kSkillUser[3].usCdLeft = 100;
    room().restoreBehindLoading();
    reply(mtDeskCRRestore{.sResult = OK});
    if (peopleFirst) push(me);
    push(seaIn(kFight));
    if (!peopleFirst) push(me);
    stage.seconds(1);
    EXPECT_TRUE(cannon().buffs.isProtect());
    EXPECT_TRUE(dragHealing(cannon().position()).empty());
    stage.seconds(10);
    EXPECT_EQ(dragHealing(cannon().position()).size(), 1u);
  }
}

// He may have taken it, and the server has heard him or not.
TEST_F(DragonNestTest, ARevivalIsOfferedAgainAfterARestoreBetweenTheWavesIfHeStillNeedsIt) {
  // hasTaken says whether he pressed the button before the break, isRevived whether the server
  // gives him blood afterwards. Only the second may decide about a new offer.
  struct Case {
    bool hasTaken, isRevived;
  };
  for (const auto& [hasTaken, isRevived] : {Case{false, false}, {true, false}, {true, true}}) {
    SCOPED_TRACE(testing::Message() << hasTaken << isRevived);
    fight();
    push(fighter(0, 0));
    push(mtDeskSIDragonNext{.usFightFrame = 200, .sWaveArg1 = 10, .sWaveArg2 = 20});
    stage.seconds(5);
    // The button is pressed only in the cases where he has taken the offer; in the others this
    // line does nothing.
    EXPECT_TRUE(!hasTaken || stage.tap("Image_ResetRevive"));
    room().restoreBehindLoading();
    reply(mtDeskCRRestore{.sResult = OK});
    mtDeskSIFishCur pause = seaIn(kNextWave);
    // 120 frames are 6 seconds, so the button is looked for after 2, and after 7 the panel has to
    // be gone.
    pause.usNextStateFrame = 120;
    push(pause);
    push(fighter(0, isRevived ? kBlood : 0));
    stage.seconds(2);
    // An empty problem means that the button can be found and pressed.
    EXPECT_EQ(engine::testing::findTarget("Image_ResetRevive").problem.empty(), !isRevived);
    stage.seconds(5);
    EXPECT_FALSE(room().find("Sprite_NextWave"));
  }
}

// The prices may be told before the sea or after it.
TEST_F(DragonNestTest, ThePanelOfTheNextWaveLeavesTheWayOutFreeUntilTheLastSeconds) {
  // The panel may cover the room for the last 6.5 seconds of a pause, and this is looked up four
  // times a second.
  constexpr double kStep = 0.25, kLasts = 6.5;
  // Someone who saw the wave end, someone who lost the connection after it, and someone who enters
  // the room during the pause.
  enum Player { kIsThere, kComesBack, kIsNew };
  for (const Player who : {kIsThere, kComesBack, kIsNew})
    for (const int pause : {0, 3, 6, 9, 10, 30}) {
      SCOPED_TRACE(testing::Message() << pause << " s, " << who);
      // The server counts 20 frames a second: a pause of 3 seconds is 60 frames.
      const auto frames = static_cast<std::uint16_t>(pause * 20);
      const mtDeskSIDragonNext next{.usFightFrame = frames, .sWaveArg1 = 10, .sWaveArg2 = 20};
      mtDeskSIFishCur sea = seaIn(kNextWave);
      sea.usNextStateFrame = frames;
      if (who == kIsNew) {
        go(kNest);
        // Only the welcome arrives here. Sea, fighter and prices follow below, so the newcomer
        // learns of the pause from the sea before he knows what a revival costs.
        receive(welcome());
      } else {
        fight();
        push(fighter(0, 0));
        push(next);
      }
      if (who == kComesBack) {
        room().restoreBehindLoading();
        reply(mtDeskCRRestore{.sResult = OK});
      }
      if (who != kIsThere) {
        push(sea);
        push(fighter(0, 0));
      }
      if (who == kIsNew) push(next);
      double covered = 0;
      bool isOffered = false;
      for (double time = 0; time < pause; time += kStep) {
        stage.seconds(kStep);
        if (room().find("Sprite_NextWave")) covered += kStep;
        isOffered |= engine::testing::findTarget("Image_ResetRevive").problem.empty();
      }
      // Short pauses are covered from end to end, longer ones only at their close: of 30 seconds
      // about 23.5 stay free. The tolerance allows for the steps and for the panel's coming and
      // going.
      EXPECT_NEAR(covered, std::min<double>(pause, kLasts), 0.8);
      // With no pause at all the loop does not run, and there is nothing to offer.
      EXPECT_EQ(isOffered, pause > 0);
      stage.seconds(0.5);
      EXPECT_FALSE(room().find("Sprite_NextWave"));
    }
}

TEST_F(DragonNestTest, WhoReadsOrWritesInAWindowKeepsItWhileThePanelsOfAFightComeBehindIt) {
  fight();
  push(fighter(0, 0));
  const auto window = std::make_shared<engine::Node>();
  room().showPop(window);
  push(mtDeskSIDragonNext{.usFightFrame = 200, .sWaveArg1 = 10, .sWaveArg2 = 20});
  stage.seconds(5);
  EXPECT_TRUE(window->isVisible());
  window->removeSelf();
  // The panel has been waiting behind the window, so its button works as soon as the window is
  // gone.
  EXPECT_TRUE(stage.tap("Image_ResetRevive"));
  room().showPop(window);
  push(mtDeskSIDragonResult{.ucResultType = 1});
  stage.seconds(3);
  EXPECT_TRUE(room().find("Panel_DragonRslt") && window->isVisible());
}

// Not with the news of the end, when dragons may be left.
TEST_F(DragonNestTest, NobodyPaysForShotsIntoEmptyWaterAfterTheLastDragon) {
  fight();
  push(mtDeskSIDragonOver{.usOverTime = 200});
  // This finger stays down until the release below, across the moment when the shots have to stop.
  stage.press(Vec2{568, 400});
  stage.seconds(2);
  EXPECT_FALSE(commands<mtDeskCIBulletAdd>().empty());
  stage.seconds(2.5);  // the dark layer has come
  commands();
  // Moving a finger that already lies on the screen must not start the shooting again.
  stage.drag(Vec2{600, 420});
  stage.seconds(1);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
  stage.release();

  fight();
  push(fighter(0, 0));
  EXPECT_TRUE(room().find("destroyed"));
  push(mtDeskSIDragonResult{});
  EXPECT_FALSE(room().find("destroyed")) << "also when nobody has announced the end";
}

TEST_F(DragonNestTest, TheResultEndsAllShotsUntilThereAreFishAgain) {
  // The second pass loses the connection while the result is known, and comes back into the state
  // after the fight. The ban on shots must outlast that as well.
  for (const bool isAway : {false, true}) {
    SCOPED_TRACE(isAway);
    fight();
    stage.press(Vec2{568, 400});
    stage.seconds(0.5);
    EXPECT_FALSE(commands<mtDeskCIBulletAdd>().empty());
    push(mtDeskSIDragonResult{.ucResultType = 1});
    stage.drag(Vec2{600, 420});
    stage.seconds(0.5);
    EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
    stage.release();
    EXPECT_FALSE(canShoot()) << "nor does a new finger pay";
    if (isAway) restore(kEnd, true);
    stage.seconds(8);
    EXPECT_FALSE(room().find("Panel_DragonRslt"));
    // The panel has gone by itself, but that does not open the water; only the end of the fight,
    // with its new fish, does.
    EXPECT_FALSE(canShoot());
    push(mtDeskSIDragonEnd{.usRefreshNorId = 999});
    stage.seconds(3);
    EXPECT_TRUE(canShoot());
  }
}

TEST_F(DragonNestTest, WhoHasLostShootsInPeaceAlsoWhenTheResultComesAfterTheEnd) {
  fight();
  push(mtDeskSIDragonEnd{.usRefreshNorId = 999});
  stage.seconds(3);
  // A result forbids shots until the end of the fight. Here the end has already passed, so a ban
  // set now would have nothing to lift it.
  push(mtDeskSIDragonResult{});
  stage.seconds(9);
  EXPECT_TRUE(canShoot());
}

// The server's clock may be a little ahead of the client's.
TEST_F(DragonNestTest, DragonsThatComeBeforeTheFightHasBegunHereStay) {
  startFight();
  // The fight begins after 20 frames, or 1 second. At 0.8 seconds the client has counted 16 of
  // them, so the dragons arrive before its own beginning, which must not sweep them away.
  stage.seconds(0.8);
  push(mtDeskSIDragonFishAdd{.usBornFrame = 21, .kFish = group(1, 2)});
  stage.seconds(1);
  EXPECT_EQ(fishLayer().getFishNum(), 2);
  push(mtDeskSIDragonNext{.usFightFrame = 20});
  stage.seconds(0.8);
  push(mtDeskSIDragonFishAdd{.usBornFrame = 21, .kFish = group(2, 2)});
  stage.seconds(1);
  // Two and not four: the first group has gone with its wave, and the second has stayed although
  // it came early.
  EXPECT_EQ(fishLayer().getFishNum(), 2);
}

TEST_F(DragonNestTest, NoFightBeginsFrozen) {
  // A neighbour's freeze is in force when the fight is announced, and the fight has to end it.
  push(mtDeskSIFishSkill{.ucSeatId = 1, .usSkillId = E_SKILL_FREEZE, .usLastTime = 10});
  startFight();
  stage.seconds(1.5);
  push(mtDeskSIDragonFishAdd{.usBornFrame = 31, .kFish = group(1, 2)});
  stage.seconds(0.5);
  EXPECT_EQ(fishLayer().getFishNum(), 2);
}

TEST_F(DragonNestTest, WhoComesBeforeTheDragonsSeesWhatHeIsWaitingFor) {
  for (const SeaState state : {kStart, kNextWave}) {
    SCOPED_TRACE(state);
    room().restoreBehindLoading();
    reply(mtDeskCRRestore{.sResult = OK});
    mtDeskSIFishCur sea = seaIn(state);
    // 300 frames are 15 seconds. After 5 there is only the description, after 11 the timer shows
    // the remaining 4, and after 16 both are gone.
    sea.usNextStateFrame = 300;
    push(sea);
    push(fighter(0, 40));
    stage.seconds(5);
    EXPECT_TRUE(room().find("description")->isVisible());
    EXPECT_FALSE(room().find("Sprite_NextWave"));
    stage.seconds(6);
    EXPECT_EQ(text("AtlasLabel_NextWaveTimer"), "4");
    EXPECT_FALSE(room().find("Node_Bottom")->isVisible()) << "nobody knows what it costs";
    stage.seconds(5);
    EXPECT_FALSE(room().find("Sprite_NextWave") || room().find("description"));
  }
}

// A player reads why he has won nothing, but nothing that his score or his prizes belie.
TEST_F(DragonNestTest, TheResultSaysNothingThatIsNotSo) {
  struct Case {
    bool isWon, hasGoods;
    int score;
    bool onlyVictory, catchSome;
  };
  // A defeat without goods or points is explained by the rule that only victory pays, and a
  // victory without them by the advice to catch something. With goods or points neither text
  // appears.
  for (const Case& one : {Case{false, false, 0, true, false},
                          {false, true, 9, false, false},
                          {true, false, 0, false, true},
                          {true, false, 9, false, false}}) {
    // Puts the room back into a fight, since the result of the case before has ended the last one.
    push(seaIn(kFight));
    push(mtDeskSIDragonResult{.ucResultType = one.isWon,
                              .iScoreBoss = one.score,
                              .sGoodsNum = one.hasGoods,
                              .kGoods = {{kGold, 5}}});
    stage.seconds(3);
    EXPECT_EQ(room().find("only_victory")->isShown(), one.onlyVictory);
    EXPECT_EQ(room().find("no_chests")->isShown(), one.catchSome);
    // Lets the panel go before the next case looks for its texts.
    stage.seconds(6);
  }
}

// Such a panel would offer a revival, or a result, to who fishes in peace.
TEST_F(DragonNestTest, NoPanelOfTheFightComesAfterItsEnd) {
  fight();
  push(mtDeskSIDragonNext{.usFightFrame = 200});
  push(mtDeskSIDragonResult{.ucResultType = 1});
  push(mtDeskSIDragonEnd{.usRefreshNorId = 999});
  for (int i = 0; i < 50; ++i) {
    stage.seconds(0.1);
    // A panel may still stand while the look is changing; it is wrong only once there is peace.
    EXPECT_FALSE(look() == 0 && (room().find("Panel_DragonRslt") || room().find("Sprite_NextWave"))) << i;
  }
}

// As on a device that has fallen behind: all of it arrives at once.
TEST_F(DragonNestTest, NoNextWaveIsAnnouncedBesideTheEnd) {
  fight();
  // The wave begins after 10 seconds and its panel covers about the last 6.5. At 0 seconds it has
  // yet to come, while at 4 it is already there and has to be removed.
  for (const double seconds : {0.0, 4.0}) {
    push(mtDeskSIDragonNext{.usFightFrame = 200});
    stage.seconds(seconds);
    push(mtDeskSIDragonOver{.usOverTime = 120});
    for (int i = 0; i < 40; ++i) {
      stage.seconds(0.1);
      EXPECT_FALSE(room().find("Sprite_NextWave")) << seconds << ", " << i;
    }
  }
}

TEST_F(DragonNestTest, AttacksHurtThoseWhomTheyMeet) {
  fight();
  // Only seat 2 is meant: 100 - 10 = 90, and its neighbours keep their 100.
  attack(2, {{kBleeds, 10}, {kGetsBuff, CannonBuffs::kStone}});
  EXPECT_EQ(cannon(2).health.current(), 90);
  EXPECT_TRUE(cannon(2).buffs.isStone());
  EXPECT_EQ(cannon(1).health.current(), 100);
  // Counts on from what each cannon has left: 90 - 5 = 85 at seat 2 and 100 - 5 = 95 at seat 3.
  attack(fight::kAllPlayers, {{kBleeds, 5}}, 2);
  EXPECT_EQ(cannon(2).health.current(), 85);
  EXPECT_EQ(cannon(3).health.current(), 95);
  attack(fight::kNobody, {{kBleeds, 5}}, 3);
  // No attack with the id 77 was announced, so its 50 points belong to nobody. The next message
  // names seat 4, and the seats end at 3.
  push(mtDeskSIFishAttackResult{.ucNum = 1, .usAttackId = 77, .aucResult = {kBleeds}, .asValue = {50}});
  push(mtDeskSIDragonDot{.ucDotType = kBleeds, .sValue = 50, .ucSeatId = 4});
  EXPECT_EQ(cannon(3).health.current(), 95) << "never announced, or nobody's";

  attack(0, {{kGetsBuff, CannonBuffs::kSilence}}, 4);
  EXPECT_TRUE(cannon().buffs.isSilent());
  EXPECT_FALSE(canShoot());
  fishLayer().getFishObject(kFirst)->disappear();
  stage.frames(2);
  EXPECT_FALSE(cannon().buffs.isSilent()) << "whoever silences a cannon holds it as long as he lives";
  // The attacker is gone by now, so nobody could end this silence; it must not begin.
  attack(0, {{kGetsBuff, CannonBuffs::kSilence}}, 5);
  EXPECT_FALSE(cannon().buffs.isSilent());
}

TEST_F(DragonNestTest, WhoComesInTheMiddleSeesAllGroups) {
  push(seaIn(kFight));
  // One message holds 10 groups, so 14 need two. usParam1 carries the total and usParam2 how many
  // have come before.
  mtDeskSIGroupCur groups{.ucGroupNum = 10, .usParam1 = 14};
  for (std::uint16_t i = 0; i < 10; ++i) groups.kGroup[i] = group(static_cast<std::uint16_t>(i + 1), 1);
  push(groups);
  groups.ucGroupNum = 4;
  groups.usParam2 = 10;
  for (std::uint16_t i = 0; i < 4; ++i) groups.kGroup[i] = group(static_cast<std::uint16_t>(i + 11), 1);
  push(groups);
  EXPECT_EQ(fishLayer().getFishNum(), 14);
}

TEST_F(DragonNestTest, ABrokenShieldPaysItsBreaker) {
  fight();
  // The gold is owned at once, 5000 + 70 = 5070, while the number on the screen may follow later.
  push(mtDeskSIShieldBroken{.sShieldNum = 1, .uiFishID = kFirst, .uiGold = 70});
  EXPECT_EQ(ownedGold(), 5070);
  push(mtDeskSIShieldBroken{.sShieldNum = 1, .uiFishID = 9, .uiGold = 30});  // the fish is gone here
  EXPECT_EQ(ownedGold(), 5100);
  stage.seconds(5);
  EXPECT_EQ(text("UserInfo_0/user_gold_num"), "5100");
  // Nobody sits at seat 9, so this gold must not fall to the player.
  push(mtDeskSIShieldBroken{.ucSeatId = 9, .uiFishID = 9, .uiGold = 30});
  EXPECT_EQ(ownedGold(), 5100);
}

TEST_F(DragonNestTest, ASkillIsDraggedOntoSomebodyAndThenAllThreeRest) {
  fight();
  EXPECT_TRUE(dragHealing({700, 300}).empty()) << "nobody is there";
  // About 32 points beside the cannon: the finger need not meet it exactly.
  const auto used = dragHealing(cannon(1).position() + Vec2{10, 30});
  ASSERT_EQ(used.size(), 1u);
  EXPECT_EQ(used[0].sSkillId, E_SKILL_HEAL);
  EXPECT_EQ(used[0].iDestObjId, 1);
  EXPECT_TRUE(dragHealing(cannon(1).position()).empty()) << "the server has not answered";

  // 100 - 50 = 50, and healing gives back the 30 of its slot, which makes 80.
  push(mtDeskSIDragonDot{.ucDotType = kBleeds, .sValue = 50, .ucSeatId = 1});
  push(mtDeskSIUserUseSkill{.sSkillId = E_SKILL_HEAL, .iDestObjId = 1});
  EXPECT_EQ(cannon(1).health.current(), 80);
  for (const char* each : {"Image_dnskill_0", "Image_dnskill_1", "Image_dnskill_2"})
    EXPECT_FALSE(room().find(std::string(each) + "/Node_cd")->children().empty()) << each;
  // The rest lasts 20 seconds from the server's answer.
  stage.seconds(21);
  EXPECT_EQ(dragHealing(cannon(1).position()).size(), 1u);
  push(mtDeskSIUserUseSkill{.sSkillId = E_SKILL_HEAL, .iDestObjId = 1});
  push(mtDeskSIDragonNext{.usFightFrame = 1});
  EXPECT_TRUE(room().find("Image_dnskill_2/Node_cd")->children().empty()) << "a new wave, a new chance";
  // The wave begins after a single frame, and this second carries the test past it.
  stage.seconds(1);
  // This use gets no answer but the refusal below. The one after it gets none at all, and the
  // skill has to free itself within 16 seconds.
  EXPECT_EQ(dragHealing(cannon(1).position()).size(), 1u);
  reply(mtDeskCRUserUseSkill{.sResult = FAIL_SHOOT_DISABLE, .sSkillId = E_SKILL_HEAL});
  EXPECT_EQ(dragHealing(cannon(1).position()).size(), 1u) << "a refusal gives it back";
  stage.seconds(16);
  EXPECT_EQ(dragHealing(cannon(1).position()).size(), 1u) << "and so does an answer that never comes";
}

TEST_F(DragonNestTest, ADeadCannonIsRevivedBetweenTheWaves) {
  fight();
  push(fighter(0, 0));
  EXPECT_TRUE(cannon().health.isDead());
  EXPECT_TRUE(room().find("destroyed"));
  EXPECT_FALSE(canShoot());
  push(mtDeskSIDragonNext{.usFightFrame = 200, .sWaveArg1 = 10, .sWaveArg2 = 20});
  stage.seconds(5);
  // The price is the second argument of the wave, 20 diamonds.
  EXPECT_EQ(text("AtlasLabel_DiamondNum"), "20");
  stage.tap("Image_ResetRevive");
  const auto bought = commands<mtDeskCIDragonSupply>();
  ASSERT_EQ(bought.size(), 1u);
  EXPECT_EQ(bought[0].ucSupplyId, 1);
  const int asked = requests(mtPtclGetPackage_body::kId);
  // The client's count of diamonds was evidently wrong, so it has to ask the server for the true
  // one.
  reply(mtDeskCRDragonSupply{.ucSupplyId = 1, .sResult = FAIL_DIAMOND_NOT_ENOUGH});
  EXPECT_EQ(requests(mtPtclGetPackage_body::kId), asked + 1) << "what has he, then?";
  // The server's news of the purchase revives the cannon, not the tap: full blood, and 100 - 20 =
  // 80 diamonds.
  push(mtDeskCIDragonSupply{.ucSupplyId = 1, .sCostDiamond = 20});
  EXPECT_FALSE(cannon().health.isDead());
  EXPECT_EQ(cannon().health.current(), kBlood);
  EXPECT_EQ(user().getPropNum(kDiamond), 80u);
  push(mtDeskSIDragonFishAdd{.kFish = group(2, 2)});
  EXPECT_FALSE(room().find("destroyed"));

  push(fighter(0, 0));
  EXPECT_TRUE(room().find("destroyed"));
  room().restoreBehindLoading();
  reply(mtDeskCRRestore{.sResult = OK});
  push(seaIn(kFight));
  push(fighter(0, 0));
  EXPECT_FALSE(room().find("destroyed")) << "the dragons have gone meanwhile, and no other wave may follow";
}

// Nothing else may say so.
TEST_F(DragonNestTest, ARefusedShotTellsWhoHasNoLifeLeftThatHisCannonIsDestroyed) {
  fight();
  refuseShot(FAIL_SHOOT_DISABLE);
  EXPECT_FALSE(cannon().health.isDead());
  // The blood is now 0 by the client's count, yet the cannon goes on shooting, because only the
  // server decides about its death.
  push(mtDeskSIDragonDot{.ucDotType = kBleeds, .sValue = kBlood});
  EXPECT_TRUE(canShoot());
  refuseShot(FAIL_GOLD_NOT_ENOUGH);
  EXPECT_FALSE(cannon().health.isDead());
  attack(0, {{kGetsBuff, CannonBuffs::kSilence}});
  refuseShot(FAIL_SHOOT_DISABLE);
  EXPECT_FALSE(cannon().health.isDead()) << "it was on its way when the spell came";
  cannon().buffs.removeSilentBuff();
  // Now everything agrees: no blood left, no silence that would explain the refusal, and the right
  // reason. Missing any one of these, the refusals above changed nothing.
  refuseShot(FAIL_SHOOT_DISABLE);
  EXPECT_TRUE(cannon().health.isDead());
  EXPECT_TRUE(room().find("destroyed"));
  EXPECT_FALSE(canShoot());

  // 600 frames are 30 seconds, and the panel with its revival comes about 6.5 before the end, near
  // 23.5. The picture therefore still stands at 20 seconds and has gone at 25.
  push(mtDeskSIDragonNext{.usFightFrame = 600, .sWaveArg1 = 10, .sWaveArg2 = 20});
  stage.seconds(20);
  EXPECT_TRUE(room().find("destroyed")) << "until he can revive it";
  stage.seconds(5);
  EXPECT_FALSE(room().find("destroyed"));
  EXPECT_TRUE(stage.tap("Image_ResetRevive"));
  push(mtDeskCIDragonSupply{.ucSupplyId = 1, .sCostDiamond = 20});
  refuseShot(FAIL_SHOOT_DISABLE);
  EXPECT_FALSE(cannon().health.isDead()) << "it was fired before";
  push(mtDeskSIDragonFishAdd{.kFish = group(2, 2)});
  EXPECT_TRUE(canShoot());
}

}  // namespace
