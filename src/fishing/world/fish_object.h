// The handle by which everybody knows one live fish: the fish and its shade, the server's name for it, its
// group, and how long it is slowed.
#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "fishing/world/fish/fish.h"

class FishObject : public std::enable_shared_from_this<FishObject> {
 public:
  FishObject(std::shared_ptr<Fish> fish, std::shared_ptr<Fish> shade);  // the shade may be null

  Fish& fish() const { return *fish_; }
  Fish* shade() const { return shade_.get(); }
  engine::Vec2 position() const { return fish_->position(); }

  std::uint32_t uid() const { return uid_; }
  void setUid(std::uint32_t uid) { uid_ = uid; }
  std::uint16_t getGroupId() const { return groupId_; }
  void setGroupId(std::uint16_t group);  // leaves the old group and joins the new one

  // Frames are those of the sea. On its tracks a slowed fish lags behind them.
  void refreshTrack(int frame);
  int calculateFrame(int frame) const;
  void changeTracks(int track, int startFrame);
  float changeTrackToPoint(const Fish::Swim& swim);
  void castSkill(int skillId, std::uint32_t objectId);
  void hurt() { fish_->hurt(); }

  void setSlowState(int seat, unsigned frames);
  void setSlowTime(unsigned frames);            // the lag, after a restore
  bool refreshSlow(int frames, bool isFrozen);  // whether it is still slowed

  bool isDead() const { return fish_->isDead(); }
  bool isOutScreen() const;

  // The mark on a fish that is aimed at. That of a torpedo leaves by itself when the torpedo runs.
  void showLockedAt(bool torpedo);
  void runLockedAt();
  void removeLockedAt();
  void removeLightEffect(int seat);  // −1: of every cannon

  // The ends: caught, swum away or faded out, gone at once.
  void isbcatch(const stFishDeadInfo& info);
  void disappear();
  void clear();
  void onLeave(std::function<void()> f) { leave_ = std::move(f); }  // runs once, at any of them

  std::string describe() const;

 private:
  template <class F>
  void both(const F& f) const;  // the fish, then its shade
  void dead();

  std::shared_ptr<Fish> fish_, shade_;
  std::weak_ptr<engine::Node> marker_;
  std::uint32_t uid_ = 0;
  std::uint16_t groupId_ = 0;
  std::array<float, 4> slowTimers_{};  // fish frames left, by seat
  float slowOffset_ = 0;               // fish frames by which it lags behind
  std::function<void()> leave_;
};

using FishPtr = std::shared_ptr<FishObject>;
