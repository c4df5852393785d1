// The envelope of everything that happens at a fishing desk: commands of the client (25), replies to them
// (0x8019) and pushes to the whole desk (0x9019).
#pragma once

#include <cstddef>

#include "net/protocol/command.h"
#include "net/protocol/desk_bonus.h"
#include "net/protocol/desk_commands.h"
#include "net/protocol/desk_pushes.h"
#include "net/protocol/desk_replies.h"

// A record belongs to the member of its name: mtDeskSIFishing is kSIFishing. A command that needs nothing
// but its number has no record.
struct mtPtclFLDesk_All {
  // In memory the header and both frames stand before the command number, but fields() puts the
  // number first on the wire, so this layout is not the byte order of a message.
  mtPtclHeader header;
  std::uint16_t usClientFrame;  // of the fish clock
  std::uint16_t usServerFrame;
  // The records share the same bytes, so one at a time has meaning: the one picked by message id
  // and ucCMDId together. Filling a second record overwrites the first.
  union {
    std::uint8_t pucRecord[3352];  // stands first, so that {} clears every record
    // Lies over the first byte of the record, which is the record's own ucCMDId. Setting the
    // number here or through, say, kCIChat.ucCMDId fills the same byte.
    std::uint8_t ucCMDId;

    // The client's commands. The shot, the cannon switch, the chat and the dragon supply are also
    // pushed to the desk in these same records.
    mtDeskCIBulletAdd kCIBulletAdd;
    mtDeskCIFishing kCIFishing;
    mtDeskCIFishSkill kCIFishSkill;
    mtDeskCIFishLock kCIFishLock;
    mtDeskCIGunSwitch kCIGunSwitch;
    mtDeskCIGunLevelup kCIGunLevelup;
    mtDeskCIChat kCIChat;
    mtDeskCIGiveGold kCIGiveGold;
    mtDeskCICheckFrame kCICheckFrame;
    mtDeskCIUserUseSkill kCIUserUseSkill;
    mtDeskCIDragonSupply kCIDragonSupply;
    mtDeskCISelectPoker kCISelectPoker;
    mtDeskCIOpenCard kCIOpenCard;

    // Replies. kCRBulletAdd answers a hit as well as a shot, so there is no separate record for
    // the hit.
    mtDeskCRBulletAdd kCRBulletAdd;
    mtDeskCRFishSkill kCRFishSkill;
    mtDeskCRFishLock kCRFishLock;
    mtDeskCRGunSwitch kCRGunSwitch;
    mtDeskCRGunLevelup kCRGunLevelup;
    mtDeskCRChat kCRChat;
    mtDeskCRLottery kCRLottery;
    mtDeskCRLotteryCfg kCRLotteryCfg;
    mtDeskCRGiveGold kCRGiveGold;
    mtDeskCRRestore kCRRestore;
    mtDeskCRCheckFrame kCRCheckFrame;
    mtDeskCRUserUseSkill kCRUserUseSkill;
    mtDeskCRDragonSupply kCRDragonSupply;
    mtDeskCRSelectPoker kCRSelectPoker;
    mtDeskCROpenCard kCROpenCard;
    mtDeskCRTurntable kCRTurntable;
    mtDeskCRTurntableAward kCRTurntableAward;
    mtDeskCRTurntableResetTime kCRTurntableResetTime;

    // Pushes. kSIBossComing, kSIClownBossCur and kSITurntable each serve two commands, so ucCMDId
    // is needed to tell which one came.
    mtDeskSIUserInfo kSIUserInfo;
    mtDeskSIFishCur kSIFishCur;
    mtDeskSIFishAdd kSIFishAdd;
    mtDeskSIFishTidePrepare kSIFishTidePrepare;
    mtDeskSIFishNormalPrepare kSIFishNormalPrepare;
    mtDeskSIBulletCur kSIBulletCur;
    mtDeskSIFishing kSIFishing;
    mtDeskSIFishSkill kSIFishSkill;
    mtDeskSIFishLock kSIFishLock;
    mtDeskSIGunLevelup kSIGunLevelup;
    mtDeskSIUserLevelup kSIUserLevelup;
    mtDeskSIAutoLeave kSIAutoLeave;
    mtDeskSITaskInfo kSITaskInfo;
    mtDeskSITaskRank kSITaskRank;
    mtDeskSITaskResult kSITaskResult;

