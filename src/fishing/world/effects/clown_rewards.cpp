/*
 * Shows the items of a clown set from arrival to payment. Items are nodes under clownRewards(),
 * named by seat, set and index, and later calls find them again by that name alone. Adding an item
 * shifts the earlier ones, removal with a delay gathers them and flashes the valuable kinds, and
 * settle shows the gold. The delayed steps run on their own timers and actions, so the caller's
 * delays decide how they follow each other.
 */
#include "fishing/world/effects/clown_rewards.h"

#include <algorithm>
#include <cmath>

#include "core/music_mgr.h"
#include "core/random.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/effects/floating_number.h"
#include "fishing/world/marks.h"
#include "fishing/world/seat_place.h"
#include "ui/kit/effects.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;
using engine::Action;
using engine::Node;
using engine::Vec2;

namespace {

constexpr int kPlaces = 4;
constexpr float kItemWidth = 60;
constexpr int kArriving = 1;  // a tag

// Where the items of a seat stand.
struct Row {
  Vec2 middle;
  float scale;
};
// The scale also narrows the spacing: items of other players stand 60 * 0.7 = 42 apart.
Row rowOf(const SeatPlace& seat) {
  return seat.isOwn ? Row{{568, 490}, 1} : Row{seat.above(150), 0.7f};
}

// The place of each of the first n items.
std::vector<Vec2> places(int n, const clown::Kinds& kinds, const Row& row) {
  // inRow runs from left to right, while the result is in the order of `kinds`. n must not exceed
  // kPlaces, or inRow is empty and the indices have nothing to point at.
  const auto inRow = clown::calculatePosByNum(n, kItemWidth, row.middle, row.scale);
  std::vector<Vec2> result;
  for (const int index : clown::calculatePosIdx(n, kinds))
    result.push_back(inRow[static_cast<std::size_t>(index)]);
  return result;
}

bool isKind(int kind) {
  return 1 <= kind && kind <= kPlaces;
}

// The index is the item's position in `kinds`, not its place in the row, so the name holds while
// the item moves about.
std::string itemName(int seat, int set, int index) {
  return "clown_rw_" + std::to_string(seat) + "_" + std::to_string(set) + "_" + std::to_string(index);
}

std::shared_ptr<Node> addItem(Node& items, const std::string& name, int kind, Vec2 place, float scale) {
  // An item added twice replaces the earlier one, so a name stays unique.
  if (Node* const before = items.child(name)) before->removeSelf();
  auto item = effects::addPicture(items, place, "clown_rw_" + std::to_string(kind) + ".png");
  item->setName(name);
  item->setScale(scale);
  return item;
}

Action squash(float scale) {
  return act::sequence({act::scaleTo(0.1, scale, 0.85f * scale), act::scaleTo(0.1, scale, 1.2f * scale),
                        act::scaleTo(0.1, scale)});
}

// In an arc away from the nearer edge.
Action flyIn(Vec2 from, Vec2 place) {
  const float aside = from.x > engine::kDesign.width / 2 ? 100 : -100;
  // A third of the height between start and goal, taken as positive: 300 apart gives control
  // points 100 and 200 above the start, whether the goal is higher or lower.
  const float rise = std::floor(std::abs(from.y - place.y) / 3);
  return act::curveTo(1, from + Vec2{aside, rise}, from + Vec2{2 * aside, 2 * rise}, place);
}

// Ten steps of a number that looks like any, then the whole.
void countUp(engine::NumberLabel& label, int gold) {
  // 5000 gold gives 500 - 128 less a random part, so the ninth step is still well short of the
  // whole. With 1000 gold the step would be negative and becomes 0: the label stays at 0 until the
  // tenth tick shows the gold.
  const int step = std::max(0, gold / 10 - 128 - Random().below(128));
  label.setText("0");
  engine::every(
      label, "Tgoldnum", 0.1,
      [&label, gold, step, shown = 0](double) mutable {
        label.setText(std::to_string(++shown < 10 ? shown * step : gold));
      },
      10);
}

}  // namespace

// Items.

