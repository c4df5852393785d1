// The hold'em table: requests (72), replies (0x8048) and pushes to the whole table (0x9048) in one envelope.
#pragma once

#include "net/protocol/command.h"
#include "net/protocol/common.h"

// The values count up from 0, READY to 6, VOICE, and travel as the command byte. A new command
// belongs at the end: put in the middle, it would renumber those after it and change the format.
enum mteCmdDzId : std::uint8_t {
  E_CMD_DZ_DESK_READY,
  E_CMD_DZ_DESK_WAGER,
  E_CMD_DZ_DESK_ADDWAGER,
  E_CMD_DZ_DESK_LOGIN,
  E_CMD_DZ_DESK_LEAVE,
  E_CMD_DZ_DESK_RESULT,
  E_CMD_DZ_DESK_VOICE,
};

// Takes an int, so a raw command byte can be passed without a cast, even one outside the enum.
const char* getDzNameByCmdId(int cmd);  // for log lines; "null" without a name

struct CardInfo {
  std::uint8_t ucType;   // suit, 1 to 4
  std::uint8_t ucValue;  // 2 to 14, the ace
};
template <class Wire>
void fields(Wire& wire, CardInfo& r) {
  wire(r.ucType, r.ucValue);
}

// The best five cards of a hand and their rank.
struct CardGroupInfo {
  // Always five on the wire, with no count in front.
  CardInfo kCardInfo[5];
  std::int16_t sGroupType;
};
template <class Wire>
void fields(Wire& wire, CardGroupInfo& r) {
  wire(r.kCardInfo, r.sGroupType);
}

// A seat.
struct DezhouUserInfo {
  std::uint8_t uiIsExist;  // 1: taken
  char pcName[64];
  std::int32_t iUserId;
  std::uint8_t ucUserState;
  std::uint8_t uiIsAudience;  // 1: only watches
  std::uint8_t ucMultiple;
  std::uint32_t uiWagerGold;
  std::uint32_t uiUserGold;
};
template <class Wire>
void fields(Wire& wire, DezhouUserInfo& r) {
  // The order differs from the struct: uiUserGold goes before uiWagerGold, and ucMultiple comes
  // last. Both golds are 32-bit, so swapping them would still decode, only with the stake and the
  // purse exchanged.
  wire(r.uiIsExist, r.pcName, r.iUserId, r.ucUserState, r.uiIsAudience, r.uiUserGold, r.uiWagerGold,
       r.ucMultiple);
}

// The pattern of all the records below: kId is the command, not the message id, and ucCMDId comes
// first so that it shares its byte with the ucCMDId of the envelope's union. The fields overloads
// leave it out, because the envelope has already put it on the wire once.
struct mtDzCIWager {
  static constexpr auto kId = E_CMD_DZ_DESK_WAGER;
  std::uint8_t ucCMDId;
  std::uint32_t uiWagerGold;
};
template <class Wire>
void fields(Wire& wire, mtDzCIWager& r) {
  wire(r.uiWagerGold);
}

struct mtDzCIAddWager {
  static constexpr auto kId = E_CMD_DZ_DESK_ADDWAGER;
  std::uint8_t ucCMDId;
  // The raise travels as a multiple, not as an amount of gold.
  std::uint8_t ucMultiple;
};
template <class Wire>
void fields(Wire& wire, mtDzCIAddWager& r) {
  wire(r.ucMultiple);
}

struct mtDzCIVoice {
  static constexpr auto kId = E_CMD_DZ_DESK_VOICE;
  std::uint8_t ucCMDId;
  std::uint8_t ucTypeId;  // a phrase
};
template <class Wire>
void fields(Wire& wire, mtDzCIVoice& r) {
  wire(r.ucTypeId);
}

struct mtDzCRReady {
  static constexpr auto kId = E_CMD_DZ_DESK_READY;
  std::uint8_t ucCMDId;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtDzCRReady& r) {
  wire(r.sResult);
}

struct mtDzCRWager {
  static constexpr auto kId = E_CMD_DZ_DESK_WAGER;
  std::uint8_t ucCMDId;
  std::int16_t sResult;
  std::uint32_t uiWagerGold;
};
template <class Wire>
void fields(Wire& wire, mtDzCRWager& r) {
  wire(r.sResult, r.uiWagerGold);
}

struct mtDzCRAddWager {
  static constexpr auto kId = E_CMD_DZ_DESK_ADDWAGER;
  std::uint8_t ucCMDId;
  std::uint8_t ucMultiple;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtDzCRAddWager& r) {
  // The result comes first, although ucMultiple is declared before it.
  wire(r.sResult, r.ucMultiple);
}

