// Slot machine, bull poker and fruit machine. `sResult`: 1 success, −97 the daily limit of wins or losses.
#pragma once

#include "net/protocol/common.h"

struct mtPtclSHZ_invoke {
  static constexpr int kId = 47;
  std::uint32_t uiGold;  // the stake on all nine lines
};
template <class Wire>
void fields(Wire& wire, mtPtclSHZ_invoke& r) {
  wire(r.uiGold);
}

// A bonus game of the slot machine with all its spins.
struct mtSHZBonus {
  std::uint8_t ucBonusNum;
  std::uint8_t aucBonusData[16][5];  // first the place where the light stops, 0 to 23
  std::uint32_t auiBonusWin[16];
};
template <>
inline constexpr bool kFramed<mtSHZBonus> = false;
template <class Wire>
void fields(Wire& wire, mtSHZBonus& r) {
  const auto spins = wire.count(r.ucBonusNum, r.aucBonusData, r.auiBonusWin);
  wire.list(spins, r.auiBonusWin);
  wire.list(spins, r.aucBonusData);
}

struct mtPtclSHZ_resp {
  static constexpr int kId = 0x802F;
  std::int16_t sResult;
  std::uint32_t ucMoneyNow;   // the player's gold after the spin
  std::uint32_t ucMoneyLose;  // the stake
  std::uint32_t ucMoneyEarn;
  std::uint8_t pcData[15];  // the icons, row by row
  std::uint16_t usBonusCnt;
  mtSHZBonus kBonus[27];
};
template <class Wire>
void fields(Wire& wire, mtPtclSHZ_resp& r) {
  wire(r.sResult, r.ucMoneyLose, r.ucMoneyEarn, r.ucMoneyNow, r.pcData);
  wire.counted(r.usBonusCnt, r.kBonus);
}

struct mtPtclNNEnter_invoke {
  static constexpr int kId = 53;
};
template <class Wire>
void fields(Wire&, mtPtclNNEnter_invoke&) {}

struct mtPtclNNEnter_resp {
  static constexpr int kId = 0x8035;
  std::int16_t sResult;
  std::int16_t sWinHistoryCnt;
  std::uint8_t pcWinHistory[40];  // four for each deal, the latest first
  std::int32_t iMoneys[4];        // everybody's stakes, by area
  std::int32_t iMoneyUserCnt[4];
  std::int32_t iMyMoneys[4];
  std::int32_t iPlayerCnt;
  std::uint8_t ucNNState;    // 0 while stakes are taken
  std::int16_t sNNRestTime;  // seconds left of it
  std::int32_t iMoneyMaxPerTable;
};
template <class Wire>
void fields(Wire& wire, mtPtclNNEnter_resp& r) {
  wire(r.sResult);
  wire.counted(r.sWinHistoryCnt, r.pcWinHistory);
  wire(r.iMoneys, r.iMoneyUserCnt, r.iMyMoneys, r.iPlayerCnt, r.ucNNState, r.sNNRestTime,
       r.iMoneyMaxPerTable);
}

struct mtPtclNNLeave_invoke {
  static constexpr int kId = 54;
};
template <class Wire>
void fields(Wire&, mtPtclNNLeave_invoke&) {}

struct mtPtclNNLeave_resp {
  static constexpr int kId = 0x8036;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtPtclNNLeave_resp& r) {
  wire(r.sResult);
}

struct mtPtclNNAddMoney_invoke {
  static constexpr int kId = 55;
  std::int32_t iGold;
  std::uint8_t ucPos;  // area, 0 to 3
};
template <class Wire>
void fields(Wire& wire, mtPtclNNAddMoney_invoke& r) {
  wire(r.iGold, r.ucPos);
}

struct mtPtclNNAddMoney_resp {
  static constexpr int kId = 0x8037;
  std::int16_t sResult;
  std::int32_t iGold;
  std::uint8_t ucPos;
};
template <class Wire>
void fields(Wire& wire, mtPtclNNAddMoney_resp& r) {
  wire(r.sResult, r.iGold, r.ucPos);
}

