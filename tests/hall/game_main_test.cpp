// The main hall as a scene: loading, the idle connection, the back key.
#include "hall/main/game_main.h"

#include <algorithm>

#include "core/resource_mgr.h"
#include "engine/clock.h"
#include "engine/settings.h"
#include "net/protocol/contest.h"
#include "net/protocol/gifts.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/social.h"
#include "tests/hall/hall_test.h"
#include "tests/stage/other_threads.h"

// Runs the main hall against a test server and watches what it asks for, above all when the
// connection is lost. The fixture connects before the hall starts, so each test begins with a
// login already behind it. Tests give the server standing replies with answer(), or hand over
// single ones with receive() and arrive(), then cut the connection with closeAll() and count the
// requests that follow. An unanswered question makes the hall connect again by itself, so tests
// that want it idle must answer everything first.
class MainHall : public HallTest {
 protected:
  MainHall() {
    connectTo(server);
    // requests() cuts off the first two ids. Had they not both arrived by now, it would cut off
    // the hall's own requests or run past the end.
    EXPECT_TRUE(server.waitFor(kAnyRequest));
  }
  Ids requests() const {
    Ids ids = server.received();
    ids.erase(ids.begin(), ids.begin() + 2);  // login and the first request of connectTo
    return ids;
  }

  peer::GameServer server;
};

TEST_F(MainHall, AfterTheLoginItWaitsForTheRefreshAndAsksForTheBagAndTheNotices) {
  startHall(kLoginScene);
  EXPECT_TRUE(manager.isShowWait());
  // Request 71 is the last of the three, so the list compared below is complete once it has come.
  ASSERT_TRUE(server.waitFor(71));
  EXPECT_EQ(requests(), (Ids{3, 4, 71}));
  EXPECT_EQ(server.last<mtPtclHallRefresh_body>(3).ucSceneType, kLoginScene);
}

TEST_F(MainHall, AWideNameEndsBeforeTheGold) {
  startHall();
  auto reply = refresh();
  // Forty wide letters need more room than there is before the gold, so the name has to be cut and
  // end in an ellipsis.
  std::ranges::fill_n(reply.kUserInfo.pcUserNick, 40, 'W');
  arrive(reply);
  EXPECT_TRUE(hall().find<engine::Text>("Text_top_name")->text().ends_with("W…"));
}

TEST_F(MainHall, ItsMusicStartsBehindALoadingLayerThatClosesAtTheEnd) {
  enter(kMainHall, kFishingRoom);
  EXPECT_TRUE(hall().find("LoadingBar_2"));
  EXPECT_FALSE(hall().find("LoadingBar_2")->isShown());  // back from a room
  startHall(kFishingRoom);
  stage.seconds(0.6);
  // The layer is gone by now, not just hidden as it was above.
  EXPECT_FALSE(hall().find("LoadingBar_2"));
}

TEST_F(MainHall, LeavingInMidLoadEndsTheLoading) {
  enter(kMainHall);
  // Far enough for the loading to have begun, but not to have finished.
  stage.frames(2);
  manager.UISwitchTo(kLoginScene);
  // Any step of the loading that is still to come gets its chance to run here; none may send a
  // request for the hall that was left.
  for (int i = 0; i < 20; ++i) stage.settle();
  EXPECT_NE(engine::settings::getInt("GANE_STATE_CODE"), 4);
  EXPECT_EQ(requests(), Ids{});
}

TEST_F(MainHall, AMissingPictureSendsThePlayerBackToTheLogin) {
  // The written list names a picture that does not exist. The writable folder comes first in the
  // search paths below, so this list is found before the packaged one.
  ASSERT_TRUE(engine::files::write(
      "load.plist",
      "<plist><dict><key>gamehall</key><array><string>none.plist</string></array></dict></plist>"));
  engine::files::setSearchPaths({engine::files::writablePath(), "", "config", "Hall", "Fish", "Image"});
  enter(kMainHall, kFishingRoom);
  for (int i = 0; i < 20 && manager.getCurSceneType() == kMainHall; ++i) stage.settle();
  EXPECT_EQ(manager.getCurSceneType(), kLoginScene);
  EXPECT_TRUE(ResourceMgr::getInstance().hasFailed());
  // The failure is kept in a shared object and would otherwise reach the tests that follow.
  ResourceMgr::purgeCachedData();
}

