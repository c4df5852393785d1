// Bosses that come and leave, the jackpot, and what the clown boss pays.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

#include "core/countdown.h"
#include "fishing/rooms/purse.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/side_panels.h"
#include "fishing/rooms/skills/skill_bar.h"
#include "net/protocol/desk_bonus.h"

// Without the segments of its track that lie behind it.
mtPtclClownBoss interceptTrack(mtPtclClownBoss boss);

class Bosses : public RoomPart {
 public:
  Bosses(RoomFrame& frame, Seats& seats, SidePanels& sidePanels, SkillBar& skillBar, Purse& gold);

  bool hasFishBoss() const { return sidePanels_.isUp(SidePanel::fishBoss); }
  bool hasClownBoss() const { return sidePanels_.isUp(SidePanel::clownBoss) || clownComes_.left.running(); }

  // The boss that comes with a tide, and leaves in so many seconds.
  void showFishBossRestLeave(float seconds);
  void stopFishBossLeaveTimer();
  static void playFishBossLeaveTips();

  void reset() override;
  void load() override;
  void brush() override;
  void clear() override;
  void playerLeft(int seat) override;

 private:
  struct Timed {
    const char* timer;
    Countdown left{};
  };
  void countDown(Timed& time, double seconds, const std::string& panel, std::function<void()> over = {});
  void stop(Timed& time);
  void describe(SidePanel panel, const char* text) const;
  void showPrompt(SidePanel panel) const;
  void updateCaijinFishNum() const;

  void dealDeskSIBossComing(const mtDeskSIBossComing& boss);
  void showClownBossComingRestLeave(int seconds);
  void stopClownBossComingTimer();
  void dealDeskSIClownBossCur(const mtDeskSIClownBossCur& boss, bool isNew);
  void showClownBossRestLeave(int seconds);
  void stopClownBossLeaveTimer();
  void dealDeskSIClownBossRewards(const mtDeskSIClownBossRewards& won);
  void dealDeskSIClownBossTreasures(const mtDeskSIClownBossTreasures& won);
  void showTreasures(const mtDeskSIClownBossTreasures& won, int set);
  void dealDeskSIClownBossEnd();
  void showClownBossRwDesc();

  Seats& seats_;
  SidePanels& sidePanels_;
  SkillBar& skillBar_;
  Purse& gold_;
  int jackpot_ = 0;
  Timed fishBossLeaves_{"updateFishBossLeaveTimer"}, clownLeaves_{"updateClownBossLeaveTimer"},
      clownComes_{"updateClownBossComingTimer"};
  std::array<int, kSeats> sets_{};  // that the clown has paid to each seat
  std::weak_ptr<engine::Node> rewardDesc_;
};
