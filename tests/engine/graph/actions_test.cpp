/*
 * Runs actions on a node in a shown scene and compares its state, or a log written by callbacks,
 * after a counted number of frames. Sixty frames make a second, so an action of 0.1 seconds is
 * over after six. Tests that need a finer cut hand their own length to stage::step. The fixture
 * holds the tree and the log, and the actions add to that log through write.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "engine/action.h"
#include "engine/node.h"
#include "engine/stage.h"
#include "tests/engine/stage_test.h"

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

class Actions : public StageTest {
 protected:
  // The first step after a scene is shown counts as one ordinary frame, however long it is.
  // Spending it here lets a test's own step, such as 0.075 seconds, count in full.
  Actions() {
    root->add(node);
    stage.show(root);
    stage.frames(1);
  }
  // Gives an action that takes no time and appends the text when its turn comes. It keeps a copy
  // of the text but a bare pointer to the fixture.
  Action write(const std::string& text) {
    return act::call([this, text] { log.push_back(text); });
  }
  const std::shared_ptr<Node> root = std::make_shared<Node>(), node = std::make_shared<Node>();
  std::vector<std::string> log;
};

// The comparisons are exact, so the last step has to set the target itself and not a sum of small
// steps. The cases share one node and build on each other: rotateBy starts at the 725 degrees left
// by rotateTo and ends at 1085. Lengths below zero or not a number still reach the target within
// the six frames.
TEST_F(Actions, EndExactlyOnTheirTarget) {
  const Vec2 place{0.1f, 33.3f};
  const std::vector<std::tuple<const char*, Action, std::function<bool()>>> cases = {
      {"moveTo", act::moveTo(0.1, place), [&] { return node->position() == place; }},
      {"curveTo", act::curveTo(0.1, {5, 5}, {9, 9}, place), [&] { return node->position() == place; }},
      {"jumpTo", act::jumpTo(0.1, place, 50, 3), [&] { return node->position() == place; }},
      {"scaleTo", act::scaleTo(0.1, 0.3f, -0.7f),
       [&] { return node->scaleX() == 0.3f && node->scaleY() == -0.7f; }},
      {"rotateTo", act::rotateTo(0.1, 725), [&] { return node->rotation() == 725; }},
      {"rotateBy", act::rotateBy(0.1, 360), [&] { return node->rotation() == 1085; }},
      {"fadeTo", act::fadeTo(0.1, 77), [&] { return node->opacity() == 77; }},
      {"tintTo", act::tintTo(0.1, {1, 2, 3}), [&] { return node->color() == Color{1, 2, 3}; }},
      {"blink", act::blink(0.1, 3), [&] { return node->isVisible(); }},
      {"backOut", act::backOut(act::moveTo(0.1, {7, 7})), [&] { return node->position() == Vec2{7, 7}; }},
      {"elasticInOut", act::elasticInOut(act::scaleTo(0.1, 0.1f)), [&] { return node->scaleX() == 0.1f; }},
      {"negative length", act::moveTo(-5, place), [&] { return node->position() == place; }},
      {"not a number", act::fadeTo(std::nan(""), 5), [&] { return node->opacity() == 5; }},
  };
  for (const auto& [name, action, isThere] : cases) {
    SCOPED_TRACE(name);
    node->run(action);
    stage.frames(6);
    EXPECT_TRUE(isThere());
    // An action that is over has to leave the node as well, or it would run on into the next case.
    EXPECT_FALSE(node->hasActions());
  }
}

// The first move uses 0.05 of the 0.075 seconds and ends at 10. Placing, waiting for 0 and the
// empty action use none, so 0.025 remain for the second move, half its length: 100 + 60 / 2 = 130.
// Had it read its start when the sequence was started, it would not count from 100.
TEST_F(Actions, ASequenceHandsOnTheTimeLeftOverAndReadsEachStartWhenItBegins) {
  node->run(act::sequence({act::moveBy(0.05, {10, 0}),
                           act::place({100, 0}),
                           act::wait(0),
                           {},
                           act::moveBy(0.05, {60, 0}),
                           write("done")}));
  stage::step(0.075);  // over the first, half through the second
  EXPECT_THAT(node->position().x, ::testing::FloatNear(130, 0.01f));
  EXPECT_THAT(log, IsEmpty());
  stage::step(0.025);
  EXPECT_EQ(node->position().x, 160);
  EXPECT_THAT(log, ElementsAre("done"));
}

// The longest part takes 0.3 seconds, which is 18 frames. The fade is over after six and the
// callback at once, yet what follows the group waits for the eighteenth.
TEST_F(Actions, TogetherLastsAsLongAsItsLongestPart) {
  node->run(act::sequence(
      {act::together({act::fadeOut(0.1), act::moveBy(0.3, {3, 0}), write("at once")}), write("after")}));
  stage.frames(17);
  EXPECT_THAT(log, ElementsAre("at once"));
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("at once", "after"));
}

// A round that takes no time would otherwise repeat without end inside one frame. So each frame
// makes one round, and the action after a finished repetition still runs in the frame of the last
// round. A count of 0 skips the action.
TEST_F(Actions, ARepetitionWithoutTimeMakesOneRoundAFrame) {
  node->run(act::forever(act::sequence({write("for ever"), act::repeat({}, 1)})), 1);
  node->run(
      act::sequence({act::repeat(write("three times"), 3), act::repeat(write("never"), 0), write("after")}),
      2);
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("for ever", "three times"));
  // The number given to run is the one by which a single action is found and stopped; the action
  // under 2 goes on.
  node->stopAction(1);
  EXPECT_FALSE(node->hasAction(1));
  log.clear();
  stage.frames(2);
  EXPECT_THAT(log, ElementsAre("three times", "three times", "after"));
}

// A frame holds about 4.17 rounds of 0.004 seconds. If the rest were dropped at the end of each
// frame, 240 frames would give 4 * 240 = 960 rounds instead of 1000.
TEST_F(Actions, ShortRoundsRunSeveralTimesAFrameAtTheExactRate) {
  int rounds = 0;
  node->run(act::forever(act::sequence({act::wait(0.004), act::call([&] { ++rounds; })})));
  stage.seconds(4);
  EXPECT_EQ(rounds, 1000);
}

// The callback stops the very sequence that is calling it. Neither its next part nor another round
// may follow, and the move started after it is stopped before it has shifted the node. The child's
// actions are not touched.
TEST_F(Actions, ACallbackMayStopEverythingAndStartAnew) {
  const auto child = std::make_shared<Node>();
  node->add(child);
  child->run(act::sequence({act::wait(0.04), write("child goes on")}));
  node->run(act::repeat(act::sequence({act::call([&] {
                                         node->stopActions();
                                         node->run(write("new"));
                                         // Logged after run, yet it comes before "new" in the
                                         // list: run does not carry out an action on the spot.
                                         log.push_back("stopped");
                                       }),
                                       write("never")}),
                        5));
  node->run(act::sequence({act::moveBy(1, {60, 0}), write("never")}));
  stage.frames(5);
  EXPECT_THAT(log, ElementsAre("stopped", "new", "child goes on"));
  EXPECT_EQ(node->position(), Vec2());
}

// Both moves set the position in the same frame and the later one has the last word. An Action
// holds no progress of its own, so one description can run again, even on two nodes at once.
TEST_F(Actions, TheOneStartedLastWritesLastAndADescriptionCanRunAgain) {
  const Action move = act::moveTo(0.1, {10, 0});
  node->run(move);
  node->run(act::moveTo(0.1, {20, 0}));
  stage.frames(6);
  EXPECT_EQ(node->position().x, 20);
  node->run(move);
  root->run(move);
  stage.frames(6);
  EXPECT_EQ(node->position().x, 10);
  EXPECT_EQ(root->position().x, 10);
}

TEST_F(Actions, WaitForTheirNodeAndStopWithItsRemoval) {
  const auto late = std::make_shared<Node>();
  late->setOpacity(10);
  late->run(act::sequence({act::wait(0.1), write("late")}));
  stage.seconds(1);
  root->add(late);
  stage.frames(5);
  EXPECT_THAT(log, IsEmpty());
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("late"));
  late->run(act::sequence({act::removeSelf(), write("never")}));
  stage.frames(1);
  EXPECT_EQ(late->parent(), nullptr);
  root->add(late);
  stage.frames(3);
  EXPECT_THAT(log, ElementsAre("late"));
}

// The function given to custom is called when the action begins and returns the hooks for that
// run. The stop hook runs once, whether the time is up or stopActions cuts the action short.
TEST_F(Actions, ACustomActionEndsOnceInTimeOrEarly) {
  const Action shake = act::custom(0.1, [this](Node&) -> act::Custom {
    return {.update = [this](Node& node, float part) { node.setPosition(part, 0); },
            .stop = [this](Node&) { log.push_back("put back"); }};
  });
  node->run(act::easeIn(shake));
  stage.seconds(1);
  EXPECT_THAT(log, ElementsAre("put back"));
  node->run(act::sequence({act::together({shake, act::wait(1)}), write("never")}));
  stage.frames(2);
  node->stopActions();
  node->run(shake);  // never begun, so nothing to put back
  node->stopActions();
  stage.seconds(1);
  EXPECT_THAT(log, ElementsAre("put back", "put back"));
}

// Halfway, easeIn has covered 0.5 * 0.5 = 0.25 of the way, easeOut 0.75 and sineOut sin(45°) =
// 0.7071. For the sequence the curve bends the time of the whole: a quarter of 0.2 seconds is the
// middle of the first part, so x is 25.
TEST_F(Actions, EasingChangesThePaceOfMotionsGroupsAndSequences) {
  // Returns x after six of the twelve frames, having checked that the motion still ends at 100
  // whatever the easing. The position is put back first, since moveBy counts from where the node
  // stands.
  const auto half = [this](const Action& action) {
    node->setPosition(0, 0);
    node->run(action);
    stage.frames(6);
    const float x = node->position().x;
    stage.frames(6);
    EXPECT_NEAR(node->position().x, 100, 1e-3);
    return x;
  };
  const Action move = act::moveBy(0.2, {100, 0}), part = act::moveBy(0.1, {50, 0});
  EXPECT_NEAR(half(act::easeIn(move)), 25, 0.01);
  EXPECT_NEAR(half(act::easeOut(move)), 75, 0.01);
  EXPECT_NEAR(half(act::easeInOut(move)), 50, 0.01);
  EXPECT_NEAR(half(act::sineOut(move)), 70.71, 0.01);
  // backOut swings past its end before it settles, and the group has to pass this on to its parts.
  EXPECT_GT(half(act::backOut(act::together({move, act::fadeIn(0.1)}))), 100);
  EXPECT_NEAR(half(act::easeIn(act::sequence({part, part}))), 25, 0.01);
}

// The last two numbers are the starting angle and the angle to go. At 90 degrees the card is seen
// edge on and its width in the matrix is 0; the second half goes from 270 to 360, where it is 2
// again. The node's own scale stays untouched throughout.
TEST_F(Actions, ACardTurnsOverInTwoHalves) {
  node->setScale(2);
  node->run(act::sequence({act::turn(0.1, 0, 90), write("other side"), act::turn(0.1, 270, 90)}));
  stage.frames(6);
  EXPECT_NEAR(node->toParent().a, 0, 1e-5);
  stage.frames(6);
  EXPECT_NEAR(node->toParent().a, 2, 1e-5);
  EXPECT_EQ(node->scaleX(), 2);
}
