// The cannon of one seat. The room decides when a shot is allowed; the cannon turns its barrel, makes the
// bullet and shows all that happens to it. What it can do stands in its parts, which everybody calls directly:
// `cannon->modes.isTorpedo()`.
#pragma once

#include <memory>

#include "engine/sprite.h"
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
  int getShotScale() const;                   // milliseconds between two shots
  void sendGunSwitch(int skinId, int level);  // tells the server, and the room at once as if it had agreed

  // Dragon nest or not.
  bool isDragonNest() const { return isDragonNest_; }
  void setPaoInfo(bool isDragonNest);
  void changePaoNormalToDragonNest(bool popRow);
  void changePaoDragonNestToNormal(bool popRow);

  void clear();                   // buffs and rapid fire end
  void placeParts();              // the base has another size
  engine::Vec2 tipPlace() const;  // over the cannon, on the screen

  CannonLook look{*this};
  CannonFiring firing{*this};
  CannonLevels levels{*this};
  CannonButtons buttons{*this};
  CannonModes modes{*this};
  CannonBuffs buffs{*this};
  CannonHealth health{*this};

 protected:
  void onEnter() override;

 private:
  bool build(UserSeat seat, int level, int skinId, bool isOwn);
  void listenToTouches();

  UserSeat seat_ = kNoSeat;
  bool isOwn_ = false, isDragonNest_ = false, firstEnter_ = true;
};
