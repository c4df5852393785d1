// How long tests wait, in real time, for what another thread or a server does.
#pragma once

#include <chrono>
#include <thread>

namespace peer {

inline constexpr std::chrono::seconds kLongestWait{60};  // a machine under heavy load takes its time

// Until the condition holds; `meanwhile` runs between two looks at it. False after the longest wait.
template <class Condition, class Frame>
bool await(const Condition& condition, const Frame& meanwhile) {
  const auto end = std::chrono::steady_clock::now() + kLongestWait;
  while (!condition()) {
    if (std::chrono::steady_clock::now() > end) return false;
    meanwhile();
    std::this_thread::sleep_for(std::chrono::microseconds(100));
  }
  return true;
}

}  // namespace peer
