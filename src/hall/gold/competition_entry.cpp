#include "hall/gold/competition_entry.h"

#include <cstring>
#include <utility>

#include "core/player/user_data.h"
#include "core/scene/contest_farewell.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/waits.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "hall/gold/gdh_exc_goods.h"
#include "ui/kit/room_entry.h"

namespace rooms = competition_rooms;

namespace {

// Messages that share their records.
enum : int { kJoin = 36, kJoinReply = 0x8024 };
enum : int { kUsersPush = 0x9025, kStartPush = 0x9029, kCancelPush = 0x902A };

// Nothing leads into a knockout, though the server may have opened it.
bool canBePlayed(int roomId) {
  return rooms::getModeType(roomId) != kKnockout;
}

std::string nameOf(const mtPtclCompUserLite& user) {
  return {user.pcUserNick, strnlen(user.pcUserNick, sizeof user.pcUserNick)};
}

}  // namespace

CompetitionEntry::CompetitionEntry(BaseView& window, Competitions& competitions, bool custom)
    : window_(window),
      competitions_(competitions),
      custom_(custom),
      search_(window, [this](std::uint32_t number) { joinByNumber(number); }),
      join_(window) {
  window_.buttons({
      {"Image_PkMatching", BaseView::kPressSound, [this] { confirmCompJoin(); }},
      {"Image_PkContinue", BaseView::kPressSound, [this] { enterRoom(); }},
      {"Image_GdhCreate", BaseView::kPressSound, [this] { confirmCreateRoom(); }},
  });
  listenToServer();
}

// Whether he has joined is news also for a window that was opened since he asked.
void CompetitionEntry::listenToServer() {
  join_.onReply<mtPtclCompJoin_resp>(
      kJoinReply, [](const auto&, const auto&) {}, [](const auto&, const auto&) { return !isOld(); });
  window_.overhear<mtPtclCompJoin_resp>(kJoinReply, [this](const auto& reply) { dealJoin(reply); });
  window_.onSuccess<mtPtclCompRequestToVerify_resp>([] {});
  window_.onPush<mtPtclCompUserNum_broadcast>(kUsersPush, [this](const auto& push) { dealUserNum(push); });
  window_.onPush(kStartPush, [this] { dealStart(); });
  window_.onPush(kCancelPush, [this] { dealCancel(); });
}

void CompetitionEntry::whenJoinLost(std::function<void()> f) {
  join_.whenLost([this, f = std::move(f)] {
    joinLost();
    f();
  });
}

// Nothing but its number leads back to a room that a player has opened, and its contest goes on without him.
void CompetitionEntry::windowOpened() {
  const Competitions::Entry running = competitions_.runningCustomRoom();
  if (custom_ && running.roomId != 0) tellCustomRoom(running);
}

void CompetitionEntry::choose(int roomId, const mtCompInfo& room) {
  roomId_ = roomId;
  room_ = room;
}

void CompetitionEntry::sendPtclCompJoin(std::uint32_t number) {
  const mtPtclCompJoin_invoke request{number, static_cast<std::uint8_t>(roomId_), custom_};
  const bool isThere = step_ == Step::joined && join_.sent().ucRoomId == request.ucRoomId;
  if (join_.isOut() || isThere) return search_.clear();
  SceneMgr::getInstance().contestFarewell().joinAnew();
  join_.sendFor(request, kJoin, request);
  step_ = Step::choosing;
  creator_ = custom_ && number == 0;
}

// He may be in.
void CompetitionEntry::joinLost() {
  if (step_ != Step::choosing) return;
  if (!custom_) competitions_.noteEntry({join_.sent().ucRoomId, join_.sent().uiMatchId});
  step_ = Step::cutOff;
}

void CompetitionEntry::letIn() {
  isRefused_ = false;
  isBesideAnother_ = competitions_.isAnyRunning();
}

