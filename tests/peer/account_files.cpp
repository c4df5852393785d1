/*
 * Keeps each account as a JSON file in one folder and turns accounts into text and back. Writing
 * goes through textOf, which feeds the write overloads into a Writer; reading goes through the
 * take overloads, which check ranges as they fill in values. A record whose essential parts are
 * damaged is moved aside and its user noted in lost_, while damage to lesser parts costs just
 * those parts. begin has to run before isRunning, as it opens the file whose locks show which
 * games run. A Turn holds a lock on the folder for as long as it lives.
 */
#include "tests/peer/account_files.h"

#include <fcntl.h>
#include <rapidjson/prettywriter.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <limits>
#include <string_view>

#include "core/md5.h"
#include "engine/files.h"
#include "engine/json.h"

namespace files = engine::files;

namespace peer {
namespace {

using engine::Json;

// A name that ends in kAside does not end in kEnding, so a record set aside is not loaded again.
constexpr std::string_view kEnding = ".json", kAside = ".json.aside";

// Each byte gives two digits, and one more char holds the closing zero. The take for digests
// accepts lower-case digits alone, so the digits written here must be of that kind.
std::string hexOf(const Digest& digest) {
  char hex[2 * std::tuple_size_v<Digest> + 1];
  Bin2Hex(hex, sizeof hex, digest.data(), static_cast<int>(digest.size()));
  return hex;
}

// Builds the text of one record. Each method but whole and written puts a key before its value, so
// these may be called just inside a whole or an object, whose function writes the members between
// the braces.
class Writer {
 public:
  void text(const char* key, const std::string& value) {
    json_.Key(key);
    // The length is passed along so that a zero byte within a value does not cut it short.
    json_.String(value.data(), static_cast<rapidjson::SizeType>(value.size()));
  }
  void number(const char* key, std::int64_t value) {
    json_.Key(key);
    json_.Int64(value);
  }
  template <class Numbers>
  void numbers(const char* key, const Numbers& values) {
    json_.Key(key);
    json_.StartArray();
    for (const std::int64_t value : values) json_.Int64(value);
    json_.EndArray();
  }
  template <class F>
  void object(const char* key, F f) {
    json_.Key(key);
    whole(f);
  }
  template <class Range, class F>
  void objects(const char* key, const Range& range, F f) {
    json_.Key(key);
    json_.StartArray();
    for (const auto& each : range) whole([&] { f(each); });
    json_.EndArray();
  }
  template <class F>
  void whole(F f) {
    json_.StartObject();
    f();
    json_.EndObject();
  }
  // The text is complete JSON once the outermost whole has returned.
  std::string written() const { return {buffer_.GetString(), buffer_.GetSize()}; }

