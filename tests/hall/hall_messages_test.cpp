// What the server gives and tells the player in the main hall.
#include <cstdlib>
#include <ctime>
#include <functional>

#include "engine/clock.h"
#include "net/protocol/account.h"
#include "net/protocol/charge.h"
#include "net/protocol/gifts.h"
#include "net/protocol/guild.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/social.h"
#include "tests/hall/hall_test.h"

// Plays the server for the main hall and checks what the hall asks for, books to the player and
// shows. SetUp connects, starts the hall, answers its first refresh and waits for request 153, so
// each test begins with the hall loaded and no wait on the screen. Tests then send replies or move
// the wall clock and compare request counts through requestsSoFar, since the absence of a request
// matters as often as its arrival. Goods and flags live in the shared UserData, so tests set the
// amounts they rely on. Windows block presses and celebrations, so closeWindows comes between
// steps.
class HallMessagesTest : public HallTest {
 protected:
  void SetUp() override {
    connectTo(server);
    startHall();
    receive(refresh());
    ASSERT_TRUE(server.waitFor(153));
    manager.showWait(false);
  }

  // Of this id, and none is on its way.
  int requestsSoFar(int id) {
    // The marker request is sent last, and requests arrive in the order of sending. Once it has
    // been counted, everything the hall sent before it has been counted too, so a test can rely on
    // a number that did not grow.
    const int before = server.received(kAnyRequest);
    manager.send(Request{kAnyRequest});
    EXPECT_TRUE(server.waitFor(kAnyRequest, before + 1));
    return server.received(id);
  }
  static std::uint32_t owned(int goods) { return UserData::getInstance().getPropNum(goods); }
  bool isCelebrating() const { return hall().find("show_get_goods_tips"); }
  void closeWindows() {
    hall().removeAllFirstPop(false);
    hall().removeAllSecondPop(false);
  }
  static mtPtclNoticeWithGoods_bc gift(std::uint32_t count) {
    mtPtclNoticeWithGoods_bc notice{.ucNumItems = 1};
    notice.kGoods[0] = {kPearl, count};
    return notice;
  }

  static constexpr int kPearl = 40;  // goods id
  peer::GameServer server;
};

TEST_F(HallMessagesTest, TheBagComesPageByPage) {
  const auto page = [](std::uint16_t first, std::uint16_t count, std::uint16_t total) {
    mtPtclGetPackage_resp reply{.sResult = OK, .usIdxBeg = first, .usTotal = total, .usNumGoods = count};
    // Each page of 200 names 50 goods four times over. The first covers ids 3 to 52 and the second
    // 53 to 102, because 200 / 4 moves the start by 50.
    for (std::uint16_t i = 0; i < count; ++i)
      reply.kGoods[i] = {static_cast<std::uint16_t>(3 + first / 4 + i % 50), 0, 1u};
    return reply;
  };
  const auto asked = [this](int times) {
    EXPECT_TRUE(server.waitFor(4, times));
    const auto request = server.last<mtPtclGetPackage_body>(4);
    return std::pair<int, int>(request.usIdxBeg, request.usGetNum);
  };
  // No page contains goods 160, so they can vanish only because the first page clears the old bag.
  UserData::getInstance().setPropNum(160, 9);
  EXPECT_EQ(asked(1), std::pair(0, 200));
  receive(page(0, 200, 450));
  // The first request asks for 200 goods, later ones for the total that the server has announced.
  EXPECT_EQ(asked(2), std::pair(200, 450));
  EXPECT_EQ(owned(160), 0u);
  // Goods 3 came four times with one piece each and still count as 1: an entry sets the amount and
  // does not add to it.
  EXPECT_EQ(owned(3), 1u);
  receive(page(200, 200, 450));
  EXPECT_EQ(asked(3), std::pair(400, 450));
  // The second page doesn't contain goods 3, so this shows that it clears nothing.
  EXPECT_EQ(owned(3), 1u);
  receive(page(400, 0, 450));  // nothing more after all
  EXPECT_EQ(requestsSoFar(4), 3);
}

