/*
 * Checks what a view hears and shows: events of the core, buttons of a layout, toasts, item
 * bubbles and the back key. Listener appends what it hears to a string that belongs to the test,
 * so one comparison covers which calls came, how often and in what order.
 */
#include <string>

#include "engine/layout.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "tests/ui/ui_test.h"

namespace {

// Writes down what it hears.
class Listener : public BaseView {
 public:
  explicit Listener(std::string& heard) : heard_(heard) {}

  void onTouch(engine::Widget& sender, engine::TouchEvent event) override {
    BaseView::onTouch(sender, event);
    // A tap also brings a touch that began; noting just the end leaves one entry for each tap.
    if (event == engine::kEnded) heard_ += "touch " + sender.name() + ";";
  }
  void onClick(engine::Widget& sender) override { heard_ += "click " + sender.name() + ";"; }
  void onHandle(const FishMsg& msg) override {
    heard_ += "message " + std::to_string(msg.network.status) + ";";
  }
  void updateUserInfo() override { heard_ += "user;"; }
  void chargeResult(const ChargeResultDetail& detail) override { heard_ += "charge " + detail.strTips + ";"; }
  void onNetStateChange(int state) override { heard_ += "net " + std::to_string(state) + ";"; }

 private:
  std::string& heard_;
};

std::shared_ptr<Listener> makeListener(std::string& heard) {
  auto listener = std::make_shared<Listener>(heard);
  listener->init();
  return listener;
}

}  // namespace

using BaseViewTest = UiTest;

TEST_F(BaseViewTest, EveryViewHearsTheCoreWhileItIsShown) {
  std::string window;
  const auto pop = makeListener(window);
  const auto tellAll = [] {
    FishMsg message{};
    message.network.status = 1;
    engine::send(events::kMessage, message);
    engine::send(events::kUserInfo);
    engine::send(events::kChargeResult, ChargeResultDetail{OK, 6, 2, 3, "thanks"});
    engine::send(events::kNetState, -1);
  };
  tellAll();
  EXPECT_EQ(window, "") << "not shown yet";
  view().showPop(pop);
  tellAll();
  EXPECT_EQ(window, "message 1;user;charge thanks;net -1;");
  // The test still holds the view, so the silence after this comes from its removal and not from
  // its destruction.
  view().removeAllFirstPop(false);
  tellAll();
  EXPECT_EQ(window, "message 1;user;charge thanks;net -1;");
}

TEST_F(BaseViewTest, ALayoutsButtonsReachTheNearestViewByTheNamedCallback) {
  ASSERT_TRUE(
      engine::files::write(stage.folder() + "window.csb", R"({"reader": "StudioNodeReader", "children": [
    {"type": "button", "name": "touched", "picture": "close.png", "at": [100, 300], "touch": "onTouch"},
    {"type": "button", "name": "clicked", "picture": "close.png", "at": [200, 300], "click": "onClick"},
    {"type": "button", "name": "misspelt", "picture": "close.png", "at": [300, 300], "touch": "ontouch"}]})"));
  std::string window, screen;
  // The scene's own view is a Listener too and lies further from the buttons; its string has to
  // stay empty. The name "ontouch" differs from "onTouch" in the case of one letter and so reaches
  // nobody.
  showScene(kMainHall, makeListener(screen));
  const auto pop = makeListener(window);
  pop->add(engine::layouts::load(stage.folder() + "window.csb"));
  view().showPop(pop, false);
  for (const char* button : {"touched", "clicked", "misspelt"}) stage.tap(button);
  EXPECT_EQ(window, "touch touched;click clicked;");
  EXPECT_EQ(screen, "");
}

TEST_F(BaseViewTest, AToastShownAgainKeepsItsTextAndStaysLonger) {
  const auto text = [&] {
    const auto* label = view().find<engine::Text>("toast/TIPS_CONTENT");
    return label ? label->text() : "";
  };
  view().showSmallTips("toast", "first", {500, 300}, 1);
  stage.seconds(0.9);
  // The second call restarts the time at 0.9 s, so the toast ends at 1.9 s: it is there at 1.8 and
  // gone at 2.0. Changing its text in between does not prolong it.
  view().showSmallTips("toast", "second", {500, 300}, 1);
  stage.seconds(0.9);
  EXPECT_EQ(text(), "first");
  view().updateSmallTips("toast", "third");
  EXPECT_EQ(text(), "third");
  stage.seconds(0.2);
  EXPECT_EQ(view().child("toast"), nullptr);
  view().updateSmallTips("toast", "nobody reads this");
}

TEST_F(BaseViewTest, AnItemBubbleOpensWhereThereIsRoom) {
  struct Case {
    engine::Vec2 place;
    float x, anchorX, anchorY;
  };
  // The pairs lie on both sides of a limit. At 299 the bubble stands 50 to the right, at 349, with
  // its left edge there; at 300 it stands 50 to the left, at 250, with its right edge there. The
  // last case has a smaller y, and its vertical anchor turns from 1 to 0.
  for (const Case& c : {Case{{299, 500}, 349, 0, 1}, Case{{300, 500}, 250, 1, 1}, Case{{567, 500}, 517, 1, 1},
                        Case{{568, 500}, 618, 0, 1}, Case{{835, 500}, 885, 0, 1}, Case{{836, 500}, 786, 1, 1},
                        Case{{299, 150}, 349, 0, 0}}) {
    const auto bubble = BaseView::showPopTips("coin.png", "Gold", 5, "Pays for shots.", c.place);
    EXPECT_EQ(bubble->position(), (engine::Vec2{c.x, c.place.y})) << c.place.x;
    EXPECT_EQ(bubble->anchor(), (engine::Vec2{c.anchorX, c.anchorY})) << c.place.x;
  }
}

TEST_F(BaseViewTest, TheBackKeyRestsWhileAWindowIsOpenOnAnyLevelButTheLowest) {
  const auto window = [] { return std::make_shared<engine::Layer>(); };
  view().showUnderLoadPop(window(), false, false);
  // A null window is ignored, and the one on the lowest level does not count: the back key still
  // works.
  view().showPop(nullptr);
  EXPECT_TRUE(view().canKeyback());
  view().showWebView(window());
  EXPECT_FALSE(view().canKeyback());
  view().removeAllFirstPop(true);
  stage.seconds(0.3);
  EXPECT_FALSE(view().getNowHasPops());
  view().showTips("text");
  EXPECT_TRUE(view().getNowHasPops() && view().getNowHasSecondPops());
}
