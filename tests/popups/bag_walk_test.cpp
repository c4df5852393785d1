// A player looks after his goods and his account; after each step he sees what the server has booked.
#include <algorithm>

#include "core/host/java_bridge.h"
#include "core/md5.h"
#include "core/scene/fishing_room.h"
#include "net/protocol/hall_goods.h"
#include "net/transport/net_state.h"
#include "tests/engine/services/services_test.h"
#include "tests/popups/popups_test.h"

namespace {

// Taking a name and changing a password are counted under this one id. Whoever does both must
// therefore wait for a count of 2.
constexpr int kAccountChange = 14;
constexpr char kOpenBag[] = "tap Image_bag\n expect propitem\n wait 0.6";
// Needs the open bag. It ends with the confirming tap and waits for no answer, so a test can hold
// the answer back and go on from there.
constexpr char kTakeName[] = R"(
      tap bind_nickname
      wait 0.6
      tap nickname_input
      type fisherman
      tap setpassword_input
      type abcd2468
      tap confirmpassword_input
      type abcd2468
      tap createaccout_confirm_btn)";

class BagWalk : public PopupsTest {
 protected:
  // The base class gets the function before this object is complete, which is why givePossessions
  // is static.
  BagWalk() : PopupsTest(givePossessions) {}

  // One row of the bag: freeze, torpedoes, crystals, the chips that he gets at once. Below it a hat.
  static void givePossessions(peer::World& world) {
    // The first three entries keep what the world gave them; from index 3 on, only what is set
    // below is there. The steps of the first test rely on this: the goods 3, 6 and 8 lie side by
    // side at x = 572, 706 and 840, and the hat, goods 41, at y = 352 instead of 480.
    std::fill(world.goods.begin() + 3, world.goods.end(), 0);
    world.goods[3] = 1;
    world.goods[6] = 3;
    world.goods[8] = 10;
    world.goods[41] = 1;
    world.accounts.add("captain", {});
  }
  // Like kTakeName it needs the open bag and returns right after the confirming tap. What the
  // server makes of it has to be awaited by the caller.
  void changePassword(const std::string& old, const std::string& password) {
    play("tap change_password\n wait 0.6\n tap old_password_input\n type " + old +
         "\n tap setpassword_input\n type " + password + "\n tap conpassword_input\n type " + password +
         "\n tap change_password_confirm_btn");
  }
  // The server has booked it; nobody hears of that.
  void awaitChange(int count) {
    // The count runs from the server's start and must match exactly: pass the sum of all changes
    // so far, not the number of new ones. A failure ends only this helper, and the test goes on.
    ASSERT_TRUE(until([&] { return game.server->received(kAccountChange) == count; }));
  }
  void restart() {
    // Only the run of the game is forgotten. The server's world and what the device has saved
    // stay, or quick_login would have nobody to bring back.
    WholeGame::forgetRun();
    launch();
  }
  // The comparison comes after calmDown, so that answers still on their way do not look like a
  // disagreement.
  void step(const std::string& what, const std::string& script) {
    play(script);
    calmDown();
    expectAgreement("after " + what);
  }
};

}  // namespace

