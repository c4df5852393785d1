// Asks the player to rate the game in the store, for a reward.
#pragma once

#include <memory>

#include "engine/node.h"
#include "net/protocol/message.h"

class GameMain;

class StoreReview {
 public:
  void showAppStorePJ();
  void confirmAppStorePJ();  // he goes there
  void dealPtclAppStoreTalk(const Message& message);

 protected:
  explicit StoreReview(GameMain& hall) : hall_(hall) {}

 private:
  void sendAppStoreTalk();

  GameMain& hall_;
  std::weak_ptr<engine::Node> prompt_;
};