// Whatever else the hall asks for then.
TEST_F(MainHall, AServerThatHangsUpAtTheQuestionForHisGoodsIsNotStormedAndHeIsToldOnce) {
  auto reply = refresh();
  reply.ucNeedGetTips = 1;
  reply.kUserInfo.ucGunLevel = 40;  // so it asks for the daily gifts, too
  server.answer(reply);
  // Each question for the goods costs the connection, so a hall that simply asked again after
  // connecting would go round without end.
  server.on(mtPtclGetPackage_body::kId, [](peer::Client& client, const Message&) {
    client.send(mtPtclGetPackage_resp{.sResult = FAIL_SYSTEM});
    client.close();
  });
  startHall();
  for (const bool hasRead : {false, true}) {
    // The threads are awaited in every frame, so that a storm of connections would have the time
    // to show.
    for (int i = 0; i < 15 * 60; ++i) {
      stage.frames();
      awaitOtherThreads();
    }
    // In the first round the failure must be on show. It is then closed and the button pressed
    // again, and in the second round no dialog may return.
    EXPECT_EQ(dialog().empty(), hasRead);
    hall().removeAllSecondPop(false);
    manager.showWait(false);
    EXPECT_TRUE(stage.tap("Image_FreeGold"));
  }
  EXPECT_LT(server.received(mtPtclGetPackage_body::kId), 5);
  EXPECT_LT(server.newestClient(), 8);
}

TEST_F(MainHall, AGiftIsOpenedThoughTheServerCannotNameHisGoods) {
  startHall();
  arrive();
  // The hall must take this failure as the end of its question; a gift that waited for the bag
  // would never be opened.
  receive(mtPtclGetPackage_resp{.sResult = FAIL_SYSTEM});
  auto reply = refresh();
  reply.usNeedOpenType = 102;
  arrive(reply);
  EXPECT_TRUE(server.waitFor(mtPtclOpenGoods_body::kId));
}

TEST_F(MainHall, AConnectionThatNobodyUsesIsGivenUpOnce) {
  startHall();
  arrive();
  const int64_t start = engine::wallClock();
  const auto at = [&](int seconds) {
    engine::setWallClock(start + seconds * int64_t{1'000'000});
    // The clock jumps to the given second, and the hall gets these 5.1 seconds to notice.
    stage.seconds(5.1);
    return ServerSocket > 0;
  };
  EXPECT_TRUE(at(290));
  // The limit of about 300 seconds runs from the last request. This one at 290 keeps the
  // connection past 310 and up to 590, and by 600 it is given up.
  manager.send(Request{kAnyRequest});
  EXPECT_TRUE(at(310));
  EXPECT_TRUE(at(590));
  EXPECT_FALSE(at(600));
}

TEST_F(MainHall, AsksAgainForTheBagAndTheNoticesThatWereLostWithTheConnection) {
  constexpr int kBag = 4, kNotices = 71;
  const auto asked = [&](int times) {
    return until([&] { return server.received(kBag) == times && server.received(kNotices) == times; });
  };
  startHall();
  ASSERT_TRUE(asked(1));
  // Neither question has been answered yet, so both have to be asked a second time.
  server.closeAll();
  EXPECT_TRUE(asked(2));

  mtPtclOfficalNotice_resp notices{.sResult = OK, .sNoticeNum = 2, .kNotice = {{0, ""}, {0, "Welcome!"}}};
  receive(notices);
  receive(notices);
  std::vector<mtPtclNoticeItem> known;
  UserData::getInstance().isHasNoticeItemsByType(known, 0);
  // Two notices came twice, yet one is known: the empty one is dropped and the repeated one is not
  // added again.
  EXPECT_EQ(known.size(), 1u) << "both replies have come after all";
  receive(mtPtclGetPackage_resp{.sResult = OK});
  // Reports a connection again. Both answers are there, so the counts must stay at two; the
  // request below is sent last to show that nothing else was on its way.
  engine::send(events::kNetState, 1);
  manager.send(Request{kAnyRequest});
  EXPECT_TRUE(server.waitFor(kAnyRequest, 2));
  EXPECT_EQ(server.received(kBag), 2);
  EXPECT_EQ(server.received(kNotices), 2);

  server.answer(mtPtclTimedAwardsCfg_resp{});
  server.answer(mtPtclGetPrixInfo_resp{.sResult = OK});
  arrive();
  stage.seconds(4);
  receive(mtPtclGetPackage_resp{.sResult = OK});
  EXPECT_TRUE(until([&] { return !manager.isShowWait(); }));
  for (int i = 0; i < 10; ++i) {  // until nothing is on its way that would be asked for again
    awaitOtherThreads();
    stage.frames();
  }
  server.closeAll();
  EXPECT_TRUE(awaitLoss());
  stage.seconds(20);
  const int before = server.received(kBag);
  EXPECT_EQ(ServerSocket, 0) << "nobody is there: all players would connect at once";
  hall().removeAllSecondPop(false);
  EXPECT_TRUE(stage.tap("Image_FreeGold"));
  EXPECT_TRUE(until([&] { return server.received(kBag) > before; }))
      << "the player may have been given something that was lost on the way";
}

