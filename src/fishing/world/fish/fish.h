// A fish as it is drawn. It follows its tracks frame by frame, faces its way, plays its pictures, flashes
// when it is hit, and may carry a shield or an aura. Each lives twice: itself, and its shade on the ground.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/sprite.h"
#include "fishing/world/fish/fish_attack.h"
#include "fishing/world/fish/fish_buffs.h"
#include "fishing/world/fish/fish_dead_info.h"
#include "fishing/world/fish/fish_path.h"
#include "fishing/world/fish/fish_species.h"
#include "net/protocol/common.h"

class Fish : public engine::Sprite {
 public:
  enum FishType { kSingle = 1, kGroup = 2, kBoss = 3 };
  struct Born {
    int fishId = 0;
    std::span<const mtTrackItem> tracks;
    int bornFrame = 0;
    engine::Vec2 offset;  // added to every point
    bool isShade = false;
    bool isFlipped = false;  // the sea is seen turned
  };

  explicit Fish(FishType type) : type_(type) {}
  virtual bool initWithTracks(const Born& born);  // false for an id without a row

  virtual void nextTrackState(int frame);
  virtual void displayFish() {}  // the swimming picture of the counter
  void hurt();                   // flashes red
  void dead(const stFishDeadInfo& info);
  std::string describe() const;

  bool nextTrackEnable(int frame);
  void changeTracks(int track, int startFrame) { path_.changeTracks(track, startFrame); }
  // To a point, at a speed in points a second, or in some seconds. Answers the seconds it takes: a speed
  // below 1 puts it there at once. Without a start it begins where the fish is.
  struct Swim {
    engine::Vec2 target;
    float endAngle = 0;
    int startFrame = 0;
    float speed = 0;
    float seconds = 0;  // above 0: in place of the speed
    const engine::Vec2* start = nullptr;
  };
  float changeTrackToPoint(const Swim& swim);

  // An attack on a cannon (a seat) or a fish (its uid).
  void castSkill(std::uint32_t uid, int skillId, std::uint32_t objectId) {
    attack_.castSkill(body(), uid, skillId, objectId);
  }

  void setSlow(bool on) { isSlow_ = on; }
  void setDead(bool on) { isDead_ = on; }
  void setKilledInGroup(bool on) { isKilledInGroup_ = on; }  // shows no notice of its own

  FishType type() const { return type_; }
  int getFishId() const { return fishId_; }
  int bornFrame() const { return bornFrame_; }
  const FishSpecies& species() const { return *species_; }
  const stFishSingleInfo& row() const { return species_->row(); }
  int framesPerPicture() const { return row().ONE_FRAME_SHOW_TIME > 0 ? row().ONE_FRAME_SHOW_TIME : 3; }
  DeadTrigger getDeadTrigger() const { return row().DEAD_TRIGGER; }
  int getFishMulti() const { return row().LIFE_GOLD_SHOW; }
  int getAimatLayer() const { return row().AIM_LAYER; }
  engine::Size getBlurSize() const { return hitSize_; }
  float getBlurRadiu() const { return hitRadius_; }
  std::span<const engine::Vec2> getControlPosition() const { return row().POINT_INFO; }
  // That outline where the fish is now; turned once for each place, and only when asked for.
  const std::vector<engine::Vec2>& outline() const;
  void showGold(int seat, int amount);  // what it has brought: a number, and coins that fly to the seat
  bool isBoss() const;
  bool isShade() const { return isShade_; }
  bool isDead() const { return isDead_; }
  bool slowAble() const { return row().SLOWDOWN_ENABLE == 1; }

  FishBuffs buffs{*this};

 protected:
  void onEnter() override;
  void onExit() override;

  // What shows its pictures: the fish itself, or a part of it.
  virtual engine::Sprite& body() { return *this; }
  virtual bool hasDyingPictures() const { return true; }
  virtual bool showsItsGold() const { return true; }  // else a show of its own does

  void displayHalo();   // behind all that is added later; nothing without one
  void showSwimming();  // on the body
  void setHitSize(engine::Size size);
  void setHitSize(engine::Size size, float radius);
  bool isStriking() const { return attack_.isStriking(); }
  int picture() const { return picture_; }
  // Whether a fish that keeps upright is mirrored now.
  bool isMirroredNow() const { return isMirrored(point_.angle, isFlipped_ && !path_.isFixedAngle()); }

 private:
  engine::Vec2 onScreen(engine::Vec2 point) const;  // turned through the middle in a turned sea
  engine::Vec2 shadeOffset() const;
  void turn();
  void leaveAfterimage();
  int fullOpacity() const { return isShade_ ? 120 : 255; }
  engine::Color fullColor() const { return isShade_ ? engine::Color{0, 0, 0} : engine::Color{}; }
  int noticeKind() const;  // of its catch
  engine::Action deathMotion();
  void dropGold(int seat, int amount);
  void dropProp(const stFishDeadInfo& info);
  void shakeAndCry() const;

  const FishType type_;
  int fishId_ = 0, bornFrame_ = 0;
  std::shared_ptr<const FishSpecies> species_;
  FishPath path_;
  stFishTrackItem point_;
  engine::Vec2 offset_;
  engine::Size hitSize_;
  float hitRadius_ = 0;
  int picture_ = 0;  // counts the swimming pictures
  int picturesShown_ = 0;
  bool isShade_ = false, isFlipped_ = false, isSlow_ = false, isDead_ = false, isKilledInGroup_ = false;
  FishAttack attack_{*this};
  mutable std::vector<engine::Vec2> outline_;  // as it was asked for last, and where the fish was then
  mutable engine::Vec2 outlinePlace_;
  mutable float outlineRotation_ = 0;
};

// The kind that an id is: of several fish, with a halo, or a plain one. Null for an id without a row.
std::shared_ptr<Fish> makeFish(const Fish::Born& born);
Fish::FishType fishTypeOf(int fishId, const stFishSingleInfo& row);
