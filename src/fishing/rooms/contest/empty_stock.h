// The player's bullets have run out in a contest: his cannon falls silent at once. When it is so for some
// seconds and no window is open a notice says it, once, and goes by itself when a bullet comes back.
#pragma once

#include <string>

#include "fishing/rooms/contest/seat_scores.h"
#include "ui/kit/sub_dialog.h"

class EmptyStock : public RoomPart {
 public:
  struct Notice {
    const char* layout = "";
    const char* sound = "";  // as it opens
    bool popIn = false;
  };
  EmptyStock(RoomFrame& frame, Seats& seats, SeatScores& scores, Notice notice);

  void close() { notice_.close(); }
  void stop();  // the contest is over

  void reset() override { stop(); }
  void seated(const mtDeskSIUserInfo& user) override;

 private:
  void watch(int seat);
  void check();
  void show();

  Seats& seats_;
  SeatScores& scores_;
  Notice look_;
  SubDialog notice_{view()};
  bool isTold_ = false;
};

// Looks each second, first after three: what has just run out may come back.
void watchStock(BaseView& view, const std::string& timer, std::function<void()> look);
