// The way to a stronger cannon: the hint, the panel, the request and what becomes of its answer.
#include "tests/fishing/rooms/room_test.h"

namespace {

// Levels are paid for with diamonds up to kLastForDiamonds. The tests play the server's part and
// check that cost and gift are booked once, whichever message brings them.
class CannonUnlockTest : public RoomTest {
 protected:
  enum : int { kCost = 50, kGift = 120, kLastForDiamonds = 12 };

  // Level 12 has the multiple 1000, the one after it is smelted.
  CannonUnlockTest() {
    // Levels 1 to 11 have their own number as multiple; from 12 on it is (level - 11) * 1000, so
    // 12 gives 1000 and 13 gives 2000.
    std::string levels;
    for (int level = 1; level <= 14; ++level)
      levels += "[" + std::to_string(level) +
                "]\nGOLD_VALE = " + std::to_string(level < kLastForDiamonds ? level : (level - 11) * 1000) +
                "\nSHOT_SPEED_SCALE = 200\nSHOT_UNLOCK_DIAMOND = 50\nSHOT_UNLOCK_AWARD_GOLD = 120\n";
    table("cannon_multiple.conf", levels);
    loadTables();
  }
  // The level is set before the room is entered, the diamonds come with the login. After that the
  // room gets 1.6 seconds to settle, and what it has sent meanwhile is dropped so that asked()
  // starts from zero.
  void enter(int highest, unsigned diamonds) {
    user().gunLevel = highest;
    go(1);
    mtPtclLoginRoom_resp login = welcome();
    login.kUserInfo.iUserDiamond = static_cast<int>(diamonds);
    receive(login);
    push(calm());
    stage.seconds(1.6);
    commands();
  }
  static mtDeskSIFishCur calm() {
    mtDeskSIFishCur calm{};
    calm.ucState = 1;
    calm.usRefreshNorId = 999;
    return calm;
  }
  // Setting the number alone doesn't tell the room; the refresh makes it weigh the hint again.
  void give(unsigned diamonds) {
    user().setPropNum(kDiamond, diamonds);
    room().updateUserInfo();
  }
  // What the desk says when a level has been paid for.
  void grant(int level) {
    answer(level);
    push(mtDeskSIGunLevelup{{}, 0, static_cast<std::uint8_t>(level), kCost, kGift, 0});
  }
  void answer(int level) {
    mtDeskCRGunLevelup reply{};
    reply.sResult = OK;
    reply.ucDestGunLevel = static_cast<std::uint8_t>(level);
    reply.iGiveGold = kGift;
    this->reply(reply);
  }
  // Reading the commands also empties them: a second call counts just what was asked since the
  // first.
  std::size_t asked() { return commands<mtDeskCIGunLevelup>().size(); }
  bool isHintOut() { return room().find("Node_TipsPaoUp")->position().x == 0; }
  // A node that doesn't exist counts as not shown, so a panel may be gone or merely hidden.
  bool isShown(const std::string& path) {
    const engine::Node* const node = room().find(path);
    return node && node->isShown();
  }
  PaoTai& cannon() { return *room().getPaoByUserSeat(kBottomLeft); }
  int diamonds() { return static_cast<int>(user().getPropNum(kDiamond)); }
};

TEST_F(CannonUnlockTest, TheHintStaysAsLongAsTheLevelCanBePaidFor) {
  enter(10, kCost);
  EXPECT_TRUE(isHintOut());
  EXPECT_EQ(text("Node_TipsPaoUp/Node_coin/NumCoin"), "120");
  EXPECT_EQ(text("Node_TipsPaoUp/Node_coin/NumPrice"), "50");
  stage.seconds(10);
  EXPECT_TRUE(isHintOut());

  // One diamond short, 49 of 50, and the hint goes in.
  give(kCost - 1);
  stage.seconds(0.5);
  EXPECT_FALSE(isHintOut());

  // A tap brings it out with what is missing. A refresh must not cut this short: it is still out
  // 1.5 seconds after the tap and gone after 5.
  stage.tap("Panel_BtnPaoUp");
  stage.seconds(0.5);
  EXPECT_TRUE(isHintOut()) << "for a moment";
  EXPECT_EQ(text("Node_TipsPaoUp/Node_diamond/NumDiamond"), "49/50");
  room().updateUserInfo();
  stage.seconds(1);
  EXPECT_TRUE(isHintOut());
  stage.seconds(3.5);
  EXPECT_FALSE(isHintOut());

  give(kCost);
  room().popPaoTips();
  stage.seconds(0.5);
  EXPECT_TRUE(isHintOut());
}

TEST_F(CannonUnlockTest, ALevelIsAskedForOnceAndBookedOnce) {
  enter(10, 2 * kCost);
  const int gold = ownedGold();
  stage.tap("Image_TipsPaoUp");
  stage.seconds(0.5);
  // The first request is still open, so the second tap must not send another.
  stage.tap("Image_TipsPaoUp");
  EXPECT_EQ(asked(), 1u);
  grant(11);
  answer(11);  // comes twice
  EXPECT_EQ(user().gunLevel, 11);
  EXPECT_EQ(cannon().levels.getimaxLevel(), 11);
  EXPECT_EQ(cannon().look.getCurLevel(), 11);
  // 100 diamonds less one level at 50 leaves 50, in spite of three messages about it.
  EXPECT_EQ(diamonds(), kCost);

  // The server's sum already holds the gift of 120. Until the coins land, the own gold has to stay
  // below it, or the gift would be seen twice. Once nothing flies, the server's number is taken as
  // it is, here 777.
  push(player(0, gold + kGift));  // the coins are still flying
  EXPECT_LT(ownedGold(), gold + kGift);
  stage.seconds(4);
  EXPECT_EQ(ownedGold(), gold + kGift);
  push(player(0, 777));
  EXPECT_EQ(ownedGold(), 777);
}

TEST_F(CannonUnlockTest, TheRewardsOfTwoLevelsInARowAreBookedOnce) {
  enter(9, 2 * kCost);
  const int gold = ownedGold();
  // The second level is asked for 1.5 seconds after the first was granted, and the server's sum
  // with both gifts arrives while coins are in the air. The end must be gold + 240, not more.
  for (const int level : {10, 11}) {
    stage.tap("Image_TipsPaoUp");
    ASSERT_EQ(asked(), 1u);
    grant(level);
    stage.seconds(1.5);
  }
  push(player(0, gold + 2 * kGift));  // the coins of the second one are still flying
  stage.seconds(4);
  EXPECT_EQ(ownedGold(), gold + 2 * kGift);
}

TEST_F(CannonUnlockTest, WhatHeGetsWhileTheCoinsLandIsAskedForWhenTheyHave) {
  enter(10, kCost);
  const int gold = ownedGold(), prize = 500;
  stage.tap("Image_TipsPaoUp");
  grant(11);
  // The sum is 500 higher than the gift explains. It can't be settled while the coins fly, so the
  // room asks for the goods once they have landed.
  push(player(0, gold + kGift + prize));
  const int before = requests(mtPtclGetPackage_body::kId);
  stage.seconds(4);
  EXPECT_EQ(requests(mtPtclGetPackage_body::kId), before + 1);
}

TEST_F(CannonUnlockTest, ARefusalIsToldAndTheLevelMayBeAskedForAgain) {
  enter(10, kCost);
  // The second round proves that a refusal closes the request; if it stayed open, the tap would
  // send nothing.
  for (int time = 0; time < 2; ++time) {
    stage.tap("Image_TipsPaoUp");
    EXPECT_EQ(asked(), 1u);
    mtDeskCRGunLevelup refused{};
    refused.sResult = FAIL_DIAMOND_NOT_ENOUGH;
    const int before = requests(mtPtclGetPackage_body::kId);
    reply(refused);
    EXPECT_EQ(requests(mtPtclGetPackage_body::kId), before + 1) << "what has he, then?";
    EXPECT_EQ(dialog(), texts::get("E_RESULT_FAIL_7"));
    // The dialog is closed first, so that the next round can tap the hint again.
    stage.tap("tips_confirm");
    stage.seconds(0.5);
  }
  EXPECT_EQ(user().gunLevel, 10);
  EXPECT_EQ(diamonds(), kCost);
}

TEST_F(CannonUnlockTest, WhenTheAnswerIsLostTheServerTellsWhatBecameOfIt) {
  enter(10, kCost);
  push(player(0));
  // The request is lost in the first round, leaving level 10; in the second the level was granted
  // and just the answer is missing. The user info decides in both, and each round must be able to
  // ask afresh.
  for (const int reached : {10, 11}) {
    give(kCost);
    room().popPaoTips();
    stage.seconds(0.5);
    stage.tap("Image_TipsPaoUp");
    EXPECT_EQ(asked(), 1u);
    // The order is that of a return to the room: the restore begins, the user info comes, then the
    // reply that ends it, and last the state of the sea.
    room().restoreBehindLoading();
    mtDeskSIUserInfo me = player(0);
    me.ucGunLevelBig = static_cast<std::uint8_t>(reached);
    push(me);
    EXPECT_EQ(cannon().levels.getimaxLevel(), reached);
    mtDeskCRRestore back{};
    back.sResult = OK;
    reply(back);
    push(calm());
    stage.seconds(2);
    commands();
  }
}

TEST_F(CannonUnlockTest, ThePanelMovesOnAndEndsWhereSmeltingBegins) {
  enter(10, kCost - 1);
  room().popUnlockPao();
  room().find("Image_paounlock_x")->parent()->setName("levels");  // other panels have a Node_2 too
  stage.seconds(0.5);
  EXPECT_TRUE(isShown("levels/Node_0"));
  EXPECT_EQ(text("levels/Node_2/AtlasLabel_paolevel"), "11");
  // 49 diamonds don't pay for a level at 50: a dialog opens and no request goes out.
  stage.tap("levels/Node_2/Image_itembg");
  EXPECT_EQ(asked(), 0u) << "too dear";
  stage.tap("tips_confirm");  // the shop has no answer
  stage.seconds(0.5);

  give(10 * kCost);
  stage.tap("levels/Node_2/Image_itembg");
  EXPECT_EQ(asked(), 1u);
  grant(11);
  // The panel needs about a second to move on. Level 12 then stands in Node_3, labelled with its
  // multiple 1000, while Node_2 holds the level he has just got.
  stage.seconds(1.1);
  EXPECT_EQ(text("levels/Node_3/AtlasLabel_paolevel"), "1000");
  EXPECT_EQ(room().find("levels/Node_3")->position(), (engine::Vec2{568, 310}));
  stage.tap("levels/Node_2/Image_itembg");
  EXPECT_EQ(asked(), 0u) << "he has it";
  stage.tap("levels/Node_3/Image_itembg");
  EXPECT_EQ(asked(), 1u);
  // 12 is the last level for diamonds. After it the panel offers nothing to buy, the dialog points
  // to smelting and the button for the hint goes.
  grant(12);
  stage.seconds(0.5);
  EXPECT_FALSE(isShown("levels/Node_3/Image_itembg"));
  EXPECT_EQ(dialog(), texts::get("SMELT_IN_ROOM_TIPS"));
  EXPECT_FALSE(isShown("Panel_BtnPaoUp"));
}

TEST_F(CannonUnlockTest, ASmeltedLevelCountsOnce) {
  enter(kLastForDiamonds, kCost);
  // The same result arrives twice; the highest level must be 13 after both, not one more for each.
  for (int time = 0; time < 2; ++time) receive(mtPtclCRGunLevelup{.sResult = OK, .ucDestGunLevel = 13});
  EXPECT_EQ(cannon().levels.getimaxLevel(), 13);
}

TEST_F(CannonUnlockTest, AnothersLevelIsBookedForHim) {
  enter(10, kCost);
  push(player(1, 1000));
  // Seat 1 gains 1000 + 120 gold and pays 50 of its 100 diamonds. Seat 9 doesn't exist, and the
  // player's own diamonds stay as they were.
  for (const int seat : {1, 9})
    push(mtDeskSIGunLevelup{{}, static_cast<std::uint8_t>(seat), 11, kCost, kGift, 0});
  EXPECT_EQ(text("UserInfo_1/user_gold_num"), "1120");
  EXPECT_EQ(text("UserInfo_1/user_diamond_num"), "50");
  EXPECT_EQ(diamonds(), kCost);
}

}  // namespace
