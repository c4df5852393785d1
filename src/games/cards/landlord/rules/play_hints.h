// Suggests plays, the best first: what the hand can spare, without breaking up what belongs together as long
// as there is something else. The table checks each before it goes out:
// they are judged by types of their own here.
#pragma once

#include <vector>

#include "games/cards/landlord/rules/card_list.h"

namespace CardControl {

// At most 20. `last`: the play to beat, empty to lead. `laizi`: the rank whose cards are wild.
std::vector<DdzCards> OutCardPrompt(const DdzCards& hand, const DdzCards& last, int laizi = kNoWildcard);

}  // namespace CardControl
