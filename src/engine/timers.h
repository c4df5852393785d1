// Timers belong to an owner and a text key. Those of a node wait until it is in the running scene, rest while
// it is not, and end when it is removed; those of any other owner run until they are cancelled
// or the owner ends.
#pragma once

#include <functional>
#include <string>

#include "engine/owner.h"

namespace engine {

using TimerFunction = std::function<void(double seconds)>;  // since its last call

inline constexpr int kForEver = -1;

// Calls f after `delay` (below 0: after one interval), then every `interval` seconds, 1 + repeats times.
// Interval 0 means once a frame; a pending timer of the same key is replaced.
void every(const Owner& owner, const std::string& key, double interval, TimerFunction f,
           int repeats = kForEver, double delay = -1);
void once(const Owner& owner, const std::string& key, double delay, std::function<void()> f);
bool isScheduled(const Owner& owner, const std::string& key);
void cancel(const Owner& owner, const std::string& key);
void cancelTimers(const Owner& owner);  // the per-frame function too

// One per owner, before the timers of the frame; lower priorities first, then by order of scheduling.
void everyFrame(const Owner& owner, int priority, TimerFunction f);
void cancelEveryFrame(const Owner& owner);

}  // namespace engine
