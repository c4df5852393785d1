/*
 * Checks how ResourceMgr turns ids and names into files, and what happens when a file is missing
 * or damaged. A request gets the file or a default in its place; the failure is reported to a web
 * service that the test runs itself, and the exhausted signal tells when a scene cannot go on. The
 * manager remembers which names it has missed until clearResException(). Reports travel
 * asynchronously, so the stage has to settle before they are read.
 */
#include "core/resource_mgr.h"

#include <gmock/gmock.h>

#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/web_request.h"
#include "engine/files.h"
#include "tests/engine/stage_test.h"
#include "tests/peer/web_service.h"
#include "tests/stage/in_source.h"

using ::testing::ElementsAre;
namespace files = engine::files;

class ResourceMgrTest : public StageTest {
 protected:
  ResourceMgrTest() {
    // The test's own folder comes first, so a file written there is preferred to a picture of the
    // pack. The configuration must be written before loadAppConfig(), which takes the address for
    // the reports from it.
    files::setSearchPaths({stage.folder(), inSource("pack/Image")});
    write("reset_data.conf", web.configuration());
    FishData::getInstance().loadAppConfig();
    resources.exhausted.connect(owner, [this] { ++exhausted; });
  }
  ~ResourceMgrTest() override {
    UserData::reset();
    // With no search path left, loading again drops the address of this test's web service, which
    // ends with the fixture.
    files::setSearchPaths({});
    FishData::getInstance().loadAppConfig();
  }

  void write(const std::string& name, const std::string& bytes) {
    EXPECT_TRUE(files::write(stage.folder() + name, bytes));
  }
  std::vector<std::string> reported(const std::string& parameter) {
    stage.settle();
    return web.parameters(peer::kReportPath, parameter);
  }

  peer::WebService web;
  ResourceMgr resources;
  engine::Owner owner;
  int exhausted = 0;
};

TEST_F(ResourceMgrTest, EveryIdHasAFile) {
  // Ids run from 0 to 517, and a number on either side gives the text "null" instead of a null
  // pointer.
  EXPECT_STREQ(ResourceMgr::getResNameById(0), "start.none");
  EXPECT_STREQ(ResourceMgr::getResNameById(441), "img_start_btn_1.png");
  EXPECT_STREQ(ResourceMgr::getResNameById(517), "default.csb");
  EXPECT_STREQ(ResourceMgr::getResNameById(518), "null");
  EXPECT_STREQ(ResourceMgr::getResNameById(-1), "null");
}

TEST_F(ResourceMgrTest, WhatIsMissingIsReplacedAndReportedOnce) {
  UserData::getInstance().userId = 77;
  EXPECT_EQ(resources.getTexSprName("coin.png"), files::find("coin.png"));
  EXPECT_EQ(resources.getTexSprName("gone.png"), "default.png");
  EXPECT_EQ(resources.getTexSprName("gone.png"), "default.png");
  EXPECT_EQ(resources.getTexSprName("coin"), "default.png") << "not a file name";
  EXPECT_EQ(resources.getResPicName(600), "default.png");
  EXPECT_EQ(resources.getResPicName(441), "default.png");
  EXPECT_EQ(resources.getResCsbName(600), "default.csb");
  EXPECT_EQ(resources.getCsbName("gone.csb"), "default.csb");
  // The name "gone.png" was asked for twice and appears once. Id 600 has no file name, so the
  // picture and the layout asked for under it share the one report "null".
  EXPECT_THAT(reported("ResName"),
              ::testing::UnorderedElementsAre("gone.png", "coin", "null", "img_start_btn_1.png", "gone.csb"));
  const std::string last = web.last(peer::kReportPath);
  EXPECT_EQ(peer::parameter(last, "Userid"), "77");
  EXPECT_EQ(peer::parameter(last, "ResState"), "resource_using");
  EXPECT_EQ(exhausted, 0);
}

