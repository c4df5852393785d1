// Keys and typed text.
#include <set>

#include "engine/graph/loop.h"
#include "engine/lasting.h"
#include "engine/subscribers.h"
#include "engine/touch.h"

namespace engine {
namespace {

struct Keys {
  Subscribers<std::function<void(Key, bool)>> listeners;
  Subscribers<std::function<void(const std::string&)>> writers;  // at most one: who has the keyboard
  std::set<Key> held;
};

Keys& all() {
  return lasting<Keys>();
}

// While `input` lives, loop::frame() outside a step gives the next frame, so what a listener
// starts belongs to the frame to come.
void tell(Key key, bool pressed) {
  const loop::Input input;
  for (const auto& listener : all().listeners.now())
    if (listener->isAwake()) listener->f(key, pressed);
}

}  // namespace

void listenKeys(const Owner& owner, std::function<void(Key key, bool pressed)> f) {
  if (f) all().listeners.add(owner, std::move(f));
}

void stopListeningKeys(const Owner& owner) {
  all().listeners.remove(owner);
}

bool isHeld(Key key) {
  return all().held.contains(key);
}

// The set changes before the listeners hear of it, so isHeld tells the new state inside them. A
// repeated press leaves the set as it is but is told again.
void keyPressed(Key key) {
  all().held.insert(key);
  tell(key, true);
}

void keyReleased(Key key) {
  all().held.erase(key);
  tell(key, false);
}

// The former writer loses the keyboard first, so an empty function leaves nobody to hear text.
void hearText(const Owner& owner, std::function<void(const std::string& utf8)> f) {
  all().writers.clear();
  if (f) all().writers.add(owner, std::move(f));
}

void stopHearingText(const Owner& owner) {
  all().writers.remove(owner);
}

void textTyped(const std::string& utf8) {
  const loop::Input input;
  for (const auto& writer : all().writers.now())
    if (writer->isAwake()) writer->f(utf8);
}

void loop::forgetKeys() {
  all().listeners.clear();
  all().writers.clear();
  all().held.clear();
}

}  // namespace engine
