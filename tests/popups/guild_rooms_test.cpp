// The desks of a guild and its red packets, when answers are lost, late or refused.
#include "net/protocol/guild.h"
#include "tests/popups/popups_test.h"

// Plays a guild's list of desks and the rules of its red packets while answers are held back, lost
// or late. The fixture puts a guild into the world before the game starts and opens its hall. The
// tests hold an answer, press, wait for the request and then close the connection or leave the
// window before they release it.
class GuildRoomsWalk : public PopupsTest {
 protected:
  static constexpr int kRoomList = static_cast<int>(Request::guildRoomList);

  GuildRoomsWalk() : PopupsTest([](peer::World& world) { world.guild.emplace(); }) {
    open(windows::kPopGuildNHall);
    play("expect Image_BtnGuildRoom");
    calmDown();
  }
  int asked() const { return game.server->received(kRoomList); }
};

TEST_F(GuildRoomsWalk, TheListComesWhenThePlayerWantsItAndStaysAway) {
  game.server->keepBack(kRoomList);
  play("tap Image_BtnGuildRoom");
  ASSERT_TRUE(until([&] { return asked() == 1; }));
  game.server->closeAll();
  game.server->release();
  // Just over a minute, so that a refresh due every minute would show up in the count.
  seconds(61);
  EXPECT_EQ(asked(), 1) << "a minute after the loss he is doing something else";

  play("tap Image_BtnGuildRoom\n expect Image_RoomsNone");
  game.server->keepBack(kRoomList);
  seconds(61);
  // The lost request, the one from opening the window again and the refresh make three.
  ASSERT_TRUE(until([&] { return asked() == 3; })) << "it is refreshed while he looks at it";
  play("tap Image_GuildRoomsX");
  // Released after the window was closed: the late answer must not bring it back.
  game.server->release();
  calmDown();
  play("expect Image_RoomsNone gone");

  game.server->keepBack(kRoomList);
  play("tap Image_BtnGuildRoom\n tap Image_BtnGuildWelfare\n expect Image_RedPactBtnCnt");
  game.server->release();
  calmDown();
  play("expect Image_RoomsNone gone");
}

TEST_F(GuildRoomsWalk, RulesThatDontComeLeaveNoEmptyPanel) {
  play("tap Image_BtnGuildWelfare\n expect Image_RedPactBtnCnt");
  const int rules = mtPtclRedPacketDiliverInfo_invoke::kId;
  game.server->keepBack(rules);
  play("tap Image_RedPactBtnCnt");
  ASSERT_TRUE(until([&] { return game.server->received(rules) == 1; }));
  game.server->closeAll();
  game.server->release();
  // One confirmation has to take the empty panel away with the message, so that the next tap can
  // ask again.
  play("tap tips_confirm\n expect Image_RedPactCntlX gone");
  calmDown();
  play("tap Image_RedPactBtnCnt\n expect ListView_Desc/Text_2 = 2");
}
