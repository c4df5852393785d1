#include "core/scene/payments.h"

#include <algorithm>
#include <iterator>
#include <limits>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/charge_text.h"
#include "core/scene/fishing_room.h"
#include "core/scene/game_servers.h"
#include "core/scene/gift_offers.h"
#include "core/scene/goods_question.h"
#include "core/scene/month_card.h"
#include "core/scene/net_failures.h"
#include "core/scene/open_questions.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "core/scene/windows.h"
#include "core/texts.h"
#include "core/util.h"
#include "engine/timers.h"
#include "net/transport/net_state.h"

namespace {

enum PayPoint : int { kMonthCard = 3, kFirstChecked = 100, kRoom28 = 201, kLastChecked = 300 };

constexpr int kSecond = 1'000'000;  // microseconds
constexpr char kPingTimer[] = "SEND_PING_WITH_CHARGE";

mtPctlCharge_body paymentOf(const stChargeNote& note) {
  return {note.chargeId, note.amount, note.payPoint};
}

// Any other result says nothing of the payment itself: the server could not look at it.
bool isNoVerdict(int result) {
  constexpr int kVerdicts[] = {
      OK, FAIL_CHARGE, FAIL_CHARGE_PART, FAIL_CHARGE_WAIT, FAIL_CAN_NOT_BUY, FAIL_TIMED_GIFT_ALREADY_BUY};
  return std::ranges::find(kVerdicts, result) == std::end(kVerdicts);
}

int sum(std::int64_t owned, std::int64_t added) {
  return static_cast<int>(std::min<std::int64_t>(owned + added, std::numeric_limits<int>::max()));
}

}  // namespace

Payments::Payments(Screen& screen, Requests& requests, OpenQuestions& questions, GoodsQuestion& goods,
                   GameServers& servers, NetFailures& failures, Gifts& gifts, MonthCard& monthCard)
    : screen_(screen),
      requests_(requests),
      questions_(questions),
      goods_(goods),
      servers_(servers),
      failures_(failures),
      gifts_(gifts),
      monthCard_(monthCard) {
  // While he waits a new connection may be the first news of a loss; else it may be that of his login.
  const auto hear = [this](const engine::Event& event) {
    const auto* const state = event.as<int>();
    const bool isOfLogin = screen_.tag() == kLoginScene || (state && *state > 0 && waitChargeId_ == 0);
    if (!isOfLogin) wasCutOff_ = true;
  };
  for (const char* const news : {events::kNetState, events::kAnswersDropped})
    engine::subscribe(*this, news, hear);
}

void Payments::charge(int payPoint, int amount, int entrance) {
  const std::int64_t now = Util::getTime(), passed = now - lastChargeTime_;
  if (passed >= 0 && passed < kSecond) return;
  lastChargeTime_ = now;
  if (payPoint >= kFirstChecked && payPoint <= kLastChecked)
    sendCheckCharge(amount, payPoint);
  else
    chargePlatForm(payPoint, amount, entrance + 500);
}

void Payments::sendCheckCharge(int amount, int payPoint) {
  requests_.sendAndWait(
      mtPctlCheckCharge_invoke{static_cast<std::uint32_t>(amount), static_cast<std::uint16_t>(payPoint)});
}

void Payments::dealCheckCgarge(const mtPctlCheckCharge_resp& reply) {
  constexpr int kEntranceAfterCheck = 502;
  if (reply.sResult != OK) return screen_.showFailure(reply.sResult);
  chargePlatForm(reply.sPayPoint, static_cast<int>(reply.uiRMB), kEntranceAfterCheck);
}

// Hundredths of seconds, so that the payments of one player differ. 0 means none.
int Payments::getChargeIdFromTime() {
  constexpr std::int64_t kIds = 16'777'215;
  const auto hundredths = static_cast<std::int32_t>(Util::getTime() / (kSecond / 100));
  const auto id = static_cast<int>((hundredths + (std::int64_t{1} << 32)) % kIds);
  return id == 0 ? 1 : id;
}

void Payments::chargePlatForm(int payPoint, int amount, int entrance) {
  const UserData& user = UserData::getInstance();
  CppCallJava::PayEntryJNI(user.userId, amount, getChargeIdFromTime(), payPoint, entrance, user.serverId);
}

