// The hint that the own cannon can be raised: a button at the edge, and a panel with the next level and its
// price. It is there as long as levels are unlocked for diamonds.
#pragma once

#include <cstdint>

#include "fishing/rooms/cannon/edge_hint.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/skills/skill_bar.h"

class PaoTips {
 public:
  PaoTips(RoomFrame& frame, Seats& seats, SkillBar& skillBar)
      : frame_(frame), seats_(seats), skillBar_(skillBar) {}

  void loadPaoupTips();
  void brushUIPaoupTips();
  void forget();  // the layout has gone

  bool isOut() const { return hint_.isOut(); }
  void popPaoTips();      // perhaps the next level can be paid for now
  void backPaoTips();     // or no longer
  void onClickPaoIcon();  // out or back
  void levelReached();
  bool isSettling() const;  // a moment after that

 private:
  bool isUsable() const;
  void comeOut();
  void lookOut();
  void goBack();
  void updatePaoupTipsInfo();
  void guideNewPlayer();

  RoomFrame& frame_;
  Seats& seats_;
  SkillBar& skillBar_;
  EdgeHint hint_;
  bool isLoaded_ = false;
  bool isOffer_ = false;        // it has come out because the level could be paid for
  std::int64_t lastShown_ = 0;  // microseconds
};
