// Between two waves the player can have his cannon healed or revived;
// after the fight he sees what he has won.
#pragma once

#include <functional>
#include <optional>

#include "core/countdown.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "net/protocol/dragon_desk.h"
#include "ui/kit/sub_dialog.h"

class FightPanels : public RoomPart {
 public:
  FightPanels(RoomFrame& frame, Seats& seats);

  // Each comes later, that of the wave for the last seconds before it. A gap takes it away, and then it comes again,
  // also if the server doesn't tell it twice.
  void announceWave(const mtDeskSIDragonNext& next);
  void waveCame();
  void announceResult(const mtDeskSIDragonResult& result);
  void removeAll();                 // for good
  std::function<void()> waveShown;  // what the room has said of the next wave until then is over

  void reset() override { removeAll(); }
  void clear() override;
  void seaCame() override;

 private:
  enum Supply : std::uint8_t { kFullHeal = 0, kRevival = 1 };

  windows::Look look(bool dim) const;
  void openNextWave(double soonest);  // seconds
  void showNextWave();
  void showResult();
  void offerSupply(engine::Node& panel) const;
  void sendDragonSupply(Supply kind);
  static void showScores(engine::Node& panel, const mtDeskSIDragonResult& result);
  static void showGoods(engine::Node& panel, const mtDeskSIDragonResult& result);
  // `apart`: from one to the next.
  static void loadOneGoods(engine::Node& panel, const mtGoodsVal& goods, engine::Vec2 place, float apart);

  Seats& seats_;
  SubDialog nextWave_{view()}, result_{view()};
  mtDeskSIDragonNext next_{};  // its prices
  Countdown pause_;            // until it comes
  std::optional<mtDeskSIDragonResult> unread_;
};
