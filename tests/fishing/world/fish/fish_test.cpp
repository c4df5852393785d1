/*
 * Follows single fish through their life: made from table rows, moved, caught, shielded, attacking
 * or swimming as a group. Rows are written as text and loaded before the fish is made from them.
 * refreshTrack() moves a fish to the frame it is given, while fading, whirling and tints run on
 * the time of the stage, so a test can let one clock go on without the other. Results are read
 * from the fish, from the effects layer, and from the room and the shared world marks.
 */
#include "fishing/world/fish/fish.h"

#include <gmock/gmock.h>

#include <string>
#include <vector>

#include "engine/animation.h"
#include "engine/event.h"
#include "engine/widgets.h"
#include "tests/fishing/world/sea_test.h"

using engine::Vec2;
using testing::ElementsAre;

namespace {

// A square of 40 by 40 around the middle. Its corners are about 28.3 away from there, which the
// test of groups expects as the radius.
constexpr const char* kSquareFish =
    "FISH_RES = fish01\nIAMGE_FRAME_NUM = 0-3\nDEAD_IAMGE_FRAME_NUM = 10-12\nHALO_RES = -1\n"
    "POINT_INFO = 20,20|20,-20|-20,-20|-20,20\n";

// The gold is split over two entries: for 500 it is 499 as kGold and 1 under kind 1. The test of
// catches expects 500 to land, so it fails when one of them is left out.
stFishDeadInfo caughtBy(int seat, int gold, int score) {
  stFishDeadInfo info{.seat = static_cast<std::uint32_t>(seat), .count = 3};
  info.entries = {{{stFishDeadInfo::kGold, gold - 1, 0}, {stFishDeadInfo::kScore, score, 0}, {1, 1, 0}}};
  return info;
}

}  // namespace

class FishTest : public SeaTest {
 protected:
  // Rows of their own, each on top of what all fish here share.
  void fishRows(const std::map<int, std::string>& rows) {
    std::string text;
    for (const auto& [id, row] : rows) text += "[" + std::to_string(id) + "]\n" + kSquareFish + row + "\n";
    table("fish.conf", text);
    loadTables();
  }
};

TEST_F(FishTest, UnknownIdsMakeNoFish) {
  EXPECT_FALSE(makeFish({.fishId = 99}));
  const mtTrackItem nowhere{0, 999, 0, 0};
  // An unknown track, unlike an unknown fish, still gives a fish, but one without a way. Asking it
  // for a frame finds that out, and it is dead.
  const auto lost = makeFish({.fishId = kPlain, .tracks = {&nowhere, 1}});
  ASSERT_TRUE(lost);
  EXPECT_FALSE(lost->nextTrackEnable(0));
  EXPECT_TRUE(lost->isDead());
}

TEST_F(FishTest, ATurnedSeaIsSeenTheOtherWayRound) {
  for (const int ownSeat : {0, 2}) {
    sitAt(ownSeat);
    const bool isTurned = ownSeat == 2;
    // Seat 2 sees the sea turned by half: 1136 - 218 = 918 and 640 - 330 = 310. The offset of the
    // shade, (30, -40), is not turned with it.
    const FishPtr across = sea.produceFish(kPlain, kAcross, 0, {0, 10});
    across->refreshTrack(1);
    EXPECT_EQ(across->position(), (isTurned ? Vec2{918, 310} : Vec2{218, 330}));
    EXPECT_EQ(across->shade()->position(), across->position() + Vec2(30, -40)) << "under the same light";

    // A place on the screen is meant as it is.
    across->changeTrackToPoint({.target = {400, 500}, .startFrame = 1, .speed = 200});
    // The longer way, from (918, 310), is about 552. At 200 a second and 20 frames a second that
    // takes some 55 frames, so both seats are past the end by frame 99.
    for (int frame = 1; frame < 100; ++frame) across->refreshTrack(frame);
    EXPECT_EQ(across->position(), (Vec2{400, 500}));
    EXPECT_EQ(across->shade()->position(), (Vec2{430, 460}));
  }
}

