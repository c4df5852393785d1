#include "fishing/rooms/bonus/bonus_games.h"

#include <string>
#include <utility>

#include "core/scene/scene_mgr.h"
#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/fish_mgr.h"

namespace {

constexpr char kCards[] = "FishNormalPopOpenCard", kNextWheel[] = "next wheel";
constexpr int kSmallNotice = 1;

std::string awardOf(int seat) {
  return "Tmp_TurntableAwardGoldNotice" + std::to_string(seat);
}

}  // namespace

BonusGames::BonusGames(RoomFrame& frame, Seats& seats, Catches& catches, Purse& gold)
    : RoomPart(frame), seats_(seats), catches_(catches), gold_(gold) {
  view().onPush<mtDeskSIOpenCardInfo>([this](const auto& offer) { dealDeskSIOpenCardInfo(offer); });
  view().onPush<mtDeskSIOpenCard>([this](const auto& cards) { dealDeskSIOpenCard(cards); });
  view().onPush<mtDeskSITurntableInfo>([this](const auto& offer) { dealDeskSITurntableInfo(offer); });
  view().onPush<mtDeskSITurntable>(E_CMD_FL_DESK_TURNTABLE,
                                   [this](const auto& spin) { tips_.show(spin.ucSeatId); });
  view().onPush<mtDeskSITurntable>(E_CMD_FL_DESK_TURNTABLE_AWARD,
                                   [this](const auto& award) { dealDeskSITurntableAward(award); });
  view().onReply<mtDeskCROpenCard>([this](const auto& card) {
    if (card.sResult == OK && card.ucIsEnd == 1 && card.iTotalGold > 0) gold_.add(card.iTotalGold);
  });
  view().onReply<mtDeskCRTurntable>(
      [this](const auto& spin) { isLastSpin_ = spin.sResult == OK && spin.ucIsEnd == 1; });
  view().onReply<mtDeskCRTurntableAward>([this](const auto& award) {
    if (award.sResult == OK) holdBack(award.iAwardGold);
  });
}

void BonusGames::reset() {
  for (const char* const coming : {kCards, kNextWheel}) engine::cancel(view(), coming);
  for (int seat = 0; seat < kSeats; ++seat) engine::cancel(view(), awardOf(seat));
  cardsAreComing_.reset();
  awaitsAward_ = false;
}

void BonusGames::clear() {
  reset();
  windows::hand(windows::kPopCardLayer, RoomRestored{});
  windows::hand(windows::kPopOpenCard, RoomRestored{});
  windows::hand(windows::kPopTurntable, RoomRestored{});
}

// Whoever sits there next has gold of his own.
void BonusGames::playerLeft(int seat) {
  tips_.remove(seat);
  engine::cancel(view(), awardOf(seat));
}

// That of the shot which has won the game.
int BonusGames::cannonLevel() const {
  const int level = catches_.openCardLevel(seats_.own());
  const PaoTai* const cannon = seats_.ownCannon();
  return level > 0 || !cannon ? level : cannon->look.getCurLevel();
}

// The window is reserved until it opens: a second offer opens nothing. An open wheel and a draw from the pool have
// countdowns, which the cards don't have: they wait.
void BonusGames::dealDeskSIOpenCardInfo(const mtDeskSIOpenCardInfo& offer) {
  constexpr double kAfter = 3, kLookAgain = 0.5;
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  if (offer.ucParam == 0 && effects) effects->items.addOpenCardEff(seats_.own(), {}, false);
  if (offer.ucParam != 1 || windows::isOpen(windows::kPopOpenCard)) return;
  cardsAreComing_ = std::make_unique<windows::OpenMark>(windows::kPopOpenCard);
  const auto open = [this, offer](double) {
    if (windows::isOpen(windows::kPopTurntable) || windows::isOpen(windows::kPopCardLayer)) return;
    windows::open(windows::kPopOpenCard, {offer, cannonLevel()});
    cardsAreComing_.reset();
    engine::cancel(view(), kCards);
  };
  engine::every(view(), kCards, kLookAgain, open, engine::kForEver, kAfter);
}

void BonusGames::dealDeskSIOpenCard(const mtDeskSIOpenCard& cards) {
  const int seat = cards.ucSeatId;
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  if (!effects || seat >= kSeats) return;
  const bool isOther = !seats_.isOwn(seat);
  if (cards.ucIsEnd != 1) {
    if (isOther && cards.ucHideEff != 1) effects->items.addOpenCardEff(seat, {}, false);
    return;
  }
  effects->items.removeOpenCardEff(seat);
  if (!isOther || cards.iGold <= 0) return;
  seats_.earnGold(seat, cards.iGold);
  effects->notices.addGoldNotice(kCardFish, seat, kSmallNotice, cards.iGold);
  view().updateUserInfo();
}

// The next one may be won while the last is still seen, though its game is over. Its time runs already.
void BonusGames::dealDeskSITurntableInfo(const mtDeskSITurntableInfo& offer) {
  constexpr double kLookAgain = 0.5;
  if (!SceneMgr::getInstance().fishingRoom()) return;  // he leaves: it would lock him out of the hall
  if (!windows::isOpen(windows::kPopTurntable)) return openWheel(offer);
  if (awaitsAward_ && !isLastSpin_) return;
  engine::every(view(), kNextWheel, kLookAgain, [this, next = offer, passed = 0.0](double seconds) mutable {
    passed += seconds;
    if (windows::isOpen(windows::kPopTurntable)) return;
    const bool isOver = next.iLeftTime > 0 && next.iLeftTime <= passed;  // the server has paid it
    next.iLeftTime -= static_cast<int>(passed);
    if (!isOver) openWheel(next);
    engine::cancel(view(), kNextWheel);
  });
}

void BonusGames::openWheel(const mtDeskSITurntableInfo& offer) {
  awaitsAward_ = true;
  isLastSpin_ = false;
  windows::open(windows::kPopTurntable, {offer, cannonLevel()}, offer.ucPopIn == 1);
}

// Own gold is shown when the window has counted it.
void BonusGames::dealDeskSITurntableAward(const mtDeskSITurntable& award) {
  constexpr double kAfter = 2.5;
  const int seat = award.ucSeatId;
  if (seats_.isOwn(seat)) return takeAward(award);
  if (seat >= kSeats) return;
  engine::once(view(), awardOf(seat), kAfter, [this, award, seat] {
    tips_.remove(seat);
    if (award.iAwardGold <= 0 || !seats_.cannon(seat)) return;
    seats_.earnGold(seat, award.iParam - seats_.gold(seat));
    if (EffectLayer* const effects = FishMgr::getInstance().effectLayer())
      effects->notices.addGoldNotice(kWheelFish, seat, kSmallNotice, award.iAwardGold);
    view().updateUserInfo();
  });
}

// The wheel's time has run out, perhaps while he was away and its window had gone.
void BonusGames::takeAward(const mtDeskSITurntable& award) {
  holdBack(award.iAwardGold);
  if (award.iAwardGold <= 0) return;
  seats_.earnGold(award.ucSeatId, award.iParam - seats_.gold(award.ucSeatId));
  view().updateUserInfo();
}

// Reply and push both name it. Without its window nobody would tell that it has landed.
void BonusGames::holdBack(int gold) {
  const bool isAwaited = std::exchange(awaitsAward_, false) && windows::isOpen(windows::kPopTurntable);
  if (isAwaited && gold > 0) gold_.add(gold);
}
