// What the servers of ./play remember between two messages. Tests fill it as they need it.
#pragma once

#include <array>
#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/goods.h"
#include "net/protocol/common.h"
#include "tests/peer/prix_day.h"

namespace peer {

// The only part that both servers use: the web service looks players up, the game server lets them in.
class Accounts {
 public:
  using Digest = std::array<std::uint8_t, 16>;  // MD5 of the password

  int find(const std::string& name) const;  // the user id, 0 when nobody has that name
  std::string nameOf(int userId) const;
  int add(const std::string& name, const Digest& password);  // without a name: a guest, who gets one
  // A player that an earlier run let in is let in again, under the name that he brings.
  void recall(int userId, const std::string& name);
  bool admits(int userId, const Digest& password);
  bool rename(int userId, const std::string& name);  // false: somebody has that name
  void setPassword(int userId, const Digest& password);

 private:
  struct Account {
    std::string name;
    std::optional<Digest> password;  // none yet: the next one is right
  };
  mutable std::mutex mutex_;
  std::map<int, Account> accounts_;
  int nextId_ = 1001;
};

struct World {
  Accounts accounts;
  int iosReview = 0;  // 1: the store reviews the game, and the client shows less

  // Of the player who logged in last.
  int userId = 0;
  int loginKey = 7;
  static constexpr mtGoodsVal kNamePrice{2, 50};        // of another name: diamonds
  static constexpr mtGoodsVal kGuildNamePrice{2, 100};  // of another name for his guild
  using Goods = std::array<std::uint32_t, kLastGoods + 1>;
  static Goods firstGoods();      // gold, diamonds, and some items for each skill
  Goods goods = firstGoods();     // by goods id: 1 gold, 2 diamonds
  std::set<std::uint16_t> known;  // goods that he has had: his bag names them when they are used up
  std::uint16_t worn = 0;         // goods
  bool hasOwnName = false;        // else the one of a guest
  std::optional<Accounts::Digest> givePassword;  // that protects his goods
  std::uint16_t headIcon = 0;
  int gunLevel = 24;                // the highest that he has reached
  std::vector<int> guns{1, 2, 13};  // skins, in the order in which he wears them
  bool inGuild = false;
  std::chrono::milliseconds guildPause{8000};  // between two things that happen there
  int unreadLetters = 0;
  std::array<std::int32_t, 2> seaMapVisit{};  // to room 29; it goes on while both are above 0
  int logins = 0;                             // with name and password
  PrixDay prix;
  int bestChallenge = 0;                       // points, of today
  static constexpr int kChallengeEntries = 5;  // a day, into each room
  std::map<int, int> challengeEntries;         // today's, by room
  int caveSeconds = 300;                       // left of his time in the sea cave
  std::uint8_t reliefClaimsLeft = 3;           // of the gold for players who have none left
  std::uint8_t goldOfTheHour = 0;              // 0: not yet, 1: ready, 2: taken
  int monthCardDays = 30;                      // left
  bool monthGiftTaken = true;                  // today's: nothing opens on arrival
  bool greets = false;                         // what may open when he arrives does so
  std::vector<mtRoomInfo> rooms;
  int firstRoom = 0;  // to which the hall sends him on, once; 0: none
  std::array<std::string, 3> opponents{"Marina", "Captain Cod", "Pearl"};  // in duels and at poker
  std::function<void()> contestOver;  // the one that the hall has brought its players together for
  std::function<void()> hasGiven;     // the player got gold or diamonds outside his desk: it tells him
  std::function<bool()> isInNest;     // a seat there is kept for him: he can enter no other contest
};

}  // namespace peer
