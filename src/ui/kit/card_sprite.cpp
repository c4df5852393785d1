/*
 * Builds a card from two sprites lying on each other and turns it by running one action on each.
 * The two actions last equally long and meet in the middle: the old face turns edge-on and hides,
 * then the new one appears edge-on and turns flat. Content hangs on the front sprite and so shows
 * and hides with it. createCardItem makes such content, laid out around its own origin.
 */
#include "ui/kit/card_sprite.h"

#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/text.h"
#include "ui/kit/drawn_words.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

std::shared_ptr<CardSprite> CardSprite::create(const std::string& front, const std::string& back,
                                               double seconds, bool frontUp) {
  ResourceMgr& files = ResourceMgr::getInstance();
  auto card = std::make_shared<CardSprite>();
  card->front_ = engine::make<engine::Sprite>(files.getTexSprName(front));
  card->back_ = engine::make<engine::Sprite>(files.getTexSprName(back));
  // Checked before the sprites are used, so the caller gets either a whole card or null.
  if (!card->front_ || !card->back_) return nullptr;
  card->seconds_ = seconds;
  card->front_->setVisible(frontUp);
  card->back_->setVisible(!frontUp);
  // The face that is up also lies above the other.
  card->add(card->front_, frontUp ? 2 : 1);
  card->add(card->back_, frontUp ? 1 : 2);
  return card;
}

// With `seconds_` at 1 the face waits 0.5 s, while the other turns away, then shows and turns from
// 270 by 90 degrees to 360, which is flat.
engine::Action CardSprite::turnIn() const {
  return act::sequence({act::wait(seconds_ / 2), act::show(), act::turn(seconds_ / 2, 270, 90)});
}

engine::Action CardSprite::turnAway() const {
  // The closing wait makes this as long as turnIn, although the face is already hidden by then.
  return act::sequence({act::turn(seconds_ / 2, 0, 90), act::hide(), act::wait(seconds_ / 2)});
}

void CardSprite::openCard() {
  front_->run(turnIn());
  back_->run(turnAway());
}

void CardSprite::closeCard() {
  front_->run(turnAway());
  back_->run(turnIn());
}

void CardSprite::setCardContent(std::shared_ptr<engine::Node> content) {
  content->setPosition(front_->size().width / 2, front_->size().height / 2);
  front_->add(std::move(content));
}

// Takes off everything that hangs on the front, not just the content added last.
void CardSprite::removeCardContent() {
  front_->removeChildren();
}

engine::Rect CardSprite::getCardRect() const {
  // The faces lie with their middle on the card's origin, so half of the size is taken off: a back
  // of 100 by 140 around (300, 200) gives a rectangle from (250, 130). The size is the back's own,
  // without any scale.
  const engine::Vec2 middle = toDesign(engine::Vec2{});
  const engine::Size size = back_->size();
  return {middle.x - size.width / 2, middle.y - size.height / 2, size.width, size.height};
}

std::shared_ptr<engine::Node> createCardItem(int goodsId, int count) {
  constexpr float kNameWidth = 104;
  constexpr engine::Vec2 kName{0, 72}, kNumber{0, -65};
  constexpr engine::Size kDigit{18, 22};
  constexpr float kWithinCard = 120;
  ResourceMgr& files = ResourceMgr::getInstance();
  auto content = std::make_shared<engine::Node>();
  // An id of 0 or less brings neither name nor picture, just the number.
  if (goodsId > 0) {
    const auto name = std::make_shared<engine::Sprite>();
    name->setPosition(kName);
    drawn_words::showGoodsName(name.get(), goodsId, kNameWidth);
    content->add(name);
    effects::addPicture(*content, {}, FishData::getInstance().getPropPngName(goodsId));
  }
  // Without the picture of the digits the number is left out and the rest still shows.
  if (const auto number = engine::make<engine::NumberLabel>(
          std::to_string(count), files.getTexSprName("num_paoup_googs.png"), kDigit, '/')) {
    number->setAnchor(0.5f, 0.5f);
    number->setPosition(kNumber);
    number->setWidest(kWithinCard);
    content->add(number);
  }
  return content;
}
