// Points and bullets of everybody at a desk where these count: shots take bullets, catches bring points, and
// the counters of the seats show both in place of gold and diamonds. The server has the last word.
#pragma once

#include <array>
#include <functional>
#include <string>

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"

class SeatScores : public RoomPart {
 public:
  struct Score {
    bool isIn = false;  // takes part in the contest
    int points = 0, bullets = 0;
  };
  struct Icons {  // none: the room shows them in its own way
    std::string points, bullets;
  };
  SeatScores(RoomFrame& frame, Seats& seats, Icons icons);

  const Score& of(int seat) const;  // of a seat that there is not: nothing
  const Score& own() const { return of(seats_.own()); }

  void earnPoints(int seat, int points);
  void bulletShot(int seat, int left);
  void bulletBack(int seat);

  // The last bullet of a seat has been shot.
  std::function<void(int seat)> ranOut;

  void reset() override { scores_ = {}; }
  void load() override;
  void loggedIn(const mtPtclLoginRoom_resp& login) override;
  void seated(const mtDeskSIUserInfo& user) override;

 private:
  Seats& seats_;
  Icons icons_;
  std::array<Score, kSeats> scores_{};
};
