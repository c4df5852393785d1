/*
 * Keeps the health of a cannon and shows it as a bar, a text, a mark for low health and one for
 * death. Damage and healing first show a number, then change the value, then refresh the display;
 * changing the value alone redraws nothing. Reaching 0 doesn't make the cannon dead: that state
 * comes only through judgeIsDead.
 */
#include "fishing/world/cannon/cannon_health.h"

#include <algorithm>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "fishing/world/cannon/cannon_effects.h"
#include "fishing/world/cannon/cannon_numbers.h"
#include "fishing/world/cannon/pao_tai.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

void CannonHealth::build() {
  constexpr int kAboveGun = 10;
  constexpr float kFontSize = 14;
  constexpr engine::Color kEdge{110, 10, 10};
  ResourceMgr& resources = ResourceMgr::getInstance();
  background_ = engine::make<engine::Sprite>(resources.getTexSprName("dn_hpbg.png"));
  bar_ = engine::make<engine::LoadingBar>(resources.getTexSprName("dn_hp.png"));
  label_ = engine::make<engine::Text>("", kFontSize);
  label_->setBold(kEdge);
  for (const std::shared_ptr<engine::Node>& part :
       {std::static_pointer_cast<engine::Node>(background_), std::static_pointer_cast<engine::Node>(bar_),
        std::static_pointer_cast<engine::Node>(label_)}) {
    // A part whose picture is missing stays null, and the later methods pass over it.
    if (!part) continue;
    part->setAnchor(0.5f, 0.5f);
    part->setRotation(cannon_effects::upright(cannon_));
    cannon_.add(part, kAboveGun);
  }
  placeParts();
  updateBloodUIShow();
}

void CannonHealth::placeParts() {
  const engine::Vec2 place{cannon_.size().width / 2, 8};
  if (background_) background_->setPosition(place);
  if (bar_) bar_->setPosition(place);
  if (label_) label_->setPosition(place);
}

void CannonHealth::setUIPaoTaiForDragonNest(bool show) {
  if (background_) background_->setVisible(show);
  if (bar_) bar_->setVisible(show);
  if (label_) label_->setVisible(show);
  // The low mark doesn't follow `show`; it is judged again by the cannon's mode and health.
  markLow();
}

// Stores the values as given, without limits. The display follows with the next updateBloodUIShow.
void CannonHealth::initUserBlood(float maximum, float current) {
  maximum_ = maximum;
  current_ = current;
}

void CannonHealth::updateBloodValue(float change) {
  // Kept between 0 and the maximum: with 40 of 100, a change of -60 gives 0 and one of 80 gives
  // 100. While the cannon is dead, changes are dropped.
  if (!isDead_) current_ = std::max(0.0f, std::min(current_ + change, maximum_));
}

void CannonHealth::updateBloodUIShow() {
  // Before a maximum is known the bar is empty, which also avoids dividing by zero.
  if (bar_) bar_->setPercentage(maximum_ > 0 ? current_ / maximum_ * 100 : 0);
  if (label_) label_->setText(formatText("%.0f/%.0f", current_, maximum_));
  markLow();
}

void CannonHealth::markLow() {
  constexpr float kLow = 1.0f / 3;
  constexpr engine::Vec2 kBesideBarrel{-56, 50};  // numbers rise above it
  constexpr int kBelowNumbers = 9;
  // Exactly a third still counts as low, 0 doesn't: of 300, 100 shows the mark, 101 and 0 don't.
  const bool isLow = cannon_.isDragonNest() && 0 < current_ && current_ <= maximum_ * kLow;
  if (const auto mark = lowMark_.lock(); mark && !isLow) mark->removeSelf();
  // A mark that is already there stays, so its pulsing isn't started anew by each change.
  if (!isLow || !lowMark_.expired()) return;
  const auto mark = engine::make<engine::Sprite>("dn_low.png");
  if (!mark) return;
  mark->setPosition(engine::Vec2{cannon_.size().width / 2, 0} + kBesideBarrel);
  mark->setRotation(cannon_effects::upright(cannon_));
  mark->run(act::forever(act::sequence({act::scaleTo(0.25, 1.2f), act::scaleTo(0.35, 0.9f)})));
  cannon_.add(mark, kBelowNumbers);
  lowMark_ = mark;
}

void CannonHealth::playbleed(int points) {
  cannon_numbers::show(cannon_, cannon_numbers::kBleed, points);
  updateBloodValue(-static_cast<float>(points));
  updateBloodUIShow();
}

// On a dead cannon the number and the light still appear, though the health stays as it is.
void CannonHealth::playTreatBuff(int points) {
  cannon_numbers::show(cannon_, cannon_numbers::kHeal, points);
  updateBloodValue(static_cast<float>(points));
  updateBloodUIShow();
  playHeal();
}

void CannonHealth::playHeal() {
  const float middle = cannon_.size().width / 2;
  // Handed on as a callback, so it holds the cannon itself and a copy of `middle` instead of
  // references to locals.
  const auto sparkle = [&cannon = cannon_, middle] {
    if (const auto light = effects::playParticles(cannon, {middle, 80}, "Partical/player_heal_p.plist"))
      light->setZ(11);
  };
  const auto frames = engine::makeAnimation("player_heal_%d.png", 0, 7, 0.05);
  if (!frames->steps.empty()) effects::playFrames(cannon_, {middle, 36}, frames, sparkle)->setZ(10);
}

void CannonHealth::playReviveOrHealFull() {
  revivePicture();
  current_ = maximum_;
  updateBloodUIShow();
}

// Death sets the health to 0 before the refresh, which takes the low mark away too. With false the
// health stays as it is, so a revived cannon needs its value from elsewhere.
void CannonHealth::judgeIsDead(bool dead) {
  isDead_ = dead;
  if (dead) current_ = 0;
  updateBloodUIShow();
  dead ? die() : removeDeadMark();
}

void CannonHealth::die() {
  // While the mark stands, a repeated report of death brings no second sound or stamp.
  if (!deadMark_.expired()) return;
  MusicMgr::getInstance().playSoundEffet("den_player_dead.ogg");
  cannon_.buffs.clearBuffState();
  cannon_.buffs.removeBuffEffect();
  deadMark_ = cannon_effects::stamp(cannon_, "dn_dead.png");
}

void CannonHealth::revivePicture() {
  // From here on updateBloodValue accepts changes again.
  isDead_ = false;
  removeDeadMark();
}

void CannonHealth::removeDeadMark() {
  if (const auto mark = deadMark_.lock()) mark->removeSelf();
  deadMark_.reset();
}
