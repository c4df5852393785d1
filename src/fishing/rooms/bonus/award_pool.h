// The pool that fills with every catch, and who draws from it.
#pragma once

#include "fishing/rooms/bonus/draw_tips.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "net/protocol/desk_bonus.h"
#include "net/protocol/desk_replies.h"
#include "ui/kit/sliding_panel.h"

// The highest level whose threshold the pool has reached, 0 to 5; −1: none yet.
int reachedPoolLevel(const mtDeskCRLotteryCfg& pool);

class AwardPool : public RoomPart {
 public:
  AwardPool(RoomFrame& frame, Seats& seats);

  static bool awardFishIsClicked();   // enough fish are caught: the player may draw
  void showAwardFishTips(bool keep);  // out and back again; `keep`: out, and it stays
  void showPopAwardPool();
  void showPopCardLayer();  // the player wants to draw

  void reset() override;
  void build(engine::Node& layout) override;
  void brush() override;
  void refresh() override { updateFeeNum(); }
  void playerLeft(int seat) override { tips_.remove(seat); }

 private:
  void popAwardFishTips(bool keep);
  void updateAwardFishTipsInfo();
  void rollUp();
  void showReady(bool on);
  void showProgress() const;
  void updateFeeNum() const;
  void dealDeskCRLotteryCfg(const mtDeskCRLotteryCfg& pool);
  void refused(int result);
  void dealDeskSIBonusInfo(const mtDeskSIBonusInfo& pool);
  void dealDeskSILottery(const mtDeskSILottery& drawn);

  Seats& seats_;
  DrawTips tips_{view(), seats_, "LOTTERY_PRE_SEAT", "LOTTERY_", 170};
  SlidingPanel button_;
  bool isOut_ = false;  // the panel that tells how the pool stands
  bool isGlowing_ = false;
  int shown_ = 0;  // of the pool
};
