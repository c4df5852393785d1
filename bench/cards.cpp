// How long a player waits for a hint at the Landlord table, with the 20 cards of the landlord.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <random>
#include <vector>

#include "games/cards/landlord/rules/hints.h"

namespace {

// A fixed seed deals the same 100 hands in each run, so that timings can be compared.
std::vector<DdzCards> hands() {
  std::mt19937 random(1);
  // These two and 13 values in 4 suits make 54 cards; a hand is the first kMost of them after a
  // shuffle.
  std::vector<mtDdzCardInfo> deck{{4, 14}, {4, 15}};
  for (std::uint8_t value = 1; value <= 13; ++value)
    for (std::uint8_t suit = 0; suit < 4; ++suit) deck.push_back({suit, value});
  std::vector<DdzCards> all(100);
  for (DdzCards& hand : all) {
    std::ranges::shuffle(deck, random);
    for (int i = 0; i < DdzCards::kMost; ++i) hand.add(deck[static_cast<std::size_t>(i)]);
    mtCardAI::Sort(hand);
  }
  return all;
}

void hint(benchmark::State& state, const DdzCards& last) {
  // Dealt and sorted before the timed loop, which then takes the hands in turn and starts over
  // after the hundredth.
  const std::vector<DdzCards> all = hands();
  std::size_t next = 0;
  for (auto _ : state) benchmark::DoNotOptimize(hintsFor(all[next++ % all.size()], last));
}

BENCHMARK_CAPTURE(hint, to_lead, DdzCards());
BENCHMARK_CAPTURE(hint, to_beat_a_pair, DdzCards{{0, 4}, {1, 4}});
BENCHMARK_CAPTURE(hint, to_beat_a_straight, DdzCards{{0, 1}, {0, 2}, {0, 3}, {0, 4}, {0, 5}});

}  // namespace
