// What a player has paid for reaches him, whatever happens on the way.
#include "core/host/host_bridge.h"
#include "core/host/java_bridge.h"
#include "net/protocol/charge.h"
#include "tests/core/scene/scene_test.h"
#include "tests/stage/other_threads.h"

namespace {

// A reply has the number of its request plus 0x8000, and the push of a charge adds 0x9000: 20 is
// 0x14, hence 0x8014 and 0x9014; 10 is 0x0A, hence 0x800A.
enum : int {
  kPing = 10,
  kPong = 0x800A,
  kCharge = 20,
  kMonthCardGift = 27,
  kCheckCharge = 152,
  kChargeReply = 0x8014,
  kChargePush = 0x9014
};
constexpr int kPlayer = 1001, kChargeId = -5, kPayPoint = 1;

// Takes the place of the host and opens nothing: it only writes down the arguments of each "pay"
// call and drops other calls. Texts and numbers are answered with nullopt. std::get expects ints,
// so a "pay" with another kind of argument breaks the test instead of being recorded wrongly.
class PaymentScreen : public HostBridge {
 public:
  std::optional<std::string> text(const std::string&) override { return std::nullopt; }
  std::optional<int> number(const std::string&) override { return std::nullopt; }
  void call(const std::string& method, const Arguments& arguments) override {
    if (method != "pay") return;
    opened.emplace_back();
    for (const auto& argument : arguments) opened.back().push_back(std::get<int>(argument));
  }

  // One inner list for each "pay" call, oldest first, so opened[1][4] is the entrance of the
  // second purchase.
  std::vector<Ids> opened;  // user, amount, charge id, pay point, entrance, server
};

class PaymentsTest : public SceneTest {
 protected:
  // The raw pointer has to be taken before the move, as setHostBridge gets the ownership. The
  // subscription comes before logIn, so that no result can be missed, and it copies the detail,
  // because the tests read it long after the event.
  PaymentsTest() {
    auto bridge = std::make_unique<PaymentScreen>();
    host = bridge.get();
    setHostBridge(std::move(bridge));
    engine::subscribe(listener, events::kChargeResult, [this](const engine::Event& event) {
      results.push_back(*event.as<ChargeResultDetail>());
    });
    logIn();
  }
  ~PaymentsTest() override { setHostBridge(nullptr); }

  // The user id has to be set first: charge notes are kept for each player, and readChargeNode
  // reads those of the current one.
  void logIn() {
    UserData::getInstance().userId = kPlayer;
    UserData::getInstance().readChargeNode();
    enter(kMainHall);
  }

  // Speaks for the host, as it does when its payment screen has closed. The callback only notes
  // the payment; the wait and the report begin when a frame is run, so most tests go on with
  // stage.frames(). A result of 1 with an amount above 0 is a payment; -1, -3 or an amount of 0 is
  // not.
  void pay(int result = 1, int amount = 600) {
    JavaCallCpp::payEntryCb({result, kPlayer, amount, kChargeId, kPayPoint, 501, 0});
  }

  // Looks at the first note only. With an older note in front of it, kChargeId would count as not
  // noted.
  static bool isNoted() { return UserData::getInstance().getChargeNoteByFirstPos().chargeId == kChargeId; }

  PaymentScreen* host;
  engine::Owner listener;
  std::vector<ChargeResultDetail> results;
  peer::GameServer server;
};

// The goods are amounts to add, while uiGold and uiDiamond are what the player owns afterwards.
// The tests expect 1000 gold and 50 diamonds, not sums with the 900 and 30, and item 5 grows by 4.
const mtPctlCharge_resp kCredited{.sResult = OK,
                                  .usFeeType = kPayPoint,
                                  .uiRMB = 600,
                                  .iChargeId = kChargeId,
                                  .ucNumGoods = 3,
                                  .kGoods = {{1, 900}, {2, 30}, {5, 4}},
                                  .uiGold = 1000,
                                  .uiDiamond = 50};
// Tells of the same payment as kCredited, under the same charge id, so that the two can be sent in
// either order and must count as one. The fields stand in another order because designated
// initializers have to follow the declaration.
const mtPctlCharge_bc kPushed{.uiRMB = 600,
                              .iChargeId = kChargeId,
                              .usFeeType = kPayPoint,
                              .ucNumGoods = 3,
                              .kGoods = {{1, 900}, {2, 30}, {5, 4}},
                              .uiGold = 1000,
                              .uiDiamond = 50};

}  // namespace

// Follows one payment along its whole way: the host's word notes it, a frame reports it and starts
// the wait, and the reply credits it, ends the wait and deletes the note.
TEST_F(PaymentsTest, APaymentIsNotedReportedAndCredited) {
  UserData::getInstance().setPropNum(5, 2);
  connectTo(server);
  pay();
  // Checked before a frame has run: the note has to exist as soon as the callback returns, or a
  // kill at that moment would lose the payment.
  EXPECT_TRUE(isNoted());
  stage.frames();
  EXPECT_TRUE(scene().isWaitingForCharge);
  ASSERT_TRUE(server.waitFor(kCharge));
  EXPECT_EQ(server.last<mtPctlCharge_body>(kCharge).iChargeId, kChargeId);

  server.push(kChargeReply, kCredited);
  // The reply travels through a real connection, so its arrival is awaited and not taken for
  // granted after one frame.
  EXPECT_TRUE(until([&] { return !results.empty(); }));
  EXPECT_FALSE(scene().isWaitingForCharge);
  EXPECT_FALSE(isNoted());
  const UserData& user = UserData::getInstance();
  EXPECT_EQ(user.getPropNum(kGold), 1000u);
  EXPECT_EQ(user.getPropNum(kDiamond), 50u);
  // Item 5 has no total in the reply, so its 4 are added to the 2 he had.
  EXPECT_EQ(user.getPropNum(5), 6u);
  EXPECT_EQ(user.totalCharged, 600);
  EXPECT_EQ(results[0].strTips, view().text());
}

