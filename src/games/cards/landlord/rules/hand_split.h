// Takes a hand apart into groups that play well together. The hard part are the runs: one may be better cut
// in two, shortened where its cards would complete a triple or a bomb, or not played at all.
#pragma once

#include "games/cards/landlord/rules/cards_group.h"

// Every card of the hand is in one group of it. Each list is ascending.
struct MainCardsGroup {
  CardsGroup rocket;  // empty when there is none
  Groups bombs, planes, pairStraights, straights, triples, pairs, singles;

  int groups() const;
};

namespace CardControl {

MainCardsGroup OptimalSplitHandCards(CardsGroup hand);
// How many singles and pairs no triple, plane or bomb can take along.
int countLonelyCards(const MainCardsGroup& split);

}  // namespace CardControl
