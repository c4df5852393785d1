// What bullets hit, and which fish is meant.
#include "fishing/world/fish_layer.h"

#include <gmock/gmock.h>

#include "fishing/world/bullets/bullet_hits.h"
#include "tests/fishing/world/sea_test.h"

using engine::Vec2;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Told {
  int bullet = 0;
  std::vector<std::uint32_t> fish;
  bool isHit = false;  // the room keeps the fish until the server has decided
};

// Writes down what the layer tells the room. sendFishing() opens a report and bulletFishing()
// completes the latest one, so it may only come second: without a report, back() is undefined. If
// it names another bullet, isHit stays false.
class HitRoom : public StandInRoom {
 public:
  using StandInRoom::StandInRoom;
  void sendFishing(std::uint8_t bullet, const std::vector<FishPtr>& fish) override {
    reports.push_back({bullet, {}, false});
    for (const FishPtr& hit : fish) reports.back().fish.push_back(hit->uid());
  }
  void bulletFishing(std::uint8_t bullet, const std::vector<FishPtr>&) override {
    reports.back().isHit = reports.back().bullet == bullet;
  }
  std::vector<Told> reports;
};

// Fixture that places fish and bullets by hand and runs the layer one tick at a time, so that a
// test knows which overlap a report comes from.
class FishLayerTest : public SeaTest {
 protected:
  // hits refers to the room that the layer reports to, so tests can read its reports and cut its
  // connection.
  FishLayerTest() : hits(enter(std::make_shared<HitRoom>())) {
    for (const char* sheet : {"fish_effects.plist", "cannon.plist", "shot_net.plist"})
      engine::pictures::addSheet(sheet);
    run();
  }

  std::shared_ptr<Bullet> shoot(std::uint8_t id, Vec2 place, int skillId = 0, int seat = 0) {
    Bullet::Shot shot{.seat = seat, .isOwn = room().seats().isOwn(seat), .skillId = skillId};
    // This box of 12 by 24 decides whether the bullet touches a fish. The net that opens then has
    // a radius of 60 and can take in others.
    shot.cannon.BULLTET_IMPACT = {{-6, -12}, {6, -12}, {6, 12}, {-6, 12}};
    shot.cannon.NET_POSITION = {{0, 0}};
    shot.cannon.NET_RES = shot.cannon.NET_RES_NUM = 1;
    shot.cannon.NET_RAD = 60;
    shot.cannon.effects_type = 1;
    const auto bullet = Bullet::create(shot);
    bullet->setId(id);
    bullet->setPosition(place);
    // Without a target point the bullet can hit on its way; with one it passes through fish until
    // it is near that point.
    bullet->setFixedPoint(BulletFlight::kNowhere);
    fishLayer().addBullet(bullet);
    return bullet;
  }
  // What the room hears in one tick.
  std::vector<Told> tick() {
    // Only what this one update tells may be returned, so older reports go first.
    hits.reports.clear();
    fishLayer().update();
    return hits.reports;
  }
  static std::vector<std::uint32_t> uids(const FishLayer::Fishes& fishes) {
    std::vector<std::uint32_t> uids;
    for (const FishPtr& fish : fishes) uids.push_back(fish->uid());
    return uids;
  }

  HitRoom& hits;
};

}  // namespace

// Bullet 1 lies on fish 7, too, but belongs to another player and is not reported. The net of
// bullet 2 reaches 60, so fish 8, 50 away, is in it and fish 9 is not. Bullet 3 already touches
// fish 9 but has to wait for the next tick, and bullet 4 touches nothing.
TEST_F(FishLayerTest, OneBulletHitsInATick) {
  fish(7, {300, 300});
  fish(8, {350, 300});  // the net reaches it
  fish(9, {500, 300});
  shoot(1, {300, 305}, 0, 1);  // of another player
  const auto first = shoot(2, {300, 305});
  shoot(3, {500, 295});
  shoot(4, {700, 300});

  auto reports = tick();
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_EQ(reports[0].bullet, 2);
  EXPECT_TRUE(reports[0].isHit);
  EXPECT_THAT(reports[0].fish, ElementsAre(7u, 8u));
  EXPECT_FALSE(first->isVisible());
  EXPECT_EQ(fishLayer().getShowBulletNumBySeat(0), 2);

  reports = tick();
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_EQ(reports[0].bullet, 3);
  EXPECT_THAT(tick(), IsEmpty());
}

