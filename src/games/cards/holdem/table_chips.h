// The chips on the hold'em table: stakes, raises, and what the banker takes and pays.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <vector>

#include "engine/sprite.h"
#include "games/cards/holdem/table_cards.h"

class TableChips {
 public:
  TableChips(const HoldemRound& round, TablePeople& people, TableCards& cards)
      : round_(round), people_(people), cards_(cards) {}

  // They lie among the cards and go with the deck.
  void forget() { chips_ = {}; }
  void setUserWager(int seat, std::uint32_t amount);
  void setUserAddWager(int seat, int multiple);
  void recoverUserWager(int seat);  // at once, with what has been added
  // `hands`: so many are shown before.
  void dealResultMoneyAction(const mtDzSIResult& result, int hands, std::function<void()> ended);

  static std::string getWagerPicName(std::uint32_t amount);

 private:
  using Chip = std::shared_ptr<engine::Sprite>;
  struct Pile {
    Chip wager, handsel;
    std::vector<Chip> added, won;
  };
  Pile& pile(int seat) { return chips_[static_cast<std::size_t>(seat)]; }
  const DezhouSeat& player(int seat) const { return round_.seats[static_cast<std::size_t>(seat)]; }

  Chip addChip(int seat, std::uint32_t amount, engine::Vec2 at);
  void addWager(int seat, int multiple, bool flies);
  double showBankersLuck(const mtDzSIResult& result, double seconds);
  void playBankerRollMoney(int seat, double seconds);
  void playResultWinWager(int seat, std::int64_t won, double seconds);
  void playerGetMoney(int seat, double seconds);

  const HoldemRound& round_;
  TablePeople& people_;
  TableCards& cards_;
  std::array<Pile, HoldemRound::kSeats> chips_;
};
