// What the server tells everybody at a fishing desk: seats, fish, shots, catches, skills, tasks.
// Bosses and bonus games: desk_bonus.h. Dragon fights: dragon_desk.h.
#pragma once

#include "net/protocol/dragon_desk.h"

// A seat and who sits there; user id 0 empties it.
struct mtDeskSIUserInfo {
  static constexpr auto kId = E_CMD_FL_DESK_USER;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t ucComp;  // not 0 in a competition
  std::uint8_t ucVipLevel;
  mtUserInfo kUserInfo;
  std::uint16_t usSkillId;         // a lock-on skill …
  std::uint16_t usLastTimeLocked;  // … and what is left of it, in twentieths of a second
  std::uint16_t usSkillIdEx;       // a second one
  std::uint16_t usLastTimeEx;
  std::uint32_t uiFishIDLocked;
  std::uint32_t uiCompScore;
  std::uint32_t uiCompBullet;
  std::uint8_t ucGunLevelBig;  // the highest cannon level
  std::uint8_t ucSkillUserNum;
  std::uint8_t ucDragonInfoNum;
  std::uint8_t ucCompFlag;
  mtDragonSkillUser kSkillUser[4];
  std::uint16_t ausDragonInfo1[6];  // buffs
  std::uint16_t ausDragonInfo2[6];  // their values
  std::uint32_t auiDragonInfo3[6];  // the fish that cast them
  std::uint16_t usEquipTorpedoId;
  std::int16_t sBuffLeftTime;  // from here on tenths of a second
  std::int16_t sScoreDoubleDU;
  std::int16_t sObLeftTime;  // of skill 20
  std::int16_t sRapidFire;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIUserInfo& r) {
  wire(r.ucSeatId, r.kUserInfo, r.usSkillId, r.uiFishIDLocked, r.usLastTimeLocked, r.ucComp);
  if (r.ucComp) wire(r.uiCompScore, r.uiCompBullet);
  wire(r.usLastTimeEx, r.usSkillIdEx, r.ucVipLevel, r.ucGunLevelBig);
  wire.counted(r.ucSkillUserNum, r.kSkillUser);
  const auto buffs = wire.count(r.ucDragonInfoNum, r.ausDragonInfo1, r.ausDragonInfo2, r.auiDragonInfo3);
  wire.list(buffs, r.ausDragonInfo1);
  wire.list(buffs, r.ausDragonInfo2);
  wire.list(buffs, r.auiDragonInfo3);
  wire(r.usEquipTorpedoId, r.sBuffLeftTime, r.sScoreDoubleDU, r.sObLeftTime);
  if (r.ucComp) wire(r.ucCompFlag);
  wire(r.sRapidFire);
}

struct mtDeskFishInfo {
  std::uint16_t usId;
  std::uint16_t usFishId;  // the kind; 100: a shoal, whose id stands in usTrack
  std::uint16_t usTrack;
  std::uint16_t usFrameCreat;
  std::int16_t sPosX;
  std::int16_t sPosY;
  std::uint8_t ucAddGhostusBulletNum;
};
template <class Wire>
void fields(Wire& wire, mtDeskFishInfo& r) {
  wire(r.usId, r.usFishId, r.usTrack, r.usFrameCreat, r.sPosX, r.sPosY, r.ucAddGhostusBulletNum);
}

struct mtDeskEffInfo {
  std::uint32_t uiID;  // the fish
  std::uint8_t ucEffId;
  std::uint8_t ucEffLast;
  std::uint16_t usTotalFreezing;
};
template <class Wire>
void fields(Wire& wire, mtDeskEffInfo& r) {
  wire(r.uiID, r.ucEffId, r.ucEffLast, r.usTotalFreezing);
}

enum mteRefreshState : std::uint8_t {
  REFRESH_STATE_NONE,
  REFRESH_STATE_NORMAL,
  REFRESH_STATE_TIDE,
  REFRESH_STATE_TIDE_PREPARE,
};

