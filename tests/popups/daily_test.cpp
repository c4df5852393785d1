// What the player gets for coming back: daily tasks, the monthly sign-in, the awards of his first days.
#include <gmock/gmock.h>

#include <string>
#include <vector>

#include "core/player/user_data.h"
#include "core/texts.h"
#include "net/protocol/gifts.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/tasks.h"
#include "popups/items/item_windows.h"
#include "tests/popups/popups_test.h"
#include "tests/ui/window_test.h"

using ::testing::ElementsAre;

namespace {

// These tests have no server: they open a window, hand it replies made by the test and look at
// what it shows, books and asks for. Requests that wait for an answer are seen through isKept(),
// and clearNetOff() forgets them, so a check after it speaks only of what was asked since.
class DailyWindowTest : public WindowTest {
 protected:
  // The user's data is one object for the whole program. It is reset before and after, so that
  // neither an earlier test nor a later one shares it.
  DailyWindowTest() {
    items::addWindows();
    UserData::reset();
  }
  ~DailyWindowTest() override { UserData::reset(); }

  // Builds one page of the list from pairs of id and state. The id is also the description, so
  // that shownTasks() can tell the order by it. Without isOver the window has to ask for another
  // page.
  static mtPtclHallTaskList_resp tasks(std::initializer_list<std::pair<int, int>> idsAndStates,
                                       bool isOver = true) {
    mtPtclHallTaskList_resp page{.sResult = OK, .iType = 2, .ucIsOver = isOver};
    for (const auto& [id, state] : idsAndStates) {
      // usNum gives the place and counts the task in one step. Nothing checks the size of kTask,
      // so a test must not list more than fit.
      mtHallTaskListItem& task = page.kTask[page.usNum++];
      task = {.iId = id, .iCondition = 5, .iCurVal = 7, .ucState = static_cast<std::uint8_t>(state)};
      // copy() writes no closing zero. The array was zeroed by the line above, and the last byte
      // is left out to keep it so.
      std::to_string(id).copy(task.pcDesc, sizeof task.pcDesc - 1);
    }
    return page;
  }
  static std::vector<std::string> shownTasks(engine::Node& window) {
    std::vector<std::string> shown;
    const auto* const list = window.find<engine::List>("ListView_Items");
    for (int i = 0; i < list->count(); ++i) shown.push_back(text(*list->item(i), "Text_Content"));
    return shown;
  }
  UserData& user = UserData::getInstance();
};

}  // namespace

TEST_F(DailyWindowTest, TasksOfAllPagesStandInOneListWithTheClaimableOnesFirst) {
  auto& window = *open(windows::kPopDayLiveness).lock();
  SceneMgr::getInstance().clearNetOff();
  // State 1 can be claimed, 0 is still to be done and 2 is behind the player.
  answer(tasks({{3, 2}, {1, 0}, {2, 1}}, false));
  EXPECT_TRUE(SceneMgr::getInstance().isKept(112)) << "the next page";
  SceneMgr::getInstance().clearNetOff();
  // Task 2 comes again with another state: the newer one counts and the task isn't listed twice.
  answer(tasks({{2, 0}, {4, 1}}, false));
  // The progress is 7 of 5 in every task and is shown as 5/5.
  EXPECT_THAT(shownTasks(window), ElementsAre("4 (5/5)", "2 (5/5)", "1 (5/5)", "3 (5/5)"));
  SceneMgr::getInstance().clearNetOff();
  answer(tasks({{4, 1}}, false));
  EXPECT_FALSE(SceneMgr::getInstance().isKept(112)) << "a page that brought no new task is the last";
}

TEST_F(DailyWindowTest, ATaskPromisesWhatItPays) {
  auto& window = *open(windows::kPopDayLiveness).lock();
  // Gives the same task other rewards and returns the number beside it, or nothing when that
  // number is hidden.
  const auto promised = [&](std::vector<mtGoodsVal> rewards) {
    auto page = tasks({{1, 0}}, true);
    page.kTask[0].usRwNum = static_cast<std::uint16_t>(rewards.size());
    std::ranges::copy(rewards, page.kTask[0].kRewards);
    answer(page);
    const auto* const count = window.find<engine::NumberLabel>("AtlasLabel_GoodsNum");
    return count->isVisible() ? count->text() : "";
  };
  // Gold goes before diamonds even when it comes last, and the points of liveness are no promise
  // of their own. The "/" belongs to the text of the number.
  EXPECT_EQ(promised({{kLiveness, 10}, {kDiamond, 5}, {kGold, 800}}), "/800");
  EXPECT_EQ(promised({{kLiveness, 10}, {kDiamond, 5}}), "/5");
  EXPECT_EQ(promised({{kLiveness, 10}}), "");
  EXPECT_EQ(promised({}), "/2000") << "the usual gold";
}

