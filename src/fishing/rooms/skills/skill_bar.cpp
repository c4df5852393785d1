/*
 * Keeps the skill buttons of a room and the state of each skill behind them. build finds the
 * widgets and parks them outside, load fills the places by VIP level, and brush slides them in, so
 * the three need that order. A request goes out through sendUserSkill, awaitAnswer takes the skill
 * back if nothing comes, and skillInCdTime runs the rest period that ends in idle. The flags in
 * active_ and the pictures under a button's cooldown node are separate, and ending a skill means
 * clearing both, flags first.
 */
#include "fishing/rooms/skills/skill_bar.h"

#include <algorithm>
#include <utility>

#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/animation.h"
#include "engine/timers.h"
#include "fishing/world/desk_command.h"
#include "net/protocol/hall_goods.h"
#include "ui/kit/effects.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

// Names of the two displays on a button: each is found and replaced by its name, so one kind never
// piles up.
constexpr char kResting[] = "skillprogress", kWorking[] = "active_light";

std::string placeName(int place) {
  return "Image_skill_pos_" + std::to_string(place);
}
// One timer name for each skill, so an answer to one leaves the waits of the others running.
std::string answerTo(int skillId) {
  return "answer to skill " + std::to_string(skillId);
}
// The others stand in a column at the left edge.
constexpr bool isInRow(int place) {
  // Place 0 belongs to the column too, like 4 to 10.
  return 1 <= place && place <= 3;
}
void removeNamed(engine::Node& node, const char* name) {
  if (engine::Node* const found = node.child(name)) found->removeSelf();
}

}  // namespace

// Coming and going.

void SkillBar::reset() {
  places_ = {};
  active_ = {};
  time_ = {};
  isLoaded_ = asksForGoods_ = false;
}

// A strong cannon has a longer row of buttons beside it: the column gives way.
void SkillBar::build(engine::Node& layout) {
  constexpr int kStrong = 999;
  constexpr float kHigher = 91, kOutside = 200;
  const int multiple = FishData::getInstance().getCannonMuliInfo(UserData::getInstance().gunLevel).GOLD_VALE;
  const bool givesWay = multiple > kStrong && !room().isSeaNorRoom();
  for (int i = 0; i < kPlaces; ++i) {
    auto* const widget = engine::find<engine::Widget>(&layout, placeName(i));
    if (!widget) continue;
    Place& place = places_[i];
    // Held weakly: the layout owns the widget, and users of a place must lock it and cope with
    // null.
    place.widget = std::static_pointer_cast<engine::Widget>(widget->shared_from_this());
    place.home = widget->position();
    // Raised before the parking offset is taken from it, so a column button with y 300 slides in
    // at 391.
    if (givesWay && !isInRow(i)) place.home.y += kHigher;
    widget->setVisible(false);
    widget->setPosition(place.home - (isInRow(i) ? engine::Vec2{0, kOutside} : engine::Vec2{kOutside, 0}));
  }
}

void SkillBar::load() {
  loadUseSkill();
  guides_.loadFirstInSkillTips();
}

void SkillBar::loadUseSkill() {
  stVipItem vip;
  // Without an entry for the VIP level the player is sent to the hall, and isLoaded_ stays false.
  if (!seats_.getAlternateVipInfo(UserData::getInstance().vipLevel(), vip)) {
    ResourceMgr::getInstance().postResException("room_direct_to_hall", 5002, "FishAlternateLoadUseSkill");
    room().inRoomSwitchToHall();
    return;
  }
  for (int i = 0; i < kPlaces; ++i) {
    const int id = vip.display_skill_id[i];
    // An id that does not exist leaves the place empty: brush, refresh and button pass over it.
    places_[i].skill = skills::exists(id) ? id : 0;
    if (const auto widget = places_[i].widget.lock()) {
      widget->setVisible(false);
      if (places_[i].skill) widget->setTag(id);
    }
  }
  setUseSkillIcon();
  isLoaded_ = true;
}

void SkillBar::setUseSkillIcon() const {
  for (const Place& place : places_)
    if (const auto widget = place.widget.lock(); widget && skills::isSkillForNormal(place.skill))
      widgets::setPicture(widget.get(), FishData::getInstance().getSkillInfo(place.skill).icon_res + ".png");
}

void SkillBar::brush() {
  constexpr double kWait = 0.7, kSlide = 0.35;
  for (int i = 0; i < kPlaces; ++i) {
    const auto widget = places_[i].widget.lock();
    if (!widget || !places_[i].skill) continue;
    widget->setVisible(true);
    // A second brush drops a slide that is still under way instead of running beside it.
    widget->stopActions();
    widget->run(act::sequence({act::wait(kWait), act::moveTo(kSlide, places_[i].home), act::call([this, i] {
                                 // Tied to place 0 so that it runs once for a brush and not once
                                 // for each button.
                                 if (i == 0) judgeSkillBtnIsGray();
                               })}));
  }
}