TEST_F(HallMessagesTest, ReliefGoldIsCountedDownAskedForAndClaimed) {
  const auto* button = hall().layout()->find<engine::Image>("Image_alms");
  const auto* label = button->find<engine::NumberLabel>("AtlasLabel_alms");
  const int64_t start = engine::wallClock();
  const auto at = [&](double seconds) {
    // The wall clock counts microseconds. The half second afterwards lets the hall notice the new
    // time and redraw the label.
    engine::setWallClock(start + static_cast<int64_t>(seconds * 1e6));
    stage.seconds(0.5);
    return label->text();
  };
  UserData::getInstance().setPropNum(kGold, 0);
  mtPtclGiveGold_resp reply{.sResult = OK, .usTimeNeed = 90, .ucType = 0, .ucTimesLast = 2};
  receive(reply);
  EXPECT_TRUE(button->isVisible());
  EXPECT_FALSE(button->isTouchable());
  // The label shows minutes and seconds, so 90 seconds read 01/30.
  EXPECT_EQ(label->text(), "01/30");
  EXPECT_EQ(at(30.5), "00/59");
  EXPECT_EQ(at(90), "00/00");
  // At 00/00 the hall still holds its question back. It goes out with the next step, which keeps
  // it from reaching the server too early.
  EXPECT_EQ(requestsSoFar(16), 0);
  at(90.5);
  ASSERT_TRUE(server.waitFor(16));

  // With no time left the button can be pressed, and the press sends type 1, the claim. Type 0 in
  // a reply only tells how things stand.
  reply.usTimeNeed = 0;
  receive(reply);
  EXPECT_TRUE(stage.tap("Image_alms"));
  ASSERT_TRUE(server.waitFor(16, 2));
  EXPECT_EQ(server.last<mtPtclGiveGold_body>(16).ucType, 1);
  // Without this the claim would still count as open, and the second press would send nothing.
  engine::send(events::kNetState, -1);  // this one will not be answered
  stage.seconds(0.3);
  EXPECT_TRUE(stage.tap("Image_alms"));
  ASSERT_TRUE(server.waitFor(16, 3));
  reply.ucType = 1;
  reply.uiGold = 2000;
  receive(reply);
  EXPECT_EQ(owned(kGold), 2000u);
  EXPECT_TRUE(isCelebrating());
  EXPECT_FALSE(button->isVisible());
}

TEST_F(HallMessagesTest, ReliefGoldIsBookedOnceAndAClaimThatTheServerSwallowsCanBeRepeated) {
  UserData::getInstance().setPropNum(kGold, 0);
  const auto claim = [this] {
    receive(mtPtclGiveGold_resp{.sResult = OK, .ucTimesLast = 2});
    stage.seconds(0.3);
    EXPECT_TRUE(stage.tap("Image_alms"));
  };
  claim();
  // The first reply closes the claim, so the second one finds none and must not book another 2000.
  for (int i = 0; i < 2; ++i) receive(mtPtclGiveGold_resp{.sResult = OK, .ucType = 1, .uiGold = 2000});
  EXPECT_EQ(owned(kGold), 2000u);

  closeWindows();
  UserData::getInstance().setPropNum(kGold, 0);
  receive(mtPtclTimedAwardsCfg_resp{.ucState = 2});  // the hall has no question of its own
  claim();
  const int claims = requestsSoFar(16);
  // After a minute without an answer the claim is given up and the hall connects anew. Its wait is
  // then taken away by hand so that the button can be pressed again.
  stage.seconds(61);
  EXPECT_TRUE(until([&] { return manager.isShowWait(); })) << "for what comes with the new connection";
  manager.showWait(false);
  EXPECT_TRUE(stage.tap("Image_alms"));
  EXPECT_TRUE(until([&] { return server.received(16) > claims; }));
}

