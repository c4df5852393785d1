// The hall refresh: asks the server how the player stands, and takes the answer over into the player state.
// Until one has succeeded after the login there is nothing that the hall could show.
#pragma once

#include <cstdint>
#include <functional>

#include "hall/main/way_out.h"
#include "net/protocol/hall.h"

class HallRefresh {
 public:
  using Taken = std::function<void(const mtPtclHallRefresh_resp& reply, bool isQuiet)>;
  HallRefresh(BaseView& view, WayOut& wayOut, Taken taken);

  void sendHallRefresh(int sceneType);  // where the player comes from; 2: he is here
  void startHallRefresh();              // after everything that changes what the refresh tells
  void startQuietRefresh();  // the same, only to know: nothing opens, once the hall has greeted him
  // The same for a player who does something here after he has missed news: without a connection, over midnight, as
  // much begins anew with each day, or for an hour, as the server's day may begin at another time. A game that goes on
  // without him may have ended within a minute.
  void catchUp();
  bool answersLost();  // with the connection; true: somebody waits for one
  bool isFirst() const { return count_ == 1; }
  bool isFirstAfterLogin() const;

 private:
  void dealPtclHallRefresh(mtPtclHallRefresh_resp reply);
  void failed(int result);
  bool wasQuiet();  // the one that is answered

  BaseView& view_;
  WayOut& wayOut_;
  Taken taken_;
  int count_ = 0;                       // successful ones that were not quiet
  int quiet_ = 0;                       // the next answers, but the first of all
  bool isFirstOut_ = false;             // the hall has not greeted him yet
  bool isOut_ = false;                  // the last one that was not quiet
  int day_;                             // of the year, of which the last answer tells
  std::int64_t heard_ = 0, asked_ = 0;  // microseconds
};
