// The accounts to which goods were sent from this device.
#pragma once

#include <cstdint>
#include <vector>

struct stAccoutInfo {  // as stored
  char name[64];       // the receiver's
  std::uint32_t senderId;
  char unused[64];
};
static_assert(sizeof(stAccoutInfo) == 132);

class SentAccounts {
 public:
  void readSendUserInfo();
  void addSendAccout(const stAccoutInfo& account);  // once for each sender
  std::vector<stAccoutInfo> getSendAccouts(int senderId) const;
  bool writeSendUserInfo();  // false: the file is as it was

 private:
  std::vector<stAccoutInfo> accounts_;  // most recent first
};
