// Presses on buttons, lists that take them over, and what widgets report.
#include <gmock/gmock.h>

#include <cmath>

#include "engine/scrolling.h"
#include "engine/text_field.h"
#include "engine/web_view.h"
#include "engine/widgets.h"
#include "tests/engine/stage_test.h"
#include "tests/stage/noting_host.h"

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

// Plays fingers, keys and frames to widgets and compares the numbers of the events they fire with
// what a player has caused. put hangs a touchable widget under the root and hooks it to two shared
// lists, one for touches and one for events. Tests often read a list with std::exchange, which
// empties it for the next step. The lists do not say who spoke, so a test with several widgets has
// to silence some or clear the lists in between.
class Widgets : public StageTest {
 protected:
  Widgets() { stage.show(root); }

  // The anchor becomes the lower left corner, so place and size are the widget's box, and touch is
  // switched on because kinds such as Panel start without it.
  template <class T>
  std::shared_ptr<T> put(const std::string& name, Vec2 place, Size size) {
    auto widget = make<T>();
    widget->setName(name);
    widget->setAnchor(0, 0);
    widget->setSize(size);
    widget->setPosition(place);
    widget->setTouchable(true);
    root->add(widget);
    listen(*widget);
    return widget;
  }
  void listen(Widget& widget) {
    widget.onTouch([this](Widget&, const WidgetEvent& event) { touches.push_back(event.number); });
    widget.onEvent([this](Widget&, const WidgetEvent& event) { events.push_back(event.number); });
  }

  const std::shared_ptr<Node> root = std::make_shared<Layer>();
  std::vector<int> touches, events;
};

TEST_F(Widgets, StartWithTheAnchorAndTheSwitchOfTheirKind) {
  struct Case {
    std::shared_ptr<Widget> widget;
    float anchor;
    bool isTouchable;
  };
  const Case cases[] = {
      {make<Image>(), 0.5f, false},      {make<Text>(), 0.5f, false},   {make<NumberLabel>(), 0.5f, false},
      {make<LoadingBar>(), 0.5f, false}, {make<Button>(), 0.5f, true},  {make<CheckBox>(), 0.5f, true},
      {make<Slider>(), 0.5f, true},      {make<Panel>(), 0, false},     {make<TextField>(), 0.5f, true},
      {make<List>(), 0, true},           {make<ScrollView>(), 0, true}, {make<PageView>(), 0, true}};
  for (const auto& [widget, anchor, isTouchable] : cases) {
    SCOPED_TRACE(typeid(*widget).name());
    EXPECT_EQ(widget->anchor(), Vec2(anchor, anchor));
    EXPECT_EQ(widget->isTouchable(), isTouchable);
    EXPECT_TRUE(widget->passesOpacity() && widget->passesColor());
    EXPECT_EQ(widget->tag(), -1);
  }
}

TEST_F(Widgets, APressEndsInsideOrIsCancelledOnce) {
  const auto button = put<Button>("ok", {100, 100}, {100, 50});
  stage.tap("ok");
  EXPECT_THAT(std::exchange(touches, {}), ElementsAre(kBegan, kEnded));

  stage.press(Vec2{150, 120});
  stage.drag({500, 500}, 0, 1);
  stage.release();
  EXPECT_THAT(std::exchange(touches, {}), ElementsAre(kBegan, kMoved, kCancelled));

  // Both boxes have their centre at 150, 125. The smaller one starts at 105, 102.5, so the finger
  // at 101, 101 is now outside, and the press must still count as one that ended inside.
  stage.press(Vec2{101, 101});
  button->setSize({90, 45});
  button->setPosition(105, 102.5f);
  stage.release();
  EXPECT_THAT(std::exchange(touches, {}), ElementsAre(kBegan, kEnded)) << "it has shrunk under the finger";

  // The removal stands last: the loop restores visibility and the enabled state after each step
  // but not the parent, which is set again below the loop.
  const std::function<void()> interruptions[] = {
      [&] { button->setEnabled(false); }, [&] { root->setVisible(false); }, [&] { button->removeSelf(); }};
  for (const auto& interrupt : interruptions) {
    stage.press(Vec2{150, 120});
    interrupt();
    stage.release();
    EXPECT_THAT(std::exchange(touches, {}), ElementsAre(kBegan, kCancelled));
    root->setVisible(true);
    button->setEnabled(true);
  }
  root->add(button);
  stage.tap("ok");
  EXPECT_THAT(touches, ElementsAre(kBegan, kEnded)) << "a widget that was taken away in a press works again";
}

