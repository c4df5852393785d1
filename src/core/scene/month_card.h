// The player's month card: what its purchase changes, and the gift that it brings each day. The hall, the
// card's window and the end of a purchase all ask for the gift here,
// so that it is asked for, booked and shown once.
#pragma once

#include "core/scene/pending_request.h"
#include "net/protocol/charge.h"

class Requests;
class Screen;

class MonthCard : public PendingRequest {
 public:
  MonthCard(Screen& screen, Requests& requests);

  void bought();
  // Nothing when it has been taken today or is on its way. `offersVip`: the VIP pages may follow it.
  void getGift(bool offersVip);
  void dealGetGiftCard(const mtPctlGetGiftCard_Resp& reply);
  void stopWaiting();  // the connection is left that would bring the answer

 private:
  void receiveGift();
  void giftSeen();

  Screen& screen_;
  Requests& requests_;
  bool offersVip_ = false;
};
