// What the server answers to the commands of desk_commands.h. `sResult`: 1 success, negative a failure.
#pragma once

#include "net/protocol/common.h"
#include "net/protocol/desk_commands.h"

// To a shot, and to a hit.
struct mtDeskCRBulletAdd {
  std::uint8_t ucCMDId;
  std::uint8_t ucBulletId;
  std::int16_t sResult;
  std::int32_t iGold;  // the shooter's now
};
template <class Wire>
void fields(Wire& wire, mtDeskCRBulletAdd& r) {
  wire(r.ucBulletId, r.sResult, r.iGold);
}

struct mtDeskCRFishSkill {
  static constexpr auto kId = E_CMD_FL_DESK_SKILL;
  std::uint8_t ucCMDId;
  std::uint8_t ucIsCancel;
  std::uint16_t usSkillId;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtDeskCRFishSkill& r) {
  wire(r.usSkillId, r.sResult, r.ucIsCancel);
}

struct mtDeskCRFishLock {
  static constexpr auto kId = E_CMD_FL_DESK_FISH_LOCK;
  std::uint8_t ucCMDId;
  std::uint16_t usSkillId;
  std::int16_t sResult;
  std::uint32_t uiFishID;
};
template <class Wire>
void fields(Wire& wire, mtDeskCRFishLock& r) {
  wire(r.uiFishID, r.sResult, r.usSkillId);
}

struct mtDeskCRGunSwitch {
  static constexpr auto kId = E_CMD_FL_DESK_GUN_SWITCH;
  std::uint8_t ucCMDId;
  std::uint8_t ucCurGunLevel;  // now in force, whatever was asked for
  std::uint8_t ucCurGunId;
  std::int16_t sResult;
  std::uint8_t ucDestGunLevel;
  std::uint8_t ucDestGunId;
};
template <class Wire>
void fields(Wire& wire, mtDeskCRGunSwitch& r) {
  wire(r.sResult, r.ucDestGunLevel, r.ucDestGunId, r.ucCurGunLevel, r.ucCurGunId);
}

struct mtDeskCRGunLevelup {
  static constexpr auto kId = E_CMD_FL_DESK_GUN_LEVELUP;
  std::uint8_t ucCMDId;
  std::uint8_t ucDestGunLevel;  // the new highest
  std::int16_t sResult;
  std::int32_t iCostDiamond;
  std::int32_t iGiveGold;  // a present for reaching the level
  std::uint8_t ucGoodsNum;
  mtGoodsVal stCostGoods[10];  // used up
  std::int32_t iGold;
};
template <class Wire>
void fields(Wire& wire, mtDeskCRGunLevelup& r) {
  wire(r.sResult, r.ucDestGunLevel);
  const auto goods = wire.count(r.ucGoodsNum, r.stCostGoods);
  wire(r.iGiveGold);
  wire.list(goods, r.stCostGoods);
  wire(r.iCostDiamond, r.iGold);
}

struct mtDeskCRChat {
  static constexpr auto kId = E_CMD_FL_DESK_CHAT;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t ucMsgType;
  std::uint8_t ucMsgFlag;
  std::int16_t sResult;
  char szMsg[256];
};
template <class Wire>
void fields(Wire& wire, mtDeskCRChat& r) {
  wire(r.sResult, r.ucSeatId, r.ucMsgType);
  wire.block(r.szMsg);
  wire(r.ucMsgFlag);
}

struct mtDeskCRLottery {
  static constexpr auto kId = E_CMD_FL_DESK_LOTTERY;
  std::uint8_t ucCMDId;
  std::uint8_t ucIdxReward;  // of the prize drawn, in kGoods
  std::int16_t sResult;
  mtGoodsVal kGoods[6];
};
template <class Wire>
void fields(Wire& wire, mtDeskCRLottery& r) {
  wire(r.ucIdxReward, r.sResult, r.kGoods);
}

// A row of prizes and the bonus pool that it stands for.
struct mtLotteryItem {
  std::uint32_t uiBonus;
  mtGoodsVal kGoods[6];
};
template <class Wire>
void fields(Wire& wire, mtLotteryItem& r) {
  wire(r.uiBonus, r.kGoods);
}

struct mtDeskCRLotteryCfg {
  static constexpr auto kId = E_CMD_FL_DESK_LOTTERY_CFG;
  std::uint8_t ucCMDId;
  std::int16_t sResult;
  std::uint8_t ucNumNeedKilled;  // fish to catch before the lottery opens
  std::uint8_t ucNumKilled;
  std::uint32_t uiBonusCur;
  mtLotteryItem kItem[6];
};
template <class Wire>
void fields(Wire& wire, mtDeskCRLotteryCfg& r) {
  wire(r.sResult, r.ucNumNeedKilled, r.ucNumKilled, r.uiBonusCur, r.kItem);
}

