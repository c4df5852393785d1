/*
 * Keeps what the server has told of the guild and answers questions about it. The pages of a list
 * gather in a vector of their own and replace the shown list only when complete, so readers see
 * the former list until then. Members stay sorted with the leader in front, which is why both new
 * information and a whole new list sort them again.
 */
#include "popups/social/guild/guild.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "core/player/user_data.h"

namespace {

// The first page begins anew. Nothing is whole before as many have come as there are.
template <class Item>
bool add(std::vector<Item>& coming, std::vector<Item>& all, const Item* items, int first, int count,
         int total) {
  if (first == 0) coming.clear();
  coming.insert(coming.end(), items, items + count);
  // With a total of 25 in pages of 10, 10 and 5, the first two return false and the third
  // completes the list. A total of 0 completes at once and empties it.
  if (std::ssize(coming) < total) return false;
  all = std::exchange(coming, {});
  return true;
}

template <class Item>
void remove(std::vector<Item>& items, int userId) {
  std::erase_if(items, [userId](const Item& item) { return item.iUserId == userId; });
}

}  // namespace

void Guild::takeInfo(const mtPtclGUInfoRefresh_resp& info) {
  info_ = info;
  isOutdated_ = false;
  sortMembers();
}

void Guild::setRules(const mtPtclGuApplySeting_invoke& accepted) {
  record().ucGuFlagA = accepted.ucMinGunLevel;
  record().ucGuFlagB = accepted.ucMinVip;
  info_.ucGuFlagC = accepted.ucFreeJoin;
}

bool Guild::isLedByPlayer() const {
  return record().iUserId == UserData::getInstance().userId;
}

bool Guild::canUpgrade() const {
  const std::int64_t diamonds = UserData::getInstance().getPropNum(kDiamond);
  // After a rise the costs in the record still belong to the former level, so nothing can be
  // upgraded until takeInfo has run.
  return !isOutdated_ && !isAtHighestLevel() && diamonds >= record().iDiamondForUpgrade &&
         record().iSoreTotal >= record().iSoreForUpgrade;
}

bool Guild::addMembers(const mtPtclGURefreshMem_resp& page) {
  if (!add(comingMembers_, members_, page.kMember, page.ucIdxBeg, page.ucMemNum, page.ucToTal)) return false;
  sortMembers();
  return true;
}

bool Guild::addApplicants(const mtPtclGUApplyMgrList_resp& page) {
  return add(comingApplicants_, applicants_, page.kApply, page.ucIdxBeg, page.ucCnt, page.ucTotal);
}

void Guild::removeMember(int userId) {
  remove(members_, userId);
}

void Guild::removeApplicant(int userId) {
  remove(applicants_, userId);
}

void Guild::sortMembers() {
  // False sorts before true, so the leader comes first. The score is widened before it is negated,
  // so the smallest value can't overflow.
  std::ranges::stable_sort(members_, {}, [leader = record().iUserId](const mtGUMemItem& member) {
    return std::tuple(member.iUserId != leader, -std::int64_t{member.iScoreTotal});
  });
}

mtGUMemItem Guild::memberOf(int userId) const {
  const auto found = std::ranges::find(members_, userId, &mtGUMemItem::iUserId);
  return found == members_.end() ? mtGUMemItem{} : *found;
}

// The player himself is online now.
std::int64_t Guild::secondsOffline(const mtGUMemItem& member) const {
  // Negative times count as 0. The player's own entry stands for the present moment.
  const auto seen = [](const mtGUMemItem& who) { return std::max<std::int64_t>(who.tLastOnLine, 0); };
  return seen(memberOf(UserData::getInstance().userId)) - seen(member);
}
