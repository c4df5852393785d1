// Guilds: joining one, its members and managers, its rooms and red packets.
#pragma once

#include "net/protocol/common.h"

// Describes the guild messages as structs whose fields functions hand the members to a wire in the
// order in which they travel, for writing and reading alike. Messages of the same shape share a
// struct template that takes the message number as its argument, and aliases name the single
// messages. The records of guilds, members, applicants, rooms and red packets have no kId and
// travel inside messages. Members and applicants come in parts, each with a first index and a
// total. A room is created by its room number, and the reply brings the desk number that a login
// takes as well.
struct mtGUInforItem {
  std::int32_t iUserId;  // the leader
  char pcGUName[64];
  char pcNickName[64];  // the leader's
  char pcSummary[256];
  std::uint8_t ucMemTotal;  // places
  std::uint8_t ucMemCnt;
  std::uint8_t ucLevel;
  std::uint8_t ucMaxLevel;
  std::int32_t iSoreTotal;
  std::int32_t iSoreForUpgrade;
  std::int32_t iUserScoreToday;  // the player's own
  std::int32_t iDiamondForUpgrade;
  std::uint8_t ucAddNumUpgrade;  // places that the next level adds
  std::uint8_t ucGuFlagA;        // least cannon level of applicants
  std::uint8_t ucGuFlagB;        // least VIP level of applicants
};
template <class Wire>
void fields(Wire& wire, mtGUInforItem& r) {
  wire(r.iUserId, r.pcGUName, r.pcNickName, r.pcSummary, r.ucMemTotal, r.ucMemCnt, r.ucLevel, r.ucMaxLevel,
       r.iSoreTotal, r.iSoreForUpgrade, r.iUserScoreToday, r.iDiamondForUpgrade, r.ucAddNumUpgrade,
       r.ucGuFlagA, r.ucGuFlagB);
}

struct mtGUMemItem {
  std::int32_t iUserId;
  char pcNickName[64];
  std::uint8_t ucState;
  std::uint8_t ucVipLevel;
  std::uint8_t ucRoomId;  // where the member is
  std::int32_t iScoreTotal;
  std::int32_t iScoreThisWeek;
  // 64 bits wide because signed 32-bit seconds run out in January 2038.
  std::int64_t tLastOnLine;  // seconds since 1970
};
template <class Wire>
void fields(Wire& wire, mtGUMemItem& r) {
  wire(r.iUserId, r.pcNickName, r.ucState, r.ucVipLevel, r.ucRoomId, r.iScoreTotal, r.iScoreThisWeek,
       r.tLastOnLine);
}

// An applicant, or a manager.
struct mtGUApplyItem {
  std::int32_t iUserId;
  char pcNickName[64];
  std::uint8_t ucVIP;
  std::uint8_t ucState;
  std::int32_t iGunLevel;
};
template <class Wire>
void fields(Wire& wire, mtGUApplyItem& r) {
  wire(r.iUserId, r.pcNickName, r.ucVIP, r.ucState, r.iGunLevel);
}

// Requests that say nothing: they are about the player's own guild.
template <int id>
struct mtPtclGUNoBody {
  // The number is part of the type, so requests without a body are still distinct types, each with
  // its own kId.
  static constexpr int kId = id;
};
// The id is deduced from the argument, so one overload serves all of these requests. It does
// nothing, but code that calls fields for a message needs an overload to find.
template <class Wire, int id>
void fields(Wire&, mtPtclGUNoBody<id>&) {}
using mtPtclGUOpen_invoke = mtPtclGUNoBody<92>;
using mtPtclGUGroupRefresh_invoke = mtPtclGUNoBody<96>;
using mtPtclGUGroupOut_invoke = mtPtclGUNoBody<98>;
using mtPtclGUMgrList_invoke = mtPtclGUNoBody<101>;
using mtPtclGUMgrDismiss_invoke = mtPtclGUNoBody<103>;
using mtPtclGUGroupUpgrade_invoke = mtPtclGUNoBody<123>;
using mtPtclGURefreshMem_invoke = mtPtclGUNoBody<126>;
using mtPtclGUInfoRefresh_invoke = mtPtclGUNoBody<127>;
using mtPtclGUApplyMgrList_invoke = mtPtclGUNoBody<129>;
using mtPtclGUGroupRedPacket_invoke = mtPtclGUNoBody<124>;
using mtPtclGrabRedPacket_invoke = mtPtclGUNoBody<125>;
using mtPtclRedPacketDiliverInfo_invoke = mtPtclGUNoBody<128>;