TEST_F(FishTest, ACatchIsPaidInTheCoinOfItsRoomAndOnce) {
  constexpr int kHall = 1, kDuel = 32, kWheel = 323;
  struct Case {
    const char* what;
    int roomId, fishId, seat;
    bool shownElsewhere;
    int landed, waiting;
  };
  fishRows({{1, "GOLD_DROP_NUM = 3\nGOLD_RES = gold_100\nGOLD_RES_NUM = 0-3"}, {2, ""}, {kWheel, ""}});
  // The duel pays the score of 20 instead of the gold. The mark is set to 1 before each catch and
  // falls to 0 once the player's own coins have landed; in the last three rows nothing lands here,
  // and it keeps its 1.
  for (const Case& c :
       {Case{"gold", kHall, 1, 0, false, 500, 0}, Case{"points", kDuel, 1, 0, false, 20, 0},
        Case{"without coins", kHall, 2, 0, false, 500, 0}, Case{"another player's", kHall, 2, 1, false, 0, 1},
        Case{"the room shows it", kHall, 1, 0, true, 0, 1},
        Case{"a show of its own", kHall, kWheel, 0, false, 0, 1}}) {
    SCOPED_TRACE(c.what);
    // Every row needs a room whose landedGold starts at zero, as it is compared with the gold of
    // that row alone.
    StandInRoom& room = sitAt(0);
    sea.setRoomId(c.roomId);
    for (const int seat : {0, 1}) room.sit(seat);
    worldMarks().g_CountSelfFishingGoldCnt = 1;
    stFishDeadInfo info = caughtBy(c.seat, 500, 20);
    info.shownElsewhere = c.shownElsewhere;
    fish(1 << 16, {500, 300}, c.fishId)->isbcatch(info);
    stage.seconds(8);
    EXPECT_EQ(room.landedGold, c.landed);
    EXPECT_EQ(worldMarks().g_CountSelfFishingGoldCnt, c.waiting);
  }
}

TEST_F(FishTest, AFishThatIsCaughtAsItComesDiesInFullView) {
  fishRows({{1, "DEAD_ROTATE = 1\nFISH_LOCK_ANGLE_TYPE = 3"}});
  const FishPtr caught = fish(1 << 16, {500, 300});
  stage.seconds(0.1);
  // Fish fade in, so this one is still faint. Otherwise the check for full opacity below would
  // prove nothing.
  ASSERT_LT(caught->fish().opacity(), 100);
  caught->isbcatch({});
  EXPECT_EQ(caught->fish().opacity(), 255);
  EXPECT_EQ(caught->shade()->opacity(), 120);
  stage.seconds(0.75);
  // It faced 180 and has turned by 540 more. The minus in the scale is the flip that keeps this
  // type upright at 180, and growing to 1.2 must not lose it.
  EXPECT_NEAR(caught->fish().rotation(), 180 + 540, 15) << "it whirls";
  EXPECT_NEAR(caught->fish().scaleY(), -1.2, 0.01) << "and stays upright as it grows";
  stage.seconds(1);
  EXPECT_FALSE(caught->fish().parent());
  EXPECT_FALSE(caught->shade()->parent());
}

TEST_F(FishTest, AShieldTakesHitsUntilItIsUsedUp) {
  const FishPtr guarded = fish(1 << 16, {500, 300});
  Fish& fish = guarded->fish();
  const auto hits = [this] {
    auto* const label = effects().find<engine::NumberLabel>("PROTECTNUM");
    // The number lies on the effects layer and not on the fish. So a reset of the layer takes it
    // away while the shield lives on, and clearing the fish has to remove it as well.
    return label ? label->text() : "";
  };
  fish.buffs.addProtectBuff();
  EXPECT_EQ(hits(), "") << "as many as the server says, and it has not";
  fish.buffs.updateProtctNum(3);
  // Numbers are added to what is left: 3 - 1 shows 2, and the -2 further down brings it to 0,
  // which ends the shield.
  fish.buffs.updateProtctNum(-1);
  EXPECT_EQ(hits(), "2");
  EXPECT_GT(fish.buffs.getShieldRadiu(), 0);
  fish.hurt();
  EXPECT_EQ(fish.color(), engine::Color{}) << "the shield was hit";

  effects().clearNodeAndUnschdule();
  guarded->refreshTrack(sea.getCurFrame());
  EXPECT_EQ(hits(), "2") << "made again after a reset";

  fish.buffs.updateProtctNum(-2);
  EXPECT_FALSE(fish.buffs.isProtect());
  EXPECT_EQ(hits(), "");
  fish.hurt();
  EXPECT_NE(fish.color(), engine::Color{});
  stage.seconds(0.4);
  EXPECT_EQ(fish.color(), engine::Color{}) << "though the sea stands still";

  fish.buffs.addProtectBuff();
  guarded->clear();
  EXPECT_EQ(hits(), "") << "it goes with its fish";
}

