#include "net/transport/fish_msg.h"

#include "net/protocol/desk.h"

namespace {

constexpr int kChargeReply = 0x8014;
constexpr int kPushBit = 0x1000;
constexpr int kDeskReply = 0x8019;

}  // namespace

bool isLimitPtclId(const char* packet) {
  const int id = Message(packet, sizeof(mtPtclHeader)).id();
  if ((id & ~kPushBit) == kChargeReply) return true;
  return id == kDeskReply && packet[offsetof(mtPtclFLDesk_All, ucCMDId)] == E_CMD_FL_DESK_LOTTERY;
}
