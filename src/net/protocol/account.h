// Registration, login, reconnection, the way to a game server, and what binds an account to a person.
#pragma once

#include "net/protocol/common.h"

// kId names the message on the wire. Replies in this header carry the id of their request plus
// 0x8000, as 0 and 0x8000 here.
struct mtPtclGetZone_invoke {
  static constexpr int kId = 0;
  std::int32_t iZoneArgA;
  std::uint32_t uiZoneArgB;
  std::uint32_t uiZoneArgC;
  std::uint8_t ucZoneArgD;
  std::uint8_t ucZoneArgE;
  char pcZone[128];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetZone_invoke& r) {
  // The order of this list is the order on the wire, whatever the order of the members in the
  // struct. Changing it, or the type of a member, changes the format for both ends.
  wire(r.iZoneArgA, r.uiZoneArgB, r.uiZoneArgC, r.ucZoneArgD, r.ucZoneArgE, r.pcZone);
}

struct mtPtclGetZone_resp {
  static constexpr int kId = 0x8000;
  std::int16_t sResult;
  std::uint16_t usZoneArgA;
  std::uint32_t uiZoneArgB;
  std::int32_t iZoneArgC;
  std::uint8_t ucZoneArgD;
  char pcZone[128];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetZone_resp& r) {
  wire(r.sResult, r.usZoneArgA, r.uiZoneArgB, r.iZoneArgC, r.ucZoneArgD, r.pcZone);
}

// A part of the registration, not a message of its own, and so without a kId.
struct mtPtclDeviceInfo {
  char VTName[40];  // vendor
  char IMEI[20];
  char IMSI[20];
  char DeviceID[64];
  char Os[20];
  std::int32_t VTID;
  std::int16_t SVID;  // sub-vendor
  std::int16_t Width;
  std::int16_t Height;
  char pcReserve1[32];
  char pcReserve2[128];
};
template <class Wire>
void fields(Wire& wire, mtPtclDeviceInfo& r) {
  // VTID and SVID come right after VTName here, though the struct has them behind the texts.
  wire(r.VTName, r.VTID, r.SVID, r.IMEI, r.IMSI, r.DeviceID, r.Os, r.Width, r.Height);
  // Each reserve is read only while something is left. pcReserve2 can't be present without
  // pcReserve1, so a further field belongs behind both, under a test of its own.
  if (wire.textLeft()) wire(r.pcReserve1);  // older clients end here
  if (wire.textLeft()) wire(r.pcReserve2);
}

struct mtPtclRegsiter_body {
  static constexpr int kId = 1;
  // The 16 raw bytes of the digest, not its 32 hexadecimal digits.
  std::uint8_t pcPwd[16];  // MD5
  char pcNickName[64];
  mtPtclDeviceInfo stDevice;
  std::int32_t lVersion;
  std::uint8_t ucNet;
  std::uint8_t ucReserve;
  std::uint8_t ucRegFlag;  // always 1
  std::uint16_t usChargeVer;
  std::uint16_t usApkVersion;
  char pcPackageName[48];
  char pcAppPramas[1200];
};
template <class Wire>
void fields(Wire& wire, mtPtclRegsiter_body& r) {
  // Differs from the struct: pcPackageName comes before the two versions, and ucReserve and
  // ucRegFlag close the message behind pcAppPramas.
  wire(r.pcPwd, r.pcNickName, r.stDevice, r.lVersion, r.ucNet, r.pcPackageName, r.usChargeVer, r.usApkVersion,
       r.pcAppPramas, r.ucReserve, r.ucRegFlag);
}

// Brings the new user id together with a session key; mtPtclLogin_resp brings only the key, since
// there the client sent the id itself.
struct mtPtclRegsiter_resp {
  static constexpr int kId = 0x8001;
  std::int16_t sResult;  // FAIL_SERVER_MAINTENACE: pcNotice tells why
  std::int32_t iUserId;
  std::int32_t iSessionKey;
  char pcNickName[64];
  char pcNotice[256];
  std::int16_t sIOSCtrl;
};
template <class Wire>
void fields(Wire& wire, mtPtclRegsiter_resp& r) {
  wire(r.sResult, r.iUserId, r.iSessionKey, r.pcNickName, r.pcNotice, r.sIOSCtrl);
}

// Carries only a few device values, where the registration sends a whole mtPtclDeviceInfo.
struct mtPtclLogin_body {
  static constexpr int kId = 2;
  std::int32_t iUserId;
  std::uint8_t pcPwd[16];  // MD5
  std::int32_t iVTID;
  std::int16_t sSVID;
  std::uint8_t ucNet;
  std::uint8_t ucAuto;
  std::int32_t lVersion;
  char pcPackageName[48];
  std::uint16_t usChargeVer;
  std::uint16_t usApkVersion;
  std::uint8_t ucReserve;
  char pcDeviceID[64];
};
template <class Wire>
void fields(Wire& wire, mtPtclLogin_body& r) {
  wire(r.iUserId, r.pcPwd, r.iVTID, r.sSVID, r.ucNet, r.ucAuto, r.lVersion, r.pcPackageName, r.usChargeVer,
       r.usApkVersion, r.ucReserve, r.pcDeviceID);
}