// The host's call has noted what was paid. Another player's payment waits for his next login, as does whatever
// is told after the logout: the next connection may be another player's.
void Payments::dealMsgPayCB(const PaymentResult& result) {
  if (result.result <= 0) return tellNotPaid(result);
  UserData& user = UserData::getInstance();
  if (result.userId != user.userId || screen_.tag() == kLoginScene) return;
  user.firstChargeDone = true;
  engine::send(events::kUserInfo);
  if (result.amount <= 0) return;
  waitFor(result.chargeId);
  // The answer to an older payment may have called for this one already.
  if (user.getChargeNoteByChargeId(result.chargeId).sendCount > 0) return;
  sendCharge({result.chargeId, static_cast<std::uint32_t>(result.amount),
              static_cast<std::uint16_t>(result.payPoint)});
}

// What the server has pushed already holds nobody up.
void Payments::waitFor(int chargeId) {
  waitChargeId_ = chargeId;
  gifts_.setChargeSent(true);
  screen_.showWaitCharge(!credited_.contains(chargeId));
}

void Payments::stopWaiting() {
  waitChargeId_ = 0;
  wasCutOff_ = false;
  reports_.clear();
  gifts_.setChargeSent(false);
  engine::cancel(*this, kPingTimer);
}

void Payments::tellNotPaid(const PaymentResult& result) {
  constexpr int kNoAnswer = -3;
  std::string text = texts::get(hostBridge().hasShop() ? "NEW_CHARGE_TIPS_8" : "CHARGE_NO_SHOP");
  if (result.result == kNoAnswer) text += texts::get("NEW_CHARGE_TIPS_9");
  screen_.showReceipt(text);
  engine::send(events::kChargeResult,
               ChargeResultDetail{result.result, result.amount, result.payPoint, result.chargeId, text});
}

void Payments::delChargeVec(int chargeId) {
  UserData::getInstance().deleteChargeNote(chargeId);
  endReport(chargeId);
}

void Payments::endReport(int chargeId) {
  if (const auto report = reports_.extract(chargeId)) questions_.takeBack(report.mapped());
  if (waitChargeId_ == chargeId) waitChargeId_ = 0;
  engine::cancel(*this, kPingTimer);
}

void Payments::sendCharge(const mtPctlCharge_body& payment) {
  gifts_.setChargeSent(true);
  UserData::getInstance().updateSendChargeCnt(payment.iChargeId);
  std::vector<char>& report = reports_[payment.iChargeId];
  if (report.empty()) report = requestOf(payment);  // the gaps between its fields differ each time
  questions_.insist(report, OpenQuestions::Reach::everywhere);
}

void Payments::sendPingWithCharge() {
  constexpr double kPatience = 10;
  if (waitChargeId_ == 0) return;
  pongPatience_.start(kPatience);
  net::pongArrived = false;
  requests_.send(Request::ping);
  engine::every(*this, kPingTimer, 1, [this, chargeId = waitChargeId_](double) {
    if (!pongPatience_.tick()) return;
    engine::cancel(*this, kPingTimer);
    askAgain(chargeId);
  });
}

// Without a pong over a new connection: the old one is dead, though nobody has noticed. Whoever plays on it is
// told, as what he has sent will not be answered. A report that was given up is made once more, as he still waits.
void Payments::askAgain(int chargeId) {
  const mtPctlCharge_body payment = paymentOf(UserData::getInstance().getChargeNoteByChargeId(chargeId));
  const bool isGivenUp = reports_.contains(chargeId) && !questions_.isOpen(mtPctlCharge_body::kId);
  if (payment.iChargeId == 0) return;
  if (!net::pongArrived) failures_.giveUpConnection();
  isGivenUp ? requests_.send(payment) : sendCharge(payment);
}

// After a login, one payment at a time: each answer calls for the next, unless that is on its way.
void Payments::checkChargeNote() {
  if (screen_.last() != kLoginScene || !scenes::isHall(screen_.tag())) return;
  const mtPctlCharge_body payment = paymentOf(UserData::getInstance().getChargeNoteByFirstPos());
  if (payment.iChargeId != 0 && !reports_.contains(payment.iChargeId)) sendCharge(payment);
}

