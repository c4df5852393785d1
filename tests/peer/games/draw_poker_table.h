// The server of draw poker.
#pragma once

#include <array>
#include <deque>
#include <optional>
#include <vector>

#include "core/random.h"
#include "games/arcade/drawpoker/keep_rules.h"
#include "net/protocol/races.h"
#include "tests/peer/games/table.h"

namespace peer {

class DrawPokerTable : public Table {
 public:
  explicit DrawPokerTable(Place place) : Table(std::move(place)), random_(seed()) {}

  void hear(const Message& request) override;
  void advance(double) override {}
  void leave() override;
  std::int64_t stake() const override;  // what he has won so far

  std::optional<SixHand> ownHand() const;  // for tests; none between two rounds

 private:
  enum class Step { betting = 3, keeping = 4, offered = 5, prize = 6 };

  void enter();
  void deal(int bet);
  void change(int keepMask);
  void addSixth(bool buys);
  void guess(const mtCmdSCCICompare& request);
  void restore();
  // Also where a hand without a prize still lies on the table.
  bool isOver() const { return step_ == Step::betting || (step_ == Step::prize && prize_ == 0); }
  std::int64_t handPays() const;
  mtSCCard draw();
  template <class Record>
  void answer(mteCmdSCId command, const Record& record) const {
    send(requestOf(MessageKey(command).going(MessageKey::kReply), record));
  }

  Random random_;
  Step step_ = Step::betting;
  std::vector<mtSCCard> deck_, hand_;
  std::deque<mtSCCard> record_;
  mtSCCard guessed_{};
  int handType_ = 0, bet_ = 0, keepMask_ = 0;
  std::int64_t prize_ = 0;
};

}  // namespace peer