TEST_F(HallMessagesTest, ARefusalThatDoesNotSayWhatItIsForBelongsToTheRequestThatIsOut) {
  UserData::getInstance().setPropNum(kGold, 0);
  const auto claim = [this] {
    const int before = requestsSoFar(16);
    receive(mtPtclGiveGold_resp{.sResult = OK, .ucTimesLast = 2});
    stage.seconds(0.3);
    EXPECT_TRUE(stage.tap("Image_alms"));
    EXPECT_EQ(requestsSoFar(16), before + 1);
  };
  claim();
  receive(mtPtclGiveGold_resp{.sResult = FAIL_SYSTEM});
  EXPECT_EQ(dialog(), texts::failure(FAIL_SYSTEM));
  closeWindows();
  // The refusal must have closed the first claim, or the check inside would miss the second
  // request.
  claim();

  auto poor = refresh();
  poor.kUserInfo.iUserGold = 0;
  poor.ucTimesGiveGoldLast = 3;
  const int before = requestsSoFar(16);
  arrive(poor);
  EXPECT_EQ(requestsSoFar(16), before + 1) << "the hall's own question is out, too";
  // Two requests are out now, the claim and the hall's question. A refusal that names a waiting
  // time belongs to the question, so the claim stays open and the 2000 that follow are still
  // booked.
  receive(mtPtclGiveGold_resp{.sResult = FAIL_GIVE_GOLD_CD, .usTimeNeed = 60});
  receive(mtPtclGiveGold_resp{.sResult = OK, .ucType = 1, .uiGold = 2000});
  EXPECT_EQ(owned(kGold), 2000u);
}

// The refresh can't tell a purse that is very full.
TEST_F(HallMessagesTest, WhoHasGoldAsTheServerSaysIsNotAskedForReliefInACircle) {
  const auto askedAfterRefresh = [this](int gold) {
    auto reply = refresh();
    reply.kUserInfo.iUserGold = gold;
    reply.ucTimesGiveGoldLast = 3;
    arrive(reply);
    // This is the count since the start of the test, so an unchanged number means that the refresh
    // led to no question.
    return requestsSoFar(16);
  };
  EXPECT_EQ(askedAfterRefresh(0), 1);
  const int refreshes = requestsSoFar(3);
  // The server says he has too much gold, while the refresh says he has none. The hall asks for
  // one new refresh, and if that says 0 again it leaves it there; otherwise the two answers would
  // chase each other. A refresh with 500 ends this, and the next 0 leads to a question again.
  receive(mtPtclGiveGold_resp{.sResult = FAIL_GOLD_TOO_MUCH});
  EXPECT_EQ(requestsSoFar(3), refreshes + 1);
  EXPECT_EQ(askedAfterRefresh(0), 1);
  EXPECT_EQ(askedAfterRefresh(500), 1);
  EXPECT_EQ(askedAfterRefresh(0), 2);
}

// Each refresh asks again while he has none.
TEST_F(HallMessagesTest, ThatReliefGoldIsRefusedIsToldOnce) {
  const mtPtclGiveGold_resp refusal{.sResult = FAIL_SYSTEM};
  receive(refusal);
  EXPECT_EQ(dialog(), texts::failure(FAIL_SYSTEM));
  hall().removeAllSecondPop(false);
  receive(refusal);
  EXPECT_EQ(dialog(), "");
}

TEST_F(HallMessagesTest, WhoseLastShotsAreKnownLateIsOfferedReliefQuietly) {
  engine::send(events::kAnswerMissed);
  // The first of the two is from the start of the hall.
  EXPECT_EQ(requestsSoFar(3), 2);
  EXPECT_FALSE(manager.isShowWait());
  auto reply = refresh();
  reply.kUserInfo.iUserGold = 0;
  reply.ucTimesGiveGoldLast = 3;
  // On arrival this type would make the hall open a gift with request 18. A late refresh must
  // bring only the question about relief.
  reply.usNeedOpenType = 102;
  receive(reply);
  EXPECT_EQ(requestsSoFar(16), 1);
  EXPECT_EQ(requestsSoFar(18), 0) << "a gift would open";
}

