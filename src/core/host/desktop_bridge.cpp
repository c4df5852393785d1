#include "core/host/desktop_bridge.h"

#include <unistd.h>

#include <random>

#include "core/format.h"
#include "core/host/java_bridge.h"
#include "core/player/saved_accounts.h"
#include "engine/desktop.h"
#include "engine/files.h"
#include "engine/settings.h"

namespace settings = engine::settings;

namespace {

using Arguments = HostBridge::Arguments;

bool restartWanted = false;

// Drawn once for each installation.
std::string deviceId() {
  constexpr char kKey[] = "DEVICE_ID";
  std::string id = settings::getText(kKey);
  if (!id.empty()) return id;
  std::random_device random;
  for (int i = 0; i < 4; ++i) id += formatText("%08x", random());
  settings::setText(kKey, id);
  return id;
}

std::string cardFolder() {
  return engine::files::writablePath() + "sdcard";
}

void refusePayment(const Arguments& arguments) {
  constexpr int kNotPaid = -1;
  const auto value = [&](size_t i) { return std::get<int>(arguments.at(i)); };
  JavaCallCpp::payEntryCb({kNotPaid, value(0), value(1), value(2), value(3), value(4), value(5)});
}

void logIn(const Arguments&) {
  settings::setInt("FS_AUTO_LOGIN", 1);
  JavaCallCpp::onThirdLoginCallback(1);
}

void restart(const Arguments&) {
  restartWanted = true;
  JavaCallCpp::exitGame();
}

const std::map<std::string, void (*)(const Arguments&)> kCalls = {
    {"copyToClipboard", [](const Arguments& a) { engine::desktop::copy(std::get<std::string>(a.at(0))); }},
    {"openBrowser", [](const Arguments& a) { engine::desktop::browse(std::get<std::string>(a.at(0))); }},
    {"exitGame", [](const Arguments&) { JavaCallCpp::exitGame(); }},
    {"reStartPkg", restart},
    {"thirdAccountLogin", logIn},
    {"pay", refusePayment},
};

}  // namespace

DesktopBridge::DesktopBridge() {
  if (!SavedAccounts::isAnyFileIn(engine::files::writablePath()) && !SavedAccounts::isAnyFileIn(cardFolder()))
    settings::setInt("FS_AUTO_REGISTER", 1);
}

std::optional<std::string> DesktopBridge::text(const std::string& method) {
  if (method == "getDeviceID") return deviceId();
  if (method == "getSDPath") return cardFolder();
  return std::nullopt;
}

std::optional<int> DesktopBridge::number(const std::string&) {
  return std::nullopt;
}

void DesktopBridge::call(const std::string& method, const Arguments& arguments) {
  if (const auto found = kCalls.find(method); found != kCalls.end()) found->second(arguments);
}

void DesktopBridge::restartIfWanted(char** arguments) {
  if (restartWanted) execv("/proc/self/exe", arguments);
}
