// The fixture for tests that need a running screen: a plain view in the main hall's place,
// drawn from the pack.
#pragma once

#include <string>

#include "core/scene/scene_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/files.h"
#include "tests/engine/stage_test.h"
#include "tests/stage/in_source.h"
#include "ui/base_scene.h"
#include "ui/base_view.h"

class UiTest : public StageTest {
 protected:
  UiTest() {
    SceneMgr::getInstance().reset();  // its message pump ended with the stage before this one
    engine::files::setPackagedRoot(inSource("pack"));
    engine::files::setSearchPaths({"", "config", "Hall", "Fish", "Image"});
    FishData::getInstance().loadGameConfig();
    FishData::getInstance().loadFishConfig();
    showScene(kMainHall, engine::make<BaseView>());
  }

  void TearDown() override {
    StageTest::TearDown();
    SceneMgr::getInstance().reset();
  }

  void showScene(int tag, std::shared_ptr<BaseView> view) {
    SceneMgr::getInstance().UISwitchTo(tag, BaseScene::create(std::move(view)));
    stage.frames();
  }

  BaseScene& scene() { return dynamic_cast<BaseScene&>(*SceneMgr::getInstance().getCurScene()); }
  BaseView& view() { return dynamic_cast<BaseView&>(*scene().view()); }
};
