// The update step of the first start: every way through it ends in the login screen, a restart or the host.
#include <gmock/gmock.h>
#include <sys/inotify.h>
#include <unistd.h>

#include <future>

#include "engine/clock.h"
#include "hall/update/login_update.h"
#include "tests/hall/web_test.h"
#include "ui/update/web_hosts.h"

namespace {

using peer::kCheckPath;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using Sending = peer::WebService::Sending;

// Drives the update step against a local web service that offers archives, packages or broken
// answers. A test sets the offer, runs the step and then looks at what is left: the installed
// version, the files, the marks and reports, the calls to the host and how often the step has
// ended. Files and settings outlast a run, so calling start again within a test plays the next
// start of the same installation.
const std::string kPack = archiveBytes({{"config/new.txt", "new"}});

class UpdateStepTest : public WebTest {
 protected:
  UpdateStepTest() { UserData::getInstance().setVersionInfo({kHallRes, 11710}); }

  // Each call builds a new step, as a new launch would, while ends goes on counting. A restart or
  // a required package leaves ends as it was.
  void start() {
    update = std::make_unique<LoginUpdate>(*layer, 1001, 3, [this] { ++ends; });
    update->startUpdate();
    run();
  }

  static int hallVersion() { return UserData::getInstance().getVersion(kHallRes); }
  static int mark() { return engine::settings::getInt("LOGIN_BREAK_POINT"); }
  // Read through the search paths, so it shows what the game itself would find, and is empty if
  // there is no such file.
  static std::string unpacked() { return engine::files::read("config/new.txt"); }

  int ends = 0;
  std::unique_ptr<LoginUpdate> update;
};

}  // namespace

TEST_F(UpdateStepTest, NewResourcesAreInPlaceBeforeTheLoginScreenIsBuilt) {
  offer(0, 2,
        offered("common.zip", archiveBytes({{"other.txt", "x"}}), 7, "RES_COM") + "," +
            offered("hall.zip", kPack, 11800));
  start();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(update->onProgress(), 100);
  EXPECT_EQ(unpacked(), "new");
  EXPECT_EQ(hallVersion(), 11800);
  EXPECT_EQ(UserData::getInstance().getVersion(kCommonRes), 7);
  EXPECT_THAT(host->calls, IsEmpty());

  // With nothing on offer, the second start must send the new version and leave the files alone;
  // had they been judged damaged, it would send the packaged 11710.
  offer(0, 0, "");
  start();
  EXPECT_EQ(peer::parameter(web.last(kCheckPath), "Resversion"), "11800") << "the manifest fits";
  EXPECT_EQ(unpacked(), "new");
}

TEST_F(UpdateStepTest, AnArchiveMakesRoomWhenTheNextUpdateIsThere) {
  for (const auto& [name, older, version] :
       {std::tuple("a.zip", "", 11800), std::tuple("b.zip", "a.zip", 11801)}) {
    offer(0, 2, offered(name, kPack, version));
    start();
    EXPECT_EQ(hallVersion(), version);
    EXPECT_TRUE(engine::files::exists(inGame(name)));
    // The first round has no older archive, and the empty name must not be looked up, since it
    // would stand for the folder itself. In the second round a.zip has to be gone once b.zip is
    // there.
    EXPECT_FALSE(*older && engine::files::exists(inGame(older)));
  }
}

TEST_F(UpdateStepTest, AnUpdateWithWrongHostsIsMendedByTheNextOne) {
  // The packaged hosts lead to the test service and the settings to a wrong one. The check must
  // get through all the same, and the settings inside the archive must count at once, without
  // another launch.
  ASSERT_TRUE(engine::files::write(inGame("pack/config/web_hosts.conf"), "web_host = " + web.address()));
  ASSERT_TRUE(engine::files::write(inGame("reset_data.conf"), "[config]\nweb_host = 127.0.0.1"));
  FishData::getInstance().loadAppConfig();
  offer(0, 2, offered("hall.zip", archiveBytes({{"reset_data.conf", "[config]\nweb_host = moved"}}), 11800));
  start();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(web::hostOf(web::kServerAddress, 0), "moved");
}

