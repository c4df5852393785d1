#include "net/protocol/command.h"
#include "net/protocol/landlord.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclDDZ_All>(77, "EncodeDDZCI_All"),
    received<mtPtclDDZ_All>(0x804D, "DecodeDDZCR_All"),
    received<mtPtclDDZ_All>(0x904D, "DecodeDDZSI_All"),
};

constexpr const char* kCommandNames[] = {
    "E_CMD_FL_DDZ_LOGIN",    "E_CMD_FL_DDZ_CARD_DEAL", "E_CMD_FL_DDZ_CARD_GRAB",
    "E_CMD_FL_DDZ_CARD_OUT", "E_CMD_FL_DDZ_OVER",      "E_CMD_FL_DDZ_RESTORE",
    "E_CMD_FL_DDZ_LEAVE",    "E_CMD_FL_DDZ_USER",      "E_CMD_FL_DDZ_ROOM",
};

}  // namespace

std::span<const MessageEntry> landlordMessages() {
  return kMessages;
}

const char* getDDZCmdNameById(int cmd) {
  return commandName(cmd, kCommandNames);
}
