// The hall refresh, the way into and out of a fishing room, and what a player changes about himself.
#pragma once

#include "net/protocol/common.h"

struct mtPtclHallRefresh_body {
  static constexpr int kId = 3;
  std::uint16_t usHallCfgVer;  // of the room lists that the client holds
  std::uint16_t usMailVer;     // stays here
  std::uint32_t uiTipsVer;     // highest button tip that the client holds
  std::uint8_t ucSceneType;    // where the player comes from
};
template <class Wire>
void fields(Wire& wire, mtPtclHallRefresh_body& r) {
  wire(r.usHallCfgVer, r.uiTipsVer, r.ucSceneType);
}

// A step of the relief for players who have paid.
struct mtChargeAlms {
  std::int32_t iThreshold;  // total charged
  std::int32_t iReward;
};
template <>
inline constexpr bool kFramed<mtChargeAlms> = false;
template <class Wire>
void fields(Wire& wire, mtChargeAlms& r) {
  wire(r.iThreshold, r.iReward);
}

// The largest message: the player, the rooms, and the switches that shape the hall.
struct mtPtclHallRefresh_resp {
  static constexpr int kId = 0x8003;
  std::int16_t sResult;
  std::uint16_t usHallCfgVerCur;  // the room lists count only when this differs from the version held
  mtUserInfo kUserInfo;
  std::uint32_t puiNumOnline[10];
  std::uint8_t ucNumRoom;
  std::uint8_t ucNeedSign;
  std::uint8_t ucNeedReadMail;
  std::uint8_t ucChangedPwdGive;  // the giving password was changed
  std::uint8_t ucChangedNickName;
  std::uint8_t BindPhoneState;
  std::uint8_t ucTimesGiveGoldLast;  // relief-gold claims left today
  std::uint8_t ucReserveA;
  std::uint32_t uiChargeRMB;  // charged in total
  std::uint8_t ucMonthGiftState;
  std::uint8_t ucFirstCharge;
  std::uint8_t ucNumRoomComp;
  std::uint8_t ucHallFlagB;
  std::uint16_t usMonthRemind;   // days of the month card left
  std::uint16_t usNeedOpenType;  // pop-up to open on arrival; from 101 on, goods to open first
  std::uint32_t uiHallValueA;    // experience points
  std::uint32_t uiGoods13Num;
  mtRoomInfo kRoomInfo[10];
  mtRoomInfoComp kRoomInfoComp[10];
  char pcPhone[12];
  std::uint8_t ucNewActivity;
  std::uint8_t ucHallFlagC;  // 1: the first-charge button asks for the timed gift
  std::uint8_t ucMonthCard;
  std::uint8_t ucSHZCtrl;         // side games open: slot machine
  std::uint8_t ucNNCtrl;          // bull poker
  std::uint8_t ucSGJCtrl;         // fruit machine
  std::uint8_t ucDDZCtrl;         // Landlord
  std::uint8_t ucDEPKCtrl;        // Texas hold'em
  std::uint8_t ucDRCtrl;          // dog race
  std::uint8_t ucSCCtrl;          // draw poker
  std::uint8_t ucHallFlagD;       // not 0: the activities of puiActDisplayId are shown again
  std::uint8_t ucHallFlagE;       // 1: another word on the month card's buy button
  std::int32_t iSHZGoldLimitMin;  // least gold for each of them
  std::int32_t iNNGoldLimitMin;
  std::int32_t iSGJGoldLimitMin;
  std::int32_t iDDZGoldLimitMin;
  std::int32_t iDEPKGoldLimitMin;
  std::int32_t iDRGoldLimitMin;
  std::int32_t iSCGoldLimitMin;
  std::uint32_t uiNumActDisplay;
  std::uint32_t puiActDisplayId[10];
  std::uint8_t ucHallFlagF;  // 1: a charge ends by opening the VIP pop-up
  std::uint8_t ucNeedGetTips;
  std::uint8_t ucBindPhoneCtrl;
  std::uint8_t ucSelectPicture;
  std::uint8_t ucRankListCtrl;
  std::uint8_t ucExcShopCtrl;       // 1: the exchange button opens the web shop
  std::uint8_t ucSceneFeeTypeCtrl;  // 1 to 6: the host's charge screen opens on arrival
  std::uint8_t ucBtnTag;            // the button of pcTips
  char pcTips[128];
  std::uint8_t ucInviteCtrl;
  std::uint8_t ucAppStorePJBtn;  // store review: its button
  std::uint8_t ucAppStorePJ;     // 1: it opens on arrival
  std::uint8_t ucChargeAlmsCnt;
  mtChargeAlms kChargeAlms[10];
  char pcGameSort[20];  // order of the side games
  std::uint8_t ucAlreadyJoinGU;
  std::uint8_t ucShowGUNeedGunLevel;  // cannon level that shows the guild button
  std::uint16_t usUnreadMailNum;
  std::uint8_t ucNeedShowNewGuide;  // 0 turns the new-player guide off
  std::uint8_t ucNeedGetRegAward;
  std::uint8_t ucHallActivityRwState;  // rewards wait: liveness, tasks
  std::uint8_t ucHallTaskRwState;
  std::uint8_t ucRegAwardState;
  std::uint8_t ucActivityCtrl;    // 2: the activities don't open on arrival
  std::uint8_t ucMonthSignState;  // 1: the month sign-in opens on arrival
  std::uint8_t ucCertification;   // low four bits 3: required; bit 0x10: done
  std::int32_t iRoom28Time;       // seconds left for the timed room
  std::int32_t iRoom28ValueB;
  std::int32_t iRoom28ValueC;
  mtGoodsVal kHallGoodsA;
  std::uint8_t ucFamousCtrl;
  std::uint8_t ucActivityHide;
  std::uint8_t ucHallFlagG;
  std::uint8_t ucMonthSignHide;
  mtGoodsVal kHallGoodsB;  // price of a new nickname
  mtGoodsVal kHallGoodsC;  // price of a new guild name
  std::int32_t iHallValueD;
  std::uint8_t ucNew7JoyBtn;  // seven-day rewards
  std::uint8_t ucNew7JoyDot;
  std::uint8_t ucQuickRoomName;  // text of the quick-room button
  std::uint8_t ucHallFlagH;
  std::uint8_t ucHallFlagI;  // 1 takes the red button off the bag's item information
  std::uint8_t ucHallFlagJ;
  std::int32_t iHallValueE;
};
template <class Wire>
void fields(Wire& wire, mtPtclHallRefresh_resp& r) {
  wire(r.sResult, r.usHallCfgVerCur, r.kUserInfo, r.puiNumOnline);
  wire.counted(r.ucNumRoom, r.kRoomInfo);
  wire(r.ucNeedSign, r.ucNeedReadMail, r.ucChangedPwdGive, r.ucChangedNickName, r.BindPhoneState,
       r.ucTimesGiveGoldLast, r.ucReserveA, r.uiChargeRMB, r.ucMonthGiftState, r.usMonthRemind,
       r.uiHallValueA, r.uiGoods13Num, r.usNeedOpenType, r.ucFirstCharge);
  wire.counted(r.ucNumRoomComp, r.kRoomInfoComp);
  wire(r.pcPhone, r.ucNewActivity, r.ucHallFlagB, r.ucHallFlagC, r.ucMonthCard);
  wire(r.iSHZGoldLimitMin, r.iNNGoldLimitMin, r.iSGJGoldLimitMin, r.ucSHZCtrl, r.ucNNCtrl, r.ucSGJCtrl);
  wire.counted(r.uiNumActDisplay, r.puiActDisplayId);
  wire(r.ucHallFlagD, r.ucHallFlagE, r.ucHallFlagF, r.ucNeedGetTips, r.ucBindPhoneCtrl, r.ucSelectPicture,
       r.ucRankListCtrl, r.ucSceneFeeTypeCtrl, r.ucBtnTag, r.pcTips);
  wire(r.iDDZGoldLimitMin, r.iDEPKGoldLimitMin, r.ucDDZCtrl, r.ucDEPKCtrl, r.ucExcShopCtrl);
  wire(r.iDRGoldLimitMin, r.iSCGoldLimitMin, r.ucDRCtrl, r.ucSCCtrl);
  wire(r.ucInviteCtrl, r.ucAppStorePJBtn, r.ucAppStorePJ);
  wire.counted(r.ucChargeAlmsCnt, r.kChargeAlms);
  wire(r.pcGameSort, r.ucAlreadyJoinGU, r.usUnreadMailNum, r.ucShowGUNeedGunLevel, r.ucNeedShowNewGuide,
       r.ucNeedGetRegAward, r.ucHallActivityRwState, r.ucHallTaskRwState, r.ucRegAwardState, r.ucActivityCtrl,
       r.ucMonthSignState);
  wire(r.iRoom28Time, r.iRoom28ValueB, r.iRoom28ValueC, r.kHallGoodsA, r.ucCertification, r.ucFamousCtrl,
       r.kHallGoodsB, r.kHallGoodsC, r.iHallValueD, r.ucActivityHide, r.ucHallFlagG, r.ucMonthSignHide,
       r.ucNew7JoyBtn, r.ucNew7JoyDot, r.ucQuickRoomName);
  wire(r.iHallValueE, r.ucHallFlagH, r.ucHallFlagI, r.ucHallFlagJ);
}