// Tries the orders in which the host, the push and the reply can tell of one payment: host first,
// push before the host, and push in the same frames as the host. The state is the same after each:
// 4 of item 5, 600 charged, one text, no note and no wait.
TEST_F(PaymentsTest, APaymentCountsOnceHoweverOftenItIsConfirmed) {
  const UserData& user = UserData::getInstance();
  const auto expectCredited = [&] {
    EXPECT_EQ(user.getPropNum(5), 4u);
    EXPECT_EQ(user.totalCharged, 600);
    EXPECT_EQ(results.size(), 1u) << "the player reads of it once";
    EXPECT_FALSE(scene().isWaitingForCharge);
    EXPECT_FALSE(isNoted());
  };
  pay();
  stage.frames();
  receive(kChargeReply, kCredited);
  receive(kChargePush, kPushed);
  receive(kChargeReply, kCredited);
  // A refusal that comes after the credit must neither take anything back nor show a second text.
  receive(kChargeReply, mtPctlCharge_resp{.sResult = FAIL_CHARGE, .iChargeId = kChargeId});
  expectCredited();

  forgetEverything();
  results.clear();
  logIn();
  receive(kChargePush, kPushed);  // before the host has told of the payment
  pay();
  stage.frames();
  EXPECT_FALSE(scene().isWaitingForCharge) << "the answer may be lost, and he has all";
  receive(kChargeReply, kCredited);
  expectCredited();

  forgetEverything();
  results.clear();
  logIn();
  queue(kChargePush, kPushed);  // while the host tells of it
  pay();
  stage.frames();
  EXPECT_FALSE(scene().isWaitingForCharge);
  receive(kChargeReply, kCredited);
  expectCredited();

  // The push has no field set for the room time, so a reply that comes after it may still add
  // that, and only that. Sent twice, it gives 60 seconds and not 120, item 5 stays at 4, and the
  // cleared results get one new entry.
  mtPctlCharge_resp withTime = kCredited;
  withTime.iRoom28TimeAdd = 60;
  results.clear();
  for (int i = 0; i < 2; ++i) receive(kChargeReply, withTime);
  EXPECT_EQ(user.room28Seconds, 60) << "the push has said nothing of that";
  expectCredited();
}

// The process is killed after each step in turn; the next run reports the payment.
TEST_F(PaymentsTest, APaymentOutlivesAKillAtAnyMoment) {
  // Round `last` runs the steps 0 to `last` and then forgets everything, so each round dies one
  // step later than the one before. Step 2 pays again under the same charge id, which must still
  // leave a single note.
  const std::function<void()> steps[] = {
      [&] { pay(); },                                     // the host has told it
      [&] { stage.frames(); },                            // the pump has seen it; no connection
      [&] { connectTo(server), pay(), stage.frames(); },  // on its way
      [&] { EXPECT_TRUE(server.waitFor(kCharge)); },      // the server has it, its answer is lost
  };
  int asked = 0;  // what the player has: the server may have told it with the goods
  engine::subscribe(listener, events::kAnswerMissed, [&](const engine::Event&) { ++asked; });
  for (size_t last = 0; last < std::size(steps); ++last) {
    for (size_t step = 0; step <= last; ++step) steps[step]();
    forgetEverything();
    // Counted after the kill, so that reports the steps have made are not taken for the one of the
    // new run.
    const int before = server.received(kCharge);
    logIn();
    // Memory was wiped, so the note can only come from what was stored and read again by logIn.
    ASSERT_TRUE(isNoted()) << last;
    connectTo(server);
    manager.checkChargeNote();
    ASSERT_TRUE(server.waitFor(kCharge, before + 1));
    EXPECT_FALSE(scene().isWaitingForCharge);  // the player waits for nothing
    server.push(kChargeReply, kCredited);
    ASSERT_TRUE(until([] { return !isNoted(); }));
    // exchange reads the counter and sets it back to 0 for the next round, which again expects
    // exactly one.
    EXPECT_EQ(std::exchange(asked, 0), 1) << last;
  }
}

