// What the Java host wants of the scenes: the way back to the login,
// and an account that it has brought bound.
#pragma once

#include "net/transport/fish_msg.h"

class OpenQuestions;
class Requests;
class Screen;
class Switching;

class HostEvents {
 public:
  HostEvents(const Screen& screen, Switching& switching, Requests& requests, OpenQuestions& questions)
      : screen_(screen), switching_(switching), requests_(requests), questions_(questions) {}
  void dealJniMsg(HostEvent event);

 private:
  void sendAccountBinding();

  const Screen& screen_;
  Switching& switching_;
  Requests& requests_;
  OpenQuestions& questions_;
};
