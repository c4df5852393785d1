// Bosses at the side of the sea, and what the clown pays.
#include <gtest/gtest.h>

#include "fishing/world/marks.h"
#include "tests/fishing/rooms/room_test.h"

namespace {

// The helpers play the desk: they push its messages into the room, and the tests read back labels,
// marks and the player's goods.
class BossesTest : public RoomTest {
 protected:
  static constexpr int kRage = 16;

  // The visit is kept as small as it can be: one boss with a single track, whose time left is
  // chosen by the caller.
  static mtDeskSIClownBossCur clownIsHere(int seconds) {
    mtDeskSIClownBossCur boss{};
    boss.kClownBoss = {.uiId = 77, .usFishId = kPlain, .ucTrackNum = 1, .iLeftTime = seconds};
    boss.kClownBoss.kTrack[0].usTrackId = kAcross;
    return boss;
  }
  // The 1.2 seconds let the room act on the message, so a test may look at the picture right after
  // the call.
  void announce(int seconds) {
    push(E_CMD_FL_DESK_CLOWN_COMING, mtDeskSIBossComing{.usBossId = 316, .iLeftTime = seconds});
    stage.seconds(1.2);
  }
};

TEST(InterceptTrack, LeavesOutWhatIsBehind) {
  struct {
    // Track i carries the id 10 + i, so the first id left tells how many were cut: with cut 3 and
    // count 5, two remain and the first is 13. Counts beyond the ten entries are clipped, so 3 cut
    // from 200 leaves 7, and a cut at or past the count leaves none.
    int cut, count, left, first;
  } const cases[] = {{0, 5, 5, 10}, {3, 5, 2, 13}, {5, 5, 0, 0}, {200, 5, 0, 0}, {3, 200, 7, 13}};
  for (const auto& c : cases) {
    mtPtclClownBoss boss{};
    boss.ucCutTrack = static_cast<std::uint8_t>(c.cut);
    boss.ucTrackNum = static_cast<std::uint8_t>(c.count);
    for (int i = 0; i < 10; ++i) boss.kTrack[i].usTrackId = static_cast<std::uint16_t>(10 + i);
    const mtPtclClownBoss rest = interceptTrack(boss);
    EXPECT_EQ(rest.ucTrackNum, c.left) << c.cut;
    EXPECT_EQ(rest.ucCutTrack, 0);
    if (c.left == 0) continue;
    EXPECT_EQ(rest.kTrack[0].usTrackId, c.first) << c.cut;
  }
}

TEST_F(BossesTest, BossOfTheTideStaysUntilHeHasLeft) {
  login();
  // The timer runs down from 2 and stops at zero. Running out doesn't remove the boss; he counts
  // as present until the leave timer is stopped.
  room().showFishBossRestLeave(2);
  EXPECT_TRUE(room().hasFishBoss());
  EXPECT_EQ(text("Image_BtnFishBoss/NumTimer"), "00/02");
  stage.seconds(3);
  EXPECT_EQ(text("Image_BtnFishBoss/NumTimer"), "00/00");
  EXPECT_TRUE(room().hasFishBoss());
  room().stopFishBossLeaveTimer();
  EXPECT_FALSE(room().hasFishBoss());
}

TEST_F(BossesTest, ClownIsAnnouncedComesAndLeaves) {
  login();
  // An announcement with no time left must not bring up the sign or count as a clown.
  announce(0);
  EXPECT_FALSE(room().hasClownBoss());
  EXPECT_FALSE(room().find("Image_ClownBossComing")->isVisible());
  announce(90);
  EXPECT_TRUE(room().hasClownBoss());
  EXPECT_TRUE(room().find("Image_ClownBossComing")->isVisible());

  // His arrival replaces the announcement: the sign goes, while hasClownBoss() stays true from the
  // one state to the other.
  push(E_CMD_FL_DESK_CLOWN_ADD, clownIsHere(60));
  stage.seconds(1);
  EXPECT_FALSE(room().find("Image_ClownBossComing")->isVisible());
  EXPECT_TRUE(room().hasClownBoss());
  EXPECT_TRUE(fishLayer().getGlobalboss());
  push(mtDeskSIClownBossEnd{});
  EXPECT_FALSE(fishLayer().getGlobalboss());
  EXPECT_FALSE(room().hasClownBoss());
}

// All of it is his at once; the counter waits until the set is settled.
TEST_F(BossesTest, OwnTreasuresAreCreditedThenShown) {
  login();
  push(E_CMD_FL_DESK_CLOWN_ADD, clownIsHere(60));
  // Gold comes in two entries, 200 and 50, which must add up: 5000 + 250 = 5250. The prop between
  // them is booked by its own id.
  mtDeskSIClownBossTreasures won{
      .ucSeatId = 0, .ucCritical = 3, .ucGoodsNum = 3, .kGoods = {{kGold, 200}, {kRage, 1}, {kGold, 50}}};
  const auto rages = user().getPropNum(kRage);
  push(won);
  EXPECT_EQ(ownedGold(), 5250);
  // The label still shows the old sum while the 250 is already owned. The mark stands at 1 for
  // this time and must be back at 0 after 3.5 seconds.
  EXPECT_EQ(text("UserInfo_0/user_gold_num"), "5000");
  EXPECT_EQ(user().getPropNum(kRage), rages + 1);
  EXPECT_EQ(worldMarks().g_CountSelfClownGoldCnt, 1);
  stage.seconds(3.5);
  EXPECT_EQ(worldMarks().g_CountSelfClownGoldCnt, 0);

  // Nobody has been put on seat 2, and 200 is no seat at all; neither set may reach the player's
  // gold.
  for (const int other : {2, 200}) {
    won.ucSeatId = static_cast<std::uint8_t>(other);
    push(won);
  }
  EXPECT_EQ(ownedGold(), 5250);
}

TEST_F(BossesTest, ClownExplainsWhatHePays) {
  login();
  // No clown has come here, so the button is made visible by hand before it is tapped.
  room().find("Image_clowndesc")->setVisible(true);
  stage.tap("Image_clowndesc");
  stage.seconds(1);
  ASSERT_TRUE(room().find("Image_ClownRwDetail"));
  stage.tap("Image_ClownRwDetail");
  stage.seconds(1);
  ASSERT_TRUE(room().find("Text_Desc5_Rw_TMP"));
  stage.tap("Image_BtnLv3");
  stage.seconds(1);
  stage.tap("Image_ClownDetailX");
  stage.seconds(1);
  // The windows lie on top of each other: closing the details takes away their text, and the list
  // below needs its own cross.
  EXPECT_FALSE(room().find("Text_Desc5_Rw_TMP"));
  stage.tap("Image_ClownRwX");
  stage.seconds(1);
  EXPECT_FALSE(room().find("Image_ClownRwDetail"));
}

}  // namespace
