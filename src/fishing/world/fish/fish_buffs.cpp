/*
 * Keeps the state of a shield and a blood aura apart from their pictures. The flags and hits_ say
 * what the fish carries; the sprites belong to the effect layer and are held weakly, so each use
 * goes through shown first. The add methods set the flag and draw what is missing, the remove
 * methods clear flag and picture together. As the fish moves, follow puts the pictures back in
 * place and draws again those that the layer has dropped.
 */
#include "fishing/world/fish/fish_buffs.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "engine/widgets.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr int kAboveSkills = 11;
constexpr const char* kBloodTimer = "BLOOD_SUCK";

// Added to the effect layer; null without one, or without a picture.
std::shared_ptr<engine::Sprite> addPicture(const std::string& name, Vec2 place, int z = 0) {
  EffectLayer* const layer = FishMgr::getInstance().effectLayer();
  auto sprite = engine::make<engine::Sprite>(ResourceMgr::getInstance().getTexSprName(name));
  if (!layer || !sprite) return nullptr;
  sprite->setPosition(place);
  layer->skillBatch().add(sprite, z);
  return sprite;
}

// Null when it has been taken away.
std::shared_ptr<engine::Sprite> shown(const std::weak_ptr<engine::Sprite>& sprite) {
  // A node that something else still holds can outlive its removal from the layer, so being alive
  // isn't enough: it must have a parent too.
  auto node = sprite.lock();
  return node && node->parent() ? node : nullptr;
}

// At the top of the shield, or at the edge of the screen when that lies beyond.
void placeHits(const engine::Sprite& shield) {
  constexpr float kInside = 26, kBelowEdge = 14;
  const float height = shield.size().height;
  // Counted in the shield's own units from its lower edge, hence the division by the scale. A
  // shield of height 200 and scale 2, its middle 40 below the top of the screen, gives 100 + 26 /
  // 2 = 113, which is less than 174 and is taken.
  const float edge =
      height / 2 + (engine::kDesign.height - kBelowEdge - shield.position().y) / shield.scaleY();
  // The lower bound comes last and wins: a shield far above the screen keeps its number 26 inside
  // its lower edge.
  const float place = std::max(kInside, std::min(edge, height - kInside));
  for (const auto& part : shield.children()) part->setPosition(part->position().x, place);
}

void remove(std::weak_ptr<engine::Sprite>& sprite) {
  if (const auto node = sprite.lock()) node->removeSelf();
  sprite.reset();
}

}  // namespace

// The seconds matter to the aura alone; a shield has no clock and stays until it is removed or its
// hits run out.
void FishBuffs::addSkillBuff(int type, int seconds) {
  addGetBuffTips(type);
  if (type == kBlood && fish_.row().if_buffer == 1) addBloodSuckBuff(seconds);
  if (type == kShield) addProtectBuff();
}

void FishBuffs::removeSkillBuff(int type) {
  if (type == kBlood) removeBloodSuckBuff();
  if (type == kShield) removeProtectBuff();
}

// Also the end of a fish: buffs is the first member declared in Fish and so the last destroyed,
// when species_ has already gone. Nothing called from here may read the row.
void FishBuffs::removeAllBuff() {
  removeProtectBuff();
  if (bloodOn_) removeBloodSuckBuff();
}

// A 0 in the row stands for no scaling. It must not get through, as showShield and placeHits
// divide by the scale.
float FishBuffs::shieldScale() const {
  const float scale = fish_.row().shield_scal;
  return scale == 0 ? 1 : scale;
}

Vec2 FishBuffs::getShieldPos() const {
  return fish_.position() + fish_.row().shield_position;
}

float FishBuffs::getShieldRadiu() const {
  constexpr float kGlow = 50;  // around the shield in its picture
  const auto shield = shown(shield_);
  if (!shield) return 0;
  // A picture of 250 by 250 at scale 1.2 gives 1.2 * (250 - 50) * 0.5 = 120.
  return shieldScale() * (std::max(shield->size().width, shield->size().height) - kGlow) * 0.5f;
}

void FishBuffs::showShield() {
  const auto shield = addPicture("fish_shield_0.png", getShieldPos());
  shield_ = shield;
  // Without a layer or a picture the flag falls again, though addProtectBuff has just set it, so
  // follow doesn't try anew at each move.
  shieldOn_ = shield != nullptr;
  if (!shield) return;
  shield->setScale(shieldScale());
  shield->run(act::forever(act::animate(engine::makeAnimation("fish_shield_%d.png", 0, 14, 0.05))));

  const auto add = [&](const std::shared_ptr<engine::Node>& part, Vec2 anchor, float x) {
    part->setAnchor(anchor);
    part->setPosition(shield->size().width / 2 + x, 0);
    // Undoes the scale of the shield, so that number and icon keep their own size on big and small
    // fish.
    part->setScale(1 / shieldScale());
    shield->add(part);
  };
  if (const auto hits = engine::make<engine::NumberLabel>(
          "", ResourceMgr::getInstance().getTexSprName("num_compete_reward.png"), engine::Size{14, 19},
          '0')) {
    hits->setName("PROTECTNUM");
    add(hits, {0, 0.5f}, -4);  // beside the icon
  }
  if (const auto icon =
          engine::make<engine::Sprite>(ResourceMgr::getInstance().getTexSprName("fish_shield_icon.png"))) {
    icon->setName("icon");
    add(icon, {1, 0.5f}, -6);
  }
  placeHits(*shield);
  showHits(*shield);
}

