// The grand prix, a daily and weekly race for scores,
// and the competitions that start when enough have joined.
#pragma once

#include "net/protocol/common.h"

// What a range of ranks wins in the grand prix.
struct mtPrixItem {
  std::uint16_t usRankLower;
  std::uint16_t usRankUpper;
  char pcNickName[64];  // who holds it, when it is a single rank
  std::int32_t iScore;
  mtGoodsVal kReward;
  std::int32_t iPrixItemArg;
};
template <class Wire>
void fields(Wire& wire, mtPrixItem& r) {
  wire(r.usRankLower, r.usRankUpper, r.pcNickName, r.iScore, r.kReward, r.iPrixItemArg);
}

struct mtPtclGetPrixInfo_resp {
  static constexpr int kId = 0x801F;
  std::int16_t sResult;
  std::uint16_t usRank;
  std::int32_t iScore;
  std::uint16_t usBullet;  // left of a race that can be continued
  std::uint8_t ucRoomId;
  std::uint8_t ucJoinFree;  // free entries left
  std::uint16_t usYear;
  std::uint8_t ucMonth;
  std::uint8_t ucDay;
  std::uint8_t ucNumItem;
  std::uint8_t ucGunLevelLimit;        // least cannon level
  std::uint8_t ucGunLevelLimitSwitch;  // the room's cannon level
  std::uint8_t ucHasRewards;
  mtGoodsVal kPrixGoodsA;     // price of an entry
  mtGoodsVal kPrixGoodsB;     // champion's prize
  char pcNickNameWeekly[64];  // last champion
  std::int32_t iScoreWeekly;
  mtPrixItem kPrixItem[30];
  std::int32_t iPrixValueA;  // champion's amount
  std::uint32_t uiGoldMin;
  std::uint32_t uiGoldMax;
  std::uint8_t ucPrixFlagB;  // there is a weekly race
  std::uint8_t ucIsOpen;
  std::int32_t iPrixValueC;
};
template <class Wire>
void fields(Wire& wire, mtPtclGetPrixInfo_resp& r) {
  wire(r.sResult, r.usRank, r.iScore, r.usBullet, r.ucRoomId, r.ucJoinFree, r.usYear, r.ucMonth, r.ucDay);
  const auto items = wire.count(r.ucNumItem, r.kPrixItem);
  wire(r.ucGunLevelLimit, r.ucGunLevelLimitSwitch, r.kPrixGoodsA, r.kPrixGoodsB, r.pcNickNameWeekly,
       r.iScoreWeekly);
  wire.list(items, r.kPrixItem);
  wire(r.ucHasRewards, r.iPrixValueA, r.ucPrixFlagB, r.ucIsOpen, r.uiGoldMin, r.uiGoldMax, r.iPrixValueC);
}

struct mtPtclGetPrixRank_invoke {
  static constexpr int kId = 32;
  std::uint8_t ucType;      // day offset: 0 yesterday, 1 and 2 the days before
  std::uint8_t ucRankType;  // 0 of that day, 1 of the week
};
template <class Wire>
void fields(Wire& wire, mtPtclGetPrixRank_invoke& r) {
  wire(r.ucType, r.ucRankType);
}

struct mtPrixRankItem {
  std::uint16_t usRank;
  std::uint8_t ucVipLevel;
  char pcNickName[64];
  std::int32_t iScore;
  mtGoodsVal kReward;
  std::int32_t iRankArgA;  // champion's amount
  std::int32_t iRankArgB;
};
template <class Wire>
void fields(Wire& wire, mtPrixRankItem& r) {
  wire(r.usRank, r.ucVipLevel, r.pcNickName, r.iScore, r.kReward, r.iRankArgA, r.iRankArgB);
}

struct mtPtclGetPrixRank_resp {
  static constexpr int kId = 0x8020;
  std::int16_t sResult;
  std::uint8_t ucType;
  std::uint8_t ucRankType;
  std::uint8_t ucNumItem;
  std::uint16_t usYear;
  std::uint8_t ucMonth;
  std::uint8_t ucDay;
  std::uint16_t usMyRank;
  std::int32_t iMyScore;
  mtGoodsVal kMyReward;
  std::int32_t iMyValue;
  mtPrixRankItem kRankItem[30];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetPrixRank_resp& r) {
  wire(r.sResult, r.ucType);
  const auto items = wire.count(r.ucNumItem, r.kRankItem);
  wire(r.usYear, r.ucMonth, r.ucDay);
  wire.list(items, r.kRankItem);
  wire(r.usMyRank, r.iMyScore, r.kMyReward, r.ucRankType, r.iMyValue);
}

// A champion of a past week.
struct mtPrixRankWeekItem {
  std::uint16_t usYear;  // the week's last day
  std::uint8_t ucMonth;
  std::uint8_t ucDay;
  std::uint8_t ucWeekArgB;
  char pcNickName[64];
  std::int32_t iScore;
  mtGoodsVal kReward;
  std::int32_t iWeekArgC;
};
template <class Wire>
void fields(Wire& wire, mtPrixRankWeekItem& r) {
  wire(r.usYear, r.ucMonth, r.ucDay, r.ucWeekArgB, r.pcNickName, r.iScore, r.kReward, r.iWeekArgC);
}

