// Dragon fights: what the server pushes to a desk of the dragon nest.
#pragma once

#include "net/protocol/common.h"
#include "net/protocol/desk_commands.h"

// How a dragon group goes on.
struct mtSelectTrack {
  std::uint16_t usFrame;  // of the change
  std::int8_t cTarget;    // a track number; negative: to the cannon of a seat
  std::uint8_t ucSeatId;
  std::int16_t sPosX;
  std::int16_t sPosY;
  std::int16_t sTime;  // of the swim, in units of 20 frames; 0 means 320 frames
};
template <class Wire>
void fields(Wire& wire, mtSelectTrack& r) {
  wire(r.usFrame, r.cTarget, r.ucSeatId, r.sPosX, r.sPosY, r.sTime);
}

// A seat's blood, or one of its skills.
struct mtDragonSkillUser {
  std::uint8_t ucSkillType;  // 1 blood, 2 shield, 3 cleaning, 4 healing
  std::uint8_t ucParam;
  std::uint16_t usCdTotal;  // cool-down in tenths of a second
  std::uint16_t usCdLeft;
  std::uint16_t usValue;    // the most there can be
  std::uint16_t usCurrent;  // blood or shield left
};
template <class Wire>
void fields(Wire& wire, mtDragonSkillUser& r) {
  wire(r.ucSkillType, r.ucParam, r.usCdTotal, r.usCdLeft, r.usValue, r.usCurrent);
}

struct mtDeskSIDragonStart {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_START;
  std::uint8_t ucCMDId;
  std::uint8_t ucActionType;   // of the opening scene
  std::uint16_t usFightFrame;  // frames until the fight
};
template <class Wire>
void fields(Wire& wire, mtDeskSIDragonStart& r) {
  wire(r.usFightFrame, r.ucActionType);
}

struct mtDeskSIDragonFishAdd {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_FISH_ADD;
  std::uint8_t ucCMDId;
  std::uint16_t usBornFrame;
  mtDragonFish kFish;
  std::int16_t sParam;  // shield layers
};
template <class Wire>
void fields(Wire& wire, mtDeskSIDragonFishAdd& r) {
  wire(r.usBornFrame, r.kFish, r.sParam);
}

struct mtDeskSIFishAttack {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_FISH_ATTACK;
  std::uint8_t ucCMDId;
  std::uint8_t ucParam;
  std::uint16_t usParam;
  std::uint32_t uiObjectId;  // 0 to 3 a seat, 4 all players, 5 all fish, above 0xFFFF a fish
  std::uint16_t usAttackId;
  std::int16_t sSkillId;
  std::uint32_t uiFishId;  // the attacker
};
template <class Wire>
void fields(Wire& wire, mtDeskSIFishAttack& r) {
  wire(r.ucParam, r.usParam, r.uiObjectId, r.usAttackId, r.sSkillId, r.uiFishId);
}

struct mtDeskSIFishAttackResult {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_FISH_ATTACK_RST;
  std::uint8_t ucCMDId;
  std::uint8_t ucNum;
  std::uint16_t usAttackId;
  std::uint8_t aucResult[4];
  std::int16_t asValue[4];
  std::uint16_t usParam;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIFishAttackResult& r) {
  wire(r.usAttackId, r.usParam);
  const auto entries = wire.count(r.ucNum, r.aucResult, r.asValue);
  wire.list(entries, r.aucResult);
  wire.list(entries, r.asValue);
}

struct mtDeskSIUserUseSkill {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_USER_SKILL;
  std::uint8_t ucCMDId;
  std::uint8_t ucUserSeatId;
  std::int16_t sSkillId;
  std::uint8_t ucDestObjType;  // 0 a player, 1 a fish
  std::int32_t iDestObjId;     // seat or fish
};
template <class Wire>
void fields(Wire& wire, mtDeskSIUserUseSkill& r) {
  wire(r.ucUserSeatId, r.ucDestObjType, r.sSkillId, r.iDestObjId);
}

struct mtDeskSIFishChangeTrack {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_FISH_CHANGE_TRACK;
  std::uint8_t ucCMDId;
  std::uint16_t usCombId;  // the dragon group
  mtSelectTrack kTrack;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIFishChangeTrack& r) {
  wire(r.usCombId, r.kTrack);
}

