/*
 * Loads the game's tables and texts and answers for settings and texts. The two group loaders call
 * the single ones, which replace what was held before, so they can run again after an update.
 * Tables with two sets go through readSet(), whose flag remembers that the alternate set is in
 * use. Loading the main set clears that flag, so an alternate set has to be asked for after
 * loadFishConfig(), not before.
 */
#include "core/tables/fish_data.h"

#include "core/util.h"
#include "engine/lasting.h"

FishData& FishData::getInstance() {
  return engine::lasting<FishData>();
}

void FishData::loadGameConfig() {
  loadAppConfig();
  loadString(false);
  loadLoadingTipsString();
}

void FishData::loadFishConfig() {
  loadRoomConfInfo();
  loadRoomFishInfo();
  loadSingleFishInfo(false);
  loadGroupFishInfo();
  loadFishTrack();
  loadGroupFishConfig();
  loadSingleFishRefreshConfig();
  loadFishTideConfig();
  loadCannonMuliInfo();
  loadCannonEquipInfo();
  loadCannonInfo();
  loadPropInfo(false);
  loadPackage();
  loadVipInfo();
  // Texts and settings are read here again, since the update may have replaced their files after
  // loadGameConfig().
  loadString(false);
  loadLevelInfo();
  loadSkillInfo();
  loadAppConfig();
  loadLoadingTipsString();
  loadFishSkillConfig();
  loadSkillBuffConfig();
}

// Reads one set of a table that has two. False when the table in use shall stay: the alternate set is loaded
// already, or there is none.
bool FishData::readSet(bool alternate, bool& alternateLoaded, const std::string& name, ConfigFile& file) {
  if (alternate && alternateLoaded) return false;
  file = Util::parseConfigFile(name);
  // Only an empty alternate set is refused. An empty main set is accepted and empties the table.
  if (alternate && file.empty()) return false;
  alternateLoaded = alternate;
  return true;
}

void FishData::loadAppConfig() {
  appConfig_ = Util::parseConfigFile("reset_data.conf");
}
void FishData::loadLoadingTipsString() {
  loadingTips_ = Util::parseConfigFile("loading_tips.conf");
}

void FishData::loadString(bool alternate) {
  ConfigFile file;
  if (readSet(alternate, alternateStrings_, alternate ? "text_ios.conf" : "text.conf", file))
    strings_ = std::move(file);
  // Read on each call, even when `strings_` stays as it is.
  ownStrings_ = Util::parseConfigFile("text_own.conf");
}

std::string FishData::getString(const std::string& key) const {
  const std::string text = strings_.find(key).text();
  // A key with nothing behind its "=" counts as lacking too.
  return Util::converString(text.empty() ? ownStrings_.find(key).text() : text);
}

std::string FishData::getLoadingTipsString(const std::string& key) const {
  return Util::converString(loadingTips_.find(key).text());
}

ConfigValue FishData::getAppConfig(const std::string& key) const {
  return appConfig_["config"][key];
}
ConfigValue FishData::getChatConfig(const std::string& key) const {
  return appConfig_["chatinfo"][key];
}

std::string FishData::getUrlByKey(const std::string& key, int test) const {
  // Any `test` but 0 selects the test addresses.
  return appConfig_[test ? "url_test" : "url_fromal"][key].text();
}
