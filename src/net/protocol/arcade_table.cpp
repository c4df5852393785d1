#include "net/protocol/arcade.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclSHZ_invoke>(47, "EncodeCISHZ"),
    sent<mtPtclNNEnter_invoke>(53, "EncodeCINNEnter"),
    sent<mtPtclNNLeave_invoke>(54, "EncodeCINNLeave"),
    sent<mtPtclNNAddMoney_invoke>(55, "EncodeCINNAddMoney"),
    sent<mtPtclFruitMachine_invoke>(62, "EncodeCIFruit"),
    sent<mtPtclGuessNum_invoke>(64, "EncodeCIFMGuess"),

    received<mtPtclSHZ_resp>(0x802F, "DecodeCRSHZ"),
    received<mtPtclNNEnter_resp>(0x8035, "DecodeCRNNEnter"),
    received<mtPtclNNLeave_resp>(0x8036, "DecodeCRNNLeave"),
    received<mtPtclNNAddMoney_resp>(0x8037, "DecodeCRNNAddMoney"),
    received<mtPtclFruitMachine_resp>(0x803E, "DecodeCRFruit"),
    received<mtPtclGuessNum_resp>(0x8040, "DecodeSIFMGuess"),
    received<mtPtclNNMoney_broadcast>(0x9038, "DecodeSINNMoneyBroadcast"),
    received<mtPtclNNResult_broadcast>(0x9039, "DecodeSINNResultBroadcast"),
};

}  // namespace

std::span<const MessageEntry> arcadeMessages() {
  return kMessages;
}
