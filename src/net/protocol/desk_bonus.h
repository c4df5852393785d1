// What the server tells everybody at a fishing desk about bosses, special fish and bonus games.
#pragma once

#include "net/protocol/common.h"
#include "net/protocol/desk_commands.h"

// Has no kId because two commands share it, BOSS_COMING and CLOWN_COMING; deskPush names both.
struct mtDeskSIBossComing {
  std::uint8_t ucCMDId;
  std::uint16_t usBossId;  // 316 is the clown
  std::int32_t iLeftTime;  // seconds
  std::uint8_t ucComing;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIBossComing& r) {
  wire(r.usBossId, r.iLeftTime, r.ucComing);
}

// One seat's share of a payout, used as a list element by the robber and naja records.
struct mtDeskSeatGold {
  std::uint8_t ucSeatId;
  std::int32_t iGold;
};
// Must follow the struct and come before anything that uses kFramed for this type, as C++ does not
// allow a specialization after the first use.
template <>
inline constexpr bool kFramed<mtDeskSeatGold> = false;
template <class Wire>
void fields(Wire& wire, mtDeskSeatGold& r) {
  wire(r.ucSeatId, r.iGold);
}

// One fish pays up to six seats at once. The point travels with the message, so it need not be
// looked up from the fish.
struct mtDeskSIRobberMoney {
  static constexpr auto kId = E_CMD_FL_DESK_ROBBER_MONEY;
  std::uint8_t ucCMDId;
  std::uint8_t ucItemCnt;
  std::uint32_t uiFishID;  // who pays
  std::int16_t sVecX;
  std::int16_t sVecY;
  mtDeskSeatGold kItem[6];
};
template <class Wire>
void fields(Wire& wire, mtDeskSIRobberMoney& r) {
  // The wire order is set here, not by the struct: the count sits near the top in memory but
  // travels after the point, together with its list.
  wire(r.uiFishID, r.sVecX, r.sVecY);
  wire.counted(r.ucItemCnt, r.kItem);
}

// Names no seat, just an amount. The client's command of the same number carries no record.
struct mtDeskSIBeautyMoney {
  static constexpr auto kId = E_CMD_FL_DESK_BEAUTY_MONEY;
  std::uint8_t ucCMDId;
  std::int32_t iGold;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIBeautyMoney& r) {
  wire(r.iGold);
}

// Like the robber's payout, but without a point.
struct mtDeskSINajaTinyMoney {
  static constexpr auto kId = E_CMD_FL_DESK_NAJA_TINY_MONEY;
  std::uint8_t ucCMDId;
  std::uint8_t ucItemCnt;
  std::uint32_t uiId;
  mtDeskSeatGold kItem[6];
};
template <class Wire>
void fields(Wire& wire, mtDeskSINajaTinyMoney& r) {
  wire(r.uiId);
  wire.counted(r.ucItemCnt, r.kItem);
}

// Somebody won in the lottery.
struct mtDeskSILottery {
  static constexpr auto kId = E_CMD_FL_DESK_LOTTERY;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  mtGoodsVal kGoods;
};
template <class Wire>
void fields(Wire& wire, mtDeskSILottery& r) {
  wire(r.ucSeatId, r.kGoods);
}

// Only says which seat it is about; the goods come with mtDeskSILottery.
struct mtDeskSILotteryPre {
  static constexpr auto kId = E_CMD_FL_DESK_LOTTERY_PRE;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
};
template <class Wire>
void fields(Wire& wire, mtDeskSILotteryPre& r) {
  wire(r.ucSeatId);
}

// The lottery's pool now; comes with every fish that counts for it.
struct mtDeskSIBonusInfo {
  static constexpr auto kId = E_CMD_FL_DESK_BONUS;
  std::uint8_t ucCMDId;
  // The whole pool, not what was added to it, so a newer value replaces the older one.
  std::uint32_t uiBonusCur;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIBonusInfo& r) {
  wire(r.uiBonusCur);
}

