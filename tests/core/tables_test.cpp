// What the tables make of their files: defaults that depend on other keys, limits, absent rows.
#include <gmock/gmock.h>

#include "tests/core/config_files.h"
#include "tests/stage/in_source.h"

using engine::Vec2;
using testing::ElementsAre;
using testing::IsEmpty;

// Writes small table files, loads them through data and compares the rows that come back, above
// all where a file is incomplete, too long or damaged. The files have to be written before the
// load, which is when they are read; after it the rows are asked for by id. Much of what is
// checked is the difference between a key that is absent, one that is there but empty and one
// whose value is out of range, as these can give different results.
TEST_F(ConfigFiles, FishRowsHaveTheirDefaults) {
  write("fish.conf",
        "[1]\nsice_res=0\nPOINT_INFO=1,2|3.5,4\nHALO_FRAME=5\nATTACK_FRAME=0,3|4,7\n"
        "[2]\nsice_res=2\nPOINT_INFO=1,2|3.5,4\nDEAD_EFFECT_RATE=\nshadow_compress=0.25\n"
        "IAMGE_FRAME_NUM=7-2147483647\nATTACK_FRAME=0,2147483647\n"
        "[3]\nFISH_NAME=eel\nshadow_compress=1.5\n[03]\nFISH_NAME=late\n");
  data.loadSingleFishInfo(false);
  stFishSingleInfo fish;
  data.parseFishSingleInfo(fish, 1);
  EXPECT_EQ(fish.sice_res, 1);
  EXPECT_THAT(fish.POINT_INFO, ElementsAre(Vec2{1, 2}, Vec2{3.5, 4}));
  // A single number sets only the start and leaves the end at -1.
  EXPECT_EQ(fish.HALO_FRAME, (FrameRange{5, -1}));
  EXPECT_THAT(fish.ATTACK_FRAME, ElementsAre(FrameRange{0, 3}, FrameRange{4, 7}));
  EXPECT_EQ(fish.DEAD_EFFECT_RATE, 1);
  EXPECT_EQ(fish.shadow_compress, 1);

  data.parseFishSingleInfo(fish, 2);
  // The points are multiplied by sice_res: 2 * (1, 2) = (2, 4) and 2 * (3.5, 4) = (7, 8). The 0 of
  // row 1 counts as 1, so its points stay as written.
  EXPECT_THAT(fish.POINT_INFO, ElementsAre(Vec2{2, 4}, Vec2{7, 8}));
  // The key is there but empty, which gives 0; row 1 has no such key and gets 1.
  EXPECT_EQ(fish.DEAD_EFFECT_RATE, 0);
  EXPECT_EQ(fish.shadow_compress, 0.25);
  // A range is cut to 1000 pictures, counted from its start: 7 to 1006 here, 0 to 999 below.
  EXPECT_EQ(fish.IAMGE_FRAME_NUM, (FrameRange{7, 1006}));
  EXPECT_THAT(fish.ATTACK_FRAME, ElementsAre(FrameRange{0, 999}));

  data.parseFishSingleInfo(fish, 3);
  EXPECT_EQ(fish.shadow_compress, 1);
  EXPECT_EQ(fish.FISH_NAME, "late") << "\"03\" comes before \"3\", and the first section of an id counts";

  // The struct still holds row 3, so an absent row has to clear it: the name goes from "late" to
  // empty.
  data.parseFishSingleInfo(fish, 4);
  EXPECT_EQ(fish.FISH_NAME, "");
  EXPECT_EQ(fish.sice_res, 0);
}

TEST_F(ConfigFiles, AskingForAnAbsentRowAddsNone) {
  write("cannon_equip.conf", "[1]\ncannon_name=first\n");
  write("level.conf", "[1]\nlevel_exp=10\n[2]\nlevel_exp=20\n");
  data.loadFishConfig();
  stFishChildrenInfo children;
  data.parseFishChildrenInfo(children, 7);
  // A lookup that inserts what it does not find, as operator[] of a map does, would make this true
  // after the call above.
  EXPECT_FALSE(data.getIsFishChildren(7));
  EXPECT_EQ(data.getCannonEquipInfo(9).cannon_name, "");
  EXPECT_EQ(data.getCannonEquipList().size(), 1u);
  EXPECT_EQ(data.getLevelInfo(70).level_exp, 20) << "the highest level stands for all above";
  EXPECT_EQ(data.getLevelInfo(0).level_exp, 0);
  EXPECT_EQ(data.getMaxLevel(), 2);
}

