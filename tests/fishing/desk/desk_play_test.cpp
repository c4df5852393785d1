// What the desk does for its player, and what each thing does to his book.
#include <map>
#include <string>

#include "core/field_text.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/skill_ids.h"
#include "tests/fishing/desk/desk_test.h"

using testing::Contains;
using testing::Not;

// Plays short scenes at a fishing desk and holds what the desk says against what stands in the
// player's book. A scene opens a desk, sends the records of his client and, where chance must not
// decide, forces the catch before the hit is reported. The messages pile up in said, where last()
// and commands() look them up. The amounts are read from world, which outlives the desk and so
// carries gold, goods and cannons from one open() to the next.
TEST_F(DeskTest, WhoHasMoreGoldThanAClientKnowsPaysForAShotWhatItCosts) {
  constexpr std::uint32_t kMuch = 4'000'000'000;
  // 4,000,000,000 fits the unsigned book but not a signed 32-bit field, so the message shows the
  // greatest int while the book is charged exactly. The book is read directly because gold() would
  // cast it to int.
  world.goods[kGold] = kMuch;
  open();
  shoot(1);
  const auto shot = last(E_CMD_FL_DESK_BULLET_ADD).kCIBulletAdd;
  EXPECT_EQ(shot.iGold, 2'147'483'647);
  EXPECT_EQ(world.goods[kGold], kMuch - tables->multiple(desk->player(own()).gunLevel));
}

TEST_F(DeskTest, AShotCostsAndItsCatchPaysOnce) {
  open();
  const std::uint32_t turtle = desk->sendFish(12);
  const int before = gold();
  // The price is read from the book before the hit is reported, so that cost and winnings can be
  // told apart.
  shoot(7);
  EXPECT_EQ(gold(), before - 10);
  EXPECT_EQ(last(E_CMD_FL_DESK_BULLET_ADD).kCIBulletAdd.iGold, gold());
  desk->forceCatch();
  // 999 << 16 is the number of no fish in the sea. It must neither count as killed nor spoil the
  // hit on the turtle beside it.
  report(7, {turtle, 999u << 16});
  const mtDeskSIFishing caught = last(E_CMD_FL_DESK_FISHING).kSIFishing;
  ASSERT_EQ(caught.ucNumKilled, 1);
  EXPECT_EQ(caught.puiIdKilled[0], turtle);
  EXPECT_EQ(caught.puiGold[0][0], 200u);  // 20 times the shot
  EXPECT_EQ(gold(), before - 10 + 200);

  report(7, {turtle});  // again
  shoot(8);
  // Without the forced catch a miss could be mere luck. With it, only the turtle's being dead
  // explains that nothing is killed.
  desk->forceCatch();
  report(8, {turtle});  // dead
  // Two shots at 10 each and a single prize of 200, so neither the second report of bullet 7 nor
  // bullet 8 has paid anything.
  EXPECT_EQ(gold(), before - 20 + 200);
  EXPECT_EQ(last(E_CMD_FL_DESK_FISHING).kSIFishing.ucNumKilled, 0);
}

TEST_F(DeskTest, EachNewLevelIsToldAndBringsAGiftUpToTheLast) {
  constexpr int kFirst = 5, kLast = 50;
  open();
  const struct {
    int experience, level;
  } steps[] = {{699, kFirst}, {801, 7}, {1'000'000, kLast}, {1'000'000, kLast}};
  for (const auto& [experience, level] : steps) {
    desk->learn(experience);
    EXPECT_EQ(world.level, level);
    // Both counts run from the start of the scene, as said is not cleared: 7 - 5 = 2 gifts and
    // messages after the second step, 50 - 5 = 45 after the third and still 45 after the fourth.
    EXPECT_EQ(static_cast<int>(world.unopened), level - kFirst);
    EXPECT_EQ(std::ranges::count(commands(), E_CMD_FL_DESK_USER_LEVELUP), level - kFirst);
  }
  EXPECT_EQ(last(E_CMD_FL_DESK_USER_LEVELUP).kSIUserLevelup.usUserLevel, kLast);
}

TEST_F(DeskTest, ShotsPayBackNearlyWhatTheyCost) {
  open();
  constexpr int kShots = 10'000;
  world.goods[kGold] = 1'000'000;
  std::uint32_t small = 0, large = 0;
  for (int i = 0; i < kShots; ++i) {
    // A caught fish is replaced before the next shot, so every shot has two living fish to hit.
    // Both numbers start at 0, which stands for no fish yet.
    if (!desk->sea().find(small)) small = desk->sendFish(1);
    if (!desk->sea().find(large)) large = desk->sendFish(3);
    // Bullet numbers run from 1 to 255 and begin again at 1 (i = 254 gives 255, i = 255 gives 1),
    // so 0 is never used.
    const auto id = static_cast<std::uint8_t>(1 + i % 255);
    shoot(id);
    report(id, {small, large});
    // Nothing here reads the messages, and those of 10,000 shots would only pile up.
    said.clear();
  }
  // 10,000 shots at 10 cost 100,000. The expected loss is 4,000, give or take 4,000, so the player
  // gets back between 92 and 100 percent. The fixed seed of the quiet plan makes the run
  // repeatable.
  EXPECT_NEAR(gold() - 1'000'000, -0.04 * kShots * 10, 0.04 * kShots * 10);
}

TEST_F(DeskTest, RefusesWhatThePlayerCannotPay) {
  open();
  // One less than the 10 that a shot costs.
  world.goods[kGold] = 9;
  shoot(1);
  EXPECT_EQ(last(E_CMD_FL_DESK_BULLET_ADD, kReply).kCRBulletAdd.sResult, FAIL_GOLD_NOT_ENOUGH);
  EXPECT_EQ(gold(), 9);
  // With neither diamonds nor goods 3 the same skill is refused in two ways: for the goods when he
  // wants to use it, for the diamonds when he wants to buy it.
  world.goods[kDiamond] = 0;
  world.goods[3] = 0;
  send(mtDeskCIFishSkill{.usSkillId = 1});
  EXPECT_EQ(last(E_CMD_FL_DESK_SKILL, kReply).kCRFishSkill.sResult, FAIL_GOODS_NOT_ENOUGH);
  send(mtDeskCIFishSkill{.usSkillId = 1, .ucIsBuy = 1});
  EXPECT_EQ(last(E_CMD_FL_DESK_SKILL, kReply).kCRFishSkill.sResult, FAIL_DIAMOND_NOT_ENOUGH);
  const auto next = static_cast<std::uint8_t>(world.gunLevel + 1);
  send(mtDeskCIGunLevelup{.ucDestGunLevel = next});
  EXPECT_EQ(last(E_CMD_FL_DESK_GUN_LEVELUP, kReply).kCRGunLevelup.sResult, FAIL_DIAMOND_NOT_ENOUGH);
  // A refusal goes out as a reply only. A push would announce a skill that was never used.
  EXPECT_THAT(commands(), Not(Contains(int{E_CMD_FL_DESK_SKILL})));
}

TEST_F(DeskTest, ATorpedoThatIsLostOnItsWayComesBack) {
  open();
  constexpr int kBronze = 14, kItem = 18;
  const std::uint32_t before = world.goods[kItem];
  send(mtDeskCIFishSkill{.usSkillId = kBronze});
  // The torpedo is paid for when it is armed, not when it is fired, which is why a lost one has to
  // be given back later.
  EXPECT_EQ(world.goods[kItem], before - 1);
  // Fish 1 is no target for it. The refusal leaves the torpedo armed, so the lock on fish 310 and
  // the shot can follow without a second payment.
  send(mtDeskCIFishLock{.usSkillId = kBronze, .uiFishID = desk->sendFish(1)});
  EXPECT_EQ(last(E_CMD_FL_DESK_FISH_LOCK, kReply).kCRFishLock.sResult, FAIL_LOCK_DISABLE);
  send(mtDeskCIFishLock{.usSkillId = kBronze, .uiFishID = desk->sendFish(310)});
  send(mtDeskCIBulletAdd{.ucBulletId = 1, .usSkillId = kBronze});
  EXPECT_EQ(last(E_CMD_FL_DESK_BULLET_ADD).kCIBulletAdd.usSkillId, kBronze);
  send(E_CMD_FL_DESK_RESTORE);  // the connection was lost
  // The state sent after a lost connection has to name the skill of the flying bullet, or the
  // client would take the torpedo for a common shot.
  EXPECT_EQ(last(E_CMD_FL_DESK_BULLET_CUR).kSIBulletCur.kBulletInfo[0].ucSkillId, kBronze);
  EXPECT_EQ(world.goods[kItem], before - 1);
  // A report without fish ends the bullet with no hit, and the torpedo goes back into the book.
  // The second report finds no such bullet and must not give back another.
  report(1, {});
  EXPECT_EQ(world.goods[kItem], before);
  report(1, {});
  EXPECT_EQ(world.goods[kItem], before);
}

TEST_F(DeskTest, ReliefComesAfterAWait) {
  open();
  // Kind 0 asks how long he has to wait, kind 1 claims the gold.
  const auto ask = [this](std::uint8_t kind) {
    send(mtDeskCIGiveGold{.ucGiveType = kind});
    return last(E_CMD_FL_DESK_GIVE_GOLD, kReply).kCRGiveGold;
  };
  EXPECT_EQ(ask(0).sResult, FAIL_GOLD_TOO_MUCH);
  world.goods[kGold] = 0;
  // The first question without gold starts the wait of 10 seconds. A claim before its end is
  // refused, and one after it brings 2000.
  EXPECT_EQ(ask(0).usLeftTime, 10);
  EXPECT_EQ(ask(1).sResult, FAIL_GIVE_GOLD_CD);
  desk->advance(10);
  EXPECT_EQ(ask(0).usLeftTime, 0);
  EXPECT_EQ(ask(1).uiGiveGold, 2000u);
  EXPECT_EQ(gold(), 2000);
  EXPECT_EQ(world.reliefClaimsLeft, 2);
}

TEST_F(DeskTest, ThePlayerComesBackWithTheCannonThatHeHasChosen) {
  open();
  for (const std::uint8_t skin : {12, 2, 3})  // he has no third one
    send(mtDeskCIGunSwitch{.ucSeatId = own(), .ucDestGunLevel = 5, .ucDestGunId = skin});
  // A new desk knows the choice only from world.guns, so this shows that it was kept there. The
  // refused wish for 3 makes the desk name the cannon he really holds.
  open();
  send(mtDeskCIGunSwitch{.ucSeatId = own(), .ucDestGunLevel = 5, .ucDestGunId = 3});
  EXPECT_EQ(last(E_CMD_FL_DESK_GUN_SWITCH, kReply).kCRGunSwitch.ucCurGunId, 2);
  // The latest choice stands first: 12 went to the front, then 2 went before it. The refused 3 has
  // left no trace.
  EXPECT_EQ(world.guns, (std::vector{2, 12, 1, 11, 13, 14}));
}

TEST_F(DeskTest, TheWinnerOfATaskGetsItsRewards) {
  open();
  const int before = gold();
  desk->startTask();
  const mtDeskSITaskInfo task = last(E_CMD_FL_DESK_TASK_INFO).kSITaskInfo;
  std::vector<std::uint32_t> wanted;
  // A task asks for several kinds of fish, with a number of each, so one is sent for every single
  // catch that it wants.
  for (const mtTaskItem& item : task.kTask)
    for (int i = 0; i < item.Total; ++i) wanted.push_back(desk->sendFish(item.FishId));
  shoot(1);
  // One forced shot takes them all, so the whole task is done within a single report.
  desk->forceCatch();
  report(1, wanted);
  EXPECT_EQ(last(E_CMD_FL_DESK_TASK_RESULT).kSITaskResult.SeatId, own());
  int paid = 0;
  const mtDeskSIFishing caught = last(E_CMD_FL_DESK_FISHING).kSIFishing;
  for (int i = 0; i < caught.ucNumKilled; ++i) paid += static_cast<int>(caught.puiGold[0][i]);
  // The shot costs 10, each fish pays its own gold, and the reward of the task comes on top.
  EXPECT_EQ(gold(), before - 10 + paid + static_cast<int>(task.kRewards[0].uiNum));
}

TEST_F(DeskTest, ALampsFishAppearsWhereEverybodySeesIt) {
  open();
  send(mtDeskCIFishSkill{.ucSeatId = own(), .usSkillId = E_SKILL_ALADIN});
  const mtDeskSIFishAdd lamp = last(E_CMD_FL_DESK_FISH_ADD).kSIFishAdd;
  ASSERT_EQ(lamp.ucIsAladinFish, 1);
  // Just past the delay that the message itself names. The fish has to be in sight by then, not
  // merely in the sea.
  desk->advance(lamp.ucDelayTime + 0.1);
  EXPECT_TRUE(desk->sea().isSeen(*desk->sea().find(std::uint32_t{lamp.kFishInfo.usId} << 16)));
}

TEST_F(DeskTest, SomeFishBringWhatTheyPromise) {
  constexpr int kMapPiece = 28;
  open();
  // A fish with goods pays them into the book. One with goods 0 starts a game instead, and then
  // only game is looked at.
  const struct {
    int fish, goods;
    mteCmdDeskId game;
  } cases[] = {{kJadeTurtle, kTicket, {}},
               {kMapWhale, kMapPiece, {}},
               {kGoldenWhale, kDiamond, {}},
               {kCardFish, 0, E_CMD_FL_DESK_OPEN_CARD_INFO},
               {kWheelFish, 0, E_CMD_FL_DESK_TURNTABLE_INFO}};
  std::uint8_t bullet = 0;
  for (const auto& [fish, goods, game] : cases) {
    SCOPED_TRACE(fish);
    // Copied before the shot, as the gold branch below compares across both the shot and the
    // catch.
    const auto before = world.goods;
    shoot(++bullet);
    desk->forceCatch();
    report(bullet, {desk->sendFish(fish)});
    const mtDeskSIFishing caught = last(E_CMD_FL_DESK_FISHING).kSIFishing;
    ASSERT_EQ(caught.ucNumKilled, 1);
    if (goods) {
      EXPECT_EQ(caught.kRewards[0].usType, goods);
      EXPECT_EQ(world.goods[static_cast<std::size_t>(goods)],
                before[static_cast<std::size_t>(goods)] + caught.kRewards[0].usNum);
    } else {
      EXPECT_THAT(commands(), Contains(game));
      // Less gold than before means that the shot was paid and the fish itself brought none.
      EXPECT_LT(world.goods[kGold], before[kGold]) << "the gold comes from the game";
    }
  }
}

TEST_F(DeskTest, BringsEachGameOnceADayToWhoWishesForIt) {
  const auto wish = [this](const char* word) {
    mtDeskCIChat line{};
    putText(line.szMsg, word);
    // Cleared so that the count below sees the games begun by this wish alone.
    said.clear();
    send(line);
  };
  const struct {
    const char* word;
    peer::Presents peer::World::* had;
    // The pool opens with a reply, the other two with a push, so each wish names the channel to
    // search.
    int channel;
    mteCmdDeskId begins;
  } kWishes[] = {{"cards", &peer::World::cardsWish, kPush, E_CMD_FL_DESK_OPEN_CARD_INFO},
                 {"wheel", &peer::World::wheelWish, kPush, E_CMD_FL_DESK_TURNTABLE_INFO},
                 {"pool", &peer::World::poolWish, kReply, E_CMD_FL_DESK_LOTTERY_CFG}};
  for (const auto& [word, had, channel, begins] : kWishes) {
    SCOPED_TRACE(word);
    for (const bool isNewDay : {true, false, true}) {
      // Setting the last time back by a day stands for a new day. In the round between, only the
      // new desk is new, and it must not grant a second game, since the date is kept in world.
      if (isNewDay) (world.*had).last -= std::chrono::days(1);
      open();  // whatever he has played before is over
      wish(word);
      EXPECT_EQ(std::ranges::count(commands(channel), int{begins}), isNewDay);
      EXPECT_EQ(last(E_CMD_FL_DESK_CHAT, kReply).kCRChat.sResult, isNewDay ? 0 : FAIL_CODE_NO_TIMES);
    }
  }
}

TEST_F(DeskTest, TheOthersHaveTheCannonThatTheirRoomAsksFor) {
  for (const int room : {1, 2, 3, 28}) {
    open({.seat = 0, .friends = {501, 502, 503}, .events = false, .roomId = room});
    for (const int seat : {1, 2, 3})
      EXPECT_GE(desk->player(seat).gunLevel, tables->rows().getRoomReqGunLevelMin(room)) << room;
  }
}

TEST_F(DeskTest, TheLuckyPufferSharesTheJackpotThatIsShown) {
  constexpr int kWorth = 100, kWhole = 10'000;
  open();
  const auto shown = [this] {
    return static_cast<int>(last(E_CMD_FL_DESK_BEAUTY_MONEY).kSIBeautyMoney.iGold);
  };
  send(E_CMD_FL_DESK_BEAUTY_MONEY);
  const int jackpot = shown(), before = gold();
  shoot(1);
  // The share of the jackpot grows with the stake, in ten-thousandths: with 500,000 in it and a
  // stake of 10 it is 500.
  const int stake = before - gold(), share = jackpot * stake / kWhole;
  desk->forceCatch();
  report(1, {desk->sendFish(kLuckyPuffer)});
  const int won = static_cast<int>(last(E_CMD_FL_DESK_FISHING).kSIFishing.puiGold[0][0]);
  EXPECT_GT(share, 0);
  EXPECT_EQ(won, kWorth * stake + share);
  EXPECT_EQ(gold(), before - stake + won);
  // The jackpot loses the share and gains a hundredth of the win. The desk tells the new amount by
  // itself, for nobody has asked again.
  EXPECT_EQ(shown(), jackpot - share + won / 100);
}

// He changes his cannon all the time, and is away for a moment.
TEST_F(DeskTest, EachOfTheFourShotsPaysItsShareOfTheClownsSet) {
  open();
  desk->sendClown();
  desk->advance(0.1);
  send(mtDeskCIFishSkill{.ucSeatId = own(), .usSkillId = E_SKILL_AIMING});
  send(mtDeskCIFishLock{.ucSeatId = own(), .usSkillId = E_SKILL_AIMING, .uiFishID = peer::Clown::kUid});
  EXPECT_EQ(last(E_CMD_FL_DESK_FISH_LOCK).kSIFishLock.uiFishID, peer::Clown::kUid);
  // Only shots that win a present add to stakes, as the set is worth a multiple of what those four
  // have cost.
  int stakes = 0, presents = 0;
  for (std::uint8_t id = 1; presents < 4; ++id) {
    // The level follows the bullet number, so each shot has another price. It is therefore
    // measured from the book.
    send(mtDeskCIGunSwitch{.ucSeatId = own(), .ucDestGunLevel = id, .ucDestGunId = 1});
    if (presents == 2) send(E_CMD_FL_DESK_RESTORE);
    const int before = gold();
    // With said empty, last() gives zeros when the shot has brought no present, and the loop goes
    // on to the next bullet.
    said.clear();
    shoot(id);
    const int stake = before - gold();
    report(id, {peer::Clown::kUid});
    if (last(E_CMD_FL_DESK_CLOWN_REWARDS).kSIClownBossRewards.ucRewardNum == 0) continue;
    stakes += stake;
    ++presents;
  }
  const auto set = last(E_CMD_FL_DESK_CLOWN_TREASURES).kSIClownBossTreasures;
  // The set without its critical factor, divided by the average stake. With stakes of 10, 20, 30
  // and 40, a factor of 2 and 1100 gold: 4 * 1100 / 2 / 100 = 22. The tolerance allows for
  // rounding.
  const double times = 4.0 * set.kGoods[0].uiNum / set.ucCritical / stakes;
  EXPECT_THAT((std::array{12.0, 22.0, 32.0, 42.0}), Contains(testing::DoubleNear(times, 0.2)));
  EXPECT_EQ(world.clownGold, set.kGoods[0].uiNum);
}

TEST_F(DeskTest, WhoLeavesInTheMiddleOfAGameKeepsWhatHeHasWon) {
  open();
  const int before = gold();
  desk->offerCards();
  send(mtDeskCIOpenCard{});
  // What the open card has won is paid on leaving, and the second leave() must not pay it again.
  const int won = last(E_CMD_FL_DESK_OPEN_CARD, kReply).kCROpenCard.iTotalGold;
  EXPECT_GT(won, 0);
  desk->leave();
  EXPECT_EQ(gold(), before + won);
  desk->leave();
  EXPECT_EQ(gold(), before + won) << "once";

  open();
  desk->offerWheel();
  // The wheel has not been turned yet. What stands on it is his already and is paid when he
  // leaves.
  const int stands = last(E_CMD_FL_DESK_TURNTABLE_INFO).kSITurntableInfo.iBetNum;
  EXPECT_GT(stands, 0);
  desk->leave();
  EXPECT_EQ(gold(), before + won + stands);
}

TEST_F(DeskTest, TheOthersNeverRepeatWhatWasSaidLast) {
  std::map<int, std::vector<std::string>> sayings;  // by room
  for (const int room : {1, 12})                    // one of them is a contest
    for (std::uint32_t seed = 1; seed <= 4; ++seed) {
      said.clear();
      // The contest lasts 1000 seconds and has bullets enough, so it is still going on after the
      // 900 that are played.
      open({.seed = seed, .seat = 0, .events = false, .roomId = room, .bullets = 10'000, .seconds = 1000});
      desk->advance(900);
      std::string last;
      for (const auto& message : said) {
        const auto all = viewOf(message).as<mtPtclFLDesk_All>();
        if (viewOf(message).id() != kPush || all.ucCMDId != E_CMD_FL_DESK_CHAT) continue;
        EXPECT_NE(all.kCIChat.szMsg, last);
        sayings[room].push_back(last = all.kCIChat.szMsg);
      }
    }
  const auto greets = [&](int room) { return std::ranges::count(sayings[room], "Good luck!") > 0; };
  // Without this a silent desk would pass, since the comparison above runs only when something is
  // said.
  EXPECT_GT(sayings[12].size(), 40u);
  EXPECT_TRUE(greets(1));
  EXPECT_FALSE(greets(12));
}

// Ten minutes with everything that may happen, for each seat.
TEST_F(DeskTest, LongEveningsStayWhole) {
  for (int seat = 0; seat < 4; ++seat) {
    said.clear();
    open({.seed = static_cast<std::uint32_t>(seat + 5), .seat = seat, .roomId = 2});
    for (int second = 0; second < 600; ++second) {
      const auto id = static_cast<std::uint8_t>(1 + second % 255);
      // Taken before the shot, so the hit names a fish that was in sight when he fired.
      const auto seen = desk->sea().seen();
      shoot(id);
      if (!seen.empty()) report(id, {seen.front().uid});
      desk->advance(1);
    }
    const std::vector<int> all = commands();
    for (const int command : {E_CMD_FL_DESK_FISH_TIDE, E_CMD_FL_DESK_FISH_ADD, E_CMD_FL_DESK_TASK_RESULT,
                              E_CMD_FL_DESK_CLOWN_COMING})
      EXPECT_THAT(all, Contains(command)) << "seat " << seat;
  }
}
