// What the server says has been caught, and by whom: credited at once, shown as the coins land.
#pragma once

#include <array>

#include "fishing/rooms/purse.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/shots.h"
#include "fishing/rooms/skills/locking.h"
#include "fishing/rooms/skills/torpedoes.h"
#include "net/protocol/desk_bonus.h"

class Catches : public RoomPart {
 public:
  Catches(RoomFrame& frame, Seats& seats, Shots& shots, Locking& locking, Torpedoes& torpedoes, Purse& gold,
          Purse& diamonds);

  // What the local player has won has reached its counter.
  void noticeSelfGold(int gold);
  void noticeSelfDiamond(int diamonds);

  // Of the cannon that caught the card or wheel fish last: what its prizes are multiplied by.
  int openCardLevel(int seat) const;

  void reset() override { openCardLevels_ = {}; }

 protected:
  // In rooms that count points: what the fish brings, and a bullet that comes back.
  virtual int handleFishingForOneFishCompscore(const mtDeskSIFishing&, int /*fish*/) { return 0; }
  virtual void handleFishingCompBulletBack(const mtDeskSIFishing&) {}
  virtual void dealDeskSIEffFishing(const mtDeskSIEffFishing& effect);

 private:
  struct Haul;

  void dealDeskSIFishing(const mtDeskSIFishing& caught);
  void credit(const mtDeskSIFishing& caught);
  void land(Haul& haul, int index);
  void share(Haul& haul, const FishPtr& fish, const stFishDeadInfo& reward);
  FishPtr find(const Haul& haul, std::uint32_t uid) const;
  void showReveal(const Haul& haul, int index, const Fish& fish) const;
  void showGift(const Haul& haul, const FishObject& fish);
  void procSpecialFish(const Haul& haul);
  void procNajiaFish(const Haul& haul);
  void procExFishReword(const mtDeskSIFishing& caught);
  void procBullet(const Haul& haul);
  void procTorpedo(const Haul& haul, int skillId);
  void holdBack(const stFishDeadInfo& info);
  void checkDiamond();

  void dealDeskSIRobberMoney(const mtDeskSIRobberMoney& robbed);
  engine::Vec2 robberPlace(const mtDeskSIRobberMoney& robbed) const;
  void dealDeskSINajaTinyMoney(const mtDeskSINajaTinyMoney& paid);

  Seats& seats_;
  Shots& shots_;
  Locking& locking_;
  Torpedoes& torpedoes_;
  Purse& gold_;
  Purse& diamonds_;
  std::array<int, kSeats> openCardLevels_{};
};