struct mtPtclLogin_resp {
  static constexpr int kId = 0x8002;
  std::int16_t sResult;  // FAIL_CHARGE_VER: pcNotice and pcExtra tell more
  std::int32_t iSessionKey;
  char pcNotice[256];
  std::int16_t sIOSCtrl;
  char pcExtra[256];
};
template <class Wire>
void fields(Wire& wire, mtPtclLogin_resp& r) {
  wire(r.sResult, r.iSessionKey, r.pcNotice, r.sIOSCtrl, r.pcExtra);
}

// Login with the key of the last one, first on every new connection to the hall.
struct mtPtclReconnect_body {
  // 28 is 0x1C, hence 0x801C for the reply.
  static constexpr int kId = 28;
  std::int32_t iUserId;
  // Stands in for the password, which this message doesn't carry.
  std::int32_t iSessionKey;
  std::int32_t iVTID;
  std::int16_t sSVID;
  std::uint16_t usChargeVer;
  std::int32_t lVersion;
  char pcPackageName[48];
  std::uint8_t ucNet;
  std::uint8_t ucReserve;
  std::uint16_t usApkVersion;
  std::uint16_t usPort;
  char pcHost[16];
  char pcAddr[128];
  char pcDeviceID[64];
};
template <class Wire>
void fields(Wire& wire, mtPtclReconnect_body& r) {
  // lVersion and pcPackageName go before usChargeVer, and ucReserve goes almost last, unlike in
  // the struct.
  wire(r.iUserId, r.iSessionKey, r.iVTID, r.sSVID, r.lVersion, r.pcPackageName, r.usChargeVer, r.ucNet,
       r.usApkVersion, r.usPort, r.pcHost, r.pcAddr, r.ucReserve, r.pcDeviceID);
}

struct mtPtclReconnect_resp {
  static constexpr int kId = 0x801C;
  std::int16_t sResult;
  // The reply carries a key of its own, in the same place as the login's.
  std::int32_t iSessionKey;
  char pcNotice[256];
  std::int16_t sIOSCtrl;
  std::uint16_t usPort;  // the address comes only when ucHasAddr is 1
  char pcHost[16];
  char pcAddr[128];
  std::uint8_t ucHasAddr;
};
template <class Wire>
void fields(Wire& wire, mtPtclReconnect_resp& r) {
  // ucHasAddr is last in the struct but must be read before the address, because it decides
  // whether one follows.
  wire(r.sResult, r.iSessionKey, r.pcNotice, r.sIOSCtrl, r.ucHasAddr);
  // With any other value port, host and address keep what the struct held before, so look at
  // ucHasAddr before using them.
  if (r.ucHasAddr == 1) wire(r.usPort, r.pcHost, r.pcAddr);
}

// Asks where a desk is served; the answer has the address for the connection on which
// mtConnectGame_invoke goes first.
struct mtGetGameAddr_invoke {
  static constexpr int kId = 109;
  std::int32_t iGameType;  // server type
  std::int32_t iRoomId;
  std::int32_t iDeskId;
  std::int32_t iUnionId;
};
template <class Wire>
void fields(Wire& wire, mtGetGameAddr_invoke& r) {
  wire(r.iGameType, r.iRoomId, r.iDeskId, r.iUnionId);
}

struct mtGetGameAddr_resp {
  static constexpr int kId = 0x806D;
  std::int16_t sResult;
  std::uint16_t usPort;
  // 16 characters hold the longest dotted IPv4 address, 15 characters, and its final zero.
  char pcHost[16];   // numeric
  char pcAddr[128];  // by name
  // Desk, type and room stand in another order than in the request, so the two lists can't be
  // shared.
  std::int32_t iDeskId;
  std::int32_t iGameType;
  std::int32_t iRoomId;
  std::int32_t iAddrArg3;
  std::int32_t iAddrArg4;
};
template <class Wire>
void fields(Wire& wire, mtGetGameAddr_resp& r) {
  wire(r.sResult, r.usPort, r.pcHost, r.pcAddr, r.iDeskId, r.iGameType, r.iRoomId, r.iAddrArg3, r.iAddrArg4);
}

// The first packet to a game server.
struct mtConnectGame_invoke {
  static constexpr int kId = 110;
  std::int32_t iUserId;
  // A game server gets the user id and a session key, no password.
  std::int32_t iSessionKey;
  std::int32_t iDeskId;
  std::int32_t iUnionId;
};
template <class Wire>
void fields(Wire& wire, mtConnectGame_invoke& r) {
  wire(r.iUserId, r.iSessionKey, r.iDeskId, r.iUnionId);
}

