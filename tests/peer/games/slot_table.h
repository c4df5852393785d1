// The server of the slot machine. It decides first what a spin brings, and then draws boards until one does.
#pragma once

#include "core/random.h"
#include "games/arcade/slot/shui_hu_ai.h"
#include "net/protocol/arcade.h"
#include "tests/peer/games/table.h"

namespace peer {

class SlotTable : public Table {
 public:
  explicit SlotTable(Place place) : Table(std::move(place)), random_(seed()) {}

  void hear(const Message& request) override;
  void advance(double) override {}

 private:
  ShuiHuAI::Board drawBoard();
  void addBonusGames(int games, std::uint32_t lineBet, mtPtclSHZ_resp& reply);

  Random random_;
};

}  // namespace peer
