// The way to the game server: which host is asked, what a failure and a refusal lead to.
#include <gmock/gmock.h>

#include "hall/login/server_address.h"
#include "net/protocol/account.h"
#include "net/transport/socket_thread.h"
#include "tests/hall/web_test.h"
#include "tests/peer/answers.h"
#include "ui/update/web_hosts.h"

using peer::kAddressPath;

namespace {

// Tests the choice of a web host and the request that uses it. web::hostOf() picks a host from the
// loaded settings, the page's backup toggle and the number of failures; ServerAddress asks that
// host, switches after a failure, and ends in a connect, a refusal or a question to the player.
// The fixture counts the first two outcomes. ServerAddress works on the fixture's failure count,
// which a test may set beforehand, so account and failures have to be declared before address.
class ServerAddressTest : public WebTest {
 protected:
  stAccoutInfoNew account = makeAccout("fisher", 1001, {});
  int failures = 0, connects = 0, refusals = 0;
  ServerAddress address{view(), account, failures, [this] { ++connects; }, [this] { ++refusals; }, [] {}};
};

}  // namespace

TEST_F(WebTest, TheHostIsChosenByTheTestFlagThenByThePagesOwnToggle) {
  const auto host = [](const web::Page& page) { return web::hostOf(page, 0); };
  // The value 1 alone selects the test host; 2 behaves like 0.
  for (const int test : {0, 1, 2}) {
    ASSERT_TRUE(
        engine::files::write(inGame("reset_data.conf"),
                             "[config]\ntest = " + std::to_string(test) +
                                 "\nweb_host = usual\nweb_host_backup = backup\nweb_host_test = test\n"));
    FishData::getInstance().loadAppConfig();
    for (const bool backup : {false, true}) {
      // This key belongs to the update check. The page for the server address has a toggle of its
      // own and stays with the usual host.
      engine::settings::setBool("UPDATE_BACKUP", backup);
      EXPECT_EQ(host(web::kUpdateCheck), test == 1 ? "test" : backup ? "backup" : "usual");
      EXPECT_EQ(host(web::kServerAddress), test == 1 ? "test" : "usual");
    }
  }
}

// Else no later update could come either.
TEST_F(WebTest, AHostThatAnUpdateDoesNotNameIsThePackagedOne) {
  const auto write = [](const std::string& name, const std::string& text) {
    ASSERT_TRUE(engine::files::write(inGame(name), text));
  };
  write("pack/config/web_hosts.conf", "web_host = packaged\nweb_host_backup = spare\n");
  // The downloaded folder is searched before the packaged one, yet neither this list nor the empty
  // one below may be used for the hosts.
  write("downresoure/web_hosts.conf",
        "web_host = brought\nweb_host_backup = brought\nweb_host_test = brought\n");
  write("downresoure/config/web_hosts.conf", "");
  struct Case {
    std::string settings;
    bool backup;
    std::string host;
  };
  // A host missing from the settings comes from the package. Two cases fall back to the main host
  // although the backup is switched on: the package names no test host, so "test = 1" gives
  // "packaged", and settings that name just "moved" do not get the packaged spare mixed in.
  for (const Case& c : {Case{"test = 0", false, "packaged"}, Case{"test = 0", true, "spare"},
                        Case{"test = 1 # ours", true, "packaged"}, Case{"web_host = moved", false, "moved"},
                        Case{"web_host = moved", true, "moved"}}) {
    // Found before the settings that the fixture wrote, because the downloaded folder comes first
    // in the search path.
    write("downresoure/reset_data.conf", "[config]\n" + c.settings);
    FishData::getInstance().loadAppConfig();
    engine::settings::setBool("UPDATE_BACKUP", c.backup);
    EXPECT_EQ(web::hostOf(web::kUpdateCheck, 0), c.host);
  }
}

