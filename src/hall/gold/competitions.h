// The competition spaces, as the server tells them: asks for them, keeps the newest record of each, and
// counts down what is left of the competitions that the player has joined.
#pragma once

#include <cstdint>
#include <map>

#include "core/countdown.h"
#include "net/protocol/contest.h"

class BaseView;

class Competitions {
 public:
  explicit Competitions(BaseView& hall);

  // At first, or when the player may do nothing before he knows, behind the wait layer until the last one has come.
  void askForAll(bool isUrgent = false);
  void sendPtclGetCompInfo(int space);  // for one, without the wait layer

  mtPtclGetCompInfo_resp getCompInfo(int space) const;  // zeros, but for the space, when there is none
  // Whether the player has joined the custom room of this number; `record` is then its space's.
  bool getCustomCompIsContinue(std::uint32_t number, mtPtclGetCompInfo_resp& record) const;
  void judgeIsCompContinue();  // starts to count down

  struct Entry {
    int roomId = 0;
    std::uint32_t number = 0;
  };
  // Remembers which competition the player enters, and what it costs.
  void noteEntry(const Entry& entry);
  void noteLeaving();    // before it has begun
  static void leave();   // the one that was entered last
  static void missed();  // that one has begun, and he has looked away
  // Where the player is, or waits for others, among the rooms that players open; zeros when nobody knows.
  Entry customRoom() const;
  Entry runningCustomRoom() const;  // where it has begun, as the server says
  bool isAnyRunning() const;        // that he has joined

 private:
  static void ask(int space);
  void dealCompInfo(const mtPtclGetCompInfo_resp& record);
  void refused(int result);
  void endWait();
  bool countDown(std::int64_t seconds);

  BaseView& hall_;
  std::map<int, mtPtclGetCompInfo_resp> records_;  // by space
  Entry lastCustomRoom_;                           // joined from this hall
  bool isWaiting_ = false;                         // for the last one of all
  bool isRefusalTold_ = false;                     // the hall asks for all again and again
  Elapsed elapsed_;
};

// The room of this id; zeros when the space has none.
mtCompInfo roomOf(const mtPtclGetCompInfo_resp& space, int roomId);
// The player has joined a competition of this space, and it has begun.
bool hasBegun(const mtPtclGetCompInfo_resp& space);
