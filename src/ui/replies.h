// What a view hears of the server: one table by message, and the wait layer of its own requests.
#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "engine/node.h"
#include "net/protocol/message_key.h"

// What hears a record, or only that it has come.
template <class F>
concept Handler = !std::convertible_to<F, MessageKey>;

class Replies {
 public:
  using Deal = std::function<void(const Message&)>;

  // `endsWait`: takes the wait layer off, whoever has asked. Heard again it replaces the one before.
  void hear(const MessageKey& key, bool endsWait, Deal deal);
  void deal(const Message& message);

  // Behind the wait layer, which goes with the reply, whoever handles that.
  void request(const MessageKey& key, const std::vector<char>& message);
  void goOn(const MessageKey& reply);  // while it is dealt with: it has more parts, and the wait goes on
  void connectionLost();
  void left(const engine::Node& view);  // nobody else takes the wait layer off when the reply comes later

 private:
  struct Reply {
    bool endsWait = false;
    Deal deal;
  };
  std::map<MessageKey, Reply> replies_;
  std::optional<MessageKey> awaited_;  // the last one asked for
};
