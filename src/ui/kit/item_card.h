// The card that describes an item as long as a finger rests on its picture.
#pragma once

#include <memory>

#include "engine/node.h"

class BaseView;

class ItemCard {
 public:
  // Beside the picture. What is no item has no card.
  void show(BaseView& view, const engine::Node& picture, int goodsId);
  void remove();

 private:
  std::weak_ptr<engine::Node> card_;
};
