/*
 * Lists the arcade group's messages, requests the client sends and then replies and broadcasts it
 * receives, each tied to its record type and a name, and lends the list out as a span.
 */
#include "net/protocol/arcade.h"
#include "net/protocol/table.h"

namespace {

// Internal linkage lets another group's table use the name kMessages too.
constexpr MessageEntry kMessages[] = {
    sent<mtPtclSHZ_invoke>("EncodeCISHZ"),
    sent<mtPtclNNEnter_invoke>("EncodeCINNEnter"),
    sent<mtPtclNNLeave_invoke>("EncodeCINNLeave"),
    sent<mtPtclNNAddMoney_invoke>("EncodeCINNAddMoney"),
    sent<mtPtclFruitMachine_invoke>("EncodeCIFruit"),
    sent<mtPtclGuessNum_invoke>("EncodeCIFMGuess"),

    received<mtPtclSHZ_resp>("DecodeCRSHZ"),
    received<mtPtclNNEnter_resp>("DecodeCRNNEnter"),
    received<mtPtclNNLeave_resp>("DecodeCRNNLeave"),
    received<mtPtclNNAddMoney_resp>("DecodeCRNNAddMoney"),
    received<mtPtclFruitMachine_resp>("DecodeCRFruit"),
    received<mtPtclGuessNum_resp>("DecodeSIFMGuess"),
    received<mtPtclNNMoney_broadcast>("DecodeSINNMoneyBroadcast"),
    received<mtPtclNNResult_broadcast>("DecodeSINNResultBroadcast"),
};

}  // namespace

std::span<const MessageEntry> arcadeMessages() {
  // The span takes its length from the array, so a new line needs no count.
  return kMessages;
}