TEST_F(WebTest, AfterTheHostsOfTheSettingsTheLastThatWasRightIsAskedAndAboutUpdatesThePackagedOne) {
  ASSERT_TRUE(engine::files::write(inGame("pack/config/reset_data.conf"), "web_host = p"));
  ASSERT_TRUE(
      engine::files::write(inGame("pack/config/web_hosts.conf"), "web_host = unset\nweb_host_test = t"));
  // Plays eight failures in a row, switching hosts after each as a real request would. The hosts
  // have names of one letter, so the result reads as the order in which they were asked.
  const auto asked = [](const web::Page& page) {
    engine::settings::setBool(page.backupKey, false);
    std::string hosts;
    for (int failures = 0; failures < 8; ++failures, web::useOtherHost(page))
      hosts += web::hostOf(page, failures);
    return hosts;
  };
  struct Case {
    std::string settings, last, addresses, updates;
  };
  // In "cdpdcpcd" each third turn goes to p. The toggle flips during that turn too, so d follows
  // p: even turns would be c, odd ones d. A proven host r adds a turn of its own, giving "cdrp"
  // for updates. If it is already among the hosts asked, as d is, nothing is added. The second
  // word in the saved text never shows up as a host.
  for (const Case& c :
       {Case{"web_host = c\nweb_host_backup = d", "", "cdcdcdcd", "cdpdcpcd"},
        Case{"web_host = c\nweb_host_backup = d", "d a", "cdcdcdcd", "cdpdcpcd"},
        Case{"web_host = c\nweb_host_backup = d", "r a", "cdrdcrcd", "cdrpcdrp"},
        Case{"web_host = c\nweb_host_backup = d", "p", "cdpdcpcd", "cdpdcpcd"},
        Case{"web_host = p", "p p", "pppppppp", "pppppppp"}, Case{"test = 1", "r", "ttrttrtt", "ttrpttrp"}}) {
    ASSERT_TRUE(engine::files::write(inGame("reset_data.conf"), "[config]\n" + c.settings));
    FishData::getInstance().loadAppConfig();
    engine::settings::setText("WEB_HOST_PROVEN", c.last);
    EXPECT_EQ(asked(web::kServerAddress), c.addresses) << c.settings << ", " << c.last;
    EXPECT_EQ(asked(web::kUpdateCheck), c.updates) << c.settings << ", " << c.last;
  }
}

TEST_F(ServerAddressTest, AKnownPlayerIsSentToHisGameServerAndTheFirstRequestFollowsTheConnect) {
  peer::World world;
  peer::GameServer server;
  peer::answerEverything(server, world);
  peer::answerWeb(web, server, world);
  // Used in place of the fixture's address, because its connect callback has to queue the login:
  // the server must receive it although it is queued as soon as the address is known.
  ServerAddress request(
      view(), account, failures,
      [&] {
        const auto login = messageOf(2, mtPtclLogin_body{.iUserId = static_cast<int>(account.userId)});
        SocketThread::getInstance().put2SendQueue(login.data(), static_cast<int>(login.size()), "", 0, 2, 0);
      },
      [] { ADD_FAILURE(); }, [] { ADD_FAILURE(); });
  request.httpGetServerIp(true, true);
  run(2);
  EXPECT_TRUE(server.waitFor(2));
  EXPECT_EQ(server.last<mtPtclLogin_body>(2).iUserId, 1001);
  EXPECT_EQ(peer::parameter(web.last(kAddressPath), "Nickname"), "");
  EXPECT_EQ(UserData::getInstance().iosGunLvl, 12) << "the default of a member that is missing";
  // SocketThread is shared by the whole program and outlives this test, so its connection is
  // dropped while the server still exists.
  SocketThread::getInstance().net_error(-1);
}