// No handler answers kPing here, so the ping stays without a pong. After 9 seconds nothing has
// happened; by 11 seconds the connection has been given up, and the report is made again over a
// new one.
TEST_F(PaymentsTest, WithoutAPongItIsReportedOverANewConnection) {
  connectTo(server);
  pay();
  stage.frames();
  ASSERT_TRUE(server.waitFor(kCharge));
  manager.sendPingWithCharge();
  ASSERT_TRUE(server.waitFor(10));
  const engine::Owner listener;
  int lost = 0;
  // The event carries a number that is negative for a loss; the comparison adds 1 for a loss and 0
  // for a new connection.
  engine::subscribe(listener, events::kNetState,
                    [&](const engine::Event& event) { lost += *event.as<int>() < 0; });
  stage.seconds(9);
  EXPECT_EQ(server.received(kCharge), 1);
  stage.seconds(2);
  EXPECT_TRUE(until([&] { return server.received(kCharge) == 2; }));
  EXPECT_EQ(server.received(28), 2);  // logged in again
  EXPECT_EQ(lost, 1) << "a room would wait for the answers to its shots";

  receive(kChargeReply, kCredited);
  const int reported = server.received(kCharge);
  connectTo(server);
  receive(MessageKey::kReply + kAnyRequest);
  // A marker used throughout these tests to show that something was not sent: messages arrive in
  // order, so once the server has this request, a report sent before it would have been counted
  // too. Each connectTo accounts for one kAnyRequest, which makes this the third after two
  // connections.
  manager.send(Request{kAnyRequest});
  ASSERT_TRUE(server.waitFor(kAnyRequest, 3));
  EXPECT_EQ(server.received(kCharge), reported) << "it is over";
}

// The hall passes him on before it has answered.
TEST_F(PaymentsTest, WhatIsToldOnTheWayIntoARoomIsReportedThere) {
  constexpr int kRoomServer = 15;
  connectTo(server);
  manager.UISwitchTo(kFishingRoom);
  stage.frames();
  pay();
  stage.frames();
  ASSERT_TRUE(server.waitFor(kCharge));
  view().server = kRoomServer;
  connectTo(server, kRoomServer);
  receive(MessageKey::kReply + kAnyRequest);
  EXPECT_TRUE(until([&] { return server.received(kCharge) == 2; }));
  receive(kChargeReply, mtPctlCharge_resp{.sResult = FAIL_CHARGE, .iChargeId = kChargeId});
  EXPECT_EQ(results.back().strTips, texts::get("CHARGE_UNCONFIRMED")) << "the hall may have booked it";
}

// Four rounds: hall or room, with the app in front or in the background while the connection goes.
// Each round expects two reports, the lost one and its repetition.
TEST_F(PaymentsTest, AReportThatGoesWithItsConnectionIsMadeAgainWhereverHeIs) {
  constexpr int kRoomServer = 15;
  for (const int scene : {kMainHall, kFishingRoom}) {
    for (const bool isAway : {false, true}) {
      SCOPED_TRACE(testing::Message() << scene << (isAway ? ", and he has left the app" : ""));
      enter(scene, kMainHall);
      view().server = scene == kFishingRoom ? kRoomServer : 0;
      connectTo(server, view().server);
      const int reported = server.received(kCharge);
      pay();
      stage.frames();
      ASSERT_TRUE(server.waitFor(kCharge, reported + 1));
      if (isAway) manager.enterBackGroud();
      server.closeAll();
      // The loss has to be heard of while he is still away; otherwise the second case would be no
      // different from the first.
      ASSERT_TRUE(awaitLoss());
      if (isAway) manager.enterForeGroud();
      EXPECT_TRUE(until([&] { return server.received(kCharge) == reported + 2; }));
      // Two reports were sent, but the count is 1: repeating one that went down with its
      // connection does not use up a further attempt.
      EXPECT_EQ(UserData::getInstance().getChargeNoteByChargeId(kChargeId).sendCount, 1);
      // The refusal deletes the note, so that the next round starts without one.
      receive(kChargeReply, mtPctlCharge_resp{.sResult = FAIL_CHARGE, .iChargeId = kChargeId});
      EXPECT_FALSE(isNoted());
    }
  }
}

// The server closes the connection on each report, so the first one and three repetitions make 4.
// Then the reports stop until a new login, because otherwise no connection would live long enough
// for anything else.
TEST_F(PaymentsTest, AServerThatHangsUpOnAReportHearsItOverThreeMoreConnectionsAndThenAtTheNextLogin) {
  server.on(kCharge, [](peer::Client& client, const Message&) { client.close(); });
  connectTo(server);
  UserData::getInstance().addChargeNote({.chargeId = kChargeId, .amount = 600, .payPoint = kPayPoint});
  manager.checkChargeNote();
  for (int i = 0; i < 30; ++i) {
    // The stage's clock and the network's threads do not run in step, so after each second the
    // threads are given the chance to finish before the next one passes.
    stage.seconds(1);
    awaitOtherThreads();
  }
  EXPECT_EQ(server.received(kCharge), 4);
  EXPECT_TRUE(isNoted());
  const int others = server.received(kAnyRequest);
  // Asking again within the same login must send nothing. The marker request after it proves that,
  // and also that the connection now survives.
  manager.checkChargeNote();
  manager.send(Request{kAnyRequest});
  EXPECT_TRUE(until([&] { return server.received(kAnyRequest) > others; }));
  EXPECT_EQ(server.received(kCharge), 4) << "he can go on";

  manager.UISwitchTo(kLoginScene);
  logIn();
  manager.checkChargeNote();
  EXPECT_TRUE(until([&] { return server.received(kCharge) == 5; }));
}

