// The players whom the servers know, and what is theirs. The web service looks them up, the game server lets
// them in.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/goods.h"
#include "net/protocol/common.h"
#include "tests/peer/own_guild.h"
#include "tests/peer/own_nest.h"
#include "tests/peer/own_prix.h"
#include "tests/peer/presents.h"

namespace peer {

using Digest = std::array<std::uint8_t, 16>;  // MD5 of a password

// To the Treasure Cave, for a whole map: it goes on while there is time.
struct SeaMapVisit {
  int seconds = 0, bullets = 0;  // left
  bool operator==(const SeaMapVisit&) const = default;
};

// In the mall.
struct Exchange {
  Date date{};
  std::string goods;  // as they were offered: "3 Freezes"
  std::uint32_t tickets = 0;
  bool operator==(const Exchange&) const = default;
};

// What stays with an account.
struct Belongings {
  using Goods = std::array<std::uint32_t, kLastGoods + 1>;
  static Goods firstGoods();           // gold, diamonds, and some of what the windows and skills need
  Goods goods = firstGoods();          // by goods id: 1 gold, 2 diamonds
  std::set<std::uint16_t> known;       // goods that he has had: his bag names them when they are used up
  std::uint16_t worn = 0;              // goods
  bool hasOwnName = false;             // else the one of a guest
  std::optional<Digest> givePassword;  // that protects his goods
  std::uint16_t headIcon = 0;
  std::uint16_t level = 5;
  int experience = 1850;  // that level.conf asks for this level; it goes on from there
  int gunLevel = 24;      // the highest that he has reached
  // Skins: the one that he wears, then the others. His VIP level brings those from 11 to the last.
  static constexpr int kWaveCannon = 14;
  std::vector<int> guns{1, 2, 11, 12, 13, kWaveCannon};
  std::optional<OwnGuild> guild;
  std::optional<OwnNest> nest;  // once he has seen it
  int greatestDragon = 0;       // that he has met there: 1 the Young Naga, 2 the Naga Queen
  OwnPrix prix, challenges;
  SeaMapVisit seaMapVisit;
  Presents signIns, firstDays;  // of the month; of a newcomer
  Presents monthGifts;          // of his month cards
  Presents fishCode, cardsCode;
  Presents cardsWish, wheelWish, poolWish;
  int goldHour = 0;          // the last that has paid him, by its number
  bool wasInvited = false;   // he has told who brought him here
  std::vector<int> friends;  // user ids: whom he has brought, as long as his reward for them waits
  static constexpr std::size_t kExchanges = 50;
  std::vector<Exchange> exchanges;  // so many at most, the latest first

  // How much he has of some goods. No client knows a larger number than it answers; the book does.
  std::uint32_t owned(int id) const;
  // Nobody owns less than nothing; a negative number takes away.
  void earn(int id, std::int64_t number);
  void earn(const mtGoodsVal& won) { earn(won.usType, won.uiNum); }
  bool operator==(const Belongings&) const = default;
};

using Counts = std::map<std::uint16_t, std::uint32_t>;  // by goods id

struct Account {
  std::string name;
  Digest password{};
  Belongings belongings{};
  std::uint32_t game = 0;         // in which he plays; others may run with the same folder
  bool isAwaited = false;         // in another one, where he has just logged in
  Counts gifts{};                 // that he has not got yet
  std::vector<int> newFriends{};  // whom his belongings don't name yet
  Counts stakes{};                // of what he plays: his again if the game ends before that is settled

  bool operator==(const Account&) const = default;
};

// What the player reads when his record can't be used now; null for every other result.
const char* troubleOf(Result result);

class AccountFiles;

class Accounts {
 public:
  Accounts();
  ~Accounts();
  // From now on they outlive the process, and are shared with every other game that keeps them there. False: the
  // folder cannot be written to.
  [[nodiscard]] bool keepIn(const std::string& folder);

  int find(const std::string& name);  // the user id, 0 when nobody has that name
  std::string nameOf(int userId) const;
  Belongings belongingsOf(int userId);
  // The new player's user id, or the Result that refuses him. Without a name he is a guest, who gets one.
  int add(const std::string& name, const Digest& password, const Belongings& belongings = {});
  void recall(int userId, const std::string& name, const Digest& password);  // a player of an earlier run
  // FAIL_SYSTEM: his record can't be read or written. FAIL_REPLACE: he plays in another game, which settles first
  // what he has under way there; ask again, and in the end without waiting for it.
  Result admit(int userId, const Digest& password, bool waits = true);
  Result rename(int userId, const std::string& name);
  Result setPassword(int userId, const Digest& password);
  Result changePassword(int userId, const Digest& from, const Digest& to);
  Result give(int userId, const mtGoodsVal& goods);  // wherever he plays
  Result addFriend(int userId, int newFriend);       // also wherever he plays
  // What others have given him comes to it. FAIL_REPLACE: he has logged in to another game; let him go there.
  Result keep(int userId, Belongings& belongings, const Counts& stakes = {});
  Result letGo(int userId, Belongings& belongings);  // the last that this game writes of him

 private:
  class Turn;
  template <class F>
  Result change(int userId, F f);
  template <class F>
  Result record(int userId, Belongings& belongings, F f);
  Result put(int userId, Account account);
  int owner(const std::string& name) const;

  mutable std::mutex mutex_;
  std::map<int, Account> accounts_;
  std::unique_ptr<AccountFiles> files_;  // null: they end with the process
  const std::uint32_t game_;
};

}  // namespace peer