void ClownRewards::addClownBossReward(int seat, int set, const clown::Kinds& kinds, int kind, Vec2 from) {
  const auto winner = seatPlace(seat);
  if (!winner || !isKind(kind)) return;
  // The new item is the last one of its kind. For kinds 2,3,2,0 and kind 2 the index is 2, so the
  // row has three places: the new 2 takes the left one, the earlier 2 the middle and the 3 the
  // right.
  int index = kPlaces - 1;
  while (index > 0 && kinds[static_cast<std::size_t>(index)] != kind) --index;
  const Row row = rowOf(*winner);
  const std::vector<Vec2> inRow = places(index + 1, kinds, row);
  const Vec2 place = inRow.back();
  Node& items = layer_.clownRewards();
  const auto item = addItem(items, itemName(seat, set, index), kind, winner->isOwn ? from : place, row.scale);
  if (winner->isOwn) {
    // It lands after 0.5 + 1 = 1.5 seconds. The tag lets the next arrival stop this action if it
    // is still running.
    item->run(act::sequence({act::wait(0.5), flyIn(from, place), squash(row.scale)}), kArriving);
    MusicMgr::getInstance().playSoundEffet("clown_rw_appear.ogg");
  } else {
    item->setVisible(false);
    item->run(act::sequence({act::wait(0.25), act::show(), squash(row.scale)}), kArriving);
  }
  // An earlier item may still be flying or squashed. Its arrival has to stop before the move, or
  // both would set its position; the scale is then put back to 1, that of the player's own row.
  const auto settleDown = [](Node& earlier) {
    earlier.stopAction(kArriving);
    earlier.setScale(1);
  };
  for (int i = 0; i < index; ++i) {
    Node* const earlier = items.child(itemName(seat, set, i));
    if (!earlier) continue;
    const Action move = act::moveTo(0.25, inRow[static_cast<std::size_t>(i)]);
    // The wait of 1.25 and the move of 0.25 end just as the new item lands at 1.5 seconds.
    // Elsewhere nothing flies, so the others close up at once.
    earlier->run(winner->isOwn ? act::sequence({act::wait(1.25), act::callWith(settleDown), move}) : move);
  }
}

// Sets up a row without any show. The number of valid kinds decides how many leading entries are
// looked at, so the items have to fill `kinds` from the front.
void ClownRewards::addCurClownBossReward(int seat, int set, const clown::Kinds& kinds) {
  const auto winner = seatPlace(seat);
  if (!winner) return;
  const Row row = rowOf(*winner);
  const std::vector<Vec2> inRow = places(static_cast<int>(std::ranges::count_if(kinds, isKind)), kinds, row);
  for (std::size_t i = 0; i < inRow.size(); ++i)
    if (isKind(kinds[i]))
      addItem(layer_.clownRewards(), itemName(seat, set, static_cast<int>(i)), kinds[i], inRow[i], row.scale);
}

void ClownRewards::removeClownBossReward(float delay, int seat, const clown::Kinds& kinds, int set) {
  const auto winner = seatPlace(seat);
  if (!winner) return;
  const Row row = rowOf(*winner);
  const Action merge = act::call([] { MusicMgr::getInstance().playSoundEffet("clown_rw_merge.ogg"); });
  // Only the item of the last slot carries the sound, so it is heard once for a set, when the
  // items have met in the middle.
  for (int i = 0; i < kPlaces; ++i)
    if (Node* const item = layer_.clownRewards().child(itemName(seat, set, i)))
      item->run(act::sequence({act::wait(delay), act::moveTo(0.3, row.middle),
                               i == kPlaces - 1 ? merge : Action(), act::fadeOut(0.15), act::removeSelf()}));

  // All that make the set valuable flash up: four different ones, or those that came more than once.
  constexpr float kFlashWidth = 300;
  const clown::Rating rating = clown::calculateClownBossRewardType(kinds);
  std::vector<int> flashing;
  if (rating.distinct == kPlaces)
    flashing.assign(kinds.begin(), kinds.end());
  else
    for (int kind = 1; kind <= kPlaces; ++kind)
      if (rating.counts[static_cast<std::size_t>(kind - 1)] > 1) flashing.push_back(kind);
  const auto inRow =
      clown::calculatePosByNum(static_cast<int>(flashing.size()), kFlashWidth, row.middle, row.scale);
  for (std::size_t i = 0; i < flashing.size(); ++i)
    displayClownBossRewardType(delay + 0.45, inRow[i], flashing[i], row.scale);
}

