#include "engine/display.h"

#include <GLES2/gl2.h>
#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <string_view>
#include <thread>
#include <vector>

#include "engine/drawing/canvas.h"
#include "engine/drawing/fonts.h"
#include "engine/drawing/textures.h"
#include "engine/files.h"
#include "engine/graph/scene_graph.h"
#include "engine/lasting.h"
#include "engine/services/display_events.h"
#include "engine/services/report.h"
#include "engine/stage.h"

namespace engine::window {
namespace {

using Clock = std::chrono::steady_clock;
constexpr auto kFrameTime =
    std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(stage::kFrame));
constexpr auto kRest = std::chrono::milliseconds(50);  // between looks at the events while in the background

struct Window {
  Kind kind = Kind::none;
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  Canvas canvas;
  Clock::time_point due;  // of the next frame
};

Window& all() {
  return lasting<Window>();
}

// Once started the drivers stay, for the next window and because they lose memory when they are unloaded.
bool startVideo(Kind kind) {
  static Kind started = Kind::none;
  if (started != kind) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  started = kind;
  if (kind == Kind::offscreen)
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  else
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_VIDEO_MINIMIZE_ON_FOCUS_LOSS, "0");
  SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");  // an input method shows what is typed so far
  if (!SDL_WasInit(SDL_INIT_VIDEO) && SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  SDL_StopTextInput();  // begun without a window, it would not begin again for the first field
  // Without a display another driver may have taken the place of the screen.
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  return kind == Kind::offscreen || (driver != "offscreen" && driver != "dummy");
}

// Where the window's frame begins, and how large the picture in it is: on a screen of many lines it grows by whole
// factors, on a small one it shrinks in proportion until both have room.
SDL_Rect placeOnScreen(int width, int height) {
  constexpr int kSides = 10, kTitleBar = 40;  // with the lower edge
  constexpr int kLines = 1080;                // of the screens for which most is made
  SDL_Rect free;
  if (SDL_GetDisplayUsableBounds(0, &free) != 0 || free.w <= kSides || free.h <= kTitleBar)
    return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
  free.w -= kSides;
  free.h -= kTitleBar;
  const int factor = std::max(1, (std::min(free.w, free.h) + kLines / 2) / kLines);
  width *= factor;
  height *= factor;
  const float part = std::min({1.0f, static_cast<float>(free.w) / static_cast<float>(width),
                               static_cast<float>(free.h) / static_cast<float>(height)});
  width = static_cast<int>(static_cast<float>(width) * part);
  height = static_cast<int>(static_cast<float>(height) * part);
  return {free.x + (free.w - width) / 2, free.y + (free.h - height) / 2, width, height};
}

void askForContext() {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
}

bool makeContext() {
  all().context = SDL_GL_CreateContext(all().window);
  if (!all().context) return false;
  SDL_GL_SetSwapInterval(1);
  gl::contextMade();
  return true;
}

void dropContext() {
  gl::contextGone();
  if (all().context) SDL_GL_DeleteContext(all().context);
  all().context = nullptr;
}

// The system took the old one, and SDL has made another.
void takeNewContext() {
  all().context = SDL_GL_GetCurrentContext();
  gl::contextMade();
}

void fitToWindow() {
  const Size now = size();
  glViewport(0, 0, static_cast<GLsizei>(now.width), static_cast<GLsizei>(now.height));
  fonts::setSharpness(now.width / kDesign.width, now.height / kDesign.height);
}

// Window points for each of design space.
Vec2 stretch() {
  const Size window = kind() == Kind::none ? kDesign : size();
  return {window.width / kDesign.width, window.height / kDesign.height};
}

void drawScene() {
  Canvas& canvas = all().canvas;
  canvas.begin();
  SceneGraph::draw(canvas);
  canvas.submit();
}

// What was shown on a screen cannot be read any more, so it is drawn once more.
void makeReadable() {
  if (all().kind == Kind::screen) drawScene();
}

std::string encodePng(SDL_Surface* surface) {
  std::string png(static_cast<size_t>(surface->pitch) * static_cast<size_t>(surface->h) * 9 / 8 + 65536,
                  '\0');
  SDL_RWops* target = SDL_RWFromMem(png.data(), static_cast<int>(png.size()));
  const bool isWritten = target && IMG_SavePNG_RW(surface, target, 0) == 0;
  png.resize(isWritten ? static_cast<size_t>(SDL_RWtell(target)) : 0);
  if (target) SDL_RWclose(target);
  return png;
}

}  // namespace

