// The life mark that everything which calls back later is bound to: timers, loads, subscriptions, replies.
// When the owner is gone, what it started is dropped without a word.
#pragma once

#include <functional>
#include <memory>
#include <utility>

namespace engine {

class Owner;
struct Timer;          // timers.cpp
struct FrameFunction;  // frame_functions.cpp

// What others keep of an owner.
// Timers and actions of a resting owner wait (a node outside the running scene).
struct LifeMark {
  Owner* owner;  // valid as long as the mark is held by its owner
  bool resting = false;
  bool removed = false;   // a node that was taken out: it hears no events until it is added again
  bool entering = false;  // a node in its enter hook: what it subscribes there ends when it leaves
  unsigned stay = 0;      // counts the leavings
  Timer* timers = nullptr;
  FrameFunction* frameFunction = nullptr;
};

class Owner {
 public:
  Owner() : mark_(std::make_shared<LifeMark>(LifeMark{this})) {}
  Owner(const Owner&) : Owner() {}  // a copy lives its own life
  Owner& operator=(const Owner&) { return *this; }
  virtual ~Owner() { endLife(); }

  std::weak_ptr<LifeMark> life() const { return mark_; }

 protected:
  // Ends every callback bound to this owner now; for destructors whose members the callbacks use.
  void endLife();
  LifeMark& mark() { return *mark_; }

 private:
  std::shared_ptr<LifeMark> mark_;
};

// Wraps a function so that it does nothing once its owner is gone.
template <class... Args>
std::function<void(Args...)> bound(const Owner& owner, std::function<void(Args...)> f) {
  return [life = owner.life(), f = std::move(f)](Args... args) {
    if (f && !life.expired()) f(std::forward<Args>(args)...);
  };
}

}  // namespace engine
