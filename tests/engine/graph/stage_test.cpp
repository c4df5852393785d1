// Frames, scenes, and nodes that come and go.
#include "engine/stage.h"

#include <gmock/gmock.h>

#include "engine/event.h"
#include "engine/post.h"
#include "engine/timers.h"
#include "engine/touch.h"
#include "tests/engine/graph/probe.h"
#include "tests/engine/stage_test.h"

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

// The log is shared by all probes of a test, so it shows their order across the whole tree. scene
// makes any probe, not just the root of a scene.
class Scenes : public StageTest {
 protected:
  Log log;
  std::shared_ptr<Probe> scene(const std::string& name) { return probe(log, name); }
};

// Actions run in the order they were started, then frame functions from the lowest number up, then
// timers, then what was posted, even if a timer posted it in this very frame. Among equal numbers
// the one registered first goes first, wherever its node stands in the tree.
TEST_F(Scenes, AFrameRunsItsPartsInOrder) {
  const auto root = scene("hall");
  stage.show(root);
  root->run(act::forever(act::call([&] { log.push_back("first action"); })));
  root->run(act::forever(act::call([&] { log.push_back("second action"); })));
  const auto late = std::make_shared<Node>(), early = std::make_shared<Node>();
  root->add(late);
  root->add(early);
  everyFrame(*late, 5, [&](double) { log.push_back("late function"); });
  everyFrame(*root, 5, [&](double) { log.push_back("later function"); });
  everyFrame(*early, -1, [&](double) { log.push_back("early function"); });
  every(*root, "tick", 0, [&](double) {
    log.push_back("timer");
    post([&] { log.push_back("posted"); });
  });
  log.clear();
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("first action", "second action", "early function", "late function",
                               "later function", "timer", "posted"));
}

// The listener starts an action, a timer and a frame function, and the frame that follows the
// press runs none of them. In the next one they come in the usual order of a frame, not in the
// order in which they were started.
TEST_F(Scenes, WhatATouchStartsTakesItsFirstStepInTheNextFrame) {
  const auto root = scene("hall");
  listen(*root, {.began = [&](const Touch&) {
    root->run(act::call([&] { log.push_back("action"); }));
    once(*root, "timer", 0, [&] { log.push_back("timer"); });
    everyFrame(*root, 0, [&](double) { log.push_back("function"); });
    return true;
  }});
  stage.show(root);
  log.clear();
  stage.press({5, 5});
  stage.frames(1);
  EXPECT_THAT(log, IsEmpty());
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("action", "function", "timer"));
}

// A replacement waits until the callbacks are over, so the old scene is still there right after
// the call. Exits go from the leaves to the root; releases go from the root down, as each node
// lets go of its children.
TEST_F(Scenes, TheOldTreeExitsWholeThenIsReleasedThenTheNewOneEnters) {
  auto hall = scene("hall");
  hall->add(scene("window"));
  hall->child("window")->add(scene("button"));
  hall->add(scene("removed before"));
  stage.show(hall);
  hall->child("removed before")->removeSelf();
  // The test gives up its own reference, or the hall could not be released. The weak one still
  // allows the comparison inside the timer.
  const std::weak_ptr<Node> old = std::exchange(hall, nullptr);
  log.clear();

  // The timer belongs to a plain owner outside the tree, so it does not depend on any node.
  struct Holder : Owner {
  } holder;
  once(holder, "leave", 0, [&] {
    stage::replaceScene(scene("room"));
    log.push_back(stage::scene() == old.lock() ? "still in the hall" : "lost");
  });
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("still in the hall", "button exits", "window exits", "hall exits",
                               "removed before released", "hall released", "window released",
                               "button released", "room enters"));
}

