// The login screen: when it is built, what it shows, and the logins that need no touch.
#include <gmock/gmock.h>

#include "core/resource_mgr.h"
#include "tests/hall/login_scene.h"

namespace settings = engine::settings;
using testing::ElementsAre;

// Drives the login scene through its ways in and checks what reaches the host, the web server and
// the game server. Tests first set accounts, settings or server answers, then open the scene with
// start() or comeBack(), since much of this is read as the screen comes up. Logins from outside
// arrive through JavaCallCpp and take the account saved last. As the servers answer on their own
// threads, results are awaited with until() or untilHall() before they are compared.
TEST_F(LoginScene, EveryWayInBuildsTheScreenOnce) {
  constexpr int kBuilding = 20;
  // Empties the marks as it hands them over, so each count covers one way in. The list that
  // checks() gives goes on growing instead, from "0" to "0", "10".
  const auto built = [&] { return std::exchange(marks, {}); };
  const auto checks = [&] { return web.parameters(peer::kCheckPath, "Type"); };
  start();
  EXPECT_EQ(std::ranges::count(built(), kBuilding), 1) << "at the start of the program";
  EXPECT_THAT(checks(), ElementsAre("0"));

  SceneMgr::getInstance().UISwitchTo(kMainHall);
  comeBack();
  EXPECT_EQ(std::ranges::count(built(), kBuilding), 1) << "after the hall";
  EXPECT_THAT(checks(), ElementsAre("0"));

  SceneMgr::getInstance().UISwitchTo(kMainHall);
  // Has to be set before the scene is opened, which uses the flag up.
  UserData::getInstance().reloadRooms = true;
  comeBack();
  EXPECT_EQ(std::ranges::count(built(), kBuilding), 1) << "for new rooms";
  EXPECT_THAT(checks(), ElementsAre("0", "10"));
  EXPECT_FALSE(UserData::getInstance().reloadRooms);
  EXPECT_TRUE(stage.tap("quick_login")) << "the loading layer has gone";
}

TEST_F(LoginScene, ANewDeviceRegistersAGuestWhoComesBackByHimself) {
  settings::setInt("FS_AUTO_REGISTER", 1);
  start();
  ASSERT_TRUE(untilHall());
  const stAccoutInfoNew guest = UserData::getInstance().getUserInfo(0);
  EXPECT_EQ(guest.userId, 1001u);
  EXPECT_NE(guest.digest, CMD5::Digest{});
  EXPECT_EQ(UserData::getInstance().sessionKey, world.loginKey);
  EXPECT_EQ(session().g_iNeedShowNewGuide, 1);
  EXPECT_EQ(settings::getInt("FS_AUTO_REGISTER"), 0);

  comeBack();
  settings::setInt("FS_AUTO_LOGIN", 1);
  JavaCallCpp::onThirdLoginCallback(1);
  ASSERT_TRUE(untilHall());
  // Message 1 has not come a second time: the return went through message 2, with the number saved
  // on the device.
  EXPECT_EQ(server.received(1), 1);
  EXPECT_EQ(server.last<mtPtclLogin_body>(2).iUserId, 1001);
}

TEST_F(LoginScene, AnOutsideLoginWaitsForTheScreen) {
  save("fisher", 1001);
  // Not comeBack(), which would wait until the screen is ready; here the callback has to come
  // before that.
  SceneMgr::getInstance().reset();
  SceneMgr::getInstance().UISwitchTo(kLoginScene);
  settings::setInt("FS_AUTO_LOGIN", 1);
  JavaCallCpp::onThirdLoginCallback(1);
  stage.frames(2);
  EXPECT_EQ(web.received(peer::kAddressPath), 0);
  EXPECT_TRUE(untilHall());
}