// The server may have been in trouble for some seconds only.
TEST_F(PaymentsTest, WhoStillWaitsHasItReportedOnceMoreToAServerThatHasHungUpOnIt) {
  server.on(kPing, [](peer::Client& client, const Message&) { client.send(kPong, peer::Nothing()); });
  for (const bool hangsUpForEver : {true, false}) {
    SCOPED_TRACE(hangsUpForEver);
    const int before = server.received(kCharge);
    // The handler counts in its own captured copy, which is why it is mutable. With hangsUpForEver
    // false it closes on reports 1 to 4 and credits on the fifth; with true the count is never
    // reached.
    server.on(kCharge, [=, times = 0](peer::Client& client, const Message&) mutable {
      hangsUpForEver || ++times <= 4 ? client.close() : client.send(kChargeReply, kCredited);
    });
    manager.UISwitchTo(kLoginScene);
    logIn();
    // The first round ends with its note in place, which would be reported in the second round
    // before pay() is called.
    UserData::getInstance().deleteChargeNote(kChargeId);
    connectTo(server);
    pay();
    const auto pass = [this](int seconds) {
      for (int i = 0; i < seconds; ++i) {
        stage.seconds(1);
        awaitOtherThreads();
      }
    };
    pass(30);
    EXPECT_EQ(server.received(kCharge), before + 4);
    manager.sendPingWithCharge();
    EXPECT_TRUE(until([] { return net::pongArrived.load(); }));
    pass(30);
    EXPECT_EQ(server.received(kCharge), before + 5);
    EXPECT_EQ(isNoted(), hangsUpForEver);
  }
}

// The login's report goes to kOther, and after its FAIL_SYSTEM kChargeId stands first but is left
// for the next login. When the host tells of it again, he is waiting for it, so it is due now. The
// unanswered ping leads to a new connection within 11 seconds, and the report sent there has to
// name kChargeId.
TEST_F(PaymentsTest, WhatTheHostTellsOnceMoreIsReportedWhileHeWaitsThoughThisLoginHasReportedAnother) {
  constexpr int kOther = 9;
  connectTo(server);
  UserData& user = UserData::getInstance();
  user.addChargeNote({.chargeId = kOther, .amount = 600, .payPoint = kPayPoint, .sendCount = 1});
  user.addChargeNote({.chargeId = kChargeId, .amount = 600, .payPoint = kPayPoint, .sendCount = 2});
  manager.checkChargeNote();
  ASSERT_TRUE(server.waitFor(kCharge));
  receive(kChargeReply, mtPctlCharge_resp{.sResult = FAIL_SYSTEM, .iChargeId = kOther});
  ASSERT_EQ(user.getChargeNoteByFirstPos().chargeId, kChargeId) << "at the next login";
  pay();
  stage.frames();
  manager.sendPingWithCharge();
  stage.seconds(11);
  EXPECT_TRUE(until([&] { return server.received(kCharge) == 2; }));
  EXPECT_EQ(server.last<mtPctlCharge_body>(kCharge).iChargeId, kChargeId);
}

// Even visits go to the room and odd ones to the hall, each with a connection of its own. The
// number of changes must not use up the reports: the sixth visit makes one just as the first does.
TEST_F(PaymentsTest, AReportThatIsNeverAnsweredIsMadeInEachSceneAnew) {
  constexpr int kRoomServer = 15;
  connectTo(server);
  UserData::getInstance().addChargeNote({.chargeId = kChargeId, .amount = 600, .payPoint = kPayPoint});
  manager.checkChargeNote();
  for (int visit = 0; visit < 6; ++visit) {
    const int reported = server.received(kCharge);
    const int scene = visit % 2 ? kMainHall : kFishingRoom;
    manager.UISwitchTo(scene);
    stage.frames();
    view().server = visit % 2 ? 0 : kRoomServer;
    connectTo(server, view().server);
    receive(MessageKey::kReply + kAnyRequest);
    EXPECT_TRUE(until([&] { return server.received(kCharge) > reported; })) << visit;
  }
}

// Without a pong, a wait that was still running would report again within 11 seconds, so after 12
// the count shows whether the logout ended it. It must hold for the same player, whose note still
// exists, and for another one.
TEST_F(PaymentsTest, ALogoutEndsTheWaitWhoeverLogsInNext) {
  for (const int next : {kPlayer, kPlayer + 1}) {
    logIn();
    connectTo(server);
    const int reported = server.received(kCharge) + 1, others = server.received(kAnyRequest);
    pay();
    stage.frames();
    ASSERT_TRUE(server.waitFor(kCharge, reported));
    manager.sendPingWithCharge();
    manager.UISwitchTo(kLoginScene);
    UserData::getInstance().userId = next;
    UserData::getInstance().readChargeNode();
    enter(kMainHall);
    stage.seconds(12);
    manager.send(Request{kAnyRequest});
    ASSERT_TRUE(server.waitFor(kAnyRequest, others + 1));
    EXPECT_EQ(server.received(kCharge), reported);
    // In the first round the same player logs in again and his note stays; left there, it could be
    // reported in the second round and spoil the count.
    UserData::getInstance().deleteChargeNote(kChargeId);
  }
}

