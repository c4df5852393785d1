// Gold for a player who has none left, some times a day: the panel above his cannon counts down to it, and a
// tap collects it.
#pragma once

#include <optional>

#include "core/countdown.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "net/protocol/desk_replies.h"

class DeskRelief : public RoomPart {
 public:
  DeskRelief(RoomFrame& frame, Seats& seats);

  void sendDayGivenGold(int kind);  // 0 asks how it stands, 1 collects
  void popOutGivenGoldTip();
  bool isOnItsWay() const { return asked_ || wait_.running(); }

  void reset() override;
  void clear() override { reset(); }
  void restored(const mtDeskCRRestore&) override { askForWhoHasNone(); }

 private:
  void askForWhoHasNone();
  void onClickGivenGoldTip();
  void dealDeskCRGiveGold(const mtDeskCRGiveGold& reply);
  void grant(const mtDeskCRGiveGold& reply);
  void popInGivenGoldTip(int kind, int result);
  void enter(engine::Node& panel);
  void showWait();
  void showReady();
  void showNoneLeft();
  void updateGivenGold();
  void glow(bool on) const;
  void showTexts(bool wait, bool prompt, bool complete) const;
  engine::Node* panel() const;

  Seats& seats_;
  Countdown wait_;
  std::optional<int> asked_;  // the kind of the request that is out
  bool isReady_ = false;      // a tap collects
  bool isOut_ = true;         // of sight
};
