#include "net/protocol/dragon_nest.h"
#include "net/protocol/ranks.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclSelectionInfo_invoke>(75, "EncodePtclCISelectionInfo"),
    sent<mtPtclSelectionDeskList_invoke>(76, "EncodePtclCISelectionDeskList"),
    sent<mtPtclDragonHall_invoke>(80, "EncodePtclDragonHall"),
    sent<mtPtclSelectionDeskList_invoke>(81, "EncodePtclCISelectionDeskList"),
    sent<mtPtclDragonUserInfo_invoke>(82, "EncodePtclDragonUserInfo"),
    sent<mtPtclDragonUserLevelup_invoke>(83, "EncodePtclDragonUserLevelup"),
    sent<mtPtclDragonBox_invoke>(84, "EncodePtclDragonBox"),
    sent<mtPtclDragonBoxOpen_invoke>(85, "EncodePtclDragonBoxOpen"),
    sent<mtPtclDragonBoxAddtoSock_invoke>(86, "EncodePtclDragonBoxAddtoSock"),
    sent<mtPtclDragonBoxBuy_invoke>(87, "EncodePtclDragonBoxBuy"),
    sent<mtPtclOtherRankList_invoke>(122, "EncodeOtherRankListInvoke"),
    sent<mtPtclGoodsRankMessage_invoke>(131, "EncodeGoodsRankMessageInvoke"),
    sent<mtPtclCLownRankList_invoke>(132, "EncodeCLownRankListInvoke"),

    received<mtPtclSelectionInfo_resp>(0x804B, "DecodePtclCRSelectionInfo"),
    received<mtPtclSelectionDeskList_resp>(0x804C, "DecodePtclCRSelectionDeskList"),
    received<mtPtclDragonHall_resp>(0x8050, "DecodePtclDragonHallResp"),
    received<mtPtclSelectionDeskList_resp>(0x8051, "DecodePtclCRSelectionDeskList"),
    received<mtPtclDragonUserInfo_resp>(0x8052, "DecodePtclDragonUserInfoResp"),
    received<mtPtclDragonUserLevelup_resp>(0x8053, "DecodePtclDragonUserLevelupResp"),
    received<mtPtclDragonBox_resp>(0x8054, "DecodePtclDragonBoxResp"),
    received<mtPtclDragonBoxOpen_resp>(0x8055, "DecodePtclDragonBoxOpenResp"),
    received<mtPtclDragonBoxAddtoSock_resp>(0x8056, "DecodePtclDragonBoxAddtoSockResp"),
    received<mtPtclDragonBoxBuy_resp>(0x8057, "DecodePtclDragonBoxBuyResp"),
    received<mtPtclGetDragonRank_resp>(0x8058, "DecodeCRGetDragonRank"),
    received<mtPtclOtherRankList_resp>(0x807A, "DecodeOtherRankListResp"),
    received<mtPtclGoodsRankMessage_resp>(0x8083, "DecodeGoodsRankMessageResp"),
    received<mtPtclClownRankList_bc>(0x8084, "DecodeClownRankListBC"),
    received<mtPtclClownRankList_bc>(0x9084, "DecodeClownRankListBC"),
};

}  // namespace

std::span<const MessageEntry> ranksMessages() {
  return kMessages;
}