TEST_F(DailyWindowTest, TheTasksAreAskedForAgainUntilAllPagesAndThePointsHaveCome) {
  // Reconnects while nothing is kept, so a kept 112 can come only from the window asking anew.
  const auto isAskedAgain = [this] {
    SceneMgr::getInstance().clearNetOff();
    reconnect();
    return SceneMgr::getInstance().isKept(112);
  };
  open(windows::kPopDayLiveness);
  answer(tasks({{1, 0}}, false));
  answer(mtPtclHallActivityInfo_resp{.iNum = 1});
  EXPECT_TRUE(scene().isShowWait()) << "whoever waits is told of a loss";
  EXPECT_TRUE(isAskedAgain()) << "the second page is missing";
  answer(tasks({{1, 0}}, false));
  answer(tasks({{2, 0}}));
  // The points came before the connection was lost. After the reconnect both parts are awaited
  // afresh, so the earlier ones don't count.
  EXPECT_TRUE(isAskedAgain()) << "the points are missing";
  answer(tasks({{1, 0}, {2, 0}}));
  answer(mtPtclHallActivityInfo_resp{.iNum = 1});
  EXPECT_FALSE(isAskedAgain());
}

TEST_F(DailyWindowTest, NobodyWaitsForTasksThatTheServerRefuses) {
  open(windows::kPopDayLiveness);
  // A refusal is an answer as well. If only a full list ended the waiting, the player would be
  // stuck behind it.
  answer(mtPtclHallTaskList_resp{.sResult = FAIL_SYSTEM});
  answer(mtPtclHallActivityInfo_resp{.iNum = 1});
  EXPECT_FALSE(scene().isShowWait());
}

// The hall's refresh would bring gold and diamonds alone.
TEST_F(DailyWindowTest, AfterALostAnswerTheBagIsAskedFor) {
  // Taps a button and reconnects without any reply, so the window can't know whether the server
  // has paid. Then all windows are closed for the next round.
  const auto loseAnswerTo = [this](const char* button) {
    stage.tap(button);
    SceneMgr::getInstance().clearNetOff();
    reconnect();
    EXPECT_TRUE(SceneMgr::getInstance().isKept(mtPtclGetPackage_body::kId)) << button;
    view().removeAllFirstPop(false);
  };
  open(windows::kPopDayLiveness);
  answer(tasks({{1, 1}}));
  // The box has no condition, which makes 0, so 9 points are enough for it.
  answer(mtPtclHallActivityInfo_resp{.iActivityScore = 9, .iNum = 1, .kStep = {{.iId = 1}}});
  loseAnswerTo("Image_BtnGet");
  open(windows::kPopDayLiveness);
  // This time the task isn't claimable, which leaves the box as the thing to collect.
  answer(tasks({{1, 0}}));
  answer(mtPtclHallActivityInfo_resp{.iActivityScore = 9, .iNum = 1, .kStep = {{.iId = 1}}});
  loseAnswerTo("Image_Progress");
  open(windows::kPopMonthSign);
  answer(mtPtclMonthSignCfg_resp{.ucNumDay = 8});
  loseAnswerTo("Image_BtnSignAll");
  open(windows::kPopNew7Joy);
  answer(mtPtclRegAwardNewCfg_resp{.sResult = OK, .ucNumDay = 1, .kDay = {{.ucState = 1}}});
  loseAnswerTo("Image_New7Get");
  open(windows::kPopTimedReward);
  answer(mtPtclTimedAwardsCfg_resp{2000, 1});
  loseAnswerTo("TimedRw_BtnGet");
}

TEST_F(DailyWindowTest, TheGoldOfTheHourNamesItsHoursBeforeTheyCome) {
  auto& window = *open(windows::kPopTimedReward).lock();
  // State 0 is the time before the hours; in the other two they are hidden. The label keeps its
  // text, so it can still be read after the loop.
  for (const std::uint8_t state : {0, 1, 2}) {
    answer(mtPtclTimedAwardsCfg_resp{2000, state});
    EXPECT_EQ(window.find("Text_Hours")->isVisible(), state == 0);
  }
  EXPECT_EQ(text(window, "Text_Hours"), "12:00 to 14:00 and 19:00 to 21:00, server time");
}