    mtDeskSIBossComing kSIBossComing;
    mtDeskSIRobberMoney kSIRobberMoney;
    mtDeskSIBeautyMoney kSIBeautyMoney;
    mtDeskSINajaTinyMoney kSINajaTinyMoney;
    mtDeskSILottery kSILottery;
    mtDeskSILotteryPre kSILotteryPre;
    mtDeskSIBonusInfo kSIBonusInfo;
    mtDeskSIClownBossCur kSIClownBossCur;
    mtDeskSIClownBossRewards kSIClownBossRewards;
    mtDeskSIClownBossEnd kSIClownBossEnd;
    mtDeskSIClownBossTreasures kSIClownBossTreasures;
    mtDeskSIEffFishing kSIEffFishing;
    mtDeskSIDropPoker kSIDropPoker;
    mtDeskSIUserPoker kSIUserPoker;
    mtDeskSISelectPoker kSISelectPoker;
    mtDeskSIOpenCardInfo kSIOpenCardInfo;
    mtDeskSIOpenCard kSIOpenCard;
    mtDeskSITurntableInfo kSITurntableInfo;
    mtDeskSITurntable kSITurntable;

    mtDeskSIDragonStart kSIDragonStart;
    mtDeskSIDragonFishAdd kSIDragonFishAdd;
    mtDeskSIFishAttack kSIFishAttack;
    mtDeskSIFishAttackResult kSIFishAttackResult;
    mtDeskSIUserUseSkill kSIUserUseSkill;
    mtDeskSIFishChangeTrack kSIFishChangeTrack;
    mtDeskSIDragonResult kSIDragonResult;
    mtDeskSIDragonEnd kSIDragonEnd;
    mtDeskSIGroupCur kSIGroupCur;
    mtDeskSIFishAttackCur kSIFishAttackCur;
    mtDeskSIDragonNext kSIDragonNext;
    mtDeskSIDragonDot kSIDragonDot;
    mtDeskSIShieldBroken kSIShieldBroken;
    mtDeskSIDragonOver kSIDragonOver;
  };
};
// 16 bytes up to the union plus 3352 of pucRecord make 3368. A record that outgrows pucRecord
// enlarges the union and stops the build here; otherwise {} would leave its tail uncleared. A
// header that moves the union is caught too.
static_assert(sizeof(mtPtclFLDesk_All) == 3368 && offsetof(mtPtclFLDesk_All, ucCMDId) == 16);

// Pairs each command with the record that follows it. The choice hangs on r.ucCMDId, so fields()
// has to pass the number through the wire before it calls this.
template <class Wire>
void deskCommand(Wire& wire, mtPtclFLDesk_All& r) {
  const OnCommand on(wire, r.ucCMDId);
  on(E_CMD_FL_DESK_BULLET_ADD, r.kCIBulletAdd);
  on(E_CMD_FL_DESK_FISHING, r.kCIFishing);
  on(E_CMD_FL_DESK_SKILL, r.kCIFishSkill);
  on(E_CMD_FL_DESK_FISH_LOCK, r.kCIFishLock);
  on(E_CMD_FL_DESK_GUN_SWITCH, r.kCIGunSwitch);
  on(E_CMD_FL_DESK_GUN_LEVELUP, r.kCIGunLevelup);
  on(E_CMD_FL_DESK_CHAT, r.kCIChat);
  on(E_CMD_FL_DESK_GIVE_GOLD, r.kCIGiveGold);
  on(E_CMD_FL_DESK_CHECKFRAME, r.kCICheckFrame);
  on(E_CMD_FL_DESK_DRAGON_USER_SKILL, r.kCIUserUseSkill);
  on(E_CMD_FL_DESK_DRAGON_SUPPLY, r.kCIDragonSupply);
  on(E_CMD_FL_DESK_SELECT_POKER, r.kCISelectPoker);
  on(E_CMD_FL_DESK_OPEN_CARD, r.kCIOpenCard);
  // Commands without a record. A lottery request is the number 12 alone, or 12 and the client
  // frame in version 0. LOTTERY_PRE and BEAUTY_MONEY have no record in deskReply; theirs are in
  // deskPush.
  on.bare(E_CMD_FL_DESK_LOTTERY, E_CMD_FL_DESK_LOTTERY_CFG, E_CMD_FL_DESK_LOTTERY_PRE,
          E_CMD_FL_DESK_BEAUTY_MONEY, E_CMD_FL_DESK_RESTORE, E_CMD_FL_DESK_PRIX_GIVE_UP,
          E_CMD_FL_DESK_TURNTABLE, E_CMD_FL_DESK_TURNTABLE_AWARD, E_CMD_FL_DESK_TURNTABLE_RESET_TIME);
}

