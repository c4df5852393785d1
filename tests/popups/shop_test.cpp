// The windows of the shop, played in the hall: what they tell, what they take, what they give.
#include <string>

#include "core/host/java_bridge.h"
#include "core/texts.h"
#include "engine/scrolling.h"
#include "hall/main/game_main.h"
#include "net/protocol/charge.h"
#include "net/protocol/gifts.h"
#include "tests/popups/popups_test.h"

namespace {

// The crystals are goods 8 to 11, right up to the essence, so loops over them end before kEssence.
constexpr int kFirstCrystal = 8, kEssence = 12;

// Of the message box on top; empty when there is none.
std::string dialog() {
  const auto* const scroll =
      SceneMgr::getInstance().getCurScene()->find<engine::ScrollView>("Text_ScrollView");
  // The text is the first child in the scrolled area. The cast to a reference throws if that child
  // is anything but a text, so a change in the box's layout ends the test instead of giving an
  // empty answer.
  return scroll ? dynamic_cast<const engine::Text&>(*scroll->inner().children().front()).text() : "";
}

// Reads the number on the screen, which may differ from the player's data for a while, as long as
// a prize waits to be taken.
std::string shownGold() {
  return drive::shownText("AtlasLabel_gold_num");
}

// Opens the wheel for a player with 100,000 gold. A spin costs 10,000, which is where the 90,000
// and 80,000 in the tests come from.
class LotteryTest : public PopupsTest {
 protected:
  LotteryTest() : PopupsTest([](peer::World& world) { world.goods[kGold] = 100000; }) {
    open(windows::kPopLotteryDisk);
    play("expect start_btn");
  }
};

// Stocks a player with a level 36 cannon so that he can pay both ways, with crystals and essence
// or with diamonds alone, and enters through the hall's button.
class SmeltTest : public PopupsTest {
 protected:
  SmeltTest()
      : PopupsTest([](peer::World& world) {
          world.gunLevel = 36;
          world.goods[kDiamond] = 20000;
          for (std::size_t crystal = kFirstCrystal; crystal < kEssence; ++crystal) world.goods[crystal] = 40;
          world.goods[kEssence] = 30;
        }) {
    play("tap Image_fsmelt\n expect Image_fsmelt_confirm");
  }
};

// The constructors are inherited so that a test class can still prepare the server's world before
// the player arrives.
class MonthCardTest : public PopupsTest {
 protected:
  using PopupsTest::PopupsTest;
  static constexpr int kGiftRequest = 27;

  // Nothing has greeted him: today's gift has not been taken yet.
  void offerGift() { UserData::getInstance().monthGiftState = 0; }
  // Takes a gift whose window is on its way, whether a tap, the arrival in the hall or a purchase
  // has brought it. It expects exactly one request for it since the test began, and 29 days left
  // on the card.
  void takeGift() {
    play("expect getgoods_confirm");
    calmDown();
    play("tap getgoods_confirm\n expect getgoods_confirm gone");
    EXPECT_EQ(game.server->received(kGiftRequest), 1);
    EXPECT_EQ(user.monthGiftState, 1);
    EXPECT_EQ(user.monthCardDays, 29);
    expectAgreement("after the gift");
  }
};

}  // namespace

TEST_F(LotteryTest, TheTopBarLearnsOfAPrizeWhenThePlayerTakesIt) {
  const std::string before = shownGold();
  play("tap start_btn\n tap tips_confirm\n expect get_btn");
  // While the prize waits, the top bar must show neither it nor the price, or it would tell the
  // result early.
  EXPECT_EQ(shownGold(), before);
  EXPECT_EQ(drive::shownText("vip_num"), "/2");
  play("tap get_btn");
  expectAgreement("once it is taken");
}

TEST_F(LotteryTest, ADrawGoesOutOnceAndAfterALossTheWheelsComeAnew) {
  game.server->keepBack(mtPtclLottery_invoke::kId);
  play("tap start_btn\n tap tips_confirm");
  // The draw is paid on the server, 100,000 - 10,000, while its reply is held back. So the player
  // does not know the result yet when the connection goes.
  ASSERT_TRUE(until([&] { return booked(kGold) == 90000; }));
  SceneMgr::getInstance().showWait(false);  // as any other reply does
  play("tap start_btn\n wait 0.5");
  loseConnection();
  seconds(1);
  SceneMgr::getInstance().send(Request::ping);  // brings the next connection
  // Five spins are left before a draw, so 4 proves that the second tap on the button sent no
  // second one.
  play("expect lottery_text = VIP 4, spins left today: 4");
  calmDown();
  expectAgreement("after the loss");
}

