// Official notices and the server's broadcasts run through one line above the room cards.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "net/protocol/message.h"
#include "ui/mar_queue_node.h"

class GameMain;

class HallNotices {
 public:
  void judgeUseOfficalNotice();  // asks for them, unless they are known
  void sendOfficalNotice();
  void dealOfficalNotice(const Message& message);
  void startOfficalNotice();  // those that are known
  void dealPtclNoticeBroadcast(const Message& message);

 protected:
  explicit HallNotices(GameMain& hall) : hall_(hall) {}

 private:
  // Made with the first texts; null when it was there already, or there is no place for it.
  std::shared_ptr<MarQueueNode> createMarquee(const std::vector<std::string>& texts);

  GameMain& hall_;
  std::weak_ptr<MarQueueNode> marquee_;
  bool showsOfficial_ = false;
};
