// The game as a desktop program: its folders, its options, its beginning and its end.
#pragma once

#include <string>

#include "engine/display.h"

namespace desktop {

struct Options {
  std::string pack = "pack";  // the packaged resources
  std::string data;           // where the game writes; else FISHING_DATA, else the user's own data folder
  std::string script;         // for the program that plays the game from a script
  engine::window::Kind window = engine::window::Kind::screen;
};

// False, with a line on the error stream, for an option that the program doesn't know.
bool read(int count, char** arguments, Options& options);

// Opens the window and the first scene. Without a display the game draws offscreen.
bool begin(const Options& options);
// Starts the program anew when the game has asked for it; without arguments never.
void end(char** arguments = nullptr);

}  // namespace desktop
