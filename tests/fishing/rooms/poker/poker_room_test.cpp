// The poker room: cards from the fish to the hand, who has finished, and the table of hands.
#include "fishing/rooms/poker/fish_alternate_poker.h"
#include "tests/fishing/rooms/contest/contest_test.h"

namespace {

// Sits in room 33 with one other player, five bullets each, after the contest has begun. drop()
// lays a card on the table as if from a fish, and grant() is the server's word that a card has
// gone into a hand.
class PokerRoomTest : public ContestTest {
 protected:
  PokerRoomTest() {
    use<FishAlternatePoker>(RoomType::poker);
    go(33);
    login();
    for (const int seat : {0, 1}) stand(seat, 0, 5, false);
    stage.seconds(3);  // until the contest has begun
    // Forgets what was sent on entering, so that the tests find only their own commands.
    commands();
  }

  static mtCompPokerIt card(int value, int suit = 2) {
    return {static_cast<std::uint8_t>(suit), static_cast<std::uint8_t>(value)};
  }
  void drop(const mtCompPokerIt& card, int seat = 0) {
    push(mtDeskSIDropPoker{.ucSeatId = seatByte(seat), .uiFishID = 77, .kDrop = {card, 15}});
  }
  void grant(const mtCompPokerIt& card, int seat = 0) {
    push(mtDeskSISelectPoker{.ucSeatId = seatByte(seat), .kPoker = card});
  }
  std::vector<DropPoker*> onTable() {
    std::vector<DropPoker*> cards;
    collect(room(), cards);
    return cards;
  }
  bool isShown(const char* widget) {
    const engine::Node* node = room().find(widget);
    return node && node->isVisible();
  }

 private:
  static std::uint8_t seatByte(int seat) { return static_cast<std::uint8_t>(seat); }
  // Walks through the whole tree of the room, because cards are found by their type and not by a
  // name.
  static void collect(engine::Node& node, std::vector<DropPoker*>& cards) {
    if (auto* card = dynamic_cast<DropPoker*>(&node)) cards.push_back(card);
    for (const auto& child : node.children()) collect(*child, cards);
  }
};

}  // namespace

TEST_F(PokerRoomTest, ACardFliesIsTouchedAndWaitsForTheServer) {
  // The place where the first card of the player comes to lie; a second lies at 568.
  const engine::Vec2 place{474.4f, 150};
  drop(card(14));
  drop(card(14), 1);
  ASSERT_EQ(onTable().size(), 2u);
  stage.press(place);
  stage.release();
  EXPECT_TRUE(commands<mtDeskCISelectPoker>().empty()) << "it is still on its way";
  stage.seconds(2);
  EXPECT_EQ(onTable()[0]->position(), place);
  stage.press(place);
  stage.release();
  // A second touch while the first is unanswered must not ask again, so exactly one command is
  // expected below.
  stage.press(place);
  stage.release();
  const auto wanted = commands<mtDeskCISelectPoker>();
  ASSERT_EQ(wanted.size(), 1u);
  EXPECT_EQ(wanted[0].kPoker.ucValue, 14);

  stage.seconds(20);
  ASSERT_EQ(onTable().size(), 1u) << "the other's has faded, the own one waits";
  drop(card(14), 1);
  // Both players have a card of the same value and suit on the table, so the seat has to decide
  // which one leaves.
  grant(card(14));
  ASSERT_EQ(onTable().size(), 1u) << "the same card of the other player stays";
  // The granted card has left its place for the hand.
  EXPECT_NE(onTable()[0]->position(), place);
  EXPECT_TRUE(room().find("Image_MyPokerPool/pokerpos0")->isVisible());
}

TEST_F(PokerRoomTest, ACardThatWasTouchedTooLateIsGone) {
  for (const int value : {3, 4}) drop(card(value));
  stage.seconds(2);
  for (const engine::Vec2 place : {engine::Vec2{474.4f, 150}, engine::Vec2{568, 150}}) {
    stage.press(place);
    stage.release();
  }
  // A refusal takes the card away, while an OK leaves it lying until the server grants it.
  reply(mtDeskCRSelectPoker{.sResult = FAIL_SYSTEM, .kPoker = card(3)});
  reply(mtDeskCRSelectPoker{.sResult = OK, .kPoker = card(4)});
  ASSERT_EQ(onTable().size(), 1u);
  EXPECT_EQ(onTable()[0]->card().ucValue, 4);
}

