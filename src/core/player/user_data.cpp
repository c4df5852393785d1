#include "core/player/user_data.h"

#include <algorithm>
#include <memory>

#include "core/host/java_bridge.h"
#include "core/tables/fish_data.h"
#include "engine/lasting.h"

namespace {

constexpr int kMostRooms = 10, kMostAlms = 10;

template <class Room>
void setAt(std::vector<Room>& rooms, int index, const Room& room) {
  if (index < 0 || index >= kMostRooms) return;
  rooms.resize(std::max<size_t>(rooms.size(), index + 1));
  rooms[index] = room;
}

auto withRoomId(int roomId) {
  return [roomId](const mtRoomInfo& room) { return room.ucRoomId == roomId; };
}

}  // namespace

UserData& UserData::getInstance() {
  return engine::lasting<UserData>();
}

void UserData::reset() {
  UserData& user = getInstance();
  auto listeners = std::move(user.propChanged);  // theirs is the life of the process
  std::destroy_at(&user);
  std::construct_at(&user);
  user.propChanged = std::move(listeners);
}

void UserData::transformJniGameUICtrl() {
  constexpr int kOwnAccounts = 0x01, kOutsideAccounts = 0x02, kDecided = 0x04;  // by the host
  constexpr int kHidden = kHideAccounts | kHideNicknameLogin | kHideAccountCreation | kHideRenameAndBind |
                          kBindByNickname | kHidePasswordChange;
  const int host = interfaceWord = CppCallJava::isGameForThirdParty();
  if (host & kDecided) return;
  interfaceWord = (host & ~kHidden) | kDecided;
  if (host & (kOwnAccounts | kOutsideAccounts))
    interfaceWord |= kHideAccountCreation | kBindByNickname | kHidePasswordChange;
  if (host & kOwnAccounts) interfaceWord |= kHideNicknameLogin;
}

void UserData::initUserInfo() {
  readUserAccountInfo();
  readSendUserInfo();
  readVersionInfo();
  writeUnsavedChargeNotes();  // those that the host has told already
}

void UserData::writeUnsaved() {
  writeUnsavedAccountInfo();
  writeUnsavedChargeNotes();
}

void UserData::clearUsreLoginInfo() {
  static_cast<PlayerState&>(*this) = {};
  forgetProps();
  forgetNoticesAndChat();
  clearGUApplyList();
  rooms_.clear();
  competitionRooms_.clear();
  lottery_ = {};
}

void UserData::getVipLevel(int& level, int& needed) const {
  constexpr int kHighest = 9;
  for (int i = 0; i <= kHighest; ++i) {
    stVipItem vip;
    if (!FishData::getInstance().getVipInfo(i, vip)) continue;
    needed = vip.money_need;
    if (totalCharged < needed) return;
    level = i;
  }
}

int UserData::vipLevel() const {
  int level = 0, needed = 0;
  getVipLevel(level, needed);
  return level;
}

void UserData::setChargeAlms(const mtChargeAlms* steps, int count) {
  alms_.assign(steps, steps + std::clamp(count, 0, kMostAlms));
}

void UserData::getChargeAlmsInfo(unsigned& threshold, unsigned& reward) const {
  if (alms_.empty()) return;
  const auto isAhead = [this](const mtChargeAlms& step) {
    return static_cast<unsigned>(step.iThreshold) > static_cast<unsigned>(totalCharged);
  };
  const auto next = std::find_if(alms_.begin(), alms_.end(), isAhead);
  const mtChargeAlms& step = next == alms_.end() ? alms_.back() : *next;
  threshold = step.iThreshold;
  reward = step.iReward;
}

void UserData::clearRoomInfo() {
  rooms_.clear();
  roomId = roomNumber = deskId = 0;
}

void UserData::setRoomInfo(int index, const mtRoomInfo& room) {
  setAt(rooms_, index, room);
}

mtRoomInfo UserData::getRoomInfoByRoomId(int roomId) const {
  const auto last = std::find_if(rooms_.rbegin(), rooms_.rend(), withRoomId(roomId));
  return last == rooms_.rend() ? mtRoomInfo{} : *last;
}

int UserData::getRoomMinGunLevel(int roomId) const {
  const auto first = std::find_if(rooms_.begin(), rooms_.end(), withRoomId(roomId));
  return first == rooms_.end() ? 0 : first->ucGunLevelMin;
}

void UserData::setRoomInfoComp(int index, const mtRoomInfoComp& room) {
  setAt(competitionRooms_, index, room);
}

mtRoomInfoComp UserData::getRoomInfoCompBySpaceId(int spaceId) const {
  const auto first = std::find_if(competitionRooms_.begin(), competitionRooms_.end(),
                                  [&](const mtRoomInfoComp& room) { return room.ucSpaceId == spaceId; });
  return first == competitionRooms_.end() ? mtRoomInfoComp{} : *first;
}

mtLotteryItem UserData::getLotteryItem(int index) const {
  return index >= 0 && index < static_cast<int>(std::size(lottery_.kItem)) ? lottery_.kItem[index]
                                                                           : mtLotteryItem{};
}
