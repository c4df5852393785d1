// The web service has moved, and the one of before still runs: nobody knows the player there.
#include <gmock/gmock.h>

#include "tests/hall/login_scene.h"
#include "tests/stage/other_threads.h"

using testing::ElementsAre;

namespace {

// Two services run side by side. The inherited web, server and world play the one that has moved,
// former, formerServer and formerWorld the one of before. A test picks with arrive() which of them
// the settings and the last login name, logs in, and reads the outcome from the notice, the saved
// accounts and the counters of both sides.
class MovedService : public LoginScene {
 protected:
  // The device has fisher, but formerWorld is not told of him, so that he is unknown there until a
  // test calls recall() itself.
  MovedService() {
    peer::answerLogin(formerServer, formerWorld);
    peer::answerWeb(former, formerServer, formerWorld);
    save("fisher", kFisher);
  }

  // What the device knows: where the settings lead to, and who has let the player in.
  void arrive(const std::string& settings, const std::string& last) {
    // The text goes into the file as it is, so a caller can add a further line to it, such as the
    // web_host_backup of a test below. If the write fails, ASSERT_TRUE leaves this method but not
    // the test that called it.
    ASSERT_TRUE(engine::files::write(inGame("reset_data.conf"), "[config]\nweb_host = " + settings));
    FishData::getInstance().loadAppConfig();
    // One address, or several with a blank between them. It has to be set before comeBack(), so
    // that the scene starts with it.
    engine::settings::setText("WEB_HOST_PROVEN", last);
    comeBack();
  }
  void logIn() { accountLogin().logIn(accountLogin().currentAccount()); }
  static std::string notFound(const std::string& name) { return texts::get("LOGIN_NOT_FOUND", name); }

  // Some services say themselves whom they don't know; else the game server does.
  void formerSaysSoItself() {
    // Nothing here puts the earlier answer back, which is why the loops over saysSoItself begin
    // with false.
    former.answer(peer::kAddressPath, R"({"result": 1, "serverip": "127.0.0.1", "ServerPort": )" +
                                          std::to_string(formerServer.port()) + R"(, "userid": 0})");
  }

  static constexpr int kFisher = 1400;
  // Declared before the servers that answer from it, and so destroyed after them.
  peer::World formerWorld;
  peer::GameServer formerServer;
  peer::WebService former;
};

}  // namespace

// While the new address fails, the former service may be asked, but its not knowing him must cost
// him nothing: the error is shown, his account stays, and confirming tries again.
TEST_F(MovedService, IsAskedAgainWhereItCouldNotBeReachedForAWhile) {
  for (const bool saysSoItself : {false, true}) {
    if (saysSoItself) formerSaysSoItself();
    arrive(web.address(), former.address() + " " + former.address());
    web.answer(peer::kAddressPath, "", 503);
    logIn();
    EXPECT_EQ(notice(), texts::get("WARN_NET_HTTP_ERR", -2));
    // The counter runs on through both rounds. One request in each makes 1 and then 2, so the
    // retry that reaches the new service has not asked the former one again.
    EXPECT_EQ(former.received(peer::kAddressPath), saysSoItself ? 2 : 1) << "the settings may be wrong";
    EXPECT_THAT(savedNames(), ElementsAre("fisher"));
    peer::answerWeb(web, server, world);
    answer("tips_confirm");
    ASSERT_TRUE(untilHall());
    EXPECT_EQ(engine::settings::getText("WEB_HOST_PROVEN"), web.address());
  }
  EXPECT_EQ(formerServer.received(1), 0) << "no new guest";
}

TEST_F(MovedService, IsFoundWhereOnlyTheLastLoginTellsOfIt) {
  for (const bool saysSoItself : {false, true}) {
    if (saysSoItself) formerSaysSoItself();
    // The settings still lead to the former service. The way to the new one is in the record of
    // the last login, where it stands first.
    arrive(former.address(), web.address() + " " + former.address());
    logIn();
    ASSERT_TRUE(untilHall());
    EXPECT_THAT(savedNames(), ElementsAre("fisher"));
  }
  EXPECT_EQ(formerServer.received(1), 0);
}

TEST_F(MovedService, IsLookedForByAnUpdateOnceThenAnUnknownPlayerIsANewGuest) {
  session().missedUpdate = true;
  for (const bool saysSoItself : {false, true}) {
    if (saysSoItself) formerSaysSoItself();
    arrive(former.address(), former.address());
    logIn();
    EXPECT_EQ(notice(), texts::get("LOGIN_MISSED_UPDATE"));
    answer("tips_confirm");
    // The exchange empties the list, so that the second round sees its own restart and not that of
    // the first.
    EXPECT_THAT(std::exchange(host->calls, {}), ElementsAre("reStartPkg"));
    logIn();
    EXPECT_EQ(notice(), notFound("fisher")) << "a host may be unable to restart the game";
  }
  // What outlives a restart is the number in the settings. With it read back, the login goes
  // straight to the notice that he is unknown, without offering the update again.
  session().g_loginBreakPoint = engine::settings::getInt("LOGIN_BREAK_POINT");  // as after the restart
  comeBack();
  logIn();
  EXPECT_EQ(notice(), notFound("fisher"));
  EXPECT_EQ(formerServer.received(1), 0);
  answer("tips_confirm");
  // A new guest comes from confirming that notice, not from the failed login: the count before it
  // is still 0. The guest is added in front, and fisher stays as the last.
  EXPECT_TRUE(until([this] { return savedNames().size() == 2; }));
  EXPECT_EQ(savedNames().back(), "fisher");
}

