// The program leaves the screen and comes back.
#pragma once

#include "core/scene/view.h"

class NetFailures;
class Requests;
class Screen;
class Waits;

// Holds only references, so the four objects must outlive it. entered_ pairs the two calls: it is
// true from enterBackGroud() until the next enterForeGroud().
class Background {
 public:
  Background(const Screen& screen, Requests& requests, NetFailures& failures, Waits& waits)
      : screen_(screen), requests_(requests), failures_(failures), waits_(waits) {}

  void enterBackGroud();
  void enterForeGroud();
  bool entered() const { return entered_; }

 private:
  void dropAnswers(RunningView::Outdated outdated);
  void returnToRoom();

  const Screen& screen_;
  Requests& requests_;
  NetFailures& failures_;
  Waits& waits_;
  bool entered_ = false;
};
