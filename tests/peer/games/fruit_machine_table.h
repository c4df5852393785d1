// The server of the fruit machine: where the light stops, what luck brings, and the number that is guessed.
#pragma once

#include "core/random.h"
#include "games/arcade/fruit/fruit_rules.h"
#include "net/protocol/arcade.h"
#include "tests/peer/games/table.h"

namespace peer {

class FruitMachineTable : public Table {
 public:
  explicit FruitMachineTable(Place place) : Table(std::move(place)), random_(seed()) {}

  void hear(const Message& request) override;
  void advance(double) override {}

 private:
  void play(const mtPtclFruitMachine_invoke& request);
  void guess(const mtPtclGuessNum_invoke& request);
  FruitLuck drawLuck();
  int drawPlace();

  Random random_;
  std::int64_t lastWin_ = 0;  // what can be staked again
};

}  // namespace peer
