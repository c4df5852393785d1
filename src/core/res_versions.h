// The modules of downloaded resources, by the numbers that the web service knows them by, and which version of
// each is there.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

enum ResModule : std::uint32_t {
  kHallRes = 0,
  kSlotRes = 1,
  kBullPokerRes = 2,
  kFruitRes = 3,
  kCommonRes = 4,
  kHoldemRes = 5,
  kLandlordRes = 6,
  kDragonRes = 7,
  kDogRaceRes = 8,
  kDrawPokerRes = 9,
  kRoomsRes = 10,  // their tables, brought up to date at each login: no version is kept
};

struct stResVersion {  // as stored
  std::uint32_t module;
  std::uint32_t version;
};

class ResVersions {
 public:
  void readVersionInfo();
  bool setVersionInfo(const stResVersion& version);  // false: it could not be stored
  // The module's file alone. `folder` stands for that of downloaded resources and ends in "/", too.
  [[nodiscard]] static bool write(const std::string& folder, const stResVersion& version);
  int getVersion(int module) const;                   // 0 when there is none
  static std::string getVersionFileName(int module);  // without its folder; empty when there is none
  static std::string downloadFolder();                // of downloaded resources; ends in "/"
  static bool isVersionFile(std::string_view path);   // below that folder
  // "name_7.png" for version 7 of the module when there is such a file, else the name itself.
  std::string getResName(const std::string& name, int module) const;

 private:
  std::map<std::uint32_t, std::uint32_t> versions_;  // by module
};
