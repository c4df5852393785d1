// Between two waves the player can have his cannon healed or revived;
// after the fight he sees what he has won.
#pragma once

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "net/protocol/dragon_desk.h"
#include "ui/kit/sub_dialog.h"

class FightPanels : public RoomPart {
 public:
  FightPanels(RoomFrame& frame, Seats& seats);

  void showNextWave(int fullPrice, int revivePrice);
  void showResult(const mtDeskSIDragonResult& result);
  void removeAll();

  void reset() override { removeAll(); }
  void clear() override { removeAll(); }

 private:
  enum Supply : std::uint8_t { kFullHeal = 0, kRevival = 1 };

  void offerSupply(engine::Node& panel, int fullPrice, int revivePrice) const;
  void sendDragonSupply(Supply kind);
  static void showScores(engine::Node& panel, const mtDeskSIDragonResult& result);
  static void showGoods(engine::Node& panel, const mtDeskSIDragonResult& result);
  static void loadOneGoods(engine::Node& panel, const mtGoodsVal& goods, engine::Vec2 place);

  Seats& seats_;
  SubDialog nextWave_{view()}, result_{view()};
  bool isResultClosable_ = false;
};
