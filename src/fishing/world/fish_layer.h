// Everything that swims or flies: the fish, the bullets of all seats and their nets. Once a tick it tests the
// local player's bullets; it also knows which fish lies under a finger, in a circle or in a beam.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "fishing/world/bullets/bullet.h"
#include "fishing/world/comb_fish_object.h"

class FishLayer : public engine::Layer {
 public:
  using Fishes = std::vector<FishPtr>;

  FishLayer();

  // Fish.
  FishPtr produceFishWithTracks(int fishId, std::span<const mtTrackItem> tracks, int bornFrame,
                                engine::Vec2 offset, bool isGlobalBoss = false);
  FishPtr produceFish(int fishId, int trackId, int bornFrame, engine::Vec2 offset = {});
  FishPtr getFishObject(std::uint32_t uid) const;
  const Fishes& fishes() const { return fishes_; }
  Fishes living() const;  // with the global boss
  int getFishNum() const { return static_cast<int>(fishes_.size()); }
  void removeFish(const FishPtr& fish);
  void removeAllFish(bool fade);          // the global boss stays
  void addDeadFish(const FishPtr& fish);  // a caught one that has left the screen, so that its death is seen
  void refreshTrack(int frame);

  void refreshGlbossTrack(int frame);
  const FishPtr& getGlobalboss() const { return globalBoss_; }
  void removeGlobalboss(bool fade);

  void addSlowFish(const FishPtr& fish);
  void clearSlowFish() { slowed_.clear(); }
  void freshEffectFish(int frames, bool isFrozen);

  // Groups of the dragon nest.
  void addCombFishObject(std::shared_ptr<CombFishObject> group);
  std::shared_ptr<CombFishObject> getCombFishObject(std::uint16_t groupId) const;
  void removeCombFishObject(const std::shared_ptr<CombFishObject>& group);
  void removeAllCombFishObject() { groups_.clear(); }
  void freshCombFishState(int frame);

  // Bullets. Seats are those of the server.
  void addBullet(std::shared_ptr<Bullet> bullet);  // in place of one with the same seat and id
  void removeBullet(const std::shared_ptr<Bullet>& bullet);
  void removeBulletsBySeat(int seat);
  std::shared_ptr<Bullet> getBulletById(int seat, std::uint8_t bulletId) const;
  int getBulletNumBySeat(int seat) const;
  int getShowBulletNumBySeat(int seat) const;  // that can still hurt
  const std::vector<std::shared_ptr<Bullet>>& bullets() const { return bullets_; }
  void showBulletHurt(Bullet& bullet);
  void addNet(std::shared_ptr<engine::Node> net);
  engine::Node& bulletBatch() { return *bulletBatch_; }
  engine::Node& markerNode() { return *markers_; }

  void update();  // one tick: at most one bullet hits

  // Which fish.
  Fishes selectFish(engine::Vec2 centre, float radius) const;
  FishPtr selectFishForAimeat(engine::Vec2 centre, float radius) const;
  FishPtr selectFishByTouchPos(engine::Vec2 touch) const;
  FishPtr selectFishByRect(const engine::Rect& area) const;
  Fishes nbombHurtFishes(engine::Vec2 centre, float radius) const;
  Fishes polygonHurtFishes(engine::Vec2 origin, float width, float degrees) const;

  // Marks on the fish that can be locked.
  void setCanCheckFishsLocked(bool on) { selectsLockable_ = on; }
  void setClearFishsLocked(bool on) { clearsMarks_ = on; }
  void setFishsLockedOnToperdo(bool on) { torpedoMarks_ = on; }
  void updateFishsSelectLocked();
  void selectLockedFishsInArray();
  void showFishesLocked();
  void removeFishsLocked();

 private:
  engine::Node& containerOf(const Fish& fish);
  void judgeBulletHurtFish();
  void forgetLater(const std::shared_ptr<Bullet>& spent);

  Fishes fishes_, slowed_, lockable_;
  FishPtr globalBoss_;
  std::vector<std::shared_ptr<CombFishObject>> groups_;
  std::vector<std::shared_ptr<Bullet>> bullets_;
  std::shared_ptr<engine::Node> markers_, bulletBatch_;
  bool selectsLockable_ = false, clearsMarks_ = false, torpedoMarks_ = false;
};