TEST_F(FishLayerTest, AShieldIsHitFromOutsideAndCountsOnce) {
  const FishPtr shielded = fish(7, {300, 300});
  shielded->fish().buffs.updateProtctNum(5);
  const float reach = shielded->fish().buffs.getShieldRadiu();
  ASSERT_GT(reach, 25);
  // Against a shield the place of the bullet counts and not its box, which reaches at least 6
  // further in: 1 outside the radius is no hit, 1 inside is one.
  const auto bullet = shoot(1, {300 + reach + 1, 300});
  EXPECT_THAT(tick(), IsEmpty());

  bullet->setPosition(300 + reach - 1, 300);
  // Asked directly, since the room is not told whether a shield was hit.
  const auto shieldHit = HitTest({shielded}).hitsOf(*bullet);
  ASSERT_TRUE(shieldHit);
  EXPECT_TRUE(shieldHit->onShield);
  EXPECT_NEAR(shieldHit->netAngle, 180, 0.01);

  fish(8, bullet->position());  // bare, and the net around it reaches the other again
  const auto reports = tick();
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_THAT(reports[0].fish, ElementsAre(7u, 8u));
}

TEST_F(FishLayerTest, NothingIsHitWhileTheFishAreRunOut) {
  fish(7, {300, 300});
  const mtTrackItem still{FishTrack::kClamp, kStill, 0, 0};
  sea.produceFishWithTracks(kPlain, {&still, 1}, 0, {}, true)->setUid(8);
  shoot(1, {300, 300});
  for (const FishState state : {FishState::tidePrepare, FishState::normalPrepare}) {
    sea.setCurState(state);
    EXPECT_THAT(tick(), IsEmpty());
    EXPECT_EQ(fishLayer().getFishObject(7), nullptr);
    EXPECT_NE(fishLayer().getFishObject(8), nullptr) << "the global boss is none of them";
  }
  sea.setCurState(FishState::tide);
  // Without a connection nothing is reported, and the bullet is not used up: the same one hits as
  // soon as the connection is back.
  hits.connected = false;
  EXPECT_THAT(tick(), IsEmpty());
  hits.connected = true;
  EXPECT_EQ(tick().size(), 1u);
}

TEST_F(FishLayerTest, ALockedBulletHitsItsFishAlone) {
  fish(7, {300, 300});
  const FishPtr target = fish(8, {400, 300});
  const auto bullet = shoot(1, {300, 300});
  // The bullet lies right on fish 7, but the lock makes it pass over all fish except its target.
  bullet->setLockedFish(target);
  EXPECT_THAT(tick(), IsEmpty());
  bullet->setPosition(400, 271);
  const auto reports = tick();
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_THAT(reports[0].fish, ElementsAre(8u));
}

// A lost target ends the torpedo where it is. It is told once with an empty list, bulletFishing()
// is not called, and from then on it cannot hurt, so fish 7 under it stays unhit in the next tick
// as well.
TEST_F(FishLayerTest, ATorpedoWhoseFishIsGoneIsReportedWithoutFish) {
  constexpr int kTorpedo = 14;
  fish(7, {300, 300});
  const FishPtr target = fish(8, {800, 300});
  const auto torpedo = shoot(1, {300, 300}, kTorpedo);
  torpedo->setLockedFish(target);
  EXPECT_THAT(tick(), IsEmpty()) << "other fish are in its way";
  target->disappear();
  const auto reports = tick();
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_THAT(reports[0].fish, IsEmpty());
  EXPECT_FALSE(reports[0].isHit);
  EXPECT_FALSE(torpedo->canHurt());
  EXPECT_THAT(tick(), IsEmpty());
}

TEST_F(FishLayerTest, AShotAtAPointOpensItsNetThere) {
  fish(7, {300, 300});
  const auto bullet = shoot(1, {300, 300});
  bullet->setFixedPoint({300, 500});
  EXPECT_THAT(tick(), IsEmpty()) << "flies through";
  // 40 before the point is near enough: the bullet is set onto the point and opens its net there.
  // Fish 7 is 200 away and not in it, yet the shot counts as a hit without fish.
  bullet->setPosition(300, 460);
  const auto reports = tick();
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_THAT(reports[0].fish, IsEmpty());
  EXPECT_TRUE(reports[0].isHit);
  EXPECT_EQ(bullet->position(), (Vec2{300, 500}));
}

TEST_F(FishLayerTest, BulletsAreKnownBySeatAndId) {
  const auto old = shoot(1, {100, 100});
  // The same seat and id again: the new bullet takes over the entry and the old one leaves the
  // screen. The same id at seat 2 is a bullet of its own.
  const auto current = shoot(1, {200, 100});
  const auto other = shoot(1, {300, 100}, 0, 2);
  EXPECT_EQ(fishLayer().getBulletById(0, 1), current);
  EXPECT_EQ(old->parent(), nullptr);
  fishLayer().removeBulletsBySeat(2);
  EXPECT_EQ(fishLayer().getBulletById(2, 1), nullptr);
  EXPECT_NE(current->parent(), nullptr);

  const auto foreign = shoot(5, {300, 100}, 0, 2);
  // Removal for the own seat differs from that for seat 2 above: bullets of others lose their
  // parent too, but are still found by seat and id.
  fishLayer().removeBulletsBySeat(0);
  EXPECT_EQ(foreign->parent(), nullptr) << "the own player's take all others off the screen";
  EXPECT_EQ(fishLayer().getBulletById(2, 5), foreign);
}

