// One group of resources brought up to date, against a web service that offers, refuses, breaks and lies.
#include <gmock/gmock.h>

#include "core/util.h"
#include "tests/engine/services/services_test.h"
#include "tests/hall/web_test.h"
#include "ui/update/update_down_load.h"

namespace {

using peer::kCheckPath;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using Sending = peer::WebService::Sending;

// Drives UpdateDownLoad through its check, downloads and unpacking, with a local web service on
// the other end. A test puts files and a reply there with offer() and offered(), calls start(),
// then lets run() carry out replies and what they set off. The result shows in four places: the
// count of ends, the question on the loading layer, the files in the writable folder and the
// version in UserData. Where a question stops the update, answer() taps its button and another
// run() takes it on.
constexpr int kSlotGroup = 1;

class UpdaterTest : public WebTest {
 protected:
  // The caller has to keep the returned pointer for as long as the update should go on, because
  // destroying the updater stops it. The callback is set before checkUpdate(), so an end reported
  // during that call would be counted too.
  std::unique_ptr<UpdateDownLoad> start(int resGroup = kSlotGroup) {
    auto updater = std::make_unique<UpdateDownLoad>(resGroup, *layer);
    updater->endCallback = [this] { ++ends; };
    updater->checkUpdate();
    return updater;
  }

  // Reads the version of kSlotGroup, whichever group start() was given.
  int version() const { return UserData::getInstance().getVersion(kSlotGroup); }
  std::string unpacked(const std::string& name) const {
    return engine::files::read(inGame("downresoure/" + name));
  }

  // Adds up over the updaters of one test; loops that judge each start alone set it back to 0.
  int ends = 0;
};

// One digit in each archive: read one after the other, the unpacked files give "12" if both
// arrived.
const std::string kFirst = archiveBytes({{"ShzRes/one.txt", "1"}}),
                  kSecond = archiveBytes({{"ShzRes/two.txt", "2"}});

}  // namespace

TEST_F(UpdaterTest, KeepsTheRightFileLoadsTheOthersUnpacksBothAndRecordsTheVersion) {
  ASSERT_TRUE(engine::files::write(inGame("a.zip"), kFirst));
  ASSERT_TRUE(engine::files::write(inGame("b.zip"), "of an older version"));
  // The higher version comes first in the list. Taking the version of the last entry would record
  // 12 instead of 13, and the reports below show a.zip unpacked before b.zip despite this order.
  offer(kSlotGroup, 1, offered("b.zip", kSecond, 13) + "," + offered("a.zip", kFirst, 12));
  const auto updater = start();
  run();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(web.received("/files/a.zip"), 0);
  EXPECT_EQ(web.received("/files/b.zip"), 1);
  EXPECT_EQ(unpacked("ShzRes/one.txt") + unpacked("ShzRes/two.txt"), "12");
  EXPECT_EQ(version(), 13);
  EXPECT_THAT(reports(),
              ElementsAre("download_request", "download_completed", "compose_sucess", "compose_sucess"));
  EXPECT_THAT(reports("Downres"), ElementsAre("b.zip", "b.zip", "a.zip", "b.zip"));
  // UserData was reset by the fixture, so the check tells the service that nothing is installed
  // yet.
  EXPECT_EQ(peer::parameter(web.last(kCheckPath), "Resversion"), "0");
  // The host pads its parameters with 300 characters in front of "end", which puts it beyond byte
  // 256 of the query.
  EXPECT_EQ(peer::parameter(web.last(kCheckPath), "end"), "yes")
      << "the scramble begins anew after 256 bytes";
}