// A scene that was asked for and then overtaken is released without ever entering, and not before
// the old scene has exited.
TEST_F(Scenes, TheLastOfTwoReplacementsWinsWhereverTheyAreAskedFor) {
  stage.show(scene("login"));
  log.clear();
  stage::replaceScene(scene("one"));
  stage::replaceScene(scene("two"));
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("login exits", "one released", "login released", "two enters"));

  log.clear();
  // The exit of "two" replaces "next", and the release of "next" in turn replaces "from exit". The
  // request made last of all is the one that enters, still in the same frame.
  static_cast<Probe&>(*stage::scene()).atExit = [&] { stage::replaceScene(scene("from exit")); };
  auto next = scene("next");
  next->atRelease = [&] { stage::replaceScene(scene("from release")); };
  stage::replaceScene(std::move(next));
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("two exits", "two released", "next released", "from exit released",
                               "from release enters"));
}

// The scene asked for in the constructor enters in the first frame. Its enter hook asks for
// another, which has to wait for the second frame, so scenes that keep replacing each other cannot
// hold up a single frame.
TEST_F(Scenes, ASceneAskedForByAnEnterHookOrAConstructorComesAFrameLater) {
  struct Restless : Node {
    explicit Restless(std::shared_ptr<Node> next) { stage::replaceScene(std::move(next)); }
  };
  auto first = scene("first");
  first->atEnter = [&] { stage::replaceScene(scene("second")); };
  const Restless constructed(first);
  stage.frames(1);
  EXPECT_EQ(stage::scene()->name(), "first");
  // Without this the test's own reference would keep the scene from being released.
  first.reset();
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("first enters", "first exits", "first released", "second enters"));
}

// A covered scene exits but is kept, and its timers and actions stand still. The tick is due after
// 30 frames: 20 before the push, the frame of the push itself, and 9 after the return. The frame
// of the pop still belongs to the game.
TEST_F(Scenes, ACoveredSceneRestsAndIsEnteredAgain) {
  const auto hall = scene("hall");
  int ticks = 0, steps = 0, heard = 0;
  hall->atEnter = [&] { subscribe(*hall, "news", [&](const Event&) { ++heard; }); };
  every(*hall, "tick", 0.5, [&](double) { ++ticks; });
  hall->run(act::forever(act::call([&] { ++steps; })));
  stage.show(hall);
  stage.frames(20);
  stage::pushScene(scene("game"));
  stage.frames(100);
  EXPECT_EQ(stage::scene()->name(), "game");
  EXPECT_EQ(ticks, 0);
  EXPECT_EQ(steps, 21);  // the frame of the push included
  // The hall is not running now, so the new child enters together with it later.
  hall->add(scene("added meanwhile"));
  stage::popScene();
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("hall enters", "hall exits", "game enters", "game exits", "game released",
                               "hall enters", "added meanwhile enters"));
  stage.frames(8);
  EXPECT_EQ(ticks, 0);
  stage.frames(1);
  EXPECT_EQ(ticks, 1);
  send("news");
  // The subscription from the first entry no longer counts once the hook has run again.
  EXPECT_EQ(heard, 1);  // though the enter hook subscribed twice
}

// Neither the push nor the pop after the replacement has any effect. The hall is released without
// another exit, because it had already exited when it was covered.
TEST_F(Scenes, AReplacementOutranksAPushAndEmptiesTheStack) {
  stage.show(scene("hall"));
  stage::pushScene(scene("game"));
  stage.frames(1);
  log.clear();
  stage::replaceScene(scene("login"));
  stage::pushScene(scene("never"));
  stage::popScene();
  stage.frames(1);
  EXPECT_THAT(log,
              ElementsAre("game exits", "never released", "game released", "hall released", "login enters"));
}

// Push and pop within one frame cancel out: the game is released without entering and the hall
// does not notice. With nothing left below, a pop ends the loop instead.
TEST_F(Scenes, APushTakenBackChangesNothingAndPoppingTheLastSceneEndsTheLoop) {
  stage.show(scene("hall"));
  log.clear();
  stage::pushScene(scene("game"));
  stage::popScene();
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("game released"));
  EXPECT_FALSE(stage::hasEnded());
  stage::popScene();
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("game released", "hall exits", "hall released"));
  EXPECT_TRUE(stage::hasEnded());
}

