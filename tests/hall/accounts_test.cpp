// Accounts: what may be typed in, the dialogs, and what the server's answers lead to.
#include <gmock/gmock.h>

#include "core/player/password_notes.h"
#include "core/util.h"
#include "hall/login/account_rules.h"
#include "net/transport/net_state.h"
#include "tests/hall/login_scene.h"

using testing::ElementsAre;

namespace {

// Turns the raw array of a message into a std::array, since built-in arrays cannot be compared by
// value. The reference in the parameter keeps the length of 16.
CMD5::Digest digestSent(const std::uint8_t (&password)[16]) {
  return std::to_array(password);
}

// One in 256 passwords has such a digest.
std::string passwordWhoseDigestBeginsWithZero() {
  // Tries up to 9'900 passwords of nine or ten characters and takes the first that the rules
  // accept, as it is going to be typed into the form. An empty result means that none was found.
  for (int i = 100; i < 10000; ++i) {
    const std::string password = "zeroes" + std::to_string(i);
    if (Util::pwdIsWithInRuleRange(password) && CMD5(password).digest()[0] == 0) return password;
  }
  return "";
}

}  // namespace

// The first problem found is the one reported: name, then password, then confirmation.
// "fisherman_123" is both too long and has a forbidden sign, and the length wins. A password such
// as "abcd1234" is refused for being too simple only after its confirmation matches.
TEST(AccountRules, ANewAccountIsCheckedInThisOrder) {
  const struct {
    std::string name, password, confirmation, problem;
  } cases[] = {
      {"", "", "", "ACCOUNT_TIP_1"},
      {"fishe", "", "", "ACCOUNT_TIP_5"},
      {"fisherman_123", "", "", "ACCOUNT_TIP_5"},
      {"fisher_man", "", "", "ACCOUNT_TIP_6"},
      {"fisher", "", "", "ACCOUNT_TIP_2"},
      {"fisher", "abc1357", "", "ACCOUNT_TIP_3"},
      {"fisher", "abc13579246", "", "ACCOUNT_TIP_3"},
      {"fisher", "abcdefgh", "", "ACCOUNT_TIP_3"},
      {"fisher", "abcd1234", "", "ACCOUNT_TIP_4"},
      {"fisher", "abcd1234", "abcd1234", "ACCOUNT_TIP_9"},
      {"fisher", "abcd1357", "abcd1357", ""},
      {"钓鱼人", "abcd1357", "abcd1357", ""},
  };
  for (const auto& [name, password, confirmation, problem] : cases)
    EXPECT_EQ(account_rules::checkNew(name, password, confirmation), problem) << name << " " << password;
}

TEST(AccountRules, ANicknameMayNotEndTheQueryThatItGoesInto) {
  EXPECT_EQ(account_rules::checkNickname("", "x"), "ACCOUNT_TIP_1");
  // An ampersand would begin another parameter in the query, here a user id of the player's
  // choosing. Spaces and other signs pass, as "old name!" shows.
  EXPECT_EQ(account_rules::checkNickname("a&Userid=7", "x"), "ACCOUNT_TIP_6");
  EXPECT_EQ(account_rules::checkNickname("a", ""), "ACCOUNT_TIP_2");
  EXPECT_EQ(account_rules::checkNickname("old name!", "x"), "");
}

TEST(AccountRules, AGuestsPasswordHasLettersAndDigits) {
  // The passwords are random, so a single one could have both kinds of characters by luck.
  for (int i = 0; i < 1000; ++i) {
    const std::string password = account_rules::createPassWord(10);
    EXPECT_EQ(password.size(), 10u);
    EXPECT_TRUE(Util::pwdIsNumberAndLetter(password)) << password;
  }
}

