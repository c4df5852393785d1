// What can be pressed: images, buttons, texts, panels and the rest. Opacity and colour pass on to their
// children. Setting a value in code never fires an event.
#pragma once

#include <functional>
#include <string>

#include "engine/node.h"
#include "engine/touch.h"

namespace engine {

class Widget;

enum class WidgetEventKind { touch, click, slider, pageView, list, checkBox, textField };

// The numbers of the kinds overlap, so that an event tells its kind too.
struct WidgetEvent {
  WidgetEventKind kind = WidgetEventKind::touch;
  int number = 0;
};

enum TouchEvent { kBegan = 0, kMoved = 1, kEnded = 2, kCancelled = 3 };
enum SliderEvent { kSliderMoved = 0 };
enum PageViewEvent { kPageTurned = 0 };
enum ListEvent { kItemPressed = 0, kItemChosen = 1 };
enum CheckBoxEvent { kCheckedOn = 0, kCheckedOff = 1 };
enum TextFieldEvent { kAttached = 0, kDetached = 1, kInserted = 2, kDeleted = 3 };

using WidgetHandler = std::function<void(Widget& sender, const WidgetEvent& event)>;

class Widget : public Node {
 public:
  Widget();
  bool init() override { return true; }

  // Off: touches go through. Images, texts and panels made in code start so.
  bool isTouchable() const { return touchable_; }
  void setTouchable(bool on);
  // Off: what lies below is asked too.
  void setSwallowing(bool on);
  // Off: the other picture, and no touch taken.
  bool isEnabled() const { return enabled_; }
  virtual void setEnabled(bool on);
  bool isPressed() const { return pressed_; }

  // Each replaces the one before. `onTouch` hears 0 began, 1 moved, 2 ended (released inside), 3 cancelled;
  // `onClick` hears every ended press after it; `onEvent` what the kind of widget reports.
  void onTouch(WidgetHandler f) { onTouch_ = std::move(f); }
  void onClick(WidgetHandler f) { onClick_ = std::move(f); }
  void onEvent(WidgetHandler f) { onEvent_ = std::move(f); }
  // The callback names that the layout file gave; they are copied with the widget.
  const std::string& callbackName() const { return callbackName_; }
  void setCallbackName(std::string name) { callbackName_ = std::move(name); }

  // Of the running or the last press, in design space; after a cancel too.
  Vec2 touchStart() const { return touchStart_; }
  Vec2 touchNow() const { return touchNow_; }

  // A list that starts to scroll takes the press over: the widget hears its one `cancelled`, or nothing at all of a
  // press that only stopped the list.
  void loseTouch();
  bool hasLostTouch() const { return lost_; }

  bool canBeTapped() const;  // a finger would reach its middle
  void tap();                // as that finger would

  void copyFrom(const Node& source) override;

 protected:
  std::shared_ptr<Node> blank() const override;
  void onExit() override;
  void report(WidgetEventKind kind, int number);
  void setTouchMargin(Size margin);  // how far beside its area a touch still counts, where nothing else lies
  bool covers(Vec2 design) const;    // a place on its area or that margin
  // The look of the pressed, disabled and plain state; called when one of them changes.
  virtual void showState() {}
  // The widget's own handling of a press, before the handlers hear of it.
  virtual void pressBegan(const Touch&) {}
  virtual void pressMoved(const Touch&) {}
  virtual void pressEnded(const Touch&, bool /*inside*/) {}
  // A press on a widget somewhere inside this one; it goes on being told after the widget has lost the touch.
  virtual void innerPress(Widget& pressed, TouchEvent event, const Touch& touch);

 private:
  void listenToTouches();
  bool isHeldBy(const Touch& touch) const { return finger_ == touch.finger && !lost_; }
  bool isUnder(const Touch& touch) const;
  void setPressed(bool pressed);
  void begin(const Touch& touch);
  void move(const Touch& touch);
  void end(const Touch& touch);
  void breakOff(const Touch& touch);

  bool touchable_ = false, swallowing_ = true, enabled_ = true;
  bool pressed_ = false;  // and the finger is on it
  bool lost_ = false;     // a scrolling parent has taken the touch over
  bool told_ = false;     // the handlers know of the press
  int finger_ = -1;
  Size touchMargin_;
  Vec2 touchStart_, touchNow_;
  WidgetHandler onTouch_, onClick_, onEvent_;
  std::string callbackName_;
};

}  // namespace engine
