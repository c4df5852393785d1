// The whole sea as a player meets it: every effect, cut off by resets and by leaving.
#include "tests/sea/sea_program.h"

#include <gmock/gmock.h>

#include <fstream>
#include <sstream>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "engine/files.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "tests/drive/script.h"
#include "tests/engine/stage_test.h"
#include "tests/sea/sea_buttons.h"
#include "tests/stage/in_source.h"

namespace {

class SeaProgramTest : public StageTest {
 protected:
  // The program is built last, in the body, because the scenes must be reset and the packaged root
  // set before it starts. That is why program_ is an optional.
  SeaProgramTest() {
    SceneMgr::getInstance().reset();
    engine::files::setPackagedRoot(inSource("pack"));
    program_.emplace();
  }
  void TearDown() override {
    // The fish go before the stage is torn down. The singletons are emptied last, so that the next
    // test doesn't inherit marks, session or user data.
    FishMgr::getInstance().clear();
    StageTest::TearDown();
    EXPECT_THAT(program_->missing(), ::testing::IsEmpty());
    SceneMgr::getInstance().reset();
    worldMarks() = {};
    session() = {};
    UserData::reset();
  }

  // Returns once the room's view has its board, which press() taps. The wait has no limit of its
  // own.
  void dive(int seat) {
    SeaProgram::enter(seat);
    stage.frames();
    while (!FishMgr::getInstance().room()->view().child("board")) stage.settle();
  }
  // Taps the board until the button can be found, at most 30 times. A failed ASSERT_TRUE ends this
  // method but not the test that called it.
  void press(const std::string& button) {
    // More than once: the scene may shake under the finger.
    for (int i = 0; i < 30 && !engine::testing::findTarget(button).problem.empty(); ++i) stage.tap("board");
    ASSERT_TRUE(stage.tap(button));
  }

 private:
  std::optional<SeaProgram> program_;
};

}  // namespace

TEST_F(SeaProgramTest, APlayersFirstMinute) {
  dive(0);
  std::stringstream tour;
  tour << std::ifstream(inSource("tests/sea/tour.txt")).rdbuf();
  const auto frame = [this] {
    stage.settle();
    return true;
  };
  EXPECT_EQ(drive::Script(frame).run(tour.str()), "");
}

TEST_F(SeaProgramTest, EverythingAtOnceAndThenAReset) {
  for (const int seat : {0, 2}) {
    dive(seat);
    int count = 0;
    for (const std::string& button : SeaButtons::names()) {
      if (button == "leave") continue;
      press(button);
      stage.seconds(1);
      // Ten effects pile up, a second apart, before a reset cuts them off. The skipped "leave"
      // doesn't count.
      if (++count % 10 == 0) press("reset");
    }
  }
}

TEST_F(SeaProgramTest, LeavesInTheMiddleOfAnything) {
  int seat = 0;
  for (const std::string& button : SeaButtons::names()) {
    // Gives 2, 0, 2 and so on, so neighbouring buttons are tried from different seats.
    dive(seat = 2 - seat);
    press(button);
    // Short enough that an effect lasting longer is still under way when he leaves.
    stage.seconds(0.4);
    SeaProgram::leave();
    stage.frames();
    EXPECT_FALSE(FishMgr::getInstance().room()) << button;
  }
}