TEST_F(UpdaterTest, WhatTheReplyOffersDecidesHowItEnds) {
  // Labels for the two kinds of question, turned into the real texts further down. An empty label
  // means that the update ends without asking.
  const std::string useless = "http -2", missing = "retry";
  // offered() also places a.zip on the service, so the cases with this entry fail for the type,
  // the result or a bad neighbour, not for a missing file.
  const std::string valid = offered("a.zip", kFirst, 12);
  struct Case {
    int resGroup, type, result;
    std::string files, question;
  };
  const auto named = [](const std::string& name) { return R"({"resname": ")" + name + R"("})"; };
  // A type of another group or a result of 0 makes even a valid entry count for nothing, while
  // group 10 ends quietly on type 0 and result 0. One bad name spoils the whole reply, including
  // the valid entry before it. Bad names are the empty one, an absolute path, one that climbs out
  // with "..", one with a backslash (the two are one after JSON unescaping) and names of files the
  // game keeps for itself.
  const std::vector<Case> cases = {
      {kSlotGroup, kSlotGroup, 1, "", ""},
      {kSlotGroup, 2, 1, valid, missing},
      {kSlotGroup, kSlotGroup, 0, valid, missing},
      {10, 0, 0, "", ""},
      {kSlotGroup, kSlotGroup, 1, valid + "," + named(""), useless},
      {kSlotGroup, kSlotGroup, 1, named("/tmp/a.zip"), useless},
      {kSlotGroup, kSlotGroup, 1, named("x/../../a.zip"), useless},
      {kSlotGroup, kSlotGroup, 1, named(R"(x\\a.zip)"), useless},
      {kSlotGroup, kSlotGroup, 1, named("secaccout.data"), useless},
      {kSlotGroup, kSlotGroup, 1, named("downresoure/resources.manifest"), useless},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.files);
    ends = 0;
    offer(c.type, c.result, c.files);
    const auto updater = start(c.resGroup);
    run();
    const std::string text = c.question == missing   ? texts::get("WARN_NET_RETRY")
                             : c.question == useless ? texts::get("WARN_NET_HTTP_ERR", -2)
                                                     : "";
    EXPECT_EQ(question(), text);
    EXPECT_EQ(ends, text.empty() ? 1 : 0);
    // The layer outlives the updater, so a box left open would be read as the question of the next
    // case.
    if (!text.empty()) layer->removeAllSecondPop(false);
  }
  EXPECT_EQ(version(), 0);

  // With a version on record, a reply without a result and a page that is not JSON both end the
  // update quietly. At version 0 an unusable reply led to a question.
  UserData::getInstance().setVersionInfo({kSlotGroup, 5});
  for (const char* const answer : {R"({"type": 1})", "<html>Not found</html>"}) {
    ends = 0;
    web.answer(kCheckPath, answer);
    const auto updater = start();
    run();
    EXPECT_EQ(ends, 1) << "it was installed before and needs nothing new";
  }
}

TEST_F(UpdaterTest, TheFirstFailureTriesTheOtherHostAndTheSecondAsks) {
  peer::WebService backup;
  configure(backup.address());
  web.answer(kCheckPath, "<html>Welcome to our network</html>");
  // Status 0 comes back as the number in the question, which shows that the text belongs to the
  // second failure and not to the HTML page of the first.
  backup.answer(kCheckPath, "", 0);
  const auto updater = start();
  run();
  EXPECT_EQ(web.received(kCheckPath), 1);
  EXPECT_EQ(backup.received(kCheckPath), 1);
  EXPECT_EQ(question(), texts::get("WARN_NET_HTTP_ERR", 0));
  EXPECT_THAT(reports(), ElementsAre("check_update_fail", "check_statusCode"));

  // Just the first service gets a good reply, so the end after the confirm must have come from
  // there.
  offer(kSlotGroup, 1, "");
  answer("tips_confirm");
  run();
  EXPECT_EQ(ends, 1);
}

