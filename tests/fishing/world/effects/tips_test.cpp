// Tips and skills of the player, events of the sea, and items that fly to him.
#include "core/player/user_data.h"
#include "core/scene/window_names.h"
#include "core/scene/windows.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "fishing/world/seat_place.h"
#include "tests/fishing/world/sea_test.h"

namespace {

// Fixture for what lies on the effects layer. shown() counts the children of that layer less the
// five containers; the result is unsigned, so a layer with fewer than five would give a huge
// number and not a negative one.
class TipsTest : public SeaTest {
 protected:
  TipsTest() {
    for (const char* sheet : {"fish_words.plist", "fish_effects.plist", "gold_effects.plist"})
      engine::pictures::addSheet(sheet);
    // Seat 0 is taken and seat 1 stays empty. Tests below need both, since what is meant for the
    // empty seat must show nothing.
    room().sit(0);
  }
  bool has(const char* name) { return effects().child(name) != nullptr; }
  // Besides the five containers.
  std::size_t shown() { return effects().children().size() - 5; }
};

}  // namespace

// In each row both flags hold or neither does: a newcomer that is refused leaves the old tip
// standing, one that is let in removes it. Rank is no plain order, as the last two rows show: the
// unlock tip and the position tip replace each other.
TEST_F(TipsTest, GuideTipsGiveWayToMoreImportantOnes) {
  struct Case {
    const char *before, *then;
    bool shows, replaces;
  };
  for (const Case& c : {Case{"tips_join_comp", "tips_use_fiahlock", true, true},
                        Case{"tips_join_comp", "word_tips_unlock", true, true},
                        Case{"tips_join_comp", "tips_click_add_paolevel", false, false},
                        Case{"word_tips_unlock", "tips_join_comp", false, false},
                        Case{"word_tips_unlock", "tips_my_position", true, true},
                        Case{"tips_my_position", "word_tips_unlock", true, true}}) {
    // The two places are 800 apart, so the names decide here and not an overlap on the screen.
    effects().tips.addNewGuideTips(c.before, {100, 100}, 5);
    effects().tips.addNewGuideTips(c.then, {900, 100}, 5);
    EXPECT_EQ(has(c.then), c.shows) << c.then;
    EXPECT_EQ(!has(c.before), c.replaces) << c.before;
    // Both tips were given 5 seconds, so the next row starts with an empty layer.
    stage.seconds(5.2);
    EXPECT_EQ(shown(), 0u);
  }
  // The count tells that one of these two is left, not which one.
  effects().tips.addNewSkillTips("tips_use_fiahlock", {100, 100}, 0);
  effects().tips.addNewSkillTips("tips_click_add_paolevel", {100, 100}, 5);
  EXPECT_EQ(shown(), 1u);
}

// Skill 1 makes way for the torpedoes, which were given no time and outlast the 3 seconds. Removal
// goes by group: 15 was never added, yet naming it takes two of 14, 16 and 21 away.
TEST_F(TipsTest, TipsOfTorpedoesStayAndGoTogether) {
  const auto tips = [&] { return effects().skillTips().children().size(); };
  effects().tips.addSkillTips(1);
  effects().tips.addSkillTips(1);
  effects().tips.addSkillTips(1, 3);
  for (const int torpedo : {14, 16, 21}) effects().tips.addSkillTips(torpedo);
  EXPECT_EQ(tips(), 3u) << "the first one has made way";
  stage.seconds(3);
  EXPECT_EQ(tips(), 3u);
  effects().tips.removeSkillTips(15);
  EXPECT_EQ(tips(), 1u);
}

TEST_F(TipsTest, OverTheOwnCannonIsRoomForOne) {
  // A skill tip that has to wait stays a child and only turns invisible, so finding it by name is
  // not enough. That of skill 14 comes back below without being added again.
  const auto isShown = [&](engine::Node& parent, const char* name) {
    const engine::Node* const tip = parent.child(name);
    return tip && tip->isVisible();
  };
  engine::Node& skills = effects().skillTips();
  effects().tips.addNewGuideTips(SkillTips::kMyPosition, {318, 100}, 5);
  effects().tips.addSkillTips(14);
  EXPECT_EQ(shown(), 0u) << "its darkness has gone, too";
  effects().tips.addNewGuideTips(SkillTips::kUnlock, {318, 100}, 5);
  effects().tips.addSkillTips(2);
  EXPECT_FALSE(has(SkillTips::kUnlock));
  EXPECT_FALSE(isShown(skills, "tips_skill_name14"));
  EXPECT_TRUE(isShown(skills, "tips_skill_name2"));
  effects().gold.addGoldForLevelUp(1000);
  EXPECT_TRUE(isShown(effects(), "tips_pao_levelup"));
  EXPECT_FALSE(isShown(skills, "tips_skill_name2"));
  // By now the level-up and the tip of skill 2 are both over, which frees the place for 14.
  stage.seconds(3.2);
  EXPECT_TRUE(isShown(skills, "tips_skill_name14")) << "until the shot";
  CannonButtons& buttons = seatPlace(0)->cannon->buttons;
  buttons.popAbovePaoTips(true);
  effects().tips.addNewGuideTips(SkillTips::kUnlock, {318, 100}, 5);
  EXPECT_FALSE(has(SkillTips::kUnlock)) << "it would lie on the buttons";
  EXPECT_FALSE(isShown(skills, "tips_skill_name14"));
  buttons.popAbovePaoTips(false);
  // The tip gets 0.2 seconds to come back; hiding it above took no time at all.
  stage.seconds(0.2);
  EXPECT_TRUE(isShown(skills, "tips_skill_name14"));
  // The mark is held to the end of the test, so the window still counts as open at the last check.
  const windows::OpenMark captain(windows::kPopNewGuide);
  stage.seconds(0.2);
  EXPECT_FALSE(isShown(skills, "tips_skill_name14"));
}

