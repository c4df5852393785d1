// The hall refresh: what it changes, and what greets the player.
#include <algorithm>
#include <memory>

#include "hall/main/refresh_data.h"
#include "net/protocol/social.h"
#include "tests/core/host_stand_in.h"
#include "tests/hall/hall_test.h"
#include "tests/stage/other_threads.h"

// Feeds refresh replies to a hall and checks what follows on three sides: the requests that reach
// a local peer server, the windows that open, and the state of the player's data and the scene. A
// test takes the reply that refresh() makes, changes some fields, starts the hall and lets the
// reply arrive. Where requests are counted, connectTo() comes first. Requests travel on other
// threads, so a test that must prove an absence sends a marker request last and waits for it.
// Several tests deliver a reply twice to show what happens once.
class HallArrival : public HallTest {
 protected:
  // The requests that a refresh leads to, but for the check of the timed reward.
  Ids requestsAfter(const mtPtclHallRefresh_resp& reply) {
    awaitOtherThreads();  // what belongs to the loading has arrived
    // The marker request sent after the reply arrives last, so what lies between this count and
    // the marker belongs to the refresh. With 5 requests before and 8 afterwards, entries 5 and 6
    // are returned and entry 7 is the marker.
    const size_t before = server.received().size();
    const int ends = server.received(kAnyRequest);
    arrive(reply);
    manager.send(Request{kAnyRequest});
    EXPECT_TRUE(server.waitFor(kAnyRequest, ends + 1));
    const Ids all = server.received();
    Ids requests(all.begin() + static_cast<Ids::difference_type>(before), all.end() - 1);
    // The lists are compared exactly, order included, so this request is taken out wherever it
    // stands.
    std::erase(requests, kTimedReward);
    return requests;
  }

  static constexpr int kRefresh = 3, kTimedReward = 153, kNotices = 71;
  peer::GameServer server;
};

TEST_F(HallArrival, OneReplyStartsTheWholeChain) {
  struct Case {
    const char* what;
    std::function<void(mtPtclHallRefresh_resp&)> change;
    Ids requests;
    Names windows;
  };
  const auto greetings = [](mtPtclHallRefresh_resp& r) {
    r.ucMonthCard = 1;
    r.usMonthRemind = 3;
    r.ucNew7JoyDot = r.ucMonthSignState = 1;
    r.ucTimesGiveGoldLast = 2;
    r.kUserInfo.iUserGold = 0;
    r.kUserInfo.ucGunLevel = 36;
  };
  // The greetings put 27 before the 31 that goes out anyway, and 16 and 160 after it. Type 101
  // leaves 18 alone. Type 102 puts 18 in the place of 27 and 31, keeps 16 and 160, and opens no
  // window.
  const Case cases[] = {
      {"nothing waits", [](auto&) {}, {31}, {}},
      {"everything waits", greetings, {27, 31, 16, 160}, {"PopNew7Joy", "PopMonthSign"}},
      {"a new player's gift comes alone",
       [&](auto& r) {
         greetings(r);
         r.usNeedOpenType = 101;
       },
       {18},
       {}},
      {"any other gift leaves the greetings out",
       [&](auto& r) {
         greetings(r);
         r.usNeedOpenType = 102;
       },
       {18, 16, 160},
       {}},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.what);
    forgetEverything();
    opened.clear();
    connectTo(server);
    // The server lives through the whole loop and its counts grow, so each round waits for one
    // more than it found.
    const int before = server.received(kNotices);
    startHall();
    ASSERT_TRUE(server.waitFor(kNotices, before + 1));  // the last request of the loading
    // A new reply for each case, as the changes of the last one must not carry over.
    auto reply = refresh();
    one.change(reply);
    EXPECT_EQ(requestsAfter(reply), one.requests);
    EXPECT_EQ(opened, one.windows);
  }
}

