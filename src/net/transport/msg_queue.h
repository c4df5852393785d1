// The messages that are ready for the main thread, which drains them once a frame.
#pragma once

#include <mutex>

#include "net/transport/slot_queue.h"

class MsgQueue {
 public:
  static MsgQueue& getInstance();

  // Nothing is lost for want of a slot. While the fishing room is in the background, messages of the game
  // server are dropped, but for those of isLimitPtclId.
  void put_RecvQue(const FishMsg& msg);
  void putPayment(const PaymentResult& result);
  void putHostEvent(HostEvent event);
  // The oldest message's slot, which the caller returns to the pool; -1 when there is none.
  int get_RecvQue();
  // Thousands wait: the main thread has stopped reading them.
  bool isFlooded();

  // Drops what the game server sent and what else is queued, but for payment results and host events.
  void clear();
  void clearAtEndOfGame();  // drops these too
  // Drops the messages of one kind, but for those of isLimitPtclId.
  void clearMsgByType(MsgKind kind);

 private:
  MsgQueue() = default;
  template <class Predicate>
  void dropIf(Predicate predicate);

  std::mutex mutex_;  // the pool's mutex may be taken while this one is held, never the other way round
  SlotQueue ready_{MsgPool::kSlots};
};
