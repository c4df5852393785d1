// Messages in the order in which they came: in slots of the pool and, when none was free, behind these in a
// list of their own. Its owner guards it; the pool's mutex is taken inside.
#pragma once

#include <algorithm>
#include <deque>
#include <vector>

#include "net/transport/msg_pool.h"

class SlotQueue {
 public:
  // It never takes more slots than `mostSlots`, which leaves the others to whoever needs them.
  explicit SlotQueue(std::size_t mostSlots) : mostSlots_(mostSlots) { slots_.reserve(mostSlots); }

  bool empty() const { return slots_.empty() && waiting_.empty(); }
  // So many messages wait without a slot that nobody can be reading them any more.
  bool isFlooded() const { return waiting_.size() >= kFlood; }

  // The slot that the message got, MsgPool::kSlots when it waits for one.
  int push(const FishMsg& msg);
  // The oldest message in its slot, which the caller returns to the pool; -1 when there is none, or no slot.
  int pop();
  // The oldest message itself, which needs no slot. There must be one.
  FishMsg take();

  template <class Predicate>
  bool contains(Predicate predicate) const {
    return std::ranges::any_of(slots_, predicate, slotOf) || std::ranges::any_of(waiting_, predicate);
  }
  template <class Predicate>
  void dropIf(Predicate predicate) {
    std::erase_if(slots_, [&](int index) {
      const bool drop = predicate(slotOf(index));
      if (drop) MsgPool::getInstance().pushMsg(index);
      return drop;
    });
    std::erase_if(waiting_, predicate);
  }

 private:
  static constexpr std::size_t kFlood = 4000;

  static const FishMsg& slotOf(int index) { return MsgPool::getInstance().getMsgByIndex(index); }

  std::size_t mostSlots_;
  std::vector<int> slots_;
  std::deque<FishMsg> waiting_;
};
