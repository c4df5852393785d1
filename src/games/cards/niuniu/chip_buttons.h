// The five chips that the player can bet with.
#pragma once

#include <functional>

#include "games/cards/niuniu/betting_round.h"
#include "ui/kit/scene_view.h"

class ChipButtons {
 public:
  ChipButtons(SceneView& table, const BettingRound& round) : table_(table), round_(round) {}

  void update();                                // after every change of what the player can pay
  int chipOf(const std::string& widget) const;  // 0: it is none that can be picked now

 private:
  enum BetBtnStatus { BET_BTN_NORMAL = 0, BET_BTN_SELECTED = 1, BET_BTN_DISABLED = 2 };
  BetBtnStatus statusOf(int chip) const;
  void updateBetBtnPanel(engine::Node& button, BetBtnStatus status);

  SceneView& table_;
  const BettingRound& round_;
};
