// Windows of the fishing room that need no server: the dictionary of fish, and the guides for new players.
#include <string>

#include "core/session.h"
#include "popups/items/item_windows.h"
#include "popups/items/room/fish_grid.h"
#include "tests/fishing/world/sea_test.h"
#include "tests/ui/window_test.h"

// Checks the arithmetic of the fish grid, then opens the dictionary and the guides on a stage
// whose time and touches the test controls. The grid test works on numbers alone. The guide test
// lays each guide over a room that notes which of its handlers were called, so one touch shows
// both what the guide did and whether the room heard it.
TEST(FishGrid, PutsTheFishInRowsAroundItsMiddle) {
  // Nine fish in rows of four make three rows. Fish 0 and 3 are the ends of the first, fish 4
  // begins the middle one at height 0, and fish 8 stands under fish 0. The height comes to 3 *
  // 66.33 + 20 = 219.
  const FishGrid grid(9, 4, {198, 69}, 800);
  EXPECT_NEAR(grid.placeOf(3).x, -grid.placeOf(0).x, 0.01);
  EXPECT_EQ(grid.placeOf(8).x, grid.placeOf(0).x);
  EXPECT_EQ(grid.placeOf(4).y, 0);
  EXPECT_NEAR(grid.height(), 3 * (69 - 8 / 3.0) + 20, 0.01);
  EXPECT_EQ(FishGrid(1, 1 + 1, {10, 10}, 46).placeOf(0).y, 0);
}

TEST_F(WindowTest, TheDictionaryShowsEachFishOfTheRoomOnce) {
  items::addWindows();
  const auto window = open(windows::kPopFishdict);
  stage.seconds(2);
  const engine::Node* const sheet = window.lock()->find<engine::List>("ListFish")->item(0);
  ASSERT_EQ(sheet->children().size(), 2u);
  size_t cells = 0;
  // One child of each block is no fish, hence the - 1. Another extra node in a block would upset
  // the sum.
  for (const auto& block : sheet->children()) cells += block->children().size() - 1;
  EXPECT_EQ(cells, FishData::getInstance().getRoomFish(1).size());
}

namespace {

// Notes the calls in their order, so that a case can compare them with its expected text.
class GuidedRoom : public StandInRoom {
 public:
  void onTouchPaoUpTips() override { pressed += "cannon;"; }
  void showPopAwardPool() override { pressed += "pool;"; }
  std::string pressed;
};

}  // namespace

TEST_F(SeaTest, AGuideWaitsForATouchNearItsHand) {
  struct Case {
    int guide;
    double seconds;  // since it was opened
    engine::Vec2 from, to;
    bool isDone;
    const char* pressed;
    bool isHeardBelow;
  };
  items::addWindows();
  // Guide 0 shows the wait: the same touch does nothing after 0.2 seconds and closes it after 0.5.
  // For guides 1 and 3 the place where the finger is lifted decides: pressed at 400 and lifted at
  // 250 is done, while lifting at 511 is too far and at 500 is not. Guide 2 takes a touch far from
  // the others, after 0.1 seconds already.
  for (const Case& c : {Case{0, 0.2, {500, 300}, {500, 300}, false, "", true},
                        {0, 0.5, {500, 300}, {500, 300}, true, "", true},
                        {1, 0.2, {220, 340}, {220, 340}, false, "", true},
                        {1, 0.5, {400, 340}, {400, 340}, false, "", false},
                        {1, 0.5, {400, 340}, {250, 360}, true, "cannon;", false},
                        {2, 0.1, {900, 100}, {900, 100}, true, "", false},
                        {3, 0.5, {220, 440}, {220, 511}, false, "", false},
                        {3, 0.5, {220, 440}, {220, 500}, true, "pool;", false}}) {
    SCOPED_TRACE(std::to_string(c.guide) + " after " + std::to_string(c.seconds));
    auto& room = enter(std::make_shared<GuidedRoom>());
    // Set anew for each case, as the one that reaches the pool clears it.
    session().g_iNeedShowNewGuide = 1;
    bool isHeardBelow = false;
    // Listens on the room's view beneath the guide, so it tells whether the guide let the touch
    // through.
    engine::listen(room.view(), {.began = [&isHeardBelow](const auto&) { return isHeardBelow = true; }});
    ASSERT_TRUE(windows::open(windows::kPopNewGuide, c.guide));
    stage.seconds(c.seconds);
    stage.press(c.from);
    stage.drag(c.to);
    stage.release();
    stage.frames();
    EXPECT_EQ(windows::isOpen(windows::kPopNewGuide), !c.isDone);
    EXPECT_EQ(room.pressed, c.pressed);
    EXPECT_EQ(isHeardBelow, c.isHeardBelow);
    EXPECT_EQ(session().g_iNeedShowNewGuide, c.pressed == std::string("pool;") ? 0 : 1);
  }
  // The guides are numbered 0 to 3; the next number must be refused.
  EXPECT_FALSE(windows::open(windows::kPopNewGuide, 4));
}
