/*
 * Plays a deal as a chain of timed steps: shuffling, dealing, opening all but one card of each
 * hand, then turning that card hand by hand. updateAllCard() has to come first, because it stores
 * the deal and prepares the faces that the later steps merely uncover. Hand 0 is the banker's, and
 * hand n shows the result of area n - 1. The flying cards belong to the deck; the hands have cards
 * of their own, which appear when those land.
 */
#include "games/cards/niuniu/hands_view.h"

#include <string>
#include <utility>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr int kHands = 5, kCards = 5, kDeck = 54, kDealt = kHands * kCards;
constexpr char kStep[] = "deal step", kDraw[] = "draw";

void playSound(const std::string& file) {
  MusicMgr::getInstance().playSoundEffet(file, false, kSoundNiuNiu, true);
}

void showFace(engine::Node* card) {
  engine::setVisible(card, "Image_card_back", false);
}

// Card 2 is the middle: the five lie at -60, -30, 0, 30 and 60.
float slotX(int card) {
  return static_cast<float>(card - 2) * 30;
}

// In the place of the result, whose panel has words only for who has won or lost.
void showDraw(engine::Node& hand) {
  constexpr float kFont = 22;
  const auto word = engine::make<engine::Text>(texts::get("NN_DRAW"), kFont);
  // The name lets initNodeAnchorChild() find the word and remove it before the next deal.
  word->setName(kDraw);
  word->setPosition(0, 72);
  word->setBold();
  hand.add(word);
}

}  // namespace

engine::Node* HandsView::hand(int hand) const {
  return engine::find(table_.layout(), formatText("Node_anchor_%02d", hand));
}

engine::Node* HandsView::card(int hand, int card) const {
  return engine::find(this->hand(hand), formatText("Image_card_%d", card));
}

void HandsView::after(double seconds, std::function<void()> step) {
  // All steps share one key, so a single cancel breaks the chain wherever it is.
  engine::once(table_, kStep, seconds, std::move(step));
}

void HandsView::stop() {
  // Only the next step is dropped; movements that cards have already begun run to their end.
  engine::cancel(table_, kStep);
}

void HandsView::initNodeAnchorChild() {
  for (int each = 0; each < kHands; ++each) {
    for (int i = 0; i < kCards; ++i)
      if (engine::Node* const card = this->card(each, i)) {
        // A movement left from an interrupted deal would otherwise carry the card away from its
        // place again.
        card->stopActions();
        card->setPosition(slotX(i), 0);
        card->setVisible(false);
      }
    for (const char* const part : {"Image_card_type", "Panel_my_result", "Image_other"})
      engine::setVisible(hand(each), part, false);
    if (engine::Node* const draw = engine::find(hand(each), kDraw)) draw->removeSelf();
  }
}

void HandsView::updateCardView(engine::Node& card, int rank, int suit, bool visible) {
  constexpr int kJoker = 13, kBigJoker = 14, kJack = 10;
  card.setVisible(visible);
  // With `visible` false the card is hidden and also turned face down, so that a later
  // setVisible(true) shows its back.
  engine::setVisible(&card, "Image_card_back", !visible);
  if (rank > kBigJoker) return;
  const bool isJoker = rank >= kJoker, isFigure = rank >= kJack;
  const int color = suit % 2;
  engine::setVisible(&card, "Image_num", !isJoker);
  engine::setVisible(&card, "Image_icon_s", !isJoker);
  if (!isJoker) {
    widgets::setPicture(&card, "Image_num", formatText("brnn_new_card_num_%d_%d.png", color, rank));
    widgets::setPicture(&card, "Image_icon_s", formatText("brnn_new_card_type_s_%d.png", suit));
  }
  // Figures and jokers take their picture by rank, 10 to 14, the others by suit, 0 to 3, so the
  // numbers in the names don't collide.
  widgets::setPicture(&card, "Image_icon", formatText("brnn_new_card_type_%d.png", isFigure ? rank : suit));
  if (engine::Node* const icon = card.find("Image_icon")) icon->setPosition(35, isFigure ? 42 : 35);
}

