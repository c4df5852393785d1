// Hands of bull poker. Three cards whose points make ten, twenty or thirty free the other two: their points
// are what the hand is worth. The server judges; this is for showing a hand well.
#pragma once

#include <array>
#include <cstdint>
#include <span>

// 0 to 51: rank times four plus suit, from the ace up. 52 and 53 are the jokers.
using NiuCard = std::uint8_t;
using NiuHand = std::array<NiuCard, 5>;

inline constexpr int kNiuAreas = 4;  // to bet on; each has a hand against the banker's

constexpr int pointOf(NiuCard card) {
  return card / 4 < 9 ? card / 4 + 1 : 10;
}

// 0: worth nothing, 10: the best. Puts the two cards that count last.
int isNiuNiu(NiuHand& hand);

// Which areas have won, as decimal digits: 1 for area 1, 10 for area 2, …
int patternOf(const std::array<std::int32_t, kNiuAreas>& rates);

// A whole deal, the banker first.
struct NiuExample {
  int pattern;
  std::array<std::uint8_t, 5> types;
  std::array<NiuHand, 5> hands;
};
const NiuExample& exampleOf(int pattern);  // that would have ended so

// One hand of each type, from the best down.
std::span<const NiuHand> referenceHands();

// The last ten deals.
class NiuHistory {
 public:
  static constexpr int kShown = 10;

  void syncSeverHistory(std::span<const std::uint8_t> flags,
                        int count);                            // four for each deal, the latest first
  void record(int pattern) { ring_[slot(kShown)] = pattern; }  // it counts with the next call of `show`
  void show() { head_ = slot(kShown); }
  int entry(int i) const { return ring_[slot(i)]; }  // 0: the latest

 private:
  static constexpr int kSlots = 11;
  std::size_t slot(int i) const {
    return static_cast<std::size_t>((head_ + static_cast<std::size_t>(i)) % kSlots);
  }

  std::array<int, kSlots> ring_{};
  std::size_t head_ = 0;
};
