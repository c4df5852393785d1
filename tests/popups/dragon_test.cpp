// The dragon's boxes, skills, heroes and questions, from the hall of the dragon nest.
#include "core/texts.h"
#include "engine/scrolling.h"
#include "hall/dragon/dragon_nest_hall.h"
#include "net/protocol/hall_goods.h"
#include "popups/social/dragon/box_socket.h"
#include "popups/social/dragon/help_colour.h"
#include "popups/social/dragon/opened_box.h"
#include "tests/popups/popups_test.h"

namespace {

// Drives the windows of the dragon nest with play() scripts against game.server, then compares
// sockets, labels and booked goods with what the server holds and has received. The fixture walks
// into the hall of the nest, and its helpers look lists up anew in the current scene, so they
// still work after a window was closed and opened again. Tests of lost or refused answers prepare
// the server first, with keepBack() or answer(), and press afterwards. The colours of the help are
// parsed directly, without a game.
constexpr int kWoodenBox = 51;

class NestWindows : public PopupsTest {
 protected:
  NestWindows() {
    play("tap Panel_Btn_YRCX\n expect Image_BtnBox");
    calmDown();
  }

  // The pointer that find() returns is dereferenced unchecked, so a script must have expected the
  // list before this is called.
  static engine::List& list(const char* name) {
    return *SceneMgr::getInstance().getCurScene()->find<engine::List>(name);
  }
  // Sockets count from 1 and list items from 0: socket(3) reads item(2). The cast throws
  // std::bad_cast if the row is of another type.
  static const DNBoxSockItem& socket(int id) {
    return dynamic_cast<const DNBoxSockItem&>(*list("ListView_BoxSock").item(id - 1));
  }
};

}  // namespace

TEST(HelpColour, IsThatOfTheLastBracket) {
  struct Case {
    const char* text;
    HelpColour colour;
  };
  // A later bracket replaces the earlier one whole: the alpha of 40 is not carried over to
  // [1,2,3], which gets 255. Parts that a bracket lacks are filled in, so [7] becomes 7, 252, 255,
  // 255, and a text without a bracket gives four times 255.
  for (const Case& c : {Case{"[255,200,0]", {255, 200, 0, 255}},
                        {"[10,20,30,40][1,2,3]", {1, 2, 3, 255}},
                        {"[7]", {7, 252, 255, 255}},
                        {"", {255, 255, 255, 255}}})
    EXPECT_EQ(getRGBA(c.text), c.colour) << c.text;
}

TEST_F(NestWindows, ABoxGoesIntoASocketAndIsOpened) {
  play("tap Image_BtnBox\n expect ListView_BoxSock");
  EXPECT_EQ(socket(1).state(), DNBoxSockItem::kHoldsBox);
  EXPECT_EQ(socket(2).state(), DNBoxSockItem::kEmpty);
  play("wait 0.5\n tap Image_BoxItem_1/Image_BoxIcon");
  calmDown();
  EXPECT_EQ(socket(2).state(), DNBoxSockItem::kHoldsBox);
  expectGoods("after a box went into a socket");

  play("tap Image_BoxItem_1/Image_BoxIcon\n tap tips_confirm\n expect tips_confirm gone");
  // The second box ends in a message instead of a request, so the count stays at the one sent for
  // socket 2.
  EXPECT_EQ(game.server->received(86), 1) << "no other socket is free";

  // Summed over four goods, so that a gain in one of them is enough. The lambda reads the bookings
  // anew at each call; booksBefore keeps the sum from before the opening.
  const auto books = [this] { return booked(23) + booked(24) + booked(25) + booked(26); };
  const auto goldBefore = booked(kGold), booksBefore = books();
  play("tap Image_BoxIconOpen\n wait 0.5\n tap Image_OpenBox\n expect Panel_AutoOpenBox\n wait 2.2");
  // Gold and books are compared while Panel_AutoOpenBox is still open: the booking must not wait
  // for the tap that closes it.
  EXPECT_GT(booked(kGold), goldBefore);
  EXPECT_GT(books(), booksBefore) << "for its skills";
  EXPECT_EQ(socket(1).state(), DNBoxSockItem::kEmpty);
  play("tap Panel_AutoOpenBox\n expect Panel_AutoOpenBox gone");
  expectGoods("after a box was opened for diamonds");

  play("tap Image_BoxSockLock\n tap tips_confirm\n expect tips_confirm gone");
  calmDown();
  EXPECT_EQ(socket(3).state(), DNBoxSockItem::kEmpty);
  expectGoods("after a socket was unlocked");
  play("tap Image_BoxX\n expect ListView_BoxSock gone\n tap Image_DnHallClose\n expect Image_quick_start");
  calmDown();
  expectAgreement("in the main hall");
}

