/*
 * Keeps the newest successful answer for each competition space, while a half-second timer runs
 * down the time of those that have begun. Requests go out through SceneMgr, and the answers come
 * in through the handlers that the constructor puts on the hall. The room id and the time in a
 * stored record are what the questions about joined and running contests rest on, so the countdown
 * changes their answers, too. noteEntry writes the entered room to UserData, from where leave and
 * missed take it, so it has to come before them.
 */
#include "hall/gold/competitions.h"

#include <algorithm>
#include <iterator>
#include <span>
#include <utility>

#include "core/player/user_data.h"
#include "core/scene/contest_farewell.h"
#include "core/scene/scene_mgr.h"
#include "engine/timers.h"
#include "hall/gold/competition_rooms.h"
#include "ui/base_view.h"

namespace rooms = competition_rooms;

namespace {

constexpr char kTimer[] = "GoldDiamdHall_judgeIsCompContinue", kOver[] = "a competition is over";

// Only the number leads back to a custom room.
int customNumber() {
  const UserData& user = UserData::getInstance();
  return rooms::getSpaceId(user.competitionRoomId) >= rooms::kFirstCustomSpace ? user.roomNumber : 0;
}

}  // namespace

Competitions::Competitions(BaseView& hall) : hall_(hall) {
  hall_.overhear<mtPtclGetCompInfo_resp>([this](const auto& record) { dealCompInfo(record); });
  // Other answers share this type, so the message number picks out the ones meant here.
  hall_.overhear<mtPtclCompJoin_resp>(ContestFarewell::kReply, [this](const auto& reply) {
    if (reply.sResult == OK) noteLeaving();
  });
}

void Competitions::askForAll(bool isUrgent) {
  // Once a refusal has been shown, a call that is not urgent asks without the wait layer, even
  // while there are no records.
  if (isUrgent || (records_.empty() && !isRefusalTold_)) {
    isWaiting_ = true;
    SceneMgr::getInstance().showWait(true);
  }
  for (int space = rooms::kDuelSpace; space <= rooms::kLastSpace; ++space) ask(space);
}

void Competitions::sendPtclGetCompInfo(int space) {
  if (space == 0) return;  // of a room that is no competition
  // After a request for one space a refusal is news again; askForAll leaves the flag alone and so
  // stays quiet when it repeats.
  isRefusalTold_ = false;
  ask(space);
}

void Competitions::ask(int space) {
  SceneMgr::getInstance().ask(mtPtclGetCompInfo_invoke{static_cast<std::uint8_t>(space)});
}

void Competitions::dealCompInfo(const mtPtclGetCompInfo_resp& record) {
  if (record.sResult != OK) return refused(record.sResult);
  // The old record has to be read before it is overwritten: the change from not begun to begun is
  // what makes the goods outdated. While there are no records at all, a running contest counts as
  // no change.
  const bool hasPaid = hasBegun(record) && !hasBegun(getCompInfo(record.ucSpaceId));
  if (hasPaid && !records_.empty()) SceneMgr::getInstance().goodsOutdated();
  records_.insert_or_assign(record.ucSpaceId, record);
  // askForAll asks in ascending order, so the answer for the last space is taken as the end of the
  // round.
  if (record.ucSpaceId == rooms::kLastSpace) endWait();
  judgeIsCompContinue();
}

// The answer that would end the wait may never come.
void Competitions::refused(int result) {
  endWait();
  // exchange sets the flag and gives back its old value, so of several refusals in one round just
  // the first is shown.
  if (!std::exchange(isRefusalTold_, true)) hall_.showFailure(result);
}

void Competitions::endWait() {
  if (std::exchange(isWaiting_, false)) SceneMgr::getInstance().showWait(false);
}

mtPtclGetCompInfo_resp Competitions::getCompInfo(int space) const {
  const auto found = records_.find(space);
  return found == records_.end() ? mtPtclGetCompInfo_resp{.ucSpaceId = static_cast<std::uint8_t>(space)}
                                 : found->second;
}

