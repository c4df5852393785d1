/*
 * Turns the cast frame of a fish's animation into an attack on cannons or other fish. The frame
 * names caster, target and skill; attackAny sorts the target number into seat, group or uid, and
 * each target goes through attack(), which plays cast, flight and strike and leaves a buff on a
 * fish that was hit. restoreSkillEffect enters the same flight midway and, except for links,
 * leaves out the cast. Pictures lie in the layer's skillBatch, where the links of a fish are found
 * again by its uid. Delayed work keeps a uid or a weak pointer, since the fish may be gone when it
 * runs.
 */
#include "fishing/world/effects/fish_skills.h"

#include <algorithm>
#include <string>

#include "core/music_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/timers.h"
#include "fishing/world/effects/beam.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/seat_place.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// A target is one number: a seat below kSeats, one of the two group codes, or, from 65536 up, the
// uid of a fish.
enum : std::uint32_t { kAllPlayers = 4, kAllFish = 5, kFirstFish = 0x10000 };
// Only these types have a branch of their own; a skill of another type plays its frames at the
// caster and strikes at once.
enum SkillType : int { kProjectile = 0, kCharge = 2, kLink = 3, kRay = 5 };

constexpr char kLinkSound[] = "den_tt_light.ogg";

bool isNamed(const std::string& effect) {
  return !effect.empty() && effect != "0";
}

// Without a name or with a negative first frame the answer is an animation without steps, never
// null, so callers can test `steps` directly.
std::shared_ptr<engine::Animation> framesOf(const std::string& effect, FrameRange range) {
  constexpr double kDelay = 0.05;
  if (!isNamed(effect) || range.first < 0) return std::make_shared<engine::Animation>();
  return engine::makeAnimation(effect + "_%d.png", range.first, range.last, kDelay);
}

void playSound(const std::string& name) {
  if (!name.empty()) MusicMgr::getInstance().playSoundEffet(name + ".ogg");
}

// Zero or less in the table means the usual speed, which also keeps the division in flightTo away
// from zero.
float speedOf(const stFishSkillInfo& skill) {
  constexpr float kUsual = 720;
  return skill.ballistic_speed > 0 ? static_cast<float>(skill.ballistic_speed) : kUsual;
}

FishPtr fishByUid(std::uint32_t uid) {
  const FishLayer* const sea = FishMgr::getInstance().fishLayer();
  return sea ? sea->getFishObject(uid) : nullptr;
}

// Where its magic comes from: one of them holds a staff.
Vec2 handOf(const FishObject& fish) {
  if (fish.fish().getFishId() != kNagaQueen) return fish.position();
  return fish.position() + Vec2{fish.fish().scaleX() > 0 ? -40.0f : 40.0f, 113};
}

// Since a frame of which the server keeps 16 bits; one that is still to come counts as now.
float secondsSince(std::uint16_t frame) {
  // The cast to 16 signed bits undoes the wrap: frame 65538 is kept as 2, and at frame 65540 the
  // difference 65538 becomes 2 again. This holds for up to 32767 frames; beyond that the result
  // turns negative and counts as now.
  const auto frames = static_cast<std::int16_t>(FishMgr::getInstance().getCurFrame() - frame);
  return std::max(0.0f, static_cast<float>(frames) * FishClock::kFrameTime / 1e6f);
}

}  // namespace

void FishSkills::frameEventListner(const engine::FrameShown& shown) {
  if (shown.node->name() != FishAttack::kBody) return;
  const auto value = [&](const char* name) {
    // A value that the step lacks reads as 0.
    const auto found = shown.step->values.find(name);
    return found == shown.step->values.end() ? 0 : static_cast<std::uint32_t>(found->second);
  };
  const FishPtr fish = fishByUid(value(FishAttack::kFishId));
  const int skillId = static_cast<int>(value(FishAttack::kSkillId));
  stFishSkillInfo skill;
  if (!fish || !FishData::getInstance().getFishSkillInfo(skillId, skill)) return;
  // Played here and not in attack(), which runs once for each target, so a cast on a whole group
  // sounds once.
  playSound(skill.casting_sound);
  attackAny(*fish, value(FishAttack::kObjectId), skillId);
}