// Until a refresh succeeds the player is held behind the wait. A failed one leaves two ways out:
// confirming asks the server again and waits on, cancelling leads back to the login scene.
TEST_F(HallArrival, WithoutARefreshAfterTheLoginThereIsNoHall) {
  startHall();
  receive(mtPtclOfficalNotice_resp{.sResult = OK});
  EXPECT_TRUE(manager.isShowWait()) << "the notices are not what he waits for";
  connectTo(server);
  const int before = server.received(kRefresh);
  receive(mtPtclHallRefresh_resp{.sResult = FAIL_SYSTEM});
  EXPECT_EQ(dialog(), texts::failure(FAIL_SYSTEM));
  stage.seconds(0.6);
  stage.tap("tips_confirm");
  EXPECT_TRUE(server.waitFor(kRefresh, before + 1));
  EXPECT_TRUE(manager.isShowWait());
  receive(mtPtclHallRefresh_resp{.sResult = FAIL_SYSTEM});
  stage.seconds(0.6);
  stage.tap("tips_cancle");
  EXPECT_EQ(manager.getCurSceneType(), kLoginScene);
}

// The same failure text as before the first refresh, but without the button that leads to the
// login: the hall is already known and the player can stay in it.
TEST_F(HallArrival, ALaterRefreshThatFailsIsOnlyTold) {
  startHall();
  arrive();
  receive(mtPtclHallRefresh_resp{.sResult = FAIL_SYSTEM});
  EXPECT_EQ(dialog(), texts::failure(FAIL_SYSTEM));
  EXPECT_FALSE(hall().find("tips_cancle"));
}

TEST_F(HallArrival, TheDailyWindowsOpenOnceAfterALogin) {
  startHall();
  auto reply = refresh();
  reply.ucNew7JoyDot = reply.ucMonthSignState = 1;
  arrive(reply);
  // The second reply still carries both flags, so it is not the data that keeps the windows from
  // opening again.
  arrive(reply);
  EXPECT_EQ(opened, (Names{"PopNew7Joy", "PopMonthSign"}));
}

TEST_F(HallArrival, WhoComesFromARoomIsGreetedOnceThoughTheHallAsksAgainBeforeTheAnswer) {
  auto standIn = std::make_unique<HostStandIn>();
  // The reference is taken before the pointer is moved away. It stays valid, since moving a
  // unique_ptr does not move the object, but it must not be used once the bridge is replaced at
  // the end.
  const auto& calls = standIn->calls;
  setHostBridge(std::move(standIn));
  connectTo(server);
  startHall(kFishingRoom);
  hall().compeletTask();
  // The hall is made to ask a second time before any refresh has come, so two replies follow, and
  // both name the shop. One call to the host is still the limit.
  engine::send(events::kAnswerMissed);
  auto reply = refresh();
  reply.ucSceneFeeTypeCtrl = 1;  // the shop
  arrive(reply);
  arrive(reply);
  EXPECT_EQ(std::ranges::count_if(calls, [](const auto& call) { return call.starts_with("pay"); }), 1);
  setHostBridge(nullptr);
}

TEST_F(HallArrival, AGiftIsNotOpenedForAPlayerWhoHasJustLeftForARoom) {
  constexpr int kOpenGoods = 18, kLast = 43;
  connectTo(server);
  startHall();
  auto reply = refresh();
  reply.usNeedOpenType = 101;
  // The order matters: the player leaves first and the gift arrives afterwards. Type 101 would
  // otherwise lead to request 18, as the first test shows.
  manager.enterRoom(1);
  arrive(reply);
  // Once this later request has arrived, an 18 sent before it would have been counted too, so the
  // zero below means that none was sent.
  manager.send(Request{kLast});
  EXPECT_TRUE(server.waitFor(kLast));
  EXPECT_EQ(server.received(kOpenGoods), 0) << "nobody would show it";
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold), 5000u);
}

TEST_F(HallArrival, APaymentIsReportedAgainOnceAfterALogin) {
  constexpr int kCharge = 20, kLast = 43;
  connectTo(server);
  UserData::getInstance().readChargeNode();
  UserData::getInstance().addChargeNote({.chargeId = 5, .amount = 600, .payPoint = 1});
  startHall();
  arrive();
  arrive();
  manager.send(Request{kLast});
  EXPECT_TRUE(server.waitFor(kLast));
  EXPECT_EQ(server.received(kCharge), 1);
}

