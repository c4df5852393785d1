/*
 * Checks which listeners a touch or a key reaches, in which order, and how a held touch ends. The
 * fixture shows a root node, hangs named nodes of 100 by 100 under it and gives them listeners
 * that write their name and the event to a shared log. Tests then press, move and lift fingers and
 * compare the log. A touch is offered from the topmost node downwards when it begins, and whoever
 * takes it hears the rest of it. The last test covers the helper that finds a widget by name for a
 * tap.
 */
#include "engine/touch.h"

#include <gmock/gmock.h>

#include "engine/node.h"
#include "engine/stage.h"
#include "engine/timers.h"
#include "tests/engine/stage_test.h"

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

class Touches : public StageTest {
 protected:
  Touches() { stage.show(root); }

  // Every node has the same size and, unless a test moves it, the same place, so that they overlap
  // and the order among them decides.
  std::shared_ptr<Node> add(Node& parent, const std::string& name, int z = 0) {
    const auto node = std::make_shared<Node>();
    node->setName(name);
    node->setSize({100, 100});
    parent.add(node, z);
    return node;
  }
  // Began logs the bare name and the other events add a word to it. With takes false the listener
  // is asked but refuses the touch; with swallows false it takes the touch and lets those below be
  // asked too.
  TouchListener listener(const std::string& name, bool takes = true, bool swallows = true) {
    const auto write = [this, name](const char* what) {
      return [this, name, what](const Touch&) { log.push_back(name + what); };
    };
    return {.began = [this, name, takes](const Touch&) { return log.push_back(name), takes; },
            .moved = write(" moved"),
            .ended = write(" ended"),
            .cancelled = write(" cancelled"),
            .swallows = swallows};
  }
  // Returns who was asked when a finger came down at the place. The log is moved out before the
  // touch is cancelled, so the "cancelled" lines of those who took it are dropped, and finger 0 is
  // free for the next call.
  std::vector<std::string> heardAt(Vec2 place) {
    log.clear();
    stage.press(place);
    auto heard = std::exchange(log, {});
    touchCancelled(0);
    log.clear();
    return heard;
  }

  const std::shared_ptr<Node> root = std::make_shared<Node>();
  std::vector<std::string> log;
};

// The child lies over its parent, and a negative z puts "behind" under it, which gives child,
// front, behind, back. The child takes without swallowing and the next two refuse, so the touch
// goes on until back swallows it and the ranked ones are not asked.
TEST_F(Touches, GoFromTheTopmostDownToTheFirstThatTakesAndSwallows) {
  const auto back = add(*root, "back"), front = add(*root, "front", 5), child = add(*front, "child"),
             behind = add(*front, "behind", -1);
  listen(*back, listener("back"));
  listen(*front, listener("front", false));
  listen(*child, listener("child", true, false));
  listenInside(*behind, listener("behind", false));
  struct Holder : Owner {
  } holder;
  // Ranked listeners belong to an owner that is no node. They come after the nodes, the lower rank
  // first, whatever the order in which they were added.
  listenRanked(holder, 2, listener("second"));
  listenRanked(holder, 1, listener("first", false));
  EXPECT_THAT(heardAt({50, 50}), ElementsAre("child", "front", "behind", "back"));
  // The place is outside all the nodes, which matters just to the one added with listenInside.
  EXPECT_THAT(heardAt({500, 50}), ElementsAre("child", "front", "back"));
  back->setVisible(false);
  EXPECT_THAT(heardAt({500, 50}), ElementsAre("child", "front", "first", "second"));
  // Hiding front silences its children as well, though they are themselves still visible.
  front->setVisible(false);
  EXPECT_THAT(heardAt({50, 50}), ElementsAre("first", "second"));
}

