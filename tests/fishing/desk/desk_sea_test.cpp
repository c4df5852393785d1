// The server's sea: who swims under which number, and how a client that comes late hears of it.
#include <set>

#include "tests/fishing/desk/desk_test.h"

using testing::ElementsAre;
using testing::Pair;

namespace {

// Lets time pass over a sea with known schedules and checks the number of each fish, then the
// state from which a returning client rebuilds that sea. A number has a counter in its upper 16
// bits and the member of a group below: numbered(2, 1) is 131073. The small fixture writes its own
// schedules before the first open(), because the tables are made there. Tests that need the real
// pack use DeskTest instead.
constexpr std::uint32_t numbered(std::uint32_t counter, std::uint32_t member = 0) {
  return (counter << 16) + member;
}

// A sea of few fish, on tracks of the real pack.
class DeskSeaTest : public DeskTest {
 protected:
  DeskSeaTest() {
    const std::string folder = stage.folder();
    // A constructor cannot hold an ASSERT, so the outcome is kept for the tests to check first.
    // The first failed write stops the rest.
    isReady = engine::files::write(folder + "100.dat", "[4](0,7,30,1,0,0)(1,8,0,1,0,0)(2,9,0,1,0,0)@") &&
              engine::files::write(folder + "300.dat", "[1]{100-0}(4,20)(4,0)@") &&
              engine::files::write(folder + "refresh_1.dat",
                                   "[1](2,400,3)(100,390,4)(1,300,2)@[2](5,10,2)(6,0,2)@");
  }

  std::vector<std::pair<std::uint32_t, int>> swimming() const {
    std::vector<std::pair<std::uint32_t, int>> all;
    for (const auto& [uid, fish] : desk->sea().fish()) all.emplace_back(uid, fish.fishId);
    return all;
  }

  bool isReady = false;
};

}  // namespace

TEST_F(DeskSeaTest, FishOfSchedulesAreNumberedAsTheClientDoesIt) {
  ASSERT_TRUE(isReady);
  open();
  desk->advance(2);
  // Numbers follow the second figure of the schedule, not the order of its entries: 300 is fish 1,
  // 390 the group, 400 fish 2. Within the group 8 and 9 come before 7, which has the delay of 30.
  EXPECT_THAT(swimming(), ElementsAre(Pair(numbered(1), 1), Pair(numbered(2, 1), 8), Pair(numbered(2, 2), 9),
                                      Pair(numbered(2, 3), 7), Pair(numbered(3), 2)));
  desk->sendTide(1);
  EXPECT_TRUE(desk->sea().fish().empty());
  // At 20 frames a second this is 120 frames, enough for the preparation and for both waves of the
  // tide. The counter began again at 1 with the tide.
  desk->advance(6);
  EXPECT_THAT(swimming(),
              ElementsAre(Pair(numbered(1, 1), 8), Pair(numbered(1, 2), 9), Pair(numbered(1, 3), 7),
                          Pair(numbered(2, 1), 8), Pair(numbered(2, 2), 9), Pair(numbered(2, 3), 7)));
  // The timeline after it goes on with the numbers.
  desk->advance(4);
  EXPECT_EQ(desk->sea().state(), FishState::normal);
  // The tide used up 1 and 2. The second schedule then lists fish 5 at 10 and fish 6 at 0, so 6
  // comes first and gets 3.
  EXPECT_EQ(desk->sea().find(numbered(3))->fishId, 6);
  EXPECT_EQ(desk->sea().find(numbered(4))->fishId, 5);
}

TEST_F(DeskTest, EachVisitBeginsWithOtherFishUnlessTheSeatIsChosen) {
  const auto timelines = [this](int seat) {
    std::set<int> found;
    for (std::uint32_t seed = 1; seed <= 20; ++seed) {
      // With seat -1 the seed decides which timeline comes first, and twenty seeds are enough to
      // meet all four. With a chosen seat it is the first timeline for every seed.
      open({.seed = seed, .seat = seat, .rivals = 0, .events = false});
      EXPECT_FALSE(desk->sea().seen().empty()) << seed;
      found.insert(last(E_CMD_FL_DESK_FISH_CUR).kSIFishCur.usRefreshNorId);
    }
    return found;
  };
  EXPECT_THAT(timelines(-1), ElementsAre(1, 2, 3, 4));
  EXPECT_THAT(timelines(0), ElementsAre(1));
}