// Ending wins over a replacement asked for in the same callback. The hall exits but is not
// released, as the test still holds it. Later calls to the stage, and to nodes that outlived it,
// must change nothing.
TEST_F(Scenes, AfterTheEndNothingDoesHarm) {
  const auto hall = scene("hall");
  hall->add(scene("child"));
  stage.show(hall);
  once(*hall, "quit", 0, [&] {
    stage::end();
    stage::replaceScene(scene("never entered"));
  });
  log.clear();
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("never entered released", "child exits", "hall exits"));
  stage::end();
  stage::replaceScene(scene("late"));
  stage::enterBackground();
  hall->run(act::removeSelf());
  hall->removeChildren();
  stage.frames(1);
  EXPECT_EQ(stage::scene(), nullptr);
}

// The second child is removed before its turn and so does not enter at all, while the one added
// during the walk enters exactly once. In the same way a node that removes itself while it is
// being removed exits once.
TEST_F(Scenes, HooksMayAddAndRemoveAndRunOnceForEachComingAndGoing) {
  const auto root = scene("root");
  const auto first = scene("first"), second = scene("second"), inner = scene("inner");
  root->add(first);
  root->add(second);
  second->add(inner);
  first->atEnter = [&] {
    second->removeSelf();  // before its own turn
    root->add(scene("new"));
  };
  first->atExit = [&] {
    first->removeSelf();
    if (Node* added = root->child("new")) added->removeSelf();
  };
  stage.show(root);
  EXPECT_THAT(log, ElementsAre("root enters", "first enters", "new enters"));
  log.clear();
  root->removeChild(*first);
  EXPECT_THAT(log, ElementsAre("first exits", "new exits"));
  EXPECT_THAT(root->children(), IsEmpty());
  // The removed branch is still whole, so adding it again enters both of its nodes.
  root->add(second);
  EXPECT_THAT(log, ElementsAre("first exits", "new exits", "second enters", "inner enters"));
}

// Each way runs the same callback, which removes the node's parent while the engine is still
// calling into the node. The parent and the button exit at once but are released later, so the
// reference to the button stays good until the callback returns.
TEST_F(Scenes, ANodeMayRemoveItsParentOrSceneInItsOwnCallback) {
  // The action holds the callback twice and the timer of 0.001 seconds is due many times in one
  // frame. Still there must be a single call, since the first one takes the node away.
  const std::vector<std::pair<const char*, std::function<void(Node&, std::function<void()>)>>> ways = {
      {"action", [](Node& node, auto f) { node.run(act::sequence({act::call(f), act::call(f)})); }},
      {"timer", [](Node& node, auto f) { every(node, "t", 0.001, [f](double) { f(); }); }},
      {"frame function", [](Node& node, auto f) { everyFrame(node, 0, [f](double) { f(); }); }},
      {"event", [](Node& node, auto f) { subscribe(node, "go", [f](const Event&) { f(); }); }},
      {"touch", [](Node& node, auto f) { listen(node, {.began = [f](const Touch&) { return f(), true; }}); }},
  };
  for (const auto& [name, start] : ways) {
    SCOPED_TRACE(name);
    const auto root = scene("root");
    root->add(scene("window"));
    root->child("window")->add(scene("button"));
    stage.show(root);
    Node& button = *root->find("window/button");
    int calls = 0;
    // A hundred letters do not fit inside the string object itself, so the text lies on the heap
    // and would be lost if the callback were destroyed while it runs.
    start(button, [&, text = std::string(100, 'x')] {
      ++calls;
      button.parent()->removeSelf();
      EXPECT_EQ(text, std::string(100, 'x'));  // what the callback holds lives until it returns
      EXPECT_FALSE(button.isRunning());
    });
    log.clear();
    // All triggers are fired for each way; those without a listener do nothing.
    stage.press({10, 10});
    send("go");
    stage.release();
    stage.frames(1);
    send("go");
    EXPECT_EQ(calls, 1);
    EXPECT_THAT(log, ElementsAre("button exits", "window exits", "window released", "button released"));
  }
}

