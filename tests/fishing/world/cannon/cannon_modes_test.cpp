// What skills make of a cannon: it aims at a locked fish, rages, raises a torpedo launcher, fires faster.
#include <algorithm>
#include <functional>

#include "tests/fishing/world/sea_test.h"

using engine::Vec2;

namespace {

// Keeps what the cannon asks of its room: the ids of the fish to lock, in order, and whether the
// layer takes touches at the moment.
class AimingRoom : public StandInRoom {
 public:
  void sendFishLock(std::uint32_t fish, int) override { locks.push_back(fish); }
  void setTouchEnableLayer(bool on) override { takesTouches = on; }

  std::vector<std::uint32_t> locks;
  bool takesTouches = true;
};

class CannonModesTest : public SeaTest {
 protected:
  CannonModesTest() {
    for (const char* sheet :
         {"cannon.plist", "shot_net.plist", "cannon_effects.plist", "fish_effects.plist", "fish_shows.plist"})
      engine::pictures::addSheet(sheet);
    cannon = desk.sit(0).get();
    pivot = cannon->firing.pivot();
  }

  // The 60 seconds outlast the tests that use it, so a lock that ends there has another cause.
  // With a null target the cannon is locking but has no fish yet.
  void lockOn(const FishPtr& target) {
    cannon->modes.displayPaoLocking(60);
    cannon->modes.setLockedFish(target);
    cannon->modes.setLockFiring(true);
  }
  // Finds the aiming marker among the effects by its picture, as it has no name to ask for.
  // Without one it gives a default Vec2, so a missing marker isn't taken for a parked one.
  Vec2 markerPlace() {
    const auto& nodes = effects().children();
    const auto marker = std::find_if(nodes.begin(), nodes.end(), [](const auto& node) {
      const auto* sprite = dynamic_cast<const engine::Sprite*>(node.get());
      return sprite && sprite->frame() == engine::pictures::frame("display_fish_aimat.png");
    });
    return marker == nodes.end() ? Vec2{} : (*marker)->position();
  }

  AimingRoom& desk = enter(std::make_shared<AimingRoom>());
  PaoTai* cannon = nullptr;
  Vec2 pivot;
  // Off the screen, where the marker waits while the locked fish can't be seen.
  const Vec2 parked{-100, -100};
};

}  // namespace

TEST_F(CannonModesTest, WhatIsStartedAgainLastsAnew) {
  struct Case {
    const char* name;
    std::function<void(float seconds)> start;
    std::function<bool()> isOn;
  };
  PaoTai& gun = *cannon;
  // The type is copied, because the inner lambda outlives this call.
  const auto buff = [&](int type) {
    return [&gun, type](float seconds) { gun.buffs.addSkillBuff(type, static_cast<int>(seconds)); };
  };
  for (const Case& c :
       {Case{"lock", [&](float s) { gun.modes.displayPaoLocking(s); }, [&] { return gun.modes.isLocking(); }},
        Case{"rage", [&](float s) { gun.modes.displayPaoRaging(s); },
             [&] { return gun.modes.isRaging() && gun.modes.isLocking(); }},
        Case{"rapid fire", [&](float s) { gun.modes.addRapidFire(s); },
             [&] { return gun.modes.isRapidFire(); }},
        Case{"frenzy", buff(1), [&] { return gun.buffs.isBloodSuck(); }},
        Case{"silence", buff(5), [&] { return gun.buffs.isSilent(); }},
        Case{"stone", buff(7), [&] { return gun.buffs.isStone(); }}}) {
    SCOPED_TRACE(c.name);
    const auto parts = gun.children().size();
    c.start(10);
    stage.seconds(4);
    const auto withIt = gun.children().size();
    // Started at 0 and again at 4, it must end at 14. The first start would have ended it at 10,
    // so being on at 13.5 shows that the time began anew, and 14.5 that it wasn't added to what
    // was left.
    c.start(10);
    stage.seconds(9.5);
    EXPECT_TRUE(c.isOn());
    EXPECT_LE(gun.children().size(), withIt) << "no picture stands there twice";
    stage.seconds(1);
    EXPECT_FALSE(c.isOn());
    // Back to the count from before the start, so nothing that was put on the cannon stays behind
    // for the next case.
    EXPECT_EQ(gun.children().size(), parts);
  }
}

TEST_F(CannonModesTest, TheBarrelFollowsTheLockedFish) {
  // As far to the right as up, which makes 45 degrees. At -100 and 5 the fish is almost level with
  // the pivot, and the barrel keeps its 45 while the marker still goes along.
  const FishPtr target = fish(7, pivot + Vec2{100, 100});
  lockOn(target);
  stage.seconds(0.1);
  EXPECT_FLOAT_EQ(cannon->look.barrel()->rotation(), 45);
  EXPECT_EQ(markerPlace(), target->position());

  target->fish().setPosition(pivot + Vec2{-100, 5});
  stage.seconds(0.1);
  EXPECT_FLOAT_EQ(cannon->look.barrel()->rotation(), 45) << "it doesn't turn to what swims beside it";
  EXPECT_EQ(markerPlace(), target->position());

  // This takes the marker's node away as well, so the cannon has to make a new one and not hold on
  // to the old.
  effects().clearNodeAndUnschdule();
  stage.seconds(0.1);
  EXPECT_EQ(markerPlace(), target->position()) << "also when the effects have been cleared away";

  // Leaving the screen parks the marker but keeps the lock. Only the end of the fish, further
  // down, gives the lock up.
  target->fish().setPosition(Vec2{-20, 300});
  stage.seconds(0.1);
  EXPECT_EQ(markerPlace(), parked);
  EXPECT_EQ(cannon->modes.getLockedFish(), target);

  target->clear();
  stage.seconds(0.1);
  EXPECT_FALSE(cannon->modes.getLockedFish());
}

