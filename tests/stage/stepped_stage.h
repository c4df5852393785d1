// The stepped harness: the whole game runs without window, sound card and network, frame by frame.
#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "engine/geometry.h"
#include "engine/node.h"
#include "engine/touch.h"

namespace engine::testing {

// A shown node of the running scene, by name or path ("window/ok"), and a place on it that a finger reaches.
// Else `problem` says what is in the way: missing, hidden, out of sight, under a modal window. Of several
// with that name the first one that can be reached counts.
struct Target {
  Node* node = nullptr;  // for the running call only
  Vec2 place;
  std::string problem;
};
Target findTarget(const std::string& name);

// Hears what goes wrong in a Stage; without one a failed call throws std::runtime_error.
// tests/engine/stage_test.h passes it on to GoogleTest.
void setReport(std::function<void(const std::string& problem)> report);

// Hears after every frame of a Stage how many seconds it took: what lies outside the game and goes by its time.
void setCompanion(std::function<void(double seconds)> hears);

template <class T>
concept WidgetName = std::convertible_to<T, std::string>;

// Begins with a fresh layer: no scene, settings in memory, silent sound, web pages without a browser
// (noting_host.h), an empty writable folder of its own, a wall clock that starts on 2024-03-15 at 12:00 UTC and goes
// on with the frames. At its end the scene leaves, and nodes of an ended scene that are still alive are reported.
class Stage {
 public:
  Stage();
  ~Stage();
  Stage(const Stage&) = delete;
  Stage& operator=(const Stage&) = delete;

  void show(std::shared_ptr<Node> scene);  // replaces the scene and runs the frame in which it enters
  void frames(int count = 1);
  void seconds(double seconds);  // in frames of 1/60 s
  void settle();                 // finishes background work and runs the frame that hears of it

  // A tap takes two frames: one between press and release, and one after it.
  // False when the widget cannot be tapped.
  void tap(Vec2 place);
  template <WidgetName Name>
  bool tap(const Name& widget) {
    return tapWidget(std::string(widget));
  }
  void press(Vec2 place, int finger = 0);
  template <WidgetName Name>
  bool press(const Name& widget, int finger = 0) {
    return pressWidget(std::string(widget), finger);
  }
  void drag(Vec2 to, int finger = 0, int moves = 5);  // one move a frame, from where the finger is
  void release(int finger = 0);
  void key(Key key);
  void type(const std::string& utf8);  // into the text field that has the keyboard

  // The scene leaves and everything that was started ends; nothing calls back any more.
  void end();
  // After that, the nodes that outlived their scene; "" when there are none.
  std::string finish();
  const std::string& folder() const { return folder_; }  // the writable one

 private:
  bool tapWidget(const std::string& name);
  bool pressWidget(const std::string& name, int finger);

  std::string folder_;
  std::map<int, Vec2> fingers_;
  int64_t frames_ = 0;
  bool finished_ = false;
};

}  // namespace engine::testing
