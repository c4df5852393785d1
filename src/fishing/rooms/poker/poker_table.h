// The cards that fish have dropped: they lie before their player's cannon until he takes them or they fade.
#pragma once

#include <array>
#include <memory>

#include "fishing/rooms/poker/poker_card.h"
#include "fishing/rooms/poker/poker_rules.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"

class PokerTable : public RoomPart {
 public:
  PokerTable(RoomFrame& frame, Seats& seats) : RoomPart(frame), seats_(seats) {}

  void dropPokerBall(int seat, engine::Vec2 from, const mtCompPokerDrop& drop);  // flies to its place
  void deskPokerBall(int seat, const mtCompPokerDrop& drop);                     // lies there already
  void removePoker(int seat, const mtCompPokerIt& card);
  bool isHasDropPokerBySeatID(int seat) const;
  void clearDropPokerBySeatID(int seat);

  void reset() override;
  void build(engine::Node& layout) override;
  void clear() override;
  void playerLeft(int seat) override { clearDropPokerBySeatID(seat); }

 private:
  using Places = std::array<std::weak_ptr<DropPoker>, poker::kDeck>;

  std::shared_ptr<DropPoker> place(int seat, const mtCompPokerDrop& drop, engine::Vec2& target);
  engine::Vec2 calculatePokerBall(int seat, int number) const;
  void sendSelectPoker(const mtCompPokerIt& card);
  void showFirstDropTip();

  Seats& seats_;
  std::shared_ptr<engine::Node> layer_;
  std::array<Places, kSeats> cards_;  // by server seat and place
  bool isTipPending_ = true;
};
