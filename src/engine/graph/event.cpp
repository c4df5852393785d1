/*
 * Keeps the listeners of each event name and calls those of a delivered event. An empty function
 * is not added, and an event nobody subscribed to is dropped.
 */
#include "engine/event.h"

#include <map>

#include "engine/graph/loop.h"
#include "engine/lasting.h"
#include "engine/subscribers.h"

namespace engine {
namespace {

using Listeners = Subscribers<std::function<void(const Event&)>>;
using Events = std::map<std::string, Listeners, std::less<>>;

Events& events() {
  return lasting<Events>();
}

}  // namespace

void subscribe(const Owner& owner, const std::string& name, std::function<void(const Event&)> f) {
  if (f) events()[name].add(owner, std::move(f));
}

void unsubscribe(const Owner& owner, const std::string& name) {
  if (const auto found = events().find(name); found != events().end()) found->second.remove(owner);
}

void deliver(const Event& event) {
  const auto found = events().find(event.name());
  if (found == events().end()) return;
  // Each listener is asked right before its own call, not all of them beforehand.
  for (const auto& listener : found->second.now())
    if (listener->hears()) listener->f(event);
}

void loop::forgetEvents() {
  // Empties the lists but keeps the names, so references to a list stay valid.
  for (auto& [name, listeners] : events()) listeners.clear();
}

}  // namespace engine