bool Competitions::getCustomCompIsContinue(std::uint32_t number, mtPtclGetCompInfo_resp& record) const {
  for (const auto& [space, stored] : records_) {
    // A record whose room was set to 0 keeps its number, so a matching number alone doesn't prove
    // that he is in there.
    if (space < rooms::kFirstCustomSpace || stored.uiMatchId != number || stored.ucRoomId == 0) continue;
    record = stored;
    return true;
  }
  return false;
}

void Competitions::judgeIsCompContinue() {
  // A timer that runs is left alone, as a restart of the clock would lose the time since its last
  // tick.
  if (engine::isScheduled(hall_, kTimer)) return;
  elapsed_.restart();
  engine::every(hall_, kTimer, 0.5, [this](double) {
    if (!countDown(elapsed_.wholeSeconds())) engine::cancel(hall_, kTimer);
  });
}

// False when nothing is left to count. Whose time is over is not in that room any more, and may have won there.
bool Competitions::countDown(std::int64_t seconds) {
  constexpr double kSettling = 3;
  bool goesOn = false;
  for (auto& [space, record] : records_) {
    if (!hasBegun(record)) continue;
    // The smaller of the two is taken off, so the time can't fall below zero: with 2 left and 3
    // seconds gone it becomes 0.
    record.ulTime -= std::min<std::int64_t>(record.ulTime, seconds);
    goesOn |= record.ulTime > 0;
    if (record.ulTime > 0) continue;
    // customRoom looks at the room id alone, so clearing the time would not be enough.
    record.ucRoomId = 0;
    engine::once(hall_, kOver, kSettling, [] { SceneMgr::getInstance().goodsOutdated(); });
  }
  return goesOn;
}

void Competitions::leave() {
  SceneMgr::getInstance().contestFarewell().leave(UserData::getInstance().competitionRoomId, customNumber());
}

void Competitions::missed() {
  SceneMgr::getInstance().contestFarewell().hasBegun(customNumber());
}

void Competitions::noteEntry(const Entry& entry) {
  const int space = rooms::getSpaceId(entry.roomId);
  UserData& user = UserData::getInstance();
  // The price comes from the record held now; without one for this space it becomes zeros.
  user.competitionPrice = roomOf(getCompInfo(space), entry.roomId).kJoinCost;
  user.competitionRoomId = entry.roomId;
  user.roomNumber = static_cast<int>(entry.number);
  // customRoom falls back on this until a record names the room.
  if (space >= rooms::kFirstCustomSpace) lastCustomRoom_ = entry;
}

// What a record says of a room that waits for its players is old, too.
void Competitions::noteLeaving() {
  lastCustomRoom_ = {};
  // A contest that has begun keeps its room, so runningCustomRoom and isAnyRunning still find it.
  for (auto& [space, record] : records_)
    if (!hasBegun(record)) record.ucRoomId = 0;
}

Competitions::Entry Competitions::customRoom() const {
  for (const auto& [space, record] : records_)
    if (space >= rooms::kFirstCustomSpace && record.ucRoomId != 0) return {record.ucRoomId, record.uiMatchId};
  return lastCustomRoom_;
}

Competitions::Entry Competitions::runningCustomRoom() const {
  for (const auto& [space, record] : records_)
    if (space >= rooms::kFirstCustomSpace && hasBegun(record)) return {record.ucRoomId, record.uiMatchId};
  return {};
}

bool Competitions::isAnyRunning() const {
  return std::ranges::any_of(records_, [](const auto& stored) { return hasBegun(stored.second); });
}

mtCompInfo roomOf(const mtPtclGetCompInfo_resp& space, int roomId) {
  // The count comes with the message; the cap keeps the span inside the array.
  const std::span rooms(space.kCompInfo, std::min<size_t>(space.ucNumRoom, std::size(space.kCompInfo)));
  const auto found = std::ranges::find(rooms, roomId, &mtCompInfo::ucRoomId);
  return found == rooms.end() ? mtCompInfo{} : *found;
}

bool hasBegun(const mtPtclGetCompInfo_resp& space) {
  // A room id with no time is a room that he has joined but that is not running.
  return space.ucRoomId != 0 && space.ulTime > 0;
}
