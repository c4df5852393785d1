/*
 * Sends events by name and logs which listeners hear them. A subscription belongs to an owner,
 * which may be a plain object or a node, and the tests change subscriptions in the middle of a
 * delivery or through the owner's life.
 */
#include "engine/event.h"

#include <gmock/gmock.h>

#include "engine/node.h"
#include "engine/stage.h"
#include "tests/engine/stage_test.h"

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

class Events : public StageTest {
 protected:
  struct Holder : Owner {};
  Holder one, two, three;
  std::vector<std::string> log;
};

// The first listener removes itself and the second, which must then not be called although its
// turn was still to come. The fifty added meanwhile wait for the next "gold", while the nested
// "silver" is delivered at once.
TEST_F(Events, ListenersComeAndGoDuringADelivery) {
  subscribe(one, "gold", [&](const Event& event) {
    log.push_back("one " + std::to_string(*event.as<int>()));
    EXPECT_EQ(event.as<double>(), nullptr);
    unsubscribe(one, "gold");
    unsubscribe(two, "gold");
    for (int i = 0; i < 50; ++i) subscribe(three, "gold", [&, i](const Event&) { log.push_back("three"); });
    if (*event.as<int>() == 7) send("silver");
  });
  subscribe(two, "gold", [&](const Event&) { log.push_back("removed"); });
  subscribe(two, "silver", [&](const Event&) { log.push_back("nested"); });
  send("gold", 7);
  EXPECT_THAT(log, ElementsAre("one 7", "nested"));
  log.clear();
  send("gold", 8);
  EXPECT_EQ(log.size(), 50u);
}

// A node that was not yet shown hears events, one that was removed with its parent does not, and
// adding the parent again brings the same subscription back.
TEST_F(Events, EndWithTheirOwnerAndRestWhileANodeIsRemoved) {
  const auto root = std::make_shared<Node>(), parent = std::make_shared<Node>();
  auto child = std::make_shared<Node>();
  parent->add(child);
  subscribe(*child, "news", [&](const Event&) { log.push_back("heard"); });
  send("news");  // also before it is shown
  root->add(parent);
  stage.show(root);
  parent->removeSelf();
  send("news");
  EXPECT_THAT(log, ElementsAre("heard"));
  root->add(parent);
  send("news");
  EXPECT_THAT(log, ElementsAre("heard", "heard"));
  child->removeSelf();
  child.reset();
  stage.frames(1);
  send("news");
  EXPECT_THAT(log, ElementsAre("heard", "heard"));
}
