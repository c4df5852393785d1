// Whether a request is out: one that must not go out twice. It comes back with its answer, or when the
// connection is lost that would bring it.
#pragma once

#include <functional>
#include <utility>

#include "engine/owner.h"

class PendingRequest : public engine::Owner {
 public:
  PendingRequest();
  PendingRequest(const PendingRequest&) = delete;
  PendingRequest& operator=(const PendingRequest&) = delete;

  bool isOut() const { return isOut_; }
  // Whether the server has dealt with it will never be told: ask for what it may have changed.
  void whenLost(std::function<void()> f) { lost_ = std::move(f); }

 protected:
  bool goOut(int messageId);  // false while the last one is out
  bool comeBack() { return std::exchange(isOut_, false); }

 private:
  void netStateChanged(int state);
  void lose();

  int messageId_ = 0;
  bool isOut_ = false;
  bool waitsForConnection_ = false;  // it was sent while there was none
  std::function<void()> lost_;
};
