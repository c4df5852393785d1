/*
 * Takes the game from its launch to the login scene, and later into the background and back. The
 * launch is one fixed sequence with a numbered mark saved between its stages, so the last number
 * shows how far a start has come. Near its end it hands the two background functions to the stage.
 * These share one setting with a state code, whose size tells whether the game was in the
 * background.
 */
#include "app/start_up.h"

#include <string>
#include <string_view>
#include <vector>

#include "core/host/java_bridge.h"
#include "core/host/leave_marks.h"
#include "core/log_out.h"
#include "core/player/user_data.h"
#include "core/res_versions.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/side_games.h"
#include "core/tables/fish_data.h"
#include "engine/files.h"
#include "engine/host.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "ui/update/downloads.h"

namespace start_up {
namespace {

// Those of the side games follow.
constexpr const char* kFolders[] = {
    "Font",  "Hall",   "Fish",   "Image",      "Image/Clown", "Image/Effect",
    "sound", "config", "Dragon", "Dragon/Ani", "Dragon/Fish", "Dragon/sound",
};

// The base itself comes first, then its fixed folders, then the folder of each side game followed
// by its subfolders.
void pushToSearch(std::vector<std::string>& list, const std::string& base) {
  list.push_back(base);
  for (const char* folder : kFolders) list.push_back(base + folder);
  for (const SideGame& game : kSideGames) {
    // A copy and not a reference, because the pushes below may move the strings of the list.
    const std::string folder = list.emplace_back(base).append(game.folder);
    for (const std::string_view subfolder : game.subfolders)
      if (!subfolder.empty()) list.push_back(engine::files::join(folder, subfolder));
  }
}

void openWindow(engine::window::Kind kind) {
  const auto size = engine::kDesign;
  if (engine::window::kind() == engine::window::Kind::none)
    engine::window::open("Fishing", static_cast<int>(size.width), static_cast<int>(size.height), kind);
  engine::host().keepScreenOn(true);
}

void loadAccounts() {
  UserData::getInstance().transformAccountFile();
  UserData::getInstance().transformJniGameUICtrl();
  CppCallJava::saveBreakPoint(4);
  UserData::getInstance().initUserInfo();
}

// What the web service is told about the last run: where the player was; in the background 10000 more.
constexpr char kStateCode[] = "GANE_STATE_CODE";
constexpr int kInBackground = 10000;

}  // namespace

void finishLaunching(engine::window::Kind window) {
  // Read before the first mark, which overwrites the same setting with the progress of this run.
  session().g_loginBreakPoint = engine::settings::getInt("LOGIN_BREAK_POINT");
  CppCallJava::saveBreakPoint(1);
  LogOut::removeLogFile();
  engine::files::removeUnfinished(engine::files::writablePath());
  downloads::finishUpdate();
  engine::settings::setInt("SOVER", CppCallJava::getVersionCode());
  openWindow(window);
  CppCallJava::saveBreakPoint(2);
  setSearchPaths();
  CppCallJava::saveBreakPoint(3);
  loadAccounts();
  CppCallJava::saveBreakPoint(5);
  FishData::getInstance().loadGameConfig();
  CppCallJava::saveBreakPoint(6);
  engine::stage::setLifeCycle({enterBackground, enterForeground});
  SceneMgr::getInstance().UISwitchTo(kLoginScene);
}

void setSearchPaths() {
  std::vector<std::string> folders;
  pushToSearch(folders, ResVersions::downloadFolder());
  pushToSearch(folders, "");
  // A remembered look-up could still lead to the place where a file was found under the old paths.
  engine::files::forgetLookUps();
  engine::files::setSearchPaths(std::move(folders));
}

void enterBackground() {
  if (SceneMgr::getInstance().bEnterBack()) return;
  const int code = engine::settings::getInt(kStateCode);
  // The test keeps a second call from adding twice: 3 becomes 10003 and then stays so.
  if (code < kInBackground) engine::settings::setInt(kStateCode, code + kInBackground);
  leave_marks::storeTime();
  SceneMgr::getInstance().enterBackGroud();
  // The system may end a process in the background without giving it another chance to write.
  engine::settings::flush();
}

void enterForeground() {
  const int code = engine::settings::getInt(kStateCode);
  if (code > kInBackground) engine::settings::setInt(kStateCode, code - kInBackground);
  SceneMgr::getInstance().enterForeGroud();
}

}  // namespace start_up
