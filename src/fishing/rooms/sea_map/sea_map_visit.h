// A visit to the sea-map rooms: the time that is left of it, the extra bullets, and the way to the sea map.
#pragma once

#include "fishing/rooms/contest/contest_clock.h"
#include "fishing/rooms/seats.h"
#include "ui/kit/sliding_panel.h"

class SeaMapVisit : public RoomPart {
 public:
  SeaMapVisit(RoomFrame& frame, Seats& seats);

  // The cave, whose time is kept from visit to visit; the other room has extra bullets.
  static bool isSeaNorRoom();

  int freeShots() const { return isCharged_ ? 0 : extraBullets_; }
  void endFreeShots() { isCharged_ = extraBullets_ > 0; }  // the server takes gold for extra bullets, too
  void setExtraBullets(int bullets);
  void bulletBack() { setExtraBullets(extraBullets_ + 1); }

  void reset() override;
  void build(engine::Node& layout) override;
  void load() override;
  void brush() override;
  void refresh() override;
  void loggedIn(const mtPtclLoginRoom_resp& login) override;
  void restored(const mtDeskCRRestore& reply) override;

 private:
  void showTime(int seconds) const;
  void onSeaMapPrompt() const;

  Seats& seats_;
  ContestClock clock_;
  SlidingPanel button_;
  int granted_ = 0;  // seconds, as the server said last
  int extraBullets_ = 0;
  bool isCharged_ = false;
};
