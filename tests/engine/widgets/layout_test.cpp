// Layout files, their timelines and skeletons.
#include "engine/layout.h"

#include <gmock/gmock.h>

#include "engine/files.h"
#include "engine/scrolling.h"
#include "engine/skeleton.h"
#include "engine/stage.h"
#include "engine/timeline.h"
#include "tests/engine/stage_test.h"

using namespace engine;
using ::testing::ElementsAre;

namespace {

class Router : public LayoutRoot {
 public:
  static inline std::vector<std::string> heard;
  WidgetHandler handler(Callback, const std::string& name) const override {
    if (name != "onTouch") return {};
    return [](Widget& sender, const WidgetEvent& event) {
      heard.push_back(sender.name() + " " + std::to_string(event.number));
    };
  }

 protected:
  std::shared_ptr<Node> blank() const override { return std::make_shared<Router>(); }
};

}  // namespace

class Layouts : public StageTest {
 protected:
  Layouts() { files::setSearchPaths({stage.folder()}); }
  std::shared_ptr<Node> load(const std::string& text) {
    EXPECT_TRUE(files::write(files::join(stage.folder(), "test.csb"), text));
    return layouts::load("test.csb");
  }
};

TEST_F(Layouts, HoldATreeWhoseCallbacksGoToItsReader) {
  layouts::registerReader("Router", [] { return std::make_shared<Router>(); });
  const auto root = load(R"({"size": [300, 200], "reader": "Router", "children": [
      {"type": "panel", "name": "box", "at": [10, 10], "size": [100, 100], "opacity": 100, "children": [
        {"type": "button", "name": "ok", "at": [50, 50], "size": [40, 20], "touch": "onTouch"},
        {"type": "button", "name": "deaf", "at": [50, 20], "size": [40, 20], "touch": "ontouch"}]},
      {"type": "text", "name": "note", "text": "hi", "font": 10},
      {"type": "list", "name": "rows", "size": [100, 50], "children": [
        {"type": "panel", "size": [100, 40]}, {"type": "panel", "size": [100, 40]}]},
      {"type": "whale"}, 7]})");
  ASSERT_TRUE(root);
  EXPECT_EQ(root->size(), (Size{300, 200}));
  EXPECT_EQ(root->find("box/ok")->position(), (Vec2{50, 50}));
  EXPECT_EQ(root->find<Text>("note")->size(), (Size{10, 12}));
  EXPECT_EQ(root->find<List>("rows")->count(), 2);
  EXPECT_EQ(root->find("box/missing"), nullptr);

  const auto copy = root->clone();
  stage.show(copy);
  Router::heard.clear();
  stage.tap("box/ok");
  stage.tap("box/deaf");
  EXPECT_THAT(Router::heard, ElementsAre("ok 0", "ok 2"));
}

TEST_F(Layouts, ThatAreDamagedGiveNothingOrTheirRest) {
  for (const char* text : {"", "{", "[]", "7", R"({"children": )"}) EXPECT_FALSE(load(text)) << text;
  EXPECT_FALSE(layouts::load("missing.csb"));
  EXPECT_FALSE(load(std::string(100000, '[')));
  const auto root =
      load(R"({"size": "wide", "children": [{"type": 3, "at": {}}, {"type": "button", "picture": 5,
      "size": [null]}, {"type": "layout", "file": "test.csb"}], "timeline": {"length": -5, "parts": {"a": 1},
      "keys": {"": {"position": [[0], 5, {}]}}, "events": [1]}})");
  ASSERT_TRUE(root) << "one that holds itself ends too";
  if (auto* timeline = Timeline::of(root.get())) timeline->play(true);
  stage.show(root);
  stage.frames(3);
}

TEST_F(Layouts, PlayTheirTimelines) {
  const auto root =
      load(R"({"children": [{"name": "fish"}], "timeline": {"length": 60, "parts": {"open": [0, 30]},
      "keys": {"fish": {"position": [[0, [0, 0]], [30, [300, 30]], [60, [0, 0]]], "opacity": [[0, 0, "step"], [60, 255]]}},
      "events": [{"frame": 0, "name": "start"}, {"frame": 15, "name": "half", "values": {"hp": 3}}]}})");
  stage.show(root);
  Node* fish = root->child("fish");
  Timeline* timeline = Timeline::of(root.get());
  ASSERT_TRUE(fish && timeline);
  std::vector<std::string> heard;
  timeline->onFrameEvent(
      [&](const FrameEvent& event) { heard.push_back(event.name + std::to_string(event.value("hp"))); });
  timeline->onEnd([&] { heard.push_back("end"); });
  EXPECT_TRUE(timeline->play("open", false));
  stage.frames(15);
  EXPECT_NEAR(fish->position().x, 150, 0.1);
  EXPECT_EQ(fish->opacity(), 0);
  stage.seconds(1);
  EXPECT_NEAR(fish->position().x, 300, 0.1);
  EXPECT_FALSE(timeline->isPlaying());
  EXPECT_THAT(std::exchange(heard, {}), ElementsAre("start0", "half3", "end"));

  timeline->play(true);
  stage.seconds(2);
  EXPECT_THAT(heard, ElementsAre("start0", "half3", "start0", "half3", "start0"));
  timeline->showFrame(60);
  EXPECT_EQ(fish->opacity(), 255);
  EXPECT_FALSE(timeline->play("missing", false));
}

TEST_F(Layouts, ASkeletonPlaysItsMovementsByName) {
  ASSERT_TRUE(files::write(files::join(stage.folder(), "fish.ExportJson"), R"({"children": [{"name": "tail"}],
      "timeline": {"length": 40, "parts": {"swim": [0, 20, true], "die": [20, 40]},
      "keys": {"tail": {"rotation": [[0, 0], [20, 90], [40, 0]]}}}})"));
  const auto fish = make<Skeleton>("fish"), nothing = make<Skeleton>("unknown");
  ASSERT_TRUE(fish && nothing);
  EXPECT_FALSE(nothing->play("swim"));
  stage.show(fish);
  std::vector<std::string> heard;
  fish->onMovement([&](Skeleton& self, Skeleton::Moment moment, const std::string& name) {
    heard.push_back(name + std::to_string(static_cast<int>(moment)));
    if (name == "die" && moment == Skeleton::Moment::ended) self.removeSelf();
  });
  EXPECT_TRUE(fish->play(1));
  stage.seconds(0.5);
  EXPECT_THAT(heard, ElementsAre("die0", "die1"));
  EXPECT_TRUE(fish->play("swim"));
  stage.seconds(1);
  EXPECT_TRUE(fish->isPlaying());
  EXPECT_EQ(fish->movement(), "swim");
}