const char* getRefreshStateName(int state);  // for log lines; "null" without a name

// All fish as they are now, on entering and after a break.
struct mtDeskSIFishCur {
  static constexpr auto kId = E_CMD_FL_DESK_FISH_CUR;
  std::uint8_t ucCMDId;
  std::uint8_t ucState;  // mteRefreshState
  std::uint8_t ucNumDead;
  std::uint8_t ucNumFishInfo;
  std::uint16_t usStateFrame;
  std::uint16_t usFrameFreezing;  // frames that the fish stay frozen
  std::uint16_t usFishFrameCur;   // where the fish are; 0 leaves them
  std::uint16_t usFishFrameLast;
  std::uint16_t usIdLast;  // the client numbers new fish from here
  std::uint16_t usTideId;
  std::uint16_t usRefreshNorId;
  std::uint16_t usTideFrame;
  std::uint16_t usNextStateFrame;
  std::uint8_t ucNumEff;
  std::uint32_t puiIdDead[100];
  mtDeskFishInfo kFishInfo[40];
  mtDeskEffInfo kEffInfo[100];
  std::uint16_t usNumDeadEx;
  std::uint32_t puiIdDeadEx[200];  // dead as well
};
template <class Wire>
void fields(Wire& wire, mtDeskSIFishCur& r) {
  wire(r.ucState);
  const auto dead = wire.count(r.ucNumDead, r.puiIdDead);
  const auto fish = wire.count(r.ucNumFishInfo, r.kFishInfo);
  wire(r.usStateFrame, r.usFrameFreezing, r.usFishFrameCur, r.usFishFrameLast, r.usIdLast, r.usTideId,
       r.usRefreshNorId, r.usTideFrame, r.usNextStateFrame);
  const auto effects = wire.count(r.ucNumEff, r.kEffInfo);
  wire.list(dead, r.puiIdDead);
  wire.list(fish, r.kFishInfo);
  wire.list(effects, r.kEffInfo);
  wire.counted(r.usNumDeadEx, r.puiIdDeadEx);
}

struct mtDeskSIFishAdd {
  static constexpr auto kId = E_CMD_FL_DESK_FISH_ADD;
  std::uint8_t ucCMDId;
  std::uint8_t ucIsAladinFish;
  std::uint8_t ucSeatId;
  std::uint8_t ucDelayTime;
  mtDeskFishInfo kFishInfo;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIFishAdd& r) {
  wire(r.kFishInfo, r.ucIsAladinFish, r.ucSeatId, r.ucDelayTime);
}

struct mtDeskSIFishTidePrepare {
  static constexpr auto kId = E_CMD_FL_DESK_FISH_TIDE;
  std::uint8_t ucCMDId;
  std::uint16_t usTideId;
  std::uint16_t usRefreshNorIdNext;
  std::uint16_t usTideFrame;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIFishTidePrepare& r) {
  wire(r.usTideId, r.usRefreshNorIdNext, r.usTideFrame);
}

// Back to ordinary fish.
struct mtDeskSIFishNormalPrepare {
  static constexpr auto kId = E_CMD_FL_DESK_FISH_NORMAL;
  std::uint8_t ucCMDId;
  std::uint8_t ucKilled;
  std::uint16_t usNormalFrame;
  std::uint16_t usFreshFishId;  // the next refresh set
};
template <class Wire>
void fields(Wire& wire, mtDeskSIFishNormalPrepare& r) {
  wire(r.usNormalFrame, r.ucKilled, r.usFreshFishId);
}

struct mtDeskBulletInfo {
  std::uint8_t ucBulletId;
  std::uint8_t ucSeatId;
  std::int16_t sVecX;
  std::int16_t sVecY;
  std::uint8_t ucGunId;
  std::uint8_t ucGunLevel;
  std::uint32_t uiTimeCreat;  // milliseconds, as uiTimeCur
  std::uint8_t ucSkillId;
};
template <class Wire>
void fields(Wire& wire, mtDeskBulletInfo& r) {
  wire(r.ucBulletId, r.ucSeatId, r.sVecX, r.sVecY, r.ucGunId, r.ucGunLevel, r.uiTimeCreat, r.ucSkillId);
}

