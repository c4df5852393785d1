// From the launch of the program to its first scene. Each step leaves a mark, which tells the web service at
// the next start how far this one has come.
#pragma once

#include "engine/display.h"

namespace start_up {

// Opens the window unless there is one, loads what the first scene needs and switches to the login.
void finishLaunching(engine::window::Kind window = engine::window::Kind::screen);

// Downloaded files hide packaged ones of the same name.
void setSearchPaths();

void enterBackground();
void enterForeground();

}  // namespace start_up
