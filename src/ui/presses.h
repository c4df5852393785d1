// What the player can press in a view: one table by the names of the widgets, and how a widget looks while a
// finger is on it.
#pragma once

#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/widget.h"
#include "ui/kit/item_card.h"

struct PressStyle {
  float scale = 0.95f;  // of a widget while a finger is on it
  double pause = 0.25;  // seconds after a press in which the next one is not accepted
  int sounds = 0;       // a SoundCategory: whose switch silences them
};

class PressAction {
 public:
  // Without arguments, or with the widget.
  template <class F>
    requires(!std::is_same_v<F, PressAction>)
  PressAction(F f) {
    if constexpr (std::is_invocable_v<F&, engine::Widget&>)
      f_ = std::move(f);
    else
      f_ = [f = std::move(f)](engine::Widget&) mutable { f(); };
  }
  void operator()(engine::Widget& sender) const { f_(sender); }

 private:
  std::function<void(engine::Widget&)> f_;
};

struct PressButton {
  std::string name;
  std::string sound;  // empty: none
  PressAction action;
  std::optional<float> scale;  // while a finger is on it, in place of the view's
  // Acts when the press begins, every time, and again and again, ever faster, as long as it is held: one more
  // of something.
  bool repeats = false;
};

class Presses {
 public:
  explicit Presses(BaseView& view) : view_(view) {}

  PressStyle style;
  void add(std::vector<PressButton> buttons);
  // A finger on one brings the card of the item whose id is its tag, from `firstItem` on.
  void addItemPictures(std::initializer_list<std::string> names, int firstItem) {
    for (const std::string& name : names) itemPictures_[name] = firstItem;
  }

  void touched(engine::Widget& sender, engine::TouchEvent event);
  // Whether a press counts: not within `pause` seconds after the last one that did.
  bool accepts(double pause);

 private:
  struct Pressed {
    std::weak_ptr<engine::Node> widget;
    float scaleX, scaleY;  // at rest
  };

  const PressButton* find(const std::string& name) const;
  void scale(engine::Widget& sender, engine::TouchEvent event);
  void press(engine::Widget& sender);
  void act(const PressButton& button, engine::Widget& sender);
  void hold(engine::Widget& sender);
  void repeat(const std::weak_ptr<engine::Widget>& held, double interval, double pause);

  BaseView& view_;
  std::map<std::string, PressButton> buttons_;
  std::map<std::string, int> itemPictures_;  // and the first item that has a card there
  std::vector<Pressed> pressed_;
  double heldFor_ = 0;  // seconds since the first repetition
  ItemCard itemCard_;
};
