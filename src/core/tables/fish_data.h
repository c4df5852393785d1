// The game's tables and texts. They come from files that the updater may replace. Rows are handed out as
// copies; an id without a row gives an empty one unless the function says otherwise.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/tables/cannon_rows.h"
#include "core/tables/config_row.h"
#include "core/tables/fish_rows.h"
#include "core/tables/goods_rows.h"
#include "core/tables/track_rows.h"

class FishData {
 public:
  static FishData& getInstance();

  // At the start: settings and texts. The tables follow when the update step has ended,
  // and again after each update.
  void loadGameConfig();
  void loadFishConfig();

  void loadAppConfig();
  void loadLoadingTipsString();
  // `alternate` reads the second set of a table, once until the tables are loaded anew.
  void loadString(bool alternate);
  void loadPropInfo(bool alternate);
  void loadSingleFishInfo(bool alternate);
  void loadRoomConfInfo();
  void loadRoomFishInfo();
  void loadGroupFishInfo();
  void loadFishSkillConfig();
  void loadSkillBuffConfig();
  void loadFishTrack();
  void loadGroupFishConfig();
  void loadSingleFishRefreshConfig();
  void loadFishTideConfig();
  void loadCannonInfo();
  void loadCannonMuliInfo();
  void loadCannonEquipInfo();
  void loadPackage();
  void loadVipInfo();
  void loadLevelInfo();
  void loadSkillInfo();

  // Texts; empty when there is none. core/texts.h fills them with values. What "text.conf" lacks is looked up in
  // "text_own.conf": whoever brings texts of his own may not know all that the game asks for.
  std::string getString(const std::string& key) const;
  std::string getLoadingTipsString(const std::string& key) const;

  // Settings of the game, such as "test", which getUrlByKey takes.
  ConfigValue getAppConfig(const std::string& key) const;
  std::string getUrlByKey(const std::string& key, int test) const;
  ConfigValue getChatConfig(const std::string& key) const;
  ConfigRow getDebugInfo() const { return {}; }  // there are no settings for debugging

  // Rooms.
  std::string getRoomName(int roomId) const;
  int getRoomTimeLineId(int roomId) const;
  int getRoomFishRefresh(int roomId) const;
  int getRoomGunCanSwitch(int roomId) const;  // not 0: the cannon level may not be switched
  int getRoomReqGunLevelMin(int roomId) const;
  int getRoomReqGoldMin(int roomId) const;
  int getRoomFishDictId(int roomId) const;
  std::vector<std::string> getRoomBgm(int roomId) const;
  std::vector<std::string> getRoomBg(int roomId) const;

  // Fish.
  void parseFishSingleInfo(stFishSingleInfo& out, int fishId) const;
  bool getIsFish(int fishId) const { return fish_.contains(fishId); }
  bool getIsFishChildren(int fishId) const;
  void parseFishChildrenInfo(stFishChildrenInfo& out, int fishId) const;
  std::vector<stFishDictItem> getRoomFish(int roomId) const;
  bool getFishSkillInfo(int skillId, stFishSkillInfo& out) const;  // false: `out` stays as it is
  bool getSkillBuffInfo(int buffId, stSkillBuffInfo& out) const;

  // How they come and swim; empty lists when there is nothing of that id.
  std::vector<stFishTrackItem> getFishTrack(int trackId) const;
  std::vector<stFishGroupItem> getRefreshGroupFish(int formationId) const;
  std::vector<stFishTideInfo> getRefreshTideFish(int tideId) const;
  std::string getTimeLineConfig(int timelineId) const;  // the name of its file
  std::vector<stFishSingleItem> getRefreshSingleFish(int roomId, int refreshId) const;

  // Cannons.
  stCannonInfo getCannonInfo(int cannonId) const;
  stCannonMuliInfo getCannonMuliInfo(int level) const;
  bool hasNextCannonLevel(int level) const;  // the top one has a multiple of 10000, or ends the table
  stCannonEquip getCannonEquipInfo(int skinId) const;
  std::map<int, stCannonEquip> getCannonEquipList() const { return cannonEquips_; }

  // Items, levels, skills.
  stPropInfo getPropInfo(int itemId) const;
  std::string getPropName(int itemId) const;
  std::string getPropPngName(int itemId) const;  // its picture, ready to show; "default.png" when it has none
  bool getPackage(int packageId, stPackage& out) const;
  bool getVipInfo(int level, stVipItem& out) const;
  stLevelItem getLevelInfo(int level) const;  // of the highest one when there is none so high
  int getMaxLevel() const { return static_cast<int>(levels_.size()); }
  stSkillInfo getSkillInfo(int skillId) const;

 private:
  using Refreshes = std::map<int, std::vector<stFishSingleItem>>;

  const ConfigRow& room(int roomId) const;
  static bool readSet(bool alternate, bool& alternateLoaded, const std::string& name, ConfigFile& file);

  ConfigFile appConfig_, strings_, ownStrings_, loadingTips_, rooms_, refreshPaths_;
  std::map<int, stFishSingleInfo> fish_;
  std::map<int, stFishChildrenInfo> fishChildren_;
  std::vector<stFishDictItem> fishDict_;
  std::map<int, stFishSkillInfo> fishSkills_;
  std::map<int, stSkillBuffInfo> buffs_;
  std::map<int, std::vector<stFishTrackItem>> tracks_;
  std::map<int, std::vector<stFishGroupItem>> groups_;
  std::map<int, std::vector<stFishTideInfo>> tides_;
  std::map<std::string, Refreshes> timelines_;
  std::map<int, stCannonInfo> cannons_;
  std::map<int, stCannonMuliInfo> cannonLevels_;
  std::map<int, stCannonEquip> cannonEquips_;
  std::map<int, stPropInfo> props_;
  std::map<int, stPackage> packages_;
  std::map<int, stVipItem> vips_;
  std::map<int, stLevelItem> levels_;
  std::map<int, stSkillInfo> skills_;
  bool alternateStrings_ = false, alternateProps_ = false, alternateFish_ = false;
};