TEST_F(Touches, ABlockerHoldsThemBackShownOrNotUntilItIsRemoved) {
  const auto below = add(*root, "below"), window = add(*root, "window"), button = add(*window, "button");
  listen(*below, listener("below"));
  listenInside(*button, listener("button"));
  // The window refuses the touch, yet nothing beneath it is asked. Its own children are above it
  // and go on working.
  blockTouches(*window, listener("window", false));
  EXPECT_THAT(heardAt({50, 50}), ElementsAre("button"));
  EXPECT_THAT(heardAt({500, 50}), ElementsAre("window"));
  EXPECT_TRUE(isBlocked(*below));
  EXPECT_FALSE(isBlocked(*button));
  EXPECT_FALSE(isBlocked(*window));
  // A hidden window still blocks, while neither it nor its button hears anything. Just its removal
  // frees what lies below.
  window->setVisible(false);
  EXPECT_THAT(heardAt({50, 50}), IsEmpty());
  window->removeSelf();
  EXPECT_THAT(heardAt({50, 50}), ElementsAre("below"));
  EXPECT_FALSE(isBlocked(*below));
}

TEST_F(Touches, AnAreaCountsAsItIsShownAndNotWhereAParentClipsIt) {
  struct Window : Node {
    // Cuts off children from local x 50 on, although the button at 10 reaches to 110. So 45 hits
    // it and 55 does not.
    bool showsChildrenAt(Vec2 local) const override { return local.x < 50; }
  };
  const auto window = std::make_shared<Window>();
  root->add(window);
  const auto button = add(*window, "button");
  listenInside(*button, listener("button"));
  button->setPosition(10, 0);
  EXPECT_THAT(heardAt({5, 5}), IsEmpty());
  EXPECT_THAT(heardAt({45, 5}), ElementsAre("button"));
  EXPECT_THAT(heardAt({55, 5}), IsEmpty());
  // Screen places are turned back into local ones: 95 / 2 = 47.5 is still short of the clip at 50,
  // while 95 without the scale would be beyond it.
  root->setScale(2, 1);
  EXPECT_THAT(heardAt({95, 5}), ElementsAre("button"));
  // A scale of 0 cannot be turned back. The button has no area left, so even a press at its very
  // position, 10 * 2 = 20, must miss.
  button->setScale(0);
  EXPECT_THAT(heardAt({20, 0}), IsEmpty());
}

// The node that took a finger keeps it: finger 1 moves onto right and ends far outside, and left
// hears both. Once finger 2 has ended, a further move of it reaches nobody.
TEST_F(Touches, EachFingerIsFollowedByItselfWhereverItGoes) {
  const auto left = add(*root, "left"), right = add(*root, "right");
  right->setPosition(500, 0);
  listenInside(*left, listener("left"));
  listenInside(*right, listener("right"));
  stage.press({10, 10}, 1);
  stage.press({510, 10}, 2);
  touchMoved(1, {510, 10});
  touchEnded(2, {10, 10});
  touchMoved(2, {0, 0});
  touchEnded(1, {900, 600});
  EXPECT_THAT(log, ElementsAre("left", "right", "left moved", "right ended", "left ended"));
}

TEST_F(Touches, AHeldTouchIsCancelledExactlyOnce) {
  // Each way ends the touch that the node is holding. The calls after it, another cancel, a move
  // and a lift, must add nothing to the single "cancelled".
  const std::vector<std::pair<const char*, std::function<void(Node&)>>> ways = {
      {"hidden", [](Node& node) { node.setVisible(false); }},
      {"hidden with its parent", [](Node& node) { node.parent()->setVisible(false); }},
      {"removed", [](Node& node) { node.removeSelf(); }},
      {"removed with its parent", [](Node& node) { node.parent()->removeSelf(); }},
      {"asked for", [](Node& node) { cancelTouches(node); }},
      {"listener ended", [](Node& node) { stopListening(node); }},
      {"background", [](Node&) { stage::enterBackground(); }},
  };
  for (const auto& [name, end] : ways) {
    SCOPED_TRACE(name);
    const auto parent = add(*root, "parent"), node = add(*parent, "node");
    listenInside(*node, listener("node"));
    stage.press({10, 10});
    end(*node);
    cancelTouches(*node);
    touchMoved(0, {20, 20});
    touchEnded(0, {20, 20});
    EXPECT_THAT(log, ElementsAre("node", "node cancelled"));
    // Undoes the background way before the round is cleaned up; after the others it has nothing to
    // undo.
    stage::enterForeground();
    // Some ways have already taken the parent out, so this may be a second removal, which must do
    // no harm.
    parent->removeSelf();
    log.clear();
  }
}