// An armed torpedo holds the cannon until one comes, in tides too.
TEST_F(DeskTest, AFishForTorpedoesIsNearlyAlwaysInSight) {
  constexpr int kEvening = 800;  // seconds
  const auto isTarget = [this](const peer::ServerSea::Fish& fish) {
    return tables->species(fish.fishId).death == DeadTrigger::torpedoTarget;
  };
  open({.seed = 1, .seat = 0, .rivals = 0});
  int seconds = 0, gap = 0;
  for (int second = 0; second < kEvening; ++second) {
    desk->advance(1);
    const bool isThere = std::ranges::any_of(desk->sea().seen(), isTarget);
    seconds += isThere;
    // The gap counts seconds in a row without a target and starts again at 0 when one is seen.
    gap = isThere ? 0 : gap + 1;
    ASSERT_LT(gap, 10) << "after " << second << " s";
  }
  // At least 680 of the 800 seconds have a target in sight. The limit on gaps alone would allow
  // many short ones.
  EXPECT_GT(seconds, 0.85 * kEvening);
}

TEST_F(DeskSeaTest, AFullStateLetsTheClientBuildTheSameSea) {
  ASSERT_TRUE(isReady);
  open();
  EXPECT_THAT(commands(), ElementsAre(1, 0, 0, 0, 0, 4));
  // This one belongs to no schedule, so the client cannot work it out and has to be told of it in
  // kFishInfo.
  const std::uint32_t whale = desk->sendFish(301);
  desk->advance(2);
  shoot(1);
  desk->forceCatch();
  report(1, {numbered(2, 2)});
  // Skill 1 holds the fish: the 3 seconds after it do not move their frame, which stands at 440
  // below.
  send(mtDeskCIFishSkill{.usSkillId = 1});
  desk->advance(3);
  said.clear();
  send(E_CMD_FL_DESK_RESTORE);
  EXPECT_EQ(last(E_CMD_FL_DESK_RESTORE, kReply).kCRRestore.sResult, OK);
  EXPECT_THAT(commands(), ElementsAre(1, 0, 0, 0, 0, 4));
  const mtDeskSIFishCur state = last(E_CMD_FL_DESK_FISH_CUR).kSIFishCur;
  EXPECT_EQ(state.ucState, REFRESH_STATE_NORMAL);
  EXPECT_EQ(state.usFishFrameCur, 440);
  EXPECT_EQ(state.usFishFrameLast, state.usStateFrame);  // the whole schedule is numbered anew …
  EXPECT_EQ(state.usIdLast, 1);                          // … from here
  EXPECT_EQ(state.usFrameFreezing, 5 * 20);
  // A client that replays the schedule would bring the caught fish back, so the dead are listed by
  // number.
  ASSERT_EQ(state.ucNumDead, 1);
  EXPECT_EQ(state.puiIdDead[0], numbered(2, 2));
  ASSERT_EQ(state.ucNumFishInfo, 1);
  EXPECT_EQ(numbered(state.kFishInfo[0].usId), whale);
}

TEST_F(DeskSeaTest, ATideThatIsUnderWayIsTakenUpInTheMiddle) {
  ASSERT_TRUE(isReady);
  open();
  desk->sendTide(1);
  desk->advance(1);
  send(E_CMD_FL_DESK_RESTORE);
  mtDeskSIFishCur state = last(E_CMD_FL_DESK_FISH_CUR).kSIFishCur;
  EXPECT_EQ(state.ucState, REFRESH_STATE_TIDE_PREPARE);
  EXPECT_EQ(state.usFishFrameCur, 20);
  EXPECT_EQ(state.usNextStateFrame, last(E_CMD_FL_DESK_FISH_TIDE).kSIFishTidePrepare.usTideFrame);
  desk->advance(4);
  send(E_CMD_FL_DESK_RESTORE);
  state = last(E_CMD_FL_DESK_FISH_CUR).kSIFishCur;
  EXPECT_EQ(state.ucState, REFRESH_STATE_TIDE);
  // The tide began at frame 61 and the client joins at frame 100, so it has 39 frames to catch up
  // with.
  EXPECT_EQ(state.usStateFrame, 61);
  EXPECT_EQ(state.usFishFrameCur, 100);
  EXPECT_EQ(state.usIdLast, 1);
}
