// A view, a scene and a fishing room that note what the core asks of them.
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/scene/fishing_room.h"
#include "core/scene/view.h"

using Calls = std::vector<std::string>;
using Ids = std::vector<int>;

// Records what the core asks of a view, a scene and a fishing room, so that a test can read it
// back from public fields. The scene creates its view in init and hands it out through view(),
// while the room only refers to the view it is given, which therefore has to outlive it. Notices
// and questions pile up in dialogs until confirm or cancel answers the newest one. Flags such as
// connectsItself, ready and needsRestore are set by the test and decide what the core is told.
class StandInView : public RunningView {
 public:
  struct Dialog {
    std::string text;
    bool isQuestion;
    Answer confirmed, cancelled;
  };

  int serverType() const override { return server; }
  // The call is noted only when connectsItself is set; otherwise the answer is false and calls
  // stays as it was.
  bool onLinkError() override {
    if (connectsItself) calls.push_back("onLinkError");
    return connectsItself;
  }
  void backInForeground() override { calls.push_back("backInForeground"); }
  void stopTrying() override { calls.push_back("stopTrying"); }

  // The three kinds of window share one list, which also keeps them alive: a window can go only
  // after the test has cleared pops.
  void showPop(const Pop& pop, bool, bool, int) override { pops.push_back(pop); }
  void showUnderLoadPop(const Pop& pop, bool, bool, int) override { pops.push_back(pop); }
  void showWebView(const Pop& pop, bool, bool, int) override { pops.push_back(pop); }
  bool getNowHasPops() const override { return !pops.empty(); }
  // The dialogs are dropped without calling either of their answers.
  void removeAllSecondPop(bool) override { dialogs.clear(); }
  void removeLoading() override { calls.push_back("removeLoading"); }
  void showNotice(const std::string& text, Answer confirmed) override {
    dialogs.push_back({text, false, std::move(confirmed), {}});
  }
  void showReceived(std::span<const mtGoodsVal> goods, Answer closed) override {
    // A span owns nothing, so the goods are copied for the test to read after the caller's own
    // list has gone.
    received.assign(goods.begin(), goods.end());
    receivedClosed = std::move(closed);
  }
  void showQuestion(const std::string& text, Answer confirmed, Answer cancelled) override {
    dialogs.push_back({text, true, std::move(confirmed), std::move(cancelled)});
  }

  void showLastWord(const std::string& text, Answer confirmed) override {
    // Older dialogs go unanswered, so that confirm and text can meet no other dialog than this
    // one.
    dialogs.clear();
    showNotice(text, std::move(confirmed));
  }

  std::string text() const { return dialogs.empty() ? "" : dialogs.back().text; }
  void confirm() { answer(&Dialog::confirmed); }
  void cancel() { answer(&Dialog::cancelled); }

  int server = 0;
  bool connectsItself = false;
  Calls calls;
  std::vector<Pop> pops;
  std::vector<Dialog> dialogs;
  std::vector<mtGoodsVal> received;
  Answer receivedClosed;

 private:
  void answer(Answer Dialog::* button) {
    // Copied and removed before the call, because the answer may open another dialog or clear the
    // list while it runs. There must be a dialog, since back() of an empty vector is undefined.
    const Dialog dialog = dialogs.back();
    dialogs.pop_back();
    // A notice has no answer for cancelling, and calling an empty std::function would throw.
    if (dialog.*button) (dialog.*button)();
  }
};

class StandInScene : public RunningScene {
 public:
  bool init() override {
    // The pointers are kept beside the node tree, so that a test reaches the view and the buttons
    // without searching the children.
    add(shown = std::make_shared<StandInView>());
    add(buttons = std::make_shared<engine::Node>());
    return true;
  }
  RunningView* view() const override { return shown.get(); }
  void showait(bool show, const std::string&) override { isWaiting = show; }
  bool isShowWait() const override { return isWaiting; }
  void showaitCharge(bool show) override { isWaitingForCharge = show; }
  bool isShowWaitCharge() const override { return isWaitingForCharge; }
  engine::Node* getNotificatonNode() const override { return buttons.get(); }
  std::shared_ptr<engine::Node> createNotificationNode(const std::string&) override {
    return std::make_shared<engine::Node>();
  }

  std::shared_ptr<StandInView> shown;
  std::shared_ptr<engine::Node> buttons;
  bool isWaiting = false, isWaitingForCharge = false;
};

class StandInRoom : public FishingRoom {
 public:
  explicit StandInRoom(RunningView& view) : view_(view) {}
  RunningView& roomView() override { return view_; }
  bool isReadyToLogin() const override { return ready; }
  bool hasEntered() const override { return entered; }
  void showLoadingLayer() override { calls.push_back("showLoadingLayer"); }
  void sendLoginRoom() override { calls.push_back("sendLoginRoom"); }
  bool ifNeedRestore() override { return needsRestore; }
  void restoreBehindLoading() override { calls.push_back("restore"); }
  void beLeft() override {}
  void beSentAway() override {}
  void onCancelledShootForAuto() override {}
  void onCancleLocking() override {}
  void stopFrameCheck() override {}
  void clearUserInfoArray() override { calls.push_back("clearUserInfoArray"); }
  void setPropNumInRm(int propId, unsigned count) override { props.emplace_back(propId, count); }
  void chargeNotice() override { calls.push_back("chargeNotice"); }
  void popPaoTips() override { calls.push_back("popPaoTips"); }
  void setTimeGiftTimer(int seconds) override { giftTimer = seconds; }
  void updateGuildBtnTipsPos(engine::Vec2) override {}
  void removeGuildBtnTips() override {}

  bool ready = false, entered = false, needsRestore = true;
  int giftTimer = 0;
  Calls calls;
  std::vector<std::pair<int, unsigned>> props;

 private:
  RunningView& view_;
};
