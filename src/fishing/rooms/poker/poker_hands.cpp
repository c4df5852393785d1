/*
 * Keeps up to five cards for each seat and shows them on the panels. take and setHand change the
 * stored hand and then redraw it; its rank is worked out afresh when it is to be shown. Callers
 * pass server seats, and widget turns them into places on the screen, by which the nodes are
 * named. The panels are put out of sight in build and slide home in brush.
 */
#include "fishing/rooms/poker/poker_hands.h"

#include <algorithm>

#include "core/format.h"
#include "core/resource_mgr.h"
#include "engine/named_nodes.h"
#include "fishing/rooms/poker/poker_card.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// Out of sight until the contest begins.
constexpr struct {
  const char* name;
  Vec2 away, home;
} kPanels[] = {
    {"PokerUser_0", {112, -140}, {112, 60}},      {"PokerUser_1", {1024, -140}, {1024, 60}},
    {"PokerUser_2", {1024, 780}, {1024, 580}},    {"PokerUser_3", {112, 780}, {112, 580}},
    {"Image_MyPokerPool", {568, -199}, {568, 1}}, {"Image_PokerPoolTimer", {568, 840}, {568, 640}},
};

}  // namespace

// Card 0 goes to pokerpos0, and so on. Sprites behind the last card are left as they are.
void showPokerRow(engine::Node* row, PokerHands::Cards cards) {
  for (std::size_t i = 0; i < cards.size(); ++i)
    poker::showCard(engine::find(row, formatText("pokerpos%d", static_cast<int>(i))), cards[i]);
}

// Panels.

void PokerHands::build(engine::Node& layout) {
  for (const auto& panel : kPanels)
    if (engine::Node* const node = layout.find(panel.name)) node->setPosition(panel.away);
  for (int place = 0; place < kSeats; ++place) {
    engine::setVisible(&layout, formatText("PokerUser_%d", place), false);
    // Noted before anything moves the pictures, because showPokersType later slides the own one
    // back to this point.
    if (const engine::Node* const type = layout.find(formatText("PokerRsltType_%d", place)))
      typeHomes_[place] = type->position();
  }
}

void PokerHands::brush() {
  constexpr double kWait = 0.7, kSlide = 0.35;
  for (const auto& panel : kPanels) {
    engine::Node* const node = engine::find(layout(), panel.name);
    if (!node) continue;
    // A slide that is still running would pull against the new one.
    node->stopActions();
    node->run(act::sequence({act::wait(kWait), act::moveTo(kSlide, panel.home)}));
  }
}

engine::Node* PokerHands::widget(const char* name, int seat) const {
  return engine::find(layout(), formatText(name, static_cast<int>(seats_.map().onScreen(seat))));
}

void PokerHands::refresh() {
  for (int seat = 0; seat < kSeats; ++seat) {
    engine::Node* const panel = widget("PokerUser_%d", seat);
    // A seat without a cannon keeps its panel as it was, hidden since build or playerLeft.
    if (!panel || !seats_.cannon(seat)) continue;
    panel->setVisible(true);
    engine::setNumber(panel, "Sprite_1/bulletnum", scores_.of(seat).bullets);
  }
}

void PokerHands::playerLeft(int seat) {
  if (engine::Node* const panel = widget("PokerUser_%d", seat)) panel->setVisible(false);
  if (engine::Node* const type = widget("PokerRsltType_%d", seat)) type->setVisible(false);
}

// Hands.

PokerHands::Cards PokerHands::hand(int seat) const {
  if (seat < 0 || seat >= kSeats) return {};
  // This is a view into hands_, not a copy, so it must not be kept while that hand changes.
  return Cards(hands_[seat].cards).first(hands_[seat].held);
}

void PokerHands::take(int seat, const mtCompPokerIt& card) {
  // A card that comes to a full hand is dropped, and nothing is redrawn.
  if (seat < 0 || seat >= kSeats || hands_[seat].held == poker::kHand) return;
  hands_[seat].cards[hands_[seat].held++] = card;
  updatePokers(seat);
}

void PokerHands::setHand(int seat, Cards cards) {
  if (seat < 0 || seat >= kSeats) return;
  // The array has room for five; a longer list would make the copy below write past its end.
  cards = cards.first(std::min<std::size_t>(cards.size(), poker::kHand));
  hands_[seat] = {.held = static_cast<int>(cards.size())};
  std::ranges::copy(cards, hands_[seat].cards.begin());
  updatePokers(seat);
}

void PokerHands::updatePokers(int seat) {
  showPokerRow(engine::find(widget("PokerUser_%d", seat), "Sprite_2"), hand(seat));
  // The local player sees his cards twice, on his panel and in the large row.
  if (seats_.isOwn(seat)) showPokerRow(engine::find(layout(), "Image_MyPokerPool"), hand(seat));
}

// The own one is seen in the middle first.
void PokerHands::showPokersType(int seat) {
  constexpr float kMiddle = 568;
  engine::Node* const type = widget("PokerRsltType_%d", seat);
  // A picture that is already visible has been shown, so another call does not start its slide
  // again. hidePokersType or playerLeft make way for the next one.
  if (!type || type->isVisible() || !seats_.cannon(seat)) return;
  widgets::setPicture(type, ResourceMgr::getInstance().getTexSprName(formatText(
                                "pokers_type_%d.png", static_cast<int>(poker::calcPokersType(hand(seat))))));
  type->setVisible(true);
  if (!seats_.isOwn(seat)) return;
  const Vec2 home = typeHomes_[seats_.map().onScreen(seat)];
  type->stopActions();
  // Just x changes: the picture starts at 568 on its own height, waits 3 seconds and takes 1
  // second to get home.
  type->setPosition(kMiddle, home.y);
  type->run(act::sequence({act::wait(3), act::moveTo(1, home)}));
}

void PokerHands::hidePokersType(int seat) {
  engine::Node* const type = widget("PokerRsltType_%d", seat);
  if (type && seats_.cannon(seat)) type->setVisible(false);
}