TEST_F(UpdateStepTest, TheWebServiceCanTakeAllResourcesBack) {
  const std::string settings = inGame("downresoure/config/reset_data.conf");
  ASSERT_TRUE(engine::files::write(inGame("downresoure/config/new.txt"), "new") &&
              engine::files::write(settings, "damaged"));
  UserData::getInstance().setVersionInfo({kHallRes, 11800});
  offer(0, 2, "", R"(, "clearres": 1)");
  start();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(unpacked(), "");
  EXPECT_FALSE(engine::files::exists(settings)) << "the packaged ones would never count again";
  EXPECT_EQ(hallVersion(), 11710);
}

// The settings tell where the web service is now.
TEST_F(UpdateStepTest, OldOrChangedResourcesGiveWayToThePackagedOnesButTheSettingsOnlyToANewerPackage) {
  offer(0, 0, "");
  const std::string file = inGame("downresoure/config/new.txt"),
                    hosts = inGame("downresoure/config/reset_data.conf");
  struct Case {
    std::uint32_t version;
    std::string manifest, kept;
    bool keepsSettings;
  };
  // The packaged version is 11710. Resources of 11709 are older and go together with the settings;
  // those of 11710 stay. A manifest that says 11799 beside version 11800, or version 0, costs the
  // resources but not the settings. In each case the check then asks with 11710.
  for (const Case& c : {Case{11709, "", "", false}, Case{11710, "", "new", true},
                        Case{11800, R"({"version": 11799})", "", true}, Case{0, "", "", true}}) {
    SCOPED_TRACE(c.version);
    ASSERT_TRUE(engine::files::write(file, "new"));
    ASSERT_TRUE(engine::files::write(hosts, web.configuration()));
    if (!c.manifest.empty()) {
      ASSERT_TRUE(engine::files::write(inGame("downresoure/resources.manifest"), c.manifest));
    }
    UserData::getInstance().setVersionInfo({kHallRes, c.version});
    start();
    EXPECT_EQ(engine::files::read(file), c.kept);
    EXPECT_EQ(engine::files::exists(hosts), c.keepsSettings);
    EXPECT_EQ(peer::parameter(web.last(kCheckPath), "Resversion"), "11710");
  }
}

TEST_F(UpdateStepTest, EveryAnswerHasItsMarkItsReportAndItsEnd) {
  const std::string pack = offered("hall.zip", kPack, 11800);
  struct Case {
    std::string reply;
    int status, checks, mark;
    std::string report;
    bool isMissed;
  };
  // An answer that can't be had or read is asked for twice, one that is readable but unusable only
  // once. The last two rows count as answers without an update, so nothing is missed, and
  // restartpkg without files restarts nothing.
  const std::vector<Case> cases = {
      {"", 404, 2, 11, "check_statusCode", true},
      {"<html>Welcome to our network</html>", 200, 2, 14, "check_update_fail", true},
      {R"({"result": 2, "updateres": [{"resname": "../x"}]})", 200, 1, 14, "check_update_fail", true},
      {R"({"type": 3, "result": 2})", 200, 1, 16, "", true},
      {R"({"result": 3})", 200, 1, 17, "", false},
      {R"({"result": 2, "restartpkg": 129, "updateres": []})", 200, 1, 13, "", false},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.reply);
    int marked = 0;
    const int checks = web.received(kCheckPath);
    // The report list goes on growing over the cases, so its last entry counts only if the list is
    // longer than before.
    const size_t reported = reports().size();
    ends = 0;
    session().missedUpdate = false;
    web.answer(kCheckPath, c.reply, c.status);
    update = std::make_unique<LoginUpdate>(*layer, 1001, 3, [&] { ++ends; });
    update->startUpdate();
    // Marks from 18 on belong to the way out, which every case takes; left out, the last one that
    // remains tells where the answer was judged.
    host->marked = [&](int mark) {
      if (mark < 18) marked = mark;
    };
    run();
    // The callback refers to a local of this round and must not outlive it.
    host->marked = {};
    EXPECT_EQ(marked, c.mark);
    EXPECT_EQ(session().missedUpdate, c.isMissed);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(web.received(kCheckPath) - checks, c.checks);
    EXPECT_EQ(reports().size() > reported ? reports().back() : "", c.report);
  }
  EXPECT_EQ(mark(), 19);
  EXPECT_THAT(host->calls, IsEmpty()) << "nothing was installed, so nothing restarts";
}

