// The dog race (89, 0x8059, 0x9059) and draw poker (90, 0x805A), each in an envelope of its own.
#pragma once

#include "net/protocol/command.h"
#include "net/protocol/common.h"

enum mteCmdDRId : std::uint8_t {
  E_CMD_FL_DR_LOGIN,
  E_CMD_FL_DR_BET,
  E_CMD_FL_DR_CHART,
  E_CMD_FL_DR_BET_DETAIL,
  E_CMD_FL_DR_OVER,
  E_CMD_FL_DR_LEAVE = 6,
};

const char* getDRCmdNameById(int cmd);  // for log lines; "null" without a name

// A stake on a pair of dogs.
struct mtDRBetInfo {
  std::uint8_t ucBetNum;  // the pair, 0 to 14
  std::int32_t iBetGoldNum;
};
template <class Wire>
void fields(Wire& wire, mtDRBetInfo& r) {
  wire(r.ucBetNum, r.iBetGoldNum);
}

struct mtCmdDRCIBet {
  std::uint8_t ucCmdId;
  std::uint8_t ucBetNum;
  std::int32_t iBetGoldNum;
};
template <class Wire>
void fields(Wire& wire, mtCmdDRCIBet& r) {
  wire(r.ucBetNum, r.iBetGoldNum);
}

struct mtCmdDRCRLogin {
  std::uint8_t ucCmdId;
  std::int16_t sResult;
  std::int32_t iUserGoldNum;
  std::int32_t iTotalBetNum;  // everybody's stakes so far
  std::int16_t sLeftSec;      // seconds left to bet
  std::uint8_t ucLastGameDogNum[2];
  std::int32_t iOptionalNum[4];  // the chips
  mtDRBetInfo kBetInfo[15];      // the player's own stakes
};
template <class Wire>
void fields(Wire& wire, mtCmdDRCRLogin& r) {
  wire(r.sResult, r.iUserGoldNum, r.iTotalBetNum, r.sLeftSec, r.ucLastGameDogNum, r.iOptionalNum, r.kBetInfo);
}

struct mtCmdDRCRBet {
  std::uint8_t ucCmdId;
  std::uint8_t ucBetNum;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtCmdDRCRBet& r) {
  wire(r.ucBetNum, r.sResult);
}

// A race of the past.
struct mtDRChartItem {
  std::int32_t iGameNum;
  std::uint8_t ucDogNum[2];
  std::int16_t sMultiple;
  char pcName[64];
  std::int32_t iGetBonus;
};
template <class Wire>
void fields(Wire& wire, mtDRChartItem& r) {
  wire(r.iGameNum, r.ucDogNum, r.sMultiple);
  wire.block(r.pcName);
  wire(r.iGetBonus);
}

struct mtCmdDRCRChart {
  static constexpr auto kId = E_CMD_FL_DR_CHART;
  std::uint8_t ucCmdId;
  std::int16_t sResult;
  std::int32_t iChartItemNum;
  mtDRChartItem kChartItem[10];
};
template <class Wire>
void fields(Wire& wire, mtCmdDRCRChart& r) {
  wire(r.sResult);
  wire.counted(r.iChartItemNum, r.kChartItem);
}

struct mtCmdDRSIBetDetail {
  static constexpr auto kId = E_CMD_FL_DR_BET_DETAIL;
  std::uint8_t ucCmdId;
  std::int32_t iBetGoldNum[15];  // everybody's stakes, by pair
};
template <class Wire>
void fields(Wire& wire, mtCmdDRSIBetDetail& r) {
  wire(r.iBetGoldNum);
}

struct mtBigWinnerItem {
  char pcName[64];
  std::int32_t iWinGold;
};
template <class Wire>
void fields(Wire& wire, mtBigWinnerItem& r) {
  wire.block(r.pcName);
  wire(r.iWinGold);
}

struct mtCmdDRSIOver {
  static constexpr auto kId = E_CMD_FL_DR_OVER;
  std::uint8_t ucCmdId;
  std::uint8_t ucBetState;
  std::int16_t sResult;
  std::uint8_t ucDogNum[6];  // as they finished
  std::int32_t iUserGetBonus;
  mtBigWinnerItem kBigWinner[5];
};
template <class Wire>
void fields(Wire& wire, mtCmdDRSIOver& r) {
  wire(r.ucBetState, r.sResult, r.ucDogNum, r.iUserGetBonus, r.kBigWinner);
}

struct mtPtclDR_All {
  mtPtclHeader header;
  union {
    std::uint8_t pucRecord[772];  // stands first, so that {} clears every record
    std::uint8_t ucCmdId;

