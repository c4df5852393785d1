/*
 * Adds up what everybody has reached in a contest on the days from first up to, but without, end,
 * and sorts the player in among them. For each day the known others are ranked anew and take the
 * first places; nameless ones fill the rest up to a hundred.
 */
#include "tests/peer/racers.h"

#include <algorithm>
#include <functional>
#include <map>

#include "tests/peer/others.h"

namespace peer {

std::vector<Racer> racersOf(const World& world, List contest, Date first, Date end) {
  const OwnPrix& own = contest == List::prix ? world.prix : world.challenges;
  std::vector<Racer> racers{{world.userId, world.accounts.nameOf(world.userId), World::kVipLevel}};
  std::map<int, int> points;  // by user id, or by the place of whom nobody knows
  for (Date day = first; day < end; day += std::chrono::days(1)) {
    const std::vector<Ranked> known =
        ranked(racers.front().name, [&](const Other& player) { return reached(player, contest, day); });
    for (int place = 1; place <= kPrixPlaces; ++place) {
      const bool isKnown = place <= std::ssize(known);
      // User ids start at 501 and places end at 100, so both fit into one map. With 40 known,
      // place 41 is the key of the same nameless racer each day.
      points[isKnown ? known[static_cast<std::size_t>(place) - 1].player->userId : place] +=
          prixPointsOf(place, contest, day);
    }
    racers.front().score += own.bestOf(day);
  }
  for (const auto& [id, score] : points) {
    const Other* const player = otherOf(id);
    racers.push_back(player ? Racer{id, player->name, player->vipLevel, score} : Racer{.score = score});
  }
  // The player was put in first and the sort is stable, so he stands before others with the same
  // score.
  std::ranges::stable_sort(racers, std::greater(), &Racer::score);
  return racers;
}

}  // namespace peer
