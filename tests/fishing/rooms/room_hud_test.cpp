// The panels around the sea: menu, relief gold, goods lists, guides, the pool, and wheels.
#include <gtest/gtest.h>

#include "core/scene/windows.h"
#include "tests/fishing/rooms/room_test.h"
#include "ui/kit/sub_dialog.h"

namespace {

class RoomHud : public RoomTest {
 protected:
  // Kind 0 answers the question whether there is relief, kind 1 its collection. What a test leaves
  // out stays zero, except for the 2 claims left.
  static mtDeskCRGiveGold relief(int kind, int result, int wait = 0, int gold = 0) {
    mtDeskCRGiveGold reply{};
    reply.ucGiveType = static_cast<std::uint8_t>(kind);
    reply.sResult = static_cast<std::int16_t>(result);
    reply.usLeftTime = static_cast<std::uint16_t>(wait);
    reply.ucLeftTimes = 2;
    reply.uiGiveGold = static_cast<std::uint32_t>(gold);
    return reply;
  }
  // The claims are set before the push, because the news of 0 gold is what makes the game ask for
  // relief. The pause gives it time to do so.
  void loseAll() {
    user().reliefClaimsLeft = 3;
    push(player(0, 0));
    stage.seconds(1.5);
  }
  float menuX() { return room().find("Node_menu")->position().x; }
};

TEST_F(RoomHud, MenuComesOutAndFoldsByItself) {
  login();
  stage.seconds(6);
  // Folded, the menu stands at 1136; taken out, it stands at 911, which is 225 further left.
  EXPECT_FLOAT_EQ(menuX(), 1136);
  stage.tap("Image_menu_click");
  stage.seconds(1);
  EXPECT_FLOAT_EQ(menuX(), 911);
  stage.tap("Image_menu_exit");
  stage.seconds(0.5);
  EXPECT_NE(dialog(), "");
  EXPECT_TRUE(room().find("Image_get_gold")->isVisible());
}

TEST_F(RoomHud, FewButtonsGiveWayUnderAFinger) {
  login();
  for (const auto& [button, scale] : {std::pair{"Image_get_gold", 0.95f}, {"Image_menu_click", 1.0f}}) {
    // The layout may give a button a scale of its own, so the pressed size is compared with the
    // size at rest and not with 1.
    const float atRest = room().find(button)->scaleX();
    stage.press(button);
    EXPECT_FLOAT_EQ(room().find(button)->scaleX(), atRest * scale) << button;
    stage.release();
    EXPECT_FLOAT_EQ(room().find(button)->scaleX(), atRest) << button;
  }
}

TEST_F(RoomHud, ReliefIsCountedOnceWhateverComesFirst) {
  // In the second round the new total of 800 arrives before the answer to the collection. Adding
  // the 800 of the answer to it would show 1600.
  for (const bool isToldBefore : {false, true}) {
    // The second round goes on in the same room, so he enters once.
    if (!isToldBefore) login();
    loseAll();
    const auto asked = commands<mtDeskCIGiveGold>();
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked[0].ucGiveType, 0);
    reply(relief(0, OK));
    stage.seconds(1);
    stage.tap("Image_alms_bg");
    // commands() hands over what has come since the last call, so this one command is the
    // collection and not the question from before.
    ASSERT_EQ(commands<mtDeskCIGiveGold>().size(), 1u);
    if (isToldBefore) push(player(0, 800));
    reply(relief(1, OK, 60, 800));
    EXPECT_EQ(ownedGold(), 800);
    room().removeAllSecondPop(false);
    stage.seconds(1);
  }
}

TEST_F(RoomHud, ReliefThatIsNeverAnsweredIsAskedForAgain) {
  login();
  loseAll();
  EXPECT_EQ(commands<mtDeskCIGiveGold>().size(), 1u);
  stage.seconds(17);
  // The first question was already taken out above, so this is a second one, sent within the 17
  // seconds of silence.
  EXPECT_EQ(commands<mtDeskCIGiveGold>().size(), 1u);
  reply(relief(0, OK));
  stage.seconds(17);
  stage.tap("Image_alms_bg");
  EXPECT_EQ(commands<mtDeskCIGiveGold>().size(), 1u) << "he has collected it";
  stage.seconds(17);
  const auto asked = commands<mtDeskCIGiveGold>();
  ASSERT_EQ(asked.size(), 1u);
  // An unanswered collection is not simply repeated: the game goes back to kind 0 and asks anew,
  // as the gold may already be booked.
  EXPECT_EQ(asked[0].ucGiveType, 0) << "the server may have given it";
  push(player(0, 2000));
  stage.seconds(40);
  // Once he has 2000 gold the asking must stop, even over 40 seconds.
  EXPECT_TRUE(commands<mtDeskCIGiveGold>().empty());
}