struct mtPtclGetPrixRankWeek_resp {
  static constexpr int kId = 0x803C;
  std::int16_t sResult;
  std::uint8_t ucNumItem;
  mtPrixRankWeekItem kRankItem[30];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetPrixRankWeek_resp& r) {
  wire(r.sResult);
  wire.counted(r.ucNumItem, r.kRankItem);
}

// This week's race so far, the leader first.
struct mtPrixWeeklyRankCurItem {
  char pcNickName[64];
  std::int32_t iScore;
  std::uint16_t usRewardType;
  std::int32_t iRewardNum;
  std::int32_t iChampionNum;  // champion's amount
  std::int32_t iCurArgC;
};
template <class Wire>
void fields(Wire& wire, mtPrixWeeklyRankCurItem& r) {
  wire(r.pcNickName, r.iScore, r.usRewardType, r.iRewardNum, r.iChampionNum, r.iCurArgC);
}

struct mtPtclPrixRankWeekCur_resp {
  static constexpr int kId = 0x8042;
  std::int16_t sResult;
  std::int16_t sNumItem;
  mtPrixWeeklyRankCurItem kItem[20];
};
template <class Wire>
void fields(Wire& wire, mtPtclPrixRankWeekCur_resp& r) {
  wire(r.sResult);
  wire.counted(r.sNumItem, r.kItem);
}

// A reward that waits to be claimed, with the date of its race.
struct mtPrixRewardsItem {
  std::int32_t iId;
  std::uint16_t usRank;
  std::uint16_t usYear;
  std::uint8_t ucMonth;
  std::uint8_t ucDay;
  mtGoodsVal kReward;
};
template <class Wire>
void fields(Wire& wire, mtPrixRewardsItem& r) {
  wire(r.iId, r.usRank, r.usYear, r.ucMonth, r.ucDay, r.kReward);
}

struct mtPtclGetRewardsList_resp {
  static constexpr int kId = 0x8021;
  std::int16_t sResult;
  std::uint8_t ucNum;
  mtPrixRewardsItem kItem[30];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetRewardsList_resp& r) {
  wire(r.sResult);
  wire.counted(r.ucNum, r.kItem);
}

struct mtPtclGetRewards_invoke {
  static constexpr int kId = 34;
  std::int32_t iId;
};
template <class Wire>
void fields(Wire& wire, mtPtclGetRewards_invoke& r) {
  wire(r.iId);
}

struct mtPtclGetRewards_resp {
  static constexpr int kId = 0x8022;
  std::int16_t sResult;
  std::int32_t iId;
  mtGoodsVal kReward;
};
template <class Wire>
void fields(Wire& wire, mtPtclGetRewards_resp& r) {
  wire(r.sResult, r.iId, r.kReward);
}

// The end of a race.
struct mtPtclAutoPrixResult_bc {
  static constexpr int kId = 0x9033;
  std::int32_t iScoreTotal;
  std::int32_t iScoreVip;     // added for the VIP level
  std::int32_t iScoreGunLvl;  // added for the cannon level
  std::uint16_t usRank;       // 0: none
  mtGoodsVal kReward;         // price of the next entry
};
template <class Wire>
void fields(Wire& wire, mtPtclAutoPrixResult_bc& r) {
  wire(r.iScoreTotal, r.iScoreVip, r.iScoreGunLvl, r.usRank, r.kReward);
}

// What a range of ranks wins in a competition.
struct mtCompRewards {
  std::uint16_t usRankLower;
  std::uint16_t usRankUpper;
  mtGoodsVal kReward;
};
template <class Wire>
void fields(Wire& wire, mtCompRewards& r) {
  wire(r.usRankLower, r.usRankUpper, r.kReward);
}

struct mtCompInfo {
  std::uint32_t uiMatchId;
  mtGoodsVal kJoinCost;
  std::uint8_t ucRoomId;
  std::uint8_t ucUserLimit;  // players who start it
  std::uint8_t ucGunLevelMin;
  std::uint8_t ucGunLevelMax;
  std::uint8_t ucNumRewards;
  std::uint8_t ucIsOpen;
  std::uint8_t ucVipMin;
  mtCompRewards kRewards[10];
  std::uint32_t uiGoldMin;
  std::uint32_t uiGoldMax;
};
template <class Wire>
void fields(Wire& wire, mtCompInfo& r) {
  wire(r.uiMatchId, r.kJoinCost, r.ucRoomId, r.ucUserLimit, r.ucGunLevelMin, r.ucGunLevelMax);
  wire.counted(r.ucNumRewards, r.kRewards);
  wire(r.ucIsOpen, r.uiGoldMin, r.uiGoldMax, r.ucVipMin);
}

struct mtPtclGetCompInfo_invoke {
  static constexpr int kId = 35;
  std::uint8_t ucSpaceId;
};
template <class Wire>
void fields(Wire& wire, mtPtclGetCompInfo_invoke& r) {
  wire(r.ucSpaceId);
}

