// What the window hands on: places in design space, the loss of the focus, minimising and restoring.
#include <gmock/gmock.h>

#include "engine/display.h"
#include "engine/services/display_events.h"
#include "engine/stage.h"
#include "engine/touch.h"
#include "tests/engine/stage_test.h"

using namespace engine;
using ::testing::ElementsAre;

class Windows : public StageTest {
 protected:
  ~Windows() override { window::close(); }
};

TEST_F(Windows, BringTouchesBackToDesignSpaceAndTellTheBackground) {
  ASSERT_TRUE(window::open("test", 568, 160, window::Kind::offscreen));  // half as wide, a quarter as high
  const auto scene = make<Layer>();
  std::vector<Vec2> places;
  int held = 0;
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
  for (const auto& [what, isAway] : {std::pair{SDL_WINDOWEVENT_FOCUS_LOST, false},
                                     {SDL_WINDOWEVENT_MINIMIZED, true},
                                     {SDL_WINDOWEVENT_RESTORED, false}}) {
    event = {};
    event.type = SDL_WINDOWEVENT;
    event.window.event = static_cast<Uint8>(what);
    handleWindowEvent(event);
    EXPECT_EQ(held, 0);
    EXPECT_EQ(stage::isInBackground(), isAway);
  }
}
