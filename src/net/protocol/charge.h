// Payments, and goods exchanged for other goods, tickets or codes.
#pragma once

#include "net/protocol/common.h"

// Asks whether a payment may be started.
struct mtPctlCheckCharge_invoke {
  static constexpr int kId = 152;
  std::uint32_t uiRMB;
  std::uint16_t usPayPoint;
};
template <class Wire>
void fields(Wire& wire, mtPctlCheckCharge_invoke& r) {
  wire(r.uiRMB, r.usPayPoint);
}

struct mtPctlCheckCharge_resp {
  // The request's id with 0x8000 added: 152 is 0x98, hence 0x8098.
  static constexpr int kId = 0x8098;
  std::uint32_t uiRMB;
  std::int16_t sPayPoint;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtPctlCheckCharge_resp& r) {
  wire(r.uiRMB, r.sPayPoint, r.sResult);
}

// Reports a payment that the host has made.
struct mtPctlCharge_body {
  static constexpr int kId = 20;
  std::int32_t iChargeId;  // made up by the client for this payment
  std::uint32_t uiRMB;
  std::uint16_t sFeeType;  // pay point
};
template <class Wire>
void fields(Wire& wire, mtPctlCharge_body& r) {
  wire(r.iChargeId, r.uiRMB, r.sFeeType);
}

// What the payment bought.
struct mtPctlCharge_resp {
  static constexpr int kId = 0x8014;
  std::int16_t sResult;
  std::uint16_t usFeeType;  // pay point
  std::uint32_t uiRMB;
  std::int32_t iChargeId;
  std::uint8_t ucNumGoods;
  std::uint8_t ucNumGun;
  mtGoodsVal kGoods[10];
  std::uint32_t uiGold;  // what the player has now
  std::uint32_t uiDiamond;
  mtPtclUserGun kGun[10];
  std::int32_t iRoom28TimeAdd;  // seconds
};
template <class Wire>
void fields(Wire& wire, mtPctlCharge_resp& r) {
  wire(r.sResult, r.usFeeType, r.uiRMB, r.iChargeId);
  // Each count travels directly in front of its own list, though the two counts lie side by side
  // in memory. With 12 goods announced, ten are kept, two are read and dropped, and ucNumGoods
  // becomes 10, so it can bound a loop over kGoods.
  wire.counted(r.ucNumGoods, r.kGoods);
  wire(r.uiGold, r.uiDiamond);
  wire.counted(r.ucNumGun, r.kGun);
  wire(r.iRoom28TimeAdd);
}

// The same for a payment that the server learnt of by itself.
struct mtPctlCharge_bc {
  // The payment request's 20 (0x14) with 0x9000 added, where the reply adds 0x8000.
  static constexpr int kId = 0x9014;
  std::uint32_t uiRMB;
  std::int32_t iChargeId;
  std::uint16_t usFeeType;
  std::uint8_t ucNumGoods;
  std::uint8_t ucNumGun;
  mtGoodsVal kGoods[10];
  std::uint32_t uiGold;
  std::uint32_t uiDiamond;
  mtPtclUserGun kGun[10];
  std::int32_t iRoom28TimeAdd;
};
template <class Wire>
void fields(Wire& wire, mtPctlCharge_bc& r) {
  // No result leads this list, and the fee type comes after the charge id instead of before the
  // amount, so the list of mtPctlCharge_resp can't stand in for it.
  wire(r.uiRMB, r.iChargeId, r.usFeeType);
  wire.counted(r.ucNumGoods, r.kGoods);
  wire(r.uiGold, r.uiDiamond);
  wire.counted(r.ucNumGun, r.kGun);
  wire(r.iRoom28TimeAdd);
}

struct mtPctlChargeCfg_body {
  static constexpr int kId = 21;
  std::uint16_t usFeeType;
  std::int16_t sCfgArg;
};
template <class Wire>
void fields(Wire& wire, mtPctlChargeCfg_body& r) {
  wire(r.usFeeType, r.sCfgArg);
}

// Framed by its length, which is what lets its end be optional: items of 18, 20 or 21 bytes, the
// two of the length included, can all be read.
struct mtChargeCfgItem {
  std::uint32_t uiCfgValue[4];
  std::int16_t sCfgValue;
  std::uint8_t ucCfgValue;
};
template <class Wire>
void fields(Wire& wire, mtChargeCfgItem& r) {
  // The four values go as one block of 16 bytes, with no check before them. A new member belongs
  // at the very end behind a check of its own, because older peers stop earlier.
  wire(r.uiCfgValue);
  // Members not reached keep what they held, which is 0 in a zeroed message. A writer's
  // recordLeft() is the packet capacity, so it sends both of them.
  if (wire.recordLeft() < 2) return;  // older servers end here
  wire(r.sCfgValue);
  if (wire.recordLeft() > 0) wire(r.ucCfgValue);  // or here
}

