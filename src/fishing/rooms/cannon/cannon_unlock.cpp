/*
 * Raises the own cannon by one level, with a single request under way at a time. The hint and the
 * panel both end in sendGunLevelUp; its answer books the new level and the goods spent, then moves
 * panel and hint on. The push for a seat books the diamonds. A step that is smelted takes another
 * way, through a notice, and returns by dealGunLevelup. isSent_ guards the buttons, and
 * isReplyLost_ lets seated() catch up on a level whose answer did not come through.
 */
#include "fishing/rooms/cannon/cannon_unlock.h"

#include <span>
#include <utility>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/session.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "fishing/rooms/cannon/cannon_step.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "fishing/world/room.h"

namespace {

constexpr char kCoinsLanded[] = "CheckPaoIsLevelUpForGivenGold";

// Of the guides for new players.
enum Guide { kUnlocking = 1, kLevelTwo = 2 };

}  // namespace

CannonUnlock::CannonUnlock(RoomFrame& frame, Seats& seats, SkillBar& skillBar, Shots& shots,
                           Torpedoes& torpedoes)
    : RoomPart(frame), seats_(seats), shots_(shots), torpedoes_(torpedoes), tips_(frame, seats, skillBar) {
  // Shared by two buttons of a card. Only the card of the next level has them touchable, so the
  // handler need not ask which card was meant.
  const auto unlock = [this] { onClickUnlockPao(); };
  view().buttons({
      {"Panel_BtnPaoUp", BaseView::kPressSound, [this] { onTouchPaoUpIconBtn(); }},
      {"Image_TipsPaoUp", BaseView::kPressSound, [this] { onTouchPaoUpTips(); }},
      {"Image_itembg", BaseView::kPressSound, unlock},
      {"Image_paoitem_unlock_btn", BaseView::kPressSound, unlock},
      {"Image_paounlock_x", BaseView::kCloseSound, [this] { onCloseUnlockPao(); }, BaseView::kShrinks},
  });
  view().onReply<mtDeskCRGunLevelup>([this](const auto& reply) { dealDeskCRGunLevelup(reply); });
  view().onPush<mtDeskSIGunLevelup>([this](const auto& levelup) { dealDeskSIGunLevelup(levelup); });
  view().onReply<mtPtclCRGunLevelup>([this](const auto& reply) { dealGunLevelup(reply); });
  windows::onClosed(view(), windows::kPopMelt, [this] { onMeltPaoBack(); });
}

void CannonUnlock::reset() {
  clear();
  tips_.forget();
}

void CannonUnlock::clear() {
  // A request still out turns into a lost reply, and the flag stays up until an awaited answer or
  // seated() settles it. With isSent_ down, a late answer is dropped.
  isReplyLost_ = isReplyLost_ || isSent_;
  isSent_ = false;
  stopCheckPaoIsLevelUp();
}

// The hint.

void CannonUnlock::onTouchPaoUpIconBtn() {
  const CannonStep step = ownCannonStep(seats_);
  if (isSent_) return;
  // An affordable offer that is already out stays as it is; otherwise the tap brings the hint out
  // or, when diamonds are missing, sends it back.
  if (step.isSmelted())
    popMelt();
  else if (step.isForDiamonds() && !(step.isAffordable() && tips_.isOut()))
    tips_.onClickPaoIcon();
}

void CannonUnlock::onTouchPaoUpTips() {
  const CannonStep step = ownCannonStep(seats_);
  // While the hint settles after a level up it may still show the previous step, so a tap then
  // must not buy anything.
  if (isSent_ || tips_.isSettling() || !tips_.isOut() || !step.isForDiamonds()) return;
  room().setNewGuideEnable(kUnlocking, 0);
  step.isAffordable() ? sendGunLevelUp() : popUnlockPao();
}

// The panel.

void CannonUnlock::popUnlockPao() {
  const PaoTai* const cannon = seats_.ownCannon();
  if (cannon && !panel_.isOpen()) panel_.open(*cannon);
}

void CannonUnlock::onClickUnlockPao() {
  // Measured against the next level's GOLD_VALE: up to 1000 a player short of diamonds is offered
  // some, above that the click does nothing.
  constexpr int kLastForDiamonds = 1000;
  const CannonStep step = ownCannonStep(seats_);
  if (isSent_ || panel_.isMoving() || !step.isForDiamonds()) return;
  if (step.isAffordable())
    sendGunLevelUp();
  else if (step.next.GOLD_VALE <= kLastForDiamonds)
    shots_.popBuyDiamond();
}

void CannonUnlock::onCloseUnlockPao() {
  // Reached from the close button and from paoLevelUpToProcUnlockPaoUI, so the cannon is told in
  // both cases.
  panel_.close();
  if (PaoTai* const cannon = seats_.ownCannon()) cannon->levels.onPaoLevelUpBack();
}

// Smelting.

void CannonUnlock::popMelt() {
  torpedoes_.cancelSkillForBeActived(E_SKILL_NBOMB);
  view().showNotice(texts::get("SMELT_IN_ROOM_TIPS"), [this] { onMeltPaoBack(); });
}

void CannonUnlock::onMeltPaoBack() {
  if (PaoTai* const cannon = seats_.ownCannon()) cannon->levels.onPaoLevelUpBack();
}

// Asked for by the window. An answer that comes twice names a level that the cannon has.
void CannonUnlock::dealGunLevelup(const mtPtclCRGunLevelup& reply) {
  PaoTai* const cannon = seats_.ownCannon();
  if (reply.sResult == OK && cannon && reply.ucDestGunLevel > cannon->levels.getimaxLevel())
    cannon->levels.onPaoLevelUp();
}

