#include "ui/update/web_hosts.h"

#include "core/session.h"
#include "core/tables/fish_data.h"
#include "core/util.h"
#include "engine/files.h"
#include "engine/settings.h"

namespace web {
namespace {

constexpr char kUsual[] = "web_host", kBackup[] = "web_host_backup", kTest[] = "web_host_test";
constexpr char kProven[] = "WEB_HOST_PROVEN";  // that has led into the game, and the packaged one then

// Who makes the package may have set the settings alone.
ConfigValue packaged(const char* key) {
  ConfigValue value;
  for (const char* const file : {"config/reset_data.conf", "config/web_hosts.conf"})
    if (value.empty()) value = Util::parseConfigFile(engine::files::packaged(file)).find(key);
  return value;
}

ConfigValue settingOf(const char* key, bool isPackaged) {
  return isPackaged ? packaged(key) : FishData::getInstance().getAppConfig(key);
}

bool isTest(bool isPackaged) {
  return settingOf("test", isPackaged).integer() == 1;
}

std::string hostOf(const char* key, bool isPackaged) {
  std::string host = settingOf(key, isPackaged).text();
  // A service that has moved to a single host has no backup where it was before.
  if (host.empty() && key == kBackup) host = settingOf(kUsual, isPackaged).text();
  if (host.empty()) host = packaged(key).text();
  return host.empty() && key != kUsual ? hostOf(kUsual, isPackaged) : host;
}

std::string firstHost(bool isPackaged) {
  return hostOf(isTest(isPackaged) ? kTest : kUsual, isPackaged);
}

// A new package may know better than what an update brought before it.
std::string provenNow() {
  return firstHost(false) + " " + firstHost(true);
}

// Once after both of the settings have failed, unless these have ever led into the game.
bool isTurnOfPackaged() {
  return session().webFailures % 3 == 2 && session().failedWebHost == firstHost(false) &&
         arePackagedOthers() && engine::settings::getText(kProven) != provenNow();
}

}  // namespace

std::string addressOf(const Page& page, bool isPackaged) {
  isPackaged = isPackaged || isTurnOfPackaged();
  const char* const key = isTest(isPackaged)                          ? kTest
                          : engine::settings::getBool(page.backupKey) ? kBackup
                                                                      : kUsual;
  return "http://" + hostOf(key, isPackaged) + ":9080" + page.path;
}

void useOtherHost(const Page& page) {
  engine::settings::setBool(page.backupKey, !engine::settings::getBool(page.backupKey));
  ++session().webFailures;
  session().failedWebHost = firstHost(false);
}

bool arePackagedOthers() {
  const std::string host = firstHost(true);
  return !host.empty() && host != firstHost(false);
}

void answered() {
  if (!isTurnOfPackaged()) session().webFailures = 0;
}

void ledIntoGame() {
  if (isTurnOfPackaged()) return;
  answered();
  engine::settings::setText(kProven, provenNow());
}

void refused() {
  if (isTurnOfPackaged()) ++session().webFailures;
}

std::string reportAddress() {
  const FishData& data = FishData::getInstance();
  return data.getUrlByKey("URL_POSTDOWN", data.getAppConfig("test").integer());
}

}  // namespace web
