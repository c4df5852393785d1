#include "core/player/saved_accounts.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <tuple>

#include "core/field_text.h"
#include "core/host/java_bridge.h"
#include "core/player/password_notes.h"
#include "core/scramble.h"
#include "core/tables/record_file.h"
#include "engine/host.h"

namespace files = engine::files;

namespace {

using Accounts = std::vector<stAccoutInfoNew>;

constexpr char kFile[] = "secaccout.data", kOlderFile[] = "newaccout.data";
constexpr std::string_view kAside = ".aside";
// Before the protected bytes. Older files are scrambled and never begin like this.
constexpr std::string_view kProtected("\0safe", 5);

std::string protectedFile() {
  return files::writablePath() + kFile;
}

std::string copyOnCard() {
  const std::string card = CppCallJava::getSDPath();
  return card.empty() ? card : files::join(card, kFile);
}

// In the order in which they are tried.
std::vector<std::string> possibleFiles() {
  std::vector<std::string> files{protectedFile()};
  if (const std::string copy = copyOnCard(); !copy.empty()) files.push_back(copy);
  for (size_t i = 0, usual = files.size(); i < usual; ++i) files.push_back(files[i] + std::string(kAside));
  return files;
}

// Stands behind the accounts: a foreign file has that of another device.
std::string markOf(const std::string& deviceId) {
  const CMD5 sum(deviceId);
  return {sum.digest().begin(), sum.digest().end()};
}

std::string contentOf(const Accounts& accounts) {
  return record_file::bytesOf(accounts) + markOf(CppCallJava::getDeviceID());
}

bool isMarked(std::string_view content, const std::string& deviceId) {
  const size_t records = content.size() / sizeof(stAccoutInfoNew) * sizeof(stAccoutInfoNew);
  return content.substr(records).starts_with(markOf(deviceId));
}

Accounts accountsOf(std::string_view content) {
  auto accounts = record_file::recordsOf<stAccoutInfoNew>(content);
  for (stAccoutInfoNew& account : accounts) account.name[sizeof account.name - 1] = '\0';
  return accounts;
}

bool isProtected(const std::string& file) {
  return files::read(file).starts_with(kProtected);
}

std::optional<std::string> openContent(const std::string& bytes) {
  return bytes.starts_with(kProtected) ? engine::host().open(bytes.substr(kProtected.size()))
                                       : scramble(bytes);
}

struct Found {
  Accounts accounts;
  bool isOfThisDevice;  // else they were saved here before the host could tell the device
};

// A file that may be ours after all is kept for a later run: the host did not tell the device or tells another
// one than before, or the secure storage did not open.
void putAway(const std::string& file, bool mayBeOurs) {
  if (!mayBeOurs)
    files::remove(file);
  else if (!file.ends_with(kAside))
    files::rename(file, file + std::string(kAside));
}

// The accounts of a file; nothing when it is missing or none of ours, and then it is gone afterwards.
std::optional<Found> take(const std::string& file) {
  const std::string bytes = files::read(file), deviceId = CppCallJava::getDeviceID();
  if (bytes.empty()) return std::nullopt;
  const auto content = openContent(bytes);
  if (content && isMarked(*content, deviceId)) return Found{accountsOf(*content), true};
  const bool isProtected = bytes.starts_with(kProtected);  // no other installation's opens here
  if (content && isProtected && isMarked(*content, "")) return Found{accountsOf(*content), false};
  putAway(file, isProtected || deviceId.empty());
  return std::nullopt;
}

void transformFile(const std::string& folder) {
  const std::string file = files::join(folder, kFile), older = files::join(folder, kOlderFile);
  const Accounts accounts = files::exists(file) ? Accounts() : accountsOf(files::read(older));
  if (accounts.empty() || files::write(file, scramble(contentOf(accounts)))) files::remove(older);
}

auto withId(std::uint32_t userId) {
  return [userId](const stAccoutInfoNew& account) { return account.userId == userId; };
}

void eraseFirst(Accounts& accounts, std::uint32_t userId) {
  const auto found = std::find_if(accounts.begin(), accounts.end(), withId(userId));
  if (found != accounts.end()) accounts.erase(found);
}

// Adds those whose user ids are new.
void addOthers(Accounts& accounts, const Accounts& others) {
  const Accounts known = accounts;
  std::copy_if(others.begin(), others.end(), std::back_inserter(accounts), [&](const auto& other) {
    return std::none_of(known.begin(), known.end(), withId(other.userId));
  });
}

CMD5::Digest digestOf(const std::string& hex) {
  CMD5::Digest digest{};
  for (size_t i = 0; i < digest.size() && 2 * i + 1 < hex.size(); ++i)
    digest[i] = static_cast<std::uint8_t>(Hex2Bin(hex[2 * i]) << 4 | Hex2Bin(hex[2 * i + 1]));
  return digest;
}

}  // namespace