// Two things call for the report in the same frames: the host's word and the reply to charge 9,
// after which the next note is due. Together they must send one. Fee type 1000 has no text of its
// own, so that reply shows nothing.
TEST_F(PaymentsTest, ANewOneIsReportedOnceThoughTheAnswerToAnOlderCallsForIt) {
  connectTo(server);
  UserData::getInstance().addChargeNote({.chargeId = 9, .amount = 6, .payPoint = kPayPoint});
  queue(kChargeReply, mtPctlCharge_resp{.sResult = OK, .usFeeType = 1000, .iChargeId = 9});
  pay();
  stage.frames();
  EXPECT_TRUE(scene().isWaitingForCharge);
  manager.send(Request{kAnyRequest});
  ASSERT_TRUE(server.waitFor(kAnyRequest, 2));
  EXPECT_EQ(server.received(kCharge), 1);
  EXPECT_TRUE(isNoted());
}

// His seat may be gone when he comes back from the shop, and then the hall's server sends him to the login.
TEST_F(PaymentsTest, HowItHasEndedIsReadOnceWhereverHeIsSentMeanwhile) {
  // Each call uses another charge id (to, to + 100, to + 200), as a repeated one would count as
  // the same payment and give no new text.
  const auto buy = [&](int chargeId, int result = OK) {
    mtPctlCharge_resp reply = kCredited;
    reply.iChargeId = chargeId;
    reply.sResult = static_cast<std::int16_t>(result);
    receive(kChargeReply, reply);
    return results.back().strTips;
  };
  // Closes one dialog after another and joins their texts. The next one opens only after a pause,
  // hence the 0.6 seconds before each look.
  const auto reads = [&] {
    stage.seconds(0.6);
    std::string all;
    for (; !view().dialogs.empty(); stage.seconds(0.6)) {
      all += view().text();
      view().confirm();
      EXPECT_TRUE(view().dialogs.empty()) << "a second tap would close the next one unread";
    }
    return all;
  };
  for (const int to : {kMainHall, kLoginScene}) {
    SCOPED_TRACE(to);
    enter(kFishingRoom, kMainHall);
    // The two are evaluated from left to right, so the receipt is on the screen and the refusal
    // waits behind it.
    const std::string first = buy(to), refused = buy(to + 100, FAIL_CHARGE);
    EXPECT_EQ(view().text(), first);
    manager.sendAway("Your seat is gone");
    const std::string last = buy(to + 200);
    EXPECT_EQ(view().text(), "Your seat is gone");
    view().confirm();
    stage.seconds(0.6);
    EXPECT_EQ(view().text(), first);
    if (to == kLoginScene) manager.sendAway("Log in again", FAIL_SESSION_KEY);
    if (to == kLoginScene) view().confirm();
    // The first receipt was shown twice before but never confirmed, so it is still the first to be
    // read. Each text has to appear once, in the order of arrival, also after the change to the
    // login scene.
    EXPECT_EQ(reads(), first + refused + last);
    EXPECT_EQ(manager.getCurSceneType(), to);
  }
}

TEST_F(PaymentsTest, WhatSaysNothingOfThePaymentIsReportedAgainAtTheNextLogin) {
  constexpr int kUnknown = -999;
  // The unary plus turns the enumerators into ints; a braced list with an int such as kUnknown
  // beside them needs one common type.
  for (const int result : {+FAIL_SYSTEM, +FAIL_REPLACE, +FAIL_ERRORCODE_STRING, kUnknown}) {
    SCOPED_TRACE(result);
    forgetEverything();
    logIn();
    connectTo(server);
    const int reported = server.received(kCharge) + 1, others = server.received(kAnyRequest) + 1;
    pay();
    stage.frames();
    ASSERT_TRUE(server.waitFor(kCharge, reported));
    receive(kChargeReply,
            mtPctlCharge_resp{.sResult = static_cast<std::int16_t>(result), .iChargeId = kChargeId});
    EXPECT_EQ(view().text(), texts::get("NEW_CHARGE_TIPS_7")) << "he has paid, and shall not try again";
    EXPECT_FALSE(scene().isWaitingForCharge);
    EXPECT_TRUE(isNoted());
    manager.send(Request{kAnyRequest});
    ASSERT_TRUE(server.waitFor(kAnyRequest, others));
    EXPECT_EQ(server.received(kCharge), reported) << "not at once";

    // Within a login the note is not reported a second time; logging in again makes it due, and
    // the credit then comes as if nothing had gone wrong.
    logIn();
    manager.checkChargeNote();
    ASSERT_TRUE(server.waitFor(kCharge, reported + 1));
    receive(kChargeReply, kCredited);
    EXPECT_EQ(UserData::getInstance().getPropNum(5), 4u);
    EXPECT_FALSE(isNoted());
  }
}

// These results decide the payment, unlike those of the test before: the player reads the reason
// and the note is deleted. As it is gone, the same charge id can be used again in the next round.
TEST_F(PaymentsTest, AVerdictEndsTheReports) {
  for (const int result :
       {FAIL_CHARGE, FAIL_CHARGE_PART, FAIL_CHARGE_WAIT, FAIL_CAN_NOT_BUY, FAIL_TIMED_GIFT_ALREADY_BUY}) {
    pay();
    stage.frames();
    receive(kChargeReply,
            mtPctlCharge_resp{.sResult = static_cast<std::int16_t>(result), .iChargeId = kChargeId});
    EXPECT_EQ(results.back().strTips, texts::failure(result));
    EXPECT_FALSE(isNoted()) << result;
  }
}

