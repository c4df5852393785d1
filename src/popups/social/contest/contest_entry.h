// The way into another room, from a hall or out of the one that the player is in.
#pragma once

#include <functional>
#include <string>

class BaseView;

// What the main hall opens again when the player comes back from there.
enum ReturnTarget { kReturnToPrix = 3, kReturnToChallenges = 6 };

void enterContest(int roomId, ReturnTarget target);
// Asks first whoever could still draw from the prize pool of the room that he is in.
void askBeforeContest(BaseView& view, std::function<void()> enter);
std::string poolText();  // the advice to draw, for a question that is asked anyway; empty when he can't

// Else its server may keep his seat, and lead him back to it. False: he is in none.
bool leaveRoom();
