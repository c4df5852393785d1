/*
 * Drains the receive queue and sorts each message by kind: payments and host events go straight to
 * their receivers, a network message with status 1 is treated as a packet, and one with any other
 * status is reported as a lost connection.
 */
#include "core/scene/pump.h"

#include <algorithm>

#include "core/scene/events.h"
#include "net/transport/msg_pool.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"

void Pump::update() {
  // The flag is read again before each message, so once it is set in the middle of a run the rest
  // stays queued.
  while (!net::inBackground) {
    const int index = MsgQueue::getInstance().get_RecvQue();
    if (index == -1) return;
    const HeldMsg msg(index);
    dealMsg(*msg);
  }
}

void Pump::dealMsg(const FishMsg& msg) {
  switch (msg.kind) {
    case MsgKind::payment:
      return receivers_.payment(msg.payment);
    case MsgKind::host:
      return receivers_.host(msg.event);
    case MsgKind::network:
      if (msg.network.status == 1) return dealPacket(msg);
      return receivers_.lostConnection();
    default:
      return;
  }
}

void Pump::dealPacket(const FishMsg& msg) {
  const Message message = msg.network.message();
  receivers_.arrived(message.id());
  const auto& routes = receivers_.packets;
  const auto route = std::find_if(routes.begin(), routes.end(),
                                  [&](const Route& candidate) { return candidate.id == message.id(); });
  const bool isOurs = route != routes.end();
  if (isOurs) route->deal(message);
  // The order of this test matters: without a route the iterator is end() and must not be
  // dereferenced.
  if (!isOurs || route->toViewsToo) engine::send(events::kMessage, msg);
}
