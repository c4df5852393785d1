/*
 * Collects messages for the main thread in order of arrival, under one mutex. The other put
 * functions go through put_RecvQue, which filters the message and copies it into ready_;
 * get_RecvQue hands out the slot. The clearing functions differ only in the predicate they give to
 * dropIf.
 */
#include "net/transport/msg_queue.h"

#include "net/transport/net_state.h"

namespace {

constexpr int kFishingRoom = 3;  // scene tag

bool isFromHost(const FishMsg& msg) {
  return msg.kind == MsgKind::payment || msg.kind == MsgKind::host;
}

bool outlivesClearing(const FishMsg& msg) {
  // The kind is tested first, since packet lies in a union and holds a record only in a network
  // message.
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

void MsgQueue::put_RecvQue(const FishMsg& msg) {
  if (isUnwanted(msg)) return;
  const std::lock_guard lock(mutex_);
  ready_.push(msg);
}

void MsgQueue::putPayment(const PaymentResult& result) {
  FishMsg msg{MsgKind::payment};
  msg.payment = result;
  put_RecvQue(msg);
}

void MsgQueue::putHostEvent(HostEvent event) {
  FishMsg msg{MsgKind::host};
  msg.event = event;
  put_RecvQue(msg);
}

int MsgQueue::get_RecvQue() {
  const std::lock_guard lock(mutex_);
  return ready_.pop();
}

bool MsgQueue::isFlooded() {
  const std::lock_guard lock(mutex_);
  return ready_.isFlooded();
}

void MsgQueue::clear() {
  // Charge results from the server go as well here, unlike in clearMsgByType, which spares them.
  dropIf([](const FishMsg& msg) { return !isFromHost(msg); });
}

void MsgQueue::clearAtEndOfGame() {
  dropIf([](const FishMsg&) { return true; });
}

void MsgQueue::clearMsgByType(MsgKind kind) {
  dropIf([kind](const FishMsg& msg) { return msg.kind == kind && !outlivesClearing(msg); });
}

// The predicate runs with the mutex held, which is not recursive, so it must not call back into
// the queue.
template <class Predicate>
void MsgQueue::dropIf(Predicate predicate) {
  const std::lock_guard lock(mutex_);
  ready_.dropIf(predicate);
}