TEST_F(Widgets, APressOverWhichAWindowHasComeIsCancelled) {
  const auto row = make<Button>();
  row->setSize({200, 60});
  listen(*row);
  const auto list = put<List>("list", {0, 0}, {200, 200});
  list->push(row);
  const auto cover = [&](TouchListener listener) {
    auto window = make<Layer>();
    blockTouches(*window, std::move(listener));
    root->add(window);
    return window;
  };
  stage.press(Vec2{100, 170});
  int ends = 0;
  const auto window =
      cover({.began = [](const Touch&) { return true; }, .ended = [&](const Touch&) { ++ends; }});
  stage.release();
  EXPECT_THAT(touches, ElementsAre(kBegan, kCancelled));
  EXPECT_THAT(events, ElementsAre(kItemPressed)) << "no item was chosen";

  // The window itself has taken this press, and another one covers it before the release. Its
  // ended must not run until the tap that follows the removal of the second window.
  stage.press(Vec2{100, 170});
  const auto wait = cover({});
  stage.release();
  EXPECT_EQ(ends, 0);
  wait->removeSelf();
  stage.tap(Vec2{100, 170});
  EXPECT_EQ(ends, 1);
}

TEST_F(Widgets, AListTakesAPressOverWhenTheFingerMovesFar) {
  const auto list = put<List>("list", {0, 0}, {200, 200});
  for (int i = 0; i < 10; ++i) {
    auto row = make<Button>();
    row->setAnchor(0.5f, 0.5f);
    row->setSize({200, 60});
    listen(*row);
    list->push(row);
  }
  EXPECT_EQ(list->innerSize().height, 600);
  EXPECT_EQ(list->firstInView(), 0);
  // Rows are laid out by their boxes from the top down, in spite of their centred anchor: the
  // first of ten reaches from 540 to 600.
  EXPECT_EQ(list->item(0)->box(), (Rect{0, 540, 200, 60}));

  stage.press(Vec2{100, 100});
  stage.drag({100, 103}, 0, 1);
  EXPECT_THAT(touches, ElementsAre(kBegan, kMoved)) << "a finger is never quite still";
  stage.drag({100, 183}, 0, 4);
  stage.release();
  EXPECT_THAT(touches, ElementsAre(kBegan, kMoved, kCancelled));
  EXPECT_THAT(events, ElementsAre(kItemPressed));
  EXPECT_GT(list->firstInView(), 0);

  list->jumpToEnd();
  // At the end the view shows 0 to 200 of the area. Row 6, at 180 to 240, shows 20 points and
  // already counts as the first, and the tap at height 100 falls on row 8, at 60 to 120.
  EXPECT_EQ(list->firstInView(), 6);
  events.clear();
  stage.tap(Vec2{100, 100});
  EXPECT_THAT(events, ElementsAre(kItemPressed, kItemChosen));
  EXPECT_EQ(list->chosen(), 8);

  // A row that removes itself and one that the list removes must both leave the count and the
  // height right: 8 times 60 is 480.
  list->item(0)->removeSelf();
  list->removeItem(0);
  EXPECT_EQ(list->count(), 8);
  EXPECT_EQ(list->innerSize().height, 480);
  list->removeAll();
  EXPECT_EQ(list->firstInView(), -1);
}

TEST_F(Widgets, OnlyThePlayersHandFiresEvents) {
  const auto slider = put<Slider>("slider", {0, 500}, {200, 20});
  const auto check = put<CheckBox>("check", {300, 500}, {20, 20});
  const auto pages = put<PageView>("pages", {500, 300}, {200, 200});
  for (int i = 0; i < 3; ++i) pages->push(make<Panel>());
  slider->setPercentage(130);
  check->setOn(true);
  pages->turnTo(1, 0);
  EXPECT_EQ(slider->percentage(), 100);
  const auto bar = put<LoadingBar>("bar", {0, 400}, {200, 20});
  // NaN is neither below nor above a limit, so comparing with 0 and 100 alone would not catch it;
  // the bar has to turn it into 0.
  for (const auto& [set, is] : {std::pair{-1.0f, 0.0f}, {120.0f, 100.0f}, {NAN, 0.0f}}) {
    bar->setPercentage(set);
    EXPECT_EQ(bar->percentage(), is);
  }
  EXPECT_THAT(events, IsEmpty());

  stage.press(Vec2{50, 510});
  stage.release();
  EXPECT_EQ(slider->percentage(), 25);
  EXPECT_THAT(std::exchange(events, {}), ElementsAre(kSliderMoved));
  stage.tap("check");
  EXPECT_FALSE(check->isOn());
  EXPECT_THAT(std::exchange(events, {}), ElementsAre(kCheckedOff));
  stage.press(Vec2{650, 400});
  stage.drag({550, 400});
  stage.release();
  stage.seconds(1);
  EXPECT_EQ(pages->current(), 2);
  EXPECT_THAT(events, ElementsAre(kPageTurned));
}