// It need not say which of the two it refuses.
TEST_F(RoomHud, ReliefWhoseCollectionFailsCanBeCollectedAgain) {
  login();
  loseAll();
  reply(relief(0, OK));
  // Two rounds show that a refusal leaves the relief collectable more than once.
  for (int time = 0; time < 2; ++time) {
    stage.seconds(1);
    // Throws away what was sent before, so that the count below belongs to this tap.
    commands();
    stage.tap("Image_alms_bg");
    const auto asked = commands<mtDeskCIGiveGold>();
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked[0].ucGiveType, 1);
    // The refusal carries kind 0 although kind 1 was asked for; the button has to stay usable all
    // the same.
    reply(relief(0, FAIL_SYSTEM));
    EXPECT_NE(dialog(), "");
    // The message would otherwise lie over the button that the next round taps.
    room().removeAllSecondPop(false);
  }
}

TEST_F(RoomHud, WhoHasGoldAsTheServerSaysIsToldHowMuch) {
  login();
  loseAll();
  const int before = requests(mtPtclGetPackage_body::kId);
  reply(relief(0, FAIL_GOLD_TOO_MUCH));
  // A refusal for too much gold means that the two sides disagree, so the game fetches the goods
  // list and takes its gold from there: 700 instead of 0.
  EXPECT_EQ(requests(mtPtclGetPackage_body::kId), before + 1);
  receive(mtPtclGetPackage_resp{.sResult = OK, .usTotal = 1, .usNumGoods = 1, .kGoods = {{kGold, 0, 700}}});
  EXPECT_EQ(ownedGold(), 700);
  EXPECT_FALSE(room().getPaoByUserSeat(kBottomLeft)->levels.isBankRupt());

  loseAll();  // a wheel's time has run out while he was away
  // iParam is the total and iAwardGold the part won. He is shown 900; adding the award to the 0 he
  // had here would give 500.
  push(E_CMD_FL_DESK_TURNTABLE_AWARD, mtDeskSITurntable{.iAwardGold = 500, .iParam = 900});
  EXPECT_EQ(ownedGold(), 900);
  EXPECT_EQ(text("UserInfo_0/user_gold_num"), "900");
}

TEST_F(RoomHud, WithoutAShopOnlyItsButtonsSayThatThereIsNone) {
  login();
  loseAll();
  for (int time = 0; time < 3; ++time) {
    // A tap on the sea without gold fires nothing and must not bring up the message about the shop
    // either.
    stage.tap(engine::Vec2{400, 400});
    stage.seconds(0.5);
    EXPECT_EQ(dialog(), "");
  }
  reply(relief(0, FAIL_GIVE_GOLD_CD, 60));
  stage.seconds(1);
  EXPECT_TRUE(stage.tap("Image_alms_bg"));
  stage.seconds(0.5);
  EXPECT_EQ(dialog(), "") << "he has only looked how long it takes";
  stage.tap("Image_get_gold");
  stage.seconds(0.5);
  EXPECT_EQ(dialog(), texts::get("CHARGE_NO_SHOP"));
}

TEST_F(RoomHud, GoodsComePageByPage) {
  constexpr int kUsedUp = 21;
  login();
  const int before = requests(mtPtclGetPackage_body::kId);
  user().setPropNum(kUsedUp, 1);
  // The page starts at 0 and holds 2 of 3 goods, so the game has to ask for the rest once.
  mtPtclGetPackage_resp page{OK, 0, 3, 2};
  page.kGoods[0].usType = 20;
  page.kGoods[0].uiNum = 7;
  receive(page);
  EXPECT_EQ(user().getPropNum(20), 7u);
  EXPECT_EQ(requests(mtPtclGetPackage_body::kId), before + 1);
  page.usIdxBeg = 2;
  page.usNumGoods = 0;  // nothing new: it is not asked again
  receive(page);
  EXPECT_EQ(requests(mtPtclGetPackage_body::kId), before + 1);
  EXPECT_EQ(user().getPropNum(kUsedUp), 1u) << "the rest has not come";
  // The page now ends where the list ends, but the total has changed from 3 to 2 between pages, so
  // the pages do not make up one list and nothing may be cleared from them.
  page.usTotal = 2;  // one of the first is used up, and another has taken its place
  receive(page);
  EXPECT_EQ(user().getPropNum(kUsedUp), 1u) << "it may be the one that has moved";
  receive(mtPtclGetPackage_resp{.sResult = OK});
  EXPECT_EQ(user().getPropNum(kUsedUp), 1u) << "an empty list lacks his gold, too";

  // Here one answer holds the whole list, 1 of 1. What it does not name is gone, so the goods of
  // type 21 drop to 0.
  receive(mtPtclGetPackage_resp{.sResult = OK, .usTotal = 1, .usNumGoods = 1, .kGoods = {{20, 0, 7}}});
  EXPECT_EQ(user().getPropNum(20), 7u);
  EXPECT_EQ(user().getPropNum(kUsedUp), 0u);
}