// Replies that only tell whether it worked.
template <int id>
struct mtPtclGUResult {
  static constexpr int kId = id;
  std::int16_t sResult;
};
template <class Wire, int id>
void fields(Wire& wire, mtPtclGUResult<id>& r) {
  wire(r.sResult);
}
using mtPtclGUGroupOut_resp = mtPtclGUResult<0x8062>;
using mtPtclGUGroupUpgrade_resp = mtPtclGUResult<0x807B>;
using mtPtclGUMgrDismiss_resp = mtPtclGUResult<0x0807>;
using mtPtclGuApplySeting_resp = mtPtclGUResult<0x8088>;

// What names a guild: to found it, find it, apply to it, or give it another name.
template <int id>
struct mtGUNameRequest {
  static constexpr int kId = id;
  char pcGUName[64];
};
template <class Wire, int id>
void fields(Wire& wire, mtGUNameRequest<id>& r) {
  wire(r.pcGUName);
}
using mtPtclGUCreate_invoke = mtGUNameRequest<93>;
using mtPtclGUSearch_invoke = mtGUNameRequest<94>;
using mtPtclGUApply_invoke = mtGUNameRequest<95>;
using mtPtclGURename_invoke = mtGUNameRequest<134>;

template <int id>
struct mtGUJoinReply {
  static constexpr int kId = id;
  std::int16_t sResult;
  char pcGUName[64];
};
template <class Wire, int id>
void fields(Wire& wire, mtGUJoinReply<id>& r) {
  wire(r.sResult, r.pcGUName);
}
using mtPtclGUCreate_resp = mtGUJoinReply<0x805D>;
using mtPtclGUApply_resp = mtGUJoinReply<0x805F>;

struct mtPtclGUOpen_resp {
  static constexpr int kId = 0x805C;
  std::int16_t sResult;
  std::uint8_t ucCnt;
  mtGUInforItem kGuild[5];
  std::uint32_t uiDiamondNum;  // price of a new guild
};
template <class Wire>
void fields(Wire& wire, mtPtclGUOpen_resp& r) {
  wire(r.sResult);
  wire.counted(r.ucCnt, r.kGuild);
  // Stands behind the list, so its place in the message shifts with the number of guilds. Moved
  // before the list, it would take the bytes of the count and the first guild.
  wire(r.uiDiamondNum);
}

struct mtPtclGUSearch_resp {
  static constexpr int kId = 0x805E;
  std::int16_t sResult;
  mtGUInforItem kGuild;
  std::uint8_t ucApplied;
};
template <class Wire>
void fields(Wire& wire, mtPtclGUSearch_resp& r) {
  // Nothing here depends on sResult: the guild and the flag belong to the layout whatever the
  // result is.
  wire(r.sResult, r.kGuild, r.ucApplied);
}

struct mtPtclGUInfoRefresh_resp {
  static constexpr int kId = 0x807F;
  std::int16_t sResult;
  std::uint8_t ucApplyNum;
  // Separate from the ucMemCnt inside kGuild: both travel, and setting one leaves the other as it
  // is.
  std::uint8_t ucMemCnt;
  mtGUInforItem kGuild;
  std::int32_t iUnionId;
  std::uint8_t ucLeftRedPacket;
  std::uint8_t ucGuFlagC;  // 1: applicants join without review
};
template <class Wire>
void fields(Wire& wire, mtPtclGUInfoRefresh_resp& r) {
  wire(r.sResult, r.ucApplyNum, r.ucMemCnt, r.kGuild, r.iUnionId, r.ucLeftRedPacket, r.ucGuFlagC);
}

