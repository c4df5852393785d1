// Plays the game from a script of taps (script.h), in its window or without one, at the pace of a player.
#include <fstream>
#include <iostream>
#include <sstream>

#include "app/desktop_program.h"
#include "engine/display.h"
#include "engine/graph/scene_graph.h"
#include "engine/stage.h"
#include "tests/drive/script.h"

namespace {

bool frame() {
  using namespace engine;
  if (!window::pump() || stage::hasEnded()) return false;
  stage::step(stage::kFrame);
  window::drawFrame();
  stage::release();
  window::waitForFrame();
  return true;
}

}  // namespace

int main(int count, char** arguments) {
  desktop::Options options;
  if (!desktop::read(count, arguments, options)) return 2;
  std::stringstream script;
  script << std::ifstream(options.script).rdbuf();
  if (script.str().empty()) {
    std::cerr << "no script in \"" << options.script << "\"\n";
    return 2;
  }
  if (!desktop::begin(options)) return 1;
  const std::string problem = drive::Script(frame).run(script.str());
  if (!problem.empty()) {
    std::cerr << options.script << ", " << problem << "\n";
    engine::window::savePicture(options.script + ".failed.png");
  }
  engine::stage::end();
  frame();
  desktop::end();
  return problem.empty() ? 0 : 1;
}
