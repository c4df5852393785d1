/*
 * Offers free gold to a player who has run out and lets him collect it. A first request asks the
 * server how things stand; while a wait runs, the panel counts it down and then asks again, and
 * without a wait a press on the panel collects. asked_ holds the one request under way, isReady_
 * tells whether a press collects, and isOut_ whether the panel is off the screen. A reply first
 * updates the claims and the wait, from which popInGivenGoldTip then chooses what the panel shows.
 */
#include "fishing/rooms/relief_gold.h"

#include <utility>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/room.h"
#include "ui/kit/received_goods.h"

namespace act = engine::act;

namespace {

constexpr char kSend[] = "SCHDULE_E_CMD_FL_DESK_GIVE_GOLD", kTick[] = "updateGivenGold",
               kGoAway[] = "popOutGivenGoldTip", kAnswer[] = "answer about free gold";

enum Kind { kAsk = 0, kCollect = 1 };

}  // namespace

DeskRelief::DeskRelief(RoomFrame& frame, Seats& seats) : RoomPart(frame), seats_(seats) {
  view().buttons(
      {{"Image_alms_bg", BaseView::kPressSound, [this] { onClickGivenGoldTip(); }, BaseView::kShrinks}});
  view().onReply<mtDeskCRGiveGold>([this](const auto& reply) { dealDeskCRGiveGold(reply); });
}

// A reply that was lost is not waited for.
void DeskRelief::reset() {
  for (const char* const timer : {kSend, kTick, kGoAway, kAnswer}) engine::cancel(view(), timer);
  asked_.reset();
  // Must come before popOutGivenGoldTip, which leaves a panel alone as long as it is ready.
  isReady_ = false;
  wait_.stop();
  popOutGivenGoldTip();
}

// The cannon asks by itself only as it runs out of gold.
void DeskRelief::askForWhoHasNone() {
  const PaoTai* const cannon = seats_.ownCannon();
  if (cannon && cannon->levels.isBankRupt()) sendDayGivenGold(kAsk);
}

engine::Node* DeskRelief::panel() const {
  return engine::find(layout(), "Node_alms_pop");
}

void DeskRelief::sendDayGivenGold(int kind) {
  constexpr double kAfter = 1, kPatience = 15;
  // One request at a time: a second one is dropped, not queued.
  if (asked_) return;
  // Without claims the server is not asked; the panel shows the same as after its refusal.
  if (UserData::getInstance().reliefClaimsLeft < 1) return popInGivenGoldTip(kAsk, FAIL_GIVE_GOLD_NO_TIMES);
  asked_ = kind;
  // After 15 seconds without an answer the request is given up, and a player who is still bankrupt
  // asks again. The time runs from here, so it includes the second that an ask waits before it is
  // sent.
  engine::once(view(), kAnswer, kPatience, [this] {
    asked_.reset();
    askForWhoHasNone();
  });
  const auto send = [kind] { desk::send(mtDeskCIGiveGold{0, static_cast<std::uint8_t>(kind)}); };
  kind == kCollect ? send() : engine::once(view(), kSend, kAfter, send);
}

void DeskRelief::onClickGivenGoldTip() {
  // The exchange takes the ready state away with the first press, so a second press does not
  // collect again but offers gold.
  std::exchange(isReady_, false) ? sendDayGivenGold(kCollect) : room().offerGold();
}

// A refusal may not say which of the two it is for.
void DeskRelief::dealDeskCRGiveGold(const mtDeskCRGiveGold& reply) {
  UserData& user = UserData::getInstance();
  engine::cancel(view(), kAnswer);
  // If the patience has run out before the reply, asked_ is empty and the type in the reply is
  // used.
  const int asked = std::exchange(asked_, std::nullopt).value_or(reply.ucGiveType);
  const int kind = reply.sResult == OK ? reply.ucGiveType : asked;
  switch (reply.sResult) {
    case OK:
      user.reliefClaimsLeft = reply.ucLeftTimes;
      wait_.start(reply.usLeftTime);
      // A successful ask gives no gold; it just brings the claims and the wait up to date.
      if (kind == kCollect) grant(reply);
      break;
    case FAIL_GIVE_GOLD_CD:
      wait_.start(reply.usLeftTime);
      break;
    case FAIL_GIVE_GOLD_NO_TIMES:
      // From now on sendDayGivenGold stops by itself without asking the server.
      user.reliefClaimsLeft = 0;
      wait_.stop();
      break;
    case FAIL_GOLD_TOO_MUCH:
      if (seats_.ownCannon()) room().clearUserInfoArray();
      SceneMgr::getInstance().goodsOutdated();  // nobody has told him
      break;
    default:
      // The press has cleared isReady_, so a failed collect sets it again. The panel keeps its
      // look, as popInGivenGoldTip does nothing for such a result.
      isReady_ = kind == kCollect;  // he may try again
      view().showFailure(reply.sResult);
  }
  popInGivenGoldTip(kind, reply.sResult);
}

