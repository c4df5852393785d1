// The competitions' hall: goods, spaces, the time of joined competitions, the exchange.
#include "net/protocol/charge.h"
#include "net/protocol/hall_goods.h"
#include "tests/hall/gold_test.h"

// Drives the competitions' hall with replies that the tests write themselves and checks what it
// asks, books and shows. The bag arrives page by page, and only when it is complete are the spaces
// asked for, so a test that needs a filled hall sends the replies in that order or calls loadHall.
// Results are read from the server's count of requests by id (4 for the bag, 35 for a space, 138
// for an exchange), from the shared UserData and from the widgets.
class GoldHall : public GoldTest {
 protected:
  static mtPtclGetPackage_resp bagPage(int first, int count, int firstGoods) {
    mtPtclGetPackage_resp page{.sResult = OK,
                               .usIdxBeg = static_cast<std::uint16_t>(first),
                               .usTotal = 150,
                               .usNumGoods = static_cast<std::uint16_t>(count)};
    for (int i = 0; i < count; ++i) page.kGoods[i] = {static_cast<std::uint16_t>(firstGoods + i), 0, 5};
    return page;
  }
};

TEST_F(GoldHall, TakesTheBagPageByPageAndThenAsksForTheSpaces) {
  ASSERT_TRUE(server.waitFor(4));
  receive(bagPage(0, 60, 20));
  ASSERT_TRUE(server.waitFor(4, 2));
  // The next page starts where the last one ended: index 0 plus 60 goods gives 60.
  EXPECT_EQ(server.last<mtPtclGetPackage_body>(4).usIdxBeg, 60);
  receive(bagPage(60, 1, 7));
  ASSERT_TRUE(server.waitFor(4, 3));
  EXPECT_EQ(server.received(35), 0);
  receive(bagPage(61, 0, 0));  // brings nothing, though more was announced
  // An empty page ends the bag, although only 61 of 150 goods have come. Then the six spaces 8 to
  // 13 are asked for, and the answer for 13 ends the wait.
  ASSERT_TRUE(server.waitFor(35, 6));
  EXPECT_EQ(server.received(4), 3);
  EXPECT_EQ(server.last<mtPtclGetCompInfo_invoke>(35).ucSpaceId, 13);
  EXPECT_EQ(user.getPropNum(kTorpedo), 5u);
  EXPECT_EQ(hall().find<engine::NumberLabel>("HallGdNum")->text(), "5") << "only the first page clears";

  EXPECT_TRUE(manager.isShowWait());
  receive(space(13));
  EXPECT_FALSE(manager.isShowWait());
}

TEST_F(GoldHall, AFailureCanBeReadAndClosed) {
  ASSERT_TRUE(manager.isShowWait());
  receive(mtPtclGetPackage_resp{.sResult = FAIL_SYSTEM});
  EXPECT_EQ(notice(), texts::failure(FAIL_SYSTEM));
  press("tips_confirm");
  EXPECT_FALSE(isShown("tips_confirm"));

  press("Panel_SR");  // which the hall knows nothing of
  ASSERT_TRUE(server.waitFor(35));
  EXPECT_EQ(server.last<mtPtclGetCompInfo_invoke>(35).ucSpaceId, 9);
  receive(space(9));
  EXPECT_EQ(hall().find<engine::NumberLabel>("AtlasLabel_Cost")->text(), "1000");
}

// It asks for all of them again, as often as the goods come.
TEST_F(GoldHall, TellsOnceThatTheServerRefusesSpaces) {
  const mtPtclGetCompInfo_resp refusal{.sResult = FAIL_SYSTEM};
  receive(bagPage(0, 1, 7));
  receive(bagPage(1, 0, 0));
  ASSERT_TRUE(server.waitFor(35, 6));
  // Five refusals and the good answer for space 13 below settle the six requests. The next bag
  // page starts a new round, whose refusal must stay silent.
  for (int i = 0; i < 5; ++i) receive(refusal);
  EXPECT_EQ(notice(), texts::failure(FAIL_SYSTEM));
  press("tips_confirm");
  stage.seconds(0.5);
  receive(space(13));
  receive(bagPage(1, 0, 0));
  receive(refusal);
  EXPECT_EQ(notice(), "");
  EXPECT_FALSE(manager.isShowWait());
}

