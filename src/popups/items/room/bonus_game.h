// What the games that a fishing room grants have in common.
#pragma once

#include <functional>

class BaseView;

// The player's last choice, in games that he leaves only by playing on. After a restore of the room a game
// whose choice was refused or is not answered has no way on: it goes, and the server says what is left.
enum class Choice { answered, sent, refused };
// An answer that never comes doesn't hold the player for ever either. For each choice that goes out.
void limitWaiting(BaseView& game, std::function<bool()> isWaiting, std::function<void()> leave);

// Who is refused again and again would never get out: then the room asks what is left of the game.
void tellRefusal(BaseView& game, int result, int timesInARow);

// Tells a win that is booked already: big over the sea, and a little later the player's counter has it.
// `fishId` names the game.
void tellWin(int fishId, int gold, int cannonLevel);
