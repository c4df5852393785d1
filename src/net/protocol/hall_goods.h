// What changes the player's bag: buying, selling, giving, opening, breaking up, wearing, raising the cannon.
#pragma once

#include "net/protocol/common.h"

struct mtPtclGetPackage_body {
  static constexpr int kId = 4;
  // Index of the first goods wanted, counted from 0 as kAllGoods shows; usGetNum is the size of
  // the page.
  std::uint16_t usIdxBeg;
  std::uint16_t usGetNum;
};
template <class Wire>
void fields(Wire& wire, mtPtclGetPackage_body& r) {
  wire(r.usIdxBeg, r.usGetNum);
}

struct mtPtclGetPackage_resp {
  static constexpr int kId = 0x8004;
  std::int16_t sResult;
  std::uint16_t usIdxBeg;
  // Everything the player owns, not what this page holds; isLast compares the end of the page with
  // it.
  std::uint16_t usTotal;
  std::uint16_t usNumGoods;
  // Holds one page of the size that kAllGoods asks for. A larger usGetNum there would need a
  // larger array here.
  mtGoodsItem kGoods[200];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetPackage_resp& r) {
  wire(r.sResult, r.usIdxBeg, r.usTotal);
  wire.counted(r.usNumGoods, r.kGoods);
}

// The first page of what the player owns. The core asks for the others.
inline constexpr mtPtclGetPackage_body kAllGoods{0, 200};
// True when no further page is needed. With usTotal 450, the pages 0+200 and 200+200 stop short of
// it, and 400+50 reaches 450 and ends the run. An empty page also counts as the last, so a total
// that is never reached can't keep the requests going forever.
inline bool isLast(const mtPtclGetPackage_resp& page) {
  // Both 16-bit values are widened to int before they are added, so the sum can't wrap round at
  // 65536.
  return page.usNumGoods == 0 || page.usIdxBeg + page.usNumGoods >= page.usTotal;
}

struct mtPtclCIGunLevelup {
  static constexpr int kId = 5;
  std::uint8_t ucDestGunLevel;
  std::uint8_t ucUseProp;     // with the optional fourth material
  std::uint8_t ucUseDiamond;  // diamonds in place of materials
};
template <class Wire>
void fields(Wire& wire, mtPtclCIGunLevelup& r) {
  wire(r.ucDestGunLevel, r.ucUseProp, r.ucUseDiamond);
}