// A refusal may come without the number of the payment.
void Payments::dealChargePtcl(const mtPctlCharge_resp& reply) {
  mtPctlCharge_resp whole = reply;
  if (reply.sResult != OK && reply.iChargeId == 0 && reports_.size() == 1)
    whole.iChargeId = reports_.begin()->first;
  confirmed(whole, true);
}

// The push doesn't name the days. The report may be refused, as the payment is known: the hall asks for his standing. A
// room can't, and would offer him the card once more.
void Payments::hearOfMonthCard(int chargeId) {
  screen_.showWaitCharge(false);
  if (chargeId != 0) credited_.try_emplace(chargeId, Credited::nothing);
  engine::send(events::kAnswerMissed);
  if (!screen_.fishingRoom() || UserData::getInstance().monthCardDays > 0) return;
  monthCard_.bought();
  engine::send(events::kUserInfo);
}

void Payments::dealChargePush(const mtPctlCharge_bc& push) {
  if (push.usFeeType == kMonthCard) return hearOfMonthCard(push.iChargeId);
  mtPctlCharge_resp reply{};
  reply.sResult = OK;
  reply.usFeeType = push.usFeeType;
  reply.uiRMB = push.uiRMB;
  reply.iChargeId = push.iChargeId;
  reply.ucNumGoods = push.ucNumGoods;
  std::copy(std::begin(push.kGoods), std::end(push.kGoods), reply.kGoods);
  reply.uiGold = push.uiGold;
  reply.uiDiamond = push.uiDiamond;
  confirmed(reply, false);
}

// The server may do so several times: by reply and push, and each time that the payment was reported. The
// push may even come before the host has told of it.
void Payments::confirmed(mtPctlCharge_resp reply, bool isComplete) {
  const stChargeNote note = UserData::getInstance().getChargeNoteByChargeId(reply.iChargeId);
  const bool hasNews = dropWhatWasCredited(reply);
  const bool isAwaited = reply.iChargeId == waitChargeId_, wasKnown = mayBeKnown(reply.iChargeId);
  if (!hasNews && !isAwaited && note.chargeId == 0) return;
  screen_.showWaitCharge(false);
  if (hasNews) finish(reply, isComplete);
  if (hasNews && isNoVerdict(reply.sResult)) {
    endReport(reply.iChargeId);  // until the next login
    const int reports = UserData::getInstance().getChargeNoteByFirstPos().sendCount;
    if (note.chargeId == 0 || reports < note.sendCount) checkChargeNote();  // the next one may fare better
  } else {
    delChargeVec(reply.iChargeId);
    checkChargeNote();
  }
  gifts_.setChargeSent(false);  // of the next one the player knows nothing
  if (hasNews) bringUpToDate(wasKnown);
  if (isAwaited) wasCutOff_ = false;
}

// The server may have booked it, and told of it with all that the player has, before this answer, which has then added
// it once more. If it knew the payment already, that goes for his standing in the hall, too.
void Payments::bringUpToDate(bool wasKnown) {
  wasKnown ? engine::send(events::kAnswerMissed) : goods_.outdated();
}

// It was reported before, or a push may have gone with the connection.
bool Payments::mayBeKnown(int chargeId) const {
  const auto report = reports_.find(chargeId);
  const bool isRepeated = report != reports_.end() && questions_.isRepeated(report->second);
  return wasCutOff_ || isRepeated || chargeId != waitChargeId_;
}

// False when nothing is left.
bool Payments::dropWhatWasCredited(mtPctlCharge_resp& reply) const {
  const auto credited = credited_.find(reply.iChargeId);
  if (credited == credited_.end()) return true;
  if (credited->second == Credited::nothing) return reply.sResult == OK;
  reply.uiRMB = 0;
  reply.ucNumGoods = 0;
  return reply.sResult == OK && credited->second == Credited::goods &&
         (reply.ucNumGun > 0 || reply.iRoom28TimeAdd > 0);
}

void Payments::finish(const mtPctlCharge_resp& reply, bool isComplete) {
  if (reply.sResult == OK && reply.iChargeId != 0)
    credited_[reply.iChargeId] = isComplete ? Credited::all : Credited::goods;
  ChargeResultDetail detail{reply.sResult, static_cast<std::int32_t>(reply.uiRMB), reply.usFeeType,
                            reply.iChargeId, ""};
  chargePtclResult(reply, detail);
  chargePtclTips(detail);
}