TEST_F(ConfigFiles, RowsThatAreAskedForLeaveTheResultAloneWhenAbsent) {
  data.loadFishConfig();
  stVipItem vip{.money_need = 5};
  stPackage package{.name = "kept"};
  stFishSkillInfo skill{.skill_name = "kept"};
  stSkillBuffInfo buff{.buff_name = "kept"};
  // All four are asked because each returns false; the first true would end the chain and fail the
  // test.
  EXPECT_FALSE(data.getVipInfo(11, vip) || data.getPackage(1, package) || data.getFishSkillInfo(1, skill) ||
               data.getSkillBuffInfo(1, buff));
  // Joined into one text, the four fields need only one comparison: the 5 of money_need and three
  // times "kept".
  EXPECT_EQ(std::to_string(vip.money_need) + package.name + skill.skill_name + buff.buff_name,
            "5keptkeptkept");
}

TEST_F(ConfigFiles, RoomsListTheirFishAsOftenAsTheyAreNamed) {
  write("room.conf", "[3]\nNAME=Reef\nSCENE_IMAGES=a|b\nREQ_GOLD_MIN=500\n");
  write("fishdict.conf", "[1]\nROOM_ID=3,1,3\nFISH_ID=7\n[2]\nROOM_ID=1\nFISH_ID=8\n");
  data.loadFishConfig();
  // ROOM_ID=3,1,3 names room 3 twice, so fish 7 is in its list twice. Room 1 has fish 7 and then
  // 8.
  EXPECT_EQ(data.getRoomFish(3).size(), 2u);
  EXPECT_EQ(data.getRoomFish(1).back().FISH_ID, 8);
  EXPECT_EQ(data.getRoomName(3), "Reef");
  EXPECT_EQ(data.getRoomReqGoldMin(3), 500);
  EXPECT_THAT(data.getRoomBg(3), ElementsAre("a", "b"));
  EXPECT_THAT(data.getRoomBgm(3), IsEmpty());
}

TEST_F(ConfigFiles, CannonRowsHaveTheirDefaults) {
  write("cannon.conf",
        "[1]\nGUN_RES_SCALE=-2\nSHOOT_POSITION=1,2|3,4\nGUN_EFFECTS_NUM=3\n"
        "[2]\nSHOOT_POSITION=1,2\nFIRE_POSITION=\nBULLET_SCALE=0.5\nGUN_EFFECTS=4\nGUN_EFFECTS_NUM=3\n");
  write(
      "cannon_multiple.conf",
      "[5]\nGOLD_VALE=10\nSHOT_UNLOCK_ITEM=8,1|9,2|10,3|11,4|12,5\n[6]\nGOLD_VALE=20\nSHOT_UNLOCK_ITEM=8,1");
  write("cannon_equip.conf",
        "[1]\ncannon_name=a\n[2]\ncanno_show=7|8\n[3]\ncanno_show=1|2|3|4|5\n[4]\ncanno_show=||\n");
  data.loadFishConfig();
  const auto first = data.getCannonInfo(1), second = data.getCannonInfo(2);
  // A scale of -2 is not taken over and becomes 1, the same as the absent BULLET_SCALE.
  EXPECT_EQ(first.GUN_RES_SCALE, 1);
  // Without a FIRE_POSITION the shoot positions are used. The second cannon has the key with
  // nothing in it, and its list stays empty.
  EXPECT_THAT(first.FIRE_POSITION, ElementsAre(Vec2{1, 2}, Vec2{3, 4}));
  EXPECT_THAT(second.FIRE_POSITION, IsEmpty());
  EXPECT_EQ(first.BULLET_SCALE, 1);
  EXPECT_EQ(second.BULLET_SCALE, 0.5);
  EXPECT_EQ(first.GUN_EFFECTS_NUM, 0) << "without an effect there are no pictures of it";
  EXPECT_EQ(second.GUN_EFFECTS_NUM, 3);
  // Five pairs are written but there is room for four, so 12,5 is dropped. With fewer pairs the
  // other places hold a default UnlockItem, as row 6 shows.
  EXPECT_THAT(data.getCannonMuliInfo(5).SHOT_UNLOCK_ITEM,
              ElementsAre(UnlockItem{8, 1}, UnlockItem{9, 2}, UnlockItem{10, 3}, UnlockItem{11, 4}));
  EXPECT_EQ(data.getCannonMuliInfo(6).SHOT_UNLOCK_ITEM[1], UnlockItem{});
  EXPECT_TRUE(data.hasNextCannonLevel(5));
  EXPECT_FALSE(data.hasNextCannonLevel(6)) << "the table ends there";
  EXPECT_EQ(data.getCannonEquipInfo(1).canno_show[0], 1);
  // The list has four places: 7|8 is filled up with 1, and the five numbers of row 3 lose their
  // last.
  EXPECT_THAT(data.getCannonEquipInfo(2).canno_show, ElementsAre(7, 8, 1, 1));
  EXPECT_THAT(data.getCannonEquipInfo(3).canno_show, ElementsAre(1, 2, 3, 4));
  EXPECT_EQ(data.getCannonEquipInfo(4).canno_show[0], 1);
}

