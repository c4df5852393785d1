/*
 * Runs a contest in which catches bring cards and a full hand ends a player's part. Cards that
 * fall lie on the table until the server says that a seat has taken one, which moves it to the
 * hand. When a seat runs out of bullets or a hand is sent, a repeated check starts and compares
 * hand, bullets and table for each seat. The server's result closes the desk and, after a pause,
 * replaces the waiting window.
 */
#include "fishing/rooms/poker/fish_alternate_poker.h"

#include "engine/timers.h"
#include "fishing/rooms/contest/empty_stock.h"
#include "fishing/rooms/contest/scored_play.h"
#include "fishing/rooms/match/match_end.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"

namespace {

constexpr char kFinishing[] = "CHECK_POKER_BULLET", kResult[] = "DelayShowPokerEndToResult";

// Catches bring cards, not points; whoever sits there takes part.
class PokerCatches : public ScoredCatches {
 public:
  using ScoredCatches::ScoredCatches;

 protected:
  // Zero points for each fish, whatever was caught; the cards come in messages of their own.
  int handleFishingForOneFishCompscore(const mtDeskSIFishing&, int) override { return 0; }
  void handleFishingCompBulletBack(const mtDeskSIFishing& caught) override {
    if (caught.ucFishingFlag == 1) scores_.bulletBack(caught.ucSeatId);
  }
};

}  // namespace

std::unique_ptr<Shots> FishAlternatePoker::makeShots() {
  auto shots = std::make_unique<ScoredShots>(frame_, seats_, waits_, gold_, scores_);
  shots->refused = [this] { seats_.showUserSelfPaoOnTips("GDH_USER_NO_BULLET"); };
  return shots;
}

std::unique_ptr<Catches> FishAlternatePoker::makeCatches() {
  return std::make_unique<PokerCatches>(frame_, seats_, *shots_, *locking_, *torpedoes_, gold_, diamonds_,
                                        scores_);
}

void FishAlternatePoker::addParts() {
  scores_.ranOut = [this](int seat) { ranOut(seat); };
  buttons({{"Image_PokerResultConfirm", kPressSound, [this] { inRoomSwitchToHall(); }, kShrinks}});
  onPush<mtDeskSIDropPoker>([this](const auto& drop) { dealDeskSIDropPoker(drop); });
  onPush<mtDeskSIUserPoker>([this](const auto& cards) { dealDeskSIUserPoker(cards); });
  onPush<mtDeskSISelectPoker>([this](const auto& taken) { dealDeskSISelectPoker(taken); });
  onReply<mtDeskCRSelectPoker>([this](const mtDeskCRSelectPoker& refused) {
    if (refused.sResult < 0) table_.removePoker(seats_.own(), refused.kPoker);  // it has faded over there
  });
  onPush<mtPtclCompResult_broadcast>([this](const auto& result) { dealPtclCompResultBc(result); });
}

// Cards.

void FishAlternatePoker::dealDeskSIDropPoker(const mtDeskSIDropPoker& drop) {
  constexpr engine::Vec2 kMiddle{568, 320};
  const FishLayer* const layer = FishMgr::getInstance().fishLayer();
  const FishPtr fish = layer ? layer->getFishObject(drop.uiFishID) : nullptr;
  // The fish may have left or died before the message came. Its card then falls from the middle.
  table_.dropPokerBall(drop.ucSeatId, fish && !fish->isDead() ? fish->position() : kMiddle, drop.kDrop);
}

void FishAlternatePoker::dealDeskSIUserPoker(const mtDeskSIUserPoker& cards) {
  // The message is the whole state of the seat: the hand is replaced, and the cards on the table
  // are cleared before they are laid out again, or they would lie there twice. handComplete()
  // comes last, since a full hand clears them once more.
  hands_.setHand(cards.ucSeatId, {cards.kPoker, cards.ucPokerNum});
  table_.clearDropPokerBySeatID(cards.ucSeatId);
  for (const mtCompPokerDrop& drop : std::span(cards.kDrop).first(cards.ucDropNum))
    table_.deskPokerBall(cards.ucSeatId, drop);
  handComplete(cards.ucSeatId);
  watchProgress();  // a last shot may have been lost on the way
}

void FishAlternatePoker::dealDeskSISelectPoker(const mtDeskSISelectPoker& taken) {
  const int seat = taken.ucSeatId;
  // A full hand takes no further card; what still lies there for the seat is removed.
  if (hands_.held(seat) == poker::kHand) return table_.clearDropPokerBySeatID(seat);
  hands_.take(seat, taken.kPoker);
  table_.removePoker(seat, taken.kPoker);
  handComplete(seat);
}

void FishAlternatePoker::handComplete(int seat) {
  if (hands_.held(seat) != poker::kHand) return;
  table_.clearDropPokerBySeatID(seat);
  // False, as he waits because his hand is full and not because his bullets are gone.
  if (seats_.isOwn(seat)) waitForOthers(false);
  hands_.showPokersType(seat);
}

// Who has finished.

void FishAlternatePoker::ranOut(int seat) {
  if (seats_.isOwn(seat)) onCancelledShootForAuto();
  watchProgress();
}

void FishAlternatePoker::watchProgress() {
  // Both callers may come while the check is already running; one is enough for all seats.
  if (!engine::isScheduled(*this, kFinishing)) watchStock(*this, kFinishing, [this] { checkFinished(); });
}

void FishAlternatePoker::checkFinished() {
  int full = 0;
  for (int seat = 0; seat < kSeats; ++seat) {
    const auto progress =
        poker::progressOf(hands_.held(seat), scores_.of(seat).bullets, table_.isHasDropPokerBySeatID(seat));
    // Only full hands are counted. A seat that is over can return to playing, so with one such
    // seat the sum stays below kSeats and the check goes on.
    full += progress == poker::Progress::full;
    // Takes back what an earlier round showed, both the type of the hand and the player's own
    // waiting window.
    if (progress == poker::Progress::playing) {  // again, when the last bullet has brought a card
      hands_.hidePokersType(seat);
      if (seats_.isOwn(seat)) end_.closePokerEndToWait();
    } else if (progress == poker::Progress::over) {
      hands_.showPokersType(seat);
      if (seats_.isOwn(seat)) waitForOthers(true);
    }
  }
  if (full == kSeats) engine::cancel(*this, kFinishing);
}

void FishAlternatePoker::waitForOthers(bool outOfBullets) {
  // checkFinished() comes here in each round while the player is out of bullets, but play is
  // stopped and the window opened just once.
  if (end_.isWaiting()) return;
  match_end::stopPlay(*this);
  end_.showPokerEndToWait(outOfBullets, clock_.secondsLeft());
}

void FishAlternatePoker::dealPtclCompResultBc(const mtPtclCompResult_broadcast& result) {
  constexpr double kPause = 2;
  match_end::closeDesk(frame_);
  clock_.stop();
  frame_.tell(&RoomPart::resultOpens);
  // The result is copied because the message is gone after the pause. The check is cancelled
  // before the window closes, as another round could open it again over the result.
  engine::once(*this, kResult, kPause, [this, result] {
    engine::cancel(*this, kFinishing);
    end_.closePokerEndToWait();
    end_.showPokerEndToResult(result);
  });
}
