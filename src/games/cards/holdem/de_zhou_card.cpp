/*
 * Shows one card as a child sprite whose picture is the back or the face. The card data and the
 * side shown are kept apart, so either may be set first.
 */
#include "games/cards/holdem/de_zhou_card.h"

#include <string>
#include <utility>

#include "core/resource_mgr.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

namespace {

constexpr char kBack[] = "poker_back.png";

}  // namespace

std::shared_ptr<DeZhouCard> DeZhouCard::create() {
  auto card = engine::make<DeZhouCard>();
  card->face_ = effects::addPicture(*card, {}, kBack);
  const engine::Size size = card->face_->size();
  card->setSize(size);
  // The face can be centred only now, as its size comes with its picture.
  card->face_->setPosition(size.width / 2, size.height / 2);
  return card;
}

std::string DeZhouCard::getCardName(const CardInfo& card) {
  // Type 2 with value 14, the ace, gives "r1.png".
  constexpr const char* kSuits[] = {"", "b", "r", "m", "f"};
  constexpr int kAce = 14;
  return (isCard(card) ? kSuits[card.ucType] : "") + std::to_string(card.ucValue == kAce ? 1 : card.ucValue) +
         ".png";
}

void DeZhouCard::setCardInfo(const CardInfo& card) {
  card_ = card;
  if (!showsBack_) showFace();
}

void DeZhouCard::setCardShowBack(bool back) {
  if (std::exchange(showsBack_, back) == back) return;
  back ? static_cast<void>(face_->setPicture(ResourceMgr::getInstance().getTexSprName(kBack))) : showFace();
}

void DeZhouCard::showFace() {
  // Without a valid card the picture stays as it is until setCardInfo brings one.
  if (isCard(card_)) face_->setPicture(ResourceMgr::getInstance().getTexSprName(getCardName(card_)));
}

void DeZhouCard::showCardAction() {
  setCardShowBack(false);
  face_->run(act::sequence({act::moveBy(0.1, {0, 20}), act::wait(0.8), act::moveBy(0.1, {0, -20})}));
}
