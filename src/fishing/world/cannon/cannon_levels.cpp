/*
 * Decides whether the cannon may fire, what a shot costs and what follows when the gold runs out.
 * The functions of cannon_rules work out steps, previews and payments on levels_; the code here
 * carries their answers out on the look, the buttons, the tips, the room and the server. The level
 * on show belongs to cannon_.look, so levels_.current is renewed from it before a rule is asked.
 * Bankruptcy puts a mark on the cannon, and its end picks a level that suits the gold.
 */
#include "fishing/world/cannon/cannon_levels.h"

#include <algorithm>
#include <cstdint>
#include <limits>
#include <string>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/settings.h"
#include "engine/skeleton.h"
#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr char kHint[] = "tips_click_add_paolevel", kHintHand[] = "tips_click_add_paolevel_animation";

// Handed to cannon_rules as a function, so that the rules get the price of a level from the table.
int multipleOf(int level) {
  return FishData::getInstance().getCannonMuliInfo(level).GOLD_VALE;
}

// The user id is part of the key, so a hint seen by one account doesn't count as seen by another
// on the same device.
std::string hintKey() {
  return formatText("%d_GUIDE_ADD_PAO", UserData::getInstance().userId);
}

}  // namespace

void CannonLevels::readLimits() {
  FishMgr& sea = FishMgr::getInstance();
  const UserData& user = UserData::getInstance();
  const RoomRules& rules = sea.roomRules();
  const int lowest = rules.hasEntryLevel ? user.enteredGunLevelMin : user.getRoomMinGunLevel(sea.getRoomId());
  levels_.lowest = std::max(lowest, 1);
  const bool hasButtons = FishData::getInstance().getRoomGunCanSwitch(sea.getRoomId()) == 0;
  // In a room that keeps its lowest level, the level at this moment decides: with a lowest of 5, a
  // cannon at 8 may switch and one at 5 may not. The look must therefore have its level before
  // this runs.
  maySwitch_ = rules.keepsLowestLevel ? levels_.lowest < cannon_.look.getCurLevel() : hasButtons;
  if (!hasButtons) return;
  hintShown_ = engine::settings::getBool(hintKey());
  cannon_.buttons.addLevelButtons();
}

void CannonLevels::placeParts() {
  if (const auto mark = bankruptMark_.lock())
    mark->setPosition(cannon_.size().width / 2, cannon_.size().height / 2);
}

// Another player's cannon is refused without a word. For the own one the reason is shown only in a
// room that keeps its lowest level.
bool CannonLevels::isCannotChangeLevel() const {
  constexpr char kTip[] = "CANNOTCHANGEGUN";
  if (!cannon_.isOwn()) return true;
  if (maySwitch_) return false;
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  if (effects && FishMgr::getInstance().roomRules().keepsLowestLevel)
    effects->tips.showWords(kTip, FishData::getInstance().getString(kTip));
  return true;
}

// Steps.

void CannonLevels::increasePaoLevel() {
  step(cannon_rules::stepUp);
}

void CannonLevels::decreasePaoLevel() {
  step(cannon_rules::stepDown);
}

// The rule changes levels_ in place and answers what came of it. A preview shows a level that is
// still locked: it gets the lock and a tip, and the server isn't told.
void CannonLevels::step(Step rule) {
  if (!cannon_.isOwn()) return;
  // switchTo() changes the level in the look alone, so the copy may be out of date by now.
  levels_.current = cannon_.look.getCurLevel();
  const auto asked = rule(levels_, multipleOf, cannon_.isDragonNest());
  if (asked == cannon_rules::Step::none) return;
  const bool isPreview = asked == cannon_rules::Step::preview;
  cannon_.look.setLevel(levels_.current);
  cannon_.buttons.showUnlock(isPreview);
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  if (isPreview && effects) effects->tips.addNewGuideTips(SkillTips::kUnlock, cannon_.tipPlace(), 5);
  handleAfterChangeLevel(!isPreview);
}

