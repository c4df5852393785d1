// What a view hears of the server: one table by message, and the wait for its own answers.
#pragma once

#include <concepts>
#include <functional>
#include <optional>
#include <vector>

#include "net/protocol/message_key.h"

class RunningView;

// What hears a record, or only that it has come.
template <class F>
concept Handler = !std::convertible_to<F, MessageKey>;

class Replies {
 public:
  using Deal = std::function<void(const Message&)>;
  using IsMine = std::function<bool(const Message&)>;

  explicit Replies(const RunningView& view) : view_(view) {}

  // Several may hear the same, in the order in which they were added. They stay as long as the view: whoever
  // adds one belongs to it and adds it once. `endsWait`: the view waits no longer, whatever it has asked for.
  void hear(const MessageKey& key, bool endsWait, Deal deal);
  // For a SingleRequest, the only one for this reply. Those that aren't its own are not heard, and end no wait.
  void claim(const MessageKey& reply, bool endsWait, IsMine isMine, Deal deal);
  void deal(const Message& message);

  // Behind the wait layer, until the reply is there, whoever handles that.
  void request(const MessageKey& key, const std::vector<char>& message);
  void waitFor(const MessageKey& message);

 private:
  struct Listener {
    MessageKey key;
    bool endsWait;
    Deal deal;
    IsMine isMine;  // for a claimed reply
  };
  const RunningView& view_;
  std::vector<Listener> listeners_;
  std::optional<MessageKey> awaited_;  // the last one asked for
};
