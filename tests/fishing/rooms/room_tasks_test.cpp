// The place at the side, the race of the desk, the tasks of a new player and those of the day.
#include <gtest/gtest.h>

#include "tests/fishing/rooms/room_test.h"

namespace {

using enum SidePanel;

// Traced through, the deskTask panel wins over everything, fishBoss over newTask, newTask over
// jackpot and jackpot over nextRoom. Whatever loses stays waiting behind, so each go uncovers the
// next one.
TEST(SidePlaceTest, TheMostImportantPanelComesBack) {
  SidePlace place;
  place.offer(jackpot);
  EXPECT_EQ(place.seen(), jackpot);
  place.offer(newTask);
  EXPECT_EQ(place.seen(), newTask);
  place.come(clownBoss);
  place.come(fishBoss);
  place.come(deskTask);
  // The second offer of a panel that is already waiting neither lifts it above the race nor queues
  // it twice: a single go further down is enough to be rid of it.
  place.offer(newTask);
  EXPECT_EQ(place.seen(), deskTask);
  place.go(clownBoss);  // behind the one that is seen, which stays
  EXPECT_EQ(place.seen(), deskTask);
  place.go(deskTask);
  EXPECT_EQ(place.seen(), fishBoss);
  place.go(fishBoss);
  EXPECT_EQ(place.seen(), newTask);
  // Folding empties the place without giving it away: the jackpot shows only once newTask has
  // really gone.
  place.fold(newTask);
  EXPECT_EQ(place.seen(), std::nullopt);
  EXPECT_TRUE(place.isUp(newTask));
  place.go(newTask);
  EXPECT_EQ(place.seen(), jackpot);
  place.offer(nextRoom);
  EXPECT_EQ(place.seen(), jackpot);
  place.go(jackpot);
  EXPECT_EQ(place.seen(), nextRoom);
}

class RoomTasksTest : public RoomTest {
 protected:
  // Neither gold (1) nor diamonds (2), which login hands out, so a change in its count comes from
  // a task.
  static constexpr int kItem = 4;

