/*
 * Assembles one seat's cannon from its parts and carries it through entering the room, changing
 * level or skin, and moving in and out of the dragon nest. create makes the object first and then
 * lets build fill it, dropping it if that fails. The first entry into the scene sends the stored
 * level and sets up the display for the nest or the normal sea. Both nest changes pass through
 * setPaoInfo, which keeps isDragonNest_ and the parts in step.
 */
#include "fishing/world/cannon/pao_tai.h"

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "engine/touch.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/fish_mgr.h"

using engine::Vec2;

std::shared_ptr<PaoTai> PaoTai::create(UserSeat seat, int level, int skinId, bool isOwn) {
  auto cannon = std::make_shared<PaoTai>();
  return cannon->build(seat, level, skinId, isOwn) ? cannon : nullptr;
}

// The aim marker lies in the effect layer and not under the cannon, so it would not go away with
// the cannon's own children.
PaoTai::~PaoTai() {
  modes.setLockedFish(nullptr);
  modes.removeLockDots();
}

// The look comes first because it alone can fail, before touches are listened to or rows added.
// Parts are placed last, once the optional rows and health exist.
bool PaoTai::build(UserSeat seat, int level, int skinId, bool isOwn) {
  seat_ = seat;
  isOwn_ = isOwn;
  isDragonNest_ = FishMgr::isDragonNestState();
  if (!look.build(level, skinId)) return false;
  listenToTouches();
  buttons.addTouchArea();
  const Room* const room = FishMgr::getInstance().room();
  const bool isDragonNestRoom = room && room->isDragonNestRoom();
  if (isOwn) {
    levels.readLimits();
    buttons.addRows(isDragonNestRoom);
  }
  if (isDragonNestRoom) health.build();
  placeParts();
  return true;
}

// Wherever the screen is touched the player does something else; only on the cannon does the touch end here.
void PaoTai::listenToTouches() {
  engine::TouchListener listener;
  listener.began = [this](const engine::Touch& touch) {
    // Runs for each touch that begins, before the test whether it hit the cannon.
    buttons.touched();
    // The box is in the parent's coordinates, so the touch has to be converted into them; without
    // a parent there is no hit.
    return parent() && box().contains(parent()->toLocal(touch.position));
  };
  engine::listen(*this, std::move(listener));
}

void PaoTai::onEnter() {
  Sprite::onEnter();
  // A node can enter the scene again; the exchange lets the set-up below run once, so the level is
  // not sent a second time.
  if (!std::exchange(firstEnter_, false)) return;
  Room* const room = FishMgr::getInstance().room();
  const bool isNewPlayer =
      session().g_iNeedShowNewGuide == 1 && SceneMgr::getInstance().getlastSceneType() == kMainHall;
  if (room && isNewPlayer) {
    room->setNewGuideEnable(0, 1);
    room->checkShowNewGuide();
  }
  if (const int level = UserData::getInstance().roomGunLevel; level > 0)
    sendGunSwitch(look.getCannnonEquipId(), level);
  setPaoInfo(isDragonNest_);
  // Must follow setPaoInfo, which shows the multiple again whenever the cannon is not in the nest.
  if (!FishMgr::getInstance().roomRules().showsMultiple) look.setMulitVisibleForNormal(false);
}

int PaoTai::serverSeat() const {
  const Room* const room = FishMgr::getInstance().room();
  return room ? room->seats().onServer(seat_) : 0;
}

int PaoTai::getShotScale() const {
  return cannon_rules::shotInterval(look.levelRow().SHOT_SPEED_SCALE, look.skinRow().speed_change,
                                    look.getCannnonEquipId(), {modes.isRapidFire(), buffs.isBloodSuck()});
}

// Level and look.

void PaoTai::sendGunSwitch(int skinId, int level) {
  // Cannons of other players send nothing, so callers such as onEnter need not check. If the look
  // had to replace an unknown skin, its replacement is sent in place of the argument. The room
  // handles the same record at once, without waiting for the answer.
  if (!isOwn_) return;
  if (look.replaceUnknownSkin()) skinId = look.getCannnonEquipId();
  const mtDeskCIGunSwitch change{mtDeskCIGunSwitch::kId, static_cast<std::uint8_t>(serverSeat()),
                                 static_cast<std::uint8_t>(level), static_cast<std::uint8_t>(skinId)};
  desk::send(change);
  if (Room* const room = FishMgr::getInstance().room()) room->handlePreSIGunSwitch(change);
  firing.removeShotEffect();
}

Vec2 PaoTai::tipPlace() const {
  return position() + Vec2{0, size().height / 2 + 28};
}

void PaoTai::placeParts() {
  look.placeParts();
  levels.placeParts();
  buttons.placeParts();
  modes.placeParts();
  health.placeParts();
}

// Dragon nest or not.

void PaoTai::setPaoInfo(bool isDragonNest) {
  if (isDragonNest) levels.onPaoLevelUpBack();  // there is no way out of the preview in there
  isDragonNest_ = isDragonNest;
  health.setUIPaoTaiForDragonNest(isDragonNest);
  buttons.setBtnVisibleForChangeLevel(!isDragonNest);
  look.setMulitVisibleForNormal(!isDragonNest);
  look.updatePaoDisplay();
}

void PaoTai::changePaoNormalToDragonNest(bool popRow) {
  setPaoInfo(true);
  firing.removeShotEffect();
  // Any open row is closed before a new one may be opened, so that the row is built for the state
  // just set.
  buttons.popAbovePaoTips(false);
  if (popRow) buttons.popAbovePaoTips(true);
  health.updateBloodUIShow();
}

void PaoTai::changePaoDragonNestToNormal(bool popRow) {
  setPaoInfo(false);
  firing.removeShotEffect();
  health.revivePicture();
  buttons.popAbovePaoTips(false);
  if (popRow) buttons.popAbovePaoTips(true);
}

void PaoTai::clear() {
  buffs.clearBuffState();
  buffs.removeBuffEffect();
  modes.removeRapidFire();
}
