// Every screen of the game is a BaseView inside a BaseScene, and so is every pop-up window. What its buttons
// do and what it hears of the server stands in two tables:
//
//   buttons({
//       {"Image_exc_fee_close", kPressSound, [this] { close(); }},
//       {"Image_exc_btn", kPressSound, [this](engine::Widget& button) { choose(button); }},
//   });
//   onSuccess<mtPtclOpenExchange_resp>([this](const auto& mall) { show(mall); });
//
// The parts that a view owns are handed the view and fill the tables too:
//
//   view().onPush<mtDeskSIFishing>([this](const auto& caught) { dealDeskSIFishing(caught); });
//
// Besides, a view overrides what else it cares about.
#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/goods.h"
#include "core/scene/events.h"
#include "core/scene/view.h"
#include "engine/widget.h"
#include "ui/get_goods.h"
#include "ui/pop_tips.h"
#include "ui/presses.h"
#include "ui/replies.h"

class LoadingDelegate;
class LoadingLayer;
class PopLayer;

class BaseView : public RunningView {
 public:
  BaseView();
  bool init() override;

  static constexpr const char* kPressSound = "btn1.ogg";
  static constexpr const char* kCloseSound = "btn2.ogg";
  static constexpr float kStill = 1, kShrinks = PressStyle{}.scale;  // under a finger
  using Action = PressAction;
  using Button = PressButton;
  // What a press on a widget of this name does, wherever it lies: in the layout, in a row of a list, in a
  // sub-dialog. Adds to the table; each name has one action.
  void buttons(std::vector<Button> buttons) { presses_.add(std::move(buttons)); }
  // Pictures that describe an item as long as a finger rests on them. Their tag is the goods id; gold
  // has a card only where `first` says so.
  void itemPictures(std::initializer_list<std::string> names, int first = kDiamond) {
    presses_.addItemPictures(names, first);
  }
  virtual void onPress(engine::Widget&) {}  // of the table, and accepted; before it acts

  // As SceneMgr::send, behind the wait layer, until the reply has come or the view has left: a window that asks
  // and closes at once uses SceneMgr::sendAndWait. The layer stays as long as any view waits.
  template <class... What>
  void request(const What&... what) {
    replies_.request(keyOf(what...), requestOf(what...));
  }

  // Waits for what somebody else has asked for, or what comes by itself.
  void waitFor(const MessageKey& message) { replies_.waitFor(message); }
  // While a reply is dealt with: there are more of its kind to come, and the wait goes on.
  template <HasId Reply>
  void goOnWaiting() {
    waitFor(Reply::kId);
  }

  // What the server says. `f` hears the record, or nothing. Several may hear the same, in the order in which
  // they were added. With a reply the wait of this view ends, whatever it has asked for. Only those of a
  // game's commands leave it alone unless it waits for them: every shot is answered.
  template <class Record = NoRecord, class F>
  void onReply(const MessageKey& id, F f) {
    replies_.hear(id.going(MessageKey::kReply), id.command < 0, withRecord<Record>(std::move(f)));
  }
  // A reply that is heard in passing: the wait for any other goes on.
  template <class Reply = NoRecord, class F>
  void overhear(const MessageKey& id, F f) {
    replies_.hear(id.going(MessageKey::kReply), false, withRecord<Reply>(std::move(f)));
  }
  template <class Record = NoRecord, class F>
  void onPush(const MessageKey& id, F f) {
    replies_.hear(id.going(MessageKey::kPush), false, withRecord<Record>(std::move(f)));
  }
  // For SingleRequest, which tells by `isMine(reply)` which are for it.
  template <class Record, class IsMine, class F>
  void claimReply(const MessageKey& id, IsMine isMine, F f) {
    replies_.claim(
        id.going(MessageKey::kReply), id.command < 0,
        [isMine = std::move(isMine)](const Message& message) { return isMine(recordOf<Record>(message)); },
        withRecord<Record>(std::move(f)));
  }
  // Only what has succeeded. `failed` hears any other result; without it the player is told.
  template <class Record, class F>
  void onSuccess(const MessageKey& id, F f, std::function<void(int result)> failed = {}) {
    onReply<Record>(id, [this, f = std::move(f), failed = std::move(failed)](const Record& reply) mutable {
      if (reply.sResult == OK)
        call(f, reply);
      else if (failed)
        failed(reply.sResult);
      else
        showFailure(reply.sResult);
    });
  }
  // The same for records that know their message.
  template <KnowsItsKey Record, class F>
  void onReply(F f) {
    onReply<Record>(keyOf<Record>(), std::move(f));
  }
  template <KnowsItsKey Reply, class F>
  void overhear(F f) {
    static_assert(!keyOf<Reply>().isPush(), "a push: onPush");
    overhear<Reply>(keyOf<Reply>(), std::move(f));
  }
  template <KnowsItsKey Record, class F>
  void onPush(F f) {
    static_assert(keyOf<Record>().going(MessageKey::kPush).isPush(), "a reply: onReply, or overhear");
    onPush<Record>(keyOf<Record>(), std::move(f));
  }
  template <KnowsItsKey Record, Handler F>
  void onSuccess(F f, std::function<void(int result)> failed = {}) {
    onSuccess<Record>(keyOf<Record>(), std::move(f), std::move(failed));
  }

