// The fishing room. The server decides every catch; the room shows it, sends what the player does, and leads
// him in and out. Each concern is a part of its own, which knows only those made before it; the others are
// asked through `Room`. Cannons, effects and windows call the operations that stand here.
//
// Other kinds of rooms derive from it: they name their RoomKind,
// make some parts in another form, and add their own.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/scene/windows.h"
#include "fishing/rooms/bonus/award_pool.h"
#include "fishing/rooms/bonus/bonus_games.h"
#include "fishing/rooms/bonus/bosses.h"
#include "fishing/rooms/cannon/cannon_skins.h"
#include "fishing/rooms/cannon/cannon_unlock.h"
#include "fishing/rooms/catches.h"
#include "fishing/rooms/desk_chat.h"
#include "fishing/rooms/guild_hint.h"
#include "fishing/rooms/net_waits.h"
#include "fishing/rooms/purse.h"
#include "fishing/rooms/relief_gold.h"
#include "fishing/rooms/room_exit.h"
#include "fishing/rooms/room_guides.h"
#include "fishing/rooms/room_loading.h"
#include "fishing/rooms/room_login.h"
#include "fishing/rooms/room_menu.h"
#include "fishing/rooms/room_notices.h"
#include "fishing/rooms/room_restore.h"
#include "fishing/rooms/room_tasks.h"
#include "fishing/rooms/sea_state.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/shots.h"
#include "fishing/rooms/side_panels.h"
#include "fishing/rooms/skills/locking.h"
#include "fishing/rooms/skills/running_skills.h"
#include "fishing/rooms/skills/sea_skills.h"
#include "fishing/rooms/skills/skill_bar.h"
#include "fishing/rooms/skills/skill_use.h"
#include "fishing/rooms/skills/torpedoes.h"
#include "fishing/rooms/touches.h"
#include "fishing/world/room.h"
#include "ui/base_view.h"

// The view of the fishing room and, as Room, the address for cannons, effects and windows. Most
// operations pass straight to one part. Those reached through a pointer need init() to have run,
// since the pointers are null until then; the parts held by value exist from construction on.
class FishAlternateNormal : public BaseView, public Room {
 public:
  FishAlternateNormal();
  bool init() override;

  // The view.
  BaseView& view() override { return *this; }
  RunningView& roomView() override { return *this; }
  int serverType() const override;
  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;
  void onHandle(const FishMsg& message) override;
  void updateUserInfo() override;
  void onNetStateChange(int state) override;
  void setTouchEnableLayer(bool on) override;

  // In and out.
  bool isReadyToLogin() const override { return loading_.isLoaded(); }
  bool hasEntered() const override { return frame_.isLoggedIn; }
  void showLoadingLayer() override { loading_.showLoadingLayer(); }
  void sendLoginRoom() override { login_.sendLoginRoom(); }
  // beSentAway() and onExit() both come here, so a part can hear it twice and has to bear that.
  void beLeft() override { frame_.tell(&RoomPart::beLeft); }
  // After a match or after being sent away there is nothing to come back to.
  bool ifNeedRestore() override { return !frame_.isMatchOver && !frame_.isSentAway; }
  void restoreBehindLoading() override { restore_.restoreBehindLoading(); }
  // Stops automatic fire and locking and takes the overlays down, but doesn't close the view
  // itself.
  void beSentAway() override;
  // Belongs to the Room interface; this room does nothing for it.
  void stopFrameCheck() override {}
  void showLeaveRoom() override { exit_->showLeaveRoom(); }
  void confirmLeaveRoom() override { exit_->confirmLeaveRoom(); }
  void sendLeaveRoom() override { exit_->sendLeaveRoom(); }
  void inRoomSwitchToHall() override { exit_->inRoomSwitchToHall(); }
  void onSwitchToRoom() override { exit_->onSwitchToRoom(); }
  std::string poolText() const override { return exit_->poolText(); }

  // Players.
  const SeatMap& seats() const override { return seats_.map(); }
  PaoTai* getPaoByUserSeat(UserSeat seat) const override { return seats_.getPaoByUserSeat(seat); }
  engine::Vec2 getPaoPosBySeatID(int seat) const override { return seats_.getPaoPosBySeatID(seat); }
  engine::Vec2 getGoldPosBySeatID(int seat) const override { return seats_.getGoldPosBySeatID(seat); }
  int getVipLevelByUserSeat(UserSeat seat) const override { return seats_.getVipLevelByUserSeat(seat); }
  bool getAlternateVipInfo(int vipLevel, stVipItem& row) const override {
    return seats_.getAlternateVipInfo(vipLevel, row);
  }
  void showUserPop(UserSeat seat, bool show) override { seats_.showUserPop(seat, show); }
  bool isUserPop(UserSeat seat) const override { return seats_.isUserPop(seat); }
  void ownRowOpens() override;
  void setPropNumInRm(int propId, unsigned count) override { seats_.setPropNumInRm(propId, count); }
  void showPopChat() override { chat_.showPopChat(); }
  void setPopChatOneTime() override { chat_.setPopChatOneTime(); }

