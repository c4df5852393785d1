// The room and its desk build the same sea, each from its own tables.
#include "tests/fishing/rooms/room_test.h"
#include "tests/peer/fishing/desk.h"

using engine::Vec2;

namespace {

// A desk of the peer runs beside the real room. What it says gathers in a queue and is handed to
// the room, and both advance frame by frame, so their seas can be compared at any moment.
class SameSeaTest : public RoomTest {
 protected:
  static constexpr double kFrame = 1 / 60.0;

  // With the pack as players have it.
  SameSeaTest() {
    // The base class has already entered a room, but the tables have been loaded anew since then,
    // so the room is entered again.
    go(1);
    desk.login();
    deliver();
  }

  void deliver() {
    // The queue is taken out whole because the desk may say more while it advances, which would
    // otherwise grow the vector under the loop. Hearing a message takes a frame of the stage, so
    // the desk gets one too.
    for (const auto& message : std::exchange(said, {})) {
      hear(message);
      desk.advance(kFrame);
    }
  }
  void play(double seconds) {
    for (int frame = 0; frame < seconds / kFrame; ++frame) {
      stage.frames();
      desk.advance(kFrame);
      deliver();
    }
  }

  // Whoever is well on the screen for one is there for the other, too. Answers how many.
  int compare(const char* when) {
    SCOPED_TRACE(when);
    const auto seen = desk.sea().seen();
    for (const auto& fish : seen) {
      const FishPtr here = fishLayer().getFishObject(fish.uid);
      if (!here) {
        // The uid is printed in its two halves: 65538 reads as 1+2.
        ADD_FAILURE() << "no fish " << (fish.uid >> 16) << "+" << (fish.uid & 0xffff);
        continue;
      }
      EXPECT_EQ(here->fish().getFishId(), fish.fishId);
      EXPECT_LT(here->position().distance(throughMiddle(desk.sea().place(fish))), 25) << fish.fishId;
    }
    // The other way round, the desk need only know the fish, not have it on the screen. Dead ones
    // are excused, as the room may still be showing them.
    for (const FishPtr& fish : fishLayer().fishes())
      EXPECT_TRUE(fish->isDead() || desk.sea().find(fish->uid())) << (fish->uid() >> 16);
    return static_cast<int>(seen.size());
  }

  struct PackTables {
    explicit PackTables(const std::string& folder) {
      EXPECT_TRUE(engine::files::write(folder + "reset_data.conf", "# no web service"));
      engine::files::setSearchPaths({folder, "", "config", "Hall", "Fish", "Image", "sound"});
      FishData::getInstance().loadGameConfig();
      loadTables();
    }
  } packTables{stage.folder() + "pack/"};  // before the desk reads its own

  // The desk comes last because it uses the tables, the world and the queue: members are built in
  // this order and destroyed in reverse.
  peer::World world;
  peer::DeskTables tables;
  std::vector<std::vector<char>> said;
  peer::Desk desk{tables,
                  world,
                  [this](const std::vector<char>& message) { said.push_back(message); },
                  {.seed = 1, .seat = 2, .rivals = 0, .events = false}};
};

}  // namespace

TEST_F(SameSeaTest, ThroughTimelinesTidesAndGaps) {
  play(5);
  EXPECT_GT(compare("timeline"), 3);
  desk.sendShoal();
  desk.sendFish(5);
  play(3);
  compare("sent fish");
  const auto restore = [this] {
    room().restoreBehindLoading();
    // The room's own requests go to the fixture's server and not to this desk, so the command to
    // restore is given by hand.
    mtPtclFLDesk_All all{};
    all.ucCMDId = E_CMD_FL_DESK_RESTORE;
    desk.command(all);
    deliver();
    play(1);
  };
  restore();
  EXPECT_GT(compare("after a gap"), 3);
  desk.sendTide(2);
  play(2);
  restore();
  play(8);
  EXPECT_GT(compare("tide"), 0);
  restore();
  compare("tide after a gap");
  play(40);
  EXPECT_GT(compare("next timeline"), 3);
  // Twice over, a new timeline is sent while the desk counts him as away, and the second restore
  // must not upset what the first has built.
  for (const char* const gap : {"after a gap in which the next fish were announced", "after the next gap"}) {
    desk.leaveToBackground();
    desk.sendTimeline();
    play(0.5);
    restore();
    play(4);
    restore();  // as the room has asked
    play(8);
    EXPECT_GT(compare(gap), 3);
  }
}
