/*
 * Tests the kit that windows are built from: requests, lists, dialogs, drawn names, effects,
 * music, sliding panels and payment. Many tests open a Stall, feed it replies or events and let
 * frames run before they look, since rows, closing and dialogs take time. To see that a window has
 * gone, a test holds it weakly or gives up its own reference first, for a shared one would keep it
 * alive.
 */
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/sound.h"
#include "engine/text_field.h"
#include "net/protocol/charge.h"
#include "net/protocol/gifts.h"
#include "tests/ui/window_test.h"
#include "ui/kit/drawn_words.h"
#include "ui/kit/effects.h"
#include "ui/kit/music_hold.h"
#include "ui/kit/payment.h"
#include "ui/kit/single_request.h"
#include "ui/kit/sliding_panel.h"
#include "ui/kit/text_input.h"
#include "ui/kit/window.h"

namespace {

constexpr int kGoodsReply = 0x809A;

// A window with a long list, a dialog and a request that may fail.
class Stall : public Window {
 public:
  bool init() override {
    if (!Window::init() || !setLayout("SetPop.csb")) return false;
    // Names are bound to callbacks once, here, although TimedRw_BtnX lies in the dialog, which
    // opens later. The last value of set_btnexit keeps that button from shrinking under a press.
    buttons({
        {"set_close", kCloseSound, [this] { close(); }},
        {"set_btnser", kPressSound, [this](engine::Widget& sender) { pressed += sender.name() + ";"; }},
        {"set_btnexc", "", [this] { dialog.open("PopTimedReward.csb"); }},
        {"TimedRw_BtnX", "", [this] { dialog.close(); }},
        {"set_btnexit", "", [this] { request(154); }, true},
    });
    onSuccess<mtPtclTimedAwards_resp>(kGoodsReply, [this](const auto& goods) {
      // Ends the repeated asking; without it each reconnection would bring another askForData.
      dataArrived();
      rows.fill(goods.iAwardValue, [](engine::Node& row, int i) { row.setTag(i); });
    });
    const auto list = std::make_shared<engine::List>();
    list->setName("list");
    list->setSize({200, 100});
    // The first item of the list serves as the pattern for rows; take removes it, so the list
    // counts 0 until it is filled.
    const auto pattern = engine::make<engine::Image>("button.png");
    pattern->setName("row");
    list->push(pattern);
    layout()->add(list);
    return rows.take(layout(), "list");
  }
  using Window::giveUp;

  int asked = 0;
  std::string pressed;
  ListFiller rows;
  SubDialog dialog{*this};

 private:
  void askForData() override { ++asked; }
};

// Has no layout and so shows nothing, until a test gives it one through the setLayout made public
// here.
class EmptyWindow : public Window {
 public:
  using Window::setLayout;
};

class KitTest : public WindowTest {
 protected:
  // The test shares the window from here on and has to reset its pointer before the window can
  // expire.
  std::shared_ptr<Stall> openStall() { return open<Stall>().lock(); }
  static mtPtclTimedAwards_resp rows(int count) { return {OK, count}; }
};

}  // namespace

TEST_F(KitTest, AsksAgainAfterEachReconnectionUntilItsDataHaveCome) {
  const auto stall = openStall();
  EXPECT_EQ(stall->asked, 1);
  engine::send(events::kNetState, 1);
  EXPECT_EQ(stall->asked, 1) << "the question has waited for this connection";
  reconnect();
  EXPECT_EQ(stall->asked, 2);
  engine::send(events::kAnswersDropped);
  EXPECT_EQ(stall->asked, 3) << "the game was in the background when the answer came";
  engine::send(events::kNetState, -1);
  EXPECT_EQ(stall->asked, 3);
  for (int i = 0; i < 2; ++i) answer(0x8019, rows(0));
  EXPECT_EQ(stall->asked, 4) << "a room has taken the player back";
  answer(kGoodsReply, rows(5));
  answer(kGoodsReply, rows(3));  // both questions are answered
  stage.seconds(0.2);
  EXPECT_EQ(stall->rows.list()->count(), 3);
  reconnect();
  engine::send(events::kAnswersDropped);
  EXPECT_EQ(stall->asked, 4);
}

