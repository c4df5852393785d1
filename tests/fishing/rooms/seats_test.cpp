/*
 * Server messages about players go in, and the cannons, labels and panels of the seats are checked
 * afterwards. Seats are numbered by the server but shown at places on the screen, which depend on
 * the player's own seat, so a test must log in before it can tell where somebody is seen. Several
 * tests follow the money of a new level, which may reach the player through the opened goods, the
 * list of goods or the sums of his seat, and must count once whatever the order.
 */
#include "core/scene/windows.h"
#include "net/protocol/hall_goods.h"
#include "tests/fishing/rooms/room_test.h"

namespace {

class SeatsTest : public RoomTest {
 protected:
  bool isShown(const std::string& path) {
    const engine::Node* const found = room().find(path);
    return found && found->isVisible();
  }
  // A user info that has nothing but a seat number tells that the seat is empty.
  static mtDeskSIUserInfo nobody(int seat) {
    mtDeskSIUserInfo empty{};
    empty.ucSeatId = static_cast<std::uint8_t>(seat);
    return empty;
  }
};

}  // namespace

// From seats 2 and 3 the table is seen turned half round: seat 3 is at the bottom right, as place
// 1, and seat 0 at the top right, as place 2. That is why the gold of seat 0 is in UserInfo_2.
TEST_F(SeatsTest, OthersComeAndGoWhereTheyAreSeenFromSeatThree) {
  login(3);
  EXPECT_EQ(room().getPaoPosBySeatID(3), seatAnchor(kBottomRight));
  push(player(0, 77));
  PaoTai* const other = room().getPaoByUserSeat(kTopRight);
  ASSERT_TRUE(other);
  EXPECT_EQ(other->rotation(), 180);
  EXPECT_EQ(text("UserInfo_2/user_gold_num"), "77");

  push(nobody(0));
  EXPECT_FALSE(room().getPaoByUserSeat(kTopRight));
  EXPECT_FALSE(isShown("UserInfo_2"));
  // Must be ignored without disturbing the cannon that stands.
  push(player(9));  // there is no such seat
  EXPECT_TRUE(room().getPaoByUserSeat(kBottomRight));
}

TEST_F(SeatsTest, ANewLevelIsShownAndItsRewardOpened) {
  login();
  mtDeskSIUserLevelup levelup{};
  levelup.usUserLevel = 12;
  levelup.usGiftGoodsId = 61;
  push(levelup);
  EXPECT_EQ(user().level, 12);
  EXPECT_EQ(requests(mtPtclOpenGoods_body::kId), 1);
  const int before = requests(mtPtclGetPackage_body::kId);
  // The same answer comes twice for one request. The second must add nothing, so he has 4 and not
  // 8, and the list of goods is asked for once.
  for (int time = 0; time < 2; ++time)
    receive(mtPtclOpenGoods_resp{.sResult = OK, .usTypeGoods = 61, .ucNumRewards = 1, .kRewards = {{20, 4}}});
  EXPECT_EQ(user().getPropNum(20), 4u);
  EXPECT_EQ(requests(mtPtclGetPackage_body::kId), before + 1) << "for the gold and diamonds among them";
  // Another player's level neither changes his own nor opens goods for him.
  levelup.ucSeatId = 1;
  levelup.usUserLevel = 40;
  push(levelup);
  EXPECT_EQ(user().level, 12);
  EXPECT_EQ(requests(mtPtclOpenGoods_body::kId), 1);
}

// If the last list named gold, the next one will bring the new sum, so the reward of 700 is not
// booked yet. If it named only goods 20, no list can be relied on for gold and the 700 are added
// at once. Either way he ends with 700.
TEST_F(SeatsTest, GoldOfANewLevelIsBookedAtOnceUnlessTheListOfGoodsNamesIt) {
  login();
  const auto list = [](std::uint16_t goods, std::uint32_t count) {
    return mtPtclGetPackage_resp{.sResult = OK, .usTotal = 1, .usNumGoods = 1, .kGoods = {{goods, 0, count}}};
  };
  for (const std::uint16_t named : {20, kGold}) {
    SCOPED_TRACE(named);
    receive(list(named, 5000));
    // Sets his gold to 0, so that whatever is booked stands alone.
    push(player(0, 0));
    push(mtDeskSIUserLevelup{.usGiftGoodsId = 61, .usUserLevel = 12});
    receive(
        mtPtclOpenGoods_resp{.sResult = OK, .usTypeGoods = 61, .ucNumRewards = 1, .kRewards = {{1, 700}}});
    EXPECT_EQ(ownedGold(), named == kGold ? 0 : 700);
    receive(list(named, 700));
    EXPECT_EQ(text("UserInfo_0/user_gold_num"), "700");
    EXPECT_FALSE(room().getPaoByUserSeat(kBottomLeft)->levels.isBankRupt());
  }
}

