// Everything that the layer can show, on one picture to look at: showcase.png in the folder of the test run.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/display.h"
#include "engine/files.h"
#include "engine/layout.h"
#include "engine/scrolling.h"
#include "engine/sprite.h"
#include "tests/engine/stage_test.h"
#include "tests/stage/in_source.h"

using namespace engine;

namespace {

// The same fish under different actions, with a mark where each began.
void addActions(Node& panel) {
  // Each action takes 1 second in all; "after" waits for half of it and then moves and turns
  // together.
  const std::pair<const char*, Action> actions[] = {
      {"move", act::moveBy(1, {0, 60})},
      {"curve", act::curveBy(1, {30, 20}, {-30, 40}, {0, 60})},
      {"scale", act::scaleTo(1, 0.3f)},
      {"rotate", act::rotateBy(1, 45)},
      {"turn", act::turn(1, 0, 60)},
      {"fade", act::fadeTo(1, 90)},
      {"tint", act::tintTo(1, {120, 255, 120})},
      {"back", act::backOut(act::moveBy(1, {0, 60}))},
      {"after",
       act::sequence({act::wait(0.5), act::together({act::moveBy(0.5, {0, 60}), act::rotateTo(0.5, -20)})})},
  };
  float x = 60;
  // The mark and the fish begin at the same place, and the mark stays there, so the picture shows
  // how far the action has carried the fish.
  for (const auto& [name, action] : actions) {
    auto mark = make<Lines>();
    mark->segment({x - 20, 120}, {x + 20, 120}, 1, {255, 255, 255}, 120);
    panel.add(mark);
    auto fish = make<Sprite>("fish_blue.png");
    fish->setScale(0.4f);
    fish->setPosition(x, 120);
    panel.add(fish);
    fish->run(action);
    auto label = make<Text>(name, 16);
    label->setPosition(x, 60);
    panel.add(label);
    x += 76;
  }
  auto sweep = make<Sweep>();
  sweep->setPicture("coin.png");
  // Nine columns of 76 from 60 leave x at 744, so the coin stands at 774, clear of the last fish.
  sweep->setPosition(x + 30, 200);
  panel.add(sweep);
  sweep->run(act::sweep(1, 0, 70));
}

}  // namespace

// The test opens the window itself, and closing it here also covers a failed assertion, which
// leaves the body early.
class Showcase : public StageTest {
 protected:
  ~Showcase() override { window::close(); }
};

TEST_F(Showcase, ShowsEverything) {
  files::setPackagedRoot(inSource("pack"));
  files::setSearchPaths({"", "Image", "Fish", "Hall"});
  // The window comes before the layout is loaded, and the search paths before anything that names
  // a picture.
  ASSERT_TRUE(window::open("Showcase", 1136, 640, window::Kind::offscreen));
  const auto scene = layouts::load(inSource("tests/engine/showcase.csb"));
  ASSERT_TRUE(scene);
  addActions(*scene->child("moving"));
  stage.show(scene);
  scene->find<List>("list")->jumpTo(30);
  // Longer than the actions, so the picture shows them at their ends.
  stage.seconds(2);
  stage.press("held");
  // The press comes after the last frame of the stage, so one more is drawn to have the button
  // held on the picture. It is let go after saving.
  window::drawFrame();
  EXPECT_TRUE(window::savePicture(std::filesystem::absolute("showcase.png")));
  stage.release();
}
