// Layout files, their timelines and skeletons.
#include "engine/layout.h"

#include <gmock/gmock.h>

#include <fstream>

#include "engine/files.h"
#include "engine/graph/scene_graph.h"
#include "engine/scrolling.h"
#include "engine/skeleton.h"
#include "engine/stage.h"
#include "engine/text_field.h"
#include "engine/timeline.h"
#include "tests/engine/drawing/png_bytes.h"
#include "tests/engine/stage_test.h"

using namespace engine;
using ::testing::ElementsAre;
using ::testing::SizeIs;

namespace {

// A layout root that gives a handler for the exact name "onTouch" and an empty one for any other.
// What the handlers hear goes to a static list, since the root that is shown may be a copy of the
// one that was loaded.
class Router : public LayoutRoot {
 public:
  // Shared by all objects and tests, so it has to be cleared before it is read.
  static inline std::vector<std::string> heard;
  WidgetHandler handler(Callback, const std::string& name) const override {
    if (name != "onTouch") return {};
    return [](Widget& sender, const WidgetEvent& event) {
      heard.push_back(sender.name() + " " + std::to_string(event.number));
    };
  }

 protected:
  // A fresh object of the same class for a copy. The first test below taps on a clone and still
  // expects this class to give the handlers.
  std::shared_ptr<Node> blank() const override { return std::make_shared<Router>(); }
};

}  // namespace

class Layouts : public StageTest {
 protected:
  Layouts() { files::setSearchPaths({stage.folder()}); }
  // Each call overwrites the same test.csb, so a layout that names this file as its part holds
  // itself.
  std::shared_ptr<Node> load(const std::string& text) {
    EXPECT_TRUE(files::write(files::join(stage.folder(), "test.csb"), text));
    return layouts::load("test.csb");
  }
};

TEST_F(Layouts, HoldATreeWhoseCallbacksGoToItsReader) {
  layouts::registerReader("Router", [] { return std::make_shared<Router>(); });
  // The unknown type and the bare 7 at the end of the children must not keep the rest from
  // loading.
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
  // Two characters of size 10 are each 5 wide, which makes 10.
  EXPECT_EQ(root->find<Text>("note")->size(), (Size{10, 12}));
  EXPECT_EQ(root->find<List>("rows")->count(), 2);
  EXPECT_EQ(root->find("box/missing"), nullptr);

  const auto copy = root->clone();
  stage.show(copy);
  Router::heard.clear();
  stage.tap("box/ok");
  stage.tap("box/deaf");
  // One tap gives two events, numbered 0 and 2. The name "ontouch" differs in case, so no handler
  // was given and the second tap leaves nothing.
  EXPECT_THAT(Router::heard, ElementsAre("ok 0", "ok 2"));
}

TEST_F(Layouts, ThatAreDamagedOrEmptyGiveWayToThoseOfALaterFolder) {
  const std::string newer = stage.folder() + "new/", older = stage.folder() + "old/";
  files::setSearchPaths({newer, older});
  const auto layoutOf = [](const std::string& child) {
    return R"({"children": [{"name": ")" + child + "\"}]}";
  };
  const auto put = [](const std::string& file, const std::string& text) {
    ASSERT_TRUE(files::write(file, text));
  };
  put(older + "test.csb", layoutOf("old"));
  // Loading this outer file shows that the way back to the older folder also works for a layout
  // inside another.
  put(older + "outer.csb", R"({"children": [{"type": "layout", "file": "test.csb"}]})");
  // Nothing at all, zero bytes, an object without content and a text cut short all count as
  // damaged.
  for (const std::string& damaged :
       {std::string(), std::string(500, '\0'), std::string("{}"), layoutOf("new").substr(0, 20)}) {
    put(newer + "test.csb", damaged);
    EXPECT_TRUE(layouts::exists("test.csb"));
    const auto root = layouts::load("outer.csb");
    ASSERT_TRUE(root);
    EXPECT_TRUE(root->find("old")) << damaged;
    // Once the damage is noticed, the plain search for a file also passes over the newer one.
    EXPECT_EQ(files::find("test.csb"), older + "test.csb");
  }
  put(newer + "test.csb", layoutOf("new"));
  // The newer file was passed over just before, so writing it anew must lift that.
  EXPECT_TRUE(layouts::load("outer.csb")->find("new")) << "it was mended";
  put(older + "test.csb", "");
  put(newer + "test.csb", "");
  // With both folders damaged there is nothing left to give way to.
  EXPECT_FALSE(layouts::load("test.csb"));
}

