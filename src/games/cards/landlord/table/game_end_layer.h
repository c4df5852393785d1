// The board after a game: what has multiplied the stake, and what the player has won or lost.
#pragma once

#include <functional>
#include <memory>

#include "engine/sprite.h"
#include "games/cards/landlord/table/round.h"

class GameEndLayer : public engine::ColorLayer {
 public:
  // `closed`: by the player, or after some seconds.
  static std::shared_ptr<GameEndLayer> create(const LandlordResult& result, std::function<void()> closed);

 private:
  void addLines(engine::Node& board, const LandlordResult& result);
  void addScore(engine::Node& board, int won);
  void addTitle(engine::Node& board, bool won);
  void cancelGameEndCallback();

  std::function<void()> closed_;
};
