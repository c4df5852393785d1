/*
 * Keeps the player's cards as sprites, left to right in cards_, and turns touches into a
 * selection. While the finger moves, cards are only shaded; when it lifts, touchEndQuickSelectCard
 * lowers the shaded cards that were raised and raises others. The sprite itself remembers whether
 * it is selected, and its place follows from its index and that flag. So arrange has to run after
 * each change to cards_.
 */
#include "games/cards/landlord/table/hand_cards.h"

#include <algorithm>

#include "games/cards/landlord/rules/card_types.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr float kMiddle = 636, kHeight = 88, kRaised = 35, kWidest = 848, kUsualSpace = 53;
constexpr double kSlide = 0.2;

bool isSame(mtDdzCardInfo a, mtDdzCardInfo b) {
  // A wildcard is matched by type alone, so a play can name it with another value than it has in
  // the hand.
  const bool isWild = mtCardAI::isRascal(a);
  return a.cardType == b.cardType && (isWild || a.cardValue == b.cardValue);
}

}  // namespace

// Places.

Vec2 HandCards::placeOf(std::size_t index, bool raised) const {
  // Up to 17 cards keep the usual space. 16 gaps of 53 make 848, just kWidest, so nothing jumps
  // when more are squeezed in: 20 cards stand about 44.6 apart. There must be at least one card,
  // or size() - 1 wraps around.
  constexpr std::size_t kRoomy = 17;
  const auto gaps = static_cast<float>(cards_.size() - 1);
  const float space = cards_.size() > kRoomy ? kWidest / gaps : kUsualSpace;
  return {kMiddle - gaps * space / 2 + static_cast<float>(index) * space, kHeight + (raised ? kRaised : 0)};
}

void HandCards::arrange(double seconds) {
  for (std::size_t i = 0; i < cards_.size(); ++i) {
    DDZCardSprite& card = *cards_[i];
    // An older slide would go on pulling the card to its former place.
    card.stopActions();
    card.setScale(1);
    card.setZ(static_cast<int>(i));
    const Vec2 place = placeOf(i, card.isSelect());
    seconds > 0 ? card.run(act::moveTo(seconds, place)) : card.setPosition(place);
  }
}

void HandCards::raise(DDZCardSprite& card, bool raised, double seconds) {
  card.setSelect(raised);
  // The card must be one of cards_, since its index gives the place.
  const auto found = std::ranges::find(cards_, &card, &Card::get);
  const Vec2 place = placeOf(static_cast<std::size_t>(found - cards_.begin()), raised);
  card.stopActions();
  seconds > 0 ? card.run(act::moveTo(seconds, place)) : card.setPosition(place);
}

// Coming and going.

void HandCards::initSelfHandCard(const DdzCards& hand) {
  for (const Card& card : cards_) card->removeSelf();
  cards_.clear();
  // Walked backwards: the last card of the hand comes to stand leftmost. What is no card is left
  // out.
  for (int i = hand.size() - 1; i >= 0; --i)
    if (Card card = DDZCardSprite::create(hand[i])) {
      holder_.add(card);
      cards_.push_back(std::move(card));
    }
  arrange(0);
}

void HandCards::addCard(mtDdzCardInfo card) {
  Card added = DDZCardSprite::create(card);
  if (!added) return;
  holder_.add(added);
  const auto isLower = [&](const Card& each) { return orderOf(each->card()) < orderOf(card); };
  // Before the first lower card, so after its equals, or at the right end when none is lower.
  cards_.insert(std::ranges::find_if(cards_, isLower), std::move(added));
  for (const Card& each : cards_) each->setBlack(false);
  arrange(0);
}

std::vector<std::shared_ptr<DDZCardSprite>> HandCards::take(const DdzCards& play) {
  std::vector<Card> taken;
  for (const mtDdzCardInfo card : play) {
    const auto found = std::find_if(cards_.rbegin(), cards_.rend(),
                                    [&](const Card& each) { return isSame(each->card(), card); });
    // A card that isn't in the hand is skipped, so the result can be shorter than the play.
    if (found == cards_.rend()) continue;
    taken.push_back(*found);
    // The base of a reverse iterator is one to the right of its card, hence the step. Erasing at
    // once lets two equal cards of a play take two sprites.
    cards_.erase(std::next(found).base());
  }
  // A finger still down no longer counts: its lifting will select nothing.
  isDragging_ = false;
  for (const Card& card : cards_) card->setBlack(false);
  arrange(kSlide);
  return taken;
}

