/*
 * Keeps two fixed lists of made-up players, with the user ids 501 to 540 and 601 to 649, and finds
 * people in them by id, by chance or by rank. Each list is built when first asked for, the second
 * out of the first, and is constant from then on, so the pointers and references handed out stay
 * good. Whoever wants the names that try the layouts has to call tryLayouts before anything asks
 * for the others: a list once built keeps its names.
 */
#include "tests/peer/others.h"

#include <algorithm>
#include <atomic>

namespace peer {
namespace {

// The list of the others looks at it once, while it is built, but written looks at each call. Set
// late, it still changes the texts and no longer the names.
std::atomic<bool> triesLayouts = false;

// Records of guilds know them by their places: a newcomer comes last.
constexpr struct {
  const char* name;
  std::uint8_t vipLevel;
  std::int16_t headIcon;
  std::int32_t gunLevel, gold;
} kOthers[] = {{"Marina", 8, 2, 49, 198'348'060},
               {"Captain Jo", 6, 4, 50, 213'930'415},
               {"Two Hooks", 9, 3, 53, 219'264'900},
               {"Dot", 0, 5, 24, 364'070},
               {"Rusty Hook", 5, 1, 50, 191'620'355},
               {"Salty Sue", 6, 6, 46, 118'530'225},
               {"Old Salt", 9, 4, 54, 231'118'640},
               {"Wet Socks", 8, 3, 51, 203'405'720},
               {"Big Bait Ben", 4, 1, 40, 35'455'130},
               {"Aunt Mabel", 3, 2, 48, 151'206'140},
               {"Sea Legs", 0, 6, 38, 33'998'400},
               {"Low Tide Lou", 2, 5, 34, 8'775'900},
               {"Lost Anchor", 1, 3, 36, 17'872'290},
               {"Gone Fishing", 4, 1, 43, 95'884'910},
               {"Early Bird", 4, 2, 33, 12'960'085},
               {"Grey Gull", 5, 4, 45, 79'019'360},
               {"Not a Shark", 0, 3, 35, 9'418'330},
               {"Urchin", 0, 5, 27, 1'730'955},
               {"Windy Will", 2, 1, 22, 283'315},
               {"Night Owl", 6, 6, 42, 46'102'780},
               {"Mum of Three", 7, 2, 52, 226'507'280},
               {"Net Worth", 9, 4, 44, 146'977'005},
               {"Finley", 1, 1, 31, 6'302'145},
               {"Tilly", 1, 2, 28, 1'104'800},
               {"Cockle", 0, 6, 18, 71'070},
               {"Lazy Line", 1, 3, 26, 552'490},
               {"Just Looking", 0, 5, 12, 96'820},
               {"Uncle Bert", 2, 4, 41, 71'738'505},
               {"Harbour Cat", 0, 6, 20, 168'160},
               {"Quiet Cove", 3, 2, 37, 16'206'750},
               {"Driftwood", 0, 3, 30, 3'896'060},
               {"True North", 7, 5, 47, 172'411'870},
               {"Starfish", 3, 2, 32, 5'118'720},
               {"Seaweed Sam", 0, 1, 25, 788'235},
               {"Puddle", 0, 6, 16, 46'415},
               {"One More Go", 2, 5, 29, 2'257'410},
               {"Pier Nine", 1, 3, 21, 124'505},
               {"Jetty", 0, 4, 23, 212'940},
               {"Lil and Bob", 5, 2, 39, 24'340'615},
               {"Little Fry", 0, 6, 14, 32'380}};

// Records know them by their places, too. No player has a blank in his name, so none is called like one of them.
constexpr const char* kGuildFolk[] = {
    "Barnacle Bo",  "Kipper Kate", "Salt and Tar", "Second Cast",  "Grandad Joe",  "Snapped Line",
    "Ebb and Flo",  "Rock Pool",   "Deckhand Di",  "Half a Crab",  "Tin Boat",     "Sandy Toes",
    "Nan and Pip",  "Wee Minnow",  "Buoyant Bob",  "Cold Hands",   "Marlin Spike", "Dab Hand",
    "Ferry Fran",   "Gurnard Gus", "Slack Water",  "Pollack Pete", "Tern Again",   "Skipper Viv",
    "Net Curtains", "Otter Jim",   "High Hopes",   "Bosun Beth",   "Mackerel Sky", "Small Change",
    "Fog Bank",     "Old Jumper",  "Wet Dog",      "Two Sugars",   "Lucky Boots",  "Reel Nice",
    "Cabin Boy",    "Chip Supper", "Tea and Bait", "Loose Knot",   "Not My Net",   "Lobster Pot",
    "Uncle Fin",    "Mild Swell",  "Ten to Four",  "The Nephew",   "Bank Holiday", "Porthole Pat",
    "Up and Down"};

constexpr struct {
  // Counted from 0 in kOthers: place 6 is Old Salt, who keeps his user id 507 and his gold and
  // loses only his name. A row put in before him would give the name to somebody else.
  std::size_t place;
  const char* name;
} kTrying[] = {
    {6, "海阔凭鱼跃天高任鸟飞碧海蓝天渔歌唱晚霞满天"}, {4, "%s%n"}, {2, "Two\nlines"}, {7, "[255|0|0]red"}};

std::vector<Other> makeOthers() {
  // Ids follow the order of the table, from 501 for Marina to 540 for Little Fry. A row put in
  // between would move the ids of those after it.
  int userId = 501;
  std::vector<Other> players;
  for (const auto& [name, vipLevel, headIcon, gunLevel, gold] : kOthers)
    players.push_back({userId++, name, vipLevel, headIcon, gunLevel, gold});
  if (triesLayouts)
    for (const auto& [place, name] : kTrying) players[place].name = name;
  return players;
}

// Each is as strong as one of the others.
std::vector<Other> makeGuildFolk() {
  int userId = 601;  // the others may become more
  std::vector<Other> folk;
  for (const char* const name : kGuildFolk) {
    // After the fortieth the strengths begin anew: Not My Net, with the id 641, has the VIP level,
    // icon, gun and gold of Marina. Only id and name are his own.
    Other player = others()[folk.size() % others().size()];
    player.userId = userId++;
    player.name = name;
    folk.push_back(player);
  }
  return folk;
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

const std::vector<Other>& guildFolk() {
  static const std::vector<Other> all = makeGuildFolk();
  return all;
}

// Searches both lists in turn. An id means one player only while there are at most a hundred
// others, for the guild folk begin at 601.
const Other* otherOf(int userId) {
  for (const auto* const all : {&others(), &guildFolk()})
    if (const auto found = std::ranges::find(*all, userId, &Other::userId); found != all->end())
      return &*found;
  return nullptr;
}

// At least one player has to have the level and a name not in the list, or the search would go
// round without end.
const Other& otherThan(const std::vector<std::string>& names, Random& chance, int leastVip) {
  const std::vector<Other>& all = others();
  const auto canCome = [&](const Other& each) {
    return each.vipLevel >= leastVip && std::ranges::find(names, each.name) == names.end();
  };
  // One draw, however many are passed over: from there on the first who fits is taken, and after
  // the last place comes the first. With a least level of 9, a start at place 7 leads to Net Worth
  // at 21.
  auto place = static_cast<std::size_t>(chance.below(static_cast<int>(all.size())));
  while (!canCome(all[place])) place = (place + 1) % all.size();
  return all[place];
}

// Asks valueOf once for each player listed. The entries point into others() and copy nobody.
std::vector<Ranked> ranked(const std::string& ownName, const std::function<double(const Other&)>& valueOf) {
  std::vector<Ranked> list;
  for (const Other& player : others())
    if (player.name != ownName) list.push_back({&player, static_cast<std::int64_t>(valueOf(player))});
  // Values have lost their fractions by now, so 7.2 and 7.9 are equal, and equals stay in the
  // order of kOthers.
  std::ranges::stable_sort(list, std::greater(), &Ranked::value);
  return list;
}

double reached(const Other& player, List list, Date day) {
  return player.gold * luck(list, day, player.userId);
}

}  // namespace peer