// Removal exits a node at once, but its release waits for the frame. The destructor of "one" then
// removes "two", and that of "two" removes "three"; the releasing goes on until nothing is left.
TEST_F(Scenes, DestructorsThatRemoveOthersAreFollowedToTheEndInTheSameFrame) {
  const auto root = scene("root");
  stage.show(root);
  for (const char* name : {"one", "two", "three"}) root->add(scene(name));
  // Looks the child up when the hook runs, as it may be gone by then. Holding the root by
  // reference avoids a circle in which the root's own child would keep it alive.
  const auto removes = [&](const char* name) {
    return [&root = *root, name] {
      if (Node* node = root.child(name)) node->removeSelf();
    };
  };
  static_cast<Probe*>(root->child("one"))->atRelease = removes("two");
  static_cast<Probe*>(root->child("two"))->atRelease = removes("three");
  log.clear();
  root->child("one")->removeSelf();
  EXPECT_THAT(log, ElementsAre("one exits"));
  stage.frames(1);
  EXPECT_THAT(log, ElementsAre("one exits", "one released", "two exits", "two released", "three exits",
                               "three released"));
}

// The action and the timer hold the fish, and the fish holds them: a circle that would keep it
// alive for good. Removal has to drop both for the node to expire, although neither was due before
// nine seconds.
TEST_F(Scenes, ARemovedNodeHeldByItsOwnActionIsReleasedInTheSameFrame) {
  const auto root = scene("root");
  stage.show(root);
  auto fish = scene("fish");
  root->add(fish);
  fish->run(act::sequence({act::wait(9), act::call([fish] {})}));
  once(*fish, "held too", 9, [fish] {});
  std::weak_ptr<Node> watched = fish;
  stage.frames(2);
  fish->removeSelf();
  fish.reset();
  stage.frames(1);
  EXPECT_TRUE(watched.expired());
}

TEST_F(Scenes, TheBackgroundStandsStillAndTheFirstStepAfterwardsIsOrdinary) {
  const auto root = scene("root");
  stage.show(root);
  std::vector<double> steps;
  int comings = 0, goings = 0;
  stage::setLifeCycle({.background = [&] { ++goings; }, .foreground = [&] { ++comings; }});
  everyFrame(*root, 0, [&](double seconds) { steps.push_back(seconds); });
  const auto step = [](double seconds) {
    stage::step(seconds);
    stage::release();
  };
  step(9);  // the first after a replacement
  step(9);
  step(0.1);
  step(0);
  stage::enterBackground();
  // Asked for twice, but the life cycle hook must run once; the same holds for the foreground
  // below.
  stage::enterBackground();
  post([&] { log.push_back("one"); });
  post([&] { log.push_back("two"); });
  log.clear();
  step(1);
  EXPECT_THAT(log, IsEmpty());
  stage::enterForeground();
  stage::enterForeground();
  step(60);
  EXPECT_THAT(log, ElementsAre("one", "two"));
  EXPECT_THAT(steps, ElementsAre(stage::kFrame, stage::kLongestFrame, 0.1, stage::kFrame, stage::kFrame));
  EXPECT_EQ(goings, 1);
  EXPECT_EQ(comings, 1);
}

// Has no fixture, since it needs to call finish itself and read the result. Both nodes are still
// held here, so both are listed by type, with the name in quotes where there is one.
TEST(Stage, ListsNodesThatOutliveTheirScene) {
  engine::testing::Stage stage;
  const auto root = std::make_shared<Node>(), kept = std::make_shared<Node>();
  kept->setName("kept");
  root->add(kept);
  stage.show(root);
  EXPECT_EQ(stage.finish(), "engine::Node, engine::Node \"kept\"");
}
