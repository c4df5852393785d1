// One round of hold'em as the table knows it: who sits where, what he has wagered, and who still has to
// decide. The server deals and judges. Seats are those of the screen:
// 2 is the player's, 5 stands for the banker.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "net/protocol/holdem.h"

enum GameState : int {
  GAME_STATE_LOADING = 0,
  GAME_STATE_READY = 1,
  GAME_STATE_WAGER = 2,
  GAME_STATE_DEALCARD = 3,
  GAME_STATE_ADDWAGER_1 = 4,
  GAME_STATE_ADDWAGER_2 = 5,
  GAME_STATE_ADDWAGER_3 = 6,
  GAME_STATE_RESULT = 7,
  GAME_STATE_LEAVE = 8,
};

constexpr bool isAddWagerState(GameState state) {
  return GAME_STATE_ADDWAGER_1 <= state && state <= GAME_STATE_ADDWAGER_3;
}

struct DezhouSeat {
  bool exists = false;
  bool isAudience = true;  // looks on in this round
  bool hasToDecide = false;
  std::string name;
  int userId = 0;
  std::int64_t gold = 0;
  std::uint32_t wager = 0;
  std::uint32_t multiple = 0;  // the wager has been raised by so much

  void take(const DezhouUserInfo& info);
  bool plays() const { return exists && !isAudience; }
};

// For the player who wants to know how his round has ended.
struct HoldemSummary {
  std::int64_t bet = 0, handsel = 0, total = 0;
  int ownType = -1, bankerType = -1;
  bool hasFolded = false;  // the better hand brings him nothing
  CardInfo ownBest[5]{}, bankerBest[5]{};
};

class HoldemRound {
 public:
  static constexpr int kSeats = 5, kOwn = 2, kBanker = 5;

  GameState state = GAME_STATE_LOADING;
  std::array<DezhouSeat, kSeats> seats;
  CardInfo baseCards[5]{}, ownCards[2]{};
  HoldemSummary summary;
  bool hasPlayed = false;  // in the round that has just ended

  int cvtSeatIdSer2Cli(int seat) const;  // kBanker for one that there isn't
  int cvtSeatIdCli2Ser(int seat) const;
  DezhouSeat& own() { return seats[kOwn]; }
  const DezhouSeat& own() const { return seats[kOwn]; }

  // False: the player isn't at this table.
  bool setUserSeatInfo(const DezhouUserInfo (&users)[kSeats], int userId);
  void forgetRound();  // wagers and looks; who sits there stays
  void takeResult(const mtDzSIResult& result);

  bool showsClock(int seat) const;  // he still has to decide
  bool mayAdd() const;              // the player, now that more cards lie open
  bool everyoneLooksOn() const;
  int players() const;

 private:
  int ownServerSeat_ = 0;
};

// The chips that the player is offered, smallest first. A wager may cost six times its value.
struct WagerChoice {
  std::array<int, 5> chips;  // indexes of kWagerChips
  int affordable;            // so many of them
  bool operator==(const WagerChoice&) const = default;
};
inline constexpr std::array<std::uint32_t, 9> kWagerChips{1000,  2000,   5000,   10000, 20000,
                                                          50000, 100000, 200000, 500000};
WagerChoice wagerChoice(std::int64_t gold);
int chipIndexOf(std::uint32_t amount);  // 0 for an amount that no chip has

constexpr bool isCard(const CardInfo& card) {
  return 1 <= card.ucType && card.ucType <= 4 && 2 <= card.ucValue && card.ucValue <= 14;
}
constexpr bool isSame(const CardInfo& a, const CardInfo& b) {
  return a.ucType == b.ucType && a.ucValue == b.ucValue;
}
const char* getCardTypeString(int type);  // the key of its name; empty for an unknown one
