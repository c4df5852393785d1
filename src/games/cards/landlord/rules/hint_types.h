// How the hints tell plays apart and compare them. They read some groups in more than one way, so their types
// and verdicts are not always those of the table (card_types.h).
#pragma once

#include "games/cards/landlord/rules/cards_group.h"

namespace CardControl {

enum HintType : int {
  kIllegal = -1,
  kNothing = 0,
  kSingle = 1,
  kPair = 2,
  kTriple = 3,
  kTripleOne = 4,
  kTriplePair = 5,
  kStraight = 6,
  kPairStraight = 7,
  kPlane = 8,
  kPlaneSingles = 9,
  kPlanePairs = 10,
  kFourTwo = 11,
  kFourPairs = 12,
  kBomb = 13,
  kRocket = 14,
};

HintType Type(CardsGroup group);
// The cards that decide a comparison; none when it is no play.
CardsGroup MainCards(CardsGroup group);
// The same, read as this type; none when it can't be.
CardsGroup MainCards(CardsGroup group, HintType type);
bool Compare(CardsGroup last,
             CardsGroup play);  // whether the play may lie on the last one, or open when there is none

}  // namespace CardControl
