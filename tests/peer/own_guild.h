// The guild that a player belongs to, as it stays with his account.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "tests/peer/dates.h"
#include "tests/peer/others.h"

namespace peer {

struct OwnGuild {
  struct Member {
    int userId = 0, activity = 0;
    bool operator==(const Member&) const = default;
  };
  // Where some of the members play, and who.
  struct Table {
    std::uint8_t roomId;
    std::uint32_t deskId;
    std::vector<int> players;
  };
  std::vector<Table> tables() const;
  static constexpr std::size_t kPlayers = 3;  // at most, the first after the player himself

  std::string name, message;
  int leader = 0;  // a user id, as those of the applicants
  int level = 1, places = 20;
  int activity = 0;                // not yet spent on a level
  int leastGun = 0, leastVip = 0;  // of who applies
  bool isOpenToAll = false;
  std::vector<Member> members;  // the player first
  std::vector<int> applicants;
  std::map<int, Date> refused;  // whom the leader has turned away or removed, and when

  bool isFull() const { return std::ssize(members) >= places; }
  bool accepts(const Other& player) const {  // he meets the conditions
    return player.gunLevel >= leastGun && player.vipLevel >= leastVip;
  }
  bool canApply(const Other& player) const;  // anew: he is neither in it, nor waits, nor was sent away lately
  // At an open door those who have applied come in, as long as there is room. False: nobody has.
  bool letIn();

  bool operator==(const OwnGuild&) const = default;
};

}  // namespace peer
