// Plays the game from a script of taps (script.h), in its window or without one, at the pace of a player.
#include "app/desktop_program.h"
#include "tests/drive/play.h"

int main(int count, char** arguments) {
  desktop::Options options;
  if (!desktop::read(count, arguments, options)) return 2;
  if (!desktop::begin(options)) return 1;
  const int result = drive::play(options.script);
  desktop::end();
  return result;
}
