/*
 * Runs the clock and the result window of a challenge. loggedIn() settles the seconds left in
 * UserData, load() starts the clock from them, and brush() offers the time panel while some are
 * left. A pushed result closes the desk and fills the window, which keeps the price of another
 * try. onRestartTzs() writes the rest of the time back to UserData before it enters the room
 * again, and so carries it over.
 */
#include "fishing/rooms/match/match_challenge.h"

#include <algorithm>

#include "core/countdown.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/skeleton.h"
#include "fishing/rooms/match/match_end.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"
#include "net/protocol/hall.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

constexpr double kButtons = 0.9;  // seconds until they are there, and the place

// Falls into its place.
void stamp(engine::Node* dialog, const char* name, int number, double delay) {
  constexpr float kFromAbove = 3;
  engine::setNumber(dialog, name, number);
  engine::Node* const label = engine::find(dialog, name);
  if (!label) return;
  // The scale from the layout is where the fall ends: a label at 0.5 starts hidden at 1.5 and
  // shrinks back to 0.5 within a quarter of a second.
  const float size = label->scaleX();
  label->setVisible(false);
  label->setScale(kFromAbove * size);
  label->run(act::sequence({act::wait(delay), act::show(), act::scaleTo(0.25, size)}));
}

}  // namespace

MatchChallenge::MatchChallenge(RoomFrame& frame, SidePanels& sidePanels)
    : RoomPart(frame), sidePanels_(sidePanels) {
  view().onPush<mtPtclChallengeResult_bc>([this](const auto& result) {
    // The desk is closed on every push, but a second result doesn't replace the one on show.
    match_end::closeDesk(frame_);
    if (!result_.isOpen()) showTzsResult(result);
  });
  view().buttons({
      {"Image_TzsRsltLeave", BaseView::kPressSound, [this] { room().confirmLeaveRoom(); },
       BaseView::kShrinks},
      {"Image_TzsRsltRestart", BaseView::kPressSound, [this] { onRestartTzs(); }, BaseView::kShrinks},
  });
}

// Who has not come through the window of the challenges knows the time from the server alone, and so does
// who is back in the same one.
void MatchChallenge::loggedIn(const mtPtclLoginRoom_resp& login) {
  // A reference, so the assignment below changes UserData itself. With 120 seconds left, an OK
  // login that says 90 keeps 120, another result that says 90 makes it 90, and one that says 0
  // keeps 120.
  int& left = UserData::getInstance().challengeSecondsLeft;
  if (left <= 0 || (login.sResult != OK && login.iRoomArgH > 0)) left = login.iRoomArgH;
}

void MatchChallenge::load() {
  sidePanels_.prepare(SidePanel::contestTime);
  // Reads what loggedIn() has settled, so the login has to come first.
  clock_.start(UserData::getInstance().challengeSecondsLeft);
}

void MatchChallenge::brush() {
  if (clock_.left() > 0) sidePanels_.offer(SidePanel::contestTime, 0.7f);  // else nobody has told it
}

void MatchChallenge::updateTzsTimer(int seconds) const {
  engine::setText(layout(), "Image_TzsLastTime/Timer", time3Str(seconds));
}

void MatchChallenge::showTzsResult(const mtPtclChallengeResult_bc& result) {
  // Kept for onRestartTzs(). A type of 0 becomes gold, so that the price has goods to count and a
  // picture to show.
  nextCost_ = result.kReward;
  if (nextCost_.usType == 0) nextCost_.usType = kGold;  // it costs nothing
  MusicMgr::getInstance().playSoundEffet("arena_result.ogg");
  frame_.tell(&RoomPart::resultOpens);
  engine::Node* const dialog = result_.open("PopTzsResult.csb");
  stamp(dialog, "CurScoreNum", result.iResultA, 0.5);
  stamp(dialog, "MaxScoreNum", result.iResultB, 0.7);
  // A rank of 0 or less stands for none, and a text takes the place of the number.
  if (result.iResultC > 0)
    stamp(dialog, "RankNo", result.iResultC, kButtons);
  else
    match_end::showAfter(engine::find(dialog, "Text_none_rank"), kButtons);
  for (const char* const button : {"Image_TzsRsltLeave", "Image_TzsRsltRestart"})
    match_end::showAfter(engine::find(dialog, button), kButtons);
  match_end::showCost(engine::find(dialog, "Image_TzsRsltRestart"), nextCost_);
  auto* const record = engine::find<engine::Skeleton>(dialog, "ArmatureNode_2");
  // Equalling the best counts as a record: 300 against 300 plays the animation, 299 against 300
  // doesn't, nor does a score of 0.
  if (!record || result.iResultA <= 0 || result.iResultA < result.iResultB) return;
  record->run(act::sequence({act::wait(kButtons), act::show(), act::callWith([](engine::Node& shown) {
                               static_cast<engine::Skeleton&>(shown).play("Animation1",
                                                                          engine::Skeleton::Loop::once);
                             })}));
}

void MatchChallenge::onRestartTzs() {
  // The entries are checked first, and the price only if they suffice, so the player gets one
  // notice at most.
  if (!match_end::isHasRoomEnetrCnt(view()) || !match_end::isHasNextCost(view(), nextCost_)) return;
  UserData& user = UserData::getInstance();
  // Must be stored before entering, since loggedIn() keeps a positive value on an OK login.
  user.challengeSecondsLeft = static_cast<int>(clock_.left());
  // An unknown count stays unknown. A known one is above 0 after the check, so it can't become
  // negative.
  if (user.challengeEntriesLeft) --*user.challengeEntriesLeft;
  match_end::enterNext(room(), FishMgr::getInstance().getRoomId());
}
