// From the buy button to the credited goods. A payment that the host has reported is noted in a file and told
// to the server again and again, over restarts too, until the server has answered.
#pragma once

#include <cstdint>

#include "core/countdown.h"
#include "core/scene/events.h"
#include "engine/owner.h"
#include "net/protocol/charge.h"
#include "net/protocol/message.h"

struct SceneParts;

class Payments : public engine::Owner {
 public:
  explicit Payments(SceneParts& parts) : parts_(parts) {}

  void charge(int payPoint, int amount, int entrance);
  void dealCheckCgarge(const Message& message);

  void dealMsgPayCB(const PaymentResult& result);
  void sendPingWithCharge();
  void checkChargeNote();
  bool isChargeSent() const { return chargeSent_; }  // and not answered yet

  void dealChargePtcl(const Message& message);
  void dealChargePush(const Message& message);

  static int getChargeIdFromTime();

 private:
  void sendCheckCharge(int amount, int payPoint);
  void chargePlatForm(int payPoint, int amount, int entrance);
  void tellNotPaid(const PaymentResult& result);
  void sendCharge(const mtPctlCharge_body& payment, bool silent);
  void askAgain(const mtPctlCharge_body& payment);
  void delChargeVec(int chargeId);

  void finish(const mtPctlCharge_resp& reply);
  void chargePtclResult(const mtPctlCharge_resp& reply, ChargeResultDetail& detail);
  void credit(const mtPctlCharge_resp& reply);
  void chargePtclTips(const ChargeResultDetail& detail);
  void afterPurchase(int payPoint);
  void offerMore();

  SceneParts& parts_;
  std::int64_t lastChargeTime_ = 0;  // microseconds
  int waitChargeId_ = 0;             // the payment that the charge wait is about
  bool chargeSent_ = false;
  Countdown pongPatience_;
};
