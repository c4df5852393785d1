#include "ui/update/web_hosts.h"

#include "core/tables/fish_data.h"
#include "core/util.h"
#include "engine/files.h"
#include "engine/settings.h"

namespace web {
namespace {

int test() {
  return FishData::getInstance().getAppConfig("test").integer();
}

// An update may bring settings that name no host. The packaged ones then lead on, or no later update could come.
std::string hostOf(const char* key) {
  const std::string named = FishData::getInstance().getAppConfig(key).text();
  if (!named.empty()) return named;
  return Util::parseConfigFile(engine::files::packaged("config/web_hosts.conf")).find(key).text();
}

}  // namespace

std::string addressOf(const Page& page) {
  const char* const usual = "web_host";
  const std::string host = hostOf(test() == 1                                 ? "web_host_test"
                                  : engine::settings::getBool(page.backupKey) ? "web_host_backup"
                                                                              : usual);
  return "http://" + (host.empty() ? hostOf(usual) : host) + ":9080" + page.path;
}

void useOtherHost(const Page& page) {
  engine::settings::setBool(page.backupKey, !engine::settings::getBool(page.backupKey));
}

std::string reportAddress() {
  return FishData::getInstance().getUrlByKey("URL_POSTDOWN", test());
}

}  // namespace web