// A room's last words come late, too: the hall asks again and again.
TEST_F(HallMessagesTest, AFirstAnswerThatIsLostOpensTheHallWithTheNext) {
  startHall(kFishingRoom);
  // The connection goes before the first refresh is answered, so the reply below is the second
  // request's but must still do all that belongs to an arrival.
  loseConnection();
  const int before = server.received(3);
  connectTo(server);
  EXPECT_TRUE(until([&] { return server.received(3) > before; }));
  auto reply = refresh();
  reply.kUserInfo.iUserGold = 0;
  reply.ucTimesGiveGoldLast = 3;
  receive(reply);
  EXPECT_EQ(requestsSoFar(16), 1);
  EXPECT_TRUE(manager.getNotificationNode()) << "the guild's button";
}

TEST_F(HallMessagesTest, OneExchangeCodeIsOnItsWayAtATime) {
  const auto confirm = [this](const std::string& code) {
    closeWindows();
    // The wait is removed so that the second code is stopped by the hall's own check and not by a
    // blocked press.
    manager.showWait(false);
    hall().showExchangeCode();
    stage.seconds(0.6);
    EXPECT_TRUE(stage.tap("exchangecode_input"));
    stage.type(code);
    EXPECT_TRUE(stage.tap("exchangecode_confirm_btn"));
  };
  const auto codeSent = [this] { return std::string(server.last<mtPtclExchangeCode_body>(29).pucCode); };
  confirm("");
  EXPECT_EQ(dialog(), texts::get("EXCHANGE_CODE_NULL"));
  confirm("FISH");
  // The first code is still out, so this one is dropped. It isn't kept for later either: the
  // second request to arrive carries MORE.
  confirm("AGAIN");
  ASSERT_TRUE(server.waitFor(29));
  EXPECT_EQ(codeSent(), "FISH");

  mtPtclExchangeCode_resp reply{.sResult = OK, .ucNumGoods = 1};
  reply.pkGoods[0] = {kPearl, 3};
  receive(reply);
  EXPECT_EQ(owned(kPearl), 3u);
  confirm("MORE");
  ASSERT_TRUE(server.waitFor(29, 2));
  EXPECT_EQ(codeSent(), "MORE");
  engine::send(events::kNetState, -1);  // this one will not be answered
  confirm("ONCE MORE");
  EXPECT_TRUE(server.waitFor(29, 3));
}

// And what has become of it is asked for when nobody will tell.
TEST_F(HallMessagesTest, WhatThePlayerClaimsIsAskedForAndBookedOnce) {
  constexpr int kBag = 4;
  struct Claim {
    int request;
    std::function<void()> send, answer;
  };
  const auto arriveWith = [this](int gift, bool asksForReview) {
    auto reply = refresh();
    reply.usNeedOpenType = static_cast<std::uint16_t>(gift);
    reply.ucAppStorePJ = asksForReview;
    arrive(reply);
  };
  const auto pressAfterPause = [this](const char* button) {
    stage.seconds(0.6);
    EXPECT_TRUE(stage.tap(button));
  };
  // Each entry pairs a request id with what makes the hall send it and with the reply that brings
  // three pearls: a gift on arrival, an exchange code and the reward for a review.
  const Claim claims[] = {
      {18, [&] { arriveWith(102, false); },
       [this] { receive(mtPtclOpenGoods_resp{OK, 102, 1, {{kPearl, 3}}}); }},
      {29,
       [&] {
         hall().showExchangeCode();
         pressAfterPause("exchangecode_input");
         stage.type("FISH");
         pressAfterPause("exchangecode_confirm_btn");
       },
       [this] {
         receive(mtPtclExchangeCode_resp{.sResult = OK, .ucNumGoods = 1, .pkGoods = {{kPearl, 3}}});
       }},
      {108,
       [&] {
         arriveWith(0, true);
         pressAfterPause("Image_BtnEnterAppStore");
       },
       [this] { receive(mtPtclAppStoreToTalk_resp{OK, {kPearl, 3}}); }},
  };
  for (const Claim& claim : claims) {
    SCOPED_TRACE(claim.request);
    // An empty first page clears the bag, so the three pearls of each claim are counted from 0.
    receive(mtPtclGetPackage_resp{.sResult = OK});
    const int before = requestsSoFar(claim.request);
    for (int i = 0; i < 2; ++i) {
      claim.send();
      manager.showWait(false);  // as any other reply does
      closeWindows();
    }
    EXPECT_EQ(requestsSoFar(claim.request), before + 1);
    for (int i = 0; i < 2; ++i) claim.answer();
    EXPECT_EQ(owned(kPearl), 3u);

    closeWindows();
    claim.send();
    EXPECT_EQ(requestsSoFar(claim.request), before + 2);
    const int bags = requestsSoFar(kBag);
    // The claim may have been booked by the server without the hall hearing of it. Asking for the
    // bag settles that, while sending the claim again could not.
    engine::send(events::kNetState, 1);  // a new connection, which doesn't bring the answer
    EXPECT_EQ(requestsSoFar(kBag), bags + 1);
    manager.showWait(false);
    closeWindows();
  }
}

