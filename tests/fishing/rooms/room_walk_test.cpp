// From the hall into a room and back.
#include "tests/fishing/rooms/room_walk.h"

TEST_F(RoomWalk, FromTheHallToTheDeskThroughEveryGapAndBackWithTheWinnings) {
  play(R"(
      expect Image_quick_start
      wait 1
      room 1
      expect UserInfo_0)");
  seconds(3);
  ASSERT_TRUE(desk->hasDesk());
  EXPECT_GT(fish(), 0);

  game.server->closeAll();
  play("wait 1\ntap tips_confirm\nwait 3");
  EXPECT_TRUE(isPlaying());
  EXPECT_GT(fish(), 0);

  engine::stage::enterBackground();
  desk->advance(20);
  engine::stage::enterForeground();
  seconds(2);
  EXPECT_TRUE(isPlaying());
  EXPECT_GT(fish(), 0);

  const std::uint32_t won = book(kGold);
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold), won);
  sea.room()->showLeaveRoom();
  play(R"(
      wait 1
      tap Image_awardexit_leave
      expect Image_quick_start)");
  seconds(1);
  EXPECT_EQ(UserData::getInstance().getPropNum(kGold), won);
  EXPECT_FALSE(desk->hasDesk());
}