struct mtDeskSIBulletCur {
  static constexpr auto kId = E_CMD_FL_DESK_BULLET_CUR;
  std::uint8_t ucCMDId;
  std::uint16_t usBulletNum;
  std::uint32_t uiTimeCur;
  mtDeskBulletInfo kBulletInfo[200];
};
template <class Wire>
void fields(Wire& wire, mtDeskSIBulletCur& r) {
  const auto bullets = wire.count(r.usBulletNum, r.kBulletInfo);
  wire(r.uiTimeCur);
  wire.list(bullets, r.kBulletInfo);
}

// Goods that a caught fish gives.
struct mtDeskFishingReward {
  std::uint8_t ucIdx;  // of the fish in puiIdKilled
  std::uint16_t usType;
  std::uint16_t usNum;
};
template <class Wire>
void fields(Wire& wire, mtDeskFishingReward& r) {
  wire(r.ucIdx, r.usType, r.usNum);
}

struct mtDeskFishingEx {
  std::uint8_t ucIdx;
  std::uint8_t ucSeatId;
  std::uint32_t uiNum;
};
template <class Wire>
void fields(Wire& wire, mtDeskFishingEx& r) {
  wire(r.ucIdx, r.ucSeatId, r.uiNum);
}

// The outcome of a hit.
struct mtDeskSIFishing {
  static constexpr auto kId = E_CMD_FL_DESK_FISHING;
  std::uint8_t ucCMDId;
  std::uint8_t ucBulletId;
  std::uint8_t ucSeatId;
  std::uint8_t ucNumEff;
  std::uint8_t ucNumKilled;
  std::uint8_t ucRewardsNum;
  std::uint8_t ucExNum;
  std::uint8_t ucGoldMode;         // which rows of puiGold travel: 0 both, 1 gold, 2 score
  std::uint32_t puiIdEff[100];     // fish that the hit's effects touched
  std::uint32_t puiIdKilled[100];  // fish caught
  std::uint32_t puiGold[2][100];   // for each of them the gold, and the competition score
  mtDeskFishingReward kRewards[100];
  mtDeskFishingEx kEx[100];
  std::int32_t iGold;          // the shooter's; older layout only
  std::uint8_t ucFishingFlag;  // 1: the competition bullet comes back
  std::uint8_t ucHasMulti;
  std::uint8_t aucMulti[100];  // a multiple for each fish caught
  std::uint8_t ucWheelStop1;   // 1 to 10: where the two wheels of the wheel fish stop
  std::uint8_t ucWheelStop2;
  std::uint8_t ucGunLevel;  // the catcher's cannon level
};
template <class Wire>
void fields(Wire& wire, mtDeskSIFishing& r) {
  const bool older = wire.version() == 0;
  wire(r.ucBulletId, r.ucSeatId);
  const auto touched = wire.count(r.ucNumEff, r.puiIdEff);
  const auto caught = wire.count(r.ucNumKilled, r.puiIdKilled);
  if (older) r.ucGoldMode = 0;
  if (!older) wire(r.ucGoldMode);
  const auto rewards = wire.count(r.ucRewardsNum, r.kRewards);
  wire.list(touched, r.puiIdEff);
  wire.list(caught, r.puiIdKilled);
  if (r.ucGoldMode == 0 || r.ucGoldMode == 1) wire.list(caught, r.puiGold[0]);
  if (r.ucGoldMode == 0 || r.ucGoldMode == 2) wire.list(caught, r.puiGold[1]);
  wire.list(rewards, r.kRewards);
  wire.counted(r.ucExNum, r.kEx);
  if (older) return wire(r.iGold);
  wire(r.ucFishingFlag, r.ucHasMulti);
  if (r.ucHasMulti == 1) wire.list(caught, r.aucMulti);
  wire(r.ucWheelStop1, r.ucWheelStop2, r.ucGunLevel);
}