TEST_F(Widgets, ATextFieldHoldsTheKeyboardUntilItIsLeft) {
  const auto field = put<TextField>("field", {100, 100}, {200, 30});
  field->setPlaceholder("your name");
  EXPECT_EQ(field->text(), "your name");
  stage.tap("field");
  EXPECT_EQ(dynamic_cast<engine::testing::NotingHost&>(host()).typingPlace, (Rect{100, 516, 90, 24}))
      << "from the top left corner, where the input method offers its characters";
  // The three escaped bytes are one character in UTF-8, and backspace has to take them out
  // together.
  stage.type("a\xE4\xB8\xAD");
  EXPECT_EQ(field->typed(), "a\xE4\xB8\xAD");
  stage.key(Key::backspace);
  EXPECT_EQ(field->typed(), "a");
  stage.key(Key::enter);
  stage.type("lost");
  EXPECT_EQ(field->typed(), "a");
  EXPECT_THAT(std::exchange(events, {}), ElementsAre(kAttached, kInserted, kDeleted, kDetached));

  const auto window = make<Layer>();
  const auto other = put<TextField>("other", {100, 300}, {200, 30});
  // Without this, the second field's own attaching and detaching would mix with the events of the
  // first.
  other->onEvent({});
  // The window comes last because nothing takes it away again. It is given a frame in which the
  // field can notice that it is covered.
  const std::function<void()> leavings[] = {[&] { stage.tap(Vec2{600, 600}); }, [&] { other->attach(); },
                                            [&] { field->setVisible(false); },
                                            [&] {
                                              root->add(window);
                                              blockTouches(*window);
                                              stage.frames(1);
                                            }};
  for (const auto& leave : leavings) {
    field->setVisible(true);
    field->attach();
    leave();
    EXPECT_FALSE(field->hasKeyboard());
    EXPECT_THAT(std::exchange(events, {}), ElementsAre(kAttached, kDetached));
  }
}

TEST_F(Widgets, TheFrameAroundATextFieldBelongsToItUnlessAButtonLiesThere) {
  put<Panel>("window", {0, 0}, {600, 300});
  const auto button = put<Button>("ok", {305, 100}, {50, 30});
  const auto field = put<TextField>("field", {100, 100}, {});
  field->setBox({200, 30});
  // The field covers 100 to 300 by 100 to 130, so these taps miss it by 20 or 14 points and lie
  // over the panel, yet they attach it. The button's tap at 310 is just 10 points off and still
  // goes to the button.
  for (const Vec2 edge : {Vec2{80, 115}, {200, 86}, {200, 144}}) {
    field->detach();
    stage.tap(edge);
    EXPECT_TRUE(field->hasKeyboard()) << edge.x << " " << edge.y;
  }
  touches.clear();
  stage.tap(Vec2{310, 115});
  EXPECT_FALSE(field->hasKeyboard());
  EXPECT_THAT(touches, ElementsAre(kBegan, kEnded)) << "the button's";
}

TEST_F(Widgets, KeysLeadFromFieldToFieldAndToTheButtonBehindThem) {
  std::vector<std::shared_ptr<TextField>> fields;
  for (const char* const name : {"name", "hidden", "disabled", "password"})
    fields.push_back(put<TextField>(name, {100, 100 + 50 * static_cast<float>(fields.size())}, {}));
  const auto button = put<Button>("ok", {400, 100}, {100, 50});
  const auto holder = [&] {
    const auto found = std::ranges::find_if(fields, &TextField::hasKeyboard);
    return found == fields.end() ? "" : (*found)->name();
  };
  fields[1]->setVisible(false);
  fields[2]->setEnabled(false);
  fields[3]->setEnters("ok");
  // With no holder, the first step goes to the first field. The steps then pass over the hidden
  // and the disabled one and wrap round at both ends.
  for (const auto& [back, next] :
       {std::pair{false, "name"}, {false, "password"}, {false, "name"}, {true, "password"}}) {
    TextField::passKeyboard(back);
    EXPECT_EQ(holder(), next);
  }
  fields[0]->attach();
  stage.key(Key::enter);
  EXPECT_EQ(holder(), "password");
  EXPECT_EQ(dynamic_cast<engine::testing::NotingHost&>(host()).closings, 0) << "no key is lost on the way";
  touches.clear();
  // The first enter presses the button named in setEnters and gives the keyboard up, so the second
  // finds no field to act on.
  stage.key(Key::enter);
  stage.key(Key::enter);
  EXPECT_EQ(holder(), "");
  EXPECT_THAT(touches, ElementsAre(kBegan, kEnded)) << "once";
}

