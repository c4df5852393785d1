// A card of the hold'em table: face or back, and a short jump when it counts.
#pragma once

#include <memory>

#include "engine/sprite.h"
#include "games/cards/holdem/holdem_round.h"

class DeZhouCard : public engine::Sprite {
 public:
  static std::shared_ptr<DeZhouCard> create();  // shows its back

  void setCardInfo(const CardInfo& card);
  const CardInfo& getCardInfo() const { return card_; }
  void setCardShowBack(bool back);
  void showCardAction();  // turns up and jumps
  void showCardAction_noAction() { setCardShowBack(false); }

  static std::string getCardName(const CardInfo& card);  // its picture

 private:
  void showFace();

  CardInfo card_{255, 255};
  std::shared_ptr<engine::Sprite> face_;  // seen even while the card itself is clear
  bool showsBack_ = true;
};
