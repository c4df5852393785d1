// The sea without the rest of the game: no login and no game server. A shore stands for the halls; from there
// the player dives in again, at any seat.
#pragma once

#include <string>
#include <vector>

#include "tests/peer/web_service.h"

class SeaProgram {
 public:
  // Reads the tables and makes the player. The files and the settings are open.
  SeaProgram();
  static void enter(int ownSeat);  // of the server; at 2 and 3 the sea is seen turned
  static void leave();

  // The pictures and layouts that were not there.
  std::vector<std::string> missing() const;

 private:
  peer::WebService web_;  // the game tells it what is missing
};
