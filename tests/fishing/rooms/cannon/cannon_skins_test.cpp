// The own cannon's looks: what is offered, what is chosen, and what the server makes of it.
#include "core/scene/windows.h"
#include "tests/fishing/rooms/room_test.h"

namespace {

// Both tables are written before loadTables(), and the room is entered after that, so that it
// starts with these skins and levels.
class CannonSkinsTest : public RoomTest {
 protected:
  CannonSkinsTest() {
    std::string skins, levels;
    // Skin 2 has if_show = 0 and must therefore be missing from any list expected below.
    for (const int id : {1, 2, 3, 5, 11, 12, 13})
      skins += "[" + std::to_string(id) + "]\ncanno_show = 1\nif_show = " + (id == 2 ? "0" : "1") + "\n";
    // VIP level n needs 100 * n and brings cannon 10 + n, so 200 charged means cannon 12 and 300
    // means cannon 13.
    for (int level = 0; level < 4; ++level)
      levels += "[" + std::to_string(level) + "]\nmoney_need = " + std::to_string(100 * level) +
                "\ncannon_id = " + std::to_string(10 + level) + "\ndisplay_skill_id = 1\nskill_id = 1\n";
    table("cannon_equip.conf", skins);
    table("vip.conf", levels);
    loadTables();
    go(1);
  }
  void own(std::vector<mtPtclUserGun> guns) { user().setGunList(static_cast<int>(guns.size()), guns.data()); }
  // The list is looked up anew on each call, after half a second in which the window can build its
  // items.
  engine::List& offered() {
    stage.seconds(0.5);
    return *room().find<engine::List>("item_listview");
  }
  // An item's tag is the id of its skin, so the tags give the order on the screen.
  std::vector<int> skins() {
    std::vector<int> found;
    for (int i = 0; i < offered().count(); ++i) found.push_back(offered().item(i)->tag());
    return found;
  }
  PaoTai& cannon() { return *room().getPaoByUserSeat(kBottomLeft); }
  // The desk's word on a switch for seat 0 has the same type as the player's request. It is
  // pushed, so it isn't mixed up with what commands() collects.
  void answer(int level, int skin) {
    push(mtDeskCIGunSwitch{{}, 0, static_cast<std::uint8_t>(level), static_cast<std::uint8_t>(skin)});
  }
  // What he has asked for; the other one stays in force.
  void refuse(int level, int skin, int levelInForce, int skinInForce) {
    const auto byte = [](int number) { return static_cast<std::uint8_t>(number); };
    reply(mtDeskCRGunSwitch{{}, byte(levelInForce), byte(skinInForce), FAIL_PWD, byte(level), byte(skin)});
  }
  void expectGun(int level, int skin) {
    EXPECT_EQ(cannon().look.getCurLevel(), level);
    EXPECT_EQ(cannon().look.getCannnonEquipId(), skin);
  }
};

TEST_F(CannonSkinsTest, BoughtSkinsComeFirstAndTellHowLongTheyLast) {
  login();
  // The second number is the time left in seconds, with -1 for no end. 200000 seconds are a little
  // over two days and show "2"; 3600 are less than a day and still show "1".
  own({{1, -1}, {3, 3600}, {5, 200000}, {12, -1}});
  room().showSwitchCannon();
  // The bought skins 5, 3 and 1 stand in front, highest id first. 12 is in the gun list too, but
  // as the cannon of a VIP level it keeps its place between 11 and 13.
  EXPECT_EQ(skins(), (std::vector{5, 3, 1, 11, 12, 13}));
  const struct {
    int item;
    const char *shown, *hidden, *days;
  } cases[] = {{0, "Image_equip_day", "Image_equip_forever", "2"},
               {1, "Image_equip_day", "Image_equip_forever", "1"},
               {2, "Image_equip_forever", "Image_equip_day", "1"},
               {3, "word_get", "word_equid", "1"},
               {4, "Image_w", "Image_equip_forever", "1"}};
  for (const auto& [item, shown, hidden, days] : cases) {
    const engine::Node& skin = *offered().item(item);
    EXPECT_TRUE(skin.find(shown)->isVisible()) << item;
    EXPECT_FALSE(skin.find(hidden)->isVisible()) << item;
    EXPECT_EQ(skin.find<engine::Text>("DayNum")->text(), days) << item;
    EXPECT_EQ(skin.find("word_worn")->isVisible(), skin.tag() == 1) << item;
    EXPECT_EQ(skin.find("word_use")->isVisible(), skin.tag() != 1) << item;
  }
}

TEST_F(CannonSkinsTest, ASkinThatThePlayerOwnsIsPutOnAndARefusalTakesItOff) {
  login();
  own({{1, -1}, {3, -1}});
  room().showSwitchCannon();
  stage.seconds(0.5);
  // Drops what was sent up to now, so that the count below holds just the tap's request.
  commands();
  stage.tap("cannon_item");
  const auto asked = commands<mtDeskCIGunSwitch>();
  ASSERT_EQ(asked.size(), 1u);
  // Skin 3 stands before skin 1 in the list, so the first "cannon_item" found is 3. It is put on
  // at once, before any answer.
  EXPECT_EQ(asked[0].ucDestGunId, 3);
  EXPECT_EQ(asked[0].ucDestGunLevel, 10);
  EXPECT_EQ(cannon().look.getCannnonEquipId(), 3);

  // The refusal names level 9 and skin 1 as in force. Both are taken over, though the player had
  // level 10 when he asked, and a refresh must not bring the old wish back.
  refuse(10, 3, 9, 1);
  room().updateUserInfo();
  expectGun(9, 1);
}

TEST_F(CannonSkinsTest, TheLastWishCountsWhateverIsAnsweredMeanwhile) {
  login();
  own({{1, -1}, {3, -1}});
  // Two taps lead from level 10 to 8. The answer to the first, level 9, comes late and must not
  // pull the cannon back up.
  stage.tap("sublevel");
  stage.tap("sublevel");
  answer(9, 1);
  expectGun(8, 1);
  cannon().sendGunSwitch(3, 8);
  push(player(0));  // a prize; the server has not heard of the skin yet
  stage.tap("sublevel");
  // Both answers are for level 8, while the last tap has asked for 7 with skin 3. They are passed
  // over until the answer that matches the last wish arrives.
  for (const int skin : {1, 3}) answer(8, skin);
  expectGun(7, 3);
  answer(7, 3);
  expectGun(7, 3);
  answer(5, 1);  // nobody has asked for it
  expectGun(5, 1);
}

TEST_F(CannonSkinsTest, ARefusalOfAnOlderWishLeavesTheLastOneInHand) {
  login();
  stage.tap("sublevel");
  stage.tap("sublevel");
  // Level 9 was the first wish and 8 is the last, so this refusal changes nothing. The next one
  // names 8 itself and puts back level 10, which the reply gives as in force.
  refuse(9, 1, 10, 1);
  expectGun(8, 1);
  refuse(8, 1, 10, 1);
  expectGun(10, 1);
  refuse(0, 0, 0, 0);  // it names none
  expectGun(10, 1);
}

TEST_F(CannonSkinsTest, ALockedLevelIsOnlyLookedAt) {
  login();
  own({{1, -1}, {3, -1}});
  // The player has unlocked levels up to 10. He sees 11, but neither the tap nor automatic fire
  // may send anything to the server.
  stage.tap("addlevel");
  answer(10, 1);  // to an older switch
  expectGun(11, 1);
  room().onStartShootForAuto();
  stage.seconds(0.5);
  EXPECT_TRUE(commands().empty());
  EXPECT_FALSE(cannon().look.barrel()->child("effectnode_0")) << "it seems to fire";

  room().showSwitchCannon();
  stage.seconds(0.5);
  stage.tap("cannon_item");
  const auto asked = commands<mtDeskCIGunSwitch>();
  ASSERT_EQ(asked.size(), 1u);
  // Choosing a skin while looking at the locked level asks for level 10, the highest he may use,
  // and ends the look at 11.
  EXPECT_EQ(asked[0].ucDestGunLevel, 10);
  expectGun(10, 3);
  cannon().levels.onPaoLevelUpBack();  // the panel of levels closes
  expectGun(10, 3);
}

TEST_F(CannonSkinsTest, ANewVipLevelBringsItsSkinUnlessThePlayerHasABetterOne) {
  const struct {
    int worn, afterwards;
  } cases[] = {{5, 13}, {12, 12}};
  // With 200 charged the player is at VIP level 2, and a notice that brings no new level leaves
  // his skin alone. At 300 he reaches level 3: skin 5 gives way to 13, skin 12 is kept.
  for (const auto& [worn, afterwards] : cases) {
    user().totalCharged = 200;
    go(1);
    login();
    push(mtDeskCIGunSwitch{{}, 0, 10, static_cast<std::uint8_t>(worn)});
    room().chargeNotice();
    EXPECT_EQ(cannon().look.getCannnonEquipId(), worn) << "no other level";
    user().totalCharged = 300;
    room().chargeNotice();
    EXPECT_EQ(cannon().look.getCannnonEquipId(), afterwards);
  }
}

TEST_F(CannonSkinsTest, OthersChangeTheirCannonToo) {
  login();
  push(player(1));
  push(mtDeskCIGunSwitch{{}, 1, 4, 3});
  // There is no seat 9, so this one must be dropped without touching seat 1 or the own cannon.
  push(mtDeskCIGunSwitch{{}, 9, 4, 3});
  const PaoTai& other = *room().getPaoByUserSeat(kBottomRight);
  EXPECT_EQ(other.look.getCurLevel(), 4);
  EXPECT_EQ(other.look.getCannnonEquipId(), 3);
  EXPECT_EQ(cannon().look.getCannnonEquipId(), 1);
}

}  // namespace