void CannonLevels::handleAfterChangeLevel(bool send) {
  constexpr int kChangesWithLevel = 1;
  cannon_.look.updatePaoLevel();
  // Skin 1 has other pictures at higher levels and needs a full redraw; for the other skins the
  // new number is enough.
  if (cannon_.look.getCannnonEquipId() == kChangesWithLevel) cannon_.look.updatePaoDisplay();
  cannon_.look.showChangeMuliEffect();
  if (send) cannon_.sendGunSwitch(cannon_.look.getCannnonEquipId(), cannon_.look.getCurLevel());
}

// Unlocking.

void CannonLevels::clickunlockPao() {
  constexpr int kFirstMeltedFrom = 1000;
  Room* const room = FishMgr::getInstance().room();
  if (!cannon_.isOwn() || !room) return;
  MusicMgr::getInstance().playSoundEffet("btn1.ogg");
  // The price of the highest unlocked level counts, not that of a level being previewed: at 999
  // the unlock window opens, at 1000 the melting one.
  multipleOf(levels_.highest) < kFirstMeltedFrom ? room->popUnlockPao() : room->popMelt();
}

void CannonLevels::setMaxLevel(int level) {
  if (level <= levels_.highest) return;
  // Read before showUnlock() changes it. With 7 unlocked and 8 on preview, setMaxLevel(8) finds 8
  // < 8 false, the lock goes, and only now is level 8 sent to the server.
  const bool wasLocked = cannon_.buttons.isUnlock();
  levels_.highest = std::min(level, cannon_rules::kHighestLevel);
  cannon_.buttons.showUnlock(levels_.highest < cannon_.look.getCurLevel());
  if (wasLocked && !cannon_.buttons.isUnlock()) handleAfterChangeLevel(true);  // he has what he looked at
}

void CannonLevels::onPaoLevelUp() {
  cannon_.buttons.unLockPao();
  setMaxLevel(levels_.highest + 1);
  // Takes the highest level as setMaxLevel() has left it, so at kHighestLevel the cannon stays
  // there instead of going one beyond.
  cannon_.look.setLevel(levels_.highest);
  handleAfterChangeLevel(true);
}

// The preview is left by one more step in the direction that levels_.preview holds; without a
// preview nothing happens.
void CannonLevels::onPaoLevelUpBack() {
  using Preview = cannon_rules::Levels::Preview;
  if (levels_.preview == Preview::leaveUp)
    increasePaoLevel();
  else if (levels_.preview == Preview::leaveDown)
    decreasePaoLevel();
}

// Paying.

bool CannonLevels::mayShootNow() const {
  return !cannon_.health.isDead() && !cannon_.buffs.isStone() && !cannon_.buffs.isSilent() &&
         !cannon_.modes.isTorpedo();
}

// Either the payment names another level and the cannon switches to it, or the level stays and the
// own cannon goes on to procJudgeShot(). For the cannon of another player only the answer is
// returned.
bool CannonLevels::canShot(int gold) {
  if (!mayShootNow()) return false;
  levels_.current = cannon_.look.getCurLevel();
  const auto payment = cannon_rules::pay(levels_, gold, cannon_.modes.isRaging(), cannon_.isOwn(),
                                         FishMgr::getInstance().getRoomType(), multipleOf);
  if (payment.newLevel != 0)
    switchTo(payment.newLevel);
  else if (cannon_.isOwn())
    procJudgeShot(payment.mayShoot, gold);
  return payment.mayShoot;
}

// To a level that is not locked.
void CannonLevels::switchTo(int level) {
  cannon_.buttons.unLockPao();
  cannon_.sendGunSwitch(cannon_.look.getCannnonEquipId(), level);
  // This stores the level in the look as well as showing it; levels_.current catches up at its
  // next use.
  cannon_.look.updateCannonDisplay(level, cannon_.look.getCannnonEquipId());
}

void CannonLevels::procJudgeShot(bool mayShoot, int gold) {
  if (!mayShoot) return refuse();
  if (!cannon_.modes.isLocking()) cannon_.buttons.popAbovePaoTips(false);
  const RoomRules& rules = FishMgr::getInstance().roomRules();
  if (!rules.raisesLevel) return;
  // The room's lowest level must be unlocked and the gold must pay for it. With a lowest of 5 and
  // a highest of 4, a cannon at 3 stays where it is.
  const bool isTooLow = cannon_.look.getCurLevel() < levels_.lowest && levels_.lowest <= levels_.highest;
  if (isTooLow && gold >= multipleOf(levels_.lowest)) increasePaoLevel();
  if (rules.guidesNewcomers) procAddPaoTips();
}

