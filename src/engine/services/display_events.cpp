/*
 * Turns SDL events into touches, key presses, typed text, wheel turns and changes between
 * background and foreground; handleWindowEvent picks the handler by event type and ignores the
 * rest. Places of mouse and fingers are converted to design space, which counts from the bottom
 * left, before they are passed on. Two things outlast an event: the numbers of the fingers that
 * are down, and a flag by which a key event has the text that follows it swallowed. The events
 * must therefore be handled in the order in which SDL queued them.
 */
#include "engine/services/display_events.h"

#include <map>
#include <utility>

#include "engine/event.h"
#include "engine/graph/loop.h"
#include "engine/stage.h"
#include "engine/touch.h"

namespace engine {
namespace {

constexpr int kMouse = 0;

// Small numbers for the fingers that are down.
int fingerNumber(SDL_FingerID id, bool lifted) {
  // The mouse is 0, so fingers count from 1 and take the smallest free number: with 1 and 2 down
  // and 1 lifted, the next finger is 1 again.
  static std::map<SDL_FingerID, int> fingers;
  const auto known = fingers.find(id);
  int number = kMouse + 1;
  if (known != fingers.end()) {
    number = known->second;
  } else {
    const auto isTaken = [&] {
      for (const auto& [other, taken] : fingers)
        if (taken == number) return true;
      return false;
    };
    while (isTaken()) ++number;
  }
  // The number is given up only after it was looked up, so a touch ends under the number it began
  // with.
  if (lifted)
    fingers.erase(id);
  else
    fingers[id] = number;
  return number;
}

// A place in the window, as parts of its width and height from the top left.
Vec2 toDesign(float x, float y) {
  // SDL counts y downwards: 0.25 from the top is 0.75 of the design height.
  return {x * kDesign.width, (1 - y) * kDesign.height};
}

Vec2 toDesign(Uint32 windowId, int x, int y) {
  int width = 0, height = 0;
  if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
  // The window may be gone before its event is handled; the origin then stands in for a division
  // by zero.
  if (width <= 0 || height <= 0) return {};
  return toDesign(static_cast<float>(x) / static_cast<float>(width),
                  static_cast<float>(y) / static_cast<float>(height));
}

Key keyOf(SDL_Keycode code) {
  switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Key::enter;
    case SDLK_BACKSPACE:
      return Key::backspace;
    case SDLK_LEFT:
      return Key::left;
    case SDLK_RIGHT:
      return Key::right;
    case SDLK_UP:
      return Key::up;
    case SDLK_DOWN:
      return Key::down;
    case SDLK_TAB:
      return Key::tab;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT:
      return Key::shift;
    case SDLK_HOME:
      return Key::home;
    case SDLK_END:
      return Key::end;
    case SDLK_DELETE:
      return Key::erase;
    default:
      return Key::other;
  }
}

// Known by its letter, and by its place on a keyboard that has no Latin ones.
SDL_Keycode shortcutOf(const SDL_Keysym& pressed) {
  // Below this a letter is taken as the layout gives it, so a French A stays A wherever it lies. A
  // Cyrillic 0x441 on the C key is above it: its place is 2 after A, which gives SDLK_c.
  constexpr SDL_Keycode kFirstGreek = 0x370;
  const bool hasPlace = SDL_SCANCODE_A <= pressed.scancode && pressed.scancode <= SDL_SCANCODE_Z;
  return pressed.sym < kFirstGreek || !hasPlace ? pressed.sym : SDLK_a + (pressed.scancode - SDL_SCANCODE_A);
}

Key withControl(const SDL_Keysym& pressed) {
  switch (shortcutOf(pressed)) {
    case SDLK_a:
      return Key::selectAll;
    case SDLK_c:
      return Key::copy;
    case SDLK_x:
      return Key::cut;
    case SDLK_v:
      return Key::paste;
    default:
      return keyOf(pressed.sym);
  }
}

// The window also types a letter beyond ASCII that belongs to a shortcut. No other text is left out: an input method
// that was called with the control key may keep the release of that key to itself.
bool letterOfShortcutComes = false;

void handleText(const SDL_TextInputEvent& event) {
  // The flag is cleared by whatever text comes, so one key swallows one text at most.
  if (!std::exchange(letterOfShortcutComes, false)) textTyped(event.text);
}

void handleKey(const SDL_KeyboardEvent& event) {
  const SDL_Keysym& pressed = event.keysym;
  const bool hasControl = pressed.mod & KMOD_CTRL;
  const Key key = hasControl ? withControl(pressed) : keyOf(pressed.sym);
  // Set anew by each key event, a release too, so a letter that never came does not cost text
  // typed later. Arrows carry the scancode mask and type nothing.
  letterOfShortcutComes =
      hasControl && event.state == SDL_PRESSED && pressed.sym > 0x7F && !(pressed.sym & SDLK_SCANCODE_MASK);
  // Held down, these two count once, while backspace or an arrow goes on repeating.
  const bool repeats = key != Key::back && key != Key::enter;  // a key held down
  if (event.state == SDL_RELEASED)
    keyReleased(key);
  else if (!event.repeat || repeats)
    keyPressed(key);
}

void handleWheel(const SDL_MouseWheelEvent& event) {
  const Vec2 place = toDesign(event.windowID, event.mouseX, event.mouseY);
  send(kWheelTurned, Wheel{place, {event.preciseX, event.preciseY}});
}

void handleState(const SDL_WindowEvent& event) {
  // Losing the focus alone does not send the stage to the background.
  if (event.event == SDL_WINDOWEVENT_MINIMIZED) stage::enterBackground();
  if (event.event == SDL_WINDOWEVENT_RESTORED) stage::enterForeground();
  // Another window may hear of their end.
  if (event.event == SDL_WINDOWEVENT_FOCUS_LOST) loop::cancelAllTouches();
}

}  // namespace

void handleWindowEvent(const SDL_Event& event) {
  switch (event.type) {
    // startVideo turns off the mouse events SDL makes from touches, else a finger would also count
    // as the mouse.
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT)
        touchBegan(kMouse, toDesign(event.button.windowID, event.button.x, event.button.y));
      break;
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT)
        touchEnded(kMouse, toDesign(event.button.windowID, event.button.x, event.button.y));
      break;
    case SDL_MOUSEMOTION:
      if (event.motion.state & SDL_BUTTON_LMASK)
        touchMoved(kMouse, toDesign(event.motion.windowID, event.motion.x, event.motion.y));
      break;
    case SDL_MOUSEWHEEL:
      handleWheel(event.wheel);
      break;
    case SDL_FINGERDOWN:
      touchBegan(fingerNumber(event.tfinger.fingerId, false), toDesign(event.tfinger.x, event.tfinger.y));
      break;
    case SDL_FINGERMOTION:
      touchMoved(fingerNumber(event.tfinger.fingerId, false), toDesign(event.tfinger.x, event.tfinger.y));
      break;
    case SDL_FINGERUP:
      touchEnded(fingerNumber(event.tfinger.fingerId, true), toDesign(event.tfinger.x, event.tfinger.y));
      break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      handleKey(event.key);
      break;
    case SDL_TEXTINPUT:
      handleText(event.text);
      break;
    case SDL_WINDOWEVENT:
      handleState(event.window);
      break;
    default:
      break;
  }
}

}  // namespace engine
