// The guilds that are offered to a player without one, and whether he has applied.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

struct stGUInforItem {
  std::int32_t id;  // 1 to 5 in the server's order, 100 for one that was searched
  char name[64];
  char leader[64];
  char summary[256];
  std::uint8_t memberTotal;  // places
  std::uint8_t memberCount;
  std::uint8_t applied;
  std::uint8_t gunLevelMin;  // of applicants; 0: none
  std::uint8_t vipLevelMin;
};

class GuildOffers {
 public:
  void addGUApplyInfo(const stGUInforItem& guild) { guilds_.push_back(guild); }
  void updateGUApplyInfo(const stGUInforItem& guild);        // the one with its id
  void updateGUApplyInfoByName(const stGUInforItem& guild);  // the one with its name, which keeps its id
  void deleteGUApplyInfo(int id);
  void deleteGUApplyInfoByName(std::string_view name);
  void clearGUApplyList() { guilds_.clear(); }

  stGUInforItem getGUApplyInfo(int id) const;  // zeros when there is none
  std::vector<stGUInforItem> getGUApplyList() const { return guilds_; }
  bool isHasGUApplyList() const { return !guilds_.empty(); }

 private:
  std::vector<stGUInforItem> guilds_;
};