TEST_F(ConfigFiles, ItemsHaveNamesAndPicturesWithinTheirIds) {
  write("items.conf", "[1]\nname=Gold\nicon_res=coin\n[2]\nname=Diamond\n[161]\nname=none\nicon_res=none\n");
  write("coin.png", engine::files::read(inSource("pack/Image/coin.png")));
  data.loadPropInfo(false);
  EXPECT_EQ(data.getPropPngName(1), engine::files::find("coin.png"));
  // Each id fails differently: 0 and 3 have no row, 2 has no icon_res, and 161 has a full row but
  // lies outside the valid ids, which is why its name is empty too.
  for (const int id : {0, 2, 3, 161}) EXPECT_EQ(data.getPropPngName(id), "default.png") << id;
  EXPECT_EQ(data.getPropName(2), "Diamond");
  EXPECT_EQ(data.getPropName(161), "");
  EXPECT_EQ(data.getPropInfo(2).id, 2);
}

TEST_F(ConfigFiles, ListsOfPackagesAndVipLevelsAreCutToTheirRoom) {
  write("package.conf", "[101]\nitem1=(5,100)| (6,70000)|(7)\n");
  write("vip.conf", "[1]\ndisplay_skill_id=1,2,3,4,5,6,7,8,9,10,11,12\nskill_id=1,2\nshow_text=a\\nb|c\n");
  data.loadFishConfig();
  stPackage package;
  ASSERT_TRUE(data.getPackage(101, package));
  ASSERT_EQ(package.item1.size(), 3u);
  EXPECT_EQ(package.item1[0].sNum, 100);
  EXPECT_EQ(package.item1[1].sPropId, 6) << "a blank before it is no part of it";
  // The count is kept in 16 bits, so 70000 wraps round to 4464.
  EXPECT_EQ(package.item1[1].sNum, 70000 - 65536);
  EXPECT_EQ(package.item1[2].sNum, 0);
  stVipItem vip;
  ASSERT_TRUE(data.getVipInfo(1, vip));
  // The 18 is not in the file but put in front. The list ends after eleven entries, so 11 and 12
  // fall off.
  EXPECT_THAT(vip.display_skill_id, ElementsAre(18, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10));
  EXPECT_EQ(vip.skill_id[1], 2);
  EXPECT_EQ(vip.skill_id[2], 0);
  // The file holds a backslash and an n, which become a real line break; the bar separates the
  // entries.
  EXPECT_THAT(vip.show_text, ElementsAre("a\nb", "c"));
}

