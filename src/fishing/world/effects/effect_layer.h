// All that flashes up and goes again over the sea: gold numbers, coins, notices, the shows of special fish,
// skills, bosses and tips. Each theme is a part of its own, which everybody calls directly:
// `effects->tips.addFrozen(3)`. Seats are those of the server, and an operation on a seat without a cannon
// does nothing.
#pragma once

#include "fishing/world/effects/bonus_reveals.h"
#include "fishing/world/effects/catch_notices.h"
#include "fishing/world/effects/clown_rewards.h"
#include "fishing/world/effects/fish_skills.h"
#include "fishing/world/effects/gold_numbers.h"
#include "fishing/world/effects/item_flights.h"
#include "fishing/world/effects/skill_tips.h"
#include "fishing/world/effects/world_events.h"

class EffectLayer : public engine::Layer {
 public:
  EffectLayer();
  ~EffectLayer() override;
  bool init() override;

  // What is under way ends; the containers stay, empty.
  void clearNodeAndUnschdule();

  // Containers, made with the layer and emptied by a reset.
  engine::Node& coinBatch() { return *coinBatch_; }
  engine::Node& skillBatch() { return *skillBatch_; }
  engine::Node& skillTips() { return *skillTips_; }
  engine::Node& aladins() { return *aladins_; }
  engine::Node& clownRewards() { return *clownRewards_; }

  GoldNumbers gold{*this};
  CatchNotices notices{*this};
  BonusReveals reveals{*this};
  ClownRewards clown{*this};
  WorldEvents events{*this};
  FishSkills skills{*this};
  SkillTips tips{*this};
  ItemFlights items{*this};

 protected:
  void onEnter() override;

 private:
  std::shared_ptr<engine::Node> coinBatch_, skillBatch_, skillTips_, aladins_, clownRewards_;
};
