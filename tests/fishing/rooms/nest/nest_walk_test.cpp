// A player in the dragon nest, in the whole game.
#include "fishing/world/cannon/pao_tai.h"
#include "tests/fishing/rooms/room_walk.h"

namespace {

// Plays in room 25 with three rivals and steers the fight from the server's side. Blood is read on
// both sides: blood() is what the desk holds, cannon() what the player sees.
class NestWalk : public RoomWalk {
 protected:
  NestWalk() {
    desk->plan({.seed = 3, .seat = 0, .rivals = 3, .events = false});
    play("expect Image_quick_start\nwait 1\nroom 25\nexpect UserInfo_0\nwait 2");
  }
  void begin() {
    desk->with([](peer::Desk& desk) { desk.nest().startFight(false); });
  }
  void hurt(int seat, int points) {
    // The client hears of this only with the next messages, so tests wait with until() before they
    // compare.
    desk->with([=](peer::Desk& desk) { desk.nest().hurt(seat, points); });
  }
  int blood(int seat) {
    return desk->with([=](peer::Desk& desk) { return desk.player(seat).fighter.blood; });
  }
  PaoTai& cannon(int seat) { return *sea.room()->getPaoByUserSeat(sea.room()->seats().onScreen(seat)); }
};

TEST_F(NestWalk, HealsANeighbourBuysHisRevivalAndSeesTheChestsOfHisVictory) {
  begin();
  seconds(13);
  hurt(1, 60);
  // Read after the wound, so that any rise above it comes from the healing.
  const int before = blood(1);
  EXPECT_TRUE(until([&] { return cannon(1).health.current() == blood(1); }));
  // The cannon's place depends on the seat on the screen, so it is asked for and not written into
  // the script.
  const std::string neighbour = std::to_string(cannon(1).position().x);
  play("press Image_dnskill_2\nmove " + neighbour + " 40\nlift");
  EXPECT_TRUE(until([&] { return blood(1) > before && cannon(1).health.current() == blood(1); }));

  // Far more than a fighter has, so that he is certainly dead.
  hurt(0, 1000);
  play("patience 100\nexpect Image_ResetRevive\ntap Image_ResetRevive");
  EXPECT_TRUE(until([&] { return blood(0) == peer::Fighter::kBlood && !cannon(0).health.isDead(); }));

  play("patience 100\nexpect Panel_DragonRslt\nexpect Panel_DragonRslt gone\nwait 6");
  EXPECT_TRUE(until([this] { return isPlaying(); }));
  // What the client has counted up from the chests must equal the server's book.
  for (const int goods : {int{kGold}, int{kDiamond}, 51, 52})
    EXPECT_EQ(UserData::getInstance().getPropNum(goods), book(goods)) << goods;
}

TEST_F(NestWalk, ComesBackIntoTheMiddleOfAFight) {
  begin();
  seconds(14);
  hurt(0, 30);
  game.server->closeAll();
  play("wait 1\ntap tips_confirm\nwait 3");
  EXPECT_TRUE(until([this] { return isPlaying(); }));
  EXPECT_GT(fish(), 0);
  // The fight goes on while the two sides are compared, hence the tolerance of 20.
  for (const int seat : {0, 1, 2, 3}) EXPECT_NEAR(cannon(seat).health.current(), blood(seat), 20) << seat;
}

TEST_F(NestWalk, CanBeRevivedAlsoWhenTheWaveHasEndedWithoutHim) {
  begin();
  seconds(14);
  hurt(0, 1000);
  game.server->closeAll();
  play("wait 1\nexpect tips_confirm");
  // He stays cut off until the pause between the waves has begun, so he never hears of it as news
  // and must learn of the offer from the restore.
  while (desk->with([](peer::Desk& desk) { return desk.sea().state(); }) != FishState::dragonNextWave)
    advance(0.5);
  play("tap tips_confirm\ntap Image_ResetRevive");
  EXPECT_TRUE(until([this] { return blood(0) == peer::Fighter::kBlood && !cannon(0).health.isDead(); }));
}

}  // namespace