// Members come in several of these.
struct mtPtclGURefreshMem_resp {
  static constexpr int kId = 0x807E;
  std::uint8_t ucIdxBeg;
  std::uint8_t ucMemNum;
  std::uint8_t ucToTal;
  // One message holds at most 40 members, so a guild of 95 needs at least three: 40, 40 and 15.
  mtGUMemItem kMember[40];
};
template <class Wire>
void fields(Wire& wire, mtPtclGURefreshMem_resp& r) {
  wire(r.ucIdxBeg);
  // The total stands between the count and the members, so a single call of counted does not fit
  // here. The number is kept until list needs it.
  const auto members = wire.count(r.ucMemNum, r.kMember);
  wire(r.ucToTal);
  wire.list(members, r.kMember);
}

struct mtPtclGUMgrSummary_invoke {
  static constexpr int kId = 100;
  char pcSummary[256];
};
template <class Wire>
void fields(Wire& wire, mtPtclGUMgrSummary_invoke& r) {
  wire(r.pcSummary);
}

struct mtPtclGUMgrSummary_resp {
  static constexpr int kId = 0x8064;
  std::int16_t sResult;
  char pcSummary[256];
};
template <class Wire>
void fields(Wire& wire, mtPtclGUMgrSummary_resp& r) {
  wire(r.sResult, r.pcSummary);
}

// Applications come in several of these.
struct mtPtclGUApplyMgrList_resp {
  static constexpr int kId = 0x8081;
  std::int16_t sResult;
  std::uint8_t ucIdxBeg;
  std::uint8_t ucCnt;
  std::uint8_t ucTotal;
  mtGUApplyItem kApply[40];
};
template <class Wire>
void fields(Wire& wire, mtPtclGUApplyMgrList_resp& r) {
  wire(r.sResult, r.ucIdxBeg);
  const auto applicants = wire.count(r.ucCnt, r.kApply);
  wire(r.ucTotal);
  wire.list(applicants, r.kApply);
}

struct mtPtclGUMgrAgree_invoke {
  static constexpr int kId = 102;
  std::int32_t iUserId;
  std::uint8_t ucAgree;
};
template <class Wire>
void fields(Wire& wire, mtPtclGUMgrAgree_invoke& r) {
  wire(r.iUserId, r.ucAgree);
}

struct mtPtclGUMgrAgree_resp {
  static constexpr int kId = 0x8066;
  std::int16_t sResult;
  std::uint8_t ucAgree;
  std::int32_t iUserId;
};
template <class Wire>
void fields(Wire& wire, mtPtclGUMgrAgree_resp& r) {
  // The decision goes before the user here; the request has the two the other way round.
  wire(r.sResult, r.ucAgree, r.iUserId);
}

// Promotes or removes a member.
template <int id>
struct mtGUMemberRequest {
  static constexpr int kId = id;
  std::int32_t iUserId;
};
template <class Wire, int id>
void fields(Wire& wire, mtGUMemberRequest<id>& r) {
  wire(r.iUserId);
}
using mtPtclGUMgrTransfer_invoke = mtGUMemberRequest<99>;
using mtPtclGUMgrRemove_invoke = mtGUMemberRequest<104>;

template <int id>
struct mtGUMemberReply {
  static constexpr int kId = id;
  std::int16_t sResult;
  std::int32_t iUserId;
};
template <class Wire, int id>
void fields(Wire& wire, mtGUMemberReply<id>& r) {
  wire(r.sResult, r.iUserId);
}
using mtPtclGUMgrTransfer_resp = mtGUMemberReply<0x8063>;
using mtPtclGUMgrRemove_resp = mtGUMemberReply<0x0808>;

