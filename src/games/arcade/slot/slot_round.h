// A spin of the slot machine: what it costs, what the board has won, and what of the purse is still held back
// because the player hasn't seen it counted.
#pragma once

#include <array>
#include <cstdint>

#include "games/arcade/slot/shui_hu_ai.h"
#include "net/protocol/arcade.h"

class SlotRound {
 public:
  enum class GameState {
    none = 0,
    ready = 1,
    getdata = 2,
    running = 3,
    calculate = 4,
    bonus = 5,
    win = 6,
    score = 7,
    end = 8,
  };
  enum class Reply { ignored, spins, refused, unknown };

  static constexpr std::array<int, 7> kLineBets{100, 200, 500, 1000, 2000, 5000, 10000};

  GameState state = GameState::ready;
  int lineBet = kLineBets[0];
  SpinResult result;
  ShuiHuAI::Board board{};
  mtPtclSHZ_resp reply{};

  bool maySpin() const { return state == GameState::ready || state == GameState::end; }
  std::uint32_t stake() const { return static_cast<std::uint32_t>(lineBet * kSlotLines); }
  Reply take(const mtPtclSHZ_resp& reply);
  bool hasBonus() const { return result.bonus > 0 && reply.usBonusCnt > 0; }
  void finish();

  // Of the purse: what the lines and the bonus games have won, until it has been counted.
  std::int64_t held() const { return held_; }
  std::int64_t won() const { return hasBonus() ? reply.ucMoneyEarn : held_; }  // before any bonus game

 private:
  std::int64_t held_ = 0;
};

const char* getStateName(SlotRound::GameState state);