struct mtPtclCheckRoom_invoke {
  static constexpr int kId = 49;
  std::int16_t sRoomId;
  std::uint16_t usHallCfgVer;
  std::uint32_t uiDeskId;
};
template <class Wire>
void fields(Wire& wire, mtPtclCheckRoom_invoke& r) {
  wire(r.sRoomId, r.usHallCfgVer, r.uiDeskId);
}

struct mtPtclCheckRoom_resp {
  static constexpr int kId = 0x8031;
  std::int16_t sResult;
  std::int16_t sRoomId;
  char pcNotice[256];
  std::uint32_t uiDeskId;
};
template <class Wire>
void fields(Wire& wire, mtPtclCheckRoom_resp& r) {
  wire(r.sResult, r.sRoomId, r.pcNotice, r.uiDeskId);
}

struct mtPtclLoginRoom_body {
  static constexpr int kId = 23;
  std::int16_t sRoomId;
  std::uint16_t usHallCfgVer;
  std::uint32_t uiDeskId;
  std::int32_t iUnionId;
  // MD5 of the room's data files: "100.dat", its time line, "300.dat", "a.dat" to "d.dat"
  std::uint8_t pcDataMd5[7][16];
};
template <class Wire>
void fields(Wire& wire, mtPtclLoginRoom_body& r) {
  wire(r.sRoomId, r.usHallCfgVer, r.uiDeskId, r.iUnionId, r.pcDataMd5);
}

