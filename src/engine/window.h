// The window with its GL context, or the offscreen renderer that draws the same pictures without a screen.
#pragma once

#include <string>

#include "engine/geometry.h"

namespace engine::window {

enum class Kind { none, offscreen, screen };

// False when there is no such display; the layer then goes on without drawing.
bool open(const std::string& title, int width, int height, Kind kind = Kind::screen);
void close();
Kind kind();
Size size();
bool pump();  // touches, keys, minimising (background) and restoring (foreground); false: the player closed
              // it
void drawFrame();                              // the running scene, and shows it
void waitForFrame();                           // until 1/60 s has passed since the last one
bool savePicture(const std::string& pngPath);  // of the last drawn frame
std::string pixel(int x, int y);  // R, G, B, A of the last drawn frame, origin top left; for tests

// Runs frames until the end is asked for or the window is closed.
void run();

}  // namespace engine::window
