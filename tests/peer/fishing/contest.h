// What happens at a desk where bullets are counted, from the first shot to the result, or where the player's
// time is. How many bullets and points somebody has stands with him (DeskPlayer); shots take and bring them.
#pragma once

#include <functional>
#include <memory>

#include "tests/peer/fishing/desk_core.h"
#include "tests/peer/fishing/shots.h"

namespace peer {

class Contest {
 public:
  Contest(DeskCore& desk, Shots& shots) : desk_(desk), shots_(shots) {}
  Contest(const Contest&) = delete;
  Contest& operator=(const Contest&) = delete;
  virtual ~Contest() = default;

  void start();   // the player is in
  void finish();  // once
  virtual void giveUp() {}
  virtual void catches(int /*seat*/, const std::vector<Catch>&) {}
  virtual void select(const mtCompPokerIt&) {}        // a card that the player wants
  virtual void tellAgain() {}                         // to who has just come
  virtual bool goesOnAlone() const { return false; }  // when the player leaves; else he goes on later
  virtual void rest() {}                              // notes what he can go on with later
  bool isOver() const { return isOver_; }
  void tellEnd() const { lastWord_(); }  // to who was away
  int secondsLeft() const;               // before it has begun: all of them

 protected:
  virtual int length() const { return desk_.contestSeconds(); }
  virtual void tick() = 0;               // each second
  virtual void tellResult() = 0;         // and pays it
  void end(std::function<void()> word);  // says it, and again to who was away
  bool isSpent(int seat) const { return desk_.player(seat).bullets == 0 && !shots_.isFlying(seat); }

  DeskCore& desk_;
  Shots& shots_;

 private:
  void nextSecond();

  double end_ = -1;
  bool isOver_ = false;
  std::function<void()> lastWord_;
};

// Null for a room without one.
std::unique_ptr<Contest> contestOf(DeskCore& desk, Shots& shots);

}  // namespace peer
