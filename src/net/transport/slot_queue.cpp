/*
 * Keeps messages in order across two containers: whatever lies in slots_ is older than everything
 * in waiting_, so pop and take empty slots_ first.
 */
#include "net/transport/slot_queue.h"

int SlotQueue::push(const FishMsg& msg) {
  MsgPool& pool = MsgPool::getInstance();
  // While others wait, a new message may not take a slot even if one is free, or it would overtake
  // them.
  const bool maySlot = waiting_.empty() && slots_.size() < mostSlots_;
  const int index = maySlot ? pool.popMsg() : -1;
  if (index == -1) {
    waiting_.push_back(msg);
    return MsgPool::kSlots;
  }
  pool.getMsgByIndex(index) = msg;
  slots_.push_back(index);
  return index;
}

int SlotQueue::pop() {
  if (!slots_.empty()) {
    const int index = slots_.front();
    slots_.erase(slots_.begin());
    return index;
  }
  const int index = waiting_.empty() ? -1 : MsgPool::getInstance().popMsg();
  if (index == -1) return -1;
  MsgPool::getInstance().getMsgByIndex(index) = waiting_.front();
  waiting_.pop_front();
  return index;
}

FishMsg SlotQueue::take() {
  // The message is copied out before the temporary HeldMsg dies and returns the slot to the pool.
  if (!slots_.empty()) return *HeldMsg(pop());
  const FishMsg msg = waiting_.front();
  waiting_.pop_front();
  return msg;
}