void SkillBar::clear() {
  for (int id = skills::kFirst; id <= skills::kLast; ++id) {
    // The wait goes first, or its timer could still give back a skill after the room was cleared.
    answered(id);
    if (engine::Node* const node = getSkillCDNode(id)) node->removeChildren();
  }
  active_ = {};
}

// Buttons.

engine::Widget* SkillBar::button(int id) const {
  const auto place = std::ranges::find(places_, id, &Place::skill);
  // Empty places hold skill 0, so a search for 0 would find one of them: hence the test of id. The
  // pointer is not owned and is good only while the layout lives.
  return id && place != places_.end() ? place->widget.lock().get() : nullptr;
}

engine::Vec2 SkillBar::getSkillPos(int id) const {
  const engine::Widget* const widget = button(id);
  return widget ? widget->position() : engine::Vec2{};
}

void SkillBar::refresh() {
  if (seats_.own() < 0) return;
  for (const Place& place : places_)
    if (const auto widget = place.widget.lock(); widget && place.skill) showUses(*widget, place.skill);
  for (const int aim : {E_SKILL_AIMING, E_SKILL_AIMING2})
    if (button(aim)) guides_.popNumSkillTips(aim);
  checkGoods();
}

// How many uses are left, or what the next one costs.
void SkillBar::showUses(engine::Widget& button, int id) const {
  const int item = FishData::getInstance().getSkillInfo(id).item_need;
  const stPropInfo info = FishData::getInstance().getPropInfo(item);
  const auto count = UserData::getInstance().getPropNum(item);
  // The price shows when none are left, the item has a price and may be bought in the room: a
  // count of 0 at 20 diamonds shows 20, a count of 3 shows 3.
  const bool showsPrice = count == 0 && info.unit_price && info.buyreq_indoor;
  engine::setNumber(&button, "prop_num_atlas", count);
  engine::setNumber(&button, "diamond_img/diamond_num_atlas", info.unit_price);
  engine::setVisible(&button, "prop_num_atlas", !showsPrice);
  engine::setVisible(&button, "diamond_img", showsPrice);
}

// The server is asked when the room's own reckoning differs, once until they agree again.
void SkillBar::checkGoods() {
  const bool differs = std::ranges::any_of(places_, [this](const Place& place) {
    if (!place.skill) return false;
    const int item = FishData::getInstance().getSkillInfo(place.skill).item_need;
    return static_cast<int>(UserData::getInstance().getPropNum(item)) != seats_.getPropNumInRm(item);
  });
  // Sent on the change from agreeing to differing. Later refreshes stay quiet while the counts
  // differ, and agreement arms it again.
  if (differs && !asksForGoods_) SceneMgr::getInstance().send(kAllGoods);
  asksForGoods_ = differs;
}

void SkillBar::judgeSkillBtnIsGray() {
  const bool isComp = room().isCompRoom(), hasTask = room().hasDeskTask();
  const bool noFreeze = isComp || room().hasFishBoss();
  const auto set = [this](int id, bool grey) {
    engine::Widget* const widget = button(id);
    engine::Node* const price = engine::find(widget, "diamond_img");
    // Without a button this does nothing, since a cast of null gives null.
    updateShaderProgram(widget, grey);
    updateShaderProgram(price, grey);
    if (!price) return;
    for (const auto& part : price->children()) updateShaderProgram(part.get(), grey);
  };
  set(E_SKILL_FREEZE, noFreeze);
  set(E_SKILL_FREEZE2, noFreeze);
  set(E_SKILL_NBOMB, isComp || hasTask);
  set(E_SKILL_BAIT, !room().isSelectionRoom() || hasTask);
}

void SkillBar::hideButtons(std::initializer_list<int> skillIds) const {
  for (const int id : skillIds)
    if (engine::Widget* const widget = button(id)) widget->setVisible(false);
}

void SkillBar::updateShaderProgram(engine::Node* node, bool grey) {
  if (auto* const image = dynamic_cast<engine::Image*>(node)) image->setGrey(grey);
  if (auto* const sprite = dynamic_cast<engine::Sprite*>(node)) sprite->setGrey(grey);
}

// In use.

void SkillBar::setActive(int id, bool on) {
  // The id is an index into active_, so an unknown one must not get through.
  if (skills::exists(id)) active_[id] = on;
}

void SkillBar::setSkillTime(int id, float seconds) {
  if (skills::exists(id)) time_[id] = seconds;
}

float SkillBar::startPercent(int id, float secondsLeft) const {
  const float whole = skillTime(id);
  // With 5 of 20 seconds left this gives 75. A length not yet known is 0 and gives 0, which also
  // avoids the division.
  return whole > 0 ? 100 - secondsLeft * 100 / whole : 0;
}