  // Shots.
  bool isConnected() const override;
  // The torpedoes hear of the bullet first, before the shots deal with the same id.
  void sendFishing(std::uint8_t bulletId, const std::vector<FishPtr>& fishes) override {
    torpedoes_->hasHit(bulletId);
    shots_->sendFishing(bulletId, fishes);
  }
  void bulletFishing(std::uint8_t bulletId, const std::vector<FishPtr>& fishes) override {
    shots_->bulletFishing(bulletId, fishes);
  }
  void torpedoRunBezier(int seat, const std::shared_ptr<Bullet>& torpedo, const FishPtr& target) override {
    torpedoes_->torpedoRunBezier(seat, torpedo, target);
  }
  void shotsPassedOver() override { shots_->passedOver(); }
  void onStartShootForAuto() override { shots_->onStartShootForAuto(); }
  void onCancelledShoot() override { shots_->onCancelledShoot(); }
  void onCancelledShootForAuto() override { shots_->onCancelledShootForAuto(); }
  void offerGold() override { shots_->offerGold(); }
  void popBuyGold() override { shots_->popBuyGold(); }
  void popBuyDiamond() override { shots_->popBuyDiamond(); }

  void clearSilentFish(FishObject& fish, int seat) override;

  // What the player has won has reached its place on the screen.
  void noticeSelfGold(int gold) override { catches_->noticeSelfGold(gold); }
  void noticeSelfDiamond(int diamonds) override { catches_->noticeSelfDiamond(diamonds); }
  void scaleSelfGoldIcon(float delay, float scale) override { seats_.scaleSelfGoldIcon(delay, scale); }
  // Drops the amounts still on their way to the counters, then has the parts refreshed, provided
  // the player is logged in.
  void clearUserInfoArray() override;

  // Skills.
  engine::Vec2 getSkillPos(int skillId) const override { return skillBar_->getSkillPos(skillId); }
  // Goes to the skill bar as it is. A derived room may step in: the duel takes the target as its
  // aim and lets its own skill use call the skill bar.
  void sendUserSkill(int skillId, int cancel, int buy, std::uint8_t argument, int target) override {
    skillBar_->sendUserSkill(skillId, cancel, buy, argument, target);
  }
  bool isSelectionRoom() const override;
  bool isDragonNestRoom() const override;
  // Without tasks_ the answer is no, so callers needn't ask for the kind of room first.
  bool hasDeskTask() const override { return tasks_ && tasks_->hasDeskTask(); }
  bool hasFishBoss() const override { return bosses_->hasFishBoss(); }
  bool hasClownBoss() const override { return bosses_->hasClownBoss(); }
  void showFishBossRestLeave(float seconds) override { bosses_->showFishBossRestLeave(seconds); }
  void stopFishBossLeaveTimer() override { bosses_->stopFishBossLeaveTimer(); }
  void playFishBossLeaveTips() override { bosses_->playFishBossLeaveTips(); }
  void sendFishLock(std::uint32_t fish, int skillId) override { locking_->sendFishLock(fish, skillId); }
  void onCancleLocking() override { locking_->onCancleLocking(); }
  bool isTorpedoBarOpen() const override { return torpedoes_->isBarOpen(); }
  bool isActiveLockedSkill() const override { return locking_->isActiveLockedSkill(); }
  int getSkillIdForLockShot() const override { return locking_->getSkillIdForLockShot(); }

  // Cannon levels and skins.
  void startCheckPaoIsLevelUp() override {
    // In a room without cannon unlocking, this and the other calls that go to unlock_ do nothing.
    if (unlock_) unlock_->startCheckPaoIsLevelUp();
  }
  void stopCheckPaoIsLevelUp() override {
    if (unlock_) unlock_->stopCheckPaoIsLevelUp();
  }
  void popUnlockPao() override {
    if (unlock_) unlock_->popUnlockPao();
  }
  void popMelt() override {
    if (unlock_) unlock_->popMelt();
  }
  void onTouchPaoUpTips() override {
    if (unlock_) unlock_->onTouchPaoUpTips();
  }
  void showSwitchCannon() override { skins_.showSwitchCannon(); }
  void handlePreSIGunSwitch(const mtDeskCIGunSwitch& change) override { skins_.handlePreSIGunSwitch(change); }

