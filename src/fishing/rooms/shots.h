// Shots of the own cannon and those that the server tells of: every check before one, the bullet, the
// message, the hit. The own bullet flies at once. A push to the whole desk tells of those that the server
// accepts, a reply of those that it refuses; some it passes over, as when the sea changes.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "core/scene/scene_mgr.h"
#include "core/util.h"
#include "fishing/rooms/net_waits.h"
#include "fishing/rooms/purse.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/shot_gate.h"
#include "fishing/world/bullets/bullet.h"
#include "net/protocol/desk_commands.h"
#include "net/protocol/desk_replies.h"

class Shots : public RoomPart {
 public:
  using Fishes = std::vector<FishPtr>;

  Shots(RoomFrame& frame, Seats& seats, NetWaits& waits, Purse& gold);

  // Where the player aims: the last point that he has touched, (0, 0) before.
  engine::Vec2 aim() const { return aim_; }
  void setAim(engine::Vec2 point) { aim_ = point; }
  int getAngle(engine::Vec2 point) const;  // of the own cannon towards it; 0 without one

  // Fires at the aim again and again, as fast as the cannon can.
  // Its automatic fire goes on when the finger leaves.
  void startTouchFire();
  void keepFiring();  // the same, from the next frame on
  void onStartShootForAuto();
  void onCancelledShoot();
  void onCancelledShootForAuto();  // automatic fire too
  void autoShot();                 // one attempt

  // Turns the own cannon without a bullet, at once or in a moment.
  void onShotNullBullet(engine::Vec2 point, bool delayed);

  // For whoever fires the own cannon by himself: the checks, and what becomes of the bullet.
  int goldFor(const PaoTai& cannon) const;            // to shoot with; for a free shot more than any costs
  bool isProcGoldNumLimit(PaoTai& cannon);            // true: no shot
  virtual bool isCompBulletLimit() { return false; }  // the same, in rooms that count bullets
  bool isCanShotForTimeInterval(int milliseconds) { return clock_.take(milliseconds, Util::getTime()); }
  static bool isCanShotByFishState();
  void launch(const std::shared_ptr<Bullet>& bullet, engine::Vec2 aim, int angle, int skillId);
  void sendAddBullet(engine::Vec2 aim, int angle, int skillId, std::uint8_t bulletId);
  void passedOver();  // those that are still without an answer

  // An own bullet has hit these fish. They are kept until the server has answered: they may have left the
  // screen by then.
  void sendFishing(std::uint8_t bulletId, const Fishes& fishes);
  void bulletFishing(std::uint8_t bulletId, const Fishes& fishes);
  const Fishes& hitFish(std::uint8_t bulletId) const;
  void forgetHitFish(std::uint8_t bulletId) { hitFish_.erase(bulletId); }

  void offerGold();  // the player has pressed no button of the shop
  void popBuyGold() { popBuy(ShopPop::kGold); }
  void popBuyDiamond();  // what he wants costs more than he has

  void reset() override;
  void clear() override;

 protected:
  int unansweredShots() const;  // own ones, each of which takes a bullet
  int unanswered() const { return static_cast<int>(unanswered_.size()); }  // also those that cost nothing
  virtual int costOf(const PaoTai& cannon) const;                          // the next own shot
  virtual void freeShotRefused() {}                                        // for want of gold
  virtual void onProcCompBulletLimit() { onCancelledShootForAuto(); }
  virtual void handleAddBulletResult(const mtDeskCIBulletAdd& shot);  // takes what it costs

 private:
  void popBuy(ShopPop::ShopType type);
  int unansweredGold() const;  // what own shots take that the server has not answered yet
  bool isProcBulletMaxLimit();
  void turnCannon(engine::Vec2 point);
  void answered(std::uint8_t bulletId);
  void dealDeskCRBulletAdd(const mtDeskCRBulletAdd& refused);
  void dealDeskSIBulletAdd(const mtDeskCIBulletAdd& shot);
  void takeGold(int seat, int gold);
  void handleCreateBullet(const mtDeskCIBulletAdd& shot);
  void dropBomb(const mtDeskCIBulletAdd& bomb);
  void showAllGold();

  Seats& seats_;
  NetWaits& waits_;
  Purse& gold_;
  engine::Vec2 aim_;
  ShotClock clock_;
  std::map<std::uint8_t, Fishes> hitFish_;  // by own bullet
  std::array<int, 256> prices_{};           // the same; the cannon may have another level by now
  std::vector<std::uint8_t> unanswered_;    // own bullets
  int refusedInARow_ = 0;
};
