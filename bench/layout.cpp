// Building a screen: 200 widgets from a layout whose parsed form is kept. Wanted: below 2 ms.
#include "engine/layout.h"

#include <benchmark/benchmark.h>

#include <filesystem>
#include <string>

#include "engine/files.h"
#include "tests/stage/in_source.h"

// Times the building alone: the first load, before the loop, reads and parses the file and leaves
// its parsed form for the timed ones.
static void buildLayoutOf200Widgets(benchmark::State& state) {
  using namespace engine;
  const std::string folder = std::filesystem::temp_directory_path() / "bench_layout";
  files::setWritablePath(folder + "/");
  files::setPackagedRoot(inSource("pack"));
  // The folder comes first, since bench.csb is written there and must be found by its bare name.
  files::setSearchPaths({folder, "", "Image"});
  std::string children;
  // Each row is a panel holding an image, a text and a button: 50 times 4 make the 200 widgets.
  for (int i = 0; i < 50; ++i) {
    const std::string name = std::to_string(i);
    // A comma before each row but the first keeps the JSON valid.
    children += std::string(i ? "," : "") + R"({"type": "panel", "name": "row)" + name +
                R"(", "picture": "panel.png", "size": [300, 60], "children": [
        {"type": "image", "name": "icon", "picture": "coin.png", "at": [30, 30], "scale": 0.8},
        {"type": "text", "name": "label", "text": "Row )" +
                name + R"(", "font": 18, "at": [120, 30], "color": "ffe8a3"},
        {"type": "button", "name": "ok", "picture": "button.png", "slice": true, "size": [80, 40], "at": [250, 30],
         "title": "Buy", "touch": "onTouch"}]})";
  }
  if (!files::write("bench.csb", R"({"size": [1136, 640], "children": [)" + children + "]}") ||
      !layouts::load("bench.csb"))
    return state.SkipWithError("the layout cannot be read");
  for (auto _ : state) benchmark::DoNotOptimize(layouts::load("bench.csb"));
  std::filesystem::remove_all(folder);
}
BENCHMARK(buildLayoutOf200Widgets)->Unit(benchmark::kMillisecond);
