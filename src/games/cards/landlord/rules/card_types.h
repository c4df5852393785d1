// What a group of cards is worth at the Landlord table, and which play beats another. Only values count: a
// wildcard is the rank that it bears.
#pragma once

#include "games/cards/landlord/rules/card_list.h"

enum mtEDdzCardType : int {
  kDdzIllegal = -2,
  kDdzNothing = 0,
  kDdzSingle = 1,
  kDdzPair = 2,
  kDdzRocket = 3,
  kDdzBomb = 4,
  kDdzTriple = 5,
  kDdzTripleOne = 6,
  kDdzTriplePair = 7,
  kDdzStraight = 8,
  kDdzPairStraight = 9,
  kDdzPlane = 10,
  kDdzPlaneSingles = 11,  // one for each triple
  kDdzFourTwo = 12,
  kDdzPlanePairs = 13,
  kDdzFourPairs = 14,
};

namespace mtCardAI {

mtEDdzCardType Type(const DdzCards& cards);
bool Compare(const DdzCards& play, const DdzCards& last);  // whether it beats the last play
// Between bombs of four: only of wildcards beats without any, that beats mixed ones; then the value decides.
bool BombCmp(const DdzCards& play, const DdzCards& last);
// Its main part first, then what goes along with it. False for what is no legal play.
bool SortMain(DdzCards& play);

// The steps of the above. They take sorted cards and answer an empty list when there is no such group.
// `above`: only groups whose lowest card is higher.
DdzCards findCardStraight(const DdzCards& cards, int above = 0);
DdzCards findMainType(mtEDdzCardType type, const DdzCards& play);
DdzCards findMainUntype(mtEDdzCardType type, const DdzCards& pool, int above = 0);
// Completes a main part to a play of `count` cards (0: of any length) with the lowest others of the pool.
// False when they don't suffice.
bool findCardSecond(mtEDdzCardType type, int count, DdzCards& main, const DdzCards& pool);

}  // namespace mtCardAI
