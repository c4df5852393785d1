/*
 * Lists the gift messages for the message layer: requests are entered with sent, replies with
 * received, each under its name, and giftsMessages hands out the list as a view.
 */
#include "net/protocol/gifts.h"
#include "net/protocol/table.h"

namespace {

// The array takes its length from the entries, so a new message needs only a line of its own here.
constexpr MessageEntry kMessages[] = {
    sent<mtPtclLottery_invoke>("EncodePtclCILottery"),
    sent<mtPtclGetRegAward_body>("EncodeGetRegAwardInvoke"),
    sent<mtPtclMonthSign_invoke>("EncodeMonthSignInvoke"),
    sent<mtPtclGetRegAwardNew_body>("EncodeGetRegAwardNewInvoke"),
    sent<mtPtclTimedGiftOpen_invoke>("EncodeTimedGiftOpenInvoke"),

    received<mtPtclSignInDaily_resp>("DecodeSignInDailyResp"),
    received<mtPtclLottery_resp>("DecodePtclCRLottery"),
    received<mtPtclRegAwardCfg_resp>("DecodeRegAwardCfgResp"),
    received<mtPtclGetRegAward_resp>("DecodeGetRegAwardResp"),
    received<mtPtclMonthSignCfg_resp>("DecodeMonthSignCfgResp"),
    received<mtPtclMonthSign_resp>("DecodeMonthSignResp"),
    received<mtPtclRegAwardNewCfg_resp>("DecodeRegAwardNewCfgResp"),
    received<mtPtclGetRegAwardNew_resp>("DecodeGetRegAwardNewResp"),
    received<mtPtclGetTimedGift_resp>("DecodeGetTimedGiftResp"),
    received<mtPtclTimedGiftOpen_resp>("DecodeTimedGiftOpenResp"),
    received<mtPtclTimedAwardsCfg_resp>("DecodeTimedAwardsCfgResp"),
    received<mtPtclTimedAwards_resp>("DecodeTimedAwardsResp"),
    received<mtPtclDailyGiftList_resp>("DecodeDailyGiftListResp"),
};

}  // namespace

std::span<const MessageEntry> giftsMessages() {
  // The table has static storage, so the returned span stays valid after the call.
  return kMessages;
}