// The next level.

void CannonUnlock::sendGunLevelUp() {
  const PaoTai* const cannon = seats_.ownCannon();
  if (isSent_ || !cannon) return;
  // Set before sending, so a second tap is turned away until the answer or clear() takes it down.
  isSent_ = true;
  // Asks for one level above the highest: with 4 unlocked, 5.
  desk::send(
      mtDeskCIGunLevelup{.ucCMDId = mtDeskCIGunLevelup::kId,
                         .ucDestGunLevel = static_cast<std::uint8_t>(cannon->levels.getimaxLevel() + 1)});
}

// An answer that nobody waits for has been booked already, or push 0 tells what came of it.
void CannonUnlock::dealDeskCRGunLevelup(const mtDeskCRGunLevelup& reply) {
  if (!std::exchange(isSent_, false)) return;
  // An awaited answer settles the matter even when it is a refusal.
  isReplyLost_ = false;
  // The request went out because the known diamonds seemed enough, so this refusal means that the
  // count held here is out of date.
  if (reply.sResult == FAIL_DIAMOND_NOT_ENOUGH) SceneMgr::getInstance().goodsOutdated();
  if (reply.sResult != OK) return view().showFailure(reply.sResult);
  // The level is booked first, because the panel and the hint below work out the next step anew.
  paoLevelUpInitValue(reply);
  if (PaoTai* const cannon = seats_.ownCannon()) cannon->levels.onPaoLevelUp();
  paoLevelUpToProcUnlockPaoUI();
  tips_.levelReached();
  view().updateUserInfo();
  room().onSwitchToRoom();
  onCompStartTips();
}

// Gold comes with the coins, diamonds go with the push.
void CannonUnlock::paoLevelUpInitValue(const mtDeskCRGunLevelup& reply) {
  UserData& user = UserData::getInstance();
  user.gunLevel = reply.ucDestGunLevel;
  seats_.setHighestGunLevel(seats_.own(), reply.ucDestGunLevel);
  // Only the first ucGoodsNum entries count. Diamonds are skipped because dealDeskSIGunLevelup
  // takes them off; spending them here too would charge them twice.
  for (const mtGoodsVal& cost : std::span(reply.stCostGoods, reply.ucGoodsNum))
    if (cost.usType > kDiamond) user.spendProp(cost.usType, cost.uiNum);
  if (reply.ucDestGunLevel == 2 && session().g_iNeedShowNewGuide == 1) room().setNewGuideEnable(kLevelTwo, 1);
  if (EffectLayer* const effects = FishMgr::getInstance().effectLayer())
    effects->gold.addGoldForLevelUp(reply.iGiveGold);
}

void CannonUnlock::paoLevelUpToProcUnlockPaoUI() {
  const PaoTai* const cannon = seats_.ownCannon();
  if (!cannon || !panel_.isOpen()) return;
  // As long as the next step costs diamonds the cards move on by one. Otherwise the panel has
  // nothing left to sell and gives way to the notice.
  if (!ownCannonStep(seats_).isSmelted()) return panel_.moveUnlockPaoItems(*cannon);
  onCloseUnlockPao();
  popMelt();
}

void CannonUnlock::dealDeskSIGunLevelup(const mtDeskSIGunLevelup& levelup) {
  const int seat = levelup.ucSeatId;
  if (!seats_.cannon(seat)) return;
  seats_.setHighestGunLevel(seat, levelup.ucDestGunLevel);
  // The cost is widened before the minus and booked as negative earnings: a price of 50 becomes
  // -50.
  seats_.earnDiamonds(seat, -std::int64_t{levelup.iCostDiamond});
  // The own gold is left out, since paoLevelUpInitValue hands it to the coins; adding it here
  // would count it twice.
  if (!seats_.isOwn(seat)) seats_.earnGold(seat, levelup.iGiveGold);
  view().updateUserInfo();
}

void CannonUnlock::seated(const mtDeskSIUserInfo& user) {
  if (!isReplyLost_ || !seats_.isOwn(user.ucSeatId)) return;
  isReplyLost_ = false;
  int& known = UserData::getInstance().gunLevel;
  // With level 6 known, a push that says 7 means the lost request went through, and all below
  // catches up. If it says 6, nothing came of it.
  if (user.ucGunLevelBig <= known) return;
  known = user.ucGunLevelBig;
  view().updateUserInfo();  // the cannon learns it
  if (const PaoTai* const cannon = seats_.ownCannon(); cannon && panel_.isOpen()) panel_.show(*cannon);
  tips_.levelReached();
}

// What the desk has told of his gold meanwhile may have had a prize in it: it is asked for anew.
void CannonUnlock::startCheckPaoIsLevelUp() {
  constexpr double kAfter = 1;
  engine::once(view(), kCoinsLanded, kAfter, [] {
    // Taken down before the goods are asked for, so that it no longer stands when they arrive.
    worldMarks().g_PaoIsLevelUpGivenGold = 0;
    SceneMgr::getInstance().send(kAllGoods);
  });
}

void CannonUnlock::stopCheckPaoIsLevelUp() {
  engine::cancel(view(), kCoinsLanded);
}

// A stronger cannon may be enough for a competition.
void CannonUnlock::onCompStartTips() {
  constexpr float kSeconds = 5;
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  const engine::Node* const button = engine::find(layout(), "Image_comp");
  if (!effects || !button || !button->isVisible()) return;
  // Taken only once the button is known to be visible; otherwise the offer is kept for a later
  // level.
  if (!std::exchange(UserData::getInstance().offerCompetition, false)) return;
  effects->tips.addNewGuideTips(SkillTips::kJoinComp, button->position(), kSeconds);
}