    mtCmdDRCIBet kCIBet;
    mtCmdDRCRLogin kCRLogin;
    mtCmdDRCRBet kCRBet;
    mtCmdDRCRChart kCRChart;
    mtCmdDRSIBetDetail kSIBetDetail;
    mtCmdDRSIOver kSIOver;
  };
};
static_assert(sizeof(mtPtclDR_All) == 780);

template <class Wire>
void fields(Wire& wire, mtPtclDR_All& r) {
  wire(r.ucCmdId);
  const OnCommand on(wire, r.ucCmdId);
  if (wire.id() == 89) {
    on(E_CMD_FL_DR_BET, r.kCIBet);
    on.bare(E_CMD_FL_DR_LOGIN, E_CMD_FL_DR_CHART, E_CMD_FL_DR_LEAVE);
  } else if (wire.id() == 0x8059) {
    on(E_CMD_FL_DR_LOGIN, r.kCRLogin);
    on(E_CMD_FL_DR_BET, r.kCRBet);
    on(E_CMD_FL_DR_CHART, r.kCRChart);
  } else {
    on(E_CMD_FL_DR_BET_DETAIL, r.kSIBetDetail);
    on(E_CMD_FL_DR_OVER, r.kSIOver);
  }
}

enum mteCmdSCId : std::uint8_t {
  E_CMD_FL_SC_LOGIN,
  E_CMD_FL_SC_BET,         // starts a hand
  E_CMD_FL_SC_CHANGE,      // keeps some cards and changes the others
  E_CMD_FL_SC_APPEND_BUY,  // buys or declines a sixth card
  E_CMD_FL_SC_COMPARE,     // doubles a win or loses it
  E_CMD_FL_SC_RESTORE,
  E_CMD_FL_SC_LEAVE,
};

struct mtSCCard {
  std::uint8_t ucType;   // suit, 1 to 4
  std::uint8_t ucValue;  // 2 to 14, the ace; 15 to 17 are special cards
};
template <>
inline constexpr bool kFramed<mtSCCard> = false;
template <class Wire>
void fields(Wire& wire, mtSCCard& r) {
  wire(r.ucType, r.ucValue);
}

struct mtCmdSCCIBet {
  std::uint8_t ucCmdId;
  std::int16_t sBet;
};
template <class Wire>
void fields(Wire& wire, mtCmdSCCIBet& r) {
  wire(r.sBet);
}

struct mtCmdSCCIChange {
  static constexpr auto kId = E_CMD_FL_SC_CHANGE;
  std::uint8_t ucCmdId;
  std::uint8_t ucKeepMask;  // a bit for each card that stays
};
template <class Wire>
void fields(Wire& wire, mtCmdSCCIChange& r) {
  wire(r.ucKeepMask);
}

struct mtCmdSCCIAppendBuy {
  static constexpr auto kId = E_CMD_FL_SC_APPEND_BUY;
  std::uint8_t ucCmdId;
  std::uint8_t ucIsBuy;
};
template <class Wire>
void fields(Wire& wire, mtCmdSCCIAppendBuy& r) {
  wire(r.ucIsBuy);
}

struct mtCmdSCCICompare {
  static constexpr auto kId = E_CMD_FL_SC_COMPARE;
  std::uint8_t ucCmdId;
  std::uint8_t ucGuessBig;
  std::int32_t iGuessGold;  // at stake
};
template <class Wire>
void fields(Wire& wire, mtCmdSCCICompare& r) {
  wire(r.ucGuessBig, r.iGuessGold);
}

struct mtCmdSCCRLogin {
  std::uint8_t ucCmdId;
  std::uint8_t ucRecordNum;
  std::int16_t sResult;
  mtSCCard pkRecordCards[10];  // cards of earlier guesses
  std::int16_t sBet;
  std::int16_t asBetLevels[6];  // 0: not offered
  std::int32_t iGold;
};
template <class Wire>
void fields(Wire& wire, mtCmdSCCRLogin& r) {
  const auto cards = wire.count(r.ucRecordNum, r.pkRecordCards);
  wire(r.sResult);
  wire.list(cards, r.pkRecordCards);
  wire(r.sBet, r.asBetLevels, r.iGold);
}

struct mtCmdSCCRBet {
  std::uint8_t ucCmdId;
  std::int16_t sResult;
  std::uint8_t ucHandType;
  std::uint8_t ucBetFlag;
  mtSCCard pkCards[5];
};
template <class Wire>
void fields(Wire& wire, mtCmdSCCRBet& r) {
  wire(r.sResult, r.ucHandType, r.ucBetFlag, r.pkCards);
}