// The player's result of the fight.
struct mtDeskSIDragonResult {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_FISH_RESULT;
  std::uint8_t ucCMDId;
  std::uint8_t ucResultType;
  std::int16_t sTotResult;
  std::int32_t iScoreBoss;
  std::int32_t iKillSmallDragonNum;
  std::int32_t iKillBigDragonNum;
  std::uint8_t sGoodsNum;
  mtGoodsVal kGoods[6];
};
template <class Wire>
void fields(Wire& wire, mtDeskSIDragonResult& r) {
  wire(r.ucResultType, r.sTotResult, r.iScoreBoss, r.iKillSmallDragonNum, r.iKillBigDragonNum);
  wire.counted(r.sGoodsNum, r.kGoods);
}

struct mtDeskSIDragonEnd {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_END;
  std::uint8_t ucCMDId;
  std::uint16_t usRefreshNorId;  // the ordinary fish that come next
};
template <class Wire>
void fields(Wire& wire, mtDeskSIDragonEnd& r) {
  wire(r.usRefreshNorId);
}

// The dragon groups on screen; many of them come in several messages.
struct mtDeskSIGroupCur {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_GROUP_CUR;
  std::uint8_t ucCMDId;
  std::uint8_t ucGroupNum;
  std::uint16_t usParam1;  // groups in all
  std::uint16_t usParam2;  // groups sent before
  mtDragonFish kGroup[10];
  mtSelectTrack kTrack[10];
};
template <class Wire>
void fields(Wire& wire, mtDeskSIGroupCur& r) {
  wire(r.usParam1, r.usParam2);
  const auto groups = wire.count(r.ucGroupNum, r.kGroup, r.kTrack);
  wire.list(groups, r.kGroup, r.kTrack);
}

struct mtDeskFishAttack {
  std::uint32_t uiObjectId;  // the target, as in mtDeskSIFishAttack
  std::uint16_t usAttackId;
  std::int16_t sSkillId;
  std::uint32_t uiFishId;  // the attacker
  std::uint16_t usParam;
  std::int16_t sPosX;
  std::int16_t sPosY;
};
template <class Wire>
void fields(Wire& wire, mtDeskFishAttack& r) {
  wire(r.uiObjectId, r.usAttackId, r.sSkillId, r.uiFishId, r.usParam, r.sPosX, r.sPosY);
}

// The attacks that are under way.
struct mtDeskSIFishAttackCur {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_ATTACK_CUR;
  std::uint8_t ucCMDId;
  std::uint8_t ucAttackNum;
  std::uint16_t usParam1;
  std::uint16_t usParam2;
  mtDeskFishAttack kAttack[100];
};
template <class Wire>
void fields(Wire& wire, mtDeskSIFishAttackCur& r) {
  wire(r.usParam1, r.usParam2);
  wire.counted(r.ucAttackNum, r.kAttack);
}

struct mtDeskSIDragonNext {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_NEXT;
  std::uint8_t ucCMDId;
  std::uint16_t usFightFrame;  // frames until the next wave
  std::int16_t sWaveArg1;      // diamonds for a full heal
  std::int16_t sWaveArg2;      // diamonds for a revival
};
template <class Wire>
void fields(Wire& wire, mtDeskSIDragonNext& r) {
  wire(r.usFightFrame, r.sWaveArg1, r.sWaveArg2);
}

// Something that lasts on a seat's cannon.
struct mtDeskSIDragonDot {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_DOT;
  std::uint8_t ucCMDId;
  std::uint8_t ucDotType;  // 1 bleeds by sValue, 2 is immune, 3 gets the buff
  std::int16_t sValue;
  std::int16_t sBuffId;
  std::uint8_t ucSeatId;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIDragonDot& r) {
  wire(r.ucDotType, r.ucSeatId, r.sValue, r.sBuffId);
}

struct mtDeskSIShieldBroken {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_SHIELD;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::int16_t sShieldNum;  // layers taken off the fish
  std::uint32_t uiFishID;
  std::uint32_t uiGold;  // won by it
};
template <class Wire>
void fields(Wire& wire, mtDeskSIShieldBroken& r) {
  wire(r.ucSeatId, r.sShieldNum, r.uiFishID, r.uiGold);
}

struct mtDeskSIDragonOver {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_OVER;
  std::uint8_t ucCMDId;
  std::uint16_t usOverTime;  // frames that the end takes
};
template <class Wire>
void fields(Wire& wire, mtDeskSIDragonOver& r) {
  wire(r.usOverTime);
}
