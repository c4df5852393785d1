/*
 * Shows the effects of skills, and tips that name a skill or point at a place. Nodes carry fixed
 * names, by which later calls replace them, remove them or refuse a second one. Tips over the own
 * cannon also go through showAlone, which lists them in overOwn_ and starts a timer on the layer.
 * Every 0.1 seconds the timer has showLatest drop tips that are gone and decide whether the newest
 * may be seen, until the list is empty.
 */
#include "fishing/world/effects/skill_tips.h"

#include <algorithm>

#include "core/music_mgr.h"
#include "core/scene/windows.h"
#include "engine/skeleton.h"
#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/seat_place.h"
#include "fishing/world/skill_ids.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Action;
using engine::Node;
using engine::Vec2;

namespace {

constexpr char kOverOwn[] = "TIP_OVER_OWN_CANNON";
constexpr Vec2 kMiddle{568, 320};
constexpr Vec2 kSkillShow{568, 360};

// Does nothing when no child has that name, so callers need not check first.
void remove(Node& parent, const std::string& name) {
  if (Node* const found = parent.child(name)) found->removeSelf();
}

Action leaveAfter(double seconds) {
  return act::sequence({act::wait(seconds), act::removeSelf()});
}

std::shared_ptr<Node> addNamed(Node& parent, const std::string& name, Vec2 place, int z = 0) {
  auto node = std::make_shared<Node>();
  node->setName(name);
  node->setPosition(place);
  parent.add(node, z);
  return node;
}

std::shared_ptr<engine::ColorLayer> addDark(Node& parent, int opacity) {
  auto dark = engine::make<engine::ColorLayer>(engine::Color{0, 0, 0}, opacity);
  parent.add(dark);
  return dark;
}

// A circle that grows until it holds the whole screen.
Action spread() {
  // The distance from kMiddle to a corner: the root of 568² + 320² is about 651.9. A smaller
  // radius would leave the corners uncovered.
  constexpr float kHalfDiagonal = 652;
  return act::custom(0.3, [](Node&) {
    // The step casts its node to a Clip without a check, so this action may only run on one.
    return act::Custom{
        [](Node& clip, float part) { static_cast<engine::Clip&>(clip).setCircle({}, part * kHalfDiagonal); },
        {}};
  });
}

struct Tip {
  const char* picture;
  float height;  // over the cannon
  // True: stays until it is removed. False: fades out by itself.
  bool stays;
};
// The tests run in order and the first match wins.
Tip skillTip(int type) {
  if (skills::isLock(type)) return {"tips_aimat.png", 140, false};
  if (type == E_SKILL_NBOMB) return {"tips_nbomb.png", 140, true};
  if (type == skills::kDuelTarget) return {"tips_obskill.png", 140, true};
  if (skills::isAnyTorpedo(type)) return {"tips_bullet.png", 140, true};
  return {"tips_frozen.png", skills::isFreeze(type) ? 170.0f : 0, false};
}
std::string skillTipName(int type) {
  return "tips_skill_name" + std::to_string(type);
}

std::shared_ptr<Node> addTip(Node& parent, const std::string& name, const SeatPlace& seat, const Tip& tip) {
  // The picture sits 39 above the tip's height, so a height of 140 puts it 179 over the cannon.
  const auto words = effects::addPicture(parent, seat.above(tip.height + 39), tip.picture);
  words->setName(name);
  words->setOpacity(0);
  words->setScale(0.0001f);
  const Action appear = act::together({act::fadeIn(0.3), act::scaleTo(0.3, 1)});
  // A tip that does not stay lasts 2.7 seconds: 0.3 to appear, 2.1 at rest and 0.3 to fade.
  words->run(tip.stays ? appear
                       : act::sequence({appear, act::wait(2.1), act::fadeOut(0.3), act::removeSelf()}));
  return words;
}

// The buttons above his cannon, the panel that tells who he is, or the torpedoes.
bool hasOpenedOwn() {
  const auto own = seatPlace(kOwnSeat);
  const Room* const room = FishMgr::getInstance().room();
  // `own` is tested first; the cannon and the room are only touched once the seat was found.
  return own && (own->cannon->buttons.isRowOpen() || room->isUserPop(own->cannon->getUserSeat()) ||
                 room->isTorpedoBarOpen());
}

void addArrow(Node& tip, const char* picture, Vec2 place, float rotation, Vec2 bob) {
  const auto arrow = effects::addPicture(tip, place, picture);
  arrow->setRotation(rotation);
  // Each move is undone by the next, so the arrow comes back every half second and does not drift.
  arrow->run(act::forever(act::sequence({act::moveBy(0.25, bob), act::moveBy(0.25, bob * -1)})));
}

// Words over a place, and an arrow that points down at it.
std::shared_ptr<Node> pointDown(Node& parent, const std::string& name, Vec2 place, const char* arrow) {
  auto tip = addNamed(parent, name, place);
  // The picture file is named after the tip, so `name` has to match a picture as well.
  effects::addPicture(*tip, {0, 110}, name + ".png");
  addArrow(*tip, arrow, {0, 60}, 0, {0, -20});
  return tip;
}

// Beside a place at the edge of the screen, towards the middle.
std::shared_ptr<Node> pointAside(Node& parent, const std::string& name, Vec2 place) {
  // 1 for a place in the right half, otherwise -1. A place at x 1000 puts the tip at 760 with its
  // arrow on the right; one at x 100 puts it at 340 with the arrow on the left.
  const float side = place.x > kMiddle.x ? 1 : -1;
  auto tip = addNamed(parent, name, place - Vec2{240 * side, 0});
  const auto words = effects::addPicture(*tip, {}, name + ".png");
  addArrow(*tip, "tip_trangle.png", {(words->size().width / 2 - 40) * side, 0}, -90 * side, {-20, 0});
  return tip;
}

}  // namespace

