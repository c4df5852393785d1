#include "net/protocol/social.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclWorldChat_body>(11, "EncodeWorldChat"),
    sent<mtPtclGetMailList_body>(12, "EncodeMailList"),
    sent<mtPtclGetMailDetail_body>(13, "EncodeMailDetail"),
    sent<mtPtclGetTips_invoke>(65, "EncodePtclCIGetTips"),
    sent<mtPtclMailDetailV2_invoke>(74, "EncodePtclCIMailDetailV2"),

    received<mtPtclWorldChat_resp>(0x800B, "DecodeWorldChatResp"),
    received<mtPtclGetMailList_resp>(0x800C, "DecodeMailListResp"),
    received<mtPtclGetMailDetail_resp>(0x800D, "DecodeMailDetailResp"),
    received<mtPtclGetTips_resp>(0x8041, "DecodePtclCRGetTips"),
    received<mtPtclOfficalNotice_resp>(0x8047, "DecodePtclCROfficalNotice"),
    received<mtPtclMailListV2_resp>(0x8049, "DecodePtclCRMailListV2"),
    received<mtPtclMailDetailV2_resp>(0x804A, "DecodePtclCRMailDetailV2"),
    received<mtPtclWorldChat_bc>(0x900B, "DecodeWorldChatBC"),
    received<mtPctlNoticeBroadCast>(0x9011, "DecodeNoticeBroadCast"),
    received<mtPtclAutoMail_bc>(0x9032, "DecodeSIAutoMail"),
    received<mtPtclNoticeWithGoods_bc>(0x903A, "DecodeSINoticeWithGoods"),
    received<mtPtclNoticeWithGoods_bc>(0x903B, "DecodeSIVipRewards"),
};

}  // namespace

std::span<const MessageEntry> socialMessages() {
  return kMessages;
}