TEST_F(Layouts, ThatAreDamagedGiveNothingOrTheirRest) {
  for (const char* text : {"", "{", "[]", "7", R"({"children": )"}) EXPECT_FALSE(load(text)) << text;
  EXPECT_FALSE(layouts::load("missing.csb"));
  // Brackets nested this deep must be refused before reading them uses up the stack.
  EXPECT_FALSE(load(std::string(100000, '[')));
  const auto root =
      load(R"({"size": "wide", "children": [{"type": 3, "at": {}}, {"type": "button", "picture": 5,
      "size": [null]}, {"type": "layout", "file": "test.csb"}], "timeline": {"length": -5, "parts": {"a": 1},
      "keys": {"": {"position": [[0], 5, {}]}}, "events": [1]}})");
  ASSERT_TRUE(root);
  // Playing it and drawing a few frames takes the damaged values through the code that uses them,
  // not just through the reader. A tree without a timeline is accepted too.
  if (auto* timeline = Timeline::of(root.get())) timeline->play(true);
  stage.show(root);
  stage.frames(3);
}

TEST_F(Layouts, ThatHoldThemselvesOrLieTooDeepEndSomewhere) {
  std::string children, opening, closing;
  // Thirty references to itself at each level would grow as 30, 900, 27,000, so a limit on depth
  // alone would still take far too long.
  for (int i = 0; i < 30; ++i) children += R"({"type": "layout", "file": "test.csb"},)";
  const auto endless = load(R"({"children": [)" + children + "{}]}");
  ASSERT_TRUE(endless);
  // The references give no child, and only the empty object after them remains.
  EXPECT_EQ(endless->children().size(), 1u);
  for (int i = 0; i < 100000; ++i) {
    opening += R"({"children":[)";
    closing += "]}";
  }
  // Unlike the endless brackets above, this is a well-formed layout, so a tree must come back,
  // however much of its depth is kept.
  EXPECT_TRUE(load(opening + closing));
}

TEST_F(Layouts, GiveAnImageItsSizeUntilItIsToldToFollowItsPicture) {
  const auto white = [](int, int) -> Rgba { return {255, 255, 255, 255}; };
  ASSERT_TRUE(files::write(stage.folder() + "small.png", pngBytes(4, 3, white)));
  ASSERT_TRUE(files::write(stage.folder() + "large.png", pngBytes(9, 8, white)));
  const auto root = load(R"({"children": [{"type": "image", "picture": "small.png"},
      {"type": "image", "picture": "small.png", "size": [50, 50]}, {"type": "field", "size": [200, 30]}]})");
  auto &own = dynamic_cast<Image&>(*root->children()[0]), &given = dynamic_cast<Image&>(*root->children()[1]);
  // A picture that cannot be found is reported with false and leaves the size at 4 by 3.
  EXPECT_FALSE(own.setPicture("missing.png"));
  EXPECT_EQ(own.size(), (Size{4, 3}));
  EXPECT_TRUE(own.setPicture("large.png") && given.setPicture("large.png"));
  // This image had no size in the file, so it takes that of each new picture. The other was given
  // 50 by 50 and keeps it.
  EXPECT_EQ(own.size(), (Size{9, 8}));
  EXPECT_EQ(given.size(), (Size{50, 50}));
  // Takes effect at once, for the picture already shown.
  given.setFollowsPicture(true);
  EXPECT_EQ(given.size(), (Size{9, 8}));
  auto& field = dynamic_cast<TextField&>(*root->children()[2]);
  field.setText("typed");
  EXPECT_EQ(field.size(), (Size{200, 30})) << "as large to the finger as before";
}