TEST_F(ServerAddressTest, EverySecondFailureIsAskedAbout) {
  peer::WebService backup;
  configure(backup.address());
  // With both services failing, the first failure moves on to the other host in silence and the
  // second brings the question, hence one request to each.
  for (auto* service : {&web, &backup}) service->answer(kAddressPath, "", 503);
  address.httpGetServerIp(false, false);
  run();
  EXPECT_EQ(web.received(kAddressPath), 1);
  EXPECT_EQ(backup.received(kAddressPath), 1);
  EXPECT_TRUE(view().getNowHasSecondPops());

  answer("tips_confirm");
  run();
  EXPECT_EQ(web.received(kAddressPath), 2);
  EXPECT_EQ(backup.received(kAddressPath), 2);
  EXPECT_EQ(peer::parameter(backup.last(kAddressPath), "Nickname"), "fisher") << "the same question again";
  answer("tips_cancle");
  EXPECT_EQ(refusals, 1);
  EXPECT_FALSE(SceneMgr::getInstance().isShowWait());

  // With one failure already counted, the next is the second and asks at once: a single request is
  // added to the four before. The sum is checked because either host may be the one asked.
  failures = 1;  // of an earlier login, which the other host then let in
  address.httpGetServerIp(false, false);
  run();
  EXPECT_EQ(web.received(kAddressPath) + backup.received(kAddressPath), 5);
  EXPECT_TRUE(view().getNowHasSecondPops());
}

// No backup is configured here, so both tries reach the same service. The box stays in the view
// after its ServerAddress is destroyed, and tapping it must neither send a third request nor bring
// up the wait display.
TEST_F(ServerAddressTest, TheQuestionOfALoginThatHasEndedAsksNobodyAgain) {
  web.answer(kAddressPath, "", 503);
  auto ended = std::make_unique<ServerAddress>(view(), account, failures, [] {}, [] {}, [] {});
  ended->httpGetServerIp(false, false);
  run();
  ended = nullptr;
  answer("tips_confirm");
  run(2);
  EXPECT_EQ(web.received(kAddressPath), 2);
  EXPECT_FALSE(SceneMgr::getInstance().isShowWait());
}

TEST_F(ServerAddressTest, ARefusalTellsWhyAndMayLeadToAPage) {
  web.answer(kAddressPath,
             R"({"result": 2, "Nickname": "fisher", "failtext": "closed", "loadurl": "http://x"})");
  address.httpGetServerIp(true, true);
  run();
  // This box hangs below the scene, not the loading layer, so question() would not find it.
  EXPECT_EQ(boxText(scene()), "\"fisher\"\nclosed");
  answer("tips_confirm");
  EXPECT_THAT(host->calls, testing::ElementsAre("openBrowser http://x"));
  EXPECT_EQ(refusals, 1);
  EXPECT_EQ(connects, 0);

  web.answer(kAddressPath, R"({"result": 2, "Nickname": "", "failtext": "closed"})");
  address.httpGetServerIp(true, true);
  run();
  EXPECT_EQ(boxText(scene()), "closed") << "a guest has no name yet";

  // Closes the box first, so the text read next belongs to the new reply.
  answer("tips_confirm");
  // A result of 0 with nothing else asks for a retry instead of showing a refusal.
  web.answer(kAddressPath, R"({"result": 0})");
  address.httpGetServerIp(true, true);
  run();
  EXPECT_EQ(boxText(scene()), texts::get("WARN_NET_RETRY"));
}

TEST_F(ServerAddressTest, TheLoginPageOfAPublicNetworkIsAFailure) {
  web.answer(kAddressPath, "<html>Welcome to our network</html>");
  address.httpGetServerIp(true, true);
  run();
  EXPECT_EQ(web.received(kAddressPath), 2);
  // The page arrives as a normal reply, so there is no HTTP error to show; -2 stands in the text
  // for a reply that cannot be used.
  EXPECT_EQ(boxText(scene()), texts::get("WARN_NET_HTTP_ERR", -2));
  EXPECT_EQ(refusals, 0) << "nobody has refused the player";
}
