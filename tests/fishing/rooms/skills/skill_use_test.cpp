// From a finger on a skill button to what the player has afterwards.
#include "engine/drawing/canvas_lists.h"
#include "tests/fishing/rooms/room_test.h"

namespace {

class SkillUseTest : public RoomTest {
 protected:
  // These repeat numbers from the tables in the constructor: item 3 belongs to freeze, item 9 to
  // the delayed fish, and both cost 40. Change them together.
  enum : int { kFreezeItem = 3, kAladinItem = 9, kPrice = 40, kStrong = 36 };

  // Freeze is for sale, the delayed fish are not.
  SkillUseTest() {
    // Eleven buttons stand in a row, 100 apart and 70 wide, so a tap on one can't reach its
    // neighbour.
    std::string places;
    for (int i = 0; i < 11; ++i)
      places += std::string(i ? "," : "") + R"({"type": "image", "name": "Image_skill_pos_)" +
                std::to_string(i) + R"(", "at": [)" + std::to_string(50 + 100 * i) +
                R"(, 300], "size": [70, 70], "touch": "onTouch",
                    "children": [{"name": "Node_cd"}, {"type": "text", "name": "prop_num_atlas"},
                                 {"type": "image", "name": "diamond_img",
                                  "children": [{"type": "text", "name": "diamond_num_atlas"}]}]})";
    table("FishAlternateNor.csb", R"({"reader": "StudioNodeReader", "children": [)" + places + "]}");
    // The skills 1, 8 and 3 come to stand at places 1, 2 and 3; the tests touch them by place.
    table("vip.conf", "[0]\nmoney_need = 0\ndisplay_skill_id = 1,8,3,0,0,0,0,0,0,0\nskill_id = 1,8,3\n");
    table("skill.conf",
          "[1]\nitem_need = 3\ncool_down = 5\nicon_res = bubble\n[8]\nitem_need = 9\ncool_down = 5\n"
          "icon_res = bubble\n[3]\nitem_need = 5\nicon_res = ball\n");
    // Item 9 has a price, but buyreq_indoor is 0, and that keeps it from being sold in the room.
    table("items.conf",
          "[3]\nunit_price = 40\nbuyreq_indoor = 1\n[9]\nunit_price = 40\nbuyreq_indoor = 0\n[5]\nunit_price "
          "= 1\n");
    // The tables must be in place before they are loaded, and the level before go(), as the room
    // arranges its buttons by it.
    loadTables();
    user().gunLevel = 20;
    go(1);
  }

  void touch(int place) { stage.tap("Image_skill_pos_" + std::to_string(place)); }
  // What the server tells everyone when a skill is used. It lasts 5 seconds, which is why the
  // tests wait 5.5 before they touch the button again.
  static mtDeskSIFishSkill used(int seat, int skill, unsigned diamonds = 0, bool back = false) {
    mtDeskSIFishSkill used{};
    used.ucSeatId = static_cast<std::uint8_t>(seat);
    used.usSkillId = static_cast<std::uint16_t>(skill);
    used.uiDiamondCost = diamonds;
    used.ucIsCancel = back;
    used.usLastTime = 5;
    return used;
  }
  unsigned owned(int item) { return user().getPropNum(item); }
  bool isShown(const std::string& path) { return room().find(path)->isVisible(); }
  // Draws the button alone on a new canvas and looks at the last batch. The image must draw
  // something, as back() needs at least one batch.
  bool isBombGrey() {
    engine::Canvas canvas;
    room().find("Image_skill_pos_3")->draw(canvas, {});
    return canvas.lists().batches.back().kind == engine::Batch::Kind::grey;
  }
};

TEST_F(SkillUseTest, WithoutAUseLeftThePlayerBuysOneAndIsAskedAsLongAsHeWishes) {
  login();
  user().setPropNum(kDiamond, kPrice);
  room().updateUserInfo();
  EXPECT_FALSE(isShown("Image_skill_pos_1/prop_num_atlas"));
  EXPECT_EQ(text("Image_skill_pos_1/diamond_img/diamond_num_atlas"), "40");

  touch(1);
  EXPECT_TRUE(commands<mtDeskCIFishSkill>().empty());
  // Ticks that he wishes no further question, which is why the second purchase below goes through
  // with a single touch.
  stage.tap("SKILL_NEXT_TIPS");
  stage.tap("tips_confirm");
  stage.seconds(0.5);
  auto asked = commands<mtDeskCIFishSkill>();
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_EQ(asked[0].usSkillId, E_SKILL_FREEZE);
  EXPECT_EQ(asked[0].ucIsBuy, 1);

  // A bought use is paid for and spent at once: the diamonds fall from 40 to 0 and no item is
  // added.
  push(used(0, E_SKILL_FREEZE, kPrice));
  EXPECT_EQ(owned(kDiamond), 0u);
  EXPECT_EQ(owned(kFreezeItem), 0u);
  touch(1);
  EXPECT_TRUE(commands<mtDeskCIFishSkill>().empty()) << "it works already";

  stage.seconds(5.5);
  // 79 diamonds pay for one use and leave 39, one too few for the next.
  user().setPropNum(kDiamond, 2 * kPrice - 1);
  touch(1);
  EXPECT_EQ(commands<mtDeskCIFishSkill>().size(), 1u) << "without a question";
  push(used(0, E_SKILL_FREEZE, kPrice));
  stage.seconds(5.5);
  touch(1);
  EXPECT_TRUE(commands<mtDeskCIFishSkill>().empty()) << "too dear";
  EXPECT_EQ(dialog(), texts::get("DIAMOND_NONE")) << "there is no shop to open";
}

