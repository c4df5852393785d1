/*
 * Keeps the buffs and debuffs of one cannon and their pictures. addSkillBuff shows a banner and
 * starts the matching effect; the timed ones are given the remove method that ends them, while the
 * shield lasts until its points are used up or it is taken away. Silence reaches further than the
 * cannon: it freezes the special skill in the own player's room and is tied to the fish that cast
 * it. Stone changes the look of the cannon, which is refreshed when it starts and ends.
 */
#include "fishing/world/cannon/cannon_buffs.h"

#include <cstdint>
#include <utility>

#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "fishing/world/cannon/cannon_numbers.h"
#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// Null means that the buff starts without a banner, as with the shield and the poison.
const char* wordsOf(int type) {
  switch (type) {
    case CannonBuffs::kBloodSuck:
      return "word_buff_speedup.png";
    case CannonBuffs::kSilence:
      return "word_buff_lightig.png";
    case CannonBuffs::kStone:
      return "word_buff_stone.png";
    default:
      return nullptr;
  }
}

// A time of 0 means that the table decides: a row with 8 gives 8 seconds, and a missing row or a
// negative time gives 10. Other values are taken as they are.
double secondsOf(int type, int seconds) {
  constexpr int kUnlessKnown = 10;
  if (seconds != 0) return seconds;
  stSkillBuffInfo row;
  const bool isKnown = FishData::getInstance().getSkillBuffInfo(type, row) && row.buff_time >= 0;
  return isKnown ? static_cast<std::int16_t>(row.buff_time) : kUnlessKnown;
}

void freezeSpecialSkill(const PaoTai& cannon, bool frozen) {
  Room* const room = FishMgr::getInstance().room();
  if (room && cannon.isOwn()) room->setDragonNestSpecialSkillBeFrozen(frozen);
}

}  // namespace

// For kShield the second argument is the number of points that the shield can take, not a time.
void CannonBuffs::addSkillBuff(int type, int seconds) {
  if (const char* words = wordsOf(type)) cannon_effects::banner(cannon_, words);
  const float middle = cannon_.size().width / 2;
  switch (type) {
    case kBloodSuck:
      bloodSuck_.start({"player_speedup_%d.png", 5, {middle, 40}, 11}, secondsOf(type, seconds),
                       [this] { removeBloodSuckBuff(); });
      return;
    case kShield:
      return addProtectBuff(seconds);
    case kSilence:
      return addSilentBuff(secondsOf(type, seconds));
    case kShieldEnds:
      return removeProtectBuff();
    case kStone:
      return addLithifyBuff(secondsOf(type, seconds));
    case kPoison:
      poison_.start({"player_med_poison_%d.png", 7, {middle, 60}, 11, 2}, secondsOf(type, seconds),
                    [this] { removePoisonBuff(); });
      return;
    default:
      return;
  }
}

void CannonBuffs::addProtectBuff(int points) {
  // New points replace the old ones: a shield with 300 left that gets 500 has 500. A picture that
  // is still there stays, so two never lie on each other.
  shieldPoints_ = points;
  shieldOn_ = true;
  if (!shield_.expired()) return;
  const Vec2 gun = cannon_.look.barrelPlace();
  // The shield is pushed towards the middle of the screen. A gun at y = 50 gives (50 + 30) * 0.5 =
  // 40, and one in the upper half takes the factor 1.5.
  const float height = (gun.y + 30) * (gun.y > engine::kDesign.height / 2 ? 1.5f : 0.5f);
  shield_ = cannon_effects::repeat(cannon_, {"player_shield_%d.png", 14, {gun.x - 8, height}, 10, 2});
}

void CannonBuffs::removeProtectBuff() {
  shieldOn_ = false;
  shieldPoints_ = 0;
  if (const auto shield = shield_.lock()) shield->removeSelf();
  shield_.reset();
}

void CannonBuffs::addSilentBuff(double seconds) {
  if (silence_.start({"player_silent_%d.png", 7, {cannon_.size().width / 2, 96}, 10}, seconds,
                     [this] { removeSilentBuff(); }))
    freezeSpecialSkill(cannon_, true);
}

