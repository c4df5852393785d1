// Which of the offered gifts the player sees, and when.
#include "net/protocol/gifts.h"

#include "core/scene/windows.h"
#include "net/protocol/charge.h"
#include "net/protocol/hall.h"
#include "tests/core/scene/scene_test.h"

namespace {

enum : int {
  kGiftList = 0x8095,
  kGiftOpened = 0x8096,
  kOpenGift = 150,
  kDailyGifts = 160,
  kDailyList = 0x80A0
};

mtPtclTimedGift gift(int price, int left, int id) {
  return {.iRMB = price, .iLeftTime = left, .sPayPoint = static_cast<std::int16_t>(id)};
}

// ucNumGift serves as the index while filling and is the count at the end, so no gifts give a
// count of 0. The gifts must fit into kGift.
mtPtclGetTimedGift_resp listOf(std::initializer_list<mtPtclTimedGift> gifts) {
  mtPtclGetTimedGift_resp list{};
  for (const auto& entry : gifts) list.kGift[list.ucNumGift++] = entry;
  return list;
}

struct GiftWindow : engine::Layer {
  // Tied to the life of the layer, so that windows::isOpen follows the window itself.
  windows::OpenMark mark{windows::kPopTimeGift};
};

class GiftsTest : public SceneTest {
 protected:
  GiftsTest() {
    windows::add(windows::kPopTimeGift, [] { return engine::make<GiftWindow>(); });
    enter(kMainHall);
  }

  peer::GameServer server;
};

}  // namespace

TEST_F(GiftsTest, TheCheapestGiftThatIsOnOfferCounts) {
  connectTo(server);
  // A gift with -1 left is passed over: of the prices 5, 2 and 9 the 5 is kept, as the 2 is not on
  // offer. It pops up only when the gold is gone. With 0 left, the server is asked to open the
  // gift instead. On the first visit id 100 wins, although it is dearer, has -1 left and there is
  // gold.
  struct {
    mtPtclGetTimedGift_resp list;
    bool isFirst;
    unsigned gold;
    int shown;  // the id that is kept
    bool pops, opens;
  } const cases[] = {
      {listOf({gift(5, 30, 1), gift(2, -1, 2), gift(9, 0, 3)}), false, 10, 1, false, false},
      {listOf({gift(5, 30, 1), gift(2, -1, 2), gift(9, 0, 3)}), false, 0, 1, true, false},
      {listOf({gift(1, 0, 4), gift(5, 30, 1)}), false, 10, 4, false, false},
      {listOf({gift(1, 0, 4), gift(5, 30, 1)}), false, 0, 4, false, true},
      {listOf({gift(1, 20, 4), gift(5, -1, 100)}), true, 10, 100, true, false},
      {listOf({gift(2, -1, 2)}), false, 0, 0, false, false},
  };
  // asked starts at 1 because one such request has arrived before the first round, which therefore
  // waits for the second.
  int opened = 0, asked = 1;
  for (const auto& [list, isFirst, gold, shown, pops, opens] : cases) {
    UserData::getInstance().setPropNum(kGold, gold);
    manager.setFirstToTimedGift(isFirst);
    receive(kGiftList, list);
    EXPECT_EQ(manager.getTimeGiftInfo().sPayPoint, shown);
    EXPECT_EQ(windows::isOpen(windows::kPopTimeGift), pops) << shown;
    opened += opens;
    manager.send(Request{kAnyRequest});  // comes after all that was sent before
    ASSERT_TRUE(server.waitFor(kAnyRequest, ++asked));
    EXPECT_EQ(server.received(kOpenGift), opened) << shown;
    // Removes the window of this case, or isOpen would still report it in the next.
    view().pops.clear();
  }
  EXPECT_TRUE(view().dialogs.empty());
  manager.setFirstToTimedGift(true);
  receive(kGiftList, listOf({}));
  EXPECT_EQ(view().text(), texts::failure(FAIL_ROOM_NO_OPEN)) << "he has pressed its button";
}

