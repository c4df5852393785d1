/*
 * Keeps the clock and the ending that contests share, and picks the contest for a room. `start`
 * fixes the end and sets off a chain of one-second timers that call `tick`; `finish` stops the
 * chain, closes the desk and lets the contest tell its result.
 */
#include "tests/peer/fishing/contest.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "tests/peer/fishing/duels.h"
#include "tests/peer/fishing/sea_visit.h"

namespace peer {

// Who has paid can go on there, also if the server ends within the first second.
void Contest::start() {
  end_ = desk_.time.now() + length();
  rest();
  nextSecond();
}

int Contest::secondsLeft() const {
  if (end_ < 0) return length();
  return static_cast<int>(std::max(0.0, std::ceil(end_ - desk_.time.now())));
}

void Contest::nextSecond() {
  desk_.time.after(1, [this] {
    if (!isOver_) tick();
    // Asked again because `tick` may have ended it; the chain then stops.
    if (!isOver_) nextSecond();
  });
}

void Contest::finish() {
  if (std::exchange(isOver_, true)) return;
  desk_.isClosed = true;
  tellResult();
}

void Contest::end(std::function<void()> word) {
  // Kept for `tellEnd`, which may be called only after this: an empty function would throw.
  lastWord_ = std::move(word);
  lastWord_();
}

std::unique_ptr<Contest> contestOf(DeskCore& desk, Shots& shots) {
  switch (desk.kind()) {
    case RoomType::prix:
      return std::make_unique<Prix>(desk, shots);
    case RoomType::quickMatch:
      return std::make_unique<QuickMatch>(desk, shots);
    case RoomType::challenge:
      return std::make_unique<Challenge>(desk, shots);
    case RoomType::duel:
      return std::make_unique<Duel>(desk, shots);
    case RoomType::poker:
      return std::make_unique<PokerMatch>(desk, shots);
    case RoomType::seaMap:
      return std::make_unique<SeaVisit>(desk, shots);
    default:
      return nullptr;
  }
}

}  // namespace peer