// An activity is offered if the configuration has a picture for it and it has not been shown. The
// reply lists 8 and 7; 8 has no picture, so 7 is offered alone. The daily window waits until the
// offer is closed, but opens at once if the activity window can't be made.
TEST_F(HallArrival, TheActivitiesComeFirstAndTheRestFollowsWhenTheyAreClosed) {
  ASSERT_TRUE(engine::files::write("activity_config.json",
                                   R"({"activity_7": {"activity_res": "gift.png"}, "activity_8": {},
                                       "activity_9": {"activity_res": "gift.png"}})"));
  engine::files::setSearchPaths({engine::files::writablePath(), "", "config", "Hall", "Fish", "Image"});
  ActivityOffer offer;
  const auto note = [&](const ActivityOffer& what) {
    offer = what;
    return std::make_shared<engine::Node>();
  };
  windows::add(windows::kPopActivityUI, note);
  startHall();
  auto reply = refresh();
  reply.ucNew7JoyDot = 1;
  reply.uiNumActDisplay = 2;
  reply.puiActDisplayId[0] = 8;
  reply.puiActDisplayId[1] = 7;
  arrive(reply);
  EXPECT_EQ(offer.ids, std::vector<std::uint32_t>{7});
  EXPECT_EQ(opened, Names{});
  offer.closed();
  EXPECT_EQ(opened, Names{"PopNew7Joy"});
  offer.ids.clear();
  reply.puiActDisplayId[0] = 9;
  arrive(reply);
  EXPECT_TRUE(offer.ids.empty()) << "a window is open";

  windows::add(windows::kPopActivityUI, [](const ActivityOffer&) { return nullptr; });  // can't be made
  opened.clear();
  // Going through the login scene makes this a new login, so the daily window may open once more.
  manager.UISwitchTo(kLoginScene);
  startHall();
  arrive(reply);
  EXPECT_EQ(opened, Names{"PopNew7Joy"});
  // The callback was made by the first hall. Calling it now checks that it does not reach into an
  // object that has been destroyed.
  offer.closed();  // of a hall that is gone

  windows::add(windows::kPopActivityUI, note);
  // The reply lists 9 and 7. The first hall has shown 7, while 9 came when a window was open and
  // again when none could be made, and neither counts as shown. So the first round offers 9 and
  // the second nothing.
  for (const auto& news : {std::vector<std::uint32_t>{9}, {}}) {
    offer.ids.clear();
    startHall(kFishingRoom);
    arrive(reply);
    EXPECT_EQ(offer.ids, news) << "each opens once by itself";
  }
  // The registered function refers to a local variable of this test, so it is replaced before that
  // variable goes.
  windows::add(windows::kPopActivityUI, [](const ActivityOffer&) { return nullptr; });
}

TEST_F(HallArrival, NothingOpensOverTheLoadingLayerOrWhatWaitsBelowIt) {
  ASSERT_TRUE(
      engine::files::write("activity_config.json", R"({"activity_7": {"activity_res": "gift.png"}})"));
  engine::files::setSearchPaths({engine::files::writablePath(), "", "config", "Hall", "Fish", "Image"});
  int activities = 0;
  windows::add(windows::kPopActivityUI, [&](const ActivityOffer&) {
    ++activities;
    return std::make_shared<engine::Node>();
  });
  auto reply = refresh();
  reply.uiNumActDisplay = 1;
  reply.puiActDisplayId[0] = 7;
  // Stops as soon as the layout exists, which is earlier than the end of the loading layer, and
  // delivers the reply in that gap.
  const auto arriveEarly = [&](int from) {
    enter(kMainHall, from);
    while (!hall().layout()) stage.settle();
    arrive(reply);
  };
  arriveEarly(kLoginScene);
  EXPECT_EQ(activities, 0) << "still loading";
  stage.seconds(0.6);
  EXPECT_EQ(activities, 1);

  UserData::getInstance().returnTarget = 3;
  arriveEarly(kFishingRoom);
  stage.seconds(0.6);
  EXPECT_EQ(opened, Names{"PopPrix"});
  EXPECT_EQ(activities, 1) << "he has come back for the prix";
  windows::add(windows::kPopActivityUI, [](const ActivityOffer&) { return nullptr; });
}