TEST_F(PokerRoomTest, AFullHandEndsItsPlayersGame) {
  // Four cards do not finish the hand; the fifth, below, does, and clears the table of the card
  // that can no longer be taken.
  for (int value = 10; value < 14; ++value) grant(card(value));
  drop(card(3));
  EXPECT_FALSE(isShown("PokerRsltType_0"));
  grant(card(14));
  EXPECT_TRUE(onTable().empty());
  EXPECT_TRUE(isShown("PokerRsltType_0"));
  EXPECT_TRUE(isShown("pokerstips"));
  // A sixth card, and one for a seat that does not exist, must be ignored without harm.
  grant(card(2));
  grant(card(2), 9);
  EXPECT_EQ(text("PokerUser_0/bulletnum"), "5");
}

TEST_F(PokerRoomTest, WhoHasCardsToTakeHasNotFinished) {
  drop(card(3));
  shoot(0);
  // The bullets are used up, but the card on the table can still be taken, so the end is not
  // announced.
  stage.seconds(4);
  EXPECT_FALSE(isShown("bullettips"));
  stage.seconds(14);  // the card has faded
  EXPECT_TRUE(isShown("bullettips"));
  EXPECT_TRUE(isShown("PokerRsltType_0"));

  drop(card(4));  // of a fish that the last bullet has hit late
  stage.seconds(2.5);
  EXPECT_FALSE(isShown("bullettips")) << "it would cover the card";
  stage.seconds(18);
  ASSERT_TRUE(isShown("bullettips"));

  // A catch that pays bullets takes back the end: both the tip and the type of the hand have to
  // disappear.
  catchFish(0, true);
  stage.seconds(1.5);
  EXPECT_FALSE(isShown("bullettips"));
  EXPECT_FALSE(isShown("PokerRsltType_0"));
}

TEST_F(PokerRoomTest, WhoComesBackFindsHisCards) {
  drop(card(3));
  // The hand and the table come in one message. They replace the card dropped before, so two cards
  // lie there and not three.
  mtDeskSIUserPoker cards{.ucPokerNum = 2, .ucDropNum = 2};
  cards.kPoker[0] = card(5);
  cards.kPoker[1] = card(6);
  cards.kDrop[0] = {card(7), 15};
  cards.kDrop[1] = {card(8), 15};
  stand(0, 0, 0, false);  // his last shot was lost on the way
  push(cards);
  EXPECT_EQ(onTable().size(), 2u);
  EXPECT_TRUE(isShown("Image_MyPokerPool/pokerpos1"));
  stage.tap("Image_MyPokerPool");  // nothing lies there
  stage.press({568, 150});
  stage.release();
  EXPECT_EQ(commands<mtDeskCISelectPoker>().size(), 1u);
  // One card goes into the hand and the other fades; only when both have left the table is he
  // finished.
  grant(card(8));
  stage.seconds(18);  // the other has faded
  EXPECT_TRUE(isShown("bullettips"));
}

TEST_F(PokerRoomTest, TheTableOfHandsMarksOneRow) {
  mtPtclCompResult_broadcast result{.ucRank = 2, .ucNumItems = 4};
  // The first two rows bear the same name, so the rank of 2 has to decide, and it marks the second
  // row, Item_1.
  const char* const names[] = {"Me", "Me", "C", "D"};  // another one has taken his name
  for (std::uint16_t i = 0; i < 4; ++i) {
    std::strcpy(result.kResultItem[i].pcNickName, names[i]);
    result.kResultItem[i].usIndex = i;
  }
  result.kResultItem[0].kReward = {29, 3600};
  room().showLeaveRoom();
  receive(result);
  stage.seconds(0.5);
  EXPECT_EQ(dialog(), "") << "nobody leaves with the result unread";
  EXPECT_FALSE(isShown("Item_0"));
  // A touch that is lost while the table is being built must not keep its rows from appearing.
  loseTouch();
  stage.seconds(2.2);
  for (int i = 0; i < 4; ++i)
    EXPECT_EQ(room().find("Item_" + std::to_string(i) + "/selfbg")->isVisible(), i == 1) << i;
  EXPECT_TRUE(isShown("Item_3"));
  EXPECT_EQ(text("Item_0/rewardnum"), "/3600");
  // Only the first row was given a reward; the others show no number.
  EXPECT_FALSE(isShown("Item_1/rewardnum"));
  stage.seconds(0.5);
  stage.tap("Image_PokerResultConfirm");
  EXPECT_EQ(SceneMgr::getInstance().getCurSceneType(), kMainHall);
}