// The server may have told the new sum before this reply.
void DeskRelief::grant(const mtDeskCRGiveGold& reply) {
  const mtGoodsVal gold{kGold, reply.uiGiveGold};
  // Gold above zero means that the sum has already come in, and a credit would count it twice.
  if (seats_.gold(seats_.own()) == 0) received_goods::credit({&gold, 1});
  view().showGetGoods(GetGoods::kReceived, {&gold, 1});
  view().updateUserInfo();
  seats_.showTipAboveOwn("RELIEF_FUND_1", texts::get("RELIEF_FUND_1", reply.uiGiveGold));
}

// The panel.

void DeskRelief::popInGivenGoldTip(int kind, int result) {
  // enter and the show methods use the cannon and the panel without a check, so they rely on this
  // line.
  if (!seats_.ownCannon() || !panel()) return;
  // A successful collect is left out here: it ends in the last branch, which sends the panel away.
  const bool isKnown = result == FAIL_GIVE_GOLD_CD || (result == OK && kind == kAsk);
  if (isKnown)
    wait_.running() ? showWait() : showReady();
  else if (result == FAIL_GIVE_GOLD_NO_TIMES)
    showNoneLeft();
  else if (result == OK || result == FAIL_GOLD_TOO_MUCH)
    popOutGivenGoldTip();
}

void DeskRelief::enter(engine::Node& panel) {
  constexpr engine::Vec2 kAbove{0, 170};
  // The panel is needed again, so the timer set by showNoneLeft must not take it away.
  engine::cancel(view(), kGoAway);
  // A panel that is already in view changes its texts without repeating the entrance.
  if (!std::exchange(isOut_, false)) return;
  panel.stopActions();
  panel.setScale(0.8f);
  panel.run(act::together({act::moveTo(0.2, seats_.ownCannon()->position() + kAbove), act::fadeIn(0.2),
                           act::elasticOut(act::scaleTo(0.5, 1))}));
}

void DeskRelief::showWait() {
  constexpr double kInterval = 0.5;
  enter(*panel());
  isReady_ = false;
  glow(false);
  showTexts(true, false, false);
  // Another reply during the wait keeps the running timer instead of starting it anew.
  if (!engine::isScheduled(view(), kTick))
    engine::every(view(), kTick, kInterval, [this](double) { updateGivenGold(); }, engine::kForEver, 0);
}

void DeskRelief::showReady() {
  enter(*panel());
  isReady_ = true;
  glow(true);
  showTexts(false, true, false);
  engine::setText(panel(), "Text_get_prompt",
                  texts::get("RELIEF_FUND_0", UserData::getInstance().reliefClaimsLeft));
}

void DeskRelief::showNoneLeft() {
  constexpr double kSeconds = 3;
  enter(*panel());
  // If this stayed true, the popOutGivenGoldTip due in three seconds would return without doing
  // anything.
  isReady_ = false;
  glow(false);
  showTexts(false, false, true);
  engine::once(view(), kGoAway, kSeconds, [this] { popOutGivenGoldTip(); });
}

void DeskRelief::updateGivenGold() {
  // The end of the countdown does not make the panel ready by itself; the server's answer to a new
  // ask does. The timer is cancelled first, so the next tick does not ask again.
  if (!wait_.running()) {
    engine::cancel(view(), kTick);
    return sendDayGivenGold(kAsk);
  }
  wait_.tick();
  engine::setText(panel(), "AtlasLabel_timer_num", time2Str(wait_.seconds()));
}

void DeskRelief::popOutGivenGoldTip() {
  constexpr float kBelow = -50;
  // A panel with gold to collect stays until it is pressed.
  if (isReady_) return;
  engine::cancel(view(), kTick);
  engine::Node* const panel = this->panel();
  const PaoTai* const cannon = seats_.ownCannon();
  // isOut_ is set even if the panel or the cannon is missing, so the next enter plays the
  // entrance.
  if (std::exchange(isOut_, true) || !panel || !cannon) return;
  panel->stopActions();
  panel->run(act::together(
      {act::scaleTo(0.2, 0.1f), act::fadeOut(0.2), act::moveTo(0.2, {cannon->position().x, kBelow})}));
}

void DeskRelief::glow(bool on) const {
  engine::Node* const light = engine::find(panel(), "Image_alms_bg_light");
  if (!light) return;
  light->stopActions();
  // Switched off, the light stays dark; switched on, it starts from dark and then swings between
  // 80 and 255 once a second.
  light->setOpacity(0);
  if (on) light->run(act::forever(act::sequence({act::fadeTo(0.5, 80), act::fadeTo(0.5, 255)})));
}

void DeskRelief::showTexts(bool wait, bool prompt, bool complete) const {
  // With no claims left a press does nothing, while during the wait it still leads to the offer of
  // gold.
  engine::setTouchable(panel(), "Image_alms_bg", !complete);
  engine::setVisible(panel(), "Text_timer", wait);
  engine::setVisible(panel(), "AtlasLabel_timer_num", wait);
  engine::setVisible(panel(), "Text_get_prompt", prompt);
  engine::setVisible(panel(), "Text_complete", complete);
}