TEST_F(HallMessagesTest, NewPlayersAreShownTheWayIntoTheGame) {
  struct Case {
    std::uint16_t goods;
    std::uint8_t certification;
    bool showsWay;
  };
  for (const Case& one :
       {Case{101, 0x10, true}, Case{131, 0, true}, Case{101, 0x13, false}, Case{102, 0, false}}) {
    auto arrival = refresh();
    arrival.usNeedOpenType = one.goods;
    arrival.ucCertification = one.certification;
    arrive(arrival);
    // Cleared after the arrival, so that the 5 below come from this reply alone.
    UserData::getInstance().setPropNum(kPearl, 0);
    mtPtclOpenGoods_resp reply{.sResult = OK, .usTypeGoods = one.goods, .ucNumRewards = 1};
    reply.kRewards[0] = {kPearl, 5};
    receive(reply);
    EXPECT_EQ(hall().find("panel_first_start_game") != nullptr, one.showsWay) << one.goods;
    const auto* const count = hall().find<engine::NumberLabel>("gift/num");
    EXPECT_EQ(count ? count->text() : "", one.showsWay ? "5" : "") << one.goods;
    // The gift is shown in one place only: in the panel that points the way, or else in the usual
    // celebration.
    EXPECT_EQ(isCelebrating(), !one.showsWay) << one.goods;
    EXPECT_EQ(owned(kPearl), 5u);
    closeWindows();
  }
}

TEST_F(HallMessagesTest, GoodsAreOwnedAtOnceAndCelebratedWhenNothingIsInTheWay) {
  UserData::getInstance().signInPending = true;
  hall().showNotice("a window");
  // Amounts of 1, 10 and 100 make the sum tell which gift was lost or booked twice. The three come
  // under two message ids and are celebrated in two windows.
  receive(0x903B, gift(1));
  receive(0x903B, gift(10));
  receive(0x903A, gift(100));
  EXPECT_EQ(owned(kPearl), 111u);
  closeWindows();
  stage.seconds(0.3);
  // The window is gone, but the pending sign-in still holds the celebration back.
  EXPECT_FALSE(isCelebrating());
  UserData::getInstance().signInPending = false;
  for (const char* which : {"the VIP reward", "the other one"}) {
    stage.seconds(0.3);
    EXPECT_TRUE(isCelebrating()) << which;
    closeWindows();
  }
  stage.seconds(0.3);
  EXPECT_FALSE(hall().getNowHasPops()) << "each is told once";
  EXPECT_EQ(owned(kPearl), 111u);
}

