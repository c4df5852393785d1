/*
 * Opens dialogs over a view and taps their buttons, to check which dialog shows, what a tap calls
 * and when the view has no window left. Opening and leaving take time, so the tests let about 0.6
 * s pass for the one and 0.3 s for the other where it matters. The callbacks write into strings
 * and counters of the test, which are compared afterwards.
 */
#include "ui/pop_tips.h"

#include <string>

#include "engine/scrolling.h"
#include "tests/ui/ui_test.h"
#include "ui/pop_layer.h"

namespace {

class PopTipsTest : public UiTest {
 protected:
  // Of the level that the node lies on.
  static int dimming(const engine::Node& pop) { return pop.parent()->opacity(); }
};

}  // namespace

TEST_F(PopTipsTest, OfTwoDialogsOnlyTheLastShowsAndItsLeavingBringsTheOtherBack) {
  // Plain pointers, because the view holds the dialogs while they are open; neither is used once
  // it has left.
  const auto first = view().showTips("first").get();
  const auto second = view().showTips("second").get();
  stage.seconds(0.6);
  EXPECT_FALSE(first->isVisible());
  EXPECT_TRUE(second->isVisible());
  EXPECT_EQ(dimming(*first), 150);

  BaseView::runPopOutAction(*second);
  stage.seconds(0.3);
  EXPECT_TRUE(first->isVisible());
  // The level stays dark for the dialog that comes back, and clears only when the last one goes.
  EXPECT_EQ(dimming(*first), 150);

  BaseView::runPopOutAction(*first);
  EXPECT_EQ(dimming(*first), 0) << "at once, not after the 0.2 s of leaving";
  stage.seconds(0.3);
  EXPECT_FALSE(view().getNowHasPops());
}

TEST_F(PopTipsTest, EachButtonCallsItsOwnCallbackAndNothingElseClosesTheDialog) {
  struct Case {
    PopTips::BtnType type;
    std::string buttons;
  };
  // The expected text follows the order in which tapAll taps, close, cancle, confirm, without the
  // buttons that the type lacks.
  for (const Case& c :
       {Case{PopTips::kConfirm, "confirm;"}, Case{PopTips::kConfirmClose, "close;confirm;"},
        Case{PopTips::kConfirmCancle, "cancle;confirm;"}, Case{PopTips::kUpdateCancle, "cancle;confirm;"}}) {
    std::string pressed;
    const auto tips = view().showTips("text", c.type);
    const auto tapAll = [&] {
      // Confirm has to be the last, since its callback removes the dialog and with it the other
      // buttons.
      for (const char* button : {"tips_close", "tips_cancle", "tips_confirm"})
        if (tips->find(button)) stage.tap(button);
    };
    tapAll();
    EXPECT_TRUE(tips->isShown()) << "without callbacks the buttons do nothing";
    tips->closeCallback = [&](PopTips&) { pressed += "close;"; };
    tips->cancelCallback = [&](PopTips&) { pressed += "cancle;"; };
    tips->confirmCallback = [&](PopTips& own) {
      pressed += "confirm;";
      own.removeSelf();
    };
    tapAll();
    EXPECT_EQ(pressed, c.buttons);
    EXPECT_FALSE(view().getNowHasPops());
  }
  EXPECT_EQ(PopTips::create("text", static_cast<PopTips::BtnType>(4)), nullptr);
}

TEST_F(PopTipsTest, AQuestionClosesBeforeItIsAnsweredSoThatTheAnswerMayAskTheNext) {
  std::string answers;
  // The second question opens inside the answer to the first. Were the first still open then, it
  // would be left behind and the view would still have a window at the end.
  view().showQuestion("first?", [&] { view().showQuestion("second?", {}, [&] { answers += "no;"; }); });
  stage.tap("tips_confirm");
  stage.seconds(0.3);
  stage.tap("tips_cancle");
  stage.seconds(0.3);
  EXPECT_EQ(answers, "no;");
  EXPECT_FALSE(view().getNowHasPops());
}

TEST_F(PopTipsTest, AQuestionIsAnsweredOnceHoweverFastThePlayerTaps) {
  int bought = 0;
  view().showQuestion("Buy?", [&] { ++bought; });
  stage.seconds(0.6);
  const engine::Vec2 button = engine::testing::findTarget("tips_confirm").place;
  // The touches go straight to the engine with no frame between them, so the second tap comes
  // before time has moved on at all. The box has to refuse it by itself.
  for (int tap = 0; tap < 2; ++tap) {  // in one slow frame
    engine::touchBegan(0, button);
    engine::touchEnded(0, button);
  }
  EXPECT_EQ(bought, 1);

  view().showQuestion("first?", [&] { view().showQuestion("second?", [&] { ++bought; }); });
  // The place of the button is tapped on through both questions. Each may take one answer, so the
  // count goes from 1 to 2 and no further, whatever the other taps hit.
  for (int tap = 0; tap < 15; ++tap) {  // every other one of them while a box is leaving
    stage.tap(button);
    stage.frames(2);
  }
  EXPECT_EQ(bought, 2);
}

