/*
 * Binds the records of the rank boards, the selection lists and the dragon nest to message ids,
 * directions and names. Rows without a number take the id from the record's own kId; a record that
 * serves several ids gets it in the row. table.cpp collects the list and sorts it by direction and
 * id, so the order of rows here doesn't matter, but a pair of direction and id has to be unique
 * for a lookup to have one answer.
 */
#include "net/protocol/dragon_nest.h"
#include "net/protocol/ranks.h"
#include "net/protocol/table.h"

namespace {

// The desk lists stand here twice with the same records: 76 with reply 0x804C, and 81 with 0x8051.
constexpr MessageEntry kMessages[] = {
    sent<mtPtclSelectionInfo_invoke>("EncodePtclCISelectionInfo"),
    sent<mtPtclSelectionDeskList_invoke>(76, "EncodePtclCISelectionDeskList"),
    sent<mtPtclDragonHall_invoke>("EncodePtclDragonHall"),
    sent<mtPtclSelectionDeskList_invoke>(81, "EncodePtclCISelectionDeskList"),
    sent<mtPtclDragonUserInfo_invoke>("EncodePtclDragonUserInfo"),
    sent<mtPtclDragonUserLevelup_invoke>("EncodePtclDragonUserLevelup"),
    sent<mtPtclDragonBox_invoke>("EncodePtclDragonBox"),
    sent<mtPtclDragonBoxOpen_invoke>("EncodePtclDragonBoxOpen"),
    sent<mtPtclDragonBoxAddtoSock_invoke>("EncodePtclDragonBoxAddtoSock"),
    sent<mtPtclDragonBoxBuy_invoke>("EncodePtclDragonBoxBuy"),
    sent<mtPtclOtherRankList_invoke>("EncodeOtherRankListInvoke"),
    sent<mtPtclGoodsRankMessage_invoke>("EncodeGoodsRankMessageInvoke"),
    sent<mtPtclCLownRankList_invoke>("EncodeCLownRankListInvoke"),

    received<mtPtclSelectionInfo_resp>("DecodePtclCRSelectionInfo"),
    received<mtPtclSelectionDeskList_resp>(0x804C, "DecodePtclCRSelectionDeskList"),
    received<mtPtclDragonHall_resp>("DecodePtclDragonHallResp"),
    received<mtPtclSelectionDeskList_resp>(0x8051, "DecodePtclCRSelectionDeskList"),
    received<mtPtclDragonUserInfo_resp>("DecodePtclDragonUserInfoResp"),
    received<mtPtclDragonUserLevelup_resp>("DecodePtclDragonUserLevelupResp"),
    received<mtPtclDragonBox_resp>("DecodePtclDragonBoxResp"),
    received<mtPtclDragonBoxOpen_resp>("DecodePtclDragonBoxOpenResp"),
    received<mtPtclDragonBoxAddtoSock_resp>("DecodePtclDragonBoxAddtoSockResp"),
    received<mtPtclDragonBoxBuy_resp>("DecodePtclDragonBoxBuyResp"),
    received<mtPtclGetDragonRank_resp>("DecodeCRGetDragonRank"),
    received<mtPtclOtherRankList_resp>("DecodeOtherRankListResp"),
    received<mtPtclGoodsRankMessage_resp>("DecodeGoodsRankMessageResp"),
    received<mtPtclClownRankList_bc>(mtPtclClownRankList_bc::kReply, "DecodeClownRankListBC"),
    received<mtPtclClownRankList_bc>(mtPtclClownRankList_bc::kPush, "DecodeClownRankListBC"),
};

}  // namespace

// The index keeps pointers into this array, which works because an array at namespace scope lives
// as long as the program.
std::span<const MessageEntry> ranksMessages() {
  return kMessages;
}
