/*
 * Puts the shows for bosses, the tide, magic arrivals and blows on the effect layer. The calls
 * keep nothing in the class; banners, waves and lights get their end when they are built and then
 * run by themselves. Only the markers of magic fish span two calls: aladinMove names one after its
 * fish, and aladinAnimation finds it by that name and turns it into smoke. Seats that cannot be
 * found show nothing.
 */
#include "fishing/world/effects/world_events.h"

#include <string>

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "fishing/world/effects/beam.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/seat_place.h"
#include "fishing/world/skill_ids.h"
#include "ui/kit/effects.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr Vec2 kMiddle{568, 320};

void playSound(const char* file) {
  MusicMgr::getInstance().playSoundEffet(file);
}

// The dark that a banner lies on.
std::shared_ptr<engine::Node> addDark(EffectLayer& layer, int opacity, double seconds) {
  constexpr int kOnTop = 1000;
  auto dark = engine::make<engine::ColorLayer>(engine::Color{0, 0, 0}, opacity);
  // A banner is hung on this node, so it goes at the latest when the dark does.
  dark->run(act::sequence({act::wait(seconds), act::removeSelf()}));
  layer.add(dark, kOnTop);
  return dark;
}

// What a boss gives.
const char* wordOf(int fishId) {
  // An id without a case gets the diamond picture, so a boss that gives something else needs a
  // case here.
  switch (fishId) {
    case kLuckyPuffer:
      return "word_give_caijin.png";
    case kJadeTurtle:
      return UserData::getInstance().selectPicture == 1 ? "word_give_fee_ios.png" : "word_give_fee.png";
    case kGoldenShark:
    case kPiranhaBoss:
      return "word_give_gold.png";
    case kMapWhale:
      return "word_give_map.png";
    default:
      return "word_give_diamond.png";
  }
}

std::shared_ptr<engine::Animation> lightning(const char* frames, double delay, int rounds) {
  auto animation = engine::makeAnimation(frames, 0, 2, delay);
  // The strip of frames is short; the rounds set how long the flicker lasts.
  animation->rounds = rounds;
  return animation;
}

// The only link between a fish and its marker, so both calls have to build the name here.
std::string markerName(std::uint32_t fish) {
  return "aldin_sprite_" + std::to_string(fish);
}

}  // namespace

// Bosses.

void WorldEvents::addBosscoming(int fishId) {
  constexpr double kSeconds = 3;
  stFishSingleInfo fish;
  FishData::getInstance().parseFishSingleInfo(fish, fishId);
  const auto dark = addDark(layer_, 0, kSeconds);
  // Darkens from 0 to 160 in 0.2 seconds, beside the wait that removes it after 3.
  dark->run(act::fadeTo(0.2, 160));
  playSound("boss_come.ogg");
  const bool hasTips = fishId != kTreasureCrab;
  const auto banner =
      effects::showLayout(*dark, kMiddle, hasTips ? "BossEffect.csb" : "BossEffect_315.csb", kSeconds);
  if (auto* const image = engine::find<engine::Image>(banner.get(), "boss_img"))
    image->setFollowsPicture(true);
  widgets::setPicture(banner.get(), "boss_img", fish.FISH_RES + "_00.png");
  // The crab's layout is filled no further: the multiple and the gift are set for the other bosses
  // only.
  if (!hasTips) return;
  widgets::setNumber(banner.get(), "boss_coming_tips/mulit_atlas", fish.LIFE_GOLD_VALUE);
  widgets::setPicture(banner.get(), "boss_coming_tips/give_img", wordOf(fishId));
}

void WorldEvents::addClownBosscoming(bool joins) {
  constexpr double kSeconds = 2.5;
  // Dark from the first moment, unlike the banner above. `joins` changes one picture and nothing
  // else.
  const auto dark = addDark(layer_, 160, kSeconds);
  const auto banner = effects::showLayout(*dark, kMiddle, "ClownBossComing.csb", kSeconds);
  widgets::setPicture(banner.get(), "Sprite_3", joins ? "clown_coming_3.png" : "clown_coming_3_1.png");
  playSound("boss_come.ogg");
}

void WorldEvents::addBosscomingRedEffect() {
  constexpr float kScale = 1.95f;
  const auto light = effects::addPicture(layer_, kMiddle, "boss_coming_light.png");
  light->setScale(kScale);
  // Each pulse takes 1.4 seconds and ends at the scale it began with, so two join without a jump.
  // With the fade the light lasts 3.1 seconds.
  const auto pulse = act::sequence({act::together({act::scaleTo(0.7, 2.2f), act::fadeTo(0.7, 148)}),
                                    act::together({act::scaleTo(0.7, kScale), act::fadeTo(0.7, 255)})});
  light->run(act::sequence({act::repeat(pulse, 2), act::fadeOut(0.3), act::removeSelf()}));
}