TEST_F(LoginScene, ATypedPasswordIsKeptWhateverItsDigestBeginsWith) {
  // A digest that begins with a zero byte would look empty if it were treated as text. The request
  // has to carry all 16 bytes.
  const std::string password = passwordWhoseDigestBeginsWithZero();
  comeBack();
  stage.tap("create_accout");
  stage.seconds(0.6);
  stage.tap("createaccout_confirm_btn");
  EXPECT_EQ(notice(), texts::get("ACCOUNT_TIP_1"));
  answer("tips_confirm");
  type("nickname_input", "fisherman");
  // The password has nine or ten characters, so two more take it past the limit of ten.
  type("setpassword_input", password + "ab");
  stage.tap("createaccout_confirm_btn");
  EXPECT_EQ(notice(), texts::get("ACCOUNT_TIP_3")) << "one that is too long is not cut without a word";
  answer("tips_confirm");
  type("setpassword_input", "");
  // Removes the two extra letters one by one. What is left must be the whole password, which would
  // not be so if the field had cut the text when it was typed.
  for (int i = 0; i < 2; ++i) stage.key(engine::Key::backspace);
  type("confirmpassword_input", password);
  stage.tap("createaccout_confirm_btn");
  // The request travels on another thread, so its arrival is awaited before it is read. Message 1
  // is the registration, 2 the login.
  ASSERT_TRUE(until([&] { return server.received(1) == 1; }));
  const auto request = server.last<mtPtclRegsiter_body>(1);
  EXPECT_STREQ(request.pcNickName, "fisherman");
  EXPECT_EQ(digestSent(request.pcPwd), CMD5(password).digest());
  EXPECT_EQ(peer::parameter(web.last(peer::kAddressPath), "Nickname"), "") << "nobody is logged in by name";

  EXPECT_EQ(notice(), texts::get("CREATE_ACCOUNT_SUCC", "fisherman"));
  answer("tips_confirm");
  EXPECT_TRUE(untilHall());
}

TEST_F(LoginScene, AnAccountOfAnotherDeviceIsFoundByItsNameWithKeysAlone) {
  const int userId = world.accounts.add("oldfisher", CMD5("blue7whale").digest());
  comeBack();
  stage.tap("nickname_login");
  stage.seconds(0.6);
  // The first tab leads to the name, the second to the password, and enter confirms; no field is
  // tapped.
  stage.key(engine::Key::tab);
  stage.type("oldfisher");
  stage.key(engine::Key::tab);
  // The first ten characters are "blue7whale", the password that the account was created with, so
  // the longer one has to be accepted too.
  stage.type("blue7whale42");  // new passwords were once cut to 10 characters
  stage.key(engine::Key::enter);
  ASSERT_TRUE(untilHall());
  EXPECT_EQ(UserData::getInstance().userId, userId);
  EXPECT_THAT(savedNames(), ElementsAre("oldfisher"));
}

TEST_F(LoginScene, ARefusedLoginTellsWhyAndShowsTheLastAccountAgain) {
  // The account saved last stands first, so index 0 is "fisher" and index 1 is "other".
  save("other", 1002);
  save("fisher", 1001);
  const struct {
    Result result;
    std::string text;
    std::vector<std::string> calls;
  } cases[] = {
      {FAIL_SERVER_MAINTENACE, "closed today", {}},
      {FAIL_CHARGE_VER, "closed today", {"openBrowser http://new"}},
      {FAIL_PWD, texts::failure(FAIL_PWD), {}},
  };
  comeBack();
  auto& login = accountLogin();
  for (const auto& [result, text, calls] : cases) {
    mtPtclLogin_resp reply{.sResult = result, .pcNotice = "closed today", .pcExtra = "http://new"};
    server.answer(2, reply);
    // The login is for the account that is not in front. After the refusal "fisher" must be the
    // current one again and the saved order unchanged.
    login.logIn(UserData::getInstance().getUserInfo(1));
    EXPECT_EQ(notice(), text);
    EXPECT_STREQ(login.currentAccount().name, "fisher");
    answer("tips_confirm");
    // Takes the calls out and leaves the list empty, so that each case sees only its own.
    EXPECT_EQ(std::exchange(host->calls, {}), calls);
  }
  EXPECT_THAT(savedNames(), ElementsAre("fisher", "other"));
}

