// What the client tells its fishing desk.
#pragma once

#include "net/protocol/common.h"

// The first byte of every desk record, whichever way it goes.
enum mteCmdDeskId : std::uint8_t {
  E_CMD_FL_DESK_USER,
  E_CMD_FL_DESK_FISH_CUR,
  E_CMD_FL_DESK_FISH_ADD,
  E_CMD_FL_DESK_FISH_TIDE,
  E_CMD_FL_DESK_BULLET_CUR,
  E_CMD_FL_DESK_BULLET_ADD,
  E_CMD_FL_DESK_FISHING,
  E_CMD_FL_DESK_SKILL,
  E_CMD_FL_DESK_FISH_LOCK,
  E_CMD_FL_DESK_GUN_SWITCH,
  E_CMD_FL_DESK_GUN_LEVELUP,
  E_CMD_FL_DESK_CHAT,
  E_CMD_FL_DESK_LOTTERY,
  E_CMD_FL_DESK_LOTTERY_CFG,
  E_CMD_FL_DESK_BONUS,
  E_CMD_FL_DESK_GIVE_GOLD,
  E_CMD_FL_DESK_BOSS_COMING,
  E_CMD_FL_DESK_USER_LEVELUP,
  E_CMD_FL_DESK_ROBBER_MONEY,
  E_CMD_FL_DESK_BEAUTY_MONEY,
  E_CMD_FL_DESK_NAJA_TINY_MONEY,
  E_CMD_FL_DESK_FISH_NORMAL,
  E_CMD_FL_DESK_AUTO_LEAVE,
  E_CMD_FL_DESK_RESTORE,
  E_CMD_FL_DESK_CHECKFRAME,
  E_CMD_FL_DESK_TASK_INFO,
  E_CMD_FL_DESK_TASK_RANK,
  E_CMD_FL_DESK_TASK_RESULT,
  E_CMD_FL_DESK_TASK_COMING,
  E_CMD_FL_DESK_DRAGON_START,
  E_CMD_FL_DESK_DRAGON_FISH_ADD,
  E_CMD_FL_DESK_DRAGON_FISH_ATTACK,
  E_CMD_FL_DESK_DRAGON_FISH_ATTACK_RST,
  E_CMD_FL_DESK_DRAGON_USER_SKILL,
  E_CMD_FL_DESK_DRAGON_FISH_CHANGE_TRACK,
  E_CMD_FL_DESK_DRAGON_FISH_RESULT,
  E_CMD_FL_DESK_DRAGON_END,
  E_CMD_FL_DESK_PRIX_GIVE_UP,
  E_CMD_FL_DESK_DRAGON_GROUP_CUR,
  E_CMD_FL_DESK_DRAGON_ATTACK_CUR,
  E_CMD_FL_DESK_DRAGON_NEXT,
  E_CMD_FL_DESK_DRAGON_SUPPLY,
  E_CMD_FL_DESK_DRAGON_DOT,
  E_CMD_FL_DESK_DRAGON_SHIELD,
  E_CMD_FL_DESK_DRAGON_OVER,
  E_CMD_FL_DESK_LOTTERY_PRE,
  E_CMD_FL_DESK_CLOWN_ADD,
  E_CMD_FL_DESK_CLOWN_CUR,
  E_CMD_FL_DESK_CLOWN_REWARDS,
  E_CMD_FL_DESK_CLOWN_END,
  E_CMD_FL_DESK_CLOWN_TREASURES,
  E_CMD_FL_DESK_CLOWN_COMING,
  E_CMD_FL_DESK_EFF_FISHING,  // from here on without a name in the log
  E_CMD_FL_DESK_DROP_POKER,
  E_CMD_FL_DESK_USER_POKER,
  E_CMD_FL_DESK_SELECT_POKER,
  E_CMD_FL_DESK_OPEN_CARD_INFO,
  E_CMD_FL_DESK_OPEN_CARD,
  E_CMD_FL_DESK_TURNTABLE_INFO,
  E_CMD_FL_DESK_TURNTABLE,
  E_CMD_FL_DESK_TURNTABLE_AWARD,
  E_CMD_FL_DESK_TURNTABLE_RESET_TIME,
};

