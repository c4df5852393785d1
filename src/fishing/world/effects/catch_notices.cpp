/*
 * Shows a catch either as a small notice beside a seat's cannon or as a large layout in the middle
 * whose number counts up. addGoldNotice chooses by type and showCenterNoticeByMulti by multiple.
 * The small notices share one builder that places an empty node, onto which the helpers then hang
 * rings, icon, number and name. That builder answers null without a room, so its callers check
 * before they decorate.
 */
#include "fishing/world/effects/catch_notices.h"

#include <array>
#include <span>
#include <string>
#include <vector>

#include "core/music_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/seat_place.h"
#include "ui/kit/effects.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;
using engine::Action;
using engine::Node;
using engine::Vec2;

namespace {

constexpr Vec2 kBelow{0, -100};  // where the pieces of a small notice rise from
constexpr double kRise = 0.3;

// One step of a pulse: the opacity and scale to reach, and the time taken to reach them.
struct Pulse {
  double seconds;
  int opacity;
  float scale;
};
// Both tables last 1.25 seconds, so the two loops stay in step. They take turns: 0.55 seconds in,
// this one has faded to 0 while the dark one stands at 255.
constexpr Pulse kBrightPulses[] = {
    {0.05, 191, 0.97f}, {0.05, 127, 0.97f}, {0.1, 0, 0.8f},    {0.05, 0, 0.8f},
    {0.1, 255, 0.88f},  {0.2, 0, 1.05f},    {0.1, 0, 0.8f},    {0.1, 255, 0.88f},
    {0.2, 0, 1.05f},    {0.1, 255, 0.88f},  {0.2, 191, 0.95f},
};
constexpr Pulse kDarkPulses[] = {
    {0.05, 0, 0.8f}, {0.1, 255, 0.88f}, {0.2, 0, 1.05f},   {0.1, 0, 0.8f},  {0.1, 255, 0.88f},
    {0.2, 0, 1.05f}, {0.1, 0, 0.8f},    {0.1, 255, 0.88f}, {0.2, 0, 1.05f}, {0.1, 0, 1.05f},
};

// The result never ends, so it has to be the last part of a sequence.
Action pulsing(std::span<const Pulse> pulses) {
  std::vector<Action> steps;
  for (const auto& [seconds, opacity, scale] : pulses)
    steps.push_back(act::together({act::fadeTo(seconds, opacity), act::scaleTo(seconds, scale)}));
  return act::forever(act::sequence(std::move(steps)));
}

// The ring grows and rises to the middle of the notice, reaching `opacity` on arrival; only then
// does `then` start, which may therefore run for ever.
void addRing(Node& notice, const char* picture, int opacity, Action then) {
  const auto ring = effects::addPicture(notice, kBelow, picture);
  ring->setScale(0.1f);
  ring->setOpacity(0);
  ring->run(act::sequence(
      {act::together({act::fadeTo(kRise, opacity), act::scaleTo(kRise, 1), act::moveTo(kRise, {})}),
       std::move(then)}));
}

void createGoldNoticeDisk(Node& notice) {
  // The sparks hang on the ring's parent, not on the ring, so they don't turn with it.
  const auto sparkle = [](Node& ring) {
    if (const auto sparks = effects::playParticles(*ring.parent(), {}, "Partical/siwang.plist"))
      sparks->setZ(10);
  };
  addRing(notice, "yuanpan_01.png", 255,
          act::sequence({act::wait(0.05), act::callWith(sparkle), act::forever(act::rotateBy(0.5, 360))}));
  addRing(notice, "yuanpan_02.png", 191, pulsing(kBrightPulses));
  addRing(notice, "yuanpan_02.png", 0, pulsing(kDarkPulses));
}

// Small and unseen at first; then it grows while it moves to its place.
void riseTo(Node& node, Vec2 place, Action then = {}) {
  node.setScale(0.01f);
  node.setOpacity(0);
  node.run(
      act::sequence({act::fadeIn(0.1), act::together({act::scaleTo(kRise, 1), act::moveTo(kRise, place)}),
                     std::move(then)}));
}

// Without gold the number is left out, which addGoldNotice3 uses by passing 0. A fish without a
// name picture still gets the bare plate.
void createGoldNoticeFishName(Node& notice, int fishId, int gold) {
  constexpr float kWithinDisk = 215;
  if (gold > 0) {
    if (const auto number = engine::make<engine::NumberLabel>(std::to_string(gold), "num_zp_notice1.png",
                                                              engine::Size{41, 44}, '0')) {
      number->setPosition(kBelow);
      number->setWidest(kWithinDisk);
      notice.add(number);
      const auto lean = [](float degrees) { return act::rotateTo(0.3, degrees); };
      riseTo(*number, {}, act::forever(act::sequence({lean(10), lean(0), lean(-10), lean(0)})));
    }
  }
  constexpr Vec2 kPlate{0, -20};
  const auto plate = effects::addPicture(notice, kPlate, "yuanpan_03.png");
  plate->setPassesOpacity(true);
  if (auto name = engine::pictures::frame("fishname_" + std::to_string(fishId) + ".png")) {
    const auto title = engine::make<engine::Sprite>(std::move(name));
    title->setPosition(plate->size().width / 2, 70);
    plate->add(title);
  }
  // The plate already stands at its place, so here it only grows and fades in.
  riseTo(*plate, kPlate);
}

void createGoldNoticeGoodsIcon(Node& notice) {
  constexpr int kShownItem = 6;
  const auto icon = effects::addPicture(notice, {}, FishData::getInstance().getPropPngName(kShownItem));
  icon->setScale(0);
  icon->run(act::scaleTo(0.4, 1));
}

// Beside the cannon of a seat, also of one that was left meanwhile. Null without a room.
std::shared_ptr<Node> createGoldNoticeNode(EffectLayer& layer, int seat) {
  const Room* const room = FishMgr::getInstance().room();
  if (!room) return nullptr;
  MusicMgr::getInstance().playSoundEffet("notice_effect1.ogg");
  const Vec2 cannon = room->getPaoPosBySeatID(seat);
  auto notice = std::make_shared<Node>();
  // Cannons in the upper half get the notice 170 below them, the others 170 above, so it lies
  // towards the middle of the screen.
  notice->setPosition(cannon + Vec2{0, cannon.y > engine::kDesign.height / 2 ? -170.0f : 170.0f});
  layer.add(notice);
  // Removing the node after three seconds also ends the endless actions of the rings and the
  // number on it.
  notice->run(act::sequence({act::wait(3), act::removeSelf()}));
  return notice;
}

// From a tenth to the whole in one and a half seconds.
void countUp(engine::NumberLabel& label, int gold) {
  // For 1000 gold it starts at 100 and gains 600 a second, about 48 a tick. The 18th tick shows
  // 964; the 19th would reach 1012, so the exact 1000 is shown and the timer cancelled.
  const auto show = [&label](double value) { label.setText(std::to_string(static_cast<int>(value))); };
  const double start = gold / 10.0;
  const double perSecond = (gold - start) / 1.5;
  show(start);
  engine::every(label, "scheduleShowCenterLabelNum", 0.08,
                [&label, show, gold, perSecond, value = start](double seconds) mutable {
                  value += seconds * perSecond;
                  if (value <= gold) return show(value);
                  show(gold);
                  engine::cancel(label, "scheduleShowCenterLabelNum");
                });
}

// Kept by the layer's own actions, which a reset ends.
void afterwards(EffectLayer& layer, std::function<void()> f) {
  layer.run(act::sequence({act::wait(1.5), act::call(std::move(f))}));
}

}  // namespace