TEST_F(BagWalk, WhatThePlayerDoesInHisBagIsWhatTheServerBooks) {
  play(kOpenBag);
  // One tap on "add" raises the amount from 1 to 2, so 3 - 2 = 1 piece of goods 6 is left, just
  // enough for the giving below.
  step("selling", R"(
      tap 706 480
      tap btn_blue
      tap prop_confirm_sale_add
      tap prop_confirm_sale_confirm
      tap tips_confirm
      expect getgoods_confirm
      wait 2
      tap getgoods_confirm)");
  EXPECT_EQ(booked(6), 1u);
  step("buying", "tap 572 480\n tap btn_yellow\n wait 0.6\n tap btn_yellow");
  EXPECT_EQ(booked(3), 2u);
  // The ten pieces of goods 8 become one of goods 12.
  step("breaking up", "tap 840 480\n tap btn_yellow\n tap tips_confirm");
  EXPECT_EQ(booked(12), 1u);
  step("wearing", "tap 572 352\n tap btn_yellow");
  EXPECT_EQ(game.world.worn, 41);
  // The first try leads to setting a password for gifts, and nothing is given yet. The second try
  // names the receiver and gives the last piece.
  step("giving", R"(
      tap 706 480
      tap btn_red
      tap tips_confirm
      wait 0.6
      tap setpassword_input
      type gifts2468
      tap conpassword_input
      type gifts2468
      tap nickname_login_confirm_btn
      tap tips_confirm
      tap 706 480
      tap btn_red
      wait 0.6
      tap nickname_input
      type captain
      tap password_input
      type gifts2468
      tap btn_red
      tap prop_confirm_give_confirm
      tap tips_confirm
      wait 0.6
      tap tips_confirm)");
  EXPECT_EQ(booked(6), 0u);

  // The account is made as fisherman and renamed at once, so the login after the restart has to
  // find it under the later name.
  step("taking a name", kTakeName + std::string(R"(
      tap tips_confirm
      tap Panel_ModifyNick
      wait 0.6
      tap InputNick
      type admiral
      tap Image_MdnkConfirm
      tap tips_confirm
      wait 0.6
      tap tips_confirm
      expect nickname_text = admiral
      expect Text_top_name = admiral)"));
  step("choosing a face",
       "tap Panel_ModifyHeadIco\n tap HeadIconItem\n wait 0.5\n tap ModifyHeadX\n wait 0.5");
  EXPECT_EQ(game.world.headIcon, 1);
  step("looking at the VIP pages",
       "tap vip_lookin\n tap vip_close\n tap popbag_close\n expect popbag_close gone");

  // Noted before the restart, to tell the same account from a newly made one.
  const int player = user.userId;
  restart();
  play("tap quick_login\n expect Image_quick_start\n expect Text_top_name = admiral");
  EXPECT_EQ(user.userId, player) << "the device knows the new password";

  // The world now books for captain, so booked(6) reads his goods: those of any new account and
  // the one given piece.
  game.server->whileWaiting([&] { game.world.welcome(game.world.accounts.find("captain")); });
  EXPECT_EQ(booked(6), peer::Belongings::firstGoods()[6] + 1) << "what the player has given him";
}

TEST_F(BagWalk, WhatAFullDiskKeepsFromItsReceiverStaysThePlayers) {
  const std::string folder = stage.folder() + "players";
  const auto password = CMD5("gifts2468").digest();
  mtPtclGiveGoods2One_body gift{.usGoodsType = 6, .uiNum = 2, .pcNickName = "captain"};
  std::ranges::copy(password, gift.pcPwd);
  // The gift is sent past the windows, so the password that they would have set is put into the
  // world here. Both accounts must be kept in the folder before the disk fills up.
  game.server->whileWaiting([&] {
    game.world.givePassword = password;
    ASSERT_TRUE(game.world.accounts.keepIn(folder));
    game.world.accounts.add("captain", {});
    ASSERT_EQ(game.world.accounts.add("", {}, game.world), game.world.userId);
  });
  {
    // The disk is full only within this block. The gift has to arrive before the block ends, or it
    // would be booked on a disk with room again.
    const FullDisk full(100);
    SceneMgr::getInstance().send(gift);
    ASSERT_TRUE(arrives(mtPtclGiveGoods2One_body::kId));
  }
  EXPECT_EQ(booked(6), 3u);
  SceneMgr::getInstance().send(gift);
  ASSERT_TRUE(arrives(mtPtclGiveGoods2One_body::kId, 2));
  // The same gift now goes through: 3 - 2 = 1.
  EXPECT_EQ(booked(6), 1u);
  peer::Accounts next;  // of a game that finds what this one has written by now
  ASSERT_TRUE(next.keepIn(folder));
  EXPECT_EQ(next.belongingsOf(user.userId).goods[6], 1u) << "or they would be there twice";
}

TEST_F(BagWalk, TheDeviceOpensAnAccountWhosePasswordHasChangedUnheard) {
  const int player = user.userId;
  // The server still books each change; only its answer stays away. The device has to cope with
  // two possible passwords, the old and the new one.
  game.server->keepBack(kAccountChange);
  play(kOpenBag);
  play(kTakeName);
  // Without this the game could be killed before the server has the change, and there would be no
  // fisherman to log in.
  awaitChange(1);
  restart();  // the game was killed
  play("tap quick_login\n expect Image_quick_start\n expect Text_top_name = fisherman");
  EXPECT_EQ(user.userId, player);

  calmDown();
  play(kOpenBag);
  changePassword("abcd2468", "wxyz9753");
  awaitChange(2);
  // The connection breaks while the second change is unanswered. The player gets a notice and
  // closes the window himself.
  game.server->closeAll();
  play("tap tips_confirm\n tap change_password_btn_close\n expect change_password_btn_close gone");
  calmDown();
  game.server->release();
  // The old password typed here is the one whose change was never confirmed, so this works only if
  // the server has booked it.
  changePassword("wxyz9753", "mnop8642");
  play("tap tips_confirm\n expect change_password_btn_close gone");
  restart();
  play("tap quick_login\n expect Image_quick_start");
  EXPECT_EQ(user.userId, player);
}

TEST_F(BagWalk, AnUnansweredChangeTouchesNoOtherPlayersAccount) {
  const int captain = game.world.accounts.find("captain"), player = user.userId;
  game.world.accounts.setPassword(captain, CMD5("gold8642").digest());
  play(kOpenBag);
  play(kTakeName);
  play("tap tips_confirm");
  game.server->keepBack(kAccountChange);
  changePassword("abcd2468", "wxyz9753");
  // The first of the two was the taking of the name, which was answered.
  awaitChange(2);
  // He goes back to the login with the change still open. The next to log in is another player,
  // who must not inherit the waiting password.
  JavaCallCpp::onSwitchToLogin();
  play("expect quick_login");
  game.server->release();

  play(loggingIn("captain", "gold8642") + "\nexpect Text_top_name = captain");
  calmDown();
  play(kOpenBag);
  play(R"(
      tap Panel_ModifyNick
      wait 0.6
      tap InputNick
      type commodore
      tap Image_MdnkConfirm
      tap tips_confirm
      wait 0.6
      tap tips_confirm
      expect nickname_text = commodore)");
  // Captain comes back by quick_login, though he has a new name and another player's change was
  // left open on this device.
  restart();
  play("tap quick_login\n expect Text_top_name = commodore");
  EXPECT_EQ(user.userId, captain);
  JavaCallCpp::onSwitchToLogin();
  // The first player is chosen from the list without typing a password, so his own change must
  // have been kept for him.
  play(R"(
      tap change_accout
      wait 0.6
      tap 450 364
      tap select_confirm
      expect Text_top_name = fisherman)");
  EXPECT_EQ(user.userId, player);
}

TEST_F(BagWalk, AnUnansweredChangeCutsNobodyOffInARoom) {
  play(kOpenBag);
  game.server->keepBack(kAccountChange);
  play(kTakeName);
  awaitChange(1);
  SceneMgr::getInstance().showWait(false);  // another answer has come
  play(R"(
      tap createaccout_btn_close
      tap popbag_close
      expect popbag_close gone
      tap Image_quick_start)");
  ASSERT_TRUE(until([] {
    // There is no room until its scene exists, hence the test for null before asking it.
    const auto room = SceneMgr::getInstance().fishingRoom();
    return room && room->hasEntered();
  }));
  // Noted only inside the room, so a new connection on the way in does not count. A minute later
  // the open change must not have caused a reconnect.
  const int socket = ServerSocket;
  seconds(60);
  EXPECT_EQ(ServerSocket, socket);
}
