/*
 * Decides for a Landlord player: whether he calls or grabs, from the high cards and bombs in his
 * hand plus a little luck, and what he plays, from the first hint that the rules offer.
 */
#include "tests/peer/games/landlord_player.h"

#include <array>

#include "games/cards/landlord/rules/card_types.h"
#include "games/cards/landlord/rules/hints.h"

namespace peer::landlord_player {
namespace {

int strengthOf(const DdzCards& hand) {
  constexpr int kBomb = 5;
  std::array<int, 16> counts{};
  int strength = 0;
  for (const mtDdzCardInfo card : hand) {
    const int value = card.cardValue;
    strength += value == 15 ? 4 : value == 14 ? 3 : value == 13 ? 2 : value == 12 ? 1 : 0;
    // Counts at the fourth card of a value, so once per bomb.
    if (++counts[static_cast<std::size_t>(value)] == 4) strength += kBomb;
  }
  return strength;
}

}  // namespace

bool calls(const DdzCards& hand, Random& random) {
  // With 8 he always calls, with 6 one time in three, with 5 never.
  return strengthOf(hand) + random.below(3) >= 8;
}

bool grabs(const DdzCards& hand, Random& random) {
  return strengthOf(hand) + random.below(3) >= 11;
}

DdzCards play(const DdzCards& hand, const Situation& situation) {
  constexpr int kNearlyOut = 5, kLow = 8;
  const std::vector<DdzCards> hints = hintsFor(hand, situation.standing);
  if (hints.empty()) return {};
  const DdzCards& best = hints.front();
  // Who leads must play something, and a play that empties the hand wins, so neither is held back.
  if (situation.standing.empty() || best.size() == hand.size()) return best;
  const mtEDdzCardType type = mtCardAI::Type(best);
  const bool isStrong = type == kDdzBomb || type == kDdzRocket;
  if (situation.isOfPartner) {
    // He goes over his partner just to get rid of low cards, against a single or a pair, and never
    // with a bomb.
    const bool isHelp = !isStrong && situation.standing.size() <= 2 && best[0].cardValue <= kLow;
    return isHelp ? best : DdzCards();
  }
  // Bombs are saved until an opponent is down to five cards.
  return isStrong && situation.fewestOfOpponents > kNearlyOut ? DdzCards() : best;
}

}  // namespace peer::landlord_player
