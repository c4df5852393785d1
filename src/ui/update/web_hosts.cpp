#include "ui/update/web_hosts.h"

#include "core/session.h"
#include "core/tables/fish_data.h"
#include "core/util.h"
#include "engine/files.h"
#include "engine/settings.h"

namespace web {
namespace {

constexpr char kUsual[] = "web_host", kTest[] = "web_host_test";
constexpr char kProven[] = "WEB_HOST_PROVEN";  // that has led into the game

// Who makes the package may have set the settings alone.
std::string packaged(const char* key) {
  std::string value;
  for (const char* const file : {"config/reset_data.conf", "config/web_hosts.conf"})
    if (value.empty()) value = Util::parseConfigFile(engine::files::packaged(file)).find(key).text();
  return value;
}

std::string settingOf(const char* key, bool isPackaged) {
  return isPackaged ? packaged(key) : FishData::getInstance().getAppConfig(key).text();
}

bool isTest(bool isPackaged) {
  return settingOf("test", isPackaged) == "1";
}

std::string hostOf(const char* key, bool isPackaged) {
  std::string host = settingOf(key, isPackaged);
  if (host.empty()) host = packaged(key);
  return host.empty() && key != kUsual ? hostOf(kUsual, isPackaged) : host;
}

std::string firstHost(bool isPackaged) {
  return hostOf(isTest(isPackaged) ? kTest : kUsual, isPackaged);
}

// Once after both of the settings have failed, unless these have ever led into the game.
bool isTurnOfPackaged() {
  return session().webFailures % 3 == 2 && arePackagedOthers() &&
         engine::settings::getText(kProven) != firstHost(false);
}

}  // namespace

std::string addressOf(const Page& page, bool isPackaged) {
  isPackaged = isPackaged || isTurnOfPackaged();
  const char* const key = isTest(isPackaged)                          ? kTest
                          : engine::settings::getBool(page.backupKey) ? "web_host_backup"
                                                                      : kUsual;
  return "http://" + hostOf(key, isPackaged) + ":9080" + page.path;
}

void useOtherHost(const Page& page) {
  engine::settings::setBool(page.backupKey, !engine::settings::getBool(page.backupKey));
  ++session().webFailures;
}

bool arePackagedOthers() {
  const std::string host = firstHost(true);
  return !host.empty() && host != firstHost(false);
}

void ledIntoGame() {
  if (isTurnOfPackaged()) return;
  session().webFailures = 0;
  engine::settings::setText(kProven, firstHost(false));
}

std::string reportAddress() {
  const FishData& data = FishData::getInstance();
  return data.getUrlByKey("URL_POSTDOWN", data.getAppConfig("test").integer());
}

}  // namespace web
