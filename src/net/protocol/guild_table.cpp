#include "net/protocol/guild.h"
#include "net/protocol/guild_unused.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclGUOpen_invoke>(92, "EncodePtclGUOpen"),
    sent<mtPtclGUCreate_invoke>(93, "EncodePtclGUCreate"),
    sent<mtPtclGUSearch_invoke>(94, "EncodePtclGUSearch"),
    sent<mtPtclGUApply_invoke>(95, "EncodePtclGUApply"),
    sent<mtPtclGUGroupRefresh_invoke>(96, "EncodePtclGUGroupRefresh"),
    sent<mtPtclGUGroupChat_invoke>(97, "EncodePtclGUGroupChat"),
    sent<mtPtclGUGroupOut_invoke>(98, "EncodePtclGUGroupOut"),
    sent<mtPtclGUMgrTransfer_invoke>(99, "EncodePtclGUMgrTransfer"),
    sent<mtPtclGUMgrSummary_invoke>(100, "EncodePtclGUMgrSummary"),
    sent<mtPtclGUMgrList_invoke>(101, "EncodePtclGUMgrList"),
    sent<mtPtclGUMgrAgree_invoke>(102, "EncodePtclGUMgrAgree"),
    sent<mtPtclGUMgrDismiss_invoke>(103, "EncodePtclGUMgrDismiss"),
    sent<mtPtclGUMgrRemove_invoke>(104, "EncodePtclGUMgrRemove"),
    sent<mtPtclGURoomCreate_invoke>(105, "EncodePtclGURoomCreate"),
    sent<mtPtclGURoomLogin_invoke>(106, "EncodePtclGURoomLogin"),
    sent<mtPtclGUGroupUpgrade_invoke>(123, "EncodePtclGUGroupUpgrade"),
    sent<mtPtclGUGroupRedPacket_invoke>(124, "EncodePtclGUGroupRedPacket"),
    sent<mtPtclGrabRedPacket_invoke>(125, "EncodePtclGUGrabRedPacket"),
    sent<mtPtclGURefreshMem_invoke>(126, "EncodePtclGUMemRefresh"),
    sent<mtPtclGUInfoRefresh_invoke>(127, "EncodePtclGUInfoRefresh"),
    sent<mtPtclRedPacketDiliverInfo_invoke>(128, "EncodePtclRedPacketDiliverInfo"),
    sent<mtPtclGUApplyMgrList_invoke>(129, "EncodePtclGUApplyMgrList"),
    sent<mtPtclGURename_invoke>(134, "EncodeGURenameInvoke"),
    sent<mtPtclGuApplySeting_invoke>(136, "EncodeGuApplySetingInvoke"),
    sent<mtPtclGuWarehouseStorage_invoke>(162, "EncodeWarehouseStorageInvoke"),
    sent<mtPtclGuWarehouseRetrieval_invoke>(163, "EncodeWarehouseRetrievalInvoke"),

    // Two replies don't follow the rule of request + 0x8000.
    received<mtPtclGUMgrDismiss_resp>(0x0807, "DecodeCRGUMgrDismiss"),
    received<mtPtclGUMgrRemove_resp>(0x0808, "DecodeCRGUMgrRemove"),
    received<mtPtclGUOpen_resp>(0x805C, "DecodeCRGUOpen"),
    received<mtPtclGUCreate_resp>(0x805D, "DecodeCRGUCreate"),
    received<mtPtclGUSearch_resp>(0x805E, "DecodeCRGUSearch"),
    received<mtPtclGUApply_resp>(0x805F, "DecodeCRGUApply"),
    received<mtPtclGUGroupRefresh_resp>(0x8060, "DecodeCRGUGroupRefresh"),
    received<mtPtclGUGroupChat_resp>(0x8061, "DecodeCRGUGroupChat"),
    received<mtPtclGUGroupOut_resp>(0x8062, "DecodeCRGUGroupOut"),
    received<mtPtclGUMgrTransfer_resp>(0x8063, "DecodeCRGUMgrTransfer"),
    received<mtPtclGUMgrSummary_resp>(0x8064, "DecodeCRGUMgrSummary"),
    received<mtPtclGUMgrList_resp>(0x8065, "DecodeCRGUMgrList"),
    received<mtPtclGUMgrAgree_resp>(0x8066, "DecodeCRGUMgrAgree"),
    received<mtPtclGURoomCreate_resp>(0x8069, "DecodeCRGURoomCreate"),
    received<mtPtclGURoomLogin_resp>(0x806A, "DecodeCRGURoomLogin"),
    received<mtPtclGURoomList_resp>(0x8074, "DecodeCRGURoomList"),
    received<mtPtclGUGroupUpgrade_resp>(0x807B, "DecodeCRGUGroupUpgrade"),
    received<mtPtclGUGroupRedPacket_resp>(0x807C, "DecodeCRGUGroupRedPacket"),
    received<mtPtclGrabRedPacket_resp>(0x807D, "DecodeCRGUGrabRedPacket"),
    received<mtPtclGURefreshMem_resp>(0x807E, "DecodeCRGUMemRefresh"),
    received<mtPtclGUInfoRefresh_resp>(0x807F, "DecodeCRGUInfoRefresh"),
    received<mtPtclRedPacketDiliverInfo_resp>(0x8080, "DecodeCRGURedPacketDiliverInfo"),
    received<mtPtclGUApplyMgrList_resp>(0x8081, "DecodeCRApplyGUMgrList"),
    received<mtPtclGURename_resp>(0x8086, "DecodeGURenameResp"),
    received<mtPtclGuApplySeting_resp>(0x8088, "DecodeGuApplySetingResp"),
    received<mtPtclGuWarehouseList_resp>(0x80A1, "DecodeWarehouseListResp"),
    received<mtPtclGuWarehouseStorage_resp>(0x80A2, "DecodeWarehouseStorageResp"),
    received<mtPtclGuWarehouseRetrieval_resp>(0x80A3, "DecodeWarehouseRetrievalResp"),
    received<mtPtclGUGroupChat_bc>(0x9061, "DecodeSIGUGroupChat"),
    received<mtPtclGUNotice_bc>(0x906B, "DecodeSIGUNotice"),
};

}  // namespace

std::span<const MessageEntry> guildMessages() {
  return kMessages;
}
