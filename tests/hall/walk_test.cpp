// The way of a new player through the whole program: from its launch to the halls and back, over a lost
// connection and a server that dies.
#include "tests/hall/walk.h"

#include <atomic>

#include "core/host/java_bridge.h"
#include "core/texts.h"
#include "engine/stage.h"
#include "net/protocol/account.h"
#include "net/protocol/charge.h"

// Plays the game from scripts while the server in the same process drops connections, disappears,
// forgets logins or holds back answers. A test calls launch() first; play() then taps and expects
// by node name, and calmDown() lets the requests settle before the next tap.
// WholeGame::forgetRun() followed by launch() acts as a killed and restarted program: what was in
// memory is gone, while the saved account and payments remain. Server state can be changed between
// the scripts, so a loss falls at a chosen point of the way.
TEST_F(Walk, LeadsANewPlayerThroughTheHallsAndBackAfterEveryLoss) {
  launch();
  play(R"(
      expect Image_quick_start
      tap Panel_Btn_Comp
      tap Image_comp_gdh_start
      tap Image_BackHall
      expect Image_quick_start)");
  calmDown();  // a request that begins under the finger takes the press away
  play(R"(
      tap Panel_Btn_YRCX
      tap Image_DnHallClose
      expect Image_quick_start)");
  const auto player = user.userId;
  EXPECT_GT(player, 0) << "a guest is registered without typing anything";

  calmDown();
  // Just the connection goes, the server stays up. The script below taps no question away, so the
  // game has to find its way back by itself.
  game.server->closeAll();
  calmDown();
  play(R"(
      tap Panel_Btn_YRCX
      expect Image_Quick
      tap Image_DnHallClose
      expect Image_quick_start)");

  calmDown();
  // Read before the server is destroyed, because the new one must listen where the game will look
  // for it. Until startServer() there is no server to call.
  const auto port = game.server->port();
  game.server.reset();
  play(R"(
      wait 1
      tap Panel_Btn_Comp
      tap Image_comp_gdh_start
      expect tips_confirm)");
  game.startServer(port);
  play(R"(
      tap tips_confirm
      expect tips_confirm gone
      tap Image_BackHall)");
  calmDown();
  play(R"(
      tap Image_backlogin
      tap tips_confirm
      tap quick_login
      expect Image_quick_start)");
  EXPECT_EQ(user.userId, player);

  WholeGame::forgetRun();
  launch();
  play(R"(
      tap quick_login
      expect Image_quick_start)");
  EXPECT_EQ(user.userId, player) << "the saved account lets him in again";
}

TEST_F(Walk, WhoseLoginHasExpiredReadsSoWhereHePlaysAndLogsInAgain) {
  launch();
  // The second way starts from the hall that the login at the end of the first has reached, so the
  // game is launched once.
  for (const char* const way : {"room 2\nexpect Image_menu_click",
                                "tap Panel_Btn_Extend\nwait 0.5\ntap EXTEND_NN\nexpect Image_btn_menu"}) {
    SCOPED_TRACE(way);
    play(std::string("expect Image_quick_start\nwait 1\n") + way);
    engine::stage::enterBackground();
    // The key changes before the connection is lost, since the next connection can come in the
    // very frame that notices the loss and has to meet the new key.
    game.server->whileWaiting([this] { ++game.world.loginKey; });
    loseConnection();
    engine::stage::enterForeground();
    play("expect tips_confirm");
    // The question has to survive another trip to the background and a long wait, and still lead
    // to the login.
    engine::stage::enterBackground();
    engine::stage::enterForeground();
    play(R"(
        wait 25
        tap tips_confirm
        tap quick_login
        expect Image_quick_start)");
  }
}