struct mtPtclLoginRoom_resp {
  static constexpr int kId = 0x8017;
  std::int16_t sResult;  // FAIL_SERVER_MAINTENACE: pcNotice tells why
  std::int16_t sRoomId;
  mtUserInfo kUserInfo;
  std::uint8_t ucSeatId;
  std::uint8_t ucRoomArgA;   // 1: back in a competition that is already running
  std::uint8_t ucRoomArgD;   // the player's cannon level
  std::uint8_t ucRoomArgE;   // the desk in the dragon nest
  std::uint32_t uiRoomArgB;  // competition score
  std::uint32_t uiRoomArgC;  // bullets left
  char pcNotice[256];
  std::int32_t iRoomArgF;
  std::int32_t iRoomArgG;  // extra bullets
  std::int32_t iRoomArgH;  // seconds to play
};
template <class Wire>
void fields(Wire& wire, mtPtclLoginRoom_resp& r) {
  wire(r.sResult, r.sRoomId, r.ucSeatId, r.kUserInfo, r.ucRoomArgA, r.uiRoomArgB, r.uiRoomArgC, r.pcNotice,
       r.ucRoomArgD, r.ucRoomArgE, r.iRoomArgF, r.iRoomArgG, r.iRoomArgH);
}

struct mtPtclLeaveRoom_body {
  static constexpr int kId = 24;
  std::int16_t sRoomId;
};
template <class Wire>
void fields(Wire& wire, mtPtclLeaveRoom_body& r) {
  wire(r.sRoomId);
}

struct mtPtclLeaveRoom_resp {
  static constexpr int kId = 0x8018;
  std::int16_t sResult;
  std::int16_t sRoomId;
};
template <class Wire>
void fields(Wire& wire, mtPtclLeaveRoom_resp& r) {
  wire(r.sResult, r.sRoomId);
}

