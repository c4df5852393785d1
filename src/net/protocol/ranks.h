// The hall's rank boards, and the lists from which a player picks a room or a desk.
#pragma once

#include "net/protocol/common.h"

struct mtPtclOtherRankList_invoke {
  static constexpr int kId = 122;
  // 0 gold, 1 today's scores, 2 yesterday's, 3 and 4 by month, 5 and 6 by week, 7 and 8 famous players
  std::uint8_t ucRankType;
};
template <class Wire>
void fields(Wire& wire, mtPtclOtherRankList_invoke& r) {
  wire(r.ucRankType);
}

struct mtPtclOtherRankItem {
  char pcNickName[64];
  std::int64_t llValue;  // gold or score
  std::uint8_t ucVipLevel;
  std::int32_t iUserId;
  char pcExtText[32];  // reward
};
template <class Wire>
void fields(Wire& wire, mtPtclOtherRankItem& r) {
  // The packet follows this call, not the struct: the reward text travels before the user id,
  // though it lies after it in memory.
  wire(r.pcNickName, r.llValue, r.ucVipLevel, r.pcExtText, r.iUserId);
}

struct mtPtclOtherRankList_resp {
  static constexpr int kId = 0x807A;
  std::int64_t llRankArg;
  std::int32_t iMyRank;  // 0: none
  std::uint8_t ucRankType;
  std::uint8_t ucNum;
  std::int64_t llMyValue;
  mtPtclOtherRankItem kRankItem[30];
};
template <class Wire>
void fields(Wire& wire, mtPtclOtherRankList_resp& r) {
  wire(r.llRankArg, r.iMyRank, r.ucRankType);
  // The count goes ahead of its items and llMyValue comes behind them, so where that value lies in
  // the packet depends on ucNum.
  wire.counted(r.ucNum, r.kRankItem);
  wire(r.llMyValue);
}

// What a famous player has to say.
struct mtPtclGoodsRankMessage_invoke {
  static constexpr int kId = 131;
  std::int32_t iUserId;
  std::uint8_t ucCmd;  // 0 read, 1 leave pcMessage
  char pcMessage[512];
};
template <class Wire>
void fields(Wire& wire, mtPtclGoodsRankMessage_invoke& r) {
  wire(r.iUserId, r.ucCmd);
  // The command must travel before this test, since a decoder has just read the value it depends
  // on. A read request, with 0, ends after the command byte.
  if (r.ucCmd == 1) wire(r.pcMessage);
}

struct mtPtclGoodsRankMessage_resp {
  static constexpr int kId = 0x8083;
  std::int16_t sResult;
  std::uint8_t ucCmd;
  std::int32_t iUserId;
  char pcMessage[512];
};
template <class Wire>
void fields(Wire& wire, mtPtclGoodsRankMessage_resp& r) {
  // Unlike the request, the reply has its text whatever ucCmd is.
  wire(r.sResult, r.ucCmd, r.iUserId, r.pcMessage);
}

// Who hit the clown boss hardest.
struct mtPtclCLownRankList_invoke {
  static constexpr int kId = 132;
  std::uint8_t ucType;
};
template <class Wire>
void fields(Wire& wire, mtPtclCLownRankList_invoke& r) {
  wire(r.ucType);
}

struct mtPtclClownRankItem {
  char pcNickName[64];
  std::int64_t llScore;
  std::int32_t iUserId;
  std::uint8_t ucVipLevel;
  std::uint8_t ucNum;
  mtGoodsVal kRewards[4];
};
template <class Wire>
void fields(Wire& wire, mtPtclClownRankItem& r) {
  wire(r.pcNickName, r.llScore, r.ucVipLevel, r.iUserId);
  // A count within a counted item: rows with different numbers of rewards differ in length, so a
  // row's place in the packet can't be computed from its index.
  wire.counted(r.ucNum, r.kRewards);
}

struct mtPtclClownRankList_bc {
  // One record under two ids, so it has no kId and ranks_table.cpp names the id in the row. 0x8084
  // answers request 132, which is 0x84; 0x9084 is the push.
  static constexpr int kReply = 0x8084, kPush = 0x9084;
  std::uint8_t ucType;
  std::uint8_t ucNum;
  mtPtclClownRankItem kRankItem[30];
};
template <class Wire>
void fields(Wire& wire, mtPtclClownRankList_bc& r) {
  wire(r.ucType);
  wire.counted(r.ucNum, r.kRankItem);
}

struct mtPtclSelectionInfo_invoke {
  static constexpr int kId = 75;
  std::uint8_t ucSpaceId;
};
template <class Wire>
void fields(Wire& wire, mtPtclSelectionInfo_invoke& r) {
  wire(r.ucSpaceId);
}

struct mtSelectionItem {
  std::uint8_t ucRoomId;
  std::uint8_t ucSpaceId;
  std::uint8_t ucGunLevelMin;  // 0 in this and the next limits: any
  std::uint8_t ucGunLevelMax;
  std::uint32_t uiGoldMin;
  std::uint32_t uiGoldMax;
  std::uint8_t ucVipMin;
  std::uint8_t ucSelFlagA;  // load: 0 smooth, 1 busy, 2 crowded, 3 full
  std::uint8_t ucSelFlagB;
  char pcSelText[32];  // room name
};
template <class Wire>
void fields(Wire& wire, mtSelectionItem& r) {
  // The room name travels between the two flags, though it lies last in memory.
  wire(r.ucRoomId, r.ucSpaceId, r.ucGunLevelMin, r.ucGunLevelMax, r.uiGoldMin, r.uiGoldMax, r.ucVipMin,
       r.ucSelFlagA, r.pcSelText, r.ucSelFlagB);
}

struct mtPtclSelectionInfo_resp {
  static constexpr int kId = 0x804B;
  // This count is 32 bits wide, where the other lists here use a byte.
  std::int32_t iNum;
  mtSelectionItem kItem[20];
};
template <class Wire>
void fields(Wire& wire, mtPtclSelectionInfo_resp& r) {
  wire.counted(r.iNum, r.kItem);
}

// The desks of a room, ordinary or of the dragon nest.
struct mtPtclSelectionDeskList_invoke {
  // No kId: ranks_table.cpp registers the record under both 76 and 81.
  std::uint8_t ucRoomId;
  std::uint8_t ucDeskArg;  // always 1
};
template <class Wire>
void fields(Wire& wire, mtPtclSelectionDeskList_invoke& r) {
  wire(r.ucRoomId, r.ucDeskArg);
}

struct mtPtclSelectionDeskList_resp {
  std::int16_t sResult;
  std::uint8_t ucRoomId;
  std::uint8_t ucNum;
  // Parallel arrays: the same index in all three is one desk.
  std::uint32_t puiDeskId[100];
  std::uint8_t pucUserCnt[100];  // of four
  std::int32_t piPoolGold[100];
};
template <class Wire>
void fields(Wire& wire, mtPtclSelectionDeskList_resp& r) {
  wire(r.sResult, r.ucRoomId);
  // One count covers the three arrays and travels once, followed by whole columns, not desk by
  // desk. Two desks go as id, id, users, users, gold, gold; reordering the lists changes the
  // packet.
  const auto desks = wire.count(r.ucNum, r.puiDeskId, r.pucUserCnt, r.piPoolGold);
  wire.list(desks, r.puiDeskId);
  wire.list(desks, r.pucUserCnt);
  wire.list(desks, r.piPoolGold);
}