void FishSkills::attackAny(FishObject& fish, std::uint32_t target, int skillId) {
  if (target < kSeats) fishAttackOnePlayer(fish, target, skillId);
  if (target == kAllPlayers) fishAttackAllPlayer(fish, skillId);
  if (target == kAllFish) fishAttackAllFish(fish, skillId);
  if (target >= kFirstFish) fishAttackOneFish(fish, target, skillId);
}

// Empty for a seat without a cannon and for any number from kSeats up, so a uid or a group code
// may be passed in and simply finds nothing.
std::optional<FishSkills::Target> FishSkills::cannonAt(std::uint32_t seat) {
  const auto place = seat < kSeats ? seatPlace(static_cast<int>(seat)) : std::nullopt;
  if (!place) return std::nullopt;
  return Target{seat, place->cannon, place->above(40)};
}

void FishSkills::fishAttackOnePlayer(FishObject& fish, unsigned seat, int skillId) {
  if (const auto cannon = cannonAt(seat)) attack(fish, *cannon, skillId);
}

void FishSkills::fishAttackAllPlayer(FishObject& fish, int skillId) {
  for (unsigned seat = 0; seat < kSeats; ++seat) fishAttackOnePlayer(fish, seat, skillId);
}

void FishSkills::fishAttackOneFish(FishObject& fish, std::uint32_t target, int skillId) {
  if (const FishPtr attacked = fishByUid(target))
    attack(fish, {target, nullptr, attacked->position()}, skillId);
}

void FishSkills::fishAttackAllFish(FishObject& fish, int skillId) {
  const FishLayer* const sea = FishMgr::getInstance().fishLayer();
  if (!sea) return;
  const FishLayer::Fishes all = sea->fishes();
  for (const FishPtr& attacked : all) attack(fish, {attacked->uid(), nullptr, attacked->position()}, skillId);
}

// One attack: the cast, the flight, and what it leaves on a fish when it lands.
void FishSkills::attack(FishObject& fish, const Target& target, int skillId) {
  stFishSkillInfo skill;
  if (!FishData::getInstance().getFishSkillInfo(skillId, skill)) return;
  playSkillCastEffct(skill, fish, target);
  const float seconds = playSkillBallisticEffct(skill, fish, target);
  if (target.cannon || skill.buff_ID <= 0) return;  // cannons hear of theirs from the room
  // Takes the uid and not the fish: it may have left the sea before the landing, and then the buff
  // is dropped.
  const auto land = [uid = target.id, buff = skill.buff_ID] {
    if (const FishPtr hit = fishByUid(uid)) hit->fish().buffs.addSkillBuff(buff, 0);
  };
  // Waits on the layer, not on the caster, so the buff lands even if the caster goes meanwhile.
  // Zero seconds means that nothing is in flight, and the buff is due now.
  if (seconds > 0)
    layer_.run(act::sequence({act::wait(seconds), act::call(land)}));
  else
    land();
}

void FishSkills::playSkillCastEffct(const stFishSkillInfo& skill, FishObject& fish, const Target& target) {
  const auto frames = framesOf(skill.casting_effect, skill.casting_effect_num);
  // link() takes the picture of the first step, so an animation without steps must not get past
  // here.
  if (fish.isDead() || frames->steps.empty()) return;
  if (skill.skill_type == kLink)
    link(fish, target, frames);
  else if (skill.skill_type == kRay)
    playBeam(layer_.skillBatch(), handOf(fish), target.place, frames);
  else
    effects::playFrames(layer_.skillBatch(), handOf(fish), frames);
}

