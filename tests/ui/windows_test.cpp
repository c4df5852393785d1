// The small windows, each in a test or two.
#include "core/player/user_data.h"
#include "engine/settings.h"
#include "engine/timers.h"
#include "net/protocol/gifts.h"
#include "popups/items/item_windows.h"
#include "tests/hall/hall_test.h"
#include "tests/ui/window_test.h"

namespace {

// Registers the windows before each test, since they are opened by name. The helpers search the
// current view anew at each call, so they also work after a change of scene.
class SmallWindowsTest : public WindowTest {
 protected:
  SmallWindowsTest() { items::addWindows(); }

  int percentage(const char* slider) { return view().find<engine::Slider>(slider)->percentage(); }
  bool isShown(const char* widget) { return view().find(widget)->isShown(); }
};

}  // namespace

TEST_F(SmallWindowsTest, TheSettingsShowTheStoredVolumesAndStoreEachChange) {
  struct Case {
    float stored;
    int shown;
  };
  // 0.337 is cut to 33, not rounded to 34. As floats 0.53 and 0.59 lie slightly below their
  // decimal values, so careless cutting would show 52 and 58.
  for (const Case& c : {Case{0.337f, 33}, Case{0.53f, 53}, Case{0.59f, 59}, Case{1, 100}}) {
    engine::settings::setFloat("music_back_volume", c.stored);
    const auto settings = open(windows::kSetPop).lock();
    EXPECT_EQ(percentage("music_slider"), c.shown);
    EXPECT_EQ(percentage("effect_slider"), 50) << "nothing stored";
    // The window has to be gone before the next round, because open returns the first window it
    // finds below the view.
    settings->close();
    stage.seconds(0.3);
  }
  open(windows::kSetPop);
  const auto& slider = *view().find("effect_slider");
  stage.press(slider.position());
  // Dragging to the screen's left edge goes past the slider's end, which must stop at 0.
  stage.drag({0, slider.position().y});
  stage.release();
  EXPECT_EQ(percentage("effect_slider"), 0);
  // The default of 1 shows that the 0 was really stored. The key is spelled as the settings window
  // writes it.
  EXPECT_EQ(engine::settings::getFloat("music_effct_volume", 1), 0);
  // The other volume keeps the 1 of the last case above.
  EXPECT_EQ(engine::settings::getFloat("music_back_volume"), 1);
}

TEST_F(SmallWindowsTest, TheSettingsOfAFishingRoomAreTheVolumesAlone) {
  open(windows::kSetPop);
  EXPECT_TRUE(isShown("set_btnexit"));
  // The window looks different by the kind of the current scene, so the scene is changed before it
  // is opened again.
  showScene(kFishingRoom, engine::make<BaseView>());
  open(windows::kSetPop);
  EXPECT_EQ(view().find("ImageBg")->size(), (engine::Size{505, 255}));
  for (const char* button : {"set_btnexc", "set_btnser", "set_btnexit"}) EXPECT_FALSE(isShown(button));
  EXPECT_TRUE(isShown("music_slider"));
  stage.tap("set_close");
  stage.seconds(0.3);
  EXPECT_FALSE(view().getNowHasPops());
}

TEST_F(SmallWindowsTest, TheCustomerServiceIsNamedBeforeItOpens) {
  open(windows::kSetPop);
  stage.tap("set_btnser");
  stage.seconds(0.6);
  EXPECT_EQ(dialog(view()), "Please contact our Customer Service:http://127.0.0.1:9080/help");
  // Declining leads back to the settings, which stayed open beneath the question.
  stage.tap("tips_cancle");
  stage.seconds(0.3);
  EXPECT_TRUE(isShown("set_btnser"));
}

TEST_F(SmallWindowsTest, TheGoldOfTheHourIsShownByItsStateAndCollectedOnce) {
  // A weak pointer, so that the test does not keep the window alive and can see at the end that it
  // was destroyed.
  const auto window = open(windows::kPopTimedReward);
  EXPECT_TRUE(windows::isOpen(windows::kPopTimedReward));
  EXPECT_TRUE(scene().isShowWait());
  // The second value is the state: with 0 the gold is shown but cannot be collected, with 1 it
  // can.
  answer(mtPtclTimedAwardsCfg_resp{9999, 0});
  EXPECT_FALSE(scene().isShowWait());
  EXPECT_EQ(text(view(), "NumGoldRw"), "9999");
  EXPECT_EQ(view().find("NumGoldRw")->scaleX(), 1);
  EXPECT_FALSE(view().find<engine::Widget>("TimedRw_BtnGet")->isEnabled());
  EXPECT_FALSE(isShown("Image_HasGetRw"));

  answer(mtPtclTimedAwardsCfg_resp{10000, 1});  // asked twice, after a reconnection
  // Five digits are shrunk to 0.8, while the four of 9999 keep their full size.
  EXPECT_FLOAT_EQ(view().find("NumGoldRw")->scaleX(), 0.8f);
  stage.tap("TimedRw_BtnGet");
  EXPECT_TRUE(scene().isShowWait());
  const auto before = UserData::getInstance().getPropNum(kGold);
  answer(mtPtclTimedAwards_resp{OK, 10000});
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold), before + 10000);
  // The button is locked as soon as the reply arrives, so a second tap cannot ask for the gold
  // again.
  EXPECT_FALSE(view().find<engine::Widget>("TimedRw_BtnGet")->isTouchable());
  EXPECT_TRUE(view().find("show_get_goods_tips"));
  stage.seconds(3);
  stage.tap("getgoods_confirm");
  stage.frames();
  EXPECT_TRUE(isShown("Image_HasGetRw"));
  stage.tap("TimedRw_BtnX");
  stage.seconds(0.3);
  EXPECT_TRUE(window.expired());
  EXPECT_FALSE(windows::isOpen(windows::kPopTimedReward));
}

TEST_F(HallTest, WhileTheGoldOfTheHourIsOpenTheHallDoesNotLookForIt) {
  items::addWindows();
  // The hall's search is a timer known by this name. It has to stop while the window is open and
  // start again when it closes, or both would act on the same reply.
  const auto looks = [&] { return engine::isScheduled(hall(), "GameMaincheckTimedReward"); };
  startHall();
  receive(refresh());
  EXPECT_TRUE(looks());
  // A wait blocks touches, so it is taken away before the taps.
  manager.showWait(false);
  stage.tap("Image_FreeGold");  // the drawer
  stage.seconds(0.6);
  stage.tap("Image_BtnTimedRw");
  EXPECT_FALSE(looks());
  receive(mtPtclTimedAwardsCfg_resp{500, 0});
  stage.seconds(0.6);
  // The reply must not start the timer again while the window is still open.
  EXPECT_FALSE(looks()) << "the reply belongs to the window";
  manager.showWait(false);
  stage.tap("TimedRw_BtnX");
  stage.seconds(0.3);
  EXPECT_TRUE(looks());
}
