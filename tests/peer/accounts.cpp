/*
 * Holds the accounts in one map and, once keepIn() has named a folder, also in files that other
 * running games share. A Turn locks the mutex and replaces the map with what the files hold now.
 * change() then hands a copy of one account to a function and passes it to put() only if that says
 * OK. keep() and letGo() go through record(), which first merges waiting gifts and new friends
 * into the caller's belongings.
 */
#include "tests/peer/accounts.h"

#include <algorithm>
#include <iterator>
#include <limits>
#include <random>
#include <utility>

#include "tests/peer/account_files.h"
#include "tests/peer/others.h"

namespace peer {
namespace {

// A contest tells its players apart by their names.
bool isOfOther(const std::string& name) {
  return std::ranges::find(others(), name, &Other::name) != others().end();
}

// As many as can be counted.
void addTo(Counts& counts, std::uint16_t goods, std::uint32_t number) {
  // A missing entry starts at 0. Only the room that is left is added: 4294967290 plus 10 stops at
  // 4294967295 instead of wrapping round to 4.
  std::uint32_t& count = counts[goods];
  count += std::min(number, std::numeric_limits<std::uint32_t>::max() - count);
}

}  // namespace

Belongings::Goods Belongings::firstGoods() {
  Goods goods{0, 20000, 500};
  constexpr std::size_t kForSkills[] = {3, 4, 5, 6, 16, 17, 18, 20, 21, 22};
  for (const std::size_t item : kForSkills) goods[item] = 5;
  goods[kTicket] = 500;
  goods[kChips] = 9000;  // less than a platinum torpedo costs
  goods[51] = 2;         // chests of the dragon nest, in two sizes
  goods[52] = 1;
  std::fill_n(goods.begin() + OwnNest::kFirstBook, OwnNest::kFirstLevels.size(), 12);
  return goods;
}

std::uint32_t Belongings::owned(int id) const {
  constexpr std::uint32_t kMost = std::numeric_limits<std::int32_t>::max();
  return std::min(goods[static_cast<std::size_t>(id)], kMost);
}

void Belongings::earn(int id, std::int64_t number) {
  if (number == 0) return;
  constexpr std::int64_t kMost = std::numeric_limits<std::uint32_t>::max();
  std::uint32_t& count = goods[static_cast<std::size_t>(id)];
  // The sum is made in 64 bits, so taking 5 from 3 gives 0 and not a huge count.
  count = static_cast<std::uint32_t>(std::clamp<std::int64_t>(count + number, 0, kMost));
  known.insert(static_cast<std::uint16_t>(id));
}

const char* troubleOf(Result result) {
  if (result == FAIL_SERVER_MAINTENACE)
    return "This player's record can't be read. It is kept aside in the game's data folder.";
  return result == FAIL_SYSTEM ? "The game can't write to its data folder. Is the disk full?" : nullptr;
}

// While it lives nobody else changes the accounts, and what other games have written is known here.
class Accounts::Turn {
 public:
  explicit Turn(Accounts& accounts) : lock_(accounts.mutex_) {
    if (!accounts.files_) return;
    files_.emplace(*accounts.files_);
    accounts.accounts_ = accounts.files_->read();
  }

