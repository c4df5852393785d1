#include "core/player/saved_accounts.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <limits>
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

constexpr char kFile[] = "secaccout.data", kOlderFile[] = "newaccout.data",
               kRemovedFile[] = "removedaccout.data";
constexpr char kAside[] = "secaccout.data.aside";  // and a number from the second on
// Before the protected bytes. Older files are scrambled and never begin like this.
constexpr std::string_view kProtected("\0safe", 5);
// Anybody may write on the card: no larger file is read there, and nobody is added from there to so many accounts.
constexpr std::int64_t kLargest = 1 << 20;
constexpr size_t kMost = 1000;

std::string protectedFile() {
  return files::writablePath() + kFile;
}

// The own one, and the card's if there is a card.
std::vector<std::string> folders() {
  std::vector<std::string> folders{files::writablePath(), CppCallJava::getSDPath()};
  if (folders.back().empty()) folders.pop_back();
  return folders;
}

std::string copyOnCard() {
  const std::string card = CppCallJava::getSDPath();
  return card.empty() ? card : files::join(card, kFile);
}

bool isOwn(const std::string& file) {
  return file.substr(0, file.rfind('/') + 1) == files::writablePath();
}

bool mayBeRead(const std::string& file, std::int64_t size) {
  return size <= kLargest || isOwn(file);
}

bool isAside(const std::string& file) {
  return file.find(kAside) != std::string::npos;
}

// What lies aside in a folder, the latest first.
std::vector<std::string> filesAside(const std::string& folder) {
  std::vector<std::string> files;
  for (const std::string& name : files::list(folder))
    if (isAside(name)) files.push_back(files::join(folder, name));
  std::ranges::sort(files, std::greater(), [](const auto& file) { return std::pair(file.size(), file); });
  return files;
}

