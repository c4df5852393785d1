// Nothing may break, and afterwards the game can be played.
#include "tests/hall/storm.h"

TEST_F(Storm, LeavesAGameThatCanBePlayed) {
  for (int rounds = setting("STORM_ROUNDS", 2000); rounds > 0; --rounds) round();
  game.world.iosReview = 0;
  launch();
  play("tap quick_login\nexpect Image_quick_start");
}