TEST_F(MainHall, HearsWhatItHasMissedWhateverThePlayerDoes) {
  // Standing answers leave no question open in either round. One left open would make the hall
  // connect by itself, and the socket would not stay at 0.
  server.answer(refresh());
  server.answer(mtPtclGetPackage_resp{.sResult = OK});
  server.answer(mtPtclOfficalNotice_resp{.sResult = OK});
  server.answer(mtPtclTimedAwardsCfg_resp{});
  server.answer(mtPtclGetPrixInfo_resp{.sResult = OK});
  startHall();
  const std::function<void()> ways[] = {
      [this] { manager.send(Request{kAnyRequest}); },  // in a window
      [this] {
        manager.enterBackGroud();
        manager.enterForeGroud();
      },
  };
  for (const auto& doSomething : ways) {
    EXPECT_TRUE(until([this] { return server.received(153) > 0 && !manager.isShowWait(); }));
    stage.seconds(5);
    server.closeAll();
    EXPECT_TRUE(awaitLoss());
    stage.seconds(5);
    EXPECT_EQ(ServerSocket, 0);
    const int refreshed = server.received(mtPtclHallRefresh_body::kId);
    const int asked = server.received(mtPtclGetPackage_body::kId);
    doSomething();
    // The refresh and the bag must both be asked for again, since either answer may hold what was
    // missed.
    EXPECT_TRUE(until([&] {
      return server.received(mtPtclHallRefresh_body::kId) > refreshed &&
             server.received(mtPtclGetPackage_body::kId) > asked;
    }));
  }
}

TEST_F(MainHall, AsksOnceHoweverOftenHePressesWhileItConnects) {
  constexpr int kBag = mtPtclGetPackage_body::kId, kLogin = 28;
  server.answer(mtPtclGetPackage_resp{.sResult = OK});
  startHall();
  arrive();
  ASSERT_TRUE(until([this] { return server.received(kBag) == 1 && server.received(153) == 1; }));
  receive(mtPtclOfficalNotice_resp{.sResult = OK});
  receive(mtPtclTimedAwardsCfg_resp{});
  manager.showWait(false);
  // With the login held back, the connection stays unfinished through all five presses, and
  // whatever they ask for has to wait.
  server.keepBack(kLogin);
  server.closeAll();
  ASSERT_TRUE(awaitLoss());
  for (int i = 0; i < 5; ++i) {
    EXPECT_TRUE(stage.tap("Image_FreeGold"));
    stage.seconds(0.3);
  }
  const int others = server.received(kAnyRequest);
  // Sent after the presses, so once it arrives their requests can be counted.
  manager.send(Request{kAnyRequest});
  server.release();
  for (int i = 0; i < 60; ++i) {  // it would ask again for a list that is seconds late
    awaitOtherThreads();
    stage.frames();
  }
  EXPECT_GT(server.received(kAnyRequest), others);
  // One from before the loss and one for all five presses together.
  EXPECT_EQ(server.received(kBag), 2);
}

TEST_F(MainHall, ComesBackHoweverWhatCoversItHasGone) {
  startHall();
  arrive();
  UserData::getInstance().sideGameOpen[kHoldem] = 1;
  // A covered hall hides its whole layout, so a window that goes without telling it would leave
  // the screen empty.
  const auto isCovered = [this] { return !hall().layout()->isVisible(); };
  const auto cover = [&](const char* button) {
    stage.seconds(0.6);
    EXPECT_TRUE(stage.tap(button));
    EXPECT_TRUE(isCovered());
    stage.seconds(0.6);
  };
  cover("Panel_Btn_Comp");
  stage.tap(engine::Vec2{994, 534});  // the cross
  EXPECT_FALSE(isCovered());
  cover("Panel_Btn_Comp");
  hall().removeAllFirstPop(false);  // the player has joined a guild
  EXPECT_FALSE(isCovered());
  {
    // The mark ends with the block, and that alone has to bring the hall back.
    const windows::OpenMark sideGames(windows::kPopMiniGame);
    cover("Panel_Btn_Extend");
  }
  EXPECT_FALSE(isCovered());
}

TEST_F(MainHall, TheBackKeyAsksOnceWhetherToLeave) {
  startHall();
  arrive();
  hall().showNotice("news");
  // The notice must stay as it is, with no question put in its place.
  stage.key(engine::Key::back);
  EXPECT_EQ(dialog(), "news");
  hall().removeAllSecondPop(false);
  stage.key(engine::Key::back);
  // The second press must neither close the question nor put another over it.
  stage.key(engine::Key::back);
  EXPECT_EQ(dialog(), texts::get("LEAVE_GAME_TIP_1"));
  stage.seconds(0.6);
  EXPECT_TRUE(stage.tap("tips_confirm"));
  EXPECT_EQ(manager.getCurSceneType(), kLoginScene);
}
