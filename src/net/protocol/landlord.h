// The Landlord table: requests (77), replies (0x804D) and pushes to the whole table (0x904D) in one envelope.
// The key in a push's header is the number of the current play.
#pragma once

#include "net/protocol/command.h"
#include "net/protocol/common.h"

enum mteCmdDDZId : std::uint8_t {
  E_CMD_FL_DDZ_LOGIN,
  E_CMD_FL_DDZ_CARD_DEAL,
  E_CMD_FL_DDZ_CARD_GRAB,
  E_CMD_FL_DDZ_CARD_OUT,
  E_CMD_FL_DDZ_OVER,
  E_CMD_FL_DDZ_RESTORE,
  E_CMD_FL_DDZ_LEAVE,
  E_CMD_FL_DDZ_USER,
  E_CMD_FL_DDZ_ROOM,
  E_CMD_FL_DDZ_REM_CARD,  // the cards still out; without a name in the log
};

const char* getDDZCmdNameById(int cmd);  // for log lines; "null" without a name

// `ucGrabType`: what a player says until there is a landlord.
enum DdzGrabType : std::uint8_t {
  kDdzNotCall,
  kDdzNotGrab,
  kDdzCall,
  kDdzGrab,
  kDdzLandlordFixed,  // only the server: it is the player of this seat
};
// `ucContinueType`: what the next player is asked.
enum DdzContinueType : std::uint8_t {
  kDdzCallsNext,
  kDdzGrabsNext,
  kDdzMustCall,
  kDdzCalled,        // the landlord is named now
  kDdzNobodyCalled,  // the cards are dealt anew
};
// `ucDeskStatus`: how far a game has come.
enum DdzDeskStatus : std::uint8_t { kDdzNotDealt, kDdzCalling, kDdzPlaying };

struct mtDdzCardInfo {
  std::uint8_t cardType;  // suit, or a kind of wildcard
  std::uint8_t cardValue;
};
template <>
inline constexpr bool kFramed<mtDdzCardInfo> = false;
template <class Wire>
void fields(Wire& wire, mtDdzCardInfo& r) {
  wire(r.cardType, r.cardValue);
}

// Every list of cards in memory ends with this one. Walk to it, not by the count: a server's count may be
// larger than what the list holds.
inline constexpr mtDdzCardInfo kDdzCardEnd{0, 100};
inline constexpr int kDdzCardMax = 20;

template <class Wire>
void cardList(Wire& wire, std::uint8_t& count, mtDdzCardInfo (&cards)[kDdzCardMax + 1]) {
  if (!wire.reading()) count = std::min<std::uint8_t>(count, kDdzCardMax);
  wire(count);
  for (int i = 0; i < count; ++i) wire(cards[std::min(i, kDdzCardMax - 1)]);  // what is too much ends up last
  cards[std::min<int>(count, kDdzCardMax)] = kDdzCardEnd;
}

// A fixed number of cards.
template <class Wire, std::size_t N>
void cardBlock(Wire& wire, mtDdzCardInfo (&cards)[N]) {
  for (std::size_t i = 0; i + 1 < N; ++i) wire(cards[i]);
  cards[N - 1] = kDdzCardEnd;
}

struct mtDdzUserInfo {
  std::int32_t iUserId;
  char pcUserNick[64];
  std::int32_t iUserGold;
  std::int32_t iUserDiamond;
  std::uint16_t usUserExt;
};
template <class Wire>
void fields(Wire& wire, mtDdzUserInfo& r) {
  wire(r.iUserId, r.pcUserNick, r.iUserGold, r.iUserDiamond, r.usUserExt);
}

struct mtCmdDDZCILoginRoom {
  static constexpr auto kId = E_CMD_FL_DDZ_LOGIN;
  std::uint8_t ucCmdId;
  std::uint8_t ucRoomId;
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZCILoginRoom& r) {
  wire(r.ucRoomId);
}

