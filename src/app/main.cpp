// The desktop program.
//
//   fishing [--pack FOLDER] [--data FOLDER]
//
// --pack: the packaged resources. --data: where the game writes; else FISHING_DATA, else the user's own data
// folder.

#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <string>

#include "app/start_up.h"
#include "app/tables.h"
#include "engine/files.h"
#include "engine/settings.h"
#include "engine/window.h"

namespace {

std::string environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

std::string dataFolder() {
  if (const std::string own = environment("FISHING_DATA"); !own.empty()) return own;
  const std::string shared = environment("XDG_DATA_HOME");
  return (shared.empty() ? environment("HOME") + "/.local/share" : shared) + "/fishing";
}

struct Options {
  std::string pack = "pack", data = dataFolder();
};

bool read(int count, char** arguments, Options& options) {
  for (int i = 1; i < count; i += 2) {
    const std::string name = arguments[i];
    std::string* value = name == "--pack" ? &options.pack : name == "--data" ? &options.data : nullptr;
    if (!value || i + 1 == count) return false;
    *value = arguments[i + 1];
  }
  return true;
}

}  // namespace

int main(int count, char** arguments) {
  namespace files = engine::files;
  Options options;
  if (!read(count, arguments, options)) {
    std::cerr << "usage: " << arguments[0] << " [--pack FOLDER] [--data FOLDER]\n";
    return 2;
  }
  files::setPackagedRoot(std::filesystem::absolute(options.pack));
  files::setWritablePath(std::filesystem::absolute(options.data));
  if (!files::makeFolder(files::writablePath())) {
    std::cerr << "cannot write to " << files::writablePath() << "\n";
    return 1;
  }
  engine::settings::open(files::writablePath() + "settings.db");
  tables::fill();
  start_up::finishLaunching();
  const bool isShown = engine::window::kind() != engine::window::Kind::none;
  if (isShown)
    engine::window::run();
  else
    std::cerr << "there is no display to show the game on\n";
  engine::window::close();
  engine::settings::close();
  return isShown ? 0 : 1;
}