TEST_F(LotteryTest, ADrawIsBookedAlsoWhenThePlayerHasLeftTheWheel) {
  game.server->keepBack(mtPtclLottery_invoke::kId);
  play("tap start_btn\n tap tips_confirm");
  ASSERT_TRUE(until([&] { return booked(kGold) == 90000; }));
  SceneMgr::getInstance().showWait(false);
  play("tap Image_LotteryDiskX\n expect Image_LotteryDiskX gone");
  // The reply arrives when there is no wheel to show it, and the gold and the prize have to be
  // booked all the same.
  game.server->release();
  calmDown();
  expectAgreement("in the hall");
}

TEST_F(LotteryTest, AsksNoMoreWhenThePlayerHasTickedIt) {
  // The tick is set in the first box, so the second draw goes straight from the button to the
  // prize.
  play(R"(
      tap start_btn
      tap SIGN_NEXT_TIPS
      tap tips_confirm
      tap get_btn
      tap start_btn
      tap get_btn)");
  EXPECT_EQ(booked(kGold), 100000u - 2 * 10000 + 0);
  // The tick holds for its own wheel: the one to the right asks again and needs its confirmation.
  play("tap Image_LotteryDiskRight\n wait 0.5\n tap start_btn\n tap tips_confirm\n tap get_btn");
  expectAgreement("after a spin of each wheel");
}

TEST_F(LotteryTest, ARefusalThatDoesNotSayWhatItIsForEndsTheWait) {
  game.server->on<mtPtclLottery_invoke>([](peer::Client& client, const mtPtclLottery_invoke&) {
    // Only the result is filled in; the type and the command stay 0, so the window cannot match
    // the refusal to its draw by them.
    client.send(mtPtclLottery_resp{.sResult = FAIL_SYSTEM});
  });
  // The second time shows that the first refusal has left the button in working order and used up
  // no spin.
  for (int time = 0; time < 2; ++time) {
    play("tap start_btn\n tap tips_confirm\n wait 1");
    EXPECT_EQ(dialog(), texts::failure(FAIL_SYSTEM));
    EXPECT_FALSE(SceneMgr::getInstance().isShowWait());
    play("tap tips_confirm\n expect tips_confirm gone\n expect lottery_text = VIP 4, spins left today: 5");
  }
}

TEST_F(LotteryTest, APrizeThatIsNotOnTheWheelIsNone) {
  game.server->on<mtPtclLottery_invoke>([](peer::Client& client, const mtPtclLottery_invoke& request) {
    // The segments are numbered 0 to 7. Entry 8 does exist in the reply, but it carries a price,
    // as the next test shows, and must not be paid out as gold.
    mtPtclLottery_resp reply{
        .sResult = OK, .ucType = request.ucType, .ucCMDID = request.ucCMDID, .ucRewardIdx = 8};
    reply.kRewards[8] = {kGold, 10000};
    client.send(reply);
  });
  play("tap start_btn\n tap tips_confirm\n wait 0.5\n tap tips_confirm");
  expectAgreement("nothing is booked");
  play("tap Image_LotteryDiskX\n expect Image_LotteryDiskX gone");
}

