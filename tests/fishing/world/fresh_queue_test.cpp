/*
 * Checks the queue of fish that are still to be born: how timelines and formations become numbered
 * entries, in what order these leave, and how late joiners skip what is over. The queue gets its
 * formations and track lengths from two lambdas, and draws its uids from the shared FishNumbers,
 * whose state decides the numbers each test expects.
 */
#include "fishing/world/fresh_queue.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

namespace {

constexpr int kSchool = 112;  // a formation

class FreshQueueTest : public testing::Test {
 protected:
  std::vector<std::uint32_t> uids() const {
    std::vector<std::uint32_t> all;
    for (const auto& fish : queue.fish()) all.push_back(fish.uid);
    return all;
  }

  FishNumbers numbers;
  FreshQueue queue{numbers,
                   {.formation =
                        [](int id) {
                          // The member with index 0 is born last. The coordinates try a fraction
                          // and a value far beyond 16 bits.
                          const std::vector<stFishGroupItem> school{
                              {.index = 0, .fishId = 3, .frame = 40, .trackId = 7, .x = -12.7f, .y = 30},
                              {.index = 1, .fishId = 1, .frame = 0, .trackId = 7, .x = 1e9f, .y = 0},
                              {.index = 2, .fishId = 2, .frame = 0, .trackId = 7},
                          };
                          return id == kSchool ? school : std::vector<stFishGroupItem>();
                        },
                    .trackLength = [](int id) { return id == 7 ? 100 : 10; }}};
};

}  // namespace

TEST_F(FreshQueueTest, BothSidesNumberAFormationAlike) {
  numbers.set(5);
  const std::vector<stFishSingleItem> timeline{
      {.index = 0, .fishId = 100, .frame = 10, .trackId = kSchool},
      {.index = 1, .fishId = 100, .frame = 10, .trackId = 999},  // has no members, and a number all the same
      {.index = 2, .fishId = 9, .frame = 10, .trackId = 4}};
  queue.setFreshFish(timeline, 1000);
  // The formation has number 5, the empty one uses up 6 and the single fish gets 7. Members count
  // from 1 by their frames, so the one at frame 40 is + 3. It is born at 1000 + 10 + 40 = 1050 and
  // comes last in the queue.
  EXPECT_THAT(uids(), ElementsAre((5 << 16) + 1, (5 << 16) + 2, 7 << 16, (5 << 16) + 3));
  EXPECT_EQ(numbers.next(), 8u << 16);
  const stFishFreshItem& last = queue.fish().back();
  EXPECT_EQ(last.bornFrame, 1050);
  EXPECT_EQ(last.fishId, 3);
  EXPECT_EQ(last.tracks[0].usTrackId, 7);
  EXPECT_EQ(last.tracks[0].sTrackX, -12);
  EXPECT_EQ(last.tracks[0].sTrackY, 30);
  queue.removeFreshDataByUid((5 << 16) + 2);
  EXPECT_THAT(uids(), ElementsAre((5 << 16) + 1, 7 << 16, (5 << 16) + 3));
  // The bare number of a formation removes the members that are left.
  queue.removeFreshDataByUid(5 << 16);
  EXPECT_THAT(uids(), ElementsAre(7 << 16));
}

TEST_F(FreshQueueTest, FishAreBornInTheOrderOfTheirFramesAndNumbers) {
  for (const auto& [uid, frame] : {std::pair{3u, 20}, {0xffff0000u, 10}, {2u, 20}, {9u, 10}})
    queue.add({.uid = uid, .bornFrame = frame, .trackCount = 1});
  // Equal frames go by uid without a sign: as a signed number, 0xffff0000 would be negative and
  // come before 9.
  EXPECT_THAT(uids(), ElementsAre(9, 0xffff0000u, 2, 3));
  EXPECT_EQ(queue.takeDue(9).size(), 0u);
  EXPECT_EQ(queue.takeDue(10).size(), 2u);
  EXPECT_THAT(uids(), ElementsAre(2, 3));
  EXPECT_EQ(queue.takeDue(1000).size(), 2u);
  EXPECT_THAT(queue.fish(), IsEmpty());
}

TEST_F(FreshQueueTest, AScheduleIsTakenUpWhereTheServerIs) {
  std::vector<stFishSingleItem> timeline{{.index = 0, .fishId = 1, .frame = 49},
                                         {.index = 1, .fishId = 1, .frame = 50},
                                         {.index = 2, .fishId = 1, .frame = 300}};
  // The schedule starts at 1000 and the server is at 1050, so frame 49 is over and frame 50 is
  // just due.
  removeFishCfgByFrame(timeline, 1000, 1050);
  ASSERT_EQ(timeline.size(), 2u);
  // The shift arrives before its fish is in the queue and must be kept until uid 1 << 16 is given
  // out.
  queue.addEffectFrameFish({.bornShift = 40, .uid = 1 << 16});
  queue.setFreshFish(timeline, 1000);
  EXPECT_EQ(queue.fish()[0].bornShift, 40) << "slowing holds it back";

  struct Case {
    int frame;
    size_t left;
  };
  // A fish goes once its way is over. Track 0 lasts 10 frames, so the first ends at 1050 + 40 + 10
  // = 1100 and the second at 1300 + 10 = 1310.
  for (const Case& c : {Case{1099, 2}, Case{1100, 1}, Case{1309, 1}, Case{1310, 0}}) {
    queue.removeFishDataByFrameWithTrack(c.frame);
    EXPECT_EQ(queue.fish().size(), c.left) << c.frame;
  }
}
