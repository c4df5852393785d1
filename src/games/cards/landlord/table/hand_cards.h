// The player's own cards: highest left, raised when they are selected.
// A finger selects one, or all that it passes over.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/touch.h"
#include "games/cards/landlord/table/ddz_card_sprite.h"

class HandCards {
 public:
  explicit HandCards(engine::Node& holder) : holder_(holder) {}

  std::function<void()> changed;  // what is selected

  void initSelfHandCard(const DdzCards& hand);  // at once, nothing selected
  void addCard(mtDdzCardInfo card);             // dealt or won: the others make room
  // These leave for the table: their sprites, in the order of the play. The others close ranks.
  std::vector<std::shared_ptr<DDZCardSprite>> take(const DdzCards& play);

  DdzCards getSelfSelectCards() const;
  void select(const DdzCards& cards);
  void cancelAllSelectCard();

  bool onTouchBegan(const engine::Touch& touch);  // false: no card there
  void onTouchMoved(const engine::Touch& touch);
  void onTouchEnded();
  void onTouchCancelled();
  bool isDragging() const { return isDragging_; }

 private:
  using Card = std::shared_ptr<DDZCardSprite>;

  engine::Vec2 placeOf(std::size_t index, bool raised = false) const;
  void arrange(double seconds);
  void raise(DDZCardSprite& card, bool raised, double seconds);
  Card find(mtDdzCardInfo card) const;  // not selected yet
  Card at(engine::Vec2 design) const;
  void touchEndQuickSelectCard();

  engine::Node& holder_;
  std::vector<Card> cards_;
  std::weak_ptr<DDZCardSprite> lastTouched_;
  bool isDragging_ = false;
};
