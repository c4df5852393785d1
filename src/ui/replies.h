// What a view hears of the server: one table by message, and the wait layer of its own requests.
#pragma once

#include <concepts>
#include <functional>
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
  using IsMine = std::function<bool(const Message&)>;

  // Several may hear the same, in the order in which they were added. They stay as long as the view: whoever
  // adds one belongs to it and adds it once. `endsWait`: takes the wait layer off, whoever has asked.
  void hear(const MessageKey& key, bool endsWait, Deal deal);
  // For a SingleRequest, the only one for this reply. Those that aren't its own are not heard, and end no wait.
  void claim(const MessageKey& reply, bool endsWait, IsMine isMine, Deal deal);
  void deal(const Message& message);

  // Behind the wait layer, which goes with the reply, whoever handles that.
  void request(const MessageKey& key, const std::vector<char>& message);
  void goOn(const MessageKey& reply);  // while it is dealt with: it has more parts, and the wait goes on
  void connectionLost();
  void left(const engine::Node& view);  // nobody else takes the wait layer off when the reply comes later

 private:
  struct Listener {
    MessageKey key;
    bool endsWait;
    Deal deal;
    IsMine isMine;  // for a claimed reply
  };
  std::vector<Listener> listeners_;
  std::optional<MessageKey> awaited_;  // the last one asked for
};
