// The way into the room of a contest, from a hall or out of another room.
#pragma once

// What the main hall opens again when the player comes back from there.
enum ReturnTarget { kReturnToPrix = 3, kReturnToChallenges = 6 };

void enterContest(int roomId, ReturnTarget target);