// The player's skills.

void SkillTips::addFrozen(float seconds) {
  constexpr char kName[] = "FROZEN_NODE";
  constexpr int kOverFish = -1;
  Room* const room = FishMgr::getInstance().room();
  if (!room) return;
  // Before the test of `seconds`, so that 0 still ends a running freeze. A new freeze replaces the
  // old one and its remaining time.
  remove(room->view(), kName);
  if (seconds <= 0) return;
  MusicMgr::getInstance().playSoundEffet("skill_ice.ogg");
  const auto frozen = addNamed(room->view(), kName, kMiddle, kOverFish);
  const auto clip = std::make_shared<engine::Clip>();
  // Starts with no radius, so nothing of the ice shows until spread() opens the circle.
  clip->setCircle({}, 0);
  effects::addPicture(*clip, {}, "frozen_09.png")->setScale(2.36f, 2);
  frozen->add(clip);
  // The fade at the end runs on `frozen`, two levels above the picture. Both nodes have to pass
  // opacity down for the ice to fade with it.
  for (Node* const node : {frozen.get(), static_cast<Node*>(clip.get())}) node->setPassesOpacity(true);
  clip->run(spread());
  frozen->run(act::sequence({act::wait(seconds), act::fadeOut(0.2), act::removeSelf()}));
}

void SkillTips::addNavigationMove(int seat) {
  const auto caller = seatPlace(seat);
  if (!caller) return;
  // There is one shell for all seats, so a new call takes the place of the last.
  removeNavigation();
  // Lasts as long as the shell: 1 second of flight, 3 of waiting and 2 until it leaves. Change
  // these together.
  addDark(layer_, 130)->run(leaveAfter(6));
  const auto shell = engine::make<engine::Skeleton>("zhaohuan");
  shell->setName("Navigation_Armature");
  shell->setPosition(skillPlace(*caller, E_SKILL_NAVIGATION));
  shell->setScale(0);
  layer_.add(shell);
  // Runs on arrival, so the shell stays shut during the flight. The node handed in is the shell
  // itself, which makes the cast valid.
  const auto open = [](Node& arrived) {
    auto& skeleton = static_cast<engine::Skeleton&>(arrived);
    skeleton.setSpeed(0.6f);
    skeleton.play("shenqi");
  };
  const auto sound = [] { MusicMgr::getInstance().playSoundEffet("den_ui_change_1.ogg"); };
  shell->run(act::sequence({act::together({act::moveTo(1, kSkillShow), act::scaleTo(1, 1)}),
                            act::callWith(open), act::wait(3), act::call(sound), leaveAfter(2)}));
}