TEST_F(MovedService, IsAskedAtBothItsHostsBeforeTheOneOfBefore) {
  peer::WebService backup;
  peer::answerWeb(backup, server, world);
  // Known to the former world too, he would be found there if the login went on to it. The wrong
  // password must end the search at the backup host instead.
  formerWorld.accounts.recall(kFisher, "fisher", CMD5("fisher").digest());
  arrive(web.address() + "\nweb_host_backup = " + backup.address(), former.address());
  web.answer(peer::kAddressPath, "", 503);
  server.answer(2, mtPtclLogin_resp{.sResult = FAIL_PWD});
  logIn();
  EXPECT_EQ(notice(), texts::failure(FAIL_PWD));
  answer("tips_confirm");

  // Now the hosts change roles, the first answering and the backup failing. The login answer has
  // to be set anew as well, since it still refuses the password.
  peer::answerWeb(web, server, world);
  peer::answerLogin(server, world);
  backup.answer(peer::kAddressPath, "", 503);
  logIn();
  ASSERT_TRUE(untilHall());
  EXPECT_EQ(former.received(peer::kAddressPath), 0);
}

TEST_F(MovedService, GetsNoNewPlayersWhereItWasBefore) {
  arrive(web.address(), former.address());
  web.answer(peer::kAddressPath, "", 503);
  // An enrolment must wait for the new service even though the last login was at the former one,
  // or the account would come into being in the wrong place.
  accountLogin().enroll(makeAccout("newcomer", 0, CMD5("abcd1357").digest()));
  EXPECT_EQ(notice(), texts::get("WARN_NET_HTTP_ERR", -2));
  EXPECT_EQ(formerServer.received(1), 0);

  peer::answerWeb(web, server, world);
  answer("tips_confirm");
  EXPECT_EQ(notice(), texts::get("CREATE_ACCOUNT_SUCC", "newcomer"));
  EXPECT_EQ(engine::settings::getText("WEB_HOST_PROVEN"), former.address()) << "nobody was known yet";
}

TEST_F(MovedService, CostsNoAccountThatNobodyKnows) {
  const auto stranger = makeAccout("stranger", 1500, {});
  UserData::getInstance().setFirstAccout(stranger);
  for (const bool isKnownThere : {false, true}) {
    arrive(web.address(), isKnownThere ? web.address() : former.address());
    // The account is passed by hand because after the first round the current one is fisher. The
    // stranger stays saved, so both rounds count two names.
    accountLogin().logIn(stranger);
    EXPECT_EQ(notice(), notFound("stranger"));
    EXPECT_EQ(savedNames().size(), 2u);
    EXPECT_STREQ(accountLogin().currentAccount().name, "fisher") << "who may be known";
  }
}

// Where the settings lead to nobody knows him, and where he is known nobody answers.
TEST_F(MovedService, MakesNobodyANewGuestBecauseItIsSilentForAMoment) {
  // The silent round comes first and ends without a guest. The hall and the single saved name
  // after the loop therefore vouch for both rounds.
  for (const bool isGoneForGood : {true, false}) {
    arrive(former.address(), web.address());
    web.answer(peer::kAddressPath, "", 503);
    logIn();
    EXPECT_EQ(notice(), texts::get("WARN_NET_HTTP_ERR", 503));
    if (!isGoneForGood) peer::answerWeb(web, server, world);
    answer("tips_confirm");
    if (isGoneForGood) {
      EXPECT_EQ(notice(), notFound("fisher"));
    }
  }
  ASSERT_TRUE(untilHall());
  EXPECT_THAT(savedNames(), ElementsAre("fisher"));
}

TEST_F(MovedService, GoesOnWithTheLoginThoughTheFormerServerHangsUpOnWhomItDoesNotKnow) {
  formerServer.on(2, [](peer::Client& client, const Message&) {
    client.send(mtPtclLogin_resp{.sResult = FAIL_USER_NOT_RECORD});
    client.close();
  });
  arrive(former.address(), web.address());
  UserData::getInstance().setFirstAccout(makeAccout("first", 1500, {}));
  // Number 1 is fisher, behind the account just put in front. A login that slipped to the front
  // one would end with 1500 instead of 1400.
  accountLogin().logIn(UserData::getInstance().getUserInfo(1));
  ASSERT_TRUE(until([&] { return formerServer.received(2) == 1; }));
  awaitOtherThreads();  // the answer comes together with the end of its connection
  // An unexpected box fails the expectation, and HasFailure() then ends the wait at once instead
  // of letting it run out.
  ASSERT_TRUE(until([this] {
    EXPECT_EQ(boxText(scene()), "");
    return SceneMgr::getInstance().getCurSceneType() == kMainHall || HasFailure();
  }));
  EXPECT_EQ(UserData::getInstance().userId, kFisher);
}

TEST_F(MovedService, LetsInWhoseSettingsAreWrong) {
  arrive("127.0.0.1", web.address());
  logIn();
  EXPECT_TRUE(untilHall());
}