TEST_F(UpdateStepTest, ASlowCheckIsGivenUp) {
  std::promise<void> slow;
  // The limit of 2 seconds comes in the very answer that is held back for 2.5. When it arrives it
  // is already too late by its own measure, and the update it offers is dropped.
  const std::string reply = checked(0, 2, offered("hall.zip", kPack, 11800), R"(, "max_checkver_time": 2)");
  web.on(peer::kCheckPath, [reply, end = slow.get_future().share()](const std::string&) {
    end.wait();
    return peer::WebReply{reply};
  });
  // Not done by start, which would go on to run while the answer is still held back.
  update = std::make_unique<LoginUpdate>(*layer, 1001, 3, [this] { ++ends; });
  update->startUpdate();
  stage.seconds(2.5);
  slow.set_value();
  run();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(reports().back(), "check_update_timeout");
  EXPECT_EQ(unpacked(), "");
}

TEST_F(UpdateStepTest, RestartsWhenTheWebServiceWantsItButOnceForTheSameFiles) {
  const std::string hall = offered("hall.zip", kPack, 11800);
  const std::string common = offered("common.zip", archiveBytes({{"other.txt", "x"}}), 7, "RES_COM");
  // True if the host was told to restart and nothing else. The exchange empties the calls, so that
  // each offer is judged by itself.
  const auto restarts = [&](const std::string& files, const char* bits) {
    offer(0, 2, files, std::string(R"(, "restartpkg": )") + bits);
    start();
    if (question() == texts::get("NEED_RESTART")) answer("tips_confirm");
    return std::exchange(host->calls, {}) == Texts{"reStartPkg"};
  };
  EXPECT_FALSE(restarts(hall, "128")) << "the bit that spares the question asks for nothing by itself";
  EXPECT_TRUE(restarts(hall, "129"));
  EXPECT_EQ(engine::settings::getInt("GANE_STATE_CODE"), 100);
  EXPECT_EQ(ends, 1);

  // Puts the version back so that the same archive is installed again. It is unpacked, but the
  // restart for it has been had, and the step ends normally.
  UserData::getInstance().setVersionInfo({kHallRes, 11710});
  EXPECT_FALSE(restarts(hall, "129"));
  EXPECT_EQ(hallVersion(), 11800) << "unpacked as ever";
  EXPECT_EQ(ends, 2);
  // One new file among known ones is enough for a restart; offered alone afterwards, it is known
  // too.
  EXPECT_TRUE(restarts(hall + "," + common, "1"));
  EXPECT_FALSE(restarts(common, "1"));

  engine::files::remove(inGame("hall.zip"));
  // The name is the same but the contents are not, so this counts as new and restarts again.
  EXPECT_TRUE(restarts(offered("hall.zip", archiveBytes({{"config/new.txt", "newer"}}), 11801), "129"));
}

TEST_F(UpdateStepTest, ARestartThatCannotBeRememberedIsLeftOut) {
  // A folder in the place of the file makes writing it fail. A restart that leaves no trace could
  // come again at each start, so the step ends in the login screen instead.
  ASSERT_TRUE(engine::files::makeFolder(inGame("restarted.data")));
  offer(0, 2, offered("hall.zip", kPack, 11800), R"(, "restartpkg": 129)");
  start();
  EXPECT_THAT(host->calls, IsEmpty());
  EXPECT_EQ(ends, 1);
}

TEST_F(UpdateStepTest, AnOptionalPackageThatIsNotInstalledLetsThePlayerGoOn) {
  offer(0, 1, offered("game.apk", "package", 2001, "APK"), R"(, "updatetype": 1, "restartpkg": 129)");
  start();
  EXPECT_EQ(question(), texts::get("UPDATE_TIP_0", "1M"));
  answer("tips_cancle");
  EXPECT_EQ(ends, 1);

  start();
  answer("tips_confirm");
  run();
  // The host is asked to install and not to restart, although the offer has the restart bit set.
  EXPECT_THAT(host->calls, ElementsAre("install " + inGame("game.apk")));
  EXPECT_EQ(ends, 2);
  EXPECT_THAT(newReports(), Contains("install_confirm"));
}