// The table as the player finds it.
struct mtDzCRLogin {
  static constexpr auto kId = E_CMD_DZ_DESK_LOGIN;
  std::uint8_t ucCMDId;
  std::uint8_t ucCurGameStase;
  std::int16_t sResult;
  std::uint8_t ucClockTotalTime;  // seconds
  std::uint8_t ucClockLeftTime;
  // All five seats are sent, taken or not, so uiIsExist has to be looked at before the rest of a
  // seat is used.
  DezhouUserInfo kDezhouSeatInfo[5];
  CardInfo kBaseCardInfo[5];  // on the table
  CardInfo kSelfCardInfo[2];
};
template <class Wire>
void fields(Wire& wire, mtDzCRLogin& r) {
  // Only fixed arrays, so the body has the same length however many players sit at the table.
  wire(r.sResult, r.ucCurGameStase, r.ucClockTotalTime, r.ucClockLeftTime, r.kDezhouSeatInfo, r.kBaseCardInfo,
       r.kSelfCardInfo);
}

struct mtDzCRLeave {
  static constexpr auto kId = E_CMD_DZ_DESK_LEAVE;
  std::uint8_t ucCMDId;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtDzCRLeave& r) {
  wire(r.sResult);
}

struct mtDzCRVoice {
  static constexpr auto kId = E_CMD_DZ_DESK_VOICE;
  std::uint8_t ucCMDId;
  std::uint8_t ucTypeId;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtDzCRVoice& r) {
  wire(r.sResult, r.ucTypeId);
}

struct mtDzSIReady {
  static constexpr auto kId = E_CMD_DZ_DESK_READY;
  std::uint8_t ucCMDId;
  // Pushes go to the whole table, so they name the seat; the replies above have no seat because
  // they answer the player who asked.
  std::uint8_t ucSeatId;
  std::uint8_t ucIsAllReady;
  std::int32_t iTime;  // of the next step, in seconds
};
template <class Wire>
void fields(Wire& wire, mtDzSIReady& r) {
  // iTime is last here and in the other pushes that have it.
  wire(r.ucSeatId, r.ucIsAllReady, r.iTime);
}

// A stake; with the last one come the cards.
struct mtDzSIWager {
  static constexpr auto kId = E_CMD_DZ_DESK_WAGER;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t kucIsPlay[5];  // by seat
  std::uint8_t ucIsAllReady;
  std::uint32_t uiWagerGold;
  // Ten is five seats times two cards. The array goes out with every stake, so kucIsPlay and
  // ucIsAllReady have to tell what counts.
  CardInfo kCardInfo[10];  // two for each seat
  CardInfo kBaseCardInfo[5];
  std::int32_t iTime;
};
template <class Wire>
void fields(Wire& wire, mtDzSIWager& r) {
  // uiWagerGold follows the seat at once, ahead of the flags, unlike in the struct.
  wire(r.ucSeatId, r.uiWagerGold, r.ucIsAllReady, r.kucIsPlay, r.kCardInfo, r.kBaseCardInfo, r.iTime);
}

struct mtDzSIAddWager {
  static constexpr auto kId = E_CMD_DZ_DESK_ADDWAGER;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t ucMultiple;
  std::uint8_t ucIsAllReady;
  std::uint8_t ucAddWagerState;  // the round of raises that follows
  std::int32_t iTime;
};
template <class Wire>
void fields(Wire& wire, mtDzSIAddWager& r) {
  wire(r.ucSeatId, r.ucMultiple, r.ucIsAllReady, r.ucAddWagerState, r.iTime);
}

struct mtDzSIUserAdd {
  // LOGIN means something else in each direction: the reply describes the whole table to the
  // player who enters, while this push adds a single seat for the others.
  static constexpr auto kId = E_CMD_DZ_DESK_LOGIN;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  DezhouUserInfo kUserInfo;
};
template <class Wire>
void fields(Wire& wire, mtDzSIUserAdd& r) {
  wire(r.ucSeatId, r.kUserInfo);
}

struct mtDzSIRemove {
  static constexpr auto kId = E_CMD_DZ_DESK_LEAVE;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  // Follows the seat on the wire, whereas mtDzCRLeave has the result alone.
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtDzSIRemove& r) {
  wire(r.ucSeatId, r.sResult);
}

// The showdown.
struct mtDzSIResult {
  // The result has no request and no reply; only holdemPush knows this command.
  static constexpr auto kId = E_CMD_DZ_DESK_RESULT;
  std::uint8_t ucCMDId;
  std::uint32_t kiUserRateBet[5];
  std::uint32_t kiUserRateLottery[5];
  // Signed, unlike the two rates, so a loss can be shown as a negative number.
  std::int32_t kiUserWinGold[5];
  CardInfo kCardInfo[12];  // two for each seat, then the banker's
  CardInfo kBaseCardInfo[5];
  // Six groups for the twelve cards above: five seats and the banker, two cards each.
  CardGroupInfo kCardGroupInfo[6];
  DezhouUserInfo kNewGameUserInfo[5];  // the seats of the next hand
  std::int32_t iTime;
};
template <class Wire>
void fields(Wire& wire, mtDzSIResult& r) {
  // The winnings open the message although they are declared after both rates. All three arrays
  // have five 32-bit values, so a wrong order would go unnoticed in the length.
  wire(r.kiUserWinGold, r.kiUserRateBet, r.kiUserRateLottery, r.kCardInfo, r.kBaseCardInfo, r.kCardGroupInfo,
       r.kNewGameUserInfo, r.iTime);
}