TEST_F(RoomHud, GuidesComeInOrderAndLieOverNothingElse) {
  std::vector<int> shown;
  // Stands in for the guide window: it notes the number and returns no node, so nothing is laid
  // over the room.
  windows::add(windows::kPopNewGuide, [&shown](int guide) {
    shown.push_back(guide);
    return std::shared_ptr<engine::Node>();
  });
  login();
  SubDialog countdown(room());
  countdown.open("PopCompStart.csb");
  room().checkShowNewGuide();
  room().setNewGuideEnable(2, 1);
  room().setNewGuideEnable(0, 1);
  stage.seconds(2);
  room().restoreBehindLoading();
  countdown.close();
  stage.seconds(2);
  // The countdown is closed by now, but the loading layer still covers the room, and that alone
  // holds the guides back.
  EXPECT_EQ(shown, std::vector<int>{});
  room().removeLoading();
  stage.seconds(2);
  // Guide 2 is enabled as well, but guide 1 before it is not. As soon as that one is enabled, both
  // follow in order.
  EXPECT_EQ(shown, std::vector<int>{0});
  room().setNewGuideEnable(1, 1);
  stage.seconds(2);
  EXPECT_EQ(shown, (std::vector<int>{0, 1, 2}));
  // The first factory refers to the local `shown`, so it has to be replaced before the test
  // returns.
  windows::add(windows::kPopNewGuide, [](int) { return std::shared_ptr<engine::Node>(); });
}

TEST_F(RoomHud, PoolRollsUpToItsValue) {
  login();
  mtDeskCRLotteryCfg pool{};
  pool.sResult = OK;
  pool.ucNumNeedKilled = 2;
  pool.uiBonusCur = 100;
  // The levels begin at 150, 200, 250 and so on up to 400. A pool of 100 reaches none, hence -1;
  // 205 has passed 200 but not 250, hence level 1.
  for (int level = 0; level < 6; ++level) pool.kItem[level].uiBonus = 150u + 50u * level;
  reply(pool);
  EXPECT_EQ(reachedPoolLevel(pool), -1);
  mtDeskSIBonusInfo more{};
  more.uiBonusCur = 205;
  push(more);
  // The number rolls, so it is read after it has had time to arrive at 205.
  stage.seconds(1.3);
  EXPECT_EQ(text("NumCoin"), "205");
  EXPECT_EQ(text("NumFish"), "1/2");
  EXPECT_EQ(reachedPoolLevel(user().getLotteryCfg()), 1);
}

TEST_F(RoomHud, OthersDrawAndWinUntilTheyLeave) {
  login();
  push(player(1, 100));
  push(player(2, 200));
  push(mtDeskSILotteryPre{0, 1});
  push(E_CMD_FL_DESK_TURNTABLE, mtDeskSITurntable{0, 1, 0, 0});
  stage.seconds(1);
  EXPECT_TRUE(room().find("LOTTERY_PRE_SEAT1"));
  push(E_CMD_FL_DESK_TURNTABLE_AWARD, mtDeskSITurntable{0, 1, 50, 150});
  // Seat 2 wins without a wheel having been started for it; its gold must still go from 200 to
  // 250.
  push(E_CMD_FL_DESK_TURNTABLE_AWARD, mtDeskSITurntable{0, 2, 50, 250});
  stage.seconds(3);
  EXPECT_FALSE(room().find("TURNTABLE_SEAT1"));
  EXPECT_EQ(text("UserInfo_1/user_gold_num"), "150");
  EXPECT_EQ(text("UserInfo_2/user_gold_num"), "250");
  push(mtDeskSILottery{0, 1, {2, 5}});
  stage.seconds(4);
  push(mtDeskSILotteryPre{0, 1});
  // A user without data stands for an empty seat. The draw that has just begun there must go with
  // him.
  mtDeskSIUserInfo nobody{};
  nobody.ucSeatId = 1;
  push(nobody);
  stage.seconds(1);
  EXPECT_FALSE(room().find("LOTTERY_PRE_SEAT1"));
  // Nothing is expected afterwards: the test is that a seat number far out of range is survived.
  push(mtDeskSILotteryPre{0, 200});  // there is no such seat
}

