// What the players of the poker room hold, and the panels that show it:
// bullets, cards, and what the hand is worth.
#pragma once

#include <array>
#include <span>

#include "fishing/rooms/contest/seat_scores.h"
#include "fishing/rooms/poker/poker_rules.h"
#include "fishing/rooms/room_part.h"

class PokerHands : public RoomPart {
 public:
  PokerHands(RoomFrame& frame, Seats& seats, const SeatScores& scores)
      : RoomPart(frame), seats_(seats), scores_(scores) {}

  using Cards = std::span<const mtCompPokerIt>;
  Cards hand(int seat) const;
  int held(int seat) const { return static_cast<int>(hand(seat).size()); }
  void take(int seat, const mtCompPokerIt& card);  // when there is room for it
  void setHand(int seat, Cards cards);

  void showPokersType(int seat);
  void hidePokersType(int seat);

  void reset() override { hands_ = {}; }
  void build(engine::Node& layout) override;
  void brush() override;
  void refresh() override;
  void playerLeft(int seat) override;

 private:
  struct Hand {
    int held = 0;
    std::array<mtCompPokerIt, poker::kHand> cards{};
  };

  void updatePokers(int seat);
  engine::Node* widget(const char* name, int seat) const;  // of the seat, by its place on the screen

  Seats& seats_;
  const SeatScores& scores_;
  std::array<Hand, kSeats> hands_;
  std::array<engine::Vec2, kSeats> typeHomes_{};  // by UserSeat
};

// The cards of a row of five sprites.
void showPokerRow(engine::Node* row, PokerHands::Cards cards);
