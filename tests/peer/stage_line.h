// A phone's line that goes by the frames of a test's stage, which are shorter than real ones.
//
//   StageLine line({.roundTrip = 0.3});
//   server.putBehind(line);
#pragma once

#include "tests/peer/phone_line.h"
#include "tests/stage/stepped_stage.h"

class StageLine : public peer::PhoneLine {
 public:
  explicit StageLine(const peer::Reception& reception = {}) : PhoneLine(reception) {
    advance(0);
    engine::testing::setCompanion([this](double seconds) { advance(seconds); });
  }
  ~StageLine() { engine::testing::setCompanion({}); }
};