void SkillTips::removeNavigation() {
  remove(layer_, "Navigation_Armature");
}

void SkillTips::fishBaitMove(int seat) {
  constexpr double kSeconds = 1.5;
  const auto caller = seatPlace(seat);
  if (!caller) return;
  removefishBait();
  // Has no end of its own: the bait stays at kSkillShow until removefishBait is called.
  const auto bait = addNamed(layer_, "fishbait_node", skillPlace(*caller, E_SKILL_BAIT));
  const auto scent = effects::addPicture(*bait, {}, "fishbait_eff_0.png");
  scent->setScale(0);
  // Waits as long as the bait flies, so the scent spreads only once it has arrived. The frames
  // below run beside this from the start, unseen while the scale is 0.
  scent->run(act::sequence({act::wait(kSeconds), act::scaleTo(0.5, 2)}));
  scent->run(act::forever(act::animate(engine::makeAnimation("fishbait_eff_%d.png", 0, 5, 0.15))));
  effects::addPicture(*bait, {}, "skill7_ani.png");
  bait->run(act::moveTo(kSeconds, kSkillShow));
}

void SkillTips::removefishBait() {
  remove(layer_, "fishbait_node");
}

// What a skill or a buff is called, over the cannon.

void SkillTips::addSkillTips(int type, int seat) {
  const auto user = seatPlace(seat);
  const std::string name = skillTipName(type);
  // The name holds the type but not the seat, so a type is shown once at a time, whoever uses it.
  if (!user || layer_.skillTips().child(name)) return;
  const auto tip = addTip(layer_.skillTips(), name, *user, skillTip(type));
  if (user->isOwn) showAlone(*tip, skillTip(type).stays);
}

void SkillTips::removeSkillTips(int type) {
  // A torpedo type clears the tips of the whole torpedo range, any other type only its own.
  if (!skills::isTorpedo(type)) return remove(layer_.skillTips(), skillTipName(type));
  for (int i = skills::kFirstTorpedo; i <= skills::kLastTorpedo; ++i)
    remove(layer_.skillTips(), skillTipName(i));
}

void SkillTips::addBuffTips(int type, int seat) {
  enum : int { kDouble = 1, kObstacle = 2 };
  const auto user = seatPlace(seat);
  const std::string name = "tips_buff_name_" + std::to_string(type);
  // Buff tips hang on the layer itself, not under skillTips(), so showLatest does not hide them
  // when the player opens something over his cannon. Types other than the two above show nothing.
  if (!user || layer_.child(name) || (type != kDouble && type != kObstacle)) return;
  const auto tip =
      addTip(layer_, name, *user, {type == kDouble ? "tips_buff_db.png" : "tips_buff_ob.png", 140, false});
  if (user->isOwn) showAlone(*tip);
}

// Over the own cannon.

void SkillTips::showWords(const std::string& name, const std::string& text) {
  constexpr double kSeconds = 3.5;
  constexpr float kHeight = 170;
  const auto own = seatPlace(kOwnSeat);
  if (!own) return;
  BaseView& room = FishMgr::getInstance().room()->view();
  room.showSmallTips(name, text, own->above(kHeight), kSeconds);
  // The words hang in the room's view, so they are looked up there by name before they join the
  // tips over the cannon.
  if (Node* const words = room.child(name)) showAlone(*words);
}

void SkillTips::showAlone(Node& tip, bool stays) {
  constexpr double kInterval = 0.1;
  // The list is emptied first and refilled with what remains, so the loop walks a copy that no
  // removal can disturb. With A that stays and B that does not, a new C leaves A, C: B is removed,
  // and A shows again once C is gone.
  const std::vector<OverOwn> before = std::exchange(overOwn_, {});
  for (const OverOwn& other : before) {
    const auto shown = other.tip.lock();
    // Tips that no longer exist drop out. So does `tip` itself, which is listed again below and
    // must not stand there twice.
    if (!shown || shown.get() == &tip) continue;
    // Tips that stay keep their order. The position guide goes through its own removal, which also
    // takes away its dark layer.
    if (other.stays)
      overOwn_.push_back(other);
    else if (shown->name() == kMyPosition)
      removeNewGuideTips(kMyPosition);
    else if (shown->parent())
      shown->removeSelf();
  }
  // Only a weak hold, so the list keeps no tip alive. The node has to be owned by a shared_ptr
  // already, or the entry is empty and showLatest drops it.
  overOwn_.push_back({tip.weak_from_this(), stays});
  // Called at once, so that old and new are not both seen until the timer's first tick.
  showLatest();
  // The timer calls back into this object, so it must not outlive it.
  engine::every(layer_, kOverOwn, kInterval, [this](double) { showLatest(); });
}