TEST_F(ConfigFiles, TracksFormationsAndTidesAreLists) {
  write("a.dat", "[7](0,100,0,5)(960,100.5,180,5)@\n[8]()@\n");
  write("c.dat", "[7](1,1,1,1)@[0](1,1,1,1)");
  write("100.dat", "[3](1,2,4,5,-6,7.5)(2,2,4,5,0,0)");
  write("300.dat", "[2]{600-12}(3,0)(4,100)@[3](3,0)");
  data.loadFishConfig();
  const auto track = data.getFishTrack(7);
  ASSERT_EQ(track.size(), 2u) << "the first file that has a track counts";
  // Loading adds 88 to x and 90 to the angle and leaves y alone: x 0 and 960 become 88 and 1048,
  // the angles 0 and 180 become 90 and 270.
  EXPECT_EQ(std::tuple(track[0].x, track[0].y, track[0].angle, track[0].n), std::tuple(88, 100, 90, 5));
  EXPECT_EQ(std::tuple(track[1].x, track[1].y, track[1].angle), std::tuple(1048, 100.5, 270));
  EXPECT_EQ(data.getFishTrack(8)[0].x, 88) << "missing numbers are 0";
  EXPECT_EQ(data.getFishTrack(0).size(), 1u) << "a line break at the end of a file is no track";
  EXPECT_THAT(data.getFishTrack(9), IsEmpty());

  const auto member = data.getRefreshGroupFish(3)[1];
  // The index is the place in the list, counted from 0, and the group id comes from the [3] in
  // front of the members.
  EXPECT_EQ(std::tuple(member.index, member.groupId, member.memberId, member.fishId), std::tuple(1, 3, 2, 2));
  EXPECT_EQ(data.getRefreshGroupFish(3)[0].y, 7.5);

  const auto tide = data.getRefreshTideFish(2);
  ASSERT_EQ(tide.size(), 1u);
  // The braces hold both lengths: {600-12} gives 600 frames and 12 seconds.
  EXPECT_EQ(std::pair(tide[0].frames, tide[0].second), std::pair(600, 12));
  EXPECT_EQ(std::pair(tide[0].items[1].groupId, tide[0].items[1].frame), std::pair(4, 100));
  EXPECT_EQ(data.getRefreshTideFish(3)[0].frames, 0);
  EXPECT_EQ(data.getRefreshTideFish(3)[0].items.size(), 1u) << "it comes also without its length";
}

TEST_F(ConfigFiles, DamagedTracksGiveWayToThoseOfALaterFolder) {
  engine::files::setSearchPaths({folder, ""});
  write("a.dat", "[7](0,100,0,5)(960,100,180,5)@\n");
  // Nothing at all, text without a track, and a track cut off in the middle. These go into the
  // folder that is searched first, so two points can only come from the whole file behind it.
  for (const char* damaged : {"", "damaged", "[7](0,100,0,5)(960,1"}) {
    ASSERT_TRUE(engine::files::write(folder + "a.dat", damaged));
    data.loadFishConfig();
    EXPECT_EQ(data.getFishTrack(7).size(), 2u) << damaged;
    // Reading the file by name has to give the whole one too, not just the table made from it.
    EXPECT_TRUE(engine::files::read("a.dat").ends_with("@\n")) << "the server compares it with its own";
  }
}

TEST_F(ConfigFiles, ARoomWithoutATimelineOfItsOwnHasTheFirst) {
  write("room.conf", "[1]\nTIMELINE_ID=2\n[5]\nTIMELINE_ID=9\n");
  write("refresh_path.conf", "[2]\nPATH_NAME=two.dat\n[10]\nPATH_NAME=ten.dat\n[9]\nPATH_NAME=missing.dat\n");
  write("two.dat", "[1](2,0,0)");
  write("ten.dat", "[1](10,0,0)(100,40,3)");
  data.loadFishConfig();
  EXPECT_EQ(data.getRefreshSingleFish(1, 1)[0].fishId, 2);
  // Timeline 9 names a file that does not exist, so the first one steps in. First goes by text,
  // not by number: "10" sorts before "2" and "9", so room 5 gets ten.dat.
  const auto refresh = data.getRefreshSingleFish(5, 1);
  ASSERT_EQ(refresh.size(), 2u);
  // The second entry, (100,40,3), is a group at frame 40 on track 3; its index 1 is its place in
  // the list.
  EXPECT_EQ(std::tuple(refresh[1].index, refresh[1].fishId, refresh[1].frame, refresh[1].trackId),
            std::tuple(1, int{stFishSingleItem::kGroup}, 40, 3));
  EXPECT_THAT(data.getRefreshSingleFish(5, 8), IsEmpty());
  EXPECT_EQ(data.getTimeLineConfig(10), "ten.dat");
}