TEST_F(NestWindows, EachAmountFromABoxStandsBelowItsOwnPicture) {
  play("tap Image_BtnBox\n expect ListView_BoxSock");
  OpenedBox box(*SceneMgr::getInstance().getCurView());
  // Ten equal goods with a ten-digit amount, handed over without a request, make the row as
  // crowded as this test needs it.
  box.showOpenBox(kWoodenBox, std::vector<mtDragonBoxGoods>(10, {kGold, 1'234'567'890}));
  play("wait 3.5");
  int amounts = 0;
  float end = 0;
  // A std::function, because the lambda calls itself by name to descend into the children.
  const std::function<void(const engine::Node&)> look = [&](const engine::Node& node) {
    const auto* const amount = dynamic_cast<const engine::NumberLabel*>(&node);
    if (amount && amount->text() == "/1234567890") {
      // Turns a share of a node's width into a design x: 0 is its left edge, 0.5 its middle, 1 its
      // right edge. Label and picture have different parents, so they can be compared only in
      // design coordinates.
      const auto across = [](const engine::Node& of, float part) {
        return of.toDesign({of.size().width * part, 0}).x;
      };
      EXPECT_FLOAT_EQ(across(node, 0.5f), across(*node.parent(), 0.5f));
      // The right edge of the amount before is carried along in end, so amounts that touch or
      // overlap fail. This relies on the children being visited from left to right.
      EXPECT_GT(across(node, 0), end);
      end = across(node, 1);
      ++amounts;
    }
    for (const auto& child : node.children()) look(*child);
  };
  look(*SceneMgr::getInstance().getCurScene());
  // Without this count the test would pass even if no label had matched.
  EXPECT_EQ(amounts, 10);
  EXPECT_LT(end, engine::kDesign.width);
}

// There nothing else asks for the goods.
TEST_F(NestWindows, ABoxIsBookedThoughTheConnectionBreaksAsItOpens) {
  constexpr int kGoodsList = mtPtclGetPackage_body::kId;
  play("tap Image_BtnBox\n expect ListView_BoxSock\n wait 0.5\n tap Image_BoxIconOpen\n wait 0.5");
  calmDown();
  const int before = game.server->received(kGoodsList);
  game.server->keepBack(kGoodsList);
  play("tap Image_OpenBox");
  // The request has to arrive before the connection is closed; otherwise the loss would hit the
  // question and not its held answer.
  ASSERT_TRUE(until([&] { return game.server->received(kGoodsList) > before; }));
  game.server->closeAll();
  game.server->release();
  seconds(8);
  expectGoods("in the end");
}

TEST_F(NestWindows, WhatIsDoneWhenTheConnectionBreaksIsThereAfterwards) {
  struct Step {
    int request;
    const char* press;
    int socket;
    DNBoxSockItem::State state;
  };
  play("tap Image_BtnBox\n expect ListView_BoxSock");
  // Each step uses a socket of its own, 2, 1 and 3, so the state checked afterwards cannot stem
  // from another step.
  for (const Step& step :
       {Step{86, "tap Image_BoxItem_1/Image_BoxIcon", 2, DNBoxSockItem::kHoldsBox},
        {85, "tap Image_BoxIconOpen\n wait 0.5\n tap Image_OpenBox", 1, DNBoxSockItem::kEmpty},
        {87, "tap Image_BoxSockLock\n wait 0.5\n tap tips_confirm", 3, DNBoxSockItem::kEmpty}}) {
    SCOPED_TRACE(step.press);
    game.server->keepBack(step.request);
    play(std::string("wait 0.5\n") + step.press);
    ASSERT_TRUE(arrives(step.request));
    game.server->closeAll();
    game.server->release();
    play("tap tips_confirm\n expect tips_confirm gone");  // connect again?
    calmDown();
    EXPECT_EQ(socket(step.socket).state(), step.state);
    expectGoods("after the loss");
    // The new connection must show the result without the request going out again; a second one
    // would pay or place twice.
    EXPECT_EQ(game.server->received(step.request), 1);
  }
}

TEST_F(NestWindows, ABoxOpensForNothingAsSoonAsNoPriceIsShown) {
  // A single socket whose box has 4 left to wait and would cost 20 to open at once, so the price
  // disappears while the dialog is open.
  game.server->answer(mtPtclDragonBox_resp{
      .sResult = OK,
      .ucBoxArg = 2,
      .ucSockNum = 1,
      .pkSockInfo = {{.ucState = 1, .usBoxType = kWoodenBox, .usQuickOpenCost = 20, .uiLeftTimeToOpen = 4}}});
  play(
      "tap Image_BtnBox\n expect ListView_BoxSock\n wait 0.5\n tap Image_BoxIconOpen\n expect Image_OpenBox");
  const engine::Node& dialog = *SceneMgr::getInstance().getCurScene()->find("Image_OpenBox")->parent();
  // The press must come after the price has gone, since ucQuickOpen is expected to be 0 from that
  // moment.
  ASSERT_TRUE(until([&] { return !dialog.find("AtlasLabel_DiamondNum")->isVisible(); }));
  play("tap Image_OpenBox");
  ASSERT_TRUE(arrives(85));
  EXPECT_EQ(game.server->last<mtPtclDragonBoxOpen_invoke>(85).ucQuickOpen, 0);
}

TEST_F(NestWindows, AWindowWithoutDataSaysSoOnceAndCloses) {
  game.server->answer(mtPtclDragonBox_resp{.sResult = FAIL_SYSTEM});
  game.server->answer(mtPtclDragonUserInfo_resp{.sResult = FAIL_SYSTEM});
  game.server->answer(mtPtclGetDragonRank_resp{.sResult = FAIL_SYSTEM});
  // One tap has to clear the message for good: a second message for the same failure would keep
  // tips_confirm on the screen.
  for (const char* const button : {"Image_BtnBox", "Image_BtnLevelUp", "Image_BtnRank"})
    play(std::string("tap ") + button + "\n tap tips_confirm\n expect tips_confirm gone");
  play("tap Image_DnHallClose");
}

TEST_F(NestWindows, ARefusedUnlockingCanBeTriedAgain) {
  play("tap Image_BtnBox\n expect ListView_BoxSock\n wait 0.5");
  game.server->answer(mtPtclDragonBoxBuy_resp{.sResult = FAIL_SYSTEM});
  // The first tips_confirm agrees to the unlocking, the second closes the refusal. The second
  // round fails if the first has left the lock dead.
  for (int i = 0; i < 2; ++i)
    play("tap Image_BoxSockLock\n tap tips_confirm\n wait 0.5\n tap tips_confirm\n expect tips_confirm gone");
  EXPECT_EQ(game.server->received(87), 2);
}

TEST_F(NestWindows, AStepRaisesTheLineHereAndInTheHall) {
  play("tap Image_BtnLevelUp\n expect Image_LevelUp_2\n wait 0.5\n tap Image_LevelUp_2");
  calmDown();
  EXPECT_EQ(drive::shownText("Node_2/AtlasLabel_ExpNum"), "70/100");
  // At 70 of 100 the level is not yet full; the next tap completes it and brings the panel.
  EXPECT_FALSE(SceneMgr::getInstance().getCurScene()->find("Panel_NextLvUp"));
  play(
      "tap Image_LevelUp_2\n expect Panel_NextLvUp\n wait 1.3\n tap Panel_NextLvUp\n expect Panel_NextLvUp "
      "gone");
  EXPECT_EQ(drive::shownText("Node_2/AtlasLabel_CurLevel"), "5");
  EXPECT_EQ(drive::shownText("Node_2/AtlasLabel_CDValue"), "19.5");
  EXPECT_EQ(drive::shownText("Node_Left/AtlasLabel_LevelUp_2"), "5");
  // Books for two more steps.
  for (int i = 0; i < 2; ++i) {
    play("tap Image_LevelUp_2");
    calmDown();
  }
  play("tap Image_LevelUp_2\n tap tips_confirm");
  // Two taps above and two in the loop make four requests. The fifth finds no books and ends in a
  // message, not in a request.
  EXPECT_EQ(game.server->received(83), 4);
  play("tap Image_LvupX\n wait 0.5\n tap Image_DnHallClose\n expect Image_quick_start");
  calmDown();
  expectAgreement("after books were read");
}

TEST_F(NestWindows, LongListsCanBeScrolledWhenTheyAreWhole) {
  play("tap Image_BtnRank\n expect LOADING_SPRITE\n expect LOADING_SPRITE gone");
  // Counted after the loading sprite has gone, because rows are still being added while it is
  // shown.
  EXPECT_EQ(list("ListView_RankList").count(), 20);
  EXPECT_TRUE(list("ListView_RankList").isTouchable());
  play("tap Image_RankX\n wait 0.5\n tap Image_BtnHelp\n expect LOADING_SPRITE\n expect LOADING_SPRITE gone");
  EXPECT_EQ(list("ListView_HelpList").count(), 7);
  play("tap Image_HelpX\n expect ListView_HelpList gone");
}
