// Fish that attack: whom they hit, where and when, and what is left of it.
#include "engine/event.h"
#include "fishing/world/seat_place.h"
#include "tests/fishing/world/sea_test.h"

namespace {

// These are the row numbers of skill_fish.conf as the fixture below writes it, so both have to
// change together.
enum : int { kJet = 1, kCharge = 2, kLink = 3, kBlessing = 4, kAtOnce = 5 };
// Both uids need more than 16 bits, far from the small numbers that name seats and groups in
// ObjectId.
constexpr std::uint32_t kAttacker = 0x10000, kOther = 0x20000;

// Fixture with a skill table of its own, so that speeds and pictures are known. The tests let time
// run and then look at what an attack has put into the skill batch, or at the fish and cannons it
// struck.
class FishSkillsTest : public SeaTest {
 protected:
  FishSkillsTest() {
    for (const char* sheet : {"skill_effects.plist", "fish_effects.plist", "cannon_effects.plist"})
      engine::pictures::addSheet(sheet);
    const std::string strike = "strike_effect = skill_splash\nstrike_effect_num = 0-6\n";
    // A ballistic_speed of 0 does not mean standing still: the tests below see this jet cover 360
    // in half a second, which is 720 a second.
    const std::string jet =
        "skill_type = 0\nballistic_effect = skill_jet\nballistic_effect_num = 0-3\nballistic_speed = 0\n" +
        strike;
    // Each row has to end with a line break, or the next number in brackets would not start a
    // line.
    table(
        "skill_fish.conf",
        "[1]\n" + jet + "[2]\nskill_type = 2\nballistic_speed = 360\n" + strike +
            "[3]\nskill_type = 3\ncasting_effect = skill_link\ncasting_effect_num = 0-3\n[4]\nbuff_ID = 2\n" +
            jet + "[5]\nskill_type = 1\nbuff_ID = 2\n" + strike);
    // Has to follow table(), whose text it reads.
    loadTables();
    run();
  }

  std::size_t shown() { return effects().skillBatch().children().size(); }
  // Needs at least one child, and that a sprite: front() of an empty list is undefined, and the
  // cast throws for other nodes. picture() handles the empty case before it comes here.
  engine::Sprite& first() {
    return dynamic_cast<engine::Sprite&>(*effects().skillBatch().children().front());
  }
  // Which animation, without the number of its picture.
  std::string picture() {
    const std::string name = shown() == 0 ? "" : first().frame()->name;
    return name.substr(0, name.rfind('_'));
  }
  // Where cannons are hit.
  engine::Vec2 mouth(int seat) { return seatPlace(seat)->above(40); }
};

}  // namespace

TEST_F(FishSkillsTest, TheFrameOfTheBlowTellsWhomItHits) {
  room().sit(0);
  room().sit(2);
  fish(kAttacker, {300, 300});
  fish(kOther, {600, 300});
  // Takes the part of the node that plays an attack. The event is sent by hand, so no animation
  // has to run.
  engine::Node body;
  body.setName("FISH_ATRACK_OBJECT");
  struct Case {
    double target;
    std::size_t hits;
  };
  // Small targets are seats: 0 and 2 are taken, 1 is empty. 4 and 5 stand for groups, and as two
  // players sit and two fish swim, each gives two hits. 70000 is as large as a uid but belongs to
  // no fish, and 4e9 is more than a signed 32-bit number holds.
  for (const Case& c : {Case{0, 1}, Case{1, 0}, Case{2, 1}, Case{4, 2}, Case{5, 2}, Case{6, 0},
                        Case{70000, 0}, Case{kOther, 1}, Case{4e9, 0}}) {
    engine::AnimationStep blow;
    blow.values = {{"FishId", kAttacker}, {"SkillId", kJet}, {"ObjectId", c.target}};
    engine::send("animation_frame", engine::FrameShown{&body, &blow});
    EXPECT_EQ(shown(), c.hits) << c.target;
    effects().clearNodeAndUnschdule();
  }
}

