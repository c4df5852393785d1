// Overlays that tell the player that the server does not answer. One that stays for ten seconds leads him
// back to a hall.
#pragma once

#include <map>

#include "fishing/rooms/room_part.h"

class NetWaits : public RoomPart {
 public:
  using RoomPart::RoomPart;

  // The login or a restore has been sent: without an answer the player sees the overlay after two seconds.
  void showLoadWaitPtcl();
  void hideLoadNetTips();  // answered

  // Commands to the desk that the server answers, above all shots:
  // too many without an answer bring the overlay.
  void showWaitPtcl(int command);
  void hideNetTips(int command, int left);  // an answer has come, and so many are still without one
  bool isNetTips() const { return !shots_.expired(); }

  void hideAll();  // nothing is awaited any more
  void reset() override { hideAll(); }
  void clear() override { hideAll(); }

 private:
  using Overlay = std::weak_ptr<engine::Node>;

  void show(Overlay& overlay);

  Overlay load_, shots_;
  std::map<int, int> unanswered_;  // by command
};
