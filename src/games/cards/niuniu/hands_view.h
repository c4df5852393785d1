// The five hands: shuffled, dealt, laid open, and shown one after the other with what they bring the player.
#pragma once

#include <functional>

#include "games/cards/niuniu/betting_round.h"
#include "ui/kit/scene_view.h"

class HandsView {
 public:
  explicit HandsView(SceneView& table) : table_(table) {}

  std::function<void(int area)> won;  // the player's area has been shown to win

  void initNodeAnchorChild();
  void updateAllCard(const NiuDeal& deal);  // face down
  void showAll();                           // an old deal: face up at once
  void actionShuffleCard();                 // and all that follows, some 12 seconds
  void stop();

  // `rank` 13 and 14 are the jokers.
  static void updateCardView(engine::Node& card, int rank, int suit, bool visible);

 private:
  engine::Node* hand(int hand) const;
  engine::Node* card(int hand, int card) const;
  void after(double seconds, std::function<void()> step);
  void actionDealCard(int index);
  void actionFlopCard();
  void actionTurnCard(int hand);
  void showType(int hand);

  SceneView& table_;
  NiuDeal deal_;
};
