/*
 * Values a five-card hand, packs the outcome of a deal into a decimal pattern, and supplies
 * ready-made hands for such patterns and for the page of hand types. The history keeps patterns
 * alone, so exampleOf() is the way back from an entry to cards that can be shown. Its ring has one
 * slot more than it shows: record() fills the spare one just before the head, and show() moves the
 * head there.
 */
#include "games/cards/niuniu/niu_hands.h"

#include <algorithm>
#include <iterator>
#include <numeric>
#include <utility>

#include "core/random.h"

namespace {

// Stands in for an unknown pattern, so that exampleOf() has something to refer to.
constexpr NiuExample kNoDeal{};
// One deal for each of the 16 win patterns. In 10, the banker's 5 loses to area 2 with 6 and beats
// 0, 0 and 3. Types alone don't settle a deal: in 1010 the banker and area 4 both have 5, yet the
// area wins.
constexpr NiuExample kExamples[] = {
    {0,
     {9, 5, 0, 0, 3},
     {{{17, 8, 7, 12, 18},
       {44, 32, 1, 35, 23},
       {22, 20, 53, 24, 2},
       {13, 50, 49, 33, 31},
       {34, 45, 0, 47, 9}}}},
    {1,
     {2, 5, 0, 2, 0},
     {{{41, 32, 2, 6, 53},
       {8, 24, 49, 37, 16},
       {34, 44, 46, 11, 20},
       {42, 51, 40, 35, 9},
       {26, 21, 10, 29, 7}}}},
    {10,
     {5, 0, 6, 0, 3},
     {{{1, 33, 40, 36, 17},
       {25, 12, 29, 51, 2},
       {21, 15, 43, 39, 20},
       {11, 10, 5, 50, 46},
       {4, 6, 22, 3, 7}}}},
    {11,
     {1, 4, 3, 0, 0},
     {{{9, 51, 27, 25, 15},
       {40, 17, 18, 5, 7},
       {19, 35, 22, 33, 12},
       {6, 38, 49, 21, 26},
       {42, 16, 11, 0, 37}}}},
    {100,
     {1, 0, 0, 7, 0},
     {{{44, 52, 51, 34, 4},
       {11, 48, 17, 50, 9},
       {46, 18, 41, 25, 32},
       {10, 8, 13, 43, 24},
       {27, 47, 3, 22, 1}}}},
    {101,
     {2, 6, 0, 6, 0},
     {{{43, 26, 11, 15, 31},
       {17, 46, 16, 22, 52},
       {8, 13, 45, 39, 5},
       {28, 2, 1, 36, 20},
       {7, 32, 12, 4, 49}}}},
    {110,
     {6, 5, 10, 9, 0},
     {{{52, 42, 50, 15, 4},
       {6, 28, 39, 21, 33},
       {12, 7, 13, 17, 18},
       {8, 5, 19, 34, 49},
       {11, 14, 37, 3, 45}}}},
    {111,
     {0, 8, 9, 3, 0},
     {{{29, 3, 28, 51, 21},
       {36, 53, 37, 27, 1},
       {22, 38, 14, 2, 30},
       {45, 52, 42, 44, 11},
       {46, 24, 13, 0, 47}}}},
    {1000,
     {9, 0, 0, 4, 9},
     {{{11, 8, 12, 0, 30},
       {21, 31, 29, 47, 18},
       {28, 35, 53, 20, 26},
       {27, 41, 9, 51, 15},
       {44, 34, 1, 7, 25}}}},
    {1001,
     {0, 2, 0, 0, 6},
     {{{41, 3, 47, 28, 14},
       {43, 29, 5, 27, 19},
       {16, 12, 39, 10, 45},
       {24, 22, 1, 34, 31},
       {33, 0, 42, 48, 23}}}},
    {1010,
     {5, 2, 9, 1, 5},
     {{{37, 25, 11, 14, 1},
       {31, 41, 5, 7, 53},
       {9, 3, 22, 34, 49},
       {40, 46, 48, 26, 13},
       {17, 24, 28, 47, 18}}}},
    {1011,
     {0, 3, 2, 0, 8},
     {{{37, 21, 4, 9, 52},
       {43, 48, 41, 15, 35},
       {14, 0, 16, 34, 10},
       {5, 51, 32, 45, 13},
       {39, 30, 6, 28, 46}}}},
    {1100,
     {1, 0, 0, 9, 4},
     {{{39, 20, 12, 33, 4},
       {51, 15, 24, 26, 2},
       {10, 47, 28, 22, 42},
       {5, 31, 46, 7, 25},
       {35, 1, 40, 32, 18}}}},
    {1101,
     {4, 8, 0, 6, 8},
     {{{50, 14, 20, 17, 34},
       {32, 44, 3, 16, 10},
       {19, 53, 1, 2, 23},
       {47, 8, 24, 49, 22},
       {40, 46, 37, 4, 21}}}},
    {1110,
     {2, 1, 10, 8, 8},
     {{{30, 27, 17, 33, 11},
       {49, 48, 45, 12, 24},
       {32, 29, 10, 38, 53},
       {42, 51, 47, 6, 21},
       {35, 16, 22, 3, 26}}}},
    {1111,
     {0, 1, 1, 9, 10},
     {{{2, 3, 1, 45, 38},
       {50, 31, 6, 32, 4},
       {22, 33, 19, 24, 12},
       {36, 53, 42, 20, 8},
       {41, 35, 0, 37, 43}}}},
};

// Worth 10, 9 and so on down to 0. The cards are not sorted by isNiuNiu().
constexpr NiuHand kReferenceHands[] = {
    {4, 42, 9, 26, 30},  {27, 47, 10, 48, 35}, {53, 2, 34, 18, 8},   {51, 20, 44, 12, 26},
    {26, 3, 42, 32, 35}, {51, 45, 50, 31, 25}, {6, 7, 39, 1, 33},    {53, 15, 43, 35, 40},
    {12, 3, 41, 4, 16},  {37, 0, 24, 11, 48},  {12, 53, 15, 30, 11},
};

}  // namespace