TEST_F(DailyWindowTest, InARoomTheDeskBooksGoldAndOnlyTheWindowsOwnTasksCount) {
  showScene(kFishingRoom, engine::make<BaseView>());
  auto& window = *open(windows::kPopDayLiveness).lock();
  answer(
      mtPtclHallActivityInfo_resp{.iActivityScore = 10, .iNum = 1, .kStep = {{.iId = 1, .iCondition = 30}}});
  answer(tasks({{11, 1}}));
  stage.tap("Image_BtnGet");
  // A reply that pays 500 gold, two of the good 3 and 20 points for the given task.
  const auto reward = [](int task) {
    return mtPtclHallTaskRewards_resp{OK, 3, {{kGold, 500}, {3, 2}, {kLiveness, 20}}, task};
  };
  // The window has claimed task 11. A reply for another must neither book anything nor end the
  // waiting.
  answer(reward(1));
  EXPECT_EQ(user.getPropNum(3), 0) << "a task that the room has claimed";
  EXPECT_TRUE(scene().isShowWait()) << "for its own";
  answer(reward(11));
  EXPECT_EQ(user.getPropNum(3), 2);
  // The 500 gold is left to the desk. Booked here too, it would count twice.
  EXPECT_EQ(user.getPropNum(kGold), 0);
  // 10 points from before and 20 from the reward.
  EXPECT_EQ(text(window, "Image_ProgressStart/activity_num"), "30");
  window.close();
  stage.seconds(0.3);
  // 30 points meet the box's condition of 30.
  EXPECT_TRUE(user.taskDot) << "the box is ready now";
}

TEST_F(DailyWindowTest, OutsideTheHallOnlyTheWheelKeepsTheWindowOpen) {
  // The argument of the task decides where its button leads; 99 stands for one that the game
  // doesn't know. Only 5 keeps the window and explains itself in a dialog, the others close it
  // without a word.
  for (const int kind : {3, 5, 8, 99}) {
    auto& window = *open(windows::kPopDayLiveness).lock();
    auto page = tasks({{1, 0}});
    page.kTask[0].iTaskArg = kind;
    answer(page);
    answer(mtPtclHallActivityInfo_resp{.iNum = 1});
    stage.tap("Image_BtnGoGet");
    stage.frames();
    const bool staysOpen = kind == 5;
    EXPECT_EQ(window.isVisible(), staysOpen) << kind;
    EXPECT_EQ(dialog(view()), staysOpen ? texts::get("DAYLY_TASK_TIPS_2") : "");
    view().removeAllFirstPop(false);
  }
}

TEST_F(DailyWindowTest, ADayShowsOnlyItsOwnPresentsAndStaysChosen) {
  auto& window = *open(windows::kPopNew7Joy).lock();
  mtPtclRegAwardNewCfg_resp days{.sResult = OK, .ucNumDay = 3, .ucCurDay = 1};
  // State, number of presents, then the presents. The first day is collected already, the second
  // can be collected and is the current one, as ucCurDay counts from 0.
  days.kDay[0] = {2, 3, {{kGold, 1}, {3, 2}, {4, 3}}};
  days.kDay[1] = {1, 2, {{kTicket, 7}, {kDiamond, 5}}};
  answer(days);
  // The tickets are shown apart, in Feenum, and take no place in the row, so the diamonds move up
  // to the first.
  EXPECT_EQ(text(window, "goods_1/num"), "/5");
  EXPECT_EQ(text(window, "Feenum"), "/7");
  EXPECT_FALSE(window.find("goods_2")->isVisible());
  EXPECT_TRUE(window.find("Image_New7Get")->isVisible() && user.newJoyDot);

  stage.tap("ListView_1/Panel_Item");  // the first day
  // The server now names another day, yet the one the player has tapped stays on the screen: its
  // three presents, no tickets and nothing to collect.
  days.ucCurDay = 2;
  answer(days);
  EXPECT_TRUE(window.find("goods_3")->isVisible());
  EXPECT_FALSE(window.find("Feenum")->isVisible() || window.find("Image_New7Get")->isVisible());
}