struct mtDeskSIFishSkill {
  static constexpr auto kId = E_CMD_FL_DESK_SKILL;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint16_t usSkillId;
  std::uint8_t ucIsCancel;
  std::uint8_t ucSkillParam;
  std::int32_t iSkillParam;
  std::uint16_t usLastTime;     // seconds that it runs
  std::uint32_t uiDiamondCost;  // spent for it
};
template <class Wire>
void fields(Wire& wire, mtDeskSIFishSkill& r) {
  wire(r.ucSeatId, r.usSkillId, r.ucIsCancel, r.uiDiamondCost, r.usLastTime, r.ucSkillParam, r.iSkillParam);
}

struct mtDeskSIFishLock {
  static constexpr auto kId = E_CMD_FL_DESK_FISH_LOCK;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint16_t usSkillId;
  std::uint32_t uiFishID;
  std::uint16_t usLastTime;  // twentieths of a second
};
template <class Wire>
void fields(Wire& wire, mtDeskSIFishLock& r) {
  wire(r.ucSeatId, r.usSkillId, r.uiFishID, r.usLastTime);
}

struct mtDeskSIGunLevelup {
  static constexpr auto kId = E_CMD_FL_DESK_GUN_LEVELUP;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t ucDestGunLevel;
  std::int32_t iCostDiamond;
  std::int32_t iGiveGold;
  std::int32_t iGold;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIGunLevelup& r) {
  wire(r.ucSeatId, r.ucDestGunLevel, r.iCostDiamond, r.iGiveGold, r.iGold);
}

struct mtDeskSIUserLevelup {
  static constexpr auto kId = E_CMD_FL_DESK_USER_LEVELUP;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint16_t usGiftGoodsId;  // to be opened at once by who got it
  std::uint16_t usUserLevel;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIUserLevelup& r) {
  wire(r.ucSeatId, r.usGiftGoodsId, r.usUserLevel);
}

// The player is sent out of the room.
struct mtDeskSIAutoLeave {
  static constexpr auto kId = E_CMD_FL_DESK_AUTO_LEAVE;
  std::uint8_t ucCMDId;
  std::int16_t sResult;
  std::uint8_t ucHasValue;
  std::int32_t iValue;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIAutoLeave& r) {
  wire(r.sResult, r.ucHasValue);
  if (r.ucHasValue == 1) wire(r.iValue);
}

struct mtDeskSITaskInfo {
  static constexpr auto kId = E_CMD_FL_DESK_TASK_INFO;
  std::uint8_t ucCMDId;
  std::uint8_t RewardsNum;
  std::uint16_t LastTime;
  mtTaskItem kTask[3];
  mtGoodsVal kRewards[3];
};
template <class Wire>
void fields(Wire& wire, mtDeskSITaskInfo& r) {
  const auto rewards = wire.count(r.RewardsNum, r.kRewards);
  wire(r.LastTime, r.kTask);
  wire.list(rewards, r.kRewards);
}

struct mtDeskSITaskRank {
  static constexpr auto kId = E_CMD_FL_DESK_TASK_RANK;
  std::uint8_t ucCMDId;
  std::uint8_t Rank[4];  // by seat
};
template <class Wire>
void fields(Wire& wire, mtDeskSITaskRank& r) {
  wire(r.Rank);
}

struct mtDeskSITaskResult {
  static constexpr auto kId = E_CMD_FL_DESK_TASK_RESULT;
  std::uint8_t ucCMDId;
  std::uint8_t SeatId;  // the winner's; 4 and above: nobody's
};
template <class Wire>
void fields(Wire& wire, mtDeskSITaskResult& r) {
  wire(r.SeatId);
}
