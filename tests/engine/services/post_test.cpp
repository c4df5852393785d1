/*
 * Checks on which thread and in which order posted work runs. Work posted from any thread here
 * waits for runPosted(), and background work brings its result back the same way, provided that
 * its owner still lives.
 */
#include <gmock/gmock.h>

#include <memory>
#include <thread>

#include "tests/engine/services/services_test.h"

using ::testing::ElementsAre;

class PostTest : public ServicesTest {
 protected:
  std::vector<int> calls;
};

TEST_F(PostTest, PostedWorkRunsInOrderAndWhatItPostsWaitsForTheNextFrame) {
  engine::post([&] {
    calls.push_back(1);
    engine::post([&] { calls.push_back(3); });
  });
  // The join makes sure that 2 is queued after 1 and before the first runPosted().
  std::thread([&] { engine::post([&] { calls.push_back(2); }); }).join();
  EXPECT_TRUE(calls.empty());
  engine::runPosted();
  EXPECT_THAT(calls, ElementsAre(1, 2));
  engine::runPosted();
  EXPECT_THAT(calls, ElementsAre(1, 2, 3));
}

TEST_F(PostTest, BackgroundWorkRunsElsewhereAndIsToldAboutHere) {
  std::thread::id there, here;
  engine::inBackground(
      owner, [&] { there = std::this_thread::get_id(); }, [&] { here = std::this_thread::get_id(); });
  settle();
  EXPECT_NE(there, std::this_thread::get_id());
  EXPECT_EQ(here, std::this_thread::get_id());
}

TEST_F(PostTest, ResultForAnOwnerThatHasGoneIsDroppedAndItsCaptureEndsOnTheMainThread) {
  std::thread::id ended;
  auto guard = std::shared_ptr<int>(new int, [&](int* number) {
    ended = std::this_thread::get_id();
    delete number;
  });
  {
    const engine::Owner shortLived;
    // Moving the guard leaves the callback as its only holder, so the deleter's thread is the one
    // on which the dropped callback was destroyed.
    engine::inBackground(shortLived, [] {}, [this, guard = std::move(guard)] { calls.push_back(*guard); });
  }
  settle();
  EXPECT_TRUE(calls.empty());
  EXPECT_EQ(ended, std::this_thread::get_id());
}
