#include "net/protocol/account.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclGetZone_invoke>(0, "EncodeGetZone"),
    sent<mtPtclRegsiter_body>(1, "EncodeRegister"),
    sent<mtPtclLogin_body>(2, "EncodeLogin"),
    sent<mtPtclReconnect_body>(28, "EncodeCIRecconect"),
    sent<mtPtclPhoneBindCode_invoke>(44, "EncodeCIPhoneBindCode"),
    sent<mtPtclPhoneBind_invoke>(45, "EncodeCIPhoneBind"),
    sent<mtPtclAppStoreToTalk_body>(108, "EncodeAppStoreTalk"),
    sent<mtGetGameAddr_invoke>(109, "EncodeGetGameAddrInvoke"),
    sent<mtConnectGame_invoke>(110, "EncodeConnectGameInvoke"),
    sent<mtPtclAgentInfo>(111, "EncodeAgentInfo"),
    sent<mtPtclCertification_invoke>(130, "EncodeCertificationInvoke"),
    sent<mtPtclBindSDK_invoke>(165, "EncodeBindSDKInvoke"),

    received<mtPtclGetZone_resp>(0x8000, "DecodeGetZoneResp"),
    received<mtPtclRegsiter_resp>(0x8001, "DecodeRegisterResp"),
    received<mtPtclLogin_resp>(0x8002, "DecodeLoginResp"),
    received<mtPtclReconnect_resp>(0x801C, "DecodeCRReconnect"),
    received<mtPtclPhoneBindCode_resp>(0x802C, "DecodeCRPhoneBindCode"),
    received<mtPtclPhoneBind_resp>(0x802D, "DecodeCRPhoneBind"),
    received<mtPtclAppStoreToTalk_resp>(0x806C, "DecodeAppStoreTalkResp"),
    received<mtGetGameAddr_resp>(0x806D, "DecodeGetGameAddrResp"),
    received<mtConnectGame_resp>(0x806E, "DecodeConnectGameResp"),
    received<mtPtclCertification_resp>(0x8082, "DecodeCertificationResp"),
    received<mtPtclBindSDK_resp>(0x80A5, "DecodeBindSDKResp"),
    received<mtPtclServerMaintenace_bc>(0x9034, "DecodeSIServerMaintenace"),
};

}  // namespace

std::span<const MessageEntry> accountMessages() {
  return kMessages;
}