TEST_F(PopTipsTest, ANoticeThatIsOpenIsNotRepeatedUnlessItsAnswerMatters) {
  int answers = 0;
  for (int i = 0; i < 3; ++i) view().showNotice("busy");
  // The three notices before are one box, and this one opens a second over it, because a callback
  // waits for its answer. The first tap below closes the upper box and counts 1; the second closes
  // the silent one and leaves the count at 1.
  view().showNotice("busy", [&] { ++answers; });
  for (const int answered : {1, 1}) {
    stage.tap("tips_confirm");
    stage.seconds(0.3);
    EXPECT_EQ(answers, answered);
  }
  EXPECT_FALSE(view().getNowHasPops());
  // The same text may show again once its box has been closed.
  view().showNotice("busy");
  EXPECT_TRUE(view().getNowHasPops());
}

TEST_F(PopTipsTest, WithoutButtonsATapRefusesWhatNobodyCouldRead) {
  for (const char* layout : {"TipsConfirm.csb", "TipsConfirmCancle.csb"})
    ASSERT_TRUE(engine::files::write(stage.folder() + layout, R"({"size": [1136, 640]})"));
  // The stage's own folder comes first, so that the two layouts just written, which have a size
  // but no buttons, are taken instead of the real ones.
  engine::files::setSearchPaths({stage.folder(), "", "config", "Fish", "Image"});
  std::string answers;
  const auto tap = [&] {
    stage.seconds(0.6);
    stage.tap(engine::Vec2{568, 320});
    stage.seconds(0.3);
    EXPECT_FALSE(view().getNowHasPops());
  };
  // A tap on the bare box counts as "no" for a question, but runs the callback of a notice, which
  // has no other answer.
  view().showQuestion("Buy?", [&] { answers += "yes;"; }, [&] { answers += "no;"; });
  tap();
  view().showNotice("The connection is lost.", [&] { answers += "to the login;"; });
  tap();
  EXPECT_EQ(answers, "no;to the login;");
  view().showTips("Nobody listens.");
  tap();
}

TEST_F(PopTipsTest, AButtonMayBearAnotherWord) {
  const auto tips = view().showTips("text", PopTips::kConfirmCancle);
  const auto word = [&](const std::string& button) {
    return tips->find<engine::Sprite>(button + "/word_confirm_3")->frame()->picture->name();
  };
  tips->setConfirmBtnWord("word_signin_get.png");
  tips->setCancleBtnWord("word_confirm.png");
  EXPECT_TRUE(word("tips_confirm").ends_with("word_signin_get.png"));
  EXPECT_TRUE(word("tips_cancle").ends_with("word_confirm.png"));
  view().showTips("text", PopTips::kConfirm)->setCancleBtnWord("word_confirm.png");  // it has no such button
}

TEST_F(PopTipsTest, OnlyATextHigherThanItsRoomScrolls) {
  // The pointer stays good after the call because the view holds the dialog that was opened.
  const auto scroll = [&](const std::string& text) {
    return view().showTips(text)->find<engine::ScrollView>("Text_ScrollView");
  };
  EXPECT_FALSE(scroll("short")->isTouchable());
  const auto* longText = scroll(std::string(400, 'x'));
  EXPECT_TRUE(longText->isTouchable());
  EXPECT_GT(longText->innerSize().height, 100);
  EXPECT_EQ(longText->percentage(), 0) << "it begins at its first line";
}

TEST_F(PopTipsTest, AWindowMayDarkenTheViewAtOnceOrNotAtAll) {
  const auto plain = std::make_shared<engine::Layer>(), dark = std::make_shared<engine::Layer>();
  view().showPop(plain, false, false, 0);
  EXPECT_EQ(dimming(*plain), 0);
  EXPECT_EQ(plain->scaleX(), 1);
  view().showPop(dark, false, false, 180);
  EXPECT_EQ(dimming(*dark), 180);
  view().removeAllFirstPop(false);
  // The level was at 180 for the window before. A new one that asks for 0 must find it clear, not
  // darkened by what was there.
  const auto next = std::make_shared<engine::Layer>();
  view().showPop(next, false, false, 0);
  EXPECT_EQ(dimming(*next), 0) << "it went with the last window";
}
