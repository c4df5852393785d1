// The window with its GL context, or the offscreen renderer that draws the same pictures without a screen.
#pragma once

#include <string>

#include "engine/geometry.h"

namespace engine::window {

enum class Kind { none, offscreen, screen };

// False when there is no such display; the layer then goes on without drawing. On a small screen the window
// is smaller than asked for, on a very fine one larger.
bool open(const std::string& title, int width, int height, Kind kind = Kind::screen);
void close();  // pictures, fonts and texts stay usable; without a window nothing is drawn
Kind kind();
Size size();  // in pixels, which are the window's points
// Between design space and window points, whose origin is the top left corner. Without a window one of design size
// is meant.
Vec2 points(Vec2 design);
Rect points(const Rect& design);  // whole ones: a page is as sharp as the window
Rect design(const Rect& points);
// Hands on touches, keys, minimising (background) and restoring (foreground); false: the player closed it.
bool pump();
void drawFrame();     // the running scene, and shows it
void waitForFrame();  // until 1/60 s has passed since the last one

// Of the last drawn frame.
bool savePicture(const std::string& pngPath);
std::string pixel(int x, int y);  // "R G B" in decimal, origin top left; for tests
size_t drawCalls();

// As if the system had taken the GL context, with everything on the graphics card; for tests.
void loseContext();

// Runs frames until the end is asked for or the window is closed.
void run();

}  // namespace engine::window