struct mtPtclCRGunLevelup {
  static constexpr int kId = 0x8005;
  std::int16_t sResult;  // FAIL_GUN_LEVELUP: the melt failed
  std::uint8_t ucDestGunLevel;
  std::uint8_t ucNumCostItem;
  std::int32_t iPropReturn;  // goods 12 that come back after a failure
  std::int32_t iGiveGold;
  mtGoodsVal kCostItem[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclCRGunLevelup& r) {
  wire(r.sResult, r.ucDestGunLevel);
  // The count and its elements are apart on the wire: the count stands here, iGiveGold follows,
  // and only then come the items. That is why count and list are used in place of counted, with
  // items carrying the number from one to the other.
  const auto items = wire.count(r.ucNumCostItem, r.kCostItem);
  wire(r.iGiveGold);
  wire.list(items, r.kCostItem);
  // Last on the wire although it is declared before iGiveGold. The order of these calls is the
  // format, not the order of the members.
  wire(r.iPropReturn);
}

struct mtPtclBuyGoods_body {
  static constexpr int kId = 6;
  std::uint16_t usGoodsType;
  std::uint32_t uiNum;
};
template <class Wire>
void fields(Wire& wire, mtPtclBuyGoods_body& r) {
  wire(r.usGoodsType, r.uiNum);
}

struct mtPtclBuyGoods_resp {
  static constexpr int kId = 0x8006;
  std::int16_t sResult;
  std::uint16_t usGoodsType;
  // What was added to the bag, kept apart from the uiNum that the request asked for.
  std::uint32_t uiNumAdd;
  std::uint32_t uiDiamondCost;
  std::int32_t iReqDiamond;
  std::int64_t llCanBuyBaitTime;  // when the goods may be bought again
};
template <class Wire>
void fields(Wire& wire, mtPtclBuyGoods_resp& r) {
  wire(r.sResult, r.usGoodsType, r.uiNumAdd, r.uiDiamondCost, r.iReqDiamond, r.llCanBuyBaitTime);
}

struct mtPtclGiveGoods2One_body {
  static constexpr int kId = 7;
  std::uint16_t usGoodsType;
  std::uint32_t uiNum;
  char pcNickName[64];     // who gets them
  std::uint8_t pcPwd[16];  // MD5 of the giving password
  char pcCode[12];
};
template <class Wire>
void fields(Wire& wire, mtPtclGiveGoods2One_body& r) {
  // Name, digest and code are fixed arrays, so the message has no count for them.
  wire(r.usGoodsType, r.uiNum, r.pcNickName, r.pcPwd, r.pcCode);
}

struct mtPtclGiveGoods2One_resp {
  static constexpr int kId = 0x8007;
  std::int16_t sResult;  // FAIL_LIMIT_SEND_GOODS, FAIL_LIMIT_RECV_GOODS: that of uiLimitGroupId
  std::uint16_t usGoodsType;
  std::uint32_t uiNumGive;
  std::int32_t iGiveArgA;
  std::int32_t iGiveArgB;
  // Tells which group of goods a limit belongs to, so it matters with the two limit results.
  std::int32_t uiLimitGroupId;
};
template <class Wire>
void fields(Wire& wire, mtPtclGiveGoods2One_resp& r) {
  wire(r.sResult, r.usGoodsType, r.uiNumGive, r.iGiveArgA, r.iGiveArgB, r.uiLimitGroupId);
}

struct mtPtclSellGoods_body {
  static constexpr int kId = 9;
  std::uint16_t usGoodsType;
  std::uint32_t uiNum;
};
template <class Wire>
void fields(Wire& wire, mtPtclSellGoods_body& r) {
  wire(r.usGoodsType, r.uiNum);
}

struct mtPtclSellGoods_resp {
  static constexpr int kId = 0x8009;
  std::int16_t sResult;
  std::uint16_t usGoodsType;
  std::uint32_t uiNumSell;
  // The gold for the whole sale, next to the number sold, so no price has to be worked out from
  // this reply.
  std::uint32_t uiGoldGet;
};
template <class Wire>
void fields(Wire& wire, mtPtclSellGoods_resp& r) {
  wire(r.sResult, r.usGoodsType, r.uiNumSell, r.uiGoldGet);
}

// Gold for a player who has none.
struct mtPtclGiveGold_body {
  // 16 is 0x10, which makes the reply 0x8010 and not 0x8016.
  static constexpr int kId = 16;
  std::uint8_t ucType;
};
template <class Wire>
void fields(Wire& wire, mtPtclGiveGold_body& r) {
  wire(r.ucType);
}

struct mtPtclGiveGold_resp {
  static constexpr int kId = 0x8010;
  std::int16_t sResult;
  std::uint16_t usTimeNeed;  // seconds until it can be claimed
  std::uint8_t ucType;
  std::uint8_t ucTimesLast;
  std::uint32_t uiGold;
};
template <class Wire>
void fields(Wire& wire, mtPtclGiveGold_resp& r) {
  // ucType closes the message although it is declared before ucTimesLast. Putting the calls in the
  // order of the struct would read the wrong bytes into the last three values.
  wire(r.sResult, r.usTimeNeed, r.ucTimesLast, r.uiGold, r.ucType);
}

struct mtPtclOpenGoods_body {
  static constexpr int kId = 18;
  std::uint16_t usTypeGoods;
};
template <class Wire>
void fields(Wire& wire, mtPtclOpenGoods_body& r) {
  wire(r.usTypeGoods);
}

struct mtPtclOpenGoods_resp {
  static constexpr int kId = 0x8012;
  std::int16_t sResult;
  std::uint16_t usTypeGoods;
  std::uint8_t ucNumRewards;
  // At most 20 different rewards from one opening; ucNumRewards says how many are filled.
  mtGoodsVal kRewards[20];
};
template <class Wire>
void fields(Wire& wire, mtPtclOpenGoods_resp& r) {
  wire(r.sResult, r.usTypeGoods);
  wire.counted(r.ucNumRewards, r.kRewards);
}

struct mtPtclBreakUp_body {
  static constexpr int kId = 19;
  mtGoodsVal kGoodsBreakUp;
};
template <class Wire>
void fields(Wire& wire, mtPtclBreakUp_body& r) {
  wire(r.kGoodsBreakUp);
}

struct mtPtclBreakUp_resp {
  static constexpr int kId = 0x8013;
  std::int16_t sResult;
  std::uint8_t ucNumRewards;
  mtGoodsVal kGoodsBreakUp;
  mtGoodsVal kRewards[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclBreakUp_resp& r) {
  wire(r.sResult);
  // As in the cannon reply, the number comes first and its elements later: the goods that were
  // broken up stand between them. The value of count has to be kept until list uses it.
  const auto rewards = wire.count(r.ucNumRewards, r.kRewards);
  wire(r.kGoodsBreakUp);
  wire.list(rewards, r.kRewards);
}

struct mtPtclWieldGoods_body {
  static constexpr int kId = 26;
  std::uint16_t usGoodsType;
  // One message serves both for putting on and for taking off.
  std::uint8_t ucIsWield;
};
template <class Wire>
void fields(Wire& wire, mtPtclWieldGoods_body& r) {
  wire(r.usGoodsType, r.ucIsWield);
}

struct mtPtclWieldGoods_resp {
  // The request 26 is 0x1A, hence 0x801A.
  static constexpr int kId = 0x801A;
  std::int16_t sResult;
  std::uint16_t usGoodsType;
  std::uint8_t ucIsWield;
  // Wearing one thing can take off another, so a single reply may change the state of two goods.
  std::uint16_t usGoodsTypeUnwield;  // taken off in exchange
};
template <class Wire>
void fields(Wire& wire, mtPtclWieldGoods_resp& r) {
  wire(r.sResult, r.usGoodsType, r.ucIsWield, r.usGoodsTypeUnwield);
}

struct mtBuyGunItem {
  std::uint32_t uiGunArgA;
  std::uint16_t usGunArgB;
  std::uint8_t ucGunArgC;
  std::uint8_t ucGunArgD;
  std::int32_t iGunArgE;
};
template <class Wire>
void fields(Wire& wire, mtBuyGunItem& r) {
  wire(r.uiGunArgA, r.usGunArgB, r.ucGunArgC, r.ucGunArgD, r.iGunArgE);
}

struct mtPtclBuyGunCfg_resp {
  // No request for it stands beside it or in the hall table, which lists this message under
  // received only.
  static constexpr int kId = 0x8085;
  std::uint8_t ucNumGun;
  mtBuyGunItem kGun[20];
};
template <class Wire>
void fields(Wire& wire, mtPtclBuyGunCfg_resp& r) {
  // The count opens the message and there is no result code, so an empty list is the count alone.
  wire.counted(r.ucNumGun, r.kGun);
}
