// What the player wins beside the fish: the award pool with its draw, the board of cards, the wheel, and
// relief when his gold has run out.
#pragma once

#include <array>
#include <functional>
#include <vector>

#include "tests/peer/fishing/desk_core.h"
#include "tests/peer/fishing/shots.h"

namespace peer {

class AwardPool {
 public:
  explicit AwardPool(DeskCore& desk) : desk_(desk) {}

  void count(int seat, const std::vector<Catch>& caught);
  void tellLevels();  // command 13
  void fill();        // up to the next level, with all the fish that a draw needs
  void beginDraw() { isDrawing_ = true; }
  void draw();
  void tellJackpot() const;  // command 19

 private:
  mtDeskCRLotteryCfg levels(std::int16_t result) const;

  DeskCore& desk_;
  int caught_ = 0;
  std::uint32_t bonus_ = 0;
  bool isDrawing_ = false;
};

class OpenCards {
 public:
  explicit OpenCards(DeskCore& desk) : desk_(desk) {}

  void offer(std::int64_t stake);  // of the shot that has won it
  void offerTo(int seat);          // somebody else: only what he wins is seen
  void open(int place);
  void tellAgain() const;
  void settle();  // ends the game; what has been won is the player's
  bool isOpen() const { return isOpen_; }
  std::int32_t won() const { return isOpen_ ? total_ : 0; }

 private:
  DeskCore& desk_;
  bool isOpen_ = false;
  std::int64_t stake_ = 0;
  std::vector<std::uint8_t> places_;  // turned, in order
  std::vector<std::int32_t> values_;
  std::int32_t total_ = 0;
};

class Wheel {
 public:
  explicit Wheel(DeskCore& desk) : desk_(desk) {}

  void offer(std::int64_t stake);  // as above
  void offerTo(int seat);
  void spin();
  void claim();
  void restartCountdown();
  void tellAgain() const;
  void settle();
  bool isOpen() const { return isOpen_; }
  std::int32_t won() const { return isOpen_ ? amount_ : 0; }

 private:
  int left() const;
  void waitForPlayer();
  void finish();

  DeskCore& desk_;
  bool isOpen_ = false;
  int used_ = 0, waits_ = 0;
  std::int32_t amount_ = 0;
  double end_ = 0;
};

class Relief {
 public:
  explicit Relief(DeskCore& desk) : desk_(desk) {}

  void ask(const mtDeskCIGiveGold& request);

 private:
  DeskCore& desk_;
  double ready_ = -1;  // when the next grant may be collected; before 0: nobody has asked
};

}  // namespace peer
