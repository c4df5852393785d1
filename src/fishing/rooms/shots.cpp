/*
 * Carries an own shot from the finger or a timer to the server and back. autoShot takes each
 * attempt through the limits on bullets, gold and time; then the cannon makes the bullet, and
 * launch numbers it, puts it in the water and reports it. From there the bullet id links
 * everything: its price, its place among the unanswered shots and the fish it has hit. Gold is
 * taken when the accepting push comes, so until then the price is held back from what further
 * shots may spend. Bullets of other seats start from those pushes alone.
 */
#include "fishing/rooms/shots.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "core/host/host_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/window_names.h"
#include "core/scene/windows.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "fishing/world/skill_ids.h"

using engine::Vec2;

namespace {

constexpr char kFire[] = "autoshot", kTurn[] = "SCHEDULE_SHOTNULL", kTooManyBullets[] = "BULET_MAX",
               kOffered[] = "gold is offered", kAnswer[] = "answer to a shot";
// Ties the refusal, the wait shown after a shot and the hiding of that wait together: all three
// must use the same id.
constexpr auto kAdd = mtDeskCIBulletAdd::kId;

FishLayer* fishLayer() {
  return FishMgr::getInstance().fishLayer();
}

// Rage doubles the price: a level that costs 100 costs 200 while it lasts.
int priceOf(const PaoTai& cannon) {
  return cannon.look.getMuliteByLevel() * (cannon.modes.isRaging() ? 2 : 1);
}

// These are stored with price 0, and no gold is taken when the server accepts them.
bool isFree(int skillId) {
  return skillId == E_SKILL_NBOMB || skills::isAnyTorpedo(skillId);
}

bool followsLockedFish(int skillId) {
  return skills::isAnyTorpedo(skillId) || skills::isLock(skillId);
}

}  // namespace

Shots::Shots(RoomFrame& frame, Seats& seats, NetWaits& waits, Purse& gold)
    : RoomPart(frame), seats_(seats), waits_(waits), gold_(gold) {
  view().onReply<mtDeskCRBulletAdd>(kAdd, [this](const auto& refused) { dealDeskCRBulletAdd(refused); });
  view().onPush<mtDeskCIBulletAdd>([this](const auto& shot) { dealDeskSIBulletAdd(shot); });
}

void Shots::reset() {
  clear();
  onCancelledShoot();
  // An aim of (0, 0) counts as none, so automatic fire picks a new one when it starts next.
  aim_ = {};
  prices_ = {};
}

// The prices stay, so a shot that is accepted after this is still charged what it cost when it was
// fired.
void Shots::clear() {
  engine::cancel(view(), kTurn);
  hitFish_.clear();
  unanswered_.clear();
}

int Shots::getAngle(Vec2 point) const {
  const PaoTai* const cannon = seats_.ownCannon();
  return cannon ? cannon->firing.getAngleByPos(point) : 0;
}

// Firing.

void Shots::startTouchFire() {
  // The timer begins with a later frame; without this attempt a short tap could end before any
  // shot was tried.
  autoShot();
  keepFiring();
}

void Shots::keepFiring() {
  // Interval 0 only sets how often a shot is tried. How often one goes is up to the clock that
  // autoShot asks. A timer that runs already, also that of automatic fire, is left alone.
  if (!engine::isScheduled(view(), kFire)) engine::every(view(), kFire, 0, [this](double) { autoShot(); });
}

void Shots::onStartShootForAuto() {
  constexpr double kPause = 0.05;
  const PaoTai* const cannon = seats_.ownCannon();
  if (!cannon || engine::isScheduled(view(), kFire)) return;
  // Nothing has been touched yet, so it fires straight up: from a cannon at (500, 40) the aim is
  // (500, 140).
  if (aim_ == Vec2{}) aim_ = cannon->position() + Vec2{0, 100};
  engine::every(view(), kFire, kPause, [this](double) { autoShot(); });
}

// Automatic fire shares the timer with the finger, so lifting the finger must not stop it.
void Shots::onCancelledShoot() {
  const PaoTai* const cannon = seats_.ownCannon();
  if (!cannon || !cannon->buttons.isAutoFire()) engine::cancel(view(), kFire);
}

