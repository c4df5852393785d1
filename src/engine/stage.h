// The frame loop and its scenes. One frame: touches, actions, per-frame functions, timers, posted work, a
// scene replacement, drawing, release of what was removed.
#pragma once

#include <functional>
#include <memory>

#include "engine/node.h"

namespace engine::stage {

inline constexpr double kFrame = 1.0 / 60;
inline constexpr double kLongestFrame = 0.5;

// Asked for from anywhere and done at the end of the frame; the caller goes on using the old scene. Of
// several in one frame the last wins, and a replacement outranks the others.
void replaceScene(std::shared_ptr<Node> scene);
void pushScene(std::shared_ptr<Node> scene);  // the covered one rests
void popScene();                // the last one: the end; after a push in this frame: takes it back
std::shared_ptr<Node> scene();  // the running one; null before the first

// After the frame the scene leaves as at a replacement, then the loop stops. Later calls do no harm.
void end();
bool hasEnded();

// The loop stands still in the background; posted work waits and then runs in order.
void enterBackground();
void enterForeground();
bool isInBackground();
struct LifeCycle {  // heard by the program (start-up handler)
  std::function<void()> background, foreground;
};
void setLifeCycle(LifeCycle f);

// One frame of this many seconds, cut to the longest; the first step after a return or a replacement is
// kFrame. Drawing is the caller's (SceneGraph::draw) and comes between the two halves.
void step(double seconds);
void release();

// Forgets scenes, timers, listeners and posted work: the end of a test.
void reset();

}  // namespace engine::stage