TEST_F(UpdaterTest, ABrokenDownloadGoesOnWhereItStoppedAndOneThatCannotStartsAnew) {
  const std::string archive = archiveBytes({{"ShzRes/big.txt", std::string(5000, 'x')}});
  offer(kSlotGroup, 1, offered("a.zip", archive, 12, "RES", Sending::breaks));
  const auto updater = start();
  run();
  EXPECT_EQ(question(), texts::get("UPDATE_TIP_2"));
  // The part that arrived stays on the disk for the next try to continue from.
  EXPECT_GT(engine::files::size(inGame("a.zip.tmp")), 0);

  // The part is now 20 bytes longer than the file on the service, so a request for the rest starts
  // past its end and is refused with 416. The part has to go then, or each further try would fail
  // the same way.
  ASSERT_TRUE(engine::files::write(inGame("a.zip.tmp"), archive + "longer than the file"));
  web.file("/files/a.zip", archive);
  answer("tips_confirm");
  run();
  EXPECT_EQ(question(), texts::get("UPDATE_TIP_2")) << "416";
  EXPECT_FALSE(engine::files::exists(inGame("a.zip.tmp")));
  EXPECT_THAT(newReports(), Contains("download_cancle"));

  answer("tips_confirm");
  run();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(unpacked("ShzRes/big.txt").size(), 5000u);
}

// The rest of a broken download belongs to nothing once there is a newer file of that name.
TEST_F(UpdaterTest, ADownloadThatCannotBeContinuedIsLoadedWholeOnce) {
  const std::string archive = archiveBytes({{"ShzRes/big.txt", std::string(5000, 'x')}});
  // The digest in this entry is that of the archive. The loop replaces the file on the service
  // afterwards without touching the entry.
  const std::string newer = offered("a.zip", archive, 12);
  for (const bool isRight : {true, false}) {
    ASSERT_TRUE(engine::files::write(inGame("a.zip.tmp"), std::string(100, 'o')));
    // The first round leaves a finished a.zip with the right digest; if it stayed, the second
    // round would load nothing.
    engine::files::remove(inGame("a.zip"));
    web.file("/files/a.zip", isRight ? archive : archive + "x");
    const int loads = web.received("/files/a.zip");
    offer(kSlotGroup, 1, newer);
    const auto updater = start();
    run();
    // One request tries to continue after the 100 old bytes, the other fetches the whole file. If
    // that is wrong as well, the player is asked instead of loading a third time.
    EXPECT_EQ(web.received("/files/a.zip") - loads, 2);
    EXPECT_EQ(question(), isRight ? "" : texts::get("LOAD_CHECK_MD5_ERR"));
  }
  // Not reset between the rounds: the right file ended its update, the wrong one did not.
  EXPECT_EQ(ends, 1);
}

TEST_F(UpdaterTest, AFullDiskIsToldAndGetsItsRoomBack) {
  const std::string archive = archiveBytes({{"big", std::string(5000, 'x')}});
  offer(kSlotGroup, 1, offered("a.zip", archive, 12));
  for (const bool isLoaded : {false, true}) {  // else it is full while the file is unpacked
    ends = 0;
    // Without isLoaded the condition holds at once and nothing is written, so the space runs out
    // during the download. With it the right archive is already there and unpacking is what fails.
    ASSERT_TRUE(!isLoaded || engine::files::write(inGame("a.zip"), archive));
    const auto updater = start();
    {
      // Its scope closes before the confirm, so the second try finds room again.
      const FullDisk full(1000);
      run();
    }
    EXPECT_EQ(question(), texts::get("UPDATE_DISK_FULL")) << isLoaded;
    EXPECT_FALSE(engine::files::exists(inGame("a.zip.tmp")) || engine::files::exists(inGame("a.zip")));
    answer("tips_confirm");
    run();
    EXPECT_EQ(ends, 1);
  }
}

TEST_F(UpdaterTest, WhatItReplacesDoesNotMakeTheHallsResourcesOutdated) {
  const std::string folder = inGame("downresoure/"), manifest = "resources.manifest";
  ASSERT_TRUE(engine::files::write(folder + "ShzRes/one.txt", "of the hall"));
  // The manifest lists the hall's file under 11800. The update then overwrites that file, and the
  // check with the same number must still pass, or the hall would count its resources as outdated.
  ASSERT_TRUE(Util::addResMainfest(folder, manifest, {"ShzRes/one.txt"}, 11800));
  offer(kSlotGroup, 1, offered("a.zip", kFirst, 12));
  const auto updater = start();
  run();
  EXPECT_EQ(unpacked("ShzRes/one.txt"), "1");
  EXPECT_TRUE(Util::checkResMainfest(folder, manifest, 11800));
}

