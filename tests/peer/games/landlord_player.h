// Somebody who knows Landlord: calls by the strength of his hand and plays by the hints.
#pragma once

#include "core/random.h"
#include "games/cards/landlord/rules/card_list.h"

namespace peer::landlord_player {

bool calls(const DdzCards& hand, Random& random);
bool grabs(const DdzCards& hand, Random& random);

struct Situation {
  DdzCards standing;           // the play to beat; empty: he leads
  bool isOfPartner = false;    // who played it
  int fewestOfOpponents = 17;  // cards that an opponent still holds
};
DdzCards play(const DdzCards& hand, const Situation& situation);  // empty: he passes

}  // namespace peer::landlord_player