// The numbers are those of deskCommand, but they lead to other records: 7, a skill, means
// kCIFishSkill there, kCRFishSkill here and kSIFishSkill in a push. A new command needs an entry
// for each direction it travels.
template <class Wire>
void deskReply(Wire& wire, mtPtclFLDesk_All& r) {
  const OnCommand on(wire, r.ucCMDId);
  on(E_CMD_FL_DESK_BULLET_ADD, r.kCRBulletAdd);
  // A hit is answered in the form of a shot's reply.
  on(E_CMD_FL_DESK_FISHING, r.kCRBulletAdd);
  on(E_CMD_FL_DESK_SKILL, r.kCRFishSkill);
  on(E_CMD_FL_DESK_FISH_LOCK, r.kCRFishLock);
  on(E_CMD_FL_DESK_GUN_SWITCH, r.kCRGunSwitch);
  on(E_CMD_FL_DESK_GUN_LEVELUP, r.kCRGunLevelup);
  on(E_CMD_FL_DESK_CHAT, r.kCRChat);
  on(E_CMD_FL_DESK_LOTTERY, r.kCRLottery);
  on(E_CMD_FL_DESK_LOTTERY_CFG, r.kCRLotteryCfg);
  on(E_CMD_FL_DESK_GIVE_GOLD, r.kCRGiveGold);
  on(E_CMD_FL_DESK_RESTORE, r.kCRRestore);
  on(E_CMD_FL_DESK_CHECKFRAME, r.kCRCheckFrame);
  on(E_CMD_FL_DESK_DRAGON_USER_SKILL, r.kCRUserUseSkill);
  on(E_CMD_FL_DESK_DRAGON_SUPPLY, r.kCRDragonSupply);
  on(E_CMD_FL_DESK_SELECT_POKER, r.kCRSelectPoker);
  on(E_CMD_FL_DESK_OPEN_CARD, r.kCROpenCard);
  on(E_CMD_FL_DESK_TURNTABLE, r.kCRTurntable);
  on(E_CMD_FL_DESK_TURNTABLE_AWARD, r.kCRTurntableAward);
  on(E_CMD_FL_DESK_TURNTABLE_RESET_TIME, r.kCRTurntableResetTime);
}

// The dragon nest's share of the pushes. deskPush calls it last with the same envelope, so a
// number belongs in one of the two lists, not both.
template <class Wire>
void dragonPush(Wire& wire, mtPtclFLDesk_All& r) {
  const OnCommand on(wire, r.ucCMDId);
  on(E_CMD_FL_DESK_DRAGON_START, r.kSIDragonStart);
  on(E_CMD_FL_DESK_DRAGON_FISH_ADD, r.kSIDragonFishAdd);
  on(E_CMD_FL_DESK_DRAGON_FISH_ATTACK, r.kSIFishAttack);
  on(E_CMD_FL_DESK_DRAGON_FISH_ATTACK_RST, r.kSIFishAttackResult);
  on(E_CMD_FL_DESK_DRAGON_USER_SKILL, r.kSIUserUseSkill);
  on(E_CMD_FL_DESK_DRAGON_FISH_CHANGE_TRACK, r.kSIFishChangeTrack);
  on(E_CMD_FL_DESK_DRAGON_FISH_RESULT, r.kSIDragonResult);
  on(E_CMD_FL_DESK_DRAGON_END, r.kSIDragonEnd);
  on(E_CMD_FL_DESK_DRAGON_GROUP_CUR, r.kSIGroupCur);
  on(E_CMD_FL_DESK_DRAGON_ATTACK_CUR, r.kSIFishAttackCur);
  on(E_CMD_FL_DESK_DRAGON_NEXT, r.kSIDragonNext);
  // The client's record again, now with the paying seat and its cost in diamonds.
  on(E_CMD_FL_DESK_DRAGON_SUPPLY, r.kCIDragonSupply);
  on(E_CMD_FL_DESK_DRAGON_DOT, r.kSIDragonDot);
  on(E_CMD_FL_DESK_DRAGON_SHIELD, r.kSIShieldBroken);
  on(E_CMD_FL_DESK_DRAGON_OVER, r.kSIDragonOver);
}

