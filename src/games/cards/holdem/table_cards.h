// What lies in the middle of the hold'em table: cards, and the banners that cross it. Every new deck clears
// the table of the old one, chips too, and with it end the steps of the round that were still to come.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

#include "core/random.h"
#include "games/cards/holdem/de_zhou_card.h"
#include "games/cards/holdem/table_people.h"

class TableCards {
 public:
  using Step = std::function<void()>;

  TableCards(const HoldemRound& round, TablePeople& people) : round_(round), people_(people) {}
  const std::shared_ptr<engine::Node>& layer() const { return layer_; }

  void createCardSprite();                // a new deck
  void after(double seconds, Step step);  // unless there is a new deck before

  // With the banker's hand.
  void playHandoutCard(Step dealt);
  void playHandoutBaseCard_1(Step dealt) { dealBaseCards(0, 3, std::move(dealt)); }
  void playHandoutBaseCard_2(Step dealt) { dealBaseCards(3, 5, std::move(dealt)); }
  // At once: the player comes in the middle of the round.
  void playHandoutCard_noBankerAction();
  void playShowBaseCardFirst() { showBaseCards(0, 3); }
  void playShowBaseCardSecond() { showBaseCards(3, 5); }

  void setHands(const mtDzSIResult& result);
  // The hands of a result are shown one after the other.
  void playUserShowCard(int seat, int index, const CardGroupInfo& group);
  void throwAway(int seat, double pause = 0);

  // Crosses the table at this height.
  void showBanner(const std::string& picture, float height, double pause, Step voice);

  static constexpr double kEachHand = 1.8;  // seconds of one step of a result

 private:
  using Card = std::shared_ptr<DeZhouCard>;
  void dealBaseCards(int first, int end, Step dealt);
  void showBaseCards(int first, int end);
  void startDealing();
  void endDealing(double seconds, Step dealt);
  bool isDealtTo(int seat) const;
  const Card& handCard(int seat, int index) const {
    return hands_[static_cast<std::size_t>(2 * seat + index)];
  }
  const Card& baseCard(int index) const { return base_[static_cast<std::size_t>(index)]; }
  void giveOwnHand() const;

  const HoldemRound& round_;
  TablePeople& people_;
  std::shared_ptr<engine::Node> layer_ = std::make_shared<engine::Node>();
  std::shared_ptr<engine::Node> steps_;
  std::array<Card, 5> base_;
  std::array<Card, 12> hands_;  // two for each seat, the last two the banker's
  Random random_;
};
