// How the core tells those above it that something has happened. They connect; it calls.
#pragma once

#include <functional>
#include <utility>

#include "engine/subscribers.h"

template <class... Args>
class Signal {
 public:
  // Told until the owner is gone; several are told in the order in which they connected.
  void connect(const engine::Owner& owner, std::function<void(Args...)> f) {
    listeners_.add(owner, std::move(f));
  }
  void operator()(Args... args) const {
    for (const auto& listener : listeners_.now())
      if (listener->hears()) listener->f(args...);
  }

 private:
  engine::Subscribers<std::function<void(Args...)>> listeners_;
};