TEST_F(GiftsTest, TheRoomShowsTheTimeThatIsLeftUntilItIsBought) {
  enter(kFishingRoom, kMainHall);
  const auto room = std::make_shared<StandInRoom>(view());
  manager.setFishingRoom(room);
  UserData::getInstance().setPropNum(kGold, 10);
  EXPECT_EQ(room->props.back(), std::pair(int{kGold}, 10u));
  receive(kGiftList, listOf({gift(1, 30, 4)}));
  // 30 seconds less 10.2 leaves about 20; the tolerance of 1 allows for a display that moves in
  // steps.
  stage.seconds(10.2);
  EXPECT_NEAR(room->giftTimer, 20, 1);
  // The fee type 4 is the id of the running gift, so its clock stops at -1 and must not start
  // again a second later.
  receive(0x8014, mtPctlCharge_resp{.sResult = OK, .usFeeType = 4});
  EXPECT_EQ(room->giftTimer, -1);
  stage.seconds(1);
  EXPECT_EQ(room->giftTimer, -1);

  receive(kGiftOpened, mtPtclTimedGiftOpen_resp{.sResult = OK, .sGiftId = 4, .iLeftTime = 60});
  EXPECT_TRUE(windows::isOpen(windows::kPopTimeGift));
  stage.seconds(1);
  EXPECT_GT(room->giftTimer, 0);
  manager.UISwitchTo(kMainHall);
  // Taken after he has left the room: outside it the remaining time stands still.
  const float left = manager.getTimeGiftLeft();
  stage.seconds(1);
  EXPECT_EQ(manager.getTimeGiftLeft(), left);
}

TEST_F(GiftsTest, TheDailyGiftOfRoom28IsOfferedUntilItIsUsedUp) {
  connectTo(server);
  receive(kDailyList, mtPtclDailyGiftList_resp{.ucNum = 2, .kGift = {{.sPayPoint = 7}, {.sPayPoint = 201}}});
  EXPECT_EQ(manager.getDailyGiftInfoRoom28().sPayPoint, 201);
  // The purchase is not reported as OK, yet the gift counts as used and is cleared.
  receive(0x8014, mtPctlCharge_resp{.sResult = FAIL_CHARGE_WAIT, .usFeeType = 201});
  EXPECT_EQ(manager.getDailyGiftInfoRoom28().sPayPoint, 0);
  manager.sendDailyGiftList();
  // Arrives as 43. As it is sent after the call above, its arrival proves that no list was
  // requested.
  manager.send(Request::openExchange);
  EXPECT_TRUE(server.waitFor(43));
  EXPECT_EQ(server.received(kDailyGifts), 0);
}

TEST_F(GiftsTest, TheMonthCardsGiftIsAskedForOnceAndBookedOnce) {
  constexpr int kGetGift = 27;
  UserData& user = UserData::getInstance();
  connectTo(server);
  // Without days on the card this asks nothing. With one day, the two calls below make a single
  // request.
  manager.getMonthCardGift();
  user.monthCardDays = 1;
  manager.getMonthCardGift();
  manager.getMonthCardGift();
  EXPECT_TRUE(server.waitFor(kGetGift));
  enter(kMainHall, kFishingRoom);  // the answer went to the connection that has ended
  manager.getMonthCardGift();
  EXPECT_TRUE(until([&] { return server.received(kGetGift) == 2; }));
  receive(mtPtclHallRefresh_resp{.sResult = OK});  // which came with the new connection
  // The second answer must not book again: the gold stays at 30000 and the days at 0.
  for (int answers = 0; answers < 2; ++answers) receive(mtPctlGetGiftCard_Resp{OK});
  EXPECT_EQ(user.getPropNum(kGold), 30000u);
  EXPECT_EQ(view().received.size(), 4u);
  EXPECT_EQ(user.monthCardDays, 0);
  manager.getMonthCardGift();
  EXPECT_FALSE(manager.isShowWait()) << "it has been taken";
}
