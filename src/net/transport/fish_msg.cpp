/*
 * Recognises, by the header's id and one command byte, the packets that MsgQueue keeps in the
 * background and in clearMsgByType.
 */
#include "net/transport/fish_msg.h"

#include "net/protocol/charge.h"
#include "net/protocol/desk.h"
#include "net/protocol/message_key.h"

bool isLimitPtclId(const char* packet) {
  const int id = Message(packet, sizeof(mtPtclHeader)).id();
  if (id == mtPctlCharge_resp::kId || id == mtPctlCharge_bc::kId) return true;
  // The lottery shares its reply id with other commands of the envelope, so the command byte must
  // match as well.
  return id == MessageKey(E_CMD_FL_DESK_LOTTERY).going(MessageKey::kReply).id &&
         packet[offsetof(mtPtclFLDesk_All, ucCMDId)] == E_CMD_FL_DESK_LOTTERY;
}