// Nobody knows how many a shield takes that another fish has put around this one.
void FishBuffs::showHits(engine::Node& shield) const {
  const bool isKnown = hits_ > 0;
  if (auto* const hits = shield.child<engine::NumberLabel>("PROTECTNUM"))
    hits->setText(isKnown ? std::to_string(hits_) : "");
  engine::setVisible(&shield, "icon", isKnown);
}

void FishBuffs::addProtectBuff() {
  shieldOn_ = true;
  if (!shown(shield_)) showShield();
}

void FishBuffs::removeProtectBuff() {
  shieldOn_ = false;
  hits_ = 0;
  remove(shield_);
}

void FishBuffs::updateProtctNum(int delta) {
  constexpr std::int64_t kMost = std::numeric_limits<int>::max();
  // The delta is a change, not the new count. Added in 64 bits and then clamped: 3 hits and -5
  // give 0, which takes the shield away, and a huge sum stops at the largest int.
  hits_ = static_cast<int>(std::clamp<std::int64_t>(std::int64_t{hits_} + delta, 0, kMost));
  if (hits_ <= 0) return removeProtectBuff();
  addProtectBuff();
  if (const auto shield = shown(shield_)) showHits(*shield);
}

void FishBuffs::playProtectBreakEffct() {
  EffectLayer* const layer = FishMgr::getInstance().effectLayer();
  if (!layer) return;
  effects::playFrames(layer->skillBatch(), fish_.position(),
                      engine::makeAnimation("fish_shield_destroy_%d.png", 0, 7, 0.0625))
      ->setScale(shieldScale());
}

Vec2 FishBuffs::bloodPlace() const {
  return fish_.position() + Vec2{0, fish_.row().buff_offset};
}

void FishBuffs::showBlood() {
  const auto blood = addPicture("fish_saman_power.png", bloodPlace(), kAboveSkills);
  blood_ = blood;
  bloodOn_ = blood != nullptr;
  if (blood) blood->run(act::forever(act::sequence({act::scaleTo(0.5, 0.8f), act::scaleTo(0.5, 1)})));
}

void FishBuffs::addBloodSuckBuff(int seconds) {
  constexpr int kUsualSeconds = 10;
  if (seconds < 1) {
    stSkillBuffInfo buff;
    const bool isKnown = FishData::getInstance().getSkillBuffInfo(kBlood, buff) && buff.buff_time >= 0;
    // Seconds below 1 take the time of the table; if that has no row or a negative time, 10
    // seconds.
    seconds = isKnown ? buff.buff_time : kUsualSeconds;
  }
  bloodOn_ = true;
  if (!shown(blood_)) showBlood();
  engine::once(fish_, kBloodTimer, seconds, [this] { removeBloodSuckBuff(); });
}

void FishBuffs::removeBloodSuckBuff() {
  bloodOn_ = false;
  // Otherwise the timer of an aura that was removed early could end a later one too soon.
  engine::cancel(fish_, kBloodTimer);
  remove(blood_);
}

void FishBuffs::playCleanBuff() {
  if (EffectLayer* const layer = FishMgr::getInstance().effectLayer())
    if (const auto drops = effects::playParticles(*layer, fish_.position(), "Partical/player_clean_p.plist"))
      drops->setZ(10);
  removeBloodSuckBuff();
}

void FishBuffs::addGetBuffTips(int type) {
  if (type != kBlood || fish_.row().if_buffer != 1) return;
  // The fade ends at 1 + 0.2 seconds, just as the rise of 1.2 does, and then the word removes
  // itself.
  if (const auto word = addPicture("word_buff_doubleAD.png", fish_.position(), kAboveSkills))
    word->run(act::together(
        {act::moveBy(1.2, {0, 40}), act::sequence({act::wait(1), act::fadeOut(0.2), act::removeSelf()})}));
}

void FishBuffs::follow() {
  if (shieldOn_) {
    if (!shown(shield_)) showShield();
    if (const auto shield = shown(shield_)) {
      shield->setPosition(getShieldPos());
      // Needed at each move, since the distance to the edge of the screen changes with the place.
      placeHits(*shield);
    }
  }
  if (bloodOn_) {
    if (!shown(blood_)) showBlood();
    if (const auto blood = shown(blood_)) blood->setPosition(bloodPlace());
  }
}