bool open(const std::string& title, int width, int height, Kind kind) {
  close();
  if (kind == Kind::none) return true;
  all().kind = kind;
  if (startVideo(kind)) {
    askForContext();
    const SDL_Rect place =
        kind == Kind::screen ? placeOnScreen(width, height) : SDL_Rect{0, 0, width, height};
    all().window = SDL_CreateWindow(title.c_str(), place.x, place.y, place.w, place.h,
                                    SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (all().window && SDL_GL_LoadLibrary(nullptr) == 0 && makeContext()) {
      fonts::forgetAll();  // measured by rule until now
      fitToWindow();
      return true;
    }
  }
  report(std::string("no window: ") + SDL_GetError());
  close();
  return false;
}

void close() {
  Window& open = all();
  if (open.kind == Kind::none) return;
  fonts::forgetAll();
  dropContext();
  if (open.window) SDL_DestroyWindow(open.window);
  open.window = nullptr;
  open.kind = Kind::none;
}

Kind kind() {
  return all().kind;
}

Size size() {
  int width = 0, height = 0;
  if (all().window) SDL_GL_GetDrawableSize(all().window, &width, &height);
  return {static_cast<float>(width), static_cast<float>(height)};
}

Vec2 points(Vec2 design) {
  const Vec2 scale = stretch();
  return {design.x * scale.x, (kDesign.height - design.y) * scale.y};
}

Rect points(const Rect& design) {
  const Vec2 scale = stretch(), corner = points(Vec2{design.x, design.y + design.height});
  return {std::round(corner.x), std::round(corner.y), std::round(design.width * scale.x),
          std::round(design.height * scale.y)};
}

Rect design(const Rect& points) {
  const Vec2 scale = stretch();
  return {points.x / scale.x, kDesign.height - (points.y + points.height) / scale.y, points.width / scale.x,
          points.height / scale.y};
}

bool pump() {
  bool isOpen = true;
  SDL_Event event;
  while (all().window && SDL_PollEvent(&event)) {
    isOpen = isOpen && event.type != SDL_QUIT;
    if (event.type == SDL_RENDER_DEVICE_RESET) takeNewContext();
    handleWindowEvent(event);
  }
  return isOpen;
}

void drawFrame() {
  if (!gl::context()) return;
  fitToWindow();
  drawScene();
  SDL_GL_SwapWindow(all().window);
  if (all().kind == Kind::offscreen) glFinish();  // no screen holds the driver up: its frames would pile up
}

void waitForFrame() {
  Clock::time_point& due = all().due;
  const Clock::time_point now = Clock::now();
  due = std::max(due + kFrameTime, now - kFrameTime);  // time that was lost is not made up for
  if (due > now) std::this_thread::sleep_until(due);
}

bool savePicture(const std::string& pngPath) {
  if (!gl::context()) return false;
  makeReadable();
  const int width = static_cast<int>(size().width), height = static_cast<int>(size().height);
  const size_t row = static_cast<size_t>(width) * 4;
  std::vector<char> pixels(row * static_cast<size_t>(height));
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  for (int low = 0, high = height - 1; low < high; ++low, --high)  // GL counts from the bottom
    std::swap_ranges(pixels.begin() + low * static_cast<ptrdiff_t>(row),
                     pixels.begin() + (low + 1) * static_cast<ptrdiff_t>(row),
                     pixels.begin() + high * static_cast<ptrdiff_t>(row));
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32,
                                                            static_cast<int>(row), SDL_PIXELFORMAT_RGBA32);
  const std::string png = surface ? encodePng(surface) : "";
  SDL_FreeSurface(surface);
  return !png.empty() && files::write(pngPath, png);
}

std::string pixel(int x, int y) {
  if (!gl::context()) return "";
  makeReadable();
  unsigned char color[4] = {};
  glReadPixels(x, static_cast<int>(size().height) - 1 - y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, color);
  return std::to_string(color[0]) + " " + std::to_string(color[1]) + " " + std::to_string(color[2]);
}

size_t drawCalls() {
  return all().canvas.drawCalls();
}

void loseContext() {
  if (!gl::context()) return;
  dropContext();
  if (!makeContext()) report(std::string("no new GL context: ") + SDL_GetError());
}

void run() {
  Clock::time_point last = Clock::now();
  while (!stage::hasEnded()) {
    if (!pump()) stage::end();
    const Clock::time_point now = Clock::now();
    stage::step(std::chrono::duration<double>(now - last).count());
    last = now;
    const bool isResting = stage::isInBackground();
    if (!isResting) drawFrame();
    stage::release();
    if (isResting)
      std::this_thread::sleep_for(kRest);
    else
      waitForFrame();
  }
}

}  // namespace engine::window
