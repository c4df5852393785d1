/*
 * Finds, fills, moves and hides the widgets that the layout holds for each seat. They are looked
 * up by name at each use, so only a weak pointer to the layout is kept, and counters() and pop()
 * give null for kNoSeat. build() has to come first: it notes in homes_ where each counter panel
 * rests, and the slides and goldPlace() reckon from there. own_, set by chooseOwn(), decides which
 * of a seat's two info panels pop() looks for.
 */
#include "fishing/rooms/seat_panels.h"

#include "core/format.h"
#include "core/player/user_data.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

constexpr UserSeat kAllSeats[] = {kBottomLeft, kBottomRight, kTopRight, kTopLeft};

void setHead(engine::Node* panel, int icon) {
  constexpr int kFirstIcon = 3;  // of a player who has chosen none
  widgets::setPicture(panel, "Image_2", formatText("select_head_icon_%d.png", icon == 0 ? kFirstIcon : icon));
}

void setCounter(engine::Node* panel, std::string_view counter, std::int64_t value) {
  constexpr float kScale = 0.71f;
  engine::setNumber(panel, counter, value);
  if (auto* number = engine::find(panel, counter)) number->setScale(kScale);
}

}  // namespace

void SeatPanels::build(engine::Node& layout) {
  forget();
  layout_ = engine::weak(&layout);
  for (const UserSeat seat : kAllSeats) {
    for (const char* name : {"USER_INFO_%d", "USER_SELF_INFO_%d"})
      engine::setVisible(&layout, formatText(name, seat), false);
    if (engine::Node* const panel = counters(seat)) {
      // The resting place must be noted before the panel is moved, since hidden() is reckoned from
      // it.
      homes_[seat] = panel->position();
      panel->setVisible(false);
      panel->setPosition(hidden(seat));
    }
  }
}

// Panels are in place 1.05 s after the call: 0.7 s of waiting and 0.35 s of moving. Visibility is
// left to setShown().
void SeatPanels::slideIn() {
  for (const UserSeat seat : kAllSeats) {
    engine::Node* const panel = counters(seat);
    if (!panel) continue;
    panel->stopActions();
    panel->run(act::sequence({act::wait(0.7), act::moveTo(0.35, homes_[seat])}));
  }
}

void SeatPanels::changeGround(const std::string& picture, bool slides) {
  constexpr double kSlide = 0.35, kAway = 0.65;
  for (const UserSeat seat : kAllSeats) {
    engine::Node* const panel = counters(seat);
    if (!panel) continue;
    // Holds its own copy of the name, because in a slide it runs after the caller's string may
    // have gone.
    const auto change = [panel, picture] { widgets::setPicture(panel, "Sprite_bg", picture); };
    if (!slides) {
      change();
      continue;
    }
    // Ends a slide still under way, so that two do not pull at one panel. Both ends come from
    // homes_, so a panel caught halfway still returns to its place; the whole takes 0.35 + 0.65 +
    // 0.35 = 1.35 s.
    panel->stopActions();
    panel->run(act::sequence({act::moveTo(kSlide, hidden(seat)), act::call(change), act::wait(kAway),
                              act::moveTo(kSlide, homes_[seat])}));
  }
}

engine::Vec2 SeatPanels::hidden(UserSeat seat) const {
  constexpr float kBeyondEdge = 200;
  return homes_[seat] + engine::Vec2{0, isTop(seat) ? kBeyondEdge : -kBeyondEdge};
}

engine::Node* SeatPanels::counters(UserSeat seat) const {
  return seat == kNoSeat ? nullptr : engine::find(layout_.lock().get(), formatText("UserInfo_%d", seat));
}

void SeatPanels::setShown(UserSeat seat, bool shown) {
  if (engine::Node* const panel = counters(seat)) panel->setVisible(shown);
}

void SeatPanels::setGold(UserSeat seat, std::int64_t gold) {
  setCounter(counters(seat), "user_gold_num", gold);
}

void SeatPanels::setDiamonds(UserSeat seat, std::int64_t diamonds) {
  setCounter(counters(seat), "user_diamond_num", diamonds);
}

engine::Vec2 SeatPanels::goldPlace(UserSeat seat) const {
  const engine::Node* const panel = counters(seat);
  if (!panel) return {};
  const engine::Node* const icon = panel->find("gold");
  // Uses the resting place instead of the current position, so coins aim right even while the
  // panel is sliding.
  return homes_[seat] + (icon ? icon->position() : engine::Vec2{});
}

void SeatPanels::scaleGoldIcon(UserSeat seat, float delay, float scale) {
  engine::Node* const icon = engine::find(counters(seat), "gold");
  if (!icon) return;
  // The scale is relative to the icon's resting size: 1.5 on a coin resting at 1.33 swells to
  // 1.995 and goes back to 1.33.
  const float rest = iconScales_[seat];
  icon->run(act::sequence({act::wait(delay), act::scaleTo(0.2, scale * rest), act::scaleTo(0.1, rest)}));
}

void SeatPanels::setIcons(UserSeat seat, const std::string& upper, const std::string& lower) {
  engine::Node* const panel = counters(seat);
  if (!panel) return;
  widgets::setPicture(panel, "gold", upper);
  widgets::setPicture(panel, "diamond", lower);
  // Remembered so that scaleGoldIcon() returns to this size and not to that of the former picture.
  iconScales_[seat] = 1;
  for (const char* const icon : {"gold", "diamond"})
    if (engine::Node* const node = panel->find(icon)) node->setScale(1);
}

engine::Node* SeatPanels::pop(UserSeat seat) const {
  if (seat == kNoSeat) return nullptr;
  return engine::find(layout_.lock().get(),
                      formatText(seat == own_ ? "USER_SELF_INFO_%d" : "USER_INFO_%d", seat));
}

void SeatPanels::chooseOwn(UserSeat seat, int icon) {
  // Must precede the change of own_: afterwards pop() would look for the other panel at the old
  // seat, and an open one there would stay on screen.
  hidePops();
  own_ = seat;
  const bool otherSet = UserData::getInstance().selectPicture == 1;
  setHead(pop(seat), icon);
  widgets::setPicture(pop(seat), "Sprite_35",
                      otherSet ? "tips_roleshow_bill_ios.png" : "tips_roleshow_bill.png");
}

void SeatPanels::showPop(UserSeat seat, const Card& card) {
  hidePops();
  engine::Node* const panel = pop(seat);
  if (!panel) return;
  panel->setVisible(true);
  setHead(panel, card.icon);
  widgets::setLine(panel, "USER_NICKNAME", card.nickname);
  engine::setNumber(panel, "USER_LEVEL", card.level);
  engine::setNumber(panel, "VIP_MARK/VIP_NUM", card.vipLevel);
  engine::setNumber(panel, "USER_CANNON_LEVEL", card.cannon);
  engine::setNumber(panel, "USER_GOLD", card.gold);
}

void SeatPanels::hidePops() {
  for (const UserSeat seat : kAllSeats) hidePop(seat);
}

void SeatPanels::hidePop(UserSeat seat) {
  if (engine::Node* const panel = pop(seat)) panel->setVisible(false);
}

bool SeatPanels::isPopShown(UserSeat seat) const {
  const engine::Node* const panel = pop(seat);
  return panel && panel->isVisible();
}