engine::Node* SkillBar::getSkillCDNode(int id) const {
  engine::Widget* const widget = button(id);
  return widget ? widget->child("Node_cd") : nullptr;
}

std::string SkillBar::getSkillInCdIconName(int id) const {
  return ResourceMgr::getInstance().getTexSprName(FishData::getInstance().getSkillInfo(id).icon_res + ".png");
}

void SkillBar::skillInCdTime(int id, float seconds, float startPercent) {
  engine::Node* const node = getSkillCDNode(id);
  if (!node) return;
  setActive(id, true);  // also when the server has granted it after it was given up
  // The old shade carries its own call to ready, so it goes before a new one starts.
  removeNamed(*node, kResting);
  const auto shade = engine::make<engine::Sweep>();
  shade->setPicture(getSkillInCdIconName(id));
  shade->setName(kResting);
  shade->setColor({0, 0, 0});
  shade->setOpacity(200);
  shade->setReversed(true);
  shade->setPercentage(startPercent);
  node->add(shade);
  // The order matters. skillOutActive asks whether a rage is active, so the flags must fall first,
  // and it empties the node, so the flourish of skillInComplete comes last.
  const auto ready = [this, id] {
    skillActiveNone(id);
    skillOutActive(id);
    skillInComplete(id);
  };
  shade->run(
      act::sequence({act::sweep(seconds, shade->percentage(), 100), act::call(ready), act::removeSelf()}));
}

bool SkillBar::isResting(int id) const {
  const engine::Node* const node = getSkillCDNode(id);
  return node && node->child(kResting);
}

void SkillBar::skillInActive(int id) {
  constexpr float kInNest = 1.15f;
  engine::Node* const node = getSkillCDNode(id);
  if (!node) return;
  // Only the light is replaced: a shade on the same button goes on.
  removeNamed(*node, kWorking);
  const auto light = effects::addPicture(*node, {-1, 2}, "skillactive_00.png");
  light->setName(kWorking);
  light->setZ(1);
  if (FishMgr::isDragonNestState()) light->setScale(kInNest);
  light->run(act::forever(act::animate(engine::makeAnimation("skillactive_%02d.png", 0, 9, 0.05))));
}

void SkillBar::skillInComplete(int id) {
  if (engine::Node* const node = getSkillCDNode(id))
    effects::playFrames(*node, {}, engine::makeAnimation("cdcomplete_%02d.png", 0, 6, 0.05))->setZ(2);
}

void SkillBar::skillActiveNone(int id) {
  const bool wasRage = isRageActive();
  setActive(id, false);
  if (skills::isFreeze(id)) active_[E_SKILL_FREEZE] = active_[E_SKILL_FREEZE2] = false;
  if (skills::isRage(id)) active_[E_SKILL_RAGE] = active_[E_SKILL_RAGE2] = false;
  // Rage includes the aim. Ending either rage clears both rages and both aims, while ending an aim
  // during a rage clears just its own flag, and without one both aims.
  if (skills::isRage(id) || (skills::isAiming(id) && !wasRage))
    active_[E_SKILL_AIMING] = active_[E_SKILL_AIMING2] = false;
}

void SkillBar::skillOutActive(int id) {
  if (skills::isAiming(id) && isRageActive()) return;
  // The aim's display goes with the rage. This works only once the rage flags are down, else the
  // line above returns at once.
  if (skills::isRage(id)) skillOutActive(aimingKind());
  if (engine::Node* const node = getSkillCDNode(id)) node->removeChildren();
}

// Sends and nothing more: the flag, the light and awaitAnswer are up to the caller. The player
// must be seated, as the seat goes out as an unsigned byte.
void SkillBar::sendUserSkill(int id, int isCancel, int isBuy, std::uint8_t argument, int target) {
  mtDeskCIFishSkill skill{};
  skill.ucSeatId = static_cast<std::uint8_t>(seats_.own());
  skill.usSkillId = static_cast<std::uint16_t>(id);
  skill.ucIsCancel = static_cast<std::uint8_t>(isCancel);
  skill.ucIsBuy = static_cast<std::uint8_t>(isBuy);
  skill.ucSkillParam = argument;
  skill.iSkillParam = target;
  desk::send(skill);
}

void SkillBar::awaitAnswer(int id, std::function<void()> givenBack) {
  constexpr double kPatience = 15;
  // After 15 seconds flags and displays are cleared before givenBack runs, so it finds the skill
  // idle. skillInCdTime does not stop this timer: whoever handles the grant must call answered, or
  // a granted skill is taken back.
  engine::once(view(), answerTo(id), kPatience, [this, id, givenBack = std::move(givenBack)] {
    skillActiveNone(id);
    skillOutActive(id);
    givenBack();
  });
}

void SkillBar::answered(int id) {
  engine::cancel(view(), answerTo(id));
}
