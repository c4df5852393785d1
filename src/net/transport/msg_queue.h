// The messages that are ready for the main thread, which drains them once a frame.
#pragma once

#include <deque>
#include <mutex>
#include <vector>

#include "net/transport/fish_msg.h"

class MsgQueue {
 public:
  static MsgQueue& getInstance();

  // Queues a filled slot of the pool. While the fishing room is in the background, messages of the game
  // server are dropped instead, but for those of isLimitPtclId.
  void put_RecvQue(int index);
  // The oldest slot, which the caller returns to the pool; -1 when there is none.
  int get_RecvQue();

  // From the host's threads. These are never lost: without a free slot they wait in a list of their own.
  void putPayment(const PaymentResult& result);
  void putHostEvent(HostEvent event);

  // Drops what the game server sent and what else is queued, but for payment results and host events.
  void clear();
  void clearAtEndOfGame();  // drops these too
  // Drops the messages of one kind, but for those of isLimitPtclId.
  void clearMsgByType(MsgKind kind);

 private:
  MsgQueue();
  void putFromHost(const FishMsg& msg);
  void giveSlotsToWaiting();
  template <class Predicate>
  void dropIf(Predicate predicate);

  std::mutex mutex_;  // the pool's mutex may be taken while this one is held, never the other way round
  std::vector<int> ready_;
  std::deque<FishMsg> waiting_;
};
