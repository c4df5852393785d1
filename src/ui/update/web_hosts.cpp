#include "ui/update/web_hosts.h"

#include <algorithm>
#include <vector>

#include "core/tables/fish_data.h"
#include "core/util.h"
#include "engine/files.h"
#include "engine/settings.h"

namespace web {
namespace {

constexpr char kUsual[] = "web_host", kBackup[] = "web_host_backup", kTest[] = "web_host_test";
constexpr char kLast[] = "WEB_HOST_PROVEN";  // older versions of the game have left another word behind it

// Who makes the package may have set the settings alone.
ConfigValue packaged(const char* key) {
  ConfigValue value;
  for (const char* const file : {"config/reset_data.conf", "config/web_hosts.conf"})
    if (value.empty()) value = Util::parseConfigFile(engine::files::packaged(file)).find(key);
  return value;
}

std::string packagedHost() {
  return packaged(packaged("test").integer() == 1 ? kTest : kUsual).text();
}

// What an update doesn't name is where the package says.
std::string named(const char* key) {
  const FishData& data = FishData::getInstance();
  std::string host = data.getAppConfig(key).text();
  // A service that has moved to a single host has no backup where it was before.
  if (host.empty() && key == kBackup) host = data.getAppConfig(kUsual).text();
  if (host.empty()) host = packaged(key).text();
  return host.empty() && key != kUsual ? named(kUsual) : host;
}

std::string hostOfSettings(bool isBackup) {
  const bool isTest = FishData::getInstance().getAppConfig("test").integer() == 1;
  return named(isTest ? kTest : isBackup ? kBackup : kUsual);
}

std::string lastHost() {
  const std::string hosts = engine::settings::getText(kLast);
  return hosts.substr(0, hosts.find(' '));
}

std::vector<std::string> otherHosts(const Page& page) {
  std::vector<std::string> hosts{lastHost()};
  if (page.isOfUpdates && packagedHost() != hosts.front()) hosts.push_back(packagedHost());
  std::erase_if(hosts, [](const std::string& host) { return host.empty() || isOfSettings(host); });
  return hosts;
}

}  // namespace

int countHosts(const Page& page) {
  return 2 + static_cast<int>(otherHosts(page).size());
}

std::string hostOf(const Page& page, int failures) {
  const int turn = failures % countHosts(page);
  return turn < 2 ? hostOfSettings(engine::settings::getBool(page.backupKey)) : otherHosts(page)[turn - 2];
}

std::string addressOf(const Page& page, const std::string& host) {
  return "http://" + host + ":9080" + page.path;
}

void useOtherHost(const Page& page) {
  engine::settings::setBool(page.backupKey, !engine::settings::getBool(page.backupKey));
}

std::string reportAddress() {
  const FishData& data = FishData::getInstance();
  return data.getUrlByKey("URL_POSTDOWN", data.getAppConfig("test").integer());
}

bool isOfSettings(const std::string& host) {
  return host == hostOfSettings(false) || host == hostOfSettings(true);
}

bool mayHaveMoved() {
  return countHosts(kServerAddress) > 2;
}

void letIn(const std::string& host, bool isNewcomer) {
  if (!isNewcomer || lastHost().empty()) engine::settings::setText(kLast, host);
}

}  // namespace web