struct mtCmdDDZCICardGrab {
  static constexpr auto kId = E_CMD_FL_DDZ_CARD_GRAB;
  std::uint8_t ucCmdId;
  std::uint8_t ucGrabType;
  std::int32_t iTimes;  // the multiple bid
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZCICardGrab& r) {
  wire(r.ucGrabType, r.iTimes);
}

struct mtCmdDDZCICardOut {
  static constexpr auto kId = E_CMD_FL_DDZ_CARD_OUT;
  std::uint8_t ucCmdId;
  std::uint8_t ucCardNum;
  std::uint8_t ucCardType;  // the pattern played
  mtDdzCardInfo kCards[kDdzCardMax + 1];
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZCICardOut& r) {
  wire(r.ucCardType);
  cardList(wire, r.ucCardNum, r.kCards);
}

struct mtCmdDDZCRLoginRoom {
  static constexpr auto kId = E_CMD_FL_DDZ_LOGIN;
  std::uint8_t ucCmdId;
  std::uint8_t ucRoomId;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZCRLoginRoom& r) {
  wire(r.ucRoomId, r.sResult);
}

struct mtCmdDDZCRCardGrab {
  static constexpr auto kId = E_CMD_FL_DDZ_CARD_GRAB;
  std::uint8_t ucCmdId;
  std::uint8_t ucGrabType;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZCRCardGrab& r) {
  wire(r.ucGrabType, r.sResult);
}

struct mtCmdDDZCRCardOut {
  static constexpr auto kId = E_CMD_FL_DDZ_CARD_OUT;
  std::uint8_t ucCmdId;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZCRCardOut& r) {
  wire(r.sResult);
}

struct mtCmdDDZCRRemCard {
  static constexpr auto kId = E_CMD_FL_DDZ_REM_CARD;
  std::uint8_t ucCmdId;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZCRRemCard& r) {
  wire(r.sResult);
}

struct mtDDZCRRoom {
  std::uint8_t ucRoomId;
  std::int32_t iScore;  // the base score
};
template <class Wire>
void fields(Wire& wire, mtDDZCRRoom& r) {
  wire(r.ucRoomId, r.iScore);
}

struct mtCmdDDZCRRoom {
  static constexpr auto kId = E_CMD_FL_DDZ_ROOM;
  std::uint8_t ucCmdId;
  std::uint8_t ucNum;
  mtDDZCRRoom kRoom[62];
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZCRRoom& r) {
  wire.counted(r.ucNum, r.kRoom);
}

struct mtDdzRestoreSeatInfo {
  mtDdzUserInfo kUserInfo;
  std::uint8_t ucWaitingTime;
  std::uint8_t ucCardNum;
  mtDdzCardInfo kCards[kDdzCardMax + 1];  // in the hand
};
template <class Wire>
void fields(Wire& wire, mtDdzRestoreSeatInfo& r) {
  wire(r.kUserInfo, r.ucWaitingTime);
  cardList(wire, r.ucCardNum, r.kCards);
}

// The table after a break.
struct mtCmdDDZCRRestore {
  static constexpr auto kId = E_CMD_FL_DDZ_RESTORE;
  std::uint8_t ucCmdId;
  std::uint8_t ucDeskStatus;
  std::int16_t sResult;
  mtDdzCardInfo pkBottomCards[4];
  mtDdzRestoreSeatInfo kSeat[3];
  std::uint8_t ucHasCardDevice;
  std::uint8_t ucNumCardOutLastOne;
  std::uint8_t ucNumCardOutLastTwo;
  mtDdzCardInfo pkCardOutLastOne[kDdzCardMax + 1];  // the last play
  mtDdzCardInfo pkCardOutLastTwo[kDdzCardMax + 1];  // the one before
  std::int32_t iTimes;                              // the multiple
  std::int32_t iScore;
  std::int8_t cWaitSeatId;  // whose turn it is
  std::int8_t cLandlordSeatId;
  std::uint8_t ucTimeLeft;  // seconds
  std::uint8_t ucContinueType;
  std::uint8_t aucRestoreExt[16];  // how many cards of each value are still out
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZCRRestore& r) {
  wire(r.ucDeskStatus, r.sResult);
  cardBlock(wire, r.pkBottomCards);
  wire(r.kSeat, r.ucHasCardDevice);
  cardList(wire, r.ucNumCardOutLastOne, r.pkCardOutLastOne);
  cardList(wire, r.ucNumCardOutLastTwo, r.pkCardOutLastTwo);
  wire(r.iTimes, r.iScore, r.cWaitSeatId, r.cLandlordSeatId, r.ucTimeLeft, r.ucContinueType, r.aucRestoreExt);
}

