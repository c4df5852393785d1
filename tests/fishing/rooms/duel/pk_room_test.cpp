// A duel: points and bullets, the notice without any, the skills, and an end that pays once.
#include "core/tables/fish_data.h"
#include "fishing/rooms/duel/fish_alternate_pk.h"
#include "tests/fishing/rooms/contest/contest_test.h"

namespace {

// Puts the player into a duel in room 30 that has already begun, at seat 0 with 100 points and 5
// bullets, against seat 1 with 80 points and 5 bullets. The tests push what the desk would say or
// hand in the broadcasts of ranks and results, then read the widgets, the player's goods and the
// commands that were sent. The stake is 1000 chips and the winner's prize 1800, so the two can't
// be mistaken for each other.
class PkRoomTest : public ContestTest {
 protected:
  static constexpr int kChips = 29;

  PkRoomTest() {
    use<FishAlternatePk>(RoomType::duel);
    // The ranks and results built here carry just a name and a score, so this name is what tells
    // the player's line from the other's.
    user().nickname = "Me";
    user().roomNumber = 42;
    user().competitionPrice = {kChips, 1000};
    go(30);
    login();
    stand(0, 100, 5);
    stand(1, 80, 5);
    stage.seconds(3);  // until the duel has begun
  }

  // The winner's line comes first and holds the prize, whoever he is. The third line that is
  // announced stays empty.
  mtPtclCompResult_broadcast result(bool isWon) {
    mtPtclCompResult_broadcast result{.ucNumItems = 3};
    const auto me = item<mtCompResultItem>("Me", 300), other = item<mtCompResultItem>("Other", 200);
    result.kResultItem[0] = isWon ? me : other;
    result.kResultItem[1] = isWon ? other : me;
    result.kResultItem[0].kReward = {kChips, 1800};
    return result;
  }
  bool hasNotice() { return room().find("Image_GDHBulletZeroConfirm"); }
};

}  // namespace

TEST_F(PkRoomTest, SeatsShowPointsAndBullets) {
  shoot(4);
  shoot(3, 1);
  // Seat 0 goes from 100 to 150 points, and its bullet comes back: 4 + 1 = 5. Seat 1 gets 80 + 20
  // = 100 points and stays at 3 bullets. The gold remains 5000, since points are no gold.
  catchFish(50, true);
  catchFish(20, false, 1);
  EXPECT_EQ(text("UserInfo_0/user_gold_num"), "150");
  EXPECT_EQ(text("UserInfo_0/user_diamond_num"), "5");
  EXPECT_EQ(text("UserInfo_1/user_gold_num"), "100");
  EXPECT_EQ(text("UserInfo_1/user_diamond_num"), "3");
  EXPECT_EQ(ownedGold(), 5000);
}

TEST_F(PkRoomTest, WithoutBulletsNothingIsFiredUntilOneComesBack) {
  room().onStartShootForAuto();
  stage.frames(4);
  ASSERT_FALSE(commands<mtDeskCIBulletAdd>().empty());
  shoot(0);
  // Shooting stops at once, but the notice comes later, between 2.5 and 3.3 seconds after the last
  // bullet.
  stage.seconds(2.5);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
  EXPECT_FALSE(hasNotice());
  stage.seconds(0.8);
  ASSERT_TRUE(hasNotice());
  stage.seconds(0.5);
  stage.tap("Image_GDHBulletZeroConfirm");
  stage.seconds(3);
  EXPECT_FALSE(hasNotice()) << "he knows it";

  // One bullet back makes the notice possible again: when that one is spent too, it appears a
  // second time. Then another returning bullet closes it without a tap.
  catchFish(10, true);
  stage.seconds(1.1);
  shoot(0);
  stage.seconds(3.2);
  ASSERT_TRUE(hasNotice());
  catchFish(10, true);
  stage.seconds(1.5);
  EXPECT_FALSE(hasNotice());
}

TEST_F(PkRoomTest, ThePlayerStandsAtTheLeftWhoeverLeads) {
  mtPtclCompRank_broadcast ranks{.usRankArg = 125, .ucNumItems = 3};
  ranks.kRankItem[0] = item<mtCompRankItem>("Other", 200);
  // The player's own line is repeated at the end of the ranks. He has 100 points against 200 and
  // must still stand at the left.
  ranks.kRankItem[1] = ranks.kRankItem[2] = item<mtCompRankItem>("Me", 100);
  receive(ranks);
  EXPECT_EQ(text("Text_Nick1"), "Me");
  EXPECT_EQ(text("AtlasLabel_PkVal1"), "100");
  EXPECT_EQ(text("AtlasLabel_PkVal2"), "200");
  EXPECT_EQ(text("AtlasLabel_RoomNo"), "0042");
  EXPECT_EQ(text("AtlasLabel_LastTime"), "02/05");
  // 125 seconds are shown as 02/05; 61 seconds later 64 are left, which is 01/04.
  stage.seconds(61);
  EXPECT_EQ(text("AtlasLabel_LastTime"), "01/04");
}

TEST_F(PkRoomTest, AWinPaysOnce) {
  room().showLeaveRoom();
  receive(result(true));
  // The same result arrives twice, yet the chips grow from none to 1800 and not to 3600.
  receive(result(true));
  EXPECT_EQ(user().getPropNum(kChips), 1800u);
  EXPECT_EQ(text("Score1"), "300");
  EXPECT_EQ(text("ResultGoodsNum"), "1800");
  room().onStartShootForAuto();
  stage.seconds(1);
  EXPECT_EQ(dialog(), "") << "the result has taken the place of the question";
  loseTouch();
  stage.tap("PkBackHall");
  EXPECT_EQ(SceneMgr::getInstance().getCurSceneType(), kMainHall);
}