void Payments::chargePtclResult(const mtPctlCharge_resp& reply, ChargeResultDetail& detail) {
  if (reply.sResult == OK) {
    credit(reply);
    detail.strTips = chargeText(reply);
  } else {
    const bool hasPaid = reply.sResult == FAIL_CHARGE_PART || reply.sResult == FAIL_CHARGE_WAIT;
    if (hasPaid) {
      gifts_.clearDailyGiftRoom28();
      UserData::getInstance().firstChargeDone = true;
    }
    if (reply.usFeeType == kRoom28) gifts_.useUpDailyGiftRoom28();
    detail.strTips = refusalText(reply);
  }
  engine::send(events::kUserInfo);
}

// One that was reported before may be refused because it is known: then only its answer was lost, and he has the goods.
// The last report has used up the note: nobody asks again.
std::string Payments::refusalText(const mtPctlCharge_resp& reply) const {
  const bool isNoted = UserData::getInstance().getChargeNoteByChargeId(reply.iChargeId).chargeId != 0;
  if (isNoVerdict(reply.sResult)) return texts::get(isNoted ? "NEW_CHARGE_TIPS_7" : "CHARGE_UNCONFIRMED");
  return reply.sResult == FAIL_CHARGE && mayBeKnown(reply.iChargeId) ? texts::get("CHARGE_UNCONFIRMED")
                                                                     : texts::failure(reply.sResult);
}

// Gold and diamonds come as what the player has now, everything else as what was added.
void Payments::credit(const mtPctlCharge_resp& reply) {
  UserData& user = UserData::getInstance();
  const auto room = screen_.fishingRoom();
  user.setPropNum(kGold, reply.uiGold);
  user.setPropNum(kDiamond, reply.uiDiamond);
  if (reply.iRoom28TimeAdd > 0) user.room28Seconds = sum(user.room28Seconds, reply.iRoom28TimeAdd);
  gifts_.clearDailyGiftRoom28();
  if (reply.usFeeType == kMonthCard) monthCard_.bought();
  for (int i = 0; i < reply.ucNumGun; ++i) user.updateGun(reply.kGun[i], room != nullptr);
  bool hasDiamonds = false;
  for (int i = 0; i < reply.ucNumGoods; ++i) {
    const mtGoodsVal& goods = reply.kGoods[i];
    if (goods.usType == kDiamond)
      hasDiamonds = hasDiamonds || goods.uiNum > 0;
    else if (goods.usType != kGold)
      user.earnProp(goods.usType, goods.uiNum);
  }
  user.totalCharged = sum(user.totalCharged, reply.uiRMB);
  user.firstChargeDone = true;
  if (!room) return;
  room->chargeNotice();
  if (hasDiamonds) room->popPaoTips();
  gifts_.bought(reply.usFeeType);
}

void Payments::chargePtclTips(const ChargeResultDetail& detail) {
  if (!detail.strTips.empty()) {
    screen_.showReceipt(detail.strTips, [this, isPaid = detail.iResult == OK, payPoint = detail.iFeeType] {
      if (isPaid) afterPurchase(payPoint);
    });
  }
  engine::send(events::kChargeResult, detail);
}

void Payments::afterPurchase(int payPoint) {
  constexpr int kRoom = 28;
  if (screen_.tag() == kLoginScene) return;
  // The server of a side game may know no gift: it waits in the hall.
  if (payPoint == kMonthCard && scenes::isSideGame(screen_.tag())) return;
  if (payPoint == kMonthCard)
    monthCard_.getGift(true);
  else if (payPoint == kRoom28 && screen_.tag() == kMainHall)
    servers_.enterRoom(kRoom, 0);
  else
    offerMore();
}

void Payments::offerMore() {
  const UserData& user = UserData::getInstance();
  if (user.vipPopAfterCharge)
    windows::open(windows::kVipPop);
  else if (!(user.interfaceWord & kHidePasswordChange) && user.changedNickname && user.bindPhoneState == 0 &&
           !user.bindPhoneHidden)
    screen_.showNotice(texts::get("NEW_CHARGE_TIPS_0"));
}