void Shots::onCancelledShootForAuto() {
  // Has to come first: onCancelledShoot leaves the timer running as long as automatic fire is on.
  if (PaoTai* const cannon = seats_.ownCannon()) cannon->buttons.stopAutoFire();
  onCancelledShoot();
}

void Shots::autoShot() {
  PaoTai* const cannon = seats_.ownCannon();
  if (!cannon || waits_.isNetTips()) return;
  // Locking fires at the locked fish with a timer of its own. Automatic fire stands back
  // meanwhile, and goes on once lock firing is off or the fish is gone.
  if (cannon->buttons.isAutoFire() && cannon->modes.isLockFiring() && cannon->modes.getLockedFish()) return;
  if (isProcBulletMaxLimit() || isProcGoldNumLimit(*cannon)) return;
  if (isCompBulletLimit()) return onProcCompBulletLimit();
  const int angle = getAngle(aim_);
  // Asking restarts the clock when the answer is yes, so it is asked once and the result used
  // twice. It comes after the limits, because a shot that they stop must not use up the interval.
  const bool isTime = isCanShotForTimeInterval(cannon->getShotScale());
  // Called even when no bullet may be made, since this also turns the cannon to the angle.
  const auto bullet = cannon->firing.shotOneBulletByAngle(
      static_cast<float>(angle), {.makeBullet = isTime && isCanShotByFishState(), .showShot = isTime});
  if (!bullet) return;
  const bool fliesOn = cannon->buttons.isAutoFire() || FishMgr::getInstance().roomRules().bulletsFlyOn;
  bullet->setFixedPoint(fliesOn ? BulletFlight::kNowhere : aim_);
  launch(bullet, aim_, angle, 0);
}

// The id must be set before the bullet is added and reported: the server's answer names it, and a
// refused bullet is looked up by it. Without a fish layer nothing is sent, so no answer is owed.
void Shots::launch(const std::shared_ptr<Bullet>& bullet, Vec2 aim, int angle, int skillId) {
  if (!fishLayer()) return;
  bullet->setId(Bullet::getBulletId());
  fishLayer()->addBullet(bullet);
  sendAddBullet(aim, angle, skillId, bullet->getId());
  waits_.showWaitPtcl(kAdd);
}

void Shots::onShotNullBullet(Vec2 point, bool delayed) {
  constexpr double kDelay = 0.17;
  const PaoTai* const cannon = seats_.ownCannon();
  if (!cannon || cannon->buttons.isAutoFire()) return;
  if (!delayed) return turnCannon(point);
  // The timer has a name so that clear can cancel it. By the time it fires the cannon may be gone,
  // which is why turnCannon looks it up again.
  engine::once(view(), kTurn, kDelay, [this, point] { turnCannon(point); });
}

void Shots::turnCannon(Vec2 point) {
  if (PaoTai* const cannon = seats_.ownCannon())
    cannon->firing.shotOneBulletByAngle(static_cast<float>(getAngle(point)),
                                        {.makeBullet = false, .isPaid = false});
}

// What may hold a shot back.

bool Shots::isProcBulletMaxLimit() {
  constexpr double kSeconds = 3;
  if (!fishLayer()) return true;
  // The tip itself is the memory of the limit. The 25th bullet in the water brings it up; while it
  // is shown, 20 to 24 bullets still hold the fire, and 19 take it away. If its three seconds run
  // out at 22 bullets, firing goes on at once.
  const bool isTipShown = view().child(kTooManyBullets);
  const auto limit = bulletLimit(fishLayer()->getShowBulletNumBySeat(seats_.own()), isTipShown);
  if (limit == BulletLimit::none) view().removeSmallTips(kTooManyBullets);
  if (limit == BulletLimit::reached && !isTipShown)
    view().showSmallTips(kTooManyBullets, texts::get("BULLET_MAX"), {568, 320}, kSeconds);
  return limit != BulletLimit::none;
}