int isNiuNiu(NiuHand& hand) {
  const int sum = std::transform_reduce(hand.begin(), hand.end(), 0, std::plus<>(), pointOf);
  for (std::size_t first = 0; first < 4; ++first)
    for (std::size_t second = first + 1; second < 5; ++second) {
      // If the other three make a multiple of ten, these two are worth the whole sum modulo ten.
      // For 4, 42, 9, 26, 30 the points are 2, 10, 3, 7, 8: without 2 and 8 there remain 20, so
      // the result is 10.
      if ((sum - pointOf(hand[first]) - pointOf(hand[second])) % 10 != 0) continue;
      // The second card moves first: if it lies at index 3, the other swap would carry it away.
      std::swap(hand[second], hand[4]);
      std::swap(hand[first], hand[3]);
      return sum % 10 == 0 ? 10 : sum % 10;
    }
  return 0;
}

int patternOf(const std::array<std::int32_t, kNiuAreas>& rates) {
  int pattern = 0, digit = 1;
  for (const std::int32_t rate : rates) {
    // Rates of 2, -1, 1, -3 give 1 + 100 = 101; a rate of zero doesn't count as won.
    if (rate > 0) pattern += digit;
    digit *= 10;
  }
  return pattern;
}

const NiuExample& exampleOf(int pattern) {
  const auto* const found = std::ranges::find(kExamples, pattern, &NiuExample::pattern);
  return found == std::end(kExamples) ? kNoDeal : *found;
}

std::span<const NiuHand> referenceHands() {
  return kReferenceHands;
}

// A short history is filled up; the same seed brings the same deals at every visit.
void NiuHistory::syncSeverHistory(std::span<const std::uint8_t> flags, int count) {
  constexpr std::uint32_t kSeed = 20160623;
  Random random(kSeed);
  std::array<std::int32_t, kNiuAreas> won{};
  for (std::size_t i = 0; i < kNiuAreas * std::size_t{kShown}; ++i) {
    // Decided flag by flag: with a count of 6, the second deal has two known areas and two drawn
    // ones.
    const bool isKnown = static_cast<int>(i) < count && i < flags.size();
    won[i % kNiuAreas] = isKnown ? flags[i] != 0 : random.next() % 2;
    if (i % kNiuAreas == kNiuAreas - 1) ring_[i / kNiuAreas] = patternOf(won);
  }
  // The latest deal now lies in slot 0, and slot 10 is the spare one for the next record().
  head_ = 0;
}
