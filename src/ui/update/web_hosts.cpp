#include "ui/update/web_hosts.h"

#include "core/tables/fish_data.h"
#include "engine/settings.h"

namespace web {
namespace {

int test() {
  return FishData::getInstance().getAppConfig("test").integer();
}

}  // namespace

std::string addressOf(const Page& page) {
  const char* host = test() == 1                                 ? "web_host_test"
                     : engine::settings::getBool(page.backupKey) ? "web_host_backup"
                                                                 : "web_host";
  return "http://" + FishData::getInstance().getAppConfig(host).text() + ":9080" + page.path;
}

void useOtherHost(const Page& page) {
  engine::settings::setBool(page.backupKey, !engine::settings::getBool(page.backupKey));
}

std::string reportAddress() {
  return FishData::getInstance().getUrlByKey("URL_POSTDOWN", test());
}

}  // namespace web