const char* getNameByCmdId(int cmd);  // for log lines; "null" without a name

// A shot; also pushed to everybody else at the desk.
struct mtDeskCIBulletAdd {
  static constexpr auto kId = E_CMD_FL_DESK_BULLET_ADD;
  std::uint8_t ucCMDId;
  std::uint8_t ucBulletId;  // 1 to 255 in turn, per player
  std::uint8_t ucSeatId;
  std::uint8_t ucExtra;     // pushed: the shooter's cannon level
  std::uint16_t usSkillId;  // 0 plain, 3 a bomb thrown at the point
  std::uint16_t usCompBulletCnt;
  std::int16_t sVecX;  // the aimed point
  std::int16_t sVecY;
  std::int32_t iGold;  // the shooter's, after the shot
  std::int8_t cAngle;  // of the cannon, when the point doesn't travel
};
template <class Wire>
void fields(Wire& wire, mtDeskCIBulletAdd& r) {
  constexpr int bomb = 3;
  const bool older = wire.version() == 0;
  const bool whole = older || wire.id() != 25;  // the client's own shots leave out what the server knows
  wire(r.ucBulletId, r.ucSeatId, r.usSkillId);
  if (whole) wire(r.ucExtra);
  if (older || r.usSkillId == bomb) {
    wire(r.sVecX, r.sVecY);
  } else {
    wire(r.cAngle);
  }
  if (whole) wire(r.usCompBulletCnt, r.iGold);
}

// A bullet hit fish.
struct mtDeskCIFishing {
  static constexpr auto kId = E_CMD_FL_DESK_FISHING;
  std::uint8_t ucCMDId;
  std::uint8_t ucBulletId;
  std::uint8_t ucSeatId;
  std::uint8_t ucCollisionNum;
  std::uint32_t puiIdCollision[100];
};
template <class Wire>
void fields(Wire& wire, mtDeskCIFishing& r) {
  wire(r.ucBulletId, r.ucSeatId);
  wire.counted(r.ucCollisionNum, r.puiIdCollision);
}

struct mtDeskCIFishSkill {
  static constexpr auto kId = E_CMD_FL_DESK_SKILL;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint16_t usSkillId;
  std::uint8_t ucIsCancel;  // 1 ends the running skill
  std::uint8_t ucIsBuy;
  std::uint8_t ucSkillParam;
  std::int32_t iSkillParam;
};
template <class Wire>
void fields(Wire& wire, mtDeskCIFishSkill& r) {
  wire(r.ucSeatId, r.usSkillId, r.ucIsCancel, r.ucIsBuy, r.ucSkillParam, r.iSkillParam);
}

struct mtDeskCIFishLock {
  static constexpr auto kId = E_CMD_FL_DESK_FISH_LOCK;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint16_t usSkillId;
  std::uint32_t uiFishID;
};
template <class Wire>
void fields(Wire& wire, mtDeskCIFishLock& r) {
  wire(r.ucSeatId, r.usSkillId, r.uiFishID);
}

// Another cannon; pushed in the same form.
struct mtDeskCIGunSwitch {
  static constexpr auto kId = E_CMD_FL_DESK_GUN_SWITCH;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t ucDestGunLevel;
  std::uint8_t ucDestGunId;  // skin
};
template <class Wire>
void fields(Wire& wire, mtDeskCIGunSwitch& r) {
  wire(r.ucSeatId, r.ucDestGunLevel, r.ucDestGunId);
}

struct mtDeskCIGunLevelup {
  static constexpr auto kId = E_CMD_FL_DESK_GUN_LEVELUP;
  std::uint8_t ucCMDId;
  std::uint8_t ucDestGunLevel;  // the highest so far + 1
  std::uint8_t ucReserve1;
  std::uint8_t ucReserve2;
};
template <class Wire>
void fields(Wire& wire, mtDeskCIGunLevelup& r) {
  wire(r.ucDestGunLevel, r.ucReserve1, r.ucReserve2);
}