TEST_F(KitTest, AWindowMayCloseWhileItsListIsFillingAndTwice) {
  auto stall = openStall();
  // 1000 rows are more than the 6 frames of 0.1 s can fill, so the window closes in the middle of
  // it. The reply that comes after closing must not keep it alive.
  answer(kGoodsReply, rows(1000));
  stage.seconds(0.1);
  EXPECT_TRUE(stall->rows.isFilling());
  const std::weak_ptr<Stall> gone = stall;
  stall->close();
  stall->close();
  answer(kGoodsReply, rows(2000));
  stall.reset();
  stage.seconds(0.3);
  EXPECT_TRUE(gone.expired());
  EXPECT_FALSE(view().getNowHasPops());
}

TEST_F(KitTest, AWindowThatClosesWithItsRequestOutTakesTheWaitAlong) {
  auto stall = openStall();
  stage.tap("set_btnexit");
  EXPECT_TRUE(scene().isShowWait());
  stall->close();
  stall.reset();
  stage.seconds(0.3);
  EXPECT_FALSE(scene().isShowWait()) << "else the player is sent to the login after a minute";

  stall = openStall();
  stage.tap("set_btnexit");
  // 154 is 0x9A, and its reply carries 0x8000 more: 0x809A. The next number, 0x809B, leaves the
  // wait on. Once the right one has come, the window has no request out and must leave alone a
  // wait that another starts.
  answer(0x809A + 1, rows(0));
  EXPECT_TRUE(scene().isShowWait());
  scene().showait(false);
  answer(0x809A, rows(0));
  scene().showait(true);
  stall->close();
  stall.reset();
  stage.seconds(0.3);
  EXPECT_TRUE(scene().isShowWait()) << "somebody else waits";
}

TEST_F(KitTest, RowsComeOneByOneInOrderAndEmptyingCancelsTheRest) {
  const auto stall = openStall();
  engine::List& list = *stall->rows.list();
  EXPECT_EQ(list.count(), 0) << "the first item is the template";
  const auto tags = [&] {
    std::string all;
    for (int i = 0; i < list.count(); ++i) all += std::to_string(list.item(i)->tag());
    return all;
  };
  const auto number = [](engine::Node& row, int i) { row.setTag(i); };
  std::string events;
  stall->rows.fill(4, number);
  stall->rows.append(2, number);
  stall->rows.whenFull([&] { events = tags(); });
  // Rows are made in frames, so the calls above have added none yet. The appended ones count from
  // 0 again, hence the tags 0123 and then 01; whenFull calls back after the last of the six.
  EXPECT_EQ(list.count(), 0);
  stage.seconds(0.1);
  EXPECT_EQ(tags(), "012301");
  EXPECT_EQ(events, "012301");

  stall->rows.fill(100, number);
  stage.frames(3);
  stall->rows.clear();
  stage.seconds(0.1);
  EXPECT_EQ(list.count(), 0);
  // Row 1 calls fill from within its own callback: the rows made so far and those still due are
  // dropped, and just row 0 of the new filling remains.
  stall->rows.fill(3, [&](engine::Node& row, int i) {  // starts anew in the middle of a row
    row.setTag(i);
    if (i == 1 && events != "anew") {
      events = "anew";
      stall->rows.fill(1, number);
    }
  });
  stage.seconds(0.1);
  EXPECT_EQ(tags(), "0");
}

TEST_F(KitTest, APressScalesTheWidgetAndASecondOneWithinAQuarterSecondDoesNothing) {
  const auto stall = openStall();
  auto& button = *stall->find("set_btnser");
  button.setScale(0.5f);  // its size at rest
  // The press multiplies the scale at rest, 0.5 * 0.95 = 0.475, and the release must give back 0.5
  // and not 1.
  stage.press("set_btnser");
  EXPECT_FLOAT_EQ(button.scaleX(), 0.5f * 0.95f);
  stage.release();
  EXPECT_FLOAT_EQ(button.scaleX(), 0.5f);
  // No time has passed since the release, so this tap is the second one and adds no entry; after
  // 0.25 s the button listens again.
  stage.tap("set_btnser");
  EXPECT_EQ(stall->pressed, "set_btnser;");
  stage.seconds(0.25);
  stage.tap("set_btnser");
  EXPECT_EQ(stall->pressed, "set_btnser;set_btnser;");

  stage.press("set_btnexit");
  EXPECT_FLOAT_EQ(stall->find("set_btnexit")->scaleX(), 1) << "a still one";
  stage.release();
}