void HandsView::updateAllCard(const NiuDeal& deal) {
  constexpr NiuCard kBigJoker = 53;
  deal_ = deal;
  initNodeAnchorChild();
  for (int each = 0; each < kHands; ++each) {
    const auto at = static_cast<std::size_t>(each);
    // Has to run before the cards are read below. It works on the copy in deal_, so the caller's
    // deal keeps its order.
    isNiuNiu(deal_.hands[at]);  // for its order; the server tells the type
    for (int i = 0; i < kCards; ++i) {
      const NiuCard value = deal_.hands[at][static_cast<std::size_t>(i)];
      if (engine::Node* const card = this->card(each, i))
        updateCardView(*card, value == kBigJoker ? 14 : value / 4, value % 4, false);
    }
    widgets::setPicture(hand(each), "Image_card_type/Image_type_name",
                        formatText("nn_card_type_word_%d.png", deal_.types[at]));
  }
}

void HandsView::showAll() {
  for (int each = 0; each < kHands; ++each) {
    for (int i = 0; i < kCards; ++i)
      if (engine::Node* const card = this->card(each, i)) {
        card->setVisible(true);
        showFace(card);
      }
    engine::setVisible(hand(each), "Image_card_type", true);
    engine::setVisible(hand(each), "Image_other",
                       each == 0 || deal_.bets[static_cast<std::size_t>(each - 1)] <= 0);
  }
}

// The deck spreads out and comes together again.
void HandsView::actionShuffleCard() {
  constexpr double kHalf = 0.5;
  constexpr int kMiddleCard = 27;
  engine::Node* const deck = engine::find(table_.layout(), "Node_anchor_shuffle");
  engine::Node* const back = engine::find(deck, "Image_card_back");
  if (!back) return after(0, [this] { actionFlopCard(); });
  // The clones are made once and kept for later deals. The original is hidden and gets tag 54,
  // outside the 0 to 53 that the loops use.
  if (deck->children().size() <= 1) {
    for (int tag = kDeck - 1; tag >= 0; --tag) {
      const auto card = back->clone();
      card->setVisible(true);
      deck->add(card, 0, tag);
    }
    back->setVisible(false);
    back->setTag(kDeck);
  }
  deck->setZ(2);
  for (int tag = 0; tag < kDeck; ++tag) {
    engine::Node& card = *deck->child(tag);
    // The last deal has turned, moved and hidden these cards, so each starts afresh from the
    // middle of the deck.
    card.stopActions();
    card.setVisible(true);
    card.setRotation(0);
    card.setPosition(0, 0);
    // Card 0 goes to 270 and card 53 to -260. Card 27 would go to 0, where it already is.
    if (tag != kMiddleCard)
      card.run(act::sequence(
          {act::moveTo(kHalf, {270 - 10 * static_cast<float>(tag), 0}), act::moveTo(kHalf, {0, 0})}));
  }
  after(2 * kHalf, [this] { actionDealCard(0); });
}

// One to each hand in turn, the banker first.
void HandsView::actionDealCard(int index) {
  constexpr double kFlies = 0.4, kEach = 0.1;
  engine::Node* const deck = engine::find(table_.layout(), "Node_anchor_shuffle");
  if (index >= kDealt || !deck) {
    // The cards that weren't dealt vanish, and the wait lets the last one land before the hands
    // move.
    for (int tag = kDealt; deck && tag < kDeck; ++tag) deck->child(tag)->setVisible(false);
    return after(kFlies, [this] { actionFlopCard(); });
  }
  // Card 7 goes to hand 2, slot 1: every hand gets its first card before any gets a second.
  const int to = index % kHands, slot = index / kHands;
  engine::Node& card = *deck->child(index);
  playSound("dear_card.ogg");
  // The card is a child of the deck, so the deck's position is taken off the target. On arrival it
  // hides, and the hand's own card takes its place.
  if (engine::Node* const target = hand(to))
    card.run(act::sequence(
        {act::together({act::rotateBy(kFlies, 360),
                        act::moveTo(kFlies, target->position() + Vec2{slotX(slot), 0} - deck->position())}),
         act::hide(), act::call([this, to, slot] {
           if (engine::Node* const dealt = this->card(to, slot)) dealt->setVisible(true);
         })}));
  after(kEach, [this, index] { actionDealCard(index + 1); });
}