TEST_F(SkillUseTest, TheColumnGivesWayToAStrongCannon) {
  const auto place = [this](int i) {
    return room().find("Image_skill_pos_" + std::to_string(i))->position();
  };
  login();
  EXPECT_EQ(place(0), (engine::Vec2{50, 300}));
  user().gunLevel = kStrong;
  go(1);
  login();
  // The strong cannon needs room: the first button goes up by 91, from 300 to 391, while the next
  // one stays.
  EXPECT_EQ(place(0), (engine::Vec2{50, 391}));
  EXPECT_EQ(place(1), (engine::Vec2{150, 300}));
  EXPECT_EQ(room().getSkillPos(E_SKILL_FREEZE), place(1));
  EXPECT_EQ(room().getSkillPos(E_SKILL_BAIT), engine::Vec2{}) << "he has no such button";
}

TEST_F(SkillUseTest, WhatIsNeitherOwnedNorForSaleIsNotAskedFor) {
  login();
  // Place 2 holds skill 8, whose item has a price but is not sold here, so he gets a message
  // instead of an offer.
  touch(2);
  EXPECT_EQ(dialog(), texts::get("SKILL_NONE_TIPS"));
  EXPECT_TRUE(commands<mtDeskCIFishSkill>().empty());
}

TEST_F(SkillUseTest, EveryUseIsBookedOnceForItsPlayer) {
  login();
  push(player(1));
  user().setPropNum(kFreezeItem, 2);
  user().setPropNum(kDiamond, 100);
  // Each step gives what he has after it, starting from 2 items and 100 diamonds. A free use takes
  // an item, one with a cost takes diamonds instead, and a cancelled one gives the item back.
  // Other seats, a seat 9 and the skills 22 and 60000 change nothing. The last use finds 0 items
  // and must leave 0, as the count is unsigned and would wrap around.
  const struct {
    mtDeskSIFishSkill used;
    unsigned items, diamonds;
  } steps[] = {
      {used(0, E_SKILL_FREEZE), 1, 100},
      {used(0, E_SKILL_FREEZE, 30), 1, 70},
      {used(0, E_SKILL_FREEZE, 0, true), 2, 70},
      {used(1, E_SKILL_FREEZE), 2, 70},
      {used(1, E_SKILL_FREEZE, 30), 2, 70},
      {used(9, E_SKILL_FREEZE, 30), 2, 70},
      {used(0, 22, 30), 2, 70},
      {used(0, 60000), 2, 70},
      {used(0, E_SKILL_FREEZE), 1, 70},
      {used(0, E_SKILL_FREEZE), 0, 70},
      {used(0, E_SKILL_FREEZE), 0, 70},
  };
  for (const auto& [used, items, diamonds] : steps) {
    push(used);
    EXPECT_EQ(owned(kFreezeItem), items);
    EXPECT_EQ(owned(kDiamond), diamonds);
  }
}

TEST_F(SkillUseTest, ARefusedSkillIsIdleAgainAndItsUsesAreGoneIfTheServerSaysSo) {
  login();
  user().setPropNum(kFreezeItem, 2);
  // The order matters: the first refusal leaves him his uses, so the second touch can ask again.
  // The second one says that he has none, and the count falls from 2 to 0.
  for (const int result : {FAIL_SHOOT_DISABLE, FAIL_GOODS_NOT_ENOUGH}) {
    touch(1);
    EXPECT_EQ(commands<mtDeskCIFishSkill>().size(), 1u) << result;
    mtDeskCRFishSkill refused{};
    refused.usSkillId = E_SKILL_FREEZE;
    refused.sResult = static_cast<std::int16_t>(result);
    reply(refused);
    stage.seconds(0.3);
  }
  EXPECT_EQ(owned(kFreezeItem), 0u);
  // With no use left the button shows the price where the count was.
  EXPECT_TRUE(isShown("Image_skill_pos_1/diamond_img"));
}

TEST_F(SkillUseTest, TheBombIsGreyAsLongAsARaceForbidsIt) {
  login();
  // The command is named here because it is not the one that the record would be sent under by
  // itself.
  const auto announce = [this] { push(E_CMD_FL_DESK_TASK_COMING, mtDeskSITaskRank{}); };
  const mtDeskSITaskInfo race{.LastTime = 90};
  EXPECT_FALSE(isBombGrey());
  announce();
  EXPECT_TRUE(isBombGrey());
  push(race);
  push(mtDeskSITaskResult{});
  EXPECT_FALSE(isBombGrey());
  // An announcement alone makes the bomb grey, but a restore forgets it. The race that is told of
  // afterwards forbids the bomb on its own account.
  announce();
  room().restoreBehindLoading();
  EXPECT_FALSE(isBombGrey()) << "it may be used again";
  push(race);
  EXPECT_TRUE(isBombGrey());
}

}  // namespace