TEST_F(KitTest, ADialogOfTheWindowIsModalAloneAndReportsToIt) {
  const auto stall = openStall();
  stage.tap("set_btnexc");
  const std::weak_ptr<engine::Node> first = engine::weak(stall->dialog.node());
  stage.seconds(0.6);
  // Tapped by place, because a tap by name would fail: findTarget reports a widget under a modal
  // window. The touch lands where the button is, and the dialog must swallow it.
  stage.tap(stall->find("set_btnser")->position());
  EXPECT_EQ(stall->pressed, "");
  stall->dialog.open("PopTimedReward.csb");
  stage.frames();
  EXPECT_TRUE(first.expired());
  EXPECT_GT(stall->dialog.node()->parent()->opacity(), 100) << "it stays dark behind them";
  stage.seconds(0.6);
  stage.tap("TimedRw_BtnX");
  EXPECT_FALSE(stall->dialog.isOpen());
  stage.seconds(0.3);
  stage.tap("set_btnser");
  EXPECT_EQ(stall->pressed, "set_btnser;");
}

TEST_F(KitTest, ADialogThatShowsNothingClosesOnATap) {
  const auto stall = openStall();
  ASSERT_TRUE(stall->dialog.open("default.csb"));
  stage.seconds(0.6);
  stage.tap(stall->find("set_btnser")->position());
  EXPECT_EQ(stall->pressed, "");
  stage.seconds(0.3);
  EXPECT_FALSE(stall->dialog.isOpen());
  stage.tap("set_btnser");
  EXPECT_EQ(stall->pressed, "set_btnser;");
}

TEST_F(KitTest, AFailureIsToldAndMayTakeTheWindowAlong) {
  const std::weak_ptr<Stall> stall = open<Stall>();
  answer(kGoodsReply, mtPtclTimedAwards_resp{FAIL_DIAMOND_NOT_ENOUGH, 0});
  EXPECT_EQ(dialog(*stall.lock()), texts::failure(FAIL_DIAMOND_NOT_ENOUGH));
  EXPECT_EQ(texts::failure(-30000), texts::failure(FAIL_SYSTEM) + " (-30000)") << "nobody has written a text";
  stage.seconds(0.5);
  stage.tap("tips_confirm");
  stage.seconds(1);
  ASSERT_FALSE(stall.expired());

  // Unlike the failure above, this one closes the window after the confirmation, with a delay: it
  // is there after 0.4 s and gone by 0.8 s.
  stall.lock()->giveUp(FAIL_DIAMOND_NOT_ENOUGH);
  stage.seconds(0.5);
  stage.tap("tips_confirm");
  stage.seconds(0.4);
  EXPECT_FALSE(stall.expired()) << "the player has just read it";
  stage.seconds(0.4);
  EXPECT_TRUE(stall.expired());
}

TEST_F(KitTest, AWindowThatShowsNothingClosesOnATap) {
  const auto empty = open<EmptyWindow>();
  const auto full = open<Stall>();
  // The upper window has a layout, so this tap leaves it open; the same tap closes the empty one
  // once that is on top.
  stage.tap(engine::Vec2{5, 5});
  stage.seconds(0.3);
  ASSERT_FALSE(full.expired());
  full.lock()->close();
  stage.seconds(0.3);
  stage.tap(engine::Vec2{5, 5});
  stage.seconds(0.3);
  EXPECT_TRUE(empty.expired());
}

TEST_F(KitTest, AWindowHidesTheOneBelowWhileItHasSomethingToShow) {
  const auto below = openStall();
  const auto late = open<EmptyWindow>().lock();
  EXPECT_TRUE(below->isShown());
  // Being opened is not enough to hide the window below; the layout does it, and close undoes it
  // at once, without a frame between.
  late->setLayout("PopTimedReward.csb");
  EXPECT_FALSE(below->isShown());
  late->close();
  EXPECT_TRUE(below->isShown());
  stage.tap(below->find("set_btnser")->position());
  EXPECT_EQ(below->pressed, "") << "the second of two quick taps";
}

