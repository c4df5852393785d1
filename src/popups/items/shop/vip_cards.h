// The cards of the VIP levels: three of them at a time, the one in the middle in front. Turning the page
// moves them round; the one that leaves on one side comes back on the other with the next level.
#pragma once

#include <array>
#include <memory>

#include "ui/kit/list_filler.h"

class VipCards {
 public:
  static constexpr int kFirstLevel = 1, kLastLevel = 9;  // "vip.conf" may end earlier

  void take(engine::Node* layout, int ownLevel);  // whose card is in the middle first
  void turnBack() { turn(-1); }
  void turnOn() { turn(1); }
  int page() const { return page_; }  // the level in the middle

 private:
  enum Slot : int { kLeft, kMiddle, kRight, kSlots };
  struct Card {
    std::shared_ptr<engine::Node> node;
    int slot = kLeft;
    ListFiller lines{ListFiller::kAtOnce};
  };

  void turn(int pages);
  static void slide(const Card& card);
  void show(Card& card, int level);
  static void showCannon(engine::Node& card, int level);
  void showDots() const;

  engine::Node* layout_ = nullptr;  // of the window that owns this
  std::array<Card, kSlots> cards_;
  int ownLevel_ = 0, page_ = kFirstLevel, last_ = kLastLevel;
  bool isMoving_ = false;
};
