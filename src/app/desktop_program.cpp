/*
 * Turns command line and environment into folders and a window, and brings the game up and down
 * around them. read fills the options; begin prepares files, settings, window and tables in this
 * order and then launches; end closes and stores when the game is over. A false from read or begin
 * means that the reason already stands on the error output.
 */
#include "app/desktop_program.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "app/start_up.h"
#include "app/tables.h"
#include "core/host/desktop_bridge.h"
#include "core/host/leave_marks.h"
#include "core/player/user_data.h"
#include "engine/files.h"
#include "engine/settings.h"

namespace desktop {
namespace {

// An unset variable and an empty one are the same to the callers.
std::string environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

// Services and containers may run without the variable.
std::string homeFolder() {
  if (const std::string home = environment("HOME"); !home.empty()) return home;
  const passwd* const user = getpwuid(getuid());
  return user ? user->pw_dir : "";
}

// FISHING_DATA is taken as it is, the others get a subfolder: with only HOME=/root it is
// /root/.local/share/fishing.
std::string dataFolder() {
  if (const std::string own = environment("FISHING_DATA"); !own.empty()) return own;
  const std::string shared = environment("XDG_DATA_HOME");
  return (shared.empty() ? homeFolder() + "/.local/share" : shared) + "/fishing";
}

bool fail(const std::string& problem) {
  std::cerr << problem << "\n";
  return false;
}

bool openWindow(engine::window::Kind kind) {
  const auto open = [](engine::window::Kind wanted) {
    return engine::window::open("Fishing", static_cast<int>(engine::kDesign.width),
                                static_cast<int>(engine::kDesign.height), wanted);
  };
  if (open(kind)) return true;
  // Unseen play replaces only a wanted screen; if offscreen itself has failed, there is nothing
  // left to try.
  if (kind != engine::window::Kind::screen || !open(engine::window::Kind::offscreen)) return false;
  std::cerr << "there is no display: the game runs unseen (--script FILE plays it and saves pictures)\n";
  return true;
}

}  // namespace

bool read(int count, char** arguments, Options& options) {
  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    std::string* value = name == "--pack"     ? &options.pack
                         : name == "--data"   ? &options.data
                         : name == "--script" ? &options.script
                                              : nullptr;
    // An unknown name has no value pointer and ends in the usage, as does a known one in last
    // place, where ++i reaches count.
    if (name == "--offscreen") {
      options.window = engine::window::Kind::offscreen;
    } else if (!value || ++i == count) {
      return fail("usage: " + std::string(arguments[0]) +
                  " [--pack FOLDER] [--data FOLDER] [--offscreen] [--script FILE]");
    } else {
      *value = arguments[i];
    }
  }
  return true;
}

bool begin(const Options& options) {
  namespace files = engine::files;
  files::setPackagedRoot(std::filesystem::absolute(options.pack));
  files::setWritablePath(std::filesystem::absolute(options.data.empty() ? dataFolder() : options.data));
  // The settings file lies in this folder, so the folder has to exist first.
  if (!files::makeFolder(files::writablePath())) return fail("cannot write to " + files::writablePath());
  engine::settings::open(files::writablePath() + "settings.db");
  if (!openWindow(options.window)) return fail("there is nothing to draw on");
  tables::fill();
  start_up::finishLaunching();
  return true;
}

void end(char** arguments) {
  engine::window::close();
  leave_marks::storeEnd();  // whoever closes the window ends the game, too
  UserData::getInstance().writeUnsaved();
  // Closed after the marks and the unsaved data are dealt with; a restart comes last, when nothing
  // is open any more.
  engine::settings::close();
  if (arguments) DesktopBridge::restartIfWanted(arguments);
}

}  // namespace desktop
