/*
 * Answers on a desktop what the game asks of its host. Calls are looked up by name in a table, and
 * one without an entry does nothing. No number is known, so the default of the caller applies.
 * Results go back through JavaCallCpp, the way a Java host reports them. A restart is merely noted
 * while the game runs, and restartIfWanted carries it out at the end.
 */
#include "core/host/desktop_bridge.h"

#include <unistd.h>

#include <random>

#include "core/format.h"
#include "core/host/java_bridge.h"
#include "core/player/saved_accounts.h"
#include "engine/desktop.h"
#include "engine/files.h"
#include "engine/settings.h"

namespace files = engine::files;
namespace settings = engine::settings;

namespace {

using Arguments = HostBridge::Arguments;

bool restartWanted = false;

std::string drawId() {
  std::random_device random;
  std::string id;
  // Four numbers of 32 bits, each as eight hex digits, make the 32 characters that isId asks for.
  for (int i = 0; i < 4; ++i) id += formatText("%08x", random());
  return id;
}

bool isId(const std::string& text) {
  constexpr size_t kLength = 32;
  return text.size() == kLength && text.find_first_not_of("0123456789abcdef") == text.npos;
}

// Drawn once for each installation, and anew when it is lost. With another one all saved accounts are foreign,
// so there is none as long as it cannot be kept. The settings have a second copy, older installations the only
// one.
std::string deviceId() {
  constexpr char kSetting[] = "DEVICE_ID";
  const std::string file = files::writablePath() + "device.key";
  std::string id = files::read(file);
  if (!isId(id)) {
    // A file that has a size but gave no text was not read, which is different from a lost id.
    const bool isUnreadable = id.empty() && files::size(file) > 0;  // the next start may read it again
    id = settings::getText(kSetting);
    const bool isNew = id.empty();
    if (isNew && isUnreadable) return {};
    if (isNew) id = drawId();
    // An id from the settings counts even if the file can't be written, because it is already kept
    // there.
    if (!files::writePrivate(file, id) && isNew) return {};
  }
  // Also runs when the file was fine, which brings the second copy in line with it.
  settings::setText(kSetting, id);
  return id;
}

std::string cardFolder() {
  return files::writablePath() + "sdcard";
}

void refusePayment(const Arguments& arguments) {
  constexpr int kNotPaid = -1;
  // Throws if an argument is missing or is a text, so order and types have to match those in
  // PayEntryJNI.
  const auto value = [&](size_t i) { return std::get<int>(arguments.at(i)); };
  // As -1 is not above 0, payEntryCb notes no payment and just passes the result on.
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
  if (!SavedAccounts::isAnyFileIn(files::writablePath()) && !SavedAccounts::isAnyFileIn(cardFolder()))
    settings::setInt("FS_AUTO_REGISTER", 1);
}

std::optional<std::string> DesktopBridge::text(const std::string& method) {
  if (method == "getDeviceID") {
    const std::string id = deviceId();
    return id.empty() ? std::nullopt : std::optional(id);
  }
  if (method == "getSDPath") return cardFolder();
  if (method == "getVersionName") return "1.0";
  return std::nullopt;
}

std::optional<int> DesktopBridge::number(const std::string&) {
  return std::nullopt;
}

void DesktopBridge::call(const std::string& method, const Arguments& arguments) {
  if (const auto found = kCalls.find(method); found != kCalls.end()) found->second(arguments);
}

void DesktopBridge::restartIfWanted(char** arguments) {
  // On Linux this path is the running program itself, wherever it was started from. execv comes
  // back only when it fails, and then the program simply ends.
  if (restartWanted) execv("/proc/self/exe", arguments);
}
