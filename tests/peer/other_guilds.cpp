/*
 * Builds the list of guilds from a fixed table: each gets its record, its leader and then members,
 * taken in turn from one running iterator. Since that iterator isn't set back between guilds,
 * those who share a source share no member drawn from it.
 */
#include "tests/peer/other_guilds.h"

#include <algorithm>

#include "core/field_text.h"
#include "tests/peer/others.h"

namespace peer {

bool OtherGuild::has(int userId) const {
  return std::ranges::find(members, userId) != members.end();
}

std::vector<OtherGuild> otherGuilds() {
  constexpr std::uint8_t kPlaces = 30;
  const struct {
    const char* name;
    // An index into others(), which therefore needs at least 32 entries.
    std::size_t leader;
    std::uint8_t members;
    const char* summary;
  } kGuilds[] = {{kOldAnchors.name, kOldAnchors.leader, 11, "We fish every evening."},
                 {written("Long Liners", "海阔天空渔团"), 31, 23,
                  written("Friends are welcome.", "来者都是朋友\n%s%n [255|0|0]")},
                 {"Night Nets", 20, kPlaces, ""},
                 {"Coral Crew", 13, 8, "Bring your own bait."},
                 {"Tide Turners", 27, 17, "First come, first served."}};
  std::vector<OtherGuild> guilds;
  auto next = others().begin() + 1;  // those of the first guild are met everywhere
  for (const auto& [name, leader, members, summary] : kGuilds) {
    const auto number = static_cast<std::uint8_t>(guilds.size());
    OtherGuild& guild = guilds.emplace_back();
    guild.record = {.iUserId = others()[leader].userId,
                    .ucMemTotal = kPlaces,
                    .ucMemCnt = members,
                    .ucGuFlagA = static_cast<std::uint8_t>(number * 6),
                    .ucGuFlagB = number};
    putText(guild.record.pcGUName, name);
    putText(guild.record.pcNickName, others()[leader].name);
    putText(guild.record.pcSummary, summary);
    // The leader comes first and counts as a member, so a row with 8 takes at most 7 more.
    guild.members = {others()[leader].userId};
    while (!guild.isFull() && guild.members.size() < members) guild.members.push_back(next++->userId);
    // The later guilds draw from guildFolk() instead, which must hold enough for all four: at most
    // 22 + 29 + 7 + 16 = 74.
    if (number == 0) next = guildFolk().begin();
  }
  return guilds;
}

}  // namespace peer
