// What a busy frame costs: 3,000 moving fish from four sheets under 300 texts. Promised are at most 3 ms for
// our own work, without the graphics card, and at most 1.5 times what a bare SDL renderer needs for the same
// quads; below 0.3 ms for 2,000 nodes and 500 timers of which nothing changes;
// and at most 200 draw calls for a full room.
#include <SDL2/SDL.h>
#include <benchmark/benchmark.h>

#include <chrono>
#include <cmath>

#include "bench/bare_renderer.h"
#include "engine/display.h"
#include "engine/drawing/canvas.h"
#include "engine/files.h"
#include "engine/graph/scene_graph.h"
#include "engine/stage.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "tests/engine/drawing/png_bytes.h"
#include "tests/stage/stepped_stage.h"

using namespace engine;

namespace {

// 4 sheets of 750 make the 3,000 fish. bareQuads counts with the same numbers, so both sides grow
// together.
constexpr int kSheets = 4, kFishOfSheet = 750, kTexts = 300;
constexpr int kSheetSide = 256, kFish = 64;  // pixels

// A diamond in each cell of 64 pixels. In the first one (32, 10) is 0 + 22 steps from the middle
// and opaque, (10, 10) is 44 and clear.
Rgba fishPixel(int x, int y) {
  const int fromMiddle = std::abs(x % kFish - kFish / 2) + std::abs(y % kFish - kFish / 2);
  return {x, y, 200, fromMiddle < kFish / 2 ? 255 : 0};
}

std::string number(int value) {
  return "<integer>" + std::to_string(value) + "</integer>";
}

// Sixteen frames in four rows of four: frame 6 lies at x = 128, y = 64. Picture and list must both
// be written before addSheet reads them; a failure ends the program, since timings without
// pictures would mean nothing.
void writeSheet(const std::string& folder, const std::string& name) {
  std::string frames;
  for (int i = 0; i < 16; ++i)
    frames += "<key>" + name + std::to_string(i) + "</key><dict><key>x</key>" + number(i % 4 * kFish) +
              "<key>y</key>" + number(i / 4 * kFish) + "<key>width</key>" + number(kFish) +
              "<key>height</key>" + number(kFish) + "</dict>";
  const bool written = files::write(folder + name + ".png", pngBytes(kSheetSide, kSheetSide, fishPixel)) &&
                       files::write(folder + name + ".plist", "<plist><dict><key>frames</key><dict>" +
                                                                  frames + "</dict></dict></plist>");
  if (!written || !pictures::addSheet(folder + name + ".plist")) std::abort();
}

// Scattered, yet the same in each run: 30 gives 1110 % 1100 = 10 and 1590 % 600 = 390. Neither
// factor shares a divisor with its modulus, so the places repeat only after 6,600 numbers.
Vec2 spot(int i) {
  return {static_cast<float>(i * 37 % 1100), static_cast<float>(i * 53 % 600)};
}

std::shared_ptr<Node> makeSea(const std::string& folder) {
  auto scene = make<Layer>();
  for (int sheet = 0; sheet < kSheets; ++sheet) {
    const std::string name = "fish" + std::to_string(sheet) + "_";
    writeSheet(folder, name);
    auto shoal = make<Node>();
    for (int i = 0; i < kFishOfSheet; ++i) {
      auto fish = make<Sprite>(name + std::to_string(i % 16));
      // Counted across all sheets, so that no two fish start on the same spot.
      fish->setPosition(spot(sheet * kFishOfSheet + i));
      // The way back undoes the way out, so the fish stay near their spots however many frames are
      // measured.
      fish->run(act::forever(act::sequence({act::moveBy(2, {60, 20}), act::moveBy(2, {-60, -20})})));
      fish->run(act::forever(act::rotateBy(3, 360)));
      shoal->add(fish);
    }
    scene->add(shoal);
  }
  auto labels = make<Node>();
  for (int i = 0; i < kTexts; ++i) {
    // From 1000 to 3093, thus four digits throughout; bareQuads relies on that when it counts six
    // characters a label.
    auto label = make<Text>("金币 " + std::to_string(1000 + i * 7), 20);
    label->setPosition(spot(i * 11));
    labels->add(label);
  }
  scene->add(labels);
  return scene;
}

// A fishing room as full as can be, its pictures single files of 24 to 200 pixels: 200 fish of 40 kinds with
// their shadows, each kind in 5 poses, 100 bullets of 12 cannons and 500 coins in 10 turns.
std::shared_ptr<Node> makeRoom(const std::string& folder) {
  const auto file = [&](const std::string& name, int side) {
    const auto pixel = [side](int x, int y) -> Rgba {
      return {x * 255 / side, y * 255 / side, 200,
              std::abs(x - side / 2) + std::abs(y - side / 2) < side / 2 ? 255 : 0};
    };
    // Written once for each name; a name must therefore come with the same side each time.
    if (!files::exists(folder + name) && !files::write(folder + name, pngBytes(side, side, pixel)))
      std::abort();
    return folder + name;
  };
  auto scene = make<Layer>();
  const auto add = [&](int i, const std::string& picture, Vec2 place) {
    auto sprite = make<Sprite>(picture);
    sprite->setPosition(place);
    sprite->setRotation(static_cast<float>(i * 29));
    scene->add(sprite);
    return sprite;
  };
  for (int i = 0; i < 200; ++i) {
    // 7 and 40 share no divisor, so 40 fish in a row are of 40 kinds, and i / 40 is the pose: 200
    // different files. Fish 43 is kind 301 % 40 = 21 in pose 1, with a side of 44 + 84 = 128
    // pixels.
    const int kind = i * 7 % 40;
    const std::string fish =
        file("fish" + std::to_string(kind) + "_" + std::to_string(i / 40) + ".png", 44 + kind * 4);
    // Gets the same i as its fish and so the same turn, which keeps the outlines alike.
    const auto shadow = add(i, fish, spot(i) + Vec2{12, -12});
    shadow->setColor({0, 0, 0});
    shadow->setOpacity(80);
    add(i, fish, spot(i));
  }
  for (int i = 0; i < 100; ++i) add(i, file("bullet" + std::to_string(i % 12) + ".png", 30), spot(i * 3));
  for (int i = 0; i < 500; ++i) add(i, file("coin" + std::to_string(i % 10) + ".png", 24), spot(i * 5));
  return scene;
}

using Clock = std::chrono::steady_clock;

double secondsSince(Clock::time_point start) {
  return std::chrono::duration<double>(Clock::now() - start).count();
}

// The same number of quads of the same sizes, from as many textures.
std::vector<BareRenderer::Quad> bareQuads(int frame) {
  std::vector<BareRenderer::Quad> quads;
  // Texture i / 750 is the sheet, 0 to 3. The shift by frame % 60 and the turn move the quads from
  // frame to frame, as the actions do with our fish.
  for (int i = 0; i < kSheets * kFishOfSheet; ++i)
    quads.push_back({i / kFishOfSheet,
                     {i % 4 * kFish, i / 4 % 4 * kFish, kFish, kFish},
                     {spot(i).x + static_cast<float>(frame % 60), spot(i).y, kFish, kFish},
                     frame * 2.0});
  for (int i = 0; i < kTexts; ++i)
    for (int character = 0; character < 6; ++character) {  // two Chinese ones, four digits
      const int width = character < 2 ? 18 : 10, height = character < 2 ? 18 : 14;
      quads.push_back({kSheets,
                       {character * 20, 0, width, height},
                       {spot(i * 11).x + static_cast<float>(character) * 12, spot(i * 11).y,
                        static_cast<float>(width), static_cast<float>(height)}});
    }
  return quads;
}

void ownWork(benchmark::State& state, std::shared_ptr<Node> (*makeScene)(const std::string& folder)) {
  if (!window::open("bench", 1136, 640, window::Kind::offscreen)) return state.SkipWithError("no window");
  {
    testing::Stage stage;
    stage.show(makeScene(stage.folder()));
    // Two frames ahead of the loop keep work that is done once at the start out of the timing.
    stage.frames(2);
    Canvas canvas;
    for (auto _ : state) {
      stage::step(stage::kFrame);
      canvas.begin();
      SceneGraph::draw(canvas);
      stage::release();
    }
    state.counters["draw_calls"] = static_cast<double>(canvas.drawCalls());
  }
  window::close();
  pictures::forgetAll();  // their files went with the stage
}

// Both draw in turn, so that whatever else the machine does slows both.
void wholeFrame(benchmark::State& state) {
  if (!window::open("bench", 1136, 640, window::Kind::offscreen)) return state.SkipWithError("no window");
  {
    testing::Stage stage;
    // Noted now, because the bare renderer brings a context of its own and makes it current.
    SDL_Window* ownWindow = SDL_GL_GetCurrentWindow();
    const SDL_GLContext ownContext = SDL_GL_GetCurrentContext();
    stage.show(makeSea(stage.folder()));
    BareRenderer bare;
    // The order gives the numbers in bareQuads: 0 to 3 for the sheets, then 4 for the texts.
    for (int i = 0; i < kSheets; ++i) bare.addTexture(kSheetSide, kSheetSide);
    bare.addTexture(1024, 1024);
    double ownSeconds = 0, bareSeconds = 0;
    int frame = 0;
    for (auto _ : state) {
      auto start = Clock::now();
      bare.drawFrame(bareQuads(++frame));
      bareSeconds += secondsSince(start);

      // Ours has to be current again before we draw. It is switched before the clock starts and
      // thus counts for neither side.
      SDL_GL_MakeCurrent(ownWindow, ownContext);
      start = Clock::now();
      stage::step(stage::kFrame);
      window::drawFrame();
      window::pixel(0, 0);  // waits until all is drawn
      stage::release();
      const double seconds = secondsSince(start);
      ownSeconds += seconds;
      // Only our part is reported as the time; the bare one enters through times_bare. Sums of 6 s
      // and 4 s would give 1.5.
      state.SetIterationTime(seconds);
    }
    state.counters["times_bare"] = ownSeconds / bareSeconds;
  }
  window::close();
  pictures::forgetAll();  // their files went with the stage
}

void nothingChanges(benchmark::State& state) {
  testing::Stage stage;
  auto scene = make<Layer>();
  for (int i = 0; i < 2000; ++i) scene->add(make<Node>());
  // A wait of 1e6 outlasts the run, so no timer comes due; the index gives each a name of its own.
  for (int i = 0; i < 500; ++i) every(*scene, std::to_string(i), 1e6, [](double) {});
  stage.show(scene);
  Canvas canvas;
  for (auto _ : state) {
    stage::step(stage::kFrame);
    canvas.begin();
    SceneGraph::draw(canvas);
    stage::release();
  }
}

}  // namespace

BENCHMARK_CAPTURE(ownWork, sea, makeSea)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ownWork, room, makeRoom)->Unit(benchmark::kMillisecond);
BENCHMARK(wholeFrame)->Unit(benchmark::kMillisecond)->UseManualTime();
BENCHMARK(nothingChanges)->Unit(benchmark::kMillisecond);
