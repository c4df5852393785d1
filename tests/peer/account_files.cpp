#include "tests/peer/account_files.h"

#include <fcntl.h>
#include <rapidjson/prettywriter.h>
#include <sys/file.h>
#include <unistd.h>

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

constexpr std::string_view kEnding = ".json", kAside = ".json.aside";

std::string hexOf(const Digest& digest) {
  char hex[2 * std::tuple_size_v<Digest> + 1];
  Bin2Hex(hex, sizeof hex, digest.data(), static_cast<int>(digest.size()));
  return hex;
}

std::string textOf(const Account& account) {
  const Belongings& own = account.belongings;
  rapidjson::StringBuffer buffer;
  rapidjson::PrettyWriter json(buffer);
  const auto text = [&](const char* key, const std::string& value) {
    json.Key(key);
    json.String(value.data(), static_cast<rapidjson::SizeType>(value.size()));
  };
  const auto number = [&](const char* key, std::int64_t value) {
    json.Key(key);
    json.Int64(value);
  };
  json.StartObject();
  text("name", account.name);
  text("password", hexOf(account.password));
  number("game", account.game);
  number("own name", own.hasOwnName);
  if (own.givePassword) text("password for gifts", hexOf(*own.givePassword));
  number("picture", own.headIcon);
  number("cannon", own.gunLevel);
  json.Key("skins");
  json.StartArray();
  for (const int gun : own.guns) json.Int(gun);
  json.EndArray();
  number("worn", own.worn);
  json.Key("goods");
  json.StartObject();
  for (std::size_t id = 1; id < own.goods.size(); ++id)
    if (own.goods[id] > 0 || own.known.contains(static_cast<std::uint16_t>(id)))
      number(std::to_string(id).c_str(), own.goods[id]);
  json.EndObject();
  json.EndObject();
  return {buffer.GetString(), buffer.GetSize()};
}

// Each answers whether it was there, and what it should be.

template <class Number>
bool take(const Json& json, Number& number, std::int64_t least = 0,
          std::int64_t most = std::numeric_limits<Number>::max()) {
  const std::int64_t value = json.integer64(-1);
  number = static_cast<Number>(value);
  return least <= value && value <= most;
}

bool take(const Json& json, Digest& digest) {
  const std::string hex = json.text();
  if (hex.size() != 2 * digest.size() || hex.find_first_not_of("0123456789abcdef") != std::string::npos)
    return false;
  for (std::size_t i = 0; i < digest.size(); ++i)
    digest[i] = static_cast<std::uint8_t>(Hex2Bin(hex[2 * i]) << 4 | Hex2Bin(hex[2 * i + 1]));
  return true;
}

bool takeGoods(const Json& json, Belongings& own) {
  bool isGood = json.isObject();
  own.goods = {};
  json.members([&](std::string_view name, const Json& count) {
    std::uint16_t id = 0;
    const auto [end, problem] = std::from_chars(name.data(), name.data() + name.size(), id);
    isGood = isGood && problem == std::errc() && end == name.data() + name.size() && isGoods(id) &&
             take(count, own.goods[id]);
    own.known.insert(id);
  });
  return isGood;
}

bool takeGuns(const Json& json, std::vector<int>& guns) {
  guns.resize(json.size());
  for (std::size_t i = 0; i < guns.size(); ++i)
    if (!take(json[i], guns[i], 1, 255)) return false;
  return !guns.empty();
}

bool read(const std::string& text, Account& account) {
  const engine::JsonDocument document(text);
  const Json json = document.root();
  Belongings& own = account.belongings;
  account.name = json["name"].text();
  if (json["password for gifts"] && !take(json["password for gifts"], own.givePassword.emplace()))
    return false;
  return !account.name.empty() && take(json["password"], account.password) &&
         take(json["game"], account.game) && take(json["own name"], own.hasOwnName) &&
         take(json["picture"], own.headIcon) && take(json["cannon"], own.gunLevel, 1, 255) &&
         takeGuns(json["skins"], own.guns) && take(json["worn"], own.worn, 0, kLastGoods) &&
         takeGoods(json["goods"], own);
}

}  // namespace

AccountFiles::Turn::Turn(const AccountFiles& files)
    : folder_(open(files.folder_.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
  flock(folder_, LOCK_EX);  // ends with the process
}

AccountFiles::Turn::~Turn() {
  close(folder_);
}

bool AccountFiles::isReady() const {
  return files::makeFolder(folder_) && access(folder_.c_str(), W_OK) == 0;
}

std::string AccountFiles::fileOf(int userId) const {
  return files::join(folder_, std::to_string(userId) + std::string(kEnding));
}

// "1001.json", or aside "1001.json.aside".
std::map<int, Account> AccountFiles::read() {
  std::map<int, Account> accounts;
  lost_.clear();
  for (const std::string& name : files::list(folder_)) {
    int userId = 0;
    const auto [end, problem] = std::from_chars(name.data(), name.data() + name.size(), userId);
    const std::string_view ending(end, name.data() + name.size());
    if (problem != std::errc() || userId <= 0) continue;
    if (ending.starts_with(kAside)) lost_.insert(userId);
    if (ending != kEnding) continue;
    if (Account account; peer::read(files::read(fileOf(userId)), account))
      accounts[userId] = account;
    else
      putAside(userId);
  }
  return accounts;
}

// Beside those that lie there already.
void AccountFiles::putAside(int userId) {
  std::string aside = files::join(folder_, std::to_string(userId) + std::string(kAside));
  while (files::exists(aside)) aside += "+";
  files::rename(fileOf(userId), aside);
  lost_.insert(userId);
}

// A game that starts with this folder takes an unfinished file for one that was left behind, and removes it.
bool AccountFiles::write(int userId, const Account& account) const {
  for (int tries = 3; tries > 0; --tries)
    if (files::writePrivate(fileOf(userId), textOf(account))) return true;
  return false;
}

}  // namespace peer