  // In kTask[0] the 5 is the number wanted and the 1 the number caught so far, which the panel
  // shows as "1/5". The winner gets 3 of kItem.
  static mtDeskSITaskInfo race(int seconds) {
    mtDeskSITaskInfo task{};
    task.RewardsNum = 1;
    task.LastTime = static_cast<std::uint16_t>(seconds);
    task.kTask[0] = {2, 5, 1};
    task.kRewards[0] = {kItem, 3};
    return task;
  }
  // Type 1 is the list of a new player, type 2 that of the day. State 1 marks a task that is
  // finished but not yet paid: the room answers it with a claim for type 1 and with a red dot for
  // type 2.
  static mtPtclHallTaskList_resp tasks(int type, int id, int state = 0) {
    mtPtclHallTaskList_resp list{};
    list.sResult = OK;
    list.iType = type;
    list.usNum = 1;
    list.kTask[0] = {.iId = id, .iTaskArg = 3, .iCondition = 5, .ucState = static_cast<std::uint8_t>(state)};
    list.kTask[0].usRwNum = 1;
    list.kTask[0].kRewards[0] = {kItem, 2};
    return list;
  }
  // The goods are in the record even when the result is a refusal, so a room that read them
  // without looking at the result would be caught.
  static mtPtclHallTaskRewards_resp paid(int id, int result = OK) {
    mtPtclHallTaskRewards_resp reply{};
    reply.sResult = static_cast<std::int16_t>(result);
    reply.usNum = 1;
    reply.kRewards[0] = {kItem, 2};
    reply.iId = id;
    return reply;
  }
  // The visible flag alone is not enough: a panel that has moved up to y 640 or beyond, or has no
  // height left, does not count as seen. The name must exist in the room, since the node is used
  // unchecked.
  bool isSeen(const char* panel) {
    const engine::Node* node = room().find(panel);
    return node->isVisible() && node->position().y < 640 && node->scaleY() > 0;
  }
  unsigned items() { return user().getPropNum(kItem); }
};

TEST_F(RoomTasksTest, RaceIsWonOnce) {
  login();
  const unsigned before = items();
  push(race(90));
  stage.seconds(1);
  EXPECT_TRUE(room().hasDeskTask());
  EXPECT_TRUE(isSeen("Image_BtnTaskRw"));
  EXPECT_EQ(text("Image_BtnTaskRw/Node_1/numcnt"), "1/5");
  const auto kind = [this](int number) {
    return room().find("Image_BtnTaskRw/Node_" + std::to_string(number));
  };
  EXPECT_FALSE(kind(2)->isVisible() || kind(3)->isVisible()) << "one kind of fish is wanted";
  EXPECT_EQ(kind(1)->position(), kind(2)->position()) << "it is in the middle";
  push(mtDeskSITaskRank{0, {1, 2, 0, 4}});
  EXPECT_TRUE(room().find("TASK_REWARD_RANK_0")->isVisible());
  EXPECT_FALSE(room().find("TASK_REWARD_RANK_1")->isVisible());  // nobody sits there
  // The same result comes twice. The first ends the race, so the second finds none to pay for: 3
  // goods more, not 6.
  push(mtDeskSITaskResult{0, 0});
  push(mtDeskSITaskResult{0, 0});
  EXPECT_EQ(items(), before + 3);
  EXPECT_FALSE(room().hasDeskTask());
  EXPECT_FALSE(room().find("TASK_REWARD_RANK_0")->isVisible());
  stage.seconds(5);
  EXPECT_FALSE(isSeen("Image_BtnTaskRw"));
  // The player sits at seat 0. Seat 1 is somebody else, while 4 and 255 lie beyond the four places
  // in the rank record; none of them may pay him.
  for (const int winner : {1, 4, 255}) {
    push(race(90));
    push(mtDeskSITaskResult{0, static_cast<std::uint8_t>(winner)});
    stage.seconds(3);
  }
  EXPECT_EQ(items(), before + 3);
}

TEST_F(RoomTasksTest, APanelOnItsWayOutComesBackAtOnce) {
  login();
  // These panels are built over a layout of the test's own with two bare nodes, so nothing else in
  // the room moves them.
  RoomFrame frame{room(), room(), {}, std::make_shared<engine::Node>()};
  const auto pool = std::make_shared<engine::Node>(), boss = std::make_shared<engine::Node>();
  pool->setName("Image_BtnCaijin");
  boss->setName("Image_BtnFishBoss");
  for (const auto& panel : {pool, boss}) frame.layout->add(panel);
  room().add(frame.layout);
  SidePanels panels(frame);
  panels.build(*frame.layout);
  panels.offer(jackpot);
  stage.seconds(0.5);
  panels.come(fishBoss);
  // Short enough that the jackpot is still on its way up. When the boss goes, y must fall again
  // within 0.1 seconds instead of first finishing the way out.
  stage.seconds(0.2);
  const float left = pool->position().y;
  EXPECT_GT(left, 0);
  panels.go(fishBoss);
  stage.seconds(0.1);
  EXPECT_LT(pool->position().y, left);
}

TEST_F(RoomTasksTest, WhoeverShootsOrReadsGoesOnWhileARaceIsAnnounced) {
  login();
  const auto window = std::make_shared<engine::Node>();
  room().showPop(window);
  // The announcement carries the same record as the ranks but under another command, which is why
  // the command is named here.
  push(E_CMD_FL_DESK_TASK_COMING, mtDeskSITaskRank{});
  EXPECT_TRUE(room().hasDeskTask());
  EXPECT_TRUE(window->isVisible());
  // With the test's own window gone, only the announcement can still count as a window, and the
  // tap below must shoot through it.
  window->removeSelf();
  EXPECT_TRUE(room().hasWindows()) << "the announcement";
  stage.tap(engine::Vec2{568, 320});
  EXPECT_EQ(commands<mtDeskCIBulletAdd>().size(), 1u);
  stage.seconds(7);
  EXPECT_FALSE(room().hasWindows());
}

TEST_F(RoomTasksTest, NewPlayerIsPaidAndGoesOn) {
  login();
  const unsigned before = items();
  receive(tasks(1, 7));
  stage.seconds(1);
  EXPECT_TRUE(isSeen("Image_BtnNTask"));
  // Task 8 is not the one shown, so its 4 must not reach the label; the 2 for task 7 does.
  receive(mtPtclHallTaskSchedule_bc{8, 4});
  receive(mtPtclHallTaskSchedule_bc{7, 2});
  EXPECT_EQ(text("Image_BtnNTask/Node_2/countnum"), "2/5");
  // 113 is the claim for a reward and 112 the request for a list. Both are counted relative to
  // now, as the room has already sent some.
  const int claims = requests(113), lists = requests(112);
  receive(mtPtclHallTaskFinished_bc{1, 7});
  EXPECT_EQ(requests(113), claims + 1);
  receive(paid(8));  // of a window
  // A refusal pays nothing and shows no tip, but within two seconds the room asks for the list
  // again.
  receive(paid(7, FAIL_PWD));
  EXPECT_EQ(items(), before);
  EXPECT_FALSE(room().find("Image_BtnNTask/Image_ComTip")->isVisible());
  stage.seconds(2);
  EXPECT_EQ(requests(112), lists + 1);
  // The list alone, with state 1 and no message that the task is finished, must lead to a second
  // claim.
  receive(tasks(1, 7, 1));
  stage.seconds(1.5);
  EXPECT_EQ(requests(113), claims + 2);
  receive(paid(7));
  receive(paid(7));
  EXPECT_EQ(items(), before + 2);
  mtPtclHallTaskList_resp over{.sResult = OK, .iType = 1, .ucIsOver = 1};
  receive(over);
  stage.seconds(4.5);
  EXPECT_FALSE(isSeen("Image_BtnNTask"));
  EXPECT_TRUE(isSeen("Image_SwitchToRoom2"));
}

TEST_F(RoomTasksTest, ATaskWhoseEndWasMissedIsAskedForAnew) {
  login();
  const int lists = requests(112);
  room().restoreBehindLoading();
  // Each restore asks for two lists, whether or not the earlier ones were answered, hence 2 and
  // then 4.
  EXPECT_EQ(requests(112), lists + 2) << "the first lists, too, may have been lost";
  receive(tasks(1, 7));
  room().restoreBehindLoading();
  EXPECT_EQ(requests(112), lists + 4);
  receive(tasks(1, 8));
  stage.seconds(1.5);
  const int claims = requests(113);
  receive(mtPtclHallTaskFinished_bc{1, 8});
  EXPECT_EQ(requests(113), claims + 1);
  const unsigned before = items();
  room().restoreBehindLoading();
  receive(tasks(1, 9));
  // The reply is matched with the claim that was sent for task 8, not with task 9, which has taken
  // its place on the panel.
  receive(paid(8));
  EXPECT_EQ(items(), before + 2) << "whatever is shown by now";
}

TEST_F(RoomTasksTest, AClaimThatIsAlwaysRefusedIsNotRepeatedForEver) {
  login();
  const int claims = requests(113);
  // Each round shows the finished task again. The first three lead to a claim that is refused;
  // after that the room gives up, so six rounds make three claims.
  for (int i = 0; i < 6; ++i) {
    receive(tasks(1, 7, 1));
    stage.seconds(1.5);
    if (i < 3) receive(paid(7, FAIL_PWD));
  }
  EXPECT_EQ(requests(113), claims + 3);
}

TEST_F(RoomTasksTest, DailyTasksArePagedUntilNothingNewComes) {
  login();
  const int lists = requests(112);
  // A page with an unknown task makes the room ask for the next. The same page again brings
  // nothing new, which ends the paging; otherwise it would ask without end.
  receive(tasks(2, 5));
  EXPECT_EQ(requests(112), lists + 1);
  receive(tasks(2, 5));
  EXPECT_EQ(requests(112), lists + 1);
  EXPECT_FALSE(user().taskDot);
  receive(tasks(2, 6, 1));
  EXPECT_TRUE(user().taskDot);
  EXPECT_TRUE(room().find("Image_liveness/Image_tip")->isVisible());
}

}  // namespace
