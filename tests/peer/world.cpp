#include "tests/peer/world.h"

#include <algorithm>

namespace peer {

World::Goods World::firstGoods() {
  Goods goods{0, 20000, 500};
  constexpr std::size_t kForSkills[] = {3, 4, 5, 6, 16, 17, 18, 20, 21, 22};
  for (const std::size_t item : kForSkills) goods[item] = 5;
  return goods;
}

int Accounts::find(const std::string& name) const {
  const std::lock_guard lock(mutex_);
  const auto found =
      std::ranges::find_if(accounts_, [&](const auto& account) { return account.second.name == name; });
  return found == accounts_.end() ? 0 : found->first;
}

std::string Accounts::nameOf(int userId) const {
  const std::lock_guard lock(mutex_);
  const auto found = accounts_.find(userId);
  return found == accounts_.end() ? "" : found->second.name;
}

int Accounts::add(const std::string& name, const Digest& password) {
  const std::lock_guard lock(mutex_);
  const int userId = nextId_++;
  accounts_[userId] = {name.empty() ? "guest" + std::to_string(userId) : name, password};
  return userId;
}

void Accounts::recall(int userId, const std::string& name) {
  const std::lock_guard lock(mutex_);
  if (userId > 0) accounts_.try_emplace(userId, Account{name, {}});
}

bool Accounts::admits(int userId, const Digest& password) {
  const std::lock_guard lock(mutex_);
  if (userId <= 0) return false;
  nextId_ = std::max(nextId_, userId + 1);
  auto& right = accounts_[userId].password;
  if (!right) right = password;
  return right == password;
}

bool Accounts::rename(int userId, const std::string& name) {
  const int owner = find(name);
  const std::lock_guard lock(mutex_);
  if (owner == 0) accounts_[userId].name = name;
  return owner == 0;
}

void Accounts::setPassword(int userId, const Digest& password) {
  const std::lock_guard lock(mutex_);
  accounts_[userId].password = password;
}

}  // namespace peer
