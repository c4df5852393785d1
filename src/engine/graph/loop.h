// What the frame loop calls of its parts, and what they learn of nodes that come and go.
#pragma once

#include <cstdint>

namespace engine {

class Node;
struct LifeMark;

namespace loop {

// Lengths of time below this are rounding.
inline constexpr double kInstant = 1e-6;

// The frame to which what happens now belongs. What starts in a frame takes its first step in the next one.
uint64_t frame();

// Around touches and keys, which come before the step of their frame.
class Input {
 public:
  Input();
  ~Input();
  Input(const Input&) = delete;
  Input& operator=(const Input&) = delete;
};

void runActions(double seconds);
void dropEndedActions();
void runFrameFunctions(double seconds);
void advanceTimers(double seconds);  // the clock goes on; what was started before begins to count
void runTimers();

void restTimers(LifeMark& mark);
void wakeTimers(LifeMark& mark);
void endTimers(LifeMark& mark);
void endFrameFunction(LifeMark& mark);

// Touches held in a branch that is hidden or leaves. A node that takes itself away in its own handler does
// not hear of it.
void cancelTouchesOfHidden(const Node& branch);
void cancelTouchesOfLeaving(const Node& branch);
void cancelAllTouches();

// The end of a test.
void forgetActions();
void forgetFrameFunctions();
void forgetTimers();
void forgetEvents();
void forgetTouches();
void forgetKeys();

}  // namespace loop
}  // namespace engine
