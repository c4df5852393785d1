// How a fish strikes at a cannon or at another fish. What the strike does is up to the effect layer, which
// hears of it by "animation_frame" when the blow falls.
#pragma once

#include <cstdint>
#include <memory>

#include "core/tables/fish_rows.h"
#include "engine/animation.h"
#include "engine/sprite.h"

class Fish;

class FishAttack {
 public:
  // How the event tells it: the name of the node, and the values of its frame.
  static constexpr char kBody[] = "FISH_ATRACK_OBJECT";
  static constexpr char kFishId[] = "FishId", kSkillId[] = "SkillId", kObjectId[] = "ObjectId";

  explicit FishAttack(Fish& fish) : fish_(fish) {}
  FishAttack(const FishAttack&) = delete;
  FishAttack& operator=(const FishAttack&) = delete;

  // `body` shows the blow. Targets up to 3 are the cannons of the server's seats, those from 0x10000 on fish.
  void castSkill(engine::Sprite& body, std::uint32_t uid, int skillId, std::uint32_t target);

  // As long as it strikes, the fish faces its target and its swimming pictures rest.
  bool isStriking() const { return striking_; }
  float angle() const { return angle_; }

 private:
  std::shared_ptr<engine::Animation> blowOf(const stFishSkillInfo& skill) const;
  std::size_t keyStep(const stFishSkillInfo& skill, std::size_t steps) const;
  void face(std::uint32_t target);

  Fish& fish_;
  bool striking_ = false;
  float angle_ = 0;
};
