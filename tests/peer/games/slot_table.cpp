/*
 * Answers a spin with its board, its wins and his new gold. A stake that he can't pay, or that
 * doesn't split evenly over the lines, is refused before anything is drawn. Otherwise a row of
 * odds is chosen first and random boards are tried against it; the board's own result then sets
 * the win, so what he sees and what he is paid agree. Bonus games are played out in the same
 * reply, and his gold changes once, when all wins are known.
 */
#include "tests/peer/games/slot_table.h"

#include <algorithm>
#include <limits>

namespace peer {
namespace {

// What so many of 1000 spins bring: line bets, and whether they open the bonus game.
struct Plan {
  int spins;
  std::uint32_t least, most;
  bool opensBonus;
  bool isMetBy(const SpinResult& result) const {
    return least <= result.multiple && result.multiple <= most && (result.bonus > 0) == opensBonus;
  }
};
// 94 % of all stakes come back. The two rows without an upper bound let every prize come that the rules promise.
constexpr std::uint32_t kAnything = std::numeric_limits<std::uint32_t>::max();
// The spins must add up to 1000: with fewer, drawBoard could run past the last row.
constexpr Plan kPlans[] = {{629, 0, 0, false},         // nothing
                           {265, 4, 12, false},        // 23 % of the stakes
                           {72, 13, 70, false},        // 27 %
                           {4, 71, kAnything, false},  // 8 %
                           {29, 2, 60, true},          // 12 % and, by the bonus game, 20 %
                           {1, 61, kAnything, true}};  // 4 %

}  // namespace

ShuiHuAI::Board SlotTable::drawBoard() {
  constexpr int kTries = 100'000;
  const Plan* plan = kPlans;
  // Each row takes its share of the number: 900 less 629 is 271, less 265 is 6, which is below 72,
  // so the third row applies.
  for (int spin = random_.below(1000); spin >= plan->spins; ++plan) spin -= plan->spins;
  ShuiHuAI::Board board{};
  for (int i = 0; i < kTries; ++i) {
    std::ranges::generate(board, [this] { return static_cast<unsigned>(random_.below(kSlotIcons)); });
    if (plan->isMetBy(ShuiHuAI::calculationResult(board))) break;
  }
  // When no try fits, this is simply the last board drawn, so its result has to be worked out
  // anew.
  return board;
}

void SlotTable::hear(const Message& request) {
  constexpr int kColumns = 5, kRows = 3;
  const std::uint32_t stake = request.as<mtPtclSHZ_invoke>().uiGold;
  mtPtclSHZ_resp reply{.sResult = OK, .ucMoneyNow = static_cast<std::uint32_t>(gold())};
  if (stake == 0 || stake % kSlotLines != 0 || stake > gold()) {
    reply.sResult = stake > gold() ? FAIL_GOLD_NOT_ENOUGH : FAIL_SYSTEM;
    return send(messageOf(reply));
  }
  constexpr std::uint8_t kNotices = 3;
  tellOfOthers(kNotices, random_);
  const std::uint32_t lineBet = stake / kSlotLines;
  const ShuiHuAI::Board board = drawBoard();
  const SpinResult result = ShuiHuAI::calculationResult(board);
  // The board runs down the columns, the reply along the rows: column 1, row 2 is board[5] and
  // goes to pcData[11].
  for (int row = 0; row < kRows; ++row)
    for (int column = 0; column < kColumns; ++column)
      reply.pcData[kColumns * row + column] =
          static_cast<std::uint8_t>(board[static_cast<std::size_t>(kRows * column + row)]);
  reply.ucMoneyLose = stake;
  reply.ucMoneyEarn = result.multiple * lineBet;
  addBonusGames(result.bonus, lineBet, reply);
  std::int64_t won = reply.ucMoneyEarn;
  for (int game = 0; game < reply.usBonusCnt; ++game)
    for (const std::uint32_t amount : reply.kBonus[game].auiBonusWin) won += amount;
  earnGold(won - stake);
  reply.ucMoneyNow = static_cast<std::uint32_t>(gold());
  send(messageOf(reply));
}

// Each game ends on a corner of the ring.
void SlotTable::addBonusGames(int games, std::uint32_t lineBet, mtPtclSHZ_resp& reply) {
  constexpr int kPlaces = 24, kCorners = 6, kIcons = 8, kMostSpins = 16;
  reply.usBonusCnt = static_cast<std::uint16_t>(games);
  for (int game = 0; game < games; ++game) {
    mtSHZBonus& bonus = reply.kBonus[game];
    for (int spin = 0; spin < kMostSpins; ++spin) {
      auto& data = bonus.aucBonusData[bonus.ucBonusNum++];
      // The first spin never ends a game and the sixteenth must, so each has 2 to 16 spins, the
      // ending one included.
      const bool ends = spin == kMostSpins - 1 || (spin > 0 && random_.below(3) == 0);
      do {
        data[0] = static_cast<std::uint8_t>(random_.below(kPlaces));
      } while ((data[0] % kCorners == 0) != ends);
      for (int i = 1; i <= 4; ++i) data[i] = static_cast<std::uint8_t>(1 + random_.below(kIcons));
      // The ending spin is counted but wins nothing: its entry keeps the zero it was initialized
      // with.
      if (ends) break;
      bonus.auiBonusWin[spin] =
          static_cast<std::uint32_t>(ShuiHuAI::calculationBonusResult(data).multiple) * lineBet;
    }
  }
}

}  // namespace peer