struct mtPtclClownBoss {
  std::uint32_t uiId;
  std::uint16_t usFishId;
  // With 2, segments 0 and 1 are dropped and the track begins at the third.
  std::uint8_t ucCutTrack;  // the first track segment to keep, counted from 0
  std::uint8_t ucTrackNum;
  mtTrackItem kTrack[10];
  std::uint16_t usFrameCreat;  // where the boss is now, in frames of its own clock
  std::int32_t iLeftTime;      // seconds
};
template <class Wire>
void fields(Wire& wire, mtPtclClownBoss& r) {
  wire(r.uiId, r.usFishId, r.ucCutTrack);
  // The track's length varies, so the frame and time behind it have no fixed place on the wire. A
  // wrong ucTrackNum would shift both.
  wire.counted(r.ucTrackNum, r.kTrack);
  wire(r.usFrameCreat, r.iLeftTime);
}

struct mtDeskSIClownBossCur {
  std::uint8_t ucCMDId;
  mtPtclClownBoss kClownBoss;
  // 16 bytes at 4 a seat make room for four seats.
  std::uint8_t aucSeatRewards[16];  // 4 for each seat
};
template <class Wire>
void fields(Wire& wire, mtDeskSIClownBossCur& r) {
  wire(r.kClownBoss, r.aucSeatRewards);
}

struct mtDeskSIClownBossRewards {
  static constexpr auto kId = E_CMD_FL_DESK_CLOWN_REWARDS;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t ucRewardNum;
  std::uint8_t aucRewards[4];
  std::uint32_t uiFishID;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIClownBossRewards& r) {
  // ucRewardNum goes as a plain field and does not shorten the array, unlike the lists sent with
  // counted(). A reader has to apply the number to the four slots itself.
  wire(r.ucSeatId, r.ucRewardNum, r.aucRewards, r.uiFishID);
}

struct mtDeskSIClownBossEnd {
  static constexpr auto kId = E_CMD_FL_DESK_CLOWN_END;
  std::uint8_t ucCMDId;
  std::uint32_t uiId;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIClownBossEnd& r) {
  wire(r.uiId);
}

// Up to 20 goods for one seat. aucExtra comes behind the list on the wire, so it is found only
// after the goods have been read.
struct mtDeskSIClownBossTreasures {
  static constexpr auto kId = E_CMD_FL_DESK_CLOWN_TREASURES;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t ucCritical;  // multiple
  std::uint8_t ucGoodsNum;
  mtGoodsVal kGoods[20];
  std::uint8_t aucExtra[4];
};
template <class Wire>
void fields(Wire& wire, mtDeskSIClownBossTreasures& r) {
  wire(r.ucSeatId, r.ucCritical);
  wire.counted(r.ucGoodsNum, r.kGoods);
  wire(r.aucExtra);
}

struct mtDeskSIEffFishing {
  static constexpr auto kId = E_CMD_FL_DESK_EFF_FISHING;
  std::uint8_t ucCMDId;
  std::uint16_t usEffType;   // 1 double score, 3 rapid fire
  std::uint16_t usEffValue;  // seconds
  std::uint8_t ucParam;
  std::uint8_t ucFlag;  // 0: it starts
  std::int32_t iParam;
  // Four bytes wide, where the other records here hold a seat in one. Narrowing it would change
  // the message.
  std::int32_t iSeatId;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIEffFishing& r) {
  wire(r.usEffType, r.usEffValue, r.ucParam, r.ucFlag, r.iParam, r.iSeatId);
}

// A card together with its pace, so that one lying on the table is described alike whether it has
// just dropped or is listed in mtDeskSIUserPoker.
struct mtCompPokerDrop {
  mtCompPokerIt kPoker;
  std::int16_t sDropValue;  // the pace of its life on the table
};
template <class Wire>
void fields(Wire& wire, mtCompPokerDrop& r) {
  wire(r.kPoker, r.sDropValue);
}

struct mtDeskSIDropPoker {
  static constexpr auto kId = E_CMD_FL_DESK_DROP_POKER;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint32_t uiFishID;
  mtCompPokerDrop kDrop;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIDropPoker& r) {
  wire(r.ucSeatId, r.uiFishID, r.kDrop);
}