// The links of a fish hang on one node, tagged with its uid, go with it, and last until it lets go.
void FishSkills::link(FishObject& fish, const Target& target,
                      const std::shared_ptr<engine::Animation>& frames) {
  MusicMgr::getInstance().playSoundEffet(kLinkSound);
  // Only cannons get a beam, because a beam is tagged with its seat and stretchLinks finds its far
  // end by that tag.
  if (!target.cannon) return;
  const int uid = static_cast<int>(fish.uid()), seat = static_cast<int>(target.id);
  engine::Node* links = layer_.skillBatch().child(uid);
  if (!links) {
    const auto added = std::make_shared<engine::Node>();
    layer_.skillBatch().add(added, 0, uid);
    links = added.get();
    // One timer per fish serves its beams to every seat, which is why it starts only with a new
    // node. The weak pointer does not keep the caster alive; once it is gone, the beams stay as
    // they were last stretched.
    engine::everyFrame(*links, 0, [links, caster = fish.weak_from_this()](double) {
      if (const FishPtr moved = caster.lock()) stretchLinks(*links, *moved);
    });
  }
  // Keeps one beam per seat: a repeated link replaces the old beam, so looking it up by tag stays
  // unambiguous.
  if (engine::Node* const before = links->child(seat)) before->removeSelf();
  const auto beam = engine::make<engine::Sprite>(frames->steps.front().frame);
  beam->run(act::forever(act::animate(frames)));
  links->add(beam, 0, seat);
  // Places the new beam now rather than at the timer's next call.
  stretchLinks(*links, fish);
  target.cannon->buffs.setSilentCaster(fish.shared_from_this());
}

// Children of `links` must be sprites tagged with a seat, as the cast and the lookup rely on it. A
// beam whose seat has no cannon any more is left as it is.
void FishSkills::stretchLinks(engine::Node& links, const FishObject& fish) {
  const Vec2 hand = handOf(fish);
  for (const auto& beam : links.children())
    if (const auto cannon = cannonAt(static_cast<std::uint32_t>(beam->tag())))
      stretchBeam(static_cast<engine::Sprite&>(*beam), hand, cannon->place);
}

void FishSkills::removeLightBuffNodeByFishId(std::uint32_t fish, int seat) {
  engine::Node* const links = layer_.skillBatch().child(static_cast<int>(fish));
  if (!links) return;
  MusicMgr::getInstance().stopSoundEffet(kLinkSound, kSoundGeneral);
  // A single seat loses just its beam, and the node stays for the others; a negative seat removes
  // the node with all its beams.
  if (engine::Node* const ended = seat < 0 ? links : links->child(seat)) ended->removeSelf();
}

FishSkills::Flight FishSkills::flightTo(Vec2 from, const Target& target, const stFishSkillInfo& skill) {
  constexpr float kShieldRadius = 70;
  const float way = from.distance(target.place);
  Flight flight{from, target.place, angleTowards(from, target.place), way / speedOf(skill),
                target.cannon && target.cannon->buffs.isProtect()};
  if (flight.isShielded && way > 0)
    flight.aim = from + (target.place - from) * std::max(0.0f, 1 - kShieldRadius / way);
  return flight;
}

// Answers the seconds until it lands.
float FishSkills::playSkillBallisticEffct(const stFishSkillInfo& skill, FishObject& fish,
                                          const Target& target) {
  const Flight flight = flightTo(fish.position(), target, skill);
  if (skill.skill_type == kProjectile && isNamed(skill.ballistic_effect))
    return launch(skill, flight, 0) ? flight.seconds : 0;
  if (skill.skill_type == kCharge) {
    const float seconds = fish.changeTrackToPoint({.target = flight.aim,
                                                   .endAngle = flight.rotation,
                                                   .startFrame = FishMgr::getInstance().getCurFrame(),
                                                   .speed = speedOf(skill)});
    // The strike is timed by what the track answers, since flight.seconds covers the way to the
    // target and the track ends at the aim.
    endCharge(skill, fish.uid(), flight, seconds);
    return seconds;
  }
  // Links, rays, projectiles without a named picture and other types have no flight, so they
  // strike at once, with no turn of their own.
  playSkillStrikeEffct(skill, flight, 0);
  return 0;
}