TEST_F(GoldHall, TheTimeOfAJoinedCompetitionIsRealTime) {
  receive(space(8, 30, 100));
  receive(space(9, 33, 3));
  receive(space(13));
  // Ten whole seconds pass: 100 becomes 90, and the 3 of space 9 stop at 0.
  stage.seconds(10.2);
  EXPECT_EQ(hall().competitions().getCompInfo(8).ulTime, 90u);
  EXPECT_EQ(hall().competitions().getCompInfo(9).ulTime, 0u);
  receive(space(8, 31, 50));
  EXPECT_EQ(hall().competitions().getCompInfo(8).ucRoomId, 31) << "the newer record counts";
}

TEST_F(GoldHall, ExchangesOnlyWhatThePlayerHas) {
  loadHall();
  user.setPropNum(kChips, 9999);
  press("Image_ExcGoods");
  press("GDH_ExcDiamd");
  EXPECT_EQ(notice(), texts::get("GDH_EXC_TIPS_1"));
  press("tips_confirm");
  press("GDH_ExcToperdo");
  EXPECT_EQ(notice(), texts::get("GDH_EXC_TIPS_2"));
  press("tips_confirm");

  // The price is 10000 chips, so 9999 was one too few. That a single request is counted below also
  // proves that the refused presses sent nothing.
  user.setPropNum(kChips, 10000);
  press("GDH_ExcToperdo");
  ASSERT_TRUE(server.waitFor(138));
  EXPECT_EQ(server.received(138), 1);
  EXPECT_EQ(server.last<mtPtclExchangePlatinum_body>(138).ucExcType, 1);
  receive(mtPtclExchangePlatinum_resp{OK, 1, {kChips, 10001}, {kTorpedo, 1}});
  EXPECT_EQ(user.getPropNum(kChips), 0u) << "never below 0";
  EXPECT_EQ(hall().find<engine::NumberLabel>("ExcGoods2/goodsnum")->text(), "1");
  EXPECT_FALSE(manager.isShowWait());
}

TEST_F(GoldHall, AnExchangeIsPaidOnceAndOneWithoutAnAnswerIsAskedAbout) {
  constexpr int kExchange = 138, kBag = 4;
  const mtPtclExchangePlatinum_resp done{OK, 1, {kChips, 10000}, {kTorpedo, 1}};
  const auto exchange = [&] {
    const int before = server.received(kExchange);
    // The answer is held back so that the exchange stays open while the test goes on pressing.
    server.keepBack(kExchange);
    press("GDH_ExcToperdo");
    EXPECT_TRUE(server.waitFor(kExchange, before + 1));
    manager.showWait(false);  // as any other reply does
  };
  loadHall();
  server.answer(done);
  press("Image_ExcGoods");
  exchange();
  press("GDH_ExcToperdo");
  server.release();
  EXPECT_TRUE(until([&] { return user.getPropNum(kTorpedo) == 1; }));
  // The same answer a second time finds no open exchange, so the 30000 chips from loadHall lose
  // 10000 only once.
  receive(done);
  EXPECT_EQ(user.getPropNum(kChips), 20000u);
  EXPECT_EQ(server.received(kExchange), 1);

  const int asked = server.received(kBag);
  exchange();
  press("GDH_ExcX");
  EXPECT_TRUE(until([&] { return server.received(kBag) > asked; })) << "the window was closed";
  loadHall();
  press("Image_ExcGoods");
  exchange();
  bool isCutOff = false;
  engine::subscribe(hall(), events::kNetState, [&](const engine::Event&) { isCutOff = true; });
  server.closeAll();
  EXPECT_TRUE(until([&] { return isCutOff; }));
  manager.send(Request{kAnyRequest});
  // The closed window has already caused one bag request, hence the one added to the old count.
  EXPECT_TRUE(until([&] { return server.received(kBag) > asked + 1; })) << "the connection was lost";
}