// All but one card of each hand are laid open.
void HandsView::actionFlopCard() {
  constexpr double kHalf = 0.5;
  constexpr int kLast = 3;
  for (int each = 0; each < kHands; ++each)
    for (int i = 0; i < kCards; ++i) {
      engine::Node* const card = this->card(each, i);
      if (!card) continue;
      // Needed when the deck is missing and no dealing has made the cards visible.
      card->setVisible(true);
      // The faces change while all five cards lie on one spot. Card 3 keeps its back up for
      // actionTurnCard().
      card->run(act::sequence({act::moveTo(kHalf, {0, 0}), act::callWith([i](engine::Node& shown) {
                                 if (i != kLast) showFace(&shown);
                               }),
                               act::moveTo(kHalf, {slotX(i), 0})}));
    }
  after(3 * kHalf, [this] { actionTurnCard(0); });
}

void HandsView::actionTurnCard(int hand) {
  constexpr double kHalf = 0.5;
  constexpr float kAside = 30;
  if (hand >= kHands) return;
  for (int i = 0; i < kCards; ++i) {
    engine::Node* const card = this->card(hand, i);
    if (!card || i == 3) continue;
    // Cards 0 to 2 move right and card 4 moves left, so that 2 and 4 meet at 30, right where card
    // 3 lies. It is uncovered at that moment, half a second in, and then they draw back.
    const float way = i < 3 ? kAside : -kAside;
    card->run(act::sequence({act::moveBy(kHalf, {way, 0}), act::moveBy(kHalf, {-way, 0})}));
  }
  after(kHalf, [this, hand] {
    showFace(card(hand, 3));
    showType(hand);
    // The other half second lets the cards return, so each hand takes one second; after hand 4 the
    // chain ends.
    after(kHalf, [this, hand] { actionTurnCard(hand + 1); });
  });
}

void HandsView::showType(int hand) {
  engine::Node* const node = this->hand(hand);
  engine::setVisible(node, "Image_card_type", true);
  playSound(formatText("niu_%d.ogg", deal_.types[static_cast<std::size_t>(hand)]));
  if (hand == 0) return;
  const auto area = static_cast<std::size_t>(hand - 1);
  const std::int64_t rate = deal_.rates[area], bet = deal_.bets[area];
  engine::setVisible(node, "Image_other", bet <= 0);
  engine::setVisible(node, "Panel_my_result", bet > 0 && rate != 0);
  if (bet <= 0) return;
  if (rate == 0) return showDraw(*node);
  const bool isWon = rate > 0;
  widgets::setPicture(node, "Panel_my_result/Image_win_lost",
                      isWon ? "brnn_word_win.png" : "brnn_word_lose.png");
  // Labels of the other outcome are emptied, since they may still hold the text of an earlier
  // deal. A rate of -3 on a bet of 2,000 gives "-3" and "/-6000" in the lost ones.
  const auto show = [&](const char* label, bool shown, const std::string& text) {
    engine::setText(node, std::string("Panel_my_result/") + label, shown ? text : "");
  };
  show("AtlasLabel_win", isWon, std::to_string(rate));
  show("AtlasLabel_lost", !isWon, std::to_string(rate));
  show("AtlasLabel_win_num", isWon, "/" + std::to_string(rate * bet));
  show("AtlasLabel_lost_num", !isWon, "/" + std::to_string(rate * bet));
  // Called without a test, and an empty std::function throws, so `won` has to be set before the
  // show starts. It gets the area, not the hand.
  if (isWon) won(hand - 1);
}
