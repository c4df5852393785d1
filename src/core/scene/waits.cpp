/*
 * Keeps the list of those who wait and shows or hides the scene's wait layer to match. Entries
 * come in through begin; heard, left, arrived and connected take them out through end, which also
 * tells the layer when somebody else has become the longest waiting. The mark sinceLoss parts what
 * was asked before a loss of the connection from what was asked after it.
 */
#include "core/scene/waits.h"

#include <algorithm>

#include "core/scene/screen.h"
#include "net/transport/net_state.h"

void Waits::begin(Waiting waiting, const std::string& text) {
  if (screen_.isSentAway()) return;  // nobody answers
  waiting.sinceLoss = ServerSocket == 0;
  const auto same = std::ranges::find_if(waiting_, [&](const Waiting& one) { return one.isSame(waiting); });
  // One who asks again keeps his place in the order, so nobody stands in the list twice.
  if (same == waiting_.end())
    waiting_.push_back(waiting);
  else
    *same = waiting;
  if (RunningScene* const scene = screen_.scene()) scene->showait(true, text);
}

// Whoever waits longest decides when the layer loses its patience.
void Waits::end(const std::function<bool(const Waiting&)>& isOver) {
  if (waiting_.empty()) return;
  // A copy, because erase_if moves the elements of the vector.
  const Waiting longest = waiting_.front();
  std::erase_if(waiting_, isOver);
  RunningScene* const scene = screen_.scene();
  if (!scene) return;
  if (waiting_.empty())
    scene->showait(false, "");
  else if (!waiting_.front().isSame(longest))
    scene->waitAnew();
}

void Waits::endAll() {
  waiting_.clear();
  if (RunningScene* const scene = screen_.scene()) scene->showait(false, "");
}

bool Waits::isShown() const {
  const RunningScene* const scene = screen_.scene();
  return scene && scene->isShowWait();
}

void Waits::heard(const RunningView& view) {
  end([&](const Waiting& one) { return one.isSame({.view = &view}) || one.isSame({}); });
  // With an empty list end returns at once, so a layer that still stands is hidden here.
  if (waiting_.empty()) endAll();
}

void Waits::left(const RunningView& view) {
  end([&](const Waiting& one) { return one.isSame({.view = &view}); });
}

void Waits::arrived(int message) {
  end([&](const Waiting& one) { return one.isSame({.message = message}); });
}

bool Waits::connectionLost(bool connectsAgain) {
  const bool isOldNews = connectsAgain && ServerSocket > 0;
  if (isOldNews) return isShown();  // for what the new connection was asked
  std::erase_if(waiting_, [&](const Waiting& one) { return !connectsAgain || !one.sinceLoss; });
  if (!waiting_.empty()) return true;
  // This entry belongs to nobody and isn't marked sinceLoss, so connected removes it and thereby
  // hides the layer.
  if (isShown()) waiting_.emplace_back();
  return false;
}

// What was asked for over an older one is lost, also when nobody has told of that.
void Waits::connected() {
  end([](const Waiting& one) { return !one.sinceLoss; });
  if (ServerSocket == 0) return;  // it has gone again
  for (Waiting& one : waiting_) one.sinceLoss = false;
}