TEST_F(FishLayerTest, ABulletFliesByItselfAndItsNetGoesAgain) {
  const auto bullet = shoot(1, {300, 100});
  bullet->setRunAngle(0);
  stage.seconds(0.5);
  // 12 a frame at 60 frames a second make 360 in half a second. The tolerance allows for one frame
  // more or less.
  EXPECT_NEAR(bullet->position().y, 100 + 0.5 * 60 * 12, 12.1);
  fish(7, bullet->position());
  EXPECT_EQ(tick().size(), 1u);
  // These are the used bullet, which stays in the batch, and its net, which is gone 1.1 seconds
  // later.
  EXPECT_EQ(fishLayer().bulletBatch().children().size(), 2u);
  stage.seconds(1.1);
  EXPECT_THAT(fishLayer().bulletBatch().children(), ElementsAre(bullet));
}

TEST(Bullet, IdsNeverAreZero) {
  // The next id after 254 is 255, and then the count goes on with 1, leaving out 0.
  Bullet::setBulletId(254);
  EXPECT_EQ(Bullet::getBulletId(), 255);
  EXPECT_EQ(Bullet::getBulletId(), 1);
}

TEST_F(FishLayerTest, FishArePickedWhereTheyAreSeen) {
  struct Case {
    const char* what;
    float x;
    bool isFound;
  };
  for (const Case& c : {Case{"at the very edge", 1136, true}, {"beyond it", 1136.5f, false}}) {
    fish(7, {c.x, 300});
    EXPECT_EQ(fishLayer().selectFishByTouchPos({1130, 300}) != nullptr, c.isFound) << c.what;
    // The fish has to go, or the second row would find the one at the edge.
    fishLayer().removeAllFish(false);
  }
  fish(7, {300, 300});
  fish(8, {330, 300});
  fish(9, {300, 500})->clear();
  // Fish 8 lies exactly under the touch and 7 is 30 away, but nearness does not count: the first
  // fish within reach is taken. The rectangle below, from x 320 to 340, takes in only the middle
  // of fish 8.
  EXPECT_EQ(fishLayer().selectFishByTouchPos({330, 300})->uid(), 7u) << "of equals the first";
  EXPECT_EQ(fishLayer().selectFishByTouchPos({300, 500}), nullptr);
  EXPECT_EQ(fishLayer().selectFishByRect({320, 290, 20, 20})->uid(), 8u);
  // Fish 7 is exactly 50 away, and the radius is inclusive: 50 takes it in, 49 does not.
  EXPECT_THAT(uids(fishLayer().nbombHurtFishes({350, 300}, 50)), ElementsAre(7u, 8u));
  EXPECT_THAT(uids(fishLayer().nbombHurtFishes({350, 300}, 49)), ElementsAre(8u));
  // The middle of fish 8 lies 30 to the side of x = 360 and still counts; fish 7, 60 to the side,
  // does not.
  EXPECT_THAT(uids(fishLayer().polygonHurtFishes({360, 0}, 30, 0)), ElementsAre(8u));
}

TEST_F(FishLayerTest, FishThatCanBeLockedBearAMark) {
  table("fish.conf", "[1]\nAIM_LAYER = 29\nHALO_RES = -1\n[2]\nAIM_LAYER = 30\nHALO_RES = -1\n");
  loadTables();
  fish(7, {300, 300}, 1);
  fish(8, {500, 300}, 2);
  engine::Node& marks = fishLayer().markerNode();
  fishLayer().setCanCheckFishsLocked(true);
  // The second tick must not add another mark to the same fish. The rows differ only in AIM_LAYER,
  // and just one of the two qualifies.
  tick();
  tick();
  EXPECT_EQ(marks.children().size(), 1u);
  // Checking is switched off before the marks are cleared, or the same tick could set them again.
  fishLayer().setCanCheckFishsLocked(false);
  fishLayer().setClearFishsLocked(true);
  tick();
  EXPECT_THAT(marks.children(), IsEmpty());
}

TEST_F(FishLayerTest, OnlyOneGlobalBossLives) {
  const mtTrackItem still{FishTrack::kClamp, kStill, 0, 0};
  // The final true asks for a global boss, which is refused while another one lives. A try that
  // fails, as with 9999, does not block the next, and removeAllFish(false) spares the boss.
  const auto make = [&](int fishId) { return sea.produceFishWithTracks(fishId, {&still, 1}, 0, {}, true); };
  EXPECT_EQ(make(9999), nullptr) << "no such fish";
  const FishPtr first = make(kPlain);
  EXPECT_EQ(make(kPlain), nullptr);
  first->disappear();
  const FishPtr second = make(kPlain);
  EXPECT_EQ(fishLayer().getGlobalboss(), second);
  fishLayer().removeAllFish(false);
  EXPECT_EQ(fishLayer().getGlobalboss(), second);
  EXPECT_FALSE(second->isDead());
}