TEST_F(Layouts, DrawWhatGrowsTooWideSmallerWithItsUnit) {
  // By rule a character of size 20 is 10 wide.
  const auto root =
      load(R"({"children": [{"type": "text", "name": "gold", "text": "123", "font": 20, "at": [100, 50],
      "anchor": [0, 0.5], "widest": 60, "children": [{"type": "text", "text": "K", "font": 20, "part": [1, 0.5],
      "anchor": [0, 0.5]}]}]})");
  const auto copy = root->clone();
  // The same steps run on the original and on its clone, so the greatest width must be copied with
  // the text.
  for (auto* const tree : {root.get(), copy.get()}) {
    auto& gold = *tree->find<Text>("gold");
    const Node& unit = *gold.children()[0];
    // Where the lower edge of a node lies on the design, with all scales above it applied. The
    // height is zero, so y shows how far the text has shrunk towards its middle.
    const auto seen = [&](const Node& node) { return node.toDesign().bounds({0, 0, node.size().width, 0}); };
    // Three characters are 30 wide. The height of 24 is centred on 50, so the lower edge is at 38.
    EXPECT_EQ(seen(gold), (Rect{100, 38, 30, 0})) << "as it is, while there is room";
    gold.setText("123456789012");
    // Twelve characters would be 120 wide, so 60 allows a scale of one half. The height becomes 12
    // and the lower edge 50 - 6 = 44.
    EXPECT_EQ(seen(gold), (Rect{100, 44, 60, 0}));
    // The unit hangs on the right edge, at 100 + 60, and shrinks with its parent from 10 to 5.
    EXPECT_EQ(seen(unit), (Rect{160, 44, 5, 0}));
    EXPECT_EQ(gold.size().width, 120) << "what the game measures stays";
    gold.setScale(2);  // a pulse
    // The scale set by the game multiplies the shrinking: 120 * 0.5 * 2 = 120. The limit of 60
    // holds before that scale, and scaleX() tells only the 2.
    EXPECT_EQ(seen(gold), (Rect{100, 38, 120, 0}));
    EXPECT_EQ(gold.scaleX(), 2);
    gold.setScale(1);
    gold.setText("1");
    // The shrinking ends as soon as the text fits again.
    EXPECT_EQ(seen(gold).width, 10);
  }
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
  // Frame 15 is halfway between the keys at 0 and 30, so x is 150. The opacity is marked "step"
  // and stays at 0 until its next key.
  EXPECT_NEAR(fish->position().x, 150, 0.1);
  EXPECT_EQ(fish->opacity(), 0);
  stage.seconds(1);
  EXPECT_NEAR(fish->position().x, 300, 0.1);
  EXPECT_FALSE(timeline->isPlaying());
  // An event without the value gives 0, hence "start0". Taking the list leaves it empty for the
  // next check.
  EXPECT_THAT(std::exchange(heard, {}), ElementsAre("start0", "half3", "end"));

  timeline->play(true);
  stage.seconds(2);
  // Two rounds of 60 frames: "start" at 0, 60 and 120, "half" at 15 and 75. No end is told while
  // it loops.
  EXPECT_THAT(heard, ElementsAre("start0", "half3", "start0", "half3", "start0"));
  timeline->pause();
  stage.seconds(1);
  EXPECT_THAT(std::exchange(heard, {}), SizeIs(5));
  timeline->resume();
  stage.frames(15);
  // The pause came at the start of a round, so 15 frames later "half" is due, and the start is not
  // told again.
  EXPECT_THAT(std::exchange(heard, {}), ElementsAre("half3"));
  timeline->play("open", false);
  stage.seconds(1);
  timeline->pause();  // with everything else on the screen
  // Resuming must not revive a part that had ended before the pause.
  timeline->resume();
  stage.seconds(1);
  EXPECT_THAT(heard, ElementsAre("start0", "half3", "end")) << "it has ended once";
  timeline->showFrame(60);
  // The part "open" stops at frame 30, but showFrame reaches any frame of the whole timeline, here
  // the last opacity key.
  EXPECT_EQ(fish->opacity(), 255);
  EXPECT_FALSE(timeline->play("missing", false));
}