// Shots with price 0, such as torpedoes, are left out.
int Shots::unansweredShots() const {
  return static_cast<int>(std::ranges::count_if(unanswered_, [this](int bullet) { return prices_[bullet]; }));
}

int Shots::costOf(const PaoTai& cannon) const {
  return priceOf(cannon);
}

int Shots::unansweredGold() const {
  return std::accumulate(unanswered_.begin(), unanswered_.end(), 0,
                         [this](int sum, int bullet) { return sum + prices_[bullet]; });
}

// The purse counts in 64 bits, so the amount is capped to fit an int. A room whose costOf gives 0
// gets that cap, which lets the gold check pass whatever the player owns.
int Shots::goldFor(const PaoTai& cannon) const {
  constexpr std::int64_t kMost = std::numeric_limits<int>::max();
  return static_cast<int>(costOf(cannon) == 0 ? kMost : std::min(seats_.gold(seats_.own()), kMost));
}

bool Shots::isProcGoldNumLimit(PaoTai& cannon) {
  // Shots under way are not yet taken from the purse. With 1000 gold and three unanswered shots at
  // 300, only 100 is left for the next one.
  const int gold = std::max(0, goldFor(cannon) - unansweredGold());
  if (cannon.levels.canShot(gold)) return false;
  // Only at 0 does the firing stop. With a remainder that is too small the shot is refused, but
  // the timer keeps trying.
  if (gold == 0) {
    seats_.checkBankRupt(seats_.own());
    onCancelledShootForAuto();
  }
  return true;
}

// In any other state the cannon still turns and may show a shot, but the callers ask for no
// bullet.
bool Shots::isCanShotByFishState() {
  const FishState state = FishMgr::getInstance().getState();
  return state == FishState::normal || state == FishState::tide || state == FishState::dragonFight;
}

// What the server hears.

void Shots::sendAddBullet(Vec2 aim, int angle, int skillId, std::uint8_t bulletId) {
  constexpr double kPatience = 10;
  mtDeskCIBulletAdd shot{};
  shot.ucBulletId = bulletId;
  shot.ucSeatId = static_cast<std::uint8_t>(seats_.own());
  shot.usSkillId = static_cast<std::uint16_t>(skillId);
  shot.sVecX = static_cast<std::int16_t>(aim.x);
  shot.sVecY = static_cast<std::int16_t>(aim.y);
  shot.cAngle = static_cast<std::int8_t>(angle);
  const PaoTai* const cannon = seats_.ownCannon();
  // Written even when it is 0: ids are a single byte and come round again, and the price of an
  // earlier shot with this id would be charged otherwise.
  prices_[bulletId] = cannon && !isFree(skillId) ? costOf(*cannon) : 0;
  unanswered_.push_back(bulletId);
  // After ten seconds without an answer the open shots are given up, which frees the gold held
  // back for them. While the net tip is up they stay open.
  engine::once(view(), kAnswer, kPatience, [this] {
    if (!waits_.isNetTips()) passedOver();
  });
  desk::send(shot);
}

void Shots::sendFishing(std::uint8_t bulletId, const Fishes& fishes) {
  mtDeskCIFishing hit{};
  hit.ucBulletId = bulletId;
  hit.ucSeatId = static_cast<std::uint8_t>(seats_.own());
  // The message has a fixed number of places. Null fish take none, and fish beyond the last place
  // are not reported.
  for (const FishPtr& fish : fishes)
    if (fish && hit.ucCollisionNum < std::size(hit.puiIdCollision))
      hit.puiIdCollision[hit.ucCollisionNum++] = fish->uid();
  desk::send(hit);
}

void Shots::bulletFishing(std::uint8_t bulletId, const Fishes& fishes) {
  if (!fishes.empty()) hitFish_[bulletId] = fishes;
}

// The reference stays good until forgetHitFish is called for this id or clear empties the map; an
// id without fish gives a shared empty list.
const Shots::Fishes& Shots::hitFish(std::uint8_t bulletId) const {
  static const Fishes none;
  const auto found = hitFish_.find(bulletId);
  return found == hitFish_.end() ? none : found->second;
}

