/*
 * Registers mail, chat, notices and tips with their ids and directions. Ids come from the records,
 * save for the goods notice, whose record serves two. table.cpp reads the list once, when its
 * index is built.
 */
#include "net/protocol/social.h"
#include "net/protocol/table.h"

namespace {

// Pushes at 0x9000 and above stand among the received rows and, the chat apart, have no request
// here.
constexpr MessageEntry kMessages[] = {
    sent<mtPtclWorldChat_body>("EncodeWorldChat"),
    sent<mtPtclGetMailList_body>("EncodeMailList"),
    sent<mtPtclGetMailDetail_body>("EncodeMailDetail"),
    sent<mtPtclGetTips_invoke>("EncodePtclCIGetTips"),
    sent<mtPtclMailDetailV2_invoke>("EncodePtclCIMailDetailV2"),

    received<mtPtclWorldChat_resp>("DecodeWorldChatResp"),
    received<mtPtclGetMailList_resp>("DecodeMailListResp"),
    received<mtPtclGetMailDetail_resp>("DecodeMailDetailResp"),
    received<mtPtclGetTips_resp>("DecodePtclCRGetTips"),
    received<mtPtclOfficalNotice_resp>("DecodePtclCROfficalNotice"),
    received<mtPtclMailListV2_resp>("DecodePtclCRMailListV2"),
    received<mtPtclMailDetailV2_resp>("DecodePtclCRMailDetailV2"),
    received<mtPtclWorldChat_bc>("DecodeWorldChatBC"),
    received<mtPctlNoticeBroadCast>("DecodeNoticeBroadCast"),
    received<mtPtclAutoMail_bc>("DecodeSIAutoMail"),
    received<mtPtclNoticeWithGoods_bc>(mtPtclNoticeWithGoods_bc::kNotice, "DecodeSINoticeWithGoods"),
    received<mtPtclNoticeWithGoods_bc>(mtPtclNoticeWithGoods_bc::kVipRewards, "DecodeSIVipRewards"),
};

}  // namespace

// The span points into static storage and stays valid.
std::span<const MessageEntry> socialMessages() {
  return kMessages;
}
