// What fish and players do to a cannon, and its hit points in the dragon nest.
#include "tests/fishing/world/sea_test.h"

namespace {

// A dragon nest that notes whether silence has frozen its special skill, and passes a fish that is
// gone on to the cannons at its four seats. An empty seat gives null and is skipped.
class NestRoom : public StandInRoom {
 public:
  using StandInRoom::StandInRoom;
  bool isDragonNestRoom() const override { return true; }
  void setDragonNestSpecialSkillBeFrozen(bool frozen) override { isFrozen = frozen; }
  void clearSilentFish(FishObject& fish, int) override {
    for (int seat = 0; seat < 4; ++seat)
      if (PaoTai* const cannon = getPaoByUserSeat(seats().onScreen(seat)))
        cannon->buffs.cleanSilentCaster(fish.shared_from_this());
  }

  bool isFrozen = false;
};

class CannonBuffsTest : public SeaTest {
 protected:
  CannonBuffsTest() {
    for (const char* sheet : {"cannon.plist", "shot_net.plist", "cannon_effects.plist", "fish_words.plist"})
      engine::pictures::addSheet(sheet);
    // Seated after the sheets have been added, so that its pictures can be found. The pointer
    // doesn't own the cannon.
    cannon = desk.sit(0).get();
  }

  NestRoom& desk = enter(std::make_shared<NestRoom>());
  PaoTai* cannon = nullptr;
};

}  // namespace

TEST_F(CannonBuffsTest, WithoutATimeTheTableDecides) {
  table("buff.conf", "[5]\nbuff_time = 5\n[7]\nbuff_time = -1\n");
  loadTables();
  // A time of 0 asks the table. Type 5 finds 5 seconds there; type 1 has no entry and type 7 has
  // -1, so both fall back to ten. The checks stand half a second before and after each end.
  for (const int type : {1, 5, 7}) cannon->buffs.addSkillBuff(type, 0);
  stage.seconds(4.5);
  EXPECT_TRUE(cannon->buffs.isSilent());
  stage.seconds(1);
  EXPECT_FALSE(cannon->buffs.isSilent());
  stage.seconds(4);
  EXPECT_TRUE(cannon->buffs.isBloodSuck() && cannon->buffs.isStone())
      << "ten seconds unless the table knows better";
  stage.seconds(1);
  EXPECT_FALSE(cannon->buffs.isBloodSuck() || cannon->buffs.isStone());
}

TEST_F(CannonBuffsTest, AShieldIsUsedUp) {
  cannon->buffs.addSkillBuff(2, 3);
  // No time passes in this test, so it is the use that counts: the first leaves the shield up, the
  // second takes it. Later buff 6 removes a fresh one at once.
  cannon->buffs.playImmuneEffct(2);
  EXPECT_TRUE(cannon->buffs.isProtect());
  cannon->buffs.playImmuneEffct(2);
  EXPECT_FALSE(cannon->buffs.isProtect());
  cannon->buffs.addSkillBuff(2, 3);
  cannon->buffs.addSkillBuff(6, 0);
  EXPECT_FALSE(cannon->buffs.isProtect());
}

TEST_F(CannonBuffsTest, SilenceEndsWithItsFish) {
  const FishPtr first = fish(7, {500, 300}), second = fish(8, {500, 400});
  cannon->buffs.addSkillBuff(5, 60);
  cannon->buffs.setSilentCaster(first);
  EXPECT_TRUE(desk.isFrozen);
  // The second fish takes the place of the first, whose end then changes nothing. When the second
  // goes, the silence is over long before its 60 seconds, and the room's skill is free again.
  cannon->buffs.setSilentCaster(second);
  EXPECT_EQ(cannon->buffs.getSilentFishObject(), second);
  first->clear();
  EXPECT_FALSE(cannon->levels.canShot(1000));
  second->clear();
  EXPECT_TRUE(cannon->levels.canShot(1000));
  EXPECT_FALSE(cannon->buffs.getSilentFishObject());
  EXPECT_FALSE(desk.isFrozen);
}

TEST_F(CannonBuffsTest, StoneShowsOnTheCannonAndIsCleanedAway) {
  // The plain frame is read after this call, so that the later comparisons are with the same kind
  // of cannon.
  cannon->setPaoInfo(true);
  const auto plain = cannon->look.barrel()->frame();
  cannon->buffs.addSkillBuff(7, 60);
  EXPECT_NE(cannon->look.barrel()->frame(), plain);
  cannon->buffs.playCleanBuff();
  EXPECT_EQ(cannon->look.barrel()->frame(), plain);
  cannon->buffs.addSkillBuff(7, 60);
  cannon->clear();
  EXPECT_EQ(cannon->look.barrel()->frame(), plain);
}

TEST_F(CannonBuffsTest, HitPointsStayBetweenNothingAndAll) {
  cannon->changePaoNormalToDragonNest(false);
  // Full is 100 and he has 30. A loss of 50 stops at 0 instead of -20, and 90 and 50 healed stop
  // at 100 instead of 140.
  cannon->health.initUserBlood(100, 30);
  cannon->health.playbleed(50);
  EXPECT_EQ(cannon->health.current(), 0);
  cannon->health.playTreatBuff(90);
  cannon->health.playTreatBuff(50);
  EXPECT_EQ(cannon->health.current(), 100);

  const auto parts = cannon->children().size();
  cannon->buffs.addSkillBuff(5, 60);
  // Told twice, as the death must be shown once. It also ends the silence, which had 60 seconds to
  // run.
  for (int i = 0; i < 2; ++i) cannon->health.judgeIsDead(true);
  cannon->health.playTreatBuff(50);
  EXPECT_EQ(cannon->health.current(), 0) << "the dead don't heal";
  EXPECT_FALSE(cannon->buffs.isSilent());
  EXPECT_FALSE(cannon->levels.canShot(1000));
  stage.seconds(3);
  EXPECT_LE(cannon->children().size(), parts + 1) << "one mark of death";

  // Leaving the nest undoes the death but not the loss: he has 0 points and isn't dead. The full
  // 100 is still remembered, as the revival after the next death shows.
  cannon->changePaoDragonNestToNormal(false);
  EXPECT_FALSE(cannon->health.isDead());
  EXPECT_EQ(cannon->health.current(), 0);
  cannon->health.judgeIsDead(true);
  cannon->health.playReviveOrHealFull();
  EXPECT_EQ(cannon->health.current(), 100);
  EXPECT_TRUE(cannon->levels.canShot(1000));
}

TEST_F(CannonBuffsTest, ACastTellsWhenItIsOver) {
  int casts = 0;
  cannon->buffs.playSkillFirstEffct([&] { ++casts; });
  EXPECT_EQ(casts, 0);
  // The callback must not run inside the call itself, and within a second it has run exactly once.
  stage.seconds(1);
  EXPECT_EQ(casts, 1);
}
