/*
 * Checks the two layers that block the screen while an answer is awaited: the one for requests and
 * the one for payments. The tests let time pass on the stage and look just before and just after
 * each limit. A request's wait is seen after 1.5 seconds and gives up a minute later, at about
 * 61.5, by going to the login scene. A payment's wait counts down from 90 and ends with a notice.
 */
#include "core/scene/waits.h"

#include "engine/clock.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "tests/ui/ui_test.h"

namespace {

class WaitsTest : public UiTest {
 protected:
  // The layer is there from the start, so finding it is not enough: its opacity and its box tell
  // whether the player sees it.
  bool isWaitSeen() {
    const auto* layer = scene().find("waitLayer");
    return layer && layer->opacity() > 0 && layer->children().front()->isVisible();
  }
};

}  // namespace

TEST_F(WaitsTest, ARequestsWaitBlocksAtOnceAndIsSeenAfterOneAndAHalfSeconds) {
  int taps = 0;
  const auto button = engine::make<engine::Image>("button.png");
  button->setPosition(568, 320);
  button->setTouchable(true);
  button->onClick([&](engine::Widget&, const engine::WidgetEvent&) { ++taps; });
  view().add(button);

  scene().showait(true, "Buying");
  scene().showait(true, "Selling");
  for (int i = 0; i < 14; ++i) {
    // A tap takes two frames of a sixtieth, so each round lasts 0.1 seconds and the loop ends at
    // 1.4, just before the box appears.
    stage.seconds(0.1 - 2.0 / 60);
    stage.tap(engine::Vec2{568, 320});
  }
  EXPECT_FALSE(isWaitSeen());
  stage.seconds(0.2);
  EXPECT_TRUE(isWaitSeen());
  const auto& box = *scene().find("waitLayer")->children().front();
  // The second request neither replaces the first one's words nor needs a showait(false) of its
  // own.
  EXPECT_TRUE(dynamic_cast<engine::Text&>(*box.children().back()).text().starts_with("Buying"));
  scene().showait(false);
  EXPECT_FALSE(scene().isShowWait()) << "asked for twice, shown once";
  EXPECT_EQ(taps, 0);
  stage.tap(engine::Vec2{568, 320});
  EXPECT_EQ(taps, 1);
}

TEST_F(WaitsTest, ANoticeCanBeAnsweredThoughAWaitBeginsUnderTheFinger) {
  constexpr engine::Vec2 kBeside{30, 30};
  int taps = 0, answers = 0;
  engine::listen(view(), {[&](const engine::Touch&) { return ++taps > 0; }});
  view().showNotice("The connection failed.", [&] { ++answers; });
  stage.seconds(0.6);
  // The finger goes down before the wait begins and is lifted after it, and the button must still
  // get its click.
  stage.press("tips_confirm");
  scene().showait(true);
  stage.frames(3);
  stage.release();
  EXPECT_EQ(answers, 1);
  stage.seconds(0.5);
  stage.tap(kBeside);
  EXPECT_EQ(taps, 0) << "the wait goes on";
  scene().showait(false);
  stage.tap(kBeside);
  EXPECT_EQ(taps, 1);
}

TEST_F(WaitsTest, ARequestWithoutAnAnswerLeadsToTheLoginScene) {
  scenes::add(kLoginScene, [] { return BaseScene::create(engine::make<BaseView>()); });
  auto& manager = SceneMgr::getInstance();
  scene().showait(true);
  stage.seconds(61.4);
  EXPECT_EQ(manager.getCurSceneType(), kMainHall);
  stage.seconds(0.2);
  EXPECT_EQ(manager.getCurSceneType(), kLoginScene);
  EXPECT_TRUE(manager.getCurView()->getNowHasPops()) << "he reads why";

  // The new scene is kept to compare with: giving up on the login scene ends the wait but must not
  // load that scene again.
  const auto* login = manager.getCurScene();
  scene().showait(true);
  stage.seconds(61.6);
  EXPECT_FALSE(scene().isShowWait());
  EXPECT_EQ(manager.getCurScene(), login) << "it is there already";
}

// While others wait and are served, each has a minute of its own, and nobody more.
TEST_F(WaitsTest, TheLayerIsAsPatientWithEachWhoWaits) {
  scenes::add(kLoginScene, [] { return BaseScene::create(engine::make<BaseView>()); });
  auto& manager = SceneMgr::getInstance();
  const auto window = engine::make<BaseView>();
  view().showPop(window);
  view().waitFor(0x8003);
  stage.seconds(50);
  // The window starts to wait at 50 seconds, so its time is up at about 111.5. A limit counted
  // from the layer's first showing would end at 61.5, within the loop; one renewed by each answer
  // to the view would not have ended at 112.
  window->waitFor(0x8004);
  manager.waits().heard(view());
  for (int i = 0; i < 6; ++i) {
    stage.seconds(10);
    view().waitFor(0x8003);
    manager.waits().heard(view());
  }
  EXPECT_EQ(manager.getCurSceneType(), kMainHall);
  stage.seconds(2);
  EXPECT_EQ(manager.getCurSceneType(), kLoginScene);
}

TEST_F(WaitsTest, APaymentsWaitCountsDownByTheClockAndTellsWhenItGivesUp) {
  scene().showaitCharge(true);
  scene().showaitCharge(true);
  const auto left = [&] {
    const auto* layer = scene().find("waitCharge");
    return dynamic_cast<engine::NumberLabel&>(*layer->children().front()->children().back()).text();
  };
  EXPECT_EQ(left(), "90");
  stage.seconds(30.6);
  EXPECT_EQ(left(), "59");
  // The clock counts in microseconds: back by an hour here, then on by a minute, which is more
  // than the 59 seconds left, so the count stops at 0 instead of going below it.
  engine::setWallClock(engine::wallClock() - 3'600'000'000);
  stage.seconds(0.5);
  EXPECT_EQ(left(), "59") << "a clock set back takes nothing off";
  engine::setWallClock(engine::wallClock() + 60'000'000);
  stage.seconds(0.5);
  EXPECT_EQ(left(), "0");
  EXPECT_TRUE(view().getNowHasSecondPops()) << "the notice";
  stage.seconds(0.6);
  // Nobody called showaitCharge(false); the layer ends by itself.
  EXPECT_FALSE(scene().isShowWaitCharge());
}
