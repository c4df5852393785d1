#include "tests/peer/world.h"

namespace peer {

// Who has nothing left to pay a duel with gets its price.
void World::welcome(int newUserId) {
  constexpr std::uint32_t kDuel = 1000;
  if (newUserId != userId) {
    leave();
    days_[userId] = *this;
    static_cast<Today&>(*this) = days_[days_.contains(newUserId) ? newUserId : 0];
  }
  userId = newUserId;
  ++logins;
  isSentOn = false;
  static_cast<Belongings&>(*this) = accounts.belongingsOf(userId);
  if (goods[kTorpedo] == 0 && goods[kChips] < kDuel) earn(kChips, kDuel - goods[kChips]);
  keep();
}

Result World::keep() {
  return userId == 0 ? OK : accounts.keep(userId, *this);
}

void World::leave() {
  for (const auto& end : endGames) end();
  keep();
}

}  // namespace peer
