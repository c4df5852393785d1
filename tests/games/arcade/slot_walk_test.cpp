// The slot machine by taps: whatever interrupts a spin, the player has what the server's book says.
#include <set>
#include <utility>

#include "core/random.h"
#include "games/arcade/slot/shui_hu_bonus_scene.h"
#include "games/arcade/slot/shui_hu_main_scene.h"
#include "tests/games/arcade/interruptions.h"

namespace {

using GameState = SlotRound::GameState;

class SlotWalk : public InterruptedWalk {
 protected:
  SlotWalk() { enter(kDoor, 4); }

  template <class View>
  static bool isIn() {
    return dynamic_cast<View*>(SceneMgr::getInstance().getCurView());
  }
  static const SlotRound& round() { return scene<ShuiHuMainScene>().round(); }
  // Whoever has lost his connection in mid-spin finds himself in the hall, and comes back.
  bool isAtRest() {
    return until(
        [this] {
          if (offers("tips_confirm")) stage.tap("tips_confirm");
          if (offers(kDoor)) {
            EXPECT_TRUE(isBooked()) << "in the hall: " << ownGold() << " of " << gold();
            stage.tap(kDoor);
          }
          return isIn<ShuiHuMainScene>() && offers("BTN_COMMON");
        },
        600);
  }
  void expectBookedGold() {
    EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
    if (round().state == GameState::score) return;  // is being counted
    EXPECT_EQ(std::stoll(drive::shownText("GOLD_NUM_ATALS")) + round().held(), gold());
  }

  static constexpr const char* kDoor = "EXTEND_SHZ";
};

}  // namespace

TEST_F(SlotWalk, TheBookIsRightWhateverInterruptsAnyStep) {
  Random random{1};
  std::set<std::pair<GameState, int>> seen;
  for (int press = 0; press < 200; ++press) {
    ASSERT_TRUE(isAtRest()) << press;
    expectBookedGold();
    const auto what = static_cast<Interruption>(press % kInterruptions);
    SCOPED_TRACE("press " + std::to_string(press) + " in state " + getStateName(round().state) +
                 ", interruption " + std::to_string(what));
    stage.tap("BTN_COMMON");
    for (int i = random.below(press % 3 ? 20 : 700); i > 0; --i) frame();
    if (isIn<ShuiHuMainScene>()) seen.insert({round().state, what});
    interrupt(what);
    if (what == kLostConnection) {  // and once more, before or after the new one has answered
      for (int i = random.below(30); i > 0; --i) frame();
      if (isIn<ShuiHuMainScene>() && offers("BTN_COMMON")) stage.tap("BTN_COMMON");
      for (int i = random.below(20); i > 0; --i) frame();
      interrupt(what);
    }
    if (HasFailure()) return;
  }
  std::set<GameState> states;
  for (const auto& [state, what] : seen) states.insert(state);
  EXPECT_GE(states.size(), 6U);
}