struct mtPtclGURename_resp {
  static constexpr int kId = 0x8086;
  std::int16_t sResult;
  mtGoodsVal kCost;
};
template <class Wire>
void fields(Wire& wire, mtPtclGURename_resp& r) {
  wire(r.sResult, r.kCost);
}

// Who may apply.
struct mtPtclGuApplySeting_invoke {
  static constexpr int kId = 136;
  // The guild's data shows these settings under other names: this one as ucGuFlagC in
  // mtPtclGUInfoRefresh_resp, the two limits below as ucGuFlagA and ucGuFlagB in mtGUInforItem.
  std::uint8_t ucFreeJoin;  // 1: without review
  std::uint8_t ucMinGunLevel;
  std::uint8_t ucMinVip;
};
template <class Wire>
void fields(Wire& wire, mtPtclGuApplySeting_invoke& r) {
  wire(r.ucFreeJoin, r.ucMinGunLevel, r.ucMinVip);
}

struct mtGURoomItem {
  std::uint8_t ucRoomId;
  std::uint8_t ucCnt;  // players
  std::uint32_t uiDeskId;
  // All four entries travel, without a count. An empty seat can lie before a taken one, so look
  // through all four instead of stopping after ucCnt.
  std::int32_t piUserId[4];  // 0: empty seat
};
template <class Wire>
void fields(Wire& wire, mtGURoomItem& r) {
  wire(r.ucRoomId, r.ucCnt, r.uiDeskId, r.piUserId);
}

struct mtPtclGURoomList_resp {
  static constexpr int kId = 0x8074;
  std::int16_t sResult;
  std::uint8_t ucRoomCnt;
  mtGURoomItem kRoom[40];
};
template <class Wire>
void fields(Wire& wire, mtPtclGURoomList_resp& r) {
  wire(r.sResult);
  wire.counted(r.ucRoomCnt, r.kRoom);
}

struct mtPtclGURoomCreate_invoke {
  static constexpr int kId = 105;
  std::uint8_t ucRoomId;
};
template <class Wire>
void fields(Wire& wire, mtPtclGURoomCreate_invoke& r) {
  wire(r.ucRoomId);
}

struct mtPtclGURoomLogin_invoke {
  static constexpr int kId = 106;
  std::uint8_t ucRoomId;
  // Comes from the room list or from the reply to a creation; the request to create a room names
  // only ucRoomId.
  std::uint32_t uiDeskId;
};
template <class Wire>
void fields(Wire& wire, mtPtclGURoomLogin_invoke& r) {
  wire(r.ucRoomId, r.uiDeskId);
}

template <int id>
struct mtGURoomReply {
  static constexpr int kId = id;
  std::int16_t sResult;
  std::uint8_t ucRoomId;
  std::uint32_t uiDeskId;
};
template <class Wire, int id>
void fields(Wire& wire, mtGURoomReply<id>& r) {
  wire(r.sResult, r.ucRoomId, r.uiDeskId);
}
using mtPtclGURoomCreate_resp = mtGURoomReply<0x8069>;
using mtPtclGURoomLogin_resp = mtGURoomReply<0x806A>;

struct mtRedPacketRecord {
  std::int32_t iUserId;
  std::int32_t iRedPacketGold;
  std::uint8_t ucCnt;
};
template <class Wire>
void fields(Wire& wire, mtRedPacketRecord& r) {
  wire(r.iUserId, r.iRedPacketGold, r.ucCnt);
}

