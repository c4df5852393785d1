#include "tests/peer/world.h"

namespace peer {

void World::welcome(int newUserId) {
  if (newUserId != userId) {
    leave();
    days_[userId] = *this;
    static_cast<Today&>(*this) = days_[days_.contains(newUserId) ? newUserId : 0];
  }
  userId = newUserId;
  ++logins;
  static_cast<Belongings&>(*this) = accounts.belongingsOf(userId);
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