struct mtPtclNNMoney_broadcast {
  static constexpr int kId = 0x9038;
  std::int32_t iMoneys[4];
  std::int32_t iMoneyUserCnt[4];
  std::int32_t iPlayerCnt;
  std::uint8_t ucNNState;
  std::int16_t sNNRestTime;
};
template <class Wire>
void fields(Wire& wire, mtPtclNNMoney_broadcast& r) {
  wire(r.iMoneys, r.iMoneyUserCnt, r.iPlayerCnt, r.ucNNState, r.sNNRestTime);
}

struct mtNNWinner {
  std::int32_t iGold;
  std::int32_t iUserID;
  char pcName[64];
};
template <>
inline constexpr bool kFramed<mtNNWinner> = false;
template <class Wire>
void fields(Wire& wire, mtNNWinner& r) {
  wire(r.iGold, r.iUserID, r.pcName);
}

// A deal of bull poker: cards, winners, what everybody gets.
struct mtPtclNNResult_broadcast {
  static constexpr int kId = 0x9039;
  std::uint8_t pcPai[25];  // five hands, the banker's last
  std::int32_t iMoneys[4];
  std::int32_t iMoneys2[4];  // what the table won or lost, by area
  std::int32_t iMoneyUserCnt[4];
  std::int32_t iPlayerCnt;  // winners that follow
  mtNNWinner kWinner[4];
  std::int32_t iNiuNums[5];  // worth of each hand
  std::int32_t iRates[4];
  std::int32_t iMyMoneys[4];
  std::int32_t iMyMoney;  // the player's gold after the deal
};
template <class Wire>
void fields(Wire& wire, mtPtclNNResult_broadcast& r) {
  wire(r.iMoneys, r.iMoneys2, r.iMoneyUserCnt, r.pcPai);
  const std::uint32_t most = std::size(r.kWinner);  // more are never sent, whatever the number says
  const std::uint32_t winners = std::min(wire.count(r.iPlayerCnt, r.kWinner), most);
  wire.list(winners, r.kWinner);
  wire(r.iNiuNums, r.iRates, r.iMyMoneys, r.iMyMoney);
}

struct mtPtclFruitMachine_invoke {
  static constexpr int kId = 62;
  std::int32_t pkMoneyYa[8];  // the stake on each fruit
};
template <class Wire>
void fields(Wire& wire, mtPtclFruitMachine_invoke& r) {
  wire(r.pkMoneyYa);
}

struct mtPtclFruitMachine_resp {
  static constexpr int kId = 0x803E;
  std::int16_t sResult;
  std::int32_t pkMoneyYa[8];  // as staked
  std::int32_t pkMoneyWin[8];
  std::uint8_t ucLotteryId;  // where the light stops, 0 to 23
  std::uint8_t ucLuckType;
  std::uint8_t ucLuckIdNum;
  std::uint8_t kucLuckId[33];  // further places, when it stops on luck
};
template <class Wire>
void fields(Wire& wire, mtPtclFruitMachine_resp& r) {
  wire(r.sResult, r.ucLotteryId, r.ucLuckType);
  wire.counted(r.ucLuckIdNum, r.kucLuckId);
  wire(r.pkMoneyYa, r.pkMoneyWin);
}

// After a win at the fruit machine: is the next number big or small?
struct mtPtclGuessNum_invoke {
  static constexpr int kId = 64;
  std::int32_t iMoneyYa;
  std::uint8_t bIsGuessBig;
};
template <class Wire>
void fields(Wire& wire, mtPtclGuessNum_invoke& r) {
  wire(r.iMoneyYa, r.bIsGuessBig);
}

struct mtPtclGuessNum_resp {
  static constexpr int kId = 0x8040;
  std::int16_t sResult;
  std::uint8_t ucLotteryNum;  // 1 to 14
  std::int32_t iMoneyYa;
  std::int32_t iMoneyWin;
};
template <class Wire>
void fields(Wire& wire, mtPtclGuessNum_resp& r) {
  wire(r.sResult, r.ucLotteryNum, r.iMoneyYa, r.iMoneyWin);
}
