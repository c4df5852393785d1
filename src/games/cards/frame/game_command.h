// What a side game says to its server, without holding the player up: a command with its record, or alone.
#pragma once

#include <vector>

#include "core/scene/scene_mgr.h"
#include "net/protocol/message_key.h"

namespace game_command {

inline void sendMessage(const std::vector<char>& message) {
  SceneMgr::getInstance().send_SendQue(message.data(), static_cast<int>(message.size()));
}
template <GameCommand Command>
void send(Command command) {
  sendMessage(requestOf(MessageKey(command)));
}
template <KnowsItsKey Record>
void send(const Record& record) {
  sendMessage(requestOf(keyOf<Record>(), record));
}

}  // namespace game_command
