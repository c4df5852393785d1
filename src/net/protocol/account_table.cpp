/*
 * Lists the account messages for the code that encodes and decodes packets. Each entry ties a
 * struct from account.h, with its kId and field list, to a direction and a name: requests are
 * entered as sent, replies and the maintenance notice as received.
 */
#include "net/protocol/account.h"
#include "net/protocol/table.h"

namespace {

// A new message needs its struct, its fields function and a line here. The direction matters:
// mtPtclAgentInfo is only sent, mtPtclServerMaintenace_bc only received.
constexpr MessageEntry kMessages[] = {
    sent<mtPtclGetZone_invoke>("EncodeGetZone"),
    sent<mtPtclRegsiter_body>("EncodeRegister"),
    sent<mtPtclLogin_body>("EncodeLogin"),
    sent<mtPtclReconnect_body>("EncodeCIRecconect"),
    sent<mtPtclPhoneBindCode_invoke>("EncodeCIPhoneBindCode"),
    sent<mtPtclPhoneBind_invoke>("EncodeCIPhoneBind"),
    sent<mtPtclAppStoreToTalk_body>("EncodeAppStoreTalk"),
    sent<mtGetGameAddr_invoke>("EncodeGetGameAddrInvoke"),
    sent<mtConnectGame_invoke>("EncodeConnectGameInvoke"),
    sent<mtPtclAgentInfo>("EncodeAgentInfo"),
    sent<mtPtclCertification_invoke>("EncodeCertificationInvoke"),
    sent<mtPtclBindSDK_invoke>("EncodeBindSDKInvoke"),

    received<mtPtclGetZone_resp>("DecodeGetZoneResp"),
    received<mtPtclRegsiter_resp>("DecodeRegisterResp"),
    received<mtPtclLogin_resp>("DecodeLoginResp"),
    received<mtPtclReconnect_resp>("DecodeCRReconnect"),
    received<mtPtclPhoneBindCode_resp>("DecodeCRPhoneBindCode"),
    received<mtPtclPhoneBind_resp>("DecodeCRPhoneBind"),
    received<mtPtclAppStoreToTalk_resp>("DecodeAppStoreTalkResp"),
    received<mtGetGameAddr_resp>("DecodeGetGameAddrResp"),
    received<mtConnectGame_resp>("DecodeConnectGameResp"),
    received<mtPtclCertification_resp>("DecodeCertificationResp"),
    received<mtPtclBindSDK_resp>("DecodeBindSDKResp"),
    received<mtPtclServerMaintenace_bc>("DecodeSIServerMaintenace"),
};

}  // namespace

// The span refers to the constant array above, which lives as long as the program, so callers may
// keep it.
std::span<const MessageEntry> accountMessages() {
  return kMessages;
}
