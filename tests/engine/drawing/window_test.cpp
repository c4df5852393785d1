// What the window hands on: places in design space, the loss of the focus, minimising and restoring.
#include <gmock/gmock.h>

#include <cstring>
#include <string>

#include "engine/display.h"
#include "engine/services/display_events.h"
#include "engine/stage.h"
#include "engine/touch.h"
#include "tests/engine/stage_test.h"

using namespace engine;
using ::testing::ElementsAre;

// Each test opens an offscreen window of its own size, feeds SDL events to handleWindowEvent by
// hand and looks at what reaches a layer on the stage.
class Windows : public StageTest {
 protected:
  // Runs even when an ASSERT has ended the test early, so the next test finds no window left open.
  ~Windows() override { window::close(); }
};

// Design space here is 1136 by 640 with y growing upwards. The mouse at (100, 40) becomes x = 100
// * 2 = 200 and y = 640 - 40 * 4 = 480. Fingers come as parts of the window, so (0.5, 0.25)
// becomes (568, 480), and y = 1 is the lower edge, 0.
TEST_F(Windows, BringTouchesBackToDesignSpaceAndTellTheBackground) {
  ASSERT_TRUE(window::open("test", 568, 160, window::Kind::offscreen));  // half as wide, a quarter as high
  const auto scene = make<Layer>();
  std::vector<Vec2> places;
  int held = 0;
  // The count after ++ is not zero, so it converts to true and the touch is accepted; the comma
  // lets one expression do both.
  listen(*scene, {.began = [&](const Touch& touch) { return places.push_back(touch.position), ++held; },
                  .moved = [&](const Touch& touch) { places.push_back(touch.position); },
                  .cancelled = [&](const Touch&) { --held; }});
  stage.show(scene);

  SDL_Event event{};
  event.type = SDL_MOUSEBUTTONDOWN;
  event.button.windowID = SDL_GetWindowID(SDL_GL_GetCurrentWindow());
  event.button.button = SDL_BUTTON_LEFT;
  event.button.x = 100;
  event.button.y = 40;
  handleWindowEvent(event);
  // SDL_Event is a union, so what is left of the button would otherwise be read as fields of the
  // finger.
  event = {};
  event.type = SDL_FINGERDOWN;
  event.tfinger.x = 0.5f;
  event.tfinger.y = 0.25f;
  handleWindowEvent(event);
  event.type = SDL_FINGERMOTION;
  event.tfinger.y = 1;
  handleWindowEvent(event);
  EXPECT_THAT(places, ElementsAre(Vec2{200, 480}, Vec2{568, 480}, Vec2{568, 0}));

  EXPECT_EQ(held, 2);
  // The first entry spells out std::pair so that the type of the list can be deduced from it.
  for (const auto& [what, isAway] : {std::pair{SDL_WINDOWEVENT_FOCUS_LOST, false},
                                     {SDL_WINDOWEVENT_MINIMIZED, true},
                                     {SDL_WINDOWEVENT_RESTORED, false}}) {
    event = {};
    event.type = SDL_WINDOWEVENT;
    event.window.event = static_cast<Uint8>(what);
    handleWindowEvent(event);
    // The loss of the focus cancels both touches. The later rounds must not cancel them again, or
    // the count would fall below zero.
    EXPECT_EQ(held, 0);
    EXPECT_EQ(stage::isInBackground(), isAway);
  }
}

TEST_F(Windows, KnowShortcutsByTheirLettersOrOnOtherKeyboardsByTheirPlaces) {
  ASSERT_TRUE(window::open("test", 568, 320, window::Kind::offscreen));
  const auto scene = make<Layer>();
  Key heard = Key::none;
  std::string typed;
  listenKeys(*scene, [&](Key key, bool) { heard = key; });
  hearText(*scene, [&](const std::string& text) { typed += text; });
  stage.show(scene);
  // Sends a key with the left control key held and then, if there is any, the text that the same
  // key produces.
  const auto press = [](SDL_Keycode letter, SDL_Scancode place, const char* text) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.state = SDL_PRESSED;
    event.key.keysym = {.scancode = place, .sym = letter, .mod = KMOD_LCTRL, .unused = 0};
    handleWindowEvent(event);
    if (!*text) return;
    event = {};
    event.type = SDL_TEXTINPUT;
    std::strcpy(event.text.text, text);
    handleWindowEvent(event);
  };
  // Latin letters decide by themselves: A on the place of Q selects all, K on the place of V is no
  // shortcut, and neither is ä on the place of C. Cyrillic and Greek letters go by the place, so
  // 0x43C on V pastes.
  const struct {
    SDL_Keycode letter;
    SDL_Scancode place;
    const char* text;
    Key key;
  } kCases[] = {
      {SDLK_v, SDL_SCANCODE_V, "", Key::paste}, {SDLK_a, SDL_SCANCODE_Q, "", Key::selectAll},
      {SDLK_k, SDL_SCANCODE_V, "", Key::other}, {0xE4, SDL_SCANCODE_C, "ä", Key::other},
      {0x43C, SDL_SCANCODE_V, "М", Key::paste}, {0x447, SDL_SCANCODE_X, "ч", Key::cut},
      {0x3C8, SDL_SCANCODE_C, "ψ", Key::copy},  {0x44F, SDL_SCANCODE_Z, "я", Key::other},
  };
  for (const auto& each : kCases) {
    press(each.letter, each.place, each.text);
    EXPECT_EQ(heard, each.key) << each.letter;
  }
  // Text that came along with the keys above is not typed while control is held.
  EXPECT_EQ(typed, "");
  press(SDLK_SPACE, SDL_SCANCODE_SPACE, "你好");
  EXPECT_EQ(typed, "你好") << "the first word of an input method";
}
