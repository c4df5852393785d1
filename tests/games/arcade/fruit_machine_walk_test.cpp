// The fruit machine by taps: whatever interrupts a round, the player has what the server's book says.
#include <array>
#include <set>

#include "core/random.h"
#include "games/arcade/fruit/fruit_machine_scene.h"
#include "tests/games/arcade/interruptions.h"

namespace {

using State = FruitRound::State;

class FruitMachineWalk : public InterruptedWalk {
 protected:
  FruitMachineWalk() { enter(kDoor, 4); }

  static const FruitRound& round() { return scene<FruitMachineScene>().round(); }
  static bool isThere() { return dynamic_cast<FruitMachineScene*>(SceneMgr::getInstance().getCurView()); }
  // Whoever has lost his connection in mid-round finds himself in the hall, and comes back.
  bool isAtRest() {
    return until(
        [this] {
          if (offers("tips_confirm")) stage.tap("tips_confirm");
          if (offers(kDoor)) {
            EXPECT_TRUE(isBooked()) << "in the hall: " << ownGold() << " of " << gold();
            if (offers(kDoor)) stage.tap(kDoor);
          }
          return isThere() && (offers("Button_bet_start") || offers("Button_bet_get"));
        },
        60);
  }
  const char* anyButton(Random& random) const {
    static constexpr std::array kWon{"Button_guess_left", "Button_guess_right", "Button_guess_small",
                                     "Button_guess_big", "Button_bet_get"};
    static constexpr std::array kBets{"Button_bet_all", "Button_bet_3", "Image_reset", "Image_multiple_2",
                                      "Image_multiple_1"};
    if (round().state == State::won) return kWon[static_cast<std::size_t>(random.below(5))];
    if (round().getWagerTotalNum() > 0 && random.below(3)) return "Button_bet_start";
    return kBets[static_cast<std::size_t>(random.below(5))];
  }
  void expectBookedGold() {
    EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
    EXPECT_TRUE(until([this] { return shownGold() + round().held() == gold(); }, 5))  // once it is counted
        << shownGold() << " and " << round().held() << " of " << gold();
  }
  static std::int64_t shownGold() { return std::stoll(drive::shownText("AtlasLabel_my_gold")); }

  static constexpr const char* kDoor = "EXTEND_SGJ";
};

}  // namespace

TEST_F(FruitMachineWalk, TheBookIsRightWhateverInterruptsAnyStep) {
  Random random{1};
  std::set<State> interrupted;
  for (int press = 0; press < 240; ++press) {
    ASSERT_TRUE(isAtRest()) << press;
    expectBookedGold();
    const char* const button = anyButton(random);
    const auto what = static_cast<Interruption>(press % kInterruptions);
    SCOPED_TRACE("press " + std::to_string(press) + " on " + button + ", interruption " +
                 std::to_string(what));
    if (offers(button)) stage.tap(button);
    for (int i = random.below(press % 3 ? 20 : 500); i > 0; --i) frame();
    if (isThere()) interrupted.insert(round().state);
    interrupt(what);
    if (what == kLostConnection) {  // and once more, before or after the new one has answered
      for (int i = random.below(30); i > 0; --i) frame();
      if (const char* const next = isThere() ? anyButton(random) : kDoor; offers(next)) stage.tap(next);
      for (int i = random.below(20); i > 0; --i) frame();
      interrupt(what);
    }
    if (HasFailure()) return;
  }
  EXPECT_EQ(interrupted.size(), 5U);
}
