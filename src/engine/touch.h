// Fingers and keys. A touch goes to the topmost node first, children before their parent, down to the first
// that takes and swallows it; listeners with a rank come after all nodes. Each finger is followed by itself.
#pragma once

#include <functional>
#include <string>

#include "engine/geometry.h"
#include "engine/node.h"
#include "engine/owner.h"

namespace engine {

struct Touch {  // in design space
  int finger = 0;
  Vec2 start, previous, position;
};

struct TouchListener {
  std::function<bool(const Touch&)> began;  // true: takes the touch and hears of it until its end
  std::function<void(const Touch&)> moved, ended, cancelled;
  bool swallows = true;  // what is taken goes to nobody else
};

// Asked about every touch, wherever its node lies; rests while the node or a parent is hidden. One per node.
void listen(Node& node, TouchListener listener);
// The same, only for touches on the node's own area that no clipping parent hides. It reaches out by `margin` on each
// side, where nothing else lies beside the node.
void listenInside(Node& node, TouchListener listener, Size margin = {});
// Holds back every touch from what lies below until its node is removed, shown or not. Its listener hears of
// the touches while the node is shown; a press over which another blocker has come ends as a cancelled one.
void blockTouches(Node& node, TouchListener listener = {});
// Whether a blocker lies above the node (a modal window covers it).
bool isBlocked(const Node& node);
// After all nodes, lower ranks first.
void listenRanked(const Owner& owner, int rank, TouchListener listener);
// Ends every touch listener of the owner but a blocker; touches that they hold are cancelled.
void stopListening(const Owner& owner);
// Ends the touches that the node holds: it hears `cancelled` once. With `finger` only that one.
void cancelTouches(Node& node, int finger = -1);

// An event with the Touch, sent for every finger that comes down, before anybody takes it.
inline constexpr const char* kTouchBegan = "touch_began";

// An event with a Wheel, sent when the mouse's wheel is turned.
inline constexpr const char* kWheelTurned = "wheel_turned";
struct Wheel {
  Vec2 position;  // of the mouse, in design space
  Vec2 notches;   // to the right, and away from the player
};

// Copying and the like are what the player means: each system has keys of its own for them.
enum class Key {
  none = 0,
  back = 6,
  enter = 35,
  backspace = 7,
  left = 23,
  right = 24,
  up = 25,
  down = 26,
  other = 1000,
  tab,
  shift,
  home,
  end,
  erase,  // what stands behind the caret
  selectAll,
  copy,
  cut,
  paste
};
// Every keyboard listener hears every key; a node's only while it is in the running scene.
void listenKeys(const Owner& owner, std::function<void(Key key, bool pressed)> f);
void stopListeningKeys(const Owner& owner);
bool isHeld(Key key);  // pressed, and not released yet

// From the window, from a script or from a test.
void touchBegan(int finger, Vec2 design);
void touchMoved(int finger, Vec2 design);
void touchEnded(int finger, Vec2 design);
void touchCancelled(int finger);
void keyPressed(Key key);
void keyReleased(Key key);
// Typed text goes to the one that asked last (the text field that has the keyboard).
void textTyped(const std::string& utf8);
void hearText(const Owner& owner, std::function<void(const std::string& utf8)> f);
void stopHearingText(const Owner& owner);

}  // namespace engine