TEST_F(KitTest, ATypedTextIsCutToTheColumnsOfItsField) {
  const auto field = engine::make<engine::TextField>("Name");
  // The tag is the width in columns. A Chinese character takes two: abcd and 中 make 4 + 2 = 6, and
  // 文 would make 8.
  field->setTag(6);
  field->setPosition(300, 300);
  field->onEvent(text_input::typed);
  view().add(field);
  field->attach();
  stage.type("abcd");
  const float before = field->child("pointerdot")->position().x;
  stage.type("中文字");
  EXPECT_EQ(field->typed(), "abcd中");
  EXPECT_GT(field->child("pointerdot")->position().x, before);
  field->detach();
  stage.frames();
  EXPECT_FALSE(field->child("pointerdot"));
}

TEST_F(KitTest, AnItemIsDescribedAsLongAsAFingerRestsOnItsPicture) {
  const auto picture = std::make_shared<engine::Node>();
  view().add(picture);
  const size_t before = view().children().size();
  ItemCard card;
  for (const int noItem : {-1, 0, kLastGoods + 1}) card.show(view(), *picture, noItem);
  EXPECT_EQ(view().children().size(), before);
  card.show(view(), *picture, kDiamond);
  // This card takes the place of the one before, so there is one child more and not two.
  card.show(view(), *picture, 12);
  EXPECT_EQ(view().children().size(), before + 1);
  card.remove();
  EXPECT_EQ(view().children().size(), before);

  view().itemPictures({"prize"});
  view().itemPictures({"offer"}, kGold);
  engine::Image gold;
  gold.setTag(kGold);
  // The tag is the same in both rounds; the name decides, and with it whether itemPictures was
  // given kGold. The card of the second round stays open, so the name without one has to come
  // first.
  for (const auto& [name, cards] : {std::pair{"prize", 0u}, {"offer", 1u}}) {
    gold.setName(name);
    view().onTouch(gold, engine::kBegan);
    EXPECT_EQ(view().children().size(), before + cards) << name;
  }
}

TEST_F(KitTest, NamesThatNobodyHasDrawnAreWritten) {
  engine::pictures::addSheet("hud_shows.plist");
  const auto image = engine::make<engine::Image>("default.png");
  const auto sprite = engine::make<engine::Sprite>("default.png");
  // The casts give both elements one type, which the list needs. The hat's name is written into a
  // child that sets the node's size; the second goods have a picture, and showing it must remove
  // the text left by the call before.
  for (engine::Node* const shown :
       {static_cast<engine::Node*>(image.get()), static_cast<engine::Node*>(sprite.get())}) {
    constexpr int kFreeze = 3, kHat = 41;
    drawn_words::showGoodsName(shown, kHat);
    EXPECT_EQ(text(*shown, "written"), "Captain's Hat");
    EXPECT_EQ(shown->size(), shown->find("written")->size());
    drawn_words::showGoodsName(shown, kFreeze);
    EXPECT_EQ(shown->find("written"), nullptr);
    EXPECT_EQ(shown->size(), engine::pictures::frame("awardfish_goods_003.png")->size);
  }
}

TEST_F(KitTest, AnEffectTakesItselfAwayAlsoWhenThereIsNothingToPlay) {
  std::string ended;
  const auto note = [&](const char* name) { return [&, name] { ended += name; }; };
  const auto frames = std::make_shared<engine::Animation>();
  frames->steps = {{engine::pictures::frame("coin.png")}, {engine::pictures::frame("star.png")}};
  const size_t before = view().children().size();
  effects::playSkeleton(view(), {}, "no such skeleton", "run", note("a"));
  effects::playFrames(view(), {}, engine::makeAnimation("none_%d.png", 0, 3, 0.1), note("b"));
  effects::playFrames(view(), {}, frames, note("c"));
  effects::playSkeleton(view(), {}, "reward", "Animation1", note("d"));
  EXPECT_EQ(ended, "") << "nothing ends inside the call";
  stage.frames(2);
  // The first two find nothing to play and end within two frames. The order in which the other two
  // end is left open, so later just the number of letters is checked.
  EXPECT_EQ(ended, "ab");
  stage.seconds(3);
  EXPECT_EQ(view().children().size(), before);
  EXPECT_EQ(ended.size(), 4u);
}

TEST_F(KitTest, TheMusicComesBackWithTheLastOneThatHeldIt) {
  MusicMgr::getInstance().setBackgroundMusicVolume(0.8f);
  auto first = std::make_unique<MusicHold>(), second = std::make_unique<MusicHold>();
  EXPECT_FLOAT_EQ(engine::sound::musicVolume(), 0);
  first.reset();
  EXPECT_FLOAT_EQ(engine::sound::musicVolume(), 0);
  second.reset();
  EXPECT_FLOAT_EQ(engine::sound::musicVolume(), 0.8f);
}

