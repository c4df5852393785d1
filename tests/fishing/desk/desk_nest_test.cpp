// The course of a dragon nest's desk: a fight that can be won and lost, and what it costs and brings.
#include <set>

#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/skill_ids.h"
#include "tests/fishing/desk/desk_test.h"

namespace {

// Runs dragon fights at a desk and follows them through the messages it sends. The constructor
// seats the player with three rivals, starts a fight and lets 12 seconds pass, so a test begins
// with the first group already announced. until moves the time on to the next message of a kind
// and last then reads it, so the calls have to follow the course of a fight. Tests that need
// another plan open a desk of their own in place of the first.
class DeskNestTest : public DeskTest {
 protected:
  DeskNestTest() {
    peer::DeskPlan plan = kQuiet;
    plan.roomId = 25;
    plan.rivals = 3;
    open(plan);
    desk->nest().startFight(false);
    desk->advance(12);
  }
  int count(mteCmdDeskId command) const {
    const auto all = commands();
    return static_cast<int>(std::ranges::count(all, int{command}));
  }
  // Until the desk has said it; false when it never does.
  bool until(mteCmdDeskId command) {
    // Waits for a further message: one that came before the call does not satisfy it. After 120
    // seconds it gives up.
    const int before = count(command);
    for (int second = 0; second < 120 && count(command) == before; ++second) desk->advance(1);
    return count(command) > before;
  }
};

TEST_F(DeskNestTest, TwoWavesAndAPrizeThatIsPaidOnce) {
  EXPECT_EQ(count(E_CMD_FL_DESK_DRAGON_START), 1);
  EXPECT_EQ(count(E_CMD_FL_DESK_DRAGON_FISH_ADD), 1);
  ASSERT_TRUE(until(E_CMD_FL_DESK_DRAGON_FISH_ATTACK_RST)) << "they attack";
  ASSERT_TRUE(until(E_CMD_FL_DESK_DRAGON_FISH_ADD));
  const mtDragonFish group = last(E_CMD_FL_DESK_DRAGON_FISH_ADD).kSIDragonFishAdd.kFish;
  // A dragon of his own catching earns the player the prize below; whoever only looks on gets
  // none.
  desk->forceCatch();
  shoot(1);
  report(1, {group.stSingle[0].uiId});

  const std::uint32_t diamonds = world.goods[kDiamond];
  const auto buy = [this](std::uint8_t kind) { send(mtDeskCIDragonSupply{.ucSupplyId = kind}); };
  buy(1);
  EXPECT_EQ(last(E_CMD_FL_DESK_DRAGON_SUPPLY, kReply).kCRDragonSupply.sResult, FAIL_LIFE_MAX)
      << "not in a wave";
  // Takes his life while the rivals fight on. In the pause after the wave the first supply fills
  // it again, so the other two are refused and just 20 diamonds are gone.
  desk->nest().hurt(own(), 1000);
  ASSERT_TRUE(until(E_CMD_FL_DESK_DRAGON_NEXT));
  buy(1);
  buy(1);
  buy(0);  // his life is full
  EXPECT_EQ(world.goods[kDiamond], diamonds - 20);
  EXPECT_EQ(count(E_CMD_FL_DESK_DRAGON_SUPPLY), 1);

  ASSERT_TRUE(until(E_CMD_FL_DESK_DRAGON_FISH_RESULT));
  ASSERT_TRUE(last(E_CMD_FL_DESK_DRAGON_FISH_RESULT).kSIDragonResult.ucResultType);
  constexpr std::uint32_t kPrize = 10;
  EXPECT_EQ(world.goods[kDiamond], diamonds - 20 + kPrize) << "his, also when he leaves now";
  ASSERT_TRUE(until(E_CMD_FL_DESK_DRAGON_END));
  // The prize came with the result, and the end must not pay it again.
  EXPECT_EQ(world.goods[kDiamond], diamonds - 20 + kPrize);
}

TEST_F(DeskNestTest, WhoOnlyLooksOnWinsNothing) {
  ASSERT_TRUE(until(E_CMD_FL_DESK_DRAGON_FISH_RESULT));
  const mtDeskSIDragonResult result = last(E_CMD_FL_DESK_DRAGON_FISH_RESULT).kSIDragonResult;
  EXPECT_TRUE(result.ucResultType);
  EXPECT_EQ(result.sGoodsNum, 0);
}

TEST_F(DeskNestTest, AloneOneHoldsOutWithTheSkillsAndOnlySo) {
  for (const bool usesThem : {false, true}) {
    peer::DeskPlan plan = kQuiet;
    plan.roomId = 27;
    open(plan);
    desk->nest().startFight(false);
    for (int second = 0; second < 150; ++second) {
      desk->advance(1);
      // The shield is asked for every second, whether or not the desk grants it. Without it the
      // same 150 seconds must end in defeat.
      if (usesThem) send(mtDeskCIUserUseSkill{.sSkillId = E_SKILL_SHIELD, .iDestObjId = own()});
    }
    EXPECT_EQ(last(E_CMD_FL_DESK_DRAGON_FISH_RESULT).kSIDragonResult.ucResultType, usesThem);
  }
}

TEST_F(DeskNestTest, DragonsWhoComeByThemselvesWaitForAPlayersCall) {
  peer::DeskPlan plan = kQuiet;
  plan.roomId = 25;
  plan.events = true;
  open(plan);
  // The skill needs an item, and the table says which, so the player is given one before he calls.
  world.goods[tables->rows().getSkillInfo(E_SKILL_NAVIGATION).item_need] = 1;
  desk->advance(28);
  send(mtDeskCIFishSkill{.ucSeatId = own(), .usSkillId = E_SKILL_NAVIGATION});
  ASSERT_TRUE(until(E_CMD_FL_DESK_DRAGON_START));
  EXPECT_EQ(last(E_CMD_FL_DESK_DRAGON_START).kSIDragonStart.ucActionType, 0) << "he has seen it";
}

TEST_F(DeskNestTest, TheGreatOnesAppearWhereEverybodySeesIt) {
  std::set<int> greatOnes;
  // This counts groups and not seconds, as until may let up to 120 seconds pass for each. The test
  // ends early once three different great ones were seen.
  for (int second = 0; second < 100; ++second) {
    ASSERT_TRUE(until(E_CMD_FL_DESK_DRAGON_FISH_ADD));
    const mtDragonFish group = last(E_CMD_FL_DESK_DRAGON_FISH_ADD).kSIDragonFishAdd.kFish;
    const int fish = group.stSingle[0].usFishId;
    if (fish != kYoungNaga && fish != kStoneCrab && fish != kNagaQueen) continue;
    EXPECT_TRUE(desk->sea().isSeen(*desk->sea().find(group.stSingle[0].uiId))) << fish;
    greatOnes.insert(fish);
    if (greatOnes.size() == 3) return;
  }
  FAIL() << "they never came";
}

TEST_F(DeskNestTest, WhoComesBackIsToldOfTheDragonsAndOfEachCannon) {
  desk->nest().hurt(own(), 50);
  // Leaves just the answer to the restore in said, so that the four user infos counted below are
  // one for each seat.
  said.clear();
  send(E_CMD_FL_DESK_RESTORE);
  EXPECT_EQ(last(E_CMD_FL_DESK_FISH_CUR).kSIFishCur.ucState, 8);
  EXPECT_EQ(last(E_CMD_FL_DESK_DRAGON_GROUP_CUR).kSIGroupCur.ucGroupNum, 1);
  const auto told = commands();
  EXPECT_EQ(std::ranges::count(told, int{mtDeskSIUserInfo::kId}), 4);
}

TEST_F(DeskNestTest, WhoComesBackIsToldOfAttacksAndSilencesUnderWay) {
  constexpr int kSilence = 5;
  const auto isTold = [this](const auto& question) {
    bool found = false;
    for (int second = 0; second < 300 && !found; ++second) {
      desk->advance(1);
      // Attacks and silences come and go, so the desk is asked anew after each second. Emptying
      // said first makes sure that the answer tells of them and not a message from the running
      // fight.
      said.clear();
      send(E_CMD_FL_DESK_RESTORE);
      found = std::ranges::any_of(said, [&](const std::vector<char>& message) {
        return viewOf(message).id() == kPush && question(viewOf(message).as<mtPtclFLDesk_All>());
      });
    }
    return found;
  };
  EXPECT_TRUE(isTold([](const mtPtclFLDesk_All& push) {
    // This only binds a reference; the return statement tests the command id before it reads from
    // this part of the record.
    const mtDeskFishAttack& first = push.kSIFishAttackCur.kAttack[0];
    return push.ucCMDId == mtDeskSIFishAttackCur::kId && push.kSIFishAttackCur.ucAttackNum > 0 &&
           first.sSkillId > 0 && first.uiFishId > 0;
  }));
  EXPECT_TRUE(isTold([](const mtPtclFLDesk_All& push) {
    const mtDeskSIUserInfo& user = push.kSIUserInfo;
    return push.ucCMDId == mtDeskSIUserInfo::kId && user.ucDragonInfoNum > 0 &&
           user.ausDragonInfo1[0] == kSilence && user.auiDragonInfo3[0] != 0;
  }));
}

TEST_F(DeskNestTest, FightsWithTheLifeAndTheSkillsThatTheHallHasRaised) {
  world.nest.emplace().levels = {8, 4, 3, 8};
  desk->nest().hurt(own(), 1000);
  ASSERT_TRUE(until(E_CMD_FL_DESK_DRAGON_NEXT));
  ASSERT_TRUE(until(E_CMD_FL_DESK_DRAGON_FISH_ADD));
  send(mtDeskCIDragonSupply{.ucSupplyId = 1});  // a slow line has brought it late
  EXPECT_EQ(desk->player(own()).fighter.blood, 150);
  desk->nest().hurt(own(), 100);
  send(mtDeskCIUserUseSkill{.sSkillId = E_SKILL_HEAL, .iDestObjId = own()});
  // The levels were raised when the fight was already running and count all the same. 150 less 100
  // leaves 50, and the heal adds 70.
  EXPECT_EQ(desk->player(own()).fighter.blood, 120);
}

TEST_F(DeskNestTest, ACannonThatIsOnlyPetrifiedCanBeCleansed) {
  // He aims the skill at his own seat, and the desk has to name it in its message.
  send(mtDeskCIUserUseSkill{.sSkillId = E_SKILL_CLEAN, .iDestObjId = own()});
  EXPECT_EQ(last(E_CMD_FL_DESK_DRAGON_USER_SKILL).kSIUserUseSkill.sSkillId, E_SKILL_CLEAN);
}

TEST_F(DeskNestTest, WhoRunsOutOfGoldMakesRoomForAnother) {
  peer::DeskPlan plan = kQuiet;
  plan.roomId = 25;
  plan.rivals = 3;
  plan.events = true;
  open(plan);
  for (int minute = 0; minute < 60; ++minute) {
    desk->advance(60);
    int seated = 0;
    for (int seat = 0; seat < 4; ++seat) seated += desk->player(seat).userId != 0;
    // At most one of the four seats may be empty at a full minute, so a place that is given up has
    // to be filled again in time.
    EXPECT_GE(seated, 3) << "after " << minute + 1 << " minutes";
  }
}

TEST_F(DeskNestTest, TheFightIsLostWithTheLastCannon) {
  for (int seat = 0; seat < 4; ++seat) desk->nest().hurt(seat, 1000);
  constexpr int kEnds = 12;
  // Asked before any time passes: the desk must already tell of the end, while the result follows
  // later.
  send(E_CMD_FL_DESK_RESTORE);
  EXPECT_EQ(last(E_CMD_FL_DESK_FISH_CUR).kSIFishCur.ucState, kEnds);
  ASSERT_TRUE(until(E_CMD_FL_DESK_DRAGON_FISH_RESULT));
  EXPECT_EQ(last(E_CMD_FL_DESK_DRAGON_FISH_RESULT).kSIDragonResult.ucResultType, 0);
}

}  // namespace