// A projectile that has been on its way for some seconds. False: there is no picture of it, and no strike.
bool FishSkills::launch(const stFishSkillInfo& skill, const Flight& flight, float underWay) {
  const auto projectile = engine::make<engine::Sprite>(skill.ballistic_effect + "_0.png");
  if (!projectile) return false;
  // A replay starts partway: 0.5 seconds into a flight of 2, the projectile appears at a quarter
  // of the way and moves for the remaining 1.5. A flight of no length starts at its beginning.
  const float part = flight.seconds > 0 ? underWay / flight.seconds : 0;
  projectile->setPosition(flight.from + (flight.aim - flight.from) * part);
  projectile->setRotation(flight.rotation);
  projectile->run(act::forever(act::animate(framesOf(skill.ballistic_effect, skill.ballistic_effect_num))));
  // Skill and flight are copied into the call, because those of the caller are locals that are
  // gone when it lands.
  projectile->run(act::sequence(
      {act::moveTo(flight.seconds - underWay, flight.aim),
       act::call([this, skill, flight] { playSkillStrikeEffct(skill, flight, flight.rotation); }),
       act::removeSelf()}));
  layer_.skillBatch().add(projectile);
  return true;
}

// The fish that flew at its target is gone with the strike.
void FishSkills::endCharge(const stFishSkillInfo& skill, std::uint32_t fish, const Flight& flight,
                           float seconds) {
  // Runs on the layer, so the strike comes even if the fish has gone before. The fish is looked up
  // again by uid, and one already dead is left alone.
  const auto strike = [=, this] {
    playSkillStrikeEffct(skill, flight, flight.rotation);
    const FishPtr charged = fishByUid(fish);
    if (charged && !charged->isDead()) charged->disappear();
  };
  layer_.run(act::sequence({act::wait(seconds), act::call(strike)}));
}

void FishSkills::playSkillStrikeEffct(const stFishSkillInfo& skill, const Flight& flight, float rotation) {
  // A shield's own picture takes precedence over the skill's. A range whose first frame is not
  // below its last, a single frame included, shows nothing, though the strike sound still plays.
  const FrameRange range = skill.strike_effect_num;
  const auto frames = flight.isShielded          ? framesOf("shield_hit", {0, 5})
                      : range.first < range.last ? framesOf(skill.strike_effect, range)
                                                 : framesOf("", {});
  effects::playFrames(layer_.skillBatch(), flight.aim, frames)->setRotation(rotation + 90);
  playSound(skill.strike_sound);
}

// The replay of an attack that the player has missed the beginning of.
void FishSkills::restoreSkillEffect(std::uint32_t uid, int skillId, std::uint32_t target, std::uint16_t frame,
                                    Vec2 from) {
  stFishSkillInfo skill;
  if (!FishData::getInstance().getFishSkillInfo(skillId, skill)) return;
  const FishPtr fish = fishByUid(uid);
  // A link lasts, so it is cast anew from the fish's present place instead of being joined midway.
  // Other skills are replayed only against cannons, as cannonAt finds nothing for a uid.
  if (skill.skill_type == kLink && fish) return attackAny(*fish, target, skillId);
  const auto cannon = cannonAt(target);
  if (!cannon) return;
  const Flight flight = flightTo(from, *cannon, skill);
  // Capped at the flight's length: 5 seconds into a flight of 1.5 counts as 1.5, which leaves 0,
  // and the strike follows at once instead of after a negative time.
  const float underWay = std::min(secondsSince(frame), flight.seconds);
  if (skill.skill_type == kProjectile && isNamed(skill.ballistic_effect)) launch(skill, flight, underWay);
  if (skill.skill_type != kCharge || !fish) return;
  const float left = flight.seconds - underWay;
  // Given the seconds left instead of a speed, unlike a live charge, so that the fish arrives
  // together with the strike that endCharge sets for the same time.
  fish->changeTrackToPoint({.target = flight.aim,
                            .endAngle = flight.rotation,
                            .startFrame = FishMgr::getInstance().getCurFrame(),
                            .seconds = left});
  endCharge(skill, uid, flight, left);
}
