// Fish of the dragon nest that attack cannons and other fish: the cast, the flight, the strike, lasting
// links, and the replay of what was under way.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "core/tables/fish_rows.h"
#include "engine/animation.h"
#include "fishing/world/fish_object.h"

class EffectLayer;
class PaoTai;

class FishSkills {
 public:
  explicit FishSkills(EffectLayer& layer) : layer_(layer) {}

  void frameEventListner(const engine::FrameShown& shown);
  void fishAttackOnePlayer(FishObject& fish, unsigned seat, int skillId);
  void fishAttackAllPlayer(FishObject& fish, int skillId);
  void fishAttackOneFish(FishObject& fish, std::uint32_t target, int skillId);
  void fishAttackAllFish(FishObject& fish, int skillId);           // itself too
  void removeLightBuffNodeByFishId(std::uint32_t fish, int seat);  // −1: every link of that fish
  // `frame` is that of the record; the attack has been under way since.
  void restoreSkillEffect(std::uint32_t fish, int skillId, std::uint32_t target, std::uint16_t frame,
                          engine::Vec2 from);

 private:
  struct Target {
    std::uint32_t id;  // the server's seat, or the uid
    PaoTai* cannon;    // null: a fish
    engine::Vec2 place;
  };
  // The way of an attack; it ends a little before a cannon with a shield.
  struct Flight {
    engine::Vec2 from, aim;
    float rotation, seconds;
    bool isShielded;
  };

  static std::optional<Target> cannonAt(std::uint32_t seat);
  static Flight flightTo(engine::Vec2 from, const Target& target, const stFishSkillInfo& skill);

  void attackAny(FishObject& fish, std::uint32_t target, int skillId);
  void attack(FishObject& fish, const Target& target, int skillId);
  void playSkillCastEffct(const stFishSkillInfo& skill, FishObject& fish, const Target& target);
  void link(FishObject& fish, const Target& target, const std::shared_ptr<engine::Animation>& frames);
  static void stretchLinks(engine::Node& links, const FishObject& fish);
  float playSkillBallisticEffct(const stFishSkillInfo& skill, FishObject& fish, const Target& target);
  bool launch(const stFishSkillInfo& skill, const Flight& flight, float underWay);
  void endCharge(const stFishSkillInfo& skill, std::uint32_t fish, const Flight& flight, float seconds);
  void playSkillStrikeEffct(const stFishSkillInfo& skill, const Flight& flight, float rotation);

  EffectLayer& layer_;
};
