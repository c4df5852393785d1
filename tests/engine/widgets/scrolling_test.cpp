// Views that are dragged: within each other, over their edges, with items that change and go.
#include "engine/scrolling.h"

#include <gmock/gmock.h>

#include "tests/engine/stage_test.h"

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

// Drags scrolling views with scripted fingers and checks which one follows, who hears of it and
// where things come to rest. The constructor shows an empty root, the tests hang their views under
// it, and the handlers that view and list install write to one shared log. A test can thus read
// how a finger passes from a row to its list or pages as a sequence of strings. Heights count
// upwards, so a list at its start has its inner area shifted down.
class Views : public StageTest {
 protected:
  Views() { stage.show(root); }

  template <class View>
  std::shared_ptr<View> view(Size size) {
    auto made = make<View>();
    made->setSize(size);
    made->onEvent([this](Widget&, const WidgetEvent& event) {
      log.push_back((event.kind == WidgetEventKind::list ? "list " : "page ") + std::to_string(event.number));
    });
    return made;
  }
  // Rows are 60 high and stacked, so five make 300 and leave 100 to scroll in a view of 200. Moves
  // stay out of the log, as their number depends on how finely a drag is cut.
  std::shared_ptr<List> list(Size size, int rows) {
    auto made = view<List>(size);
    for (int i = 0; i < rows; ++i) {
      auto row = make<Button>();
      row->setSize({size.width, 60});
      row->onTouch([this](Widget&, const WidgetEvent& event) {
        if (event.number != kMoved) log.push_back("row " + std::to_string(event.number));
      });
      made->push(row);
    }
    return made;
  }
  // The log is read a second after the release, so it also holds what a turning page tells late.
  std::vector<std::string> drag(Vec2 from, Vec2 to, int moves = 5) {
    log.clear();
    stage.press(from);
    stage.drag(to, 0, moves);
    stage.release();
    stage.seconds(1);
    return log;
  }

  const std::shared_ptr<Node> root = std::make_shared<Layer>();
  std::vector<std::string> log;
};

TEST_F(Views, WithinEachOtherOneFollowsTheFinger) {
  const auto pages = view<PageView>({400, 200});
  const auto first = list({400, 200}, 5);
  pages->push(first);
  pages->push(list({400, 200}, 5));
  root->add(pages);
  // The finger goes 200 across and 30 down, so the pages take it over: the row is cancelled (row
  // 3) and the list stays where it was.
  EXPECT_THAT(drag({300, 100}, {100, 70}), ElementsAre("list 0", "row 0", "row 3", "page 0"));
  EXPECT_EQ(pages->current(), 1);
  EXPECT_EQ(first->percentage(), 0);
  pages->turnTo(0, 0);
  EXPECT_THAT(drag({300, 20}, {290, 190}), ElementsAre("list 0", "row 0", "row 3"));
  EXPECT_EQ(pages->current(), 0);
  EXPECT_GT(first->percentage(), 50);
}

TEST_F(Views, OneThatShowsAllOfItsAreaOrTakesNoTouchesLeavesTheFingerToTheOneAround) {
  const auto outer = view<List>({400, 200});
  const auto whole = list({400, 180}, 3), deaf = list({400, 100}, 9);
  deaf->setTouchable(false);
  for (const auto& item : {whole, deaf, list({400, 300}, 5)}) outer->push(item);
  root->add(outer);
  for (const auto& inner : {whole, deaf}) {
    // The items add up to 580 in a view of 200. At the start the second one begins 180 down and is
    // mostly out of sight; at 50 percent it can be pressed.
    outer->jumpTo(inner == whole ? 0 : 50);
    const float before = outer->percentage();
    const Vec2 place = inner->toDesign(Vec2{200, 50});
    drag(place, place + Vec2{0, 100});
    EXPECT_GT(outer->percentage(), before);
    EXPECT_EQ(inner->percentage(), 0);
  }
}

TEST_F(Views, ABouncingOneFollowsHalfTheWayBeyondItsEdgeAndComesBack) {
  const auto rows = list({400, 200}, 5);
  root->add(rows);
  const auto top = [&] { return rows->inner().toDesign(Vec2{0, 300}).y; };
  for (const bool bounces : {false, true}) {
    rows->setBounce(bounces);
    stage.press(Vec2{200, 180});
    stage.drag({200, 80}, 0, 20);
    // The 45 below 200 are half of 90: of the hundred points, cut into moves of 5, the first ten
    // just start the drag.
    EXPECT_NEAR(top(), bounces ? 155 : 200, 1);
    stage.release();
    // The tap catches the list before it is back; it must still go on to 200 afterwards and not
    // stay beyond its edge.
    stage.frames(3);
    stage.tap(Vec2{200, 100});  // on its way back
    stage.seconds(1);
    EXPECT_EQ(top(), 200);
    EXPECT_FALSE(rows->isScrolling());
  }
}

