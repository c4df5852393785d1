// The hall of the dragon nest: its rooms, the dragon's skills,
// the treasure boxes in their sockets, its ranks.
#pragma once

#include "net/protocol/common.h"

// Describes the dragon nest's messages as plain structs, each with a fields function that hands
// the members to a wire in the order in which they travel. The wire is a template parameter, so
// one list can serve for writing and for reading, which is why the struct comes in by non-const
// reference. Types with a kId are whole messages; the others are parts of them. A reply has the
// number of its request plus 0x8000: 80 is 0x50, so its reply is 0x8050. The order inside fields
// is the format, and the order of the struct's members may differ from it.
struct mtPtclDragonHall_invoke {
  static constexpr int kId = 80;
  std::int32_t iPadding;
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonHall_invoke& r) {
  // The request has no other member, but this one belongs to the layout: without it the message
  // would be shorter.
  wire(r.iPadding);
}

struct mtPtclDragonHall_resp {
  static constexpr int kId = 0x8050;
  std::int16_t sResult;
  std::uint16_t usVipLevel;
  std::int32_t iGoldNum;
  std::int32_t iDiamondNum;
  std::uint16_t usProgressName;  // boss reached, as a picture number
  std::uint8_t ucValidRoomNum;
  std::uint8_t pucRoomId[50];
  std::uint8_t pucRoomState[50];
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonHall_resp& r) {
  wire(r.sResult, r.usVipLevel, r.iGoldNum, r.iDiamondNum, r.usProgressName);
  // One count covers both arrays, so an index means the same room in each. The result of count,
  // not the raw field, goes into list: the field could name 255 rooms, while the arrays hold 50.
  const auto rooms = wire.count(r.ucValidRoomNum, r.pucRoomId, r.pucRoomState);
  wire.list(rooms, r.pucRoomId, r.pucRoomState);
}

// A skill on its way to the next level.
struct levelUpInfo {
  std::uint16_t usCurExp;
  std::uint16_t usMaxExp;
  std::uint32_t uiCurPropNum;  // books held
  std::uint32_t uiCostPropNum;
  std::uint16_t usResultValue;  // effect; of the first skill the dragon's blood
  std::uint16_t usCDTime;       // tenths of a second
  std::uint8_t ucCurLevel;
  std::uint8_t ucLvlMax;  // not 0: at the highest level
};
// Has to stand before the first use that instantiates kFramed for this type, or the specialization
// is ill-formed. With inline, several source files can include the header.
template <>
inline constexpr bool kFramed<levelUpInfo> = false;
template <class Wire>
void fields(Wire& wire, levelUpInfo& r) {
  // The level goes first here, although the struct keeps it near its end behind the wider members.
  // A plain copy of the struct's memory would not give this layout.
  wire(r.ucCurLevel, r.usCurExp, r.usMaxExp, r.uiCurPropNum, r.uiCostPropNum, r.usResultValue, r.usCDTime,
       r.ucLvlMax);
}

struct mtPtclDragonUserInfo_invoke {
  static constexpr int kId = 82;
  std::int32_t iPadding;
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonUserInfo_invoke& r) {
  wire(r.iPadding);
}

struct mtPtclDragonUserInfo_resp {
  static constexpr int kId = 0x8052;
  std::int16_t sResult;
  levelUpInfo pkSkillInfo[4];
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonUserInfo_resp& r) {
  wire(r.sResult, r.pkSkillInfo);
}

struct mtPtclDragonUserLevelup_invoke {
  static constexpr int kId = 83;
  // Counts from 1, while pkSkillInfo is indexed from 0: used as an index, 4 would already lie past
  // its four entries.
  std::uint16_t usLevelUpType;  // the skill, from 1
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonUserLevelup_invoke& r) {
  wire(r.usLevelUpType);
}

struct mtPtclDragonUserLevelup_resp {
  static constexpr int kId = 0x8053;
  std::int16_t sResult;
  std::uint16_t usLevelUpType;
  std::uint16_t usLevelUpArg;  // picture number of the gain
  levelUpInfo kSkillInfo;
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonUserLevelup_resp& r) {
  wire(r.sResult, r.usLevelUpType, r.usLevelUpArg, r.kSkillInfo);
}

struct BoxSockInfo {
  std::uint8_t ucState;  // 0: locked
  std::uint8_t ucBoxNum;
  std::uint16_t usBoxType;
  std::uint16_t usUnlockCost;  // diamonds
  std::uint16_t usQuickOpenCost;
  std::uint32_t uiLeftTimeToOpen;  // seconds
  std::uint32_t uiSockArg;         // seconds that the box takes in all
};
template <>
inline constexpr bool kFramed<BoxSockInfo> = false;
template <class Wire>
void fields(Wire& wire, BoxSockInfo& r) {
  // The box type goes before the box number here, the other way round in the struct.
  wire(r.ucState, r.usBoxType, r.ucBoxNum, r.usUnlockCost, r.usQuickOpenCost, r.uiLeftTimeToOpen,
       r.uiSockArg);
}

