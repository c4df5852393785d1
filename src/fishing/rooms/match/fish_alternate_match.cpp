/*
 * Turns the normal room into a contest room by overriding its factory methods, so that shots,
 * catches and tasks work on the shared scores_. addParts() adds the part for the kind of contest,
 * and the prix, the quick match and the task also share points_, which noticeSelfCompScore() lands
 * and clearUserInfoArray() empties. FirstStock works out from the login, or from the first news of
 * the own seat, how many bullets the player began with.
 */
#include "fishing/rooms/match/fish_alternate_match.h"

#include <utility>

#include "core/player/user_data.h"
#include "fishing/rooms/contest/scored_play.h"
#include "fishing/rooms/match/match_task.h"
#include "fishing/world/fish_mgr.h"

namespace {

const RoomRules& rules() {
  return FishMgr::getInstance().roomRules();
}

class MatchSkills : public SkillBar {
 public:
  using SkillBar::SkillBar;
  // The base version isn't called, so these buttons are hidden whatever it would decide.
  void judgeSkillBtnUIVisible() override {
    hideButtons({skills::kTorpedoBar, E_SKILL_NBOMB, skills::kFirstTorpedo, skills::kSilverTorpedo,
                 skills::kGoldTorpedo, skills::kPlatinumTorpedo, E_SKILL_ALADIN, E_SKILL_BAIT,
                 E_SKILL_NAVIGATION});
  }
};

class MatchShots : public ScoredShots {
 public:
  MatchShots(RoomFrame& frame, Seats& seats, NetWaits& waits, Purse& gold, SeatScores& scores)
      : ScoredShots(frame, seats, waits, gold, scores), seats_(seats) {}

 protected:
  // One shot may be booked twice: as a scored one if its seat takes part, and as an ordinary one
  // if the room takes gold. The second call names Shots to get past the scored version. An
  // E_SKILL_NBOMB shot leaves before all of this, so it doesn't change the level either.
  void handleAddBulletResult(const mtDeskCIBulletAdd& shot) override {
    if (shot.usSkillId == E_SKILL_NBOMB) return;
    if (scores_.of(shot.ucSeatId).isIn) ScoredShots::handleAddBulletResult(shot);
    if (rules().takesGold) Shots::handleAddBulletResult(shot);
    if (rules().serverSetsLevel) setLevel(shot.ucSeatId, shot.ucExtra);
  }

 private:
  void setLevel(int seat, int level) {
    PaoTai* const cannon = seats_.cannon(seat);
    // Level 0 leaves the cannon as it is, and an unchanged level is skipped, so that repeated
    // shots don't set the same gun again.
    if (!cannon || level == 0 || cannon->look.getCurLevel() == level) return;
    cannon->look.changeGunLevel(level);
    seats_.setGun(seat, level, seats_.player(seat).info.ucGunId);
  }

  Seats& seats_;
};

}  // namespace

FishAlternateMatch::FishAlternateMatch()
    : FishAlternateNormal({.layout = "FishAlternateMatch.csb", .hasTasks = true}) {
  seats_.counters = [this](int seat) -> std::optional<Seats::Counters> {
    if (rules().takesGold && seats_.isOwn(seat)) return std::nullopt;  // he sees his gold
    return Seats::Counters{scores_.of(seat).points, scores_.of(seat).bullets};
  };
}

std::unique_ptr<SkillBar> FishAlternateMatch::makeSkillBar() {
  return std::make_unique<MatchSkills>(frame_, seats_);
}

std::unique_ptr<Shots> FishAlternateMatch::makeShots() {
  return std::make_unique<MatchShots>(frame_, seats_, waits_, gold_, scores_);
}

// Dereferences shots_, locking_ and torpedoes_, so these must have been made before this is
// called.
std::unique_ptr<Catches> FishAlternateMatch::makeCatches() {
  return std::make_unique<ScoredCatches>(frame_, seats_, *shots_, *locking_, *torpedoes_, gold_, diamonds_,
                                         scores_);
}

// Needs skillBar_ in the same way.
std::unique_ptr<DeskTask> FishAlternateMatch::makeDeskTask() {
  return std::make_unique<MatchTask>(frame_, seats_, sidePanels_, *skillBar_, scores_, points_);
}

// Whatever is neither prix nor quick match is treated as a challenge.
void FishAlternateMatch::addParts() {
  const RoomType contest = FishMgr::getInstance().getRoomType();
  if (contest == RoomType::prix)
    prix_ = std::make_unique<MatchPrix>(frame_, seats_, sidePanels_, scores_, points_);
  else if (contest == RoomType::quickMatch)
    quick_ = std::make_unique<MatchQuick>(frame_, seats_, sidePanels_, scores_, start_);
  else
    challenge_ = std::make_unique<MatchChallenge>(frame_, sidePanels_);
}

void FishAlternateMatch::FirstStock::loggedIn(const mtPtclLoginRoom_resp& login) {
  // The exchange stands first so that the flag is used up even when uiRoomArgB alone would decide.
  // On a fresh visit with ucRoomArgA 1 and uiRoomArgC 500 the number is 500; with another
  // ucRoomArgA it stays 0 and seated() fills it in.
  const bool goesOn = std::exchange(UserData::getInstance().prixGoesOn, false) || login.uiRoomArgB > 0;
  const bool begins = login.sResult == OK && !goesOn, isTold = login.ucRoomArgA == 1;
  number = begins && isTold ? static_cast<int>(login.uiRoomArgC) : 0;
  awaitedSeat.reset();
  if (begins && !isTold) awaitedSeat = login.ucSeatId;
}

void FishAlternateMatch::FirstStock::seated(const mtDeskSIUserInfo& user) {
  // An empty awaitedSeat differs from every seat, so later news of the seat can't overwrite the
  // number.
  if (awaitedSeat != user.ucSeatId || user.ucComp == 0) return;
  awaitedSeat.reset();
  number = static_cast<int>(user.uiCompBullet);
}

void FishAlternateMatch::noticeSelfCompScore(int score) {
  points_.land(score);
  updateUserInfo();
}

void FishAlternateMatch::clearUserInfoArray() {
  points_.clear();
  FishAlternateNormal::clearUserInfoArray();
}

void FishAlternateMatch::onGiveUpPrixChallenge() {
  // The other contests have no prix_, and there the call does nothing.
  if (prix_) prix_->onGiveUpPrixChallenge();
}