struct mtPtclGetCompInfo_resp {
  static constexpr int kId = 0x8023;
  std::int16_t sResult;
  std::uint8_t ucSpaceId;
  std::uint8_t ucRoomId;  // joined by the player; 0: none
  std::uint32_t uiMatchId;
  std::uint32_t ulTime;  // seconds left in it
  std::uint8_t ucNumRoom;
  mtCompInfo kCompInfo[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetCompInfo_resp& r) {
  wire(r.sResult, r.ucSpaceId, r.ucRoomId, r.uiMatchId, r.ulTime);
  wire.counted(r.ucNumRoom, r.kCompInfo);
}

// Joins, leaves, or asks who is waiting.
struct mtPtclCompJoin_invoke {
  std::uint32_t uiMatchId;  // of the room; custom rooms: 0 makes one, else the number typed in; leaving: 1
  std::uint8_t ucRoomId;
  std::uint8_t ucCustom;
};
template <class Wire>
void fields(Wire& wire, mtPtclCompJoin_invoke& r) {
  wire(r.uiMatchId, r.ucRoomId, r.ucCustom);
}

struct mtPtclCompJoin_resp {
  std::int16_t sResult;
  std::uint8_t ucRoomId;
  std::uint8_t ucCustom;
  std::uint32_t uiMatchId;
};
template <class Wire>
void fields(Wire& wire, mtPtclCompJoin_resp& r) {
  wire(r.sResult, r.ucRoomId, r.uiMatchId, r.ucCustom);
}

// Players are waiting, the competition starts, or it is called off.
struct mtPtclCompUserNum_broadcast {
  std::uint32_t uiMatchId;
  std::uint8_t ucRoomId;
  std::uint16_t usUserNum;
  std::uint16_t usTime;  // seconds
  mtPtclCompUserLite kUser[50];
};
template <class Wire>
void fields(Wire& wire, mtPtclCompUserNum_broadcast& r) {
  wire(r.uiMatchId, r.ucRoomId);
  const auto users = wire.count(r.usUserNum, r.kUser);
  wire(r.usTime);
  wire.list(users, r.kUser);
}

struct mtCompRankItem {
  char pcNickName[64];
  std::uint16_t usBullet;
  std::uint16_t usIndex;  // seat
  std::int32_t iScore;
  std::uint8_t ucVipLevel;
  std::uint8_t ucNumPoker;
  mtCompPokerIt kPoker[5];
  std::int16_t sRankExt;  // head icon
};
template <class Wire>
void fields(Wire& wire, mtCompRankItem& r) {
  wire(r.pcNickName, r.usBullet, r.usIndex, r.iScore, r.ucVipLevel, r.sRankExt);
  wire.counted(r.ucNumPoker, r.kPoker);
}

struct mtPtclCompRank_broadcast {
  static constexpr int kId = 0x9027;
  std::uint16_t usRankArg;  // seconds left
  std::uint8_t ucNumItems;
  mtCompRankItem kRankItem[10];  // the player's own last
};
template <class Wire>
void fields(Wire& wire, mtPtclCompRank_broadcast& r) {
  wire(r.usRankArg);
  wire.counted(r.ucNumItems, r.kRankItem);
}

struct mtCompResultItem {
  char pcNickName[64];
  std::int32_t iScore;
  std::uint16_t usIndex;  // seat
  std::uint8_t ucVipLevel;
  std::uint8_t ucNumPoker;
  mtCompPokerIt kPoker[5];
  std::int16_t sResultExt;  // head icon
  mtGoodsVal kReward;
};
template <class Wire>
void fields(Wire& wire, mtCompResultItem& r) {
  wire(r.pcNickName, r.iScore, r.usIndex, r.ucVipLevel, r.kReward, r.sResultExt);
  wire.counted(r.ucNumPoker, r.kPoker);
}

struct mtPtclCompResult_broadcast {
  static constexpr int kId = 0x9028;
  std::uint8_t ucRank;
  std::uint8_t ucNumItems;
  mtCompResultItem kResultItem[20];  // the player's own last
};
template <class Wire>
void fields(Wire& wire, mtPtclCompResult_broadcast& r) {
  wire(r.ucRank);
  wire.counted(r.ucNumItems, r.kResultItem);
}

struct mtPtclCompEliminate_broadcast {
  static constexpr int kId = 0x908D;
  std::int32_t iEliminateArg;
};
template <class Wire>
void fields(Wire& wire, mtPtclCompEliminate_broadcast& r) {
  wire(r.iEliminateArg);
}

// The pool of the poker competitions.
struct mtPtclCompPoker_bc {
  static constexpr int kId = 0x908E;
  std::int32_t iPokerArgA;
  std::int32_t iPokerArgB;
};
template <class Wire>
void fields(Wire& wire, mtPtclCompPoker_bc& r) {
  wire(r.iPokerArgA, r.iPokerArgB);
}

struct mtPtclCompRequestToVerify_resp {
  static constexpr int kId = 0x808B;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtPtclCompRequestToVerify_resp& r) {
  wire(r.sResult);
}
