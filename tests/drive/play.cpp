/*
 * Reads a script file and lets a Script play it, which calls frame() whenever game time has to
 * pass.
 */
#include "tests/drive/play.h"

#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/display.h"
#include "engine/stage.h"
#include "tests/drive/script.h"

namespace drive {
namespace {

using namespace engine;

bool frame() {
  if (!window::pump() || stage::hasEnded()) return false;
  stage::step(stage::kFrame);
  window::drawFrame();
  stage::release();
  window::waitForFrame();
  return true;
}

}  // namespace

int play(const std::string& file) {
  std::stringstream script;
  script << std::ifstream(file).rdbuf();
  // A missing file and an empty one look the same here, as both leave the stream empty.
  if (script.str().empty()) {
    std::cerr << "no script in \"" << file << "\"\n";
    return 2;
  }
  const std::string problem = Script(frame).run(script.str());
  if (!problem.empty()) {
    std::cerr << file << ", " << problem << "\n";
    // Saved before the stage ends, while the failed moment is still there.
    window::savePicture(std::filesystem::absolute(file + ".failed.png"));
  }
  stage::end();
  frame();
  return problem.empty() ? 0 : 1;
}

}  // namespace drive
