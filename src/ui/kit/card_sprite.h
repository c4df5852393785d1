// A card with two faces that turns over.
#pragma once

#include <memory>
#include <string>

#include "engine/sprite.h"

class CardSprite : public engine::Node {
 public:
  // Null when there is no picture for the front or the back.
  static std::shared_ptr<CardSprite> create(const std::string& front, const std::string& back, double seconds,
                                            bool frontUp);

  void openCard();                                             // the front comes up
  void closeCard();                                            // the back
  void setCardContent(std::shared_ptr<engine::Node> content);  // in the middle of the front
  void removeCardContent();
  engine::Rect getCardRect() const;  // on the screen

 private:
  engine::Action turnIn() const;
  engine::Action turnAway() const;

  std::shared_ptr<engine::Sprite> front_, back_;
  double seconds_ = 1;
};

// What a card brings: its picture, and how many. Goes into the middle of a card.
std::shared_ptr<engine::Node> createCardItem(int goodsId, int count);
