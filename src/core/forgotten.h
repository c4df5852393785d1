// For whoever adds something to the game and forgets a step of it. Nothing else would tell him: the game goes on
// as if nobody had asked for it.
#pragma once

#include <string>

// One line on the error stream, in release builds too, and only once for each thing. `where`: the file or the
// function that lists it. Neither may hold a text from outside.
void tellForgotten(const std::string& what, const std::string& where);