 private:
  // Members end in reverse order, so the folder is released before the mutex. The mutex isn't
  // recursive: whoever holds a Turn calls owner(), not find().
  std::lock_guard<std::mutex> lock_;
  std::optional<AccountFiles::Turn> files_;
};

Accounts::Accounts() : game_(std::random_device()()) {}
Accounts::~Accounts() = default;

// Belongs before the first account and before other threads ask: it takes no lock, and the next
// Turn replaces the map with what the folder holds.
bool Accounts::keepIn(const std::string& folder) {
  files_ = std::make_unique<AccountFiles>(folder);
  return files_->begin(game_);
}

int Accounts::owner(const std::string& name) const {
  const auto found =
      std::ranges::find_if(accounts_, [&](const auto& account) { return account.second.name == name; });
  return found == accounts_.end() ? 0 : found->first;
}

int Accounts::find(const std::string& name) {
  const Turn turn(*this);
  return owner(name);
}

std::string Accounts::nameOf(int userId) const {
  const std::lock_guard lock(mutex_);
  const auto found = accounts_.find(userId);
  return found == accounts_.end() ? "" : found->second.name;
}

Belongings Accounts::belongingsOf(int userId) {
  const Turn turn(*this);
  const auto found = accounts_.find(userId);
  return found == accounts_.end() ? Belongings{} : found->second.belongings;
}

int Accounts::add(const std::string& name, const Digest& password, const Belongings& belongings) {
  constexpr int kFirst = 1001;
  const Turn turn(*this);
  // Ids go on after the highest one, lost files included: with accounts up to 1004 and 1007 lost,
  // the next is 1008. A guest also skips numbers whose guest name somebody has taken.
  int userId = accounts_.empty() ? kFirst : std::max(kFirst, accounts_.rbegin()->first + 1);
  if (files_ && !files_->lost().empty()) userId = std::max(userId, *files_->lost().rbegin() + 1);
  const auto guest = [&] { return "guest" + std::to_string(userId); };
  while (name.empty() && owner(guest()) != 0) ++userId;
  if (owner(name) != 0 || isOfOther(name)) return FAIL_NAME_REPEATING;
  Account account{name.empty() ? guest() : name, password, belongings, game_};
  account.belongings.hasOwnName |= !name.empty();
  const Result result = put(userId, account);
  return result == OK ? userId : result;
}

void Accounts::recall(int userId, const std::string& name, const Digest& password) {
  const Turn turn(*this);
  put(userId, {name, password});
}

// What he has he knows, too.
Result Accounts::put(int userId, Account account) {
  Belongings& own = account.belongings;
  for (std::uint16_t id = 1; id < own.goods.size(); ++id)
    if (own.goods[id] > 0) own.known.insert(id);
  const auto known = accounts_.find(userId);
  if (known != accounts_.end() && known->second == account) return OK;
  // The file goes first: if it fails, the map still holds the old account and both agree.
  if (files_ && !files_->write(userId, account)) return FAIL_SYSTEM;
  accounts_[userId] = account;
  return OK;
}

template <class F>
Result Accounts::change(int userId, F f) {
  const Turn turn(*this);
  const auto found = accounts_.find(userId);
  if (found == accounts_.end())
    return files_ && files_->lost().contains(userId) ? FAIL_SERVER_MAINTENACE : FAIL_USER_NOT_RECORD;
  // f works on a copy, so what it has altered is dropped unless it returns OK. It runs under the
  // Turn and must not call a method that locks again.
  Account account = found->second;
  const Result result = f(account);
  return result == OK ? put(userId, account) : result;
}

Result Accounts::admit(int userId, const Digest& password, bool waits) {
  bool isAwaited = false;
  const Result result = change(userId, [&](Account& account) {
    if (account.password != password) return FAIL_PWD;
    if (account.game == game_) return OK;
    // Waiting counts as OK in here, because only then is isAwaited written for the other game to
    // see; the end of admit() turns it into FAIL_REPLACE. The other game's keep() now fails, and
    // its letGo() sets the account's game to 0. Without waiting, or when that game has ended, he
    // is taken over at once.
    account.isAwaited = isAwaited = waits && files_ && files_->isRunning(account.game);
    if (isAwaited) return OK;
    account.game = game_;
    // Stakes that are still here were not settled. As gifts they reach him with the next record(),
    // and the exchange empties them so that they come back only once.
    for (const auto& [goods, count] : std::exchange(account.stakes, {})) addTo(account.gifts, goods, count);
    return OK;
  });
  return result == OK && isAwaited ? FAIL_REPLACE : result;
}

Result Accounts::rename(int userId, const std::string& name) {
  return change(userId, [&](Account& account) {
    const int other = owner(name);
    account.name = name;
    return (other == 0 || other == userId) && !isOfOther(name) ? OK : FAIL_NAME_REPEATING;
  });
}

Result Accounts::setPassword(int userId, const Digest& password) {
  return change(userId, [&](Account& account) {
    account.password = password;
    return OK;
  });
}

Result Accounts::changePassword(int userId, const Digest& from, const Digest& to) {
  return change(
      userId, [&](Account& account) { return std::exchange(account.password, to) == from ? OK : FAIL_PWD; });
}

Result Accounts::give(int userId, const mtGoodsVal& goods) {
  // This goes to gifts and not to belongings, because record() overwrites the belongings with
  // those of the game where he plays.
  return change(userId, [&](Account& account) {
    addTo(account.gifts, goods.usType, goods.uiNum);
    return OK;
  });
}

Result Accounts::addFriend(int userId, int newFriend) {
  return change(userId, [&](Account& account) {
    account.newFriends.push_back(newFriend);
    return OK;
  });
}

template <class F>
Result Accounts::record(int userId, Belongings& belongings, F f) {
  // The caller's belongings change only after the record is written. With 100 gold and a gift of
  // 50, success leaves 150 in both; a failure leaves 100 and the gift still waiting.
  Belongings all = belongings;
  const Result result = change(userId, [&](Account& account) {
    for (const auto& [goods, count] : std::exchange(account.gifts, {})) all.earn(goods, count);
    std::ranges::copy(std::exchange(account.newFriends, {}), std::back_inserter(all.friends));
    account.belongings = all;
    return f(account);
  });
  if (result == OK) belongings = all;
  return result;
}

Result Accounts::keep(int userId, Belongings& belongings, const Counts& stakes) {
  return record(userId, belongings, [&](Account& account) {
    account.stakes = stakes;
    return account.game == game_ && !account.isAwaited ? OK : FAIL_REPLACE;
  });
}

Result Accounts::letGo(int userId, Belongings& belongings) {
  return record(userId, belongings, [&](Account& account) {
    account.stakes.clear();
    account.isAwaited = false;
    // Unlike keep(), this also works while he is awaited. If another game has taken him over, the
    // former value differs and the record stays as it is.
    return std::exchange(account.game, 0) == game_ ? OK : FAIL_REPLACE;
  });
}

}  // namespace peer