struct mtCmdSCCRChange {
  static constexpr auto kId = E_CMD_FL_SC_CHANGE;
  std::uint8_t ucCmdId;
  std::uint8_t ucHandType;
  mtSCCard pkCards[5];
};
template <class Wire>
void fields(Wire& wire, mtCmdSCCRChange& r) {
  wire(r.ucHandType, r.pkCards);
}

struct mtCmdSCCRAppendBuy {
  static constexpr auto kId = E_CMD_FL_SC_APPEND_BUY;
  std::uint8_t ucCmdId;
  std::uint8_t ucHandType;
  mtSCCard pkBuyCard;
  std::int32_t iWinGold;
  std::int32_t iParam;
};
template <class Wire>
void fields(Wire& wire, mtCmdSCCRAppendBuy& r) {
  wire(r.ucHandType, r.pkBuyCard, r.iWinGold, r.iParam);
}

struct mtCmdSCCRCompare {
  static constexpr auto kId = E_CMD_FL_SC_COMPARE;
  std::uint8_t ucCmdId;
  mtSCCard pkGuessCard;
  std::int32_t iWinGold;  // positive when the guess was right
};
template <class Wire>
void fields(Wire& wire, mtCmdSCCRCompare& r) {
  wire(r.pkGuessCard, r.iWinGold);
}

struct mtCmdSCCRRestore {
  static constexpr auto kId = E_CMD_FL_SC_RESTORE;
  std::uint8_t ucCmdId;
  std::uint8_t ucHandNum;
  std::uint8_t ucRecordNum;
  std::uint8_t ucGameState;  // the step that the hand had reached
  std::uint8_t ucKeepMask;
  mtSCCard pkCards[6];
  mtSCCard pkRecordCards[10];
  mtSCCard pkGuessCard;
  std::int16_t sResult;
  std::int16_t sBet;
  std::int32_t iGold;
  std::int32_t iWinGold;
};
template <class Wire>
void fields(Wire& wire, mtCmdSCCRRestore& r) {
  const auto hand = wire.count(r.ucHandNum, r.pkCards);
  const auto record = wire.count(r.ucRecordNum, r.pkRecordCards);
  wire(r.ucGameState, r.ucKeepMask);
  wire.list(hand, r.pkCards);
  wire.list(record, r.pkRecordCards);
  wire(r.pkGuessCard, r.sResult, r.sBet, r.iGold, r.iWinGold);
}

struct mtPtclSC_All {
  mtPtclHeader header;
  union {
    std::uint8_t pucRecord[56];  // stands first, so that {} clears every record
    std::uint8_t ucCmdId;

    mtCmdSCCIBet kCIBet;
    mtCmdSCCIChange kCIChange;
    mtCmdSCCIAppendBuy kCIAppendBuy;
    mtCmdSCCICompare kCICompare;

    mtCmdSCCRLogin kCRLogin;
    mtCmdSCCRBet kCRBet;
    mtCmdSCCRChange kCRChange;
    mtCmdSCCRAppendBuy kCRAppendBuy;
    mtCmdSCCRCompare kCRCompare;
    mtCmdSCCRRestore kCRRestore;
  };
};
static_assert(sizeof(mtPtclSC_All) == 64);

template <class Wire>
void drawPokerRequest(Wire& wire, mtPtclSC_All& r) {
  const OnCommand on(wire, r.ucCmdId);
  on(E_CMD_FL_SC_BET, r.kCIBet);
  on(E_CMD_FL_SC_CHANGE, r.kCIChange);
  on(E_CMD_FL_SC_APPEND_BUY, r.kCIAppendBuy);
  on(E_CMD_FL_SC_COMPARE, r.kCICompare);
  on.bare(E_CMD_FL_SC_LOGIN, E_CMD_FL_SC_RESTORE, E_CMD_FL_SC_LEAVE);
}

template <class Wire>
void drawPokerReply(Wire& wire, mtPtclSC_All& r) {
  const OnCommand on(wire, r.ucCmdId);
  on(E_CMD_FL_SC_LOGIN, r.kCRLogin);
  on(E_CMD_FL_SC_BET, r.kCRBet);
  on(E_CMD_FL_SC_CHANGE, r.kCRChange);
  on(E_CMD_FL_SC_APPEND_BUY, r.kCRAppendBuy);
  on(E_CMD_FL_SC_COMPARE, r.kCRCompare);
  on(E_CMD_FL_SC_RESTORE, r.kCRRestore);
}

template <class Wire>
void fields(Wire& wire, mtPtclSC_All& r) {
  wire(r.ucCmdId);
  if (wire.id() == 90) return drawPokerRequest(wire, r);
  drawPokerReply(wire, r);
}