// A noted password is a second try for a saved account whose own password is refused. A success
// with either password, or a failed second try, uses the note up. A typed password gets one try
// and leaves the note alone.
TEST_F(LoginScene, APasswordThatMayHaveChangedIsTriedOnceAndOnlyForASavedAccount) {
  const struct {
    const char* right;
    bool isTyped;
    int logins;
    bool isLetIn;
    size_t notesLeft;
  } cases[] = {
      {"noted", false, 2, true, 0},
      {"other", false, 2, false, 0},
      {"fisher", false, 1, true, 0},
      {"noted", true, 1, false, 1},
  };
  for (const auto& [right, isTyped, logins, isLetIn, notesLeft] : cases) {
    SCOPED_TRACE(right);
    const auto saved = save("fisher", 1001);
    ASSERT_TRUE(password_notes::add(1001, CMD5("noted").digest()));
    world.accounts.setPassword(1001, CMD5(right).digest());
    comeBack();
    // The server counts on through all cases, so each one is measured from here.
    const int before = server.received(2);
    accountLogin().logIn(isTyped ? makeAccout("fisher", 0, CMD5("typed").digest()) : saved);
    if (isLetIn) {
      ASSERT_TRUE(untilHall());
    } else {
      EXPECT_EQ(notice(), texts::failure(FAIL_PWD));
      answer("tips_confirm");
    }
    EXPECT_EQ(server.received(2), before + logins);
    // The password that was let in is the one kept. After a refusal the saved one stays, even
    // though another was tried.
    EXPECT_EQ(UserData::getInstance().getUserInfo(0).digest, CMD5(isLetIn ? right : "fisher").digest());
    EXPECT_EQ(password_notes::of(1001).size(), notesLeft);
  }
}

// For either request the server sends both kinds of answer, the wrong one first. Taking whichever
// comes first would log in as "newcomer" or end a registration without its new account.
TEST_F(LoginScene, ARegistrationIsNotTakenForTheAnswerToALoginNorTheOtherWayRound) {
  save("fisher", 1001);
  const mtPtclRegsiter_resp registered{
      .sResult = OK, .iUserId = 1002, .iSessionKey = 7, .pcNickName = "newcomer"};
  const mtPtclLogin_resp loggedIn{.sResult = OK, .iSessionKey = 7};
  server.on(2, [=](peer::Client& client, const Message&) {
    client.send(registered);
    client.send(loggedIn);
  });
  server.on(1, [=](peer::Client& client, const Message&) {
    client.send(loggedIn);
    client.send(registered);
  });
  comeBack();
  accountLogin().logIn(accountLogin().currentAccount());
  ASSERT_TRUE(untilHall());
  EXPECT_THAT(savedNames(), ElementsAre("fisher"));

  comeBack();
  accountLogin().enroll({});
  EXPECT_EQ(notice(), texts::get("CREATE_ACCOUNT_SUCC", "newcomer"));
  // The registered account goes to the front and the one from before is kept.
  EXPECT_THAT(savedNames(), ElementsAre("newcomer", "fisher"));
}

TEST_F(LoginScene, ALostConnectionEndsTheLoginAndTheNextOneBeginsAnew) {
  save("other", 1002);
  save("fisher", 1001);
  // The server hangs up instead of answering, so the login ends neither with a success nor with a
  // refusal.
  server.on(2, [](peer::Client& client, const Message&) { client.close(); });
  comeBack();
  auto& login = accountLogin();
  login.logIn(UserData::getInstance().getUserInfo(1));
  EXPECT_EQ(notice(), texts::get("WARN_NET_RETRY"));
  EXPECT_STREQ(login.currentAccount().name, "fisher");
  answer("tips_confirm");

  // Replaces the handler that hangs up; the same scene then has to manage a second login without
  // being set up anew.
  peer::answerLogin(server, world);
  login.logIn(login.currentAccount());
  EXPECT_TRUE(untilHall());
}