TEST_F(Views, AFlickGlidesAsFarHoweverOftenAMouseTellsOfIt) {
  const auto rows = list({400, 200}, 100);
  root->add(rows);
  const auto flick = [&](int frames, int movesInFrame) {
    rows->jumpToStart();
    const float before = rows->inner().position().y;
    const int moves = frames * movesInFrame;
    touchBegan(0, {200, 20});
    for (int move = 1; move <= moves; ++move) {
      touchMoved(0, {200, 20 + 160 * static_cast<float>(move) / static_cast<float>(moves)});
      if (move % movesInFrame == 0 && frames > 1) stage.frames();
    }
    touchEnded(0, {200, 180});
    stage.seconds(0.5);
    return rows->inner().position().y - before;
  };
  const float usual = flick(4, 1);
  EXPECT_GT(usual, 500);
  EXPECT_NEAR(flick(4, 16), usual, 10) << "the first points only begin to drag";
  EXPECT_GT(flick(1, 64), usual) << "quicker than a frame";

  log.clear();
  stage.tap(Vec2{200, 100});
  EXPECT_THAT(log, IsEmpty()) << "a finger catches it";
  stage.frames();
  EXPECT_FALSE(rows->isScrolling());
  stage.tap(Vec2{200, 100});
  EXPECT_THAT(log, ElementsAre("list 0", "row 0", "list 1", "row 2"));
}

TEST_F(Views, ItemsOfAListMayChangeTheirSizeAndBeScaled) {
  const auto rows = list({400, 200}, 3);
  root->add(rows);
  // A scale of 0 does not take the row's room away: 60 + 160 + 60 make 280, and the row reappears
  // at 220, above the other two.
  rows->item(0)->setScale(0);  // about to pop up
  rows->item(1)->setSize({400, 160});
  EXPECT_EQ(rows->innerSize().height, 280);
  EXPECT_EQ(rows->item(2)->box(), (Rect{0, 0, 400, 60}));
  EXPECT_EQ(rows->item(1)->box(), (Rect{0, 60, 400, 160}));
  rows->item(0)->setScale(1);
  EXPECT_EQ(rows->item(0)->box(), (Rect{0, 220, 400, 60}));
  rows->setDirection(Direction::horizontal);
  EXPECT_EQ(rows->innerSize().width, 1200);
  rows->removeChildren();
  EXPECT_EQ(rows->count(), 0);
  EXPECT_EQ(rows->children().size(), 1u) << "its area stays";
}

TEST_F(Views, ItemsMayGoInEveryHandler) {
  const auto rows = list({400, 200}, 5);
  root->add(rows);
  for (const int when : {kItemPressed, kItemChosen}) {
    // The list speaks before its row does, so a removal at the press leaves the row without a
    // touch. A removal at the choice comes when the row has begun, and it must still get its end.
    rows->onEvent([&](Widget&, const WidgetEvent& event) {
      if (event.number == when) rows->removeItem(rows->chosen());
    });
    log.clear();
    stage.tap(Vec2{200, 190});
    if (when == kItemPressed)
      EXPECT_THAT(log, IsEmpty());
    else
      EXPECT_THAT(log, ElementsAre("row 0", "row 2")) << "the press ended on it";
  }
  // The handler refers to the loop's variable, which is gone here, so it is taken off before the
  // list is touched again.
  rows->onEvent({});
  EXPECT_EQ(rows->count(), 3);

  for (int i = 0; i < 3; ++i) rows->push(list({400, 60}, 0));
  dynamic_cast<Button*>(rows->item(0))->onTouch([](Widget& sender, const WidgetEvent& event) {
    if (event.number == kCancelled) sender.removeSelf();  // the list has just taken it over
  });
  // The row removes itself while the list is taking the finger over, so six items become five in
  // the middle of that touch.
  drag({200, 150}, {200, 190});
  EXPECT_EQ(rows->count(), 5);
  EXPECT_FALSE(rows->isScrolling());
  rows->jumpToStart();
  drag({200, 100}, {200, 190});
  EXPECT_GT(rows->percentage(), 50) << "it follows the next finger";
}

TEST_F(Views, EachFollowsOneFingerAtATime) {
  const auto rows = list({400, 200}, 20);
  root->add(rows);
  stage.press({100, 50}, 1);
  stage.press({300, 110}, 2);  // on another row
  // Twenty rows start at 200 - 1200 = -1000. The second finger's 80 add nothing, and its release
  // must not end the drag of the first.
  stage.drag({100, 90}, 1, 1);
  stage.drag({300, 190}, 2, 1);
  EXPECT_EQ(rows->inner().position().y, -1000 + 40);
  stage.release(2);
  stage.drag({100, 110}, 1, 1);
  EXPECT_EQ(rows->inner().position().y, -1000 + 60);
  stage.release(1);
}

TEST_F(Views, ATurnedPageIsToldOnceAlsoWhenItIsHeldUpOnItsWay) {
  const auto pages = view<PageView>({400, 200});
  for (int i = 0; i < 3; ++i) pages->push(view<Panel>({400, 200}));
  root->add(pages);
  stage.press(Vec2{300, 100});
  stage.drag({100, 100});
  stage.release();
  stage.frames(2);
  EXPECT_THAT(log, IsEmpty());
  EXPECT_THAT(drag({300, 100}, {280, 100}), ElementsAre("page 0"));
  EXPECT_EQ(pages->current(), 1);

  log.clear();
  pages->turnTo(2);
  stage.frames(2);
  // The page it is heading for vanishes, so the view has to settle on the last one left, at -400,
  // without telling of a turn.
  pages->page(2)->removeSelf();
  stage.seconds(1);
  EXPECT_EQ(pages->current(), 1);
  EXPECT_EQ(pages->inner().position(), Vec2(-400, 0));
  EXPECT_THAT(log, IsEmpty());
}
