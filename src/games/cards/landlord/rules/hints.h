// What a player is offered when he asks for a hint: only what the table lets him play.
#pragma once

#include <vector>

#include "games/cards/landlord/rules/card_list.h"

// The best first; none when there is no play. `last`: the play to beat, empty to lead.
std::vector<DdzCards> hintsFor(const DdzCards& hand, const DdzCards& last, int laizi = kNoWildcard);
