// Which plays some cards allow. Wildcards are tried as every rank; readings that differ only in what doesn't
// matter count as one.
#pragma once

#include <vector>

#include "games/cards/landlord/rules/card_types.h"

namespace mtCardAI {

// At most ten each. `laizi`: the rank whose cards are wild.
std::vector<DdzCards> Follow(const DdzCards& cards, const DdzCards& last, int laizi = kNoWildcard);
std::vector<DdzCards> First(const DdzCards& cards, int laizi = kNoWildcard);

}  // namespace mtCardAI
