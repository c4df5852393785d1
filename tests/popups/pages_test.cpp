// Web pages, activities and login notices.
#include <string>
#include <vector>

#include "core/player/user_data.h"
#include "engine/files.h"
#include "net/protocol/hall.h"
#include "popups/items/item_windows.h"
#include "tests/core/host_stand_in.h"
#include "tests/popups/popups_test.h"
#include "tests/stage/noting_host.h"
#include "tests/ui/window_test.h"

namespace {

// Opens the item windows on a bare stage, with the bag replaced by a factory that counts: a page
// or an activity that leads to the bag shows in bags. UserData is shared by the whole process, so
// it is reset before and after each test.
class PagesTest : public WindowTest {
 protected:
  PagesTest() {
    items::addWindows();
    UserData::reset();
    // Comes after items::addWindows(), which would otherwise put the real bag back in its place.
    windows::add(windows::kPopBag, [this] {
      ++bags;
      return std::make_shared<engine::Node>();
    });
  }
  ~PagesTest() override {
    // Registers the real windows again, as the factory above holds this and may not be called once
    // the fixture is gone.
    items::addWindows();
    UserData::reset();
  }

  template <class Argument>
  Window* open(windows::Name<Argument> name, const Argument& argument) {
    EXPECT_TRUE(windows::open(name, argument));
    stage.seconds(0.6);
    return windowBelow(view());
  }
  // What the shown page navigates to.
  void navigate(const std::string& address) {
    const auto pages = dynamic_cast<engine::testing::NotingHost&>(engine::host()).pages();
    // The newest page is the shown one. Without a page nothing is loaded, so a second call after
    // the window has gone does no harm.
    if (!pages.empty()) pages.back()->load(address);
    stage.frames(2);
  }
  int bags = 0;
};

}  // namespace

TEST_F(PagesTest, APageOpensAWindowOnceAndGoes) {
  ASSERT_TRUE(open(windows::kWebViewPop, WebPage{"http://127.0.0.1/?", "Title", ""}));
  navigate("fishjscall://go?btntype=2&switchpop=3&");
  EXPECT_TRUE(windowBelow(view())) << "this one asks for nothing";
  navigate("fishjscall://go?btntype=1&switchpop=3&");
  // The same command once more while the window is still going out; it may not open a second bag.
  navigate("fishjscall://go?btntype=1&switchpop=3&");
  EXPECT_EQ(bags, 1);
  stage.seconds(0.3);
  EXPECT_FALSE(windowBelow(view()));
}

TEST_F(PagesTest, BeforeTheLoginAPageCanOnlyCloseItself) {
  showScene(kLoginScene, engine::make<BaseView>());
  ASSERT_TRUE(open(windows::kWebViewPop, WebPage{"http://127.0.0.1/?", "", "word_webview_reser_pwd.png"}));
  // In the hall this very address opens the bag; in the login scene it only takes the page away.
  navigate("fishjscall://go?btntype=1&switchpop=3&");
  stage.seconds(0.3);
  EXPECT_FALSE(windowBelow(view()));
  EXPECT_EQ(bags, 0);
}

TEST_F(PagesTest, APageLeadsIntoNoRoomThatTheListLacksOrThatAsksForMore) {
  mtRoomInfo room{};
  room.ucRoomId = 2;
  room.uiGoldMin = 2000;
  UserData::getInstance().setRoomInfo(0, room);
  // Room 2 is the only one listed, and 16 is the number that leads to it. It fails for want of
  // gold, the others because no listed room belongs to them.
  for (const int number : {15, 16, 17, 18, -1}) {
    ASSERT_TRUE(open(windows::kWebViewPop, WebPage{}));
    navigate("fishjscall:btntype=1&switchpop=" + std::to_string(number) + "&");
    stage.seconds(0.3);
    EXPECT_EQ(UserData::getInstance().roomId, 0) << number;
  }
  // Exactly the least amount is enough.
  UserData::getInstance().setPropNum(kGold, 2000);
  ASSERT_TRUE(open(windows::kWebViewPop, WebPage{}));
  navigate("fishjscall:btntype=1&switchpop=16&");
  EXPECT_EQ(UserData::getInstance().roomId, 2);
}

TEST_F(PagesTest, ATipThatComesMeanwhileWaitsUnderThePage) {
  ASSERT_TRUE(open(windows::kWebViewPop, WebPage{}));
  int answers = 0;
  view().showTips("A present has come.")->confirmCallback = [&](PopTips& tips) {
    ++answers;
    BaseView::runPopOutAction(tips);
  };
  stage.seconds(0.6);
  // Taps the place where the tip's button is, not the button by name, so the tap meets whatever
  // lies on top, which is the page.
  stage.tap(engine::testing::findTarget("tips_confirm").node->toDesign({5, 5}));
  EXPECT_EQ(answers, 0);
  stage.tap("webview_close");
  stage.seconds(0.3);
  stage.tap("tips_confirm");
  EXPECT_EQ(answers, 1);
}