TEST_F(FishSkillsTest, AProjectileLandsInItsTimeAndStopsAtAShield) {
  for (const bool isShielded : {false, true}) {
    const auto cannon = room().sit(0);
    if (isShielded) cannon->buffs.addSkillBuff(CannonBuffs::kShield, 100);
    // A way of 360 at 720 a second takes half a second: in flight at 0.4, landed at 0.55. A shield
    // stops the jet 70 before the place where cannons are hit.
    const FishPtr attacker = fish(kAttacker, mouth(0) + engine::Vec2{0, 360});
    effects().skills.fishAttackOnePlayer(*attacker, 0, kJet);
    stage.seconds(0.4);
    EXPECT_EQ(picture(), "skill_jet");
    stage.seconds(0.15);
    EXPECT_EQ(picture(), isShielded ? "shield_hit" : "skill_splash");
    EXPECT_NEAR(first().position().y - mouth(0).y, isShielded ? 70 : 0, 0.01);
    stage.seconds(1);
    EXPECT_EQ(shown(), 0u);
    room().leave(0);
  }
}

TEST_F(FishSkillsTest, TheBuffComesWithTheStrike) {
  // The fish are 360 apart, so the strike falls at half a second, between the two checks.
  const FishPtr attacker = fish(kAttacker, {300, 300}), other = fish(kOther, {660, 300});
  effects().skills.fishAttackOneFish(*attacker, kOther, kBlessing);
  stage.seconds(0.45);
  EXPECT_FALSE(other->fish().buffs.isProtect());
  stage.seconds(0.1);
  EXPECT_TRUE(other->fish().buffs.isProtect());
  // This skill has no flight, so its buff must be there without any time passing.
  effects().skills.fishAttackAllFish(*attacker, kAtOnce);
  EXPECT_TRUE(attacker->fish().buffs.isProtect()) << "it is one of all";
}

TEST_F(FishSkillsTest, LinksLastUntilTheFishLetsGo) {
  const auto left = room().sit(0), right = room().sit(1);
  const FishPtr attacker = fish(kAttacker, {300, 300}), other = fish(kOther, {600, 300});
  effects().skills.fishAttackAllPlayer(*attacker, kLink);
  // Seat 1 was just linked to the first attacker. The new link takes it over, which leaves each of
  // the fish with one.
  effects().skills.fishAttackOnePlayer(*other, 1, kLink);
  const auto links = [&](const FishPtr& of) {
    // The links of a fish hang under one node that is found by its uid, one child for each cannon
    // held.
    const engine::Node* const node = effects().skillBatch().child(static_cast<int>(of->uid()));
    return node ? static_cast<int>(node->children().size()) : 0;
  };
  EXPECT_EQ(links(attacker), 1) << "another one silences the second cannon now";
  EXPECT_EQ(links(other), 1);
  EXPECT_EQ(right->buffs.getSilentFishObject(), other);
  stage.seconds(3);
  EXPECT_EQ(links(attacker), 1);
  attacker->disappear();
  EXPECT_EQ(links(attacker), 0);
  EXPECT_EQ(links(other), 1);
}

TEST_F(FishSkillsTest, AFishThatChargesIsGoneWithItsStrike) {
  room().sit(0);
  const FishPtr attacker = fish(kAttacker, mouth(0) + engine::Vec2{0, 360});
  effects().skills.fishAttackOnePlayer(*attacker, 0, kCharge);
  // Row 2 sets a speed of 360, so the way takes one second. At 0.95 about 18 are left, within the
  // 30 allowed; at 1.05 the strike has come.
  stage.seconds(0.95);
  EXPECT_FALSE(attacker->isDead());
  EXPECT_NEAR(attacker->position().distance(mouth(0)), 0, 30);
  stage.seconds(0.1);
  EXPECT_TRUE(attacker->isDead());
  EXPECT_EQ(picture(), "skill_splash");
}

TEST_F(FishSkillsTest, AReplayGoesOnWhereTheAttackIsNow) {
  room().sit(0);
  const engine::Vec2 from = mouth(0) + engine::Vec2{0, 360};  // half a second, ten frames
  struct Case {
    int now;
    std::uint16_t record;
    float left;
  };
  // 105 - 100 is five of ten frames, so half the way, 180, is left. A record ahead of the sea
  // starts from the beginning, and one long past is at its target. The record has only 16 bits
  // while the sea counts on: 65533 and 65538 are five frames apart again.
  for (const Case& c :
       {Case{105, 100, 180}, Case{100, 105, 360}, Case{500, 100, 0}, Case{65538, 65533, 180}}) {
    sea.setCurFrame(c.now);
    effects().skills.restoreSkillEffect(kAttacker, kJet, 0, c.record, from);
    EXPECT_NEAR(first().position().y - mouth(0).y, c.left, 0.01) << c.now;
    stage.seconds(c.left / 720 + 0.05);
    EXPECT_EQ(picture(), "skill_splash");
    effects().clearNodeAndUnschdule();
  }
}