  // Panels and offers.
  void chargeNotice() override { skins_.chargeNotice(); }
  void popPaoTips() override {
    if (unlock_) unlock_->popPaoTips();
  }
  void setTimeGiftTimer(int seconds) override { menu_.setTimeGiftTimer(seconds); }
  void showMonthCard() override { windows::open(windows::kPopMonthCard); }
  void sendDayGivenGold(int kind) override { relief_.sendDayGivenGold(kind); }
  void popOutGivenGoldTip() override { relief_.popOutGivenGoldTip(); }
  void showAwardFishTips(bool show) override {
    if (pool_) pool_->showAwardFishTips(show);
  }
  void showPopAwardPool() override {
    if (pool_) pool_->showPopAwardPool();
  }
  void showPopCardLayer() override {
    if (pool_) pool_->showPopCardLayer();
  }
  void setNewGuideEnable(int guide, int on) override { guides_.setNewGuideEnable(guide, on); }
  void checkShowNewGuide() override { guides_.checkShowNewGuide(); }
  void updateGuildBtnTipsPos(engine::Vec2 button) override { guildHint_.updateGuildBtnTipsPos(button); }
  void removeGuildBtnTips() override { guildHint_.removeGuildBtnTips(); }
  // Virtual so that a derived room can open something else.
  virtual void onTouchCompBtn() { menu_.showCompScene(); }
  void showPrix() { menu_.showPrix(); }

 protected:
  // For derived rooms, which describe themselves by their kind. The other members aren't
  // constructed yet while frame_ is given the room.
  explicit FishAlternateNormal(const RoomKind& kind) : frame_{*this, *this, kind} {}

  void onExit() override;

  // Parts that some rooms have in another form, in the order in which they are made; each can use those above
  // it. The room owns them.
  virtual std::unique_ptr<SkillBar> makeSkillBar();
  // The skill bar exists by now; locking, sea skills, torpedoes and skill use don't, so their
  // pointers are still null.
  virtual std::unique_ptr<Shots> makeShots();
  // Locking, sea skills and torpedoes are made between the shots and this, so an override may
  // dereference them too.
  virtual std::unique_ptr<SkillUse> makeSkillUse();
  virtual std::unique_ptr<Catches> makeCatches();
  // Called from makePanels(), and just for a kind that has tasks.
  virtual std::unique_ptr<DeskTask> makeDeskTask();
  // Called once the parts and panels are made and before BaseView::init(), so an override can use
  // what the kind has and register its buttons and pushes.
  virtual void addParts() {}  // that only this room has

  // Must stay ahead of the parts below, which are constructed with it.
  RoomFrame frame_;
  // Declared ahead of seats_, which is constructed with both.
  Purse gold_, diamonds_;  // on their way to the counters
  NetWaits waits_{frame_};
  Seats seats_{frame_, gold_, diamonds_};
  SidePanels sidePanels_{frame_};
  SeaState seaState_{frame_, seats_};
  RoomMenu menu_{frame_};
  // Declared in the order in which makeParts() fills them. Members are destroyed in reverse, so a
  // part goes before the ones it was given references to.
  std::unique_ptr<SkillBar> skillBar_;
  std::unique_ptr<Shots> shots_;
  std::unique_ptr<Locking> locking_;
  std::unique_ptr<SeaSkills> seaSkills_;
  std::unique_ptr<Torpedoes> torpedoes_;
  std::unique_ptr<SkillUse> skillUse_;
  std::unique_ptr<Catches> catches_;

 private:
  void makeParts();
  // Needs makeParts() to have run: the unlocking, the bosses and the bonus games are given parts
  // made there.
  void makePanels();
  // Refuses messages that aren't from the network or whose status isn't 1, then applies the state
  // of login and match.
  bool isHeard(const FishMsg& message) const;

  // Is given the skill use among others, and destroyed before it, as it stands further down.
  std::unique_ptr<RunningSkills> runningSkills_;
  std::unique_ptr<Touches> touches_;
  DeskChat chat_{frame_, seats_};
  CannonSkins skins_{frame_, seats_};
  DeskRelief relief_{frame_, seats_};
  RoomNotices notices_{frame_};
  GuildHint guildHint_{frame_};
  RoomGuides guides_{frame_};
  RoomLoading loading_{frame_};
  // Needs loading_, and login_ needs both, so these three lines keep their order.
  RoomRestore restore_{frame_, waits_, loading_};
  RoomLogin login_{frame_, waits_, seats_, seaState_, loading_, restore_};
  // Null where the kind of room has none.
  std::unique_ptr<CannonUnlock> unlock_;
  std::unique_ptr<RoomTasks> tasks_;
  std::unique_ptr<AwardPool> pool_;
  // This and the next two are made for each kind of room; the rule about null concerns the three
  // above.
  std::unique_ptr<Bosses> bosses_;
  std::unique_ptr<BonusGames> bonus_;
  // Is given the plain pointer from unlock_, so it stands after it and is destroyed first.
  std::unique_ptr<RoomExit> exit_;
};
