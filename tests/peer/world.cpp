/*
 * Exchanges what the servers know of a player when another one logs in, and settles his affairs
 * when he goes. welcome stores the last one's Run by user id, loads the next one's and takes his
 * belongings from the accounts. keep and write carry them back there; once the player has left,
 * both refuse.
 */
#include "tests/peer/world.h"

#include <utility>

namespace peer {

// Who has nothing left to pay a duel with gets its price.
void World::welcome(int newUserId) {
  constexpr std::uint32_t kDuel = 1000;
  if (newUserId != userId) {
    leave();
    // On the first login userId is still 0, so the Run as it stands then becomes the beginning for
    // each newcomer.
    runs_[userId] = *this;
    static_cast<Run&>(*this) = runs_[runs_.contains(newUserId) ? newUserId : 0];
  }
  userId = newUserId;
  present = userId;
  hasLeft_ = false;
  ++logins;
  isSentOn = isNew = false;
  static_cast<Belongings&>(*this) = accounts.belongingsOf(userId);
  if (goods[kTorpedo] == 0 && goods[kChips] < kDuel) earn(kChips, kDuel - goods[kChips]);
  keep();
}

Result World::keep() {
  const Result result = write();
  if (result == FAIL_REPLACE && !hasLeft_) leave();
  return result;
}

Result World::write() {
  if (userId == 0) return OK;
  if (hasLeft_) return FAIL_REPLACE;
  // Stakes and unopened gifts are reported apart from his belongings: two gifts add 6000 of goods
  // 1.
  Counts atStake;
  for (const auto& stakesThere : stakes)
    for (const auto& [goods, count] : stakesThere())
      if (count > 0) atStake[goods] += count;
  for (const auto& [goods, count] : kGift)
    if (unopened > 0) atStake[goods] += count * unopened;
  return accounts.keep(userId, *this, atStake);
}

void World::openGifts() {
  for (; unopened > 0; --unopened)
    for (const mtGoodsVal& goods : kGift) earn(goods);
}

void World::leave() {
  openGifts();
  for (const auto& end : endGames) end();
  present = 0;
  // The flag lets the account go once, however often he leaves.
  if (!std::exchange(hasLeft_, true)) accounts.letGo(userId, *this);
}

// What waits for the first player is of the new day already.
void World::beginDay() {
  ++day;
  if (!runs_.contains(0)) return;
  const Today first = runs_[0];
  for (auto& [id, run] : runs_) static_cast<Today&>(run) = first;
  static_cast<Today&>(*this) = first;
}

Result World::recognise(int id, int key) const {
  if (id == userId && hasLeft_) return FAIL_REPLACE;
  return id == userId && key == loginKey ? OK : FAIL_SESSION_KEY;
}

}  // namespace peer
