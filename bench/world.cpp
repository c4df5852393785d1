// What a full fishing room costs: 200 fish with their shadows, 100 bullets with hit tests on, 500 coins.
// Promised are at most 1 ms of our own work a frame, some hundred draw calls, and a whole frame in at most
// 1.5 times what a bare SDL renderer needs for the same quads.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <map>
#include <numbers>

#include "app/start_up.h"
#include "bench/bare_renderer.h"
#include "bench/full_sea.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "engine/clock.h"
#include "engine/display.h"
#include "engine/drawing/canvas_lists.h"
#include "engine/drawing/textures.h"
#include "engine/files.h"
#include "engine/graph/scene_graph.h"
#include "engine/name_list.h"
#include "engine/stage.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "tests/fishing/world/stand_in_room.h"
#include "tests/stage/in_source.h"
#include "tests/stage/stepped_stage.h"
#include "ui/base_scene.h"

using namespace engine;

namespace {

constexpr int kBullets = 100;

class FullRoom {
 public:
  FullRoom() {
    session().g_norFishingToComp = 1;
    files::setPackagedRoot(inSource("pack"));
    start_up::setSearchPaths();
    FishData::getInstance().loadFishConfig();
    for (const std::string& sheet : nameList("load.plist", "fishres")) pictures::addSheet(sheet);
    auto view = make<BaseView>();
    // Taken before the view is moved into the scene: the pointer is given away, while the object
    // stays where it is.
    BaseView& scene = *view;
    SceneMgr::getInstance().UISwitchTo(kFishingRoom, BaseScene::create(std::move(view)));
    stage_.frames();
    sea_.build(scene, room_);
    for (int seat = 0; seat < kSeats; ++seat) room_->sit(seat, 12);
    sea_.setCurState(FishState::normal);
    sea_.setCurFrame(1000);
    full_sea::addFish();
    addBullets();
    for (int i = 0; i < 120; ++i) step();
  }
  ~FullRoom() {
    // FishMgr outlives this object, so it is cleared while the stage still stands.
    sea_.clear();
    stage_.end();
    SceneMgr::getInstance().reset();
  }

  // One frame without its drawing.
  void step() {
    setWallClock(wallClock() + 1'000'000 / 60);
    for (const auto& bullet : sea_.fishLayer()->bullets()) {  // whatever it has hit, it flies on
      // Hidden bullets would cost no drawing and spent ones no hit tests, so without this the load
      // would fall from frame to frame.
      bullet->setVisible(true);
      bullet->setCanHurt(true);
    }
    full_sea::addCoins();
    stage::step(stage::kFrame);
    stage::release();
  }

 private:
  void addBullets() {
    for (int i = 0; i < kBullets; ++i) {
      // 100 different angles from -80 to 79, since 37 and 160 share no divisor: i = 5 gives 185 %
      // 160 - 80 = -55.
      const auto bullet = room_->getPaoByUserSeat(kBottomLeft)
                              ->firing.shotOneBulletByAngle(static_cast<float>(i * 37 % 160 - 80), {});
      bullet->setId(static_cast<std::uint8_t>(i + 1));
      bullet->setFixedPoint(BulletFlight::kNowhere);
      sea_.fishLayer()->addBullet(bullet);
    }
  }

