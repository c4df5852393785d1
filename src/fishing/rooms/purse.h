// What the counters of the local player show: what he owns, less what is still on its way across the screen.
// The server keeps the book; here only the showing waits.
#pragma once

#include <cstdint>
#include <vector>

class Purse {
 public:
  void add(int amount) { pending_.push_back(amount); }  // won, but its coins are still flying
  bool land(int amount);                                // one of that amount; false: there is none
  void clear() { pending_.clear(); }
  bool isEmpty() const { return pending_.empty(); }
  // An impossible sum means that something was lost on the way: then all of it is shown.
  std::uint32_t shown(std::uint32_t owned);

 private:
  std::vector<int> pending_;
};
