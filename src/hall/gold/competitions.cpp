#include "hall/gold/competitions.h"

#include <algorithm>
#include <iterator>
#include <span>

#include "core/player/user_data.h"
#include "hall/gold/competition_rooms.h"

void Competitions::store(const mtPtclGetCompInfo_resp& record) {
  records_.insert_or_assign(record.ucSpaceId, record);
}

mtPtclGetCompInfo_resp Competitions::getCompInfo(int space) const {
  const auto found = records_.find(space);
  return found == records_.end() ? mtPtclGetCompInfo_resp{} : found->second;
}

bool Competitions::getCustomCompIsContinue(std::uint32_t number, mtPtclGetCompInfo_resp& record) const {
  for (const auto& [space, stored] : records_) {
    if (space < competition_rooms::kFirstCustomSpace || stored.uiMatchId != number || stored.ucRoomId == 0)
      continue;
    record = stored;
    return true;
  }
  return false;
}

bool Competitions::countDown(std::int64_t seconds) {
  bool goesOn = false;
  for (auto& [space, record] : records_) {
    if (record.ucRoomId != 0) record.ulTime -= std::min<std::int64_t>(record.ulTime, seconds);
    if (record.ucRoomId == 0 || record.ulTime > 0) goesOn = true;
  }
  return goesOn;
}

void Competitions::noteEntry(int roomId, std::uint32_t number) const {
  UserData& user = UserData::getInstance();
  user.competitionPrice = roomOf(getCompInfo(competition_rooms::getSpaceId(roomId)), roomId).kJoinCost;
  user.competitionRoomId = roomId;
  user.roomNumber = static_cast<int>(number);
}

mtCompInfo roomOf(const mtPtclGetCompInfo_resp& space, int roomId) {
  const std::span rooms(space.kCompInfo, std::min<size_t>(space.ucNumRoom, std::size(space.kCompInfo)));
  const auto found = std::ranges::find(rooms, roomId, &mtCompInfo::ucRoomId);
  return found == rooms.end() ? mtCompInfo{} : *found;
}
