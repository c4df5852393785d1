#include "tests/peer/others.h"

namespace peer {

const std::vector<Other>& others() {
  static const std::vector<Other> all = [] {
    constexpr int kFirstId = 501;
    std::vector<Other> players;
    for (const char* const name :
         {"Marina",      "Captain Cod",  "海阔凭鱼跃天高任鸟飞碧海蓝天渔歌唱晚霞满天",
          "Pearl",       "%s%n",         "Two\nlines",
          "Old Salt",    "[255|0|0]red", "Barnacle Bill",
          "Coral",       "Nautilus",     "渔翁",
          "Anchor",      "Moby",         "Skipper",
          "Gull",        "Tide",         "Urchin",
          "小丑鱼",      "Kraken",       "Foam",
          "Net Worth",   "Finley",       "Gilly",
          "Shelly",      "Marlin",       "深海来客",
          "Brine",       "Harbour",      "Lagoon",
          "Driftwood",   "Compass",      "Starfish",
          "Seaweed Sam", "Ripple",       "Mist",
          "海星",        "Wharf",        "Lantern",
          "Plankton"}) {
      const int at = static_cast<int>(players.size());
      players.push_back({.userId = kFirstId + at,
                         .name = name,
                         .vipLevel = static_cast<std::uint8_t>(at * 7 % 10),
                         .headIcon = static_cast<std::int16_t>(1 + at % 6),
                         .gunLevel = 10 + at * 5 % 40});
    }
    return players;
  }();
  return all;
}

const Other& other(std::size_t place) {
  return others()[place % others().size()];
}

}  // namespace peer
