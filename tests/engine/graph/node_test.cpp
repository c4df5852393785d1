/*
 * Builds small trees of nodes and checks drawing order, transforms, lookup by path, adding and
 * removing, and cloning. Most of it needs no running stage, as the answers come straight from the
 * nodes. Only the test of removals shows its tree, because an action takes part in it.
 */
#include "engine/node.h"

#include <gmock/gmock.h>

#include "engine/graph/scene_graph.h"
#include "tests/engine/stage_test.h"

using namespace engine;
using ::testing::ElementsAre;

namespace {

std::shared_ptr<Node> named(const std::string& name) {
  auto node = std::make_shared<Node>();
  node->setName(name);
  return node;
}

// Rounds to hundredths so that places that went through a rotation can be compared exactly.
Vec2 rounded(Vec2 place) {
  return {std::round(place.x * 100) / 100, std::round(place.y * 100) / 100};
}

}  // namespace

class Nodes : public StageTest {};

// Children with a z below 0 are drawn before their parent's own picture and the others after it,
// by z and then in the order of adding. Opacity is each node's own until the parent passes it on;
// then they multiply: 100 * 128 / 255 gives 50.
TEST_F(Nodes, AreDrawnByZThenByAddingAndHiddenBranchesNotAtAll) {
  struct Drawn : Node {
    std::vector<std::string>* log;
    void draw(Canvas&, const Look& look) override {
      log->push_back(name() + " " + std::to_string(look.opacity));
    }
  };
  std::vector<std::string> log;
  const auto add = [&](Node& parent, const std::string& name, int z) {
    auto node = std::make_shared<Drawn>();
    node->log = &log;
    node->setName(name);
    parent.add(node, z);
    return node;
  };
  const auto root = std::make_shared<Node>();
  const auto panel = add(*root, "panel", 1);
  add(*panel, "behind", -1);
  add(*panel, "last", 1);
  const auto raised = add(*panel, "raised", 0);
  add(*panel, "first", 0);
  add(*root, "lowest", 0);
  // add returns the child, so its parent is the node named "hidden". Hiding that one must silence
  // both.
  add(*add(*root, "hidden", 0), "child", 0)->parent()->setVisible(false);
  raised->setZ(2);
  panel->setOpacity(128);
  raised->setOpacity(100);
  char canvas[1];  // never looked into
  const auto draw = [&] {
    log.clear();
    SceneGraph::draw(*root, {}, reinterpret_cast<Canvas&>(canvas));
  };
  draw();
  EXPECT_THAT(log,
              ElementsAre("lowest 255", "behind 255", "panel 128", "first 255", "last 255", "raised 100"));
  panel->setPassesOpacity(true);
  draw();
  EXPECT_THAT(log,
              ElementsAre("lowest 255", "behind 128", "panel 128", "first 128", "last 128", "raised 50"));
}

// The anchor, the middle of 10 by 20, lies at (50, 50), so the corner is at (45, 40) in the parent
// and at x = 100 + 2 * 45 = 190 in design space. After the turn the middle of the top edge lies 10
// to the right of the anchor: 100 + 2 * 60 = 220.
TEST_F(Nodes, ArePlacedByTheirAnchorAndLayersByTheirCorner) {
  const auto parent = std::make_shared<Node>(), node = std::make_shared<Node>();
  parent->add(node);
  parent->setPosition(100, 0);
  parent->setScale(2, 1);  // a scene stretched unevenly
  node->setSize({10, 20});
  node->setAnchor(0.5f, 0.5f);
  node->setPosition(50, 50);
  EXPECT_EQ(rounded(node->toDesign({0, 0})), Vec2(190, 40));
  node->setRotation(90);  // clockwise: what pointed up points right
  EXPECT_EQ(rounded(node->toDesign({5, 20})), Vec2(220, 50));
  EXPECT_EQ(rounded(node->toLocal({220, 50})), Vec2(5, 20));
  // The box is measured in the parent's space: the turn swaps width and height, but the parent's
  // stretch does not count.
  EXPECT_EQ(rounded({node->box().width, node->box().height}), Vec2(20, 10));

  // A layer's position is that of its corner, but it still scales about its middle. At half size
  // the middle stays at (60, 60) and the corner moves to 60 - 25 = 35.
  const auto layer = std::make_shared<Layer>();
  layer->setSize({100, 100});
  layer->setPosition(10, 10);
  EXPECT_EQ(layer->toDesign({0, 0}), Vec2(10, 10));
  layer->setScale(0.5f);
  EXPECT_EQ(layer->toDesign({50, 50}), Vec2(60, 60));
  EXPECT_EQ(layer->toDesign({0, 0}), Vec2(35, 35));
}