// In ten thousands, as its texts count, that would be 20000, and 25K on the button.
TEST_F(PopupsTest, AWheelAsksForTheWholePriceAndBringsItsPrizeAtLeastOnce) {
  constexpr int kFreeze = 3;
  // This answers the question at the opening too, which is how the price of 25500 from entries 8
  // and 9 gets onto the button. As ucRewardIdx stays 0, the prize is entry 0, two pieces.
  game.server->on<mtPtclLottery_invoke>([](peer::Client& client, const mtPtclLottery_invoke& request) {
    mtPtclLottery_resp reply{
        .sResult = OK, .ucType = request.ucType, .ucCMDID = request.ucCMDID, .ucLastTimes = 1};
    reply.kRewards[0] = {kFreeze, 2};
    reply.kRewards[8] = reply.kRewards[9] = {kGold, 25500};
    client.send(reply);
  });
  // Only the player's own count is set here, not the server's, so the end is checked by number:
  // 30000 - 25500 = 4500.
  UserData::getInstance().setPropNum(kGold, 30000);
  const std::uint32_t before = user.getPropNum(kFreeze);
  open(windows::kPopLotteryDisk);
  play("expect need_num = 25500\n expect need_unit hidden\n tap start_btn\n expect tips_confirm");
  EXPECT_EQ(dialog(), "Spin the wheel for 25500 gold?");
  play("tap tips_confirm\n tap get_btn");
  EXPECT_EQ(user.getPropNum(kGold), 4500u);
  EXPECT_EQ(user.getPropNum(kFreeze), before + 2);
}

TEST_F(SmeltTest, PaysWhatEachSmeltCostsWithLuckAndWithout) {
  // The outcomes come in a fixed order: the first smelt succeeds and the second fails, so these
  // steps cannot change places. The tap in the middle of the screen puts the success away.
  play("tap Image_fsmelt_confirm\n expect Sprite_fsmelt_success_light\n wait 0.3\n tap 568 320");
  EXPECT_EQ(user.gunLevel, 37);
  expectAgreement("after a success");
  play("expect Sprite_fsmelt_success_light gone\n tap Image_fsmelt_confirm\n tap Image_melt_fail_confirm");
  // A failure is paid for as well but leaves the cannon at 37.
  EXPECT_EQ(user.gunLevel, 37);
  expectAgreement("after a failure");
  play("tap Image_fsmelt_diamond\n expect Sprite_fsmelt_success_light\n wait 0.3\n tap 568 320");
  EXPECT_EQ(user.gunLevel, 38);
  play("tap Image_melt_close\n expect Image_melt_close gone");
  calmDown();
  expectAgreement("what diamonds alone have cost shows after the window has closed");
}

TEST_F(SmeltTest, AFailureSaysWhetherItLeavesEssence) {
  for (const int back : {0, 5}) {
    game.server->answer(mtPtclCRGunLevelup{.sResult = FAIL_GUN_LEVELUP, .iPropReturn = back});
    // The number and the sentence have to fit together: 0 goes with Text_NoneBack, 5 with
    // Text_SomeBack, and the other one must be hidden.
    play("tap Image_fsmelt_confirm\n expect AtlasLabel_back_prop_num = " + std::to_string(back) +
         (back ? "\n expect Text_SomeBack\n expect Text_NoneBack hidden"
               : "\n expect Text_NoneBack\n expect Text_SomeBack hidden") +
         "\n tap Image_melt_fail_confirm\n expect Image_melt_fail_confirm gone");
  }
}

TEST_F(SmeltTest, ARefusedSmeltWithDiamondsLeavesThePriceOfTheNextOne) {
  // The diamonds vanish on the server only. The player's side still believes it can pay, so the
  // request goes out and it is the server that refuses.
  game.server->whileWaiting([&] { return game.world.goods[kDiamond] = 0; });
  play("tap Image_fsmelt_diamond\n tap tips_confirm");
  game.server->whileWaiting([&] { return game.world.goods[kDiamond] = 20000; });
  SceneMgr::getInstance().goodsOutdated();  // he has bought some
  seconds(1);
  // This smelt is paid with crystals. If the diamonds of the refused one were still noted as its
  // price, the two sides would no longer agree.
  play("tap Image_fsmelt_confirm\n expect Sprite_fsmelt_success_light");
  expectAgreement("after the smelt that succeeded");
}

TEST_F(PopupsTest, SmeltingDoesNotOpenForCannonsThatAreUnlocked) {
  // The window has to be refused on opening, not shown empty; the player here is the plain one of
  // PopupsTest, without the cannon of SmeltTest.
  EXPECT_FALSE(windows::open(windows::kPopMelt));
}

