// Contests at the desk of the test server: bullets, points, and how each of them ends.
#include "net/protocol/challenge.h"
#include "net/protocol/contest.h"
#include "tests/fishing/desk/desk_test.h"

namespace {

class ContestDeskTest : public DeskTest {
 protected:
  enum Room { kPrix = 11, kQuick = 12, kChallenge = 48 };

  void enter(int roomId, int bullets, int seconds = 60) {
    peer::DeskPlan plan = kQuiet;
    plan.roomId = roomId;
    plan.bullets = bullets;
    plan.seconds = seconds;
    open(plan);
  }
  const peer::DeskPlayer& me() const { return desk->player(desk->own()); }
  // A shot that catches a fish.
  void win(std::uint8_t bulletId) {
    desk->forceCatch();
    shoot(bulletId);
    report(bulletId, {desk->sendFish(1)});
  }
  template <class Record>
  int heard() const {
    return static_cast<int>(
        std::ranges::count_if(said, [](const auto& message) { return viewOf(message).id() == Record::kId; }));
  }
  template <class Record>
  Record lastOf() const {
    for (std::size_t i = said.size(); i-- > 0;)
      if (viewOf(said[i]).id() == Record::kId) return viewOf(said[i]).as<Record>();
    return {};
  }
};

}  // namespace

TEST_F(ContestDeskTest, APrixEndsWithItsLastBullet) {
  const int before = gold();
  enter(kPrix, 2);
  EXPECT_LT(gold(), before) << "the entry";
  const int entered = gold();
  EXPECT_EQ(lastOf<mtPtclLoginRoom_resp>().uiRoomArgC, 2u);
  shoot(1);
  EXPECT_LT(gold(), entered);
  win(2);
  const int points = me().points, left = me().bullets;
  EXPECT_GT(points, 0);
  for (std::uint8_t id = 3; me().bullets > 0; ++id) shoot(id);
  shoot(99);
  EXPECT_EQ(last(E_CMD_FL_DESK_BULLET_ADD, kReply).kCRBulletAdd.ucBulletId, 99);
  EXPECT_LE(left, 1);
  EXPECT_EQ(heard<mtPtclAutoPrixResult_bc>(), 0);
  desk->advance(15);
  EXPECT_EQ(heard<mtPtclAutoPrixResult_bc>(), 1);
  EXPECT_GE(lastOf<mtPtclAutoPrixResult_bc>().iScoreTotal, points);
}

TEST_F(ContestDeskTest, APrixMayBeGivenUpAndAChallengeMayNot) {
  enter(kPrix, 100);
  send(E_CMD_FL_DESK_PRIX_GIVE_UP);
  send(E_CMD_FL_DESK_PRIX_GIVE_UP);
  EXPECT_EQ(heard<mtPtclAutoPrixResult_bc>(), 1);
  enter(kChallenge, 100, 20);
  send(E_CMD_FL_DESK_PRIX_GIVE_UP);
  EXPECT_EQ(heard<mtPtclChallengeResult_bc>(), 0);
  desk->advance(21);
  EXPECT_EQ(heard<mtPtclChallengeResult_bc>(), 1);
}

TEST_F(ContestDeskTest, WhoMissesTheEndOfAQuickMatchFindsHisPrize) {
  enter(kQuick, 100, 20);
  win(1);
  desk->advance(5);
  const auto ranks = lastOf<mtPtclCompRank_broadcast>();
  EXPECT_EQ(ranks.ucNumItems, 2);
  EXPECT_EQ(ranks.kRankItem[1].iScore, me().points);
  const int before = gold();
  desk->leaveToBackground();
  desk->advance(20);
  EXPECT_GT(gold(), before);
  EXPECT_EQ(heard<mtPtclCompResult_broadcast>(), 0);
  send(E_CMD_FL_DESK_RESTORE);
  EXPECT_LT(last(E_CMD_FL_DESK_RESTORE, kReply).kCRRestore.sResult, 0);
}