void SkillTips::showLatest() {
  const bool makeWay = hasOpenedOwn();
  // Guides are removed before the list is cleaned, so they leave it in this same pass.
  if (makeWay)
    for (const char* const guide : {kMyPosition, kUnlock}) removeNewGuideTips(guide);
  // Has to come before the loops below, which use the locked tips without testing them.
  std::erase_if(overOwn_, [](const OverOwn& each) {
    const auto tip = each.tip.lock();
    return !tip || !tip->parent();
  });
  // The last tip is gone, so the timer ends itself; showAlone starts it again.
  if (overOwn_.empty()) return engine::cancel(layer_, kOverOwn);
  // Hides all, then lets the newest alone be seen. If that one is hidden too, no older tip takes
  // its place.
  for (const OverOwn& each : overOwn_) each.tip.lock()->setVisible(false);
  const auto latest = overOwn_.back().tip.lock();
  const bool isOfSkill = latest->parent() == &layer_.skillTips();
  latest->setVisible(!(makeWay && isOfSkill) && !windows::isOpen(windows::kPopNewGuide));
}

bool SkillTips::isOwnCannonFree() const {
  return !hasOpenedOwn() && !windows::isOpen(windows::kPopNewGuide) &&
         std::ranges::none_of(overOwn_, [](const OverOwn& each) {
           const auto tip = each.tip.lock();
           return tip && tip->parent();
         });
}

// What points at a place.

void SkillTips::addNewSkillTips(const std::string& name, Vec2 place, float seconds) {
  // Gives way to the fish lock guide while that one is on the layer.
  if (layer_.child(kUseFishLock)) return;
  const auto tip = pointDown(layer_, name, place, "tip_trangle_skill.png");
  // With 0 or less the tip stays until something removes it.
  if (seconds > 0) tip->run(leaveAfter(seconds));
}

void SkillTips::addNewGuideTips(const std::string& name, Vec2 place, float seconds) {
  const bool isPosition = name == kMyPosition, isOverOwn = isPosition || name == kUnlock;
  // The position and unlock guides replace each other, and both push out the join guide, as the
  // fish lock guide does.
  if (isPosition) remove(layer_, kUnlock);
  if (name == kUnlock) removeNewGuideTips(kMyPosition);
  if (isOverOwn || name == kUseFishLock) remove(layer_, kJoinComp);
  // Whatever is left now wins. A guide that is already up is therefore neither doubled nor given
  // more time, and the join guide waits for a moment when none of the three is there.
  for (const char* other : {kMyPosition, kUnlock, kJoinComp})
    if (layer_.child(other)) return;
  if (isPosition) {
    const auto dark = addDark(layer_, 0);
    // Named so that removeNewGuideTips can take it away with its guide. Left alone it lasts 5
    // seconds, 0.5 to darken and 4.5 at rest, whatever `seconds` is.
    dark->setName("tips_my_position_layer");
    dark->run(act::sequence({act::fadeTo(0.5, 100), leaveAfter(4.5)}));
  }
  const auto tip =
      name == kJoinComp ? pointAside(layer_, name, place) : pointDown(layer_, name, place, "tip_trangle.png");
  tip->run(leaveAfter(seconds));
  // The other guides point elsewhere and do not compete for the room over the cannon.
  if (isOverOwn) showAlone(*tip);
}

void SkillTips::removeNewGuideTips(const std::string& name) {
  remove(layer_, name);
  if (name == kMyPosition) remove(layer_, "tips_my_position_layer");
}