// One contest that runs keeps him from joining another, unless the server has let him in beside it. Whose join to a
// private room was never answered can't tell.
bool CompetitionEntry::mayPlayElsewhere() const {
  return !isBesideAnother_ && (isRefused_ || custom_);
}

void CompetitionEntry::sendPtclCompLeave() {
  Competitions::leave();
  join_.withdraw();
  window_.waitFor(ContestFarewell::kReply);
  closeMatchingUI();
  step_ = Step::left;
  isBesideAnother_ = false;
}

// It would begin without him, and nobody would tell him. Nobody can speak for who has logged out.
void CompetitionEntry::windowLeft() {
  if (SceneMgr::getInstance().getCurSceneType() == kLoginScene) return;
  const bool isPlaying = mayPlayElsewhere() && step_ == Step::cutOff && competitions_.isAnyRunning();
  if (join_.isOut()) joinLost();
  if (std::exchange(hasBegunWithoutHim_, false)) Competitions::missed();
  if (!isWaiting() || isPlaying) return;
  Competitions::leave();
  step_ = Step::left;
}

void CompetitionEntry::sendCompRequestToVerify() {
  window_.request(Request::compRequestToVerify);
}

void CompetitionEntry::confirmCompJoin() {
  if (mayJoin()) sendPtclCompJoin(room_.uiMatchId);
}

void CompetitionEntry::confirmCreateRoom() {
  if (mayJoin()) sendPtclCompJoin(0);
}

bool CompetitionEntry::mayJoin() {
  const UserData& user = UserData::getInstance();
  const auto& [goods, count] = room_.kJoinCost;
  if (room_.ucIsOpen == 0 || !canBePlayed(roomId_)) {
    window_.showFailure(FAIL_ROOM_NO_OPEN);
  } else if (user.vipLevel() < room_.ucVipMin) {
    window_.showFailure(FAIL_VIP_LEVEL_NOT_ENOUGH);
  } else if (user.getPropNum(goods) >= count) {
    return true;
  } else if (goods == kChips) {
    window_.showNotice(texts::get("GDH_JOIN_NO_PROP"), [this] { openExchange(); });
  } else {
    window_.showNotice(texts::get("LOGIN_COST_PROP_TIPS", FishData::getInstance().getPropName(goods), count));
  }
  return false;
}

void CompetitionEntry::openExchange() {
  window_.showPop(GDHExcGoods::create());
}

// 0 would open a room, and be paid for.
void CompetitionEntry::joinByNumber(std::uint32_t number) {
  mtPtclGetCompInfo_resp joined;
  if (number == 0) {
    search_.clear();
    window_.showNotice(texts::get("GDH_CUSTOM_SEARCH_ROOM_FAIL"));
  } else if (competitions_.getCustomCompIsContinue(number, joined)) {
    competitions_.noteEntry({joined.ucRoomId, joined.uiMatchId});
    enterRoom();
  } else {
    sendPtclCompJoin(number);
  }
}

// What comes of the contest that he has left is no answer to who joins the next one, unless he has to read it.
void CompetitionEntry::endWait(bool isTold) {
  if (isTold || !join_.isOut() || !isOld()) SceneMgr::getInstance().waits().heard(window_);
}

void CompetitionEntry::dealJoin(const mtPtclCompJoin_resp& reply) {
  endWait(reply.sResult != OK);
  search_.clear();
  if (reply.sResult != OK) return refused(reply.sResult);
  if (isOld()) return;
  if (step_ == Step::choosing) step_ = Step::joined;
  letIn();
  competitions_.noteEntry({reply.ucRoomId, reply.uiMatchId});
  if (!canBePlayed(reply.ucRoomId)) leaveKnockout();
}

// Found by the number of a room that a player has opened.
void CompetitionEntry::leaveKnockout() {
  sendPtclCompLeave();
  window_.showFailure(FAIL_ROOM_NO_OPEN);
}

