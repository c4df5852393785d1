// The cannon of one seat. The room decides when a shot is allowed; the cannon turns its barrel, makes the
// bullet and shows all that happens to it. Look, firing, levels, buttons, modes, buffs and hit points are
// parts of their own.
#pragma once

#include <memory>

#include "core/tables/cannon_rows.h"
#include "engine/sprite.h"
#include "fishing/world/bullets/bullet.h"
#include "fishing/world/cannon/cannon_buffs.h"
#include "fishing/world/cannon/cannon_buttons.h"
#include "fishing/world/cannon/cannon_firing.h"
#include "fishing/world/cannon/cannon_health.h"
#include "fishing/world/cannon/cannon_levels.h"
#include "fishing/world/cannon/cannon_look.h"
#include "fishing/world/cannon/cannon_modes.h"
#include "fishing/world/seat_map.h"

class PaoTai : public engine::Sprite {
 public:
  // Null when there is no picture of it.
  static std::shared_ptr<PaoTai> create(UserSeat seat, int level, int skinId, bool isOwn);
  ~PaoTai() override;

  UserSeat getUserSeat() const { return seat_; }
  int serverSeat() const;
  bool isOwn() const { return isOwn_; }
  int getCurLevel() const { return look_.level(); }
  int getCannnonEquipId() const { return look_.skinId(); }
  int getMuliteByLevel() const { return look_.multiple(); }
  const stCannonMuliInfo& levelRow() const { return look_.levelRow(); }
  const stCannonInfo& look() const { return look_.row(); }
  int getShotScale() const;  // milliseconds between two shots

  // Shots. The bullet is not in any layer yet.
  using Shot = CannonShot;
  int getAngleByPos(engine::Vec2 target) const { return firing_.getAngleByPos(target); }  // −90 to 90, 0: up
  std::shared_ptr<Bullet> shotOneBulletToPoint(engine::Vec2 target, const Shot& shot) {
    return firing_.shootAt(target, shot);
  }
  std::shared_ptr<Bullet> shotOneBulletByAngle(float angle, const Shot& shot) {
    return firing_.shootBy(angle, shot);
  }
  engine::Vec2 pivot() const { return firing_.pivot(); }  // of the barrel, on the screen
  float getPaoShotOffsetY() const { return firing_.getPaoShotOffsetY(); }
  void removeShotEffect() { firing_.removeShotEffect(); }
  void turnBarrel(float degrees) { firing_.turnBarrel(degrees); }

  // Level and look. `sendGunSwitch` tells the server, and the room at once as if it had agreed.
  void sendGunSwitch(int skinId, int level);
  void updateCannonDisplay(int level, int skinId);
  void updateCannonType(int skinId) { look_.changeSkin(skinId); }
  void updatePaoDisplay() { look_.refresh(); }
  void changeGunLevel(int level);
  void updatePaoLevel();
  void setLevel(int level) { look_.setLevel(level); }  // shown with the next update
  void showChangeMuliEffect() { look_.showChangeMuliEffect(); }
  void setMulitVisibleForNormal(bool visible) { look_.setMulitVisibleForNormal(visible); }

  // Dragon nest or not.
  bool isDragonNest() const { return isDragonNest_; }
  void setPaoInfo(bool isDragonNest);
  void changePaoNormalToDragonNest(bool popRow);
  void changePaoDragonNestToNormal(bool popRow);

  void clear();  // buffs and rapid fire end

  engine::Sprite* barrel() const { return look_.barrel(); }
  engine::Vec2 barrelPlace() const { return look_.barrelPlace(); }  // at rest, in the cannon
  engine::Vec2 tipPlace() const;                                    // over the cannon, on the screen
  void placeParts();                                                // the base has another size
  CannonLevels& levels() { return levels_; }
  CannonButtons& buttons() { return buttons_; }

  // Levels and the buttons around the cannon.
  bool canShot(int gold) { return levels_.canShot(gold); }
  void increasePaoLevel() { levels_.increasePaoLevel(); }
  void decreasePaoLevel() { levels_.decreasePaoLevel(); }
  void onPaoLevelUp() { levels_.onPaoLevelUp(); }
  void onPaoLevelUpBack() { levels_.onPaoLevelUpBack(); }
  void setMaxLevel(int level) { levels_.setMaxLevel(level); }
  int getimaxLevel() const { return levels_.getimaxLevel(); }
  int lowest() const { return levels_.lowest(); }
  void unLockPao() { buttons_.showUnlock(false); }
  bool isUnlock() const { return buttons_.isUnlock(); }
  void popAbovePaoTips(bool show) { buttons_.popAbovePaoTips(show); }
  void setBtnVisibleForChangeLevel(bool visible) { buttons_.setBtnVisibleForChangeLevel(visible); }
  void showBankRupt(bool show) { levels_.showBankRupt(show); }
  bool isBankRupt() const { return levels_.isBankRupt(); }
  void showAddPaoTips(bool show) { levels_.showAddPaoTips(show); }
  bool isAutoFire() const { return buttons_.isAutoFire(); }
  void stopAutoFire() { buttons_.stopAutoFire(); }