TEST_F(LoginScene, ANameThatALostRegistrationHasTakenBelongsToThePlayer) {
  for (const bool isHis : {false, true}) {
    const auto account = makeAccout(isHis ? "fisherman" : "sailorman", 0, CMD5("abcd1357").digest());
    // The account is created but the player never hears of it. In the first case it belongs to
    // somebody with another password, in the second it is his own.
    server.on(1, [&](peer::Client& client, const Message&) {
      world.accounts.add(account.name, isHis ? account.digest : CMD5("other").digest());
      client.close();
    });
    comeBack();
    accountLogin().enroll(account);
    EXPECT_EQ(notice(), texts::get("WARN_NET_RETRY"));
    answer("tips_confirm");

    peer::answerLogin(server, world);
    // The name is taken at this second attempt in both cases. What decides is whether the password
    // fits: then he is logged in, otherwise he reads that the name is in use.
    accountLogin().enroll(account);
    if (isHis) {
      EXPECT_TRUE(untilHall());
      EXPECT_EQ(session().g_iNeedShowNewGuide, 1) << "he is new";
    } else {
      EXPECT_EQ(notice(), texts::failure(FAIL_NAME_REPEATING));
      answer("tips_confirm");
    }
  }
  // The name that belonged to somebody else has left no saved account behind.
  EXPECT_THAT(savedNames(), ElementsAre("fisherman"));
}

TEST_F(LoginScene, AccountsThatTheServerForgetsGiveWayToTheOthersThenToANewGuestAndStay) {
  save("third", 1003);
  save("second", 1002);
  save("first", 1001);
  server.answer(2, mtPtclLogin_resp{.sResult = FAIL_USER_NOT_RECORD});
  comeBack();
  auto& login = accountLogin();
  // The list starts as first, second, third. Each account that is not found moves to the back, so
  // the last name in an order is the one just tried, and after three failures the first order is
  // back.
  const Texts orders[] = {
      {"second", "third", "first"}, {"third", "first", "second"}, {"first", "second", "third"}};
  for (const Texts& order : orders) {
    // No registration may be sent as long as an untried account remains.
    EXPECT_EQ(server.received(1), 0) << "there is another one";
    login.logIn(login.currentAccount());
    EXPECT_EQ(notice(), texts::get("LOGIN_NOT_FOUND", order.back()));
    EXPECT_EQ(savedNames(), order);
    answer("tips_confirm");
    run();
  }
  ASSERT_TRUE(until([&] { return server.received(1) == 1; }));
  // An empty name in the request asks for a guest. The server chooses the name, which is why the
  // list below accepts anything in front.
  EXPECT_STREQ(server.last<mtPtclRegsiter_body>(1).pcNickName, "");
  ASSERT_TRUE(until([] { return savedNames().size() == 4; }));
  EXPECT_THAT(savedNames(), ElementsAre(testing::_, "first", "second", "third"));
}

// The newcomer gets the number of a guest whose password lies nowhere else.
TEST_F(LoginScene, AServerThatCountsAnewWhileItsListOfPlayersIsGoneCostsNoAccount) {
  save("guest1001", 1001);
  save("fisherman", 1002);
  server.answer(2, mtPtclLogin_resp{.sResult = FAIL_USER_NOT_RECORD});
  server.answer(
      1, mtPtclRegsiter_resp{.sResult = OK, .iUserId = 1001, .iSessionKey = 7, .pcNickName = "guest1001"});
  comeBack();
  auto& login = accountLogin();
  // In the order in which the accounts are tried: "fisherman" was saved last and is the first to
  // be refused.
  for (const char* name : {"fisherman", "guest1001"}) {
    login.logIn(login.currentAccount());
    EXPECT_EQ(notice(), texts::get("LOGIN_NOT_FOUND", name));
    answer("tips_confirm");
  }
  EXPECT_EQ(notice(), texts::get("CREATE_ACCOUNT_SUCC", "guest1001"));
  answer("tips_confirm");
  ASSERT_TRUE(untilHall());

  peer::answerLogin(server, world);  // the list is back
  comeBack();
  // The newcomer was given the number 1001, which a saved guest already had. With the list back,
  // the current account must still be able to log in, and "fisherman" must still be there.
  accountLogin().logIn(accountLogin().currentAccount());
  EXPECT_TRUE(untilHall());
  EXPECT_THAT(savedNames(), ElementsAre("guest1001", "fisherman"));
}