TEST_F(FishTest, AnAttackFacesItsTargetAndStrikesOnce) {
  constexpr int kBlow = 1, kCharge = 2, kSpell = 3, kUnlearnt = 4;
  // Pictures are given for two attacks, so skill 3 has none. Skill 4 has a row in the skill table
  // but is not in FISH_SKILL, and casting it does nothing.
  fishRows(
      {{1, "FISH_SKILL = 1|2|3\nATTACK_FRAME = 5,8|5,8\nATTACK_KEYFRAME = 6\nFISH_LOCK_ANGLE_TYPE = 0"}});
  table("skill_fish.conf",
        "[1]\nskill_action = 1\n[2]\nskill_action = 2\nskill_type = 2\n[3]\nskill_action = 3\n[4]\n");
  loadTables();
  std::vector<double> heard;
  engine::Owner ear;
  engine::subscribe(ear, "animation_frame", [&](const engine::Event& event) {
    const auto& shown = *event.as<engine::FrameShown>();
    EXPECT_EQ(shown.node->name(), "FISH_ATRACK_OBJECT");
    heard.push_back(shown.step->values.at("SkillId"));
    EXPECT_EQ(shown.step->values.at("FishId"), 1 << 16);
  });
  const FishPtr attacker = fish(1 << 16, {500, 300});
  const FishPtr target = fish(2 << 16, {500, 600});

  attacker->castSkill(kUnlearnt, 2 << 16);
  attacker->castSkill(kSpell, 2 << 16);
  EXPECT_THAT(heard, ElementsAre(kSpell)) << "without pictures it strikes at once";
  attacker->castSkill(kBlow, 2 << 16);
  attacker->refreshTrack(0);
  // The target has the same x and lies 300 higher. When the attack is over, the fish turns back to
  // the 180 of its track.
  EXPECT_NEAR(attacker->fish().rotation(), 90, 0.1) << "up";
  stage.seconds(3);
  attacker->refreshTrack(1);
  EXPECT_NEAR(attacker->fish().rotation(), 180, 0.1) << "on its way again";
  attacker->castSkill(kCharge, 2 << 16);
  stage.seconds(5);
  // One strike for each cast that counts, although seconds pass after each blow.
  EXPECT_THAT(heard, ElementsAre(kSpell, kBlow, kCharge));
}

TEST_F(FishTest, AGroupIsShownAsFarAsItsRowGoes) {
  fishRows({{1, "FISH_LOCK_ANGLE_TYPE = 3"}, {50, ""}});
  // Four members are asked for, but the lists are shorter. The first gets its place, 99 is no fish
  // and is passed over, the third has no place and lies in the middle, and the fourth has no type:
  // two remain.
  table("fishChildren.conf",
        "[50]\nFISH_NUM = 4\nFISH_TYPE = 1|99|1\nFISH_POS = 30,40\nFISH_SCALE = 50\nFISH_BG_2 = 1\n");
  loadTables();
  const FishPtr group = fish(1 << 16, {500, 300}, 50);
  EXPECT_EQ(group->fish().type(), Fish::kGroup);
  EXPECT_FALSE(group->shade());
  EXPECT_NEAR(group->fish().getBlurRadiu(), 28.3, 0.1);
  std::vector<Vec2> members;
  // Members lie at z 4; other children of the group are left out of the list.
  for (const auto& part : group->fish().children())
    if (part->z() == 4) members.push_back(part->position());
  EXPECT_THAT(members, ElementsAre(Vec2{30, 40}, Vec2{}));
  // The flip comes from the members: row 1 sets FISH_LOCK_ANGLE_TYPE, row 50 does not.
  EXPECT_EQ(group->fish().scaleY(), -1) << "its members keep upright";
}