// The success before it may have been an older one's.
void CompetitionEntry::refused(int result) {
  if (step_ == Step::joined) step_ = Step::cutOff;
  if (result == FAIL_COMP_JOIN_REPEAT) return alreadyJoined();
  const std::string hours = room_entry::stringToString(rooms::kDuelSpace);
  if (result == FAIL_NOT_MATCH_TIME && !hours.empty())
    return window_.showNotice(texts::get("LCOMPROOM_TIME_ERR", "\n", hours + "\n"));
  if (result == FAIL_GOODS_NOT_ENOUGH)
    return window_.showNotice(search_.isOpen() ? texts::get("GDH_JOIN_NO_PROP") : texts::failure(result),
                              [this] { openExchange(); });
  const bool isPlain =
      !search_.isOpen() || result == FAIL_VIP_NOT_ENOUGH || result == FAIL_VIP_LEVEL_NOT_ENOUGH;
  window_.showNotice(isPlain ? texts::failure(result) : texts::get("GDH_CUSTOM_SEARCH_ROOM_FAIL"));
}

// It may have begun while the player was cut off: then he must not leave it. Until the records tell he has to wait.
void CompetitionEntry::alreadyJoined() {
  const Competitions::Entry joined = custom_ ? competitions_.customRoom() : competitions_.runningCustomRoom();
  const bool isThere = joined.roomId != 0 && (custom_ || !isBesideAnother_);
  isThere ? tellCustomRoom(joined) : window_.showFailure(FAIL_COMP_JOIN_REPEAT);
  int& lastRoom = UserData::getInstance().competitionRoomId;
  if (lastRoom == 0) lastRoom = roomId_;  // nobody knows better
  if (step_ == Step::choosing) step_ = Step::cutOff;
  isRefused_ = true;
  competitions_.askForAll(true);
}

// Its number leads him there.
void CompetitionEntry::tellCustomRoom(const Competitions::Entry& joined) {
  competitions_.noteEntry(joined);
  window_.showNotice(texts::get("GDH_CUSTOM_JOIN_REPEAT", joined.number));
}

// Until the server has heard that he has left, what it says is of there, whichever window is open.
bool CompetitionEntry::isOld() {
  return SceneMgr::getInstance().contestFarewell().isUnheard();
}

void CompetitionEntry::dealUserNum(const mtPtclCompUserNum_broadcast& push) {
  endWait(false);
  if (push.usUserNum == 0 || isOld()) return;
  const int roomId = custom_ ? push.ucRoomId : roomId_;
  const PkDzModeType mode = rooms::getModeType(roomId);
  noteUnansweredJoin(push);
  if (!canBePlayed(roomId)) return leaveKnockout();
  auto panel = matching_.lock();
  if (!panel) panel = showMatchingUI(mode, rooms::getRankLevel(roomId));
  if (!panel) return;
  if (mode == kPoker) panel->setPokerUserNum(push.usUserNum);
  if (mode == kDuel) showSeats(*panel, push);
}

// The reply was lost with the connection, but the server has let the player in.
void CompetitionEntry::noteUnansweredJoin(const mtPtclCompUserNum_broadcast& push) {
  const bool isKnown = push.ucRoomId == UserData::getInstance().competitionRoomId;
  if (!isKnown && rooms::getSpaceId(push.ucRoomId) != 0)
    competitions_.noteEntry({push.ucRoomId, push.uiMatchId});
}

std::shared_ptr<GDHPkMatching> CompetitionEntry::showMatchingUI(PkDzModeType mode, PkRankLevel tier) {
  const auto panel = GDHPkMatching::create(mode, tier, custom_, creator_);
  if (!panel) return nullptr;
  panel->leave = [this] { sendPtclCompLeave(); };
  panel->confirm = [this] { sendCompRequestToVerify(); };
  panel->countedDown = [this] { enterRoom(); };
  matching_ = panel;
  step_ = Step::matching;
  letIn();
  window_.showPop(panel, false);
  if (!custom_ && mode == kPoker) panel->setPokerMatchingWaitingTip();
  if (!custom_ && mode == kDuel) {
    panel->setTimerRatio(1, 1);
    panel->startMatchingTimer();
  }
  return panel;
}