TEST_F(Touches, WhatANodeDoesToItselfIsCancelledAfterItsHandlerOrNotAtAllWhenItRemovedItself) {
  const auto node = add(*root, "node");
  TouchListener hides = listener("node");
  // The handler hides its own node while it runs. "hidden" comes before "node cancelled" in the
  // log, so the cancellation waits until the handler has returned, and the later lift is not
  // heard.
  hides.moved = [&](const Touch&) {
    node->setVisible(false);
    log.push_back("hidden");
  };
  listen(*node, hides);
  stage.press({10, 10});
  touchMoved(0, {20, 20});
  touchEnded(0, {20, 20});
  EXPECT_THAT(log, ElementsAre("node", "hidden", "node cancelled"));

  log.clear();
  node->setVisible(true);
  TouchListener removes = listener("node");
  // Began removes the node and still says that it takes the touch. With the node gone there is
  // nobody to tell, so neither an end nor a cancellation follows. The empty log also shows that
  // the second listen replaced the first listener.
  removes.began = [&](const Touch&) {
    node->removeSelf();
    return true;
  };
  listen(*node, removes);
  stage.press({10, 10});
  touchEnded(0, {20, 20});
  EXPECT_THAT(log, IsEmpty());
}

// The topmost listener changes the scene while the touch is on its way down. The removed node must
// be skipped, and the new one, which was not there when the touch began, has to wait for the next
// touch.
TEST_F(Touches, ListenersRemovedOnTheWayAreNotAsked) {
  const auto below = add(*root, "below"), above = add(*root, "above");
  listen(*below, listener("below"));
  listen(*above, {.began = [&](const Touch&) {
    below->removeSelf();
    listen(*add(*root, "new"), listener("new"));
    return false;
  }});
  EXPECT_THAT(heardAt({10, 10}), IsEmpty());
}

TEST_F(Touches, EveryKeyboardListenerInTheRunningSceneHearsEveryKey) {
  const auto one = add(*root, "one"), two = add(*root, "two");
  const auto away = std::make_shared<Node>();
  // Keys are not swallowed, so both nodes in the scene hear the press, and the one that was not
  // added hears nothing. The listener holds a plain pointer and so takes no share in keeping its
  // node alive.
  for (const auto& node : {one, two, away})
    listenKeys(*node, [this, node = node.get()](Key key, bool pressed) {
      if (pressed) log.push_back(node->name() + " " + std::to_string(static_cast<int>(key)));
    });
  stage.key(Key::back);
  EXPECT_THAT(log, ElementsAre("one 6", "two 6"));
}

TEST_F(Touches, ATapFindsItsWidgetOrTellsWhatIsInTheWay) {
  const auto window = add(*root, "window"), button = add(*window, "ok"), hidden = add(*root, "shop");
  add(*hidden, "buy");
  hidden->setVisible(false);
  button->setPosition(1100, 0);
  listenInside(*button, listener("ok"));
  // The path names a parent and its child. The tap is a press and a lift without a move between
  // them.
  EXPECT_TRUE(stage.tap("window/ok"));
  EXPECT_THAT(log, ElementsAre("ok", "ok ended"));
  // The problem names the hidden ancestor, since "buy" itself was not hidden. The list for an
  // unknown name leaves out what is not shown, so "shop" and "buy" are missing from it.
  EXPECT_EQ(engine::testing::findTarget("buy").problem, "\"buy\" is hidden, as is \"shop\" above it");
  EXPECT_EQ(engine::testing::findTarget("sell").problem, "there is no \"sell\"; shown are window, ok");
  button->setPosition(1200, 0);
  EXPECT_EQ(engine::testing::findTarget("ok").problem,
            "\"ok\" is out of sight: outside the screen or clipped");
  // A blocker without a listener is enough to cover the window for the search.
  blockTouches(*add(*root, "modal"));
  EXPECT_EQ(engine::testing::findTarget("window").problem, "\"window\" lies under a modal window");
}
