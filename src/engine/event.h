// Custom events: a name and a typed payload, delivered at once, in order of subscribing.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/owner.h"

namespace engine {

class Event {
 public:
  template <class T>
  Event(std::string_view name, const T& payload) : name_(name), type_(&typeid(T)), data_(&payload) {}
  explicit Event(std::string_view name) : name_(name) {}

  std::string_view name() const { return name_; }
  // The payload, valid during the delivery; null when it is of another type.
  template <class T>
  const T* as() const {
    return type_ && *type_ == typeid(T) ? static_cast<const T*>(data_) : nullptr;
  }

 private:
  std::string_view name_;
  const std::type_info* type_ = nullptr;
  const void* data_ = nullptr;
};

// A listener removed during a delivery is not called any more; one added then hears from the next event on.
void subscribe(const Owner& owner, const std::string& name, std::function<void(const Event&)> f);
void unsubscribe(const Owner& owner, const std::string& name);
void deliver(const Event& event);

inline void send(std::string_view name) {
  deliver(Event(name));
}
template <class T>
void send(std::string_view name, const T& payload) {
  deliver(Event(name, payload));
}

}  // namespace engine
