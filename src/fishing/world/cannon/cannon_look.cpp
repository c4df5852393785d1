/*
 * Turns a level and a skin into table rows, and these into the pictures of the base, the barrel,
 * the price and the idle effects. An update stores the new level or skin, lets readRows() fetch
 * the rows and then redraws either everything or the number alone. build() has to succeed first,
 * because the updates use the barrel and the number without checking them. The cannon node is
 * itself the base sprite, so a new base picture may change its size, and the parts are placed
 * again after it.
 */
#include "fishing/world/cannon/cannon_look.h"

#include <array>
#include <utility>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/animation.h"
#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// Shared by the number, its background and the flash of a level change, which keeps the three on
// one spot.
constexpr float kMultipleHeight = 15;

std::string resolved(const std::string& picture) {
  return ResourceMgr::getInstance().getTexSprName(picture);
}

// The basic skin gets better looks with its level.
std::array<int, 4> looksOf(const stCannonEquip& skin, int skinId, int level) {
  constexpr int kBasicSkin = 1, kLastPlainLevel = 13;
  // The four looks are in the order that readRows() counts them. Level 13 of the basic skin still
  // uses those of its row, level 14 the fixed ones.
  return skinId == kBasicSkin && level > kLastPlainLevel ? std::array{2, 13, 23, 24} : skin.canno_show;
}

// Pictures that repeat for ever under a name; without any there is nothing.
void repeat(engine::Node& parent, const char* name, Vec2 place, const std::string& frames, int count) {
  // The old sprite goes before the count is looked at, so a count of 0 serves to switch an effect
  // off.
  if (engine::Node* const before = parent.child(name)) before->removeSelf();
  if (count <= 0) return;
  const auto animation = engine::makeAnimation(frames, 0, count - 1, 0.1);
  if (animation->steps.empty()) return;
  const auto sprite = engine::make<engine::Sprite>(animation->steps.front().frame);
  sprite->setName(name);
  sprite->setPosition(place);
  sprite->run(act::forever(act::animate(animation)));
  parent.add(sprite);
}

}  // namespace

bool CannonLook::build(int level, int skinId) {
  level_ = level;
  skinId_ = skinId;
  readRows();
  barrel_ = engine::make<engine::Sprite>(barrelPicture());
  multipleBack_ = engine::make<engine::Sprite>(resolved("mulitbg.png"));
  multiple_ = engine::make<engine::NumberLabel>(std::to_string(getMuliteByLevel()),
                                                resolved("num_pao_level.png"), engine::Size{15, 20}, '0');
  if (!barrel_ || !multipleBack_ || !multiple_) return false;
  multiple_->setAnchor(0.5f, 0.5f);
  multiple_->setRotation(cannon_effects::upright(cannon_));
  cannon_.add(barrel_, 1);
  cannon_.add(multipleBack_, 1);
  cannon_.add(multiple_, 5);
  // All three parts must exist by now, since showPictures() ends by placing them.
  showPictures();
  return cannon_.frame() != nullptr;
}

void CannonLook::readRows() {
  const FishData& tables = FishData::getInstance();
  // Comes before the rows are read, because it may put another skin into skinId_.
  replaceUnknownSkin();
  levelRow_ = tables.getCannonMuliInfo(level_);
  skinRow_ = tables.getCannonEquipInfo(skinId_);
  // 0 is the plain look, 1 rage, 2 the dragon nest and 3 rage in the dragon nest (2 + 1).
  const std::size_t look = (cannon_.isDragonNest() ? 2u : 0u) + (cannon_.modes.isRaging() ? 1u : 0u);
  row_ = tables.getCannonInfo(looksOf(skinRow_, skinId_, level_)[look]);
}

bool CannonLook::replaceUnknownSkin() {
  const Room* const room = FishMgr::getInstance().room();
  // The dragon nest has a barrel picture of its own and the torpedo launcher hides the barrel, so
  // the skin's picture doesn't matter in either.
  if (!room || cannon_.modes.isTorpedo() || cannon_.isDragonNest()) return false;
  const FishData& tables = FishData::getInstance();
  const int look = looksOf(tables.getCannonEquipInfo(skinId_), skinId_, level_).front();
  const std::string picture = resolved(formatText("cannon_%d.png", tables.getCannonInfo(look).GUN_RES));
  // A resolved name with this ending is taken to mean that there is no picture for the skin.
  if (!picture.ends_with("default.png")) return false;
  stVipItem vip;
  if (!room->getAlternateVipInfo(room->getVipLevelByUserSeat(cannon_.getUserSeat()), vip)) return false;
  skinId_ = vip.cannon_id;
  return true;
}

void CannonLook::updateCannonDisplay(int level, int skinId) {
  constexpr int kChangesWithLevel = 1;
  // Both exchanges are statements of their own: joined by ||, a new level would keep the new skin
  // from being stored.
  const bool isOtherLevel = std::exchange(level_, level) != level;
  const bool isOtherSkin = std::exchange(skinId_, skinId) != skinId;
  if (!isOtherLevel && !isOtherSkin) return;
  updatePaoLevel();
  // updatePaoLevel() has already read the rows for the new level and skin, so only the pictures
  // are left to do.
  if (isOtherSkin || skinId == kChangesWithLevel) showPictures();
}

