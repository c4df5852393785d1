/*
 * Looks guilds up by id or by name in a plain list. The first match is changed or erased, and
 * without a match nothing happens.
 */
#include "core/player/guild_offers.h"

#include <algorithm>
#include <cstring>

namespace {

// A name may fill all 64 bytes without a closing zero. The view points into the guild, so it must
// not outlive it.
std::string_view nameOf(const stGUInforItem& guild) {
  return {guild.name, strnlen(guild.name, sizeof guild.name)};
}

auto withId(int id) {
  return [id](const stGUInforItem& guild) { return guild.id == id; };
}

auto withName(std::string_view name) {
  return [name](const stGUInforItem& guild) { return nameOf(guild) == name; };
}

template <class Condition>
void eraseFirst(std::vector<stGUInforItem>& guilds, Condition condition) {
  const auto found = std::find_if(guilds.begin(), guilds.end(), condition);
  if (found != guilds.end()) guilds.erase(found);
}

}  // namespace

void GuildOffers::updateGUApplyInfo(const stGUInforItem& guild) {
  const auto found = std::find_if(guilds_.begin(), guilds_.end(), withId(guild.id));
  if (found != guilds_.end()) *found = guild;
}

void GuildOffers::updateGUApplyInfoByName(const stGUInforItem& guild) {
  const auto found = std::find_if(guilds_.begin(), guilds_.end(), withName(nameOf(guild)));
  if (found == guilds_.end()) return;
  // Saved before the copy overwrites it: an offer with id 3 that gets a guild with id 100 of the
  // same name stays 3, so lookups by id still find it.
  const int id = found->id;
  *found = guild;
  found->id = id;
}

void GuildOffers::deleteGUApplyInfo(int id) {
  eraseFirst(guilds_, withId(id));
}

void GuildOffers::deleteGUApplyInfoByName(std::string_view name) {
  eraseFirst(guilds_, withName(name));
}

stGUInforItem GuildOffers::getGUApplyInfo(int id) const {
  const auto found = std::find_if(guilds_.begin(), guilds_.end(), withId(id));
  return found == guilds_.end() ? stGUInforItem{} : *found;
}
