// The host of the tests: answers what it is told to, has no other method, and notes how it is called.
#pragma once

#include <gtest/gtest.h>

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/host/host_bridge.h"
#include "core/player/user_data.h"
#include "tests/engine/stage_test.h"

class HostStandIn : public HostBridge {
 public:
  std::optional<std::string> text(const std::string& method) override { return answer(texts, method); }
  std::optional<int> number(const std::string& method) override { return answer(numbers, method); }
  void call(const std::string& method, const Arguments& arguments) override {
    std::string line = method;
    for (const auto& argument : arguments)
      line += " " + (argument.index() == 0 ? std::to_string(std::get<int>(argument)) : std::get<1>(argument));
    calls.push_back(line);
  }

  std::map<std::string, std::string> texts;
  std::map<std::string, int> numbers;
  std::vector<std::string> calls;  // "pay 7 100 …"

 private:
  template <class Value>
  static std::optional<Value> answer(const std::map<std::string, Value>& answers, const std::string& method) {
    const auto found = answers.find(method);
    return found == answers.end() ? std::nullopt : std::optional(found->second);
  }
};

// A player whom nobody knows yet, on a device of his own.
class PlayerTest : public StageTest {
 protected:
  PlayerTest() {
    auto standIn = std::make_unique<HostStandIn>();
    host = standIn.get();
    host->texts["getDeviceID"] = "device";
    setHostBridge(std::move(standIn));
    UserData::reset();
  }
  ~PlayerTest() override {
    UserData::reset();
    setHostBridge(nullptr);
  }

  HostStandIn* host;
  UserData& user = UserData::getInstance();
};