TEST_F(RoomHud, TheWindowsOfCardsAndWheelsAreHandedWhatTheyNeed) {
  login();
  // Weak, so that the test does not keep the window alive itself: it is expired unless the room
  // holds it.
  std::weak_ptr<engine::Node> wheel;
  int restored = 0;
  windows::add(windows::kPopTurntable, [&](const auto&) {
    const auto made = std::make_shared<engine::Node>();
    windows::listen<RoomRestored>(*made, windows::kPopTurntable, [&restored](const auto&) { ++restored; });
    wheel = made;
    return made;
  });
  for (const int popsIn : {0, 1}) {
    push(mtDeskSITurntableInfo{.ucPopIn = static_cast<std::uint8_t>(popsIn)});
    ASSERT_FALSE(wheel.expired());
    // Without ucPopIn the wheel stands at full size at once; with it, it starts at another scale.
    EXPECT_EQ(wheel.lock()->scaleX() == 1, popsIn == 0);
    room().removeAllFirstPop(false);
  }
  push(mtDeskSITurntableInfo{});
  room().restoreBehindLoading();
  EXPECT_EQ(restored, 1);
  // The factory above refers to locals of this test and must not outlive them.
  windows::add(windows::kPopTurntable, [](const auto&) { return std::shared_ptr<engine::Node>(); });

  // Until the window reports the 400 through noticeSelfGold(), the panel stays 400 behind and
  // shows 4600 instead of 5000.
  reply(mtDeskCROpenCard{.sResult = OK, .ucIsEnd = 1, .iTotalGold = 400});  // the window counts it first
  room().updateUserInfo();
  EXPECT_EQ(text("UserInfo_0/user_gold_num"), "4600");
  room().noticeSelfGold(400);
  EXPECT_EQ(text("UserInfo_0/user_gold_num"), "5000");
}

TEST_F(RoomHud, CompetitionsTellWhenTheyAreOpen) {
  // Times are hours times 100 plus minutes: 1230 reads 12:30 and 1305 reads 13:05.
  user().setRoomInfoComp(0, {.ucSpaceId = 1, .ucNumTime = 2, .pusTime = {1230, 1305}});
  login();
  room().onTouchCompBtn();
  stage.seconds(1);
  EXPECT_EQ(text("Node_prix/Text_time"), "12:30-13:05");
  stage.tap({40, 40});
  stage.seconds(1);
  EXPECT_FALSE(room().find("Panel_hall_compete"));
}

TEST_F(RoomHud, PanelsThatOthersOpenAreServed) {
  login();
  // The node gets the name of its layout, so that the checks below can find the panel in the room.
  const auto open = [this](const char* name) {
    const auto panel = centredLayout(std::string(name) + ".csb");
    panel->setName(name);
    room().showPop(panel);
    stage.seconds(1);
  };
  open("LevelUpGetGoods");
  stage.tap("Image_getgoodsconfirm");
  EXPECT_FALSE(room().find("ListView_goods_list"));
  open("PopSwitchToRoom3");
  stage.tap("Image_ToRm3BtnX");
  stage.seconds(1);
  EXPECT_FALSE(room().find("PopSwitchToRoom3"));
  open("PopSwitchToRoom3");
  stage.tap("Image_ToRm3BtnTr");
  EXPECT_EQ(user().roomId, 3);
}

TEST_F(RoomHud, GoodsOfANoticeAreBookedAtOnceAndShownLater) {
  login();
  room().showNotice("in the way");
  mtPtclNoticeWithGoods_bc notice{1, {{20, 4}}, ""};
  hear(messageOf(0x903A, notice));
  // Two notices of 4 make 8 at once, though a dialog is in the way. Showing the goods later must
  // not book them again, so it is still 8 at the end.
  hear(messageOf(0x903A, notice));
  EXPECT_EQ(user().getPropNum(20), 8u);
  room().removeAllSecondPop(false);
  stage.seconds(1);
  push(player(1));
  EXPECT_TRUE(room().isHeldUp());
  EXPECT_EQ(user().getPropNum(20), 8u);
}

}  // namespace
