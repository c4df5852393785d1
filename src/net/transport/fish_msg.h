// One message on its way between threads: a slot of MsgPool.
#pragma once

#include <cstdint>

#include "net/protocol/message.h"

// The values of SendData::cmd that are no message id.
enum SendCommand : std::int32_t {
  kWakeUp = 0,  // without data: says nothing and is skipped
  kConnect = 0xF001,
  kDisconnect = 0xF002,
};

// An entry of the send queue.
struct SendData {
  char data[kPacketCapacity];  // the record to encode, header first
  std::uint16_t length;
  char host[128];  // with the connect command only, as the port
  std::uint16_t port;
  std::int32_t cmd;  // a SendCommand or the message id
  std::int32_t tag;  // server type that the entry belongs to, -1 for none
};

// A decoded message from the game server, or the news that the connection has failed.
struct NetworkMessage {
  std::int32_t status;           // 1: a message, -1: a failure
  char packet[kPacketCapacity];  // the record, header first; after a failed send the record that was to go

  Message message() const { return {packet, kPacketCapacity}; }
};

// What the payment screen reported, with the values it was opened with.
struct PaymentResult {
  std::int32_t result;  // above 0: paid
  std::int32_t userId;
  std::int32_t amount;
  std::int32_t chargeId;
  std::int32_t payPoint;
  std::int32_t entrance;
  std::int32_t serverId;
};

enum class HostEvent : std::int32_t { returnToLogin = 1, accountBound = 2 };

enum class MsgKind : std::int32_t { none = 0, network = 1, payment = 2, send = 3, host = 4 };

struct alignas(8) FishMsg {
  MsgKind kind;  // says which of the following holds
  union {
    SendData send;
    NetworkMessage network;
    PaymentResult payment;
    HostEvent event;
  };
};

// Charge results and the lottery's answer: messages that survive the background and the clearing of queues.
bool isLimitPtclId(const char* packet);
