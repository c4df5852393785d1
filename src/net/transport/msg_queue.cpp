#include "net/transport/msg_queue.h"

#include <algorithm>

#include "net/transport/msg_pool.h"
#include "net/transport/net_state.h"

namespace {

constexpr int kFishingRoom = 3;  // scene tag

bool isFromHost(const FishMsg& msg) {
  return msg.kind == MsgKind::payment || msg.kind == MsgKind::host;
}

bool outlivesClearing(const FishMsg& msg) {
  return msg.kind == MsgKind::network && isLimitPtclId(msg.network.packet);
}

bool isUnwanted(const FishMsg& msg) {
  return net::inBackground && net::currentScene == kFishingRoom && msg.kind == MsgKind::network &&
         !outlivesClearing(msg);
}

}  // namespace

MsgQueue& MsgQueue::getInstance() {
  static auto& instance = *new MsgQueue;  // never destroyed, as the pool
  return instance;
}

MsgQueue::MsgQueue() {
  ready_.reserve(MsgPool::kSlots);
}

void MsgQueue::put_RecvQue(int index) {
  if (index == -1) return;
  MsgPool& pool = MsgPool::getInstance();
  if (isUnwanted(pool.getMsgByIndex(index))) return pool.pushMsg(index);
  const std::lock_guard lock(mutex_);
  ready_.push_back(index);
}

int MsgQueue::get_RecvQue() {
  const std::lock_guard lock(mutex_);
  giveSlotsToWaiting();
  if (ready_.empty()) return -1;
  const int index = ready_.front();
  ready_.erase(ready_.begin());
  return index;
}

void MsgQueue::putPayment(const PaymentResult& result) {
  FishMsg msg{MsgKind::payment};
  msg.payment = result;
  putFromHost(msg);
}

void MsgQueue::putHostEvent(HostEvent event) {
  FishMsg msg{MsgKind::host};
  msg.event = event;
  putFromHost(msg);
}

void MsgQueue::putFromHost(const FishMsg& msg) {
  const std::lock_guard lock(mutex_);
  waiting_.push_back(msg);
  giveSlotsToWaiting();
}

void MsgQueue::giveSlotsToWaiting() {
  MsgPool& pool = MsgPool::getInstance();
  while (!waiting_.empty()) {
    const int index = pool.popMsg();
    if (index == -1) return;
    pool.getMsgByIndex(index) = waiting_.front();
    waiting_.pop_front();
    ready_.push_back(index);
  }
}

void MsgQueue::clear() {
  dropIf([](const FishMsg& msg) { return !isFromHost(msg); });
}

void MsgQueue::clearAtEndOfGame() {
  dropIf([](const FishMsg&) { return true; });
}

void MsgQueue::clearMsgByType(MsgKind kind) {
  dropIf([kind](const FishMsg& msg) { return msg.kind == kind && !outlivesClearing(msg); });
}

template <class Predicate>
void MsgQueue::dropIf(Predicate predicate) {
  MsgPool& pool = MsgPool::getInstance();
  const std::lock_guard lock(mutex_);
  std::erase_if(ready_, [&](int index) {
    const bool drop = predicate(pool.getMsgByIndex(index));
    if (drop) pool.pushMsg(index);
    return drop;
  });
  std::erase_if(waiting_, predicate);
}