struct mtConnectGame_resp {
  static constexpr int kId = 0x806E;
  // Reading it as 16 bits like the other results would shift every field behind it.
  std::int32_t iResult;  // 32 bits wide, unlike all others
  std::int32_t iUserId;
  std::int32_t iSessionKey;
  std::int32_t iDeskId;
  std::int32_t iUnionId;
};
template <class Wire>
void fields(Wire& wire, mtConnectGame_resp& r) {
  wire(r.iResult, r.iUserId, r.iSessionKey, r.iDeskId, r.iUnionId);
}

// First of two steps: this one asks for a code to be sent to the phone, mtPtclPhoneBind_invoke
// then hands the code in.
struct mtPtclPhoneBindCode_invoke {
  static constexpr int kId = 44;
  std::uint8_t ucType;
  // Room for 11 characters and a final zero.
  char pcPhone[12];
};
template <class Wire>
void fields(Wire& wire, mtPtclPhoneBindCode_invoke& r) {
  wire(r.ucType, r.pcPhone);
}

struct mtPtclPhoneBindCode_resp {
  static constexpr int kId = 0x802C;
  std::int16_t sResult;
  std::uint16_t usLastTime;  // seconds until the next code may be asked for
  std::uint8_t ucType;
  char pcPhone[12];
};
template <class Wire>
void fields(Wire& wire, mtPtclPhoneBindCode_resp& r) {
  wire(r.sResult, r.usLastTime, r.ucType, r.pcPhone);
}

// Has no phone number: only ucType and the code go out, and the number comes back in the reply.
struct mtPtclPhoneBind_invoke {
  static constexpr int kId = 45;
  std::uint8_t ucType;
  char pcCode[12];
};
template <class Wire>
void fields(Wire& wire, mtPtclPhoneBind_invoke& r) {
  wire(r.ucType, r.pcCode);
}

struct mtPtclPhoneBind_resp {
  static constexpr int kId = 0x802D;
  std::int16_t sResult;
  std::uint8_t ucType;
  char pcPhone[12];
};
template <class Wire>
void fields(Wire& wire, mtPtclPhoneBind_resp& r) {
  wire(r.sResult, r.ucType, r.pcPhone);
}

// Both texts are fixed arrays of 64 bytes, so a name in a multibyte encoding has room for fewer
// characters than that.
struct mtPtclCertification_invoke {
  static constexpr int kId = 130;
  char pcName[64];  // as in the person's papers
  char pcCitizenID[64];
};
template <class Wire>
void fields(Wire& wire, mtPtclCertification_invoke& r) {
  wire(r.pcName, r.pcCitizenID);
}

// Only the result comes back, neither name nor number.
struct mtPtclCertification_resp {
  static constexpr int kId = 0x8082;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtPtclCertification_resp& r) {
  wire(r.sResult);
}

// The account may fill at most 32 bytes and the further text 128, final zeros included.
struct mtPtclBindSDK_invoke {
  static constexpr int kId = 165;
  char pcBindAccount[32];
  char pcBindInfo[128];
};
template <class Wire>
void fields(Wire& wire, mtPtclBindSDK_invoke& r) {
  wire(r.pcBindAccount, r.pcBindInfo);
}

struct mtPtclBindSDK_resp {
  static constexpr int kId = 0x80A5;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtPtclBindSDK_resp& r) {
  wire(r.sResult);
}

// The player has reviewed the game in the store.
struct mtPtclAppStoreToTalk_body {
  static constexpr int kId = 108;
};
// Nothing to carry: the id alone is the message. The empty function is still there so that the
// type can be handled like the others.
template <class Wire>
void fields(Wire&, mtPtclAppStoreToTalk_body&) {}

struct mtPtclAppStoreToTalk_resp {
  static constexpr int kId = 0x806C;
  std::int16_t sResult;
  // A nested struct, passed to the wire as one item like a plain field.
  mtGoodsVal kTalkRw;
};
template <class Wire>
void fields(Wire& wire, mtPtclAppStoreToTalk_resp& r) {
  wire(r.sResult, r.kTalkRw);
}

// Only sent: the table of messages has no reply for it.
struct mtPtclAgentInfo {
  static constexpr int kId = 111;
  char pcAgent[16];
  std::uint16_t usAgentArg;
};
template <class Wire>
void fields(Wire& wire, mtPtclAgentInfo& r) {
  wire(r.pcAgent, r.usAgentArg);
}

struct mtPtclServerMaintenace_bc {
  // Comes unasked, so there is no request to pair it with; its id lies in the 0x9000 range, not at
  // 0x8000 plus a request.
  static constexpr int kId = 0x9034;
  char pcNotice[256];
};
template <class Wire>
void fields(Wire& wire, mtPtclServerMaintenace_bc& r) {
  wire(r.pcNotice);
}