TEST_F(CannonModesTest, AFishThatComesBackIsLockedAgainOnce) {
  const FishPtr gone = fish(7, {500, 300}), other = fish(8, {500, 400});
  // Two seconds in view are many frames, yet one request may go out. The fish is put outside again
  // at the end, so that the next part starts as the first did.
  const auto returns = [&] {
    gone->fish().setPosition(Vec2{500, 300});
    stage.seconds(2);
    gone->fish().setPosition(Vec2{-20, 300});
  };
  gone->fish().setPosition(Vec2{-20, 300});
  lockOn(nullptr);
  cannon->modes.handleOutLockedFish(gone);
  stage.seconds(2);
  EXPECT_TRUE(desk.locks.empty());
  EXPECT_EQ(cannon->modes.getLastOutLockedFishPos(), (Vec2{-20, 300}));
  returns();
  EXPECT_EQ(desk.locks, std::vector<std::uint32_t>{7});
  EXPECT_FALSE(cannon->modes.getOutLockedFish());

  cannon->modes.handleOutLockedFish(gone);
  // The cannon has a new target before the old one returns, so no second request is sent and the
  // list keeps its one entry.
  cannon->modes.setLockedFish(other);
  returns();
  EXPECT_EQ(desk.locks.size(), 1u) << "another one has been locked meanwhile";
}

TEST_F(CannonModesTest, RageEndsWithItsLock) {
  const FishPtr target = fish(7, {500, 300});
  const auto plain = cannon->look.barrel()->frame();
  cannon->modes.displayPaoRaging(10);
  EXPECT_NE(cannon->look.barrel()->frame(), plain);
  cannon->modes.setLockedFish(target);
  target->setSlowState(0, 100);
  // The rage had ten seconds, but the lock of three now sets the end for both. The slowing of the
  // target goes with them, although it was set with 100.
  cannon->modes.displayPaoLocking(3);  // a lock that is granted while it rages
  stage.seconds(3.5);
  EXPECT_FALSE(cannon->modes.isRaging());
  EXPECT_FALSE(cannon->modes.isLocking());
  EXPECT_EQ(cannon->look.barrel()->frame(), plain);
  EXPECT_FALSE(target->refreshSlow(1, false));

  cannon->modes.displayPaoRaging(3);
  // The lock is gone before its time and can't end the rage any more, which must stop after its
  // own three seconds.
  cannon->modes.completePaoLocking();  // for another skill, which the server then refuses
  stage.seconds(3.5);
  EXPECT_FALSE(cannon->modes.isRaging());
}

TEST_F(CannonModesTest, ALauncherStandsInPlaceOfTheBarrel) {
  const auto parts = cannon->children().size();
  // Given 60 seconds, so that it is the launcher and not the clock that ends it.
  cannon->modes.addRapidFire(60);
  cannon->modes.displayPaoTorpedo(16);
  EXPECT_FALSE(cannon->modes.isRapidFire());
  EXPECT_FALSE(cannon->look.barrel()->isVisible());
  EXPECT_FALSE(cannon->levels.canShot(100000));
  EXPECT_FALSE(desk.takesTouches) << "while it rises";
  stage.seconds(1);
  EXPECT_TRUE(desk.takesTouches);
  const auto withLauncher = cannon->children().size();
  // Another type on a launcher that already stands: it changes in place, so the touches aren't
  // blocked again and no part is added.
  cannon->modes.displayPaoTorpedo(17);
  EXPECT_TRUE(desk.takesTouches);
  EXPECT_EQ(cannon->children().size(), withLauncher);
  EXPECT_EQ(cannon->modes.torpedoType(), 17);
  cannon->modes.playShotTorpedo(true);

  // Raised right after a shot and taken away at once, while earlier movements may still be
  // running. Two seconds later the number of parts must be the one from the start.
  cannon->modes.displayPaoTorpedo(14);
  cannon->modes.removePaoTorpedo();
  stage.seconds(2);
  EXPECT_TRUE(cannon->look.barrel()->isVisible());
  EXPECT_TRUE(cannon->levels.canShot(100000));
  EXPECT_EQ(cannon->children().size(), parts);

  const engine::Node& levelButtons = *cannon->child("CHANGELEVELBTN");
  EXPECT_TRUE(levelButtons.isVisible());
  cannon->setPaoInfo(true);
  // Taking a launcher away shows the level buttons again, but not on a cannon that
  // setPaoInfo(true) has made one of the nest.
  cannon->modes.removePaoTorpedo();
  EXPECT_FALSE(levelButtons.isVisible()) << "the dragon nest has none";
}

TEST_F(CannonModesTest, ALauncherThatIsTakenAwayEarlyGivesTheTouchesBack) {
  cannon->modes.displayPaoTorpedo(3);
  // No frame has passed, so the launcher hasn't risen. The touches must come back with the removal
  // itself, as the end of the rise that would return them is never reached.
  cannon->modes.removePaoTorpedo();
  EXPECT_TRUE(desk.takesTouches);
  cannon->modes.displayPaoTorpedo(14);
  cannon->modes.displayPaoLocking(10);
  // He goes with a launcher half raised and a lock running. Nothing is compared afterwards: the
  // second has to pass without a delayed step reaching for the cannon that has left. The test's
  // own pointer must not be used from here on.
  desk.leave(0);
  stage.seconds(1);
}