struct mtPtclGetUserInfo_body {
  static constexpr int kId = 8;
  std::int32_t iUserIdDst;
};
template <class Wire>
void fields(Wire& wire, mtPtclGetUserInfo_body& r) {
  wire(r.iUserIdDst);
}

struct mtPtclGetUserInfo_resp {
  static constexpr int kId = 0x8008;
  std::int16_t sResult;
  mtUserInfo kUserInfo;
};
template <class Wire>
void fields(Wire& wire, mtPtclGetUserInfo_resp& r) {
  wire(r.sResult, r.kUserInfo);
}

enum UpdateUserInfo : std::uint8_t {
  UPDATE_NICK_NAME = 1,
  UPDATE_GIVE_PWD = 2,
  UPDATE_PWD = 3,
  UPDATE_NICK_NAME_BY_DIAMOND = 4,
};

struct mtCIUpdateNickName {
  char pcNickNameNew[64];
  std::uint8_t pcPwdNew[16];  // MD5, like all of them
};
template <class Wire>
void fields(Wire& wire, mtCIUpdateNickName& r) {
  wire(r.pcNickNameNew, r.pcPwdNew);
}

struct mtCIUpdatePwd {
  std::uint8_t pcPwdOld[16];
  std::uint8_t pcPwdNew[16];
};
template <class Wire>
void fields(Wire& wire, mtCIUpdatePwd& r) {
  wire(r.pcPwdOld, r.pcPwdNew);
}

struct mtCIUpdateNickNameByDiamond {
  char pcNickNameNew[64];
};
template <class Wire>
void fields(Wire& wire, mtCIUpdateNickNameByDiamond& r) {
  wire(r.pcNickNameNew);
}

struct mtCRUpdateNickName {
  std::int16_t sResult;
  mtGoodsVal kCost;
};
template <class Wire>
void fields(Wire& wire, mtCRUpdateNickName& r) {
  wire(r.sResult, r.kCost);
}

// Request and reply alike; the type chooses the member that counts. An unknown type travels alone.
struct mtPtclUpdateUserInfo_ALL {
  mtPtclHeader header;
  std::uint8_t ucUpdateType;
  union {
    mtCIUpdateNickName kNickName;
    mtCIUpdatePwd kPwd;
    mtCIUpdateNickNameByDiamond kNickNameByDiamond;
    mtCRUpdateNickName kReply;
  };
};
template <class Wire>
void fields(Wire& wire, mtPtclUpdateUserInfo_ALL& r) {
  wire(r.ucUpdateType);
  const int type = r.ucUpdateType;
  if (type < UPDATE_NICK_NAME || type > UPDATE_NICK_NAME_BY_DIAMOND) return;
  if (wire.id() >= 0x8000) {
    fields(wire, r.kReply);
  } else if (type == UPDATE_NICK_NAME) {
    fields(wire, r.kNickName);
  } else if (type == UPDATE_NICK_NAME_BY_DIAMOND) {
    fields(wire, r.kNickNameByDiamond);
  } else {
    fields(wire, r.kPwd);
  }
}

// Asks for a check code: for a new nickname, or for giving goods away.
struct mtPtclRenameNickNameCode_invoke {
  std::uint8_t ucType;
};
template <class Wire>
void fields(Wire& wire, mtPtclRenameNickNameCode_invoke& r) {
  wire(r.ucType);
}

struct mtPtclRenameNickNameCode_resp {
  std::uint8_t ucType;
  std::int16_t sResult;
  std::int32_t iLastTime;  // seconds until the next code may be asked for
};
template <class Wire>
void fields(Wire& wire, mtPtclRenameNickNameCode_resp& r) {
  wire(r.ucType, r.sResult, r.iLastTime);
}

struct mtPtclSetIconId_body {
  static constexpr int kId = 140;
  std::int16_t sIconId;
};
template <class Wire>
void fields(Wire& wire, mtPtclSetIconId_body& r) {
  wire(r.sIconId);
}

struct mtPtclSetIconId_resp {
  static constexpr int kId = 0x808C;
  std::int16_t sResult;
  std::int16_t sIconId;
};
template <class Wire>
void fields(Wire& wire, mtPtclSetIconId_resp& r) {
  wire(r.sResult, r.sIconId);
}