TEST_F(HallMessagesTest, GoldTimeIsNoticedTwiceADay) {
  enum : std::uint8_t { kNotYet = 0, kAllTaken = 2 };
  int seen = 0;
  setenv("TZ", "UTC", 1);
  tzset();
  // Whole days since the epoch give midnight in UTC, which is the local midnight too, now that the
  // time zone is set.
  const int64_t midnight = engine::wallClock() / 86'400'000'000 * 86'400'000'000;
  struct Case {
    int hour, minute, second;
    bool isTime;
  };
  // Both ends are excluded: 12:00:00 is too early and 12:00:01 is in time, 13:59:59 is in time and
  // 14:00:00 is too late. The evening hours from 19 to 21 work alike.
  const Case cases[] = {{12, 0, 0, false}, {12, 0, 1, true}, {13, 59, 59, true}, {14, 0, 0, false},
                        {19, 0, 0, false}, {19, 0, 1, true}, {20, 59, 59, true}, {21, 0, 0, false}};
  for (const Case& one : cases) {
    receive(mtPtclTimedAwardsCfg_resp{500, kAllTaken});  // the check ends
    receive(mtPtclTimedAwardsCfg_resp{500, kNotYet});    // and begins anew
    manager.showWait(false);
    const int before = requestsSoFar(153);
    const int tick = (one.hour * 60 + one.minute) * 60 + one.second;
    // The clock starts a minute early, because the check looks at it a minute after it has begun.
    // For 12:00:01 it is set to 11:59:01.
    engine::setWallClock(midnight + (tick - 60) * int64_t{1'000'000});
    hall().onNetStateChange(1);  // or the connection would seem idle
    stage.seconds(60.1);
    EXPECT_EQ(requestsSoFar(153) - before, one.isTime ? 1 : 0)
        << one.hour << ':' << one.minute << ':' << one.second;
  }
  receive(mtPtclTimedAwardsCfg_resp{500, kAllTaken});
  const int before = requestsSoFar(153);
  for (int minute = 0; minute < 15; ++minute) {
    engine::setWallClock(midnight + (12 * 60 + minute) * int64_t{60'000'000});
    hall().onNetStateChange(1);
    const int asked = requestsSoFar(153);
    // The server says "not yet" once to begin the check and then once for each new question. In 15
    // minutes the hall asks only 4 times, not every minute.
    if (minute == 0 || asked > seen) receive(mtPtclTimedAwardsCfg_resp{500, kNotYet});
    seen = asked;
    stage.seconds(60);
  }
  EXPECT_EQ(requestsSoFar(153) - before, 4) << "it is another hour there";
}

// The server's clock may be behind, and the first answer may be lost.
TEST_F(HallMessagesTest, WhoSitsInTheHallAtMidnightSeesTheNewDay) {
  constexpr int64_t kSecond = 1'000'000, kDay = 86'400 * kSecond;
  setenv("TZ", "UTC", 1);
  tzset();
  // The coming midnight is taken, so the clock never has to run backwards from the start of the
  // test.
  const int64_t midnight = (engine::wallClock() / kDay + 1) * kDay;
  const auto askedFrom = [&](int second, bool isThere = true) {
    const int before = requestsSoFar(mtPtclHallRefresh_body::kId);
    engine::setWallClock(midnight + second * kSecond);
    hall().onNetStateChange(1);  // or the connection would seem idle
    stage.seconds(10.1);
    manager.showWait(false);
    // The press shows that somebody is there. Without it the hall must not ask, however late it
    // is.
    EXPECT_TRUE(!isThere || stage.tap("Image_FreeGold"));
    stage.frames(2);
    return requestsSoFar(mtPtclHallRefresh_body::kId) - before;
  };
  // The refresh is taken at ten to midnight, so the hall knows the old day.
  engine::setWallClock(midnight - 600 * kSecond);
  receive(refresh());
  UserData::getInstance().monthGiftState = 1;
  // Ten seconds after 23:59:53 it is about three past midnight, which is still too early to ask.
  EXPECT_EQ(askedFrom(-7), 0);
  EXPECT_EQ(askedFrom(5, false), 0) << "so does everybody else";
  EXPECT_EQ(askedFrom(15), 1);
  EXPECT_EQ(askedFrom(25), 0) << "refused, or it takes long";
  // No answer has come to the first question, so after a while a press may ask again.
  EXPECT_EQ(askedFrom(90), 1);
  EXPECT_FALSE(manager.isShowWait());
  auto reply = refresh();
  reply.ucMonthCard = 1;
  reply.usMonthRemind = 3;
  receive(reply);
  EXPECT_EQ(UserData::getInstance().monthGiftState, 0);
  EXPECT_EQ(requestsSoFar(27), 0) << "he fetches the gift himself";
  // The reply has settled the new day, and within the hour nothing more is asked. Past one o'clock
  // the hall asks once more.
  EXPECT_EQ(askedFrom(3000), 0);
  EXPECT_EQ(askedFrom(3800), 1) << "the day may begin later there";
}

