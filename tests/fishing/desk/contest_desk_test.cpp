// Contests at the desk of the test server: bullets, points, and how each of them ends.
#include <set>
#include <string>

#include "fishing/world/skill_ids.h"
#include "net/protocol/challenge.h"
#include "net/protocol/contest.h"
#include "tests/fishing/desk/desk_test.h"
#include "tests/peer/fishing/duels.h"

namespace {

// Plays contests at a simulated desk, whose time a test moves on with advance, and checks points,
// gold, results and what the player is told. enter opens a room with a plan of bullets and
// seconds, win makes a sure catch, and heard and lastOf search the messages in said by their
// record id. The world outlives a desk, so gold and the book of the prix carry over when a test
// enters again. The last test needs no desk and compares poker hands.
class ContestDeskTest : public DeskTest {
 protected:
  enum Room { kPrix = 11, kQuick = 12, kDuel = 30, kChallenge = 48 };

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
    // The fish is sent after the shot and its id goes straight into the report, so the bullet has
    // a target that was just put into the sea.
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
    // The index is tested before it drops, so the unsigned i runs from the last message down to 0
    // and an empty said is skipped. When nothing matches, the caller gets an empty record and no
    // failure.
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
  // Goes by the desk's own count of bullets, so shot 99 comes when none is left, and the reply
  // must still name it.
  for (std::uint8_t id = 3; me().bullets > 0; ++id) shoot(id);
  shoot(99);
  EXPECT_EQ(last(E_CMD_FL_DESK_BULLET_ADD, kReply).kCRBulletAdd.ucBulletId, 99);
  EXPECT_LE(left, 1);
  EXPECT_EQ(heard<mtPtclAutoPrixResult_bc>(), 0);
  desk->advance(15);
  EXPECT_EQ(heard<mtPtclAutoPrixResult_bc>(), 1);
  EXPECT_GE(lastOf<mtPtclAutoPrixResult_bc>().iScoreTotal, points);
}

TEST_F(ContestDeskTest, ThePrixAddsWhatTheSmelterPromises) {
  world.gunLevel = 54;
  enter(kPrix, 100);
  desk->earnPoints(own(), 2000);
  send(E_CMD_FL_DESK_PRIX_GIVE_UP);
  EXPECT_EQ(lastOf<mtPtclAutoPrixResult_bc>().iScoreGunLvl, 140) << "7 %";
}

TEST_F(ContestDeskTest, APrixThatIsLeftAfterItsLastShotCounts) {
  enter(kPrix, 1);
  desk->earnPoints(own(), 100);
  shoot(1);
  desk->leave();
  EXPECT_GE(world.prix.bestOf(peer::today()), 100);
}

// The server can end at any moment, and only the book stays.
TEST_F(ContestDeskTest, ThePrixIsInTheBookFromTheEntryToTheResult) {
  enter(kPrix, 1);
  EXPECT_EQ(world.prix.bullets, 1);
  desk->earnPoints(own(), 100);
  shoot(1);
  desk->advance(2);
  ASSERT_EQ(heard<mtPtclAutoPrixResult_bc>(), 0) << "the last shot still flies";
  // Entering again takes up the contest from the book: the 200 bullets of the new plan do not
  // count, and the shot that was still flying is not charged, so one bullet is left.
  enter(kPrix, 200);
  EXPECT_EQ(me().points, 100);
  EXPECT_EQ(me().bullets, 1);
}

TEST_F(ContestDeskTest, RageDoublesThePoints) {
  constexpr struct {
    Room room;
    std::uint16_t skill;
  } kRages[] = {{kPrix, E_SKILL_RAGE}, {kDuel, skills::kDuelRage}};
  for (const auto& [room, skill] : kRages) {
    enter(room, 100);
    win(1);
    const int usual = me().points;
    send(mtDeskCIFishSkill{.ucSeatId = own(), .usSkillId = skill});
    win(2);
    // Without this a catch worth nothing would pass the next check, as 3 times 0 is 0. The 3 is
    // one usual catch and a doubled one.
    EXPECT_GT(usual, 0);
    EXPECT_EQ(me().points, 3 * usual) << room;
  }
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

TEST_F(ContestDeskTest, NobodyShootsBeforeThePlayerCan) {
  for (const int roomId : {kQuick, kDuel}) {
    peer::DeskPlan plan = kQuiet;
    plan.roomId = roomId;
    plan.rivals = 3;
    open(plan);
    // Gives the rivals something to aim at, so that their silence in the first five seconds is not
    // due to an empty sea. The player does not shoot here.
    for (int fish = 0; fish < 10; ++fish) desk->sendFish(1);
    const auto shots = [this] { return std::ranges::count(commands(), int{E_CMD_FL_DESK_BULLET_ADD}); };
    said.clear();
    desk->advance(5);
    EXPECT_EQ(shots(), 0) << roomId;
    desk->advance(20);
    EXPECT_GT(shots(), 0) << roomId;
  }
}

// They are told apart by their names, and an account can be older than the name of another.
TEST_F(ContestDeskTest, NobodyHasThePlayersName) {
  for (const peer::Other& other : peer::others())
    for (const int roomId : {kQuick, kDuel}) {
      world.accounts.recall(world.userId, other.name, {});
      world.opponents = {other.userId};
      open({.seed = static_cast<std::uint32_t>(other.userId), .events = false, .roomId = roomId});
      desk->advance(21);  // they have come
      // A set swallows equal names: a double would leave 1 instead of 2 in the duel and 3 instead
      // of 4 in the match. Empty seats have an empty name.
      std::set<std::string> names;
      for (int seat = 0; seat < 4; ++seat) names.insert(desk->player(seat).nick);
      names.erase("");
      EXPECT_EQ(names.size(), roomId == kDuel ? 2u : 4u) << other.name;
    }
}

TEST_F(ContestDeskTest, WhoMissesTheEndOfAQuickMatchIsToldIt) {
  enter(kQuick, 100, 20);
  win(1);
  desk->advance(5);
  const auto ranks = lastOf<mtPtclCompRank_broadcast>();
  EXPECT_EQ(ranks.ucNumItems, 2);
  EXPECT_EQ(ranks.kRankItem[1].iScore, me().points);
  const int before = gold();
  desk->leaveToBackground();
  // 5 + 20 seconds go past the end at 20 while the player is away. The prize reaches his gold
  // meanwhile, but the result waits for his return.
  desk->advance(20);
  EXPECT_GT(gold(), before);
  EXPECT_EQ(heard<mtPtclCompResult_broadcast>(), 0);
  send(E_CMD_FL_DESK_RESTORE);
  EXPECT_EQ(last(E_CMD_FL_DESK_RESTORE, kReply).kCRRestore.sResult, OK);
  EXPECT_EQ(heard<mtPtclCompResult_broadcast>(), 1);
  EXPECT_EQ(lastOf<mtPtclCompResult_broadcast>().kResultItem[0].iScore, me().points);
}

TEST_F(ContestDeskTest, TheLastPointsAreToldBeforeTheResult) {
  enter(kDuel, 100, 20);
  win(1);
  // The second catch falls half a second before the end, and the ranks that are told last must
  // already hold it.
  desk->advance(19.5);
  win(2);
  desk->advance(1);
  EXPECT_EQ(heard<mtPtclCompResult_broadcast>(), 1);
  EXPECT_EQ(lastOf<mtPtclCompRank_broadcast>().kRankItem[0].iScore, me().points);
}

TEST_F(ContestDeskTest, ACardCanBeTakenAsLongAsItIsShownToWhoHasComeBack) {
  constexpr int kPoker = 33, kNearlyFaded = 19, kShown = 15;
  enter(kPoker, 100);
  const auto dropped = [this] { return last(E_CMD_FL_DESK_DROP_POKER).kSIDropPoker.kDrop.kPoker; };
  for (std::uint8_t bullet = 1; bullet < 60 && dropped().ucValue == 0; ++bullet) win(bullet);
  // The card is taken 19 + 15 = 34 seconds after it dropped, so its time has to count from the
  // restore.
  desk->advance(kNearlyFaded);
  send(E_CMD_FL_DESK_RESTORE);
  desk->advance(kShown);
  send(mtDeskCISelectPoker{.kPoker = dropped()});
  EXPECT_EQ(me().hand.size(), 1u);
}

// A card is its suit and its value, 14 for the ace. Each pair of hands is compared both ways, so
// an order that calls both better fails. In the case of the ace below the two, 2 to 6 beats the
// ace to 5, where the ace counts as 1. In the last one 14, 13, 12, 11, 9 just misses a straight,
// so a pair of twos wins.
TEST(PokerHands, OfOneRankTheBetterCardsOfThatRankWin) {
  using Hand = std::vector<mtCompPokerIt>;
  const struct {
    const char* what;
    Hand better, worse;
  } cases[] = {
      {"the pair before the highest card",
       {{1, 9}, {2, 9}, {3, 3}, {4, 4}, {1, 5}},
       {{3, 8}, {4, 8}, {1, 14}, {2, 13}, {3, 12}}},
      {"the second pair",
       {{1, 9}, {2, 9}, {1, 4}, {2, 4}, {1, 2}},
       {{3, 9}, {4, 9}, {3, 3}, {4, 3}, {1, 14}}},
      {"then the others", {{1, 9}, {2, 9}, {1, 7}, {2, 6}, {1, 4}}, {{3, 9}, {4, 9}, {3, 7}, {4, 6}, {3, 3}}},
      {"three before two",
       {{1, 4}, {2, 4}, {3, 4}, {1, 2}, {2, 2}},
       {{1, 3}, {2, 3}, {3, 3}, {1, 14}, {2, 14}}},
      {"an ace below the two",
       {{1, 2}, {2, 3}, {1, 4}, {2, 5}, {1, 6}},
       {{1, 14}, {2, 2}, {1, 3}, {3, 4}, {1, 5}}},
      {"the rank first",
       {{1, 2}, {2, 2}, {1, 3}, {2, 4}, {1, 5}},
       {{1, 14}, {2, 13}, {1, 12}, {2, 11}, {1, 9}}},
  };
  for (const auto& [what, better, worse] : cases) {
    EXPECT_TRUE(peer::isBetter(better, worse)) << what;
    EXPECT_FALSE(peer::isBetter(worse, better)) << what;
  }
}
