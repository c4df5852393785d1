/*
 * Holds the running scene and those it covers, and leads each frame. Scenes do not change when
 * asked for: replace, push and pop merge into one request, which the end of a step carries out by
 * leaving the old scene, releasing what is parked and entering the next. A step moves the timers'
 * clock first, then runs actions, frame functions, timers and posted work. Ending only sets a
 * flag; release then takes the stage down, and further scenes are refused until reset.
 */
#include "engine/stage.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/graph/loop.h"
#include "engine/graph/scene_graph.h"
#include "engine/lasting.h"
#include "engine/post.h"

namespace engine {
namespace {

// What was asked for since the last change of scenes.
struct Request {
  std::shared_ptr<Node> scene;
  bool replaces = false;  // everything there is; else the scene comes over the running one
  bool pops = false;      // the running one first
};

struct Stage {
  std::shared_ptr<Node> running;
  std::vector<std::shared_ptr<Node>> covered;
  Request request;
  stage::LifeCycle lifeCycle;
  uint64_t frame = 0;
  int inputs = 0;
  bool isStepping = false, isInBackground = false, isEnding = false, hasEnded = false;
  bool isNextOrdinary = false;  // the next step is an ordinary one, however long it took
};

Stage& all() {
  return lasting<Stage>();
}

bool isOnStage(const std::shared_ptr<Node>& scene) {
  const auto& covered = all().covered;
  return scene == all().running || std::find(covered.begin(), covered.end(), scene) != covered.end();
}

// A scene still on stage is spared, so callers take it off the stage before they discard it.
void discard(std::shared_ptr<Node> scene) {
  if (!scene || isOnStage(scene)) return;
  SceneGraph::stop(*scene);
  SceneGraph::park(std::move(scene));
}

void discardAll() {
  const auto covered = std::exchange(all().covered, {});
  discard(std::exchange(all().running, nullptr));
  for (const auto& scene : covered) discard(scene);
}

void leaveRunning() {
  if (all().running) SceneGraph::leave(*all().running);
}

// The old scene has left; the next one takes its place and is not entered yet.
void exchange(Request request) {
  Stage& stage = all();
  if (request.replaces) {
    discardAll();
  } else if (request.pops) {
    discard(std::exchange(stage.running, nullptr));
  } else if (stage.running) {
    stage.covered.push_back(std::move(stage.running));
  }
  stage.running = std::move(request.scene);
  // After a pop without a new scene, the topmost covered one returns.
  if (stage.running || stage.covered.empty()) return;
  stage.running = std::move(stage.covered.back());
  stage.covered.pop_back();
}

void changeScene() {
  Stage& stage = all();
  Request request = std::exchange(stage.request, {});
  if (stage.isEnding || !(request.scene || request.pops)) return discard(std::move(request.scene));
  // Popping the last scene ends the stage; the scene stays until release.
  if (!request.scene && stage.covered.empty()) return stage::end();

  leaveRunning();
  exchange(std::move(request));
  SceneGraph::releaseParked();
  // Further replacements are settled before anything enters, so a scene skipped this way runs no
  // enter hooks. A push or pop asked for here waits for the next step.
  while (stage.request.replaces) {  // asked for by an exit hook or a destructor
    exchange(std::exchange(stage.request, {}));
    SceneGraph::releaseParked();
  }
  stage.isNextOrdinary = true;
  // A scene may replace itself; discard has stopped it then, and it must hear events again.
  SceneGraph::welcome(*stage.running);
  SceneGraph::enter(*stage.running);
}

void leaveForGood() {
  Stage& stage = all();
  stage.isEnding = false;
  stage.hasEnded = true;  // from here on no scene is accepted
  leaveRunning();
  discardAll();
  discard(std::exchange(stage.request, {}).scene);
  SceneGraph::releaseParked();
}

double usableStep(double seconds) {
  // The flag is read first, so it is used up whatever the time is. Written as !(seconds > 0), the
  // test also catches not-a-number.
  const bool isOrdinary = std::exchange(all().isNextOrdinary, false) || !(seconds > 0);
  return isOrdinary ? stage::kFrame : std::min(seconds, stage::kLongestFrame);
}

}  // namespace

namespace stage {

void replaceScene(std::shared_ptr<Node> scene) {
  if (!scene || scene->parent() || all().hasEnded) return;
  const Request before = std::exchange(all().request, {scene, true});
  // The same scene asked for twice is still wanted and must not be stopped.
  if (before.scene != scene) discard(before.scene);
}

void pushScene(std::shared_ptr<Node> scene) {
  if (!scene || scene->parent() || all().hasEnded || isOnStage(scene)) return;
  Request& request = all().request;
  if (request.scene == scene) return;
  // A waiting replacement wins and the pushed scene is dropped; else it takes the place of one
  // pushed earlier in the frame. After a pop it comes instead of the running scene.
  discard(request.replaces ? scene : std::exchange(request.scene, scene));
}

// A scene pushed in the same frame is taken back; else the running one goes.
void popScene() {
  Request& request = all().request;
  if (request.replaces || all().hasEnded) return;
  if (request.scene)
    discard(std::exchange(request.scene, nullptr));
  else
    request.pops = true;
}

std::shared_ptr<Node> scene() {
  return all().running;
}

void end() {
  if (!all().hasEnded) all().isEnding = true;
}

bool hasEnded() {
  return all().hasEnded;
}

void enterBackground() {
  if (all().hasEnded || std::exchange(all().isInBackground, true)) return;
  loop::cancelAllTouches();
  if (all().lifeCycle.background) all().lifeCycle.background();
}

void enterForeground() {
  if (all().hasEnded || !std::exchange(all().isInBackground, false)) return;
  // The time spent away does not count in the next step.
  all().isNextOrdinary = true;
  if (all().lifeCycle.foreground) all().lifeCycle.foreground();
}

bool isInBackground() {
  return all().isInBackground;
}

void setLifeCycle(LifeCycle f) {
  all().lifeCycle = std::move(f);
}

void step(double seconds) {
  Stage& stage = all();
  if (stage.hasEnded || stage.isInBackground || stage.isStepping) return;
  const double time = usableStep(seconds);
  stage.isStepping = true;
  ++stage.frame;
  loop::advanceTimers(time);
  loop::runActions(time);
  loop::runFrameFunctions(time);
  loop::runTimers();
  runPosted();
  // Comes last, so the actions and timers of this frame still run with the old scene.
  changeScene();
  stage.isStepping = false;
}

void release() {
  SceneGraph::releaseParked();
  if (all().isEnding) leaveForGood();
}

void reset() {
  leaveForGood();
  forgetPosted();
  loop::forgetTouches();
  loop::forgetKeys();
  loop::forgetFrameFunctions();
  loop::forgetTimers();
  loop::forgetEvents();
  loop::forgetActions();
  SceneGraph::releaseParked();
  // The count goes on across a reset, so frame numbers do not go back.
  const uint64_t frame = all().frame;
  all() = {};
  all().frame = frame;
}

}  // namespace stage

uint64_t loop::frame() {
  // After step 41, a touch belongs to 42, the step that follows it; a timer it starts first counts
  // in 43.
  const Stage& stage = all();
  return stage.frame + (stage.inputs > 0 && !stage.isStepping ? 1 : 0);
}

loop::Input::Input() {
  ++all().inputs;
}

loop::Input::~Input() {
  --all().inputs;
}

}  // namespace engine
