// The 100 slots in which messages travel between threads, so that handing one over is passing an index. What
// finds none free waits: slot_queue.h.
#pragma once

#include <array>
#include <mutex>
#include <vector>

#include "net/transport/fish_msg.h"

class MsgPool {
 public:
  static constexpr int kSlots = 100;

  static MsgPool& getInstance();

  // The slot that has been free for longest, all zeros; -1 when none is free.
  int popMsg();
  // Returns a slot; its content is gone. Any other index is ignored.
  void pushMsg(int index);
  // For an index that is none: a spare slot that nobody reads.
  FishMsg& getMsgByIndex(int index);

 private:
  MsgPool();
  void init();

  std::array<FishMsg, kSlots> slots_;
  FishMsg spare_{};
  std::vector<int> free_;  // guarded by mutex_; a slot's content belongs to whoever holds its index
  std::mutex mutex_;
};

// Holds a slot and returns it to the pool at the end of its life.
class HeldMsg {
 public:
  explicit HeldMsg(int index) : index_(index) {}
  HeldMsg(HeldMsg&& other) noexcept : index_(other.release()) {}
  HeldMsg& operator=(HeldMsg&& other) noexcept;
  ~HeldMsg() { MsgPool::getInstance().pushMsg(index_); }

  int release();  // gives the slot up without returning it
  FishMsg& operator*() const { return MsgPool::getInstance().getMsgByIndex(index_); }
  FishMsg* operator->() const { return &**this; }

 private:
  int index_;
};
