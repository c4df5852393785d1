// Skills that fire at one fish until their time is over: aiming, and rage, which costs double. The player
// picks the fish; the cannon follows it.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "fishing/rooms/net_waits.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/shots.h"
#include "fishing/rooms/skills/skill_bar.h"
#include "net/protocol/desk_pushes.h"
#include "net/protocol/desk_replies.h"

class Locking : public RoomPart {
 public:
  Locking(RoomFrame& frame, NetWaits& waits, Seats& seats, SkillBar& skillBar, Shots& shots);

  // The player asks for a skill: at once when the fish that he locked last is still there,
  // else when he has picked one.
  void calculateLockSkillState(int skillId, int cancel, int buy);
  bool isWaitingForFish() const { return wait_.skillId != 0; }
  void askForFish() const;             // until then no shot is fired: he is told why
  void pickFish(const FishPtr& fish);  // for a skill that the server has not granted yet
  void cancelLockWait(int skillId);    // a skill that works already goes on

  // A player of the desk uses one. `isNew`: not one that ran before the player came.
  void useLockingSkill(int seat, int id, float time, float coolDown, bool isNew);
  void useRageSkill(int seat, int id, float time, float coolDown, bool isNew);
  void useRage3Skill(int seat, float time, float coolDown, bool isNew);                   // in a duel
  void handleDeskUserSkillLock(int seat, std::uint32_t fishId, int id, unsigned frames);  // at work already

  // Which fish. Torpedoes lock theirs by the same command.
  void sendFishObjForTouchPos(engine::Vec2 point, int skillId);
  void sendFishLock(std::uint32_t fishId, int skillId);
  void clearLockedFish(const FishPtr& fish);  // it has been caught
  void forgetLastFish() { lastFish_.reset(); }

  bool isActiveLockedSkill() const;
  int getSkillIdForLockShot() const;
  void onCancleLocking();  // no more shots at the fish

  void reset() override;
  void clear() override;

 private:
  struct Wait {
    int skillId = 0;  // 0: none
    int cancel = 0, buy = 0;
  };

  void sendWaitingSkill();
  void dealDeskCRFishLock(const mtDeskCRFishLock& refused);
  void dealDeskSIFishLock(const mtDeskSIFishLock& lock);
  bool isLockSkillBeUsedForGold(int id);
  void activeSkillForLock(int id);
  void useSkillForLock(int id, bool isNew);
  void handleDeskFishLocking(const FishPtr& fish, const mtDeskSIFishLock& lock);
  void startShooting();
  void onLockingShot();
  static std::optional<engine::Vec2> targetOf(PaoTai& cannon);

  NetWaits& waits_;
  Seats& seats_;
  SkillBar& skillBar_;
  Shots& shots_;
  Wait wait_;
  int sent_ = 0;                        // the skill that was asked for last, until it is granted
  std::weak_ptr<FishObject> lastFish_;  // that the player has picked
  std::uint32_t lastLockFishId_ = 0;    // as the server confirmed it
  std::vector<std::uint32_t> asked_;    // fish of own locks without an answer: the last one counts
};
