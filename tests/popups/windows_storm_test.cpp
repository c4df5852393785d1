// The storm of the halls, over the windows: whatever is pressed, said or lost, none of them keeps the player.
#include "core/scene/windows.h"
#include "tests/hall/storm.h"

class WindowStorm : public Storm {
 protected:
  // Opens a window directly, without the button that leads to it, so windows also come up in
  // combinations that taps alone may not reach.
  void openAnything() {
    static constexpr windows::Name<> kWindows[] = {
        windows::kPopBag,        windows::kPopMelt,        windows::kPopExchange,    windows::kVipPop,
        windows::kPopTimeGift,   windows::kPopMonthCard,   windows::kPopLotteryDisk, windows::kPopMonthSign,
        windows::kPopNew7Joy,    windows::kPopTimedReward, windows::kPopDayLiveness, windows::kSetPop,
        windows::kMailShow,      windows::kPopGuildJoin,   windows::kPopGuildNHall,  windows::kPopTzsInfo,
        windows::kPopSelectRoom, windows::kPopSeaMap,      windows::kPopHallRank,    windows::kPopRankFamous,
        windows::kPopDragonBox,  windows::kPopDragonRank,  windows::kPopDragonHelp,  windows::kInviteMain,
        windows::kPopPrix};
    // Outside the main hall nothing is opened and the round goes on without a window.
    if (SceneMgr::getInstance().getCurSceneType() == kMainHall)
      windows::open(kWindows[below(static_cast<int>(std::size(kWindows)))]);
  }
};

TEST_F(WindowStorm, LeavesAGameThatCanBePlayed) {
  game.world.gunLevel = 36;
  // One round in 20 tries a window first: about 100 tries in 2000 rounds.
  for (int rounds = setting("STORM_ROUNDS", 2000); rounds > 0; --rounds) {
    if (below(20) == 0) openAnything();
    round();
  }
  // After the last round the way from login to hall must still be open, whatever the storm left
  // behind.
  launch();
  play("tap quick_login\nexpect Image_quick_start");
}
