// From the launch of the program to the main hall, at the pace of a player's screen: update step,
// registration, login and loading. Wanted: below 2 s.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "app/start_up.h"
#include "engine/display.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "tests/hall/whole_game.h"
#include "tests/stage/stepped_stage.h"

static void fromStartToHall(benchmark::State& state) {
  namespace fs = std::filesystem;
  const fs::path folder = fs::temp_directory_path() / "bench_start";
  fs::remove_all(folder);
  fs::create_directories(folder / "data");
  engine::files::setWritablePath(folder / "data");
  engine::settings::openInMemory();
  {
    WholeGame game(folder.string() + "/");
    engine::window::open("Fishing", 1136, 640, engine::window::Kind::offscreen);
    for (auto _ : state) {
      start_up::finishLaunching(engine::window::Kind::offscreen);
      while (!engine::testing::findTarget("Image_quick_start").problem.empty()) {
        engine::stage::step(engine::stage::kFrame);
        engine::window::drawFrame();
        engine::stage::release();
        engine::window::waitForFrame();
      }
    }
    engine::stage::end();
    engine::stage::step(engine::stage::kFrame);
    engine::stage::release();
  }
  engine::window::close();
  fs::remove_all(folder);
}
BENCHMARK(fromStartToHall)->Unit(benchmark::kMillisecond)->Iterations(1)->UseRealTime();
