/*
 * Gives dropped cards their places before the seats and shows them on a layer of its own. Cards
 * enter through place, whether they fly in or lie there already, and leave when they fade, when
 * removePoker finds them or when their seat is cleared. cards_ holds weak pointers, so a card that
 * has faded frees its place without being signed off. Touching a card just sends a request, and
 * the card itself stays.
 */
#include "fishing/rooms/poker/poker_table.h"

#include <algorithm>

#include "fishing/world/desk_command.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

namespace {

constexpr int kOverRoom = 99;
constexpr char kFirstTip[] = "FirstSelfDropBallTip";

// The parent is checked too, since a card taken off the layer may still be held somewhere for a
// moment.
bool lies(const std::weak_ptr<DropPoker>& card) {
  const auto node = card.lock();
  return node && node->parent();
}

}  // namespace

void PokerTable::reset() {
  if (layer_) layer_->removeSelf();
  layer_ = nullptr;
  cards_ = {};
  // The tip may come once more after a reset.
  isTipPending_ = true;
}

void PokerTable::build(engine::Node& layout) {
  constexpr int kBehindPanels = -1;
  layer_ = std::make_shared<engine::Node>();
  layout.add(layer_, kBehindPanels);
}

void PokerTable::clear() {
  for (int seat = 0; seat < kSeats; ++seat) clearDropPokerBySeatID(seat);
}

void PokerTable::dropPokerBall(int seat, engine::Vec2 from, const mtCompPokerDrop& drop) {
  engine::Vec2 target;
  const auto card = place(seat, drop, target);
  if (!card) return;
  card->setPosition(from);
  card->startPokerAction(target);
  // Cards that lay there already bring no tip; it belongs to the first own card that flies in.
  if (seats_.isOwn(seat) && isTipPending_) showFirstDropTip();
}

void PokerTable::deskPokerBall(int seat, const mtCompPokerDrop& drop) {
  engine::Vec2 target;
  const auto card = place(seat, drop, target);
  if (!card) return;
  card->setPosition(target);
  card->waitPokerFadeOut();
}

// At the first place that is free. A seat without a cannon has none.
std::shared_ptr<DropPoker> PokerTable::place(int seat, const mtCompPokerDrop& drop, engine::Vec2& target) {
  constexpr float kOwnScale = 1.3f;
  // No layer exists before build or after reset, and then there is nowhere to put a card.
  if (!layer_ || !seats_.cannon(seat)) return nullptr;
  const auto card = engine::make<DropPoker>(drop, seats_.isOwn(seat));
  if (!card) return nullptr;
  // The callback holds a copy of the card's values, not the node, so the node does not keep itself
  // alive.
  card->touched = [this, wanted = drop.kPoker] { sendSelectPoker(wanted); };
  if (seats_.isOwn(seat)) card->setScale(kOwnScale);
  Places& places = cards_[seat];
  // With cards lying at places 1 and 3, the next one goes to place 2.
  auto free = std::ranges::find_if_not(places, lies);
  // When all 52 places are taken, the first one is given out again.
  if (free == places.end()) free = places.begin();
  *free = card;
  // Places are counted from 1, as ownPlace and placeBefore expect.
  target = calculatePokerBall(seat, static_cast<int>(free - places.begin()) + 1);
  layer_->add(card);
  return card;
}

engine::Vec2 PokerTable::calculatePokerBall(int seat, int number) const {
  if (seats_.isOwn(seat)) return poker::ownPlace(number);
  return poker::placeBefore(seats_.getPaoPosBySeatID(seat), seats_.map().onScreen(seat), number);
}

void PokerTable::removePoker(int seat, const mtCompPokerIt& card) {
  if (seat < 0 || seat >= kSeats) return;
  for (const auto& each : cards_[seat]) {
    const auto lying = each.lock();
    if (!lying || !lying->parent() || lying->card().ucType != card.ucType ||
        lying->card().ucValue != card.ucValue)
      continue;
    // Ends at the first match. The locked pointer keeps the card alive until its removal is done.
    return lying->removeSelf();
  }
}

bool PokerTable::isHasDropPokerBySeatID(int seat) const {
  return 0 <= seat && seat < kSeats && std::ranges::any_of(cards_[seat], lies);
}

void PokerTable::clearDropPokerBySeatID(int seat) {
  if (seat < 0 || seat >= kSeats) return;
  for (const auto& each : cards_[seat])
    if (const auto card = each.lock()) card->removeSelf();
  cards_[seat] = {};
}

void PokerTable::sendSelectPoker(const mtCompPokerIt& card) {
  // Once the player has touched a card he needs the tip no longer, even if its time is not over.
  if (engine::Node* const tip = view().child(kFirstTip)) tip->removeSelf();
  desk::send(mtDeskCISelectPoker{.kPoker = card});
}

// What to do with the first one.
void PokerTable::showFirstDropTip() {
  constexpr engine::Vec2 kPlace{568, 170};
  isTipPending_ = false;
  const auto tip = effects::addPicture(view(), kPlace, "poker_sc_drop_tip.png");
  tip->setName(kFirstTip);
  tip->setZ(kOverRoom);
  tip->setOpacity(0);
  tip->setScale(0.001f);
  // The tip is gone after 5.8 seconds: 0.5 to appear, 5 to stay and 0.3 to fade.
  tip->run(act::sequence({act::together({act::fadeIn(0.5), act::scaleTo(0.5, 1)}), act::wait(5),
                          act::fadeOut(0.3), act::removeSelf()}));
}
