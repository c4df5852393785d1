// Shows the sea, in a window or by a script of taps (tests/drive/script.h). A tap on "board" opens the
// buttons for everything that can happen in it.
// usage: sea [--seat 0…3] and the options of the game
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <string_view>
#include <vector>

#include "app/desktop_program.h"
#include "engine/display.h"
#include "engine/files.h"
#include "engine/settings.h"
#include "tests/drive/play.h"
#include "tests/sea/sea_program.h"

namespace {

// Takes the seat out of the arguments.
int takeSeat(std::vector<char*>& arguments) {
  for (std::size_t i = 1; i + 1 < arguments.size(); ++i) {
    if (std::string_view(arguments[i]) != "--seat") continue;
    const int seat = std::atoi(arguments[i + 1]);
    arguments.erase(arguments.begin() + static_cast<std::ptrdiff_t>(i),
                    arguments.begin() + static_cast<std::ptrdiff_t>(i) + 2);
    return seat;
  }
  return 0;
}

bool openWindow(engine::window::Kind kind) {
  const auto width = static_cast<int>(engine::kDesign.width),
             height = static_cast<int>(engine::kDesign.height);
  return engine::window::open("The sea", width, height, kind) ||
         engine::window::open("The sea", width, height, engine::window::Kind::offscreen);
}

}  // namespace

int main(int count, char** given) {
  std::vector<char*> arguments(given, given + count);
  const int seat = takeSeat(arguments);
  desktop::Options options;
  if (!desktop::read(static_cast<int>(arguments.size()), arguments.data(), options)) return 2;
  if (options.data.empty()) options.data = std::filesystem::temp_directory_path() / "sea";
  engine::files::setPackagedRoot(std::filesystem::absolute(options.pack));
  engine::files::setWritablePath(std::filesystem::absolute(options.data));
  engine::settings::openInMemory();
  if (!openWindow(options.window)) return 1;
  const SeaProgram program;
  SeaProgram::enter(seat);
  int result = 0;
  if (options.script.empty())
    engine::window::run();
  else
    result = drive::play(options.script);
  engine::window::close();
  for (const std::string& name : program.missing()) std::cerr << "missing: " << name << "\n";
  return result;
}