stAccoutInfoNew makeAccout(std::string_view name, std::uint32_t userId, const CMD5::Digest& digest) {
  stAccoutInfoNew account{};
  putText(account.name, name);
  account.userId = userId;
  account.digest = digest;
  return account;
}

stAccoutInfoNew SavedAccounts::getUserInfo(int index) const {
  return index >= 0 && index < static_cast<int>(accounts_.size()) ? accounts_[index] : stAccoutInfoNew{};
}

bool SavedAccounts::setFirstAccout(const stAccoutInfoNew& account) {
  eraseFirst(accounts_, account.userId);
  accounts_.insert(accounts_.begin(), account);
  return writeUserAccountInfo();
}

void SavedAccounts::deleteAccout(const stAccoutInfoNew& account) {
  eraseFirst(accounts_, account.userId);
  writeUserAccountInfo();
  password_notes::clear(static_cast<int>(account.userId));
}

void SavedAccounts::thirdLoginInsertUser(const std::string& name, int userId, const std::string& digestHex) {
  const stAccoutInfoNew account = makeAccout(name, userId, digestOf(digestHex));
  const auto known = std::find_if(accounts_.begin(), accounts_.end(), withId(account.userId));
  if (known != accounts_.end())
    *known = account;
  else
    accounts_.push_back(account);
  writeUserAccountInfo();
}

void SavedAccounts::thirdLoginInsertUserHeader(const std::string& name, int userId,
                                               const std::string& digestHex) {
  std::erase_if(accounts_, withId(userId));
  setFirstAccout(makeAccout(name, userId, digestOf(digestHex)));
}

void SavedAccounts::thirdLoginHandleAccount() {
  const std::string brought = files::writablePath() + kOlderFile;
  Accounts accounts = accountsOf(files::read(brought));
  if (accounts.empty()) return;
  const bool isThere = files::size(protectedFile()) > 0;
  const auto saved = take(protectedFile());
  if (isThere && !saved) {
    unsaved_ = !accounts_.empty();
    return;
  }
  addOthers(accounts, accounts_);
  if (saved) addOthers(accounts, saved->accounts);
  accounts_ = std::move(accounts);
  if (writeUserAccountInfo()) files::remove(brought);
}

bool SavedAccounts::isAnyFileIn(const std::string& folder) {
  return files::exists(files::join(folder, kFile)) || files::exists(files::join(folder, kOlderFile));
}

void SavedAccounts::transformAccountFile() {
  transformFile(files::writablePath());
  const std::string card = CppCallJava::getSDPath();
  if (!card.empty()) transformFile(card);
}

void SavedAccounts::readUserAccountInfo() {
  accounts_.clear();
  known_.clear();
  unsaved_ = false;
  std::vector<std::string> taken;
  for (const std::string& file : possibleFiles()) {
    const auto found = take(file);
    if (!found) continue;
    addOthers(accounts_, found->accounts);
    known_ = accounts_;
    taken.push_back(file);
    if (!found->isOfThisDevice) continue;
    if (file == protectedFile() && isProtected(file)) return;  // as it shall be
    break;
  }
  if (taken.empty() || !writeUserAccountInfo()) return;
  for (const std::string& file : taken)
    if (file.ends_with(kAside)) files::remove(file);
}

// On a desktop two games may run at once and share the file. Whom the other one has let in stays in it.
void SavedAccounts::addThoseOfOtherGames() {
  const auto saved = take(protectedFile());
  if (!saved) return;
  for (const stAccoutInfoNew& account : saved->accounts)
    if (std::none_of(known_.begin(), known_.end(), withId(account.userId))) addOthers(accounts_, {account});
}

bool SavedAccounts::writeUserAccountInfo() {
  addThoseOfOtherGames();
  const std::string content = contentOf(accounts_), sealed = engine::host().seal(content);
  const bool isKept =
      !sealed.empty() && files::writePrivate(protectedFile(), std::string(kProtected) + sealed);
  const std::string copy = copyOnCard();
  if (!copy.empty()) std::ignore = files::write(copy, scramble(content));  // the card may be full or gone
  if (isKept) known_ = accounts_;
  unsaved_ = !isKept;
  return isKept;
}

void SavedAccounts::writeUnsavedAccountInfo() {
  if (unsaved_) writeUserAccountInfo();
}
