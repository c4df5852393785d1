/*
 * Follows a scene view from its first frame until its layout is built, covered by other layers, or
 * found missing. A small subclass writes down its callbacks in order, and the tests compare that
 * record after letting the stage run. With a loading layer the building comes some frames later;
 * without one it is done by the time the scene is shown.
 */
#include "ui/kit/scene_view.h"

#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scenes.h"
#include "engine/settings.h"
#include "tests/ui/ui_test.h"

namespace {

class Hall : public SceneView {
 public:
  // An empty loadingLayout means that no loading layer is shown.
  explicit Hall(const std::string& layout, const std::string& loadingLayout = "LoadingLayer.csb")
      : SceneView({.layout = layout,
                   .stateCode = 32,
                   .music = "bgm_gdh.ogg",
                   .loadingLayout = loadingLayout,
                   .sheets = "gamehall"}) {}

  using SceneView::showLayout;

  std::string calls;

 private:
  void reInit() override { calls += "built;"; }
  void onBackKey() override { calls += "back;"; }
};

class SceneViewTest : public UiTest {
 protected:
  SceneViewTest() {
    // The failure test is sent to this scene, so a plain one has to be registered beforehand.
    scenes::add(kLoginScene, [] { return BaseScene::create(engine::make<BaseView>()); });
  }
  ~SceneViewTest() override {
    scenes::add(kLoginScene, [] { return nullptr; });
    ResourceMgr::purgeCachedData();
  }

  std::shared_ptr<Hall> show(const std::string& layout, const std::string& loadingLayout) {
    // Construction and init are separate steps, because a base constructor cannot reach the
    // overrides of Hall.
    auto hall = std::make_shared<Hall>(layout, loadingLayout);
    hall->init();
    showScene(kGoldDiamondHall, hall);
    return hall;
  }
};

}  // namespace

TEST_F(SceneViewTest, IsBuiltOnceBehindItsLoadingLayer) {
  const auto hall = show("GoldDiamdHall.csb", "LoadingLayer.csb");
  EXPECT_EQ(hall->calls, "") << "the sheets come first";
  EXPECT_FALSE(hall->layout());
  stage.seconds(0.6);
  for (int i = 0; i < 10; ++i) stage.settle();
  stage.frames(2);
  EXPECT_EQ(hall->calls, "built;");
  EXPECT_FALSE(hall->find("LoadingBar_2")) << "the layer has gone";
  EXPECT_EQ(engine::settings::getInt("GANE_STATE_CODE"), 32);
}

TEST_F(SceneViewTest, WithoutALoadingLayerItStandsBeforeItIsDrawn) {
  const auto hall = show("GoldDiamdHall.csb", "");
  EXPECT_EQ(hall->calls, "built;");
  const size_t nodes = hall->children().size();
  // Loading again must not pile a second layout on the first, so the number of children stays the
  // same.
  hall->showLayout();  // a room that loads anew
  EXPECT_EQ(hall->children().size(), nodes);
}

TEST_F(SceneViewTest, TheBackKeyCountsWhileNothingLiesOverTheScene) {
  const auto hall = show("GoldDiamdHall.csb", "");
  // A notice, a wait and a payment's wait cover the scene in turn, and each is taken away before
  // the next, so that each has to stop the key by itself.
  hall->showNotice("text");
  stage.key(engine::Key::back);
  hall->removeAllSecondPop(false);
  scene().showait(true);
  stage.key(engine::Key::back);
  scene().showait(false);
  scene().showaitCharge(true);
  stage.key(engine::Key::back);
  scene().showaitCharge(false);
  EXPECT_EQ(hall->calls, "built;");
  stage.key(engine::Key::back);
  EXPECT_EQ(hall->calls, "built;back;");
}

TEST_F(SceneViewTest, WithoutItsLayoutThePlayerIsSentBackInsteadOfBeingLocked) {
  // The test's own pointer keeps the hall alive after the scene has changed, so its record can
  // still be read.
  const auto hall = show("NoSuchHall.csb", "");
  stage.frames();
  EXPECT_EQ(hall->calls, "");
  EXPECT_EQ(SceneMgr::getInstance().getCurSceneType(), kLoginScene);
  EXPECT_TRUE(ResourceMgr::getInstance().hasFailed());
}