TEST_F(TipsTest, TheIceIsReplacedAndMelts) {
  const auto frozen = [&] { return room().view().child("FROZEN_NODE"); };
  effects().tips.addFrozen(2);
  stage.seconds(1.9);
  // The second freeze comes after 1.9 of 2 seconds. One second later the first would be over, so
  // ice that is still there runs on its own time; 2.3 seconds after its start it has to be gone,
  // too.
  effects().tips.addFrozen(2);
  stage.seconds(1);
  ASSERT_NE(frozen(), nullptr);
  EXPECT_GE(dynamic_cast<engine::Clip&>(*frozen()->children().front()).radius(), 651.9f);
  stage.seconds(1.3);
  EXPECT_EQ(frozen(), nullptr);
  effects().tips.addFrozen(2);
  // A time of 0 takes the ice away at once, without the stage moving.
  effects().tips.addFrozen(0);
  EXPECT_EQ(frozen(), nullptr);
}

TEST_F(TipsTest, ATideSweepsTheBaitAway) {
  effects().tips.fishBaitMove(0);
  stage.seconds(4);
  EXPECT_TRUE(has("fishbait_node"));
  // The bait must go within this call, as no time passes before the check.
  effects().events.runTideEffet();
  EXPECT_FALSE(has("fishbait_node"));
  stage.seconds(2.3);
  EXPECT_EQ(shown(), 0u);
}

TEST_F(TipsTest, AFishComesOutOfItsMarkerOnly) {
  // Markers lie in the aladins() container, so shown() does not count them. Fish 0x40000 gets none
  // because seat 1 is empty, and without a marker its animation shows nothing.
  effects().events.aladinMove(0x30000, 0, {400, 400});
  effects().events.aladinMove(0x40000, 1, {400, 400});
  effects().events.aladinAnimation(0x40000, {400, 400});
  EXPECT_EQ(shown(), 0u) << "nobody sits there";
  effects().events.aladinAnimation(0x30000, {400, 400});
  EXPECT_EQ(shown(), 1u);
  stage.seconds(1.1);
  EXPECT_EQ(shown(), 0u);
  EXPECT_TRUE(effects().aladins().children().empty());
}

TEST_F(TipsTest, TheBannerOfABossTellsWhatItGives) {
  struct Case {
    int fishId, pictures;
    const char* word;
  };
  for (const Case& c : {Case{203, 0, "word_give_caijin.png"}, Case{303, 0, "word_give_fee.png"},
                        Case{303, 1, "word_give_fee_ios.png"}, Case{kBoss, 0, "word_give_diamond.png"}}) {
    UserData::getInstance().selectPicture = c.pictures;
    effects().events.addBosscoming(c.fishId);
    EXPECT_EQ(effects().find<engine::Image>("give_img")->frame()->name, c.word);
    stage.seconds(3.1);
    EXPECT_EQ(shown(), 0u);
  }
  // UserData is one instance shared by the whole program, so the value is put back for tests that
  // run later.
  UserData::getInstance().selectPicture = 0;
}

TEST_F(TipsTest, TheFirstIconToLandSettlesAllOfThem) {
  effects().items.addProp(0, {500, 300}, stFishDeadInfo::kDiamond, 5);
  EXPECT_EQ(shown(), 10u) << "each has a halo";
  stage.seconds(5);
  EXPECT_EQ(room().landedDiamonds, 5);
  EXPECT_EQ(shown(), 0u);
  // Five diamonds made 5 icons and 5 halos; four million stop at 100 nodes, thus 50 icons. The
  // amount is booked once and not per icon: 5 + 4,000,000 gives 4,000,005.
  effects().items.addProp(0, {500, 300}, stFishDeadInfo::kDiamond, 4'000'000);
  EXPECT_EQ(shown(), 100u);
  stage.seconds(5);
  EXPECT_EQ(room().landedDiamonds, 4'000'005);
}

TEST_F(TipsTest, OnlyItemsOfACatchFlyAsIcons) {
  stFishDeadInfo info;
  info.count = 6;
  info.entries = {{{1, 100, 0}, {15, 100, 0}, {161, 1, 0}, {-3, 1, 0}, {7, 0, 0}, {7, 2, 0}}};
  effects().items.addProp({500, 300}, info);
  EXPECT_EQ(shown(), 2u);
  // Seat 200 does not exist, so the two nodes counted below are still those of the first call.
  info.seat = 200;
  effects().items.addProp({500, 300}, info);
  EXPECT_EQ(shown(), 2u);
}

TEST_F(TipsTest, ASeatHasOneCardAtMost) {
  effects().items.addOpenCardEff(0, {500, 300}, true);
  // This card takes the place of the first one, and the empty seat 1 gets none, which leaves one
  // of three. It does not run out: after 3 seconds it rests 150 above the seat until it is
  // removed.
  effects().items.addOpenCardEff(0, {500, 300}, false);
  effects().items.addOpenCardEff(1, {500, 300}, false);
  EXPECT_EQ(shown(), 1u);
  stage.seconds(3);
  const engine::Node* const card = effects().child("EffecOpenCardEff_SEAT0");
  ASSERT_NE(card, nullptr);
  EXPECT_EQ(card->position(), seatPlace(0)->above(150));
  effects().items.removeOpenCardEff(0);
  EXPECT_EQ(shown(), 0u);
}