  // What the widgets below report, also those of message boxes and rewards; overriders call the base first.
  virtual void onTouch(engine::Widget& sender, engine::TouchEvent event);
  virtual void onClick(engine::Widget&) {}
  virtual void onEvent(engine::Widget&, const engine::WidgetEvent&) {}

  // Heard by every view in the running scene, pop-ups included. Overriders let through to the base what the
  // table shall hear.
  virtual void onHandle(const FishMsg& message);
  virtual void updateUserInfo() {}  // what the player owns has changed
  virtual void chargeResult(const ChargeResultDetail&) {}
  virtual void onNetStateChange(int /*state*/) {}  // −1: the connection is lost, 1: it is back

  // Pop-up windows, on three levels. With `dim` the view behind darkens to a fixed degree; without, an
  // opacity above 0 is set at once.
  void showPop(const Pop& pop, bool popIn = true, bool dim = true, int opacity = 0) override;
  void showUnderLoadPop(const Pop& pop, bool popIn = true, bool dim = true, int opacity = 0) override;
  void showWebView(const Pop& pop, bool popIn = true, bool dim = true, int opacity = 0) override;

  // Above them the message box, whose callbacks the caller sets (never null), and the reward.
  std::shared_ptr<PopTips> showTips(const std::string& text, PopTips::BtnType btnType = PopTips::kConfirm);
  // For its callbacks: closes the box before it answers, so that the answer may show the next one.
  static PopTips::Callback closing(Answer answer);
  void showNotice(const std::string& text, Answer confirmed = {}) override;
  void showQuestion(const std::string& text, Answer confirmed, Answer cancelled = {}) override;
  void showLastWord(const std::string& text, Answer confirmed) override;
  void showReceived(std::span<const mtGoodsVal> goods, Answer closed = {}) override {
    showGetGoods(GetGoods::kReceived, goods, std::move(closed));
  }
  void showGetGoods(GetGoods::showGoodsType type, std::span<const mtGoodsVal> goods,
                    std::function<void()> callback = {});

  static void runPopInAction(engine::Node& node);
  static void runPopOutAction(engine::Node& node);  // every pop-up leaves through it
  // A tap beside it may still be the second one on what has opened it: it doesn't close it.
  static bool hasJustOpened(const engine::Node& pop);

  bool getNowHasPops() const override;  // those below the loading layer don't count
  bool hasWindows() const override;     // and here they do
  bool getNowHasSecondPops() const;
  // A message box or a reward waits for the player, here or in a window of this view, or a loading layer
  // covers it: nothing else may be opened now.
  virtual bool isHeldUp() const;
  virtual bool isEmpty() const { return false; }  // what it shows has yet to come
  bool getNowHasShop() const;
  virtual bool canKeyback() const;        // no pop-up is open
  void removeAllFirstPop(bool animated);  // web pages too
  void removeAllSecondPop(bool animated) override;

  // `resGroup` chooses the logo. Null when there is no such layout.
  std::shared_ptr<LoadingLayer> showLoading(LoadingDelegate* delegate, const std::string& layoutFile,
                                            int resGroup = 0);
  void removeLoading() override;
  bool isLoading() const override;

  // A toast. Showing it again while it is there only keeps it for longer.
  void showSmallTips(const std::string& name, const std::string& text, engine::Vec2 position, double seconds);
  void updateSmallTips(const std::string& name, const std::string& text);
  void removeSmallTips(const std::string& name);
  // A bubble that describes an item beside `position`; the caller adds it. `icon` is the name of a picture.
  static std::shared_ptr<engine::Node> showPopTips(const std::string& icon, const std::string& title,
                                                   int64_t count, const std::string& description,
                                                   engine::Vec2 position);

 protected:
  void onEnter() override;
  void onExit() override;
  void setPressStyle(const PressStyle& style) { presses_.style = style; }

 private:
  void answerDialog(const engine::Widget& sender);
  template <class F, class Record>
  static void call(F& f, const Record& record) {
    if constexpr (std::is_invocable_v<F&, const Record&>)
      f(record);
    else
      f();
  }
  template <class Record, class F>
  static Replies::Deal withRecord(F f) {
    return [f = std::move(f)](const Message& message) mutable { call(f, recordOf<Record>(message)); };
  }

  // Children of the view, drawn in this order.
  std::shared_ptr<PopLayer> underLoad_;
  std::shared_ptr<engine::Node> loading_;
  std::shared_ptr<PopLayer> firstLevel_, secondLevel_, webView_;
  Presses presses_{*this};
  Replies replies_{*this};
};