void ClownRewards::displayClownBossRewardType(double delay, Vec2 place, int kind, float scale) {
  // The flash hangs on the layer itself, so clearing clownRewards() does not take it away.
  const auto flash = effects::addPicture(layer_, place, "clown_rw_eff_" + std::to_string(kind) + ".png");
  flash->setScale(scale * 0.01f);
  flash->setVisible(false);
  flash->run(act::sequence({act::wait(delay), act::show(),
                            act::together({act::scaleTo(0.1, scale * 4.6f), act::fadeTo(0.1, 160)}),
                            act::fadeOut(0.3), act::removeSelf()}));
}

// Needs no seat place, so it also clears the items of a player who has left.
void ClownRewards::removeClownBossReward(int seat, int set) {
  for (int i = 0; i < kPlaces; ++i)
    if (Node* const item = layer_.clownRewards().child(itemName(seat, set, i))) item->removeSelf();
}

void ClownRewards::removeAllClownBossReward() {
  layer_.clownRewards().removeChildren();
}

// What the set is worth.

void ClownRewards::showClownBossTreasures(float delay, int seat, int set, const clown::Kinds& kinds,
                                          int gold) {
  if (!seatPlace(seat)) return;
  // The rating is worked out now and kept by the timer, so later changes to `kinds` don't matter.
  const std::string rating = clown::ratingPicture(clown::calculateClownBossRewardType(kinds));
  engine::once(layer_, "EffectClownBossTreasures_" + std::to_string(seat) + "_" + std::to_string(set), delay,
               [=, this] { settle(seat, rating, gold); });
}

void ClownRewards::settle(int seat, const std::string& rating, int gold) {
  constexpr int kOnTop = 1000;
  Room* const room = FishMgr::getInstance().room();
  const bool isOwn = room && room->seats().isOwn(seat);
  // Done before the seat is looked up, so the player's gold is booked even if no panel can be
  // shown. DropGold's destructor waits for this count to be 0 before it clears the user info,
  // hence the decrease here and the floor at 0.
  if (isOwn && gold > 0) {
    room->noticeSelfGold(gold);
    int& waiting = worldMarks().g_CountSelfClownGoldCnt;
    waiting = std::max(0, waiting - 1);
  }
  const auto winner = seatPlace(seat);
  if (!winner) return;  // has left meanwhile
  MusicMgr::getInstance().playSoundEffet("clown_rw_settle.ogg");
  const auto panel =
      effects::showLayout(layer_, isOwn ? Vec2{568, 270} : winner->above(150), "ClownGold.csb", 2);
  if (panel) panel->setZ(kOnTop);
  if (panel && !isOwn) panel->setScale(0.7f);
  engine::setVisible(panel.get(), "Sptorbullet", gold == 0);
  engine::setVisible(panel.get(), "Tgoldnum", gold != 0);
  engine::setVisible(panel.get(), "Spjoker", !rating.empty());
  if (!rating.empty()) widgets::setPicture(panel.get(), "Spjoker", rating);
  if (gold <= 0) return;
  if (auto* const label = engine::find<engine::NumberLabel>(panel.get(), "Tgoldnum")) countUp(*label, gold);
  layer_.gold.addGoldValueNumAtUser(0, 0, seat, gold);
}

// A multiple of 1 or less changes nothing and is not shown. After the delay the label pops up,
// settles, then swells to 3.2 times while fading, 0.75 seconds in all.
void ClownRewards::showCriticalEffect(float delay, int seat, int multiple) {
  constexpr int kOnTop = 1000;
  const auto winner = seatPlace(seat);
  if (!winner || multiple <= 1) return;
  const float scale = winner->isOwn ? 1 : 0.5f;
  const auto label = criticalLabel(multiple);
  label->setPosition(winner->isOwn ? Vec2{528, 320} : winner->above(150) - Vec2{20, 0});
  label->setScale(scale);
  label->setVisible(false);
  layer_.add(label, kOnTop);
  label->run(act::sequence({act::wait(delay), act::show(), act::scaleTo(0.1, 1.2f * scale),
                            act::scaleTo(0.05, scale),
                            act::together({act::scaleTo(0.35, 3.2f * scale), act::fadeTo(0.35, 160)}),
                            act::fadeOut(0.25), act::removeSelf()}));
}

void ClownRewards::showClownBossProp(float delay, int seat, int set, Vec2 from, const stFishDeadInfo& items) {
  const auto winner = seatPlace(seat);
  if (!winner) return;
  const Vec2 start = winner->isOwn ? from : winner->above(150);
  engine::once(layer_, "EffectClownBossProp_" + std::to_string(seat) + "_" + std::to_string(set), delay,
               [=, this] { layer_.items.addProp(start, items); });
}
