// Challenge rooms, which open at fixed hours, and their rank boards.
#pragma once

#include "net/protocol/common.h"

struct mtChallengeRoom {
  std::uint8_t ucRoomId;
  std::uint8_t ucGunLevelMin;  // 0: any
  std::uint8_t ucTzsArgA;
  std::uint8_t ucVipMin;  // 0: any
  std::int32_t iGoldMin;  // 0 or less: any
  std::int32_t iTzsArgD;
  std::uint8_t ucTzsArgE;
  std::uint8_t ucNumReward;
  std::uint8_t ucNumTime;
  std::uint8_t ucTzsState;  // while it is open: 0 join, 1 continue, 2 start again, 3 none of them
  mtGoodsVal kRewards[5];
  mtGoodsVal kLoginCost;
  std::uint32_t puiOpenTime[24];  // decimal HHMMhhmm: opens at HH:MM, closes at hh:mm
  std::uint8_t ucTimesMax;
  std::uint8_t ucTimesUsed;
  std::uint8_t ucTzsLen;
  std::uint8_t pucTzsBytes[4];  // first the room's rank board
};
template <class Wire>
void fields(Wire& wire, mtChallengeRoom& r) {
  wire(r.ucRoomId, r.ucGunLevelMin, r.ucTzsArgA, r.ucVipMin, r.iGoldMin, r.iTzsArgD, r.ucTzsArgE);
  const auto rewards = wire.count(r.ucNumReward, r.kRewards);
  const auto times = wire.count(r.ucNumTime, r.puiOpenTime);
  wire(r.ucTzsState);
  wire.list(rewards, r.kRewards);
  wire(r.kLoginCost);
  wire.list(times, r.puiOpenTime);
  wire(r.ucTimesMax, r.ucTimesUsed);
  wire.counted(r.ucTzsLen, r.pucTzsBytes);
}

struct mtPtclGetChallengeList_invoke {
  static constexpr int kId = 146;
  std::uint8_t ucSpaceId;
};
template <class Wire>
void fields(Wire& wire, mtPtclGetChallengeList_invoke& r) {
  wire(r.ucSpaceId);
}

struct mtPtclGetChallengeList_resp {
  static constexpr int kId = 0x8092;
  std::uint8_t ucSpaceId;
  std::uint8_t ucNumRoom;
  std::int32_t iServerTime;  // decimal HHMMSS
  mtChallengeRoom kRoom[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetChallengeList_resp& r) {
  wire(r.ucSpaceId);
  const auto rooms = wire.count(r.ucNumRoom, r.kRoom);
  wire(r.iServerTime);
  wire.list(rooms, r.kRoom);
}

struct mtPtclGetChallengeRankList_invoke {
  static constexpr int kId = 147;
  std::uint8_t ucRankBoard;
  std::uint8_t ucPageKind;  // 0 this ranking, 1 the last one
};
template <class Wire>
void fields(Wire& wire, mtPtclGetChallengeRankList_invoke& r) {
  wire(r.ucRankBoard, r.ucPageKind);
}

// A rank, or all from the one after the row before it.
struct mtChallengeRankItem {
  std::int32_t iRank;
  std::int32_t iUserId;
  std::int32_t iScore;
  std::uint8_t ucNumReward;
  mtGoodsVal kRewards[5];
};
template <class Wire>
void fields(Wire& wire, mtChallengeRankItem& r) {
  wire(r.iRank, r.iUserId, r.iScore);
  wire.counted(r.ucNumReward, r.kRewards);
}

struct mtPtclGetChallengeRankList_resp {
  static constexpr int kId = 0x8093;
  std::uint8_t ucRankBoard;
  std::uint8_t ucPageKind;
  std::uint8_t ucMore;  // further rows follow in another reply
  std::uint8_t ucNumRank;
  std::int32_t iMyRank;  // 0: none
  mtChallengeRankItem kRankItem[30];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetChallengeRankList_resp& r) {
  wire(r.ucRankBoard, r.ucPageKind, r.ucMore);
  const auto rows = wire.count(r.ucNumRank, r.kRankItem);
  wire(r.iMyRank);
  wire.list(rows, r.kRankItem);
}

// Names and head icons for the rows.
struct mtPtclGetUserLiteInfo_invoke {
  static constexpr int kId = 148;
  std::uint8_t ucNum;
  std::uint32_t puiUserId[30];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetUserLiteInfo_invoke& r) {
  wire.counted(r.ucNum, r.puiUserId);
}

struct mtPtclUserInfoLite {
  std::int32_t iUserId;
  char pcNickName[64];
  std::uint8_t ucLiteFlag;
  std::int16_t sLiteValue;  // head icon
};
template <class Wire>
void fields(Wire& wire, mtPtclUserInfoLite& r) {
  wire(r.iUserId, r.pcNickName, r.ucLiteFlag, r.sLiteValue);
}

struct mtPtclGetUserLiteInfo_resp {
  static constexpr int kId = 0x8094;
  std::uint8_t ucNumId;
  std::uint8_t ucNumUser;
  std::uint32_t puiUserId[30];
  mtPtclUserInfoLite kUser[30];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetUserLiteInfo_resp& r) {
  const auto ids = wire.count(r.ucNumId, r.puiUserId);
  const auto users = wire.count(r.ucNumUser, r.kUser);
  wire.list(ids, r.puiUserId);
  wire.list(users, r.kUser);
}

// The end of a challenge.
struct mtPtclChallengeResult_bc {
  static constexpr int kId = 0x9097;
  std::int32_t iResultA;  // score
  std::int32_t iResultB;  // best score
  std::int32_t iResultC;  // rank
  mtGoodsVal kReward;     // price of the next challenge
};
template <class Wire>
void fields(Wire& wire, mtPtclChallengeResult_bc& r) {
  wire(r.iResultA, r.iResultB, r.iResultC, r.kReward);
}
