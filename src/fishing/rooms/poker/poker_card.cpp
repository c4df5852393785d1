/*
 * Draws a card from two pictures, a face chosen by its type and a sign chosen by type and value,
 * and runs the life of a dropped card as a chain of actions. After init the card is started in one
 * of two ways, flying to its place or lying there at once. Both end in the same fade, which
 * removes the card unless a touch stops it first.
 */
#include "fishing/rooms/poker/poker_card.h"

#include <algorithm>

#include "core/format.h"
#include "core/resource_mgr.h"
#include "engine/named_nodes.h"
#include "engine/touch.h"
#include "ui/kit/effects.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

std::string picture(const char* face, const mtCompPokerIt& card) {
  return ResourceMgr::getInstance().getTexSprName(formatText(face, int{card.ucType}));
}
std::string sign(const mtCompPokerIt& card) {
  return ResourceMgr::getInstance().getTexSprName(
      formatText("poker_%d_value_%d.png", int{card.ucType}, int{card.ucValue}));
}

}  // namespace

// The ace counts as 14, so 0 and 1 are no cards.
void poker::showCard(engine::Node* sprite, const mtCompPokerIt& card) {
  if (!sprite || card.ucValue <= 1) return;
  sprite->setVisible(true);
  widgets::setPicture(sprite, picture("poker_show_%d.png", card));
  widgets::setPicture(sprite, "num", sign(card));
}

bool DropPoker::init(const mtCompPokerDrop& drop, bool isOwn) {
  drop_ = drop;
  if (!setPicture(picture(isOwn ? "poker_drop_%d.png" : "poker_show_%d.png", drop.kPoker))) return false;
  effects::addPicture(*this, {size().width / 2, size().height / 2}, sign(drop.kPoker));
  setPassesOpacity(true);
  if (isOwn) engine::listenInside(*this, {.began = [this](const auto&) { return onTouchBegan(); }});
  return true;
}

// He has asked for it: it lies there until the server answers.
bool DropPoker::onTouchBegan() {
  if (!isTouchable_) return false;
  // Cleared first, so that a second touch cannot send the request again.
  isTouchable_ = false;
  // Stops the fade together with the removal at its end.
  stopActions();
  if (touched) touched();
  return true;
}

void DropPoker::startPokerAction(engine::Vec2 target) {
  constexpr float kUnit = 15, kSpeed = 800;
  // With sDropValue 30 the pace is 2: over a distance of 400 the card waits 2 seconds, then flies
  // for 1. A negative value counts as 0.
  const double pace = std::max(drop_.sDropValue / kUnit, 0.0f);
  const double flight = target.distance(position()) / kSpeed * pace;
  run(act::sequence({act::wait(pace), act::moveTo(flight, target), act::call([this] { isTouchable_ = true; }),
                     fade(pace)}));
}

void DropPoker::waitPokerFadeOut() {
  constexpr float kUnit = 12;
  isTouchable_ = true;
  run(fade(std::max(drop_.sDropValue / kUnit, 0.0f)));
}

// Takes 13 times the pace in all. The card can still be touched while it grows pale.
engine::Action DropPoker::fade(double pace) {
  constexpr int kPale = 180;
  return act::sequence(
      {act::wait(6 * pace), act::fadeTo(2 * pace, kPale), act::fadeTo(5 * pace, 0), act::removeSelf()});
}