  testing::Stage stage_;
  FishMgr& sea_ = FishMgr::getInstance();
  std::shared_ptr<StandInRoom> room_ = std::make_shared<StandInRoom>();
};

using Quads = std::vector<BareRenderer::Quad>;
// Each bare texture has this side, whatever size ours has; texture coordinates from 0 to 1 are
// scaled by it.
constexpr int kSheetSide = 1024;

// What the canvas has collected, a texture for each of ours.
Quads bareQuads(const Canvas::Lists& lists, std::map<const Texture*, int>& textures) {
  Quads quads;
  for (const Batch& batch : lists.batches) {
    // A texture seen for the first time gets the next free number, a known one keeps its own. The
    // caller keeps the map from frame to frame, so that the numbers stay in step with its
    // addTexture calls.
    const int texture =
        textures.try_emplace(batch.texture.get(), static_cast<int>(textures.size())).first->second;
    for (std::size_t i = batch.first; i < batch.first + batch.count; ++i) {
      const Corner* const corners =
          &lists.corners[i * 4];  // lower left, lower right, upper left, upper right
      // The two edges from the lower left corner give width, height and turn even for a rotated
      // quad, and its middle lies halfway between opposite corners.
      const Vec2 across = corners[1].place - corners[0].place, up = corners[2].place - corners[0].place;
      const Vec2 middle = (corners[0].place + corners[3].place) * 0.5f;
      const float width = across.length(), height = up.length();
      const auto pixels = [](float part) { return static_cast<int>(std::abs(part) * kSheetSide); };
      // A mirrored picture has falling coordinates, hence the smaller one as the start; at least 1
      // pixel keeps the source from being empty. SDL counts down from the top and turns clockwise,
      // hence the changes of sign: with a design height of 640, a middle at 100 and a height of 40
      // put the top at 640 - 100 - 20 = 520, and a quarter turn to the left becomes -90.
      quads.push_back(
          {texture,
           {pixels(std::min(corners[0].u, corners[3].u)), pixels(std::min(corners[0].v, corners[3].v)),
            std::max(1, pixels(corners[3].u - corners[0].u)),
            std::max(1, pixels(corners[3].v - corners[0].v))},
           {middle.x - width / 2, kDesign.height - middle.y - height / 2, width, height},
           -std::atan2(across.y, across.x) * 180 / std::numbers::pi});
    }
  }
  return quads;
}

void ownWork(benchmark::State& state) {
  if (!window::open("bench", 1136, 640, window::Kind::offscreen)) return state.SkipWithError("no window");
  {
    FullRoom room;
    Canvas canvas;
    for (auto _ : state) {
      room.step();
      canvas.begin();
      SceneGraph::draw(canvas);
    }
    state.counters["draw_calls"] = static_cast<double>(canvas.lists().batches.size());
    state.counters["quads"] = static_cast<double>(canvas.lists().quads());
  }
  window::close();
  pictures::forgetAll();
}

// Both draw in turn, so that whatever else the machine does slows both.
void wholeFrame(benchmark::State& state) {
  using Clock = std::chrono::steady_clock;
  const auto secondsOf = [](const auto& work) {
    const auto start = Clock::now();
    work();
    return std::chrono::duration<double>(Clock::now() - start).count();
  };
  if (!window::open("bench", 1136, 640, window::Kind::offscreen)) return state.SkipWithError("no window");
  {
    FullRoom room;
    SDL_Window* const ownWindow = SDL_GL_GetCurrentWindow();
    const SDL_GLContext ownContext = SDL_GL_GetCurrentContext();
    BareRenderer bare;
    Canvas canvas;
    std::map<const Texture*, int> textures;
    double ownSeconds = 0, bareSeconds = 0;
    for (auto _ : state) {
      // Restored outside the timing, because the bare renderer has left its own context current.
      SDL_GL_MakeCurrent(ownWindow, ownContext);
      const double seconds = secondsOf([&] {
        room.step();
        window::drawFrame();
        window::pixel(0, 0);  // waits until all is drawn
      });
      // Gathers the scene that was just drawn, untimed, so that the bare renderer gets the same
      // quads. Textures it still lacks are added before its clock starts, too.
      canvas.begin();
      SceneGraph::draw(canvas);
      const Quads quads = bareQuads(canvas.lists(), textures);
      while (bare.textures() < textures.size()) bare.addTexture(kSheetSide, kSheetSide);
      ownSeconds += seconds;
      bareSeconds += secondsOf([&] { bare.drawFrame(quads); });
      state.SetIterationTime(seconds);
    }
    state.counters["times_bare"] = ownSeconds / bareSeconds;
  }
  window::close();
  pictures::forgetAll();
}

}  // namespace

BENCHMARK(ownWork)->Unit(benchmark::kMillisecond);
BENCHMARK(wholeFrame)->Unit(benchmark::kMillisecond)->UseManualTime();
