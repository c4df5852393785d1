#include "fishing/rooms/skills/skill_guides.h"

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "engine/settings.h"
#include "engine/timers.h"
#include "fishing/rooms/skills/skill_bar.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

namespace {

constexpr char kTimer[] = "popFirstInSkillTips";

std::string settingOf(int id) {
  return formatText("%d_GUIDE_SKILL_%d", UserData::getInstance().userId, id);
}
int usesLeft(int id) {
  return static_cast<int>(
      UserData::getInstance().getPropNum(FishData::getInstance().getSkillInfo(id).item_need));
}
std::string frameOf(const std::string& tip) {
  return tip + "_frame";
}

}  // namespace

void SkillGuides::loadFirstInSkillTips() {
  for (int id = skills::kFirst; id <= skills::kLast; ++id) {
    seen_[id] = engine::settings::getBool(settingOf(id));
    counts_[id] = usesLeft(id);
  }
}

void SkillGuides::popFirstInSkillTips() {
  constexpr double kAfter = 10;
  const int aim = bar_.button(E_SKILL_AIMING2) ? E_SKILL_AIMING2 : E_SKILL_AIMING;
  if (frame_.room.isDragonNestRoom() || !bar_.button(aim) || seen_[aim]) return;
  engine::once(frame_.view, kTimer, kAfter,
               [this, aim] { popUseSkillTips(true, aim, SkillTips::kUseFishLock); });
}

void SkillGuides::popUseSkillTips(bool show, int id, const std::string& name) {
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  if (FishMgr::isDragonNestState()) return engine::cancel(frame_.view, kTimer);
  if (!effects || !skills::exists(id)) return;
  if (show) return this->show(id, name);
  effects->tips.removeNewGuideTips(name);
  effects->tips.removeNewGuideTips(frameOf(name));
  if (!seen_[id]) return;
  for (int other = skills::kFirst; other <= skills::kLast; ++other)
    if (other == id || (skills::isAiming(id) && skills::isAiming(other)) ||
        (skills::isFreeze(id) && skills::isFreeze(other)))
      engine::settings::setBool(settingOf(other), true);
}

void SkillGuides::show(int id, const std::string& name) {
  constexpr float kSeenBefore = 8, kStays = -1, kOverButtons = 40;
  constexpr int kHighPlace = 2;
  EffectLayer& effects = *FishMgr::getInstance().effectLayer();
  if (effects.child(name) || !bar_.button(id)) return;
  const float seconds = seen_[id] ? kSeenBefore : kStays;
  const engine::Vec2 button = bar_.getSkillPos(id);
  const bool isLow = skills::isAiming(id) || skills::isFreeze(id);
  effects.tips.addNewSkillTips(
      name, isLow ? engine::Vec2{button.x, bar_.home(kHighPlace).y + kOverButtons} : button, seconds);
  if (effects.child(name)) {
    const auto frame = effects::addPicture(effects, button, "tip_trangle_frame.png");
    frame->setName(frameOf(name));
    frame->run(act::forever(act::sequence({act::fadeTo(0.5, 100), act::fadeTo(0.5, 255)})));
    if (seconds > 0) frame->run(act::sequence({act::wait(seconds), act::removeSelf()}));
  }
  seen_[id] = true;
  engine::cancel(frame_.view, kTimer);
}

void SkillGuides::popNumSkillTips(int id) {
  constexpr int kMany = 10;
  if (!seen_[id] || bar_.isActive(id)) return;
  const int count = usesLeft(id), before = counts_[id];
  counts_[id] = count;
  if (count >= kMany && before > 0 && before < count) popUseSkillTips(true, id, SkillTips::kUseFishLock);
}
