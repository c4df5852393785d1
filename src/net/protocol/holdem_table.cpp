#include "net/protocol/command.h"
#include "net/protocol/holdem.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclDzDesk_All>(72, "EncodeDzDeskCI_All"),
    received<mtPtclDzDesk_All>(0x8048, "DecodeDzDeskCR_All"),
    received<mtPtclDzDesk_All>(0x9048, "DecodeDzDeskSI_All"),
};

constexpr const char* kCommandNames[] = {
    "E_CMD_DZ_DESK_READY", "E_CMD_DZ_DESK_WAGER",  "E_CMD_DZ_DESK_ADDWAGER", "E_CMD_DZ_DESK_LOGIN",
    "E_CMD_DZ_DESK_LEAVE", "E_CMD_DZ_DESK_RESULT", "E_CMD_DZ_DESK_VOICE",
};

}  // namespace

std::span<const MessageEntry> holdemMessages() {
  return kMessages;
}

const char* getDzNameByCmdId(int cmd) {
  return commandName(cmd, kCommandNames);
}
