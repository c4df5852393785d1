// One game of Landlord as the player's device knows it: who sits where, whose turn it is, and where the cards
// are. Players are known by their place on the screen: 0 is the one on this device, 1 the next in turn
// (right), 2 the one before him (left).
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "games/cards/landlord/rules/card_types.h"

enum class DDZGameState : int { newTable = 0, deal = 2, call = 3, play = 4, end = 5 };

// How a game has ended, for the player.
struct LandlordResult {
  bool won = false, wasLandlord = false;
  int springs = 0, bombs = 0, grabs = 0, rockets = 0;
  int multiple = 1;
  std::int32_t goldWon = 0, gold = 0;
  std::array<DdzCards, 3> left;  // what the others still held
};

// A list of the server's. No rank is wild at this table, so its marks for wildcards mean nothing here.
template <std::size_t N>
DdzCards tableCards(const mtDdzCardInfo (&list)[N]) {
  DdzCards cards(list);
  mtCardAI::Change(cards);
  return cards;
}

class LandlordRound {
 public:
  static constexpr int kPlayers = 3, kNobody = -1;

  DDZGameState state = DDZGameState::newTable;
  int turn = kNobody, landlord = kNobody;
  std::array<std::uint8_t, kPlayers> turnLengths{};  // seconds
  std::array<int, kPlayers> counts{};                // cards in each hand
  DdzCards hand, landlordCards;
  std::array<std::uint8_t, 15> unseen{};  // cards of each value that the others hold
  bool hasCardCounter = false;            // bought for this game: he may look at them
  bool isRequestPending = false;

  int getUserIdxFromPosId(int seat) const;  // kNobody for a seat that there isn't
  int seatOf(int position) const { return (own_ + position) % kPlayers; }

  // The server's messages.
  enum class Deal { ignored, notSeated, dealt };
  Deal deal(const mtCmdDDZSICardDeal& deal, int userId);
  bool fixLandlord(const mtCmdDDZSICardGrab& grab);  // false: not now, or not here
  void takeTurnLengths(const std::uint8_t (&bySeat)[kPlayers]);
  bool restore(const mtCmdDDZCRRestore& record, int userId);  // false: the player isn't at this table
  LandlordResult over(const mtCmdDDZSICardOver& record);

  // A play, shown as soon as it is known. Answers its type; nothing is a pass.
  mtEDdzCardType play(int position, const DdzCards& cards);
  // The server's word on what the player has just played. False: it says something else, and the cards are
  // back in the hand.
  bool confirm(const DdzCards& cards);
  mtEDdzCardType ownPlayType() const { return mtCardAI::Type(ownPlay_); }

  // What the player may do.
  bool leads() const { return last_.position == kNobody || last_.position == 0; }
  DdzCards standing() const { return leads() ? DdzCards() : last_.cards; }  // the play to beat
  bool hasAnyonePlayed() const { return last_.position != kNobody; }
  bool hasBegun() const;  // some cards have left the hands
  int lastPlayer() const { return last_.position; }
  DdzCards playOf(const DdzCards& selected) const;  // as it goes out; none when it may not be played
  bool canBeat() const;                             // with anything in the hand
  std::vector<DdzCards> hints() const;

 private:
  struct Play {
    int position = kNobody;
    DdzCards cards;
  };
  bool sitDown(const std::array<int, kPlayers>& userIds, int userId);
  void countUnseen();
  void see(const DdzCards& cards);

  int own_ = 0;     // the player's seat
  Play last_;       // of cards, not a pass
  Play beforeOwn_;  // what the player's last play has covered
  DdzCards ownPlay_;
};

constexpr bool doublesStake(mtEDdzCardType type) {
  return type == kDdzRocket || type == kDdzBomb;
}
