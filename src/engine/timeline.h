// Plays the timelines of a layout or a skeleton: keys for each node and property,
// frame events, an end callback.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/node.h"

namespace engine {

// A frame event: its name, and whole numbers by name where the file gives some.
struct FrameEvent {
  std::string name;
  int frame = 0;
  std::vector<std::pair<std::string, int>> values;
  int value(const std::string& key, int otherwise = 0) const;
};

// Bound to a root node; goes on only while that is in the running scene, and ends with it.
class Timeline {
 public:
  // The player of a node that came from a layout; null for any other, and for a layout without timelines.
  static Timeline* of(Node* root);

  virtual ~Timeline() = default;
  virtual void play(bool loop) = 0;                           // the whole, from frame 0
  virtual bool play(const std::string& name, bool loop) = 0;  // a named part; false when there is none
  virtual void playFrames(int first, int last, bool loop) = 0;
  virtual void showFrame(int frame) = 0;  // and stand there
  virtual void pause() = 0;
  virtual void resume() = 0;  // after a pause; one that has ended or was stopped stays so
  virtual void stop() = 0;    // values stay where they are
  virtual bool isPlaying() const = 0;
  virtual bool has(const std::string& name) const = 0;
  virtual int frame() const = 0;
  virtual double seconds() const = 0;  // of the part that plays, at speed 1
  virtual void setSpeed(float factor) = 0;
  virtual void onFrameEvent(std::function<void(const FrameEvent&)> f) = 0;
  virtual void onEnd(std::function<void()> f) = 0;  // of one that does not loop; it may play again from here
};

}  // namespace engine