struct mtDzSIVoice {
  static constexpr auto kId = E_CMD_DZ_DESK_VOICE;
  std::uint8_t ucCMDId;
  std::uint8_t ucSeatId;
  std::uint8_t ucTypeId;
};
template <class Wire>
void fields(Wire& wire, mtDzSIVoice& r) {
  wire(r.ucSeatId, r.ucTypeId);
}

// One envelope for every hold'em message. The records overlap in the union, so just one is
// meaningful at a time, and it takes both the message id and ucCMDId to know which: command 1 is
// kCIWager, kCRWager or kSIWager.
struct mtPtclDzDesk_All {
  mtPtclHeader header;
  union {
    // Also sets the size of the union. The largest record, mtDzSIResult, needs 596 bytes with the
    // usual alignment and so fits into the 720.
    std::uint8_t pucRecord[720];  // stands first, so that {} clears every record
    std::uint8_t ucCMDId;

    mtDzCIWager kCIWager;
    mtDzCIAddWager kCIAddWager;
    mtDzCIVoice kCIVoice;

    mtDzCRReady kCRReady;
    mtDzCRWager kCRWager;
    mtDzCRAddWager kCRAddWager;
    mtDzCRLogin kCRLogin;
    mtDzCRLeave kCRLeave;
    mtDzCRVoice kCRVoice;

    mtDzSIReady kSIReady;
    mtDzSIWager kSIWager;
    mtDzSIAddWager kSIAddWager;
    mtDzSIUserAdd kSIUserAdd;
    mtDzSIRemove kSIRemove;
    mtDzSIResult kSIResult;
    mtDzSIVoice kSIVoice;
  };
};
// 720 bytes of union after 8 for the header. A record that outgrows pucRecord makes the build stop
// here, and it would also no longer be cleared in full by {}.
static_assert(sizeof(mtPtclDzDesk_All) == 728);

template <class Wire>
void holdemRequest(Wire& wire, mtPtclDzDesk_All& r) {
  // Built from the command byte, which fields has to have handled before this runs. Each line
  // below pairs a command with the record that holds its body.
  const OnCommand on(wire, r.ucCMDId);
  on(E_CMD_DZ_DESK_WAGER, r.kCIWager);
  on(E_CMD_DZ_DESK_ADDWAGER, r.kCIAddWager);
  on(E_CMD_DZ_DESK_VOICE, r.kCIVoice);
  // These three requests consist of the command byte alone and have no record. Naming them keeps
  // them known as requests.
  on.bare(E_CMD_DZ_DESK_LOGIN, E_CMD_DZ_DESK_READY, E_CMD_DZ_DESK_LEAVE);
}

template <class Wire>
void holdemReply(Wire& wire, mtPtclDzDesk_All& r) {
  // Every command but RESULT has a reply. Login, ready and leave, bare as requests, get a body
  // here.
  const OnCommand on(wire, r.ucCMDId);
  on(E_CMD_DZ_DESK_READY, r.kCRReady);
  on(E_CMD_DZ_DESK_WAGER, r.kCRWager);
  on(E_CMD_DZ_DESK_ADDWAGER, r.kCRAddWager);
  on(E_CMD_DZ_DESK_LOGIN, r.kCRLogin);
  on(E_CMD_DZ_DESK_LEAVE, r.kCRLeave);
  on(E_CMD_DZ_DESK_VOICE, r.kCRVoice);
}

template <class Wire>
void holdemPush(Wire& wire, mtPtclDzDesk_All& r) {
  // All seven commands are covered. LOGIN and LEAVE lead to kSIUserAdd and kSIRemove, whose names
  // don't show the command.
  const OnCommand on(wire, r.ucCMDId);
  on(E_CMD_DZ_DESK_READY, r.kSIReady);
  on(E_CMD_DZ_DESK_WAGER, r.kSIWager);
  on(E_CMD_DZ_DESK_ADDWAGER, r.kSIAddWager);
  on(E_CMD_DZ_DESK_LOGIN, r.kSIUserAdd);
  on(E_CMD_DZ_DESK_LEAVE, r.kSIRemove);
  on(E_CMD_DZ_DESK_RESULT, r.kSIResult);
  on(E_CMD_DZ_DESK_VOICE, r.kSIVoice);
}

template <class Wire>
void fields(Wire& wire, mtPtclDzDesk_All& r) {
  // Has to come first: when a message is read, the three functions below choose their record by
  // this byte.
  wire(r.ucCMDId);
  // The id tells the direction, since the command alone can't: 72 is 0x48, the reply adds 0x8000
  // and the push 0x9000. The ids exclude each other, so at most one of the three runs; under any
  // other id only the command byte travels.
  if (wire.id() == 72) holdemRequest(wire, r);
  if (wire.id() == 0x8048) holdemReply(wire, r);
  if (wire.id() == 0x9048) holdemPush(wire, r);
}
