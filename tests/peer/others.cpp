#include "tests/peer/others.h"

#include <algorithm>
#include <atomic>

namespace peer {
namespace {

std::atomic<bool> triesLayouts = false;

constexpr struct {
  std::size_t place;
  const char* name;
} kTrying[] = {
    {2, "海阔凭鱼跃天高任鸟飞碧海蓝天渔歌唱晚霞满天"}, {4, "%s%n"}, {5, "Two\nlines"}, {7, "[255|0|0]red"}};

std::vector<Other> makeOthers() {
  constexpr int kFirstId = 501;
  std::vector<Other> players;
  for (const char* const name :
       {"Marina",    "Captain Cod",   "碧海渔歌",  "Pearl",    "Sandy",    "Salty Sue",   "Old Salt",
        "Redfin",    "Barnacle Bill", "Coral",     "Nautilus", "渔翁",     "Anchor",      "Moby",
        "Skipper",   "Gull",          "Tide",      "Urchin",   "小丑鱼",   "Kraken",      "Foam",
        "Net Worth", "Finley",        "Gilly",     "Shelly",   "Marlin",   "深海来客",    "Brine",
        "Harbour",   "Lagoon",        "Driftwood", "Compass",  "Starfish", "Seaweed Sam", "Ripple",
        "Mist",      "海星",          "Wharf",     "Lantern",  "Plankton"}) {
    const int at = static_cast<int>(players.size());
    players.push_back({.userId = kFirstId + at,
                       .name = name,
                       .vipLevel = static_cast<std::uint8_t>(at * 7 % 10),
                       .headIcon = static_cast<std::int16_t>(1 + at % 6),
                       .gunLevel = 10 + at * 5 % 40});
  }
  if (triesLayouts)
    for (const auto& [place, name] : kTrying) players[place].name = name;
  return players;
}

}  // namespace

void tryLayouts() {
  triesLayouts = true;
}

const char* written(const char* plain, const char* trying) {
  return triesLayouts ? trying : plain;
}

const std::vector<Other>& others() {
  static const std::vector<Other> all = makeOthers();
  return all;
}

const Other& other(std::size_t place) {
  return others()[place % others().size()];
}

const Other* otherOf(int userId) {
  const auto found = std::ranges::find(others(), userId, &Other::userId);
  return found == others().end() ? nullptr : &*found;
}

}  // namespace peer