TEST_F(PkRoomTest, ALossShowsTheStakeAndTakesNothing) {
  user().setPropNum(kChips, 500);
  user().gunLevel = 14;
  room().updateUserInfo();
  stage.tap("Image_skill_pk_1");
  ASSERT_NE(dialog(), "") << "whether he wants to buy it";
  receive(result(false));
  // The stake of 1000 is merely shown. Taking it off here would charge the loser at the end of the
  // duel, and the 500 chips must stay.
  EXPECT_EQ(user().getPropNum(kChips), 500u);
  EXPECT_EQ(text("Nick1"), "Me");
  EXPECT_EQ(text("ResultGoodsNum"), "1000");
  stage.seconds(1);
  EXPECT_EQ(dialog(), "");
}

// The game was killed since he has paid.
TEST_F(PkRoomTest, AnUnknownStakeOrRoomIsNotNamed) {
  // Without a stake and a room number their widgets must be hidden, not show a zero. They still
  // have to exist, or the check for visibility would mean nothing.
  user().competitionPrice = {};
  user().roomNumber = 0;
  receive(mtPtclCompRank_broadcast{.ucNumItems = 3});
  receive(result(false));
  for (const char* unknown : {"ResultGoods", "Node_RoomNo"}) {
    ASSERT_TRUE(room().find(unknown)) << unknown;
    EXPECT_FALSE(room().find(unknown)->isVisible()) << unknown;
  }
}

TEST_F(PkRoomTest, DoublePointsEndWithTheirTime) {
  push(mtDeskSIEffFishing{.usEffType = 1, .usEffValue = 10, .iSeatId = 1});
  // Nobody was seated at seat 9, and the message must do no harm. For seat 1, 10 seconds less 1.7
  // are shown as 00/08.
  push(mtDeskSIEffFishing{.usEffType = 1, .usEffValue = 10, .iSeatId = 9});
  stage.seconds(1.7);
  EXPECT_TRUE(room().find("DBSC_1")->isVisible());
  EXPECT_EQ(text("DBSC_1/LastTime"), "00/08");
  EXPECT_FALSE(room().find("DBSC_0")->isVisible());
  stage.seconds(9.5);
  EXPECT_FALSE(room().find("DBSC_1")->isVisible());
}

// A refusal must not leave him waiting: he could not shoot any more.
TEST_F(PkRoomTest, SilenceIsAimedAtACannon) {
  user().setPropNum(FishData::getInstance().getSkillInfo(skills::kDuelTarget).item_need, 2);
  stage.tap("Image_skill_pk_1");
  ASSERT_TRUE(room().waitsForCannonTarget());
  // The tap merely starts the choice of a target; nothing is sent before a cannon is chosen.
  EXPECT_TRUE(commands<mtDeskCIFishSkill>().empty());
  reply(mtDeskCRFishSkill{.usSkillId = skills::kDuelTarget, .sResult = FAIL_SHOOT_DISABLE});
  EXPECT_FALSE(room().waitsForCannonTarget());

  stage.tap("Image_skill_pk_1");
  ASSERT_TRUE(room().waitsForCannonTarget());
  mtDeskSIFishSkill used{};
  used.usSkillId = skills::kDuelTarget;
  // The parameter names the seat that was aimed at: the cannon of seat 1 falls silent, the
  // player's own does not.
  used.iSkillParam = 1;
  used.usLastTime = 5;
  push(used);
  EXPECT_FALSE(room().waitsForCannonTarget());
  EXPECT_TRUE(room().getPaoByUserSeat(kBottomRight)->buffs.isSilent());
  EXPECT_FALSE(room().getPaoByUserSeat(kBottomLeft)->buffs.isSilent());
}

TEST_F(PkRoomTest, WhoIsLeftAloneCanShoot) {
  user().setPropNum(FishData::getInstance().getSkillInfo(skills::kDuelTarget).item_need, 2);
  stage.tap("Image_skill_pk_1");
  ASSERT_TRUE(room().waitsForCannonTarget());
  // A record with nothing but a seat says that the seat is empty. With no rival left to aim at,
  // the waiting ends, and another tap must not start it again.
  push(mtDeskSIUserInfo{.ucSeatId = 1});
  EXPECT_FALSE(room().waitsForCannonTarget());
  stage.tap("Image_skill_pk_1");
  EXPECT_FALSE(room().waitsForCannonTarget());
  stand(1, 80, 5);  // he is back
  stage.tap("Image_skill_pk_1");
  EXPECT_TRUE(room().waitsForCannonTarget());
}

TEST_F(PkRoomTest, ASilenceThatWasBoughtIsPaidWithTheFirstTap) {
  user().gunLevel = 14;
  user().skillCostPrompt[skills::kDuelTarget] = false;
  room().updateUserInfo();
  stage.tap("Image_skill_pk_1");
  ASSERT_TRUE(room().waitsForCannonTarget());
  // The second tap on the cannon must not buy the skill once more: one command goes out, marked as
  // bought and aimed at seat 1.
  for (int tap = 0; tap < 2; ++tap) {
    stage.press(room().getPaoPosBySeatID(1) + engine::Vec2{0, 30});
    stage.release();
  }
  const auto sent = commands<mtDeskCIFishSkill>();
  ASSERT_EQ(sent.size(), 1u);
  EXPECT_EQ(sent[0].ucIsBuy, 1);
  EXPECT_EQ(sent[0].iSkillParam, 1);
}
