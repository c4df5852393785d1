/*
 * Ties each guild message type to a text name and hands the whole list out as a read-only view.
 * Entries made with sent are the requests; those made with received are the replies and, at the
 * end, two broadcasts. No id is passed here: types such as mtPtclGUGroupChat_invoke bring their
 * own as kId, and a fields overload beside the type gives the order of its members. The array is a
 * compile-time constant, so guildMessages needs no setup before it is called and shares no
 * changing state.
 */
#include "net/protocol/guild.h"
#include "net/protocol/guild_unused.h"
#include "net/protocol/table.h"

namespace {

// The names are plain text and don't always follow the type: mtPtclGURefreshMem_invoke goes with
// "EncodePtclGUMemRefresh", so a search for one won't find the other. A request and its reply need
// an entry each: chat has 97 under sent, 0x8061 under received, and its broadcast 0x9061 as a
// third. The room list, the warehouse list and the notice are only received; no request for them
// stands in this array.
constexpr MessageEntry kMessages[] = {
    sent<mtPtclGUOpen_invoke>("EncodePtclGUOpen"),
    sent<mtPtclGUCreate_invoke>("EncodePtclGUCreate"),
    sent<mtPtclGUSearch_invoke>("EncodePtclGUSearch"),
    sent<mtPtclGUApply_invoke>("EncodePtclGUApply"),
    sent<mtPtclGUGroupRefresh_invoke>("EncodePtclGUGroupRefresh"),
    sent<mtPtclGUGroupChat_invoke>("EncodePtclGUGroupChat"),
    sent<mtPtclGUGroupOut_invoke>("EncodePtclGUGroupOut"),
    sent<mtPtclGUMgrTransfer_invoke>("EncodePtclGUMgrTransfer"),
    sent<mtPtclGUMgrSummary_invoke>("EncodePtclGUMgrSummary"),
    sent<mtPtclGUMgrList_invoke>("EncodePtclGUMgrList"),
    sent<mtPtclGUMgrAgree_invoke>("EncodePtclGUMgrAgree"),
    sent<mtPtclGUMgrDismiss_invoke>("EncodePtclGUMgrDismiss"),
    sent<mtPtclGUMgrRemove_invoke>("EncodePtclGUMgrRemove"),
    sent<mtPtclGURoomCreate_invoke>("EncodePtclGURoomCreate"),
    sent<mtPtclGURoomLogin_invoke>("EncodePtclGURoomLogin"),
    sent<mtPtclGUGroupUpgrade_invoke>("EncodePtclGUGroupUpgrade"),
    sent<mtPtclGUGroupRedPacket_invoke>("EncodePtclGUGroupRedPacket"),
    sent<mtPtclGrabRedPacket_invoke>("EncodePtclGUGrabRedPacket"),
    sent<mtPtclGURefreshMem_invoke>("EncodePtclGUMemRefresh"),
    sent<mtPtclGUInfoRefresh_invoke>("EncodePtclGUInfoRefresh"),
    sent<mtPtclRedPacketDiliverInfo_invoke>("EncodePtclRedPacketDiliverInfo"),
    sent<mtPtclGUApplyMgrList_invoke>("EncodePtclGUApplyMgrList"),
    sent<mtPtclGURename_invoke>("EncodeGURenameInvoke"),
    sent<mtPtclGuApplySeting_invoke>("EncodeGuApplySetingInvoke"),
    sent<mtPtclGuWarehouseStorage_invoke>("EncodeWarehouseStorageInvoke"),
    sent<mtPtclGuWarehouseRetrieval_invoke>("EncodeWarehouseRetrievalInvoke"),

    // Two replies don't follow the rule of request + 0x8000.
    received<mtPtclGUMgrDismiss_resp>("DecodeCRGUMgrDismiss"),
    received<mtPtclGUMgrRemove_resp>("DecodeCRGUMgrRemove"),
    received<mtPtclGUOpen_resp>("DecodeCRGUOpen"),
    received<mtPtclGUCreate_resp>("DecodeCRGUCreate"),
    received<mtPtclGUSearch_resp>("DecodeCRGUSearch"),
    received<mtPtclGUApply_resp>("DecodeCRGUApply"),
    received<mtPtclGUGroupRefresh_resp>("DecodeCRGUGroupRefresh"),
    received<mtPtclGUGroupChat_resp>("DecodeCRGUGroupChat"),
    received<mtPtclGUGroupOut_resp>("DecodeCRGUGroupOut"),
    received<mtPtclGUMgrTransfer_resp>("DecodeCRGUMgrTransfer"),
    received<mtPtclGUMgrSummary_resp>("DecodeCRGUMgrSummary"),
    received<mtPtclGUMgrList_resp>("DecodeCRGUMgrList"),
    received<mtPtclGUMgrAgree_resp>("DecodeCRGUMgrAgree"),
    received<mtPtclGURoomCreate_resp>("DecodeCRGURoomCreate"),
    received<mtPtclGURoomLogin_resp>("DecodeCRGURoomLogin"),
    received<mtPtclGURoomList_resp>("DecodeCRGURoomList"),
    received<mtPtclGUGroupUpgrade_resp>("DecodeCRGUGroupUpgrade"),
    received<mtPtclGUGroupRedPacket_resp>("DecodeCRGUGroupRedPacket"),
    received<mtPtclGrabRedPacket_resp>("DecodeCRGUGrabRedPacket"),
    received<mtPtclGURefreshMem_resp>("DecodeCRGUMemRefresh"),
    received<mtPtclGUInfoRefresh_resp>("DecodeCRGUInfoRefresh"),
    received<mtPtclRedPacketDiliverInfo_resp>("DecodeCRGURedPacketDiliverInfo"),
    received<mtPtclGUApplyMgrList_resp>("DecodeCRApplyGUMgrList"),
    received<mtPtclGURename_resp>("DecodeGURenameResp"),
    received<mtPtclGuApplySeting_resp>("DecodeGuApplySetingResp"),
    received<mtPtclGuWarehouseList_resp>("DecodeWarehouseListResp"),
    received<mtPtclGuWarehouseStorage_resp>("DecodeWarehouseStorageResp"),
    received<mtPtclGuWarehouseRetrieval_resp>("DecodeWarehouseRetrievalResp"),
    received<mtPtclGUGroupChat_bc>("DecodeSIGUGroupChat"),
    received<mtPtclGUNotice_bc>("DecodeSIGUNotice"),
};

}  // namespace

// The array has static storage, so the span stays valid until the program ends and the caller has
// nothing to free.
std::span<const MessageEntry> guildMessages() {
  // The span takes its length from the array, so a new entry is included without a count to
  // update.
  return kMessages;
}