void CannonLevels::refuse() {
  Room* const room = FishMgr::getInstance().room();
  const FishLayer* const layer = FishMgr::getInstance().fishLayer();
  if (!room) return;
  // Gold is offered only when no bullet of this seat is left in the layer; until then a refusal
  // just ends auto fire and locking.
  if (layer && layer->getBulletNumBySeat(cannon_.serverSeat()) == 0) room->offerGold();
  if (cannon_.buttons.stopAutoFire()) room->onCancelledShoot();
  room->onCancleLocking();
}

// The hint that shots may cost more.

void CannonLevels::procAddPaoTips() {
  constexpr double kPatience = 180;
  if (hintShown_) return;
  const double passed = elapsed_.seconds();
  // Adds up the time between paid shots at one level, and a change of level starts again from 0.
  // hintLevel_ begins at 0, which is no level, so the first shot counts nothing.
  secondsAtLevel_ = hintLevel_ == cannon_.look.getCurLevel() ? secondsAtLevel_ + passed : 0;
  hintLevel_ = cannon_.look.getCurLevel();
  if (secondsAtLevel_ < kPatience || hintLevel_ >= levels_.highest) return;
  hintShown_ = true;
  showAddPaoTips(true);
}

void CannonLevels::showAddPaoTips(bool show) {
  constexpr double kSeconds = 5;
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  if (!cannon_.isOwn() || !effects) return;
  if (!show) {
    effects->tips.removeNewGuideTips(kHint);
    effects->tips.removeNewGuideTips(kHintHand);
    return;
  }
  // Stored as soon as the hint is shown; readLimits() reads it back, and the hint doesn't come by
  // itself again for this user.
  engine::settings::setBool(hintKey(), true);
  effects->tips.addNewSkillTips(kHint, cannon_.position() + Vec2{77, 40}, kSeconds);
  const auto hand = engine::make<engine::Skeleton>("tishi");
  hand->setName(kHintHand);
  hand->setPosition(cannon_.position() + Vec2{77, 5});
  hand->play("Animation1");
  hand->run(act::sequence({act::wait(kSeconds), act::removeSelf()}));
  effects->add(hand);
}

// Without gold.

void CannonLevels::showBankRupt(bool show) {
  // Only a change gets through, so repeated calls during one bankruptcy don't ask the room and the
  // server again.
  if (show == isBankrupt_) return;
  isBankrupt_ = show;
  show ? becomeBankrupt() : recover();
}

void CannonLevels::becomeBankrupt() {
  if (bankruptMark_.expired()) bankruptMark_ = cannon_effects::stamp(cannon_, "bankrupt_ico.png");
  Room* const room = FishMgr::getInstance().room();
  if (!cannon_.isOwn() || !room) return;
  room->sendDayGivenGold(0);
  room->showAwardFishTips(true);
  if (!FishMgr::getInstance().roomRules().offersTimedGift) return;
  SceneMgr& scenes = SceneMgr::getInstance();
  scenes.getTimeGiftLeft() > 0 ? scenes.popTimeGift() : scenes.sendGetTimedGift();
}

void CannonLevels::recover() {
  constexpr int kGold = 1;
  if (const auto mark = bankruptMark_.lock()) mark->removeSelf();
  bankruptMark_.reset();
  Room* const room = FishMgr::getInstance().room();
  if (!cannon_.isOwn() || !room) return;
  room->popOutGivenGoldTip();
  room->showAwardFishTips(false);
  levels_.current = cannon_.look.getCurLevel();
  constexpr std::uint32_t kMost = std::numeric_limits<int>::max();
  // The count is unsigned and may exceed an int: 3000000000 would turn negative in the cast, so it
  // is cut to 2147483647 first.
  const auto gold = static_cast<int>(std::min(UserData::getInstance().getPropNum(kGold), kMost));
  // An answer of 0 means that the level stays.
  if (const int level = cannon_rules::levelAfterBankruptcy(levels_, gold, multipleOf)) switchTo(level);
}
