// Every screen of the game is a BaseView inside a BaseScene, and so is every pop-up window. A view hears what
// the scene manager tells and what its widgets report, and overrides only what it cares about.
#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>

#include "core/scene/events.h"
#include "core/scene/view.h"
#include "engine/widget.h"
#include "ui/get_goods.h"
#include "ui/pop_tips.h"

class LoadingDelegate;
class LoadingLayer;
class PopLayer;

class BaseView : public RunningView {
 public:
  BaseView();
  bool init() override;

  // What the widgets below report, also those of message boxes and rewards; overriders call the base first.
  virtual void onTouch(engine::Widget& sender, engine::TouchEvent event);
  virtual void onClick(engine::Widget&) {}
  virtual void onEvent(engine::Widget&, const engine::WidgetEvent&) {}

  // Heard by every view in the running scene, pop-ups included. A view picks its messages by their id.
  virtual void onHandle(const FishMsg&) {}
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
  void showGetGoods(GetGoods::showGoodsType type, std::span<const mtGoodsVal> goods,
                    std::function<void()> callback = {});

  static void runPopInAction(engine::Node& node);
  static void runPopOutAction(engine::Node& node);  // every pop-up leaves through it

  bool getNowHasPops() const override;  // those below the loading layer don't count
  bool getNowHasSecondPops() const;
  bool getNowHasShop() const;
  bool canKeyback() const;                // no pop-up is open
  void removeAllFirstPop(bool animated);  // web pages too
  void removeAllSecondPop(bool animated) override;

  // `resGroup` chooses the logo. Null when there is no such layout.
  std::shared_ptr<LoadingLayer> showLoading(LoadingDelegate* delegate, const std::string& layoutFile,
                                            int resGroup = 0);
  void removeLoading() override;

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
  // Whether a press is accepted: not within `pause` seconds after the last one that was.
  bool acceptsPress(double pause = 0.25);

 private:
  // Children of the view, drawn in this order.
  std::shared_ptr<PopLayer> underLoad_;
  std::shared_ptr<engine::Node> loading_;
  std::shared_ptr<PopLayer> firstLevel_, secondLevel_, webView_;
};