// Selecting.

DdzCards HandCards::getSelfSelectCards() const {
  DdzCards selected;
  for (const Card& card : cards_)
    if (card->isSelect()) selected.add(card->card());
  mtCardAI::Sort(selected);
  return selected;
}

HandCards::Card HandCards::find(mtDdzCardInfo card) const {
  // Raised cards are passed over. As raise sets the flag at once, select finds another sprite for
  // the second of two equal cards.
  const auto found = std::ranges::find_if(
      cards_, [&](const Card& each) { return !each->isSelect() && isSame(each->card(), card); });
  return found == cards_.end() ? nullptr : *found;
}

void HandCards::select(const DdzCards& cards) {
  cancelAllSelectCard();
  for (const mtDdzCardInfo card : cards)
    if (const Card found = find(card)) raise(*found, true, kSlide);
}

void HandCards::cancelAllSelectCard() {
  for (const Card& card : cards_) {
    card->setBlack(false);
    if (card->isSelect()) raise(*card, false, kSlide);
  }
}

// The topmost is the rightmost.
HandCards::Card HandCards::at(Vec2 design) const {
  const auto covers = [&](const Card& card) {
    const Vec2 local = card->toLocal(design);
    return 0 <= local.x && local.x <= card->size().width && 0 <= local.y && local.y <= card->size().height;
  };
  // Cards further right lie higher, so the search begins there.
  const auto found = std::find_if(cards_.rbegin(), cards_.rend(), covers);
  return found == cards_.rend() ? nullptr : *found;
}

bool HandCards::onTouchBegan(const engine::Touch& touch) {
  const Card card = at(touch.position);
  if (!card) {
    cancelAllSelectCard();
    changed();
    return false;
  }
  card->setBlack(true);
  // Held weakly, as the card can leave the hand during the drag.
  lastTouched_ = card;
  return isDragging_ = true;
}

// A finger that comes back gives the last card up.
void HandCards::onTouchMoved(const engine::Touch& touch) {
  const Card card = at(touch.position), last = lastTouched_.lock();
  if (!isDragging_ || !card || card == last) return;
  // A card already shaded means the finger has turned back. After A, B, C and back to B, C loses
  // its shade and B keeps it.
  if (card->isBlack() && last)
    last->setBlack(false);
  else
    card->setBlack(true);
  lastTouched_ = card;
}

void HandCards::onTouchEnded() {
  if (!std::exchange(isDragging_, false)) return;
  touchEndQuickSelectCard();
  changed();
}

void HandCards::onTouchCancelled() {
  isDragging_ = false;
  cancelAllSelectCard();
  changed();
}

// What the finger has passed over changes its state.
// Of many cards that are no play together only a straight is taken.
void HandCards::touchEndQuickSelectCard() {
  constexpr int kFew = 4;
  DdzCards passed;
  // Shaded cards that were raised go down here; the others are collected, to be raised at the end.
  for (const Card& card : cards_) {
    if (!card->isBlack()) continue;
    card->setBlack(false);
    if (card->isSelect())
      raise(*card, false, 0);
    else
      passed.add(card->card());
  }
  mtCardAI::Sort(passed);
  const bool isNoPlay = mtCardAI::Type(passed) <= kDdzNothing && !mtCardAI::cardHasRascal(passed);
  // If 3 4 5 6 7 9 are passed over and a straight is found in them, only that rises. Without one,
  // with four cards or fewer, or with a wildcard among them, all rise.
  if (passed.size() > kFew && isNoPlay)
    if (const DdzCards straight = mtCardAI::findCardStraight(passed); !straight.empty()) passed = straight;
  for (const mtDdzCardInfo card : passed)
    if (const Card found = find(card)) raise(*found, true, 0);
}