TEST_F(Widgets, AWebPageFollowsItsNodeAndClosesWithIt) {
  const auto panel = put<Panel>("panel", {100, 50}, {400, 300});
  auto web = make<WebView>();
  web->setSize({200, 100});
  panel->add(std::move(web));
  const auto& desktop = dynamic_cast<engine::testing::NotingHost&>(host());
  // Held weakly, so that the test does not keep the page alive itself and expired can tell whether
  // it went with its node.
  const std::weak_ptr<engine::testing::NotedPage> page = desktop.pages().back();
  // The host counts downwards: the node's upper edge is at 50 + 100 = 150, and 640 less 150 is
  // 490.
  EXPECT_EQ(page.lock()->area, (Rect{100, 490, 200, 100})) << "from the top left corner";
  EXPECT_TRUE(page.lock()->shown);
  panel->setPosition(100, 150);
  root->setVisible(false);
  stage.frames(1);
  EXPECT_EQ(page.lock()->area, (Rect{100, 390, 200, 100}));
  EXPECT_FALSE(page.lock()->shown);
  root->setVisible(true);
  stage.frames(1);
  EXPECT_TRUE(page.lock()->shown);
  // Off the stage, the page is hidden at once, without a frame. The panel still owns the web view
  // until removeChildren drops it, and the page goes with that.
  panel->removeSelf();
  EXPECT_FALSE(page.lock()->shown);
  panel->removeChildren();
  stage.frames(1);
  EXPECT_TRUE(page.expired());
}

TEST_F(Widgets, AMenuSwitchesItsItemsOffAsAWhole) {
  const auto menu = make<Menu>();
  root->add(menu);
  const auto button = put<Button>("item", {100, 100}, {100, 50});
  // The button leaves the root before it joins the menu, and the local pointer keeps it alive in
  // between.
  root->removeChild(*button);
  menu->add(button);
  menu->setTouchable(false);
  stage.press(Vec2{120, 120});
  stage.release();
  EXPECT_THAT(touches, IsEmpty());
  const auto copy = std::dynamic_pointer_cast<Menu>(menu->clone());
  ASSERT_TRUE(copy);
  EXPECT_FALSE(copy->isTouchable());
  menu->setTouchable(true);
  stage.tap("item");
  EXPECT_THAT(touches, ElementsAre(kBegan, kEnded));
}

TEST_F(Widgets, ACopyIsWholeAndLivesItsOwnLife) {
  const auto list = put<List>("list", {0, 0}, {200, 200});
  auto row = make<Button>();
  row->setName("row");
  row->setSize({200, 60});
  row->setTitle("first");
  row->setTag(7);
  listen(*row);
  list->push(row);

  const auto copy = std::dynamic_pointer_cast<List>(list->clone());
  ASSERT_TRUE(copy && copy->count() == 1);
  auto* copied = dynamic_cast<Button*>(copy->item(0));
  ASSERT_TRUE(copied);
  EXPECT_EQ(copied->title(), "first");
  EXPECT_EQ(copied->tag(), 7);
  copied->setTitle("second");
  EXPECT_EQ(row->title(), "first");

  copy->push(make<Panel>());
  EXPECT_EQ(list->count(), 1);
  // The original holds a row of the same name at the same place, so it has to go before the tap
  // can prove anything about the copy.
  list->removeSelf();
  root->add(copy);
  stage.tap("row");
  EXPECT_THAT(touches, ElementsAre(kBegan, kEnded)) << "callbacks come along";
}

TEST_F(Widgets, AnOwnClassTakesATemplateOver) {
  struct Row : Button {
    Row() { setTitle("own"); }
    int id = 0;
    // The source may be a plain button, as the pattern below is, and then id keeps its value.
    // Together with blank this lets clone return a whole Row with its own field filled.
    void copyFrom(const Node& source) override {
      Button::copyFrom(source);
      if (const auto* row = dynamic_cast<const Row*>(&source)) id = row->id;
    }

   protected:
    std::shared_ptr<Node> blank() const override { return std::make_shared<Row>(); }
  };
  const auto pattern = put<Button>("row", {100, 100}, {200, 60});
  pattern->setTitle("price");
  pattern->add(make<Image>(), 0, 5);
  pattern->removeSelf();
  const auto row = std::make_shared<Row>();
  // The constructor has already given the row a title. Copying must fill that one and add the
  // image with tag 5, which makes two children and not three.
  row->copyFrom(*pattern);
  row->id = 9;
  const auto copy = std::dynamic_pointer_cast<Row>(row->clone());
  ASSERT_TRUE(copy);
  EXPECT_EQ(copy->id, 9);
  EXPECT_EQ(copy->title(), "price");
  EXPECT_NE(copy->child<Image>(5), nullptr);
  EXPECT_EQ(copy->children().size(), 2u) << "one title and the image";
  root->add(copy);
  stage.tap("row");
  EXPECT_THAT(touches, ElementsAre(kBegan, kEnded));
}