struct mtPtclDragonBox_invoke {
  static constexpr int kId = 84;
  std::int32_t iPadding;
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonBox_invoke& r) {
  wire(r.iPadding);
}

struct mtPtclDragonBox_resp {
  static constexpr int kId = 0x8054;
  std::int16_t sResult;
  std::uint8_t ucBoxArg;  // quick openings left
  std::uint8_t ucNumBoxGoods;
  std::int32_t iDiamondNum;
  mtGoodsVal kBoxGoods[10];  // boxes held
  std::uint8_t ucSockNum;
  BoxSockInfo pkSockInfo[8];
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonBox_resp& r) {
  wire(r.sResult, r.iDiamondNum, r.ucBoxArg);
  // Each list stands right behind its own count, so counted can do both steps in one call. Where
  // the sockets begin depends on the number of boxes before them, so the two lines cannot be
  // swapped.
  wire.counted(r.ucNumBoxGoods, r.kBoxGoods);
  wire.counted(r.ucSockNum, r.pkSockInfo);
}

struct mtPtclDragonBoxOpen_invoke {
  static constexpr int kId = 85;
  std::uint8_t ucSockId;     // from 1
  std::uint8_t ucQuickOpen;  // 1: at once, for diamonds
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonBoxOpen_invoke& r) {
  wire(r.ucSockId, r.ucQuickOpen);
}

// Goods that travel without a length.
struct mtDragonBoxGoods {
  std::int16_t usType;
  std::int32_t uiNum;
};
template <>
inline constexpr bool kFramed<mtDragonBoxGoods> = false;
template <class Wire>
void fields(Wire& wire, mtDragonBoxGoods& r) {
  wire(r.usType, r.uiNum);
}

struct mtPtclDragonBoxOpen_resp {
  static constexpr int kId = 0x8055;
  std::int16_t sResult;
  std::uint8_t ucOpenArgA;
  std::uint8_t ucOpenArgB;  // quick openings left
  std::int32_t iDiamondNum;
  std::uint8_t ucSockId;
  std::uint8_t ucBoxNum;
  std::uint16_t usBoxType;
  std::uint8_t sGoodsNum;
  mtDragonBoxGoods pkGoodsList[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonBoxOpen_resp& r) {
  wire(r.sResult, r.ucOpenArgA, r.iDiamondNum, r.ucOpenArgB, r.ucSockId, r.usBoxType, r.ucBoxNum);
  wire.counted(r.sGoodsNum, r.pkGoodsList);
}

struct mtPtclDragonBoxAddtoSock_invoke {
  static constexpr int kId = 86;
  std::uint8_t ucSockId;
  std::uint16_t usBoxType;
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonBoxAddtoSock_invoke& r) {
  wire(r.ucSockId, r.usBoxType);
}

struct mtPtclDragonBoxAddtoSock_resp {
  static constexpr int kId = 0x8056;
  std::int16_t sResult;
  std::uint16_t usBoxType;
  std::uint8_t ucSockId;
  std::uint8_t ucBoxNum;
  std::uint16_t usSockArg;  // diamonds for opening it at once
  std::uint32_t iLeftTime;  // seconds
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonBoxAddtoSock_resp& r) {
  // The time left goes before the price, unlike in the struct.
  wire(r.sResult, r.ucSockId, r.usBoxType, r.ucBoxNum, r.iLeftTime, r.usSockArg);
}

struct mtPtclDragonBoxBuy_invoke {
  static constexpr int kId = 87;
  std::uint8_t ucSockId;
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonBoxBuy_invoke& r) {
  wire(r.ucSockId);
}

struct mtPtclDragonBoxBuy_resp {
  static constexpr int kId = 0x8057;
  std::int16_t sResult;
  std::uint8_t ucSockId;
  std::int32_t iDiamondNum;
};
template <class Wire>
void fields(Wire& wire, mtPtclDragonBoxBuy_resp& r) {
  wire(r.sResult, r.ucSockId, r.iDiamondNum);
}

struct mtDragonRankItem {
  std::uint8_t ucRank;
  std::uint8_t ucRankArg;  // level in the dragon nest
  std::uint8_t ucShileLevel;
  std::uint8_t ucCleanLevel;
  std::uint8_t ucHealLevel;
  std::uint8_t ucVipLevel;
  // Signed here but unsigned in mtPtclDragonHall_resp. They agree up to 32767; the bits 0xFFFF are
  // -1 here and 65535 there.
  std::int16_t usProgressName;
  char pcNickName[64];
  std::int32_t iRankValue;
};
template <class Wire>
void fields(Wire& wire, mtDragonRankItem& r) {
  wire(r.ucRank, r.ucRankArg, r.ucShileLevel, r.ucCleanLevel, r.ucHealLevel, r.ucVipLevel, r.usProgressName,
       r.pcNickName, r.iRankValue);
}

struct mtPtclGetDragonRank_resp {
  static constexpr int kId = 0x8058;
  std::int16_t sResult;
  std::uint8_t ucNumItem;
  mtDragonRankItem kRankItem[50];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetDragonRank_resp& r) {
  wire(r.sResult);
  wire.counted(r.ucNumItem, r.kRankItem);
}
