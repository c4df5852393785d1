// A player looks after his goods and his account; after each step he sees what the server has booked.
#include <algorithm>

#include "tests/popups/popups_test.h"

namespace {

class BagWalk : public PopupsTest {
 protected:
  BagWalk() : PopupsTest(givePossessions) {}

  // One row of the bag: freeze, torpedoes, crystals, a hat.
  static void givePossessions(peer::World& world) {
    std::fill(world.goods.begin() + 3, world.goods.end(), 0);
    world.goods[3] = 1;
    world.goods[6] = 3;
    world.goods[8] = 10;
    world.goods[41] = 1;
    world.accounts.add("captain", {});
  }
  void step(const std::string& what, const std::string& script) {
    play(script);
    calmDown();
    expectAgreement("after " + what);
  }
};

}  // namespace

TEST_F(BagWalk, WhatThePlayerDoesInHisBagIsWhatTheServerBooks) {
  play("tap Image_bag\n expect propitem\n wait 0.6");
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
  step("breaking up", "tap 840 480\n tap btn_yellow\n tap tips_confirm");
  EXPECT_EQ(booked(12), 1u);
  step("wearing", "tap 974 480\n tap btn_yellow");
  EXPECT_EQ(game.world.worn, 41);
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

  step("taking a name", R"(
      tap bind_nickname
      wait 0.6
      tap nickname_input
      type fisherman
      tap setpassword_input
      type abcd2468
      tap confirmpassword_input
      type abcd2468
      tap createaccout_confirm_btn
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
      expect Text_top_name = admiral)");
  step("choosing a face",
       "tap Panel_ModifyHeadIco\n tap HeadIconItem\n wait 0.5\n tap ModifyHeadX\n wait 0.5");
  EXPECT_EQ(game.world.headIcon, 1);
  step("looking at the VIP pages",
       "tap vip_lookin\n tap vip_close\n tap popbag_close\n expect popbag_close gone");

  const int player = user.userId;
  WholeGame::forgetRun();
  launch();
  play("tap quick_login\n expect Image_quick_start\n expect Text_top_name = admiral");
  EXPECT_EQ(user.userId, player) << "the device knows the new password";
}
