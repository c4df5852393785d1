// What the sea asks of the room around it, and tells it. Questions must be answered; what is announced may be
// ignored, so that a stand-in is short. All seats are those of the server unless they are a UserSeat.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/scene/fishing_room.h"
#include "core/tables/goods_rows.h"
#include "fishing/world/seat_map.h"
#include "net/protocol/desk_commands.h"
#include "ui/base_view.h"

class Bullet;
class FishObject;
class PaoTai;

class Room : public FishingRoom {
 public:
  // The view of the room. Cannons, fish layer and effects are its children.
  virtual BaseView& view() = 0;

  // Questions.
  virtual const SeatMap& seats() const = 0;
  virtual PaoTai* getPaoByUserSeat(UserSeat seat) const = 0;    // null: nobody sits there
  virtual engine::Vec2 getPaoPosBySeatID(int seat) const = 0;   // of an empty seat: its place
  virtual engine::Vec2 getGoldPosBySeatID(int seat) const = 0;  // where coins fly to
  virtual engine::Vec2 getSkillPos(int skillId) const = 0;      // the button of the local player
  virtual bool isConnected() const = 0;                         // to the game server
  virtual int getVipLevelByUserSeat(UserSeat) const { return 0; }
  virtual bool getAlternateVipInfo(int /*vipLevel*/, stVipItem&) const { return false; }
  virtual bool isDragonNestRoom() const { return false; }
  virtual bool isSelectionRoom() const { return false; }  // entered by desk or guild
  virtual bool isCompRoom() const { return false; }
  virtual bool isSeaNorRoom() const { return false; }
  virtual bool hasDeskTask() const { return false; }   // shown or running
  virtual bool hasFishBoss() const { return false; }   // in the sea
  virtual bool hasClownBoss() const { return false; }  // or announced
  virtual bool isActiveLockedSkill() const { return false; }
  virtual int getSkillIdForLockShot() const { return 0; }
  virtual bool isUserPop(UserSeat) const { return false; }  // the panel of that player is open
  virtual bool isTorpedoBarOpen() const { return false; }
  virtual bool waitsForCannonTarget() const { return false; }  // the next tap on a cannon aims a skill at it

  // Shots.
  virtual void sendFishing(std::uint8_t /*bulletId*/, const std::vector<std::shared_ptr<FishObject>>&) {}
  virtual void bulletFishing(std::uint8_t /*bulletId*/, const std::vector<std::shared_ptr<FishObject>>&) {}
  virtual void sendFishLock(std::uint32_t /*fish*/, int /*skillId*/) {}
  virtual void sendUserSkill(int /*skillId*/, int /*cancel*/, int /*buy*/, std::uint8_t /*argument*/,
                             int /*target*/) {}
  virtual void handlePreSIGunSwitch(const mtDeskCIGunSwitch&) {}  // as if the server had confirmed it
  virtual void shotsPassedOver() {}  // the sea changes: those that have no answer yet get none
  virtual void onStartShootForAuto() {}
  virtual void onCancelledShoot() {}
  // A torpedo has left the barrel: it flies a curve to its fish.
  virtual void torpedoRunBezier(int /*seat*/, const std::shared_ptr<Bullet>&,
                                const std::shared_ptr<FishObject>&) {}
  virtual void setTouchEnableLayer(bool /*on*/) {}

  // The way out.
  virtual void showLeaveRoom() {}       // asks first
  virtual void confirmLeaveRoom() {}    // leaves at once
  virtual void sendLeaveRoom() {}       // only tells the server
  virtual void inRoomSwitchToHall() {}  // only changes the scene
  virtual void onSwitchToRoom() {}      // the cannon has become too strong for the beginners' room
  // Advises him to draw first what is lost with the room; empty when there is nothing. For the end of a question.
  virtual std::string poolText() const { return ""; }

  // The stock of bullets of a contest, at its beginning (0: not known) and now. Giving up ends it at once.
  virtual int getTotalCompBulletNum() const { return 0; }
  virtual int getCurrCompBulletNum() const { return 0; }
  virtual void onGiveUpPrixChallenge() {}

  // What the player has won has reached its place on the screen.
  virtual void noticeSelfGold(int /*gold*/) {}
  virtual void noticeSelfDiamond(int /*diamonds*/) {}
  virtual void noticeSelfCompScore(int /*score*/) {}
  virtual void scaleSelfGoldIcon(float /*delay*/, float /*scale*/) {}

  // Fish.
  virtual void clearSilentFish(FishObject&, int /*seat*/) {}  // −1: of every cannon
  virtual void showFishBossRestLeave(float /*seconds*/) {}    // a boss that leaves has come
  virtual void stopFishBossLeaveTimer() {}
  virtual void playFishBossLeaveTips() {}
  virtual void playDragonEndAction(float /*seconds*/) {}  // the fight in the dragon nest is over

  // Cannon levels.
  virtual void stopCheckPaoIsLevelUp() {}
  virtual void startCheckPaoIsLevelUp() {}
  virtual void popUnlockPao() {}
  virtual void onTouchPaoUpTips() {}  // as if the player had pressed the offer of the next level
  virtual void popMelt() {}
  virtual void setDragonNestSpecialSkillBeFrozen(bool /*frozen*/) {}

  // Panels and offers.
  virtual void showUserPop(UserSeat, bool /*show*/) {}
  virtual void ownRowOpens() {}  // of buttons, above the local player's cannon
  virtual void showSwitchCannon() {}
  virtual void showPopChat() {}
  virtual void setPopChatOneTime() {}  // the player has said something
  virtual void showMonthCard() {}
  virtual void offerGold() {}  // a shot can't be paid: the shop opens by itself, where there is one
  virtual void popBuyGold() {}
  virtual void popBuyDiamond() {}
  virtual void sendDayGivenGold(int /*kind*/) {}
  virtual void popOutGivenGoldTip() {}
  virtual void showAwardFishTips(bool /*show*/) {}
  virtual void showPopAwardPool() {}
  virtual void showPopCardLayer() {}  // the player draws from the pool
  virtual void setNewGuideEnable(int /*guide*/, int /*on*/) {}
  virtual void checkShowNewGuide() {}

  // The player leaves; fish and effects are gone already. The room lets go of what it still holds of them.
  virtual void worldCleared() {}
};
