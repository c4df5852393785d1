// What the client knows about the player between messages.
#include "core/player/user_data.h"

#include <gmock/gmock.h>

#include "core/tables/fish_data.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/owner.h"
#include "tests/core/host_stand_in.h"

using testing::ElementsAre;
using testing::Pair;

namespace {

// The largest signed 32-bit value, used as the ceiling for a count of goods.
constexpr unsigned kMost = 2'147'483'647;

mtPtclUserGun gun(int id, std::int64_t seconds) {
  return {static_cast<std::uint8_t>(id), seconds};
}

stGUInforItem guild(int id, const char* name) {
  stGUInforItem guild{.id = id};
  std::snprintf(guild.name, sizeof guild.name, "%s", name);
  return guild;
}

}  // namespace

class UserDataTest : public PlayerTest {
 protected:
  // The expectation inside fails the test for a skin that is not owned, so a missing gun cannot
  // pass for one with zero seconds left.
  std::int64_t secondsLeft(int skinId) const {
    mtPtclUserGun gun{};
    EXPECT_TRUE(user.isHasGun(gun, skinId));
    return gun.lLastTime;
  }
};

TEST_F(UserDataTest, TheLoginSceneForgetsThePlayersStateButNotTheAccount) {
  const mtRoomInfo room{.ucRoomId = 4};
  const mtPtclUserGun skin = gun(3, 60);
  // The values up to the notice belong to the account and must outlive the clearing. Those set
  // after the blank line belong to the stay in the game and must fall back to their defaults.
  user.userId = 7;
  user.sessionKey = 99;
  user.reloadRooms = true;
  user.setGunList(1, &skin);
  user.addNoticeInfo({"title", "content"});

  user.roomId = 4;
  user.gunLevel = 30;
  user.roomConfigVersion = 12;
  user.skillCostPrompt[3] = false;
  user.setPropNum(kGold, 500);
  user.setRoomInfo(0, room);
  user.setRoomInfoComp(0, {.ucSpaceId = 8});
  user.setNumKilled(5);
  user.addGUApplyInfo(guild(1, "reef"));
  user.pushChatInfo({"eel", "hi"});
  user.pushNoticeItem({1, "sale"});

  user.clearUsreLoginInfo();

  EXPECT_EQ(user.userId, 7);
  EXPECT_EQ(user.sessionKey, 99);
  EXPECT_TRUE(user.reloadRooms);
  EXPECT_EQ(secondsLeft(3), 60);
  EXPECT_TRUE(user.isHasNoticeInfo());

  EXPECT_EQ(user.roomId, 0);
  EXPECT_EQ(user.gunLevel, 1);
  EXPECT_EQ(user.lastRoomCard, -1);
  EXPECT_EQ(user.roomConfigVersion, 0) << "else the server would not send the rooms again";
  EXPECT_TRUE(user.skillCostPrompt[3]);
  EXPECT_EQ(user.getPropNum(kGold), 0u);
  EXPECT_TRUE(user.getRoomInfos().empty());
  EXPECT_EQ(user.getRoomInfoCompBySpaceId(8).ucSpaceId, 0);
  EXPECT_EQ(user.getNumKilled(), 0);
  EXPECT_FALSE(user.isHasGUApplyList());
  EXPECT_TRUE(user.getChatInfoArray().empty() && user.getNoticeItems().empty());
}

TEST_F(UserDataTest, GoodsStayBetweenNothingAndTheMost) {
  const engine::Owner listener;
  std::vector<std::pair<int, unsigned>> heard;
  user.propChanged.connect(listener, [&](int id, unsigned count) { heard.emplace_back(id, count); });

  // A negative count ends at the ceiling, not at zero: read as unsigned 32-bit, -5 is
  // 4,294,967,291, far above kMost.
  user.setPropNum(1, -5);
  EXPECT_EQ(user.getPropNum(1), kMost);
  user.earnProp(1, 10);
  EXPECT_EQ(user.getPropNum(1), kMost);
  // Leaves exactly 3, so the next call spends one more than there is and must stop at zero instead
  // of wrapping round.
  user.spendProp(1, kMost - 3u);
  EXPECT_EQ(user.getPropNum(1), 3u);
  user.spendProp(1, 4);
  EXPECT_EQ(user.getPropNum(1), 0u);
  // Ids outside the table are ignored on writing and read as zero.
  for (const int unknown : {0, 161, -1}) {
    user.setPropNum(unknown, 9);
    EXPECT_EQ(user.getPropNum(unknown), 0u);
  }
  // One entry for each call with a known id: earning at the ceiling is announced although the
  // count stays the same, and the three unknown ids are not heard at all.
  EXPECT_THAT(heard, ElementsAre(Pair(1, kMost), Pair(1, kMost), Pair(1, 3u), Pair(1, 0u)));

  user.setPropNum(2, 5);
  user.setPropNum(3, 7);
  // Not everything goes: good 2 outlives the clearing, good 3 does not.
  user.clearProp();
  EXPECT_EQ(user.getPropNum(2), 5u);
  EXPECT_EQ(user.getPropNum(3), 0u);
}

