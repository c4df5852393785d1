// The fixture for tests that need frames, scenes or services of the engine layer.
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "tests/stage/stepped_stage.h"

class StageTest : public ::testing::Test {
 private:
  struct Report {
    Report() {
      engine::testing::setReport([](const std::string& problem) { ADD_FAILURE() << problem; });
    }
    ~Report() { engine::testing::setReport({}); }
  } report_;  // outlives the stage, whose end still reports

 protected:
  // While the members of the test still live: exit hooks and cancelled touches may write to them.
  void TearDown() override { stage.end(); }

  engine::testing::Stage stage;
};
