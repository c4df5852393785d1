// The windows of the game by name, for those who may not know their classes: open it, is it open, hand it a
// record. The program fills the table.
//
//   std::shared_ptr<engine::Node> makePopDragonLvUp(int progress);
//   windows::add(windows::kPopDragonLvUp, makePopDragonLvUp);
//   windows::open(windows::kPopDragonLvUp, progress);
#pragma once

#include <any>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>

#include "core/scene/window_names.h"
#include "engine/event.h"
#include "engine/node.h"

namespace windows {

enum class Level { pop, underLoading, webPage };
struct Look {
  bool popIn = true, dim = true;
  int opacity = 0;
  Level level = Level::pop;
};

using AnyMaker = std::function<std::shared_ptr<engine::Node>(const std::any& argument)>;
void addAny(const std::string& name, AnyMaker make, Look look);
bool openAny(const std::string& name, const std::any& argument, std::optional<bool> popIn = {});

template <class Argument, class Make>
void add(Name<Argument> name, Make make, Look look = {}) {
  addAny(
      name.text,
      [make = std::move(make)](const std::any& argument) -> std::shared_ptr<engine::Node> {
        if constexpr (std::is_same_v<Argument, Nothing>)
          return make();
        else
          return make(std::any_cast<const Argument&>(argument));
      },
      look);
}

// Shows it over the current view. False when there is no such window or it could not be made.
inline bool open(Name<> name) {
  return openAny(name.text, {});
}
// Some offers say themselves whether their window pops in.
template <class Argument>
bool open(Name<Argument> name, const std::type_identity_t<Argument>& argument,
          std::optional<bool> popIn = {}) {
  return openAny(name.text, std::any(argument), popIn);
}

std::string closedEvent(const std::string& name);

// A member of every window that others ask after, from its constructor to its destructor.
class OpenMark {
 public:
  template <class Argument>
  explicit OpenMark(Name<Argument> name) : OpenMark(std::string(name.text)) {}
  OpenMark(const OpenMark&) = delete;
  OpenMark& operator=(const OpenMark&) = delete;
  ~OpenMark();

 private:
  explicit OpenMark(std::string name);

  std::string name_;
};
bool isOpen(const std::string& name);
template <class Argument>
bool isOpen(Name<Argument> name) {
  return isOpen(std::string(name.text));
}
// Calls `f` whenever the last window of that name has closed.
template <class Argument, class F>
void onClosed(const engine::Owner& owner, Name<Argument> name, F f) {
  engine::subscribe(owner, closedEvent(name.text), [f = std::move(f)](const engine::Event&) { f(); });
}

// To a window that is open and listens for this type.
template <class Argument, class Record>
void hand(Name<Argument> name, const Record& record) {
  engine::send(std::string("window ") + name.text, record);
}
template <class Record, class Argument, class F>
void listen(const engine::Owner& window, Name<Argument> name, F f) {
  engine::subscribe(window, std::string("window ") + name.text,
                    [f = std::move(f)](const engine::Event& event) {
                      if (const auto* record = event.as<Record>()) f(*record);
                    });
}

}  // namespace windows
