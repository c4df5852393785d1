// Everything that the toolkit shows over a screen, each opened and closed by taps, on pictures to look at:
// the folder ui_pictures beside the test run.
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "core/player/user_data.h"
#include "engine/display.h"
#include "engine/stage.h"
#include "net/protocol/gifts.h"
#include "popups/items/item_windows.h"
#include "tests/ui/window_test.h"
#include "ui/dd_menu_item.h"
#include "ui/loading_layer.h"
#include "ui/mar_queue_node.h"
#include "ui/stretched_picture.h"

namespace {

// Puts one button for each exhibit on the view, then taps them one after another, checks that the
// expected widget is shown and saves a picture. The window is offscreen, so no display is needed
// to look at the results.
class UiShowcase : public WindowTest {
 protected:
  // One thing to show, with the widget by which it is known and the taps that close it.
  struct Exhibit {
    // Also names the button that is tapped, the trace of a failure and the picture file, so it has
    // to be unique and fit for a file name.
    std::string name;
    std::function<void()> open;
    std::string sign;
    std::vector<std::string> closing;
    double seconds = 0.7;  // until the picture is taken; the marquee moves by frames
  };

  UiShowcase() {
    items::addWindows();
    // EXPECT is used because ASSERT returns from the function, which a constructor does not allow.
    EXPECT_TRUE(engine::window::open("Showcase", 1136, 640, engine::window::Kind::offscreen));
    const auto sea = engine::make<engine::Sprite>("sea.png");
    sea->setPosition(568, 320);
    view().add(sea);
  }
  ~UiShowcase() override { engine::window::close(); }

  void addButton(const Exhibit& exhibit, int place) {
    // The callback holds its own copy of open, so it does not depend on the exhibit staying alive.
    const auto button = DDMenuItem::create(
        {"button.png"}, [open = exhibit.open](DDMenuItem&) { open(); }, MenuSelectedMode::shrink);
    button->setName(exhibit.name);
    // Seven buttons to a row, 160 apart, the rows at 40 and 600. Place 13 lands at 88 + 6 * 160 =
    // 1048 and 600; a fifteenth exhibit would stand at 1160, far above the screen's 640.
    button->setPosition(static_cast<float>(88 + place % 7 * 160), static_cast<float>(40 + place / 7 * 560));
    const auto label = engine::make<engine::Text>(exhibit.name, 16.0f);
    label->setPosition(button->size().width / 2, button->size().height / 2);
    button->add(label);
    view().add(button);
  }

  // Not drawn, and in large steps, so that many exhibits take little time.
  static void wait(double seconds) {
    // The time is rounded up to whole steps, so 0.25 seconds take three of them.
    for (constexpr double kStep = 0.1; seconds > 0; seconds -= kStep) {
      engine::stage::step(kStep);
      engine::stage::release();
    }
  }

  bool isSeen(const std::string& widget) {
    const engine::Node* found = scene().find(widget);
    // A widget that exists but is hidden does not count as seen.
    return found && found->isShown();
  }

  void visit(const Exhibit& exhibit) {
    SCOPED_TRACE(exhibit.name);
    stage.tap(exhibit.name);
    wait(exhibit.seconds);
    EXPECT_TRUE(isSeen(exhibit.sign));
    // The waiting draws nothing, so a frame has to be drawn here before the picture is saved.
    engine::window::drawFrame();
    EXPECT_TRUE(engine::window::savePicture(
        std::filesystem::absolute("ui_pictures/" + exhibit.name + ".png").string()));
    // Exhibits without closing taps go by themselves or are taken away by the loop in the test.
    for (const auto& widget : exhibit.closing) stage.tap(widget);
    wait(0.3);
  }

  void showMarquee() {
    // The marquee gets a plain pointer to the line and later becomes its child, so the line has to
    // be made first. 300, 20 is the middle of its 600 by 40.
    const auto line = stretchedPicture("nine_tsk0.png", {600, 40});
    line->setPosition(568, 500);
    const auto marquee = MarQueueNode::create(
        MarQueueNode::kMainHall, line.get(),
        {"The captain has caught a [255|215|0|255|28|golden shark] and wins [120|255|120|255|24|5000 coins]"},
        560, 36);
    marquee->setName("marquee");
    marquee->setPosition(300, 20);
    line->add(marquee);
    view().add(line);
  }
};

}  // namespace

TEST_F(UiShowcase, ShowsEverythingByTaps) {
  const std::string text = "Do you want to buy the golden cannon?";
  const mtGoodsVal goods[] = {{kGold, 12000}, {kDiamond, 50}, {5, 3}};
  // The callbacks capture the text and the goods by reference, so both have to outlive the visits
  // below. Where showTips is used directly, the callback of its button is set on the dialog it
  // returns.
  const std::vector<Exhibit> exhibits = {
      {"notice", [&] { view().showNotice(text); }, "tips_confirm", {"tips_confirm"}},
      {"question", [&] { view().showQuestion(text, {}); }, "tips_cancle", {"tips_cancle"}},
      {"closable",
       [&] { view().showTips(text, PopTips::kConfirmClose)->closeCallback = BaseView::closing({}); },
       "tips_close",
       {"tips_close"}},
      {"update",
       [&] { view().showTips(text, PopTips::kUpdateCancle)->cancelCallback = BaseView::closing({}); },
       "tips_cancle",
       {"tips_cancle"}},
      {"long_notice",
       [&] { view().showNotice(text + "\n" + text + "\n" + text + "\n" + text); },
       "tips_confirm",
       {"tips_confirm"}},
      {"toast", [&] { view().showSmallTips("hint", text, {568, 320}, 1); }, "hint", {}},
      {"item",
       [&] {
         // showPopTips just builds the bubble; naming it, adding it and removing it after a second
         // is left to the caller.
         const auto bubble = BaseView::showPopTips("coin.png", "Golden cannon", 5, text, {568, 450});
         bubble->setName("bubble");
         bubble->run(engine::act::sequence({engine::act::wait(1), engine::act::removeSelf()}));
         view().add(bubble);
       },
       "bubble",
       {}},
      {"wait", [&] { scene().showait(true, "Buying"); }, "waitLayer", {}, 2},
      {"payment", [&] { scene().showaitCharge(true); }, "waitCharge", {}, 1},
      {"loading", [&] { view().showLoading(nullptr, "LoadingLayer.csb", 6); }, "LoadingBar_2", {}},
      {"reward",
       [&] { view().showGetGoods(GetGoods::kReceived, goods); },
       "show_get_goods_tips",
       {"getgoods_confirm"},
       2},
      {"marquee", [&] { showMarquee(); }, "marquee", {}, 30},
      {"settings", [&] { windows::open(windows::kSetPop); }, "music_slider", {"set_close"}},
      {"gold",
       [&] {
         windows::open(windows::kPopTimedReward);
         // The window fills in its gold from the server's reply, so one is handed to it at once.
         answer(mtPtclTimedAwardsCfg_resp{8000, 1});
       },
       "NumGoldRw",
       {"TimedRw_BtnX"}},
  };
  for (size_t i = 0; i < exhibits.size(); ++i) addButton(exhibits[i], static_cast<int>(i));
  for (const auto& exhibit : exhibits) {
    visit(exhibit);
    // Waits and the loading layer have no button to close them. Left standing, they would keep the
    // next tap from its button; calling this after the other exhibits does no harm.
    scene().showait(false);
    scene().showaitCharge(false);
    view().removeLoading();
    // A window left open would lie over the remaining buttons.
    EXPECT_FALSE(view().getNowHasPops()) << exhibit.name;
  }
}
