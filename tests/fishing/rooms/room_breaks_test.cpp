// What a break must not cost: he leaves the app for a moment or is cut off, and his room goes on as if he had stayed.
#include <string>
#include <utility>

#include "core/host/java_bridge.h"
#include "net/protocol/charge.h"
#include "net/protocol/dragon_desk.h"
#include "net/protocol/hall_goods.h"
#include "tests/fishing/rooms/desk_line.h"
#include "tests/fishing/rooms/room_walk.h"

namespace {

// Both flags may be set: then the line is cut while the app is in the background. The whole course
// is repeated `times` times.
struct Break {
  const char* name;
  bool leavesApp, isCutOff;
  int times = 1;
};
// GoogleTest finds this by its name and argument type and prints the words instead of the bytes of
// the struct.
void PrintTo(const Break& what, std::ostream* out) {
  *out << what.name;
}
constexpr Break kBreaks[] = {
    {"he leaves the app", true, false},         {"the line breaks", false, true},
    {"it breaks while he is away", true, true}, {"he leaves the app twice", true, false, 2},
    {"the line breaks twice", false, true, 2},
};

class RoomBreaks : public RoomWalk, public testing::WithParamInterface<Break> {
 protected:
  void enter(int roomId) {
    play("expect Image_quick_start\nwait 1\nroom " + std::to_string(roomId) + "\nexpect UserInfo_0");
  }
  // Takes the player through the break of the current parameter and returns when he is playing
  // again, with the dialogs that came up confirmed. Tests set up their state before it and compare
  // the books after it.
  void takeBreak() {
    const Break& what = GetParam();
    for (int i = 0; i < what.times; ++i) {
      if (what.leavesApp) engine::stage::enterBackground();
      game.awaitOthers();  // the server knows
      if (what.isCutOff) game.server->closeAll();
      // Runs after closeAll(), so where the line is cut, it is already closed when the server is
      // released.
      game.server->release();
      if (what.leavesApp) {
        game.server->advance(3);
        game.awaitOthers();  // what is said meanwhile is lost
        engine::stage::enterForeground();
      }
      seconds(0.2);
      // A question left open here would still cover the room when the next round of the loop
      // begins.
      if (offers("tips_confirm")) stage.tap("tips_confirm");
    }
    seconds(1);
    // The condition also acts: while it waits it confirms whatever question or goods window comes
    // up, since either could keep the room from going on.
    ASSERT_TRUE(until([this] {
      for (const char* const button : {"tips_confirm", "getgoods_confirm"})
        if (offers(button)) stage.tap(button);
      return isPlaying();
    }));
  }
  // Static, so that conditions without a captured fixture can call it. A target counts as offered
  // when the search for it reports no problem.
  static bool offers(const std::string& button) {
    return engine::testing::findTarget(button).problem.empty();
  }
};

TEST_P(RoomBreaks, FreeGoldStillComesToWhoHasNoneLeft) {
  enter(2);
  // His gold is emptied in the server's books first; pushUsers() then lets the game learn of it,
  // and the relief button follows.
  game.server->whileWaiting([this] { game.world.goods[kGold] = 0; });
  desk->with([](peer::Desk& desk) { desk.pushUsers(); });
  ASSERT_TRUE(until([] { return offers("Image_alms_bg"); }));
  takeBreak();
  play("patience 20\nexpect Text_get_prompt\nwait 1\ntap Image_alms_bg\nexpect getgoods_confirm");
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold), 2000u);
  EXPECT_EQ(book(kGold), 2000u);
}

TEST_P(RoomBreaks, AnArmedTorpedoComesBackOnce) {
  constexpr int kBronze = 18;
  const std::uint32_t count = book(kBronze);
  enter(2);
  play("wait 2\ntap Image_skill_pos_0\nwait 0.5\ntap Image_skill_pos_5\nwait 1.5");
  // Arming has taken one torpedo off the books. After the break both sides must be back at count:
  // one less means it was lost, one more that it was returned twice.
  EXPECT_EQ(book(kBronze), count - 1);
  takeBreak();
  seconds(3);
  EXPECT_EQ(book(kBronze), count);
  EXPECT_EQ(UserData::getInstance().getPropNum(kBronze), count);
}

