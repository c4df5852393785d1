// The sea of the fishing room that the player is in: its clock, its state, the fish that are still to come,
// and the layers on which all of it is seen.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>

#include "engine/owner.h"
#include "fishing/world/fish_arrivals.h"
#include "fishing/world/fish_clock.h"
#include "fishing/world/fish_state.h"
#include "fishing/world/fresh_queue.h"
#include "fishing/world/room.h"
#include "net/protocol/desk_bonus.h"

class EffectLayer;
class FishLayer;
class FishScene;

class FishMgr : public engine::Owner {
 public:
  static FishMgr& getInstance();

  // The sea of the player's room, in this scene. False: there is no such room, and nothing has been built.
  bool initScene(FishScene& scene);
  void build(engine::Node& scene, std::shared_ptr<Room> room);
  void clear();  // effects, fish and room go, in this order

  // Null outside a fishing scene.
  Room* room() const { return room_.get(); }
  FishLayer* fishLayer() const { return fishLayer_.get(); }
  EffectLayer* effectLayer() const { return effectLayer_.get(); }
  std::shared_ptr<FishScene> scene() const { return scene_.lock(); }

  int getRoomId() const { return roomId_; }
  void setRoomId(int roomId) { roomId_ = roomId; }
  RoomType getRoomType() const { return roomTypeOf(roomId_); }
  const RoomRules& roomRules() const { return rulesOf(getRoomType()); }

  // State and time. A change that is asked for while another one is carried out waits for the next tick.
  FishState getState() const { return state_; }
  void setCurState(FishState state);  // nothing else happens, later neither
  void changeState(FishState state, int frame, int stateFrame);
  void delayChangeState(FishState state, int frame);
  int framesToNextState() const;  // 0: none is awaited
  static bool isDragonNestState();
  int getCurFrame() const { return clock_.frame(); }
  void setCurFrame(int frame);
  void setStateFrame(int frame) { stateFrame_ = frame; }
  void setFrozenTime(float seconds) { frozen_ = seconds; }
  void freeze(float seconds);  // and the players see it; 0: ends one
  void delayChangeBgmBg();

  // What the next states bring. The frames of the server's messages change nothing.
  void setRefreshNorConfig(int refreshId, int /*frame*/) { refreshId_ = refreshId; }
  void setRefreshTideConfig(int tideTrackId, int /*frame*/) { tideTrackId_ = tideTrackId; }
  void setFreshFishId(std::uint16_t seed) { freshSeed_ = seed; }
  FishNumbers& numbers() { return arrivals_.numbers(); }
  FreshQueue& queue() { return arrivals_.queue(); }

  // Fish that the server sends.
  void addServerFish(std::uint32_t uid, int trackId, int fishId, int bornFrame);
  void addServerFishWithTracks(const stFishFreshItem& fish) { queue().add(fish); }
  // One that comes out of an animation after some seconds.
  void addServerAladinFish(std::uint32_t uid, int trackId, int fishId, int serverBornFrame,
                           std::uint8_t delaySeconds, engine::Vec2 place);
  void addGlobalBoss(const mtPtclClownBoss& boss) { arrivals_.addGlobalBoss(boss); }
  void removeGlobalBoss();
  void freshFishByFrame(int frame) { arrivals_.freshFishByFrame(frame); }  // all that are due

  FishPtr produceFish(int fishId, int trackId, int bornFrame, engine::Vec2 offset);
  FishPtr produceFishWithTracks(int fishId, std::span<const mtTrackItem> tracks, int bornFrame,
                                engine::Vec2 offset, bool isGlobalBoss) {
    return arrivals_.produceFishWithTracks(fishId, tracks, bornFrame, offset, isGlobalBoss);
  }

  void clearBullets();
  void clearFishs();
  void clearFishBullet();  // the state is idle afterwards

 private:
  struct Change {
    FishState state;
    int frame, stateFrame;
  };
  struct DelayedChange {
    FishState state;
    int frame;            // the last one before it
    int backgroundFrame;  // of the next music and background, which come with a tide
    bool changesBackground;
  };

  void update();  // every frame
  void tick(std::int64_t microseconds);
  bool changeIsDue(int frame);
  void begin(FishState state);
  void beginTimeline();
  void beginTide();
  void emptySea();
  void startFastExit(int speed);

  std::weak_ptr<FishScene> scene_;
  std::shared_ptr<Room> room_;
  std::shared_ptr<FishLayer> fishLayer_;
  std::shared_ptr<EffectLayer> effectLayer_;
  FishClock clock_;
  FishClock slowClock_;        // of the slowed fish: a freeze does not stop it
  std::int64_t lastTick_ = 0;  // by the wall clock
  FishState state_ = FishState::idle;
  int roomId_ = 0, stateFrame_ = 0, refreshId_ = 0, tideTrackId_ = 0;
  std::uint16_t freshSeed_ = 0;
  float frozen_ = 0;  // seconds left
  bool isChanging_ = false;
  std::optional<Change> asked_;  // during another change
  std::optional<DelayedChange> delayed_;
  FishArrivals arrivals_{*this};
};
