// What hands of draw poker are worth, with a ghost that stands for any card.
#pragma once

#include <span>

#include "net/protocol/races.h"

namespace peer {

int sixHandType(std::span<const mtSCCard> cards);  // of five or six; 0: nothing. The best that can be made
int sixHandPays(int type);                         // times the bet

}  // namespace peer