// The player himself sits on the first seat.
void CompetitionEntry::showSeats(GDHPkMatching& panel, const mtPtclCompUserNum_broadcast& push) {
  const int own = push.kUser[0].iUserId == UserData::getInstance().userId ? 0 : 1;
  for (const int seat : {1, 2}) {
    const mtPtclCompUserLite& user = push.kUser[seat == 1 ? own : 1 - own];
    panel.setUserSignInfo(seat, user.sHeadIconId, nameOf(user));
  }
}

void CompetitionEntry::dealStart() {
  constexpr double kCountdown = 3, kPause = 2;  // seconds
  const auto panel = matching_.lock();
  if (step_ == Step::cutOff) askForJoinedRoom();
  if (!panel) return;
  const PkDzModeType mode = rooms::getModeType(UserData::getInstance().competitionRoomId);
  if (custom_) return enterRoom();
  step_ = Step::starting;
  if (mode == kDuel) {
    panel->stopMatchingTimer();
    panel->setTimerRatio(-1, kCountdown);
    panel->startMatchingTimer();
  } else {
    panel->setPokerMatchingXBtnVisible(false);
    panel->setPokerStartLoginRoomTip();
    engine::once(*panel, "DelayGDHPkUIDealCompStart", kPause, [this] { enterRoom(); });
  }
}

// What he has paid comes back.
void CompetitionEntry::dealCancel() {
  const bool isHis = !isOld() && (isWaiting() || step_ == Step::starting);
  isBesideAnother_ = false;
  competitions_.noteLeaving();
  closeMatchingUI();
  if (!isHis) return;
  SceneMgr::getInstance().goodsOutdated();
  window_.showNotice(texts::get("GDH_CALLED_OFF"));
}

void CompetitionEntry::closeMatchingUI() {
  if (const auto panel = matching_.lock()) panel->removeSelf();
  matching_.reset();
  if (step_ != Step::left) step_ = Step::choosing;
}

bool CompetitionEntry::isWaiting() const {
  return step_ == Step::joined || step_ == Step::matching || step_ == Step::cutOff;
}

void CompetitionEntry::enterRoom() {
  const UserData& user = UserData::getInstance();
  hasBegunWithoutHim_ = false;
  SceneMgr::getInstance().enterRoom(user.competitionRoomId, 0, user.roomNumber);
  closeMatchingUI();
}

// Only the rooms that players open wait for one who is cut off; their panel stays. Whether it has begun
// without him its record tells; asking for that connects again.
void CompetitionEntry::connectionLost() {
  if (!isWaiting()) return;
  if (!custom_ || step_ != Step::matching) {
    closeMatchingUI();
    step_ = Step::cutOff;
  }
  askForJoinedRoom();
}

// It may be over already; then only his goods tell that he has paid.
void CompetitionEntry::askForJoinedRoom() {
  competitions_.sendPtclGetCompInfo(rooms::getSpaceId(UserData::getInstance().competitionRoomId));
  SceneMgr::getInstance().goodsOutdated();
}

// That of another space may be of the contest that he has left.
void CompetitionEntry::dealCompInfo(const mtPtclGetCompInfo_resp& record) {
  const Competitions::Entry joined{record.ucRoomId, record.uiMatchId};
  const UserData& user = UserData::getInstance();
  const bool mayBeThere = mayPlayElsewhere() || record.ucSpaceId == rooms::getSpaceId(user.competitionRoomId);
  if (step_ == Step::cutOff && joined.roomId != 0 && mayBeThere) competitions_.noteEntry(joined);
  const bool isAwaited = joined.roomId == user.competitionRoomId;
  if (!isAwaited || !hasBegun(record) || !isWaiting()) return;
  closeMatchingUI();
  if (record.ucSpaceId >= rooms::kFirstCustomSpace)
    tellCustomRoom(joined);
  else
    hasBegunWithoutHim_ = true;
}