TEST_F(PopupsTest, TheMallKeepsToItsLimitsAndToVipLevels) {
  open(windows::kPopExchange);
  play("expect Image_exc_btn");
  calmDown();
  // A button can be tapped only where it is on the screen, so the list jumps to its end for offers
  // from 3 on. The list is looked up anew each time, and the pause lets a box appear.
  const auto press = [&](int offer) {
    auto* const list = SceneMgr::getInstance().getCurScene()->find<engine::List>("ListView_body");
    list->jumpTo(offer < 3 ? 0 : 100);
    const auto* const button = list->item(offer)->find("Image_exc_btn");
    stage.tap(button->toDesign({button->size().width / 2, button->size().height / 2}));
    seconds(0.6);
  };
  const auto exchange = [&](int offer) {
    press(offer);
    play("tap tips_confirm\n expect getgoods_confirm");
    calmDown();
    play("tap getgoods_confirm");
    calmDown();
    expectAgreement("after an exchange");
    // The offer is used up by now, so pressing it again must bring no question.
    press(offer);
    EXPECT_EQ(dialog(), "") << offer;
  };
  press(6);
  EXPECT_EQ(dialog(), texts::get("EXCHANGE_MALL_TIP_6"));
  play("tap tips_confirm");
  exchange(1);  // only once for each player
  exchange(5);  // the last one
}

TEST_F(PopupsTest, TheVipPagesEndWithTheHighestLevel) {
  open(windows::kVipPop);  // at level 4
  // Five taps lead from level 4 to level 9, where the button to the right must go.
  for (int level = 5; level <= 9; ++level) play("tap Image_right_btn\n wait 0.3");
  play("expect Image_right_btn hidden\n tap Image_left_btn\n expect Image_right_btn");
}

TEST_F(PopupsTest, AGiftPackShowsAllThatItHolds) {
  constexpr std::int64_t kHour = 3600, kDay = 24 * kHour;
  const std::string skin = FishData::getInstance().getCannonEquipInfo(3).cannon_name;
  struct Case {
    std::vector<mtGoodsVal> goods;
    std::int64_t seconds;  // of its cannon
    std::string shown;
  };
  // Gold takes neither of the two item places. Goods fill them first and the cannon gets one only
  // if it is left, so two goods push it out. What finds no place goes into Text_Others: of three
  // goods and a cannon, the third and the skin. The cannon's time is shown short, two days as 2
  // and an hour as 1.
  for (const Case& c :
       {Case{{{kGold, 500}, {3, 7}}, kHour, "Item_2/Name_Gun/Num = 1"},
        Case{{{3, 7}}, 2 * kDay, "Item_2/Name_Gun/Num = 2"}, Case{{{3, 7}}, 0, "Item_2/Name_Gun/Num = 0"},
        Case{{{3, 7}, {4, 9}}, kDay, "Item_2/Name/Num = 9"},
        Case{{{3, 7}, {4, 9}, {kGold, 5}, {5, 2}}, kDay, "Text_Others = + 2 Bomb, " + skin},
        Case{{{41, 1}}, kDay, "Item_1/Name/written = Captain's Hat"}}) {
    mtPtclGetTimedGift_resp reply{.ucNumGift = 1};
    reply.kGift[0] = {.iRMB = 650,
                      .sPayPoint = 100,
                      .ucNumGoods = static_cast<std::uint8_t>(c.goods.size()),
                      .ucNumGun = 1};
    // The goods are copied into the fixed array of the reply, and ucNumGoods above has to tell how
    // many of its entries count.
    std::ranges::copy(c.goods, reply.kGift[0].kGoods);
    reply.kGift[0].kGun[0] = {3, c.seconds};
    game.server->answer(reply);
    play("tap Image_firstcharge\n expect NumRMB = 6.50\n expect " + c.shown);
    play("tap Image_TimeGiftX\n expect Image_TimeGiftX gone");
  }
}

TEST_F(MonthCardTest, TheWindowGetsTheGiftOnceAndCloses) {
  offerGift();
  open(windows::kPopMonthCard);
  // The reply is held back so that a second tap can fall between request and answer. takeGift then
  // finds that only one request went out.
  game.server->keepBack(kGiftRequest);
  play("tap get_private_get_btn\n wait 0.5");
  SceneMgr::getInstance().showWait(false);
  play("tap get_private_get_btn\n wait 0.5");
  game.server->release();
  takeGift();
  play("expect month_close gone");
}