TEST_F(UserDataTest, TheVipLevelFollowsWhatWasCharged) {
  engine::files::setPackagedRoot(stage.folder() + "packaged");
  // Level 2 is left out on purpose of the numbers below: the next level is the next one in the
  // table, not the current one plus one.
  ASSERT_TRUE(engine::files::write(stage.folder() + "packaged/vip.conf",
                                   "[0]\nmoney_need=0\n[1]\nmoney_need=10\n[3]\nmoney_need=50\n"));
  FishData::getInstance().loadVipInfo();
  struct {
    // With 49 charged the level is still 1 and the next step is 50, that of level 3. At the top
    // level the needed sum stays that of the top, 50.
    int charged, level, needed;
  } const cases[] = {{0, 0, 10}, {10, 1, 50}, {49, 1, 50}, {50, 3, 50}, {900, 3, 50}};
  for (const auto& expected : cases) {
    int level = 0, needed = 0;
    user.totalCharged = expected.charged;
    user.getVipLevel(level, needed);
    EXPECT_EQ(level, expected.level) << expected.charged;
    EXPECT_EQ(needed, expected.needed) << expected.charged;
  }
  // The table lives in a singleton, so loading again from a folder without the file keeps these
  // levels from reaching later tests.
  engine::files::setPackagedRoot(stage.folder() + "none");
  FishData::getInstance().loadVipInfo();
}

TEST_F(UserDataTest, TheReliefStepIsTheNextOneOrTheLast) {
  const auto step = [&](int charged) {
    // Filled with odd values beforehand, so that the first case can show that both stay untouched
    // when there are no steps.
    unsigned threshold = 1, reward = 2;
    user.totalCharged = charged;
    user.getChargeAlmsInfo(threshold, reward);
    return std::pair(threshold, reward);
  };
  EXPECT_THAT(step(0), Pair(1, 2)) << "no steps";
  const mtChargeAlms steps[] = {{100, 5}, {500, 20}};
  user.setChargeAlms(steps, 2);
  // A step counts as passed once its threshold is reached: 99 still gets the step of 100, 100
  // already gets that of 500. Beyond the last step the last one stays.
  EXPECT_THAT(step(99), Pair(100, 5));
  EXPECT_THAT(step(100), Pair(500, 20));
  EXPECT_THAT(step(900), Pair(500, 20));
}

TEST_F(UserDataTest, TheHostsWordDecidesWhatThePlayerSees) {
  struct {
    int host, word;
  } const cases[] = {{0, 0x04}, {1, 0x1B5}, {2, 0x1A6}, {3, 0x1B7}, {4, 4}, {0x1FA, 0x1A6}, {0xE4, 0xE4}};
  for (const auto& expected : cases) {
    host->numbers["isGameForThirdParty"] = expected.host;
    user.transformJniGameUICtrl();
    EXPECT_EQ(user.interfaceWord, expected.word) << expected.host;
  }
}

