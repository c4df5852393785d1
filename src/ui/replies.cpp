#include "ui/replies.h"

#include <utility>

#include "core/scene/scene_mgr.h"

void Replies::hear(const MessageKey& key, bool endsWait, Deal deal) {
  replies_[key] = {endsWait, std::move(deal)};
}

void Replies::deal(const Message& message) {
  MessageKey command = message.id();
  command.command = commandOf(message);
  auto found = replies_.find(command);
  if (found == replies_.end()) found = replies_.find(message.id());
  const Reply reply = found == replies_.end() ? Reply{} : found->second;  // it may change the table
  if (reply.endsWait || awaited_ == command || awaited_ == MessageKey(message.id())) {
    awaited_.reset();
    SceneMgr::getInstance().showWait(false);
  }
  if (reply.deal) reply.deal(message);
}

void Replies::request(const MessageKey& key, const std::vector<char>& message) {
  awaited_ = key;
  awaited_->id += MessageKey::kReply;
  SceneMgr::getInstance().showWait(true);
  SceneMgr::getInstance().send_SendQue(message.data(), static_cast<int>(message.size()));
}

void Replies::goOn(const MessageKey& reply) {
  awaited_ = reply;
  SceneMgr::getInstance().showWait(true);
}

// The wait layer went with it, unless the request waits for the new connection.
void Replies::connectionLost() {
  if (!SceneMgr::getInstance().isShowWait()) awaited_.reset();
}

// That of another scene is not ours.
void Replies::left(const engine::Node& view) {
  if (!std::exchange(awaited_, std::nullopt)) return;
  for (engine::Node* node = view.parent(); node; node = node->parent())
    if (auto* scene = dynamic_cast<RunningScene*>(node)) scene->showait(false, "");
}