// What the server says.

// An answer settles the shots before it, too; one that names none is for the oldest. A late one is for a shot that
// has been settled.
void Shots::answered(std::uint8_t bulletId) {
  // With 7, 8 and 9 open, an answer for 8 settles 7 and 8, one for 0 settles only 7, and a late
  // one for 5 changes nothing. On an empty list begin equals end, so an answer for 0 is harmless
  // there.
  const auto found = bulletId == 0 ? unanswered_.begin() : std::ranges::find(unanswered_, bulletId);
  if (found != unanswered_.end()) unanswered_.erase(unanswered_.begin(), found + 1);
  waits_.hideNetTips(kAdd, unanswered());
}

// Only the waiting ends. The prices stay, in case the server accepts one of these shots after all.
void Shots::passedOver() {
  unanswered_.clear();
  waits_.hideNetTips(kAdd, 0);
}

// A few are refused whenever the sea changes. Who goes on in vain is told why.
void Shots::dealDeskCRBulletAdd(const mtDeskCRBulletAdd& refused) {
  constexpr int kInVain = 6;
  answered(refused.ucBulletId);
  if (!fishLayer()) return;
  if (const auto bullet = fishLayer()->getBulletById(seats_.own(), refused.ucBulletId))
    fishLayer()->removeBullet(bullet);
  if (refused.sResult == FAIL_GOLD_NOT_ENOUGH) {
    // The room took this shot for free, but the server wanted gold for it.
    if (prices_[refused.ucBulletId] == 0) freeShotRefused();
    // A refusal that names 0 gold is doubtful. The first in a row only marks the goods as
    // outdated, the next five change nothing, and from the seventh on the 0 is believed.
    const bool isNamed = refused.iGold != 0 || refusedInARow_ >= kInVain;  // else he may have some
    if (isNamed) takeGold(seats_.own(), refused.iGold);
    if (!isNamed && refusedInARow_ == 0) SceneMgr::getInstance().goodsOutdated();
  }
  // Called for its effects, not its result: the gold may just have dropped to 0, and then the
  // firing has to stop.
  if (PaoTai* const cannon = seats_.ownCannon()) isProcGoldNumLimit(*cannon);
  if (++refusedInARow_ % kInVain == 0) seats_.showFailureAboveOwn(refused.sResult);
}

// What the server says a player has. The own gold waits for the coins of a new cannon level.
void Shots::takeGold(int seat, int gold) {
  const bool waitsForCoins = seats_.isOwn(seat) && worldMarks().g_PaoIsLevelUpGivenGold == 1;
  // The purse takes differences: 1000 known and 900 reported is booked as −100.
  if (!waitsForCoins) seats_.earnGold(seat, gold - seats_.gold(seat));
  view().updateUserInfo();
}

void Shots::dealDeskSIBulletAdd(const mtDeskCIBulletAdd& shot) {
  const int seat = shot.ucSeatId;
  // The seat comes from the message and is used as an index further on.
  if (seat >= kSeats) return;
  if (seats_.isOwn(seat)) {
    answered(shot.ucBulletId);
    refusedInARow_ = 0;
  }
  handleCreateBullet(shot);
  // The price is taken here although takeGold sets the server's total below: for the own seat that
  // step is skipped while coins of a new level are awaited.
  handleAddBulletResult(shot);
  // Goes before takeGold, whose updateUserInfo then shows the counter with nothing held back.
  showAllGold();
  takeGold(seat, shot.iGold);
}