struct mtPtclGUGroupRedPacket_resp {
  static constexpr int kId = 0x807C;
  std::int16_t sResult;
  std::uint8_t ucActiveUserNum;   // members active yesterday
  std::uint8_t ucLeftRedPacketH;  // packets that the player can still grab; shares a byte with the next one
  std::uint8_t ucLeftRedPacketL;
  std::int32_t iGULeftRedPacket;  // today's pool
  std::int32_t iNumToday;         // packets grabbed
  std::int32_t iScoreYestoday;
  std::int32_t iScoreToTomorrow;  // tomorrow's pool
  // Eight bits wide in spite of its prefix, so it can name up to 255 records, while kRecord holds
  // 80.
  std::uint8_t uiRecordNum;
  std::uint8_t ucRedPacketRate;
  std::uint8_t ucCurActiveNum;
  std::uint8_t ucPacketRateTomorrow;  // percent
  std::uint8_t ucRedPacketNum;        // packets that the player gets tomorrow
  std::int32_t iLeftRedPacketGold;
  mtRedPacketRecord kRecord[80];
};
template <class Wire>
void fields(Wire& wire, mtPtclGUGroupRedPacket_resp& r) {
  // Packs two 4-bit numbers into one byte: 3 and 2 give 3 << 4 | 2 = 50. Only values up to 15
  // survive. The cast cuts off the higher bits of the upper number, so 18 would become 2, and the
  // mask keeps the lower number from running into the upper one. The byte needs a variable of its
  // own because a reading wire writes into it.
  auto left = static_cast<std::uint8_t>(r.ucLeftRedPacketH << 4 | (r.ucLeftRedPacketL & 15));
  wire(r.sResult, r.ucActiveUserNum, left);
  // Matters when reading, as left then holds the byte that arrived: 50 >> 4 is 3 and 50 & 15 is 2.
  // When writing, it puts back the same values if they fit into 4 bits.
  r.ucLeftRedPacketH = left >> 4;
  r.ucLeftRedPacketL = left & 15;
  wire(r.iGULeftRedPacket, r.iNumToday, r.iScoreYestoday, r.iScoreToTomorrow);
  const auto records = wire.count(r.uiRecordNum, r.kRecord);
  wire(r.ucRedPacketRate, r.ucCurActiveNum, r.ucPacketRateTomorrow, r.ucRedPacketNum, r.iLeftRedPacketGold);
  wire.list(records, r.kRecord);
}

struct mtPtclGrabRedPacket_resp {
  static constexpr int kId = 0x807D;
  std::int16_t sResult;
  std::int32_t iGoldNum;
};
template <class Wire>
void fields(Wire& wire, mtPtclGrabRedPacket_resp& r) {
  wire(r.sResult, r.iGoldNum);
}

// The rules, as two tables that always travel whole; their counts tell how many columns hold something.
struct mtPtclRedPacketDiliverInfo_resp {
  static constexpr int kId = 0x8080;
  std::int16_t sResult;
  std::uint8_t ucActiveNum;
  std::uint8_t ucScoreToPacketNum;
  // Goes by columns: the rate in [1][c] belongs to the member number in [0][c]. With ucActiveNum
  // at 4, columns 0 to 3 hold something and the last two do not.
  std::uint8_t pkActiveNumToRate[2][6];  // active members; the pool's rate in percent
  // Test the greatest value for 0 before comparing with it: a contribution of 500 fits a column
  // with least 300 and greatest 0, although 500 is more than 0.
  std::int32_t pkScoreToPacket[3][5];    // least contribution; greatest, 0 for none; packets
};
template <class Wire>
void fields(Wire& wire, mtPtclRedPacketDiliverInfo_resp& r) {
  wire(r.sResult);
  // The first row is passed because the count is one of columns: the row has 6 entries, the table
  // itself only 2 rows. The result is dropped, since the tables below do not get shorter with it.
  wire.count(r.ucActiveNum, r.pkActiveNumToRate[0]);
  wire.count(r.ucScoreToPacketNum, r.pkScoreToPacket[0]);
  wire(r.pkActiveNumToRate, r.pkScoreToPacket);
}

// A change of membership: 1 joined, 2 and 3 no longer in the guild.
struct mtPtclGUNotice_bc {
  static constexpr int kId = 0x906B;
  std::int32_t iUserId;
  std::uint8_t ucType;
  char pcMsg[256];
};
template <class Wire>
void fields(Wire& wire, mtPtclGUNotice_bc& r) {
  // The user goes last here, behind the text, although the struct has him first.
  wire(r.ucType, r.pcMsg, r.iUserId);
}
