// Codes that the player types in for goods.
#pragma once

#include <memory>
#include <string>

#include "engine/node.h"
#include "net/protocol/message.h"

class GameMain;

class ExchangeCode {
 public:
  void showExchangeCode();
  void confirmExchangeCode(const std::string& code);
  void dealPtclExchangeCode(const Message& message);
  void forgetExchangeCode() { codeSent_ = false; }

 protected:
  explicit ExchangeCode(GameMain& hall) : hall_(hall) {}

 private:
  void sendPtclExchangeCode(const std::string& code);

  GameMain& hall_;
  bool codeSent_ = false;  // and not answered yet
  std::weak_ptr<engine::Node> window_;
};