TEST_F(UserDataTest, CannonTimeRunsByTheClock) {
  const mtPtclUserGun guns[] = {gun(1, 3), gun(2, 100), gun(3, -1)};
  user.setGunList(3, guns);
  user.startScheduleUpdateGunLastTime();
  stage.seconds(2.7);
  EXPECT_EQ(secondsLeft(1), 1) << "half seconds add up";
  // Now 12.7 seconds have passed. The first gun had 3 and must stop at zero, because -1 would mean
  // that it is owned for good.
  stage.seconds(10);
  EXPECT_EQ(secondsLeft(1), 0);
  EXPECT_NEAR(secondsLeft(2), 88, 1);
  EXPECT_EQ(secondsLeft(3), -1) << "owned for good";

  // The wall clock counts in microseconds, so this puts it back by one hour. The following second
  // must still be charged, measured from the new time.
  engine::setWallClock(engine::wallClock() - 3'600'000'000);
  stage.seconds(1);
  EXPECT_NEAR(secondsLeft(2), 87, 1) << "a clock that was put back gives no time away";
}

TEST_F(UserDataTest, BoughtTimeIsAddedToAnOwnedCannon) {
  // With false the times add up, 10 + 20 = 30; the later call with true leaves that sum alone. A
  // gun with -1 stays at -1 when 20 seconds are added, and a later -1 replaces the 30.
  user.updateGun(gun(1, 10), false);
  user.updateGun(gun(1, 20), false);
  user.updateGun(gun(2, -1), false);
  user.updateGun(gun(2, 20), false);
  user.updateGun(gun(1, 5), true);
  EXPECT_EQ(secondsLeft(1), 30);
  EXPECT_EQ(secondsLeft(2), -1);
  user.updateGun(gun(1, -1), false);
  EXPECT_EQ(secondsLeft(1), -1);

  // Ids 3 to 49 are 47 guns; with guns 1 and 2 and the one double entry that makes fifty, so id 50
  // finds no place.
  for (int id = 3; id < 70; ++id) user.updateGun(gun(id, 1), false);
  mtPtclUserGun out{};
  EXPECT_TRUE(user.isHasGun(out, 49));
  EXPECT_FALSE(user.isHasGun(out, 50)) << "fifty at most, one of them twice";
}

TEST_F(UserDataTest, RoomsAreFoundByTheirIds) {
  // Slots 0 and 2 share a room id to show which one each lookup prefers. Slot 10 is out of range
  // and ignored, so room 5 is answered with an empty record.
  user.setRoomInfo(0, {.ucRoomId = 4, .ucGunLevelMin = 1});
  user.setRoomInfo(2, {.ucRoomId = 4, .ucGunLevelMin = 9});
  user.setRoomInfo(10, {.ucRoomId = 5});
  EXPECT_EQ(user.getRoomMinGunLevel(4), 1) << "the first";
  EXPECT_EQ(user.getRoomInfoByRoomId(4).ucGunLevelMin, 9) << "the last";
  EXPECT_EQ(user.getRoomInfoByRoomId(5).ucRoomId, 0);
  user.roomId = user.deskId = user.roomNumber = 3;
  user.clearRoomInfo();
  EXPECT_EQ(user.roomId + user.deskId + user.roomNumber, 0);
  EXPECT_EQ(user.getRoomMinGunLevel(4), 0);
}

TEST_F(UserDataTest, GuildOffersAreChangedByIdOrName) {
  for (const auto& [id, name] : {std::pair{1, "reef"}, {2, "tide"}, {3, "gulf"}})
    user.addGUApplyInfo(guild(id, name));
  // The id differs from that of the stored "tide", so only the name can match. The stored entry is
  // still found under id 2 afterwards.
  stGUInforItem applied = guild(100, "tide");
  applied.applied = 1;
  user.updateGUApplyInfoByName(applied);
  EXPECT_EQ(user.getGUApplyInfo(2).applied, 1);
  user.deleteGUApplyInfo(3);
  user.deleteGUApplyInfoByName("reef");
  user.deleteGUApplyInfoByName("moat");
  ASSERT_EQ(user.getGUApplyList().size(), 1u);
  EXPECT_STREQ(user.getGUApplyList()[0].name, "tide");
  EXPECT_EQ(user.getGUApplyInfo(9).id, 0);
}

TEST_F(UserDataTest, TextsWaitForTheirScreen) {
  // Messages "0" to "201" are pushed and 201 are kept, so just the oldest has gone.
  for (int i = 0; i < 202; ++i) user.pushChatInfo({"eel", std::to_string(i)});
  const auto chat = user.getChatInfoArray();
  EXPECT_EQ(chat.size(), 201u);
  EXPECT_EQ(chat.front().message, "1");

  user.pushNoticeItem({3, "slot"});
  std::vector<mtPtclNoticeItem> found;
  EXPECT_FALSE(user.isHasNoticeItemsByType(found, 4));
  // An item of type 1 answers to whichever type is asked for, here both 4 and 3.
  user.pushNoticeItem({1, "all"});
  EXPECT_TRUE(user.isHasNoticeItemsByType(found, 4));
  EXPECT_TRUE(user.isHasNoticeItemsByType(found, 3));
  // Results are appended to the vector without emptying it: none from the first question, one from
  // the second and two from the third.
  EXPECT_EQ(found.size(), 3u);
}
