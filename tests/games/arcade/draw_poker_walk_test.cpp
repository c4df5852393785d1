// Draw poker by taps: whatever interrupts a round, the player has what the server's book says.
#include <iterator>
#include <set>
#include <utility>

#include "core/random.h"
#include "engine/stage.h"
#include "games/arcade/drawpoker/happy_six_main_scene.h"
#include "tests/games/arcade/interruptions.h"

namespace {

using Status = SixRound::GameStatus;

class DrawPokerWalk : public InterruptedWalk {
 protected:
  DrawPokerWalk() {
    enter("EXTEND_SC", 4);
    play("expect btnStart");
  }

  const SixRound& round() { return scene<HappySixMainScene>().round(); }
  bool isAtRest() {
    return until([this] { return round().isFree() && offers("btnStart"); }, 20);
  }
  // What a player could do now, by chance.
  const char* anyButton(Random& random) {
    if (round().status == Status::offer && random.below(2)) return "sixth card";
    if (round().status == Status::prize && random.below(3)) return "btnCompare";
    if (round().status == Status::compare && random.below(3))
      return std::array{"btnAdd", "btnMinus", "btnLarge",
                        "btnSmall"}[static_cast<std::size_t>(random.below(4))];
    return "btnStart";
  }
  void expectBookedGold() {
    EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
    EXPECT_EQ(drive::shownText("textMyGoldNum"), std::to_string(round().shownGold()));
    const std::int64_t held = round().status == Status::compare ? round().stake() - round().prize() : 0;
    EXPECT_EQ(round().shownGold() + held, gold());
  }
};

}  // namespace

TEST_F(DrawPokerWalk, TheBookIsRightWhateverInterruptsAnyStep) {
  constexpr std::size_t kAll = 5U * kInterruptions;
  Random random{1};
  std::set<std::pair<Status, Interruption>> seen;
  for (int press = 0; press < 150 || (seen.size() < kAll && press < 600); ++press) {
    ASSERT_TRUE(isAtRest()) << press;
    expectBookedGold();
    const auto what = static_cast<Interruption>(press % kInterruptions);
    seen.insert({round().status, what});
    SCOPED_TRACE("press " + std::to_string(press) + " in status " +
                 std::to_string(static_cast<int>(round().status)) + ", interruption " + std::to_string(what));
    stage.tap(anyButton(random));
    for (int i = random.below(60); i > 0; --i) frame();
    interruptAll(what, random, [&] {
      if (const char* const button = anyButton(random); offers(button)) stage.tap(button);
    });
    if (HasFailure()) return;
  }
  EXPECT_EQ(seen.size(), kAll);
  seconds(1);  // what came last is noticed
  ASSERT_TRUE(isAtRest());
  play("tap btnExit\ntap tips_confirm\nexpect EXTEND_SC");
  seconds(1);
  EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold() << " in the hall";
}

TEST_F(DrawPokerWalk, AnAnswerThatNobodyWaitsForChangesNothing) {
  ASSERT_TRUE(isAtRest());
  stage.tap("btnStart");
  ASSERT_TRUE(until([this] { return round().may(Status::keep); }));
  const auto say = [this](mteCmdSCId command, const auto& record) {
    game.server->pushBytes(peer::packetOf(requestOf(MessageKey(command).going(MessageKey::kReply), record)));
  };
  say(E_CMD_FL_SC_LOGIN, mtCmdSCCRLogin{.sResult = OK, .sBet = 100, .iGold = 5});
  say(E_CMD_FL_SC_RESTORE, mtCmdSCCRRestore{.ucGameState = 3, .sResult = OK, .sBet = 100, .iGold = 5});
  seconds(1);
  EXPECT_TRUE(round().may(Status::keep));
  expectBookedGold();
}
