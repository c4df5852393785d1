// Skills that the player aims himself: the bomb that he drops, the torpedoes that follow one fish. Their
// buttons stand in a bar that opens and closes.
#pragma once

#include <memory>

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/shots.h"
#include "fishing/rooms/skills/locking.h"
#include "fishing/rooms/skills/skill_bar.h"

class Torpedoes : public RoomPart {
 public:
  Torpedoes(RoomFrame& frame, Seats& seats, SkillBar& skillBar, Shots& shots, Locking& locking);

  // The bar. While something is armed, a finger on its button cancels that; a mark says so.
  void setTorpedoBulletBtnVisible(bool visible);
  void popTorpedoBulletBtn();
  bool isBarOpen() const { return isBarShown_; }
  void setTorpedoBulletBtnCancelTip(bool show);

  // The bomb is asked for when it drops.
  bool isNbombArmed() const { return isNbombArmed_; }
  void useNbombSkill(int buy);
  void touchToUserBomb(engine::Vec2 point);
  void cancelSkillForBeActived(int skillId);  // when it is an armed bomb
  void cancelNbomb();                         // refused

  // A torpedo is granted first, then the player picks its fish.
  void askForTorpedo(int id, int buy);
  bool isTorpedoArmed() const { return isTorpedoArmed_; }
  bool isTorpedoInUse() const;  // asked for, armed or flying: the launcher can't hold another one
  bool holdsNext() const { return held_ != 0; }  // asked for or armed since the last one was fired
  void useTorpedoSkill(int seat, int id);
  void restoreTorpedo(int seat, int id);  // what the server says of the seat's cannon; 0: none
  FishPtr selectBonusFish() const;        // at the player's aim; null: there is none
  void touchShotTorpedo(const FishPtr& fish);
  void torpedoRunBezier(int seat, const std::shared_ptr<Bullet>& torpedo, const FishPtr& fish);
  void refuseTorpedo();
  void giveBack(int id);                 // the server is asked to take it
  void cancelTorpedo(int seat, int id);  // given back
  void unlEquipTorpedo(int id);          // it has caught nothing and comes back

  void nbombBeTouchedInRelese(int id);  // on its way: the skill rests

  // The fish layer has told the server what it has hit: while the sea changes, long after it has arrived.
  void hasHit(std::uint8_t bulletId) {
    if (bulletId == sent_) sent_ = 0;
  }

  void disarm();  // nothing goes along into a dragon fight
  void reset() override;
  void clear() override;
  void loggedIn(const mtPtclLoginRoom_resp& login) override;
  void beLeft() override;

 private:
  void settle();
  void nbombBeTouchedInActive(int id);
  void nbombBeTouchedInCancel(int id);
  void dealDeskCRFishSkill(const mtDeskCRFishSkill& refused);
  void dealDeskCRFishLock(const mtDeskCRFishLock& refused);
  void dealDeskCRBulletAdd(const mtDeskCRBulletAdd& refused);
  void dealDeskSIFishLock(const mtDeskSIFishLock& lock);
  void stay();
  void onShotTorpedo(int seat, const FishPtr& fish);
  void dive(Bullet& torpedo, engine::Vec2 target);
  void arrive(Bullet& torpedo);

  Seats& seats_;
  SkillBar& skillBar_;
  Shots& shots_;
  Locking& locking_;
  bool isBarShown_ = false, isNbombArmed_ = false, isTorpedoAsked_ = false, isTorpedoArmed_ = false;
  int nbombBuy_ = 0;
  std::uint8_t sent_ = 0;  // the torpedo that has been fired and has not hit yet; 0: none
  int held_ = 0;           // that the server may have armed; it is lost with the seat unless it is asked back
  bool isAfterGap_ = false;  // the next record of the own seat tells what was armed before
};
