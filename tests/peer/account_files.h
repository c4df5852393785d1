// A file for each account, in a folder that several games may use at once. A file is written whole or not at all;
// a damaged one is put aside, and its player's number isn't given to anybody else.
#pragma once

#include <map>
#include <set>
#include <string>

#include "tests/peer/accounts.h"

namespace peer {

class AccountFiles {
 public:
  explicit AccountFiles(std::string folder) : folder_(std::move(folder)) {}
  ~AccountFiles();
  AccountFiles(const AccountFiles&) = delete;
  AccountFiles& operator=(const AccountFiles&) = delete;
  bool begin(std::uint32_t game);  // false: nothing can be written there

  // While it lives, other games wait before they read or write.
  class Turn {
   public:
    explicit Turn(const AccountFiles& files);
    ~Turn();
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

   private:
    int folder_;
  };

  bool isRunning(std::uint32_t game) const;  // another one with this folder; also false when it was killed
  std::map<int, Account> read();
  // User ids of the files that lie aside or could not be read, the last time.
  const std::set<int>& lost() const { return lost_; }
  bool write(int userId, const Account& account) const;

 private:
  std::string fileOf(int userId) const;
  void putAside(int userId);

  const std::string folder_;
  std::set<int> lost_;
  int games_ = -1;  // the file in which each game locks its place until its end
};

}  // namespace peer
