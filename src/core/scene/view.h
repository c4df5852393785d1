// What the core needs of the running screen. The user interface implements both classes: a scene holds one
// view, and above it the floating guild button and the two wait layers.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>

#include "engine/node.h"
#include "net/protocol/common.h"

class RunningView : public engine::Layer {
 public:
  // What differs from one screen to the next.
  virtual int serverType() const { return 0; }  // of the game server that the screen plays on; 0: the hall's
  // The connection is lost. True: the screen connects again by itself and tells the player.
  virtual bool onLinkError() { return false; }
  virtual void backInForeground() {}  // the program has returned; what the server sent meanwhile may be lost
  // What is dropped before that, as the screen asks for its state anew: the requests that wait for a new
  // connection, and also the messages that have come.
  enum class Outdated { nothing, requests, messages };
  virtual Outdated outdatedOnReturn() const { return Outdated::nothing; }
  virtual void stopTrying() {}  // the player is on his way out: nothing goes on or is tried again
  virtual void setGuildBtnTipsVisible(bool) {}  // every frame, with the floating guild button
  // The bubble that explains the floating guild button, while the player tries it.
  virtual void showGuildBtnTips(int /*kind*/) {}
  virtual void updateGuildBtnTipsPos(engine::Vec2 /*button*/) {}
  virtual void removeGuildBtnTips() {}

  // Windows over the view. Nothing happens for a null node. `opacity` is that of the dimming behind it.
  using Pop = std::shared_ptr<engine::Node>;
  virtual void showPop(const Pop& pop, bool popIn = true, bool dim = true, int opacity = 0) = 0;
  virtual void showUnderLoadPop(const Pop& pop, bool popIn = true, bool dim = true, int opacity = 0) = 0;
  virtual void showWebView(const Pop& pop, bool popIn = true, bool dim = true, int opacity = 0) = 0;
  virtual bool getNowHasPops() const = 0;
  virtual bool hasWindows() const { return getNowHasPops(); }  // also below the loading layer
  virtual void removeAllSecondPop(bool animated) = 0;
  virtual void removeLoading() = 0;
  virtual bool isLoading() const { return false; }  // a loading layer covers it

  // The tips dialog with one or two buttons. It closes itself, then calls what belongs to the button.
  using Answer = std::function<void()>;
  virtual void showNotice(const std::string& text, Answer confirmed = {}) = 0;
  virtual void showQuestion(const std::string& text, Answer confirmed, Answer cancelled = {}) = 0;
  // A notice that no other covers.
  virtual void showLastWord(const std::string& text, Answer confirmed) = 0;
  // Celebrates goods that the player has just received; `closed` runs when he closes that.
  virtual void showReceived(std::span<const mtGoodsVal> goods, Answer closed = {}) = 0;
  // The notice that belongs to the negative result of a reply.
  void showFailure(int result, Answer confirmed = {});

  int64_t lastRequestTime = 0;  // microseconds, in the main hall only: its idle check reads it
  bool checkingRoom = false;    // a room check (id 49) is out
};

class RunningScene : public engine::Node {
 public:
  virtual RunningView* view() const = 0;  // null while it has none

  // The wait layer of a request; showing it twice is showing it once.
  virtual void showait(bool show, const std::string& text) = 0;
  virtual bool isShowWait() const = 0;
  virtual void waitAnew() {}  // whoever has waited longest is served: the layer is patient with the next one
  // The one of a payment, 90 seconds long.
  virtual void showaitCharge(bool show) = 0;
  virtual bool isShowWaitCharge() const = 0;

  // The holder of the floating guild button, below the wait layers, and a new button, not yet in it.
  virtual engine::Node* getNotificatonNode() const = 0;
  virtual std::shared_ptr<engine::Node> createNotificationNode(const std::string& picture) = 0;
};
