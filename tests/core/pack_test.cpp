// The tables of the pack fit together: what one row names, another file has.
#include "core/goods.h"
#include "engine/name_list.h"
#include "tests/core/config_files.h"
#include "tests/stage/in_source.h"

namespace {

// Reads the real tables from the source tree instead of written ones. The destructor of
// ConfigFiles still empties FishData afterwards, so the pack does not leak into other tests.
class PackTables : public ConfigFiles {
 protected:
  PackTables() {
    engine::files::setPackagedRoot(inSource("pack"));
    engine::files::setSearchPaths({"", "config", "Image"});
    data.loadGameConfig();
    data.loadFishConfig();
  }

  // A fish needs both its own row and a track, and they come from separate lookups. The ids are
  // part of the message because one test walks through many of them.
  void expectFish(int fishId, int trackId) {
    stFishSingleInfo fish;
    data.parseFishSingleInfo(fish, fishId);
    EXPECT_GE(fish.POINT_INFO.size(), 3u) << "fish " << fishId;
    EXPECT_GE(data.getFishTrack(trackId).size(), 2u) << "track " << trackId;
  }

  // An unknown formation would give an empty list and pass the loop unnoticed, so that is checked
  // first.
  void expectGroup(int groupId) {
    const auto members = data.getRefreshGroupFish(groupId);
    EXPECT_FALSE(members.empty()) << "formation " << groupId;
    for (const auto& member : members) expectFish(member.fishId, member.trackId);
  }
};

}  // namespace

TEST_F(PackTables, EveryFishThatComesHasARowAndATrack) {
  for (const int refresh : {1, 2}) {
    const auto entries = data.getRefreshSingleFish(1, refresh);
    EXPECT_FALSE(entries.empty());
    for (const auto& entry : entries)
      entry.fishId == stFishSingleItem::kGroup ? expectGroup(entry.trackId)
                                               : expectFish(entry.fishId, entry.trackId);
  }
  const auto tide = data.getRefreshTideFish(1);
  ASSERT_EQ(tide.size(), 1u);
  for (const auto& item : tide[0].items) expectGroup(item.groupId);
}

TEST_F(PackTables, CannonsGrowFromLevel1To54) {
  // The first step compares level 1 with level 0, so the lookup has to answer for 0 with a smaller
  // value.
  for (int level = 1; level <= 54; ++level)
    EXPECT_GT(data.getCannonMuliInfo(level).GOLD_VALE, data.getCannonMuliInfo(level - 1).GOLD_VALE) << level;
  EXPECT_EQ(data.getCannonMuliInfo(36).GOLD_VALE, 1000) << "smelting begins";
  EXPECT_EQ(data.getCannonMuliInfo(54).GOLD_VALE, 10000) << "the top";
  for (const auto& [id, skin] : data.getCannonEquipList())
    for (const int look : skin.canno_show) EXPECT_GT(data.getCannonInfo(look).GUN_RES, 0) << "skin " << id;
}

TEST_F(PackTables, VipLevelsNameSkinsAndSkillsThatExist) {
  // Starting below zero lets level 0 cost nothing while the sums still have to rise strictly.
  int charged = -1;
  for (int level = 0; level <= 9; ++level) {
    stVipItem vip;
    ASSERT_TRUE(data.getVipInfo(level, vip));
    EXPECT_GT(vip.money_need, charged);
    charged = vip.money_need;
    EXPECT_NE(data.getCannonEquipInfo(vip.cannon_id).cannon_name, "") << level;
    for (const int skill : vip.skill_id) {
      // A 0 marks an unused place in the list. Other skills are followed through the item they
      // need to that item's name.
      if (skill == 0) continue;
      EXPECT_NE(data.getPropName(data.getSkillInfo(skill).item_need), "") << "skill " << skill;
    }
  }
}

TEST_F(PackTables, WhatScreensLoadAheadIsThere) {
  // The lists name bare files from several folders, so each of these folders has to be on the
  // search path.
  engine::files::setSearchPaths({"", "Image", "Hall", "Fish", "sound"});
  for (const char* screen : {"gamehall", "fishres", "dragonnest", "gdhpk"}) {
    const auto names = engine::nameList("load.plist", std::string(screen) + "_ahead");
    EXPECT_FALSE(names.empty()) << screen;
    for (const std::string& name : names) EXPECT_TRUE(engine::files::exists(name)) << name;
  }
}

TEST_F(PackTables, ItemsHavePicturesOfThePack) {
  int named = 0;
  for (int id = 1; id <= kLastGoods; ++id) {
    // Ids may have gaps, and an item without a name needs no picture.
    if (data.getPropName(id) == "") continue;
    ++named;
    EXPECT_TRUE(engine::files::exists(data.getPropPngName(id))) << id << " " << data.getPropPngName(id);
  }
  // Without this lower bound, a table that failed to load would pass, since every id would be
  // skipped.
  EXPECT_GE(named, 90);
}