TEST_F(HallMessagesTest, WhoHasLeftAGameThatGoesOnWithoutHimHearsWhatItBrings) {
  const int64_t start = engine::wallClock();
  const auto asksAt = [&](int second) {
    const int before = requestsSoFar(mtPtclHallRefresh_body::kId);
    engine::setWallClock(start + second * int64_t{1'000'000});
    stage.seconds(0.3);
    EXPECT_TRUE(stage.tap("Image_FreeGold"));
    stage.frames(2);
    const bool hasAsked = requestsSoFar(mtPtclHallRefresh_body::kId) > before;
    // An answer is given at once, so that an open question can't be the reason why the next press
    // asks nothing.
    if (hasAsked) receive(refresh());
    return hasAsked;
  };
  EXPECT_FALSE(asksAt(70));
  session().leftGame = start;
  EXPECT_TRUE(asksAt(80));
  // Only 50 seconds have passed since the last question; at 150 it is 70, and the hall asks again.
  EXPECT_FALSE(asksAt(130));
  for (const int second : {150, 590}) EXPECT_TRUE(asksAt(second)) << second;
  EXPECT_FALSE(asksAt(700)) << "no game takes so long";
}

TEST_F(HallMessagesTest, WhatTheHallLooksOutForLeavesTheWaitOfOthersAlone) {
  const mtPtclTimedAwardsCfg_resp notYet{500, 0};
  receive(notYet);  // the hall's own wait ends
  manager.showWait(true);
  receive(notYet);
  EXPECT_TRUE(manager.isShowWait());
}

TEST_F(HallMessagesTest, GuildEventsChangeWhatThePlayerBelongsTo) {
  const auto tell = [this](std::uint8_t type) {
    mtPtclGUNotice_bc notice{.ucType = type};
    std::string_view("news of your guild").copy(notice.pcMsg, sizeof notice.pcMsg - 1);
    receive(notice);
    const bool isTold = !dialog().empty();
    closeWindows();
    return isTold;
  };
  EXPECT_TRUE(tell(1));
  EXPECT_TRUE(UserData::getInstance().inGuild);
  EXPECT_FALSE(tell(4));
  {
    // The mark lives only within these braces, so the notice of type 3 below comes without it and
    // is told by the hall itself.
    const windows::OpenMark guildHall(windows::kPopGuildNHall);
    EXPECT_FALSE(tell(2));  // that window tells it
    EXPECT_TRUE(UserData::getInstance().inGuild);
  }
  EXPECT_TRUE(tell(3));
  EXPECT_FALSE(UserData::getInstance().inGuild);
}

TEST_F(HallMessagesTest, NoticesRunThroughOneLine) {
  const auto* line = hall().layout()->find("Image_broad");
  EXPECT_FALSE(line->isVisible());
  mtPtclOfficalNotice_resp official{.sResult = OK, .sNoticeNum = 1};
  std::string_view("Welcome").copy(official.kNotice[0].pcText, 255);
  receive(official);
  mtPctlNoticeBroadCast notice{.ucType = 0};
  std::string_view("Somebody caught a whale").copy(notice.pcContext, 511);
  receive(notice);
  EXPECT_TRUE(line->isVisible());
  // Two notices have come, and one remains in the list while the line is running.
  EXPECT_EQ(UserData::getInstance().getNoticeItems().size(), 1u);
}