TEST_F(UpdateStepTest, ARequiredPackageIsOfferedUntilItIsInstalled) {
  const std::string install = "install " + inGame("game.apk");
  offer(0, 1, offered("game.apk", "package", 2001, "APK"));
  start();
  // After each attempt the same question is back: the first round leaves one install call, the
  // second two. The package is fetched once and used again.
  for (const Texts& installed : {Texts{install}, Texts{install, install}}) {
    answer("tips_confirm");
    run();
    EXPECT_EQ(host->calls, installed);
    EXPECT_EQ(question(), texts::get("UPDATE_TIP_0", "1M"));
  }
  EXPECT_EQ(web.received("/files/game.apk"), 1);
  EXPECT_EQ(ends, 0);
}

TEST_F(UpdateStepTest, APackThatCannotBeUnpackedRestartsTheGameOnce) {
  const std::string before = inGame("downresoure/before.txt");
  const std::string settings = inGame("downresoure/reset_data.conf");
  ASSERT_TRUE(engine::files::write(before, "before") && engine::files::write(settings, web.configuration()));
  // Forty bytes are too few for the archive, so the download succeeds and the unpacking fails.
  offer(0, 2, offered("hall.zip", kPack.substr(0, 40), 11800));
  start();
  EXPECT_THAT(host->calls, ElementsAre("reStartPkg"));
  EXPECT_FALSE(engine::files::exists(before)) << "the next start needs its room";
  EXPECT_TRUE(engine::files::exists(settings)) << "and the web service";
  EXPECT_FALSE(engine::files::exists(inGame("hall.zip")));
  EXPECT_EQ(ends, 0);
  // The same broken archive no longer restarts the game: both starts reach the login with the
  // packaged version, and the one call stays the only one. A whole archive then clears the
  // remembered failure.
  for (int later = 1; later <= 2; ++later) {
    start();
    EXPECT_EQ(ends, later);
    EXPECT_EQ(hallVersion(), 11710);
    EXPECT_EQ(host->calls.size(), 1u);
  }
  offer(0, 2, offered("hall.zip", kPack, 11800));
  start();
  EXPECT_EQ(unpacked(), "new");
  EXPECT_FALSE(engine::settings::getBool("UPDATE_UNPACK_FAILED"));
}

// Whatever is left when the game is killed meanwhile must not count as whole.
TEST_F(UpdateStepTest, TheVersionIsTheFirstThatGoesWithTheResources) {
  for (const char* name : {"a.txt", "resources.manifest"}) {
    ASSERT_TRUE(engine::files::write(inGame("downresoure/") + name, ""));
  }
  // Without blocking, read fails at once if nothing was deleted, where it would otherwise wait for
  // ever.
  const int watch = inotify_init1(IN_NONBLOCK);
  inotify_add_watch(watch, inGame("downresoure").c_str(), IN_DELETE);
  offer(0, 0, "");
  start();
  char events[4096];
  // The events lie in the buffer in the order of the deletions, so its beginning names the file
  // that went first.
  ASSERT_GT(read(watch, events, sizeof events), 0);
  EXPECT_STREQ(reinterpret_cast<const inotify_event*>(events)->name, "version.data");
  close(watch);
}

TEST_F(UpdateStepTest, AnOptionalUpdateThatKeepsFailingIsSkipped) {
  offer(0, 2, offered("hall.zip", kPack, 11800, "RES", Sending::breaks), R"(, "updatetype": 1)");
  start();
  // The first download and the three confirmed repeats make four checks. After the fourth failure
  // no question follows, and the step ends.
  for (int checks = 2; checks <= 4; ++checks) {
    EXPECT_EQ(question(), texts::get("UPDATE_TIP_2"));
    web.file("/files/hall.zip", kPack, Sending::breaks);
    answer("tips_confirm");
    run();
  }
  EXPECT_EQ(web.received(kCheckPath), 4);
  EXPECT_EQ(ends, 1);
}