// Such a server may tell the new sums of a seat before it answers, and its next list may be long in coming.
TEST_F(SeatsTest, MoneyOfNewLevelsIsBookedOnceAndShownThoughNoListNamesIt) {
  login();
  receive(mtPtclGetPackage_resp{.sResult = OK, .usTotal = 1, .usNumGoods = 1, .kGoods = {{20, 0, 4}}});
  const mtPtclOpenGoods_resp opened{
      .sResult = OK, .usTypeGoods = 61, .ucNumRewards = 2, .kRewards = {{kGold, 700}, {kDiamond, 10}}};
  // The sums of his seat, which may already contain the money of some of the new levels.
  const auto tell = [this](int gold, int diamonds) {
    mtDeskSIUserInfo own = player(0, gold);
    own.kUserInfo.iUserDiamond = diamonds;
    push(own);
  };
  // The number of levels whose money the server has put into the seat's sums before the goods are
  // opened. With 1 it tells 700 gold and 110 diamonds, so of the two answers just one may still
  // add something. The end is 1400 and 120 in each case.
  for (const int told : {0, 1, 2}) {  // of two levels
    SCOPED_TRACE(told);
    tell(0, 100);
    for (int level = 0; level < 2; ++level) push(mtDeskSIUserLevelup{.usGiftGoodsId = 61, .usUserLevel = 12});
    if (told > 0) tell(700 * told, 100 + 10 * told);
    for (int level = 0; level < 2; ++level) receive(opened);
    EXPECT_EQ(ownedGold(), 1400);
    EXPECT_EQ(user().getPropNum(kDiamond), 120u);
    EXPECT_EQ(text("UserInfo_0/user_gold_num"), "1400");
    EXPECT_EQ(text("UserInfo_0/user_diamond_num"), "120");
    EXPECT_FALSE(room().getPaoByUserSeat(kBottomLeft)->levels.isBankRupt());
  }
}

// A catch also raises the sums between the new level and its answer, and this rise must not be
// taken for the reward. 1000 won and 700 rewarded make 1700 gold; 30 and 10 diamonds come on top
// of the 100 he starts with.
TEST_F(SeatsTest, WhatHeHasWonMeanwhileHidesNoMoneyOfANewLevel) {
  login();
  receive(mtPtclGetPackage_resp{.sResult = OK, .usTotal = 1, .usNumGoods = 1, .kGoods = {{20, 0, 4}}});
  for (const std::uint16_t unanswered : {0, 60}) {  // an earlier level's, which the server has passed over
    SCOPED_TRACE(unanswered);
    push(player(0, 0));
    // This level is never answered. What is won while it waits must not be set against the reward
    // of the next one.
    if (unanswered != 0) push(mtDeskSIUserLevelup{.usGiftGoodsId = unanswered, .usUserLevel = 11});
    mtDeskSIFishing caught{.ucNumKilled = 1, .ucRewardsNum = 1, .kRewards = {{0, kDiamond, 30}}};
    caught.puiGold[0][0] = 1000;
    if (unanswered != 0) push(caught);
    push(mtDeskSIUserLevelup{.usGiftGoodsId = 61, .usUserLevel = 12});
    if (unanswered == 0) push(caught);
    receive(mtPtclOpenGoods_resp{
        .sResult = OK, .usTypeGoods = 61, .ucNumRewards = 2, .kRewards = {{kGold, 700}, {kDiamond, 10}}});
    EXPECT_EQ(ownedGold(), 1700);
    EXPECT_EQ(user().getPropNum(kDiamond), 140u);
  }
}

TEST_F(SeatsTest, APanelTellsWhoAPlayerIs) {
  login();
  mtDeskSIUserInfo other = player(1);
  other.ucVipLevel = 4;
  std::strcpy(other.kUserInfo.pcUserNick, "Mei");
  push(other);
  room().showUserPop(kBottomRight, true);
  EXPECT_TRUE(room().isUserPop(kBottomRight));
  EXPECT_EQ(text("USER_INFO_1/USER_NICKNAME"), "Mei");
  EXPECT_EQ(text("USER_INFO_1/VIP_MARK/VIP_NUM"), "4");
  // One panel is open at a time: his own closes the other player's.
  room().showUserPop(kBottomLeft, true);
  EXPECT_FALSE(room().isUserPop(kBottomRight));
  EXPECT_TRUE(isShown("USER_SELF_INFO_0"));
}

