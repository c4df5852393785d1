// What the server has told about the competition spaces, with the time that is left of those that the player
// has joined.
#pragma once

#include <cstdint>
#include <map>

#include "net/protocol/contest.h"

class Competitions {
 public:
  void store(const mtPtclGetCompInfo_resp& record);     // in place of the one of the same space
  mtPtclGetCompInfo_resp getCompInfo(int space) const;  // zeros when there is none
  // Whether the player has joined the custom room of this number; `record` is then its space's.
  bool getCustomCompIsContinue(std::uint32_t number, mtPtclGetCompInfo_resp& record) const;

  // Takes seconds off every joined competition. False when nothing is left to count: all are joined and over.
  bool countDown(std::int64_t seconds);
  // Remembers which competition the player is about to enter, and what it costs.
  void noteEntry(int roomId, std::uint32_t number) const;

 private:
  std::map<int, mtPtclGetCompInfo_resp> records_;  // by space
};

// The room of this id; zeros when the space has none.
mtCompInfo roomOf(const mtPtclGetCompInfo_resp& space, int roomId);