 private:
  // Must stay above json_, which is built with a reference to it; members are made in the order of
  // their declaration.
  rapidjson::StringBuffer buffer_;
  rapidjson::PrettyWriter<rapidjson::StringBuffer> json_{buffer_};
};

// Both textOf and read walk this table, so a new kind of presents needs one line here. The names
// are keys in stored records: a changed name would make the old entry look absent, and the
// presents would begin anew.
constexpr std::pair<const char*, Presents Belongings::*> kPresents[] = {
    {"sign-ins", &Belongings::signIns},      {"first days", &Belongings::firstDays},
    {"month card", &Belongings::monthGifts}, {"code FISH", &Belongings::fishCode},
    {"code CARDS", &Belongings::cardsCode},  {"wish cards", &Belongings::cardsWish},
    {"wish wheel", &Belongings::wheelWish},  {"wish pool", &Belongings::poolWish},
};

// JSON member names are strings, so the id becomes the name: a count of 3 for id 7 is written as
// "7": 3. The take for Counts turns the name back into a number.
void write(Writer& json, const Counts& counts) {
  for (const auto& [id, count] : counts) json.number(std::to_string(id).c_str(), count);
}

void write(Writer& json, const OwnGuild& guild) {
  json.text("name", guild.name);
  json.text("message", guild.message);
  json.number("leader", guild.leader);
  json.number("level", guild.level);
  json.number("places", guild.places);
  json.number("activity", guild.activity);
  json.number("least cannon", guild.leastGun);
  json.number("least vip", guild.leastVip);
  json.number("open to all", guild.isOpenToAll);
  // User ids serve as member names and the activity as the value, which is the shape that the take
  // for OwnGuild expects.
  json.object("members", [&] {
    for (const OwnGuild::Member& member : guild.members)
      json.number(std::to_string(member.userId).c_str(), member.activity);
  });
  json.numbers("applicants", guild.applicants);
  json.object("refused", [&] {
    for (const auto& [userId, date] : guild.refused)
      json.number(std::to_string(userId).c_str(), numberOf(date));
  });
}

void write(Writer& json, const OwnNest& nest) {
  json.numbers("levels", nest.levels);
  json.numbers("points", nest.points);
  json.number("open slots", nest.openSlots);
  json.numbers("chests", nest.chests);
  json.numbers("open from", nest.openFrom);
}

void write(Writer& json, const OwnPrix& prix) {
  json.number("bullets", prix.bullets);
  json.number("points", prix.points);
  // A day becomes a pair under its date number: a best of 4200 that was paid is written as [4200,
  // 1].
  json.object("days", [&] {
    for (const auto& [date, day] : prix.days)
      json.numbers(std::to_string(numberOf(date)).c_str(), std::array{day.best, int{day.isPaid}});
  });
}

void write(Writer& json, const Presents& presents) {
  json.number("taken", presents.taken);
  json.number("last", numberOf(presents.last));
}

std::string textOf(const Account& account) {
  const Belongings& own = account.belongings;
  Writer json;
  json.whole([&] {
    json.text("name", account.name);
    json.text("password", hexOf(account.password));
    json.number("game", account.game);
    json.number("own name", own.hasOwnName);
    // Optional parts are left out when absent, and read takes a missing key as absence. A key with
    // an empty value would instead make the whole record count as damaged.
    if (own.givePassword) json.text("password for gifts", hexOf(*own.givePassword));
    json.number("picture", own.headIcon);
    json.number("cannon", own.gunLevel);
    json.numbers("skins", own.guns);
    json.number("worn", own.worn);
    Counts goods;
    // Ids begin at 1. Goods with a count of 0 are written too if they are known, because takeGoods
    // rebuilds known from the ids it finds; without the zero, goods that were used up would be
    // forgotten.
    for (std::uint16_t id = 1; id < own.goods.size(); ++id)
      if (own.goods[id] > 0 || own.known.contains(id)) goods[id] = own.goods[id];
    json.object("goods", [&] { write(json, goods); });
    if (account.isAwaited) json.number("awaited", 1);
    if (!account.gifts.empty()) json.object("gifts", [&] { write(json, account.gifts); });
    if (!account.stakes.empty()) json.object("stakes", [&] { write(json, account.stakes); });
    if (!account.newFriends.empty()) json.numbers("new friends", account.newFriends);
    if (own.guild) json.object("guild", [&] { write(json, *own.guild); });
    if (own.nest) json.object("nest", [&] { write(json, *own.nest); });
    json.number("greatest dragon", own.greatestDragon);
    json.number("was invited", own.wasInvited);
    json.numbers("friends", own.friends);
    if (!own.challenges.days.empty()) json.object("challenges", [&] { write(json, own.challenges); });
    json.object("grand prix", [&] { write(json, own.prix); });
    // The order, seconds before bullets, is what the take for SeaMapVisit relies on, since the
    // pair carries no names.
    json.numbers("treasure cave", std::array{own.seaMapVisit.seconds, own.seaMapVisit.bullets});
    json.number("gold hour", own.goldHour);
    json.objects("exchanges", own.exchanges, [&](const Exchange& exchange) {
      json.number("date", numberOf(exchange.date));
      json.text("goods", exchange.goods);
      json.number("tickets", exchange.tickets);
    });
    json.number("level", own.level);
    json.number("experience", own.experience);
    // Presents with nothing taken are left out; the take for Presents would refuse a 0 anyway.
    for (const auto& [name, presents] : kPresents)
      if ((own.*presents).taken) json.object(name, [&] { write(json, own.*presents); });
  });
  return json.written();
}

// Each answers whether it was there, and what it should be.

template <class Number>
bool take(const Json& json, Number& number, std::int64_t least = 0,
          std::int64_t most = std::numeric_limits<Number>::max()) {
  // The range is checked on the 64-bit value, before narrowing can hide an excess: 256 for an
  // eight-bit number is stored as 0 but answered with false. So number may be used after true
  // alone. The -1 lies below the default least and thus fails. For a bool the greatest value is 1,
  // so nothing but 0 and 1 passes.
  const std::int64_t value = json.integer64(-1);
  number = static_cast<Number>(value);
  return least <= value && value <= most;
}

bool take(const Json& json, Digest& digest) {
  const std::string hex = json.text();
  // The length is checked first, so the loop below cannot read past the end of hex.
  if (hex.size() != 2 * digest.size() || hex.find_first_not_of("0123456789abcdef") != std::string::npos)
    return false;
  // The first digit of a pair is the upper half of the byte: "a3" becomes 10 * 16 + 3 = 163.
  for (std::size_t i = 0; i < digest.size(); ++i)
    digest[i] = static_cast<std::uint8_t>(Hex2Bin(hex[2 * i]) << 4 | Hex2Bin(hex[2 * i + 1]));
  return true;
}

template <class Number>
bool take(std::string_view name, Number& number) {
  // The whole name must be a number: "12x" fails because end stops at the x, and "70000" fails for
  // a 16-bit id because it is out of range.
  const auto [end, problem] = std::from_chars(name.data(), name.data() + name.size(), number);
  return problem == std::errc() && end == name.data() + name.size();
}

bool take(const Json& json, Counts& counts) {
  bool isGood = json.isObject();
  json.members([&](std::string_view name, const Json& count) {
    std::uint16_t id = 0;
    // Once one entry is bad, the chain skips the work for those after it. isGoods comes before
    // counts[id], so that an id which is no goods makes no entry.
    isGood = isGood && take(name, id) && isGoods(id) && take(count, counts[id]);
  });
  return isGood;
}

bool takeGoods(const Json& json, Belongings& own) {
  Counts counts;
  if (!take(json, counts)) return false;
  // Cleared after the counts have proved good, so a failure leaves own untouched. Each id listed
  // becomes known, even with a count of 0.
  own.goods = {};
  for (const auto& [id, count] : counts) {
    own.goods[id] = count;
    own.known.insert(id);
  }
  return true;
}

// Entries start at 1, so a 0 in a list of ids is refused. An empty list passes; who needs at least
// one entry has to check that, as takeSkins does.
bool take(const Json& json, std::vector<int>& numbers, int most = std::numeric_limits<int>::max()) {
  numbers.resize(json.size());
  for (std::size_t i = 0; i < numbers.size(); ++i)
    if (!take(json[i], numbers[i], 1, most)) return false;
  return true;
}

// Earlier records come from a lower VIP level, and lack the last cannon.
bool takeSkins(const Json& json, Belongings& own) {
  // Judged before the cannon is added below, or else an empty list would pass as good.
  const bool isGood = take(json, own.guns, 255) && !own.guns.empty();
  if (std::ranges::find(own.guns, Belongings::kWaveCannon) == own.guns.end())
    own.guns.push_back(Belongings::kWaveCannon);
  return isGood;
}

// Unlike the take for vectors, this one allows 0 and insists on exactly N entries: for an N of 2,
// [1, 2, 3] passes the loop and fails at the size.
template <class Number, std::size_t N>
bool take(const Json& json, std::array<Number, N>& numbers,
          std::int64_t most = std::numeric_limits<Number>::max()) {
  for (std::size_t i = 0; i < N; ++i)
    if (!take(json[i], numbers[i], 0, most)) return false;
  return json.size() == N;
}

// Open slots may reach the number of chests and no more. Points stay within 0 to 99, and a chest
// may be 0.
bool take(const Json& json, OwnNest& nest) {
  return take(json["levels"], nest.levels, OwnNest::kHighest) && take(json["points"], nest.points, 99) &&
         take(json["open slots"], nest.openSlots, 0, std::ssize(nest.chests)) &&
         take(json["chests"], nest.chests, kLastGoods) && take(json["open from"], nest.openFrom);
}

// Earlier records keep the books with the dragon.
bool takeBooks(const Json& json, Belongings& own) {
  // The zeros stand for a record without books, which then adds nothing. The write for OwnNest
  // puts out no books, so after the next save they are among the goods alone and are not added
  // twice.
  std::array<std::uint32_t, OwnNest::kFirstLevels.size()> books{};
  if (json && !take(json, books)) return false;
  for (std::size_t i = 0; i < books.size(); ++i) own.goods[OwnNest::kFirstBook + i] += books[i];
  return true;
}

// Fills guild as it goes, so it is of use just after true. The refused players are not read here:
// read takes them separately, so that damage to them does not cost the whole record.
bool take(const Json& json, OwnGuild& guild) {
  bool isGood = json["members"].isObject();
  json["members"].members([&](std::string_view name, const Json& activity) {
    OwnGuild::Member& member = guild.members.emplace_back();
    isGood = isGood && take(name, member.userId) && take(activity, member.activity);
  });
  guild.name = json["name"].text();
  guild.message = json["message"].text();
  return isGood && take(json["leader"], guild.leader) && take(json["level"], guild.level, 1, 255) &&
         take(json["places"], guild.places, 1, 255) && take(json["activity"], guild.activity) &&
         take(json["least cannon"], guild.leastGun, 0, 255) &&
         take(json["least vip"], guild.leastVip, 0, 255) && take(json["open to all"], guild.isOpenToAll) &&
         take(json["applicants"], guild.applicants);
}

// The date is set even from a number that failed, so the answer has to be looked at first.
bool take(const Json& json, Date& date) {
  int number = 0;
  const bool isGood = take(json, number, 0);
  date = dateOf(number);
  return isGood;
}

// An entry is made before its date is judged, so after false the map may hold a bad one;
// takeIfGood then drops the map as a whole.
bool take(const Json& json, std::map<int, Date>& dates) {
  bool isGood = json.isObject();
  json.members([&](std::string_view name, const Json& date) {
    int userId = 0;
    isGood = isGood && take(name, userId) && take(date, dates[userId]);
  });
  return isGood;
}

bool take(const Json& json, OwnPrix& prix) {
  bool isGood = json["days"].isObject();
  json["days"].members([&](std::string_view name, const Json& results) {
    int date = 0;
    // Best result first, then whether it was paid, where a value other than 0 means yes. Neither
    // may exceed a million.
    std::array<int, 2> day{};
    isGood = isGood && take(name, date) && take(results, day, 1'000'000);
    prix.days[dateOf(date)] = {day[0], day[1] != 0};
  });
  return isGood && take(json["bullets"], prix.bullets, 0, 65'535) && take(json["points"], prix.points);
}

bool take(const Json& json, SeaMapVisit& visit) {
  return json.size() == 2 && take(json[0], visit.seconds) && take(json[1], visit.bullets);
}

bool take(const Json& json, Presents& presents) {
  // At least 1, matching textOf, which leaves out presents of which none were taken.
  return take(json["taken"], presents.taken, 1) && take(json["last"], presents.last);
}

bool take(const Json& json, Exchange& exchange) {
  exchange.goods = json["goods"].text();
  // An exchange without goods is refused, and with it the whole list, since the take for the list
  // stops at the first bad one.
  return !exchange.goods.empty() && take(json["date"], exchange.date) &&
         take(json["tickets"], exchange.tickets);
}

bool take(const Json& json, std::vector<Exchange>& exchanges) {
  // A list that is too long is cut to its first kExchanges entries and not refused.
  exchanges.resize(std::min(json.size(), Belongings::kExchanges));
  for (std::size_t i = 0; i < exchanges.size(); ++i)
    if (!take(json[i], exchanges[i])) return false;
  return true;
}

// What a record lacks begins anew, and so does what is damaged: nobody shall miss all else for it.
template <class Part>
void takeIfGood(const Json& json, Part& part) {
  // Reads into a fresh Part and copies it over after success, so a part that fails halfway leaves
  // the account with the value it had before.
  if (Part read; take(json, read)) part = read;
}

// Three grades of strictness. The optional parts up to the nest may be missing, but if present and
// damaged they fail the record. Those given to takeIfGood fall back to their defaults. The rest,
// in the return below, must be there and be good. After false the account is partly filled and
// must be dropped.
bool read(const std::string& text, Account& account) {
  const engine::JsonDocument document(text);
  const Json json = document.root();
  Belongings& own = account.belongings;
  account.name = json["name"].text();
  // emplace makes the optional before it is filled, so it holds a value even when take fails;
  // returning false discards it with the account.
  if (json["password for gifts"] && !take(json["password for gifts"], own.givePassword.emplace()))
    return false;
  if (json["gifts"] && !take(json["gifts"], account.gifts)) return false;
  if (json["guild"] && !take(json["guild"], own.guild.emplace())) return false;
  if (json["nest"] && !take(json["nest"], own.nest.emplace())) return false;
  // Without a guild there is nowhere to put the refused players, so this has to follow the reading
  // of the guild.
  if (own.guild) takeIfGood(json["guild"]["refused"], own.guild->refused);
  takeIfGood(json["awaited"], account.isAwaited);
  takeIfGood(json["stakes"], account.stakes);
  takeIfGood(json["new friends"], account.newFriends);
  takeIfGood(json["grand prix"], own.prix);
  takeIfGood(json["challenges"], own.challenges);
  takeIfGood(json["treasure cave"], own.seaMapVisit);
  takeIfGood(json["gold hour"], own.goldHour);
  takeIfGood(json["exchanges"], own.exchanges);
  takeIfGood(json["level"], own.level);
  takeIfGood(json["experience"], own.experience);
  takeIfGood(json["greatest dragon"], own.greatestDragon);
  takeIfGood(json["was invited"], own.wasInvited);
  takeIfGood(json["friends"], own.friends);
  for (const auto& [name, presents] : kPresents) takeIfGood(json[name], own.*presents);
  // takeBooks must come after takeGoods, which clears the goods before filling them: in the other
  // order the added books would be lost. The name is checked for being empty, as text has no
  // answer of its own for a missing one.
  return !account.name.empty() && take(json["password"], account.password) &&
         take(json["game"], account.game) && take(json["own name"], own.hasOwnName) &&
         take(json["picture"], own.headIcon) && take(json["cannon"], own.gunLevel, 1, 255) &&
         takeSkins(json["skins"], own) && take(json["worn"], own.worn, 0, kLastGoods) &&
         takeGoods(json["goods"], own) && takeBooks(json["nest"]["books"], own);
}

// Each game locks the single byte at its own number, game 5 the byte at 5, so different games do
// not hinder each other. The file may be shorter than that, since locks may lie past its end. The
// fields not named are zero, and locks of the F_OFD kind demand that for l_pid.
struct flock placeOf(std::uint32_t game) {
  return {.l_type = F_WRLCK, .l_whence = SEEK_SET, .l_start = game, .l_len = 1};
}

}  // namespace

// Waits until no other Turn has the folder. Such a lock belongs to the open file, and each Turn
// opens the folder anew, so a second Turn within the first would wait for it forever, even in the
// same process.
AccountFiles::Turn::Turn(const AccountFiles& files)
    : folder_(open(files.folder_.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
  flock(folder_, LOCK_EX);  // ends with the process
}

AccountFiles::Turn::~Turn() {
  // Closing the descriptor gives up the lock and lets the next Turn go on.
  close(folder_);
}

AccountFiles::~AccountFiles() {
  // Closing also frees the byte that begin locked, and others then see the game as ended. With -1
  // there is nothing open to close.
  if (games_ != -1) close(games_);
}

// Answers whether the folder is there and can be written to; this has to succeed before isRunning
// is asked.
bool AccountFiles::begin(std::uint32_t game) {
  if (!files::makeFolder(folder_) || access(folder_.c_str(), W_OK) != 0) return false;
  games_ = open(files::join(folder_, "games").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
  struct flock place = placeOf(game);
  // The lock stays until games_ is closed or the process ends, with nothing to clean up after a
  // crash. This form is tied to the open file, so closing another descriptor of the same file does
  // not drop it. The call does not wait.
  fcntl(games_, F_OFD_SETLK, &place);
  return true;
}

bool AccountFiles::isRunning(std::uint32_t game) const {
  struct flock place = placeOf(game);
  // The kernel sets l_type to F_UNLCK if the byte could be locked, and otherwise describes the
  // lock in the way. A lock held through games_ itself is not in the way, so the answer concerns
  // other holders. A failed call counts as not running.
  return fcntl(games_, F_OFD_GETLK, &place) == 0 && place.l_type != F_UNLCK;
}

std::string AccountFiles::fileOf(int userId) const {
  return files::join(folder_, std::to_string(userId) + std::string(kEnding));
}

// "1001.json", or aside "1001.json.aside".
std::map<int, Account> AccountFiles::read() {
  std::map<int, Account> accounts;
  // Built anew on each read: the users whose record lies aside or could not be read this time.
  lost_.clear();
  for (const std::string& name : files::list(folder_)) {
    int userId = 0;
    // Stops at the first character that is no digit, so "1001.json" gives 1001 and leaves ".json"
    // as the ending. A name such as "games" has no number and is passed over below.
    const auto [end, problem] = std::from_chars(name.data(), name.data() + name.size(), userId);
    const std::string_view ending(end, name.data() + name.size());
    if (problem != std::errc() || userId <= 0) continue;
    // Compares the beginning alone, because putAside may have added plus signs. Such a user counts
    // as lost even if a good record lies beside it.
    if (ending.starts_with(kAside)) lost_.insert(userId);
    if (ending != kEnding) continue;
    const std::string text = files::read(fileOf(userId));
    // A text shorter than the file means that reading broke off, not that the record is bad, so
    // the file stays in place and the user is lost for now. A record that was read in full and
    // still fails is moved aside.
    if (Account account; peer::read(text, account))
      accounts[userId] = account;
    else if (std::ssize(text) < files::size(fileOf(userId)))
      lost_.insert(userId);  // until a later run may read it
    else
      putAside(userId);
  }
  return accounts;
}

// Beside those that lie there already.
void AccountFiles::putAside(int userId) {
  // Plus signs are added until the name is free, so an earlier copy is not overwritten: the third
  // for user 1001 becomes "1001.json.aside++".
  std::string aside = files::join(folder_, std::to_string(userId) + std::string(kAside));
  while (files::exists(aside)) aside += "+";
  files::rename(fileOf(userId), aside);
  lost_.insert(userId);
}

// A game that starts with this folder takes an unfinished file for one that was left behind, and removes it.
bool AccountFiles::write(int userId, const Account& account) const {
  // The first success ends the loop. After three failures the answer is false, and the latest
  // state of the account is then not known to be on disk.
  for (int tries = 3; tries > 0; --tries)
    if (files::writePrivate(fileOf(userId), textOf(account))) return true;
  return false;
}

}  // namespace peer
