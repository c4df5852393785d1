// The way into another room, from a hall or out of the one that the player is in.
#pragma once

// What the main hall opens again when the player comes back from there.
enum ReturnTarget { kReturnToPrix = 3, kReturnToChallenges = 6 };

void enterContest(int roomId, ReturnTarget target);

// Else its server may keep his seat, and lead him back to it. False: he is in none.
bool leaveRoom();
