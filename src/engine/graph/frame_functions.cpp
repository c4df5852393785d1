// Functions that run in every frame, by priority and then by order of scheduling.
#include <algorithm>
#include <memory>
#include <vector>

#include "engine/graph/loop.h"
#include "engine/lasting.h"
#include "engine/timers.h"

namespace engine {

struct FrameFunction {
  LifeMark* mark;  // null when it was cancelled
  int priority;
  uint64_t frame;  // in which it was started
  TimerFunction f;
};

namespace {

// New functions wait in `starting`, so `running` is not rearranged while it is walked.
struct FrameFunctions {
  std::vector<std::unique_ptr<FrameFunction>> running, starting;
};

FrameFunctions& all() {
  return lasting<FrameFunctions>();
}

void dropCancelled(std::vector<std::unique_ptr<FrameFunction>>& functions) {
  std::erase_if(functions, [](const auto& function) { return !function->mark; });
}

void admitStarted() {
  auto& [running, starting] = all();
  dropCancelled(running);
  dropCancelled(starting);
  // Those scheduled in the current frame stay behind for a later one; the partition is stable to
  // keep the order of scheduling.
  const auto waiting = std::stable_partition(
      starting.begin(), starting.end(), [](const auto& function) { return function->frame < loop::frame(); });
  for (auto started = starting.begin(); started != waiting; ++started) {
    // Finds the place behind all of equal priority: among 0, 5, 5 a new 0 goes second and a new 5
    // last.
    const auto place =
        std::upper_bound(running.begin(), running.end(), *started,
                         [](const auto& one, const auto& other) { return one->priority < other->priority; });
    running.insert(place, std::move(*started));
  }
  starting.erase(starting.begin(), waiting);
}

// The function may cancel or replace itself, so it is not in its place while it runs.
void call(FrameFunction& function, double seconds) {
  TimerFunction f = std::move(function.f);
  f(seconds);
  // Cancelled meanwhile, it has no mark, and the function is released here, after it has returned.
  if (function.mark) function.f = std::move(f);
}

}  // namespace

// An owner has one such function at a time. The old one is cancelled first, so passing an empty
// function only cancels.
void everyFrame(const Owner& owner, int priority, TimerFunction f) {
  cancelEveryFrame(owner);
  const auto mark = owner.life().lock();
  if (!mark || !f) return;
  auto function =
      std::make_unique<FrameFunction>(FrameFunction{mark.get(), priority, loop::frame(), std::move(f)});
  mark->frameFunction = function.get();
  all().starting.push_back(std::move(function));
}

void cancelEveryFrame(const Owner& owner) {
  if (const auto mark = owner.life().lock()) loop::endFrameFunction(*mark);
}

void loop::endFrameFunction(LifeMark& mark) {
  if (!mark.frameFunction) return;
  FrameFunction& function = *mark.frameFunction;
  mark.frameFunction = nullptr;
  // Only marks the entry; it stays in its list until dropCancelled, so a walk under way keeps its
  // indexes.
  function.mark = nullptr;
  // Released last, when both links are cut: what it holds may call back in here as it is
  // destroyed, and then finds nothing left to end.
  const TimerFunction released = std::move(function.f);
}

void loop::runFrameFunctions(double seconds) {
  admitStarted();
  auto& running = all().running;
  // A resting owner's function is passed over but keeps its place.
  for (size_t i = 0; i < running.size(); ++i)
    if (running[i]->mark && !running[i]->mark->resting) call(*running[i], seconds);
}

void loop::forgetFrameFunctions() {
  for (auto* functions : {&all().running, &all().starting}) {
    // The size is read anew each time, as releasing a function may schedule another.
    for (size_t i = 0; i < functions->size(); ++i)
      if (LifeMark* mark = (*functions)[i]->mark) endFrameFunction(*mark);
    dropCancelled(*functions);
  }
}

}  // namespace engine