  // Modes.
  void displayPaoLocking(float seconds) { modes_.displayPaoLocking(seconds); }
  void completePaoLocking() { modes_.completePaoLocking(); }
  void removePaoLocking() { modes_.removePaoLocking(); }
  void setLockedFish(const FishPtr& fish) { modes_.setLockedFish(fish); }
  const FishPtr& getLockedFish() const { return modes_.getLockedFish(); }
  void handleOutLockedFish(const FishPtr& fish) { modes_.handleOutLockedFish(fish); }
  const FishPtr& getOutLockedFish() const { return modes_.getOutLockedFish(); }
  engine::Vec2 getLastOutLockedFishPos() const { return modes_.getLastOutLockedFishPos(); }
  void removeLockDots() { modes_.removeLockDots(); }
  bool isLocking() const { return modes_.isLocking(); }
  void setLockFiring(bool on) { modes_.setLockFiring(on); }
  bool isLockFiring() const { return modes_.isLockFiring(); }
  void displayPaoRaging(float seconds) { modes_.displayPaoRaging(seconds); }
  void completePaoRaging() { modes_.completePaoRaging(); }
  void removePaoRaging() { modes_.removePaoRaging(); }
  bool isRaging() const { return modes_.isRaging(); }
  void displayPaoTorpedo(int type) { modes_.displayPaoTorpedo(type); }
  void playShotTorpedo(bool second) { modes_.playShotTorpedo(second); }
  void removePaoTorpedo() { modes_.removePaoTorpedo(); }
  bool isTorpedo() const { return modes_.isTorpedo(); }
  int torpedoType() const { return modes_.torpedoType(); }
  static std::string getTorpedoAniName(int type) { return CannonModes::getTorpedoAniName(type); }
  static int getTorpedoShotId(int type) { return CannonModes::getTorpedoShotId(type); }
  void addRapidFire(float seconds) { modes_.addRapidFire(seconds); }
  void removeRapidFire() { modes_.removeRapidFire(); }
  bool isRapidFire() const { return modes_.isRapidFire(); }

  // Buffs.
  void addSkillBuff(int type, int seconds) { buffs_.addSkillBuff(type, seconds); }
  void removeProtectBuff() { buffs_.removeProtectBuff(); }
  void removeBloodSuckBuff() { buffs_.removeBloodSuckBuff(); }
  void removeSilentBuff() { buffs_.removeSilentBuff(); }
  void removeLithifyBuff() { buffs_.removeLithifyBuff(); }
  void removePoisonBuff() { buffs_.removePoisonBuff(); }
  void clearBuffState() { buffs_.clearBuffState(); }
  void removeBuffEffect() { buffs_.removeBuffEffect(); }
  bool isProtect() const { return buffs_.isProtect(); }
  bool isSilent() const { return buffs_.isSilent(); }
  bool isBloodSuck() const { return buffs_.isBloodSuck(); }
  bool isStone() const { return buffs_.isStone(); }
  void setSilentCaster(const FishPtr& fish) { buffs_.setSilentCaster(fish); }
  const FishPtr& getSilentFishObject() const { return buffs_.getSilentFishObject(); }
  void cleanSilentCaster(const FishPtr& fish) { buffs_.cleanSilentCaster(fish); }
  void playImmuneEffct(int points) { buffs_.playImmuneEffct(points); }
  void playCleanBuff() { buffs_.playCleanBuff(); }
  void playSkillFirstEffct(std::function<void()> callback) {
    buffs_.playSkillFirstEffct(std::move(callback));
  }

  // Hit points.
  void setUIPaoTaiForDragonNest(bool show) { health_.setUIPaoTaiForDragonNest(show); }
  void initUserBlood(float maximum, float current) { health_.initUserBlood(maximum, current); }
  void updateBloodValue(float change) { health_.updateBloodValue(change); }
  void updateBloodUIShow() { health_.updateBloodUIShow(); }
  void playbleed(int points) { health_.playbleed(points); }
  void playTreatBuff(int points) { health_.playTreatBuff(points); }
  void playReviveOrHealFull() { health_.playReviveOrHealFull(); }
  void judgeIsDead(bool dead) { health_.judgeIsDead(dead); }
  bool isDead() const { return health_.isDead(); }
  void revivePicture() { health_.revivePicture(); }
  float current() const { return health_.current(); }
  float maximum() const { return health_.maximum(); }

 protected:
  void onEnter() override;

 private:
  bool build(UserSeat seat, int level, int skinId, bool isOwn);
  void listenToTouches();
  void showMultiple();

  UserSeat seat_ = kNoSeat;
  bool isOwn_ = false, isDragonNest_ = false, firstEnter_ = true;
  CannonLook look_{*this};
  CannonFiring firing_{*this};
  CannonLevels levels_{*this};
  CannonButtons buttons_{*this};
  CannonModes modes_{*this};
  CannonBuffs buffs_{*this};
  CannonHealth health_{*this};
};
