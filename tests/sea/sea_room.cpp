/*
 * Plays the room and its server together, so that the sea runs without a connection. Once the
 * sheets are loaded, enter() seats the players, builds the counters and starts a timeline;
 * keepSeaFull() then sends a tide whenever the timeline has run out. Touches and automatic fire
 * both drive shoot() through one named timer, and what the player's bullets hit goes to catches_.
 * Gold and counters are indexed by the server's seat, which is converted for places on the screen.
 */
#include "tests/sea/sea_room.h"

#include <algorithm>
#include <numeric>

#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "core/util.h"
#include "engine/name_list.h"
#include "engine/timers.h"
#include "engine/widgets.h"
#include "fishing/world/fish/fish_ids.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr int kGoldItem = 1;
constexpr char kFiring[] = "autoshot", kLaunching[] = "launching";
constexpr int kFramesASecond = 20;

}  // namespace

SeaRoom::SeaRoom(int ownSeat) : StandInRoom(ownSeat) {
  gold_.fill(50'000);
}

// The way in.

void SeaRoom::showLoadingLayer() {
  std::vector<std::string> sheets = engine::nameList("load.plist", "fishres");
  for (std::string& sheet : engine::nameList("load.plist", "dragonnest")) sheets.push_back(std::move(sheet));
  loading_.start(std::move(sheets), engine::nameList("loadexport.plist", "fishing"), [this] { enter(); });
}

void SeaRoom::enter() {
  constexpr int kUnderWay = 400;  // frames: there are fish already
  sit(own(), UserData::getInstance().roomGunLevel)->levels.setMaxLevel(UserData::getInstance().gunLevel);
  rivals_.sit();
  for (int seat = 0; seat < kSeats; ++seat) addCounter(seat);
  listenToTouches();
  buttons_.add();
  beginTimeline(kUnderWay);
  engine::every(view(), "keepSeaFull", 1, [this](double) { keepSeaFull(); });
}

// The server.

void SeaRoom::beginTimeline(int frame) {
  FishMgr& sea = FishMgr::getInstance();
  sea.setRefreshNorConfig(nextTimeline(), 0);
  // Back to idle first, so that the change to normal starts from the same state on entering and on
  // restoring.
  sea.setCurState(FishState::idle);
  sea.changeState(FishState::normal, frame, 0);
  sea.queue().removeFishDataByFrameWithTrack(frame);
}

// The tide begins after 60 frames, or 3 seconds, of preparation. The timeline to follow it is
// chosen now.
void SeaRoom::sendTide(int tide) {
  constexpr int kPreparation = 3 * kFramesASecond;
  FishMgr& sea = FishMgr::getInstance();
  sea.numbers().set(1);
  sea.setRefreshTideConfig(tide, kPreparation);
  sea.setRefreshNorConfig(nextTimeline(), 0);
  sea.changeState(FishState::tidePrepare, 0, 0);
  sea.delayChangeState(FishState::tide, kPreparation);
  effects().events.runTideEffet();
}

void SeaRoom::sendTimeline() {
  FishMgr& sea = FishMgr::getInstance();
  sea.setFreshFishId(1);
  sea.setRefreshNorConfig(nextTimeline(), 0);
  sea.changeState(FishState::normalPrepare, 0, 0);
  sea.delayChangeState(FishState::normal, 3 * kFramesASecond);
}

int SeaRoom::nextTimeline() {
  constexpr int kTimelines = 4;
  // Runs from 1 to 4 and round again: 3 gives 4, 4 gives 1. Each call uses up a number, so call it
  // once for each timeline.
  return timeline_ = timeline_ % kTimelines + 1;
}

void SeaRoom::keepSeaFull() {
  constexpr int kTides = 8;
  FishMgr& sea = FishMgr::getInstance();
  // Waits for the normal state with nothing left in the queue. sendTide() leaves that state, so
  // the next check does not send another tide on top.
  if (sea.getState() != FishState::normal || !sea.queue().fish().empty()) return;
  sendTide(nextTide_);
  nextTide_ = nextTide_ % kTides + 1;
}

FishPtr SeaRoom::bring(int fishId, int framesUnderWay) {
  constexpr int kThroughTheMiddle[] = {202, 205};
  FishMgr& sea = FishMgr::getInstance();
  const int frame = sea.getCurFrame();
  // The start is dated back, so that the fish comes in mid-path: 230 frames are 11.5 seconds.
  const auto fish = sea.produceFish(fishId, kThroughTheMiddle[chance_.below(2)], frame - framesUnderWay, {});
  if (!fish) return nullptr;
  // The count fills the upper half, so the first fish gets 0x70010000. The cast comes before the
  // shift because an int would reach its sign bit from 0x8000 on.
  fish->setUid(static_cast<std::uint32_t>(++lastUid_) << 16);
  fish->refreshTrack(frame);
  return fish;
}

void SeaRoom::bringNext() {
  constexpr int kLastId = 999;
  // Numbers without a fish are passed over, and 999 is followed by 1. The search relies on at
  // least one of them being a fish.
  do lastBrought_ = lastBrought_ % kLastId + 1;
  while (!FishData::getInstance().getIsFish(lastBrought_));
  const FishPtr fish = bring(lastBrought_);
  say(std::to_string(lastBrought_) + " " + (fish ? fish->fish().row().FISH_NAME : "did not come"));
}

FishPtr SeaRoom::anyFish() {
  auto seen = fish().selectFish({568, 320}, 300);
  // below(18) gives 0 to 17, so a fish from 1 to 18 is brought. The result is null when bring()
  // makes none.
  if (seen.empty()) return bring(1 + chance_.below(18));
  return seen[static_cast<std::size_t>(chance_.below(static_cast<int>(seen.size())))];
}

// The timers go first, so that no waiting shot or torpedo is let off into the cleared sea. The
// timeline then starts at frame 400, as on entering.
void SeaRoom::restoreBehindLoading() {
  constexpr int kFrame = 20 * kFramesASecond;
  onCancelledShootForAuto();
  engine::cancel(view(), kLaunching);
  FishMgr::getInstance().clearFishBullet();
  effects().clearNodeAndUnschdule();
  for (int seat = 0; seat < kSeats; ++seat) {
    PaoTai& gun = cannon(seat);
    gun.clear();
    gun.modes.removePaoRaging();
    gun.modes.removePaoLocking();
    gun.modes.removePaoTorpedo();
  }
  beginTimeline(kFrame);
}

// Gold.

int SeaRoom::gold(int seat) const {
  return seat == own() ? static_cast<int>(UserData::getInstance().getPropNum(kGoldItem))
                       : gold_[static_cast<std::size_t>(seat)];
}

void SeaRoom::earn(int seat, int amount) {
  // Never below 0: with 30 gold, paying 50 leaves 0. A negative sum would become a huge number in
  // the unsigned cast.
  const int now = std::max(0, gold(seat) + amount);
  if (seat == own())
    UserData::getInstance().setPropNum(kGoldItem, static_cast<std::uint32_t>(now));
  else
    gold_[static_cast<std::size_t>(seat)] = now;
  showGold(seat);
}

void SeaRoom::addCounter(int seat) {
  const Vec2 place = getGoldPosBySeatID(seat);
  const auto panel = engine::make<engine::Panel>();
  panel->setAnchor(0.5f, 0.5f);
  panel->setSize({150, 32});
  panel->setBackground({0, 20, 40}, 120);
  panel->setPosition(place + Vec2{50, 0});
  view().add(panel, 2);
  Counter& counter = counters_[static_cast<std::size_t>(seat)];
  counter.coin = engine::make<engine::Sprite>(ResourceMgr::getInstance().getTexSprName("gold_100_00.png"));
  counter.coin->setPosition(place);
  view().add(counter.coin, 2);
  counter.text = engine::make<engine::Text>("", 20.0f);
  counter.text->setName("gold" + std::to_string(seat));
  counter.text->setAnchor(0, 0.5f);
  counter.text->setPosition(place + Vec2{25, 0});
  view().add(counter.text, 2);
  showGold(seat);
}

void SeaRoom::showGold(int seat) {
  const auto& text = counters_[static_cast<std::size_t>(seat)].text;
  // Only the player's coins in flight are held back: 1000 owned with 200 and 50 flying shows 750.
  // Paying meanwhile can push the difference under 0, hence the max.
  const int unseen = seat == own() ? std::accumulate(flying_.begin(), flying_.end(), 0) : 0;
  if (text) text->setText(std::to_string(std::max(0, gold(seat) - unseen)));
}

void SeaRoom::noticeSelfGold(int gold) {
  // Takes out one match only, so two wins of 200 land one by one. The amount has to equal the one
  // given to waitForCoins().
  const auto landed = std::ranges::find(flying_, gold);
  if (landed != flying_.end()) flying_.erase(landed);
  showGold(own());
}

void SeaRoom::clearUserInfoArray() {
  flying_.clear();
  showGold(own());
}

void SeaRoom::scaleSelfGoldIcon(float delay, float scale) {
  if (const auto& coin = counters_[static_cast<std::size_t>(own())].coin)
    coin->run(act::sequence({act::wait(delay), act::scaleTo(0.1, scale), act::scaleTo(0.1, 1)}));
}

Vec2 SeaRoom::getGoldPosBySeatID(int seat) const {
  constexpr Vec2 kPlaces[kSeats] = {{60, 24}, {966, 24}, {966, 616}, {60, 616}};
  return kPlaces[seats().onScreen(seat)];
}

Vec2 SeaRoom::getSkillPos(int skillId) const {
  // Five places, 70 apart, are used over again: skill 7 has 7 % 5 = 2 and lies at 280.
  return {1090, 140 + static_cast<float>(skillId % 5) * 70};
}

// Shots of the player, as in every room.

void SeaRoom::listenToTouches() {
  engine::TouchListener listener;
  listener.began = [this](const engine::Touch& touch) {
    touched(touch.position);
    return true;
  };
  listener.moved = [this](const engine::Touch& touch) { aim_ = touch.position; };
  listener.ended = listener.cancelled = [this](const engine::Touch&) {
    // Lifting the finger ends only the fire that it holds; automatic fire and fire at a locked
    // fish go on.
    if (!isAutomatic_ && !cannon(own()).modes.isLockFiring()) onCancelledShoot();
  };
  engine::listen(view(), std::move(listener));
}

void SeaRoom::touched(Vec2 place) {
  aim_ = place;
  PaoTai& gun = cannon(own());
  // An unlock takes the whole touch, so no shot is fired with it.
  if (gun.buttons.isUnlock()) return popUnlockPao();
  if (gun.modes.isLocking()) {
    if (const FishPtr picked = fish().selectFishByTouchPos(place)) {
      gun.modes.setLockedFish(picked);
      gun.modes.setLockFiring(true);
    }
  }
  if (isAutomatic_) return;
  // shoot() keeps the pace itself, so the timer may try at interval 0. Automatic fire uses the
  // same name, so one cancel ends either.
  engine::every(view(), kFiring, 0, [this](double) { shoot(); }, engine::kForEver, 0);
}

void SeaRoom::shoot() {
  constexpr int kMostBullets = 24;
  PaoTai& gun = cannon(own());
  const FishPtr locked = gun.modes.isLocking() ? gun.modes.getLockedFish() : nullptr;
  if (fish().getShowBulletNumBySeat(own()) > kMostBullets || !gun.levels.canShot(gold(own()))) return;
  const std::int64_t now = Util::getTime();
  // lastShot_ is in microseconds and the scale in thousandths of a second: 200 means a wait of
  // 200,000.
  const bool isReady = now - lastShot_ > std::int64_t{gun.getShotScale()} * 1000;
  if (isReady) lastShot_ = now;
  const FishState state = FishMgr::getInstance().getState();
  // In other states a shot may be shown, but no bullet is asked for.
  const bool mayHit =
      state == FishState::normal || state == FishState::tide || state == FishState::dragonFight;

  const auto angle = static_cast<float>(gun.firing.getAngleByPos(locked ? locked->position() : aim_));
  const auto bullet =
      gun.firing.shotOneBulletByAngle(angle, {.makeBullet = isReady && mayHit, .showShot = isReady});
  if (!bullet) return;
  bullet->setFixedPoint(isAutomatic_ || locked ? BulletFlight::kNowhere : aim_);
  bullet->setLockedFish(locked);
  bullet->setId(Bullet::getBulletId());
  fish().addBullet(bullet);
  // Paid only once the bullet is in the sea, and double while raging: 100 becomes 200.
  earn(own(), -gun.look.getMuliteByLevel() * (gun.modes.isRaging() ? 2 : 1));
}

void SeaRoom::onStartShootForAuto() {
  // Until the first touch aim_ is zero; the fire then goes 100 above the cannon.
  if (aim_ == Vec2{}) aim_ = cannon(own()).position() + Vec2{0, 100};
  isAutomatic_ = true;
  engine::every(view(), kFiring, 0.05, [this](double) { shoot(); });
}

void SeaRoom::onCancelledShoot() {
  isAutomatic_ = false;
  engine::cancel(view(), kFiring);
}

void SeaRoom::onCancelledShootForAuto() {
  cannon(own()).buttons.stopAutoFire();
  onCancelledShoot();
}

void SeaRoom::onCancleLocking() {
  cannon(own()).modes.setLockFiring(false);
  if (!isAutomatic_) onCancelledShoot();
}

void SeaRoom::sendFishing(std::uint8_t bulletId, const std::vector<FishPtr>& fish) {
  catches_.hit(own(), bulletId, fish);
}

void SeaRoom::fireTorpedo(int skillId) {
  constexpr double kLauncherRises = 1;  // with time to take aim
  const FishPtr target = bring(kIronShark);
  cannon(own()).modes.displayPaoTorpedo(skillId);
  if (!target) return;
  // The callbacks hold the fish through the 1.6 seconds until the dive. Both waits share a name,
  // so restoreBehindLoading() can cancel whichever is pending.
  engine::once(view(), kLaunching, kLauncherRises, [this, target, skillId] {
    constexpr double kClimbs = 0.6;
    cannon(own()).modes.playShotTorpedo(false);
    target->runLockedAt();
    engine::once(view(), kLaunching, kClimbs, [this, target, skillId] { dive(target, skillId); });
  });
}

// From the upper edge, over which the launcher has sent it.
void SeaRoom::dive(const FishPtr& target, int skillId) {
  PaoTai& gun = cannon(own());
  const auto torpedo = gun.firing.shotOneBulletByAngle(0, {.skillId = skillId});
  if (!torpedo) return;
  // Made at angle 0, then put 20 below the upper edge and turned to 180 to come down on the
  // target. Unlike in shoot(), nothing is paid.
  torpedo->setPosition(gun.position().x, engine::kDesign.height - 20);
  torpedo->setRunAngle(180);
  torpedo->setSpeed(8);
  torpedo->setLockedFish(target);
  torpedo->setId(Bullet::getBulletId());
  fish().addBullet(torpedo);
}

// What the sea asks for.

void SeaRoom::handlePreSIGunSwitch(const mtDeskCIGunSwitch& change) {
  PaoTai& gun = cannon(own());
  gun.buttons.unLockPao();
  gun.look.updateCannonDisplay(change.ucDestGunLevel, change.ucDestGunId);
}

void SeaRoom::clearSilentFish(FishObject& fish, int seat) {
  // A seat below 0 stands for all seats.
  for (int each = 0; each < kSeats; ++each)
    if (seat == each || seat < 0) cannon(each).buffs.cleanSilentCaster(fish.shared_from_this());
}

void SeaRoom::popUnlockPao() {
  constexpr int kReward = 2000;
  cannon(own()).levels.onPaoLevelUp();
  effects().gold.addGoldForLevelUp(kReward);
}

void SeaRoom::popBuyGold() {
  earn(own(), 100'000);
  cannon(own()).levels.showBankRupt(false);
  say("100,000 gold, for nothing");
}

void SeaRoom::showSwitchCannon() {
  const auto skins = FishData::getInstance().getCannonEquipList();
  // The next higher id, or the first after the last: of 1, 3 and 4, 3 leads to 4 and 4 to 1. An
  // empty list has to leave before begin() is read.
  const auto next = skins.upper_bound(cannon(own()).look.getCannnonEquipId());
  if (skins.empty()) return;
  cannon(own()).sendGunSwitch(next == skins.end() ? skins.begin()->first : next->first,
                              cannon(own()).look.getCurLevel());
}

void SeaRoom::showUserPop(UserSeat seat, bool show) {
  if (show) say("Here one could read about player " + std::to_string(seats().onServer(seat)));
}

void SeaRoom::say(const std::string& text) {
  view().showSmallTips("said", text, cannon(own()).position() + Vec2{0, 170}, 2.5);
}
