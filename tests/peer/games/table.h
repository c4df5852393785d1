// A game of the hall's game list, played on a server of its own: requests in, messages out, time handed in.
#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "core/field_text.h"
#include "core/format.h"
#include "core/goods.h"
#include "core/random.h"
#include "net/protocol/message_key.h"
#include "net/protocol/social.h"
#include "tests/peer/others.h"
#include "tests/peer/world.h"

namespace peer {

class Table {
 public:
  struct Place {
    World& world;  // his book
    std::function<void(const std::vector<char>& message)> send;
    std::uint32_t seed;
  };
  explicit Table(Place place) : place_(std::move(place)) {}
  virtual ~Table() = default;

  virtual void hear(const Message& request) = 0;
  virtual void advance(double seconds) = 0;
  virtual void playerIsAway() {}  // his connection has ended; he keeps his seat and is played for
  // The next player comes, or the server ends: what he has at stake is settled at once.
  virtual void leave() {}
  // Gold that has left his purse and is his again if that never happens.
  virtual std::int64_t stake() const { return 0; }

 protected:
  // `hear` knows no such command.
  void hasNoAnswer(const Message& request) const {
    MessageKey key(request.id());
    key.command = commandOf(request);
    world().hasNoAnswer(key);
  }
  // Now and then another player has won much, and everybody is told. `type`: the game's, of notices.
  void tellOfOthers(std::uint8_t type, Random& random) const {
    constexpr int kEvery = 12, kMost = 90;
    if (random.below(kEvery) > 0) return;
    mtPctlNoticeBroadCast notice{.ucType = type};
    putText(notice.pcContext,
            formatText("%s won %d000 gold!", otherThan({ownName()}, random).name, 10 + random.below(kMost)));
    send(messageOf(notice));
  }

  World& world() const { return place_.world; }
  std::string ownName() const { return world().accounts.nameOf(world().userId); }
  std::uint32_t seed() const { return place_.seed; }
  std::int64_t gold() const { return world().owned(kGold); }
  void earnGold(std::int64_t amount) { world().earn(kGold, amount); }

  void send(const std::vector<char>& message) const { place_.send(message); }
  template <class Record>
  void reply(const Record& record) const {
    send(requestOf(keyOf<Record>().going(MessageKey::kReply), record));
  }
  template <class Record>
  void push(const Record& record) const {
    send(requestOf(keyOf<Record>().going(MessageKey::kPush), record));
  }

 private:
  Place place_;
};

}  // namespace peer
