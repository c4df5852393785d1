/*
 * Plays the blow of a fish and tells the effect layer when it lands. castSkill looks the skill up,
 * gets the pictures from blowOf, hangs the event's values on the step that keyStep picks, turns to
 * the target with face and runs it all on the body. Meanwhile striking_ and angle_ tell the fish
 * how to behave. A new cast takes the place of a blow that still runs.
 */
#include "fishing/world/fish/fish_attack.h"

#include <algorithm>

#include "core/tables/fish_data.h"
#include "engine/event.h"
#include "fishing/world/fish/fish.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/seat_place.h"

namespace act = engine::act;

namespace {

constexpr std::uint32_t kFirstFish = 0x10000;
constexpr std::uint32_t kNobody = 6;  // the strike is only seen
constexpr int kCharge = 2;            // skill_type: the fish itself flies at its target
constexpr int kStrikeTag = 1;

// Its row counts the blows from 1.
template <class Value>
const Value* blowEntry(const std::vector<Value>& list, const stFishSkillInfo& skill) {
  // Widened before the subtraction, so that the smallest int can't overflow. A skill_action of 1
  // gives entry 0; 0, or a number past the list, gives null.
  const auto index = std::int64_t{skill.skill_action} - 1;
  return index >= 0 && index < std::ssize(list) ? &list[static_cast<std::size_t>(index)] : nullptr;
}

}  // namespace

std::shared_ptr<engine::Animation> FishAttack::blowOf(const stFishSkillInfo& skill) const {
  constexpr double kFishFrame = 0.05;
  const FrameRange* const range = blowEntry(fish_.row().ATTACK_FRAME, skill);
  if (!range || range->first < 0) return nullptr;
  auto blow = fish_.species().frames(*range, fish_.framesPerPicture() * kFishFrame);
  return blow->steps.empty() ? nullptr : blow;
}

// The picture with which the blow falls: the last one unless the row names another.
std::size_t FishAttack::keyStep(const stFishSkillInfo& skill, std::size_t steps) const {
  const FrameRange* const range = blowEntry(fish_.row().ATTACK_FRAME, skill);
  const int* const key = blowEntry(fish_.row().ATTACK_KEYFRAME, skill);
  // Needs at least one step, or this wraps round; blowOf answers null for an animation without
  // any. With a range of 10 to 15, key 13 gives step 3.
  const std::size_t last = steps - 1;
  if (!key || *key < range->first || *key > range->last) return last;
  return std::min(static_cast<std::size_t>(*key - range->first), last);
}

void FishAttack::face(std::uint32_t target) {
  engine::Vec2 place;  // of a target that has gone: the corner
  if (target < kSeats) {
    if (const auto seat = seatPlace(static_cast<int>(target))) place = seat->position;
  } else if (target >= kFirstFish) {
    const FishLayer* const layer = FishMgr::getInstance().fishLayer();
    if (const auto fish = layer ? layer->getFishObject(target) : nullptr) place = fish->position();
  } else {
    return;  // all cannons or all fish
  }
  // Taken once, at the cast: a target that swims on isn't followed.
  angle_ = angleTowards(fish_.position(), place);
}

void FishAttack::castSkill(engine::Sprite& body, std::uint32_t uid, int skillId, std::uint32_t target) {
  stFishSkillInfo skill;
  if (!std::ranges::count(fish_.row().FISH_SKILL, skillId) ||
      !FishData::getInstance().getFishSkillInfo(skillId, skill))
    return;
  body.setName(kBody);
  engine::AnimationStep strike;
  if (!fish_.isShade() && target != kNobody)
    strike.values = {{kFishId, uid}, {kSkillId, skillId}, {kObjectId, target}};

  const auto blow = blowOf(skill);
  if (!blow) {
    if (!strike.values.empty()) engine::send("animation_frame", engine::FrameShown{&body, &strike});
    return;
  }
  // A charge goes on looking like that, but strikes only once.
  const auto after = skill.skill_type == kCharge
                         ? act::forever(act::animate(std::make_shared<engine::Animation>(*blow)))
                         : act::call(engine::bound(fish_, std::function([this] { striking_ = false; })));
  // Set after the copy for a charge was made, so that the endless part carries no values and can't
  // announce the strike again in each round.
  blow->steps[keyStep(skill, blow->steps.size())].values = strike.values;
  striking_ = true;
  face(target);
  body.stopAction(kStrikeTag);
  body.run(act::sequence({act::wait(0.5), act::animate(blow), after}), kStrikeTag);
}
