/*
 * Keeps a view's listeners by message key and hands an arriving record to those it is meant for.
 * request sends a message and makes the view wait for its reply; deal ends that wait, if the
 * record calls for it, before any listener runs.
 */
#include "ui/replies.h"

#include <algorithm>
#include <cassert>
#include <iterator>
#include <utility>

#include "core/scene/message_rows.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/waits.h"

void Replies::hear(const MessageKey& key, bool endsWait, Deal deal) {
  message_rows::checkHeard(key);
  listeners_.push_back({key, endsWait, std::move(deal), {}});
}

void Replies::claim(const MessageKey& reply, bool endsWait, IsMine isMine, Deal deal) {
  [[maybe_unused]] const auto isClaimed = [&](const Listener& other) {
    return other.isMine && other.key == reply;
  };
  assert(std::ranges::none_of(listeners_, isClaimed) && "one SingleRequest for each reply");
  hear(reply, endsWait, std::move(deal));
  // hear appends at the end, so the last listener is the one just added.
  listeners_.back().isMine = std::move(isMine);
}

void Replies::deal(const Message& message) {
  MessageKey command = message.id();
  command.command = commandOf(message);
  // A key fits either with the command taken from the record or exactly as the message's id gives
  // it.
  const auto isMeant = [&](const MessageKey& key) { return key == command || key == message.id(); };
  std::vector<Listener> heardBy;  // a copy: one of them may add others
  std::ranges::copy_if(listeners_, std::back_inserter(heardBy), isMeant, &Listener::key);
  // If a claimed listener turns the record down, it answers somebody else's request, so the
  // awaited key doesn't end the wait either. A remaining listener with endsWait still does.
  const bool isOthers =
      std::erase_if(heardBy, [&](const Listener& one) { return one.isMine && !one.isMine(message); }) > 0;
  const bool isAwaited = !isOthers && awaited_ && isMeant(*awaited_);
  if (std::ranges::any_of(heardBy, &Listener::endsWait) || isAwaited) {
    // This comes before the listeners are called: one of them may send a new request, whose wait
    // must not be cleared here.
    awaited_.reset();
    SceneMgr::getInstance().waits().heard(view_);
  }
  for (const Listener& listener : heardBy) listener.deal(message);
}

void Replies::request(const MessageKey& key, const std::vector<char>& message) {
  MessageKey reply = key;
  reply.id += MessageKey::kReply;
  waitFor(reply);
  SceneMgr::getInstance().send_SendQue(message.data(), static_cast<int>(message.size()));
}

// Who has left the scene hears nothing any more.
void Replies::waitFor(const MessageKey& message) {
  if (!view_.isRunning()) return;
  awaited_ = message;
  SceneMgr::getInstance().waits().begin(view_);
}