void WorldEvents::addPiranhaBossAppear(Vec2 place) {
  effects::playFrames(layer_, place, engine::makeAnimation("fish304_%d.png", 0, 7, 0.125));
}

void WorldEvents::addBossCall(Vec2 place) {
  effects::playFrames(layer_, place, engine::makeAnimation("boss_naga_call_%d.png", 0, 7, 0.125));
}

void WorldEvents::runTideEffet() {
  // The bait has no end of its own, so the tide has to clear it.
  layer_.tips.removefishBait();
  const auto wave = effects::addPicture(layer_, {engine::kDesign.width, kMiddle.y}, "tide_effect.png");
  wave->setName("tideeffetnode");
  // Anchored at its left edge, the wave starts just outside the right side of the screen and moves
  // until that edge is at -150.
  wave->setAnchor(0, 0.5f);
  wave->run(act::sequence({act::moveTo(2, {-150, kMiddle.y}), act::fadeOut(0.2), act::removeSelf()}));
  const auto word = effects::addPicture(layer_, kMiddle, "tide_coming_word.png");
  word->setName("tideeffetword");
  // Waits as long as the wave moves, so both fade together and are gone after 2.2 seconds.
  word->run(act::sequence({act::wait(2), act::fadeOut(0.2), act::removeSelf()}));
  playSound("tide_come.ogg");
}

// Fish that come by magic: a marker flies to where one will come out.

void WorldEvents::aladinMove(std::uint32_t fish, int seat, Vec2 target) {
  const auto caller = seatPlace(seat);
  if (!caller) return;
  const auto marker =
      effects::addPicture(layer_.aladins(), skillPlace(*caller, E_SKILL_ALADIN), "skill6_ani.png");
  marker->setName(markerName(fish));
  marker->setScale(0);
  // Grows to 0.8 within 0.2 seconds but needs 1.5 to arrive.
  marker->run(act::together({act::moveTo(1.5, target), act::scaleTo(0.2, 0.8f)}));
  // Two full turns per flight, and no end: the marker spins at its target until aladinAnimation or
  // removeAllAladin takes it away.
  marker->run(act::forever(act::rotateBy(1.5, 720)));
}

void WorldEvents::aladinAnimation(std::uint32_t fish, Vec2 place) {
  engine::Node* const marker = layer_.aladins().child(markerName(fish));
  // No marker, no smoke: the caller's seat was not found, or the markers have been cleared since.
  if (!marker) return;
  // The marker stays for the first 0.1 seconds of the smoke, so the place is not bare in between.
  marker->run(act::sequence({act::wait(0.1), act::removeSelf()}));
  const auto frames = engine::makeAnimation("aladin_ani_%02d.png", 0, 8, 0.05);
  frames->rounds = 3;  // longer than it is seen
  const auto smoke = effects::playFrames(layer_, place, frames);
  smoke->setScale(3);
  smoke->run(act::sequence({act::fadeOut(1), act::removeSelf()}));
}

void WorldEvents::removeAllAladin() {
  // A fish whose marker goes here arrives without smoke, as aladinAnimation then finds nothing.
  layer_.aladins().removeChildren();
}

// Blows.

void WorldEvents::addLightEffect(const FishObject& fish, const std::vector<Vec2>& places) {
  if (fish.isDead() || places.empty()) return;
  playSound("lightning.ogg");
  // Made once and shared by all the beams, which run from the fish to each place. The sound, too,
  // plays once however many there are.
  const auto frames = lightning("lightning_%02d.png", 0.05, 8);
  for (const Vec2 place : places) playBeam(layer_, fish.position(), place, frames);
}

void WorldEvents::addRobberMoneyEffect(int seat, Vec2 place) {
  // The beam starts at the robbed player's seat and ends at `place`.
  if (const auto robbed = seatPlace(seat))
    playBeam(layer_, robbed->position, place, lightning("lightning_red_%02d.png", 1.0 / 15, 10));
}

void WorldEvents::addNbombEffect(Vec2 place) {
  effects::playFrames(layer_, place, engine::makeAnimation("nbomb_effect_%02d.png", 0, 32, 0.025))
      ->setScale(8);
  playSound("nbomb.ogg");
}