struct mtCmdDDZSICardDeal {
  static constexpr auto kId = E_CMD_FL_DDZ_CARD_DEAL;
  std::uint8_t ucCmdId;
  std::uint8_t ucLandlordGrabId;  // the seat that bids first
  mtDdzCardInfo pkHandCards[18];
  mtDdzUserInfo kUserInfo[3];
  std::uint8_t pucWaitingTime[3];
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZSICardDeal& r) {
  wire(r.ucLandlordGrabId);
  cardBlock(wire, r.pkHandCards);
  wire(r.kUserInfo, r.pucWaitingTime);
}

struct mtCmdDDZSICardGrab {
  static constexpr auto kId = E_CMD_FL_DDZ_CARD_GRAB;
  std::uint8_t ucCmdId;
  std::uint8_t ucGrabType;
  std::uint8_t ucSeatId;
  std::uint8_t ucContinueType;
  std::int32_t iGrabTimes;
  std::int32_t iTimes;
  mtDdzCardInfo pkBottomCards[4];  // only when the landlord is decided
  std::uint8_t pucWaitingTime[3];
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZSICardGrab& r) {
  wire(r.ucGrabType, r.ucSeatId, r.ucContinueType, r.iGrabTimes, r.iTimes);
  if (r.ucGrabType == kDdzLandlordFixed) cardBlock(wire, r.pkBottomCards);
  wire(r.pucWaitingTime);
}

struct mtCmdDDZSICardOut {
  static constexpr auto kId = E_CMD_FL_DDZ_CARD_OUT;
  std::uint8_t ucCmdId;
  std::uint8_t ucSeatId;
  std::uint8_t ucCardNum;
  std::uint8_t ucCardType;
  mtDdzCardInfo kCards[kDdzCardMax + 1];
  std::uint8_t pucWaitingTime[3];
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZSICardOut& r) {
  wire(r.ucSeatId, r.ucCardType);
  cardList(wire, r.ucCardNum, r.kCards);
  wire(r.pucWaitingTime);
}

struct mtDDzOverSeatInfo {
  std::uint8_t ucCardNum;
  std::uint8_t ucOverState;
  mtDdzCardInfo kCards[kDdzCardMax + 1];  // left in the hand
  std::int32_t iGoldWined;
  std::int32_t iGold;
};
template <class Wire>
void fields(Wire& wire, mtDDzOverSeatInfo& r) {
  wire(r.ucOverState);
  cardList(wire, r.ucCardNum, r.kCards);
  wire(r.iGoldWined, r.iGold);
}

struct mtCmdDDZSICardOver {
  static constexpr auto kId = E_CMD_FL_DDZ_OVER;
  std::uint8_t ucCmdId;
  std::uint8_t ucIsWinnerLandrod;
  std::uint8_t ucGrabLandrodTimes;
  std::uint8_t ucBombNum;
  std::uint8_t ucRocketNum;
  std::uint8_t ucIsSpring;  // one side played no card
  std::int32_t iTimes;
  std::int32_t iScore;
  mtDDzOverSeatInfo kSeat[3];
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZSICardOver& r) {
  wire(r.ucIsWinnerLandrod, r.ucGrabLandrodTimes, r.ucBombNum, r.ucRocketNum, r.ucIsSpring, r.iTimes,
       r.iScore, r.kSeat);
}