void CannonLook::updateCannonType(int skinId) {
  if (std::exchange(skinId_, skinId) != skinId) updatePaoDisplay();
}

void CannonLook::changeGunLevel(int level) {
  level_ = level;
  updatePaoLevel();
  showQuickLevelUp();
  showChangeMuliEffect();
}

void CannonLook::updatePaoDisplay() {
  readRows();
  showPictures();
}

void CannonLook::updatePaoLevel() {
  // The price comes from levelRow_, which belongs to the old level until the rows are read.
  readRows();
  multiple_->setText(std::to_string(getMuliteByLevel()));
  cannon_.buttons.showMultiple(getMuliteByLevel());
}

std::string CannonLook::barrelPicture() const {
  if (!cannon_.isDragonNest()) return resolved(formatText("cannon_%d.png", row_.GUN_RES));
  return resolved(cannon_.buffs.isStone() ? "cannon_12_stone.png" : "cannon_12.png");
}

void CannonLook::showPictures() {
  showBase();
  barrel_->setPicture(barrelPicture());
  barrel_->setScale(static_cast<float>(row_.GUN_RES_SCALE));
  showIdleEffects();
  // Last, because the parts are placed by the sizes of the base and the barrel, which the steps
  // above may have changed.
  cannon_.placeParts();
}

// The torpedo launcher stands in place of the base, which keeps its size: all parts are placed by it.
void CannonLook::showBase() {
  std::string picture = formatText("cannonbase_%d.png", row_.BASE_RES);
  if (cannon_.isDragonNest())
    picture = cannon_.buffs.isStone() ? "cannonbase_2_stone.png" : "cannonbase_2.png";
  cannon_.setPicture(resolved(picture));
  // The picture is set first even under the launcher, so that the size is that of the base when
  // the frame goes.
  if (cannon_.modes.isTorpedo()) cannon_.setFrame(nullptr);
}

void CannonLook::showIdleEffects() {
  // In torpedo mode both counts become 0, which makes repeat() remove the running effects and add
  // none.
  const bool isShown = !cannon_.modes.isTorpedo();
  const engine::Size base = cannon_.size(), gun = barrel_->size();
  // The doubled percent sign leaves a pattern for the animation: with a 3 in the row, the name
  // becomes babette_effects_3_%02d.png, and the frame numbers from 0 are filled in later.
  repeat(cannon_, "base_effect", {base.width / 2, base.height / 2},
         formatText("babette_effects_%d_%%02d.png", row_.BABETTE_EFFECTS),
         isShown ? row_.BABETTE_EFFECTS_NUM : 0);
  repeat(*barrel_, "cannon_effect", {gun.width / 2, gun.height / 2},
         formatText("gun_effects_%d_%%02d.png", row_.GUN_EFFECTS), isShown ? row_.GUN_EFFECTS_NUM : 0);
}

Vec2 CannonLook::barrelPlace() const {
  return {cannon_.size().width / 2, cannon_.size().height / 2 + static_cast<float>(row_.cannon_offsetY)};
}

void CannonLook::placeParts() {
  const float middle = cannon_.size().width / 2;
  barrel_->setPosition(barrelPlace());
  multipleBack_->setPosition(middle, kMultipleHeight);
  multiple_->setPosition(middle, kMultipleHeight);
}

void CannonLook::setMulitVisibleForNormal(bool visible) {
  multipleBack_->setVisible(visible);
  multiple_->setVisible(visible);
}

void CannonLook::showQuickLevelUp() {
  const Vec2 low{cannon_.size().width / 2, cannon_.size().height / 2 + 28}, high = low + Vec2{0, 60};
  // The words stay for 0.2 + 0.5 + 1.5 + 0.5 = 2.7 seconds; another level within that time
  // replaces them instead of laying new ones on top.
  if (const auto before = levelUp_.lock()) before->removeSelf();
  const auto words = engine::make<engine::Sprite>(resolved("comp_cannon_levelup.png"));
  if (!words) return;
  words->setPosition(low);
  words->setRotation(cannon_effects::upright(cannon_));
  words->setScale(0.1f);
  words->setOpacity(0);
  words->run(act::sequence(
      {act::fadeIn(0.2), act::together({act::elasticOut(act::scaleTo(0.5, 1)), act::moveTo(0.5, high)}),
       act::wait(1.5), act::together({act::fadeOut(0.2), act::moveTo(0.5, low)}), act::removeSelf()}));
  cannon_.add(words, 10);
  levelUp_ = words;
}

void CannonLook::showChangeMuliEffect() {
  // A dragon fight shows no levels, so a change there has neither flash nor sound.
  if (cannon_.isDragonNest()) return;
  const auto frames = engine::makeAnimation("cannon_change_%02d.png", 0, 2, 0.1);
  effects::playFrames(cannon_, {cannon_.size().width / 2, kMultipleHeight}, frames)->setZ(10);
  MusicMgr::getInstance().playSoundEffet("cannon_shift.ogg");
}
