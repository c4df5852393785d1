/*
 * Decides, without touching the scene or the server, how fast a cannon fires, where a level step
 * leads, whether a shot can be paid and which level suits the gold left. The two step functions
 * change the Levels they are given, while pay and levelAfterBankruptcy only return a level for the
 * caller to switch to. The multiples come in as a function, so the table is read through the
 * caller.
 */
#include "fishing/world/cannon/cannon_rules.h"

#include <algorithm>
#include <cstdint>

namespace cannon_rules {
namespace {

// Beyond the highest level lies one to unlock, until the top multiple or the end of the table is reached.
bool hasNext(const Levels& levels, const Multiple& multiple) {
  constexpr int kTopMultiple = 10000;
  return levels.highest < kHighestLevel && multiple(levels.highest) < kTopMultiple &&
         multiple(levels.highest + 1) > 0;
}

Step showNext(Levels& levels, Levels::Preview leave) {
  levels.current = levels.highest + 1;
  levels.preview = leave;
  return Step::preview;
}

Step moveTo(Levels& levels, int level) {
  levels.current = level;
  return Step::send;
}

// Whether the gold lasts for so many shots that going on at this level makes sense.
bool lasts(int gold, int multiple) {
  // The division drops the remainder: 99999 gold at multiple 100 gives 999 shots and is not
  // enough. A multiple of 0 must be ruled out first, or the division would fail.
  constexpr int kManyShots = 1000;
  return multiple > 0 && gold / multiple >= kManyShots;
}

}  // namespace

// Rapid fire takes precedence over blood suck. A level interval of 200 with a skin change of -20
// gives 130 under rapid fire, or 150 with the fastest skin, and 90 under blood suck. The fallback
// replaces negative results; 0 is returned as it is.
int shotInterval(int levelInterval, int skinChange, int skinId, Haste haste) {
  constexpr int kFastestSkin = 15, kInsteadOfNone = 190;
  int interval = levelInterval + skinChange;
  if (haste.rapidFire)
    interval -= skinId == kFastestSkin ? 30 : 50;
  else if (haste.bloodSuck)
    interval /= 2;
  return interval < 0 ? kInsteadOfNone : interval;
}

// Outside the nest the steps form a ring: highest, then the locked preview if there is one, then
// lowest. The preview is highest + 1, so the next step up finds current above highest and wraps.
// In the nest there is neither wrap nor preview.
Step stepUp(Levels& levels, const Multiple& multiple, bool isDragonNest) {
  levels.preview = Levels::Preview::none;
  if (isDragonNest) {
    const bool mayRise = levels.lowest <= levels.current && levels.current < levels.highest;
    return mayRise ? moveTo(levels, levels.current + 1) : Step::none;
  }
  if (levels.current < levels.highest) return moveTo(levels, levels.current + 1);
  if (levels.current > levels.highest || !hasNext(levels, multiple)) return moveTo(levels, levels.lowest);
  return showNext(levels, Levels::Preview::leaveDown);
}

// The same ring backwards: from the lowest level to the preview, and from there to the highest by
// the plain step down.
Step stepDown(Levels& levels, const Multiple& multiple, bool isDragonNest) {
  levels.preview = Levels::Preview::none;
  if (isDragonNest) {
    const bool mayFall = levels.lowest < levels.current && levels.current <= levels.highest;
    return mayFall ? moveTo(levels, levels.current - 1) : Step::none;
  }
  if (levels.current > levels.lowest) return moveTo(levels, levels.current - 1);
  if (!hasNext(levels, multiple)) return moveTo(levels, levels.highest);
  return showNext(levels, Levels::Preview::leaveUp);
}

Payment pay(const Levels& levels, int gold, bool isRaging, bool isOwn, RoomType room,
            const Multiple& multiple) {
  if (!rulesOf(room).takesGold) return {.mayShoot = true};
  if (gold < 0 || (isRaging && gold <= 1)) gold = 0;
  // Widened to 64 bits so that doubling the multiple for rage cannot overflow.
  const auto price = [&](int level) { return std::int64_t{multiple(level)} * (isRaging ? 2 : 1); };

  const int floor = rulesOf(room).keepsLowestLevel ? levels.lowest : 1;
  int level = levels.current;
  while (isOwn && level > floor && gold < price(level)) --level;
  // With multiples 50, 100 and 200 on levels 3 to 5, 150 gold at level 5 yields newLevel 4 and no
  // shot. With no gold the level is left alone, since no lower one would help.
  if (level < levels.current && gold != 0) return {.newLevel = level};

  const bool isTooLow = levels.current < levels.lowest && levels.lowest <= levels.highest;
  if (isTooLow && price(levels.lowest) < gold) return {.newLevel = levels.lowest};
  return {.mayShoot = gold >= multiple(levels.current)};
}

int levelAfterBankruptcy(const Levels& levels, int gold, const Multiple& multiple) {
  if (lasts(gold, multiple(levels.highest))) return levels.current < levels.highest ? levels.highest : 0;
  const bool mayStay = levels.current == levels.lowest ||
                       (levels.current > levels.lowest && lasts(gold, multiple(levels.current)));
  return mayStay ? 0 : levels.lowest;
}

}  // namespace cannon_rules
