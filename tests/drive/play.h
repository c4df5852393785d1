// Plays a script file in the window that is open, or without one, at the pace of a player.
#pragma once

#include <string>

namespace drive {

// Ends the game. Answers what the program shall: 0, 1 when a line could not be done (a picture beside the
// script shows where), 2 without a script.
int play(const std::string& file);

}  // namespace drive