TEST_F(Layouts, ASkeletonPlaysItsMovementsByName) {
  ASSERT_TRUE(files::write(files::join(stage.folder(), "fish.ExportJson"), R"({"children": [{"name": "tail"}],
      "timeline": {"length": 40, "parts": {"swim": [0, 20, true], "die": [20, 40]},
      "keys": {"tail": {"rotation": [[0, 0], [20, 90], [40, 0]]}}}})"));
  const auto fish = make<Skeleton>("fish"), nothing = make<Skeleton>("unknown");
  ASSERT_TRUE(fish && nothing);
  // A skeleton without a file is still an object that can be used, but it has no movement to play.
  EXPECT_FALSE(nothing->play("swim"));
  stage.show(fish);
  std::vector<std::string> heard;
  fish->onMovement([&](Skeleton& self, Skeleton::Moment moment, const std::string& name) {
    heard.push_back(name + std::to_string(static_cast<int>(moment)));
    // The skeleton leaves the stage inside its own callback. The test's pointer keeps it alive, so
    // it can be played again below.
    if (name == "die" && moment == Skeleton::Moment::ended) self.removeSelf();
  });
  EXPECT_TRUE(fish->play("die"));
  stage.seconds(0.5);
  // "die" runs from frame 20 to 40, so half a second is enough to tell its beginning and its end,
  // once each.
  EXPECT_THAT(heard, ElementsAre("die0", "die1"));
  EXPECT_TRUE(fish->play("swim"));
  stage.seconds(1);
  // "swim" is only 20 frames long but marked to repeat, so it is still playing after a second.
  EXPECT_TRUE(fish->isPlaying());
  EXPECT_EQ(fish->movement(), "swim");

  // Keeps the look it is drawn with, so the test can read what opacity and colour have come down
  // to it.
  struct Drawn : Node {
    Look look;
    void draw(Canvas&, const Look& shown) override { look = shown; }
  };
  const auto fin = std::make_shared<Drawn>(), sea = std::make_shared<Drawn>();
  const auto copy = std::dynamic_pointer_cast<Skeleton>(fish->clone());
  copy->part("tail")->add(fin);
  sea->add(copy);
  // Only the outermost node is told to pass these on. The skeleton between them must do so by
  // itself, for its parent's opacity of 51 and its own green to reach the fin.
  sea->setPassesOpacity(true);
  sea->setPassesColor(true);
  sea->setOpacity(51);
  copy->setColor({0, 255, 0});
  char canvas[1];  // never looked into
  SceneGraph::draw(*sea, {}, reinterpret_cast<Canvas&>(canvas));
  EXPECT_EQ(fin->look.opacity, 51);
  EXPECT_EQ(fin->look.color, (Color{0, 255, 0}));
}

TEST_F(Layouts, ASkeletonIsLoadedWithThePicturesThatNoSheetBrought) {
  const auto put = [&](const std::string& name, const std::string& bytes) {
    ASSERT_TRUE(files::write(files::join(stage.folder(), name), bytes));
  };
  const std::string names[] = {"body.png", "eye.png", "fin.png"};
  // The width tells which version of a file was read: 3 before loading, 4 once the files are
  // overwritten.
  const auto picture = [](int width) { return pngBytes(width, 1, [](int, int) -> Rgba { return {}; }); };
  for (const std::string& name : names) put(name, picture(3));
  put("fin.csb", R"({"children": [{"type": "sprite", "picture": "fin.png"}]})");
  // The three pictures are named in three places: by a sprite, inside a nested layout and only in
  // a key of the timeline. The missing picture and the skeleton that holds itself must not keep
  // the loading from ending.
  put("eel.ExportJson", R"({"children": [{"type": "sprite", "name": "body", "picture": "body.png"},
      {"type": "sprite", "picture": "none.png"}, {"type": "layout", "file": "fin.csb"},
      {"type": "skeleton", "file": "eel.ExportJson"}],
      "timeline": {"length": 9, "keys": {"body": {"picture": [[0, "body.png"], [5, "eye.png"]]}}}})");
  const Owner owner;
  int ends = 0;
  // Counts only the report that everything is done, which must come exactly once, and not before
  // the stage has settled.
  skeletons::load(owner, "eel.ExportJson", [&](float part) { ends += part == 1; });
  EXPECT_EQ(ends, 0);
  stage.settle();
  stage.frames();
  EXPECT_EQ(ends, 1);
  // Written past the layer: whoever read the files now would see it.
  for (const std::string& name : names) std::ofstream(files::join(stage.folder(), name)) << picture(4);
  // A width of 3 shows that the picture was already in memory, as its file now holds one of 4.
  for (const std::string& name : names) EXPECT_EQ(pictures::picture(name)->size().width, 3) << name;
  pictures::forgetAll();
}