// The answer to one report starts the next, so a FAIL_SYSTEM for charge 9 must still lead on to
// kChargeId. Both notes stay, and without the limit of one report each per login the two would
// take turns for ever.
TEST_F(PaymentsTest, OneThatTheServerNeverLooksAtHoldsNoOtherUp) {
  constexpr int kOld = 9;
  server.on<mtPctlCharge_body>([](peer::Client& client, const auto& payment) {
    client.send(mtPctlCharge_resp{.sResult = FAIL_SYSTEM, .iChargeId = payment.iChargeId});
  });
  for (const int id : {kOld, kChargeId})
    UserData::getInstance().addChargeNote({.chargeId = id, .amount = 600, .payPoint = kPayPoint});
  connectTo(server);
  manager.checkChargeNote();
  EXPECT_TRUE(until([&] { return results.size() == 2; }));
  EXPECT_EQ(server.last<mtPctlCharge_body>(kCharge).iChargeId, kChargeId);
  manager.send(Request{kAnyRequest});
  ASSERT_TRUE(server.waitFor(kAnyRequest, 2));
  EXPECT_EQ(server.received(kCharge), 2) << "each once a login";
}

// A refusal is believed only if the payment was reported once, over one connection, in the login
// in which the host told of it. In the other cases an earlier report may have been booked, and the
// text leaves the outcome open.
TEST_F(PaymentsTest, WhoMayHaveHisGoodsIsNotToldThatHisPaymentFailed) {
  const auto readsAfterRefusal = [&](int chargeId) {
    receive(kChargeReply, mtPctlCharge_resp{.sResult = FAIL_CHARGE, .iChargeId = chargeId});
    return results.back().strTips;
  };
  manager.UISwitchTo(kLoginScene);
  engine::send(events::kAnswersDropped);  // as each login does
  logIn();
  connectTo(server);
  UserData::getInstance().addChargeNote({.chargeId = 9, .amount = 600, .payPoint = kPayPoint});  // yesterday
  pay();
  stage.frames();
  EXPECT_EQ(readsAfterRefusal(9), texts::get("CHARGE_UNCONFIRMED"));
  EXPECT_EQ(readsAfterRefusal(kChargeId), texts::failure(FAIL_CHARGE));

  // The connection is lost either after the payment was reported or before the host has told of
  // it. In both cases the refusal comes over the new connection, and its reason is not shown.
  for (const bool isInShop : {false, true}) {
    if (!isInShop) pay();
    stage.frames();
    server.closeAll();
    ASSERT_TRUE(awaitLoss());
    stage.frames();
    connectTo(server);
    if (isInShop) pay();
    stage.frames();
    EXPECT_EQ(readsAfterRefusal(kChargeId), texts::get("CHARGE_UNCONFIRMED")) << isInShop;
  }

  server.on(kPing, [](peer::Client& client, const Message&) { client.send(kPong, peer::Nothing()); });
  const int reported = server.received(kCharge);
  // The ping is answered this time, and still the missing reply leads to a second report within 11
  // seconds. The refusal may belong to that one while the first was booked.
  pay();
  stage.frames();
  ASSERT_TRUE(server.waitFor(kCharge, reported + 1));
  manager.sendPingWithCharge();
  ASSERT_TRUE(until([] { return net::pongArrived.load(); }));
  stage.seconds(11);
  ASSERT_TRUE(server.waitFor(kCharge, reported + 2));
  EXPECT_EQ(readsAfterRefusal(kChargeId), texts::get("CHARGE_UNCONFIRMED")) << "the server is slow";
}

// The push has already given him the card, so a refusal after it is not shown and only deletes the
// note. Results are not cleared between the rounds: 0 after the refusal, 1 after the OK. Two
// pushes still make 30 days and 600 charged.
TEST_F(PaymentsTest, WhoHasAMonthCardIsNotToldThatHisPaymentFailed) {
  int asked = 0;
  engine::subscribe(listener, events::kAnswerMissed, [&](const engine::Event&) { ++asked; });
  mtPctlCharge_bc push = kPushed;
  push.usFeeType = 3;
  mtPctlCharge_resp reply = kCredited;
  reply.usFeeType = 3;
  for (const int result : {FAIL_CHARGE, OK}) {
    SCOPED_TRACE(result);
    pay();
    stage.frames();
    receive(kChargePush, push);
    EXPECT_EQ(std::exchange(asked, 0), 1) << "the hall knows of his card";
    reply.sResult = static_cast<std::int16_t>(result);
    receive(kChargeReply, reply);
    EXPECT_FALSE(isNoted());
    EXPECT_EQ(results.size(), result == OK ? 1u : 0u);
  }
  EXPECT_EQ(UserData::getInstance().totalCharged, 600);
  EXPECT_EQ(UserData::getInstance().monthCardDays, 30);
}

