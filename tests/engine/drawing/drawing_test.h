// The fixture for tests that look at pixels: an offscreen window, and pictures in a folder of their own.
#pragma once

#include "engine/display.h"
#include "engine/files.h"
#include "engine/picture.h"
#include "engine/sprite.h"
#include "tests/engine/drawing/png_bytes.h"
#include "tests/engine/stage_test.h"

class DrawingTest : public StageTest {
 protected:
  DrawingTest() {
    EXPECT_TRUE(engine::window::open("test", 1136, 640, engine::window::Kind::offscreen));
    engine::files::setSearchPaths({stage.folder()});
    stage.show(scene);
  }
  ~DrawingTest() override {
    engine::window::close();
    engine::pictures::forgetAll();
  }

  void write(const std::string& name, const std::string& bytes) {
    ASSERT_TRUE(engine::files::write(stage.folder() + name, bytes));
  }
  template <class T>
  std::shared_ptr<T> add(std::shared_ptr<T> node, engine::Vec2 position = {}) {
    EXPECT_TRUE(node);
    if (!node) return node;
    node->setPosition(position);
    scene->add(node);
    return node;
  }
  // The colour shown at a place of the design area.
  std::string colorAt(engine::Vec2 design) {
    return engine::window::pixel(static_cast<int>(design.x), 639 - static_cast<int>(design.y));
  }

  std::shared_ptr<engine::Layer> scene = engine::make<engine::Layer>();
};