TEST_F(DailyWindowTest, NothingCanBeSignedTwiceWhateverTheCalendarSays) {
  auto& window = *open(windows::kPopMonthSign).lock();
  answer(mtPtclMonthSignCfg_resp{});  // no days: still waiting
  for (const char* const unknown : {"Sprite_RGoldn", "Node_1/NumReward"})
    EXPECT_FALSE(window.find(unknown)->isVisible()) << unknown;
  // The days count from 0, so 31 lies just behind the last of 31. The window has to survive it,
  // and the next calendar sets things right.
  answer(mtPtclMonthSignCfg_resp{.ucNumDay = 31, .ucTodayIdx = 31, .ucSignedToday = 0, .ucNumValue = 20});
  mtPtclMonthSignCfg_resp month{.ucNumDay = 8, .ucTodayIdx = 7};
  // The eighth day, which is the last and the current one. It stands first in the second row, with
  // nothing after it.
  month.kDay[7].kReward = {kDiamond, 10};
  answer(month);
  const auto* const list = window.find<engine::List>("ListView_Goods");
  ASSERT_EQ(list->count(), 2);
  const engine::Node* const today = list->item(1)->find("goods_1");
  EXPECT_FALSE(list->item(1)->find("goods_2")->isVisible());
  EXPECT_TRUE(today->child("Armature_Eff") && !today->find("Image_HasObtain")->isVisible());
  stage.tap("Image_BtnSignAll");
  answer(mtPtclMonthSign_resp{OK, 1, {kDiamond, 10}, 300});
  // The 1 in the reply doubles the 10 diamonds.
  EXPECT_EQ(user.getPropNum(kDiamond), 20);
  EXPECT_TRUE(!today->child("Armature_Eff") && today->find("Image_HasObtain")->isVisible());
  EXPECT_FALSE(window.find<engine::Widget>("Image_BtnSignAll")->isTouchable());
  EXPECT_FALSE(user.signInPending) << "it would hold up what the hall has to tell";

  SceneMgr::getInstance().clearNetOff();
  // The sign-in was just done, so only a fresh calendar can tell whether there is something to
  // sign again. The event makes the window ask for it.
  user.monthSignDot = true;  // the hall has heard of a new day
  engine::send(events::kUserInfo);
  EXPECT_TRUE(SceneMgr::getInstance().isKept(static_cast<int>(Request::monthSignCfg)));
}

TEST_F(PopupsTest, ATaskLeadsToThePlaceWhereItIsDone) {
  open(windows::kPopDayLiveness);
  auto* const list = SceneMgr::getInstance().getCurScene()->find<engine::List>("ListView_Items");
  // The list fills page by page, so its rows are taken only when all 12 are there.
  ASSERT_TRUE(list && until([list] { return list->count() == 12; }));
  const engine::Node* const spin = list->item(5);
  EXPECT_EQ(spin->find<engine::Text>("Text_Content")->text(), "Spin the lucky wheel (0/1)");
  // The row lies further down and has to be scrolled into view before it can be tapped.
  list->jumpTo(50);
  const engine::Node* const go = spin->find("Image_BtnGoGet");
  // Each row has a button of this name, so the tap goes to the middle of this one and not to a
  // name.
  stage.tap(go->toDesign({go->size().width / 2, go->size().height / 2}));
  play("expect start_btn\n wait 0.5");
  EXPECT_FALSE(windows::isOpen(windows::kPopDayLiveness));
}

TEST_F(PopupsTest, ADayOfPresentsIsBookedAsTheServerDoes) {
  open(windows::kPopDayLiveness);
  // Every present is confirmed before the next is touched, as its message lies above the window.
  // The waits give the server's reply time to come.
  play(R"(
    tap Image_Progress
    wait 1
    tap getgoods_confirm
    tap Image_BtnGet
    wait 1
    tap getgoods_confirm
    tap Image_LivenessClose
    expect Image_LivenessClose gone
    tap Image_FreeGold
    tap Image_MonthSign
    tap Image_BtnSignAll
    wait 1
    tap getgoods_confirm
    expect Text_Tomorrow
    tap Image_MonthSignClose
    expect Image_MonthSignClose gone
    tap Image_RegAward
    tap Image_New7Get
    wait 1
    tap getgoods_confirm
    expect Text_State = Collected
    tap Image_New7X
  )");
  // Replies may still be on their way, and the game and the server can be compared only when both
  // are at rest.
  calmDown();
  expectAgreement("after all presents");
  // Agreement alone would also hold if nothing had been paid, so the sum is checked as well.
  EXPECT_GT(booked(kGold), 20000u);
}