TEST_F(PaymentsTest, ARoomSellsNobodyASecondMonthCardInPlaceOfTheFirst) {
  const UserData& user = UserData::getInstance();
  int shownDays = 0;
  // Reads the days at the moment of the event, which shows that they are set before the screens
  // are told to refresh.
  engine::subscribe(listener, events::kUserInfo,
                    [&](const engine::Event&) { shownDays = user.monthCardDays; });
  enter(kFishingRoom, kMainHall);
  const auto room = std::make_shared<StandInRoom>(view());
  manager.setFishingRoom(room);
  mtPctlCharge_bc push = kPushed;
  push.usFeeType = 3;
  pay();
  stage.frames();
  receive(kChargePush, push);
  receive(kChargeReply, mtPctlCharge_resp{.sResult = FAIL_CHARGE, .usFeeType = 3, .iChargeId = kChargeId});
  EXPECT_EQ(shownDays, 30) << "the push was the only word of it";

  // With 12 days left the push changes nothing, so neither 42 nor 30 is shown; with 0 left he gets
  // 30.
  for (const int left : {12, 0}) {  // also on its last day, when he has had the gift
    UserData::getInstance().monthCardDays = left;
    receive(kChargePush, push);
    EXPECT_EQ(user.monthCardDays, left > 0 ? left : 30) << "how many that are the hall will hear";
  }
}

// The reply leaves iChargeId unset. It has to be matched to the payment last reported, or the note
// would stay and be reported again.
TEST_F(PaymentsTest, ARefusalThatNamesNoPaymentIsForTheOneThatWasReported) {
  connectTo(server);
  pay();
  stage.frames();
  ASSERT_TRUE(server.waitFor(kCharge));
  receive(kChargeReply, mtPctlCharge_resp{.sResult = FAIL_CHARGE});
  EXPECT_EQ(view().text(), texts::failure(FAIL_CHARGE));
  EXPECT_FALSE(isNoted());
  manager.send(Request{kAnyRequest});
  ASSERT_TRUE(server.waitFor(kAnyRequest, 2));
  EXPECT_EQ(server.received(kCharge), 1) << "he would read it again and again";
}

// The note has had 5 reports and its first day is long past, so no further one follows.
// FAIL_SYSTEM, which otherwise promises another attempt, must therefore give the same open text as
// a refusal.
TEST_F(PaymentsTest, NobodyIsPromisedWhatTheLastReportHasNotBrought) {
  UserData::getInstance().addChargeNote(
      {.chargeId = kChargeId, .amount = 600, .payPoint = kPayPoint, .sendCount = 5, .firstDay = 1});
  manager.checkChargeNote();
  for (const int result : {FAIL_SYSTEM, FAIL_CHARGE}) {
    receive(kChargeReply,
            mtPctlCharge_resp{.sResult = static_cast<std::int16_t>(result), .iChargeId = kChargeId});
    EXPECT_EQ(results.back().strTips, texts::get("CHARGE_UNCONFIRMED"));
  }
}

TEST_F(PaymentsTest, WhatWasNotPaidLeavesNothingBehind) {
  for (const int result : {-1, -3}) {
    pay(result);
    stage.frames();
    EXPECT_EQ(view().text(),
              texts::get("NEW_CHARGE_TIPS_8") + (result == -3 ? texts::get("NEW_CHARGE_TIPS_9") : ""));
    EXPECT_EQ(results.back().iResult, result);
    view().confirm();
  }
  // A result of 1 alone is not enough: without an amount there is nothing to note or to wait for.
  pay(1, 0);
  stage.frames();
  EXPECT_FALSE(isNoted());
  EXPECT_FALSE(scene().isWaitingForCharge);
}

// The host names the player in its callback, and the note is filed under that id and not under the
// current one. It shows up only after the id is changed and the notes are read again.
TEST_F(PaymentsTest, AnotherPlayersPaymentWaitsForHisLogin) {
  constexpr int kOther = 2002;
  JavaCallCpp::payEntryCb({1, kOther, 600, kChargeId, kPayPoint, 501, 0});
  stage.frames();
  EXPECT_FALSE(isNoted());
  EXPECT_FALSE(scene().isWaitingForCharge);
  UserData::getInstance().userId = kOther;
  UserData::getInstance().readChargeNode();
  EXPECT_TRUE(isNoted());
}

// The note is written, but no request may be left waiting for the next connection, since that
// could belong to another player.
TEST_F(PaymentsTest, APaymentToldAfterTheLogoutWaitsForTheNextLogin) {
  manager.UISwitchTo(kLoginScene);
  pay();
  stage.frames();
  EXPECT_FALSE(manager.isKept(kCharge));
  EXPECT_FALSE(scene().isWaitingForCharge);
  EXPECT_TRUE(isNoted());
}

// Pay point 150 is first put to the server, so the screen opens only with the reply, at entrance
// 502. Pay point 1 opens it at once, at 501.
TEST_F(PaymentsTest, SomePurchasesAreCheckedBeforeThePaymentScreenOpens) {
  connectTo(server);
  server.answer(kCheckCharge, mtPctlCheckCharge_resp{.uiRMB = 6, .sPayPoint = 150, .sResult = OK});
  manager.charge(150, 6, 1);
  EXPECT_TRUE(host->opened.empty());
  EXPECT_TRUE(until([&] { return !host->opened.empty(); }));
  EXPECT_EQ(host->opened[0][3], 150);
  EXPECT_EQ(host->opened[0][4], 502);

  // Purchases that follow each other too quickly are dropped. The second needs this pause after
  // the first; the third has none, so the count stays at 2.
  stage.seconds(1);
  manager.charge(1, 6, 1);
  manager.charge(1, 6, 1);  // too soon
  ASSERT_EQ(host->opened.size(), 2u);
  EXPECT_EQ(host->opened[1][4], 501);
  EXPECT_NE(host->opened[1][2], 0);
}