// Type 1 is small for everybody; type 2 is large for the local player and small for the others;
// type 3 shows an item and is the one type allowed without gold. Other types and seats without a
// place show nothing.
void CatchNotices::addGoldNotice(int fishId, int seat, int type, int gold) {
  constexpr int kOfAnItem = 3;
  const auto winner = seatPlace(seat);
  if (!winner || (gold < 1 && type != kOfAnItem)) return;
  if (type == 1 || (type == 2 && !winner->isOwn)) addGoldNotice1(fishId, seat, gold);
  if (type == 2 && winner->isOwn) addGoldNotice2(1, gold);
  if (type == kOfAnItem) addGoldNotice3(fishId, seat, gold);
}

void CatchNotices::addGoldNotice1(int fishId, int seat, int gold) {
  const auto notice = createGoldNoticeNode(layer_, seat);
  if (!notice) return;
  createGoldNoticeDisk(*notice);
  createGoldNoticeFishName(*notice, fishId, gold);
}

// The level is not used: the notice is that of level 1, after the wait of afterwards.
void CatchNotices::addGoldNotice2(int /*level*/, int gold) {
  afterwards(layer_, [this, gold] { showCenterNotice(1, gold); });
}

void CatchNotices::addGoldNotice3(int fishId, int seat, int /*gold*/) {
  const auto notice = createGoldNoticeNode(layer_, seat);
  if (!notice) return;
  createGoldNoticeDisk(*notice);
  createGoldNoticeGoodsIcon(*notice);
  createGoldNoticeFishName(*notice, fishId, 0);
}

// Level 1 and level 4 have layouts of their own; the rest share kGood, where 2 and 3 differ by the
// picture put into it. The sound comes first, so it plays even if the layout can't be shown.
void CatchNotices::showCenterNotice(int level, int gold) {
  struct Notice {
    const char *layout, *sound, *number;
  };
  constexpr Notice kGreat{"GoldNotice1.csb", "notice_effect2.ogg", "rich_number"};
  constexpr Notice kGood{"GoldNotice2.csb", "notice_effect2.ogg", "rich_number"};
  constexpr Notice kGreatest{"GoldNotice3.csb", "notice_effect4.ogg", "bigwin_number"};
  const Notice& notice = level == 1 ? kGreat : level == 4 ? kGreatest : kGood;
  MusicMgr::getInstance().playSoundEffet(notice.sound);
  const auto shown = effects::showLayout(layer_, {568, 320}, notice.layout, 4);
  if (!shown) return;
  shown->setZ(1000);
  if (level == 2 || level == 3)
    widgets::setPicture(shown.get(), "rich_ani_01", "rich_ani_01_0" + std::to_string(level) + ".png");
  if (auto* const label = shown->find<engine::NumberLabel>(notice.number)) countUp(*label, gold);
}

// Below 100 the notice is small; 100 to 299 gives level 2, 300 to 999 level 1, and from 1000 on
// level 4. The levels are thus not in order of worth.
void CatchNotices::showCenterNoticeByMulti(int fishId, int seat, int gold, int multiple) {
  if (multiple < 100) return addGoldNotice1(fishId, seat, gold);
  showCenterNotice(multiple < 300 ? 2 : multiple < 1000 ? 1 : 4, gold);
}

void CatchNotices::showSpecialGoldNotice(int fishId, int seat, int gold, int multiple) {
  afterwards(layer_, [=, this] {
    // The room and the owner of the seat are looked up after the wait, since both may have changed
    // by then.
    const Room* const room = FishMgr::getInstance().room();
    if (room && room->seats().isOwn(seat))
      showCenterNoticeByMulti(fishId, seat, gold, multiple);
    else
      addGoldNotice1(fishId, seat, gold);
  });
}