// Each may know an account that the others don't: the storage, the disk or the card was not there when they were
// written. What the first one says of an account counts.
std::vector<std::string> possibleFiles() {
  std::vector<std::string> files{protectedFile(), copyOnCard()};
  for (const std::string& folder : folders())
    std::ranges::copy(filesAside(folder), std::back_inserter(files));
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

std::optional<std::string> openContent(const std::string& bytes) {
  return bytes.starts_with(kProtected) ? engine::host().open(bytes.substr(kProtected.size()))
                                       : scramble(bytes);
}

// Who is not registered yet is known by his name.
auto sameAs(const stAccoutInfoNew& one) {
  return [one](const stAccoutInfoNew& other) {
    return one.userId == other.userId && (one.userId != 0 || std::string_view(one.name) == other.name);
  };
}

// Those that the player has removed, without their passwords: a file that could not be written then still has them.
Accounts removedAccounts() {
  return accountsOf(files::read(files::writablePath() + kRemovedFile));
}

void keepRemoved(const Accounts& accounts) {
  const std::string file = files::writablePath() + kRemovedFile;
  if (!files::write(file, record_file::bytesOf(accounts)))
    files::remove(file);  // rather one too many than lost
}

struct Found {
  Accounts accounts;
  bool isProtected;  // and of this device; else they were saved here before the host could tell it
};

// A file that may be ours after all is kept for a later run, beside those that lie there already: the host did
// not tell the device or tells another one than before, or the file or the secure storage did not open.
void putAway(const std::string& file, bool mayBeOurs) {
  if (!mayBeOurs) files::remove(file);
  if (!mayBeOurs || isAside(file)) return;
  std::string place = file + ".aside";
  for (int number = 2; files::exists(place) || files::isFolder(place); ++number)
    place = file + ".aside" + std::to_string(number);
  files::rename(file, place);
}

// The accounts of a file; nothing when it is missing or none of ours, and then it is gone afterwards.
std::optional<Found> take(const std::string& file) {
  const std::int64_t size = files::size(file);
  if (size <= 0 || !mayBeRead(file, size)) return std::nullopt;
  const std::string bytes = files::read(file), deviceId = CppCallJava::getDeviceID();
  const bool isWhole = std::ssize(bytes) == size;
  const auto content = isWhole ? openContent(bytes) : std::nullopt;
  const bool isProtected = bytes.starts_with(kProtected);  // no other installation's opens here
  const bool isOfThisDevice = content && isMarked(*content, deviceId);
  if (!isOfThisDevice && !(content && isProtected && isMarked(*content, ""))) {
    putAway(file, isProtected || !isWhole || deviceId.empty());
    return std::nullopt;
  }
  Found found{accountsOf(*content), isProtected && isOfThisDevice};
  for (const stAccoutInfoNew& removed : removedAccounts()) std::erase_if(found.accounts, sameAs(removed));
  return found;
}

// An older file bears no mark: on the card it may be anybody's, and counts only until the own file is protected.
// Nothing when it cannot be read now.
std::optional<Accounts> olderAccounts(const std::string& folder) {
  const std::string older = files::join(folder, kOlderFile);
  const std::int64_t size = files::size(older), sizeWithMark = size + std::ssize(markOf(""));
  const bool isForeign = !isOwn(older) && files::read(protectedFile()).starts_with(kProtected);
  if (isForeign || !mayBeRead(older, sizeWithMark)) return Accounts();
  const std::string bytes = files::read(older);
  return std::ssize(bytes) < size ? std::nullopt : std::optional(accountsOf(bytes));
}

void transformFile(const std::string& folder) {
  const std::string file = files::join(folder, kFile);
  const auto accounts = files::exists(file) ? Accounts() : olderAccounts(folder);
  if (accounts && (accounts->empty() || files::write(file, scramble(contentOf(*accounts)))))
    files::remove(files::join(folder, kOlderFile));
}

// Adds those that are new.
void addOthers(Accounts& accounts, const Accounts& others, size_t most = std::numeric_limits<size_t>::max()) {
  for (const stAccoutInfoNew& other : others)
    if (accounts.size() < most && std::ranges::none_of(accounts, sameAs(other))) accounts.push_back(other);
}

void addFound(Accounts& accounts, const Found& found, const std::string& file) {
  isOwn(file) ? addOthers(accounts, found.accounts) : addOthers(accounts, found.accounts, kMost);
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
  std::erase_if(accounts_, sameAs(account));
  accounts_.insert(accounts_.begin(), account);
  return writeUserAccountInfo();
}

void SavedAccounts::setLastAccout(const stAccoutInfoNew& account) {
  std::stable_partition(accounts_.begin(), accounts_.end(), std::not_fn(sameAs(account)));
  writeUserAccountInfo();
}

void SavedAccounts::deleteAccout(const stAccoutInfoNew& account) {
  Accounts removed = removedAccounts();
  const bool isRegistered = account.userId != 0;  // then nothing else stays of him
  removed.push_back(makeAccout(isRegistered ? "" : account.name, account.userId, {}));
  keepRemoved(removed);
  std::erase_if(accounts_, sameAs(account));
  writeUserAccountInfo();
  password_notes::clear(static_cast<int>(account.userId));
}

void SavedAccounts::thirdLoginInsertUser(const std::string& name, int userId, const std::string& digestHex) {
  const stAccoutInfoNew account = makeAccout(name, userId, digestOf(digestHex));
  const auto known = std::ranges::find_if(accounts_, sameAs(account));
  if (known != accounts_.end())
    *known = account;
  else
    accounts_.push_back(account);
  writeUserAccountInfo();
}

void SavedAccounts::thirdLoginInsertUserHeader(const std::string& name, int userId,
                                               const std::string& digestHex) {
  setFirstAccout(makeAccout(name, userId, digestOf(digestHex)));
}

void SavedAccounts::thirdLoginHandleAccount() {
  const std::string brought = files::writablePath() + kOlderFile;
  Accounts accounts;
  addOthers(accounts, accountsOf(files::read(brought)));
  if (accounts.empty()) return;
  addOthers(accounts, accounts_);
  accounts_ = std::move(accounts);
  if (writeUserAccountInfo()) files::remove(brought);
}

bool SavedAccounts::isAnyFileIn(const std::string& folder) {
  return files::exists(files::join(folder, kFile)) || files::exists(files::join(folder, kOlderFile));
}

void SavedAccounts::transformAccountFile() {
  for (const std::string& folder : folders()) transformFile(folder);
}

void SavedAccounts::readUserAccountInfo() {
  accounts_.clear();
  unsaved_ = false;
  size_t safe = 0;  // accounts in the protected file
  std::vector<std::string> aside;
  for (const std::string& file : possibleFiles()) {
    const auto found = take(file);
    if (!found) continue;
    addFound(accounts_, *found, file);
    if (file == protectedFile() && found->isProtected) safe = accounts_.size();
    if (isAside(file)) aside.push_back(file);
  }
  for (const std::string& folder : folders())
    if (const auto left = olderAccounts(folder)) addOthers(accounts_, *left);  // the disk is full
  if (accounts_.size() > safe && !writeUserAccountInfo()) return;
  for (const std::string& file : aside) files::remove(file);
}

// On a desktop two games may run at once and share the files. Whom the other one has let in stays in them, as does
// everybody on a card that was not there at the start.
void SavedAccounts::addSaved() {
  for (const std::string& file : {protectedFile(), copyOnCard()})
    if (const auto saved = take(file)) addFound(accounts_, *saved, file);
}

bool SavedAccounts::writeUserAccountInfo() {
  addSaved();
  Accounts removed = removedAccounts();
  if (std::erase_if(removed, [this](const auto& one) { return std::ranges::any_of(accounts_, sameAs(one)); }))
    keepRemoved(removed);
  const std::string content = contentOf(accounts_), sealed = engine::host().seal(content);
  const bool isKept =
      !sealed.empty() && files::writePrivate(protectedFile(), std::string(kProtected) + sealed);
  const std::string copy = copyOnCard();
  if (!copy.empty()) std::ignore = files::write(copy, scramble(content));  // the card may be full or gone
  unsaved_ = !isKept;
  return isKept;
}

void SavedAccounts::writeUnsavedAccountInfo() {
  if (unsaved_) writeUserAccountInfo();
}
