// From the buy button to the credited goods. A payment that the host has reported is noted in a file and told
// to the server again and again, over restarts too, until the server has answered.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/countdown.h"
#include "core/scene/events.h"
#include "engine/owner.h"
#include "net/protocol/charge.h"

class GameServers;
class Gifts;
class GoodsQuestion;
class MonthCard;
class NetFailures;
class OpenQuestions;
class Requests;
class Screen;

class Payments : public engine::Owner {
 public:
  Payments(Screen& screen, Requests& requests, OpenQuestions& questions, GoodsQuestion& goods,
           GameServers& servers, NetFailures& failures, Gifts& gifts, MonthCard& monthCard);

  void charge(int payPoint, int amount, int entrance);
  void dealCheckCgarge(const mtPctlCheckCharge_resp& reply);

  void dealMsgPayCB(const PaymentResult& result);
  void sendPingWithCharge();
  void checkChargeNote();
  void stopWaiting();  // the player logs out; his next login reports what is not confirmed

  void dealChargePtcl(const mtPctlCharge_resp& reply);
  void dealChargePush(const mtPctlCharge_bc& push);

  static int getChargeIdFromTime();

 private:
  void sendCheckCharge(int amount, int payPoint);
  void chargePlatForm(int payPoint, int amount, int entrance);
  void tellNotPaid(const PaymentResult& result);
  void sendCharge(const mtPctlCharge_body& payment);
  void waitFor(int chargeId);
  void askAgain(int chargeId);
  void delChargeVec(int chargeId);
  void endReport(int chargeId);

  void hearOfMonthCard(int chargeId);
  void confirmed(mtPctlCharge_resp reply, bool isComplete);
  void bringUpToDate(bool wasKnown);
  bool mayBeKnown(int chargeId) const;  // to the server, from before its answer
  bool dropWhatWasCredited(mtPctlCharge_resp& reply) const;
  void finish(const mtPctlCharge_resp& reply, bool isComplete);
  void chargePtclResult(const mtPctlCharge_resp& reply, ChargeResultDetail& detail);
  std::string refusalText(const mtPctlCharge_resp& reply) const;
  void credit(const mtPctlCharge_resp& reply);
  void chargePtclTips(const ChargeResultDetail& detail);
  void afterPurchase(int payPoint);
  void offerMore();

  Screen& screen_;
  Requests& requests_;
  OpenQuestions& questions_;
  GoodsQuestion& goods_;
  GameServers& servers_;
  NetFailures& failures_;
  Gifts& gifts_;
  MonthCard& monthCard_;
  std::int64_t lastChargeTime_ = 0;           // microseconds
  int waitChargeId_ = 0;                      // the payment that the charge wait is about
  bool wasCutOff_ = false;                    // since the one before: in the shop he hears no push
  std::map<int, std::vector<char>> reports_;  // without an answer, by charge id
  // A push names no skins and no time, and nothing at all that comes with a month card.
  enum class Credited { nothing, goods, all };
  std::map<int, Credited> credited_;  // by charge id
  Countdown pongPatience_;
};
