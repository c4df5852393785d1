#include "core/player/sent_accounts.h"

#include <algorithm>
#include <cstring>
#include <iterator>

#include "core/tables/record_file.h"

namespace files = engine::files;

namespace {

std::string filePath() {
  return files::writablePath() + "sendaccout.data";
}

bool isSame(const stAccoutInfo& a, const stAccoutInfo& b) {
  return a.senderId == b.senderId && std::strncmp(a.name, b.name, sizeof a.name) == 0;
}

}  // namespace

void SentAccounts::readSendUserInfo() {
  accounts_ = record_file::recordsOf<stAccoutInfo>(files::read(filePath()));
  for (stAccoutInfo& account : accounts_) account.name[sizeof account.name - 1] = '\0';
}

void SentAccounts::addSendAccout(const stAccoutInfo& account) {
  const auto isKnown = [&](const stAccoutInfo& other) { return isSame(account, other); };
  if (std::any_of(accounts_.begin(), accounts_.end(), isKnown)) return;
  accounts_.insert(accounts_.begin(), account);
  writeSendUserInfo();
}

std::vector<stAccoutInfo> SentAccounts::getSendAccouts(int senderId) const {
  std::vector<stAccoutInfo> sent;
  std::copy_if(
      accounts_.begin(), accounts_.end(), std::back_inserter(sent),
      [&](const stAccoutInfo& account) { return account.senderId == static_cast<std::uint32_t>(senderId); });
  return sent;
}

bool SentAccounts::writeSendUserInfo() {
  return accounts_.empty() || files::write(filePath(), record_file::bytesOf(accounts_));
}