// A seat's cards as a whole, where mtDeskSIDropPoker tells of a single new one.
struct mtDeskSIUserPoker {
  static constexpr auto kId = E_CMD_FL_DESK_USER_POKER;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t ucPokerNum;
  std::uint8_t ucDropNum;
  mtCompPokerIt kPoker[5];    // in the hand
  mtCompPokerDrop kDrop[52];  // on the table
};
template <class Wire>
void fields(Wire& wire, mtDeskSIUserPoker& r) {
  wire(r.ucSeatId);
  // Hand and table have separate counts, and the table's list starts where the hand's ends. With 2
  // in the hand and 3 on the table, two plain cards come first, then three with their pace.
  wire.counted(r.ucPokerNum, r.kPoker);
  wire.counted(r.ucDropNum, r.kDrop);
}

// The client's command holds only the card; the push adds the seat so that the others know whose
// it is.
struct mtDeskSISelectPoker {
  static constexpr auto kId = E_CMD_FL_DESK_SELECT_POKER;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  mtCompPokerIt kPoker;
};
template <class Wire>
void fields(Wire& wire, mtDeskSISelectPoker& r) {
  wire(r.ucSeatId, r.kPoker);
}

// Grants a board of nine cards.
struct mtDeskSIOpenCardInfo {
  static constexpr auto kId = E_CMD_FL_DESK_OPEN_CARD_INFO;
  std::uint8_t ucCMDId;
  std::uint8_t ucParam;         // 1 opens the board
  std::uint8_t ucCardNum;       // cards open already
  std::uint8_t aucCardType[9];  // their places, 0 to 8
  std::uint32_t auiCardValue[9];
};
template <class Wire>
void fields(Wire& wire, mtDeskSIOpenCardInfo& r) {
  wire(r.ucParam);
  // One count rules both arrays, so entry i of each belongs to the same card. With 3 cards open,
  // three places travel first and then three values, not pair by pair.
  const auto cards = wire.count(r.ucCardNum, r.aucCardType, r.auiCardValue);
  wire.list(cards, r.aucCardType);
  wire.list(cards, r.auiCardValue);
}

// Tells the desk how a seat is getting on, but not which card it opened.
struct mtDeskSIOpenCard {
  static constexpr auto kId = E_CMD_FL_DESK_OPEN_CARD;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t ucIsEnd;    // 1: the seat has finished and won iGold
  std::uint8_t ucHideEff;  // 1: no mark at the seat
  std::int32_t iGold;
};
template <class Wire>
void fields(Wire& wire, mtDeskSIOpenCard& r) {
  wire(r.ucSeatId, r.ucIsEnd, r.ucHideEff, r.iGold);
}

// Grants a wheel to spin.
struct mtDeskSITurntableInfo {
  static constexpr auto kId = E_CMD_FL_DESK_TURNTABLE_INFO;
  std::uint8_t ucCMDId;
  std::uint8_t ucSpinTotal;
  std::uint8_t ucSpinUsed;
  std::uint8_t ucPopIn;
  std::int32_t iBetNum;    // the amount in the middle
  std::int32_t iLeftTime;  // seconds until the wheel resets
};
template <class Wire>
void fields(Wire& wire, mtDeskSITurntableInfo& r) {
  // ucPopIn travels last although it stands beside the spin counters in memory.
  wire(r.ucSpinTotal, r.ucSpinUsed, r.iBetNum, r.iLeftTime, r.ucPopIn);
}

// Shared by TURNTABLE and TURNTABLE_AWARD, hence no kId. iParam is a total, so it replaces the
// seat's gold and must not be added to it.
struct mtDeskSITurntable {
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::int32_t iAwardGold;
  std::int32_t iParam;  // the seat's gold after it
};
template <class Wire>
void fields(Wire& wire, mtDeskSITurntable& r) {
  wire(r.ucSeatId, r.iAwardGold, r.iParam);
}