TEST_F(MonthCardTest, AGiftWhoseAnswerIsLostIsThereAllTheSame) {
  offerGift();
  open(windows::kPopMonthCard);
  game.server->keepBack(kGiftRequest);
  play("tap get_private_get_btn");
  // The request has to reach the server before the connection is cut, or the gift would not have
  // been given at all.
  ASSERT_TRUE(arrives(kGiftRequest));
  loseConnection();
  seconds(1);
  open(windows::kPopBag);  // asks for what is in it
  calmDown();
  // The refresh has to bring the news that the gift is taken, with the request count still at 1:
  // asking for the gift again would be wrong.
  GameMain::current()->startHallRefresh();
  calmDown();
  EXPECT_EQ(user.monthGiftState, 1);
  EXPECT_EQ(game.server->received(kGiftRequest), 1);
  expectAgreement("after the loss");
}

TEST_F(MonthCardTest, AGiftThatThePlayerHasHadIsNotOfferedAgain) {
  offerGift();
  game.server->answer(mtPctlGetGiftCard_Resp{.sResult = FAIL_ALREADY_GIFT_MONTH});
  open(windows::kPopMonthCard);
  play("tap get_private_get_btn\n tap tips_confirm");
  // A refusal because the gift was taken before counts as taken, so it is not offered again.
  EXPECT_EQ(user.monthGiftState, 1);
}

// The sign-in and the gifts of the first days are marked as done today, so that of the morning's
// greetings the month card's gift is the one to come.
class MorningTest : public MonthCardTest {
 protected:
  MorningTest()
      : MonthCardTest([](peer::World& world) {
          world.greets = true;
          world.signIns.last = world.firstDays.last = peer::today();
        }) {}
};

TEST_F(MorningTest, TheHallGetsTheGiftOnArrival) {
  // Nothing is tapped or opened before: the hall itself has to ask for the gift.
  takeGift();
}

TEST_F(MonthCardTest, InARoomItsServerIsAskedForGoldAndDiamonds) {
  offerGift();
  play("tap Image_quick_start\n expect gold");
  calmDown();
  open(windows::kPopMonthCard);
  play(
      "tap get_private_get_btn\n expect getgoods_confirm\n wait 0.5\n tap getgoods_confirm\n expect "
      "month_close gone");
  EXPECT_FALSE(SceneMgr::getInstance().isShowWait());
  // In the room the counts are compared one by one with the server's books: two kinds of goods,
  // then gold and diamonds.
  for (const int goods : {3, 4}) EXPECT_EQ(user.getPropNum(goods), booked(goods));
  EXPECT_EQ(user.getPropNum(kGold), booked(kGold));
  EXPECT_EQ(user.getPropNum(kDiamond), booked(kDiamond));
}

TEST_F(MonthCardTest, APurchaseBringsTheGiftAndAutomaticFire) {
  constexpr int kCharge = 20, kMonthCard = 3, kChargeId = -5;
  // He must have no card at first, so that the days and the automatic fire found at the end can
  // only come from the purchase.
  UserData::getInstance().monthCardDays = 0;
  UserData::getInstance().monthCardActive = false;
  // Confirms the charge with the gold and diamonds that the server holds at that moment, so the
  // reply itself changes neither.
  game.server->on(kCharge, [&](peer::Client& client, const Message&) {
    client.send(mtPctlCharge_resp{.sResult = OK,
                                  .usFeeType = kMonthCard,
                                  .iChargeId = kChargeId,
                                  .uiGold = game.world.goods[kGold],
                                  .uiDiamond = game.world.goods[kDiamond]});
  });
  open(windows::kPopMonthCard);
  // Stands for the report of the host's payment. Its charge number is the one that the reply above
  // carries.
  JavaCallCpp::payEntryCb({1, user.userId, 3000, kChargeId, kMonthCard, 501, 0});
  play("tap tips_confirm");
  // The button for the gift is not tapped here: after the purchase is confirmed, the gift has to
  // come by itself.
  takeGift();
  play("expect month_close gone");
  EXPECT_TRUE(user.monthCardActive);
}