// The part may be set before there is a parent and is worked out again at each change of the
// parent's size shown here. A plain setPosition ends this.
TEST_F(Nodes, APositionGivenAsAPartFollowsTheParent) {
  const auto parent = std::make_shared<Node>(), node = std::make_shared<Node>();
  node->setPositionPart({0.5f, 1});
  parent->setSize({100, 10});
  parent->add(node);
  EXPECT_EQ(node->position(), Vec2(50, 10));
  parent->setSize({200, 10});
  EXPECT_EQ(node->position(), Vec2(100, 10));
  node->setPosition(1, 1);
  parent->setSize({10, 10});
  EXPECT_EQ(node->position(), Vec2(1, 1));
}

// The "ok" under the panel is two levels down and the other three, so the shallower one wins
// although its branch was added later. A step may skip levels, as "deep/ok" skips "inner", whereas
// child looks at direct children. Empty steps find nothing.
TEST_F(Nodes, APathTakesTheNearestDescendantForEachStep) {
  const auto root = std::make_shared<Node>(), deep = named("deep"), far = named("ok"), near = named("ok");
  root->add(deep);
  deep->add(named("inner"));
  deep->child("inner")->add(far);
  root->add(named("panel"));
  root->child("panel")->add(near);
  EXPECT_EQ(root->find("ok"), near.get());
  EXPECT_EQ(root->find("deep/ok"), far.get());
  EXPECT_EQ(root->child("ok"), nullptr);
  for (const char* path : {"deep/panel", "ok/", "", "none/ok"}) EXPECT_EQ(root->find(path), nullptr) << path;
}

// A refused call leaves everything as it was. The child stays with its first parent and does not
// even take the tag 7 from the second add. A node can become neither its own child nor a child of
// its descendant.
TEST_F(Nodes, RefuseWhatWouldTearTheTree) {
  const auto one = named("one"), two = named("two"), child = named("child");
  one->add(child);
  two->add(child, 7, 7);
  two->add(nullptr);
  child->add(one);
  one->add(one);
  two->removeChild(*child);
  one->removeSelf();
  EXPECT_EQ(child->parent(), one.get());
  EXPECT_EQ(child->tag(), Node::kNoTag);
  EXPECT_TRUE(two->children().empty());
}

// A parent that overrides removeChild can rely on seeing each departure: one by an action, one by
// removeSelf and the last two by removeChildren make four.
TEST_F(Nodes, EveryRemovalGoesThroughTheParent) {
  struct Parent : Node {
    int removals = 0;
    void removeChild(Node& child) override {
      ++removals;
      Node::removeChild(child);
    }
  };
  const auto parent = std::make_shared<Parent>();
  stage.show(parent);
  for (int i = 0; i < 4; ++i) parent->add(named("child"));
  parent->children()[3]->run(act::removeSelf());
  stage.frames(1);
  parent->children()[0]->removeSelf();
  parent->removeChildren();
  EXPECT_EQ(parent->removals, 4);
}

// The layer is added first but has the higher z, so "child" comes first among the copied children.
// Looking up tag 11 as a Layer shows that copies keep their type and their tag.
TEST_F(Nodes, ACloneHasEverythingButTheUserValue) {
  const auto node = named("original");
  node->setPosition(3, 4);
  node->setTag(9);
  node->setZ(2);
  node->setOpacity(20);
  node->user = 5;
  node->add(std::make_shared<Layer>(), 1, 11);
  node->add(named("child"), 0, 12);
  const auto copy = node->clone();
  EXPECT_EQ(copy->name(), "original");
  EXPECT_EQ(copy->position(), Vec2(3, 4));
  EXPECT_EQ(copy->tag(), 9);
  EXPECT_EQ(copy->z(), 2);
  EXPECT_EQ(copy->opacity(), 20);
  EXPECT_FALSE(copy->user.has_value());
  EXPECT_EQ(copy->children().size(), 2u);
  EXPECT_EQ(copy->children()[0]->name(), "child");
  EXPECT_NE(copy->child<Layer>(11), nullptr);
}
