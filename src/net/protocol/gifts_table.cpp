#include "net/protocol/gifts.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclLottery_invoke>(63, "EncodePtclCILottery"),
    sent<mtPtclGetRegAward_body>(118, "EncodeGetRegAwardInvoke"),
    sent<mtPtclMonthSign_invoke>(121, "EncodeMonthSignInvoke"),
    sent<mtPtclGetRegAwardNew_body>(145, "EncodeGetRegAwardNewInvoke"),
    sent<mtPtclTimedGiftOpen_invoke>(150, "EncodeTimedGiftOpenInvoke"),

    received<mtPtclSignInDaily_resp>(0x800F, "DecodeSignInDailyResp"),
    received<mtPtclLottery_resp>(0x803F, "DecodePtclCRLottery"),
    received<mtPtclRegAwardCfg_resp>(0x8075, "DecodeRegAwardCfgResp"),
    received<mtPtclGetRegAward_resp>(0x8076, "DecodeGetRegAwardResp"),
    received<mtPtclMonthSignCfg_resp>(0x8078, "DecodeMonthSignCfgResp"),
    received<mtPtclMonthSign_resp>(0x8079, "DecodeMonthSignResp"),
    received<mtPtclRegAwardNewCfg_resp>(0x8090, "DecodeRegAwardNewCfgResp"),
    received<mtPtclGetRegAwardNew_resp>(0x8091, "DecodeGetRegAwardNewResp"),
    received<mtPtclGetTimedGift_resp>(0x8095, "DecodeGetTimedGiftResp"),
    received<mtPtclTimedGiftOpen_resp>(0x8096, "DecodeTimedGiftOpenResp"),
    received<mtPtclTimedAwardsCfg_resp>(0x8099, "DecodeTimedAwardsCfgResp"),
    received<mtPtclTimedAwards_resp>(0x809A, "DecodeTimedAwardsResp"),
    received<mtPtclDailyGiftList_resp>(0x80A0, "DecodeDailyGiftListResp"),
};

}  // namespace

std::span<const MessageEntry> giftsMessages() {
  return kMessages;
}
