/*
 * Shows the loading layer over a view that is also its delegate and checks which calls the layer
 * makes, and when. The delegate adds a word to a string for each call; a test sets the percentage
 * it reports, lets frames pass and compares the string. The string belongs to the fixture, so it
 * can still be read when the view has gone.
 */
#include <string>

#include "engine/widgets.h"
#include "tests/ui/ui_test.h"
#include "ui/loading_layer.h"

namespace {

// A screen that loads, and writes down what the loading layer asks of it.
class Loader : public BaseView, public LoadingDelegate {
 public:
  explicit Loader(std::string& calls) : calls_(calls) {}

  void excuTask(LoadingLayer&) override { calls_ += "task;"; }
  int onProgress(LoadingLayer&) override { return percent; }
  void compeletTask() override { calls_ += "complete;"; }
  void stopTask(LoadingLayer&) override { calls_ += "stop;"; }

  int percent = 0;

 private:
  std::string& calls_;
};

class LoadingTest : public UiTest {
 protected:
  LoadingTest() {
    const auto view = std::make_shared<Loader>(calls);
    view->init();
    showScene(kMainHall, view);
    view->showLoading(view.get(), "LoadingLayer.csb");
  }

  Loader& loader() { return dynamic_cast<Loader&>(view()); }
  template <class T>
  T* part(const char* name) {
    return scene().find<T>(name);
  }

  std::string calls;
};

}  // namespace

TEST_F(LoadingTest, DrivesTheWorkFromItsFirstFrameToExactlyAHundredPercent) {
  stage.seconds(0.6);
  EXPECT_EQ(calls, "task;");
  loader().percent = 50;
  stage.frames();
  EXPECT_EQ(part<engine::LoadingBar>("LoadingBar_2")->percentage(), 50);
  EXPECT_EQ(part<engine::Node>("fish_ant")->position(), part<engine::Node>("LoadingBar_2")->position());
  // More than a hundred is not the end: a second at 101 brings no "complete;", which comes only
  // with exactly 100.
  loader().percent = 101;
  stage.seconds(1);
  EXPECT_EQ(calls, "task;");
  loader().percent = 100;
  stage.frames();
  EXPECT_EQ(calls, "task;complete;stop;");
  EXPECT_EQ(part<engine::Node>("LoadingBar_2"), nullptr);
}

TEST_F(LoadingTest, StaysForHalfASecondEvenWhenAllIsThere) {
  loader().percent = 100;
  stage.seconds(0.45);
  EXPECT_EQ(calls, "task;");
  // 0.45 s and 0.1 s make 0.55 s, so the end falls around the half second although the work
  // reported 100 from the start.
  stage.seconds(0.1);
  EXPECT_EQ(calls, "task;complete;stop;");
}

TEST_F(LoadingTest, ASceneLeftWhileItLoadsStopsTheWorkAndEnds) {
  stage.frames(3);
  // This handle doesn't keep the view alive, so it expires only if nothing else still holds the
  // view.
  const auto left = loader().life();
  showScene(kMainHall, engine::make<BaseView>());
  stage.frames();
  EXPECT_EQ(calls, "task;stop;");
  EXPECT_TRUE(left.expired());
}

TEST_F(LoadingTest, WorkThatFailsMayTakeTheLayerOff) {
  stage.seconds(0.6);
  view().removeLoading();
  loader().percent = 100;
  stage.frames();
  EXPECT_EQ(calls, "task;stop;");
}