TEST_F(LoginScene, AnOutsideLoginTakesTheRunningOnesPlace) {
  save("fisher", 1001);
  comeBack();
  auto& login = accountLogin();
  // Message 2 now gets no answer, so the first login hangs. It must have reached the server before
  // answerLogin() puts the answers back, or it would simply succeed.
  server.on(2, nullptr);
  login.logIn(login.currentAccount());
  ASSERT_TRUE(until([&] { return server.received(2) == 1; }));

  save("outside", 1002);
  peer::answerLogin(server, world);
  settings::setInt("FS_AUTO_LOGIN", 1);
  JavaCallCpp::onThirdLoginCallback(1);
  ASSERT_TRUE(untilHall());
  EXPECT_EQ(server.last<mtPtclLogin_body>(2).iUserId, 1002);
  EXPECT_EQ(UserData::getInstance().nickname, "outside");
}

TEST_F(LoginScene, AnOutsideLoginEndsTheQuestionWhetherToTryAgain) {
  save("fisher", 1001);
  comeBack();
  auto& login = accountLogin();
  // Set before enroll(), whose request then fails and raises the question with the 503 in its
  // text.
  web.answer(peer::kAddressPath, "", 503);
  login.enroll(makeAccout("newcomer", 0, CMD5("abcd1357").digest()));
  EXPECT_EQ(notice(), texts::get("WARN_NET_HTTP_ERR", 503));

  save("outside", 1002);
  JavaCallCpp::onThirdLoginCallback(1);
  stage.frames();
  EXPECT_STREQ(login.currentAccount().name, "outside");
  // The question came from the newcomer's attempt, but by now the current account is the outside
  // one.
  answer("tips_confirm");
  run();
  EXPECT_EQ(web.received(peer::kAddressPath), 2) << "nobody registers in the name of another";
}

TEST_F(LoginScene, ASecondTapWithinAQuarterOfASecondCountsForNothing) {
  comeBack();
  // The taps fall at about 0, 0.1 and 0.4 seconds. The second is too close to the first, the third
  // is not, which makes two calls.
  for (const double pause : {0.1, 0.3, 0.0}) {
    stage.tap("quick_login");
    stage.seconds(pause);
  }
  EXPECT_THAT(host->calls, ElementsAre("thirdAccountLogin", "thirdAccountLogin"));
}

TEST_F(LoginScene, TheHostDecidesWhatIsSeen) {
  const auto seen = [&](const char* widget) {
    const auto* node = scene().find(widget);
    // A widget that was never built counts as unseen, just like a hidden one.
    return node && node->isShown();
  };
  save("fisher", 1001);
  comeBack();
  for (const char* widget : {"accout_text", "change_accout", "nickname_login", "create_accout"})
    EXPECT_TRUE(seen(widget)) << widget;
  EXPECT_FALSE(seen("qq_login"));
  EXPECT_EQ(scene().find("quick_login")->position().x, 568) << "the only one of its row";

  SceneMgr::getInstance().UISwitchTo(kMainHall);
  // Set while the hall is shown, so that the screen built by comeBack() already follows it.
  UserData::getInstance().interfaceWord = kHideAccounts | kHideNicknameLogin | kHideAccountCreation;
  comeBack();
  for (const char* widget : {"accout_text", "change_accout", "nickname_login", "create_accout"})
    EXPECT_FALSE(seen(widget)) << widget;
}

TEST_F(LoginScene, TheBackKeyLeavesTheGameUnlessAWindowIsOpen) {
  comeBack();
  stage.tap("nickname_login");
  stage.key(engine::Key::back);
  stage.seconds(0.6);
  stage.tap("nickname_login_btn_close");
  stage.seconds(0.3);
  EXPECT_FALSE(view().getNowHasPops());
  stage.key(engine::Key::back);
  answer("tips_confirm");
  // A single exitGame, from the confirmed question: the press of the key while the window was open
  // did not leave the game.
  EXPECT_THAT(host->calls, ElementsAre("exitGame"));
}

TEST_F(LoginScene, MissingResourcesEndHereWithARestart) {
  ResourceMgr::getInstance().procResException("resource_loading", 77, "fish.png");
  run();
  EXPECT_EQ(notice(), texts::get("LEAVE_LOGIN_EXCEPTION", "", 77));
  answer("tips_confirm");
  EXPECT_THAT(host->calls, ElementsAre("reStartPkg"));
  // The manager is a singleton and outlives the test, so it is purged before another test can meet
  // this exception.
  ResourceMgr::purgeCachedData();
}