TEST_F(PagesTest, ActivitiesTurnByThemselvesUntilThePlayerTurnsThem) {
  auto& window = *open(windows::kPopActivityUI, ActivityOffer{{1, 2, 3}, {}});
  const auto marked = [&window] {
    for (int i = 1; i <= 3; ++i)
      if (window.find("activity_dot_" + std::to_string(i) + "/Image_Select")->isVisible()) return i;
    return 0;
  };
  // Three dots stand 40 apart: 920 gives (920 - 880) / 40 = 1, and 1000 gives dot 3.
  for (const float x : {920, 960, 1000})
    EXPECT_EQ(window.find("activity_dot_" + std::to_string(static_cast<int>(x - 880) / 40))->position().x, x);
  EXPECT_EQ(marked(), 1);
  stage.seconds(3);
  EXPECT_EQ(marked(), 2);
  stage.tap("Image_LeftBtn");
  stage.seconds(0.3);
  // From 2 the first tap leads to 1 and this one round to the end, 3.
  stage.tap("Image_LeftBtn");
  EXPECT_EQ(marked(), 3);
  // Longer than the 3 seconds after which it had turned by itself above.
  stage.seconds(4);
  EXPECT_EQ(marked(), 3);
}

TEST_F(PagesTest, ADamagedConfigurationLeavesAWindowThatCanBeClosed) {
  engine::files::setSearchPaths({engine::files::writablePath(), "", "config", "Hall", "Fish", "Image"});
  // The damage goes from the whole text down to one value: nothing, a cut object, an array, a
  // number for an activity, a missing layout, an object for the list of buttons and a text for
  // btntype.
  for (
      const char* const config :
      {"", "{\"activity_1\"", "[]", R"({"activity_1": 5})", R"({"activity_1": {"activity_res": "none.csb"}})",
       R"({"activity_1": {"activity_res": "activity_1.csb", "buttons": {"btntype": 1}}})",
       R"({"activity_1": {"activity_res": "activity_1.csb", "buttons": [{"btntype": "1", "switchpop": 3}]}})"}) {
    ASSERT_TRUE(engine::files::write("activity_config.json", config));
    int closed = 0;
    auto& window = *open(windows::kPopActivityUI, ActivityOffer{{1}, [&closed] { ++closed; }});
    EXPECT_FALSE(window.find("Image_LeftBtn")->isVisible());
    stage.tap("Image_JoinActivity");
    stage.seconds(0.3);
    // The tap before may have closed the window already. Either way closed has to be exactly 1.
    if (windowBelow(view())) stage.tap("Image_ActivityClose");
    stage.seconds(0.3);
    EXPECT_EQ(closed, 1) << config;
    EXPECT_FALSE(windowBelow(view())) << config;
    EXPECT_EQ(bags, 0);
  }
}

TEST_F(PagesTest, OnlyItsOwnPurchaseIsCelebrated) {
  setHostBridge(std::make_unique<HostStandIn>());  // whose payment screen stays open
  auto& window = *open(windows::kPopActivityUI, ActivityOffer{{3}, {}});
  const auto pay = [this](int payPoint) {
    engine::send(events::kChargeResult, ChargeResultDetail{.iResult = OK, .iFeeType = payPoint});
    stage.frames();
  };
  pay(12);
  EXPECT_FALSE(window.find("thanks")) << "nobody has bought here";
  stage.tap("Image_JoinActivity");
  // Activity 3 sells pay point 12. A result counts only after the tap on its own button and only
  // for that point.
  pay(5);
  EXPECT_FALSE(window.find("thanks"));
  pay(12);
  EXPECT_TRUE(window.find("thanks"));
  stage.seconds(3);
  EXPECT_FALSE(window.find("thanks")) << "and gives the window free again";
  setHostBridge(nullptr);
}

TEST_F(PagesTest, NoticesCanBeChosenOnceAllAreThere) {
  UserData& user = UserData::getInstance();
  for (const char* const title : {"one", "two", "three"}) user.addNoticeInfo({title, std::string(4000, 'x')});
  user.addNoticeInfo({"four", "[255|0|0|255|60|" + std::string(300, 'x') + "]"});
  // Not open() of the fixture: its 0.6 seconds would make all notices ready, and the first tap
  // below has to come before that.
  ASSERT_TRUE(windows::open(windows::kPopLoginNotice));
  stage.frames(2);
  auto& window = *windowBelow(view());
  const auto title = [&window] { return text(window, "Text_Title"); };
  const auto choose = [&](int index) {
    stage.tap(window.find<engine::List>("ListView_NoticeBtn")->item(index)->toDesign({10, 10}));
    stage.seconds(0.3);
  };
  EXPECT_EQ(title(), "one");
  stage.tap(window.find<engine::List>("ListView_NoticeBtn")->item(1)->toDesign({10, 10}));
  EXPECT_EQ(title(), "one") << "the others are not ready";
  stage.seconds(0.5);
  choose(3);
  EXPECT_EQ(title(), "four");
  const engine::Node* const content = window.find<engine::List>("ListView_Content")->item(0);
  for (const auto& piece : content->children()) EXPECT_GE(piece->position().y, 0) << "all of it has room";
  choose(1);
  EXPECT_EQ(title(), "two");
  EXPECT_GT(window.find<engine::List>("ListView_Content")->item(0)->size().height, 36 * 30);
}

TEST_F(PopupsTest, AClosedPageRefreshesTheHall) {
  ASSERT_TRUE(engine::files::write(stage.folder() + "pack/config/activity_config.json", R"({"activity_1": {
      "activity_res": "activity_1.csb",
      "buttons": [{"btntype": 2, "url": "http://127.0.0.1/?", "title": "Festival of the deep"}]}})"));
  play("tap Image_activity\n tap Image_JoinActivity\n expect webview_close");
  calmDown();
  // Counted once the hall is quiet, so that the next message 3 is the one caused by closing the
  // page.
  const int before = game.server->received(3);
  play("tap webview_close\n expect webview_close gone");
  EXPECT_TRUE(arrives(3, before + 1));
  calmDown();
  play("expect Image_ActivityClose\n tap Image_ActivityClose\n expect Image_ActivityClose gone");
}
