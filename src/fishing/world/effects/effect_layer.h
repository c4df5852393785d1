// All that flashes up and goes again over the sea: gold numbers, coins, notices, the shows of special fish,
// skills, bosses and tips. Each theme is a part of its own; here are the operations by which everybody calls
// them. Seats are those of the server, and an operation on a seat without a cannon does nothing.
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

  // Gold numbers and coins.
  void addGoldValueNum(int seat, engine::Vec2 place, int gold) { gold_.addGoldValueNum(seat, place, gold); }
  void addGoldValueNumAtUser(int kind, float delay, int seat, int gold) {
    gold_.addGoldValueNumAtUser(kind, delay, seat, gold);
  }
  void showGoldValueNumAtUser(int seat, int gold) { gold_.showGoldValueNumAtUser(seat, gold); }
  void addGoldArray(const stDeadGoldInfo& drop) { gold_.addGoldArray(drop); }
  void addGoldCircle(const stDeadGoldCircleInfo& drop) { gold_.addGoldCircle(drop); }
  void addGoldRandom(const stDeadGoldRandomInfo& drop) { gold_.addGoldRandom(drop); }
  void addGoldForLevelUp(int gold) { gold_.addGoldForLevelUp(gold); }
  void addCriticalNum(int fishId, int seat, int multiple, engine::Vec2 place) {
    gold_.addCriticalNum(fishId, seat, multiple, place);
  }
  void addFishDeadEffect(const std::string& animation, engine::Vec2 place) {
    gold_.addFishDeadEffect(animation, place);
  }

  // Catches.
  void addGoldNotice(int fishId, int seat, int type, int gold) {
    notices_.addGoldNotice(fishId, seat, type, gold);
  }
  void addGoldNotice1(int fishId, int seat, int gold) { notices_.addGoldNotice1(fishId, seat, gold); }
  void addGoldNotice2(int level, int gold) { notices_.addGoldNotice2(level, gold); }
  void addGoldNotice3(int fishId, int seat, int gold) { notices_.addGoldNotice3(fishId, seat, gold); }
  void showCenterNotice(int level, int gold) { notices_.showCenterNotice(level, gold); }
  void showCenterNoticeByMulti(int fishId, int seat, int gold, int multiple) {
    notices_.showCenterNoticeByMulti(fishId, seat, gold, multiple);
  }
  void showSpecialGoldNotice(int fishId, int seat, int gold, int multiple) {
    notices_.showSpecialGoldNotice(fishId, seat, gold, multiple);
  }

  // Special fish.
  void addLingLong(int seat, std::uint8_t wheel1, std::uint8_t wheel2, int gold, int multiple, int fishId) {
    reveals_.addLingLong(seat, wheel1, wheel2, gold, multiple, fishId);
  }
  void addCriticalJinLongEff(int seat, int number, int gold, int multiple, int fishId) {
    reveals_.addCriticalJinLongEff(seat, number, gold, multiple, fishId);
  }
  void addJuBaoPen(int seat, int gold, int multiple, int fishId) {
    reveals_.addJuBaoPen(seat, gold, multiple, fishId);
  }

  // The clown boss.
  void addClownBossReward(int seat, int set, const clown::Kinds& kinds, int kind, engine::Vec2 from) {
    clown_.addClownBossReward(seat, set, kinds, kind, from);
  }
  void addCurClownBossReward(int seat, int set, const clown::Kinds& kinds) {
    clown_.addCurClownBossReward(seat, set, kinds);
  }
  void removeClownBossReward(float delay, int seat, const clown::Kinds& kinds, int set) {
    clown_.removeClownBossReward(delay, seat, kinds, set);
  }
  void removeClownBossReward(int seat, int set) { clown_.removeClownBossReward(seat, set); }
  void removeAllClownBossReward() { clown_.removeAllClownBossReward(); }
  void showClownBossTreasures(float delay, int seat, int set, const clown::Kinds& kinds, int gold) {
    clown_.showClownBossTreasures(delay, seat, set, kinds, gold);
  }
  void showCriticalEffect(float delay, int seat, int multiple) {
    clown_.showCriticalEffect(delay, seat, multiple);
  }
  void showClownBossProp(float delay, int seat, int set, engine::Vec2 from, const stFishDeadInfo& items) {
    clown_.showClownBossProp(delay, seat, set, from, items);
  }

  // Events of the sea.
  void addBosscoming(int fishId) { events_.addBosscoming(fishId); }
  void addClownBosscoming(bool joins) { events_.addClownBosscoming(joins); }
  void addBosscomingRedEffect() { events_.addBosscomingRedEffect(); }
  void runTideEffet() { events_.runTideEffet(); }
  void addPiranhaBossAppear(engine::Vec2 place) { events_.addPiranhaBossAppear(place); }
  void addBossCall(engine::Vec2 place) { events_.addBossCall(place); }
  void aladinMove(std::uint32_t fish, int seat, engine::Vec2 target) {
    events_.aladinMove(fish, seat, target);
  }
  void aladinAnimation(std::uint32_t fish, engine::Vec2 place) { events_.aladinAnimation(fish, place); }
  void removeAllAladin() { events_.removeAllAladin(); }
  void addLightEffect(const FishObject& fish, const std::vector<engine::Vec2>& places) {
    events_.addLightEffect(fish, places);
  }
  void addRobberMoneyEffect(int seat, engine::Vec2 place) { events_.addRobberMoneyEffect(seat, place); }
  void addNbombEffect(engine::Vec2 place) { events_.addNbombEffect(place); }

  // Fish that attack.
  void frameEventListner(const engine::FrameShown& shown) { skills_.frameEventListner(shown); }
  void fishAttackOnePlayer(FishObject& fish, unsigned seat, int skillId) {
    skills_.fishAttackOnePlayer(fish, seat, skillId);
  }
  void fishAttackAllPlayer(FishObject& fish, int skillId) { skills_.fishAttackAllPlayer(fish, skillId); }
  void fishAttackOneFish(FishObject& fish, std::uint32_t target, int skillId) {
    skills_.fishAttackOneFish(fish, target, skillId);
  }
  void fishAttackAllFish(FishObject& fish, int skillId) { skills_.fishAttackAllFish(fish, skillId); }
  void removeLightBuffNodeByFishId(std::uint32_t fish, int seat) {
    skills_.removeLightBuffNodeByFishId(fish, seat);
  }
  void restoreSkillEffect(std::uint32_t fish, int skillId, std::uint32_t target, std::uint16_t frame,
                          engine::Vec2 from) {
    skills_.restoreSkillEffect(fish, skillId, target, frame, from);
  }

  // Skills and tips.
  void addFrozen(float seconds) { tips_.addFrozen(seconds); }
  void addNavigationMove(int seat) { tips_.addNavigationMove(seat); }
  void removeNavigation() { tips_.removeNavigation(); }
  void fishBaitMove(int seat) { tips_.fishBaitMove(seat); }
  void removefishBait() { tips_.removefishBait(); }
  void addSkillTips(int type, int seat = -1) { tips_.addSkillTips(type, seat); }
  void removeSkillTips(int type) { tips_.removeSkillTips(type); }
  void addBuffTips(int type, int seat) { tips_.addBuffTips(type, seat); }
  void addNewSkillTips(const std::string& name, engine::Vec2 place, float seconds) {
    tips_.addNewSkillTips(name, place, seconds);
  }
  void addNewGuideTips(const std::string& name, engine::Vec2 place, float seconds) {
    tips_.addNewGuideTips(name, place, seconds);
  }
  void removeNewGuideTips(const std::string& name) { tips_.removeNewGuideTips(name); }

  // Items.
  void addProp(engine::Vec2 place, const stFishDeadInfo& info) { items_.addProp(place, info); }
  void addProp(int seat, engine::Vec2 place, int itemId, int amount) {
    items_.addProp(seat, place, itemId, amount);
  }
  void addOpenCardEff(int seat, engine::Vec2 place, bool fly) { items_.addOpenCardEff(seat, place, fly); }
  void removeOpenCardEff(int seat) { items_.removeOpenCardEff(seat); }

 protected:
  void onEnter() override;

 private:
  std::shared_ptr<engine::Node> coinBatch_, skillBatch_, skillTips_, aladins_, clownRewards_;
  GoldNumbers gold_{*this};
  CatchNotices notices_{*this};
  BonusReveals reveals_{*this};
  ClownRewards clown_{*this};
  WorldEvents events_{*this};
  FishSkills skills_{*this};
  SkillTips tips_{*this};
  ItemFlights items_{*this};
};