void CannonBuffs::removeSilentBuff() {
  silence_.end();
  // Clearing the caster also makes the fish drop its light on this seat. The unfreezing follows
  // without asking whether the silence was still on, so a repeated call does no more than repeat
  // it.
  setSilentCaster(nullptr);
  freezeSpecialSkill(cannon_, false);
}

// Stone shows on the cannon itself.
void CannonBuffs::addLithifyBuff(double seconds) {
  // The buff must be on before the display is refreshed, since stone is part of how the cannon
  // looks.
  stone_.start(seconds, [this] { removeLithifyBuff(); });
  cannon_.look.updatePaoDisplay();
}

void CannonBuffs::removeLithifyBuff() {
  if (stone_.end()) cannon_.look.updatePaoDisplay();
}

void CannonBuffs::clearBuffState() {
  shieldOn_ = false;
  // Has to be read before the loop, because forget wipes the state that tells whether the cannon
  // must be drawn anew.
  const bool wasStone = stone_.isOn();
  for (TimedBuff* buff : {&bloodSuck_, &silence_, &stone_, &poison_}) buff->forget();
  if (wasStone) cannon_.look.updatePaoDisplay();
}

void CannonBuffs::removeBuffEffect() {
  removeProtectBuff();
  removeBloodSuckBuff();
  removeSilentBuff();
  removeLithifyBuff();
  removePoisonBuff();
}

// The link that a fish has let go leads back here: the field is empty by then.
void CannonBuffs::setSilentCaster(const FishPtr& fish) {
  if (fish == silencer_) return;
  if (const FishPtr before = std::exchange(silencer_, fish)) before->removeLightEffect(cannon_.serverSeat());
}

void CannonBuffs::cleanSilentCaster(const FishPtr& fish) {
  if (!fish || fish != silencer_) return;
  // Emptied first, so that removeSilentBuff finds no caster and does not call back into the fish
  // that is letting go. Another fish than the current caster changes nothing.
  silencer_.reset();
  removeSilentBuff();
}

void CannonBuffs::playImmuneEffct(int points) {
  const auto number = cannon_numbers::show(cannon_, cannon_numbers::kImmune, points);
  if (const auto words =
          engine::make<engine::Sprite>(ResourceMgr::getInstance().getTexSprName("word_immune.png"))) {
    words->setAnchor(0, 0.5f);
    // Placed at the right end of the number, so the word follows it however many digits there are.
    words->setPosition(number->size().width, 23);
    number->add(words);
  }
  // A shield of 500 that absorbs 200 three times goes to 300, 100 and -100, and ends with the
  // third hit.
  shieldPoints_ -= points;
  if (shieldPoints_ <= 0) removeProtectBuff();
}

void CannonBuffs::playCleanBuff() {
  removePoisonBuff();
  removeLithifyBuff();
  if (const auto light =
          effects::playParticles(cannon_, {cannon_.size().width / 2, 80}, "Partical/player_clean_p.plist"))
    light->setZ(10);
}

void CannonBuffs::playSkillFirstEffct(std::function<void()> callback) {
  const Vec2 place{cannon_.size().width / 2, 36};
  const auto frames = engine::makeAnimation("player_cast_1_%d.png", 0, 7, 0.05);
  const auto wheel = engine::make<engine::Sprite>("player_cast_0.png");
  // Without the pictures nothing is played, and the callback is not called either.
  if (!wheel || frames->steps.empty()) return;
  wheel->setPosition(place);
  wheel->run(act::forever(act::rotateBy(0.5, 45)));
  cannon_.add(wheel, -5);
  const auto flash = engine::make<engine::Sprite>(frames->steps.front().frame);
  flash->setPosition(place);
  // The flash runs the whole show: 8 frames take 0.4 seconds, then comes the callback, and then
  // the wheel goes, which would otherwise turn for ever. The wheel is held weakly because it may
  // have gone before.
  flash->run(act::sequence({act::animate(frames), callback ? act::call(std::move(callback)) : act::wait(0.1),
                            act::call([wheel = std::weak_ptr(wheel)] {
                              if (const auto node = wheel.lock()) node->removeSelf();
                            }),
                            act::removeSelf()}));
  cannon_.add(flash, 10);
}
