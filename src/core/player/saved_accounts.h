// The accounts that have logged in on this device, most recent first. They lie in a protected file, and
// scrambled in a copy on the SD card, which brings them back after a reinstallation.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/md5.h"

struct stAccoutInfoNew {  // as stored
  char name[64];
  std::uint32_t userId;  // 0: not registered yet
  CMD5::Digest digest;   // MD5 of the password; the server accepts it in its place
};
static_assert(sizeof(stAccoutInfoNew) == 84);

// The name is cut to what fits.
stAccoutInfoNew makeAccout(std::string_view name, std::uint32_t userId, const CMD5::Digest& digest);

class SavedAccounts {
 public:
  std::vector<stAccoutInfoNew> getAccouts() const { return accounts_; }
  stAccoutInfoNew getUserInfo(int index) const;  // zeros when there is none

  // After every login and change of name or password. False: the protected file doesn't hold it.
  bool setFirstAccout(const stAccoutInfoNew& account);
  void setLastAccout(const stAccoutInfoNew& account);  // behind the others, if it is saved
  void deleteAccout(const stAccoutInfoNew& account);

  // From the host. `digestHex` holds 32 digits.
  void thirdLoginInsertUser(const std::string& name, int userId, const std::string& digestHex);
  void thirdLoginInsertUserHeader(const std::string& name, int userId, const std::string& digestHex);
  void thirdLoginHandleAccount();  // takes over what an outside login has left in "newaccout.data"

  static bool isAnyFileIn(const std::string& folder);
  void transformAccountFile();  // at the start: older files become current ones
  void readUserAccountInfo();
  bool writeUserAccountInfo();     // false: the protected file doesn't hold them
  void writeUnsavedAccountInfo();  // tries again what the disk has refused

 private:
  void addSaved();

  std::vector<stAccoutInfoNew> accounts_;
  bool unsaved_ = false;  // the protected file doesn't hold them
};
