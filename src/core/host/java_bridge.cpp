/*
 * Carries calls between game and host in both directions. Those into the host run at once, and
 * kept texts fall back to the last answer, which lies in the bridge itself. Those out of the host
 * may come on another thread, so they post their changes to the main loop. Two do work before they
 * return: exitGame stores its marks, and payEntryCb notes what was paid and queues the result.
 */
#include "core/host/java_bridge.h"

#include "core/host/leave_marks.h"
#include "core/player/user_data.h"
#include "core/random.h"
#include "core/tables/config_value.h"
#include "engine/lasting.h"
#include "engine/post.h"
#include "engine/settings.h"
#include "net/transport/msg_queue.h"

namespace {

constexpr size_t kLongestKept = 63;

std::int32_t makeChargeId() {
  constexpr std::int64_t kFactor = 268'435'455;
  Random random;
  std::int32_t id = 0;  // which means none
  while (id == 0) id = static_cast<std::int32_t>(random.next() * kFactor);
  return id;
}

}  // namespace

std::string CppCallJava::keptText(const char* method) {
  // The first use creates an empty entry, so the text is empty until the host has given an answer.
  std::string& last = hostBridge().lastTexts[method];
  if (const auto text = hostBridge().text(method)) last = text->substr(0, kLongestKept);
  return last;
}

std::string CppCallJava::keptTextAfterLetter(const char* method) {
  std::string& last = hostBridge().lastTexts[method];
  const auto text = hostBridge().text(method);
  // A letter alone counts as no answer and leaves the old text: "A12" gives "12", "A" changes
  // nothing.
  if (text && text->size() > 1) last = text->substr(1, kLongestKept);
  return last;
}

int CppCallJava::getEdition() {
  return integerOf(keptTextAfterLetter("getEdition"));
}

int CppCallJava::getUiTag() {
  return integerOf(keptTextAfterLetter("getUiTag"));
}

void CppCallJava::saveBreakPoint(int mark) {
  engine::settings::setInt("LOGIN_BREAK_POINT", mark);
  call("saveBreakPoint", {mark});
}

int CppCallJava::startThirdCharge() {
  constexpr int kAmount = 100, kPayPoint = 1000, kEntrance = 501;
  PayEntryJNI(UserData::getInstance().userId, kAmount, makeChargeId(), kPayPoint, kEntrance, 0);
  return 1;
}

// The loop may stand still, and the host end the process before it goes on.
void JavaCallCpp::exitGame() {
  leave_marks::storeEnd();
  engine::post([] { hostSignals().exitWanted(); });
}

void JavaCallCpp::payEntryCb(const PaymentResult& result) {
  // Only a paid result with an amount is noted. Every result is queued, so the game hears of a
  // refusal too.
  if (result.result > 0 && result.amount > 0) {
    stChargeNote note{};
    note.chargeId = result.chargeId;
    note.amount = static_cast<std::uint32_t>(result.amount);
    note.payPoint = static_cast<std::uint16_t>(result.payPoint);
    // The note comes before the message, so that a process which ends in between doesn't lose the
    // payment.
    UserData::getInstance().addChargeNote(note, result.userId);
  }
  MsgQueue::getInstance().putPayment(result);
}

void JavaCallCpp::onSwitchToLogin() {
  engine::post([] { MsgQueue::getInstance().putHostEvent(HostEvent::returnToLogin); });
}

void JavaCallCpp::onThirdLoginBndCallback(const std::string& account, const std::string& info) {
  constexpr size_t kLongestAccount = 31, kLongestInfo = 127;
  // The posted function owns shortened copies, as the caller's texts may be gone when it runs.
  engine::post([account = account.substr(0, kLongestAccount), info = info.substr(0, kLongestInfo)] {
    UserData& user = UserData::getInstance();
    user.bindAccount = account;
    user.bindInfo = info;
    MsgQueue::getInstance().putHostEvent(HostEvent::accountBound);
  });
}

void JavaCallCpp::onThirdLoginCallback(int succeeded) {
  if (!succeeded) return;
  engine::post([] {
    // Has to come before the signal, at which the login scene shows the current account.
    UserData::getInstance().thirdLoginHandleAccount();
    hostSignals().accountsBrought();
  });
}

void JavaCallCpp::insertUser(const std::string& name, int userId, const std::string& digestHex) {
  // Copies both texts for the later run. Users inserted before onThirdLoginCallback are also
  // handled before it.
  engine::post([=] { UserData::getInstance().thirdLoginInsertUser(name, userId, digestHex); });
}

void JavaCallCpp::insertUserHeader(const std::string& name, int userId, const std::string& digestHex) {
  engine::post([=] { UserData::getInstance().thirdLoginInsertUserHeader(name, userId, digestHex); });
}

HostSignals& hostSignals() {
  return engine::lasting<HostSignals>();
}
