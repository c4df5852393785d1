/*
 * Lists the messages of two records, which serve as request and reply alike, for the index in
 * table.cpp, and names the dog race's commands.
 */
#include "net/protocol/command.h"
#include "net/protocol/races.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclDR_All>(89, "EncodeDRCI_All"),         sent<mtPtclSC_All>(90, "EncodeSCCI_All"),

    received<mtPtclDR_All>(0x8059, "DecodeDRCR_All"), received<mtPtclSC_All>(0x805A, "DecodeSCCR_All"),
    received<mtPtclDR_All>(0x9059, "DecodeDRSI_All"),
};

// The null at index 5 holds its place, so that LEAVE stays at 6.
constexpr const char* kDogRaceNames[] = {
    "E_CMD_FL_DR_LOGIN", "E_CMD_FL_DR_BET", "E_CMD_FL_DR_CHART", "E_CMD_FL_DR_BET_DETAIL",
    "E_CMD_FL_DR_OVER",  nullptr,           "E_CMD_FL_DR_LEAVE",
};

}  // namespace

std::span<const MessageEntry> racesMessages() {
  return kMessages;
}

const char* getDRCmdNameById(int cmd) {
  return commandName(cmd, kDogRaceNames);
}
