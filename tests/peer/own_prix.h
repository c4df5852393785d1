// The player's grand prix, as it stays with his account; and his challenges, which are counted like it.
#pragma once

#include <algorithm>
#include <map>

#include "core/goods.h"
#include "net/protocol/common.h"
#include "tests/peer/dates.h"
#include "tests/peer/luck.h"

namespace peer {

// What the others reach each day, by place from 1. The last place that wins something is the hundredth.
inline constexpr int kPrixPlaces = 100, kLeastPrixPoints = 40;
inline int prixPointsOf(int place, List contest, Date day) {
  static constexpr int kFirst[] = {9000, 7500, 6400, 5200, 4100, 3300, 2500, 1700, 900, 400};
  constexpr auto mostOf = [](int place) {
    return place <= 10 ? kFirst[place - 1] : kLeastPrixPoints * kPrixPlaces / place;
  };
  const int lead = mostOf(place) - mostOf(place + 1);
  return mostOf(place) - static_cast<int>(0.9 * lead * luck(contest, day, place));
}
// 0: behind all of them.
inline int prixPlaceOf(int points, List contest, Date day) {
  int place = 1;
  while (place <= kPrixPlaces && prixPointsOf(place, contest, day) > points) ++place;
  return place <= kPrixPlaces ? place : 0;
}

// What a day's best challenge wins.
constexpr mtGoodsVal torpedoFor(int place) {
  constexpr std::uint16_t kBronze = 18, kSilver = 17, kGolden = 6;
  return {place == 1 ? std::uint16_t{kTorpedo} : place == 2 ? kGolden : place <= 10 ? kSilver : kBronze, 1};
}

struct OwnPrix {
  struct Day {
    int best = 0;  // points
    bool isPaid = false;
    bool operator==(const Day&) const = default;
  };
  std::map<Date, Day> days;     // on which he has raced
  int bullets = 0, points = 0;  // of a race that can go on

  int bestOf(Date date) const { return days.contains(date) ? days.at(date).best : 0; }
  // The prize of a day waits from the next one on.
  static constexpr std::chrono::days kPrizesWait{15};
  bool isPrizeWaiting(Date date) const {
    return date < today() && date >= today() - kPrizesWait && bestOf(date) >= kLeastPrixPoints &&
           !days.at(date).isPaid;
  }
  static constexpr std::chrono::weeks kRemembered{16};  // by the list of champions
  void finishRace(int result, Date date = today()) {
    std::erase_if(days, [](const auto& day) { return day.first < today() - kRemembered; });
    Day& day = days[date];
    day.best = std::max(day.best, result);
    bullets = points = 0;
  }
  bool operator==(const OwnPrix&) const = default;
};

}  // namespace peer
