// Whether a request is out: one that must not go out twice. It comes back with its answer, or when the
// connection is lost or left that would bring it. One that a live connection leaves unanswered for a minute
// ends that connection.
#pragma once

#include <functional>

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
  bool comeBack();            // false when none is out
  // Of an answer that says he has too little for it: the game has believed him to have more, and asks what he has.
  static void checkPurse(int result);

 private:
  void netStateChanged(int state);
  void lose();
  void wait(double passed);

  int messageId_ = 0, serverType_ = 0;
  bool isOut_ = false;
  bool waitsForConnection_ = false;  // it was sent while there was none
  double waited_ = 0;                // seconds with a connection
  std::function<void()> lost_;
};