TEST_F(LoginScene, WhoCannotBeFoundBecomesANewGuestThoughTheWebServiceKnowsHisDevice) {
  save("fisher", 1001);
  server.answer(2, mtPtclLogin_resp{.sResult = FAIL_USER_NOT_RECORD});
  // The web service names the account that was just refused, and leads to the test's own server
  // through its port.
  web.answer(peer::kAddressPath, R"({"result": 1, "userid": 1001, "serverip": "127.0.0.1", "ServerPort": )" +
                                     std::to_string(server.port()) + "}");
  comeBack();
  accountLogin().logIn(accountLogin().currentAccount());
  EXPECT_EQ(notice(), texts::get("LOGIN_NOT_FOUND", "fisher"));
  answer("tips_confirm");
  EXPECT_TRUE(until([] { return savedNames().size() == 2; }));
  EXPECT_EQ(savedNames().back(), "fisher");
  // One login means that the number from the web service was not tried again.
  EXPECT_EQ(server.received(2), 1);
}

TEST_F(LoginScene, WhoCannotBeFoundReadsWhereHisAccountStaysIfHeCanSeeItThere) {
  const auto saved = save("fisher", 1001);
  // This account is known to the server but not saved on the device, so the player could not find
  // it in his list.
  world.accounts.recall(1002, "elsewhere", saved.digest);
  server.answer(2, mtPtclLogin_resp{.sResult = FAIL_USER_NOT_RECORD});
  const struct {
    const char* name;
    unsigned userId;  // 0: the name is typed
    int hidden;
    bool isInSight;
  } cases[] = {{"fisher", 1001, 0, true},
               {"fisher", 0, 0, true},
               {"elsewhere", 0, 0, false},
               {"fisher", 1001, kHideAccounts, false}};
  for (const auto& [name, userId, hidden, isInSight] : cases) {
    // Set anew in each case, as the last one hides the accounts. Then even a saved account gets
    // the general text, because the player would look for it in vain.
    UserData::getInstance().interfaceWord = hidden;
    comeBack();
    accountLogin().logIn(makeAccout(name, userId, saved.digest));
    EXPECT_EQ(notice(),
              isInSight ? texts::get("LOGIN_NOT_FOUND", name) : texts::failure(FAIL_USER_NOT_RECORD));
    // The list stays as it was: a typed name that was not found is not added, and the saved
    // account is not dropped.
    EXPECT_THAT(savedNames(), ElementsAre("fisher"));
  }
}

TEST_F(LoginScene, AnAccountIsTakenOffTheDeviceAndAnotherLogsIn) {
  // The last one saved is on top, so the first row is "fisher3".
  for (int i = 1; i <= 3; ++i) save("fisher" + std::to_string(i), 1000 + i);
  comeBack();
  stage.tap("change_accout");
  stage.seconds(0.6);
  stage.tap("item_close");  // of the first row
  EXPECT_EQ(notice(), texts::get("ACCOUNT_REMOVE_TIP", "fisher3"));
  answer("tips_confirm");
  EXPECT_THAT(savedNames(), ElementsAre("fisher2", "fisher1"));

  auto* list = scene().find<engine::List>("select_listview");
  // The second of the two remaining rows is "fisher1". The point is given within the row and
  // converted, since taps are in design coordinates.
  stage.tap(list->item(1)->toDesign({30, 20}));
  stage.tap("select_confirm");
  ASSERT_TRUE(untilHall());
  EXPECT_THAT(savedNames(), ElementsAre("fisher1", "fisher2"));
  EXPECT_EQ(server.last<mtPtclLogin_body>(2).iUserId, 1001);
}

TEST_F(LoginScene, WhatOnePlayerAskedForIsNotSentInTheNextOnesName) {
  constexpr int kAsked = 12, kAskedByTheNext = 43;
  save("fisher", 1001);
  // With a connection under way the request is held back instead of sent. It belongs to whoever
  // was playing then, and the login that follows has to drop it.
  LoginStatus = 2;  // a connection is being made
  SceneMgr::getInstance().send(Request{kAsked});
  comeBack();
  auto& login = accountLogin();
  login.logIn(login.currentAccount());
  ASSERT_TRUE(untilHall());
  // Ends the connection, so the next request has to open one, which is when requests held back
  // would go out.
  SocketThread::getInstance().net_error(-1);  // as after a game
  SceneMgr::getInstance().send(Request{kAskedByTheNext});
  // The later request is awaited first; looking for the old one before anything had been sent
  // would prove nothing.
  EXPECT_TRUE(until([&] { return server.received(kAskedByTheNext) == 1; }));
  EXPECT_EQ(server.received(kAsked), 0);
}