// Pushed in the same form.
struct mtDeskCIChat {
  static constexpr auto kId = E_CMD_FL_DESK_CHAT;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t ucMsgType;  // 0: typed text
  std::uint8_t ucMsgFlag;  // pushed: how long it shows, in tenths of a second
  char szMsg[256];
};
template <class Wire>
void fields(Wire& wire, mtDeskCIChat& r) {
  wire(r.ucSeatId, r.ucMsgType);
  wire.block(r.szMsg);
  wire(r.ucMsgFlag);
}

// The daily relief gold.
struct mtDeskCIGiveGold {
  static constexpr auto kId = E_CMD_FL_DESK_GIVE_GOLD;
  std::uint8_t ucCMDId;
  std::uint8_t ucGiveType;  // 0 asks how it stands, 1 claims it
};
template <class Wire>
void fields(Wire& wire, mtDeskCIGiveGold& r) {
  wire(r.ucGiveType);
}

struct mtDeskCICheckFrame {
  static constexpr auto kId = E_CMD_FL_DESK_CHECKFRAME;
  std::uint8_t ucCMDId;
  std::uint16_t usClientFrame;
};
template <class Wire>
void fields(Wire& wire, mtDeskCICheckFrame& r) {
  wire(r.usClientFrame);
}

// A skill of the dragon nest, aimed at somebody.
struct mtDeskCIUserUseSkill {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_USER_SKILL;
  std::uint8_t ucCMDId;
  std::uint8_t ucUserSeatId;
  std::int16_t sSkillId;
  std::uint8_t ucDestObjType;  // 0 a player, 1 a fish
  std::int32_t iDestObjId;     // seat or fish
};
template <class Wire>
void fields(Wire& wire, mtDeskCIUserUseSkill& r) {
  wire(r.ucUserSeatId, r.ucDestObjType, r.sSkillId, r.iDestObjId);
}

// Healing between the waves of dragons; pushed in the same form.
struct mtDeskCIDragonSupply {
  static constexpr auto kId = E_CMD_FL_DESK_DRAGON_SUPPLY;
  std::uint8_t ucCMDId;
  std::uint8_t ucSupplyId;    // 0 full heal, 1 revival
  std::int16_t sCostDiamond;  // pushed: what the seat paid
  std::uint8_t ucSeatId;
};
template <class Wire>
void fields(Wire& wire, mtDeskCIDragonSupply& r) {
  wire(r.ucSupplyId, r.ucSeatId, r.sCostDiamond);
}

struct mtDeskCISelectPoker {
  static constexpr auto kId = E_CMD_FL_DESK_SELECT_POKER;
  std::uint8_t ucCMDId;
  mtCompPokerIt kPoker;
};
template <class Wire>
void fields(Wire& wire, mtDeskCISelectPoker& r) {
  wire(r.kPoker);
}

struct mtDeskCIOpenCard {
  static constexpr auto kId = E_CMD_FL_DESK_OPEN_CARD;
  std::uint8_t ucCMDId;
  std::uint8_t ucCardIdx;  // 0 to 8
};
template <class Wire>
void fields(Wire& wire, mtDeskCIOpenCard& r) {
  wire(r.ucCardIdx);
}

// A message of its own: server and client disagree about a fish and its gold.
struct mtPtclFishWrong_invoke {
  static constexpr int kId = 91;
  std::int32_t uiIdKilled;
  std::int32_t uiIdFish;
  std::int32_t uiServerGold;
  std::int32_t uiClientGold;
};
template <class Wire>
void fields(Wire& wire, mtPtclFishWrong_invoke& r) {
  wire(r.uiIdKilled, r.uiIdFish, r.uiServerGold, r.uiClientGold);
}