TEST_P(RoomBreaks, TheClownKingIsStillAnnounced) {
  enter(2);
  desk_line::hear(desk_line::said(desk_line::kPush, E_CMD_FL_DESK_CLOWN_COMING,
                                  mtDeskSIBossComing{.usBossId = 316, .iLeftTime = 60}));
  play("expect Image_ClownBossComing");
  takeBreak();
  EXPECT_TRUE(sea.room()->hasClownBoss());
  // The announcement has to be back within 2 seconds. Patience of 70 then outlasts the 60 of
  // iLeftTime, so it is seen to end by itself.
  play("patience 2\nexpect Image_ClownBossComing\npatience 70\nexpect Image_ClownBossComing gone");
}

TEST_P(RoomBreaks, WhatWasAskedForInTheBeginningIsShown) {
  constexpr int kDeskCommand = 25;
  // Held back before he enters, so the first answers of the desk are missing and the pool still
  // reads 0 until the break.
  game.server->keepBack(kDeskCommand);
  enter(2);
  seconds(1);
  EXPECT_EQ(drive::shownText("NumCaijin"), "0");
  takeBreak();
  EXPECT_NE(drive::shownText("NumCaijin"), "0");
  EXPECT_GT(UserData::getInstance().getNumNeedKilled(), 0);
}

// What the server has told of his goods meanwhile holds it already.
TEST_P(RoomBreaks, WhatHeHasBoughtIsShownOnce) {
  constexpr int kBomb = 5;
  constexpr mtGoodsVal kBought{kBomb, 4};
  game.server->on<mtPctlCharge_body>([&, isBooked = false](peer::Client& client, const auto& paid) mutable {
    // exchange() gives back the old value: false for the first request, which books the 4 bombs,
    // and true for a repeated one, which gets the same kind of answer but books nothing.
    if (!std::exchange(isBooked, true)) game.world.earn(kBought);
    client.send(mtPctlCharge_resp{.sResult = OK,
                                  .iChargeId = paid.iChargeId,
                                  .ucNumGoods = 1,
                                  .kGoods = {kBought},
                                  .uiGold = game.world.goods[kGold],
                                  .uiDiamond = game.world.goods[kDiamond]});
  });
  enter(2);
  game.server->keepBack(mtPctlCharge_body::kId);
  JavaCallCpp::payEntryCb({1, UserData::getInstance().userId, 600, 7, 1, 501, 0});
  // The request must have reached the server before the break; otherwise there would be no booked
  // purchase whose answer can go missing.
  ASSERT_TRUE(arrives(mtPctlCharge_body::kId));
  takeBreak();
  seconds(3);
  EXPECT_EQ(UserData::getInstance().getPropNum(kBomb), book(kBomb));
}

// They are his once the server has been asked to open them; the first time that is lost.
TEST_P(RoomBreaks, TheGoodsOfANewLevelAreOpened) {
  constexpr int kBomb = 5, kUntilNextLevel = 700;
  openAtSecondRequest({kBomb, 4});
  enter(2);
  // Taken before the level is reached, so that exactly 4 more on both sides shows that the goods
  // were opened once.
  const std::uint32_t count = book(kBomb);
  desk->with([](peer::Desk& desk) { desk.learn(kUntilNextLevel); });
  ASSERT_TRUE(arrives(mtPtclOpenGoods_body::kId));
  takeBreak();
  seconds(3);
  EXPECT_EQ(book(kBomb), count + 4);
  EXPECT_EQ(UserData::getInstance().getPropNum(kBomb), count + 4);
}

TEST_P(RoomBreaks, TheResultOfAFightIsSeen) {
  desk->plan({.seed = 3, .seat = 0, .rivals = 3, .events = false});
  enter(25);
  for (const int late : {5, 7}) {  // it comes while he is away; it has come, and is about to be shown
    SCOPED_TRACE(late);
    desk->with([](peer::Desk& desk) { desk.nest().startFight(false); });
    seconds(14);
    desk->with([](peer::Desk& desk) {
      // The four seats are hurt alike, so that the fight is decided; `late` then counts from here
      // to the break.
      for (const int seat : {0, 1, 2, 3}) desk.nest().hurt(seat, 100'000);
    });
    seconds(late);
    EXPECT_FALSE(offers("Panel_DragonRslt"));
    takeBreak();
    play("expect Panel_DragonRslt\nexpect Panel_DragonRslt gone");
    // The next round starts another fight in the same nest, so this one must be over first.
    ASSERT_TRUE(
        until([this] { return desk->with([](peer::Desk& desk) { return !desk.nest().isFighting(); }); }));
  }
}

INSTANTIATE_TEST_SUITE_P(All, RoomBreaks, testing::ValuesIn(kBreaks));

}  // namespace
