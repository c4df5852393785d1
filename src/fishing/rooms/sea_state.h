// Keeps the sea as the server has it: the whole of it after a login or a gap, single fish, tides, flying
// bullets. Between these messages its clock runs by itself.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/world/bullets/bullet.h"
#include "net/protocol/desk_pushes.h"

class SeaState : public RoomPart {
 public:
  SeaState(RoomFrame& frame, Seats& seats);

  std::function<void()> came;  // the whole sea has been built anew

  // Shields, auras and lags that the last whole state named, for those of their fish that are here by now.
  void applyEffects();
  int takeShield(std::uint32_t uid);  // the layers of one that has not come yet; 0: it has none

  void clear() override;

 private:
  void dealDeskSIFishCur(const mtDeskSIFishCur& sea);
  void dealDeskSIFishCurStateInfo(const mtDeskSIFishCur& sea);
  void takeUpOrdinaryState(const mtDeskSIFishCur& sea);
  void awaitTimeline(const mtDeskSIFishCur& sea);
  void askAgainAt(int frame);
  void showBossOfTide(const mtDeskSIFishCur& sea, int tideFrames);
  void dealDeskSIFishAdd(const mtDeskSIFishAdd& fish);
  void dealDeskSIFishTidePrepare(const mtDeskSIFishTidePrepare& tide);
  void dealDeskSIFishNormalPrepare(const mtDeskSIFishNormalPrepare& timeline);
  void dealDeskSIBulletCur(const mtDeskSIBulletCur& bullets);
  std::shared_ptr<Bullet> createBullet(const mtDeskBulletInfo& bullet, std::uint32_t now) const;

  Seats& seats_;
  std::vector<mtDeskEffInfo> effects_;  // of fish that have not come yet
  bool hasAskedAgain_ = false;          // for the sea, and the answer is still to come
};
