// The launch of the program, its way into the background and back, and its end.
#include "app/start_up.h"

#include "app/desktop_program.h"
#include "core/host/host_bridge.h"
#include "engine/files.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "tests/core/scene/scene_test.h"

namespace {

// Launches the program with a host that notes the progress marks it is given and answers one
// question, the version code. The fixture installs this host before each test and takes it away
// afterwards. The tests then follow the settings through launch, background, return and end, twice
// by opening a database file again to see what has really been written.
class MarkReader : public HostBridge {
 public:
  std::optional<std::string> text(const std::string&) override { return std::nullopt; }
  std::optional<int> number(const std::string& method) override {
    return method == "getVersionCode" ? std::optional(42) : std::nullopt;
  }
  void call(const std::string& method, const Arguments& arguments) override {
    if (method == "saveBreakPoint") marks.push_back(std::get<int>(arguments[0]));
  }

  Ids marks;
};

class StartUp : public SceneTest {
 protected:
  StartUp() {
    auto bridge = std::make_unique<MarkReader>();
    // The pointer is taken before the move, as the bridge is empty afterwards. It can be used
    // until the destructor takes the host away.
    host = bridge.get();
    setHostBridge(std::move(bridge));
  }
  ~StartUp() override { setHostBridge(nullptr); }

  MarkReader* host;
};

}  // namespace

TEST_F(StartUp, ItLeavesItsMarksInOrderAndEndsInTheLogin) {
  // Stands for the mark of an earlier run. The launch must read it before writing its own: the
  // session keeps 17 while the settings end at 6.
  engine::settings::setInt("LOGIN_BREAK_POINT", 17);
  start_up::finishLaunching(engine::window::Kind::none);
  stage.frames();
  EXPECT_EQ(host->marks, (Ids{1, 2, 3, 4, 5, 6}));
  EXPECT_EQ(session().g_loginBreakPoint, 17);
  EXPECT_EQ(engine::settings::getInt("LOGIN_BREAK_POINT"), 6);
  EXPECT_EQ(engine::settings::getInt("SOVER"), 42);
  EXPECT_EQ(manager.getCurSceneType(), kLoginScene);
  EXPECT_TRUE(scene().isRunning());
}

TEST_F(StartUp, DownloadedFilesHidePackagedOnes) {
  start_up::setSearchPaths();
  const auto folders = engine::files::searchPaths();
  // Entries 0 to 38 lie in the download folder and the packaged ones begin at 39 with the empty
  // root. The first folder that has a file wins, so the downloaded half must come first.
  ASSERT_EQ(folders.size(), 78u);
  EXPECT_EQ(folders[0], engine::files::writablePath() + "downresoure/");
  EXPECT_EQ(folders[38], folders[0] + "HappySix/Sound");
  EXPECT_EQ(folders[39], "");
  EXPECT_EQ(folders[58], "DeZhouPuke/");

  const std::string downloaded = folders[0] + "config/text.conf";
  EXPECT_NE(engine::files::find("text.conf"), downloaded);
  ASSERT_TRUE(engine::files::write(downloaded, "[text]\n"));
  EXPECT_EQ(engine::files::find("text.conf"), downloaded);
}

TEST_F(StartUp, TheBackgroundIsMarkedOnce) {
  start_up::finishLaunching(engine::window::Kind::none);
  stage.frames();
  const auto code = [] { return engine::settings::getInt("GANE_STATE_CODE"); };
  engine::settings::setInt("GANE_STATE_CODE", 112);
  engine::stage::enterBackground();
  // A second entry must change nothing: 112 becomes 10112 once, not 20112. The return takes the
  // 10000 off once in the same way.
  start_up::enterBackground();
  EXPECT_EQ(code(), 10112);
  EXPECT_EQ(engine::settings::getText("GANE_STATE_OUT_TIME").substr(0, 6), "202403");
  engine::stage::enterForeground();
  EXPECT_EQ(code(), 112);
  start_up::enterForeground();
  EXPECT_EQ(code(), 112);
  EXPECT_FALSE(manager.bEnterBack());
}

TEST_F(StartUp, WhatWasSetBeforeTheBackgroundSurvivesAnEmptyBattery) {
  const std::string file = stage.folder() + "settings.db", copy = stage.folder() + "copy.db";
  engine::settings::open(file);
  start_up::finishLaunching(engine::window::Kind::none);
  engine::settings::setInt("mark", 7);
  // The value must be in the main file by now, because only that file is copied, while the
  // database is still open.
  engine::stage::enterBackground();
  ASSERT_TRUE(engine::files::write(copy, engine::files::read(file))) << "its log is lost with the power";
  engine::settings::open(copy);
  EXPECT_EQ(engine::settings::getInt("mark"), 7);
  engine::settings::close();
}

TEST_F(StartUp, AClosedWindowLeavesTheMarkOfTheEnd) {
  const std::string file = stage.folder() + "settings.db";
  engine::settings::open(file);
  engine::settings::setInt("GANE_STATE_CODE", 112);
  desktop::end();
  // Opened again so that the 100 is read from the file.
  engine::settings::open(file);
  EXPECT_EQ(engine::settings::getInt("GANE_STATE_CODE"), 100);
  engine::settings::close();
}