struct mtPctlChargeCfg_resp {
  static constexpr int kId = 0x8015;
  std::int16_t sResult;
  std::int16_t usFeeType;
  std::uint8_t ucNumItem;
  mtChargeCfgItem pkItem[100];
  std::int16_t sCfgEnd;
};
template <class Wire>
void fields(Wire& wire, mtPctlChargeCfg_resp& r) {
  wire(r.sResult, r.usFeeType);
  // The count byte can announce up to 255 items. The first 100 are kept and the other 155 read and
  // dropped, so that sCfgEnd is still found behind the last one.
  wire.counted(r.ucNumItem, r.pkItem);
  wire(r.sCfgEnd);
}

struct mtPtclExchange_body {
  static constexpr int kId = 22;
  // Sixteen bits in spite of its prefix, so it takes two bytes on the wire.
  std::uint16_t ucType;  // goods wanted
  char pcPhoneNo[12];    // for what is delivered by phone
};
template <class Wire>
void fields(Wire& wire, mtPtclExchange_body& r) {
  wire(r.ucType, r.pcPhoneNo);
}

struct mtPtclExchange_resp {
  static constexpr int kId = 0x8016;
  std::int16_t sResult;
  std::uint16_t usType;
  std::uint32_t uiNum;
  mtGoodsVal kCost;
  std::int32_t iTimesTotal;
  std::uint16_t usTimes;  // by this player
  char pcPhoneNo[12];
};
template <class Wire>
void fields(Wire& wire, mtPtclExchange_resp& r) {
  // kCost is framed inside this list: a length of 8, then two bytes of type and four of number.
  // Listing its two members directly would leave out the length and shift all that follows.
  wire(r.sResult, r.usType, r.uiNum, r.kCost, r.iTimesTotal, r.usTimes, r.pcPhoneNo);
}

struct mtExchangeItem {
  mtGoodsVal kGoods;
  mtGoodsVal kCost;
  std::int32_t iStock;  // 0: unlimited
  std::int32_t iSold;
  std::uint16_t usTimesMax;  // for each player; 0: unlimited
  std::uint16_t usTimesUsed;
  std::uint8_t ucVipLevel;  // least one admitted
  char pcTitle[64];
};
template <class Wire>
void fields(Wire& wire, mtExchangeItem& r) {
  wire(r.kGoods, r.kCost, r.iStock, r.iSold, r.usTimesMax, r.usTimesUsed, r.ucVipLevel, r.pcTitle);
}

struct mtPtclOpenExchange_resp {
  static constexpr int kId = 0x802B;
  std::int16_t sResult;
  std::uint8_t ucNum;
  std::uint32_t uiTicket;
  std::uint32_t uiTimeReset;  // seconds until the counts start anew
  mtExchangeItem kItem[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclOpenExchange_resp& r) {
  wire(r.sResult);
  // Keeps the number announced for the list below, since ucNum is cut to the capacity at once.
  // With 12 announced, ucNum becomes 10 and items stays 12, which tells the list to drop two.
  const auto items = wire.count(r.ucNum, r.kItem);
  wire(r.uiTicket, r.uiTimeReset);
  wire.list(items, r.kItem);
}

struct mtPtclExchangeCode_body {
  static constexpr int kId = 29;
  char pucCode[64];
};
template <class Wire>
void fields(Wire& wire, mtPtclExchangeCode_body& r) {
  // All 64 bytes go out without a length, and the last is set to 0 in the record itself, which
  // leaves 63 characters for the code.
  wire.block(r.pucCode);
}

struct mtPtclExchangeCode_resp {
  static constexpr int kId = 0x801D;
  std::int16_t sResult;
  char pucCode[64];
  std::uint8_t ucNumGoods;
  mtGoodsVal pkGoods[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclExchangeCode_resp& r) {
  wire(r.sResult);
  // Must stay a block as in the request: read as a text, its first bytes would be taken for a
  // length.
  wire.block(r.pucCode);
  wire.counted(r.ucNumGoods, r.pkGoods);
}

struct mtPtclExchangePlatinum_body {
  static constexpr int kId = 138;
  std::uint8_t ucExcType;
};
template <class Wire>
void fields(Wire& wire, mtPtclExchangePlatinum_body& r) {
  wire(r.ucExcType);
}

struct mtPtclExchangePlatinum_resp {
  static constexpr int kId = 0x808A;
  std::int16_t sResult;
  std::uint8_t ucExcType;
  mtGoodsVal kCost;
  mtGoodsVal kGoods;
};
template <class Wire>
void fields(Wire& wire, mtPtclExchangePlatinum_resp& r) {
  // The cost comes before the goods here, while mtExchangeItem has the goods first. Both are
  // mtGoodsVal, so a swap would still decode and only show as wrong values.
  wire(r.sResult, r.ucExcType, r.kCost, r.kGoods);
}

// The month card's gift of the day.
struct mtPctlGetGiftCard_Resp {
  static constexpr int kId = 0x801B;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtPctlGetGiftCard_Resp& r) {
  wire(r.sResult);
}