TEST_F(ResourceMgrTest, WhoeverMisspellsANameIsToldOnce) {
  static int run = 0;  // with --gtest_repeat he misspells others
  const std::string number = std::to_string(++run);
  // Both names are close to real ones, which is what the notice on the error output is for.
  const std::string picture = "coim" + number + ".png", layout = "PopBog" + number + ".csb";
  testing::internal::CaptureStderr();
  for (int i = 0; i < 2; ++i) resources.getTexSprName(picture), resources.getCsbName(layout);
  resources.getTexSprName("coin.png");
  resources.getTexSprName("from a\ntable.png");
  const std::string told = testing::internal::GetCapturedStderr();
  // Two wrong names asked for twice give two lines. The existing picture adds none, and neither
  // does the name with a line break in it, which does not look like a slip in the code.
  EXPECT_EQ(std::ranges::count(told, '\n'), 2) << told;
  EXPECT_THAT(told, testing::AllOf(testing::HasSubstr(picture), testing::HasSubstr(layout)));
}

TEST_F(ResourceMgrTest, TheLayoutOfTheCurrentVersionComesFirstUnlessItIsDamaged) {
  write("LoadingLayer.csb", "{}");
  write("LoadingLayer_12.csb", "{}");
  // An opening brace alone is not a complete layout. With version 13 the manager therefore falls
  // back to the plain file, and not to that of version 12.
  write("LoadingLayer_13.csb", "{");
  EXPECT_EQ(resources.getResCsbName(3), "LoadingLayer.csb");
  EXPECT_TRUE(UserData::getInstance().setVersionInfo({kHallRes, 12}));
  EXPECT_EQ(resources.getResCsbName(3), "LoadingLayer_12.csb");
  EXPECT_TRUE(UserData::getInstance().setVersionInfo({kHallRes, 13}));
  EXPECT_EQ(resources.getResCsbName(3), "LoadingLayer.csb");
}

TEST_F(ResourceMgrTest, ASceneMayMissThreeHundredResources) {
  write("reset_data.conf", "");
  FishData::getInstance().loadAppConfig();  // nowhere to report to
  const auto miss = [&](int count) {
    for (int i = 0; i < count; ++i) resources.getCsbName("no layout " + std::to_string(i) + ".csb");
  };
  miss(300);
  // These are the same 300 names again, and a name that is already known does not count a second
  // time.
  miss(300);
  EXPECT_EQ(exhausted, 0);
  resources.clearResException();
  miss(300);
  EXPECT_FALSE(resources.hasFailed());
  // The first 300 names are known since the clearing, so this adds one new name, the 301st, and
  // that is one too many.
  miss(301);
  EXPECT_EQ(exhausted, 1);
  resources.clearResException();
  // Clearing starts a new count but does not undo a failure that has happened.
  EXPECT_TRUE(resources.hasFailed());
}

TEST_F(ResourceMgrTest, ASceneCannotGoOnWithoutWhatItLoads) {
  write("broken.png", "no picture");
  // A damaged file gets the default like a missing one, but it exhausts the scene at once instead
  // of counting towards the limit.
  EXPECT_EQ(resources.getTexSprName("broken.png"), "default.png");
  EXPECT_EQ(exhausted, 1);
  resources.procResException("resource_loading", 5, "sheet.png");
  EXPECT_EQ(exhausted, 2);
  EXPECT_EQ(resources.lastFailureId(), 5);

  // The id -1 keeps this call from sending a report, so 5000 is the only id that arrives.
  resources.postResException("room_direct_to_hall", -1, "unsaid");
  resources.postResException("room_direct_to_hall", 5000, "FishAlternateCsbIsNull");
  EXPECT_THAT(reported("ResId"), ElementsAre("5000"));
}

TEST_F(ResourceMgrTest, TheWebServiceAnswersInReadableText) {
  web.on(peer::kCheckPath, [](const std::string& query) { return peer::WebReply{"got " + query}; });
  std::string answer;
  EXPECT_TRUE(web::ask(owner, web.url(peer::kCheckPath), "CHECK_UPDATE", "Type=7",
                       [&](const engine::HttpReply& reply) { answer = reply.tag + " " + reply.body; }));
  // The reply comes through the callback, which has not necessarily run when ask() returns.
  stage.settle();
  EXPECT_EQ(answer, "CHECK_UPDATE got Type=7");
}
