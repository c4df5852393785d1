#include "games/cards/landlord/rules/hints.h"

#include "games/cards/landlord/rules/legal_plays.h"
#include "games/cards/landlord/rules/play_hints.h"

std::vector<DdzCards> hintsFor(const DdzCards& hand, const DdzCards& last, int laizi) {
  std::vector<DdzCards> hints = CardControl::OutCardPrompt(hand, last, laizi);
  // Wildcards among them bear their own rank: whether there is a reading that beats the last play.
  const auto isPlayable = [&](const DdzCards& hint) {
    const auto plays = last.empty() ? mtCardAI::First(hint, laizi) : mtCardAI::Follow(hint, last, laizi);
    return std::ranges::any_of(plays, [&](const DdzCards& play) { return play.size() == hint.size(); });
  };
  std::erase_if(hints, [&](const DdzCards& hint) { return !isPlayable(hint); });
  if (!hints.empty()) return hints;
  return last.empty() ? mtCardAI::First(hand, laizi) : mtCardAI::Follow(hand, last, laizi);
}
