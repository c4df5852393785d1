// What a hand of draw poker is, by the server's numbers, and what the lists on the table say that it pays. A ghost
// stands for any card.
#pragma once

#include <span>

#include "net/protocol/races.h"

// The best that can be made of five or six cards. 0: nothing; −1: only the server knows, as there are two ghosts, or a
// card that is no ordinary one.
int sixHandType(std::span<const mtSCCard> cards);
int sixHandPays(int type);  // times the bet
