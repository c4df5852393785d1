// What fish and players do to a cannon, and its hit points in the dragon nest.
#include "tests/fishing/world/sea_test.h"

namespace {

class NestRoom : public StandInRoom {
 public:
  using StandInRoom::StandInRoom;
  bool isDragonNestRoom() const override { return true; }
  void setDragonNestSpecialSkillBeFrozen(bool frozen) override { isFrozen = frozen; }
  void clearSilentFish(FishObject& fish, int) override {
    for (int seat = 0; seat < 4; ++seat)
      if (PaoTai* const cannon = getPaoByUserSeat(seats().onScreen(seat)))
        cannon->cleanSilentCaster(fish.shared_from_this());
  }

  bool isFrozen = false;
};

class CannonBuffsTest : public SeaTest {
 protected:
  CannonBuffsTest() {
    for (const char* sheet : {"cannon.plist", "shot_net.plist", "cannon_effects.plist", "fish_words.plist"})
      engine::pictures::addSheet(sheet);
    cannon = desk.sit(0).get();
  }

  NestRoom& desk = enter(std::make_shared<NestRoom>());
  PaoTai* cannon = nullptr;
};

}  // namespace

TEST_F(CannonBuffsTest, WithoutATimeTheTableDecides) {
  table("buff.conf", "[5]\nbuff_time = 5\n[7]\nbuff_time = -1\n");
  loadTables();
  for (const int type : {1, 5, 7}) cannon->addSkillBuff(type, 0);
  stage.seconds(4.5);
  EXPECT_TRUE(cannon->isSilent());
  stage.seconds(1);
  EXPECT_FALSE(cannon->isSilent());
  stage.seconds(4);
  EXPECT_TRUE(cannon->isBloodSuck() && cannon->isStone()) << "ten seconds unless the table knows better";
  stage.seconds(1);
  EXPECT_FALSE(cannon->isBloodSuck() || cannon->isStone());
}

TEST_F(CannonBuffsTest, AShieldIsUsedUp) {
  cannon->addSkillBuff(2, 3);
  cannon->playImmuneEffct(2);
  EXPECT_TRUE(cannon->isProtect());
  cannon->playImmuneEffct(2);
  EXPECT_FALSE(cannon->isProtect());
  cannon->addSkillBuff(2, 3);
  cannon->addSkillBuff(6, 0);
  EXPECT_FALSE(cannon->isProtect());
}

TEST_F(CannonBuffsTest, SilenceEndsWithItsFish) {
  const FishPtr first = fish(7, {500, 300}), second = fish(8, {500, 400});
  cannon->addSkillBuff(5, 60);
  cannon->setSilentCaster(first);
  EXPECT_TRUE(desk.isFrozen);
  cannon->setSilentCaster(second);
  EXPECT_EQ(cannon->getSilentFishObject(), second);
  first->clear();
  EXPECT_FALSE(cannon->canShot(1000));
  second->clear();
  EXPECT_TRUE(cannon->canShot(1000));
  EXPECT_FALSE(cannon->getSilentFishObject());
  EXPECT_FALSE(desk.isFrozen);
}

TEST_F(CannonBuffsTest, StoneShowsOnTheCannonAndIsCleanedAway) {
  cannon->setPaoInfo(true);
  const auto plain = cannon->barrel()->frame();
  cannon->addSkillBuff(7, 60);
  EXPECT_NE(cannon->barrel()->frame(), plain);
  cannon->playCleanBuff();
  EXPECT_EQ(cannon->barrel()->frame(), plain);
  cannon->addSkillBuff(7, 60);
  cannon->clear();
  EXPECT_EQ(cannon->barrel()->frame(), plain);
}

TEST_F(CannonBuffsTest, HitPointsStayBetweenNothingAndAll) {
  cannon->changePaoNormalToDragonNest(false);
  cannon->initUserBlood(100, 30);
  cannon->playbleed(50);
  EXPECT_EQ(cannon->current(), 0);
  cannon->playTreatBuff(90);
  cannon->playTreatBuff(50);
  EXPECT_EQ(cannon->current(), 100);

  const auto parts = cannon->children().size();
  cannon->addSkillBuff(5, 60);
  for (int i = 0; i < 2; ++i) cannon->judgeIsDead(true);
  cannon->playTreatBuff(50);
  EXPECT_EQ(cannon->current(), 0) << "the dead don't heal";
  EXPECT_FALSE(cannon->isSilent());
  EXPECT_FALSE(cannon->canShot(1000));
  stage.seconds(3);
  EXPECT_LE(cannon->children().size(), parts + 1) << "one mark of death";

  cannon->changePaoDragonNestToNormal(false);
  EXPECT_FALSE(cannon->isDead());
  EXPECT_EQ(cannon->current(), 0);
  cannon->judgeIsDead(true);
  cannon->playReviveOrHealFull();
  EXPECT_EQ(cannon->current(), 100);
  EXPECT_TRUE(cannon->canShot(1000));
}

TEST_F(CannonBuffsTest, ACastTellsWhenItIsOver) {
  int casts = 0;
  cannon->playSkillFirstEffct([&] { ++casts; });
  EXPECT_EQ(casts, 0);
  stage.seconds(1);
  EXPECT_EQ(casts, 1);
}