void Shots::handleCreateBullet(const mtDeskCIBulletAdd& shot) {
  const int seat = shot.ucSeatId, skillId = shot.usSkillId;
  if (!fishLayer()) return;
  if (skillId == E_SKILL_NBOMB) return dropBomb(shot);
  if (seats_.isOwn(seat) && !skills::isAnyTorpedo(skillId)) return;  // it flies already
  PaoTai* const cannon = seats_.cannon(seat);
  // Others' bullets leave from their cannon at the reported angle. A seat without a cannon shows
  // none, but its gold is still booked.
  const auto bullet =
      cannon ? cannon->firing.shotOneBulletByAngle(shot.cAngle, {.skillId = skillId}) : nullptr;
  if (!bullet) return;
  bullet->setId(shot.ucBulletId);
  fishLayer()->addBullet(bullet);
  const FishPtr target = cannon->modes.getLockedFish();
  // A dead target is not followed; the bullet then keeps to its angle.
  if (followsLockedFish(skillId) && target && !target->isDead()) bullet->setLockedFish(target);
  if (!bullet->isTorpedo()) return;
  constexpr float kTorpedoSpeed = 8;
  bullet->setSpeed(kTorpedoSpeed);
  room().torpedoRunBezier(seat, bullet, target);
}

// Marks where the bomb has fallen, until the server tells what it has caught.
void Shots::dropBomb(const mtDeskCIBulletAdd& bomb) {
  // The caller has made sure that there is a fish layer. The mark is a bullet that cannot be seen,
  // move or hurt, and it carries the bomb's id.
  Bullet::Shot shot{.seat = bomb.ucSeatId, .isOwn = seats_.isOwn(bomb.ucSeatId), .skillId = E_SKILL_NBOMB};
  shot.level.GOLD_VALE = 500;
  const auto mark = Bullet::create(shot);
  mark->setVisible(false);
  mark->setCanHurt(false);
  mark->setSpeed(0);
  mark->setPosition(
      seats_.map().seenFrom(bomb.ucSeatId, {static_cast<float>(bomb.sVecX), static_cast<float>(bomb.sVecY)}));
  mark->setId(bomb.ucBulletId);
  fishLayer()->addBullet(mark);
}

void Shots::handleAddBulletResult(const mtDeskCIBulletAdd& shot) {
  const PaoTai* const cannon = seats_.cannon(shot.ucSeatId);
  if (!cannon || isFree(shot.usSkillId)) return;
  // An own shot costs what it did when fired: one sent at 100 is charged 100, even if the cannon
  // has since gone up to 200. For other seats, or when no price is stored, the cannon's present
  // price counts.
  const int known = seats_.isOwn(shot.ucSeatId) ? prices_[shot.ucBulletId] : 0;
  seats_.earnGold(shot.ucSeatId, -(known > 0 ? known : priceOf(*cannon)));
}

// Gold may wait for coins that were cut short: when none are on their way, all of it is shown.
void Shots::showAllGold() {
  const WorldMarks& marks = worldMarks();
  if (marks.g_CountSelfFishingGoldCnt <= 0 && marks.g_CountSelfGoldAnimation <= 0 &&
      marks.g_CountSelfClownGoldCnt <= 0)
    gold_.clear();
}

// The shop.

// The host's shop covers the game only after a moment, in which a finger on the water still moves.
void Shots::offerGold() {
  constexpr int kAsk = 0;
  constexpr double kMoment = 2;
  if (engine::isScheduled(view(), kOffered)) return;
  // The timer does nothing when it fires. While it runs, further calls are ignored, so quick taps
  // bring one offer and not several.
  engine::once(view(), kOffered, kMoment, [] {});
  const bool hasNone = seats_.gold(seats_.own()) == 0;
  if (hostBridge().hasShop())
    popBuyGold();
  else if (!hasNone)
    seats_.showFailureAboveOwn(FAIL_GOLD_NOT_ENOUGH);  // even the cheapest shot costs more
  else if (UserData::getInstance().reliefClaimsLeft < 1)
    room().sendDayGivenGold(kAsk);  // he reads again that none will come
}

void Shots::popBuyDiamond() {
  hostBridge().hasShop() ? popBuy(ShopPop::kDiamonds) : view().showNotice(texts::get("DIAMOND_NONE"));
}

void Shots::popBuy(ShopPop::ShopType type) {
  // Opens nothing on top of a shop or time gift that is already there.
  if (!view().getNowHasShop() && !windows::isOpen(windows::kPopTimeGift))
    SceneMgr::getInstance().popBaseViewBuy(type);
}
