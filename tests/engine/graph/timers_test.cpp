/*
 * Checks when named timers and per-frame callbacks are called, how often and in which order, by
 * playing stage time frame by frame. Each test schedules callbacks that write to a log or a list,
 * lets the stage run a counted number of frames, and compares what was written. Timers belong to
 * an Owner, either the fixture's plain one or a node, and a name identifies a timer within its
 * owner. A frame lasts 1/60 s, so 0.1 s is six frames, and the expected numbers follow from that.
 */
#include "engine/timers.h"

#include <gmock/gmock.h>

#include "engine/stage.h"
#include "tests/engine/stage_test.h"

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

class Timers : public StageTest {
 protected:
  struct Holder : Owner {};
  std::vector<std::string> log;
  Holder owner;
};

// The rounds share one owner and one name, so each new timer replaces that of the round before,
// whose references to called and sum have ended with its loop body.
TEST_F(Timers, EachIntervalKeepsItsAverageAndItsSecondsAddUp) {
  struct Case {
    double interval;
    int calls;  // in 600 frames, 10 s
    double seconds;
  };
  // An interval shorter than a frame gives several calls in one: 10 / 0.005 = 2000 in 600 frames.
  // 0.015 fits 666 times and adds up to 9.99, the rest being still open. But 0.016, which would
  // fit 625 times, is expected once per frame with the frame's own time, so that an interval this
  // close to a frame does not call twice in some of them.
  for (const auto& [interval, calls, seconds] : {Case{0, 600, 10},
                                                 {0.016, 600, 10},
                                                 {1.0 / 60, 600, 10},
                                                 {0.005, 2000, 10},
                                                 {0.015, 666, 9.99},
                                                 {0.02, 500, 10},
                                                 {0.3f, 33, 9.9},
                                                 {10, 1, 10}}) {
    SCOPED_TRACE(interval);
    int called = 0;
    double sum = 0;
    every(owner, "t", interval, [&](double passed) {
      ++called;
      sum += passed;
    });
    stage.frames(600);
    EXPECT_EQ(called, calls);
    EXPECT_NEAR(sum, seconds, 1e-4);
  }
}

TEST_F(Timers, RepeatsAndDelaysAreCounted) {
  std::vector<long> frames;
  long frame = 0;
  // The counter runs ahead of the timers of the same frame, so a timer called in the first frame
  // already reads 1.
  everyFrame(owner, -1, [&](double) { ++frame; });
  // The 2 counts repeats after the first call, which makes three calls: at 0.5 s, frame 30, and
  // then every six frames. After the last one the timer is gone by itself.
  every(owner, "t", 0.1, [&](double) { frames.push_back(frame); }, 2, 0.5);
  stage.seconds(3);
  EXPECT_THAT(frames, ElementsAre(30, 36, 42));
  EXPECT_FALSE(isScheduled(owner, "t"));

  frames.clear();
  frame = 0;
  // With interval 0 the delay still holds, and the repeats then follow in neighbouring frames: 30,
  // 31, 32.
  every(owner, "each frame after a while", 0, [&](double) { frames.push_back(frame); }, 2, 0.5);
  once(owner, "at once", 0, [&] { frames.push_back(frame); });
  stage.seconds(1);
  EXPECT_THAT(frames, ElementsAre(1, 30, 31, 32));
}

// The frame ends at 0.0167 s. Within it fall 0.002 twice, 0.005, 0.010, 0.013 and 0.015, and the
// timer without an interval comes at the frame's end. Equal times keep the order of scheduling, so
// "sooner" precedes "sooner too".
TEST_F(Timers, ThoseDueInOneFrameRunByTimeAndThenByScheduling) {
  const auto write = [&](const std::string& text) { return [this, text](double) { log.push_back(text); }; };
  every(owner, "frame", 0, write("frame"));
  every(owner, "later", 0.013, write("later"), 0);
  every(owner, "sooner", 0.002, write("sooner"), 0);
  every(owner, "short", 0.005, write("short"), 2);
  every(owner, "sooner too", 0.002, write("sooner too"), 0);
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("sooner", "sooner too", "short", "short", "later", "short", "frame"));
}

TEST_F(Timers, ACallbackMayCancelAndRescheduleItselfAndOthers) {
  every(owner, "restless", 0.01, [&](double) {
    log.push_back("first");
    cancel(owner, "other");
    cancel(owner, "unknown");
    // Taking its own name again replaces the repeating timer while that one is being called. The
    // new one is due 0.1 s later, in frame 7, hence the steps of 1, 5 and 1 frames.
    once(owner, "restless", 0.1, [&] { log.push_back("second"); });
    EXPECT_TRUE(isScheduled(owner, "restless"));
  });
  every(owner, "other", 0.01, [&](double) { log.push_back("cancelled"); });
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("first"));
  stage.frames(5);
  EXPECT_THAT(log, ElementsAre("first"));
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("first", "second"));

  every(owner, "pending", 0.01, [&](double) { log.push_back("replaced"); });
  // The same name again drops the first timer, so nothing is due within these ten frames.
  every(owner, "pending", 9, [&](double) {});
  stage.frames(10);
  EXPECT_THAT(log, ElementsAre("first", "second"));
}

TEST_F(Timers, EndWithTheirOwnerAlsoInsideTheirOwnCallback) {
  auto mortal = std::make_unique<Holder>();
  // The callback destroys its own owner and then reads what it captured. A hundred characters are
  // too many for a string's inner buffer in the common libraries, so a callback freed too early
  // would show up as a read of freed memory.
  every(*mortal, "short", 0.001, [&, kept = std::string(100, 'x')](double) {
    mortal.reset();
    log.push_back(kept.substr(99));
  });
  every(*mortal, "another", 0.001, [&](double) { log.push_back("never"); });
  // This one cancels itself and its neighbour "of the same", still finishes, and is not called in
  // the second and third frame.
  everyFrame(owner, 0, [&](double) {
    cancelTimers(owner);
    log.push_back("once");
  });
  every(owner, "of the same", 0, [&](double) { log.push_back("never"); });
  stage.frames(3);
  EXPECT_THAT(log, ElementsAre("once", "x"));
}

// While the node is outside the running scene its time stands still: the second played before root
// gets child does not count, and the full six frames are needed afterwards.
TEST_F(Timers, OfANodeWaitUntilItRunsAndEndWithItsRemoval) {
  const auto root = std::make_shared<Node>(), child = std::make_shared<Node>(),
             inner = std::make_shared<Node>();
  child->add(inner);
  stage.show(root);
  once(*inner, "t", 0.1, [&] { log.push_back("inner"); });
  stage.seconds(1);
  EXPECT_THAT(log, IsEmpty());
  root->add(child);
  stage.frames(5);
  EXPECT_THAT(log, IsEmpty());
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("inner"));

  once(*inner, "t", 0.1, [&] { log.push_back("removed"); });
  everyFrame(*inner, 0, [&](double) { log.push_back("removed"); });
  // Removing an ancestor ends the timers of the whole branch, and adding it again does not bring
  // them back.
  child->removeSelf();
  EXPECT_FALSE(isScheduled(*inner, "t"));
  root->add(child);
  stage.seconds(1);
  EXPECT_THAT(log, ElementsAre("inner"));
}
