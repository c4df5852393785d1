// The server of the dog race: takes bets for a while, draws a pair by what it pays, and gives everybody time to see
// the race.
#pragma once

#include <array>
#include <deque>

#include "core/random.h"
#include "games/arcade/dograce/race_rules.h"
#include "net/protocol/races.h"
#include "tests/peer/games/table.h"

namespace peer {

class DogRaceTable : public Table {
 public:
  explicit DogRaceTable(Place place);

  void hear(const Message& request) override;
  void advance(double seconds) override;
  void playerIsAway() override { isSeated_ = false; }
  void leave() override;
  std::int64_t stake() const override;

 private:
  void login();
  void bet(const mtCmdDRCIBet& request);
  void sendChart();
  void openRound();
  void race();
  int drawPair();
  using Winners = std::array<mtBigWinnerItem, 5>;  // of a race, who has won most comes first
  Winners drawWinners(std::int32_t own = 0);       // the player among them if he has won that much
  mtDRChartItem past(int pair, const mtBigWinnerItem& winner);
  void tellBets() const;
  template <class Record>
  void answer(mteCmdDRId command, const Record& record) const {
    send(requestOf(MessageKey(command).going(MessageKey::kReply), record));
  }

  Random random_;
  std::array<std::int32_t, kDogPairs> own_{}, others_{};
  std::deque<mtDRChartItem> history_;
  double left_ = 0, untilBets_ = 0;
  int races_ = 100;
  bool isSeated_ = false, isRaced_ = false;
};

}  // namespace peer
