/*
 * Hands out slots by index. popMsg takes from the front of the free list, and pushMsg zeroes the
 * slot and appends it at the end, so a new holder finds no old content.
 */
#include "net/transport/msg_pool.h"

#include <numeric>
#include <utility>

MsgPool& MsgPool::getInstance() {
  static auto& instance =
      *new MsgPool;  // never destroyed: the network threads use it until the process has ended
  return instance;
}

MsgPool::MsgPool() {
  init();
}

void MsgPool::init() {
  slots_.fill(FishMsg{});
  free_.resize(kSlots);
  std::iota(free_.begin(), free_.end(), 0);
}

int MsgPool::popMsg() {
  const std::lock_guard lock(mutex_);
  if (free_.empty()) return -1;
  const int index = free_.front();
  free_.erase(free_.begin());
  return index;
}

void MsgPool::pushMsg(int index) {
  if (index < 0 || index >= kSlots) return;
  // Zeroing comes before the index is listed as free: afterwards another thread could already hold
  // the slot, and its message would be wiped.
  slots_[index] = FishMsg{};
  const std::lock_guard lock(mutex_);
  free_.push_back(index);
}

FishMsg& MsgPool::getMsgByIndex(int index) {
  return index >= 0 && index < kSlots ? slots_[index] : spare_;
}

HeldMsg& HeldMsg::operator=(HeldMsg&& other) noexcept {
  // A move onto itself keeps the slot: release() leaves -1 in index_, exchange puts the index
  // back, and pushMsg ignores the -1.
  MsgPool::getInstance().pushMsg(std::exchange(index_, other.release()));
  return *this;
}

int HeldMsg::release() {
  return std::exchange(index_, -1);
}
