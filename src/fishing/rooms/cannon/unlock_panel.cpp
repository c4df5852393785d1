/*
 * Shows five cards around the cannon's highest level and moves them on when a level is gained.
 * cards_ is kept in order from left to right, so a card's index gives both its place and its
 * level. show() fills the cards; moveUnlockPaoItems slides them, rotates the array to match and
 * has show() fill them again. The cards are held weakly, and two timers on the dialog's node time
 * the move.
 */
#include "fishing/rooms/cannon/unlock_panel.h"

#include <algorithm>
#include <string>

#include "core/format.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "fishing/world/cannon/pao_tai.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

// The first timer refills the cards after the slide; the second does nothing when it fires and
// only marks the time in which isMoving() is true.
constexpr char kMoved[] = "moved", kMoving[] = "moving";
constexpr int kReached = 2;  // the card of the next level, before it moves on
constexpr engine::Vec2 kPlaces[] = {{220, 310}, {390, 310}, {568, 310}, {746, 310}, {916, 310}};

// What a card shows.
enum Kind { kUnlocked = 1, kNext = 2, kLater = 4 };
// The kinds are bits, so one part can belong to several: kNext | kLater is 6, which meets kLater
// (4) but not kUnlocked (1).
constexpr struct {
  const char* name;
  int kinds;
} kParts[] = {
    {"Sprite_itembg_light", kNext},   {"Sprite_mask", kNext | kLater},    {"Sprite_lock", kNext | kLater},
    {"Sprite_btn_unlock", kUnlocked}, {"Sprite_diamond", kNext | kLater}, {"AtlasLabel_diamondnum", kNext},
    {"Sprite_diamond_none", kLater},  {"Sprite_giveico", kNext | kLater}, {"Sprite_coin", kNext | kLater},
    {"AtlasLabel_coinnum", kNext},    {"Sprite_coin_none", kLater},
};

// Long numbers are written smaller.
void setNumber(engine::Node& card, const char* name, int number, int longFrom, float longScale,
               float longestScale) {
  constexpr int kLongestFrom = 100000;
  engine::Node* const label = card.find(name);
  if (!label) return;
  engine::setNumber(&card, name, number);
  // With longFrom at 10000, 9999 keeps its full size, 10000 gets longScale and 100000 gets
  // longestScale.
  label->setScale(number >= kLongestFrom ? longestScale : number >= longFrom ? longScale : 1);
}

void setTouchable(engine::Node& card, bool on) {
  for (const char* button : {"Image_itembg", "Image_paoitem_unlock_btn"})
    engine::setTouchable(&card, button, on);
}

// Moves a part of the card again and again; without an action it stands still.
void attract(engine::Node& card, const char* name, const engine::Action& action) {
  constexpr int kTimes = 100;
  engine::Node* const part = card.find(name);
  if (!part) return;
  // The cards are filled again and again, and without the stop the old motion would run on beside
  // the new one.
  part->stopActions();
  part->setRotation(0);
  if (part->isVisible()) part->run(act::repeat(action, kTimes));
}

void setKind(engine::Node& card, Kind kind) {
  static const engine::Action kRock =
      act::sequence({act::rotateTo(0.1, -10), act::rotateTo(0.1, 0), act::rotateTo(0.1, 10),
                     act::rotateTo(0.1, 0), act::wait(1.6)});
  static const engine::Action kPulse =
      act::sequence({act::scaleTo(0.1, 0.8f), act::scaleTo(0.1, 1), act::wait(0.2)});
  // Visibility is set before attract(), which starts a motion only on a visible part.
  for (const auto& [name, kinds] : kParts) engine::setVisible(&card, name, (kinds & kind) != 0);
  attract(card, "Sprite_lock", kRock);
  attract(card, "Sprite_itembg_light", kPulse);
}

void showLevel(engine::Node& card, int level, const PaoTai& cannon) {
  constexpr float kNextScale = 1.2f;
  const int next = cannon.levels.getimaxLevel() + 1;
  const stCannonMuliInfo row = FishData::getInstance().getCannonMuliInfo(level);
  // Level 1 and below have no card, nor has a level without a GOLD_VALE in the table. With highest
  // level 1, the two cards on the left are therefore hidden.
  card.setVisible(level > 1 && row.GOLD_VALE > 0);
  card.setScale(level == next ? kNextScale : 1);
  setTouchable(card, level == next);
  setKind(card, level < next ? kUnlocked : level == next ? kNext : kLater);
  setNumber(card, "AtlasLabel_paolevel", row.GOLD_VALE, 1000, 0.85f, 0.75f);
  setNumber(card, "AtlasLabel_diamondnum", row.SHOT_UNLOCK_DIAMOND, 10000, 0.85f, 0.75f);
  setNumber(card, "AtlasLabel_coinnum", row.SHOT_UNLOCK_AWARD_GOLD, 10000, 0.8f, 0.7f);
  widgets::setPicture(&card, "Sprite_paoicon", formatText("cannon_%d.png", cannon.look.row().GUN_RES));
}

}  // namespace

void UnlockPanel::open(const PaoTai& cannon) {
  engine::Node* const panel = dialog_.open("PopUnlockPao.csb");
  if (!panel) return;
  for (int i = 0; i < kCards; ++i) {
    engine::Node* const card = panel->find(formatText("Node_%d", i));
    if (card) card->setPassesOpacity(true);
    cards_[i] = engine::weak(card);
  }
  show(cannon);
}

void UnlockPanel::remove() {
  if (engine::Node* const panel = dialog_.node()) panel->removeSelf();
}

void UnlockPanel::show(const PaoTai& cannon) {
  // With highest level 7 the cards show 6 to 10, and level 8 falls on index kReached. The count
  // goes on past a missing card, so the others keep their levels.
  int level = cannon.levels.getimaxLevel() - 1;
  for (const auto& each : cards_) {
    if (const auto card = each.lock()) showLevel(*card, level, cannon);
    ++level;
  }
}

bool UnlockPanel::isMoving() const {
  return isOpen() && engine::isScheduled(*dialog_.node(), kMoving);
}

void UnlockPanel::moveUnlockPaoItems(const PaoTai& cannon) {
  constexpr double kSeconds = 0.5;
  if (!isOpen()) return;
  if (const auto reached = cards_[kReached].lock()) setKind(*reached, kUnlocked);
  for (int i = 0; i < kCards; ++i) {
    const auto card = cards_[i].lock();
    if (!card) continue;
    card->setScale(1);
    setTouchable(*card, false);
    // The first card fades out, jumps to the last place and fades in within 0.7 seconds, while the
    // others move one place to the left.
    card->run(
        i > 0 ? act::moveTo(kSeconds, kPlaces[i - 1])
              : act::sequence({act::fadeOut(kSeconds), act::place(kPlaces[kCards - 1]), act::fadeIn(0.2)}));
  }
  // Brings the array in line with the new places. After a step from 7 to 8 the cards stand for 7
  // to 10, and the one that showed 6 is refilled as 11.
  std::rotate(cards_.begin(), cards_.begin() + 1, cards_.end());
  // The callback shares ownership of the cannon, so it is still there when the cards are refilled.
  engine::once(
      *dialog_.node(), kMoved, kSeconds,
      [this, cannon = std::static_pointer_cast<const PaoTai>(cannon.shared_from_this())] { show(*cannon); });
  engine::once(*dialog_.node(), kMoving, 2 * kSeconds, [] {});
}
