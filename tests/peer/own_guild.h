// The guild that a player belongs to, as it stays with his account.
#pragma once

#include <string>
#include <vector>

namespace peer {

struct OwnGuild {
  struct Member {
    int userId = 0, activity = 0;
    bool operator==(const Member&) const = default;
  };

  std::string name, message;
  int leader = 0;  // a user id, as those of the applicants
  int level = 1, places = 20;
  int activity = 0;                // not yet spent on a level
  int leastGun = 0, leastVip = 0;  // of who applies
  bool isOpenToAll = false;
  std::vector<Member> members;  // the player first
  std::vector<int> applicants;

  bool operator==(const OwnGuild&) const = default;
};

}  // namespace peer
