/*
 * Decides when the hint for the next cannon level is out and what it says. An affordable level
 * brings it out to stay as an offer; otherwise it only looks out for a few seconds to show what is
 * missing. loadPaoupTips has to run first, because isLoaded_ gates the rest, and backPaoTips drops
 * the hint for good once levels are smelted. The step is worked out anew at each decision, so no
 * price is kept here.
 */
#include "fishing/rooms/cannon/pao_tips.h"

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/session.h"
#include "core/util.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "engine/widgets.h"
#include "fishing/rooms/cannon/cannon_step.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"

namespace act = engine::act;

namespace {

constexpr char kSettle[] = "paoLevelUpToProcPaoTips";

engine::Action barrelJumps(float scale) {
  return act::sequence({act::scaleTo(0.1, 1.06f * scale, 0.85f * scale), act::scaleTo(0.1, 1.19f * scale),
                        act::scaleTo(0.0833, scale), act::wait(1.5167)});
}
engine::Action arrowSwells(float scale) {
  const auto swell = [scale](double seconds) {
    return act::sequence({act::scaleTo(seconds, 1.13f * scale), act::scaleTo(seconds, scale)});
  };
  // Two swells of 0.7334 and 0.7666 seconds and a wait of 0.3 make 1.8 seconds, as long as a round
  // of barrelJumps, so both parts stay in step.
  return act::sequence({swell(0.3667), swell(0.3833), act::wait(0.3)});
}

}  // namespace

void PaoTips::forget() {
  engine::cancel(frame_.view, kSettle);
  hint_ = {};
  isLoaded_ = isOffer_ = false;
  lastShown_ = 0;
}

void PaoTips::loadPaoupTips() {
  const engine::Node* const layout = frame_.layout.get();
  hint_.take(engine::find(layout, "Panel_BtnPaoUp"), engine::find(layout, "Node_TipsPaoUp"));
  hint_.addMovingPart("Sprite1", barrelJumps);
  hint_.addMovingPart("Sprite2", arrowSwells);
  isLoaded_ = ownCannonStep(seats_).isForDiamonds();
  if (!isLoaded_) hint_.hide();
}

void PaoTips::brushUIPaoupTips() {
  if (!isLoaded_) return;
  hint_.enter([this] {
    // Asked when the button has arrived, since the player's diamonds may have changed during the
    // slide.
    if (isUsable() && ownCannonStep(seats_).isAffordable()) comeOut();
  });
}

bool PaoTips::isUsable() const {
  return isLoaded_ && !FishMgr::isDragonNestState();
}

void PaoTips::popPaoTips() {
  // Three seconds in microseconds, counted from lastShown_. A hint that went back at second 10
  // does not look out again before second 13; an affordable level does not wait.
  constexpr std::int64_t kPause = 3'000'000;
  if (!isUsable()) return;
  if (ownCannonStep(seats_).isAffordable())
    comeOut();
  else if (isOut())
    updatePaoupTipsInfo();
  else if (Util::getTime() - lastShown_ >= kPause)
    lookOut();
}

void PaoTips::backPaoTips() {
  if (!isLoaded_) return;
  const CannonStep step = ownCannonStep(seats_);
  if (step.isSmelted()) {
    hint_.hide();
    // From here on isUsable() is false, and the hidden hint is not brought out again.
    isLoaded_ = false;
  } else if (isUsable() && isOffer_ && isOut() && !step.isAffordable()) {
    goBack();
  }
}

void PaoTips::onClickPaoIcon() {
  if (!isUsable()) return;
  if (ownCannonStep(seats_).isAffordable())
    comeOut();
  else
    isOut() ? goBack() : lookOut();
}

void PaoTips::levelReached() {
  constexpr double kMoment = 0.5;
  // isSettling() is true until this fires, which keeps taps off a panel whose contents belong to
  // the level just reached.
  engine::once(frame_.view, kSettle, kMoment, [this] {
    if (!isUsable()) return;
    if (ownCannonStep(seats_).isAffordable())
      comeOut();
    else if (isOut())
      goBack();
  });
}

bool PaoTips::isSettling() const {
  return engine::isScheduled(frame_.view, kSettle);
}

void PaoTips::comeOut() {
  // Asked before the slide begins, so that an offer already out is refreshed without the sound.
  if (!isOut()) MusicMgr::getInstance().playSoundEffet("achieve_goal.ogg");
  isOffer_ = true;
  hint_.comeOut();
  updatePaoupTipsInfo();
}

// For a moment, to tell what is missing.
void PaoTips::lookOut() {
  constexpr double kSeconds = 3.5;
  // backPaoTips leaves such a hint alone, because its own timer takes it back.
  isOffer_ = false;
  hint_.comeOutFor(kSeconds, [this] {
    lastShown_ = Util::getTime();
    updatePaoupTipsInfo();
  });
  updatePaoupTipsInfo();
}

void PaoTips::goBack() {
  // Going back cancels the timer of lookOut together with its callback, so the time has to be
  // noted here.
  lastShown_ = Util::getTime();
  hint_.goBack([this] { updatePaoupTipsInfo(); });
}

void PaoTips::updatePaoupTipsInfo() {
  const CannonStep step = ownCannonStep(seats_);
  const int cost = step.next.SHOT_UNLOCK_DIAMOND;
  const bool isAffordable = step.isAffordable();
  engine::Node* const panel = hint_.panel();
  engine::setVisible(panel, "Node_prompt", isOut());
  engine::setVisible(panel, "Node_diamond", isOut() && !isAffordable);
  engine::setVisible(panel, "Node_coin", isOut() && isAffordable);
  engine::setNumber(panel, "Node_prompt/NumPaoMulti", step.next.GOLD_VALE);
  engine::setNumber(panel, "Node_coin/NumCoin", step.next.SHOT_UNLOCK_AWARD_GOLD);
  engine::setNumber(panel, "Node_coin/NumPrice", cost);
  engine::setText(panel, "Node_diamond/NumDiamond", formatText("%d/%d", step.diamonds, cost));
  // With 30 diamonds of 40 the bar stands at 75.
  if (auto* const bar = engine::find<engine::LoadingBar>(panel, "Node_diamond/BarDiamond"))
    bar->setPercentage(100 * static_cast<float>(step.diamonds) / static_cast<float>(cost));
  hint_.shine(isAffordable);
  if (isAffordable && step.highest == 1) guideNewPlayer();
}

void PaoTips::guideNewPlayer() {
  constexpr int kUnlocking = 1;
  skillBar_.popFirstInSkillTips();
  if (session().g_iNeedShowNewGuide == 1) frame_.room.setNewGuideEnable(kUnlocking, 1);
}