// ucMsgFlag gives the time in tenths of a second: 25 are 2.5 s. Both 2 and 200 are out of range
// and give 3.5 s instead. Each case looks 0.2 s before and 0.2 s after the end.
TEST_F(SeatsTest, WordsStayBesideTheCannonForTheirTime) {
  login();
  push(player(1));
  const struct {
    int tenths;
    double seconds;
  } cases[] = {{25, 2.5}, {2, 3.5}, {200, 3.5}};
  for (const auto& [tenths, seconds] : cases) {
    mtDeskCIChat said{};
    said.ucSeatId = 1;
    said.ucMsgFlag = static_cast<std::uint8_t>(tenths);
    std::strcpy(said.szMsg, "hello");
    push(said);
    EXPECT_EQ(text("Node_ChatInfo_1/Text_chatinfo"), "hello");
    stage.seconds(seconds - 0.2);
    EXPECT_TRUE(isShown("Node_ChatInfo_1")) << tenths;
    stage.seconds(0.4);
    EXPECT_FALSE(isShown("Node_ChatInfo_1")) << tenths;
  }
}

// His cannon stays the same object, since others may hold a pointer to it, but its raging mode
// ends. Other players vanish until the server names them again, while the places of the seats are
// kept.
TEST_F(SeatsTest, AfterAGapOnlyTheOwnCannonStands) {
  login(2);
  push(player(3));
  PaoTai* const own = room().getPaoByUserSeat(kBottomLeft);
  own->modes.displayPaoRaging(20);
  room().restoreBehindLoading();
  EXPECT_EQ(room().getPaoByUserSeat(kBottomLeft), own);
  EXPECT_FALSE(own->modes.isRaging());
  EXPECT_FALSE(room().getPaoByUserSeat(kBottomRight));
  EXPECT_EQ(room().getPaoPosBySeatID(3), seatAnchor(kBottomRight));
}

TEST_F(SeatsTest, ANewLoginMayLeadToAnotherSeat) {
  login(2);
  push(player(3));
  // Seat 1 is shown at the bottom right, where the cannon of seat 3 stood. The new login has to
  // clear both old places before the own cannon can stand there.
  receive(welcome(1));
  push(player(1));
  EXPECT_FALSE(room().getPaoByUserSeat(kBottomLeft));
  ASSERT_TRUE(room().getPaoByUserSeat(kBottomRight));
  EXPECT_TRUE(room().getPaoByUserSeat(kBottomRight)->isOwn());
  EXPECT_FALSE(isShown("UserInfo_0"));
}

TEST_F(SeatsTest, ChattingWaitsForTheCannonTheStayAndTheLastWords) {
  table("reset_data.conf", "[chatinfo]\nchat_gunlevel = 11\nchat_staytime = 9\nchat_interval = 5\n");
  FishData::getInstance().loadGameConfig();
  int opened = 0;
  // Counts the openings instead of building a window.
  windows::add(windows::kPopChat, [&opened]() -> std::shared_ptr<engine::Node> {
    ++opened;
    return nullptr;
  });
  login();
  // Asks for the chat, returns the tip that refused it and removes that tip, so the next call
  // doesn't find an old one. An empty string means no refusal.
  const auto refusal = [this] {
    room().showPopChat();
    for (const char* tip : {"CHAT_CANNON_NOT_ENOUGH", "CHAT_STAYTIME_NOT_ENOUGH", "CHAT_TOOFAST"}) {
      if (!room().child(tip)) continue;
      room().removeSmallTips(tip);
      return std::string(tip);
    }
    return std::string();
  };
  // The conditions are checked in this order: a cannon of level 11, then 9 s in the room, then 5 s
  // since the last words.
  EXPECT_EQ(refusal(), "CHAT_CANNON_NOT_ENOUGH");
  user().gunLevel = 11;
  room().updateUserInfo();
  EXPECT_EQ(refusal(), "CHAT_STAYTIME_NOT_ENOUGH");
  stage.seconds(9);
  room().setPopChatOneTime();
  EXPECT_EQ(refusal(), "CHAT_TOOFAST");
  EXPECT_EQ(opened, 0);
  stage.seconds(6);
  EXPECT_EQ(refusal(), "");
  EXPECT_EQ(opened, 1);
  // The window list outlives this test, and the function above refers to the local counter. It has
  // to be replaced before that counter is gone.
  windows::add(windows::kPopChat, []() -> std::shared_ptr<engine::Node> { return nullptr; });
}
