// A prix and a quick match from the hall to the result, with a lost connection and a while in the background:
// points and bullets are always those of the server.
#include "core/session.h"
#include "fishing/rooms/match/fish_alternate_match.h"
#include "tests/fishing/rooms/room_walk.h"

namespace {

// Plays whole matches through the screen against a desk with one rival and no random events. The
// tests compare three things: what the client shows, what the desk holds and the gold in the
// server's book.
class MatchWalk : public RoomWalk {
 protected:
  // The plan must be made before the room is entered, because the match takes its bullets and its
  // length from it.
  void enter(int roomId, int bullets, int seconds = 60) {
    desk->plan({.seed = 5, .seat = 0, .rivals = 1, .events = false, .bullets = bullets, .seconds = seconds});
    play("expect Image_quick_start\nwait 1\nroom " + std::to_string(roomId) + "\nexpect UserInfo_0");
    this->seconds(4);  // until it has begun
  }
  peer::DeskPlayer me() {
    return desk->with([](peer::Desk& desk) { return desk.player(desk.own()); });
  }
  // Waits a second first, so that messages still under way have arrived on both sides before the
  // numbers are compared.
  void expectSameBook() {
    seconds(1);
    const auto& room = dynamic_cast<const FishAlternateMatch&>(*sea.room());
    EXPECT_EQ(room.getCurrCompBulletNum(), me().bullets);
    const bool isPrix = sea.getRoomType() == RoomType::prix;
    // A prix shows its points in a node of its own, while in the other match rooms they stand in
    // the gold label of the seat.
    EXPECT_EQ(drive::shownText(isPrix ? "Node_comp_info/AtlasLabel_score_num" : "UserInfo_0/user_gold_num"),
              std::to_string(me().points));
    EXPECT_EQ(UserData::getInstance().getPropNum(kGold), book(kGold));
  }
};

}  // namespace

TEST_F(MatchWalk, APrixGoesOnThroughEveryGapToItsLastBulletAndLeadsIntoAnother) {
  enter(11, 60);
  play("press 500 300\nwait 2\nlift");
  expectSameBook();
  EXPECT_LT(me().bullets, 60);

  game.server->closeAll();
  play("wait 1\ntap tips_confirm\nwait 3");
  EXPECT_TRUE(isPlaying());
  expectSameBook();
  engine::stage::enterBackground();
  advance(10);
  engine::stage::enterForeground();
  seconds(2);
  EXPECT_TRUE(isPlaying());
  expectSameBook();

  play("press 500 300\nexpect Image_prix_result_restart\nlift");
  // The result may come only when the server, too, has counted the last bullet.
  EXPECT_EQ(me().bullets, 0);
  // Taken before the restart, so that the difference afterwards is the price of the second prix.
  const std::uint32_t before = book(kGold);
  // The connection breaks while the result is on the screen, so the restart has to bring it back
  // first.
  game.server->closeAll();
  play("wait 1\ntap Image_prix_result_restart\nwait 2\nexpect UserInfo_0");
  seconds(4);
  EXPECT_LT(book(kGold), before) << "the entry";
  EXPECT_EQ(me().bullets, 60);
  EXPECT_TRUE(isPlaying());
  expectSameBook();
}

TEST_F(MatchWalk, AConnectionThatIsLostWhileTheGameBeginsComesBack) {
  for (const int roomId : {11, 12, 48}) {
    SCOPED_TRACE(roomId);
    desk->plan({.seed = 5, .seat = 0, .rivals = 1, .events = false, .bullets = 50, .seconds = 60});
    play("expect Image_quick_start\nwait 1\nroom " + std::to_string(roomId) + "\nexpect UserInfo_0");
    game.server->closeAll();
    play("wait 1\ntap tips_confirm\nwait 5\npress 500 300\nwait 2\nlift\nwait 2");
    EXPECT_TRUE(isPlaying());
    EXPECT_LT(me().bullets, 50);
    expectSameBook();
    // Leaves the room by its menu, since the next pass starts from the hall again.
    play("tap Image_menu_click\nwait 1\ntap Image_menu_exit\nwait 1\ntap tips_confirm\nwait 1");
  }
}

TEST_F(MatchWalk, WhoIsAwayAtTheEndOfAQuickMatchSeesTheResult) {
  enter(12, 100, 20);
  expectSameBook();
  engine::stage::enterBackground();
  // The match lasts 20 seconds, so it ends during these 30 in the background.
  advance(30);
  engine::stage::enterForeground();
  play("expect AtlasLabel_rank_mynum\nwait 4\ntap 568 20\nexpect Image_quick_start");
  EXPECT_TRUE(until([this] { return UserData::getInstance().getPropNum(kGold) == game.world.goods[kGold]; }));
  EXPECT_GT(game.world.goods[kGold], peer::World::firstGoods()[kGold]);
}

TEST_F(MatchWalk, WhoLeavesAQuickMatchByAnyWayKnowsInTheHallWhatItHasPaidHim) {
  for (const bool isCutOff : {false, true}) {
    // Both passes share the session, so the first must not leave its value to the second.
    session().leftGame = 0;
    enter(12, 100, 90);
    isCutOff ? SceneMgr::getInstance().UISwitchTo(kMainHall) : sea.room()->confirmLeaveRoom();
    play("expect Image_quick_start");
    seconds(20);  // the hall has asked
    // The match was planned for 90 seconds, so it is over after this and its pay is in the book.
    // The next line demands that the hall still shows the older number; otherwise the last check
    // would prove nothing.
    advance(90);
    EXPECT_NE(user.getPropNum(kGold), book(kGold));
    seconds(60);
    play("tap Image_FreeGold\nwait 1");
    EXPECT_EQ(user.getPropNum(kGold), book(kGold)) << isCutOff;
  }
}
