// The windows of the game by name, for those who may not know their classes: open it, is it open, hand it a
// record. The program fills the table.
//
//   windows::add<int>("PopMailDetail", [](int mailId) { return engine::make<PopMailDetail>(mailId); });
//   windows::open("PopMailDetail", mailId);
#pragma once

#include <any>
#include <functional>
#include <memory>
#include <string>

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
bool openAny(const std::string& name, const std::any& argument);

// For windows that need to be told something; `open` must pass exactly this type.
template <class Argument, class Make>
void add(const std::string& name, Make make, Look look = {}) {
  addAny(
      name,
      [make = std::move(make)](const std::any& argument) -> std::shared_ptr<engine::Node> {
        const auto* value = std::any_cast<Argument>(&argument);
        return value ? make(*value) : nullptr;
      },
      look);
}
template <class Make>
void add(const std::string& name, Make make, Look look = {}) {
  addAny(
      name, [make = std::move(make)](const std::any&) -> std::shared_ptr<engine::Node> { return make(); },
      look);
}

// Shows it over the current view. False when there is no such window or it could not be made.
inline bool open(const std::string& name) {
  return openAny(name, {});
}
template <class Argument>
bool open(const std::string& name, const Argument& argument) {
  return openAny(name, std::any(argument));
}

// A member of every window that others ask after, from its constructor to its destructor.
class OpenMark {
 public:
  explicit OpenMark(const std::string& name);
  OpenMark(const OpenMark&) = delete;
  OpenMark& operator=(const OpenMark&) = delete;
  ~OpenMark();

 private:
  std::string name_;
};
bool isOpen(const std::string& name);

// To a window that is open and listens for this type.
template <class Record>
void hand(const std::string& name, const Record& record) {
  engine::send("window " + name, record);
}
template <class Record, class F>
void listen(const engine::Owner& window, const std::string& name, F f) {
  engine::subscribe(window, "window " + name, [f = std::move(f)](const engine::Event& event) {
    if (const auto* record = event.as<Record>()) f(*record);
  });
}

}  // namespace windows
