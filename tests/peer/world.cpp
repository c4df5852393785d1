#include "tests/peer/world.h"

namespace peer {

void World::welcome(int newUserId) {
  userId = newUserId;
  ++logins;
  static_cast<Belongings&>(*this) = accounts.belongingsOf(userId);
}

Result World::keep() {
  return userId == 0 ? OK : accounts.keep(userId, *this);
}

}  // namespace peer