// The loading ends in one of two ways: the refresh arrives, or five seconds pass without it.
TEST_F(HallArrival, TheHallShowsItselfWhenItKnowsThePlayerOrTheAnswerIsLate) {
  startHall();
  EXPECT_TRUE(hall().isLoading());
  arrive();
  EXPECT_FALSE(hall().isLoading());
  startHall();
  stage.seconds(5);
  EXPECT_FALSE(hall().isLoading());
}

TEST_F(HallArrival, ThePlayerComesBackToWhatHeLeftFor) {
  UserData::getInstance().sideGameOpen[kHoldem] = 1;
  UserData::getInstance().returnTarget = 4;
  startHall(kHoldem);
  EXPECT_EQ(opened, Names{"PopMiniGame"});
  EXPECT_FALSE(hall().layout()->isVisible());
  EXPECT_TRUE(hall().canKeyback());  // it waits below the loading layer

  UserData::getInstance().returnTarget = 6;
  startHall(kFishingRoom);
  // The list is not cleared between the two halls, so it holds the window of the first return as
  // well.
  EXPECT_EQ(opened, (Names{"PopMiniGame", "PopTzsInfo"}));
  EXPECT_TRUE(hall().find("Panel_hall_compete"));
}

TEST_F(HallArrival, RoomListsAreReplacedWhenTheirVersionChanges) {
  const UserData& user = UserData::getInstance();
  auto reply = refresh();
  HallRefresh_setRoomdata(reply);
  EXPECT_EQ(user.getRoomInfoByRoomId(1).ucGunLevelMin, 1);
  // No rooms under an unchanged version: the four known ones stay. With version 2 the same empty
  // list is taken as it is, and none are left.
  reply.ucNumRoom = 0;
  HallRefresh_setRoomdata(reply);
  EXPECT_EQ(user.getRoomInfos().size(), 4u);
  reply.usHallCfgVerCur = 2;
  HallRefresh_setRoomdata(reply);
  EXPECT_EQ(user.getRoomInfos().size(), 0u);
}

TEST_F(HallArrival, UnderReviewTheChannelChoosesTheSideGames) {
  auto reply = refresh();
  reply.uiNumActDisplay = 3;
  changeForReview(reply, "1234");
  EXPECT_EQ(reply.uiNumActDisplay, 0u);
  EXPECT_EQ(reply.iDEPKGoldLimitMin, 3000);
  EXPECT_EQ(reply.ucSHZCtrl + reply.ucNNCtrl + reply.ucSGJCtrl + reply.ucDDZCtrl + reply.ucDRCtrl, 0);
  changeForReview(reply, "");
  EXPECT_EQ(reply.ucSHZCtrl, 1);
  // The sort string holds the numbers 4 and 1 as raw bytes, not as digits.
  EXPECT_STREQ(reply.pcGameSort, "\4\1") << "both have a door";
}

TEST_F(HallArrival, ItBringsTheGuildButtonOnceThePlayerIsStrongEnough) {
  startHall();
  auto reply = refresh();
  // A level of 11 is still too much for this player and 10 is enough. A further refresh keeps the
  // same button instead of building a second one.
  reply.ucShowGUNeedGunLevel = 11;
  arrive(reply);
  EXPECT_FALSE(manager.getNotificationNode());
  reply.ucShowGUNeedGunLevel = 10;
  arrive(reply);
  const auto* button = manager.getNotificationNode();
  ASSERT_TRUE(button);
  arrive(reply);
  EXPECT_EQ(manager.getNotificationNode(), button);
}