TEST_F(KitTest, APanelSlidesHomeFromWhereItIsAndOutAgain) {
  const auto node = std::make_shared<engine::Node>();
  node->setPosition(100, 100);
  view().add(node);
  SlidingPanel panel;
  // Home is where the node stands now, (100, 100); take moves it away by the offset, to (100,
  // 300).
  panel.take(node.get(), {0, 200});
  EXPECT_EQ(node->position(), (engine::Vec2{100, 300}));
  bool arrived = false;
  // The 0.5 is a wait before the movement, so after 0.6 s the panel is still on its way. The slide
  // out that follows starts from there, and the callback given here is not called.
  panel.slide(true, 0.5, [&] { arrived = true; });
  stage.seconds(0.6);
  const float halfWay = node->position().y;
  EXPECT_LT(halfWay, 300);
  panel.slide(false);
  stage.frames(2);
  EXPECT_GT(node->position().y, halfWay);
  EXPECT_FALSE(arrived);
  panel.slide(true, 0, [&] { arrived = true; });
  stage.seconds(0.4);
  EXPECT_EQ(node->position(), (engine::Vec2{100, 100}));
  EXPECT_TRUE(arrived);
}

TEST_F(KitTest, NobodyPaysUnaskedBecauseATextIsMissing) {
  UserData::getInstance().setPropNum(kDiamond, 50);
  int paid = 0;
  const auto press = [&](const std::optional<Question>& question) {
    // The purse holds exactly the price. Without a question the payment runs at once; for a
    // question whose text is missing one is made from the price, and nothing is paid until it is
    // confirmed.
    pay(view(), {.price = {kDiamond, 50}, .question = question}, [&] { ++paid; });
    stage.frames();
    return dialog(view());
  };
  EXPECT_EQ(press(std::nullopt), "");
  EXPECT_EQ(paid, 1) << "he has been asked already";
  EXPECT_EQ(press(Question{.text = texts::get("A_KEY_THAT_IS_MISSPELLED")}), "Pay 50 Diamonds?");
  EXPECT_EQ(paid, 1);
  stage.tap("tips_confirm");
  EXPECT_EQ(paid, 2);
}

// Else the purse would go on showing enough.
TEST_F(KitTest, WhoTheServerSaysHasTooLittleIsToldWhatHeHas) {
  int asked = 0;
  const engine::Owner listener;
  engine::subscribe(listener, events::kAnswerMissed, [&](const engine::Event&) { ++asked; });
  // The shortages listed ask once, in the hall as in the fishing room; other results do not, nor
  // does a shortage in kHoldem.
  struct {
    int scene, result, asked;
  } const cases[] = {{kMainHall, FAIL_GOLD_NOT_ENOUGH, 1},
                     {kFishingRoom, FAIL_DIAMOND_NOT_ENOUGH, 1},
                     {kMainHall, FAIL_REQ_DIAMOND_NOT_ENOUGH, 1},
                     {kMainHall, FAIL_GOODS_NOT_ENOUGH, 1},
                     {kMainHall, FAIL_ESSENCE_NOT_ENOUGH, 1},
                     {kMainHall, FAIL_SYSTEM, 0},
                     {kMainHall, OK, 0},
                     {kHoldem, FAIL_GOLD_NOT_ENOUGH, 0}};
  for (const auto& [tag, result, times] : cases) {
    showScene(tag, engine::make<BaseView>());
    SingleRequest<mtPtclExchange_body> exchange(view());
    exchange.onSuccess<mtPtclExchange_resp>([](const auto&, const auto&) {});
    answer(mtPtclExchange_resp{.sResult = static_cast<std::int16_t>(result)});
    // std::exchange reads the count and sets it back to 0, so each check counts for itself. The
    // reply above came before send and must bring nothing.
    EXPECT_EQ(std::exchange(asked, 0), 0) << "nobody has paid";
    exchange.send({.ucType = 3});
    answer(mtPtclExchange_resp{.sResult = static_cast<std::int16_t>(result)});
    EXPECT_EQ(std::exchange(asked, 0), times) << tag << " " << result;
  }
}
