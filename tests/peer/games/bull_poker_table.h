// The server of bull poker: takes bets, deals five hands, and settles them, round after round.
#pragma once

#include <array>

#include "core/random.h"
#include "games/cards/niuniu/niu_hands.h"
#include "net/protocol/arcade.h"
#include "tests/peer/games/table.h"

namespace peer {

class BullPokerTable : public Table {
 public:
  explicit BullPokerTable(Place place);

  void hear(const Message& request) override;
  void advance(double seconds) override;
  void leave() override;
  std::int64_t stake() const override;  // his bets

 private:
  using Amounts = std::array<std::int32_t, kNiuAreas>;

  bool takesBets() const;
  void enter();
  void bet(const mtPtclNNAddMoney_invoke& request);
  void finishRound();
  void deal();
  void settle(const std::array<int, 5>& types, const std::array<NiuHand, 5>& hands);
  void nameWinners(std::int64_t own);
  void tellMoney();

  Random random_;
  Random crowd_;               // no deal depends on it
  double left_;                // of the round: its last 15 seconds are for bets
  double untilMoney_ = 0;      // the next push of the totals
  Amounts bets_{}, others_{};  // of the player, and of everybody else
  std::array<std::uint8_t, 40> history_{};
  mtPtclNNResult_broadcast last_{};
  bool isSeated_ = false;
};

}  // namespace peer
