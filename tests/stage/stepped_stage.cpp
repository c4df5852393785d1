/*
 * Runs the game one frame at a time for a test and turns names of nodes into places that a finger
 * can reach. A call by name goes through findTarget, which gives a reachable point or the reason
 * why there is none, and that reason ends in fail. Touches by place go straight to the engine. The
 * report and the companion are shared by all stages, while the folder, the fingers and the frame
 * count belong to one.
 */
#include "tests/stage/stepped_stage.h"

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <stdexcept>
#include <vector>

#include "engine/clock.h"
#include "engine/display.h"
#include "engine/files.h"
#include "engine/graph/scene_graph.h"
#include "engine/graph/touch_places.h"
#include "engine/post.h"
#include "engine/settings.h"
#include "engine/sound.h"
#include "engine/stage.h"
#include "tests/stage/noting_host.h"

namespace engine::testing {
namespace {

constexpr int64_t kFirstDay = 1710504000000000;  // 2024-03-15 12:00 UTC, in microseconds
constexpr size_t kNamesShown = 30;

std::function<void(const std::string&)> reportProblem;
std::function<void(double)> companion;

bool fail(const std::string& problem) {
  if (!reportProblem) throw std::runtime_error(problem);
  reportProblem(problem);
  return false;
}

std::vector<Node*> descendants(const Node& root) {
  std::vector<Node*> all;
  for (const auto& child : root.children()) all.push_back(child.get());
  // The list serves as its own queue, so nodes come level by level, which gives findAll its order.
  // The loop counts by index because push_back may move the elements and would invalidate an
  // iterator.
  for (size_t i = 0; i < all.size(); ++i)
    for (const auto& child : all[i]->children()) all.push_back(child.get());
  return all;
}

// Everything that the path may mean, nearest first.
std::vector<Node*> findAll(const Node& scene, const std::string& path) {
  const size_t slash = path.rfind('/');
  const std::string name = slash == std::string::npos ? path : path.substr(slash + 1);
  std::vector<Node*> found;
  for (Node* node : descendants(scene)) {
    if (node->name() != name) continue;
    bool isBelow = slash == std::string::npos;
    // Any ancestor will do, not just the parent: "window/ok" finds an "ok" at any depth below a
    // "window". The front part is resolved by the same function, so "a/b/c" needs a "b" above "c"
    // and an "a" above that "b".
    if (!isBelow)
      for (const Node* above : findAll(scene, path.substr(0, slash)))
        for (const Node* parent = node->parent(); parent && !isBelow; parent = parent->parent())
          isBelow = parent == above;
    if (isBelow) found.push_back(node);
  }
  return found;
}

std::string shownNames(const Node& scene) {
  std::string names;
  size_t count = 0;
  for (const Node* node : descendants(scene)) {
    if (node->name().empty() || !node->isShown()) continue;
    if (++count > kNamesShown) return names + ", …";
    names += (names.empty() ? "" : ", ") + node->name();
  }
  return names;
}

std::string quoted(const std::string& name) {
  return "\"" + name + "\"";
}

std::string hiddenBy(const Node& node) {
  // Meant for a node that is not shown: the walk up counts on meeting an invisible one before it
  // runs past the root. A visible "ok" in an invisible "window" yields: as is "window" above it.
  const Node* hidden = &node;
  while (hidden->isVisible()) hidden = hidden->parent();
  return hidden == &node ? "" : ", as is " + quoted(hidden->name()) + " above it";
}

// A place on the node that is on the screen and not clipped: the centre if possible.
bool findPlace(const Node& node, Vec2& place) {
  const Rect screen{0, 0, kDesign.width, kDesign.height};
  const Transform toDesign = node.toDesign();
  // Tries 25 points, given as shares of the node's size: for 100 by 40 the first is (50, 20), then
  // (30, 20). On failure place keeps the last point tried.
  for (const float y : {0.5f, 0.3f, 0.7f, 0.1f, 0.9f})
    for (const float x : {0.5f, 0.3f, 0.7f, 0.1f, 0.9f}) {
      place = toDesign({x * node.size().width, y * node.size().height});
      if (screen.contains(place) && !TouchPlaces::isClipped(node, place)) return true;
    }
  return false;
}

Target look(Node& node, const std::string& name) {
  Target target{&node, {}, {}};
  if (!node.isShown())
    target.problem = quoted(name) + " is hidden" + hiddenBy(node);
  else if (!findPlace(node, target.place))
    target.problem = quoted(name) + " is out of sight: outside the screen or clipped";
  else if (isBlocked(node))
    target.problem = quoted(name) + " lies under a modal window";
  return target;
}

std::string makeFolder() {
  std::string pattern = (std::filesystem::temp_directory_path() / "stage-XXXXXX").string();
  if (!mkdtemp(pattern.data())) throw std::runtime_error("no folder for temporary files: " + pattern);
  return pattern + "/";
}

}  // namespace

Target findTarget(const std::string& name) {
  const auto scene = stage::scene();
  if (!scene) return {nullptr, {}, "no scene runs in which " + quoted(name) + " could be"};
  // The first candidate that fails is kept, so the problem told is that of the nearest one, but a
  // reachable one further down still wins.
  Target first;
  for (Node* node : findAll(*scene, name)) {
    Target target = look(*node, name);
    if (target.problem.empty()) return target;
    if (!first.node) first = std::move(target);
  }
  if (!first.node) first.problem = "there is no " + quoted(name) + "; shown are " + shownNames(*scene);
  return first;
}

void setReport(std::function<void(const std::string& problem)> report) {
  reportProblem = std::move(report);
}

void setCompanion(std::function<void(double seconds)> hears) {
  companion = std::move(hears);
}

Stage::Stage() : folder_(makeFolder()) {
  stage::reset();
  SceneGraph::watch(true);
  files::setWritablePath(folder_);
  settings::openInMemory();
  sound::useSilentDevice();
  setHost(std::make_unique<NotingHost>());
  setWallClock(kFirstDay);
}

// Does not go through fail, because an exception that leaves a destructor ends the program.
Stage::~Stage() {
  if (finished_) return;
  const std::string alive = finish();
  if (alive.empty()) return;
  const std::string problem = "still alive after the end of their scene: " + alive;
  if (reportProblem)
    reportProblem(problem);
  else
    std::cerr << problem << std::endl;
}

void Stage::end() {
  finishBackgroundWork();
  stage::reset();
}

std::string Stage::finish() {
  finished_ = true;
  end();
  std::string alive = SceneGraph::alive();
  SceneGraph::watch(false);
  setWallClock(-1);
  std::error_code ignored;
  std::filesystem::remove_all(folder_, ignored);
  return alive;
}

void Stage::show(std::shared_ptr<Node> scene) {
  stage::replaceScene(std::move(scene));
  frames();
}

void Stage::frames(int count) {
  for (int i = 0; i < count; ++i) {
    // 1000000 / 60 is no whole number, so each step is the difference of two totals rounded down:
    // 16666, 16667, 16667, and exactly 1000000 after 60 frames. It is added to the current clock,
    // so a time that a test has set is kept.
    const int64_t before = frames_ * 1000000 / 60;
    setWallClock(wallClock() + ++frames_ * 1000000 / 60 - before);
    stage::step(stage::kFrame);
    if (window::kind() != window::Kind::none) window::drawFrame();
    stage::release();
    if (companion) companion(stage::kFrame);
  }
}

void Stage::seconds(double seconds) {
  // Rounds because the quotient may fall just below a whole number: 0.25 s are 15 frames, and
  // cutting off could make them 14.
  frames(static_cast<int>(std::lround(seconds / stage::kFrame)));
}

void Stage::settle() {
  finishBackgroundWork();
  frames();
}

void Stage::tap(Vec2 place) {
  press(place);
  frames();
  release();
  frames();
}

bool Stage::tapWidget(const std::string& name) {
  const Target target = findTarget(name);
  if (!target.problem.empty()) return fail(target.problem);
  tap(target.place);
  return true;
}

void Stage::press(Vec2 place, int finger) {
  fingers_[finger] = place;
  touchBegan(finger, place);
}

bool Stage::pressWidget(const std::string& name, int finger) {
  const Target target = findTarget(name);
  if (!target.problem.empty()) return fail(target.problem);
  press(target.place, finger);
  return true;
}

void Stage::drag(Vec2 to, int finger, int moves) {
  const Vec2 from = fingers_[finger];
  // Each place is computed from the start, so rounding does not add up: from 0 to 100 in 5 moves
  // gives 20, 40, 60, 80, 100. The last one stays in fingers_, where release finds it.
  for (int move = 1; move <= moves; ++move) {
    fingers_[finger] = from + (to - from) * (static_cast<float>(move) / static_cast<float>(moves));
    touchMoved(finger, fingers_[finger]);
    frames();
  }
}

void Stage::release(int finger) {
  touchEnded(finger, fingers_[finger]);
}

void Stage::key(Key key) {
  keyPressed(key);
  keyReleased(key);
}

void Stage::type(const std::string& utf8) {
  textTyped(utf8);
}

}  // namespace engine::testing