TEST_F(Walk, WhoHasBoundAnAccountPlaysOnThoughTheServerHangsUpOnThat) {
  launch();
  play("expect Image_quick_start\nwait 1");
  game.server->on<mtPtclBindSDK_invoke>([](peer::Client& client, const auto&) { client.close(); });
  JavaCallCpp::onThirdLoginBndCallback("ann", "of another service");
  // The server hangs up on each binding request. For twenty seconds of game time whatever question
  // appears is confirmed; if the game kept repeating the binding, the questions would never stop
  // and the script below would find one.
  for (int i = 0; i < 20; ++i) {
    seconds(1);
    if (engine::testing::findTarget("tips_confirm").problem.empty()) stage.tap("tips_confirm");
  }
  play("wait 10\nexpect tips_confirm gone\ntap Image_bag\nexpect propitem");
}

TEST_F(Walk, APaymentReachesTheServerWheneverTheGameIsKilled) {
  constexpr int kCharge = 20, kChargeId = -5, kGoldNow = 4321;
  // Set by the test and read in the server's handler. While it is false, a charge request is
  // counted but gets no reply.
  std::atomic<bool> isAnswered{false};
  game.server->on(kCharge, [&](peer::Client& client, const Message&) {
    const mtPctlCharge_resp reply{.sResult = OK, .iChargeId = kChargeId, .uiGold = kGoldNow};
    if (!isAnswered) return;
    // Without this the hall could fetch the old amount after the reply and cover the new one.
    game.world.goods[kGold] = kGoldNow;  // the hall may ask for it, too
    client.send(0x8000 + kCharge, reply);
  });
  const auto killAndLogIn = [&] {
    WholeGame::forgetRun();
    launch();
    play("tap quick_login");
  };
  launch();
  play("expect Image_quick_start");
  // A copy, because user refers to the live data, which each restart fills anew.
  const int player = user.userId;
  JavaCallCpp::payEntryCb({1, player, 600, kChargeId, 1, 501, 0});
  killAndLogIn();  // the host has just told it
  ASSERT_TRUE(until([&] { return user.userId == player; }));
  killAndLogIn();  // before the hall has reported it, or right after
  // The server counts across restarts, so a report sent just before the kill is enough here.
  ASSERT_TRUE(until([&] { return game.server->received(kCharge) > 0; }));
  isAnswered = true;
  killAndLogIn();  // the server knows, the game doesn't
  EXPECT_TRUE(until([&] { return user.getPropNum(kGold) == kGoldNow; }));
  // The id of this charge is not 0, so 0 shows that the note has been cleared and nothing is left
  // to report again.
  EXPECT_EQ(user.getChargeNoteByFirstPos().chargeId, 0);
}

TEST_F(Walk, WhoHasPaidReadsItThoughHisSeatIsGoneMeanwhile) {
  constexpr int kChargeId = 7;
  game.server->answer(
      mtPctlCharge_resp{.sResult = OK, .usFeeType = 1, .iChargeId = kChargeId, .iRoom28TimeAdd = 60});
  launch();
  play("expect Image_quick_start\nwait 1\nroom 2\nexpect Image_menu_click\nwait 1");
  engine::stage::enterBackground();
  // The payment arrives in the background, and the connection goes right after it. The server's
  // clock then moves on by 75, so that the seat is gone when the player returns.
  JavaCallCpp::payEntryCb({1, user.userId, 600, kChargeId, 1, 501, 0});
  game.server->closeAll();
  game.server->advance(75);
  game.awaitOthers();
  engine::stage::enterForeground();
  // The two messages may come in separate boxes and in either order, so their texts are collected
  // until both have been seen. Each box is read before the tap that closes it.
  std::string read;
  const auto hasRead = [&read](const std::string& text) { return read.find(text) != std::string::npos; };
  EXPECT_TRUE(until([&] {
    if (engine::testing::findTarget("tips_confirm").problem.empty()) {
      read += drive::shownText("Text_ScrollView");
      stage.tap("tips_confirm");
    }
    return hasRead(texts::failure(FAIL_NOT_ON_DESK)) && hasRead(texts::get("NEW_CHARGE_TIPS_1"));
  })) << read;
  play("expect Image_quick_start\nwait 2\nexpect tips_confirm gone");
}
