// The player leaves a contest that waits for others. Unless the server hears of it in time, it begins without him and
// he has paid: so it is told until it answers, wherever he goes. If he was too late, the next hall says how he goes on.
#pragma once

#include <string>
#include <vector>

#include "engine/owner.h"
#include "net/protocol/contest.h"

class GoodsQuestion;
class OpenQuestions;
class Screen;

class ContestFarewell : public engine::Owner {
 public:
  static constexpr int kRequest = 38, kReply = 0x8026;  // they share their records with the joining

  ContestFarewell(Screen& screen, OpenQuestions& questions, GoodsQuestion& goods)
      : screen_(screen), questions_(questions), goods_(goods) {}

  // `customNumber`: that of a room that a player has opened, which alone leads back there; else 0.
  void leave(int roomId, int customNumber);
  void joinAnew();                  // an old farewell would take him out again
  void hasBegun(int customNumber);  // without him
  void logOut();
  bool isUnheard() const;  // what the server says about the others is of the contest that he has left

  void dealReply(const mtPtclCompJoin_resp& reply);

 private:
  void tell();

  Screen& screen_;
  OpenQuestions& questions_;
  GoodsQuestion& goods_;
  int customNumber_ = 0;
  std::vector<char> farewell_;
  std::string news_;  // not told yet
};
