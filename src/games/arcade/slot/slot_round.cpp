/*
 * Turns the server's answer into a board, its result and the gold held back, and moves the round
 * from getdata to running, or to end when the spin can't be shown.
 */
#include "games/arcade/slot/slot_round.h"

#include <algorithm>
#include <iterator>

const char* getStateName(SlotRound::GameState state) {
  constexpr const char* kNames[] = {"none",  "ready", "getdata", "running", "calculate",
                                    "bonus", "win",   "score",   "end"};
  const auto index = static_cast<std::size_t>(state);
  return index < std::size(kNames) ? kNames[index] : "";
}

// The icons come row by row.
SlotRound::Reply SlotRound::take(const mtPtclSHZ_resp& spin) {
  constexpr int kColumns = 5, kRows = 3;
  // A late or repeated answer changes nothing, because the first one has already moved the state
  // on.
  if (state != GameState::getdata) return Reply::ignored;
  if (spin.sResult != OK) {
    finish();
    return Reply::refused;
  }
  reply = spin;
  if (std::ranges::any_of(spin.pcData, [](int icon) { return icon >= kSlotIcons; })) {
    finish();
    return Reply::unknown;
  }
  // The board is kept column by column, so pcData[4], the top of the last column, goes to
  // board[12].
  for (int column = 0; column < kColumns; ++column)
    for (int row = 0; row < kRows; ++row)
      board[static_cast<std::size_t>(kRows * column + row)] = spin.pcData[kColumns * row + column];
  result = ShuiHuAI::calculationResult(board);
  held_ = spin.ucMoneyEarn;
  for (int game = 0; game < spin.usBonusCnt; ++game)
    for (int i = 0; i < spin.kBonus[game].ucBonusNum; ++i) held_ += spin.kBonus[game].auiBonusWin[i];
  state = GameState::running;
  return Reply::spins;
}

void SlotRound::finish() {
  result = {};
  held_ = 0;
  state = GameState::end;
}
