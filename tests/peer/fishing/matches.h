// The prix, quick matches and challenges.
#pragma once

#include <vector>

#include "tests/peer/fishing/contest.h"

namespace peer {

// Each player by himself, until his bullets are used up or he gives up.
class Prix final : public Contest {
 public:
  using Contest::Contest;
  void giveUp() override { finish(); }
  void rest() override;

 private:
  void tick() override;
  void tellResult() override;
  void keep();  // how far he is, in the book of the day
};

class Challenge final : public Contest {
 public:
  using Contest::Contest;
  bool goesOnAlone() const override { return true; }

 private:
  void tick() override;
  void tellResult() override;

  const Date day_ = today();  // it closes at midnight at the latest
};

// The whole desk against the clock.
class QuickMatch : public Contest {
 public:
  using Contest::Contest;
  bool goesOnAlone() const override { return true; }

 protected:
  void tick() override;
  void tellResult() override;
  virtual bool isBefore(int seat, int other) const;  // in the lists
  virtual mtGoodsVal prizeOf(int place) const;       // from 0

 private:
  void tellRanks();
  std::vector<int> standing() const;  // seats, the best first
};

}  // namespace peer
