// The player's guild, as the server tells of it: who leads it, who is in it,
// who wants to be, and what can be paid.
#pragma once

#include <cstdint>
#include <vector>

#include "net/protocol/guild.h"

class Guild {
 public:
  void takeInfo(const mtPtclGUInfoRefresh_resp& info);
  const mtPtclGUInfoRefresh_resp& info() const { return info_; }
  mtGUInforItem& record() { return info_.kGuild; }
  const mtGUInforItem& record() const { return info_.kGuild; }

  void setRules(const mtPtclGuApplySeting_invoke& accepted);  // who may apply

  bool isLedByPlayer() const;
  bool isAtHighestLevel() const { return record().ucLevel >= record().ucMaxLevel; }
  bool canUpgrade() const;  // points and diamonds are there
  // It has just risen: what the next level costs comes with the next information.
  void risen() { isOutdated_ = true; }
  bool isOutdated() const { return isOutdated_; }

  // Both lists come in pages. True when this was the last one and the list is whole.
  bool addMembers(const mtPtclGURefreshMem_resp& page);
  bool addApplicants(const mtPtclGUApplyMgrList_resp& page);
  void removeMember(int userId);
  void removeApplicant(int userId);

  // The leader first, then by what they have done for the guild.
  const std::vector<mtGUMemItem>& members() const { return members_; }
  const std::vector<mtGUApplyItem>& applicants() const { return applicants_; }
  mtGUMemItem memberOf(int userId) const;                        // zeros when nobody has that id
  std::int64_t secondsOffline(const mtGUMemItem& member) const;  // by the server's clock

 private:
  void sortMembers();

  mtPtclGUInfoRefresh_resp info_{};
  bool isOutdated_ = false;
  std::vector<mtGUMemItem> members_, comingMembers_;
  std::vector<mtGUApplyItem> applicants_, comingApplicants_;
};