struct mtCmdDDZSIUserInfo {
  static constexpr auto kId = E_CMD_FL_DDZ_USER;
  std::uint8_t ucCmdId;
  mtDdzUserInfo kUserInfo;
};
template <class Wire>
void fields(Wire& wire, mtCmdDDZSIUserInfo& r) {
  wire(r.kUserInfo);
}

struct mtPtclDDZ_All {
  mtPtclHeader header;
  union {
    std::uint8_t pucRecord[504];  // stands first, so that {} clears every record
    std::uint8_t ucCmdId;

    mtCmdDDZCILoginRoom kCILoginRoom;
    mtCmdDDZCICardGrab kCICardGrab;
    mtCmdDDZCICardOut kCICardOut;

    mtCmdDDZCRLoginRoom kCRLoginRoom;
    mtCmdDDZCRCardGrab kCRCardGrab;
    mtCmdDDZCRCardOut kCRCardOut;
    mtCmdDDZCRRestore kCRRestore;
    mtCmdDDZCRRoom kCRRoom;
    mtCmdDDZCRRemCard kCRRemCard;

    mtCmdDDZSICardDeal kSICardDeal;
    mtCmdDDZSICardGrab kSICardGrab;
    mtCmdDDZSICardOut kSICardOut;
    mtCmdDDZSICardOver kSICardOver;
    mtCmdDDZSIUserInfo kSIUserInfo;
  };
};
static_assert(sizeof(mtPtclDDZ_All) == 512);

template <class Wire>
void landlordRequest(Wire& wire, mtPtclDDZ_All& r) {
  const OnCommand on(wire, r.ucCmdId);
  on(E_CMD_FL_DDZ_LOGIN, r.kCILoginRoom);
  on(E_CMD_FL_DDZ_CARD_GRAB, r.kCICardGrab);
  on(E_CMD_FL_DDZ_CARD_OUT, r.kCICardOut);
  on.bare(E_CMD_FL_DDZ_ROOM, E_CMD_FL_DDZ_RESTORE, E_CMD_FL_DDZ_REM_CARD, E_CMD_FL_DDZ_LEAVE);
}

template <class Wire>
void landlordReply(Wire& wire, mtPtclDDZ_All& r) {
  const OnCommand on(wire, r.ucCmdId);
  on(E_CMD_FL_DDZ_LOGIN, r.kCRLoginRoom);
  on(E_CMD_FL_DDZ_CARD_GRAB, r.kCRCardGrab);
  on(E_CMD_FL_DDZ_CARD_OUT, r.kCRCardOut);
  on(E_CMD_FL_DDZ_RESTORE, r.kCRRestore);
  on(E_CMD_FL_DDZ_ROOM, r.kCRRoom);
  on(E_CMD_FL_DDZ_REM_CARD, r.kCRRemCard);
}

template <class Wire>
void landlordPush(Wire& wire, mtPtclDDZ_All& r) {
  const OnCommand on(wire, r.ucCmdId);
  on(E_CMD_FL_DDZ_CARD_DEAL, r.kSICardDeal);
  on(E_CMD_FL_DDZ_CARD_GRAB, r.kSICardGrab);
  on(E_CMD_FL_DDZ_CARD_OUT, r.kSICardOut);
  on(E_CMD_FL_DDZ_OVER, r.kSICardOver);
  on(E_CMD_FL_DDZ_USER, r.kSIUserInfo);
}

template <class Wire>
void fields(Wire& wire, mtPtclDDZ_All& r) {
  wire(r.ucCmdId);
  if (wire.id() == 77) landlordRequest(wire, r);
  if (wire.id() == 0x804D) landlordReply(wire, r);
  if (wire.id() == 0x904D) landlordPush(wire, r);
}