// Relief gold. −11: wait usLeftTime; −10: none left today.
struct mtDeskCRGiveGold {
  static constexpr auto kId = E_CMD_FL_DESK_GIVE_GOLD;
  std::uint8_t ucCMDId;
  std::uint8_t ucGiveType;  // as asked
  std::int16_t sResult;
  std::uint16_t usLeftTime;  // seconds until the next claim
  std::uint8_t ucLeftTimes;  // claims left
  std::uint32_t uiGiveGold;
};
template <class Wire>
void fields(Wire& wire, mtDeskCRGiveGold& r) {
  wire(r.sResult, r.usLeftTime, r.ucLeftTimes, r.uiGiveGold, r.ucGiveType);
}

struct mtDeskCRRestore {
  static constexpr auto kId = E_CMD_FL_DESK_RESTORE;
  std::uint8_t ucCMDId;
  std::int16_t sResult;
  std::int32_t iReserve;  // seconds left of a contest or of the time to play
};
template <class Wire>
void fields(Wire& wire, mtDeskCRRestore& r) {
  wire(r.sResult, r.iReserve);
}

struct mtDeskCRCheckFrame {
  static constexpr auto kId = E_CMD_FL_DESK_CHECKFRAME;
  std::uint8_t ucCMDId;
  std::uint16_t usClientFrame;  // as sent
  std::uint16_t usServerFrame;
  std::int32_t iPump;  // counters of the server, for the log
  std::int32_t iNumLimit_A_6;
  std::int32_t DEDUCT_A_6;
  std::int32_t DEDUCT_A_7;
};
template <class Wire>
void fields(Wire& wire, mtDeskCRCheckFrame& r) {
  wire(r.usClientFrame, r.usServerFrame, r.iPump, r.iNumLimit_A_6, r.DEDUCT_A_6, r.DEDUCT_A_7);
}

struct mtDeskCRUserUseSkill {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_USER_SKILL;
  std::uint8_t ucCMDId;
  std::uint8_t ucUserSeatId;
  std::int16_t sResult;
  std::int16_t sSkillId;
};
template <class Wire>
void fields(Wire& wire, mtDeskCRUserUseSkill& r) {
  wire(r.ucUserSeatId, r.sResult, r.sSkillId);
}

struct mtDeskCRDragonSupply {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_SUPPLY;
  std::uint8_t ucCMDId;
  std::uint8_t ucSupplyId;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtDeskCRDragonSupply& r) {
  wire(r.ucSupplyId, r.sResult);
}

struct mtDeskCRSelectPoker {
  static constexpr auto kId = E_CMD_FL_DESK_SELECT_POKER;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::int16_t sResult;
  mtCompPokerIt kPoker;
};
template <class Wire>
void fields(Wire& wire, mtDeskCRSelectPoker& r) {
  wire(r.ucSeatId, r.sResult, r.kPoker);
}

struct mtDeskCROpenCard {
  static constexpr auto kId = E_CMD_FL_DESK_OPEN_CARD;
  std::uint8_t ucCMDId;
  std::uint8_t ucCardIdx;
  std::int16_t sResult;
  std::uint8_t ucIsEnd;     // 1: the game ends with this card
  std::int32_t iCardValue;  // 0 or less: a bomb
  std::int32_t iTotalGold;  // of the whole game
};
template <class Wire>
void fields(Wire& wire, mtDeskCROpenCard& r) {
  wire(r.ucCardIdx, r.sResult, r.ucIsEnd, r.iCardValue, r.iTotalGold);
}

struct mtDeskCRTurntable {
  static constexpr auto kId = E_CMD_FL_DESK_TURNTABLE;
  std::uint8_t ucCMDId;
  std::uint8_t ucWonKind;  // the wheel stops on one of its fields
  std::int16_t sResult;
  std::int32_t iBetNum;  // the amount in the middle after this spin
  std::int32_t iLeftTime;
  std::uint8_t ucIsEnd;  // 1: that was the last spin
};
template <class Wire>
void fields(Wire& wire, mtDeskCRTurntable& r) {
  wire(r.ucWonKind, r.sResult, r.iBetNum, r.iLeftTime, r.ucIsEnd);
}

struct mtDeskCRTurntableAward {
  static constexpr auto kId = E_CMD_FL_DESK_TURNTABLE_AWARD;
  std::uint8_t ucCMDId;
  std::int16_t sResult;
  std::int32_t iAwardGold;
};
template <class Wire>
void fields(Wire& wire, mtDeskCRTurntableAward& r) {
  wire(r.sResult, r.iAwardGold);
}

struct mtDeskCRTurntableResetTime {
  static constexpr auto kId = E_CMD_FL_DESK_TURNTABLE_RESET_TIME;
  std::uint8_t ucCMDId;
  std::int16_t sResult;
  std::int32_t iLeftTime;
};
template <class Wire>
void fields(Wire& wire, mtDeskCRTurntableResetTime& r) {
  wire(r.sResult, r.iLeftTime);
}