template <class Wire>
void deskPush(Wire& wire, mtPtclFLDesk_All& r) {
  const OnCommand on(wire, r.ucCMDId);
  on(E_CMD_FL_DESK_USER, r.kSIUserInfo);
  on(E_CMD_FL_DESK_FISH_CUR, r.kSIFishCur);
  on(E_CMD_FL_DESK_FISH_ADD, r.kSIFishAdd);
  on(E_CMD_FL_DESK_FISH_TIDE, r.kSIFishTidePrepare);
  on(E_CMD_FL_DESK_BULLET_CUR, r.kSIBulletCur);
  // The record is the client's, but its fields() looks at wire.id(): in a push it also carries
  // ucExtra, usCompBulletCnt and iGold, in every version.
  on(E_CMD_FL_DESK_BULLET_ADD, r.kCIBulletAdd);
  on(E_CMD_FL_DESK_FISHING, r.kSIFishing);
  on(E_CMD_FL_DESK_SKILL, r.kSIFishSkill);
  on(E_CMD_FL_DESK_FISH_LOCK, r.kSIFishLock);
  on(E_CMD_FL_DESK_GUN_SWITCH, r.kCIGunSwitch);
  on(E_CMD_FL_DESK_GUN_LEVELUP, r.kSIGunLevelup);
  on(E_CMD_FL_DESK_CHAT, r.kCIChat);
  on(E_CMD_FL_DESK_LOTTERY, r.kSILottery);
  on(E_CMD_FL_DESK_BONUS, r.kSIBonusInfo);
  on(E_CMD_FL_DESK_BOSS_COMING, r.kSIBossComing);
  // The clown is announced in the same form as other bosses.
  on(E_CMD_FL_DESK_CLOWN_COMING, r.kSIBossComing);
  on(E_CMD_FL_DESK_USER_LEVELUP, r.kSIUserLevelup);
  on(E_CMD_FL_DESK_ROBBER_MONEY, r.kSIRobberMoney);
  on(E_CMD_FL_DESK_BEAUTY_MONEY, r.kSIBeautyMoney);
  on(E_CMD_FL_DESK_NAJA_TINY_MONEY, r.kSINajaTinyMoney);
  on(E_CMD_FL_DESK_FISH_NORMAL, r.kSIFishNormalPrepare);
  on(E_CMD_FL_DESK_AUTO_LEAVE, r.kSIAutoLeave);
  on(E_CMD_FL_DESK_TASK_INFO, r.kSITaskInfo);
  on(E_CMD_FL_DESK_TASK_RANK, r.kSITaskRank);
  on(E_CMD_FL_DESK_TASK_RESULT, r.kSITaskResult);
  on(E_CMD_FL_DESK_LOTTERY_PRE, r.kSILotteryPre);
  // A clown that appears and one that is already there are described alike; usFrameCreat says how
  // far along it is.
  on(E_CMD_FL_DESK_CLOWN_ADD, r.kSIClownBossCur);
  on(E_CMD_FL_DESK_CLOWN_CUR, r.kSIClownBossCur);
  on(E_CMD_FL_DESK_CLOWN_REWARDS, r.kSIClownBossRewards);
  on(E_CMD_FL_DESK_CLOWN_END, r.kSIClownBossEnd);
  on(E_CMD_FL_DESK_CLOWN_TREASURES, r.kSIClownBossTreasures);
  on(E_CMD_FL_DESK_EFF_FISHING, r.kSIEffFishing);
  on(E_CMD_FL_DESK_DROP_POKER, r.kSIDropPoker);
  on(E_CMD_FL_DESK_USER_POKER, r.kSIUserPoker);
  on(E_CMD_FL_DESK_SELECT_POKER, r.kSISelectPoker);
  on(E_CMD_FL_DESK_OPEN_CARD_INFO, r.kSIOpenCardInfo);
  on(E_CMD_FL_DESK_OPEN_CARD, r.kSIOpenCard);
  on(E_CMD_FL_DESK_TURNTABLE_INFO, r.kSITurntableInfo);
  on(E_CMD_FL_DESK_TURNTABLE, r.kSITurntable);
  // A spin and an award both tell the seat, the gold won and the seat's gold after it.
  on(E_CMD_FL_DESK_TURNTABLE_AWARD, r.kSITurntable);
  on.bare(E_CMD_FL_DESK_TASK_COMING);
  dragonPush(wire, r);
}

// The number goes first, since it picks the record, then the frames that this kind of message
// carries, then the record. Both ends must agree on the version, because it decides whether the
// frames are there at all.
template <class Wire>
void fields(Wire& wire, mtPtclFLDesk_All& r) {
  // The low byte 0x19 is 25 in all three directions. Whatever is neither 25 nor 0x8019 is handled
  // as a push.
  const bool command = wire.id() == 25;
  const bool reply = wire.id() == 0x8019;
  wire(r.ucCMDId);
  // Replies carry both frames in every version. In version 0 a command has the client frame alone
  // and a push has both; in other versions commands and pushes have neither, and these members
  // keep what they held before.
  if (reply || wire.version() == 0) wire(r.usClientFrame);
  if (reply || (wire.version() == 0 && !command)) wire(r.usServerFrame);
  // Each direction must end here, because the same number would match a different record in the
  // next list.
  if (command) return deskCommand(wire, r);
  if (reply) return deskReply(wire, r);
  deskPush(wire, r);
}