// Guns are named before goods and time comes last. Two equal guns are named twice, not counted,
// and seconds are shown as whole minutes: 150 and 120 both give 2.
TEST_F(PaymentsTest, TheTextNamesWhatWasBought) {
  const auto separator = texts::get("NEW_CHARGE_TIPS_3");
  const auto item = [](int count, int id) {
    return formatText(" %d %s", count, FishData::getInstance().getPropName(id));
  };
  const auto minutes = texts::get("NEW_CHARGE_TIPS_10", 2);
  const auto within = [](const std::string& list) {
    return texts::get("NEW_CHARGE_TIPS_1") + list + texts::get("NEW_CHARGE_TIPS_4");
  };
  const auto skin =
      texts::get("NEW_CHARGE_TIPS_2", FishData::getInstance().getCannonEquipInfo(1).cannon_name);
  struct {
    mtPctlCharge_resp reply;
    std::string text;
  } const cases[] = {
      {{.usFeeType = 1, .ucNumGoods = 1, .ucNumGun = 2, .kGoods = {{5, 3}}, .kGun = {{1, 60}, {1, 60}}},
       within(skin + separator + skin + separator + item(3, 5))},
      {{.usFeeType = 201, .ucNumGoods = 1, .kGoods = {{5, 3}}, .iRoom28TimeAdd = 150},
       within(item(3, 5) + separator + minutes)},
      {{.usFeeType = 300, .iRoom28TimeAdd = 120}, within(minutes)},
      {{.usFeeType = 3, .ucNumGoods = 1, .kGoods = {{2, 20}}}, texts::get("MONTH_CARD_TIPS_1", 30000, 20)},
      {{.usFeeType = 3}, texts::get("MONTH_CARD_TIPS_2", 30000, 20)},
      {{.usFeeType = 5, .uiGold = 9000}, texts::get("CHARGE_DONE")},
      {{.usFeeType = 1000}, ""},
  };
  // Taken by value, as sResult is still to be set. The replies name no charge id, and each must
  // give its own text.
  for (auto [reply, text] : cases) {
    reply.sResult = OK;
    receive(kChargeReply, reply);
    EXPECT_EQ(results.back().strTips, text);
  }
}

// What confirming does depends on the fee type and the scene: a month card asks for its gift in
// the hall but not in a side game or at the login, and room time leads into room 28.
TEST_F(PaymentsTest, ConfirmingAPurchaseLeadsToWhatWasBought) {
  connectTo(server);
  receive(kChargeReply, mtPctlCharge_resp{.sResult = OK, .usFeeType = 3});
  view().confirm();
  EXPECT_TRUE(server.waitFor(kMonthCardGift));
  receive(mtPctlGetGiftCard_Resp::kId, mtPctlGetGiftCard_Resp{.sResult = OK});
  enter(kFruitMachine);
  connectTo(server);
  receive(kChargeReply, mtPctlCharge_resp{.sResult = OK, .usFeeType = 3});
  stage.seconds(0.6);  // after the last receipt
  view().confirm();
  manager.send(Request{kAnyRequest});
  // Two calls of connectTo and this one make 3; a gift request sent on confirming would have
  // arrived before it.
  EXPECT_TRUE(until([&] { return server.received(kAnyRequest) == 3; }));
  EXPECT_EQ(server.received(kMonthCardGift), 1) << "a side game's server may leave him waiting for it";
  receive(kChargeReply, mtPctlCharge_resp{.sResult = OK, .usFeeType = 3});
  manager.UISwitchTo(kLoginScene);
  stage.seconds(0.6);
  view().confirm();
  EXPECT_FALSE(manager.isShowWait()) << "he could not log in";
  enter(kMainHall);
  connectTo(server);
  receive(kChargeReply, mtPctlCharge_resp{.sResult = OK, .usFeeType = 201, .iRoom28TimeAdd = 60});
  EXPECT_EQ(UserData::getInstance().room28Seconds, 60);
  view().confirm();
  EXPECT_EQ(manager.getCurSceneType(), kFishingRoom);
  EXPECT_EQ(UserData::getInstance().roomId, 28);
}

// A month card in a push shows no text but asks for the player's state again; other purchases give
// a result. Both pushes carry uiGold 5 and he ends with 5, not 10, as it is a total.
TEST_F(PaymentsTest, APushCreditsToo) {
  int asked = 0;
  engine::subscribe(listener, events::kAnswerMissed, [&](const engine::Event&) { ++asked; });
  receive(kChargePush, mtPctlCharge_bc{.usFeeType = 3, .uiGold = 5});
  EXPECT_TRUE(results.empty());  // the month card has its own way
  EXPECT_EQ(asked, 1) << "who has paid for it would still be asked to buy it";
  receive(kChargePush, mtPctlCharge_bc{.uiRMB = 6, .usFeeType = 1000, .uiGold = 5, .uiDiamond = 1});
  ASSERT_EQ(results.size(), 1u);
  EXPECT_EQ(results[0].iResult, OK);
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold), 5u);
}