TEST_F(UpdaterTest, FilesThatAreWrongOrDamagedAreDeletedAndThePlayerGoesBackToTheHall) {
  struct Case {
    std::string entry, question, leave, report;
  };
  // Shared with the scene factory, which stays registered after this test's locals are gone.
  // Returning nullptr counts the request without building a hall.
  const auto hallsAskedFor = std::make_shared<int>(0);
  scenes::add(kMainHall, [hallsAskedFor] {
    ++*hallsAskedFor;
    return nullptr;
  });
  const std::string damaged = kFirst.substr(0, kFirst.size() / 2);
  std::string wrong = offered("a.zip", kFirst, 12);
  // Replaces what offered() has just placed there: the entry carries the digest of kFirst, the
  // service sends kSecond.
  web.file("/files/a.zip", kSecond);
  std::string undigested = wrong;
  // Renames the key, quotes included (5 characters), so the entry has no digest at all. That must
  // count as a wrong file, not as one that needs no check.
  undigested.replace(undigested.find("\"md5\""), 5, "\"nothing\"");
  // The damaged archive is offered with its own digest, so it passes the check and fails in
  // unpacking, where half a zip lacks the directory at its end. Its question is the one for a full
  // disk, whose confirm tries again, so the way to the hall is the cancel button.
  const std::vector<Case> cases = {
      {wrong, "LOAD_CHECK_MD5_ERR", "tips_confirm", "check_md5_error"},
      {undigested, "LOAD_CHECK_MD5_ERR", "tips_confirm", "check_md5_error"},
      {offered("b.zip", damaged, 12), "UPDATE_DISK_FULL", "tips_cancle", "compose_fail"}};
  for (const Case& c : cases) {
    offer(kSlotGroup, 1, c.entry);
    const auto updater = start();
    run();
    EXPECT_EQ(question(), texts::get(c.question));
    EXPECT_THAT(newReports(), Contains(c.report));
    EXPECT_FALSE(engine::files::exists(inGame("a.zip")) || engine::files::exists(inGame("b.zip")));
    answer(c.leave);
  }
  EXPECT_EQ(*hallsAskedFor, 3);
  // Going back to the hall is no end of the update; endCallback stays silent.
  EXPECT_EQ(ends, 0);
  EXPECT_EQ(version(), 0);
}

TEST_F(UpdaterTest, ShowsHowFarItIsAndLeavesInMidDownload) {
  const std::string large(3 << 20, 'x');
  offer(kSlotGroup, 1,
        offered("a.zip", kFirst, 1) + "," + offered("b.zip", large, 1, "RES", Sending::fallsSilent) + "," +
            offered("c.zip", kSecond, 1));
  auto updater = start();
  // Waits for the request without running a frame, so the reply cannot have been handled when the
  // progress is read.
  ASSERT_TRUE(web.waitFor(kCheckPath));
  EXPECT_EQ(updater->getPrecent(), 0);
  const auto* text = layer->find<engine::Text>("load_desc");
  ASSERT_TRUE(text);
  int percent = 0;
  // The download takes real time, so this polls with a pause of 2 ms, for two seconds or a little
  // more at worst, and stops once 49 is reached.
  for (int i = 0; i < 1000 && percent < 49; ++i) {
    usleep(2000);
    stage.frames();
    percent = updater->getPrecent();
    EXPECT_THAT(text->text(), Not(HasSubstr(" 0 of 0 "))) << "no size is known yet";
  }
  // In whole percents a.zip gives 33 of 100 and half of b.zip gives 16, together 49. The text
  // counts the current file alone: 1.5 of 3.0 MB, file 2 of 3.
  EXPECT_EQ(percent, 49) << "one of three, and half of the second";
  EXPECT_EQ(text->text(), texts::get("LOAD_DOWNING_MB", 1.5, 3.0, 2, 3));

  // Destroyed while b.zip hangs. The steps after it give a late callback the chance to show
  // itself, as an end or as a request for c.zip.
  updater = nullptr;
  run(3);
  EXPECT_EQ(ends, 0);
  EXPECT_EQ(web.received("/files/c.zip"), 0);
}
