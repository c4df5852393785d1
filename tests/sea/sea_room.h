// The room in which the sea is seen until the real ones come. It plays the server too: it runs the timeline
// and its tides, lets three others shoot, and decides by chance what a bullet has caught.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/random.h"
#include "engine/text.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "tests/fishing/world/stand_in_room.h"
#include "tests/sea/catches.h"
#include "tests/sea/rivals.h"
#include "tests/sea/sea_buttons.h"
#include "ui/kit/loading_chain.h"

class SeaRoom final : public StandInRoom {
 public:
  explicit SeaRoom(int ownSeat);

  int own() const { return seats().own(); }
  PaoTai& cannon(int seat) const { return *getPaoByUserSeat(seats().onScreen(seat)); }
  static FishLayer& fish() { return *FishMgr::getInstance().fishLayer(); }
  static EffectLayer& effects() { return *FishMgr::getInstance().effectLayer(); }
  Random& chance() { return chance_; }
  Catches& catches() { return catches_; }
  Rivals& rivals() { return rivals_; }

  // Gold. The counter of the local player shows what he has won when its coins have landed.
  int gold(int seat) const;
  void earn(int seat, int amount);  // below 0: pays
  void waitForCoins(int amount) { flying_.push_back(amount); }

  // What the server sends.
  void beginTimeline(int frame);  // as it is then
  void sendTide(int tide);
  void sendTimeline();  // the sea empties, then a new one begins
  // A fish on its way through the middle of the screen.
  FishPtr bring(int fishId, int framesUnderWay = 230);
  void bringNext();   // of all there are, one after the other
  FishPtr anyFish();  // on the screen; one is brought when there is none

  void fireTorpedo(int skillId);
  void say(const std::string& text);  // beside the own cannon

  // Of the room.
  void showLoadingLayer() override;
  void restoreBehindLoading() override;
  engine::Vec2 getGoldPosBySeatID(int seat) const override;
  engine::Vec2 getSkillPos(int skillId) const override;
  void sendFishing(std::uint8_t bulletId, const std::vector<FishPtr>& fish) override;
  void handlePreSIGunSwitch(const mtDeskCIGunSwitch& change) override;
  void clearSilentFish(FishObject& fish, int seat) override;
  bool isActiveLockedSkill() const override { return cannon(own()).modes.isLocking(); }
  void onStartShootForAuto() override;
  void onCancelledShoot() override;
  void onCancelledShootForAuto() override;
  void onCancleLocking() override;
  void noticeSelfGold(int gold) override;
  void clearUserInfoArray() override;
  void scaleSelfGoldIcon(float delay, float scale) override;
  void popUnlockPao() override;
  void popMelt() override { popUnlockPao(); }
  void popBuyGold() override;
  void showSwitchCannon() override;
  void showUserPop(UserSeat seat, bool show) override;
  void showPopChat() override { say("Here one could talk"); }

 private:
  struct Counter {
    std::shared_ptr<engine::Node> coin;
    std::shared_ptr<engine::Text> text;
  };

  void enter();
  void addCounter(int seat);
  void showGold(int seat);
  void listenToTouches();
  void touched(engine::Vec2 place);
  int nextTimeline();
  void keepSeaFull();
  void shoot();  // one attempt
  void dive(const FishPtr& target, int skillId);

  Random chance_{7};
  LoadingChain loading_;
  std::array<int, kSeats> gold_{};  // of the others; the player's is what he owns
  std::array<Counter, kSeats> counters_;
  std::vector<int> flying_;  // won, and on its way to the counter
  engine::Vec2 aim_;
  bool isAutomatic_ = false;
  std::int64_t lastShot_ = 0;  // microseconds
  int lastUid_ = 0x7000, timeline_ = 0, nextTide_ = 1, lastBrought_ = 0;
  Catches catches_{*this};
  Rivals rivals_{*this};
  SeaButtons buttons_{*this};
};
